// The payment forms: how each opens, what it is for, and where its rules are.
import { VFLR } from '../../framework/core/registries';
import { fillFrom } from '../shell/account-row';
import { rowMenu } from '../shell/open';
import { transactionForm } from '../shell/transactions';
import type { Codes } from '../shell/ask';

/**
 * Most forms here share the page PMNT_TRNFR; those with another name it as the third argument.
 */
const codes = (subProduct: string, functionCode: string, page = 'PMNT_TRNFR'): Codes => ({
  product: 'PAYMNT',
  subProduct,
  function: functionCode,
  page,
});
/** The user types the amount that leaves, until they choose the other one. */
const set = { DEB_AMT_RADIO: 'DEBAMT' };

export const ownAccount = transactionForm({
  form: 'FORM_PAYMNT_CRIFT',
  container: 'CONTAINER_CRIFT',
  codes: codes('BKSIFT', 'CRIFT'),
  set,
  // Loads the rules only when they are called for. Nothing is called on the loaded module, so it
  // has to define its form while loading, which happens once.
  rules: () => import('./domestic/own-account'),
});

/**
 * Two kinds of the form below use this module and differ only in the argument they pass.
 */
const toOtherBanks = () => import('./domestic/to-other-banks');
/**
 * One form id with three sets of rules, chosen by the key in `kinds`. Unlike forms with `rules`,
 * these call a function of the loaded module, because loading alone wouldn't say which kind to
 * define.
 */
export const domestic = transactionForm({
  form: 'FORM_PAYMNT_CRRNTS',
  container: 'FT_DOM_SBMT',
  codes: codes('BKSRNT', 'CRRNTS'),
  set,
  sets: ['IMPL_PAYMNT_CRRNTS'],
  kinds: {
    'domestic.js': async () => (await toOtherBanks()).findBankByCountry({ plain: true }),
    'domestic-any-text.js': async () => (await toOtherBanks()).findBankByCountry({}),
    'domestic-clearing.js': async () => (await import('./domestic/through-clearing')).chooseClearing(),
  },
});

export const ukDomestic = transactionForm({
  form: 'FORM_PAYMNT_CUKRNT',
  container: 'CONTAINER_CUKRNT',
  codes: codes('UKSRNT', 'CUKRNT'),
  set,
  rules: () => import('./domestic/by-sort-code'),
});
/**
 * The form's id and its function code are spelled differently here: MESRNT and CMERNT. Neither can
 * be worked out from the other.
 */
export const byBic = transactionForm({
  form: 'FORM_PAYMNT_MESRNT',
  container: 'CONTAINER_MESRNT',
  codes: codes('MESRNT', 'CMERNT'),
  set,
  rules: () => import('./domestic/by-bic'),
});
export const withinIndia = transactionForm({
  form: 'FORM_PAYMNT_NEFTRTGS',
  container: 'CONTAINER_NEFTRTGS',
  codes: codes('INDPAY', 'INDTXN'),
  set,
  rules: () => import('./domestic/by-ifsc'),
});

// The next two forms have the same function code. Transactions that don't name their form were made with the second.
export const toCustomer = transactionForm({
  form: 'FORM_INTRABANK_FT',
  container: 'CONTAINER_CRIBT',
  codes: codes('BKSIBT', 'CRIBT'),
  set,
  rules: () => import('./domestic/to-customer'),
});
const inBankRules = () => import('./domestic/in-bank');
/**
 * Shares its container as well as its codes with `toCustomer`, so only the form's id tells the two
 * apart.
 */
export const inBank = transactionForm({
  form: 'FORM_PAYMNT_CRIBT_T',
  container: 'CONTAINER_CRIBT',
  codes: codes('BKSIBT', 'CRIBT'),
  set,
  sets: ['IMPL_PAYMNT_CRIBT'],
  kinds: {
    'in-bank.js': async () => (await inBankRules()).checkAtBank(),
    'in-bank-one-amount.js': async () => (await inBankRules()).typeOneAmount(),
  },
});

const onlineBulk = () => import('./online-bulk');
// Both ids lead to the same module, which is evaluated once even if both are asked for.
VFLR.registerFiles({ ONLINE_BULK_PAYMENT_FORM: onlineBulk, ONLINE_BULK_PRECONFIRM: onlineBulk });

// Registered by id alone: there is no constant for this form with a container, codes or values to
// open it with.
VFLR.registerFiles({ FORM_PAYMNT_CRIBT: () => import('./domestic/in-bank-short') });

/**
 * This has to stay a dynamic import. The module reads `wireAbroad.codes` as soon as it loads, so
 * `wireAbroad` below must exist by then; an import at the top of the file would run it too early.
 */
const wires = () => import('./domestic/wire');
export const wireAtHome = transactionForm({
  form: 'FORM_PAYMNT_WIRE_DOMES',
  container: 'CONTAINER_WIRE_DOMES',
  codes: codes('WISIBT', 'WRIBT'),
  set,
  rules: async () => (await wires()).wireWithinCountry(),
});
export const wireAbroad = transactionForm({
  form: 'FORM_PAYMNT_WIRE_INTER',
  container: 'CONTAINER_WIRE_INTER',
  codes: codes('WISIFT', 'WRIFT'),
  set,
  rules: async () => (await wires()).wireToOtherCountry(),
});

// The next two share a form. By its name the second is found, by their codes either.
const several = { form: 'FORM_TXN_ACH', rules: () => import('./domestic/several') };
/**
 * Has its own `set` in place of the common one, so DEB_AMT_RADIO isn't preset. PAYMENT_MODE
 * repeats the sub-product and is what differs between the two forms' values.
 */
export const severalAbroad = transactionForm({
  ...several,
  container: 'CONTAINER_ACHIFT',
  codes: codes('ACHIFT', 'ACIFT', 'DOM_ACH'),
  set: { PAYMENT_MODE: 'ACHIFT' },
});
export const severalAtHome = transactionForm({
  ...several,
  container: 'CONTAINER_ACHIBT',
  codes: codes('ACHIBT', 'ACIBT', 'DOM_ACH'),
  set: { PAYMENT_MODE: 'ACHIBT' },
});
/**
 * Says which fields of the form take the details of the paying account; number, name, bank and
 * branch name two fields each. `severalFrom` is built from it, so a change here also changes what
 * the row menus fill in.
 */
export const payerOfSeveral = {
  shown: 'DEBIT_ACC_NO',
  number: ['INPUT_DEBIT_ACC_NO', 'CHARGE_ACC_NUMBER'],
  name: ['INPUT_DEBIT_ACC_NAME', 'ACC_NAME'],
  type: 'ACC_TYPE',
  currency: 'INPUT_DEBIT_CURRENCY',
  bank: ['INPUT_DEBIT_BANK', 'BANK_NAME'],
  branch: ['INPUT_DEBIT_BRANCH', 'BRANCH_NAME'],
};
/** On an account's row: this account pays. */
const severalFrom = fillFrom(payerOfSeveral, 1);
// Each entry is the whole form plus `fill`, so the same account row can start either payment.
rowMenu({ CNTX_ACH_HOME: { ...severalAtHome, fill: severalFrom }, CNTX_ACH_ABROAD: { ...severalAbroad, fill: severalFrom } });

/**
 * Has no `set`, so it opens without a choice between two amounts.
 */
export const directDebit = transactionForm({
  form: 'FORM_PAYMNT_CRSEPD',
  container: 'CONTAINER_CRSEPD',
  codes: codes('SEPADD', 'CRSEPD', 'PMNT_INIT'),
  rules: () => import('./domestic/direct-debit'),
});

export const branchPayment = transactionForm({
  form: 'FORM_BRANCH_PAY',
  container: 'CONTAINER_BRANCH_PAY',
  codes: codes('BRNCHPAY', 'BRTXN', 'BRNCH_TR'),
  rules: () => import('./branch-payment'),
});
// Instead of filling fields, this hands the whole row to the form as `record`, together with the
// mode.
rowMenu({ CONTEXT_BRANCH_PAYMENT: { ...branchPayment, extra: (record) => ({ mode: 'Acc_edit', record }) } });
