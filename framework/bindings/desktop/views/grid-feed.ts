import type { Grid, GridDataProviderCallback, GridDataProviderParams } from '@vaadin/grid';
import type { GridColumn } from '@vaadin/grid/vaadin-grid-column.js';
import type { Row } from '../../../binding';
import type { GridRows } from '../../../views/grid-rows';
import { refusalIn, type ListPage } from '../../../views/list-data';
import { ReadAhead } from '../../../views/read-ahead';
import { idOf } from '../../../views/row-ids';

/** What the component has but doesn't document. A test fails when a newer one lacks any of it. */
export interface Inside {
  _firstVisibleIndex?: number;
  _lastVisibleIndex?: number;
  _flatSize: number;
  _getRenderedRows(): (HTMLElement & { index: number })[];
  _dataProviderController: { getFlatIndexContext(index: number): { item?: Row } };
  $: { table: HTMLElement };
  /** The cell in which the user was last, or the first one. */
  _itemsFocusable?: HTMLElement;
  _debouncerHiddenChanged?: { cancel(): void };
  _swapColumnOrders(one: GridColumn, other: GridColumn): void;
}
export type InnerGrid = Grid<Row> & Inside;

/**
 * Rows may come in above the one that the user has reached by key. What this gives leads there again: the next key is meant for it. True when there is
 * nothing more to do; until then its page may still be on its way.
 */
function keepRow(grid: InnerGrid): () => boolean {
  const idAt = (index: number): string | undefined => {
    const { item } = grid._dataProviderController.getFlatIndexContext(index);
    return item && idOf(item);
  };
  const cellInUse = () => {
    const cell = grid.shadowRoot?.activeElement;
    const row = grid._getRenderedRows().find((each) => each === cell?.parentElement);
    return row && { index: row.index, column: [...row.children].indexOf(cell!) };
  };
  const before = cellInUse();
  const id = before && idAt(before.index);
  return () => {
    const now = cellInUse();
    // The component stays at the place, or loses the focus with the rows of a group. Elsewhere the user has gone on.
    const isHere = now ? now.index === before?.index && idAt(now.index) !== id : document.activeElement === document.body;
    if (!id || !isHere) return true;
    const row = grid._getRenderedRows().find(({ index }) => idAt(index) === id);
    (row?.children[before.column] as HTMLElement | undefined)?.focus({ preventScroll: true });
    return Boolean(row);
  };
}

let turn = Promise.resolve();

/** A page of lists shows one after the other: all made at once, the user would see none before the last. A page in the background draws no frames. */
function nextTurn(): Promise<void> {
  const mine = turn;
  turn = mine.then(
    () =>
      new Promise((done) => {
        requestAnimationFrame(() => setTimeout(done));
        setTimeout(done, 100);
      }),
  );
  return mine;
}

export interface FeedConfig {
  grid: InnerGrid;
  rows: GridRows;
  perPage: number;
  /** Open rows move those below them, so any page may be in sight. */
  isNested: boolean;
  /** Where rows stand that the user sees or has chosen. */
  placesInUse(): number[];
  /** The rows of the first page, just before they show, and those around the places in use. */
  begins(first: ListPage, inUse: readonly Row[]): void;
  /** These rows are about to show. */
  arrived(rows: readonly Row[]): void;
  /** The list waits, has failed, or is there. */
  changed(): void;
}

/** Brings the bank's pages into the component. */
export class GridFeed {
  isFailed = false;
  /** In the bank's words. */
  reason?: string;
  private pages?: ReadAhead;
  /** Whose rows stand in the grid. While a new order is asked for, and when it could not be had, those are others. */
  private shown?: ReadAhead;
  private isBackAtRow = () => true;
  private keepsPlace = false;

  constructor(private readonly config: FeedConfig) {}

  get isLoading(): boolean {
    return !this.isFailed && this.pages !== this.shown;
  }

  /** The list begins anew. What stands there stays until the first rows are here. With the flag set, the user stays where he is in it. */
  restart(keepsPlace = false): void {
    const { rows, perPage } = this.config;
    this.keepsPlace = keepsPlace;
    const pages = new ReadAhead(
      (page) => rows.top(page * perPage),
      perPage,
      (page) => this.isDrawn(page),
    );
    this.pages = pages;
    this.setFailed(false);
    this.read(pages).catch((error) => this.pages === pages && this.setFailed(true, error));
  }

  private async read(pages: ReadAhead): Promise<void> {
    const first = await pages.begin();
    const inUse = await Promise.all(this.pagesInUse(first).map((page) => pages.begin(page)));
    await nextTurn();
    if (this.pages !== pages) return;
    this.begin(
      first,
      inUse.flatMap(({ rows }) => rows),
    );
  }

  /** Rows that the user sees or has chosen are read again with the first ones: they don't vanish meanwhile, and stay chosen. */
  private pagesInUse({ total }: ListPage): number[] {
    const { grid, perPage, isNested, placesInUse } = this.config;
    // Asked for again before its first rows came, a list has none in sight.
    if (!this.keepsPlace || !this.shown || isNested) return [];
    // They may have moved as far as the list has grown.
    const moved = total - grid._flatSize;
    const pages = placesInUse().flatMap((place) => [place, place + moved].map((each) => Math.floor(each / perPage)));
    return [...new Set(pages)].filter((page) => page > 0 && page * perPage < total);
  }

  /** The user wants it. */
  retry(): void {
    this.config.rows.askFresh();
    this.askAgain();
  }

  private askAgain(): void {
    if (this.pages !== this.shown) return this.restart(this.keepsPlace);
    this.setFailed(false);
    // The component never asks twice for the rows inside an open one, unless it forgets them all.
    if (this.config.isNested) this.config.grid.clearCache();
    else this.config.grid.requestContentUpdate();
  }

  /** An answer that is still on its way finds nobody. */
  stop(): void {
    this.pages = undefined;
  }

  private begin(first: ListPage, inUse: readonly Row[]): void {
    const { keepsPlace } = this;
    const { grid, begins, changed } = this.config;
    this.shown = this.pages;
    begins(first, inUse);
    if (grid.dataProvider) {
      this.isBackAtRow = keepsPlace ? keepRow(grid) : () => true;
      grid.clearCache();
      if (keepsPlace) this.goToRow();
      else grid.scrollToIndex(0);
    } else grid.dataProvider = (wanted, answer) => this.provide(wanted, answer);
    changed();
  }

  private goToRow(): void {
    if (this.isBackAtRow()) this.isBackAtRow = () => true;
  }

  private provide({ page, parentItem }: GridDataProviderParams<Row>, answer: GridDataProviderCallback<Row>): void {
    const { pages } = this;
    const { rows, perPage, isNested } = this.config;
    // Rows of one order never mix with those of another: the component asks again when the list begins.
    if (pages !== this.shown) return;
    const found = parentItem ? rows.under(parentItem, page * perPage) : pages!.take(page);
    const use = (of?: ListPage) => {
      if (this.pages !== pages) return;
      if (of && !isNested && pages!.hasChanged(of)) return this.restart(true);
      if (of) this.config.arrived(of.rows);
      answer(of?.rows ?? [], of?.total);
      this.goToRow();
      // The bank answers again, so what it has missed may be had, too.
      if (of && this.isFailed && !isNested) this.askAgain();
    };
    const miss = (error: unknown) => {
      if (this.pages !== pages) return;
      // With nothing in its hands, the component asks again as soon as it draws these rows again.
      answer([]);
      this.setFailed(true, error);
    };
    if (found instanceof Promise) found.then(use, miss);
    else use(found);
  }

  private isDrawn(page: number): boolean {
    const { grid, perPage, isNested } = this.config;
    return isNested || grid._getRenderedRows().some(({ index }) => Math.floor(index / perPage) === page);
  }

  private setFailed(isFailed: boolean, error?: unknown): void {
    this.isFailed = isFailed;
    this.reason = refusalIn(error);
    this.config.changed();
  }
}
