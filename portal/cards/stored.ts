// A stored card payment, as the bank answers it with older names for the fields of accounts and cards.
import { asList } from '../../framework/core/lists';
import { pick, type Fill } from '../shell/fill';
import type { Row } from '../shell/form';

/** Field of the form <- field of the saved payment. */
const ofPayment: Fill = {
  INPUT_REFERENCE_NO: 'REFERENCE_NO',
  INPUT_VER_NO: 'VER_NO',
  DEBIT_ACC_NUM: 'DEBIT_ACC_NO',
  // Lists read the account from here: without it, an approver wouldn't see it.
  INPUT_DEBIT_ORG_ACC_NO: 'DEBIT_ACC_NO',
  INPUT_DEBIT_ACC_NO: 'INPUT_DEBIT_ACC_NO',
  INPUT_DEBIT_AMOUNT: 'DEBIT_AMOUNT',
  INPUT_VALUE_DATE: 'VALUE_DATE',
  CARDACCTNO: 'BENE_ACC_NO',
  CrdAccNo: 'BENE_ACC_NO',
  CUST_REF: 'CUST_REF',
  payRef: 'payRef',
};
const ofCard: Fill = {
  CREDIT_CCY: 'CCY',
  // The same as for a new payment, so that the approver sees what reaches the card.
  INPUT_CREDIT_AMOUNT_CURR: 'CCY',
  BENE_CURRENCY: 'CCY',
  CARD_TYPE: 'CARD_TYPE',
  CARD_HOLDER_NAME: 'EMB_NAME',
  CARD_EXP_DATE: 'EXP_DT',
  CREDIT_LIMIT: 'CR_LIMIT',
  AVL_CREDIT_LMT: 'AVL_LIMIT',
  PAY_DUE_DATE: 'PAY_DUE_DT',
};
const ofDebit: Fill = {
  INPUT_DEBIT_CURRENCY: 'od_ccy_code',
  DEBIT_ACC_NAME: 'acco_name',
  DEBIT_ACC_TYPE: 'od_acc_type',
  DEBIT_BANK: 'BankName',
  DEBIT_BRANCH: 'branch_name',
};

export const storedCardPayment = ({ SELECTED_DETAILS, CARD_INTERFACE, DEBIT_DETAILS }: Row): Row => ({
  ...pick(SELECTED_DETAILS, ofPayment),
  ...pick(asList<Row>(CARD_INTERFACE)[0] ?? {}, ofCard),
  ...pick(DEBIT_DETAILS ?? {}, ofDebit),
});
