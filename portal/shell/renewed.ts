// What a payment came with from a template, or from when it was first made, may be long past: balances, and what is due.
import { answerTo, ifAnswered } from './answers';
import { askRows } from './ask';
import { get } from './fields';
import { change, pick, type Fill, type Row } from './form';
import { isKept } from './saved';
import type { FormField } from '../../framework/binding';
import type { FormManager } from '../../framework/forms/manager';

const configOf = (fm: FormManager, field: string) => (fm.findField(field) as FormField | undefined)?.config;

/** What the field's list has now for the entry that is chosen there. */
export function listedNow(fm: FormManager, field: string): Promise<Row[]> {
  const { widgetProductCode, widgetSubProductCode, widgetFunctionCode, widgetId, dsKeyColumnId, columnType } = configOf(fm, field)!;
  const codes = { product: widgetProductCode, subProduct: widgetSubProductCode, function: widgetFunctionCode, page: 'VDF_CODE' };
  return askRows(codes as never, 'INIT_DATA_ACTION', {
    WIDGET_ID: widgetId,
    IS_LOOK_UP: true,
    BALANCE_REQUIRED: true,
    query: get(fm, field),
    filterColId: dsKeyColumnId,
    filterColType: columnType,
  });
}

/**
 * For `vyrpostmodelload`: asks the field's list for the chosen row as it is now, and fills the form with it. Until the answer is here, those
 * fields are empty: somebody might pay what was due last month, or approve what the account no longer holds.
 */
export const renewed =
  (field: string, isChosen: (fm: FormManager, row: Row) => boolean, fill: Fill) =>
  async (fm: FormManager, reply: Row = {}): Promise<void> => {
    // An account whose row opened the form has come just now.
    const isFresh = !reply.DETAIL && reply.INPUT_DEBIT_ACC_NO;
    if (!get(fm, field) || !configOf(fm, field)?.widgetId || isFresh || isKept(fm)) return;
    change(fm, { empty: Object.keys(fill) });
    const rows = await answerTo(fm, [field], () => ifAnswered(listedNow(fm, field)));
    const row = rows?.find((each) => isChosen(fm, each));
    if (row) change(fm, { set: pick(row, fill) });
  };
