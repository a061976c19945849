// When an instruction runs: in the form's fields, in the bank's record, and in words.
import { asList } from '../../framework/core/lists';
import { preferences } from '../../framework/core/preferences';
import { keepOrder } from '../../framework/core/reading-order';
import { dayNumber, toUsersDate } from '../../framework/forms/formats';
import { say } from './codes';
import type { Row } from '../shell/form';

/** Field of the bank's record <- field of the form. Other fields stay empty. */
type Shape = Partial<
  Record<
    | 'INSTR_EXE_FREQ_OPTION'
    | 'INSTR_EXE_FREQ_UNIT1'
    | 'INSTR_EXE_FREQ_UNIT2'
    | 'EXE_FREQ_DAILY_UNIT1'
    | 'INSTR_EXEC_DATE'
    | 'INSTR_CAL_CODE',
    string
  >
>;

/** By frequency; those with two options also name the option. */
const shapes: Record<string, Shape> = {
  D: { INSTR_EXE_FREQ_OPTION: 'EVERY', EXE_FREQ_DAILY_UNIT1: 'INSTR_HOLIDAY_OPTION' },
  W: { INSTR_EXE_FREQ_OPTION: 'EVERY', INSTR_EXE_FREQ_UNIT1: 'WEEKDAY' },
  M_WEEKDAY: { INSTR_EXE_FREQ_OPTION: 'EVERY', INSTR_EXE_FREQ_UNIT1: 'ORDINAL', INSTR_EXE_FREQ_UNIT2: 'WEEKDAY' },
  M_DATE: { INSTR_EXE_FREQ_OPTION: 'EVERY', INSTR_EXE_FREQ_UNIT2: 'DAY' },
  Y_DATE: { INSTR_EXE_FREQ_OPTION: 'MONTH', INSTR_EXE_FREQ_UNIT2: 'DAY' },
  Y_WEEKDAY: { INSTR_EXE_FREQ_OPTION: 'MONTH', INSTR_EXE_FREQ_UNIT1: 'ORDINAL', INSTR_EXE_FREQ_UNIT2: 'WEEKDAY' },
  O: { INSTR_EXEC_DATE: 'INSTR_EXEC_DATE' },
  C: { INSTR_CAL_CODE: 'INSTR_CAL_CODE' },
};
export const frequencies = ['D', 'W', 'M', 'Y', 'O', 'C'];
export const hasOptions = ({ INSTR_EXE_FREQ }: Row): boolean => ['M', 'Y'].includes(INSTR_EXE_FREQ);

const shapeOf = (row: Row): Shape =>
  shapes[hasOptions(row) ? `${row.INSTR_EXE_FREQ}_${row.EXE_FREQ_MON_YER_OPTION}` : row.INSTR_EXE_FREQ] ?? {};

const recordFields = [
  'INSTR_EXE_FREQ_OPTION',
  'INSTR_EXE_FREQ_UNIT1',
  'INSTR_EXE_FREQ_UNIT2',
  'EXE_FREQ_DAILY_UNIT1',
  'INSTR_EXEC_DATE',
  'INSTR_CAL_CODE',
] as const;
/** The fields of the form that only some schedules need. */
export const scheduleFields = [...new Set(Object.values(shapes).flatMap((shape) => Object.values(shape)))];
export const isNeeded = (field: string, row: Row): boolean => Object.values(shapeOf(row)).includes(field);

/** The bank's record of a schedule, without values for other schedules that the user has typed before. */
export function toServer(values: Row): Row {
  const [shape, { EVERY, WEEKDAY, ORDINAL, DAY, MONTH, ...others }] = [shapeOf(values), values];
  const given: Row = { ...values, EVERY, WEEKDAY, ORDINAL, DAY, MONTH };
  return {
    ...others,
    ...Object.fromEntries(recordFields.map((field) => [field, given[shape[field] ?? ''] ?? ''])),
    EXE_FREQ_MON_YER_OPTION: hasOptions(values) ? values.EXE_FREQ_MON_YER_OPTION : '',
    ...(values.INSTR_EXE_FREQ === 'O' && { INSTR_START_DATE: values.INSTR_EXEC_DATE, INSTR_END_DATE: values.INSTR_EXEC_DATE }),
  };
}

export const toForm = (record: Row): Row => ({
  ...record,
  // An instruction that runs whenever something happens has no schedule.
  INSTR_EXE_FREQ: record.INSTR_EXE_FREQ ?? '',
  // A single sweep ends on its only day. If it is made a daily one, that mustn't be its last day.
  ...(record.INSTR_EXE_FREQ === 'O' && { INSTR_END_DATE: '' }),
  ...Object.fromEntries(Object.entries(shapeOf(record)).map(([from, field]) => [field, record[from as keyof Shape] || record[field]])),
});

/** "1st", "2nd", "3rd", "11th". */
export function addSuffix(day: string): string {
  if (!day) return day;
  const ending = /1[123]$/.test(day) ? undefined : ({ 1: 'ST', 2: 'ND', 3: 'RD' } as Record<string, string>)[day.at(-1)!];
  return day + say(`LBL_SUFFIX_${ending ?? 'TH'}`);
}

type Words = Record<string, () => string[]>;

/** The schedule in words; nothing for an instruction without one. */
export function sentence(record: Row): string {
  const { INSTR_EXE_FREQ_OPTION: option, INSTR_EXE_FREQ_UNIT1: first, INSTR_EXE_FREQ_UNIT2: second } = record;
  const language = preferences.getPrimaryLang().slice(0, 2);
  const [which, weekday, month] = [`LBL_FREQ_UNIT1_${first}`, `LBL_WEEK_DAY_${second}`, `LBL_MON_${option}`].map(say);
  // "The first Monday", but "الاثنين الأول".
  const nthWeekday = [say('LBL_THE'), ...(language === 'ar' ? [weekday, which] : [which, weekday])];
  const words: Words = {
    D: () => [say('LBL_EVERY'), option, say('LBL_DAYS')],
    W: () => [say('LBL_EVERY'), option, say('LBL_WEEKS_ON'), say(`LBL_WEEK_DAY_${first}`)],
    M_WEEKDAY: () => [...nthWeekday, say('LBL_OF_EVERY'), option, say('LBL_MONTHS')],
    M_DATE: () => [say('LBL_DAY'), second, say('LBL_OF_EVERY'), option, say('LBL_MONTHS')],
    Y_DATE: () => [say('LBL_THE'), addSuffix(String(second)), say('LBL_OF'), month],
    Y_WEEKDAY: () => [...nthWeekday, say('LBL_OF'), month],
    O: () => [say('LBL_INSTR_EXEC_DATE'), toUsersDate(record.INSTR_EXEC_DATE)],
    C: () => [say('LBL_INSTR_CAL_CODE'), record.INSTR_CAL_CODE],
  };
  const chinese: Words = {
    M_WEEKDAY: () => [say('LBL_EVERY'), option, say('LBL_MONTHSOF_FRIST'), which, say('LBL_WEEKS'), weekday],
    M_DATE: () => [say('LBL_EVERY'), option, say('LBL_MONTHSOF_FRIST'), second, say('LBL_DAY')],
    Y_DATE: () => [say('LBL_EVERY'), month, say('LBL_MN'), second, say('LBL_NUMBER')],
    Y_WEEKDAY: () => [month, say('LBL_FRIST'), which, say('LBL_WEEKS'), weekday],
  };
  const shape = shapeOf(record);
  const name = Object.keys(shapes).find((each) => shapes[each] === shape) ?? '';
  const make = (language === 'zh' && chinese[name]) || words[name];
  return make ? make().filter(Boolean).join(' ') : '';
}

/** The days in their order, as a text. */
export const listed = (days: readonly string[]): string =>
  days
    .toSorted((one, other) => dayNumber(one) - dayNumber(other))
    .map((day) => keepOrder(toUsersDate(day)))
    .join(' · ');

/** The calendars to which these instructions refer, each with its name and days. */
export const calendarsIn = (rows: readonly Row[], calendars: readonly Row[] = []): string[] =>
  calendars
    .filter(({ CAL_CODE }) => rows.some(({ INSTR_CAL_CODE }) => INSTR_CAL_CODE === CAL_CODE))
    .map(({ CAL_CODE, CAL_DESC, DATES }) => `${CAL_CODE}, ${CAL_DESC}: ${listed(asList(DATES))}`);
