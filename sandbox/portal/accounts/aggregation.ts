/*
 * Puts a company's own accounts and those it holds at other banks side by side, each with its
 * balance converted to one wanted currency. `all` merges both sources into rows with common field
 * names; the list narrows those rows to one currency, while the chart adds them up per currency.
 * The list of external accounts and the detail reply read `externalRows` directly. Nothing is kept
 * between calls: the figures are worked out from the ledger for each request.
 */
import { currencyFrom, form, list, workspace, type Column } from '../build';
import { accountRow } from '../data/accounts';
import { equivalent, externalRows, wantedIn } from '../data/holdings';
import { amountText, unitsOf } from '../money';
import type { Answer, Call, Rows, Share } from '../share';
import type { Fields } from '../transactions';
import { ownAccounts } from './balances';

/**
 * Reads the wanted currency once, so that both halves are valued in the same one and `spread` can
 * add their EQV_AMT together.
 */
const all = (call: Call): Fields[] => {
  const wanted = wantedIn(call);
  const here = ownAccounts(call).map((account) => {
    const row = accountRow(account);
    // `equivalent` gets the numeric balance from the account, not the formatted text in the row.
    // It is spread last, so its fields replace any of the same name.
    return { ...row, BALANCE: row.LEDGER_BAL_AMT, ...equivalent(account.balance, account.currency, wanted) };
  });
  // The spread keeps the EXT_ names, and the copies below add the names that `columns` reads.
  // OD_CCY_CODE isn't set here, so it has to come with the row: the filter and the chart both
  // depend on it.
  const elsewhere = externalRows(call.ledger, call.user.gcif, wanted).map((row) => ({
    ...row,
    OD_ACC_NAME: row.EXT_ACC_NAME,
    OD_ACC_NO: row.EXT_ACC_NUMBER,
    BANKNAME: row.EXT_BANK_NAME,
    BALANCE: row.CURRENT_BALANCE,
  }));
  return [...here, ...elsewhere];
};
/**
 * A missing or empty FILTER_CCY lets all rows through. Otherwise the code must match exactly.
 */
const rows: Rows = (call) => all(call).filter(({ OD_CCY_CODE }) => !call.params.FILTER_CCY || OD_CCY_CODE === call.params.FILTER_CCY);

/**
 * Groups by the account's own currency but adds the converted amounts, so the bars can be
 * compared. With accounts worth 100.00 and 20.00 EUR held in EUR and one worth 50.00 EUR held in
 * USD, the bars are 120.00 and 50.00 and the total is 170.00.
 */
const spread: Answer = (call) => {
  const ccy = wantedIn(call);
  const sums = new Map<string, number>();
  for (const { OD_CCY_CODE, EQV_AMT } of all(call))
    sums.set(String(OD_CCY_CODE), (sums.get(String(OD_CCY_CODE)) ?? 0) + unitsOf(String(EQV_AMT), ccy));
  // A Map keeps the order of insertion, so these values line up by position with the category
  // labels, which are taken from the same Map further down.
  const data = [...sums].map(([currency, units]) => ({
    value: amountText(units, ccy),
    link: `onClickChartData(${[call.params.VIEW_ID, 'OD_CCY_CODE', currency, 'EQV_AMT', amountText(units, ccy)].join(',')})`,
  }));
  // Adds the numeric units rather than the formatted texts. Without any accounts the total is
  // zero.
  const total = [...sums.values()].reduce((sum, units) => sum + units, 0);
  return {
    ccy,
    totalSum: amountText(total, ccy),
    CHART_FORMATTED_DATA: {
      CHART_TYPES: [],
      CHART_JSON: JSON.stringify({
        categories: [{ category: [...sums.keys()].map((label) => ({ label })) }],
        dataset: [{ seriesname: ccy, data }],
      }),
    },
  };
};

/**
 * ACCOUNT_NUMBER is compared with the row's OD_PORTAL_ACC_ID. An id that isn't found still gives
 * success, with an empty list.
 */
const external: Answer = ({ ledger, params, user }) => {
  const found = externalRows(ledger, user.gcif).find(({ OD_PORTAL_ACC_ID }) => OD_PORTAL_ACC_ID === params.ACCOUNT_NUMBER);
  return { success: 'true', ALL_RECORDS: found ? [found] : [] };
};

const columns: Column[] = [
  ['OD_ACC_NAME', ['Account', 'الحساب']],
  ['BALANCE', ['Balance', 'الرصيد'], 'amount', currencyFrom('OD_CCY_CODE')],
  ['EQV_AMT', ['Worth', 'ما يعادل'], 'eqamt', currencyFrom('EQV_CCY')],
  ['BANKNAME', ['Bank', 'البنك']],
  ['OD_ACC_NO', ['Number', 'الرقم']],
];

/** The accounts at other banks, with what they are worth in the currency that the field above the list names. */
const elsewhere: Share[] = [
  form({
    id: 'FRM_PREF_CURR_EXT',
    title: ['Currency', 'العملة'],
    items: [
      [
        'COMBO',
        'PREF_CURR',
        ['Worth in', 'ما يعادل بعملة'],
        { choices: { EUR: ['EUR', 'EUR'], USD: ['USD', 'USD'], GBP: ['GBP', 'GBP'], AED: ['AED', 'AED'] } },
      ],
    ],
  }),
  list({
    widget: 'WGT_EXTERNAL_ACC_SUMMARY',
    title: ['At other banks', 'لدى بنوك أخرى'],
    codes: ['CORESVS', 'EXACCSUM', 'VSBLTY'],
    // Until the form sends a choice, amounts are shown in EUR, which is also one of the form's
    // choices.
    rows: ({ ledger, params, user }) => externalRows(ledger, user.gcif, params.PREF_CURR || 'EUR'),
    menu: { EXTERNAL_ACCSUMMARY_MENU: ['Details', 'التفاصيل'] },
    columns: [
      ['EXT_ACC_NAME', ['Account', 'الحساب']],
      ['EXT_AVAILABLE_BALANCE_AMT', ['Available', 'المتاح'], 'amount', currencyFrom('EXT_CURRENCY')],
      ['EQV_AMT', ['Worth', 'ما يعادل'], 'eqamt', currencyFrom('EQV_CCY')],
      ['EXT_BANK_NAME', ['Bank', 'البنك']],
      ['EXT_IBAN_NUMBER', ['IBAN', 'رقم الآيبان']],
    ],
    more: { FLD_TBAR_BUTTONS: { TBAR_CONFIG: [{ FORM_ID: 'FRM_PREF_CURR_EXT' }] }, FLD_DETAIL_MSG_IND: 'Y' },
  }),
  {
    texts: {
      WGT_EXTERNAL_ACC_SUMMARY: {
        WGT_EXTERNAL_ACC_SUMMARY_VIEW_DETAIL_MSG: [
          'As the other banks told us last night. Payments of today are missing.',
          'كما أبلغتنا البنوك الأخرى الليلة الماضية. مدفوعات اليوم غير مشمولة.',
        ],
      },
    },
  },
];

/**
 * The list gets `rows`, which respects FILTER_CCY; the chart gets `all` and `spread`, so it keeps
 * its bars for the other currencies whatever that filter says.
 */
export const aggregation: Share[] = [
  ...elsewhere,
  list({
    widget: 'WGT_ACC_AGGR',
    title: ['All accounts', 'كل الحسابات'],
    view: 'ACC_AGGR_LIST_VIEW',
    codes: ['CORESVS', 'CASASVS', 'VSBLTY'],
    columns,
    rows,
    menu: { CELLCLK_ACCDETAIL: ['Details', 'التفاصيل'], EXTERNAL_ACCSUMMARY_MENU: ['Details', 'التفاصيل'] },
    more: { FLD_RECORDS_PER_PAGE: '25' },
  }),
  list({
    widget: 'WGT_ACC_ANLTCS',
    title: ['By currency', 'حسب العملة'],
    kind: 'CHART',
    codes: ['CORESVS', 'CASASVS', 'VSBLTY'],
    rows: all,
    additionalData: spread,
    columns: [['OD_CCY_CODE', ['Currency', 'العملة'], 'string', { FLD_X_SERIES_IND: 'Y' }]],
    more: { FLD_CHART_TYPE: 'BAR2D', FLD_TOOLS_LIST: 'refresh,collapse' },
  }),
  workspace(
    'ALL_ACCOUNTS',
    ['All banks', 'كل البنوك'],
    [
      [['All accounts', 'كل الحسابات'], 'WGT_ACC_AGGR', 'WGT_ACC_ANLTCS'],
      [['At other banks', 'لدى بنوك أخرى'], 'WGT_EXTERNAL_ACC_SUMMARY'],
      [['Names', 'الأسماء'], 'WGT_ACC_ALIAS'],
    ],
  ),
  { replies: { 'GET_EXT_ACC_DETAILS CORESVS': external } },
];
