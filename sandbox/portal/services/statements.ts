/*
 * Lets users order statements of several accounts for a month or a span of dates, and answers with
 * the path of the file in the same call. The form and its container gather accounts, period and
 * format. The reply keyed 'MULTI_STMT_REQUEST MULSTMT' leads to `order`, which checks the accounts
 * against the caller's own before it draws a reference from the ledger's upload counter. The texts
 * at the end include the confirmation that fits the type and status in that reply.
 */
import { clear, container, form, needed, rowMenu, type Codes } from '../build';
import { ownAccounts } from '../accounts/balances';
import { accountLookup } from '../payments/shared';
import type { Answer, Share } from '../share';
import { words } from '../words';

const codes: Codes = ['CORESVS', 'CASASVS', 'MULSTMT', 'MULTI_ACC_STMT'];

/** The last twelve months, as "mm/yyyy". */
const months = () =>
  Array.from({ length: 12 }, (_, ago) => {
    const now = new Date();
    // Date.UTC carries a negative month into the year before: in January 2025, one month ago is
    // month -1, which becomes December 2024. Day 1 exists in every month, so none is skipped on
    // the 31st.
    const first = new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() - ago, 1));
    // Without the UTC time zone, a server west of Greenwich would name the month before. The
    // "nu-latn" part keeps Western digits in the Arabic name.
    const name = (language: string) => first.toLocaleDateString(language, { month: 'long', year: 'numeric', timeZone: 'UTC' });
    // The key is cut from the ISO date, so March 2025 gives "2025-03".
    return { rawKey: first.toISOString().slice(0, 7), rawValue: words(name('en'), name('ar-u-nu-latn')) };
  });

/** The file lies ready at once, under a name that says what it holds. */
const order: Answer = (call) => {
  const { ACCOUNT_LIST = '', COMBO_MNTH: month, FROM_DATE: from, TO_DATE: to, COMBO_DOWNLOAD_FORMAT: format } = call.params;
  // An empty list splits into one empty string, which matches no account number, so nothing is
  // left.
  const wanted = ACCOUNT_LIST.split(',').filter((number) => ownAccounts(call).some((account) => account.number === number));
  // All or nothing: one number that isn't the caller's own fails the whole order. The call itself
  // still succeeds; the refusal lies in res_Status.
  if (!wanted.length || wanted.length !== ACCOUNT_LIST.split(',').length) return { success: 'true', DataList: [{ res_Status: '00001' }] };
  // A chosen month wins over the dates. A date such as "31/01/2025" is turned into "2025-01-31".
  const period = month ? [month] : [from, to].map((date) => date.split('/').reverse().join('-'));
  // Counts up first, and only for an accepted order: a counter at 41 gives "S000042".
  const REF_NO = `S${String(++call.ledger.uploads).padStart(6, '0')}`;
  return {
    success: 'true',
    DataList: [
      {
        res_Status: '00000',
        REF_NO,
        INPUT_TXN_STATUS: 'AH',
        TXN_TYPE: 'ACCSTMT_M',
        FILE_URL: ['STATEMENT', wanted.join('+'), period.join('+'), format].join('/'),
      },
    ],
  };
};

export const statements: Share[] = [
  form({
    id: 'FORM_ACCSERV_MULISAT',
    title: ['Statements', 'كشوف الحسابات'],
    items: [
      ['EDITABLE_LOOKUP', 'INPUT_DEBIT_ACC_NO', ['Add an account', 'إضافة حساب'], accountLookup],
      ['EXTERNAL_PLUGIN', 'STMT_GRID_VIEW'],
      ['RADIO_GROUP', 'RADIO_FIRST', undefined, { choices: { MONTH: ['Of a month', 'لشهر'] } }],
      ['COMBO', 'COMBO_MNTH', ['Month', 'الشهر'], { includeSelectInd: 'Y', addData: months() }],
      ['RADIO_GROUP', 'RADIO_SECOND', undefined, { choices: { RANGE: ['Between two dates', 'بين تاريخين'] } }],
      ['DATE', 'FROM_DATE', ['From', 'من']],
      ['DATE', 'TO_DATE', ['To', 'إلى']],
      [
        'COMBO',
        'COMBO_DOWNLOAD_FORMAT',
        ['As', 'بصيغة'],
        needed({ includeSelectInd: 'Y', choices: { PDF: ['PDF', 'PDF'], XLS: ['Excel', 'Excel'], CSV: ['CSV', 'CSV'] } }),
      ],
    ],
  }),
  container({
    id: 'CONTAIN_MULTISAT_SUB',
    form: 'FORM_ACCSERV_MULISAT',
    codes,
    buttons: { SUBMIT: { label: ['Get statements', 'إصدار الكشوف'] }, CLEAR: clear },
  }),
  rowMenu('WGT_LIQPOS_SEC', { MULTI_ACC_STAT_DOWN: ['Statements', 'كشوف الحساب'] }),
  {
    replies: { 'MULTI_STMT_REQUEST MULSTMT': order },
    texts: {
      CUSER: { TXN_CONF_ACCSTMT_M_AH: ['Your statements are ready.', 'كشوفك جاهزة.'] },
      CASH: {
        LBL_INPUT_ORG_ACC_NO: ['Account', 'الحساب'],
        LBL_ACCO_NAME: ['Name', 'الاسم'],
        LBL_INPUT_DEBIT_BRANCH: ['Branch', 'الفرع'],
        LBL_ACC_TYPE_DESC: ['Type', 'النوع'],
        LBL_INPUT_DEBIT_CURRENCY: ['Currency', 'العملة'],
        LBL_NO_ACCOUNTS: ['No account chosen yet', 'لم يُختر أي حساب بعد'],
        LBL_REMOVE_ACCOUNT: ['Remove', 'إزالة'],
        ERR_NO_ACCOUNTS: ['Choose at least one account.', 'اختر حساباً واحداً على الأقل.'],
        ERR_NO_PERIOD: ['Choose a month, or two dates.', 'اختر شهراً أو تاريخين.'],
        ERR_DATES_TURNED: ['This day comes before the first.', 'هذا اليوم يسبق اليوم الأول.'],
        ERR_NO_PAPER: ['The bank has no such document of this transaction.', 'لا يوجد لدى البنك مستند كهذا لهذه الحركة.'],
        ERR_NO_STATEMENTS: [
          'The bank could not write these statements. Please try again.',
          'تعذر على البنك إصدار هذه الكشوف. حاول مرة أخرى.',
        ],
      },
    },
  },
];
