import type { Params, Row } from '../binding';
import { frameworkText } from '../core/bundles';
import { entriesOf } from '../core/lists';
import { groupingOf, groupRows } from './groups';
import type { ListPage, ListSource } from './list-data';
import { idOf, nameRows, placeRows } from './row-ids';
import { sortRows } from './sort-rows';
import { isLeaf } from './tree';

/** Groups are made here, from all rows, or the bank sends them level by level; a tree's rows hold further rows. */
export type Grouping = 'here' | 'bank' | 'tree';

/** A group's row names what its rows share: the column and the value, with "::::" between. */
const groupText = (column: string, value: unknown): string => `${column}::::${value}`;
export const readGroup = ({ GRP_HEADER }: Row): [column: string, value: string] => String(GRP_HEADER).split('::::') as [string, string];
export const isGroup = ({ GRP_HEADER }: Row): boolean => Boolean(GRP_HEADER);
const valuesOf = (group?: Row): string[] => (group?.GRP_VALUES as string[] | undefined) ?? [];

/**
 * Rows that the bank couldn't read keep their places in the list, so that those behind them do. A heading without rows stands there and
 * says so.
 */
function unreadRows({ rows, next = 0, total }: ListPage, start: number): Row[] {
  const count = next < total ? next - start - rows.length : 0;
  return Array.from({ length: count }, (_, index) => ({
    GRP_HEADER: groupText('', frameworkText('LBL_ROW_UNREAD')),
    PLACE: start + index,
  }));
}

/** The rows of a grid, and those inside them. */
export class GridRows {
  /** The columns that the rows are grouped by, the outermost first. */
  levels: readonly string[];

  /** Some lists have a few rows more, which the user may add at their end. */
  private extra: readonly Row[] = [];
  showsExtra = false;

  constructor(
    private readonly source: ListSource,
    private readonly grouping?: Grouping,
  ) {
    this.levels = groupingOf(source.md);
  }

  /** Whether the page groups the rows. Without a column to group by, they stay as they came. */
  get makesGroups(): boolean {
    return this.grouping === 'here' && this.levels.length > 0;
  }

  /** Open rows push those below them down. So any page may be in sight, and a row's place in the list isn't its place at the bank. */
  get isNested(): boolean {
    return this.grouping === 'tree' || (Boolean(this.grouping) && this.levels.length > 0);
  }

  get extraCount(): number {
    return this.extra.length;
  }

  /** Has the bank read the next rows anew: the copy that it keeps may be what fails. */
  askFresh(): void {
    this.source.extraParams.REFRESH_DATA = 'Y';
  }

  async top(start: number): Promise<ListPage> {
    if (!this.makesGroups) {
      const page = this.withExtra(await this.ask(start), start);
      placeRows(page.rows, start);
      return page;
    }
    const all = await this.source.all();
    // One column makes the groups, so that each row stands in only one of them.
    const sorted = sortRows(all.rows, this.source.sort, this.source.md);
    const rows = groupRows(sorted, { FLD_GROUPING_COLUMNS: this.levels.slice(0, 1) }).map(({ gData, column, data }) => {
      return { GRP_HEADER: groupText(column, gData), CHILD: data, HAS_ROWS: true };
    });
    nameRows(rows.flatMap(({ CHILD }) => CHILD));
    return { ...all, rows, total: rows.length };
  }

  private withExtra(page: ListPage, start: number): ListPage {
    if (start === 0) this.extra = (page.additionalData.EXTRA_RECORDS as Row[] | undefined) ?? [];
    if (!this.showsExtra) return page;
    const end = start + this.source.perPage;
    const added = end > page.total ? this.extra.slice(Math.max(0, start - page.total), end - page.total) : [];
    return { ...page, rows: [...page.rows, ...added], total: page.total + this.extra.length };
  }

  /** All rows in their order, each open row followed by the rows in it. */
  async standing(open: readonly Row[], within?: Row, level = 0): Promise<{ row: Row; level: number }[]> {
    const found: { row: Row; level: number }[] = [];
    const ids = new Set(open.map(idOf));
    for (let [start, total] = [0, 1]; start < total; start += this.source.perPage) {
      const page = await (within ? this.under(within, start) : this.top(start));
      total = page.total;
      for (const row of page.rows) found.push({ row, level }, ...(ids.has(idOf(row)) ? await this.standing(open, row, level + 1) : []));
    }
    return found;
  }

  /** The rows inside a row: those that came with it, else those that the bank sends when asked. */
  async under(row: Row, start: number): Promise<ListPage> {
    const held = entriesOf(row.CHILD as Row[] | undefined);
    if (!held.length) return this.ask(start, row);
    const rows = this.makesGroups ? held : this.within(held, row);
    return { rows: rows.slice(start, start + this.source.perPage), total: held.length, additionalData: {} };
  }

  /** A bank may send fewer rows at a time than it is asked for, or count more than it has. The grid would wait for those missing forever. */
  private async whole(start: number, place: Params): Promise<ListPage> {
    const { source } = this;
    let found = await source.page(start, place);
    for (;;) {
      const { rows, total, next = start + rows.length } = found;
      const missing = Math.min(start + source.perPage, total) - next;
      if (missing <= 0) return found;
      const more = await source.page(next, place, missing);
      if (more.next === next) return { ...found, total: next };
      found = { ...found, rows: [...rows, ...more.rows], total: more.total, counted: more.counted, next: more.next };
    }
  }

  private async ask(start: number, within?: Row): Promise<ListPage> {
    const found = await this.whole(start, this.placeOf(valuesOf(within), within));
    return { ...found, rows: [...this.within(found.rows, within), ...unreadRows(found, start)] };
  }

  /**
   * Notes which of the bank's rows hold others, and tells equal ones apart. A group keeps the values of all groups around it: the bank is
   * asked with them, and they tell groups of one name apart.
   */
  private within(found: readonly Row[], outer?: Row): Row[] {
    const values = valuesOf(outer);
    const rows = found.map((row) => {
      if (isGroup(row)) return { ...row, GRP_VALUES: [...values, readGroup(row)[1]], HAS_ROWS: true };
      return this.grouping === 'tree' && !isLeaf(row) ? { ...row, HAS_ROWS: true } : row;
    });
    nameRows(
      rows.filter((row) => !isGroup(row)),
      outer ? `${outer.id ?? values.join('/')}/` : '',
    );
    return rows;
  }

  private placeOf(values: readonly string[], within?: Row): Params {
    if (this.grouping === 'bank') return { GROUPS: JSON.stringify({ COLUMN_IDS: this.levels, ...(values.length && { VALUES: values }) }) };
    return this.grouping === 'tree' && within ? { node: within.id } : {};
  }
}
