// Filters the transactions in a form by one of the bank's periods, or by dates that the user types.
import { dayNumber } from '../../framework/forms/formats';
import { firstDay, lastDay } from '../../framework/views/filters';
import { text } from '../shell/ask';
import { get } from '../shell/fields';
import { change, type Row } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

export type Days = readonly [from: string, to: string];

/** Whether the last day is before the first. If so, the field says it. */
export function areTurned(fm: FormManager, days: Days): boolean {
  const [from, to] = days.map((field) => dayNumber(get(fm, field)));
  const isTurned = Boolean(to) && from > to;
  change(fm, isTurned ? { mark: { [days[1]]: text('ERR_DATES_TURNED') } } : { unmark: days });
  return isTurned;
}

const condition = (column: string, constraint: string, from: string, to: string): Row => ({
  IS_FILTER_FORM: 'true',
  COLUMN_COUNT: '1',
  FILTER1_FIELD: column,
  FILTER1_VALUE_TXT: '',
  FILTER1_VALUE_DATE: from,
  FILTER1_VALUE_DATE2: to,
  FILTER1_CONSTRAINT: constraint,
});

/** The list's parameters for the period that is chosen in this field; empty if there is none. */
export function withinPeriod(fm: FormManager, field: string, column: string): Row {
  const period = get(fm, field);
  return period && period !== 'Select' ? condition(column, period, period, period) : {};
}

/** The dates that the user has typed. One of them can be empty. */
export function daysOf(fm: FormManager, days: Days): Days | undefined {
  const [from, to] = days.map((field) => get(fm, field));
  return from || to ? [from || firstDay, to || lastDay] : undefined;
}

/** The list's parameters for these dates. */
export function betweenDays(fm: FormManager, days: Days, column: string): Row {
  const chosen = daysOf(fm, days);
  return chosen ? condition(column, 'range', ...chosen) : {};
}
