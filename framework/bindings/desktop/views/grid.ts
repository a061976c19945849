import type { Grid, GridDataProviderCallback, GridDataProviderParams } from '@vaadin/grid';
import '@vaadin/grid/vaadin-grid-column-group.js';
import type { GridColumn } from '@vaadin/grid/vaadin-grid-column.js';
import '@vaadin/grid/vaadin-grid.js';
import { html, render } from 'lit';
import type { Params, Row, View, ViewConfig } from '../../../binding';
import { frameworkText, getTextFromBundle } from '../../../core/bundles';
import { preferences, systemPreferences } from '../../../core/preferences';
import { safeHtml } from '../../../core/safe-html';
import { savedState } from '../../../core/saved-state';
import { workspaceMetadata } from '../../../core/workspaces';
import { failed } from '../../../elements/states';
import { RowActions } from '../../../elements/widgets/row-actions';
import { tell } from '../../../forms/dialogs';
import { byPriority, toColumns, type Column } from '../../../views/columns';
import type { Filter } from '../../../views/filters';
import { GridRows, isGroup, type Grouping } from '../../../views/grid-rows';
import { arrange, savedFilters, toState, type GridState, type Placed } from '../../../views/grid-state';
import { findBrokenRule } from '../../../views/group-order';
import { ListSource, type ListPage } from '../../../views/list-data';
import { TMM } from '../../../views/model';
import { VWEC } from '../../../views/multi-view';
import { ReadAhead } from '../../../views/read-ahead';
import { idOf, RowChoice } from '../../../views/row-choice';
import { noDataMessage } from '../../../views/templates';
import type { ExportData } from '../../../views/tools';
import { openMenu } from '../menu';
import { openColumnMenu } from './column-menu';
import { drawColumns } from './grid-columns';
import { listenForInput } from './grid-input';
import './grid.css';

/** What one kind of view does and others don't. */
export interface GridOptions {
  grouping?: Grouping;
  /** Rows per request, where the bank's setting doesn't count. */
  perPage?: number;
  /** How the user arranged the grid holds for the next visit only. */
  forgets?: boolean;
}

/** What the component has but doesn't document. A test fails when a newer one lacks any of it. */
interface Inside {
  _firstVisibleIndex?: number;
  _lastVisibleIndex?: number;
  _flatSize: number;
  _getRenderedRows(): { index: number }[];
  _dataProviderController: { getFlatIndexContext(index: number): { item?: Row } };
  $: { table: HTMLElement };
}

/** Rows in columns that the user arranges, sorts and filters. The bank does the work; only what is in sight is drawn. */
export class GridView implements View {
  readonly grid = document.createElement('vaadin-grid') as Grid<Row> & Inside;
  readonly columns: Column[];
  readonly source: ListSource;
  readonly choice?: RowChoice;
  private readonly actions?: RowActions;
  /** The columns that stand for a row where there is no room for all. */
  readonly narrow: Column[];
  isNarrow = false;
  private readonly rows: GridRows;
  /** As the user ordered them. */
  private places: Placed[];
  /** The component moves its columns by itself, so they are always drawn in their first order. */
  private readonly drawn: readonly Placed[];
  private pages?: ReadAhead;
  /** Whose rows stand in the grid. While a new order is asked for, and when it could not be had, those are others. */
  private shown?: ReadAhead;
  private isFailed = false;
  /** How many rows "all" meant when the user chose them. */
  private all = 0;
  private readonly info = Object.assign(document.createElement('p'), { className: 'grid-info' });
  private readonly resizing = new ResizeObserver(([{ contentRect }]) => this.fit(contentRect.width));

  constructor(readonly config: ViewConfig, readonly options: GridOptions = {}) {
    const { md, appendTO, extraParams } = config;
    const records = TMM.getColumnList({ VIEW_MD: md });
    this.columns = toColumns(records, md.FLD_BUNDLE_KEY);
    this.narrow = toColumns(byPriority(records), md.FLD_BUNDLE_KEY);
    const place = { VIEW_ID: md.VIEW_ID, LAYOUT_ID: workspaceMetadata.getCurrentLayoutId(), WORKSPACE_ID: workspaceMetadata.getCurrentWorkspaceId() };
    const perPage = options.perPage ?? systemPreferences.getPageSizeForPagination();
    this.source = new ListSource({ ...config, extraParams: { ...place, ...extraParams }, extraParamsWin: true, perPage });
    this.rows = new GridRows(this.source, options.grouping);
    const selection = md.FLD_SELECTION_TYPE ?? '';
    if (['SINGLE', 'MULTIPLE'].includes(selection)) {
      this.choice = new RowChoice(selection === 'SINGLE', (index) => this.rowAt(index), () => this.showChoice());
    }
    this.actions = RowActions.of(md, config.appEvents);
    this.places = this.drawn = this.restore();
    // The component makes its inside when it enters the page.
    render(html`${this.grid}${this.info}${this.actions?.element}`, appendTO);
    this.draw();
    this.listen();
    this.restart();
  }

  private restore(): Placed[] {
    const state = savedState.get<Partial<GridState>>(this.stateId) ?? {};
    if (this.options.forgets) savedState.clear(this.stateId);
    this.source.filters.columns = savedFilters(state);
    const isKnown = Boolean(state._colProperties);
    this.source.extraParams.CURRENCY_CD = (isKnown ? state._gvOpt?.eqvt_ccy : preferences.getEquivalentCurrency()) ?? '';
    if (state._sortInfo) this.source.singleSort(state._sortInfo.field, state._sortInfo.direction);
    const offered = this.columns.filter(({ VISIBLE_IND }) => VISIBLE_IND === 'Y');
    return arrange(offered.map(({ COL_ID: id, HIDDEN_IND }) => ({ id, isHidden: HIDDEN_IND !== 'N' })), state);
  }

  private get stateId(): string {
    return `${this.config.widgetId}_${this.config.md.VIEW_ID}_GV`;
  }

  /** Where the user only chooses a row, nothing else is offered. */
  get hasMenu(): boolean {
    return !this.config.appEvents.isHeard(VWEC.ROW_CHOSEN) && Boolean(TMM.getContextMenuList(this.config.md.VIEW_ID ?? '')?.length);
  }

  private draw(): void {
    render(drawColumns(this, this.drawn), this.grid);
    this.grid.requestContentUpdate();
  }

  private listen(): void {
    const { grid } = this;
    Object.assign(grid, {
      columnReorderingAllowed: true, pageSize: this.source.perPage, itemHasChildrenPath: 'GRP_HEADER',
      // Also asked for rows that aren't here yet.
      getItemId: (row?: Row) => row && idOf(row),
    });
    grid.addEventListener('column-reorder', ({ detail }) => this.reorder(detail.columns));
    grid.addEventListener('column-resize', () => this.keepWidths());
    listenForInput(this);
    grid.addEventListener('loading-changed', () => this.showInfo());
    grid.$.table.addEventListener('scroll', () => this.showInfo(), { passive: true });
    this.resizing.observe(grid);
  }

  private fit(width: number): void {
    const isNarrow = systemPreferences.getResponsiveGridInd() && width < systemPreferences.getResponsiveGridPercent() && this.narrow.length > 0;
    requestAnimationFrame(() => this.showInfo());
    if (isNarrow === this.isNarrow) return;
    this.isNarrow = isNarrow;
    this.draw();
  }

  // Rows.

  /** The list begins anew. What stands there stays until the first rows are here. */
  private restart(): void {
    const { perPage } = this.source;
    const pages = new ReadAhead((page) => this.rows.top(page * perPage), perPage, (page) => this.isDrawn(page));
    this.pages = pages;
    this.setFailed(false);
    pages.first().then((first) => this.pages === pages && this.begin(first), () => this.pages === pages && this.setFailed(true));
  }

  private begin({ rows }: ListPage): void {
    const { grid } = this;
    this.shown = this.pages;
    if (this.options.grouping === 'here') grid.expandedItems = rows;
    if (grid.dataProvider) grid.clearCache();
    else grid.dataProvider = (wanted, answer) => this.provide(wanted, answer);
    grid.scrollToIndex(0);
    this.showInfo();
  }

  private provide({ page, parentItem }: GridDataProviderParams<Row>, answer: GridDataProviderCallback<Row>): void {
    const { pages } = this;
    // Rows of one order never mix with those of another: the component asks again when the list begins.
    if (pages !== this.shown) return;
    const found = parentItem ? this.rows.under(parentItem, page * this.source.perPage) : pages!.take(page);
    const use = (of?: ListPage) => {
      if (this.pages !== pages) return;
      answer(of?.rows ?? [], of?.total);
      // The bank answers again, so what it has missed may be had, too.
      if (of && this.isFailed && !this.options.grouping) this.askAgain();
    };
    const miss = () => {
      if (this.pages !== pages) return;
      // With nothing in its hands, the component asks again as soon as it draws these rows again.
      answer([]);
      this.setFailed(true);
    };
    if (found instanceof Promise) found.then(use, miss);
    else use(found);
  }

  /** Open groups move the rows below them, so there any page may be in sight. */
  private isDrawn(page: number): boolean {
    return Boolean(this.options.grouping) || this.grid._getRenderedRows().some(({ index }) => Math.floor(index / this.source.perPage) === page);
  }

  private askAgain(): void {
    if (this.pages !== this.shown) return this.restart();
    this.setFailed(false);
    // The component never asks twice for the rows of an open group, unless it forgets them all.
    if (this.options.grouping) this.grid.clearCache();
    else this.grid.requestContentUpdate();
  }

  private setFailed(isFailed: boolean): void {
    this.isFailed = isFailed;
    this.showInfo();
  }

  private rowAt(index: number): Row | undefined {
    const { item } = this.grid._dataProviderController.getFlatIndexContext(index);
    return item && !isGroup(item) ? item : undefined;
  }

  /** The list is failed, on its way, empty or there: nobody else says so. */
  private showInfo(): void {
    const { _firstVisibleIndex: first = 0, _lastVisibleIndex: last = -1, _flatSize: total } = this.grid;
    const isLoading = !this.isFailed && this.pages !== this.shown;
    this.grid.ariaBusy = isLoading ? 'true' : null;
    this.grid.style.setProperty('--rows', String(total || (isLoading ? 3 : 0)));
    if (this.isFailed) return void render(failed(() => this.askAgain()), this.info);
    if (isLoading) return void render(frameworkText('LOADING_MSG'), this.info);
    if (!total) return void render(safeHtml(this.whyEmpty), this.info);
    const count = (rows: number) => rows.toLocaleString('en');
    const range = html`${frameworkText('DISPLAYING')} <bdi dir="ltr">${count(first + 1)} - ${count(last + 1)}</bdi> ${frameworkText('OF')} <bdi>${count(total)}</bdi>`;
    render(range, this.info);
  }

  private get whyEmpty(): string {
    const { filters, extraParams } = this.source;
    return noDataMessage(this.config.md, { ...extraParams, ...(Object.values(filters).flat().length && { IS_FILTER_FORM: true }) });
  }

  // Choice.

  raise(event: string, ...values: unknown[]): void {
    this.config.appEvents.getMVObj().raiseEvent(event, ...values);
  }

  private showChoice(): void {
    if (this.choice!.rows.length < this.all) this.all = 0;
    this.grid.selectedItems = this.choice!.rows;
    this.actions?.show(this.choice!.rows);
    this.grid.requestContentUpdate();
  }

  /** Only rows that are here can be chosen; the user learns when there are more. */
  chooseAll(): void {
    const { grid, choice } = this;
    if (this.hasAll) return choice!.clear();
    choice!.run(0, grid._flatSize - 1);
    this.all = choice!.rows.length;
    this.grid.requestContentUpdate();
    if (this.all < grid._flatSize) tell({ dialogType: 'MESSAGE', title: frameworkText('LBL_WARN'), message: frameworkText('SELECT_ALL_WARNING') });
  }

  get hasAll(): boolean {
    const { length } = this.choice!.rows;
    return length > 0 && length >= (this.all || this.grid._flatSize);
  }

  // How the user arranges the grid.

  sortBy(columnId: string, dir?: string): void {
    this.source.singleSort(columnId, dir);
    this.begunAnew();
  }

  filtersOf = (columnId: string): Filter[] => this.source.filters.columns.filter(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === columnId);

  openColumnMenu(column: Column, at: HTMLElement): void {
    const { filters } = this.source;
    const titleOf = (id: string) => this.columns.find(({ COL_ID }) => COL_ID === id)!.LIST_DATA;
    openColumnMenu({
      column,
      filters: this.filtersOf(column.COL_ID),
      columns: this.isNarrow ? [] : this.places.map(({ id, isHidden }) => ({ id, title: titleOf(id), isHidden })),
      sort: (dir) => this.sortBy(column.COL_ID, dir),
      filter: (chosen) => {
        filters.columns = [...filters.columns.filter(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID !== column.COL_ID), ...chosen];
        this.begunAnew();
      },
      hide: (id, isHidden) => {
        this.places.find((place) => place.id === id)!.isHidden = isHidden;
        this.draw();
        this.save();
      },
    }, at);
  }

  /** In which the columns of equivalent amounts show theirs. */
  get currency(): string {
    return String(this.source.extraParams.CURRENCY_CD);
  }

  setCurrency(code: string): void {
    Object.assign(this.source.extraParams, { CURRENCY_CD: code, RATECARD: preferences.getRateCard(), EQUCURR: 'change' });
    this.begunAnew();
  }

  /** In one column there is one header for all: each has its menu behind it. */
  openColumnsMenu(label: string, at: HTMLElement): void {
    openMenu(label, this.columns.filter(({ VISIBLE_IND }) => VISIBLE_IND === 'Y').map((column) => (
      { label: column.LIST_DATA, run: () => this.openColumnMenu(column, at) }
    )), at);
  }

  /** Groups the rows by other columns. Answers why not, when the columns can't stand in this order. */
  groupBy(levels: readonly string[]): string | undefined {
    const records = this.config.md.FLD_COLUMN_LIST ?? [];
    const positions = Object.fromEntries(records.map((record) => [record.FLD_COLUMN_ID, String(record.FLD_REL_POS_IN_GROUP ?? '')]));
    const broken = findBrokenRule(levels, positions);
    if (broken) return [broken.column && frameworkText('WAR_COLMN'), broken.column, frameworkText(broken.text), broken.other].filter(Boolean).join(' ');
    this.rows.levels = levels;
    this.restart();
    return undefined;
  }

  private begunAnew(): void {
    this.choice?.clear();
    this.grid.requestContentUpdate();
    this.save();
    this.restart();
  }

  /** The component names only the columns on show; hidden ones keep their places. */
  private reorder(shown: readonly GridColumn[]): void {
    const byId = new Map(this.places.map((place) => [place.id, place]));
    const next = shown.flatMap(({ path }) => byId.get(path ?? '') ?? []).values();
    this.places = this.places.map((place) => (place.isHidden ? place : next.next().value!));
    this.save();
  }

  private keepWidths(): void {
    const elements = [...this.grid.querySelectorAll<GridColumn>('vaadin-grid-column[path]')];
    for (const place of this.places) {
      const { flexGrow = 1, width } = elements.find(({ path }) => path === place.id) ?? {};
      if (!flexGrow) place.width = width ?? undefined;
    }
    this.save();
  }

  private save(): void {
    savedState.set(this.stateId, this.getState());
  }

  getState = (): GridState => toState(this.places, this.source.sort, this.source.filters.columns, this.currency);

  // What the widget's header asks.

  get title(): string {
    const { FLD_BUNDLE_KEY = '', VIEW_DISPLAY_NM = '' } = this.config.md;
    return getTextFromBundle(FLD_BUNDLE_KEY, VIEW_DISPLAY_NM);
  }

  /** All rows, in the columns that the user has left on show. */
  async getExportData(): Promise<ExportData> {
    const { rows } = await this.source.all();
    const shown = this.places.filter(({ isHidden }) => !isHidden);
    return { title: this.title, columns: shown.map(({ id }) => this.columns.find(({ COL_ID }) => COL_ID === id)!), rows };
  }

  reloadData(extra: Params = {}): void {
    Object.assign(this.source.extraParams, extra);
    // What was done to the chosen rows may have taken them away.
    this.choice?.clear();
    this.restart();
  }

  updateHeight(pixels: number): void {
    this.config.appendTO.style.height = `${pixels}px`;
  }

  isDataAvailable = (): boolean => this.grid._flatSize > 0;
  getSelectedData = (): Row[] => this.choice?.rows ?? [];
  deselect = (row: Row): void => this.choice?.turn([row]);

  destroy(): void {
    this.pages = undefined;
    this.resizing.disconnect();
  }
}
