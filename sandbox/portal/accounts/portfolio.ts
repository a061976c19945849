/*
 * Works out a company's holdings section by section and shows them as a dashboard, as lists and as
 * two pie charts. The section functions are the one source for all of these: the lists show their
 * rows, while the dashboard and the charts add up the EQV_AMT of the same rows. The figures
 * therefore agree as long as every section values its rows in the currency that wantedIn gives for
 * the call. Nothing is kept between calls, so each answer reads the ledger afresh.
 */
import { currencyFrom, list, withOverview, workspace, type Column } from '../build';
import { accountRow, current, type Account } from '../data/accounts';
import { cardRows, equivalent, externalRows, loanRows, wantedIn } from '../data/holdings';
import { depositRows } from '../investments/deposits';
import { holdingRows } from '../investments/funds';
import { amountText, unitsOf } from '../money';
import type { Answer, Call, Rows, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair, type Words } from '../words';
import { ownAccounts } from './balances';

/**
 * The choices offered in any case. A wanted currency that isn't among them is added in totals.
 */
const currencies = ['EUR', 'USD', 'GBP', 'AED'];

/**
 * Splits the accounts in two by comparing two booleans: true keeps the current ones, false keeps
 * those of every other type. So each account lands in exactly one of CA and SA, and a new type
 * would show up among the savings accounts. The fields of equivalent are spread last and win over
 * fields of the same name in the account's row.
 */
const accountsOf = (call: Call, isCurrent: boolean): Fields[] =>
  ownAccounts(call)
    .filter(({ type }: Account) => (type === current) === isCurrent)
    .map((account) => ({ ...accountRow(account), ...equivalent(account.balance, account.currency, wantedIn(call)) }));

/**
 * Each section is a function of the call, not a list, because the rows depend on the user and on
 * the wanted currency. Whatever is added here needs an EQV_AMT in each row, as sumOf reads it, and
 * gets a total of its own in totals without further work.
 */
const sections: Record<'CA' | 'SA' | 'EXT' | 'DEP' | 'FUND' | 'LOAN' | 'CRD', Rows> = {
  CA: (call) => accountsOf(call, true),
  SA: (call) => accountsOf(call, false),
  EXT: (call) => externalRows(call.ledger, call.user.gcif, wantedIn(call)),
  DEP: (call) => depositRows(call.ledger, call.user, wantedIn(call)),
  FUND: (call) => holdingRows(call.ledger, call.user.gcif, wantedIn(call)),
  LOAN: (call) => loanRows(call.ledger, call.user.gcif, wantedIn(call)),
  CRD: (call) => cardRows(call.ledger, call.user.gcif, wantedIn(call)),
};
/**
 * Taken from the keys above, so a misspelt section name in a sum or a chart fails to compile.
 */
type Section = keyof typeof sections;

/**
 * Adds up the worth of one or more sections. The amounts are texts, so each goes through unitsOf
 * before it is added, and callers turn the sum back with amountText in the same currency. A
 * section without rows adds 0, and a section named twice would count twice.
 */
const sumOf = (call: Call, ...names: Section[]): number =>
  names.flatMap((name) => sections[name](call)).reduce((sum, { EQV_AMT }) => sum + unitsOf(String(EQV_AMT), wantedIn(call)), 0);

/**
 * Gives a single row that holds all the figures of the dashboard. The cash position covers CA, SA
 * and EXT only: with 100 in current accounts, 50 in savings, 25 at other banks and 500 in deposits
 * it is 175, and the deposits appear just in their own total.
 */
const totals: Rows = (call) => {
  const text = (...names: Section[]) => amountText(sumOf(call, ...names), wantedIn(call));
  // Makes one field for each key of sections, such as TOTAL_BALANCE_CA. The cast is needed because
  // Object.keys gives plain strings.
  const balances = Object.fromEntries((Object.keys(sections) as Section[]).map((name) => [`TOTAL_BALANCE_${name}`, text(name)]));
  // The Set below drops a repeated code: with USD wanted the list keeps its four currencies, with
  // JPY wanted it gets JPY as a fifth at the end.
  const BASE_CCY = wantedIn(call);
  return [
    {
      ACC_BALANCE_LIST: [{ BASE_CCY, CASH_POSITION_AMOUNT: text('CA', 'SA', 'EXT'), ...balances }],
      CCY_LIST: [...new Set([...currencies, BASE_CCY])],
    },
  ];
};

/**
 * In the lists below the priority follows the place of a column: the name has 1, the main amount
 * 2, a number, bank or date 3, and this one 4.
 */
const worth: Column = ['EQV_AMT', ['Worth', 'ما يعادل'], 'eqamt', { FLD_PRIORITY: '4' }];
/**
 * The last parameter is the name of the field that holds the row's currency, such as OD_CCY_CODE,
 * and not a currency code. So rows in different currencies can stand in one list, unlike in the
 * worth column, where all share one.
 */
const amount = (id: string, label: Pair, currency: string): Column => [
  id,
  label,
  'amount',
  { ...currencyFrom(currency), FLD_PRIORITY: '2' },
];
const name = (id: string, label: Pair): Column => [id, label, 'string', { FLD_PRIORITY: '1' }];
const number = (id: string): Column => [id, ['Number', 'الرقم'], 'string', { FLD_PRIORITY: '3' }];

const accountColumns = [
  name('OD_ACC_NAME', ['Account', 'الحساب']),
  amount('LEDGER_BAL_AMT', ['Balance', 'الرصيد'], 'OD_CCY_CODE'),
  number('OD_ACC_NO'),
  worth,
];
/**
 * A plain pair is just a label. An entry that starts a transaction is an object instead, which
 * also names in needs the action it depends on.
 */
const menu = {
  CELLCLK_ACCDETAIL: ['Details', 'التفاصيل'],
  CNTX_OWN_TRANSFER: { label: ['Transfer between accounts', 'تحويل بين الحسابات'], needs: 'SAVE_TXN' },
} as const;
/**
 * Shared by the section lists that show a worth, so a change here reaches all six of them. The
 * braces in the path are part of the text: nothing here fills them in.
 */
const more = {
  FLD_RECORDS_PER_PAGE: '25',
  FLD_VIEW_TYPE: 'TEMPLATE',
  TEMPLATE_ID: 'HOLDINGS',
  TEMPLATE_CONFIG: 'telvori/UITemplates/{FRAMEWORK}/holdingRows.vqtpl',
};

/** A loan among accounts: the names of its columns are theirs. */
const asAccount = ({ LOAN_OD_ACC_NO, LOAN_AC_NAME, LOAN_CCY, OD_PORTAL_ACC_ID, LOAN_OS, DUE_AMOUNT, DUE_DATE }: Fields): Fields => ({
  OD_ACC_NO: LOAN_OD_ACC_NO,
  OD_PORTAL_ACC_NO: OD_PORTAL_ACC_ID,
  OD_PORTAL_ACC_ID,
  OD_ACC_NAME: LOAN_AC_NAME,
  OD_CCY_CODE: LOAN_CCY,
  LOAN_OS,
  DUE_AMOUNT,
  DUE_DATE,
});

/**
 * Each list gets the section function itself, so its rows are worked out when they are asked for.
 * The column ids must be field names of that section's rows, which is why the lists differ in
 * them. FUND has no list here, although it counts in the totals and in a chart.
 */
const sectionLists: Share[] = [
  list({
    widget: 'WGT_LIQPOS_SEC_CA',
    title: ['Current accounts', 'الحسابات الجارية'],
    codes: ['CORESVS', 'CASASVS', 'VSBLTY'],
    columns: accountColumns,
    rows: sections.CA,
    menu,
    more,
  }),
  list({
    widget: 'WGT_LIQPOS_SEC_SA',
    title: ['Savings accounts', 'حسابات التوفير'],
    codes: ['CORESVS', 'CASASVS', 'VSBLTY'],
    columns: accountColumns,
    rows: sections.SA,
    menu,
    more,
  }),
  list({
    widget: 'WGT_EXTERNAL_ACC_SUMMARY_D',
    title: ['At other banks', 'لدى بنوك أخرى'],
    view: 'VIEW_EXTERNAL_ACCSUMMARY_D',
    codes: ['CORESVS', 'EXACCSUM', 'VSBLTY'],
    rows: sections.EXT,
    more,
    menu: {
      EXTERNAL_ACCSUMMARY_MENU: ['Details', 'التفاصيل'],
      REMOTEFT: { label: ['Transfer from there', 'تحويل من هناك'], needs: 'SAVE_TXN' },
    },
    columns: [
      name('EXT_ACC_NAME', ['Account', 'الحساب']),
      amount('EXT_AVAILABLE_BALANCE_AMT', ['Available', 'المتاح'], 'EXT_CURRENCY'),
      ['EXT_BANK_NAME', ['Bank', 'البنك'], 'string', { FLD_PRIORITY: '3' }],
      worth,
    ],
  }),
  list({
    widget: 'WGT_DEPOSIT_SUMMARY_D',
    title: ['Deposits', 'الودائع'],
    view: 'DEPOSIT_SUMMARY_VIEW_D',
    codes: ['INVST', 'DPACSVS', 'VSBLTY'],
    rows: sections.DEP,
    more,
    menu: { DEPOSIT_DETAILS: ['Details', 'التفاصيل'], DEPOSIT_REDEEM: { label: ['Redeem', 'كسر الوديعة'], needs: 'SAVE_TXN' } },
    columns: [
      name('DEPOSIT_NAME', ['Deposit', 'الوديعة']),
      amount('DEPOSIT_AMOUNT', ['Amount', 'المبلغ'], 'DEPOSIT_CCY'),
      ['MATURITY_DATE', ['Until', 'حتى'], 'date', { FLD_PRIORITY: '3' }],
      worth,
    ],
  }),
  list({
    widget: 'WGT_LOAN_ACC_SUMMARY_D',
    title: ['Loans', 'القروض'],
    view: 'LOAN_ACC_SUMMARY_VIEW_D',
    codes: ['LOANS', 'LOANINQ', 'VSBLTY'],
    rows: sections.LOAN,
    more,
    menu: { LOAN_DETAILS: ['Details', 'التفاصيل'], INITIATE_PAYMENT: { label: ['Pay back', 'سداد'], needs: 'SAVE_TXN' } },
    columns: [
      name('LOAN_AC_NAME', ['Loan', 'القرض']),
      amount('LOAN_OS', ['Still to pay', 'المتبقي'], 'LOAN_CCY'),
      ['DUE_DATE', ['Next payment', 'الدفعة التالية'], 'date', { FLD_PRIORITY: '3' }],
      worth,
    ],
  }),
  list({
    widget: 'WGT_LOAN_PAY_SUMMARY',
    title: ['Loans to pay', 'القروض المستحقة'],
    view: 'LOAN_ACC_SUMMARY_VIEW',
    codes: ['LOANS', 'LOANINQ', 'VSBLTY'],
    // The same loans as in the list before, renamed so that columns and menu can treat them as
    // accounts. asAccount passes on no EQV_AMT, hence no worth column here.
    rows: (call) => sections.LOAN(call).map(asAccount),
    menu: { CONTEXT_LOAN_PAYMENT: { label: ['Pay a loan', 'سداد قرض'], needs: 'SAVE_TXN' } },
    columns: [
      name('OD_ACC_NAME', ['Loan', 'القرض']),
      amount('DUE_AMOUNT', ['Due', 'المستحق'], 'OD_CCY_CODE'),
      ['DUE_DATE', ['Due on', 'تاريخ الاستحقاق'], 'date', { FLD_PRIORITY: '3' }],
    ],
  }),
  list({
    widget: 'WGT_CARD_SUMMARY_D',
    title: ['Cards', 'البطاقات'],
    view: 'CARD_SUMMARY_VIEW_D',
    codes: ['CORESVS', 'CARDSVS', 'VSBLTY'],
    rows: sections.CRD,
    more,
    columns: [name('CARD_NAME', ['Card', 'البطاقة']), amount('CURR_OUTS_AMT', ['Spent', 'المصروف'], 'CCY'), number('CARD_NO'), worth],
  }),
];

/**
 * Works out the slices and their total. Both come from the same sections in the same currency, so
 * the total matches the slices: 300 and 200 give a totalSum of 500.
 */
const chartData = (call: Call, parts: readonly (readonly [Section, Words])[]): Fields => {
  const { language } = call.user;
  const ccy = wantedIn(call);
  // Labels and values are two separate arrays that belong together by position, so both must be
  // mapped from parts in the same order. The labels are resolved to the user's language here,
  // since a JSON text can hold only one of the two.
  const json = JSON.stringify({
    categories: parts.map(([, label]) => label.in(language)),
    dataset: [{ seriesname: ccy, data: parts.map(([section]) => ({ value: amountText(sumOf(call, section), ccy) })) }],
  });
  return {
    ccy,
    totalSum: amountText(sumOf(call, ...parts.map(([section]) => section)), ccy),
    CHART_FORMATTED_DATA: { CHART_TYPES: [], CHART_JSON: json },
  };
};

/**
 * A chart is a list whose figures travel apart from its rows: the rows only name the parts, and
 * chartData supplies the amounts for each call. The satisfies gives the inner function the type of
 * its call parameter.
 */
const chart = (widget: string, title: Pair, parts: readonly (readonly [Section, Words])[]): Share =>
  list({
    widget,
    title,
    kind: 'CHART',
    codes: ['CORESVS', 'CASASVS', 'VSBLTY'],
    columns: [['PART', ['Part', 'الجزء'], 'string', { FLD_X_SERIES_IND: 'Y' }]],
    // Skips the section and keeps the label, in both languages, under the id of the chart's only
    // column.
    rows: () => parts.map(([, PART]) => ({ PART })),
    additionalData: ((call) => chartData(call, parts)) satisfies Answer,
    more: { FLD_CHART_TYPE: 'PIE2D', FLD_TOOLS_LIST: 'refresh,collapse,switchChart', FLD_SWITCHING_CHARTS: 'PIE2D,BAR2D' },
  });

/**
 * Arranges the widgets by the ids under which they are declared in this module, so renaming a
 * widget means renaming it here and in the overview below, too. It has a name of its own because
 * withOverview takes it and adds a two-column page to it.
 */
const phoneWorkspace = workspace(
  'PORTFOLIO',
  ['Portfolio', 'المحفظة'],
  [
    [['All at a glance', 'نظرة شاملة'], 'WGT_PORTFOLIO_DASH'],
    [['Charts', 'رسوم بيانية'], 'WGT_PORTFOLIO_CHART_D', 'WGT_PORTFOLIO_CHART_DL'],
    [['Loans', 'القروض'], 'WGT_LOAN_PAY_SUMMARY'],
  ],
);

/** All that the company has and owes, in one currency. */
export const portfolio: Share[] = [
  list({
    widget: 'WGT_PORTFOLIO_DASH',
    title: ['Your portfolio', 'محفظتك'],
    kind: 'TEMPLATE',
    rows: totals,
    codes: ['CORESVS', 'CASASVS', 'VSBLTY'],
    columns: [['CASH_POSITION_AMOUNT', ['Cash position', 'المركز النقدي']]],
    more: {
      TEMPLATE_ID: 'PORTFOLIO',
      TEMPLATE_CONFIG: 'telvori/UITemplates/{FRAMEWORK}/portfolioDashTemplate.vqtpl',
      FLD_TOOLS_LIST: 'refresh,collapse',
    },
  }),
  ...sectionLists,
  chart(
    'WGT_PORTFOLIO_CHART_D',
    ['What you have', 'ما تملكه'],
    [
      ['CA', words('Current accounts', 'الحسابات الجارية')],
      ['SA', words('Savings accounts', 'حسابات التوفير')],
      ['EXT', words('At other banks', 'لدى بنوك أخرى')],
      ['DEP', words('Deposits', 'الودائع')],
      ['FUND', words('Funds', 'الصناديق')],
    ],
  ),
  chart(
    'WGT_PORTFOLIO_CHART_DL',
    ['What you owe', 'ما عليك'],
    [
      ['LOAN', words('Loans', 'القروض')],
      ['CRD', words('Cards', 'البطاقات')],
    ],
  ),
  withOverview(phoneWorkspace, {
    title: ['Overview', 'نظرة عامة'],
    left: ['WGT_PORTFOLIO_DASH'],
    right: ['WGT_PORTFOLIO_CHART_D', 'WGT_PORTFOLIO_CHART_DL'],
    proportion: '60,40',
  }),
  {
    rights: { PAYMNT: { LV_ACTIVITY_CONTEXT_MENU: ['CNTX_INIT_RMTIFT_FT'] } },
    texts: {
      CUSER: {
        YOUR_PORTFOLIO: ['Cash position', 'المركز النقدي'],
        CURRENT_ACCOUNT: ['Current accounts', 'الحسابات الجارية'],
        SAVING_ACCOUNT: ['Savings accounts', 'حسابات التوفير'],
        EXTERNAL_ACCOUNT: ['At other banks', 'لدى بنوك أخرى'],
        DEPOSIT: ['Deposits', 'الودائع'],
        LOAN: ['Loans', 'القروض'],
        CARD: ['Cards', 'البطاقات'],
        REFRESH_PORTFOLIO: ['Refresh', 'تحديث'],
        LBL_SHOWN_IN: ['Shown in', 'العملة'],
      },
    },
  },
];
