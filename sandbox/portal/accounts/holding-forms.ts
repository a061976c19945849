/*
 * Describes the detail forms for deposits, loans, cards and accounts at other banks, and supplies
 * the records and transactions for the first three. Small helpers turn tables of labels into form
 * fields, whose ids double as the names of the data they show. `details` makes a reply for one
 * record out of a source of rows, and `within` narrows transactions to the period chosen in the
 * form. The periods are defined once and feed the choices, the labels and the filter.
 */
import { container, currencyFrom, form, inCurrency, list, type Column, type Item } from '../build';
import { loanLines, loanRows, cardRows } from '../data/holdings';
import { dateOrder } from '../dates';
import { depositLines, depositRows } from '../investments/deposits';
import { comingDeposits } from '../investments/products';
import type { Answer, Rows, Share } from '../share';
import type { Fields } from '../transactions';
import type { Pair } from '../words';

/**
 * The order of the entries is the order on the form. An entry with the key CRD_NO becomes a STATIC
 * item with that id and its label.
 */
const texts = (labels: Record<string, Pair>): Item[] => Object.entries(labels).map(([id, label]) => ['STATIC', id, label]);
/**
 * `currency` is the id of a field that holds the currency, such as CRCY, and not a currency such
 * as EUR. This is why each form that uses it also has a HIDDEN item with that id; dropping the
 * item would leave the amounts without their currency.
 */
const amounts = (currency: string, labels: Record<string, Pair>): Item[] =>
  Object.entries(labels).map(([id, label]) => ['STATIC_AMOUNT', id, label, inCurrency(currency)]);
const dates = (labels: Record<string, Pair>): Item[] => Object.entries(labels).map(([id, label]) => ['STATIC_DATE', id, label]);

/**
 * The hidden currency stands in the first field set, but the amounts of the second refer to it by
 * its id.
 */
const external = form({
  id: 'FORM_EXTERNALCASA_DETAIL',
  title: ['Account at another bank', 'حساب لدى بنك آخر'],
  items: [
    [
      'FIELD-SET',
      'EXT_FS',
      ['Account', 'الحساب'],
      {
        items: [
          ...texts({
            EXT_ACC_NAME: ['Name', 'الاسم'],
            EXT_IBAN_NUMBER: ['IBAN', 'رقم الآيبان'],
            EXT_ACC_TYPE: ['Type', 'النوع'],
            EXT_BANK_NAME: ['Bank', 'البنك'],
            EXT_BRANCH_NAME: ['Branch', 'الفرع'],
            EXT_BIC_CODE: ['BIC', 'رمز السويفت'],
          }),
          ['HIDDEN', 'EXT_CURRENCY'],
        ],
      },
    ],
    [
      'FIELD-SET',
      'EXT_BAL_FS',
      ['Balances', 'الأرصدة'],
      {
        items: amounts('EXT_CURRENCY', {
          EXT_AVAILABLE_BAL: ['Available', 'المتاح'],
          CURRENT_BALANCE: ['Balance', 'الرصيد'],
          EXT_PREV_DAY_BAL: ['The day before', 'اليوم السابق'],
          CREDIT_LINE: ['Overdraft', 'السحب على المكشوف'],
          RESERVED_BALANCE: ['Reserved', 'محجوز'],
          FLOAT_AMOUNT: ['Not yet cleared', 'قيد التحصيل'],
        }),
      },
    ],
  ],
});

const card = form({
  id: 'FORM_CARDSVS_DETAIL',
  title: ['Card', 'البطاقة'],
  items: [
    ...texts({
      CRD_NO: ['Number', 'الرقم'],
      CARD_HOLDER_NAME: ['Holder', 'حامل البطاقة'],
      CRD_TYPE: ['Type', 'النوع'],
      CARD_STATUS: ['Status', 'الحالة'],
    }),
    ...amounts('CRCY', {
      CURR_OUT_AMT: ['Spent', 'المصروف'],
      AVL_CR_LMT: ['Left to spend', 'المتبقي للإنفاق'],
      TOT_CR_LMT: ['Limit', 'الحد'],
      PYMNT_DUE_AMT: ['Due', 'المستحق'],
    }),
    ...dates({
      PYMNT_DUE_DT: ['Due on', 'تاريخ الاستحقاق'],
      NXT_STMT_DT: ['Next statement', 'الكشف التالي'],
      EXP_DT: ['Valid until', 'صالحة حتى'],
    }),
    ['HIDDEN', 'CRCY'],
  ],
});

/**
 * The keys are the values that the filter receives, so they have to stay exactly as they are,
 * spaces included. A period includes its `first` and excludes its `end`: last month ends where
 * this month starts, so no day falls in both. Infinity leaves a period open, so later dates count
 * as well. Going back eleven months makes twelve with the present one. `monthStart` is declared
 * further down, which works because these functions run only when a list is filtered.
 */
const periods: Record<string, { label: Pair; first(now: Date): number; end(now: Date): number }> = {
  'Current Month': { label: ['This month', 'هذا الشهر'], first: (now) => monthStart(now, 0), end: () => Infinity },
  'Last Month': { label: ['Last month', 'الشهر الماضي'], first: (now) => monthStart(now, -1), end: (now) => monthStart(now, 0) },
  'Last 12 Months': { label: ['Twelve months', 'اثنا عشر شهراً'], first: (now) => monthStart(now, -11), end: () => Infinity },
};
/**
 * Date.UTC carries months below zero over into the year before: in January, -1 gives the first of
 * December, and in March, -11 gives the first of April of the previous year. The result must be on
 * the same scale as `dateOrder`, because `within` compares the two.
 */
const monthStart = (now: Date, months: number): number => Date.UTC(now.getUTCFullYear(), now.getUTCMonth() + months, 1);
/**
 * Makes keys such as 'LBL_Last Month' from the periods, so a period added above gets its label in
 * both forms without further work.
 */
const periodTexts = Object.fromEntries(Object.entries(periods).map(([key, { label }]) => [`LBL_${key}`, label]));
/**
 * Shared by the period fields of the deposit and loan forms. The keys offered here come back as
 * the constraint that `within` looks up.
 */
const choices = {
  choices: Object.fromEntries(Object.entries(periods).map(([key, { label }]) => [key, label])),
  includeSelectInd: 'Y',
  editableInd: 'Y',
};

/** The lines of the period that the form asks for; all of them where it names none. */
const within = (lines: Fields[], column: string, wanted = ''): Fields[] => {
  // Only the table's own keys count. A plain lookup would also find inherited names such as
  // 'constructor', which have no `first` or `end`. An unknown name leaves the lines unfiltered,
  // like an empty one.
  const period = Object.hasOwn(periods, wanted) ? periods[wanted] : undefined;
  // The column is a parameter because deposits and loans name their dates differently.
  const day = (line: Fields) => dateOrder(String(line[column]));
  // A line dated the first of this month is outside 'Last Month', because the end is compared with
  // a strict <, and inside 'Current Month', because the start is compared with >=.
  return period ? lines.filter((line) => day(line) >= period.first(new Date()) && day(line) < period.end(new Date())) : lines;
};

/**
 * A function because two forms, with different ids, have the same content. Both show the same
 * list, WGT_DEPOSIT_TXN, so a change to that list reaches both.
 */
const deposit = (id: string): Share =>
  form({
    id,
    title: ['Deposit', 'الوديعة'],
    items: [
      ...texts({
        DEPOSIT_NAME: ['Deposit', 'الوديعة'],
        Deposit_Ref_No: ['Reference', 'المرجع'],
        STATUS_DESC: ['Status', 'الحالة'],
        INTEREST_RATE: ['Interest in percent', 'الفائدة بالمئة'],
      }),
      ...amounts('DEPOSIT_CCY', {
        DEPOSIT_AMOUNT: ['Amount', 'المبلغ'],
        INTEREST_EARNED: ['Earned so far', 'الفائدة حتى الآن'],
        INS_CST: ['Insurance', 'التأمين'],
      }),
      ...dates({ START_DATE: ['Since', 'منذ'], MATURITY_DATE: ['Until', 'حتى'] }),
      ['HIDDEN', 'DEPOSIT_CCY'],
      ['COMBO', 'SYS_OPTION', ['Period', 'الفترة'], choices],
      ['WIDGETPANEL', 'DEPOSIT_TXN_SUM', undefined, { widgetId: 'WGT_DEPOSIT_TXN' }],
    ],
  });

/**
 * OD_PORTAL_ACC_ID is hidden but needed: `loanTransactions` reads a parameter of that name to find
 * the loan's payments.
 */
const loan = form({
  id: 'FORM_LOANISS_DETAIL',
  title: ['Loan', 'القرض'],
  items: [
    [
      'FIELD-SET',
      'LOAN_FS',
      ['Loan', 'القرض'],
      {
        items: [
          ...texts({
            RES_FIRST_NAME: ['Name', 'الاسم'],
            RES_LEGACY_NO: ['Number', 'الرقم'],
            RES_LOAN_TYPE: ['Type', 'النوع'],
            RES_INT_RATE: ['Interest in percent', 'الفائدة بالمئة'],
          }),
          ...amounts('RES_CCY_CD', {
            RES_OUTSTAND_LOAN_AMT: ['Still to pay', 'المتبقي'],
            RES_LIMIT: ['Granted', 'المبلغ الممنوح'],
            RES_OVERDUE_AMT: ['Overdue', 'المتأخر'],
          }),
          ...dates({ RES_ACC_OPEN_DT: ['Since', 'منذ'], RES_CLOSE_DT: ['Until', 'حتى'] }),
          ['HIDDEN', 'RES_CCY_CD'],
          ['HIDDEN', 'OD_PORTAL_ACC_ID'],
        ],
      },
    ],
    [
      'FIELD-SET',
      'LOAN_PAY_FS',
      ['Payments', 'الدفعات'],
      {
        items: [
          ...amounts('RES_CCY_CD', {
            RES_NXT_PAYMENT_AMT: ['Next payment', 'الدفعة التالية'],
            RES_LST_PAYMENT_AMT: ['Last payment', 'آخر دفعة'],
          }),
          ...dates({ RES_NXT_PAYMENT_DT: ['Due on', 'تاريخ الاستحقاق'] }),
          ...texts({
            RES_FRQ: ['How often', 'التكرار'],
            RES_NO_INST_PAID: ['Instalments paid', 'الأقساط المدفوعة'],
            RES_TERM: ['Of', 'من أصل'],
          }),
          ['CHECKBOX_GROUP', 'OWN_DATES', undefined, { choices: { Y: ['Between two dates', 'بين تاريخين'] } }],
          ['COMBO', 'FILTER_COMBO', ['Period', 'الفترة'], choices],
          ['DATE', 'DATE1', ['From', 'من']],
          ['DATE', 'DATE2', ['To', 'إلى']],
          ['WIDGETPANEL', 'LOAN_TXN_SUM', undefined, { widgetId: 'WGT_LOAN_TXN' }],
        ],
      },
    ],
  ],
});

/**
 * `date` and `currency` are names of fields in the rows. The date has to be the same column that
 * `within` is given for that list, or the list would show one date and filter by another.
 */
const lines = (date: string, currency: string): Column[] => [
  ['DESCRIPTION', ['Description', 'الوصف']],
  ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom(currency)],
  [date, ['Date', 'التاريخ'], 'date'],
];
/**
 * Without a constraint `within` falls back to its empty default, so the list first shows the
 * deposit's lines of any date.
 */
const depositTransactions: Rows = ({ params, user, ledger }) =>
  within(depositLines(ledger, user.gcif, params.DEPOSIT_ID), 'TRANSACTION_DATE', params.FILTER1_CONSTRAINT);
/**
 * The column is spelled in mixed case, exactly as in the `lines` call for this list. With another
 * spelling the value would be undefined and the dates couldn't be compared.
 */
const loanTransactions: Rows = ({ params, user, ledger }) =>
  within(loanLines(ledger, user.gcif, params.OD_PORTAL_ACC_ID), 'res_Txn_Dt', params.FILTER1_CONSTRAINT);

/**
 * Takes the names that differ between products and returns the reply. `id` is the field in the
 * row, `param` the parameter of the request and `list` the key of the result. For loans,
 * OD_PORTAL_ACC_ID is compared with LOAN_AC_NO_PORTAL and the record goes out under DataList. In
 * here `list` hides the imported function of that name.
 */
const details =
  (rows: Rows, id: string, param: string, list: string): Answer =>
  (call) => {
    // The comparison is strict, so the row must hold its id as text, as the request does. The
    // first match wins: for deposits, the rows of `depositRows` come before those of
    // `comingDeposits`. Where nothing matches, the reply is still a success, with an empty list.
    const found = rows(call).find((row) => row[id] === call.params[param]);
    return found ? { success: 'true', [list]: [found] } : { success: 'true', [list]: [] };
  };

/**
 * For forms that are only read: the container has no buttons of its own and its exit is CLOSE.
 * `formId` has to be the id of a form registered below.
 */
const close = (id: string, formId: string, codes: [string, string, string, string]): Share =>
  container({ id, form: formId, codes, exit: 'CLOSE', buttons: {} });

/** The forms that open from the row of a deposit, a loan, a card or an account at another bank. */
export const holdingForms: Share[] = [
  external,
  card,
  loan,
  deposit('FORM_DPACSVS_DETAIL'),
  deposit('FORM_ISL_DPACSVS_DETAIL'),
  close('CONTAINER_EXTERNAL_ACCSUM', 'FORM_EXTERNALCASA_DETAIL', ['CORESVS', 'EXACCSUM', 'VSBLTY', 'ACCOUNT_DETAIL_VIEW']),
  close('CON_FORM_CARDSUM_DETAIL', 'FORM_CARDSVS_DETAIL', ['CORESVS', 'CARDSVS', 'VSBLTY', 'CARD_DETAIL_VIEW']),
  close('CON_FORM_DPACSVS_DETAIL', 'FORM_DPACSVS_DETAIL', ['INVST', 'DPACSVS', 'VSBLTY', 'DEPOSIT_DETAIL_VIEW']),
  close('CON_FORM_ISL_DPACSVS_DETAIL', 'FORM_ISL_DPACSVS_DETAIL', ['INVST', 'DPACSVS', 'VSBLTY', 'DEPOSIT_DETAIL_VIEW']),
  close('CON_FORM_ISLAM_LOANSUM_DETAIL', 'FORM_LOANISS_DETAIL', ['LOANS', 'LOANINQ', 'VSBLTY', 'LOAN_DETAIL_VIEW']),
  list({
    widget: 'WGT_DEPOSIT_TXN',
    title: ['Transactions', 'الحركات'],
    codes: ['INVST', 'DPACSVS', 'VSBLTY'],
    columns: lines('TRANSACTION_DATE', 'DEPOSIT_CCY'),
    rows: depositTransactions,
  }),
  list({
    widget: 'WGT_LOAN_TXN',
    title: ['Payments', 'الدفعات'],
    codes: ['LOANS', 'LOANINQ', 'VSBLTY'],
    columns: lines('res_Txn_Dt', 'LOAN_CCY'),
    rows: loanTransactions,
  }),
  {
    replies: {
      'GET_DETAILS INVST': details(
        ({ ledger, user }) => [...depositRows(ledger, user), ...comingDeposits(ledger, user)],
        'DEPOSIT_ID',
        'DEPOSIT_ID',
        'Deposit_Detail',
      ),
      'GET_DETAILS CARDSVS': details(
        ({ ledger, user }) => cardRows(ledger, user.gcif),
        'OD_PORTAL_ACC_ID',
        'CARD_NO_PORTAL',
        'ALL_RECORDS',
      ),
      'GET_DETAILS LOANS': details(({ ledger, user }) => loanRows(ledger, user.gcif), 'OD_PORTAL_ACC_ID', 'LOAN_AC_NO_PORTAL', 'DataList'),
    },
    texts: {
      // For a bank that doesn't describe these forms.
      FORM_DPACSVS_DETAIL: { LBL_DEPOSIT_DETAIL_WIN: ['Deposit', 'الوديعة'], ...periodTexts },
      FORM_LOANISS_DETAIL: {
        LBL_LOAN_DETAIL_WIN: ['Loan', 'القرض'],
        LBL_OWN_DATES_Y: ['Between two dates', 'بين تاريخين'],
        ...periodTexts,
      },
      CUSER: { TITLE_LOAN_DTL: ['Details', 'التفاصيل'], NO_DATA_MSG: ['The bank has no details of this.', 'لا توجد لدى البنك تفاصيل.'] },
    },
  },
];
