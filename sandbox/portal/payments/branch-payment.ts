/*
 * Lets a user pay out cash-style at a branch: a form with account, amount and collector, opened
 * from a row's menu and saved as one signed transaction.
 */
import { container, form, inCurrency, needed, rowMenu } from '../build';
import type { Share } from '../share';
import { accountLookup } from './shared';

/**
 * The reply's key ends in BRTXN, the third of the container's codes, so the two have to change
 * together. The form has no item for `INPUT_DEBIT_CURRENCY`, which only gives the amount its
 * currency.
 */
export const branchPayment: Share[] = [
  form({
    id: 'FORM_BRANCH_PAY',
    title: ['Payment at a branch', 'دفع لدى الفرع'],
    items: [
      ['EDITABLE_LOOKUP', 'INPUT_DEBIT_ORG_ACC_NO', ['Pay from', 'الدفع من'], needed(accountLookup)],
      ['AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Amount', 'المبلغ'], needed(inCurrency('INPUT_DEBIT_CURRENCY'))],
      ['TEXT', 'BENE_ACC_NAME', ['Who collects it', 'المستلم'], needed({ maxLength: 35 })],
    ],
  }),
  container({
    id: 'CONTAINER_BRANCH_PAY',
    form: 'FORM_BRANCH_PAY',
    codes: ['PAYMNT', 'BRNCHPAY', 'BRTXN', 'BRNCH_TR'],
    buttons: {
      SUBMIT: { label: ['Continue', 'متابعة'], action: 'SAVE_TXN', preconfirm: true, sign: true },
      CLEAR: { label: ['Clear', 'مسح'], negative: true },
    },
  }),
  rowMenu('WGT_LIQPOS_SEC', { CONTEXT_BRANCH_PAYMENT: { label: ['Payment at a branch', 'دفع لدى الفرع'], needs: 'SAVE_TXN' } }),
  {
    replies: { 'INIT_TXN BRTXN': () => ({ success: 'true' }) },
    texts: { CASH: { ERR_INVALID_PYMNT_AMT: ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'] } },
  },
];
