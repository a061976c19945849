import { rowsOf, type Fields } from '../transactions';

/** The forms for orders have three names for the same fields. The bank keeps one. */
const spellings: Record<string, readonly string[]> = {
  ITEM_CODE: ['EIP_ITEM_CODE', 'itemCode'],
  ITEM_DESCRIPTION: ['EIP_ITEM_DESCRIPTION', 'itemDesc'],
  UNIT_PRICE: ['EIP_UNIT_PRICE', 'unitPrice'],
  CURRENCY_ITEM: ['EIP_CURRENCY_ITEM', 'currency'],
  QUANTITY: ['EIP_QUANTITY', 'quantity'],
  UOM: ['EIP_UOM', 'uom'],
  TOTAL_AMOUNT: ['EIP_TOTAL_AMOUNT', 'totalAmount'],
  CURRENCY_PO: ['EIP_CURRENCY_PO', 'currency1'],
  MIN_QTY: ['EIP_MINIMUM_QUANTITY'],
  MAX_QTY: ['EIP_MAXIMUM_QUANTITY'],
};
export const itemsIn = (rows: unknown): Fields[] =>
  rowsOf(rows).map((row) =>
    Object.fromEntries(
      Object.entries(spellings).map(([name, others]) => [
        name,
        [name, ...others].map((each) => row[each]).find((value) => value !== undefined) ?? '',
      ]),
    ),
  );
/** For a form that reads them in its own way. */
export const spelled = (items: Fields[], way: 0 | 1): Fields[] =>
  items.map((item) =>
    Object.fromEntries(Object.entries(spellings).map(([name, others]) => [others[way] ?? others[0] ?? name, item[name]])),
  );
