import type { Row } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { formatNumber } from '../../../forms/formats';
import { isGroup, type GridRows } from '../../../views/grid-rows';
import type { ListPage } from '../../../views/list-data';

export interface Line {
  row: Row;
  level: number;
  /** For a line below an open row that holds more rows than are on show: how many these are. `row` is the open one. */
  more?: string;
}

interface Config {
  reader: GridRows;
  /** Called before each question to the bank. */
  asks(): void;
  changed(): void;
  failed(again: () => void, error: unknown): void;
}

type Held = Pick<ListPage, 'rows' | 'total'>;

/** Rows that hold others, as far as the user has opened them. */
export class OpenRows {
  private readonly held = new Map<Row, Held>();

  constructor(private readonly config: Config) {}

  has = (row: Row): boolean => this.held.has(row);
  clear = (): void => this.held.clear();

  /** Opens a row that holds others, or closes it. */
  turn(row: Row): void {
    if (this.held.delete(row)) this.config.changed();
    else if (row.HAS_ROWS) void this.readMore(row);
  }

  /** Shows the next ones that the row holds. */
  async readMore(row: Row): Promise<void> {
    const { asks, changed, failed } = this.config;
    const before = this.held.get(row);
    asks();
    try {
      const now = await this.readOn(row, before);
      if (this.held.get(row) !== before) return;
      this.held.set(row, now);
      changed();
    } catch (error) {
      failed(() => void this.readMore(row), error);
    }
  }

  /**
   * The rows inside a row that are here, and the next ones. If others have come in or gone, all are read anew: a payment would be missing,
   * or stand there twice.
   */
  private async readOn(row: Row, held: Held = { rows: [], total: 0 }): Promise<Held> {
    const { rows, total } = await this.config.reader.under(row, held.rows.length);
    const all = [...held.rows, ...rows];
    if (!held.rows.length || total === held.total) return { rows: all, total };
    let anew = await this.readOn(row);
    while (anew.rows.length < Math.min(all.length, anew.total)) {
      const next = await this.config.reader.under(row, anew.rows.length);
      if (!next.rows.length) break;
      anew = { rows: [...anew.rows, ...next.rows], total: next.total };
    }
    return anew;
  }

  /** These rows, with what stands in the open ones. */
  lines = (rows: readonly Row[], level = 0): Line[] =>
    rows.flatMap((row) => {
      const { rows: inner, total } = this.held.get(row) ?? { rows: [], total: 0 };
      const more =
        inner.length < total ? [{ row, level, more: `${formatNumber(inner.length)} ${frameworkText('OF')} ${formatNumber(total)}` }] : [];
      return [{ row, level }, ...this.lines(inner, level + 1), ...more];
    });

  /** The rows of a group that are here, at any depth. */
  rowsIn = (group: Row): Row[] => (this.held.get(group)?.rows ?? []).flatMap((row) => (isGroup(row) ? this.rowsIn(row) : [row]));

  /** Opens a group and those in it. False when it holds more rows than are here then. */
  async openWhole(group: Row): Promise<boolean> {
    if (!this.has(group)) await this.readMore(group);
    const { rows = [], total = 1 } = this.held.get(group) ?? {};
    const inner = await Promise.all(rows.filter(isGroup).map((row) => this.openWhole(row)));
    return rows.length >= total && !inner.includes(false);
  }
}
