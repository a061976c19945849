import { withoutMarks } from '../../platform/numbers';
import { dateOrder } from './dates';
import type { Params } from './portal-env';
import type { Fields } from './transactions';
import type { Language } from './words';
import { localised } from './words';

const isDate = /^\d{1,2}\/\d{1,2}\/\d{4}( |$)/;
const isNumber = /^-?\d+(\.\d+)?$/;

/** Dates by day, amounts by size, texts as the user's language sorts them. */
function comparison(language: Language): (left: string, right: string) => number {
  const { compare } = new Intl.Collator(language.replace('_', '-'));
  return (left, right) => {
    if (isDate.test(left) && isDate.test(right)) return dateOrder(left) - dateOrder(right) || compare(left, right);
    if (isNumber.test(left) && isNumber.test(right)) return Number(left) - Number(right);
    return compare(left, right);
  };
}

const text = (row: Fields, column: string) => String(row[column] ?? '');

/** Rows within the days of a date filter; both ends count. */
function withinDates(rows: Fields[], column: string, from: string, to = from): Fields[] {
  if (!column || !from) return rows;
  const [first, last] = [dateOrder(from), dateOrder(to)];
  return rows.filter((row) => {
    const day = dateOrder(text(row, column));
    return day >= first && day <= last;
  });
}

/** Nobody types the unseen marks that keep an amount or a name in order within an Arabic text. */
const contains = (value: string, typed: string): boolean => withoutMarks(value).toLowerCase().includes(typed.toLowerCase());

/** What a phone's user has typed into a lookup so far, found anywhere in the column. */
function matching(rows: Fields[], { filterColId: column, query }: Params): Fields[] {
  return column && query ? rows.filter((row) => contains(text(row, column), query)) : rows;
}

const day = 24 * 60 * 60 * 1000;
const monthStart = (monthsAgo: number) => {
  const now = new Date();
  return Date.UTC(now.getUTCFullYear(), now.getUTCMonth() - monthsAgo, 1);
};
const today = () => Math.floor(Date.now() / day) * day;

type Test = (value: string, wanted: { text: string; from: number; to: number }) => boolean;
const tests: Record<string, Test> = {
  contains: (value, wanted) => contains(value, wanted.text),
  in: (value, wanted) => (JSON.parse(wanted.text) as string[]).includes(value),
  is: (value, wanted) => value === wanted.text,
  '=': (value, wanted) => Number(value) === Number(wanted.text),
  '<': (value, wanted) => Number(value) < Number(wanted.text),
  '>': (value, wanted) => Number(value) > Number(wanted.text),
  dtEquals: (value, { from }) => dateOrder(value) === from,
  before: (value, { from }) => dateOrder(value) < from,
  after: (value, { from }) => dateOrder(value) > from,
  range: (value, { from, to }) => dateOrder(value) >= from && dateOrder(value) <= to,
  last_n_days: (value, wanted) => dateOrder(value) > today() - Number(wanted.text) * day && dateOrder(value) <= today(),
  last_n_months: (value, wanted) => dateOrder(value) >= monthStart(Number(wanted.text)) && dateOrder(value) <= today(),
  lastmonth: (value) => dateOrder(value) >= monthStart(1) && dateOrder(value) < monthStart(0),
};

/** The numbered conditions: those of the column menus, and what was typed into a desktop's lookup. */
function filtered(rows: Fields[], params: Params): Fields[] {
  for (let n = 1; n <= Number(params.COLUMN_COUNT ?? 0); n++) {
    const of = (part: string) => params[`FILTER${n}_${part}`] ?? '';
    const [column, test] = [of('FIELD'), tests[of('CONSTRAINT')]];
    const wanted = {
      text: of('VALUE_PERIOD') || of('VALUE_TXT'),
      from: dateOrder(of(of('CONSTRAINT') === 'dtEquals' ? 'VALUE_TIME' : 'VALUE_DATE')),
      to: dateOrder(of('VALUE_DATE2')),
    };
    if (test) rows = rows.filter((row) => test(text(row, column), wanted));
  }
  return rows;
}

/** A long list is sorted once, not for each of its pages. */
const remembered = new WeakMap<Fields[], Map<string, Fields[]>>();
const isPaging = /^(start|limit)$/;

/** One page of a list, filtered and sorted as the request asks, with the number of all its rows. */
export function pageOf(all: Fields[], params: Params, language: Language): { ALL_RECORDS: Fields[]; TOTAL_COUNT: number } {
  const { sort, dir, start = '0', limit = '10' } = params;
  const key = JSON.stringify([language, Object.entries(params).filter(([name]) => !isPaging.test(name))]);
  const known = remembered.get(all) ?? new Map<string, Fields[]>();
  remembered.set(all, known);
  const find = () => {
    const rows = localised(all, language) as Fields[];
    const { FILTER_DATE_FIELD, FILTER_DATE_VALUE_DATE, FILTER_DATE_VALUE_DATE2 } = params;
    const found = matching(filtered(withinDates(rows, FILTER_DATE_FIELD, FILTER_DATE_VALUE_DATE, FILTER_DATE_VALUE_DATE2), params), params);
    if (!sort) return found;
    const direction = dir?.toUpperCase() === 'DESC' ? -1 : 1;
    const compare = comparison(language);
    return found.sort((left, right) => direction * compare(text(left, sort), text(right, sort)));
  };
  const found = known.get(key) ?? find();
  known.set(key, found);
  return { ALL_RECORDS: found.slice(Number(start), Number(start) + Number(limit)), TOTAL_COUNT: found.length };
}
