// The forms of cheques: how each opens, what it is for, and where its rules are.
import { VFLR } from '../../framework/core/registries';
import { fromAccountRow } from '../shell/account-row';
import { defineList, defineView } from '../shell/list';
import { asItem, openForm, rowMenu, workspaceMenu, type Opening } from '../shell/open';
import { asTransaction, decidedWhereRead, EARH, formOfFunction, openingSaved, transactionForm } from '../shell/transactions';
import type { Codes } from '../shell/ask';
import type { Row } from '../shell/form';

/** The account is in one field when it is chosen, and in another when the order is read. */
export const accountOfBook = {
  shown: ['INPUT_DEBIT_VAL_M', 'INPUT_DEBIT_VAL'],
  number: 'INPUT_DEBIT',
  name: 'ACC_NAM',
  alias: 'ALIAS_NAM',
  type: 'ACC_TYP',
  currency: 'CC',
  available: 'AVAIL_BALNCE',
  branch: ['COL', 'BRANCH'],
  country: 'COUNTRY_NAME',
  countryCode: 'INPUT_DEBIT_COUNTRY_COD',
} as const;
export const chequeBook = transactionForm({
  form: 'FORM_CHEQUES_CHQREQ',
  container: 'CONTAINER_CHQBUK',
  exit: 'CANCEL',
  codes: { product: 'CORESVS', subProduct: 'CHEQUES', function: 'CHQREQ', page: 'REQ_CHEQ' },
  rules: () => import('./book'),
});

const instrument = { exit: 'CANCEL' as const, set: { DEB_AMT_RADIO: 'IFT_DEBIT_AMOUNT' } };
const draftCodes: Codes = { product: 'PAYMNT', subProduct: 'FRCYDD', function: 'CRFCDD', page: 'PMNT_INIT' };
/** A draft that is paid out at a chosen place. It has the same container and codes as the other drafts, which are the usual ones. */
export const draftForPlace = transactionForm({
  ...instrument,
  form: 'FORM_PAYMNT_FRCYDD',
  container: 'CONTAINER_FCYDD',
  deletes: 'CONTAIN_TMPDD_DEL',
  codes: draftCodes,
  rules: () => import('./draft-for-place'),
});
export const draft = transactionForm({
  ...instrument,
  form: 'FORM_PAYMNT_FCYDD',
  container: 'CONTAINER_FCYDD',
  deletes: 'CONTAIN_TMPDD_DEL',
  codes: draftCodes,
  rules: () => import('./draft'),
});
export const managersCheque = transactionForm({
  ...instrument,
  form: 'FORM_PAYMNT_CRMCQ',
  container: 'CONTAINER_POPDMC',
  deletes: 'CONTAIN_TMPMG_DEL',
  rules: () => import('./draft'),
  codes: { product: 'PAYMNT', subProduct: 'POPDMC', function: 'CRMCQ', page: 'PMNT_INIT' },
});

export const stopCheque = transactionForm({
  form: 'FORM_STOP_CHQUE',
  container: 'CONT_STOP_CHEQUE',
  sets: ['IMPL_STOP_CHEQ'],
  exit: 'CANCEL',
  rules: () => import('./stop'),
  codes: { product: 'CORESVS', subProduct: 'STPCHQ', function: 'STCQINIT', page: 'STOP_CHEQUE' },
});

const printing = { form: 'FORM_REMOTE_CHEQUE', exit: 'CANCEL' as const, rules: () => import('./print') };
const printCodes = (subProduct: string, functionCode: string): Codes => ({
  product: 'PAYMNT',
  subProduct,
  function: functionCode,
  page: 'PYMNT_SERV',
});
export const chequeUpdate = transactionForm({ ...printing, container: 'CONTAINER_CHEQUE_UPDATE', codes: printCodes('CQUPDT', 'UPDATE') });
export const chequePrint = transactionForm({ ...printing, container: 'CONTAINER_CHEQUE_PRINT', codes: printCodes('CHQPRT', 'PRINT') });
// One form serves both. By its name, the one for orders is found.
EARH.registerHandler('PAYMNT', 'CQUPDT', 'UPDATE', (row: Row) => openForm(openingSaved(chequeUpdate, 'edit'), row));
VFLR.registerFiles({ FORM_FILE_SEARCH_LKUP: printing.rules, FORM_INSTRUMENT_DETAILS: printing.rules });
defineList('WGT_CHQ_INSTRUTIL_INQ', { click: { row: asItem('WGT_CHQ_INSTRUTIL_INQ') } });

export const positivePay = transactionForm({
  form: 'FORM_POS_PAY',
  container: 'CONTAINER_POSPAY',
  exit: 'CANCEL',
  rules: () => import('./positive-pay'),
  codes: { product: 'PAYMNT', subProduct: 'POSPAY', function: 'BULKUP', page: 'POS_UPLOAD' },
});
// Approvers have to open such a file before they decide: its cheques show nowhere else, and the bank pays them.
decidedWhereRead.add('PAYMNT_POSPAY_BULKUP');
VFLR.registerFiles({ FORM_POSPAY_FILE: () => import('./positive-pay') });
const positivePayFile: Opening = {
  form: 'FORM_POSPAY_FILE',
  container: 'CONTAINER_POSPAY_FILE',
  exit: 'CLOSE',
  fill: { REF_NO: 'TXN_REF_NUM' },
};
defineList('WGT_POSPAY_FILES', { click: { row: positivePayFile } });

const showRequest = async (row: Row, view: Row): Promise<void> => (await import('./service-request')).showServiceRequest(row, view);
defineView('SERVICE_SUMMARY_VIEW', ({ record, view }) => showRequest(record.data, view));
defineView(
  'INSTRUMENT_LIST_VIEW',
  asTransaction('VIEW_DETAILS_PENDAUTH_VIEW', ({ FUNCTION_CODE }) => formOfFunction(FUNCTION_CODE)?.codes),
);

rowMenu({
  // Phones open these from the row's menu, not by a tap.
  POSPAY_FILE_DETAIL: positivePayFile,
  SERVICE_REQUEST_DETAIL: ({ record, wsId }) =>
    showRequest(record.data, { WIDGET_ID: record.that?.itemId, VIEW_ID: wsId, SYSTEM_ID: wsId }),
  CONTEXT_REQUEST_CHEQUE_BOOK: { ...chequeBook, fill: fromAccountRow(accountOfBook), set: { CHE_DEL: 'At Branch' } },
});
workspaceMenu({ CHQ_BOOK_REQ: chequeBook });
