import type { Row } from '../binding';
import { frameworkText, PRB } from '../core/bundles';
import { asList } from '../core/lists';
import { isEmpty } from '../core/vyr';
import {
  convertDateValueToUserPreferedFmt,
  formatNumber,
  formatUnnamed,
  getCurrBasedFormattedAmount,
  getDecimalPlaces,
  toUsersDate,
} from '../forms/formats';
import type { ColumnRecord, ViewMetadata } from './metadata';

/** A column as lists draw it. */
export interface Column {
  COL_ID: string;
  POSITION: unknown;
  VISIBLE_IND: unknown;
  HIDDEN_IND: unknown;
  /** The title, which may hold simple markup. */
  LIST_DATA: string;
  DATA_TYPE: string;
  FLD_APPEND_CURRENCY_MODE: string;
  /** The row's field that names an amount's currency. */
  LINKED_SOURCE_CCY: string;
  /** Nothing else on show names the currency. */
  needsCurrency?: boolean;
  SORTABLE_IND: unknown;
  /** All values that the column can have, where they are few. */
  choices?: readonly string[];
  /** A press on one of its values opens what the value is about. */
  isLink: boolean;
  /** Users can't move the column. */
  isFixed: boolean;
  /** How much of the free width the column takes; most take 1. */
  share: number;
  /** Key of the title that it shares with its neighbours. */
  group?: string;
  /** The bundle that translates its values. */
  bundle: string;
  /** The names of its values, where these are keys. The bank sends them with the rows. */
  labels?: Readonly<Record<string, string>>;
  /** Text with the row's fields in braces. */
  pattern?: string;
  /** The list that its filter can take a text from. */
  lookup?: ColumnLookup;
}

export interface ColumnLookup {
  widgetId: string;
  columnId: string;
  /** What the bank wants with each request for that list: names and their values, as "NAME: value, OTHER: value". */
  extraParams?: string;
}

/** The first key that the bundle knows; without any, the last key itself. */
export function firstText(bundle: string, ...keys: string[]): string {
  const found = keys.map((key) => PRB.getBundleValue(bundle, key)).find((text) => !isEmpty(text));
  return found ?? keys.at(-1)!;
}

/** A column's title. The framework knows those that many lists have. */
function titleIn(bundle: string, key: string): string {
  const own = firstText(bundle, `LBL_${key}`, key);
  return own === key ? frameworkText(`LBL_${key}`, frameworkText(key)) : own;
}

/** The place of a row's menu, which holds no data. In the row it says whether there is one. */
export const MENU_COLUMN = 'CONTEXT';

export function toColumns(records: readonly ColumnRecord[], bundle = PRB.getFWBundleKey()): Column[] {
  const columns = records
    .filter(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID !== MENU_COLUMN)
    .map((record) => {
      const { FLD_COLUMN_ID = '', FLD_COLUMN_DISPLAY_NAME_KEY: key = '', FLD_DATA_TYPE = '' } = record;
      return {
        COL_ID: FLD_COLUMN_ID,
        POSITION: record.FLD_POSITION,
        VISIBLE_IND: record.FLD_VISIBLE_IND,
        HIDDEN_IND: record.FLD_HIDDEN_IND,
        LIST_DATA: titleIn(bundle, key),
        DATA_TYPE: FLD_DATA_TYPE,
        FLD_APPEND_CURRENCY_MODE: String(record.FLD_APPEND_CURRENCY_MODE ?? ''),
        LINKED_SOURCE_CCY: String(record.LINKED_SOURCE_CCY ?? ''),
        SORTABLE_IND: record.FLD_SORTABLE_IND,
        choices: record.FLD_FILTER_LIST as string[] | undefined,
        isLink: record.FLD_DD_REQ_IND === 'Y',
        isFixed: record.FLD_POSITION_FIXED_IND === 'Y',
        share: Number(record.FLD_WIDTH_SHARE) || 1,
        group: record.FLD_GROUP_HEADER as string | undefined,
        bundle: String(record.FLD_RB_KEY ?? bundle),
        pattern: record.FLD_TEMPLATE as string | undefined,
        lookup: record.FLD_FILTER_LOOKUP as ColumnLookup | undefined,
      };
    });
  const shown = columns.filter(({ VISIBLE_IND }) => VISIBLE_IND === 'Y').map(({ COL_ID }) => COL_ID);
  nameCurrencies(columns, columns, shown);
  return columns;
}

/**
 * In a list of properties each row names a column and has a value for it. The bank may describe only the columns that the rows name, which
 * the list never shows.
 */
export function propertyRecords(records: readonly ColumnRecord[]): ColumnRecord[] {
  const shown = { FLD_VISIBLE_IND: 'Y', FLD_HIDDEN_IND: 'N' };
  const drawn = records.some(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === 'VALUE')
    ? records
    : [
        // Without a priority: there is always room for the two.
        ...['PARTICULARS', 'VALUE'].map((id) => ({ FLD_COLUMN_ID: id, FLD_COLUMN_DISPLAY_NAME_KEY: id, ...shown })),
        ...records.map((record) => ({ ...record, FLD_PRIORITY: '', FLD_VISIBLE_IND: 'N', FLD_HIDDEN_IND: 'Y' })),
      ];
  return drawn.map((record) => (record.FLD_COLUMN_ID === 'VALUE' ? { ...record, FLD_DATA_TYPE: 'property' } : record));
}

/** Where columns show: in the row, only in its details, or nowhere. */
interface ColumnPlaces {
  shown: Column[];
  hidden: Column[];
  ignored: Column[];
}

export function placesOf(columns: readonly Column[]): ColumnPlaces {
  const visible = columns.filter(({ VISIBLE_IND }) => VISIBLE_IND === 'Y');
  return {
    shown: visible.filter(({ HIDDEN_IND }) => HIDDEN_IND === 'N'),
    hidden: visible.filter(({ HIDDEN_IND }) => HIDDEN_IND !== 'N'),
    ignored: columns.filter(({ VISIBLE_IND }) => VISIBLE_IND !== 'Y'),
  };
}

/** Whether users at a desk can have this column in the list. Until they change the list, it shows only when both marks say so. */
export const isOffered = ({ VISIBLE_IND, HIDDEN_IND }: Column): boolean => VISIBLE_IND === 'Y' || HIDDEN_IND === 'N';

/**
 * An amount needs its currency. Where the currency's own column isn't on show, it stands beside the amount, unless the bank wants it nowhere.
 */
export function nameCurrencies(columns: readonly Column[], all: readonly Column[], shown: readonly string[]): void {
  for (const column of columns) {
    const { LINKED_SOURCE_CCY: currency, FLD_APPEND_CURRENCY_MODE: mode, DATA_TYPE } = column;
    const isNamed = !currency || DATA_TYPE === 'eqamt' || showsCurrency(column) || shown.includes(currency);
    column.needsCurrency = !isNamed && (!mode || all.some(({ COL_ID }) => COL_ID === currency));
  }
}

const showsCurrency = ({ FLD_APPEND_CURRENCY_MODE: mode }: Column): boolean => !['', 'N', 'NONE'].includes(mode);

export interface Sort {
  /** Column ID. */
  sort?: string;
  /** "ASC" or "DESC". */
  dir?: string;
}

/** The view's own order, in the words of the request. */
export function getSortable({ FLD_COLUMN_LIST = [] }: ViewMetadata): Sort {
  const first = FLD_COLUMN_LIST.find(({ FLD_SORT_POSITION }) => String(FLD_SORT_POSITION) === '1');
  if (!first) return {};
  const dir = first.FLD_SORT_ORDER;
  return { sort: first.FLD_COLUMN_ID, ...(isEmpty(dir) ? {} : { dir: String(dir) }) };
}

/** The columns of a row template: those with a priority, the lowest first. */
export const byPriority = (records: readonly ColumnRecord[]): ColumnRecord[] =>
  records
    .filter(({ FLD_PRIORITY }) => !isEmpty(FLD_PRIORITY))
    .toSorted(({ FLD_PRIORITY: one }, { FLD_PRIORITY: other }) => compare(one, other));

const compare = (one: unknown, other: unknown): number =>
  Number(one) - Number(other) || Number(String(one) > String(other)) - Number(String(one) < String(other));

/** A value as people read it. A binding only decides where the parts stand. */
export interface Cell {
  kind: 'text' | 'date' | 'number' | 'amount' | 'check';
  text: string;
  /** Shown beside the amount. */
  currency?: string;
  isCurrencyFirst?: boolean;
  isNegative?: boolean;
  isTicked?: boolean;
}

const amountTypes = ['amount', 'eqamt', 'float'];
export const isNumeric = ({ DATA_TYPE }: Pick<Column, 'DATA_TYPE'>): boolean =>
  [...amountTypes, 'number', 'int', 'numeric', 'rate', 'percentage'].includes(DATA_TYPE);
export const isYesOrNo = ({ DATA_TYPE }: Pick<Column, 'DATA_TYPE'>): boolean => ['bool', 'boolean'].includes(DATA_TYPE);

/**
 * A whole number may be an ID, such as a line's, and stays as it is. A fraction is written the user's way: to some, a point means
 * thousands.
 */
const number = (text: string): Cell => ({
  kind: 'number',
  text: /^-?\d*\.\d+$/.test(text) ? formatNumber(text) : text,
  isNegative: text.startsWith('-'),
});
const translated = (bundle: string, key: string): string =>
  PRB.getBundleValue(bundle, `LBL_${key}`) ?? PRB.getFWBundleValue(`LBL_${key}`) ?? `?LBL_${key}?`;

/** Where a transaction stands. The bank may have sent the name itself. */
const statusName = (bundle: string, code: string): string =>
  PRB.getBundleValue(bundle, `ACTIVITY_STATUS_${code}`) ??
  PRB.getBundleValue(PRB.CASH, code) ??
  frameworkText(`ACTIVITY_STATUS_${code}`, code);

/** What isn't text, by the column's data type. */
const formats: Record<string, (text: string, column: Column, row: Row) => Cell> = {
  date: (text) => ({ kind: 'date', text: toUsersDate(text) }),
  // Seconds aren't needed, nor an AM or PM.
  datetime: (text) => ({
    kind: 'date',
    text: text.replace(/^(\S+)(?: (\d+:\d+).*)?$/, (_, day: string, time = '') =>
      `${convertDateValueToUserPreferedFmt(day)} ${time}`.trim(),
    ),
  }),
  number,
  int: number,
  numeric: number,
  rate: number,
  percentage: (text) => ({ ...number(text), text: `${number(text).text} %` }),
  translated: (text, { bundle }) => ({ kind: 'text', text: translated(bundle, text) }),
  status: (text, { bundle }) => ({ kind: 'text', text: statusName(bundle, text) }),
  combo: (text, { labels = {} }) => ({ kind: 'text', text: labels[text] ?? '' }),
  group: (text, { bundle }) => ({ kind: 'text', text: text.replace(/^(.*?)::::/, (_, key: string) => `${translated(bundle, key)} : `) }),
  // A rate may come as a "float" too, and keeps all its digits.
  float: (text, column, row) => (column.LINKED_SOURCE_CCY ? amount(text, column, row) : number(text)),
  amount: (text, column, row) => amount(text, column, row),
  eqamt: (text, column, row) => amount(text, column, row),
};

export function formatCell(column: Column, row: Row): Cell {
  const value = row[column.COL_ID];
  if (column.pattern) return { kind: 'text', text: column.pattern.replace(/\{(\w+)\}/g, (_, field: string) => String(row[field] ?? '')) };
  if (isYesOrNo(column))
    return { kind: 'check', isTicked: String(value) === 'true', text: frameworkText(String(value) === 'true' ? 'LBL_YES' : 'LBL_NO') };
  if (isEmpty(value)) return { kind: 'text', text: '' };
  return Object.hasOwn(formats, column.DATA_TYPE)
    ? formats[column.DATA_TYPE](String(value), column, row)
    : { kind: 'text', text: column.labels?.[String(value)] ?? String(value) };
}

const amount = (text: string, column: Column, row: Row): Cell => ({
  kind: 'amount',
  isNegative: /^-|\d-$/.test(text),
  ...amountParts(column, row, text),
});

function amountParts(column: Column, row: Row, amount: string) {
  const currency = String(row[column.LINKED_SOURCE_CCY] ?? '').trim();
  const isShown = currency && (column.needsCurrency || showsCurrency(column));
  const shown = isShown ? { currency, isCurrencyFirst: column.FLD_APPEND_CURRENCY_MODE === 'PREFIX' } : {};
  return { text: formatted(currency, amount), ...shown };
}

/** The server may write something else where an amount would stand, such as "n/a". */
function formatted(currency: string, amount: string): string {
  try {
    return getDecimalPlaces(currency) !== undefined ? getCurrBasedFormattedAmount(currency, amount) : formatUnnamed(amount);
  } catch {
    return amount;
  }
}

/** A cell's text in one line, for files and screen readers. */
export const cellText = ({ text, currency, isCurrencyFirst }: Cell): string =>
  (isCurrencyFirst ? [currency, text] : [text, currency]).filter(Boolean).join(' ');

interface ColumnList {
  RAWKEYS?: unknown[];
  RAWVALUES?: unknown[];
}

/** Takes what came with the rows for the columns: new titles, and the names of values that are keys. */
export function takeLabels(
  columns: readonly Column[],
  rows: readonly Row[],
  { ADDL_LIST_CONFIG: lists, MODIFIED_COLUMN_NAMES: titles }: Record<string, unknown>,
): void {
  for (const column of columns) {
    const { COL_ID: id, DATA_TYPE: type, bundle } = column;
    column.LIST_DATA = (titles as Record<string, string> | undefined)?.[id] ?? column.LIST_DATA;
    const { RAWKEYS, RAWVALUES } = (lists as Record<string, { DATA?: ColumnList }> | undefined)?.[id]?.DATA ?? {};
    // The bank may call such a column a text.
    if (type === 'combo' || RAWKEYS) {
      const names = asList(RAWVALUES);
      column.labels = Object.fromEntries(asList(RAWKEYS).map((key, index) => [String(key), String(names[index] ?? '')]));
    } else if (type === 'translated' || type === 'status') {
      const nameOf = type === 'status' ? statusName : translated;
      // The bank may not say which keys there are: then the rows do.
      const keys = column.choices ?? rows.map(({ [id]: value }) => String(value ?? '')).filter(Boolean);
      column.labels = { ...column.labels, ...Object.fromEntries(keys.map((key) => [key, nameOf(bundle, key)])) };
    }
  }
}

/** All values that the column can have, each with what it is called; nothing where they can't be counted. */
export function choicesOf({ choices, labels = {} }: Pick<Column, 'choices' | 'labels'>): [value: string, name: string][] {
  return (choices ?? Object.keys(labels)).map((value) => [value, labels[value] ?? value]);
}
