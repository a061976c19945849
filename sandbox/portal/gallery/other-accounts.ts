/*
 * Offers lists of Islamic, virtual and card products, with detail pages for two kinds of account.
 * The account rows are the user's own accounts under another SUB_PRODUCT, while deposits, loans
 * and cards come from row functions that read the ledger. The workspace groups the widgets by id,
 * and the last entry adds the statement functions and answers VAGET_DETAILS with the same balance
 * function that is imported from the accounts.
 */
import { accountPage } from '../accounts/detail';
import { balance } from '../accounts/balances';
import { ownAccounts } from '../accounts/balances';
import { currencyFrom, list, workspace, type Codes } from '../build';
import { accountRow } from '../data/accounts';
import { cardRows, loanRows } from '../data/holdings';
import { depositRows } from '../investments/deposits';
import type { Rows, Share } from '../share';
import { accountColumns as columns } from './accounts';

/**
 * accountPage takes all four codes, the lists just the first three. CASAISS stands here, in the
 * rows and in ISLAMIC_STATEMENT, so a change concerns all three.
 */
const islamic: Codes = ['CORESVS', 'CASAISS', 'VSBLTY', 'ACCOUNT_DETAIL_VIEW'];
/**
 * VASVS likewise occurs again as the SUB_PRODUCT of the rows and in VIRTUAL_STATEMENT.
 */
const virtual: Codes = ['CORESVS', 'VASVS', 'VASTINQ', 'VA_ACCOUNT_DETAIL_VIEW'];
/**
 * Drops the fourth code: islamic becomes CORESVS, CASAISS, VSBLTY.
 */
const codesOf = ([product, subProduct, functionCode]: Codes): [string, string, string] => [product, subProduct, functionCode];

/** The company has none of these kinds: its own accounts stand in for them. */
const accounts =
  (SUB_PRODUCT: string): Rows =>
  (call) =>
    ownAccounts(call).map((account) => ({ ...accountRow(account), SUB_PRODUCT }));

/** Accounts, deposits and loans of the kinds that only some banks have. */
export const otherAccounts: Share[] = [
  ...accountPage('FORM_ISLAM_ACCSUM_DETAIL', 'CON_ISLAM_FORM_ACCSUM_DETAIL', islamic, 'WGT_ISLM_STMT_DETAIL'),
  ...accountPage('FORM_VA_STMTRPT_DETAIL', 'CON_FORM_VA_STMTRPT_DETAIL', virtual),
  list({
    widget: 'WGT_ISLAM_ACC_SUMMARY',
    title: ['Islamic accounts', 'الحسابات الإسلامية'],
    codes: codesOf(islamic),
    columns,
    rows: accounts('CASAISS'),
    menu: { ISLMCELLCLK_ACCDETAIL: ['Details', 'التفاصيل'] },
  }),
  list({
    widget: 'WGT_ISL_DEPOSIT_SUMMARY',
    title: ['Islamic deposits', 'الودائع الإسلامية'],
    codes: ['INVST', 'DPACSVS', 'VSBLTY'],
    columns: [
      ['DEPOSIT_NAME', ['Deposit', 'الوديعة']],
      ['DEPOSIT_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('DEPOSIT_CCY')],
    ],
    // depositRows needs the whole user, where the loans and cards below are found by gcif alone.
    rows: ({ ledger, user }) => depositRows(ledger, user),
    menu: { DEPOSIT_DETAILS: ['Details', 'التفاصيل'] },
  }),
  list({
    widget: 'WGT_ISLAM_LOAN_SUMMARY',
    title: ['Islamic loans', 'التمويل الإسلامي'],
    codes: ['LOANS', 'LOANINQ', 'VSBLTY'],
    columns: [
      ['LOAN_AC_NAME', ['Loan', 'القرض']],
      ['LOAN_OS', ['Still to pay', 'المتبقي'], 'amount', currencyFrom('LOAN_CCY')],
    ],
    // Nothing but the company is passed on, so the rows are not narrowed to Islamic loans here.
    rows: ({ ledger, user }) => loanRows(ledger, user.gcif),
    menu: { LOAN_DETAILS_M: ['Details', 'التفاصيل'] },
  }),
  list({
    widget: 'WGT_GALLERY_VIRTUAL',
    title: ['Virtual accounts', 'الحسابات الافتراضية'],
    view: 'VIEW_STAT_REPORT',
    codes: codesOf(virtual),
    columns,
    rows: accounts('VASVS'),
    menu: { VA_ACCOUNT_DETAIL: ['Details', 'التفاصيل'] },
    tools: { VARPT: ['Report of all virtual accounts', 'تقرير بجميع الحسابات الافتراضية'] },
  }),
  list({
    widget: 'WGT_GALLERY_CARDS',
    title: ['Credit cards', 'بطاقات الائتمان'],
    view: 'CARD_SUMMARY_VIEW',
    codes: ['CORESVS', 'CARDSVS', 'VSBLTY'],
    columns: [
      ['CARD_NAME', ['Card', 'البطاقة']],
      ['CURR_OUTS_AMT', ['Spent', 'المصروف'], 'amount', currencyFrom('CCY')],
    ],
    // This is the one list here without a menu, so its rows lead to no details.
    rows: ({ ledger, user }) => cardRows(ledger, user.gcif),
  }),
  workspace(
    'GALLERY_ACCOUNTS',
    ['Other kinds', 'أنواع أخرى'],
    [
      [['Islamic', 'إسلامية'], 'WGT_ISLAM_ACC_SUMMARY', 'WGT_ISL_DEPOSIT_SUMMARY', 'WGT_ISLAM_LOAN_SUMMARY'],
      [['Virtual', 'افتراضية'], 'WGT_GALLERY_VIRTUAL'],
      [['Cards', 'بطاقات'], 'WGT_GALLERY_CARDS'],
    ],
  ),
  {
    functions: {
      ISLAMIC_STATEMENT: { PRODUCT: 'CORESVS', SUBPROD: 'CASAISS', FUNCTION: 'ACCSTMT' },
      VIRTUAL_STATEMENT: { PRODUCT: 'CORESVS', SUBPROD: 'VASVS', FUNCTION: 'ACCSTMT' },
    },
    replies: { 'VAGET_DETAILS CORESVS': balance },
  },
];
