import type { Params, Row } from '../binding';
import { unexplained } from '../core/dialog';
import { asList } from '../core/lists';
import { LOGGER } from '../core/logger';
import { systemPreferences } from '../core/preferences';
import { ajax, type ControllerReply } from '../core/request';
import { noteListed } from '../forms/unanswered';
import { getSortable, type Sort } from './columns';
import { toDateFilter, toDateParams, toFilterParams, type DateRange, type Filter } from './filters';
import type { AppEvents, ViewMetadata } from './model';
import { VWEC } from './multi-view';

export interface ListPage {
  rows: Row[];
  /** Values for the whole list. */
  additionalData: Params;
  /** How many rows the list has on the server. */
  total: number;
  /** The server's own count, if it sends one. When it changes, rows have come in or gone. */
  counted?: number;
  /** Where the next page begins, if not right behind these rows: the server may have failed to read some. */
  next?: number;
  /** The row before this page, for a source that looks back. */
  before?: Row | null;
}

export interface ListValue {
  ALL_RECORDS?: (Row | null)[] | null;
  TOTAL_COUNT?: number | string;
  ADDITIONAL_DATA?: Params;
}

/** What every request for rows says about its view. */
export const listFields = (md: ViewMetadata, widgetId: string): Params => ({
  __LISTVIEW_REQUEST: 'Y',
  PAGE_CODE_TYPE: 'VDF_CODE',
  INPUT_ACTION: 'INIT_DATA_ACTION',
  INPUT_PRODUCT: md.PRODUCT_CODE,
  PRODUCT_NAME: md.PRODUCT_CODE,
  INPUT_FUNCTION_CODE: md.FUNCTION_CODE,
  INPUT_SUB_PRODUCT: md.SUB_PRODUCT_CODE,
  WIDGET_ID: widgetId,
  VIEW_ID: md.SYSTEM_VIEW_ID,
});

/** The view's own page size, or the phone's. Never less than one row. */
export function pageSizeOf({ FLD_RECORDS_PER_PAGE: size }: ViewMetadata): number {
  const own = parseInt(String(size), 10);
  return own > 0 ? own : Math.max(1, systemPreferences.getDefaultPagesizeForMobile());
}

export interface ListSourceConfig {
  md: ViewMetadata;
  widgetId: string;
  appEvents?: AppEvents;
  /** Filters and other parameters of this view. They go with each of its requests. */
  extraParams?: Params;
  /** Whether `extraParams` win over what the widget's handler says, as in the desktop's lists. */
  extraParamsWin?: boolean;
  /** Rows per request; without it the view's own number. */
  perPage?: number;
  /** In the place of `listFields`. */
  fields?: typeof listFields;
  /** Whether the days above the list count among its filters. */
  countsDates?: boolean;
}

/** The server refused to send rows, or sent none. `message` is for the user, when the server had one. */
export class NoRows extends Error {}

/** Why there are no rows, if the server said so. */
export const refusalIn = (error: unknown): string | undefined => (error instanceof NoRows && error.message) || undefined;

/** Reads a view's rows, one page after the other. */
export class ListSource {
  readonly md: ViewMetadata;
  readonly widgetId: string;
  readonly perPage: number;
  readonly extraParams: Params;
  /** The days that the filter above the list allows. */
  dates?: DateRange;
  /** The filters in force, by their owner: each owner replaces only its own. */
  readonly filters: { columns: readonly Filter[]; [owner: string]: readonly Filter[] } = { columns: [] };
  private readonly extraParamsWin: boolean;
  private readonly fields: typeof listFields;
  private readonly countsDates: boolean;
  private readonly appEvents?: AppEvents;
  /** What the user sorted by. */
  chosen: Sort = {};
  /** Whether a page comes with the row before it, which shows if the list has moved since that row was drawn. */
  looksBack = false;
  /** How many rows the bank had when it was asked last. */
  total = 0;
  /** The last request, without its page. While it stays the same, the rows from before still answer it. */
  question = '';
  /** The currency that the last request named for equivalent amounts: the one from a field above the list, if there is one. */
  currency = '';

  constructor({
    md,
    widgetId,
    appEvents,
    extraParams = {},
    extraParamsWin = false,
    perPage = pageSizeOf(md),
    fields = listFields,
    countsDates = false,
  }: ListSourceConfig) {
    this.md = md;
    this.widgetId = widgetId;
    this.appEvents = appEvents;
    this.extraParams = extraParams;
    this.extraParamsWin = extraParamsWin;
    this.perPage = perPage;
    this.fields = fields;
    this.countsDates = countsDates;
  }

  get sort(): Readonly<Sort> {
    return this.chosen.sort ? this.chosen : getSortable(this.md);
  }

  /** Sorts by this column. A second call for the same one turns the order round. The caller then reads the list from its beginning. */
  singleSort(columnId: string, dir?: string): void {
    const isTurned = this.sort.sort === columnId && this.sort.dir !== 'DESC';
    this.chosen = { sort: columnId, dir: dir ?? (isTurned ? 'DESC' : 'ASC') };
  }

  /** Ask from the number of rows held: a page that failed is then asked for again, never skipped. */
  async page(start: number, ofPage: Params = {}, limit = this.perPage): Promise<ListPage> {
    const page = await this.request({ ...ofPage, start, limit }, this.looksBack && start > 0 ? 1 : 0);
    // With `ofPage` it asks for the rows of a group, or inside another row: their total isn't the list's.
    if (!Object.keys(ofPage).length) this.total = page.total;
    return page;
  }

  /** Every row of the view, whatever was read before. A bank may send fewer at a time than it is asked for. */
  async all(): Promise<ListPage> {
    const page = await this.first();
    return { ...page, total: page.rows.length };
  }

  /**
   * The first `count` rows of a list, as they stand now. `atOnce`: how many to ask for at once, after rows have moved between two pages.
   */
  async first(count = Infinity, atOnce = 0): Promise<ListPage> {
    const first = await this.page(0, {}, Number.isFinite(count) ? count : Math.max(this.perPage, atOnce));
    const rows = [...first.rows];
    let { total, next = rows.length } = first;
    while (next < Math.min(total, count)) {
      const start = next;
      const page = await this.request({ start, limit: Math.min(total, count) - start });
      // The rows have moved: one would stand here twice, or be missing. A bank that doesn't count them is asked again only once.
      if (page.total !== total && !atOnce) return this.first(count, page.total);
      ({ total, next = start } = page);
      if (next === start && next < total) throw new NoRows();
      rows.push(...page.rows);
    }
    return { ...first, rows, total, next };
  }

  /**
   * What a request says beside its page. Later parts win: the view's order, its own parameters, the user's order, what the widget's
   * handler adds, the filters.
   */
  params(): Params {
    const { appEvents, extraParams, dates, countsDates } = this;
    const fixed: Params = { ...extraParams, ...this.chosen };
    // Where the user can't choose a currency above the list, the widget's own handler may name one.
    if (this.md.FLD_EQCCY_EXIST_IND !== 'Y') delete fixed.CURRENCY_CD;
    const params = { ...this.fields(this.md, this.widgetId), ...getSortable(this.md), ...extraParams, ...this.chosen };
    const ofWidget = appEvents?.extraParamsHandler?.call(appEvents.scope, params);
    Object.assign(params, ofWidget);
    Object.assign(params, appEvents?.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, params)[0], this.extraParamsWin && fixed);
    const filters = Object.values(this.filters).flat();
    if (dates && countsDates) filters.push(toDateFilter(dates));
    return Object.assign(params, toFilterParams(filters, params), dates && !countsDates && toDateParams(dates));
  }

  private request(page: Params & { start: number; limit: number }, back = 0): Promise<ListPage> {
    const params = this.params();
    const asked = { ...page, start: page.start - back, limit: page.limit + back };
    const currency = (this.currency = String(params.PREF_CURR || params.CURRENCY_CD || ''));
    this.question = JSON.stringify({ ...params, REFRESH_DATA: undefined });
    // For the first page only: else the bank would read everything anew for each page.
    delete this.extraParams.REFRESH_DATA;
    return new Promise((resolve, reject) => {
      const take = (reply?: ControllerReply<ListValue>): void => {
        // The widget has gone. Its handlers would give these rows to the widget that has taken its place.
        if (this.appEvents?.hasLeft) return;
        // The widget's handlers also count the rows.
        const found = reply?.response?.value;
        if (found?.ALL_RECORDS) found.ALL_RECORDS = asList(found.ALL_RECORDS);
        const own = reply && this.appEvents?.raiseEvent(VWEC.REPLY, reply, asked.start).find(Boolean);
        const value = (own as ListValue | undefined) ?? found;
        if (value) {
          const read = toPage(value, page, back);
          this.appEvents?.raiseEvent(VWEC.LOAD, read.rows, currency);
          noteListed(read.rows);
          return resolve(read);
        }
        LOGGER.error(`Unable to get the busniss Data for the widget${this.widgetId} of list type${this.md.FLD_LIST_TYPE}`);
        reject(new NoRows([reply ? (reply.ERR_MESS ?? unexplained()) : []].flat().join(' ')));
      };
      ajax<ControllerReply<ListValue>>({
        params: { ...params, ...asked },
        success: (reply) => (this.appEvents ? this.appEvents.whenMenuIsClosed(() => take(reply)) : take(reply)),
        failure: () => reject(new NoRows()),
      });
    });
  }
}

/**
 * A server that doesn't count its rows has more as long as its pages are full. Some send no more than a page's rows, even when asked for
 * one more.
 */
function toPage(
  { ALL_RECORDS, TOTAL_COUNT, ADDITIONAL_DATA }: ListValue,
  { start, limit }: { start: number; limit: number },
  back: number,
): ListPage {
  const records = asList(ALL_RECORDS);
  const [before] = records.splice(0, back);
  // What the bank couldn't read comes as null.
  const rows = records.filter((row) => row !== null);
  const next = start + records.length;
  const counted = Number(TOTAL_COUNT ?? NaN);
  const isCounted = !Number.isNaN(counted);
  const total = isCounted ? counted : next + (records.length < limit - back ? 0 : 1);
  return {
    rows,
    additionalData: ADDITIONAL_DATA ?? {},
    next,
    // At the end of the list, rows that couldn't be read don't count: nobody must wait for them. The bank may have left them out of its
    // count already.
    total: next < total ? total : Math.max(total - records.length + rows.length, rows.length && start + rows.length),
    ...(isCounted && { counted }),
    ...(back && { before }),
  };
}
