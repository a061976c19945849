// What can be started from an account's row.
import { ModeBasedPaymentForm } from '../payments/core/forms';
import { chequeBook } from '../cheques';
import { branchPayment } from '../payments/forms';
import { opener, rowMenu, type Opener, type Opening } from '../shell/open';
import { withPaymentForm } from '../shell/menus/payment-forms';
import { refreshBalance } from './balance';
import { same, type Row } from '../shell/form';

const pay = (formId: string, mode: string, kind: string): Opener => ({ record }) =>
  withPaymentForm(formId, () => ModeBasedPaymentForm.callPaymentForm(record.data, formId, mode, kind));

/** By menu ID; a text of the portal has the same key. */
export const services: Record<string, Opener> = {
  CONTEXT_DRAFT: pay('FORM_PAYMNT_FCYDD', 'ADD', 'DRAFT_PREDATA'),
  CONTEXT_BRANCH_PAYMENT: { ...branchPayment, extra: (record) => ({ mode: 'Acc_edit', record }) },
  CONTEXT_STOP_CHEQUE_BOOK: {
    form: 'FORM_STOP_CHQUE', container: 'CONT_STOP_CHEQUE', sets: ['IMPL_STOP_CHEQ'], exit: 'CANCEL',
    fill: { DEBIT_ACCOUNT_NO: 'OD_ACC_NO', ACCOUNT_NO: 'OD_PORTAL_ACC_NO' },
  },
  CONTEXT_REQUEST_CHEQUE_BOOK: {
    ...chequeBook,
    fill: {
      INPUT_DEBIT_VAL: 'OD_ACC_NO', INPUT_DEBIT_VAL_M: 'OD_ACC_NO', INPUT_DEBIT: 'OD_PORTAL_ACC_NO', CC: 'OD_CCY_CODE',
      ACC_NAM: ({ OD_ACC_NAME, ACCOUNT_NAME }) => OD_ACC_NAME || ACCOUNT_NAME, ALIAS_NAM: 'ALIAS_NAME', ACC_TYP: 'OD_ACC_TYPE_2',
      AVAIL_BALNCE: 'CURR_AVAIL_BAL_AMT', COL: 'BRANCH_NAME', BRANCH: 'BRANCH_NAME', COUNTRY_NAME: 'TXT_NAMCOUNTRY',
      INPUT_DEBIT_COUNTRY_COD: 'COD_COUNTRY',
    },
    set: { CHE_DEL: 'At Branch' },
  },
  CONTEXT_SWEEP: {
    form: 'FORM_SWEEP_INITIATE', container: 'CONTAINER_SWEEP',
    fill: { CONTROL_ACCOUNT: 'OD_ACC_NO', INPUT_DEBIT_ACC_NO: 'OD_PORTAL_ACC_NO', CONTROL_CURRENCY: 'OD_CCY_CODE' },
  },
  CONTEXT_LOAN_PAYMENT: pay('FORM_LOAN_ALI', 'INIT', 'LOAN'),
};

rowMenu({ ...services, CONTEXT_REFRESH_BALANCE: ({ record }) => refreshBalance(record.data, record.that) });

export const start = (menuId: string, data: Row): unknown => opener(services[menuId])({ record: { data, json: data } });

const account = same(
  'OD_ACC_NO', 'OD_CCY_CODE', 'OD_ACC_NAME', 'OD_ACC_TYPE_2', 'ALIAS_NAME', 'BANKNAME', 'BANK_CODE', 'BRANCH_NAME', 'COD_BIC',
  'OD_IBAN_ACC_NO', 'CLEARING_CODE',
);
/** Lists of all accounts, those at other banks too, say so to the account's form. */
const knownAs = (row: Row, { viewId }: Row): Row => ({
  ...row, OD_PORTAL_ACC_NO: row.OD_PORTAL_ACC_NO || row.OD_PORTAL_ACC_ID, ...(viewId === 'ACC_AGGR_LIST_VIEW' && { ACC_AGGR_FLAG: 'Y' }),
});

const details: Opening = {
  form: 'FORM_ACCSUM_DETAIL', container: 'CON_FORM_ACCSUM_DETAIL', sets: ['IMPL_ACCOUNT_DETAIL'], exit: 'CLOSE',
  fill: { ...account, COUNTRY: 'TXT_NAMCOUNTRY' }, extra: (row, call) => ({ ...knownAs(row, call), mode: 'DETAIL_BTN' }),
};
export const islamicAccount: Opening = {
  ...details, form: 'FORM_ISLAM_ACCSUM_DETAIL', container: 'CON_ISLAM_FORM_ACCSUM_DETAIL', sets: ['IMPL_ISLAM_ACC_DETAIL'], extra: knownAs,
};

rowMenu({ CELLCLK_ACCDETAIL: details, ISLMCELLCLK_ACCDETAIL: islamicAccount });
