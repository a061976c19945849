// The forms of cheques: how each opens, what it is for, and where its rules are.
import { fromAccountRow } from '../shell/account';
import { rowMenu, workspaceMenu } from '../shell/open';
import { transactionForm } from '../shell/transactions';
import type { Codes } from '../shell/ask';

export const chequeBook = transactionForm({
  form: 'FORM_CHEQUES_CHQREQ', container: 'CONTAINER_CHQBUK', exit: 'CANCEL',
  codes: { product: 'CORESVS', subProduct: 'CHEQUES', function: 'CHQREQ', page: 'REQ_CHEQ' },
  rules: () => import('./book'),
});

const instrument = { exit: 'CANCEL' as const, set: { DEB_AMT_RADIO: 'IFT_DEBIT_AMOUNT' } };
const draftCodes: Codes = { product: 'PAYMNT', subProduct: 'FRCYDD', function: 'CRFCDD', page: 'PMNT_INIT' };
export const draft = transactionForm({
  ...instrument, form: 'FORM_PAYMNT_FCYDD', container: 'CONTAINER_FCYDD', codes: draftCodes, rules: () => import('./draft'),
});
/** Payable at a place that the bank offers for the currency. It has a container and its codes in common with the other. */
export const draftForPlace = transactionForm({
  ...instrument, form: 'FORM_PAYMNT_FRCYDD', container: 'CONTAINER_FCYDD', codes: draftCodes, rules: () => import('./draft-for-place'),
  made: ({ payee_type }) => ['Adhoc', 'Registered'].includes(payee_type),
});
export const managersCheque = transactionForm({
  ...instrument, form: 'FORM_PAYMNT_CRMCQ', container: 'CONTAINER_POPDMC', rules: () => import('./draft'),
  codes: { product: 'PAYMNT', subProduct: 'POPDMC', function: 'CRMCQ', page: 'PMNT_INIT' },
});

export const stopCheque = transactionForm({
  form: 'FORM_STOP_CHQUE', container: 'CONT_STOP_CHEQUE', sets: ['IMPL_STOP_CHEQ'], exit: 'CANCEL', rules: () => import('./stop'),
  codes: { product: 'CORESVS', subProduct: 'STPCHQ', function: 'STCQINIT', page: 'STOP_CHEQUE' },
});

rowMenu({
  CONTEXT_REQUEST_CHEQUE_BOOK: {
    ...chequeBook,
    fill: fromAccountRow({
      shown: ['INPUT_DEBIT_VAL', 'INPUT_DEBIT_VAL_M'], number: 'INPUT_DEBIT', name: 'ACC_NAM', alias: 'ALIAS_NAM', type: 'ACC_TYP', currency: 'CC',
      available: 'AVAIL_BALNCE', branch: ['COL', 'BRANCH'], country: 'COUNTRY_NAME', countryCode: 'INPUT_DEBIT_COUNTRY_COD',
    }),
    set: { CHE_DEL: 'At Branch' },
  },
});
workspaceMenu({ CHQ_BOOK_REQ: chequeBook });
