import type { Params, Row } from '../binding';
import { Observable } from './events';
import { LOGGER } from './logger';
import { ajax } from './request';

/** Where something stands in a reply: "response.value.ALL_RECORDS", with "[0]" for a list's items, or a function. */
type ReaderPath = string | ((reply: unknown) => unknown);

export interface StoreConfig {
  reader: {
    root: ReaderPath;
    totalProperty?: ReaderPath;
    additionalData?: ReaderPath;
    /** Leads to the name of the records' unique column. */
    idProperty?: ReaderPath;
  };
  /** Records per request. */
  bufferSize: number;
  /** Whether a page joins the records held (the usual case) or replaces them. */
  accumulate?: boolean;
  autoLoad?: boolean;
  listeners?: object;
  scope?: unknown;
  params?: Params;
}

function find(value: unknown, path?: ReaderPath): unknown {
  if (typeof path === 'function') return path(value);
  return path
    ?.split(/[.[\]]+/)
    .filter(Boolean)
    .reduce<unknown>((found, name) => (found as Params | undefined | null)?.[name], value);
}

/** Server records, page by page, with the user's selection across pages. Raises "beforeload" and "load". */
export class Store extends Observable {
  records: Row[] = [];
  /** One ahead of the records received, as views expect it. */
  start = 0;
  loadedOnce = false;
  totalAvailableRecords = 0;
  additionalData: unknown;
  readonly selectedDataMap = new Map<unknown, Row>();
  readonly removeUpdatedDataMap = new Map<unknown, Row>();
  readonly checkedDataMap = new Map<string, Row>();
  private received = 0;
  private uniqueColumn?: string;

  constructor(private readonly config: StoreConfig) {
    super();
    this.registerListeners(config.listeners, config.scope);
    if (config.autoLoad) this.load();
  }

  /** Asks for the next page; false when the server has no more. */
  load(): boolean {
    if (this.loadedOnce && (this.totalAvailableRecords <= this.config.bufferSize || this.received >= this.totalAvailableRecords)) {
      this.raiseEvent('load', []);
      return false;
    }
    ajax<unknown>({
      params: this.getParams(),
      success: (reply) => {
        this.loadedOnce = true;
        this.raiseEvent('beforeload', reply);
        this.processData(reply);
      },
    });
    return true;
  }

  getParams(): Params {
    return { ...this.config.params, start: this.received, limit: this.config.bufferSize };
  }

  processData(reply: unknown): void {
    try {
      this.takeIn(reply);
    } catch (error) {
      LOGGER.error('Error occured in store processing data : ', reply, error);
    }
    this.raiseEvent('load', this.records);
  }

  getCount(): number {
    return this.records.length;
  }

  getAt(index: number): Row | undefined {
    return this.records[index];
  }

  /** The unique column's value, or the running number when the record has none. */
  getId(record: Row): unknown {
    const unique = this.getUniqueId(record);
    return unique === '' ? record.REC_CURR : unique;
  }

  getUniqueId(record: Row): unknown {
    return find(record, this.uniqueColumn) ?? '';
  }

  getSelections(): Row[] {
    return [...this.selectedDataMap.values(), ...this.removeUpdatedDataMap.values()];
  }

  getExactSelections(): Row[] {
    return this.getSelections().filter(({ CHECKED }) => CHECKED === true);
  }

  addSelectedData(index: number): void {
    const record = this.records[index];
    record.CHECKED = true;
    this.selectedDataMap.set(this.getId(record), record);
    this.removeUpdatedDataMap.delete(this.getId(record));
  }

  removeSelectedData(index: number): void {
    this.selectedDataMap.delete(this.getId(this.records[index]));
  }

  /** Only for records with a unique value; `remember` keeps the record among those that were taken back. */
  removeSelectedDataUniqueExists(index: number, remember?: boolean): void {
    const record = this.records[index];
    const id = this.getUniqueId(record);
    if (id === '') return;
    this.selectedDataMap.delete(id);
    if (!remember) return;
    record.CHECKED = false;
    this.removeUpdatedDataMap.set(id, record);
  }

  addCheckedData(page: number, index: number): void {
    const record = this.records[index];
    record.CHECKED = true;
    this.checkedDataMap.set(`${page}_${index}`, record);
  }

  removeCheckedData(page: number, index: number): void {
    this.checkedDataMap.delete(`${page}_${index}`);
  }

  /** Whether every row of the page is checked. */
  getCheckedDataCount(page: number): boolean {
    return this.records.every((_, index) => this.checkedDataMap.get(`${page}_${index}`)?.CHECKED === true);
  }

  private takeIn(reply: unknown): void {
    const { root, totalProperty, additionalData, idProperty } = this.config.reader;
    const page = (find(reply, root) ?? []) as Row[];
    this.additionalData = find(reply, additionalData);
    this.uniqueColumn = find(reply, idProperty) as string | undefined;
    if (!page.length) return;

    page.forEach((record, index) => (record.REC_CURR = this.received + index));
    this.received += page.length;
    this.totalAvailableRecords = Number(find(reply, totalProperty));
    const accumulate = this.config.accumulate ?? true;
    this.records = accumulate ? [...this.records, ...page] : page;
    this.start = (accumulate ? this.records.length : this.start + page.length) + 1;
  }
}
