import type { MenuEntry, Params, Row, View, ViewConfig } from '../../../binding';
import { frameworkText, getTextFromBundle, PRB } from '../../../core/bundles';
import { tellGap } from '../../../core/logger';
import { preferences, systemPreferences } from '../../../core/preferences';
import { choosesRows, RowActions } from '../../../elements/widgets/row-actions';
import { tell } from '../../../forms/dialogs';
import { getBankCurrency } from '../../../forms/formats';
import { byPriority, formatCell, nameCurrencies, propertyRecords, toColumns, type Cell, type Column } from '../../../views/columns';
import { opensFromRows } from '../../../views/context-menu';
import { referenceCurrency } from '../../../views/currency';
import { defaultRange, type DateFilterConfig } from '../../../views/date-filter';
import type { DateRange, Filter } from '../../../views/filters';
import { savedFilters, type GridState, type Placed } from '../../../views/grid-state';
import { ListSource, type ListSourceConfig } from '../../../views/list-data';
import { TMM } from '../../../views/model';
import { VWEC } from '../../../views/multi-view';
import { RowChoice } from '../../../views/row-choice';
import { noDataMessage } from '../../../views/templates';
import type { ExportData } from '../../../views/tools';
import { showDateForm } from './date-form';
import { GridLayout } from './grid-layout';

export interface ListOptions extends Pick<ListSourceConfig, 'fields' | 'countsDates'> {
  /** Rows per request, where the bank's setting doesn't count. */
  perPage?: number;
  /** How the user arranged the list holds for the next visit only. */
  forgets?: boolean;
}

interface ColumnRun {
  title?: string;
  places: Placed[];
}

/** Equivalent amounts are all in one currency, which the heading names. */
export const titleOf = ({ LIST_DATA, DATA_TYPE }: Column, currency?: string): string =>
  DATA_TYPE === 'eqamt' ? `${LIST_DATA} ${currency || preferences.getEquivalentCurrency() || getBankCurrency()}` : LIST_DATA;

/** Where a row is looked up it can be only one: its box shows which, and the keys reach it. */
const withChoice = (config: ViewConfig): ViewConfig =>
  config.appEvents.isHeard(VWEC.ROW_CHOSEN) ? { ...config, md: { ...config.md, FLD_SELECTION_TYPE: 'SINGLE' } } : config;

/** Only rows that are here can be chosen. */
export const tellMissing = (): unknown =>
  tell({ dialogType: 'MESSAGE', title: frameworkText('LBL_WARN'), message: frameworkText('SELECT_ALL_WARNING') });

/**
 * A list that the user arranges: its order, filters, columns, period and currency. The bank does the work. How the rows are drawn is a
 * subclass's affair.
 */
export abstract class ArrangedList implements View {
  readonly config: ViewConfig;
  readonly columns: Column[];
  /** The columns that stand for a row where there is no room for all. */
  readonly narrow: Column[];
  isNarrow = false;
  readonly keepsPlace: boolean = true;
  readonly source: ListSource;
  readonly choice?: RowChoice;
  /** The same rows were asked for in another order: what the user has chosen stays chosen, also where it isn't on show then. */
  protected isResorted = false;
  protected readonly actions?: RowActions;
  protected readonly layout: GridLayout;
  /** Lets the user choose a period, where the view has a day for that. */
  protected readonly dateForm?: HTMLElement;
  private endDateForm?: () => void;

  constructor(given: ViewConfig, { perPage = systemPreferences.getPageSizeForPagination(), forgets, ...ofSource }: ListOptions = {}) {
    const config = withChoice(given);
    this.config = config;
    const { md, extraParams, appEvents } = config;
    const described = TMM.getColumnList({ VIEW_MD: md });
    const records = md.FLD_VIEW_TYPE === 'PROPERTY' ? propertyRecords(described) : described;
    this.columns = toColumns(records, md.FLD_BUNDLE_KEY);
    this.narrow = toColumns(byPriority(records), md.FLD_BUNDLE_KEY);
    this.source = new ListSource({ ...config, extraParams: { ...extraParams }, extraParamsWin: true, perPage, ...ofSource });
    this.layout = new GridLayout(config, this.columns, () => ({
      sort: this.source.sort,
      filters: this.source.filters.columns,
      // The currency of the user's settings isn't stored: the list follows when the settings change.
      currency: this.currency === preferences.getEquivalentCurrency() ? '' : this.currency,
    }));
    this.nameCurrencies();
    this.restore(this.layout.saved);
    if (forgets) this.layout.forget();
    if (md.FLD_GLOBAL_DATE_FILTER_IND === 'Y') {
      // The bank may leave it to the list which of its days are meant.
      const day = this.columns.find(({ DATA_TYPE, VISIBLE_IND }) => DATA_TYPE === 'date' && VISIBLE_IND === 'Y');
      const config = { COLUMN_ID: day?.COL_ID ?? '', COL_NM_KEY: day?.LIST_DATA, ...(md.DATE_FILTER as DateFilterConfig | undefined) };
      if (config.COLUMN_ID) this.dateForm = this.makeDateForm(config);
      else tellGap(`The list ${md.VIEW_ID} has no date filter: it has no column of the type "date".`);
    }
    if (choosesRows(md)) {
      this.choice = new RowChoice(
        md.FLD_SELECTION_TYPE === 'SINGLE',
        (index) => this.rowAt(index),
        (isWhole) => this.showChoice(isWhole),
        this.placesBetween?.bind(this),
      );
    }
    this.actions = RowActions.of(md, appEvents);
  }

  /** Nothing for a row that isn't here yet, null for a group's heading. */
  abstract rowAt(index: number): Row | null | undefined;
  /** Where rows may be drawn in another order than they are counted in: the places from one to the other, as the user sees them. */
  protected placesBetween?(from: number, to: number): number[];
  /** Draws the columns anew, when others show or their places have changed. */
  protected abstract draw(): void;
  /** Reads the rows anew. `keepsPlace`: the user stays at the same place in the list. */
  protected abstract restart(keepsPlace?: boolean): void;
  abstract isDataAvailable(): boolean;

  /** As the user left it; at the first visit as the bank describes the view. */
  private restore(state?: Partial<GridState>): void {
    const {
      source,
      config: { md },
    } = this;
    // The bank may have dropped some columns since.
    const isKnownColumn = (id: string) => this.columns.some(({ COL_ID }) => COL_ID === id);
    // A view's account groups are the bank's affair: what their entry holds are IDs, not what a column is compared with.
    const own = ((md.FILTERS ?? []) as Filter[]).filter(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID !== 'ACC_GR_ID');
    const filters = state?._colFilters ? savedFilters(state) : own;
    // The bank's own filter may go by a column that this device doesn't show: without it, rows would stand here that don't belong to the view.
    const isOwn = (id: string) => own.some(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === id);
    source.filters.columns = filters.filter(({ FLD_COLUMN_ID: id }) => isKnownColumn(id) || isOwn(id));
    const isKnown = Boolean(state?._colProperties);
    source.extraParams.CURRENCY_CD = isKnown
      ? (state?._gvOpt?.eqvt_ccy ?? '')
      : referenceCurrency(md) || preferences.getEquivalentCurrency();
    if (state?._sortInfo && isKnownColumn(state._sortInfo.field)) source.singleSort(state._sortInfo.field, state._sortInfo.direction);
  }

  private makeDateForm(config: DateFilterConfig): HTMLElement {
    const place = Object.assign(document.createElement('div'), { className: 'date-form' });
    this.source.dates = defaultRange(config);
    this.endDateForm = showDateForm(place, config, this);
    return place;
  }

  /** Where the user only chooses a row, nothing else is offered. */
  get hasMenu(): boolean {
    const {
      appEvents,
      md: { VIEW_ID = '' },
    } = this.config;
    return !appEvents.isHeard(VWEC.ROW_CHOSEN) && (Boolean(appEvents.ownMenu) || opensFromRows(VIEW_ID));
  }

  /** In a list of properties each row may name a column: people read its title, and its kind of value. */
  cellOf(column: Column, row: Row): Cell {
    const like = row.PARTICULARS ? this.columns.find(({ COL_ID }) => COL_ID === row.PARTICULARS) : undefined;
    if (like && column.COL_ID === 'PARTICULARS') return { kind: 'text', text: like.LIST_DATA };
    return formatCell(like && column.DATA_TYPE === 'property' ? { ...like, COL_ID: column.COL_ID } : column, row);
  }

  /** Whether the columns are there to be arranged. */
  get showsColumns(): boolean {
    return !this.isNarrow;
  }

  protected get isTight(): boolean {
    const { getResponsiveGridInd: mayBeNarrow, getResponsiveGridPercent: least } = systemPreferences;
    return mayBeNarrow() && this.config.appendTO.clientWidth < least();
  }

  protected needsNarrow(): boolean {
    return this.isTight && this.narrow.length > 0;
  }

  get whyEmpty(): string {
    const { extraParams, dates } = this.source;
    const isFiltered = dates || this.isFiltered;
    return noDataMessage(this.config.md, { ...extraParams, ...(isFiltered && { IS_FILTER_FORM: true }) });
  }

  raise(event: string, ...values: unknown[]): void {
    this.config.appEvents.getMVObj().raiseEvent(event, ...values);
  }

  /** `isWhole`: all are chosen that the user meant. */
  protected showChoice(isWhole: boolean): void {
    const { rows } = this.choice!;
    this.actions?.show(rows);
    this.raise(VWEC.CHOICE, rows);
    if (!isWhole) tellMissing();
  }

  // How the user arranges the list.

  sortBy(columnId: string, dir?: string): void {
    this.source.singleSort(columnId, dir);
    this.beginAnew(false, true);
  }

  filtersOf = (columnId: string): Filter[] => this.source.filters.columns.filter(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === columnId);

  filterBy(columnId: string, chosen: readonly Filter[]): void {
    const { filters } = this.source;
    filters.columns = [...filters.columns.filter(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID !== columnId), ...chosen];
    this.beginAnew();
  }

  /** What else a column's menu offers. */
  menuOf?(column: Column): MenuEntry[];

  columnOf = (id: string): Column => this.columns.find(({ COL_ID }) => COL_ID === id)!;

  /** The columns in the user's order. */
  get places(): readonly Placed[] {
    return this.layout.places;
  }

  get shownPlaces(): readonly Placed[] {
    return this.layout.shown;
  }

  /** Neighbours that belong together stand below a common title, where the view has such titles. */
  runsOf(places: readonly Placed[]): ColumnRun[] {
    const { FLD_GROUP_HEADER_REQD: hasTitles, FLD_BUNDLE_KEY = '' } = this.config.md;
    const runs: (ColumnRun & { group?: string })[] = [];
    for (const place of places) {
      const group = hasTitles === 'Y' ? this.columnOf(place.id).group : undefined;
      if (group && runs.at(-1)?.group === group) runs.at(-1)!.places.push(place);
      else runs.push({ group, title: group && (PRB.getBundleValue(FLD_BUNDLE_KEY, `LBL_${group}`) ?? group), places: [place] });
    }
    return runs;
  }

  hide(columnIds: readonly string[], isHidden: boolean): void {
    for (const id of columnIds) this.layout.hide(id, isHidden);
    this.nameCurrencies();
    this.draw();
  }

  private nameCurrencies(): void {
    const { columns, narrow, layout } = this;
    nameCurrencies(
      columns,
      columns,
      layout.shown.map(({ id }) => id),
    );
    nameCurrencies(
      narrow,
      columns,
      narrow.map(({ COL_ID }) => COL_ID),
    );
  }

  /** Fixed columns stay among themselves. */
  protected canStandAt(columnId: string, otherId: string): boolean {
    const isFixed = (id: string) => this.columns.find(({ COL_ID }) => COL_ID === id)?.isFixed;
    return isFixed(columnId) === isFixed(otherId);
  }

  /** The column takes the place of another one on show. */
  putAt(columnId: string, otherId: string): void {
    const ids = this.layout.shown.map(({ id }) => id);
    const others = ids.filter((id) => id !== columnId);
    if (!this.canStandAt(columnId, otherId)) return;
    this.layout.reorder(others.toSpliced(ids.indexOf(otherId), 0, columnId));
    this.draw();
  }

  /** Brings the column one place nearer to the beginning or the end; nothing where it can't go there. */
  stepOf(columnId: string, step: -1 | 1): (() => void) | undefined {
    const ids = this.layout.shown.map(({ id }) => id);
    const other = ids[ids.indexOf(columnId) + step];
    return other && this.canStandAt(columnId, other) ? () => this.putAt(columnId, other) : undefined;
  }

  /** Begins the list anew after a change of its arrangement. The headings wait for the rows: the bank may refuse them. */
  protected beginAnew(keepsPlace = false, isResorted = false): void {
    this.isResorted = isResorted;
    if (!isResorted) this.choice?.clear();
    this.restart(keepsPlace);
    this.layout.save();
  }

  // What the widget's header shows and asks.

  get title(): string {
    const { FLD_BUNDLE_KEY = '', VIEW_DISPLAY_NM = '' } = this.config.md;
    return getTextFromBundle(FLD_BUNDLE_KEY, VIEW_DISPLAY_NM);
  }

  /** The currency of the columns with equivalent amounts. Where the user can't choose one here, the widget's own handler may name it. */
  get currency(): string {
    const { source, config } = this;
    return (config.md.FLD_EQCCY_EXIST_IND !== 'Y' && source.currency) || String(source.extraParams.CURRENCY_CD ?? '');
  }

  setCurrency(code: string): void {
    Object.assign(this.source.extraParams, { CURRENCY_CD: code, RATECARD: preferences.getRateCard(), EQUCURR: 'change' });
    this.raise('currencychange', `${this.config.widgetId}_${this.config.md.VIEW_ID}`, code);
    this.beginAnew();
  }

  /** The bank's own filters by columns that nobody can have in the list. They say which rows belong to the view, and no user could set them again. */
  get lasting(): Filter[] {
    return this.source.filters.columns.filter(({ FLD_COLUMN_ID }) => !this.places.some(({ id }) => id === FLD_COLUMN_ID));
  }

  get isFiltered(): boolean {
    return Object.values(this.source.filters).flat().length > this.lasting.length;
  }

  clearFilters(): void {
    const { filters } = this.source;
    const { lasting } = this;
    for (const owner of Object.keys(filters)) filters[owner] = owner === 'columns' ? lasting : [];
    // A chart beside the list may have restricted it, too.
    for (const params of [this.source.extraParams, this.config.appEvents.getMVObj().extraParams]) {
      for (const name of Object.keys(params ?? {})) if (name.startsWith('FILTER')) delete params[name];
    }
    this.beginAnew();
  }

  /** Lets others restrict the rows, by `owner`: a tree beside the list, the dates above it. */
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
    return this.exported((await this.source.all()).rows);
  }

  protected exported(rows: Row[]): ExportData {
    const columns = this.layout.shown.map(({ id }) => this.columnOf(id));
    return { title: this.title, columns: columns.map((column) => ({ ...column, LIST_DATA: titleOf(column, this.currency) })), rows };
  }

  reloadData(extra: Params = {}, keepsChoice = false): void {
    Object.assign(this.source.extraParams, extra);
    // What was done to the chosen rows may have taken them away.
    if (!keepsChoice) this.choice?.clear();
    this.isResorted = false;
    this.restart(true);
  }

  redrawRow(): void {
    this.draw();
  }

  getSelectedData = (): Row[] => this.choice?.rows ?? [];
  deselect = (row: Row): void => this.choice?.turn([row]);

  destroy(): void {
    this.endDateForm?.();
  }
}
