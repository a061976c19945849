// Pays one of the company's cards. These older requests have other names for the fields of accounts and cards.
import { isEmpty } from '../../../framework/core/vyr';
import { byNumber, paidCard, paidFrom } from '../../cards/payment';
import { fillFrom } from '../../shell/account-row';
import { pick, type Fill, type Row } from '../../shell/form';
import { debitAccount } from '../core/account';
import { balanceText } from '../core/amounts/texts';
import { toCard } from '.';
import { paymentWindow } from './window';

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
/** Name that other payments have for a field <- field of the account whose row has opened the window. */
const ofOpened: Fill = {
  INPUT_DEBIT_ORG_ACC_NO: 'DEBIT_ACC_NUM',
  INPUT_DEBIT_ACC_NO: 'input_debit_acc_no',
  INPUT_DEBIT_ACC_NAME: 'DEBIT_ACC_NAME',
  INPUT_DEBIT_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  INPUT_AVAILABLE_BAL: 'DEBIT_AVAL_BAL',
  INPUT_DEBIT_BRANCH: 'DEBIT_BRANCH',
  BANK_NAME: 'DEBIT_BANK',
  ACC_TYPE_DESC: 'ACC_TYPE_DESC',
};

paymentWindow(toCard, {
  account: 'DEBIT_ACC_NUM',
  ofAccount: { ...fillFrom(paidFrom, 1), INPUT_AVAILABLE_BAL: debitAccount.INPUT_AVAILABLE_BAL },
  payee: 'CARDACCTNO',
  payees: ['WGT_CARDS_TO_PAY', 'CARDACCTNO'],
  fill: { ...paidCard, BENE_CURRENCY: 'CURRENCY', AVL_CREDIT_LMT: ({ AVL_CREDIT_LMT }) => balanceText(AVL_CREDIT_LMT) },
  facts: ['CARD_HOLDER_NAME', 'AVL_CREDIT_LMT', 'BENE_CURRENCY'],
  isSingle: true,
  // The amount was for another card.
  on: { vyrafterselect: { CARDACCTNO: { empty: ['INPUT_DEBIT_AMOUNT'], unmark: ['INPUT_DEBIT_AMOUNT'] } } },
  masked: ['CARDACCTNO'],
  sent: byNumber,
  reads({ SELECTED_DETAILS, CARD_INTERFACE, DEBIT_DETAILS, ENTITLEMENT_CHECK, SELECTED_DETAILS_DEBIT, VALUE_DATE }: Row) {
    if (SELECTED_DETAILS) {
      const DETAIL = {
        ...pick(SELECTED_DETAILS, ofPayment),
        ...pick(CARD_INTERFACE?.[0] ?? {}, ofCard),
        ...pick(DEBIT_DETAILS ?? {}, ofDebit),
      };
      return { DETAIL, INIT: { ENTITLEMENT_CHECK_EDIT: 'SUCCESS', CURRENT_BUSINESS_DATE: VALUE_DATE?.INPUT_VALUE_DATE } };
    }
    return {
      refusal: VALUE_DATE?.RESULT_CD && 'Please try after sometime',
      SUBPRODUCT_LIST: isEmpty(ENTITLEMENT_CHECK) ? [] : [toCard.codes.subProduct],
      CURRENT_BUSINESS_DATE: VALUE_DATE?.INPUT_VALUE_DATE,
      DEBIT_DETAILS: (SELECTED_DETAILS_DEBIT ?? []).map((debit: Row) => pick(debit, ofOpened)),
    };
  },
});
