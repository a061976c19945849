// Shows one instruction: what it moves, when, and whether it runs.
import { TRB } from '../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { enumerate, toUsersDate } from '../../framework/forms/formats';
import { openForm } from '../shell/open';
import { defineWindow } from '../shell/window';
import { amountIn, given, sweepTypes } from './amounts';
import { help, say, tools } from './codes';
import { sentence } from './schedule';
import { termsIn } from './terms';
import { ifGiven } from '../shell/shown';
import type { MenuEntry } from '../../framework/binding';
import type { Row } from '../shell/form';

const WINDOW = 'SWP_INSTR_DETAIL';

/** The status of an instruction; a dash if the bank doesn't run it yet. */
export function statusOf({ INSTR_SUSP_STATUS: paused, INSTR_TERMINATION_FLG: ended }: Row): string {
  if (!paused || !ended) return '–';
  return say(`LBL_STR_STATUS_${ended === 'Y' ? 'T' : paused === 'Y' ? 'S' : 'A'}`);
}

const amountsIn = (instruction: Row): string[] => given(instruction, sweepTypes[instruction.INSTR_SWP_TYPE]);
const sweepWith = ({ INSTR_SWP_TYPE: type }: Row, amounts: string): string =>
  [say(`LBL_SWP_TYPE_${type}`), amounts].filter(Boolean).join(': ');

/** "Target balance: 10,000.00 EUR". */
export function amountsOf(instruction: Row): string {
  const isOne = sweepTypes[instruction.INSTR_SWP_TYPE]?.length === 1;
  const said = amountsIn(instruction).map((field) => (isOne ? '' : `${say(`LBL_${field}`)} `) + amountIn(instruction, field));
  return sweepWith(instruction, enumerate(said));
}
/** A shorter text for charts: without margins, which the details have. */
export const briefAmountsOf = (instruction: Row): string =>
  sweepWith(
    instruction,
    amountsIn(instruction)
      .filter((field) => !field.endsWith('_MARGIN'))
      .map((field) => amountIn(instruction, field))
      .slice(0, 2)
      .join(' – '),
  );

/** The instruction's terms as texts, by the names of their labels. The days of a pause that is over are left out. */
function termsOf(instruction: Row): Record<string, string> {
  const {
    INSTR_EXEC_MODE: mode,
    EXE_FREQ_DAILY_UNIT1: daily,
    INSTR_HOLIDAY_OPTION: closed = daily,
    INSTR_SUSP_STATUS: isPaused,
  } = instruction;
  const date = (name: string) => toUsersDate(instruction[name] ?? '');
  return {
    INSTR_SUB_ACC_NAME: instruction.INSTR_SUB_ACC_NAME,
    INSTR_MASTER_ACC_NAME: instruction.INSTR_MASTER_ACC_NAME,
    SWEEP: amountsOf(instruction),
    VIEW_EXEC_FREQ_VALUE: sentence(instruction),
    TIME_OF_DAY: mode ? say(`LBL_EXEC_MODE_${mode}`) : '',
    INSTR_HOLIDAY_OPTION: closed ? say(`LBL_HOLIDAY_${closed}`) : '',
    TERMS: termsIn(instruction),
    INSTR_START_DATE: date('INSTR_START_DATE'),
    INSTR_END_DATE: date('INSTR_END_DATE'),
    INSTR_SUSP_START_DATE: isPaused === 'Y' ? date('INSTR_SUSP_START_DATE') : '',
    INSTR_SUSP_END_DATE: isPaused === 'Y' ? date('INSTR_SUSP_END_DATE') : '',
  };
}

/** When the instruction runs. Only says what differs from the usual, and from the days of its structure. */
export function timesOf(instruction: Row, { STR_START_DATE, STR_END_DATE }: Row): string {
  const { TIME_OF_DAY: time, INSTR_HOLIDAY_OPTION: closed, VIEW_EXEC_FREQ_VALUE: frequency } = termsOf(instruction);
  const day = (name: string, of = '') =>
    instruction[name] && instruction[name] !== of ? `${say(`LBL_${name}`)}: ${toUsersDate(instruction[name])}` : '';
  return [
    frequency,
    time !== say('LBL_EXEC_MODE_1') && time,
    closed && closed !== say('LBL_HOLIDAY_N') && `${say('LBL_INSTR_HOLIDAY_OPTION')}: ${closed}`,
    ...(instruction.INSTR_EXE_FREQ === 'O' ? [] : [day('INSTR_START_DATE', STR_START_DATE), day('INSTR_END_DATE', STR_END_DATE)]),
    ...(instruction.INSTR_SUSP_STATUS === 'Y' ? [day('INSTR_SUSP_START_DATE'), day('INSTR_SUSP_END_DATE')] : []),
  ]
    .filter(Boolean)
    .join(' · ');
}

/** "Last day: 31/01/2027 (before: –)", for each term that has changed. The terms are named by their labels. */
export const changesBetween = (old: Record<string, string>, now: Record<string, string>): string[] =>
  Object.keys(now)
    .filter((name) => now[name] !== old[name])
    .map((name) => `${say(`LBL_${name}`)}: ${now[name] || '–'} (${say('LBL_BEFORE')} ${old[name] || '–'})`);
export const differences = (instruction: Row, before: Row): string[] => changesBetween(termsOf(before), termsOf(instruction));

const shown = [...Object.keys(termsOf({})), 'NEXT_ACTION_DATE', 'INSTR_STATUS', 'INSTR_ICL_ID', 'VIEW_TRACK_END_DATE'];
const unlessEmpty = [
  'TIME_OF_DAY',
  'INSTR_HOLIDAY_OPTION',
  'TERMS',
  'INSTR_END_DATE',
  'INSTR_SUSP_START_DATE',
  'INSTR_SUSP_END_DATE',
  'INSTR_ICL_ID',
  'VIEW_TRACK_END_DATE',
];

defineWindow({
  formId: WINDOW,
  title: say('LBL_INSTRUCTION'),
  bundleKey: TRB.LQDY,
  width: 620,
  tools,
  help: help.sweeps,
  items: shown.map((itemId) => ({ itemId, itemType: 'TEXT' })),
  shown: ifGiven(...unlessEmpty),
  bar: { FIRST: '', SECOND: '', CLOSE: say('LBL_CLOSE') },
  buttons: {
    [WINDOW]: Object.fromEntries(
      ['FIRST', 'SECOND', 'CLOSE'].map((id, index) => [
        id,
        [
          (fm) => {
            VYRFORMCONTAINER.closeForm(fm);
            (fm.additionalConfig as MenuEntry[])[index]?.run?.(() => {});
          },
        ],
      ]),
    ),
  },
});

/** Opens the details of an instruction. `offers` are the entries of the menu that led here, at most two. */
export async function showInstruction(instruction: Row, offers: MenuEntry[]): Promise<void> {
  const { ACTIONS = [] } = await VYRFORMCONTAINER.loadMetadata(WINDOW);
  const labelled = ACTIONS.flatMap((action, index) =>
    action.ACTION_ID === 'CLOSE' ? action : offers[index] ? { ...action, LABEL: offers[index].label } : [],
  );
  await openForm({
    form: WINDOW,
    container: WINDOW,
    mode: 'view',
    exit: 'CUSTOM',
    frame: { ACTIONS: labelled },
    extra: offers,
    set: {
      ...instruction,
      ...termsOf(instruction),
      INSTR_STATUS: statusOf(instruction),
      NEXT_ACTION_DATE: toUsersDate(instruction.NEXT_ACTION_DATE ?? '') || '–',
      VIEW_TRACK_END_DATE: instruction.INSTR_ICL_TRACKING === 'Y' ? toUsersDate(instruction.VIEW_TRACK_END_DATE ?? '') : '',
    },
  });
}
