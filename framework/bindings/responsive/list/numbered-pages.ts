import type { Row } from '../../../binding';
import type { GridRows } from '../../../views/grid-rows';
import type { ListPage, ListSource } from '../../../views/list-data';
import { idOf, nameRows } from '../../../views/row-ids';

export interface NumberedPage extends ListPage {
  /** How many of the rows stand before the page's own place. */
  moved: number;
}

/**
 * Reads a list by the numbers of its pages, while others change it. When payments of a page are decided, those behind them move up to it,
 * and a user who has read that page would never see them. So a page begins behind the last row that the user has seen on those before it.
 */
export class NumberedPages {
  /** The IDs of the rows that each page showed last. */
  private readonly seen = new Map<number, ReadonlySet<string>>();

  constructor(
    private readonly reader: GridRows,
    private readonly source: ListSource,
  ) {}

  /** For when the rows stand in another order, or are others. */
  forget(): void {
    this.seen.clear();
  }

  show(page: number, rows: readonly Row[]): void {
    this.seen.set(page, new Set(rows.map(idOf)));
  }

  async read(page: number): Promise<NumberedPage> {
    let start = (page - 1) * this.source.perPage;
    const found = await this.reader.top(start);
    const moved: Row[] = [];
    const isSeen = (row: Row) => [...this.seen].some(([number, ids]) => number < page && ids.has(idOf(row)));
    // A user who jumps to a page hasn't read those before it.
    let before = found.rows.length && this.seen.has(page - 1) ? found.before : undefined;
    while (before) {
      nameRows([before]);
      if (isSeen(before)) break;
      const earlier = await this.reader.top((start -= this.source.perPage));
      // Some banks word a row anew with each answer: then none can be known again.
      if (JSON.stringify(earlier.rows.at(-1)) !== JSON.stringify(before)) return { ...found, moved: 0 };
      const next = earlier.rows.findLastIndex(isSeen) + 1;
      moved.unshift(...earlier.rows.slice(next));
      before = next ? undefined : earlier.before;
    }
    return { ...found, rows: [...moved, ...found.rows], moved: moved.length };
  }
}
