import type { Row } from '../binding';
import { isEmpty } from '../core/vyr';
import { isNumeric, type Sort } from './columns';
import type { ViewMetadata } from './metadata';

type Compare = (one: string, other: string) => number;

const numberIn = (text: string): number => (isEmpty(text) ? -Infinity : Number(text.replaceAll(',', '')));
const dayFirst = /^(\d+)\/(\d+)\/(\d+)/;
const yearFirst = (text: string): string =>
  text.replace(dayFirst, (_, day: string, month: string, year: string) => [year, month.padStart(2, '0'), day.padStart(2, '0')].join('/'));

/** How values of a type are compared. Only the bank knows in which order codes stand. */
function comparing(type = ''): Compare | undefined {
  if (isNumeric({ DATA_TYPE: type }))
    return (one, other) => Number(numberIn(one) > numberIn(other)) - Number(numberIn(one) < numberIn(other));
  const { compare } = new Intl.Collator();
  if (['date', 'datetime'].includes(type)) return (one, other) => compare(yearFirst(one), yearFirst(other));
  return ['', 'string'].includes(type) ? compare : undefined;
}

/** Where the page holds all rows to group them, the bank may leave their order to it. */
export function sortRows(rows: readonly Row[], { sort = '', dir }: Sort, { FLD_COLUMN_LIST = [] }: ViewMetadata): readonly Row[] {
  const column = FLD_COLUMN_LIST.find(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === sort);
  const compare = column && comparing(column.FLD_DATA_TYPE);
  if (!compare) return rows;
  const sign = dir?.toUpperCase() === 'DESC' ? -1 : 1;
  const textOf = (row: Row) => String(row[sort] ?? '');
  return rows.toSorted((one, other) => sign * compare(textOf(one), textOf(other)));
}
