// Pays one of the company's cards. These older requests have other names for the fields of accounts and cards.
import { isEmpty } from '../../../framework/core/vyr';
import { byNumber, paidCard, paidFrom } from '../../cards/payment';
import { storedCardPayment } from '../../cards/stored';
import { fillFrom } from '../../shell/account-row';
import { pick, type Fill, type Row } from '../../shell/form';
import { debitAccount } from '../core/account';
import { toCard } from '.';
import { paymentWindow } from './window';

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

/** A copy, or a template from a phone, may be for somebody else's card. The bank would take the company's own for one of those, or register theirs. */
const ofOthers = ['CARD_PAY_TYPE', 'BENE_TYPE', 'BENE_TYPE_ECRDPAY', 'BENE_ACC_NO_ADH', 'BENE_ACC_NAME_ADH', 'ADD_TO_REG_FLAG'];

paymentWindow(toCard, {
  account: 'DEBIT_ACC_NUM',
  ofAccount: { ...fillFrom(paidFrom, 1), INPUT_AVAILABLE_BAL: debitAccount.INPUT_AVAILABLE_BAL },
  payee: 'CARDACCTNO',
  payees: ['WGT_CARDS_TO_PAY', 'CARD_NO'],
  fill: { ...paidCard, BENE_CURRENCY: paidCard.CREDIT_CCY },
  facts: ['CARD_HOLDER_NAME', 'AVL_CREDIT_LMT', 'BENE_CURRENCY'],
  isSingle: true,
  // The amount was for another card.
  on: { vyrafterselect: { CARDACCTNO: { empty: ['INPUT_DEBIT_AMOUNT', ...ofOthers], unmark: ['INPUT_DEBIT_AMOUNT'] } } },
  masked: ['CARDACCTNO'],
  sent: byNumber,
  reads(reply: Row) {
    const { SELECTED_DETAILS, ENTITLEMENT_CHECK, SELECTED_DETAILS_DEBIT, VALUE_DATE } = reply;
    if (SELECTED_DETAILS) {
      return {
        DETAIL: storedCardPayment(reply),
        INIT: { ENTITLEMENT_CHECK_EDIT: 'SUCCESS', CURRENT_BUSINESS_DATE: VALUE_DATE?.INPUT_VALUE_DATE },
      };
    }
    return {
      refusal: VALUE_DATE?.RESULT_CD && 'Please try after sometime',
      SUBPRODUCT_LIST: isEmpty(ENTITLEMENT_CHECK) ? [] : [toCard.codes.subProduct],
      CURRENT_BUSINESS_DATE: VALUE_DATE?.INPUT_VALUE_DATE,
      DEBIT_DETAILS: (SELECTED_DETAILS_DEBIT ?? []).map((debit: Row) => pick(debit, ofOpened)),
    };
  },
});
