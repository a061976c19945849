import type { Grid, GridDataProviderCallback, GridDataProviderParams } from '@vaadin/grid';
import type { GridColumn } from '@vaadin/grid/vaadin-grid-column.js';
import type { Row } from '../../../binding';
import type { GridRows } from '../../../views/grid-rows';
import { refusalIn, type ListPage } from '../../../views/list-data';
import { ReadAhead } from '../../../views/read-ahead';
import { idOf, placeOf } from '../../../views/row-ids';
import { keepRow } from './grid-place';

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
  /** The user's own row. Another one may be drawn where the focus is. */
  _focusedItemIndex?: number;
  _debouncerHiddenChanged?: { cancel(): void };
  _swapColumnOrders(one: GridColumn, other: GridColumn): void;
}
export type InnerGrid = Grid<Row> & Inside;

let turn = Promise.resolve();

/**
 * Lists are drawn in turn: if a page made them all at once, the user would see none before the last. A page in the background draws no
 * frames.
 */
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

interface FeedConfig {
  grid: InnerGrid;
  rows: GridRows;
  perPage: number;
  chosen(): readonly Row[];
  /** The first page, just before its rows show, and all rows that were read with it. */
  begins(first: ListPage, fresh: readonly Row[]): void;
  /** These rows are about to show. */
  arrived(rows: readonly Row[]): void;
  /** The list waits, has failed, or is there. */
  changed(): void;
}

/** Brings the bank's pages into the component. */
export class GridFeed {
  isFailed = false;
  /** Why the rows can't be had, in the bank's words. */
  reason?: string;
  private pages?: ReadAhead;
  /** The pages whose rows stand in the grid. They differ from `pages` while a new order is asked for, and when it could not be had. */
  private shown?: ReadAhead;
  private isBackAtRow = () => true;
  private keepsPlace = false;
  /** What the component has asked for while the list is read anew. */
  private waiting: (() => void)[] = [];

  constructor(private readonly config: FeedConfig) {}

  get isLoading(): boolean {
    return !this.isFailed && this.pages !== this.shown;
  }

  /**
   * The list begins anew. Its old rows stay until the first new ones are here. With `keepsPlace` the user stays at the same place in it.
   */
  restart(keepsPlace = false): void {
    this.start(keepsPlace, { isOwn: false });
  }

  /** `isOwn`: the list begins anew by itself, not because the user wants it. */
  private start(keepsPlace: boolean, why: { isOwn: boolean; isAgain?: boolean }): void {
    const { rows, perPage } = this.config;
    this.keepsPlace = keepsPlace;
    const pages = new ReadAhead(
      (page) => rows.top(page * perPage),
      perPage,
      (page) => this.isDrawn(page),
    );
    this.pages = pages;
    this.setFailed(false);
    this.read(pages, why).catch((error) => this.pages === pages && this.setFailed(true, error));
  }

  private async read(pages: ReadAhead, { isOwn, isAgain }: { isOwn: boolean; isAgain?: boolean }): Promise<void> {
    const found = new Map<number, ListPage>();
    // The first page has the bank forget the rows that it has kept, so the others are asked for after it. The user may go on meanwhile, and
    // choose others.
    for (let wanted = [0]; wanted.length; wanted = this.pagesInUse(found.get(0)!).filter((page) => !found.has(page))) {
      await Promise.all(wanted.map(async (page) => found.set(page, await pages.begin(page))));
      await nextTurn();
      if (this.pages !== pages) return;
    }
    // A bank that has other rows at every moment is asked no third time.
    if (pages.isMixed && !isAgain) return this.start(this.keepsPlace, { isOwn, isAgain: true });
    // Where rows open, the bank's places aren't those in the list.
    const fresh = this.config.rows.isNested ? [] : [...found.values()].flatMap(({ rows }) => rows);
    const ids = new Set(fresh.map(idOf));
    if (isOwn && !this.config.chosen().every((row) => ids.has(idOf(row)))) return this.goOn();
    this.begin(found.get(0)!, fresh);
  }

  /**
   * Some chosen rows have gone, or read differently each time. The old list stays until the user reads it anew, so that scrolling doesn't
   * end the choice.
   */
  private goOn(): void {
    const { waiting, shown } = this;
    this.pages = shown;
    this.waiting = [];
    shown!.takesAll = true;
    for (const ask of waiting) ask();
    this.config.changed();
  }

  /** Rows that the user sees or has chosen are read again with the first ones: they don't vanish meanwhile, and stay chosen. */
  private pagesInUse(first: ListPage): number[] {
    const { grid, rows, perPage, chosen } = this.config;
    // Before the first answer there are no rows in use.
    if (!this.keepsPlace || rows.isNested || !this.shown) return [];
    const total = first.counted === undefined ? grid._flatSize : first.total;
    const { _focusedItemIndex: own = 0 } = grid;
    const places = [own, ...grid._getRenderedRows().map(({ index }) => index), ...chosen().map((row) => placeOf(row) ?? 0)];
    // They may have moved as far as the list has grown, and a little more: others may have gone.
    const moved = total - grid._flatSize;
    const half = perPage / 2;
    const pages = places.flatMap((place) =>
      [0, moved].flatMap((by) => [-half, half].map((more) => Math.floor((place + by + more) / perPage))),
    );
    return [...new Set(pages)].filter((page) => page > 0 && page * perPage < total);
  }

  /** Called when the user wants another try. */
  retry(): void {
    this.config.rows.askFresh();
    this.askAgain();
  }

  private askAgain(): void {
    if (this.pages !== this.shown) return this.restart(this.keepsPlace);
    this.setFailed(false);
    // The component never asks twice for the rows inside an open one, unless it forgets them all.
    const { grid, rows } = this.config;
    if (rows.isNested) grid.clearCache();
    else grid.requestContentUpdate();
  }

  /** An answer that is still on its way is then dropped. */
  stop(): void {
    this.pages = undefined;
  }

  private begin(first: ListPage, fresh: readonly Row[]): void {
    const { keepsPlace } = this;
    const { grid, begins, changed } = this.config;
    this.shown = this.pages;
    this.waiting = [];
    begins(first, fresh);
    if (grid.dataProvider) {
      this.isBackAtRow = keepsPlace ? keepRow(grid, fresh) : () => true;
      grid.clearCache();
      // Only now does the heading know whether all are chosen.
      grid.requestContentUpdate();
      if (keepsPlace) this.goToRow();
      else grid.scrollToIndex(0);
    } else grid.dataProvider = (wanted, answer) => this.provide(wanted, answer);
    changed();
  }

  private goToRow(): void {
    if (this.isBackAtRow()) this.isBackAtRow = () => true;
  }

  private provide(wanted: GridDataProviderParams<Row>, answer: GridDataProviderCallback<Row>): void {
    const { pages } = this;
    const { page, parentItem } = wanted;
    const wait = () => void this.waiting.push(() => this.provide(wanted, answer));
    const { rows, perPage } = this.config;
    const { isNested } = rows;
    // Rows of one order never mix with those of another: the component asks again when the list begins.
    if (pages !== this.shown) return wait();
    const found = parentItem ? rows.under(parentItem, page * perPage) : pages!.take(page);
    const use = (of?: ListPage) => {
      if (of && !isNested && this.pages === pages && pages!.hasChanged(of)) this.start(true, { isOwn: true });
      if (this.pages !== pages) return pages === this.shown ? wait() : undefined;
      if (of) this.config.arrived(of.rows);
      answer(of?.rows ?? [], of?.total);
      this.goToRow();
      // The bank answers again, so what it has missed may be had, too.
      if (of && this.isFailed && !isNested) this.askAgain();
    };
    const miss = (error: unknown) => {
      if (this.pages !== pages) return pages === this.shown ? wait() : undefined;
      // An empty answer makes the component ask again as soon as it draws these rows again.
      answer([]);
      this.setFailed(true, error);
    };
    if (found instanceof Promise) found.then(use, miss);
    else use(found);
  }

  private isDrawn(page: number): boolean {
    const { grid, rows, perPage } = this.config;
    return rows.isNested || grid._getRenderedRows().some(({ index }) => Math.floor(index / perPage) === page);
  }

  private setFailed(isFailed: boolean, error?: unknown): void {
    this.isFailed = isFailed;
    this.reason = refusalIn(error);
    this.config.changed();
  }
}
