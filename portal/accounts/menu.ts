// The menus of accounts in lists.
import { VMHR } from '../../framework/core/registries';
import { text } from '../shell/ask';
import { rowMenu, workspaceMenu, type Opening, type Run } from '../shell/open';
import { refreshBalance } from './balance';
import { same } from '../shell/fill';
import type { MenuEntry } from '../../framework/binding';
import type { Row } from '../shell/form';

/** The menu entries of an account, in this order. Products register them; the portal's text for each has the same key. */
const services = [
  'CONTEXT_DRAFT',
  'CONTEXT_BRANCH_PAYMENT',
  'CONTEXT_STOP_CHEQUE_BOOK',
  'CONTEXT_REQUEST_CHEQUE_BOOK',
  'CONTEXT_SWEEP',
  'CONTEXT_LOAN_PAYMENT',
];
/** The same entries for lists for which the server sends no menu. */
export const servicesFor = (data: Row): MenuEntry[] =>
  services
    .filter((menuId) => VMHR.has(menuId))
    .map((menuId) => ({ label: text(menuId), run: () => void VMHR.executeHandler(menuId, { menuId, record: { data, json: data } }) }));

const account = same(
  'OD_ACC_NO',
  'OD_CCY_CODE',
  'OD_ACC_NAME',
  'OD_ACC_TYPE_2',
  'ALIAS_NAME',
  'BANKNAME',
  'BANK_CODE',
  'BRANCH_NAME',
  'COD_BIC',
  'OD_IBAN_ACC_NO',
  'CLEARING_CODE',
);
/** The row as the account's form needs it. Lists that include accounts at other banks say so: menus call the list's view `wsId`. */
const knownAs = (row: Row, { wsId, viewId = wsId }: Row): Row => ({
  ...row,
  OD_PORTAL_ACC_NO: row.OD_PORTAL_ACC_NO || row.OD_PORTAL_ACC_ID,
  ...(viewId === 'ACC_AGGR_LIST_VIEW' && { ACC_AGGR_FLAG: 'Y' }),
});

export const accountDetails: Opening = {
  form: 'FORM_ACCSUM_DETAIL',
  container: 'CON_FORM_ACCSUM_DETAIL',
  sets: ['IMPL_ACCOUNT_DETAIL'],
  exit: 'CLOSE',
  fill: { ...account, COUNTRY: 'TXT_NAMCOUNTRY' },
  extra: (row, call) => ({ ...knownAs(row, call), mode: 'DETAIL_BTN' }),
};
export const islamicAccount: Opening = {
  ...accountDetails,
  form: 'FORM_ISLAM_ACCSUM_DETAIL',
  container: 'CON_ISLAM_FORM_ACCSUM_DETAIL',
  sets: ['IMPL_ISLAM_ACC_DETAIL'],
  extra: knownAs,
};

/** A virtual account only exists in the bank's books. It shows who has paid in. */
export const virtualAccount: Opening = {
  ...accountDetails,
  form: 'FORM_VA_STMTRPT_DETAIL',
  container: 'CON_FORM_VA_STMTRPT_DETAIL',
  extra: knownAs,
};

/** An account at another bank, with what that bank has passed on. */
export const externalDetails: Opening = {
  form: 'FORM_EXTERNALCASA_DETAIL',
  container: 'CONTAINER_EXTERNAL_ACCSUM',
  sets: ['IMPL_EXT_ACC_DETAIL'],
  mode: 'view',
  exit: 'CLOSE',
  extra: knownAs,
  fill: {
    ...same(
      'EXT_ACC_NUMBER',
      'EXT_CURRENCY',
      'EXT_ACC_NAME',
      'EXT_BANK_NAME',
      'EXT_BANK_CODE',
      'EXT_ACC_TYPE',
      'EXT_IBAN_NUMBER',
      'EXT_BRANCH_NAME',
      'CURRENT_BALANCE',
      'CREDIT_LINE',
      'RESERVED_BALANCE',
      'FLOAT_AMOUNT',
      'OD_PORTAL_ACC_ID',
    ),
    EXT_BIC_CODE: 'EXT_BIC',
    EXT_AVAILABLE_BAL: 'EXT_AVAILABLE_BALANCE_AMT',
    LEDGER_BALANCE: 'CURRENT_BALANCE',
    EXT_PREV_DAY_BAL: 'PREV_DAY_BAL_AMT',
    EXT_COUNTRY: 'TXT_NAMCOUNTRY',
  },
};

export const cardDetails: Opening = {
  form: 'FORM_CARDSVS_DETAIL',
  container: 'CON_FORM_CARDSUM_DETAIL',
  sets: ['IMPL_CARD_SUMM_DETAIL'],
  exit: 'CLOSE',
  extra: (row) => row,
  fill: {
    CRD_NO: 'CARD_NO',
    CRD_TYPE: 'CARD_TYPE',
    CATEGORY: 'CARD_CATEGORY',
    CARD_HOLDER_NAME: 'EMB_NAME',
    TOT_CR_LMT: 'CR_LIMIT',
    CRCY: 'CCY',
    CARD_STATUS: 'STATUS',
    EXP_DT: 'CARD_EXP_DATE',
    AVL_CR_LMT: 'AVL_LIMIT',
    PYMNT_DUE_AMT: 'LAST_BILLED_AMOUNT',
    CURR_OUT_AMT: 'CURR_OUTS_AMT',
    NXT_STMT_DT: 'CARD_POST_DT',
    LAST_STMT_DT: 'CARD_STAT_DT',
    PYMNT_DUE_DT: 'POST_DT',
    PORTAL_ACC_ID: 'OD_PORTAL_ACC_ID',
    COUNTRY: 'COUNTRY',
    CRD_NO_DET: ({ CARD_NO, CCY, CARD_TYPE, EMB_NAME }) => [CARD_NO, CCY, CARD_TYPE, ...(EMB_NAME ? [EMB_NAME] : [])].join(' - '),
  },
};

/** Groups of accounts don't depend on a row: the same window opens from every row. */
const groups: Run = async () => (await import('./groups')).getaccGrpDeatils();
workspaceMenu({ ACCOUNT_GROUPS: groups });

rowMenu({
  ACCOUNT_GROUPS: groups,
  ACCOUNT_BOOK: async ({ record: { data } }) =>
    (await import('./detail-view')).openAccount({ accountId: data.OD_PORTAL_ACC_NO, branchId: data.BRANCH_ID }),
  EXTERNAL_ACCSUMMARY_MENU: externalDetails,
  CONTEXT_REFRESH_BALANCE: ({ record }) => refreshBalance(record.data, record.that),
  CELLCLK_ACCDETAIL: accountDetails,
  ISLMCELLCLK_ACCDETAIL: islamicAccount,
  VA_ACCOUNT_DETAIL: virtualAccount,
});
