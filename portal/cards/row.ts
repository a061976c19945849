// What lists say of a card. Each of the bank's lists has names of its own for it.
import { balanceText } from '../payments/core/amounts/texts';
import { firstIn, type OtherNames } from '../shell/names';
import type { Fill, Row } from '../shell/form';

const others: OtherNames = {
  CARDACCTNO: ['CARD_NO'],
  CrdAccNo: ['OD_PORTAL_CARD', 'OD_PORTAL_ACC_ID'],
  CARD_HOLDER_NAME: ['EMB_NAME'],
  CARD_EXP_DATE: ['EXP_DT'],
  CREDIT_LIMIT: ['CR_LIMIT'],
  AVL_CREDIT_LMT: ['AVL_LIMIT'],
  LAST_BILLED_AMT: ['LAST_BILLED_AMOUNT'],
  PAY_DUE_AMT: ['LAST_BILLED_AMOUNT'],
  CURRENT_OUTSTANDING: ['CURR_OUTS_AMT'],
  PAY_DUE_DATE: ['PAY_DUE_DT', 'POST_DT'],
  CURRENCY: ['CCY'],
};
const limits = ['CREDIT_LIMIT', 'AVL_CREDIT_LMT'];

/** What a card's row says under the form's own name, or under that of its list. */
export const ofCard =
  (field: string) =>
  (row: Row): unknown => {
    const value = firstIn(row, [field, ...(others[field] ?? [])]) ?? '';
    if (!value || !limits.includes(field)) return value;
    // A limit is read with its currency, which only some lists write beside it.
    return balanceText(String(value).includes(' ') ? String(value) : `${String(value)} ${String(ofCard('CURRENCY')(row))}`.trim());
  };
/** For fields that are called as here. */
export const fromCard = (...fields: string[]): Fill => Object.fromEntries(fields.map((field) => [field, ofCard(field)]));
