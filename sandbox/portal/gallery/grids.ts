/*
 * Supplies a tree, a classic grid, a fund list and a property sheet, with a period form and the
 * workspace around them. Accounts and statements are looked up at each request, while the funds
 * are fixed and just revalued. The tree takes another path: its list returns no rows, and branches
 * answers one level at a time, registered under a reply key that ends in the list's last code,
 * TREE. Texts and extra settings are tied to their widget or column by id.
 */
import { ownAccounts } from '../accounts/balances';
import { atDesk, currencyFrom, form, list, workspace, type Column } from '../build';
import { accountRow } from '../data/accounts';
import { statement } from '../data/statements';
import { daysFromNow } from '../dates';
import { pageOf } from '../lists';
import { amountText, unitsOf } from '../money';
import { received } from '../payments/rates';
import type { Answer, Rows, Share } from '../share';
import type { Fields } from '../transactions';
import { accountColumns } from './accounts';

// One list for each kind of grid, and one with each kind of column.

const treeColumns: Column[] = [
  ['NAME', ['Account', 'الحساب']],
  ['AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('CCY')],
  ['BOOKED_ON', ['Booked on', 'تاريخ القيد'], 'date'],
];

/** Currencies, in them the accounts, and in those what was booked last. */
const branches: Answer = (call) => {
  const { node = '' } = call.params;
  const accounts = ownAccounts(call);
  // Finds something when node is an account number; for a currency it stays undefined and the next
  // line finds the accounts instead. A node that is neither ends in an empty list.
  const account = accounts.find(({ number }) => number === node);
  const inside = accounts.filter(({ currency }) => currency === node);
  // The account number in front keeps a booking's id apart from the same reference under another
  // account, and leaf marks the last level.
  const rows: Fields[] = account
    ? statement(account)
        .slice(0, 20)
        .map((row) => ({
          id: `${node}/${row.TXN_REF_NUM}`,
          leaf: true,
          NAME: row.DESCRIPTION,
          AMOUNT: row.TXN_AMOUNT,
          CCY: account.currency,
          BOOKED_ON: row.TRANSACTION_DATE,
        }))
    : inside.map(({ number, name, balance, currency }) => ({
        id: number,
        NAME: name,
        AMOUNT: amountText(balance, currency),
        CCY: currency,
      }));
  // The Set drops repeats and keeps first-seen order: accounts in EUR, USD and EUR give two roots.
  const top = [...new Set(accounts.map(({ currency }) => currency))].map((currency) => ({ id: currency, NAME: currency }));
  return { response: { value: pageOf(node ? rows : top, call.params, call.user.language) } };
};

/**
 * The inner arrays are read by position, so each needs all eight places in this order. The values
 * are text throughout, amounts and IS_OPEN included.
 */
const funds: Fields[] = [
  ['Money market', 'MMF', '250000.00', 'EUR', '.35', 'LOW', 'true', '31/12/2026 09:15:00 AM'],
  ['Government bonds', 'GOV', '1200000.00', 'USD', '2.75', 'LOW', 'true', '30/12/2026 16:40:10 PM'],
  ['Blue chips', 'EQT', '85000.50', 'GBP', '-4.1', 'HIGH', 'false', '30/12/2026 11:05:33 AM'],
  ['Gulf property', 'REI', '430000.00', 'AED', '6', 'MEDIUM', 'false', ''],
].map(([NAME, KIND, AMOUNT, CCY, CHANGE, RISK, IS_OPEN, VALUED_ON]) => ({ NAME, KIND, AMOUNT, CCY, CHANGE, RISK, IS_OPEN, VALUED_ON }));

/** Each holding in the currency that the user has chosen, or else in euro. */
const holdings: Rows = ({ params }) => {
  // With || an empty parameter falls back to EUR as well as a missing one.
  const currency = params.CURRENCY_CD || 'EUR';
  // The text amount is read into units of the fund's own currency, converted, and written out in
  // the chosen one, so each step needs the right code of the two. The spread copies the fund and
  // leaves the shared list as it is.
  return funds.map((fund) => ({
    ...fund,
    EQUIV_CCY: currency,
    EQUIV_AMT: amountText(received(unitsOf(String(fund.AMOUNT), String(fund.CCY)), String(fund.CCY), currency), currency),
  }));
};
/**
 * The casts satisfy the column type and change nothing at run time: the values are still 'combo',
 * 'translated', 'bool' and 'datetime'. RISK holds codes that have their labels in the LBL_ texts
 * below, such as LBL_LOW for LOW.
 */
const holdingColumns: Column[] = [
  ['NAME', ['Fund', 'الصندوق'], 'string', { FLD_FILTER_LOOKUP: { widgetId: 'WGT_GRID_HOLDINGS', columnId: 'NAME' } }],
  ['KIND', ['Kind', 'النوع'], 'combo' as 'string'],
  ['AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('CCY')],
  ['EQUIV_AMT', ['Worth', 'القيمة'], 'eqamt', { LINKED_SOURCE_CCY: 'EQUIV_CCY' }],
  ['CHANGE', ['This year', 'هذا العام'], 'percentage'],
  ['RISK', ['Risk', 'المخاطر'], 'translated' as 'string'],
  ['IS_OPEN', ['Open', 'مفتوح'], 'bool' as 'string'],
  ['VALUED_ON', ['Valued on', 'تاريخ التقييم'], 'datetime' as 'date'],
];
const kinds = { RAWKEYS: ['MMF', 'GOV', 'EQT'], RAWVALUES: ['Money market', 'Bonds', 'Shares'] };

const properties: Rows = (call) => {
  // Takes the first account, so the user needs at least one.
  const row = accountRow(ownAccounts(call)[0]);
  // Turns the account on its side: each column becomes a row with its id and value. The currency
  // code goes into every row, so that an amount among them has it at hand.
  return accountColumns.map(([id]) => ({ PARTICULARS: id, VALUE: row[id], OD_CCY_CODE: row.OD_CCY_CODE }));
};

/**
 * backTo(7) gives the date a week ago, a bar and today's date, which together serve as the key of
 * a choice. The dates are taken at load.
 */
const backTo = (days: number) => `${daysFromNow(-days)}|${daysFromNow(0)}`;
const periodForm = form({
  id: 'VYR_FILTER_FORM',
  title: ['Period', 'الفترة'],
  items: [
    ['RADIO_GROUP', 'FILTER_RADIO1', undefined, { rawKeys: ['PERIOD'], rawValues: ['Y'] }],
    [
      'COMBO',
      'FILTER_COMBO',
      ['Days', 'الأيام'],
      {
        choices: {
          ' ': ['All', 'الكل'],
          [backTo(7)]: ['Last week', 'آخر أسبوع'],
          [backTo(30)]: ['Last 30 days', 'آخر 30 يوماً'],
          [backTo(90)]: ['Last 90 days', 'آخر 90 يوماً'],
        },
      },
    ],
    ['RADIO_GROUP', 'FILTER_RADIO2', undefined, { rawKeys: ['OWN_DAYS'], rawValues: ['Y'] }],
    ['DATE', 'FILTER_FROMDATE', ['From', 'من']],
    ['DATE', 'FILTER_TODATE', ['To', 'إلى']],
    ['HIDDEN', 'FILTER_REF_TXN_NO'],
    ['HIDDEN', 'COLUMN_ID'],
    ['BUTTON', 'FILTER_BUTTON', ['Apply', 'تطبيق']],
    ['BUTTON', 'FILTER_BUTTON_RESET', ['Reset', 'إعادة ضبط']],
  ],
});

export const grids: Share[] = [
  periodForm,
  list({
    widget: 'WGT_GRID_TREE',
    title: ['Accounts and bookings', 'الحسابات والقيود'],
    columns: treeColumns,
    rows: () => [],
    kind: 'TREEGRID',
    codes: ['GALLERY', 'GALLERY', 'TREE'],
  }),
  list({
    widget: 'WGT_GRID_CLASSIC',
    title: ['Last bookings', 'آخر القيود'],
    kind: 'CLASSIC_GRID',
    columns: [
      ['DESCRIPTION', ['Description', 'الوصف']],
      ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', { LINKED_SOURCE_CCY: 'OD_CCY_CODE' }],
      ['TRANSACTION_DATE', ['Date', 'التاريخ'], 'date'],
    ],
    // The list stops after 120 bookings and EXTRA_RECORDS goes on with up to five more, so the two
    // limits have to move together.
    rows: (call) => statement(ownAccounts(call)[0]).slice(0, 120),
    additionalData: (call) => ({ EXTRA_RECORDS: statement(ownAccounts(call)[0]).slice(120, 125) }),
    more: {
      FLD_SELECTION_TYPE: 'CELL',
      FLD_GLOBAL_DATE_FILTER_IND: 'Y',
      DATE_FILTER: { MAX_DATE_RANGE: daysFromNow(0) },
      FLD_TOOLS_LIST: 'refresh,excel,pdf,csv,rtf,print',
    },
  }),
  list({
    widget: 'WGT_GRID_HOLDINGS',
    title: ['Funds', 'الصناديق'],
    columns: holdingColumns,
    rows: holdings,
    additionalData: () => ({ ADDL_LIST_CONFIG: { KIND: { DATA: kinds } } }),
    more: {
      FLD_SELECTION_TYPE: 'SINGLE',
      FLD_EQCCY_EXIST_IND: 'Y',
      ADDN_PREFS: [{ PREF_REF_CCY: 'USD' }],
      FLD_TOOLS_LIST: 'refresh,excel,pdf,csv,rtf,print',
    },
  }),
  list({
    widget: 'WGT_GRID_PROPERTIES',
    title: ['The main account', 'الحساب الرئيسي'],
    rows: properties,
    kind: 'PROPERTY',
    columns: accountColumns.map(([id, label, type, more]): Column => [id, label, type, { ...more, place: 'never' }]),
  }),
  {
    scriptSets: { TREEGRID_VIEW: ['list.js'], PROPERTY_VIEW: ['list.js'] },
    replies: { 'INIT_DATA_ACTION TREE': branches },
    texts: {
      WGT_GRID_PROPERTIES: { PARTICULARS: ['What', 'البيان'], VALUE: ['Value', 'القيمة'] },
      VYR_FILTER_FORM: { LBL_PERIOD: ['Period', 'فترة'], LBL_OWN_DAYS: ['Own days', 'أيام أخرى'] },
      WGT_GRID_HOLDINGS: { LBL_LOW: ['Low', 'منخفضة'], LBL_MEDIUM: ['Medium', 'متوسطة'], LBL_HIGH: ['High', 'مرتفعة'] },
    },
  },
  atDesk(
    workspace(
      'GALLERY_GRIDS',
      ['Grids', 'الشبكات'],
      [
        [['Holdings', 'الحيازات'], 'WGT_GRID_HOLDINGS', 'WGT_GRID_PROPERTIES'],
        [['Tree', 'شجرة'], 'WGT_GRID_TREE'],
        [['Classic', 'تقليدي'], 'WGT_GRID_CLASSIC'],
      ],
    ),
    'TAB',
    0,
  ),
];
