import type { Row } from '../binding';
import { PRB } from '../core/bundles';
import { isEmpty } from '../core/vyr';
import { convertDateValueToUserPreferedFmt, getCurrBasedFormattedAmount } from '../forms/formats';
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
  SORTABLE_IND: unknown;
  /** All values that the column can have, where they are few. */
  choices?: readonly string[];
  /** Its values open what stands behind them. */
  isLink: boolean;
  /** It can't be moved. */
  isFixed: boolean;
  /** Key of the title that it shares with its neighbours. */
  group?: string;
}

/** The first key that the bundle knows; without any, the last key itself. */
export function firstText(bundle: string, ...keys: string[]): string {
  const found = keys.map((key) => PRB.getBundleValue(bundle, key)).find((text) => !isEmpty(text));
  return found ?? keys.at(-1)!;
}

export const toColumns = (records: readonly ColumnRecord[], bundle = PRB.getFWBundleKey()): Column[] =>
  records.map((record) => {
    const { FLD_COLUMN_ID = '', FLD_COLUMN_DISPLAY_NAME_KEY: key = '', FLD_DATA_TYPE = '' } = record;
    return {
      COL_ID: FLD_COLUMN_ID,
      POSITION: record.FLD_POSITION,
      VISIBLE_IND: record.FLD_VISIBLE_IND,
      HIDDEN_IND: record.FLD_HIDDEN_IND,
      LIST_DATA: firstText(bundle, `LBL_${key}`, key),
      DATA_TYPE: FLD_DATA_TYPE,
      FLD_APPEND_CURRENCY_MODE: String(record.FLD_APPEND_CURRENCY_MODE ?? ''),
      LINKED_SOURCE_CCY: String(record.LINKED_SOURCE_CCY ?? ''),
      SORTABLE_IND: record.FLD_SORTABLE_IND,
      choices: record.FLD_FILTER_LIST as string[] | undefined,
      isLink: record.FLD_DD_REQ_IND === 'Y',
      isFixed: record.FLD_POSITION_FIXED_IND === 'Y',
      group: record.FLD_GROUP_HEADER as string | undefined,
    };
  });

/** In the row, only in its details, or nowhere. */
export interface ColumnPlaces {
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

export interface Sort {
  /** Column ID. */
  sort?: string;
  /** "ASC" or "DESC". */
  dir?: string;
}

/** The view's own order, in the words of the request. */
export function getSortable({ FLD_COLUMN_LIST = [] }: ViewMetadata): Sort {
  const first = FLD_COLUMN_LIST.find(({ FLD_SORT_POSITION }) => FLD_SORT_POSITION === '1');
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
  kind: 'text' | 'date' | 'number' | 'amount';
  text: string;
  /** Shown beside the amount. */
  currency?: string;
  isCurrencyFirst?: boolean;
  isNegative?: boolean;
}

const amountTypes = ['amount', 'eqamt', 'float'];
export const isNumeric = ({ DATA_TYPE }: Pick<Column, 'DATA_TYPE'>): boolean => [...amountTypes, 'number'].includes(DATA_TYPE);

export function formatCell(column: Column, row: Row): Cell {
  const value = row[column.COL_ID];
  if (isEmpty(value)) return { kind: 'text', text: '' };
  const text = String(value);
  if (column.DATA_TYPE === 'date') return { kind: 'date', text: convertDateValueToUserPreferedFmt(text) };
  if (!isNumeric(column)) return { kind: 'text', text };
  const isNegative = text.startsWith('-');
  // A rate is a "float" too, and keeps all its digits.
  const isAmount = column.DATA_TYPE !== 'number' && (column.DATA_TYPE !== 'float' || column.LINKED_SOURCE_CCY);
  if (!isAmount) return { kind: 'number', text: text.replace(/^(-?)\./, '$10.'), isNegative };
  return { kind: 'amount', isNegative, ...amountParts(column, row, text) };
}

function amountParts({ LINKED_SOURCE_CCY, FLD_APPEND_CURRENCY_MODE: mode }: Column, row: Row, amount: string) {
  const currency = String(row[LINKED_SOURCE_CCY] ?? '');
  const shown = currency && !['', 'N', 'NONE'].includes(mode) ? { currency, isCurrencyFirst: mode === 'PREFIX' } : {};
  return { text: formatted(currency, amount), ...shown };
}

/** The server may write something else where an amount would stand, such as "n/a". */
function formatted(currency: string, amount: string): string {
  try {
    return getCurrBasedFormattedAmount(currency, amount);
  } catch {
    return amount;
  }
}

/** In one line, for files and screen readers. */
export const cellText = ({ text, currency, isCurrencyFirst }: Cell): string =>
  (isCurrencyFirst ? [currency, text] : [text, currency]).filter(Boolean).join(' ');
