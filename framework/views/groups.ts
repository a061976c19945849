import type { Row } from '../binding';
import { groupBy } from '../core/lists';
import { isArray } from '../core/vyr';
import type { ViewMetadata } from './metadata';

export interface Group {
  /** The value that the rows share. */
  gData: unknown;
  /** The column it stands in. */
  column: string;
  data: Row[];
}

/** IDs of the columns that the rows are grouped by, the outermost first. The bank marks the columns, or names them beside the view. */
export function groupingOf({ FLD_COLUMN_LIST = [], FLD_GROUPING_COLUMNS: named }: ViewMetadata): string[] {
  const marked = FLD_COLUMN_LIST.filter(({ FLD_GROUPED_IND }) => FLD_GROUPED_IND === 'Y')
    .toSorted((one, other) => Number(one.FLD_POS_IN_GROUP) - Number(other.FLD_POS_IN_GROUP))
    .map(({ FLD_COLUMN_ID = '' }) => FLD_COLUMN_ID);
  return marked.length || !isArray(named) ? marked : (named as string[]);
}

/** Rows by the values of the view's grouping columns. A value that already has a group makes no second one. */
export function groupRows(rows: readonly Row[], { FLD_GROUPING_COLUMNS: columns }: ViewMetadata): Group[] {
  const groups = new Map<unknown, Group>();
  for (const column of isArray(columns) ? (columns as string[]) : []) {
    // Rows without a value stand together, however the bank says so.
    const valued = rows.map((row) => ({ ...row, [column]: row[column] ?? '' }) as Row);
    for (const { key: gData, values: data } of groupBy(valued, column)) if (!groups.has(gData)) groups.set(gData, { gData, column, data });
  }
  return [...groups.values()];
}

export const inPages = <T>(list: readonly T[], size: number): T[][] =>
  Array.from({ length: Math.ceil(list.length / size) }, (_, page) => list.slice(page * size, (page + 1) * size));
