// Field <- field of the payee's record, which names the account like one of the company's own.
import { text } from '../../shell/ask';
import type { Fill, Row } from '../../shell/form';

export const PAYEE = 'BENE_ACC_NO';
export const payeeAccount: Fill = {
  BENE_ACC_NO: 'BENE_ACC_NO',
  BENE_ACC_NAME: 'ACCO_NAME',
  BENE_ACC_TYPE: 'ACC_TYPE',
  BENE_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  BENE_BANK: 'BANK_NAME',
  BENE_BRANCH: 'INPUT_DEBIT_BRANCH',
  INPUT_CREDIT_AMOUNT_CURR: 'INPUT_DEBIT_CURRENCY',
};
export const accountAtBank: Fill = {
  ...payeeAccount,
  BENE_BANK_BIC: 'SWIFTCODE',
  BENE_BRANCH_CITY: 'INPUT_DEBIT_BANK_CITY',
  BENE_BANK_COUNTRY: 'INPUT_BENE_COUNTRY',
  BENE_ID: ({ BENE_ID, BENEID }) => BENE_ID || BENEID,
};
/** The text that says until when the payment leaves today, if the bank has a time. */
export const cutOff =
  (end = '') =>
  ({ CUT_OFF_TIME: time }: Row): string =>
    time ? [text('LBL_CUT_OFF_STAT'), time, end && text(end)].join(' ').trim() : '';
