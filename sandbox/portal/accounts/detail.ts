/*
 * Describes the page of an account and answers the order of a statement from it. `accountPage`
 * pairs a form with its container, so that other kinds of account can have the same page under
 * other ids and with another list of transactions. `statementOrder` checks the account, settles
 * the two dates and returns a reference and a path for the file; it doesn't produce the file
 * itself.
 */
import { container, form, inCurrency, labels, rowMenu, type Codes, type Item } from '../build';
import { daysFromNow } from '../dates';
import { refuse } from '../refusals';
import type { Answer, Share } from '../share';
import type { Pair } from '../words';
import { ownAccounts } from './balances';
import { periods } from './transactions';

/**
 * `statementOrder` looks period keys up in `periods` from the transactions module, so a key added
 * here needs an entry there. Without one the order falls back to DT5.
 */
const choices: Record<'periods' | 'formats', Record<string, Pair>> = {
  periods: {
    DT1: ['Today', 'اليوم'],
    DT2: ['A week', 'أسبوع'],
    DT3: ['A month', 'شهر'],
    DT4: ['Three months', 'ثلاثة أشهر'],
    DT5: ['A year', 'سنة'],
  },
  formats: { PDF: ['PDF', 'PDF'], XLS: ['Excel', 'Excel'], CSV: ['CSV', 'CSV'], OFX: ['OFX, for accounting', 'OFX للمحاسبة'] },
};
/** `statement` is the list of the account's transactions. */
const itemsWith = (statement: string): Item[] => [
  [
    'FIELD-SET',
    'ACCOUNT_FS',
    ['Account', 'الحساب'],
    {
      items: [
        ['STATIC', 'OD_ACC_NAME', ['Name', 'الاسم']],
        ['STATIC', 'OD_ACC_NO', ['Number', 'الرقم']],
        ['STATIC', 'OD_IBAN_ACC_NO', ['IBAN', 'رقم الآيبان']],
        ['STATIC', 'COD_BIC', ['BIC', 'رمز السويفت']],
      ],
    },
  ],
  [
    'FIELD-SET',
    'BALANCE_FS',
    ['Balances', 'الأرصدة'],
    {
      items: [
        ['STATIC_AMOUNT', 'AVAIL_BAL_INFO', ['Available', 'الرصيد المتاح'], inCurrency('OD_CCY_CODE')],
        ['STATIC_AMOUNT', 'CURRENT_BAL', ['Balance', 'الرصيد'], inCurrency('OD_CCY_CODE')],
        ['STATIC_AMOUNT', 'CREDIT_LINE', ['Overdraft', 'السحب على المكشوف'], inCurrency('OD_CCY_CODE')],
        ['STATIC_AMOUNT', 'RESERVED_BALANCE', ['Reserved', 'محجوز'], inCurrency('OD_CCY_CODE')],
        ['STATIC_AMOUNT', 'FLOOD_AMOUNT', ['Not yet cleared', 'قيد التحصيل'], inCurrency('OD_CCY_CODE')],
        ['HYPERLINK', 'REFRESH_BALANCE', ['Refresh', 'تحديث']],
      ],
    },
  ],
  [
    'FIELD-SET',
    'STATEMENT_FS',
    ['Transactions', 'الحركات'],
    {
      items: [
        ['RADIO_GROUP', 'RADIO_FIRST', undefined, { choices: { PERIOD: ['Of a period', 'خلال فترة'] } }],
        ['COMBO', 'FILTER_COMBO', ['Period', 'الفترة'], { includeSelectInd: 'Y', choices: choices.periods }],
        ['RADIO_GROUP', 'RADIO_SECOND', undefined, { choices: { DATES: ['Between two dates', 'بين تاريخين'] } }],
        [
          'PANEL',
          'FILTER_DATES',
          undefined,
          {
            items: [
              ['DATE', 'FILTER_FROMDATE', ['From', 'من']],
              ['DATE', 'FILTER_TODATE', ['To', 'إلى']],
            ],
          },
        ],
        ['WIDGETPANEL', 'TXN_LIST', undefined, { widgetId: statement }],
        ['COMBO', 'FILTER_DOWNLOAD', ['Statement as', 'كشف بصيغة'], { includeSelectInd: 'Y', choices: choices.formats }],
      ],
    },
  ],
  [
    'FIELD-SET',
    'MORE_FS',
    ['More', 'المزيد'],
    {
      items: [
        ['STATIC', 'BANKNAME', ['Bank', 'البنك']],
        ['STATIC', 'ALIAS_NAME', ['Your name for it', 'الاسم الذي اخترته']],
        ['STATIC', 'OD_ACC_TYPE_2', ['Type', 'النوع']],
        ['STATIC', 'BRANCH_NAME', ['Branch', 'الفرع']],
        ['STATIC', 'COUNTRY', ['Country', 'البلد']],
        ['HIDDEN', 'OD_CCY_CODE'],
      ],
    },
  ],
];

/** The file lies ready at once, under a name that says what it holds. */
const statementOrder: Answer = (call) => {
  // Two ways of giving the time arrive together: a period key, or a first and a last date. The
  // dates win where they are filled in.
  const {
    ACCOUNT_NUMBER: number,
    FILTER_DATE_VALUE_TXT: period,
    FILTER_DATE_VALUE_DATE: from,
    FILTER_DATE_VALUE_DATE2: to,
    FORMAT,
  } = call.params;
  // Checked before the counter goes up, so a refused order uses no number. An account of another
  // company is refused just like one that doesn't exist.
  if (!ownAccounts(call).some((account) => account.number === number)) return refuse('UNKNOWN_TXN');
  // Each end has its own fallback: a missing start comes from the period, or from DT5 if the
  // period is missing or unknown, and a missing end is today. DD/MM/YYYY becomes YYYY-MM-DD, which
  // also removes the slashes; they would otherwise split the path below into more parts.
  const days = [from || daysFromNow(periods[period] ?? periods.DT5), to || daysFromNow(0)].map((date) =>
    date.split('/').reverse().join('-'),
  );
  // The counter belongs to the ledger and goes up before it is used: if it stood at 41, the
  // reference is S000042. A number with more than six digits isn't cut.
  const REF_NO = `S${String(++call.ledger.uploads).padStart(6, '0')}`;
  // The path has four parts: the word STATEMENT, the account's number, both dates joined by a plus
  // sign, and the format, such as PDF.
  return {
    success: 'true',
    DataList: [{ REF_NO, INPUT_TXN_STATUS: 'AH', FILE_URL: ['STATEMENT', number, days.join('+'), FORMAT].join('/') }],
  };
};

/** Each kind of account has a form of its own. */
export const accountPage = (id: string, containerId: string, codes: Codes, statement = 'WGT_STMT_DETAIL'): Share[] => [
  form({ id, title: ['Account', 'الحساب'], items: itemsWith(statement) }),
  container({ id: containerId, form: id, codes, exit: 'CLOSE', buttons: { STATEMENT: { label: ['Order statement', 'طلب كشف'] } } }),
];

/**
 * The page takes the default list, WGT_STMT_DETAIL. ACCSTMT ties several entries together: the
 * function, the key of the reply and the text TXN_CONF_ACCSTMT_AH, which ends in the status that
 * `statementOrder` sends.
 */
export const accountDetail: Share[] = [
  rowMenu('WGT_LIQPOS_SEC', { CELLCLK_ACCDETAIL: ['Details', 'التفاصيل'] }),
  ...accountPage('FORM_ACCSUM_DETAIL', 'CON_FORM_ACCSUM_DETAIL', ['CORESVS', 'CASASVS', 'VSBLTY', 'ACCOUNT_DETAIL_VIEW']),
  {
    replies: { 'STMT_REQUEST ACCSTMT': statementOrder },
    functions: { ACCSTMT: { PRODUCT: 'CORESVS', SUBPROD: 'CASASVS', FUNCTION: 'ACCSTMT' } },
    texts: {
      // For a bank that doesn't describe the form.
      FORM_ACCSUM_DETAIL: { LBL_ACCOUNT_DETAIL_WIN: ['Account', 'الحساب'], ...labels({ ...choices.periods, ...choices.formats }) },
      CUSER: { TXN_CONF_ACCSTMT_AH: ['Your statement is ready.', 'كشفك جاهز.'] },
      CASH: { ERR_NO_FORMAT: ['Choose first how you want the statement.', 'اختر أولاً صيغة الكشف.'] },
    },
  },
];
