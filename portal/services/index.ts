// Requests to the bank besides payments: how each form opens, what it is for, and where its rules are.
import { rowMenu, workspaceMenu, type Opening } from '../shell/open';
import { fromAccountRow } from '../shell/account-row';
import { same, type Fill } from '../shell/fill';
import { transactionForm } from '../shell/transactions';
import { VFLR } from '../../framework/core/registries';
import type { Row } from '../shell/form';

/**
 * The forms made by transactionForm are constants that their rule files can import back, so form
 * and container names are written once, here.
 */
export const overdraft = transactionForm({
  form: 'FORM_OD_REQ',
  container: 'CONT_OD_REQ',
  exit: 'CANCEL',
  sets: ['IMPL_OD_REQ'],
  codes: { product: 'CORESVS', subProduct: 'ODREQ', function: 'ODINIT', page: 'OD_REQ' },
  // The import stands inside a function, so the rules are loaded when that function is called, not
  // together with this list.
  rules: () => import('./overdraft'),
});
export const loanRequest = transactionForm({
  form: 'FORM_LOAN_REQ',
  container: 'CONT_LOAN_REQ',
  exit: 'CANCEL',
  sets: ['IMPL_LOAN_REQ'],
  codes: { product: 'CORESVS', subProduct: 'LOANREQ', function: 'LNINIT', page: 'LOAN_REQ' },
  rules: () => import('./loan-request'),
});
/** The kinds of requests about cards, with the function codes that they are listed under. */
export const cardFunctions: Record<string, string> = { AOCLMT: 'LMTINIT', AOCCARD: 'REQINIT', AOCSCR: 'CRDINIT' };
/**
 * One form, container and set of rules serve every kind of card request; the codes alone differ.
 * The loop below drops the results, so it calls this for its effect. For AOCSCR both codes are
 * CRDINIT, so that pair is passed twice there and once more for `cardRequest`: repeats must do no
 * harm.
 */
const aboutCard = (subProduct: string, functionCode = 'CRDINIT') =>
  transactionForm({
    form: 'FORM_CARD_REQ',
    container: 'CONT_CRD_REQ',
    exit: 'CANCEL',
    sets: ['IMPL_CARD_REQ'],
    codes: { product: 'CORESVS', subProduct, function: functionCode, page: 'CRDREQ' },
    // This can't become an import at the top: card-request.ts takes `cardRequest` apart while it
    // loads, and in such a circle the constant wouldn't have its value yet.
    rules: () => import('./card-request'),
  });
// All are sent under one function code, which the bank may keep.
for (const [kind, functionCode] of Object.entries(cardFunctions)) for (const code of [functionCode, 'CRDINIT']) aboutCard(kind, code);
export const cardRequest = aboutCard('AOCSCR');
export const loanPayment = transactionForm({
  form: 'FORM_LOAN_ALI',
  container: 'CONTAINER_LOAN_ALI',
  exit: 'CANCEL',
  sets: ['IMPL_ACCSERV_PAYMNT_FORM_FT', 'IMPL_LOAN_PAY'],
  codes: { product: 'PAYMNT', subProduct: 'LOANPYM', function: 'CRLPT', page: 'PMNT_TRNFR' },
  knownBy: 'LOAN_PYMNT_DT',
  rules: () => import('./loan-payment'),
});

/** Field of the payment <- field of the loan's row. */
export const anyLoan: Fill = {
  ...same('DUE_DATE', 'MATURITY_DATE'),
  BENE_ACC_NO: 'LOAN_OD_ACC_NO',
  BENE_ACC_NAME: 'LOAN_AC_NAME',
  LOAN_AMOUNT: 'LOAN_APPROVED_LIMIT',
  LOAN_OUTSTAND_AMT: 'LOAN_OS',
  DUE_AMOUNT: 'res_Nxt_Pmt_Amount',
  INPUT_CREDIT_AMOUNT: 'res_Nxt_Pmt_Amount',
  LOAN_PORTAL_ACC_ID: 'OD_PORTAL_ACC_ID',
  BENE_COUNTRY: 'COUNTRY',
  BENE_CURRENCY: 'LOAN_CCY',
  PAYMENT_CURRENCY: 'LOAN_CCY',
  INPUT_CREDIT_CCY: 'LOAN_CCY',
};
/**
 * It shares its codes with `loanPayment`, which therefore has to be declared first.
 */
export const anyLoanPayment = transactionForm({
  form: 'FORM_LOAN_PAYMENT',
  container: 'CONTAINER_LOAN_AN',
  exit: 'CANCEL',
  sets: ['IMPL_ACCSERV_PAYMNT_FORM_FT', 'IMPL_LOAN_PAY'],
  codes: loanPayment.codes,
  // The same module defines the rules of both loan forms, so whichever is asked for first loads
  // them for the other.
  rules: () => import('./loan-payment'),
});
// `anyLoan` puts the row's next payment into two fields: 4000.00 becomes both DUE_AMOUNT and the
// first INPUT_CREDIT_AMOUNT.
rowMenu({ INITIATE_PAYMENT: { ...anyLoanPayment, fill: anyLoan, set: { MODE: 'INIT' }, extra: { MODE: 'INIT' } } });

/** The name of an account is no transaction, and needs no approval. */
const alias: Opening = { form: 'FORM_ACC_ALIAS', container: 'ACCOUNT_ALIAS_FORM_CONTAINER', sets: ['IMPL_ACC_ALIAS'], exit: 'CANCEL' };
/**
 * For rows of the list of names. ALIAS_NAME is used twice, as the name that stands and as the one
 * to be edited. The reference is in REFERENCE_NO here, but in ALIAS_REF_NO in an account's row;
 * `remove` in alias.ts needs it in OD_REF_NO.
 */
const listedAlias = {
  ...same('INPUT_DEBIT_CURRENCY', 'INPUT_DEBIT_ACC_NAME', 'INPUT_DEBIT_ACC_TYPE', 'BRANCH', 'ALIAS_NAME'),
  INPUT_DEBIT_ACC_NO: 'OD_ALIAS_ACC_NO',
  INPUT_PORTAL_ACC_NO: 'OD_PORTAL_ACC_ID',
  INPUT_ALIAS_NAME: 'ALIAS_NAME',
  OD_REF_NO: 'REFERENCE_NO',
};
// These forms don't go through transactionForm, so their loaders are registered by hand. A key has
// to equal the formId that the loaded file defines, as FORM_ACC_ALIAS does in alias.ts.
VFLR.registerFiles({
  FORM_ACC_ALIAS: () => import('./alias'),
  WATCHBANKING_FORM: () => import('./watch'),
  FORM_ACCSERV_MULISAT: () => import('./statements'),
});

const statements: Opening = {
  form: 'FORM_ACCSERV_MULISAT',
  container: 'CONTAIN_MULTISAT_SUB',
  sets: ['IMPL_MULTI_ACC_STMT'],
  exit: 'CANCEL',
};

// Each entry spreads its opening first, so that what follows wins: CONTEXT_DELETE replaces the
// container of `alias` with the one that has the DELETE button.
rowMenu({
  CONTEXT_ACCOUNT_ALIAS: {
    ...alias,
    // 'MODIFY' is the word that `isFixed` in alias.ts compares with. An account without a name
    // gets 'Empty' instead.
    extra: ({ ALIAS_NAME }) => (ALIAS_NAME ? 'MODIFY' : 'Empty'),
    fill: {
      ...fromAccountRow({
        shown: 'INPUT_DEBIT_ACC_NO',
        number: 'INPUT_PORTAL_ACC_NO',
        name: 'INPUT_DEBIT_ACC_NAME',
        currency: 'INPUT_DEBIT_CURRENCY',
        type: 'INPUT_DEBIT_ACC_TYPE',
        alias: ['ALIAS_NAME', 'INPUT_ALIAS_NAME'],
        available: 'INPUT_AVAILABLE_BAL',
        bank: 'BANK',
        branch: 'BRANCH',
        country: 'TXT_NAMCOUNTRY',
      }),
      OD_REF_NO: 'ALIAS_REF_NO',
    },
  },
  CONTEXT_EDIT: { ...alias, extra: 'MODIFY', fill: listedAlias },
  CONTEXT_DELETE: { ...alias, container: 'ACC_ALIAS_DEL_FORM_CONTAINER', mode: 'view', fill: listedAlias },
  /** The account of the pressed row is the first for which statements are ordered. */
  MULTI_ACC_STAT_DOWN: { ...statements, set: { exdata: 'GridView' }, extra: (row): Row[] => [row] },
  CONTEXT_CARD_REQUEST: { ...cardRequest, extra: (row) => ({ card: row.OD_PORTAL_ACC_ID }) },
});
// No row is pressed here, so nothing is filled in. CARD_REQ passes no card either, and
// card-request.ts then chooses none beforehand.
workspaceMenu({
  ACC_ALIAS_MENU_INIT: { ...alias, extra: 'Empty' },
  MULTI_ACC_STAT_DOWN: statements,
  LOAN_REQ: loanRequest,
  CARD_REQ: cardRequest,
});
