import type { Row } from '../binding';
import { groupRows } from './groups';
import type { ListPage, ListSource } from './list-data';

/** Groups are made here, from all rows, or the bank sends them level by level. */
export type Grouping = 'here' | 'bank';

/** A group's row names what its rows share: the column and the value, with "::::" between. */
const groupText = (column: string, value: unknown): string => `${column}::::${value}`;
export const readGroup = ({ GRP_HEADER }: Row): [column: string, value: string] => String(GRP_HEADER).split('::::') as [string, string];
export const isGroup = ({ GRP_HEADER }: Row): boolean => Boolean(GRP_HEADER);

/** The rows of a grid, and of the groups in it. */
export class GridRows {
  /** The columns that the rows are grouped by, the outermost first. */
  levels: readonly string[];

  constructor(private readonly source: ListSource, private readonly grouping?: Grouping) {
    this.levels = (source.md.FLD_GROUPING_COLUMNS as string[] | undefined) ?? [];
  }

  async top(start: number): Promise<ListPage> {
    if (this.grouping !== 'here') return this.ask(start, []);
    const all = await this.source.all();
    const rows = groupRows(all.rows, this.source.md).map(({ gData, column, data }) => ({ GRP_HEADER: groupText(column, gData), CHILD: data }));
    return { ...all, rows, total: rows.length };
  }

  /** Those that came along with their group, or those that the bank has for it. */
  async under({ CHILD: held, GRP_VALUES: values }: Row, start: number): Promise<ListPage> {
    if (!Array.isArray(held) || !held.length) return this.ask(start, values as string[]);
    return { rows: held.slice(start, start + this.source.perPage), total: held.length, additionalData: {} };
  }

  /** A group keeps the values of all groups around it: the bank is asked with them, and they tell groups of one name apart. */
  private async ask(start: number, values: readonly string[]): Promise<ListPage> {
    const groups = this.grouping && { GROUPS: JSON.stringify({ COLUMN_IDS: this.levels, ...(values.length && { VALUES: values }) }) };
    const found = await this.source.page(start, groups);
    return { ...found, rows: found.rows.map((row) => (isGroup(row) ? { ...row, GRP_VALUES: [...values, readGroup(row)[1]] } : row)) };
  }
}
