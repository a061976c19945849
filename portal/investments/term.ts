// The term of a deposit: given as years, months and days, or as the last day. Each is worked out from the other.
import { add, differenceInCalendarDays } from 'date-fns';
import { convertStringToDateObject, toDateText } from '../../framework/forms/formats';
import { text } from '../shell/ask';
import { fillList } from '../shell/choices';
import { get, isViewMode } from '../shell/fields';
import { change, type Patch, type Rule, type Rules, type Step } from '../shell/form';
import { whileSo, type States } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

const LENGTH = ['YEARS', 'MONTHS', 'DAYS'];

/** The last day, counted from the first: a second choice must not add to the one before. */
export function lastDay(first: string, years: number, months: number, days: number): string {
  const from = convertStringToDateObject(first);
  return from && (years || months || days) ? toDateText(add(from, { years, months, days })) : '';
}
function daysUntil(last: string, first: string): number {
  const [from, to] = [first, last].map((day) => convertStringToDateObject(day));
  return from && to ? differenceInCalendarDays(to, from) : 0;
}

/** How often interest can be paid: only more often than the term is long, in days. */
const often = { LBL_MAT: -1, LBL_DAIL: 1, LBL_WEEK: 7, LBL_MON: 30, LBL_QUAT: 90, LBL_HYEARLY: 180, LBL_YEARLY: 365 };
export const interestChoices = (days: number): string[] =>
  Object.entries(often)
    .filter(([, shorter]) => days > shorter)
    .map(([key]) => key);

/** A form that is only read needs all choices, as any may have been made. */
function offerInterest(fm: FormManager): void {
  const keys = interestChoices(isViewMode(fm) ? Infinity : Number(get(fm, 'TENOR')));
  fillList(fm, 'INTEREST_FREQ', keys, (key) => text(key, 'INVST'));
  if (get(fm, 'INTEREST_FREQ') && !keys.includes(get(fm, 'INTEREST_FREQ'))) change(fm, { empty: ['INTEREST_FREQ'] });
}

const isByDay = (fm: FormManager): boolean => get(fm, 'MATURITY') === 'MATURITY_DATE';

/** The rules for the term. The user gives either the length or the last day. */
export function term(): Rules {
  const settle = (fm: FormManager, days: number): void => {
    change(fm, { set: { TENOR: String(days) } });
    offerInterest(fm);
  };
  const byLength: Rule = (fm) => {
    if (isByDay(fm)) return;
    const [years, months, days] = LENGTH.map((field) => Number(get(fm, field)) || 0);
    const last = lastDay(get(fm, 'BOOKING_DATE'), years, months, days);
    change(fm, { set: { MATURITY_DATE: last } });
    settle(fm, daysUntil(last, get(fm, 'BOOKING_DATE')));
  };
  const byDay: Rule = (fm) => {
    if (!isByDay(fm)) return;
    const days = Math.max(0, daysUntil(get(fm, 'MATURITY_DATE'), get(fm, 'BOOKING_DATE')));
    change(fm, { set: { YEARS: '0', MONTHS: '0', DAYS: String(days) } });
    settle(fm, days);
  };
  /** Two separate radios that exclude each other. */
  const chosen =
    (on: string, other: string): Rule =>
    (fm, value) =>
      value ? change(fm, { empty: [other], set: { [on]: value }, unmark: [...LENGTH, 'MATURITY_DATE'] }) : undefined;
  const begin: Rule = (fm) => {
    offerInterest(fm);
    if (!isViewMode(fm)) change(fm, { least: { MATURITY_DATE: lastDay(get(fm, 'BOOKING_DATE'), 0, 0, 1) } });
  };
  return {
    vyrafterinitialized: { form: begin },
    vyrchange: {
      TIDE_RADIO: [chosen('TIDE_RADIO', 'MATURITY'), byLength],
      MATURITY: [chosen('MATURITY', 'TIDE_RADIO'), byDay],
      ...Object.fromEntries(LENGTH.map((field) => [field, byLength])),
      MATURITY_DATE: byDay,
    },
  };
}
export const byLength: Patch = { set: { TIDE_RADIO: 'TENOR_RADIO' }, empty: ['MATURITY'] };
/** Only what the user gives can be typed. */
export const givenByUser: States = { MATURITY_DATE: isByDay, ...whileSo((fm) => !isByDay(fm), ...LENGTH) };

/** The box with which the user agrees to the terms: some forms for phones have another one. */
const boxes = ['TI_DISC', 'DEP_CHECK'];
/** At a desk, the line with the terms is marked, if there is one. */
const marked = ['TERMS_N_COND', ...boxes];
/** Stops the button until the user has agreed to the terms. */
export const accepted: Step = (fm) => {
  const field = marked.find((each) => fm.findField(each));
  if (!field || boxes.some((box) => get(fm, box))) return undefined;
  change(fm, { mark: { [field]: text('ERR_TI_DISC') }, focus: field });
  return false;
};
export const acceptance: Rules = { vyrchange: Object.fromEntries(boxes.map((box) => [box, { unmark: marked }])) };
