/*
 * Lists the accounts of the user's company and answers requests for the balances of one of them.
 * `ownAccounts` is the common way in: other modules look accounts up through it as well, so a
 * number that belongs to another company isn't found. The list and the single reply both take
 * their amounts from `accountRow`, which keeps their figures alike.
 */
import { currencyFrom, list, withOverview, workspace, type Column } from '../build';
import { accountRow, type Account } from '../data/accounts';
import { amountText } from '../money';
import type { Answer, Call, Share } from '../share';

/** The accounts of the user's company. */
export const ownAccounts = ({ ledger, user }: Pick<Call, 'ledger' | 'user'>): Account[] =>
  ledger.accounts.filter(({ gcif }) => gcif === user.gcif);

/**
 * `currencyFrom` returns settings, so it is spread in beside a column's priority or place. The
 * amounts here read their currency from OD_CCY_CODE in the same row.
 */
const columns: Column[] = [
  ['OD_ACC_NAME', ['Account', 'الحساب'], 'string', { FLD_PRIORITY: '1' }],
  ['CURR_AVAIL_BAL_AMT', ['Available', 'الرصيد المتاح'], 'amount', { ...currencyFrom('OD_CCY_CODE'), FLD_PRIORITY: '2' }],
  ['OD_ACC_NO', ['Number', 'الرقم'], 'string', { FLD_PRIORITY: '3' }],
  ['OD_ACC_TYPE_2', ['Type', 'النوع'], 'string', { FLD_PRIORITY: '4' }],
  ['ALIAS_NAME', ['Your name for it', 'الاسم الذي اخترته'], 'string', { place: 'details' }],
  ['LEDGER_BAL_AMT', ['Balance', 'الرصيد'], 'amount', { place: 'details', ...currencyFrom('OD_CCY_CODE') }],
  ['OVERDRAFT_LIMIT', ['Overdraft', 'السحب على المكشوف'], 'amount', { place: 'details', ...currencyFrom('OD_CCY_CODE') }],
  ['BRANCH_NAME', ['Branch', 'الفرع'], 'string', { place: 'details' }],
  ['COD_BIC', ['BIC', 'رمز السويفت'], 'string', { place: 'details' }],
];

/** One account's balances, as the ledger has them at this moment: for a row of the list, and for the account's own page. */
export const balance: Answer = (call) => {
  // The search runs within the company's accounts only, and the number has to match exactly.
  const account = ownAccounts(call).find(({ number }) => number === call.params.ACCOUNT_NUMBER);
  // The outer success stays 'true' here; the failure is told by STATUS inside BAL_LIST, so a
  // caller has to look there.
  if (!account) return { success: 'true', BAL_LIST: [{ STATUS: 'FAILURE', ERR_MESSAGE: 'This account is not known.' }] };
  const { CURR_AVAIL_BAL_AMT, LEDGER_BAL_AMT, OVERDRAFT_LIMIT } = accountRow(account);
  // The same balances go out under two sets of names. The two zero amounts are formatted in the
  // account's currency, like the others.
  return {
    success: 'true',
    BAL_LIST: [{ STATUS: 'SUCCESS', CURR_AVAIL_BAL_AMT, LEDGER_BAL_AMT, OVERDRAFT_LIMIT }],
    BalanceList: [
      {
        CURRBAL: LEDGER_BAL_AMT,
        CREDITBAL: OVERDRAFT_LIMIT,
        RESERVBAL: amountText(0, account.currency),
        FLOATAMT: amountText(0, account.currency),
        AVAILBAL: CURR_AVAIL_BAL_AMT,
      },
    ],
  };
};

export const balances: Share[] = [
  list({
    widget: 'WGT_LIQPOS_SEC',
    title: ['Balances', 'الأرصدة'],
    view: 'ACCT_LIST_VIEW',
    codes: ['CORESVS', 'CASASVS', 'VSBLTY'],
    columns,
    // `map` also passes the index, so a second parameter added to `accountRow` would receive it
    // here.
    rows: (call) => ownAccounts(call).map(accountRow),
    menu: {
      CNTX_OWN_TRANSFER: { label: ['Transfer between accounts', 'تحويل بين الحسابات'], needs: 'SAVE_TXN' },
      CONTEXT_REFRESH_BALANCE: ['Refresh balance', 'تحديث الرصيد'],
    },
    more: { FLD_RECORDS_PER_PAGE: '25' },
  }),
  { replies: { 'GET_DETAILS CORESVS': balance } },
];

/**
 * Kept apart because `accountsWorkspace` builds on it: `withOverview` takes these tabs and adds
 * the overview's layout.
 */
const phoneWorkspace = workspace(
  'ACCOUNTS',
  ['Accounts', 'الحسابات'],
  [
    [['Balances', 'الأرصدة'], 'WGT_LIQPOS_SEC'],
    [['Transactions', 'الحركات'], 'WGT_STMT_DETAIL'],
  ],
);

/**
 * WGT_GALLERY_TABS stands under `left` and under `containers`, so a new name has to go in both.
 */
export const accountsWorkspace: Share = withOverview(phoneWorkspace, {
  title: ['Overview', 'نظرة عامة'],
  left: ['WGT_LIQPOS_SEC', 'WGT_GALLERY_TABS'],
  right: ['WGT_TRANS_PENDING', 'WGT_STMT_DETAIL'],
  closed: ['WGT_ACTSUM_SAVEDRAFT'],
  containers: ['WGT_GALLERY_TABS'],
});
