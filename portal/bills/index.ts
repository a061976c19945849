// Bills, and the companies that send them: how each form opens, what it is for, and where its rules are.
import { VFLR } from '../../framework/core/registries';
import { numbered } from '../shell/account-row';
import { same } from '../shell/fill';
import { defineView } from '../shell/list';
import { asItem, openForm, rowMenu, workspaceMenu, type Opener, type Opening } from '../shell/open';
import { asTransaction, identified, transactionForm, VARH } from '../shell/transactions';
import type { Codes } from '../shell/ask';
import type { Row } from '../shell/form';

export const billers: Codes = { product: 'PAYMNT', subProduct: 'BILLER', function: 'UPBECR', page: 'BILLREG' };
const payment = (page: string): Codes => ({ product: 'PAYMNT', subProduct: 'UTILPAY', function: 'CRUTIL', page });

/** Forms that other products open by name: from everywhere they open in the same way. */
const fresh = (_row: Row, call: Row): Row => ({ ...call, MODE: 'INIT' });

// ---- whom the company pays

export const newBiller = transactionForm({
  form: 'FORM_BILLER_NEW',
  container: 'CONT_BILLER_REG',
  codes: billers,
  knownBy: 'BILLPAY_TYPE',
  exit: 'CANCEL',
  rules: () => import('./registration'),
});
export const utilityPayee = transactionForm({
  form: 'FORM_PAYMNT_INITBI',
  container: 'CONTAINER_INITBI',
  codes: billers,
  exit: 'CANCEL',
  rules: () => import('./payee'),
});
export const sadadBiller = transactionForm({
  form: 'FORM_SADAD_BILL_REG',
  container: 'CONT_SADAD_BIL_REG',
  exit: 'CANCEL',
  rules: () => import('./sadad'),
  codes: { product: 'PAYMNT', subProduct: 'SADLIBR', function: 'SADLB', page: 'SADADFRM' },
});
/** At a desk, the header's menu opens the form of `utilityPayee` by the name of its window. */
VFLR.registerFiles({ BILLER_INITIATE: () => import('./payee') });

// ---- payments. The last one also shows transactions of which neither the bank nor a value says in which form they were made.

export const gatewayPayment = transactionForm({
  form: 'FORM_PAYMNT_UTIL_PGS',
  container: 'CONTAINER_UTILPAY_PGS',
  codes: payment('UTIL_PAY'),
  exit: 'CANCEL',
  rules: () => import('./gateway'),
});
export const nicknamePayment = transactionForm({
  form: 'FORM_BILL_PAYMENT',
  container: 'CONTAINER_BILLPAYMENT',
  codes: payment('UTIL_PAY'),
  exit: 'CANCEL',
  set: { exdata: 'init' },
  rules: () => import('./registered'),
});
export const accountBill = transactionForm({
  form: 'FORM_UTIL_BILL',
  container: 'CONTAINER_UTIL_BILL',
  codes: payment('UTIL_PAY'),
  exit: 'CANCEL',
  rules: () => import('./registered'),
});
export const billPayment = transactionForm({
  form: 'FORM_BILL_PAY',
  container: 'CONT_BILL_PAY',
  codes: payment('PMNT_TRNFR'),
  knownBy: 'BILL_PAY_CATEGORY',
  exit: 'CANCEL',
  extra: fresh,
  rules: () => import('./bill'),
});
export const utilityPayment = transactionForm({
  form: 'FORM_PAYMNT_UTIL',
  container: 'CONTAINER_UTILPAY',
  codes: payment('UTIL_PAY'),
  exit: 'CANCEL',
  rules: () => import('./utility'),
});

// ---- standing instructions

const instruction = (functionCode: string): Codes => ({
  product: 'PAYMNT',
  subProduct: 'RECPAY',
  function: functionCode,
  page: 'SO_TRNFR',
});
const standing = () => import('./standing');
/** The form gets the whole row: the bank says nothing more about an instruction than its lists do. */
const ofInstruction = { exit: 'CANCEL' as const, rules: standing, extra: (row: Row): Row => ({ ...row, MODE: 'INIT' }) };
export const amendment = transactionForm({
  ...ofInstruction,
  form: 'FORM_RECPAY_AMNDSI',
  container: 'CONTAINER_AMEND',
  codes: instruction('AMNDSI'),
});
export const cancellation = transactionForm({
  ...ofInstruction,
  form: 'FORM_RECPAY_CNCLSI',
  container: 'CONTAINER_SICANCEL',
  codes: instruction('CNCLSI'),
});
export const skipping = transactionForm({
  ...ofInstruction,
  form: 'FORM_RECPAY_SKIPSI',
  container: 'CONTAINER_SISKIP',
  codes: instruction('SKIPSI'),
});
VFLR.registerFiles({ FORM_SI_DETAIL: standing, FORM_PAY_SO: standing });

/** The details of an instruction, with buttons for what can be done to it. */
const instructionDetails: Opening = {
  form: 'FORM_SI_DETAIL',
  container: 'CNTNR_SI_DETAIL',
  sets: ['IMPL_ACCOUNT_DETAIL'],
  mode: 'view',
  exit: 'CLOSE',
  fill: same('SI_REF_NO', 'VYR_REFERENCE_NO', 'DEBIT_ACCOUNT', 'SI_CURRENCY'),
  extra: (row) => row,
};
rowMenu({
  CNTX_INIT_STAND_CAN: cancellation,
  CNTX_INIT_SKIP_PAYMENT: skipping,
  CNTX_INIT_STAND_AMEND: instructionDetails,
  STANDINS_CELLCLICK: instructionDetails,
});

// ---- where all this opens

/** Pays invoices that a supplier has sent to the bank. */
export const invoicePayment = transactionForm({
  form: 'FORM_ARAMCO_PAYMENT',
  container: 'CONTAINER_ARAMCO',
  exit: 'CANCEL',
  extra: { mode: 'init' },
  rules: () => import('./invoices'),
  codes: { product: 'PAYMNT', subProduct: 'ARAMCO', function: 'ARAMPAY', page: 'ARAMCO_PAY' },
});

workspaceMenu({ PAYEE_LIB: { ...newBiller, extra: fresh }, BILL_PAYMENT: billPayment, UTILITY_PAYMENT: nicknamePayment });

const payees = () => import('./payees');
const look: Opener = async ({ record }) => (await payees()).showPayee(record!.data);
const decide =
  (mode: 'AUTH_EDIT' | 'AUTH_DELETE'): Opener =>
  async ({ record }) =>
    (await payees()).contextValidation(record!.json ?? record!.data, mode);

rowMenu({
  CELLCLICK_PAYEE: look,
  CNTX_INIT_UTIL_PAY: async ({ record }) => (await payees()).getBillPayFormWithBillerDtls(record!.data, 'INIT'),
  CNTX_INIT_PAYEE_EDIT: decide('AUTH_EDIT'),
  CNTX_PAYEE_EDIT: decide('AUTH_EDIT'),
  CNTX_INIT_PAYEE_DEL: decide('AUTH_DELETE'),
  CNTX_PAYEE_DELETE: decide('AUTH_DELETE'),
  CNTX_PAYEE_AUTH: asTransaction('AUTHORIZE_PENDAUTH_VIEW', billers),
  CNTX_PAYEE_REJECT: asTransaction('REJECT_PENDAUTH_VIEW', billers),
  /** On an account's row: this account pays. */
  CONTEXT_UTIL_PAYMENT: ({ record }) => openForm({ ...accountBill, set: { exdata: 'UTIL_PREDEBIT' }, extra: numbered }, record!.data),
});
const changeMember: Opener = async ({ record }) => (await import('./sadad')).sadad(record!.data);
/** Shows a payment in the form that it was made with, where it can be printed. */
const showPayment: Opener = async ({ record }) => {
  const [row, { codes }] = [identified(record!.data), utilityPayment];
  const made = (await VARH.executeHandler(codes.product, codes.subProduct, codes.function, row)) as Opening;
  return openForm({ ...made, container: 'CONTAINER_BILLPYMNT', exit: 'CLOSE' }, row);
};

/** On a phone, rows have a menu in place of the click. */
rowMenu({ CNTX_SADAD_CHANGE: changeMember, CNTX_BILL_DETAILS: showPayment });

/** The bank may show these views in any list. */
const views: Record<string, Opener> = {
  PAYEE_VIEW: look,
  BILL_PYMNT_VIEW: showPayment,
  EXCEP_PROCESNG_VIEW: asItem('VIEW_DETAILS_PENDAUTH_VIEW'),
  STANDING_INS_VIEW: instructionDetails,
  SADAD_BILLER_VIEW: changeMember,
  SADADMOI_BILLER_VW: changeMember,
};
for (const [view, entry] of Object.entries(views)) defineView(view, entry);
