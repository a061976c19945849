import { dateOrder } from './dates';
import type { Params } from './portal-env';
import type { Fields } from './transactions';
import type { Language } from './words';
import { localised } from './words';

const isDate = /^\d{1,2}\/\d{1,2}\/\d{4}$/;
const isNumber = /^-?\d+(\.\d+)?$/;

/** Dates by day, amounts by size, texts as the user's language sorts them. */
function compare(left: string, right: string, language: Language): number {
  if (isDate.test(left) && isDate.test(right)) return dateOrder(left) - dateOrder(right);
  if (isNumber.test(left) && isNumber.test(right)) return Number(left) - Number(right);
  return left.localeCompare(right, language.replace('_', '-'));
}

const text = (row: Fields, column: string) => String(row[column] ?? '');

/** Rows within the days of a date filter; both ends count. */
function withinDates(rows: Fields[], params: Params): Fields[] {
  const { FILTER_DATE_FIELD: column, FILTER_DATE_VALUE_DATE: from, FILTER_DATE_VALUE_DATE2: to = from } = params;
  if (!column || !from) return rows;
  const [first, last] = [dateOrder(from), dateOrder(to)];
  return rows.filter((row) => {
    const day = dateOrder(text(row, column));
    return day >= first && day <= last;
  });
}

/** What a lookup's user has typed so far, found anywhere in the column. */
function matching(rows: Fields[], { filterColId: column, query }: Params): Fields[] {
  if (!column || !query) return rows;
  return rows.filter((row) => text(row, column).toLowerCase().includes(query.toLowerCase()));
}

/** One page of a list, filtered and sorted as the request asks, with the number of all its rows. */
export function pageOf(all: Fields[], params: Params, language: Language): { ALL_RECORDS: Fields[]; TOTAL_COUNT: number } {
  const found = matching(withinDates(localised(all, language) as Fields[], params), params);
  const { sort, dir, start = '0', limit = '10' } = params;
  if (sort) {
    const direction = dir?.toUpperCase() === 'DESC' ? -1 : 1;
    found.sort((left, right) => direction * compare(text(left, sort), text(right, sort), language));
  }
  return { ALL_RECORDS: found.slice(Number(start), Number(start) + Number(limit)), TOTAL_COUNT: found.length };
}
