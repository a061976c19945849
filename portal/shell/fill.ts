// How the row that opens a form fills it. This loads with the page; what forms do themselves comes with the first of them.
import type { Row } from './form';

/** Where a value comes from: a field of the row, or whatever is made of the row. */
export type Fill = Record<string, string | ((row: Row) => unknown)>;

/** For fields that are called the same on both sides. */
export const same = (...fields: string[]): Record<string, string> => Object.fromEntries(fields.map((field) => [field, field]));

/** What the row lacks becomes empty. */
export const pick = (row: Row, fill: Fill = {}): Row =>
  Object.fromEntries(Object.entries(fill).map(([to, from]) => [to, (typeof from === 'string' ? row[from] : from(row)) ?? '']));
