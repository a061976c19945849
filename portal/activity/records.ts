// The records that the activity lists pass to their actions, and how requests name transactions.
import { isEmpty } from '../../framework/core/vyr';
import { getCurrBasedFormattedAmount, leftToRight } from '../../framework/forms/formats';
import { firstIn, inOurNames, type OtherNames } from '../shell/names';
import type { Params } from '../../framework/binding';
import type { Codes } from '../shell/ask';
import type { Row } from '../shell/form';

/** The list from which an action comes. Phones' lists have `refresh`, those at a desk `refreshWidgetData`. */
export interface ActivityWidget {
  widgetId?: string;
  extraParams?: Params;
  refresh?(): void;
  refreshWidgetData?(): void;
  registerListener?(event: string, run: () => void): void;
}

/** A transaction in a list, as a row's menu or a button passes it on. */
export interface ActivityRecord {
  widObj?: ActivityWidget;
  /** The widget again: some lists have it under this name. */
  that?: ActivityWidget;
  data: Row;
  /** The row as the bank has sent it, from which requests are made. Without it, `data` is used. */
  json?: Row;
}

/** By what users recognise a transaction: payee and amount. Several may be for the same payee, and lists at a desk don't show references. */
export function nameOf({ TXN_TO, ACTION_DISPVAL, TXN_AMOUNT: amount, TXN_CCY: currency }: Row = {}): string {
  const sum = amount && currency ? leftToRight(`${getCurrBasedFormattedAmount(currency, amount)} ${currency}`) : '';
  return [TXN_TO || ACTION_DISPVAL, sum].filter(Boolean).join(' · ');
}

export const widgetOf = ({ widObj, that }: ActivityRecord): ActivityWidget => widObj ?? that ?? {};

/** Lists of files have other names for what all transactions are known by. */
const otherNames: OtherNames = {
  TXN_REF_NUM: ['OD_D_REF_NO'],
  INPUT_VER_NO: ['OD_VERSION_NO', 'OD_VER_NO'],
  PRODUCT: ['OD_PRODUCT_CODE'],
  SUB_PRODUCT: ['SUB_PROD', 'OD_SUBPROD_CODE'],
  ACTION: ['OD_FUNCTION_CODE', 'INPUT_FUNCTION_CODE'],
};

/** Adds the usual names to a row that lacks them. */
export const withUsualNames = (row: Row): Row => Object.assign(row, inOurNames(row, otherNames));

export function withRequestFields(record: ActivityRecord): ActivityRecord & { json: Row } {
  if (isEmpty(record.json) || !Object.keys(record.json).length) record.json = record.data;
  for (const row of [record.data, record.json]) if (row) withUsualNames(row);
  return record as ActivityRecord & { json: Row };
}

export function reload(widget?: ActivityWidget): void {
  if (widget?.refreshWidgetData) widget.refreshWidgetData();
  else widget?.refresh?.();
}

/** The codes for all actions on transactions in lists, whatever the transactions' own are. */
export const activityCodes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'ACTVY_LIST_VIEW' };

/** For one transaction in a request: member <- column of the row, or the first of several columns that has a value. */
type Column = string | readonly string[];
type Columns = Readonly<Record<string, Column>>;

export const listed = {
  TXN_REF_NUM: 'TXN_REF_NUM',
  PRODUCT: 'PRODUCT',
  SUB_PRODUCT: 'SUB_PRODUCT',
  ACTION: 'ACTION',
  INPUT_HOST_CODE: 'INPUT_HOST_CODE',
  INPUT_VER_NO: 'INPUT_VER_NO',
} satisfies Columns;

/** Lists of files and collections have other names for the same columns. */
export const filed = {
  TXN_REF_NUM: 'OD_REF_NO',
  PRODUCT: 'OD_PRODUCT_CODE',
  SUB_PRODUCT: 'OD_SUBPROD_CODE',
  ACTION: 'OD_FUNCTION_ID',
  INPUT_HOST_CODE: 'OD_HOST_TXN_CODE',
  INPUT_VER_NO: 'INPUT_VER_NO',
} satisfies Columns;

/** What the bank needs to know of a transaction to approve it. */
export const authorised = (hostCode: Column = 'INPUT_HOST_CODE', reference: Column = 'TXN_REF_NUM'): Columns => ({
  TXN_REF_NUM: reference,
  PRODUCT: 'PRODUCT',
  SUB_PRODUCT: 'SUB_PRODUCT',
  SUB_PROD: 'SUB_PRODUCT',
  ACTION: 'ACTION',
  INPUT_HOST_CODE: hostCode,
  INPUT_VER_NO: 'INPUT_VER_NO',
});

export const valueOf = (row: Row, columns: Column): unknown => (typeof columns === 'string' ? row[columns] : (firstIn(row, columns) ?? ''));

export type SelectedRecord = Row;

export const selectedRecord = (row: Row, columns: Columns): SelectedRecord =>
  Object.fromEntries(Object.entries(columns).map(([member, from]) => [member, valueOf(row, from)]));

export interface SelectedRecords {
  SELECTED_RECORDS: SelectedRecord[];
  [carried: string]: unknown;
}

/** The transactions as text for a request. Objects that only the app uses, such as a widget, are left out. */
export function selectedRecords(records: readonly SelectedRecord[]): string {
  const travels = ([, value]: [string, unknown]) => typeof value !== 'object';
  return JSON.stringify({ SELECTED_RECORDS: records.map((record) => Object.fromEntries(Object.entries(record).filter(travels))) });
}
