import '@vaadin/grid/vaadin-grid-column-group.js';
import type { GridColumn } from '@vaadin/grid/vaadin-grid-column.js';
import '@vaadin/grid/vaadin-grid.js';
import { html, render } from 'lit';
import type { Row, ViewConfig } from '../../../binding';
import { DelayedTask } from '../../../core/delayed-task';
import { VWEH } from '../../../core/registries';
import { waiting } from '../../../elements/states';
import type { CellChoice } from '../../../views/cell-choice';
import { cellText, takeLabels, type Sort } from '../../../views/columns';
import { GridRows, isGroup, type Grouping } from '../../../views/grid-rows';
import type { Placed } from '../../../views/grid-state';
import { whyBroken } from '../../../views/group-order';
import type { ListPage } from '../../../views/list-data';
import { VWEC } from '../../../views/multi-view';
import type { ExportData } from '../../../views/tools';
import { idOf } from '../../../views/row-ids';
import { ArrangedList, type ListOptions } from './arranged-list';
import { ColumnWidths } from './column-widths';
import { chooseCells } from './grid-cells';
import { drawColumns, groupName, SMALL_COLUMN } from './grid-columns';
import { GridFeed, type InnerGrid } from './grid-feed';
import { GridInfo } from './grid-info';
import { listenForInput } from './grid-input';
import './grid.css';

/** By how much the style sheet moves a first column that begins with text. */
const EDGE = 10;

export interface GridOptions extends ListOptions {
  grouping?: Grouping;
}

/** Rows in columns that the user arranges, sorts and filters. The bank does the work; only what is in sight is drawn. */
export class GridView extends ArrangedList {
  readonly grid = document.createElement('vaadin-grid') as InnerGrid;
  private cells?: CellChoice;
  private readonly rows: GridRows;
  private readonly feed: GridFeed;
  private readonly info: GridInfo;
  /** How many rows are in the groups, where the page makes these. */
  private held?: number;
  private isBuilt = false;
  /** Chosen rows that weren't read again since the list was sorted: nobody knows where they stand now. */
  private unplaced: ReadonlySet<Row> = new Set();
  readonly widths = new ColumnWidths(this.columns);
  /** How the rows on show are arranged, for the headings. What the user has chosen since counts only when its rows have come. */
  shown: { sort: Readonly<Sort>; currency: string; filtered: readonly string[]; titles: readonly string[] } = {
    sort: {},
    currency: '',
    filtered: [],
    titles: [],
  };
  private readonly fitting = new DelayedTask(() => this.fit());
  private readonly resizing = new ResizeObserver(() => {
    requestAnimationFrame(() => this.showInfo());
    this.fitting.delay(150);
  });

  constructor(
    config: ViewConfig,
    readonly options: GridOptions = {},
  ) {
    super(config, options);
    const { grouping } = options;
    this.rows = new GridRows(this.source, grouping);
    this.feed = new GridFeed({
      grid: this.grid,
      rows: this.rows,
      perPage: this.source.perPage,
      chosen: () => [...this.getSelectedData(), ...(this.cells?.rows ?? [])],
      begins: (first, fresh) => this.begin(first, fresh),
      arrived: (rows) => this.fitColumns(rows),
      changed: () => this.showInfo(),
    });
    this.info = new GridInfo(this.grid, this.feed, this.rows, this);
    render(waiting(), config.appendTO);
    this.feed.restart();
  }

  /** Called when the first rows are here, or won't come. The component does much of its work again when rows join it later. */
  private build(): void {
    // The user may have left while the bank was answering.
    if (this.isBuilt || !this.config.appendTO.isConnected) return;
    this.isNarrow = this.needsNarrow();
    this.drawColumns();
    Object.assign(this.grid, {
      columnReorderingAllowed: true,
      pageSize: this.source.perPage,
      itemHasChildrenPath: 'HAS_ROWS',
      accessibleName: this.title,
      focus: (options?: FocusOptions) => this.grid._itemsFocusable?.focus(options),
      // Also asked for rows that aren't here yet.
      getItemId: (row?: Row) => row && idOf(row),
    });
    // The component makes its inside when it enters the page: once, with the columns and settings that it has by then.
    render(html`${this.dateForm}${this.grid}${this.info.element}${this.actions?.element}`, this.config.appendTO);
    // For columns that were hidden from the start it would draw all of them again.
    this.grid._debouncerHiddenChanged?.cancel();
    this.isBuilt = true;
    this.listen();
  }

  /** What stands before the user's columns: boxes and menus. */
  private get small(): number {
    return [this.choice, this.hasMenu].filter(Boolean).length * SMALL_COLUMN;
  }

  /** The user's own width, or what the column needs. */
  widthOf = (place: Placed): string => {
    const edge = this.small || place.id !== this.layout.shown[0]?.id ? 0 : EDGE;
    return place.width ?? `${this.widths.of(this.columnOf(place.id), place.id === this.shown.sort.sort) + edge}px`;
  };

  private drawColumns(): void {
    const { small } = this;
    this.grid.classList.toggle('begins-with-text', !small);
    this.widths.fitInto(this.config.appendTO.clientWidth - small, () =>
      this.layout.shown.reduce((sum, place) => sum + parseInt(this.widthOf(place), 10), 0),
    );
    render(drawColumns(this, this.layout.drawn), this.grid);
  }

  protected draw(): void {
    // The columns may stand elsewhere now, and the chosen cells with them.
    this.cells?.clear();
    if (!this.isBuilt) return;
    this.drawColumns();
    this.grid.requestContentUpdate();
  }

  private elementOf = (columnId: string) => this.grid.querySelector<GridColumn>(`vaadin-grid-column[path="${CSS.escape(columnId)}"]`)!;

  /** Columns below a common title stay there. */
  protected override canStandAt(columnId: string, otherId: string): boolean {
    return super.canStandAt(columnId, otherId) && this.elementOf(columnId).parentElement === this.elementOf(otherId).parentElement;
  }

  override putAt(columnId: string, otherId: string): void {
    // The component moves its columns by itself.
    this.grid._swapColumnOrders(this.elementOf(columnId), this.elementOf(otherId));
    super.putAt(columnId, otherId);
  }

  private listen(): void {
    const { grid, layout } = this;
    grid.addEventListener('column-reorder', ({ detail }) => {
      layout.reorder(detail.columns.map(({ path }) => path ?? ''));
      this.cells?.clear();
    });
    grid.addEventListener('column-resize', () => layout.keepWidths([...grid.querySelectorAll<GridColumn>('vaadin-grid-column[path]')]));
    for (const event of ['loading-changed', 'expanded-items-changed'] as const) grid.addEventListener(event, () => this.showInfo());
    grid.$.table.addEventListener('scroll', () => this.showInfo(), { passive: true });
    listenForInput(this);
    const { appEvents, widgetId = '' } = this.config;
    if (VWEH.has(widgetId, VWEC.HIGHLIGHT))
      grid.cellPartNameGenerator = (_, { item }) => (isGroup(item) ? '' : appEvents.getMVObj().describe(VWEC.HIGHLIGHT, item));
    if (this.config.md.FLD_SELECTION_TYPE === 'CELL') this.cells = chooseCells(this);
    this.resizing.observe(grid);
  }

  /** While the user drags a widget or an edge, its width keeps changing: the list is drawn for the last one. */
  private fit(): void {
    if (this.grid.closest('.moving')) return this.fitting.delay(150);
    const isNarrow = this.needsNarrow();
    if (isNarrow === this.isNarrow) return this.drawColumns();
    this.isNarrow = isNarrow;
    this.draw();
  }

  // Rows.

  private begin({ rows, additionalData, total }: ListPage, fresh: readonly Row[]): void {
    takeLabels(this.columns, rows, additionalData);
    const {
      source: { sort, filters },
      currency,
    } = this;
    const shown = {
      sort,
      currency,
      filtered: filters.columns.map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID),
      titles: this.columns.map(({ LIST_DATA }) => LIST_DATA),
    };
    const isNew = JSON.stringify(shown) !== JSON.stringify(this.shown);
    this.shown = shown;
    const inGroups = rows.flatMap((row) => (row.CHILD as Row[] | undefined) ?? [row]);
    this.widths.take(inGroups);
    if (isNew) this.draw();
    this.build();
    this.cells?.follow(fresh);
    // Also what was chosen in the old rows while these were on their way.
    const chosen = this.getSelectedData();
    const others = total > rows.length ? chosen.filter((row) => this.isResorted || this.unplaced.has(row)) : [];
    if (chosen.length) this.choice!.restore(chosen, [...others, ...inGroups, ...fresh]);
    const left = new Set(this.getSelectedData());
    this.unplaced = new Set(others.filter((row) => left.has(row)));
    this.isResorted = false;
    if (!this.rows.makesGroups) return;
    this.held = rows.reduce((sum, { CHILD }) => sum + (CHILD as Row[]).length, 0);
    this.grid.expandedItems = rows;
  }

  /** Makes columns wider when longer figures come later. */
  private fitColumns(rows: readonly Row[]): void {
    if (this.widths.take(rows)) this.drawColumns();
  }

  rowAt(index: number): Row | null | undefined {
    const { item } = this.grid._dataProviderController.getFlatIndexContext(index);
    return item && isGroup(item) ? null : item;
  }

  private showInfo(): void {
    if (this.feed.isFailed) this.build();
    if (!this.isBuilt) return;
    this.info.show(this.options.grouping === 'bank' && this.levels.length ? 0 : this.held);
  }

  protected override showChoice(isWhole: boolean): void {
    this.grid.selectedItems = this.choice!.rows;
    super.showChoice(isWhole);
    this.grid.requestContentUpdate();
  }

  /** Only rows that are here can be chosen; the user learns when there are more. */
  chooseAll(): void {
    if (this.hasAll) this.choice!.clear();
    else this.choice!.takeAll(this.grid._flatSize);
  }

  get hasAll(): boolean {
    return this.choice!.hasAll(this.held ?? this.grid._flatSize);
  }

  get levels(): readonly string[] {
    return this.rows.levels;
  }

  /** Groups the rows by other columns. Answers why not, when the columns can't stand in this order. */
  groupBy(levels: readonly string[]): string | undefined {
    const refusal = whyBroken(
      levels,
      this.config.md.FLD_COLUMN_LIST ?? [],
      (id) => this.columns.find(({ COL_ID }) => COL_ID === id)?.LIST_DATA ?? id,
    );
    if (refusal) return refusal;
    this.rows.levels = levels;
    this.beginAnew();
    return undefined;
  }

  /** Groups and open rows as they stand in the grid, each heading in the first column. */
  override async getExportData(): Promise<ExportData> {
    const isPlain = this.options.grouping === 'bank' ? !this.levels.length : this.options.grouping !== 'tree';
    if (isPlain) return super.getExportData();
    const {
      title,
      columns: [first, ...others],
    } = this.exported([]);
    const rows = await this.rows.standing(this.grid.expandedItems);
    const textOf = (row: Row) => (isGroup(row) ? groupName(this, row) : cellText(this.cellOf(first, row)));
    return {
      title,
      columns: [{ ...first, DATA_TYPE: 'string' }, ...others],
      rows: rows.map(({ row, level }) => ({ ...row, [first.COL_ID]: '\u2003'.repeat(level) + textOf(row) })),
    };
  }

  updateHeight(pixels: number): void {
    this.config.appendTO.style.height = `${pixels}px`;
  }

  isDataAvailable = (): boolean => this.grid._flatSize > 0;

  protected restart(keepsPlace?: boolean): void {
    this.feed.restart(keepsPlace);
  }

  override destroy(): void {
    super.destroy();
    this.feed.stop();
    this.resizing.disconnect();
    this.fitting.cancel();
  }
}
