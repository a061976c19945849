// The days of a standing instruction. Dates are day/month/year texts.
import { addDays, addMonths, endOfMonth } from 'date-fns';
import { isDate } from '../../../../framework/core/vyr';
import { convertStringToDateObject, toDateText } from '../../../../framework/forms/formats';
import { change } from '../../../shell/form';
import { getHolidayList, getWeekEndList } from '../../../shell/preferences';
import { get } from '../../../shell/fields';
import type { FormManager } from '../../../../framework/forms/manager';

/** The beginning of this day; nothing if the text is no date. */
export function dayOf(dateText: string): Date | undefined {
  const date = convertStringToDateObject(dateText);
  return isDate(date) ? new Date(date.getFullYear(), date.getMonth(), date.getDate()) : undefined;
}

/** The day itself, or the next on which the bank works. */
function workingDay(asked: Date): Date {
  const [holidays, weekend] = [new Set(getHolidayList()), new Set(getWeekEndList())];
  const isClosed = (day: Date) => weekend.has(day.getDay()) || holidays.has(toDateText(day));
  // With a calendar that has no working day, this would never end.
  for (let days = 0; days < 366; days++) {
    const day = addDays(asked, days);
    if (!isClosed(day)) return day;
  }
  return asked;
}

/**
 * The last day of the month, even if the bank is closed: that payment leaves on
 * the next working day, and the next payment is again at the end of its month.
 */
const monthEnd = (date: Date): string => toDateText(endOfMonth(date));

/** The next day, by the phone's own calendar. */
export const getNextDate = (): string => toDateText(addDays(new Date(), 1));

/** Months or days from one payment to the next, by frequency code. */
const periods: Record<string, { months?: number; days?: number }> = {
  D: { days: 1 },
  W: { days: 7 },
  M: { months: 1 },
  E: { months: 1 },
  Q: { months: 3 },
  H: { months: 6 },
  Y: { months: 12 },
};

/**
 * The day of the last of so many payments. All are counted from the first one, so that a short month doesn't shift those after it. The first one
 * keeps its day, even if the instruction changes to the end of each month before it has begun.
 */
function lastPayment(first: Date, frequency: string, unit: number, payments: number): Date | undefined {
  const { months, days = 0 } = periods[frequency] ?? {};
  if (!periods[frequency] || !(payments >= 1) || !(unit >= 1)) return undefined;
  const steps = (payments - 1) * unit;
  const last = months ? addMonths(first, steps * months) : addDays(first, steps * days);
  return frequency === 'E' && payments > 1 ? endOfMonth(last) : last;
}

/** The day on which the last of so many payments leaves. */
export function lastDay(fm: FormManager, payments: number): string | undefined {
  const first = dayOf(get(fm, 'SI_FIRST_PAY_DATE'));
  const frequency = get(fm, 'EXEC_FREQ');
  const unit = frequency === 'E' ? 1 : Number(get(fm, 'FREQ_UNIT') || 1);
  const last = first && lastPayment(first, frequency, unit, payments);
  return last && toDateText(frequency === 'E' ? last : workingDay(last));
}

/** Fills the last payment date from the first, the frequency and the number of payments. */
export function calcMaturityDate(fm: FormManager): void {
  const last = lastDay(fm, Number(get(fm, 'SI_NO_PAY')));
  if (last) change(fm, { set: { SI_LAST_PAY_DATE: last }, unmark: ['SI_LAST_PAY_DATE'] });
}

/** With a mistyped year, counting would take for ever. */
const mostPayments = 999;
/** Counts the payments that fit until the last date, and moves that date to the day of the last payment. */
export function countPayments(fm: FormManager): void {
  const asked = get(fm, 'SI_LAST_PAY_DATE');
  const end = dayOf(get(fm, 'EXEC_FREQ') === 'E' ? asked : getLastPaymentDay(asked));
  const fits = (payments: number): boolean => {
    const last = lastDay(fm, payments);
    return Boolean(end && last && dayOf(last)! <= end);
  };
  let payments = 0;
  while (payments < mostPayments && fits(payments + 1)) payments++;
  if (!payments) return;
  change(fm, { set: { SI_NO_PAY: String(payments) }, unmark: ['SI_NO_PAY'] });
  calcMaturityDate(fm);
}

/** This day or, if the bank is closed, its next working day. */
export function getLastPaymentDay(dateText: string): string {
  const asked = dayOf(dateText);
  return asked ? toDateText(workingDay(asked)) : dateText;
}

/** The day from which the other payments are counted. It isn't moved to a working day: each payment moves by itself. */
export function firstDay(dateText: string, frequency: string): string {
  const day = dayOf(dateText);
  return day && frequency === 'E' ? monthEnd(day) : dateText;
}

/** Whether the last payment would be before the first. With `sameDay`, both on one day count, too. */
export function isReversed(fm: FormManager, { sameDay = false } = {}): boolean {
  const [first, last] = [dayOf(get(fm, 'SI_FIRST_PAY_DATE')), dayOf(get(fm, 'SI_LAST_PAY_DATE'))];
  return Boolean(first && last && (last < first || (sameDay && last.getTime() === first.getTime())));
}
