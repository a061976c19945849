import '@vaadin/grid/vaadin-grid-column-group.js';
import type { GridColumn } from '@vaadin/grid/vaadin-grid-column.js';
import '@vaadin/grid/vaadin-grid.js';
import { html, render } from 'lit';
import type { Params, Row, View, ViewConfig } from '../../../binding';
import { frameworkText, getTextFromBundle } from '../../../core/bundles';
import { DelayedTask } from '../../../core/delayed-task';
import { preferences, systemPreferences } from '../../../core/preferences';
import { workspaceMetadata } from '../../../core/workspaces';
import { namesAccount } from '../../../elements/account-numbers';
import { waiting } from '../../../elements/states';
import { RowActions } from '../../../elements/widgets/row-actions';
import { tell } from '../../../forms/dialogs';
import type { CellChoice } from '../../../views/cell-choice';
import { byPriority, takeLabels, toColumns, type Column } from '../../../views/columns';
import { referenceCurrency } from '../../../views/currency';
import { defaultRange, type DateFilterConfig } from '../../../views/date-filter';
import type { DateRange, Filter } from '../../../views/filters';
import { GridRows, isGroup, type Grouping } from '../../../views/grid-rows';
import { savedFilters, type GridState, type Placed } from '../../../views/grid-state';
import { whyBroken } from '../../../views/group-order';
import { ListSource, type ListPage } from '../../../views/list-data';
import { TMM } from '../../../views/model';
import { VWEC } from '../../../views/multi-view';
import { idOf, RowChoice } from '../../../views/row-choice';
import { noDataMessage } from '../../../views/templates';
import type { ExportData } from '../../../views/tools';
import { showDateForm } from './date-form';
import { chooseCells } from './grid-cells';
import { drawColumns, titleOf } from './grid-columns';
import { GridFeed, type InnerGrid } from './grid-feed';
import { GridInfo } from './grid-info';
import { listenForInput } from './grid-input';
import { GridLayout } from './grid-layout';
import './grid.css';

/** What one kind of view does and others don't. */
export interface GridOptions {
  grouping?: Grouping;
  /** Rows per request, where the bank's setting doesn't count. */
  perPage?: number;
  /** How the user arranged the grid holds for the next visit only. */
  forgets?: boolean;
}

/** Rows in columns that the user arranges, sorts and filters. The bank does the work; only what is in sight is drawn. */
export class GridView implements View {
  readonly grid = document.createElement('vaadin-grid') as InnerGrid;
  readonly columns: Column[];
  /** The columns that stand for a row where there is no room for all. */
  readonly narrow: Column[];
  isNarrow = false;
  readonly keepsPlace = true;
  readonly source: ListSource;
  readonly choice?: RowChoice;
  private readonly actions?: RowActions;
  private cells?: CellChoice;
  private readonly rows: GridRows;
  private readonly feed: GridFeed;
  private readonly info: GridInfo;
  private readonly layout: GridLayout;
  /** Lets the user choose a period, where the view has a day for that. */
  private readonly dateForm?: HTMLElement;
  private endDateForm?: () => void;
  /** How many rows the groups hold that were made here. */
  private held?: number;
  private isBuilt = false;
  /** In which the rows on show have their equivalent amounts: until others come, those aren't in the currency that the user has chosen. */
  rowsCurrency?: string;
  private readonly fitting = new DelayedTask(() => this.fit());
  private readonly resizing = new ResizeObserver(() => {
    requestAnimationFrame(() => this.showInfo());
    this.fitting.delay(150);
  });

  constructor(readonly config: ViewConfig, readonly options: GridOptions = {}) {
    const { md, appendTO, extraParams, widgetId } = config;
    const { grouping, perPage = systemPreferences.getPageSizeForPagination() } = options;
    const records = TMM.getColumnList({ VIEW_MD: md });
    this.columns = toColumns(records, md.FLD_BUNDLE_KEY);
    this.narrow = toColumns(byPriority(records), md.FLD_BUNDLE_KEY);
    const place = { VIEW_ID: md.VIEW_ID, LAYOUT_ID: workspaceMetadata.getCurrentLayoutId(), WORKSPACE_ID: workspaceMetadata.getCurrentWorkspaceId() };
    this.source = new ListSource({ ...config, extraParams: { ...place, ...extraParams }, extraParamsWin: true, perPage });
    this.layout = new GridLayout(`${widgetId}_${md.VIEW_ID}_GV`, this.columns, () => (
      { sort: this.source.sort, filters: this.source.filters.columns, currency: this.currency }));
    this.restore(this.layout.saved);
    this.rows = new GridRows(this.source, grouping);
    this.feed = new GridFeed({
      grid: this.grid, rows: this.rows, perPage, isNested: Boolean(grouping), begins: (first) => this.begin(first), changed: () => this.showInfo(),
    });
    this.info = new GridInfo(this.grid, this.feed, this.rows, () => this.whyEmpty);
    if (md.FLD_GLOBAL_DATE_FILTER_IND === 'Y') this.dateForm = this.makeDateForm(md.DATE_FILTER as DateFilterConfig);
    const selection = md.FLD_SELECTION_TYPE ?? '';
    if (['SINGLE', 'MULTIPLE'].includes(selection)) {
      this.choice = new RowChoice(selection === 'SINGLE', (index) => this.rowAt(index), () => this.showChoice());
    }
    this.actions = RowActions.of(md, config.appEvents);
    render(waiting(), appendTO);
    this.feed.restart();
  }

  /** Called when the first rows are here, or won't come. The component does much of its work again when rows join it later. */
  private build(): void {
    // The user may have left while the bank was answering.
    if (this.isBuilt || !this.config.appendTO.isConnected) return;
    this.isNarrow = this.needsNarrow();
    this.drawColumns();
    // The component makes its inside when it enters the page: once, with the columns that it holds by then.
    render(html`${this.dateForm}${this.grid}${this.info.element}${this.actions?.element}`, this.config.appendTO);
    this.isBuilt = true;
    this.listen();
  }

  /** As the user left it; at the first visit as the bank describes the view. */
  private restore(state?: Partial<GridState>): void {
    const { source, config: { md } } = this;
    const preset = ((md.FILTERS ?? []) as Filter[]).filter(({ FLD_COLUMN_ID: id }) => this.columns.some(({ COL_ID }) => COL_ID === id));
    source.filters.columns = state?._colFilters ? savedFilters(state) : preset;
    const isKnown = Boolean(state?._colProperties);
    source.extraParams.CURRENCY_CD = isKnown ? (state?._gvOpt?.eqvt_ccy ?? '') : referenceCurrency(md) || preferences.getEquivalentCurrency();
    if (state?._sortInfo) source.singleSort(state._sortInfo.field, state._sortInfo.direction);
    if (this.options.forgets) this.layout.forget();
  }

  private makeDateForm(config: DateFilterConfig): HTMLElement {
    const place = Object.assign(document.createElement('div'), { className: 'date-form' });
    this.source.dates = defaultRange(config);
    this.endDateForm = showDateForm(place, config, this);
    return place;
  }

  /** Where the user only chooses a row, nothing else is offered. */
  get hasMenu(): boolean {
    const { appEvents, md: { VIEW_ID = '' } } = this.config;
    return !appEvents.isHeard(VWEC.ROW_CHOSEN) && (appEvents.hasOwnMenus || Boolean(TMM.getContextMenuList(VIEW_ID)?.length));
  }

  private drawColumns(): void {
    render(drawColumns(this, this.layout.drawn), this.grid);
  }

  private draw(): void {
    if (!this.isBuilt) return;
    this.drawColumns();
    this.grid.requestContentUpdate();
  }

  private listen(): void {
    const { grid, layout } = this;
    Object.assign(grid, {
      columnReorderingAllowed: true, pageSize: this.source.perPage, itemHasChildrenPath: 'HAS_ROWS', accessibleName: this.title,
      // Also asked for rows that aren't here yet.
      getItemId: (row?: Row) => row && idOf(row),
    });
    grid.addEventListener('column-reorder', ({ detail }) => {
      layout.reorder(detail.columns);
      this.cells?.clear();
    });
    grid.addEventListener('column-resize', () => layout.keepWidths([...grid.querySelectorAll<GridColumn>('vaadin-grid-column[path]')]));
    for (const event of ['loading-changed', 'expanded-items-changed'] as const) grid.addEventListener(event, () => this.showInfo());
    grid.$.table.addEventListener('scroll', () => this.showInfo(), { passive: true });
    listenForInput(this);
    if (this.config.md.FLD_SELECTION_TYPE === 'CELL') this.cells = chooseCells(this);
    this.resizing.observe(grid);
  }

  private needsNarrow(): boolean {
    const { getResponsiveGridInd: mayBeNarrow, getResponsiveGridPercent: least } = systemPreferences;
    return mayBeNarrow() && this.config.appendTO.clientWidth < least() && this.narrow.length > 0;
  }

  /** Whoever drags a widget or an edge passes widths at which the list won't stay: it is drawn for the last one. */
  private fit(): void {
    if (this.grid.closest('.moving')) return this.fitting.delay(150);
    const isNarrow = this.needsNarrow();
    if (isNarrow === this.isNarrow) return;
    this.isNarrow = isNarrow;
    this.draw();
  }

  // Rows.

  private begin({ rows, additionalData }: ListPage): void {
    takeLabels(this.columns, additionalData);
    if (this.rowsCurrency !== this.currency) {
      this.rowsCurrency = this.currency;
      this.draw();
    }
    this.build();
    this.showWholeNumbers(rows.flatMap((row) => (row.CHILD as Row[] | undefined) ?? [row]).slice(0, 50));
    if (this.options.grouping !== 'here') return;
    this.held = rows.reduce((sum, { CHILD }) => sum + (CHILD as Row[]).length, 0);
    this.grid.expandedItems = rows;
  }

  /** Who compares the number of an account has to see all of it. */
  private showWholeNumbers(rows: readonly Row[]): void {
    const isWhole = (id: string) => rows.some(({ [id]: value }) => namesAccount(String(value ?? '')));
    for (const column of this.grid.querySelectorAll<GridColumn>('vaadin-grid-column[path]')) {
      const { width } = this.places.find(({ id }) => id === column.path) ?? {};
      if (!width && isWhole(column.path!)) column.autoWidth = true;
    }
  }

  rowAt(index: number): Row | undefined {
    const { item } = this.grid._dataProviderController.getFlatIndexContext(index);
    return item && !isGroup(item) ? item : undefined;
  }

  private showInfo(): void {
    if (this.feed.isFailed) this.build();
    if (!this.isBuilt) return;
    this.info.show(this.options.grouping === 'bank' ? 0 : this.held);
  }

  private get whyEmpty(): string {
    const { filters, extraParams, dates } = this.source;
    const isFiltered = dates || Object.values(filters).flat().length;
    return noDataMessage(this.config.md, { ...extraParams, ...(isFiltered && { IS_FILTER_FORM: true }) });
  }

  // Choice.

  raise(event: string, ...values: unknown[]): void {
    this.config.appEvents.getMVObj().raiseEvent(event, ...values);
  }

  private showChoice(): void {
    const { rows } = this.choice!;
    this.grid.selectedItems = rows;
    this.actions?.show(rows);
    this.grid.requestContentUpdate();
    this.raise(VWEC.CHOICE, rows);
  }

  /** Only rows that are here can be chosen; the user learns when there are more. */
  chooseAll(): void {
    const { grid: { _flatSize: total }, choice } = this;
    if (this.hasAll) return choice!.clear();
    choice!.takeAll(total);
    if (choice!.rows.length < (this.held ?? total)) tell({ dialogType: 'MESSAGE', title: frameworkText('LBL_WARN'), message: frameworkText('SELECT_ALL_WARNING') });
  }

  get hasAll(): boolean {
    return this.choice!.hasAll(this.held ?? this.grid._flatSize);
  }

  // How the user arranges the grid.

  sortBy(columnId: string, dir?: string): void {
    this.source.singleSort(columnId, dir);
    this.beginAnew();
  }

  filtersOf = (columnId: string): Filter[] => this.source.filters.columns.filter(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === columnId);

  filterBy(columnId: string, chosen: readonly Filter[]): void {
    const { filters } = this.source;
    filters.columns = [...filters.columns.filter(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID !== columnId), ...chosen];
    this.beginAnew();
  }

  /** In the user's order. */
  get places(): readonly Placed[] {
    return this.layout.places;
  }

  hide(columnId: string, isHidden: boolean): void {
    this.layout.hide(columnId, isHidden);
    this.cells?.clear();
    this.draw();
  }

  private beginAnew(): void {
    this.choice?.clear();
    this.cells?.clear();
    this.draw();
    this.feed.restart();
    this.layout.save();
  }

  // What the widget's header shows and asks.

  get title(): string {
    const { FLD_BUNDLE_KEY = '', VIEW_DISPLAY_NM = '' } = this.config.md;
    return getTextFromBundle(FLD_BUNDLE_KEY, VIEW_DISPLAY_NM);
  }

  /** In which the columns of equivalent amounts show theirs. */
  get currency(): string {
    return String(this.source.extraParams.CURRENCY_CD ?? '');
  }

  setCurrency(code: string): void {
    Object.assign(this.source.extraParams, { CURRENCY_CD: code, RATECARD: preferences.getRateCard(), EQUCURR: 'change' });
    this.raise('currencychange', `${this.config.widgetId}_${this.config.md.VIEW_ID}`, code);
    this.beginAnew();
  }

  get levels(): readonly string[] {
    return this.rows.levels;
  }

  /** Groups the rows by other columns. Answers why not, when the columns can't stand in this order. */
  groupBy(levels: readonly string[]): string | undefined {
    const refusal = whyBroken(levels, this.config.md.FLD_COLUMN_LIST ?? [], (id) => this.columns.find(({ COL_ID }) => COL_ID === id)?.LIST_DATA ?? id);
    if (refusal) return refusal;
    this.rows.levels = levels;
    this.beginAnew();
    return undefined;
  }

  get isFiltered(): boolean {
    return Object.values(this.source.filters).flat().length > 0;
  }

  clearFilters(): void {
    for (const owner of Object.keys(this.source.filters)) this.source.filters[owner] = [];
    // A chart beside the list may have restricted it, too.
    for (const params of [this.source.extraParams, this.config.appEvents.getMVObj().extraParams]) {
      for (const name of Object.keys(params ?? {})) if (name.startsWith('FILTER')) delete params[name];
    }
    this.beginAnew();
  }

  /** Restricts the rows for whoever stands outside the grid: a tree beside it, the dates above it. */
  applyFilters(owner: string, filters: readonly Filter[]): void {
    this.source.filters[owner] = filters;
    this.beginAnew();
  }

  setDates(dates?: DateRange): void {
    this.source.dates = dates;
    this.beginAnew();
  }

  getState = (): GridState => this.layout.state;

  /** All rows, in the columns that the user has left on show. */
  async getExportData(): Promise<ExportData> {
    const { rows } = await this.source.all();
    const columns = this.layout.shown.map(({ id }) => this.columns.find(({ COL_ID }) => COL_ID === id)!);
    return { title: this.title, columns: columns.map((column) => ({ ...column, LIST_DATA: titleOf(column, this.currency) })), rows };
  }

  reloadData(extra: Params = {}): void {
    Object.assign(this.source.extraParams, extra);
    // What was done to the chosen rows may have taken them away.
    this.choice?.clear();
    this.feed.restart(true);
  }

  updateHeight(pixels: number): void {
    this.config.appendTO.style.height = `${pixels}px`;
  }

  isDataAvailable = (): boolean => this.grid._flatSize > 0;
  getSelectedData = (): Row[] => this.choice?.rows ?? [];
  deselect = (row: Row): void => this.choice?.turn([row]);

  destroy(): void {
    this.endDateForm?.();
    this.feed.stop();
    this.resizing.disconnect();
    this.fitting.cancel();
  }
}
