// The payments abroad: how each form opens, what it is for, and where its rules are.
import { rowMenu, type Run } from '../../shell/open';
import { transactionForm, type TransactionForm } from '../../shell/transactions';
import { payBeneficiary } from '../beneficiaries';
import { ModeBasedPaymentForm } from '../core/forms';
import type { Codes } from '../../shell/ask';

const codes = (subProduct: string, functionCode: string): Codes => ({
  product: 'PAYMNT',
  subProduct,
  function: functionCode,
  page: 'PMNT_TRNFR',
});
/**
 * One object, handed to every form below: changing a property of it for one form would change it
 * for the others.
 */
const set = { DEB_AMT_RADIO: 'DEBAMT' };

// The next two forms have the same function code. Transactions that don't name their form were made with the last one.
export const crossBorder = transactionForm({
  form: 'FORM_PAYMENT_CBFT',
  container: 'CONTAINER_CBFT',
  codes: codes('TELTRF', 'CRTTT'),
  set,
  // Loaded on demand, and it has to stay so: the rules import crossBorder from this module, and a
  // static import would make a cycle in which they could read it before it is set.
  rules: () => import('./cross-border'),
});
const telegraphicRules = () => import('./telegraphic');
/**
 * Both kinds load the same module, which is evaluated once; the function called afterwards decides
 * which rules the form gets.
 */
export const telegraphic = transactionForm({
  form: 'FORM_PAYMNT_CRTTT',
  container: 'CONTAINER_CRTTT',
  codes: codes('TELTRF', 'CRTTT'),
  set,
  sets: ['IMPL_PAYMNT_CRTTT'],
  kinds: {
    'telegraphic.js': async () => (await telegraphicRules()).withBankBetween(),
    'telegraphic-plain.js': async () => (await telegraphicRules()).withoutBankBetween(),
  },
});

export const sepa = transactionForm({
  form: 'FORM_PAYMNT_CRSEPT',
  container: 'CONTAINER_CRSEPT',
  codes: codes('SEPACR', 'CRSEPT'),
  set,
  rules: () => import('./sepa'),
});
export const crossPayment = transactionForm({
  form: 'FORM_CROSS_PAYMENT',
  container: 'CONTAINER_CROSS_PAYMENT',
  deletes: 'CONTAIN_CROSSTEMP_DEL',
  codes: codes('UKCBFT', 'UKTTT'),
  set,
  rules: () => import('./cross-payment'),
});

export const remote = transactionForm({
  form: 'FORM_PAYMNT_RMIFT_MT',
  container: 'CONTAINER_RMIFT_MT',
  codes: codes('RMTIFT', 'RMIFT'),
  set,
  rules: () => import('./remote'),
});
export const declared = transactionForm({
  form: 'FORM_LLDTRANSFER_FT',
  container: 'CONTAINER_LLD_TRANSFER',
  codes: codes('LLDFT', 'CRLLD'),
  set,
  rules: () => import('./declared'),
});

/**
 * Takes the form now and the row later, when the menu entry is chosen. Without a row, undefined is
 * passed on as the data.
 */
const payFrom =
  ({ form }: TransactionForm): Run =>
  ({ record }) =>
    ModeBasedPaymentForm.callPaymentForm(record?.data, form, 'INIT', 'CROSS_PREDATA');
// REMOTEFT passes a copy, so the row in the list stays as it is. With an empty OD_PORTAL_ACC_NO
// and the ID 42, the form gets 42 as the number; without a record, the data starts as an empty
// object.
rowMenu({
  CNTX_TELTRF_TRANSFER: payFrom(telegraphic),
  CNTX_SEPA_TRANSFER: payFrom(sepa),
  CNTX_CROSS_TRANSFER: payFrom(crossPayment),
  // Lists of accounts at other banks may only have the account's ID.
  REMOTEFT: ({ record: { data } = { data: {} } }) =>
    payFrom(remote)({ record: { data: { ...data, OD_PORTAL_ACC_NO: data.OD_PORTAL_ACC_NO || data.OD_PORTAL_ACC_ID } } }),
  CNTX_INIT_TELTRF_FT: payBeneficiary(telegraphic.form),
  CNTX_INIT_ABROAD_FT: payBeneficiary(crossBorder.form),
});
