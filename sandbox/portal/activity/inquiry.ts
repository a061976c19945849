import { list, workspaceMenu, type Column } from '../build';
import { daysFromNow } from '../dates';
import { toPdf } from '../files/pdf';
import { depositRow, typeOf } from '../investments/deposits';
import { amountText } from '../money';
import type { Servlet } from '../portal-env';
import type { Rows, Share } from '../share';
import type { Fields } from '../transactions';
import { localised, words, type Pair } from '../words';

type Held = [type: string, status: string, name: Pair, amount: string, currency: string, start: number, end: number];
const held: Held[] = [
  ['LOAN_AGRMNTS', 'ACTIVE', ['Cedar Logistics', 'الأرز للخدمات اللوجستية'], '60000.00', 'EUR', -200, 165],
  ['LOAN_AGRMNTS', 'EXPIRED', ['Cedar Retail', 'الأرز للتجزئة'], '20000.00', 'EUR', -500, -135],
  ['STRUCTS', 'ACTIVE', ['Daily sweep', 'ترحيل يومي'], '', '', -90, 275],
  ['STRUCTS', 'SUSPENDED', ['Month-end sweep', 'ترحيل نهاية الشهر'], '', '', -300, 65],
];

const found: Rows = ({ user, params: { INQUIRY_TYPE, STATUS_VAL } }) =>
  held
    .filter(([type, status]) => user.gcif === 'CEDAR' && type === INQUIRY_TYPE && status === STATUS_VAL)
    .map(([, , name, AMOUNT, CURRENCY, start, end]): Fields => ({
      NAME: words(...name),
      AMOUNT,
      CURRENCY,
      START_DATE: daysFromNow(start),
      END_DATE: daysFromNow(end),
    }));

const kinds: Record<string, string> = { TIMEDE: 'TIMEDE', INVST_CD: 'CALLDE' };
/** One that has ended is still known, with nothing in it. */
const deposits: Rows = ({ ledger, user, params: { INQUIRY_TYPE, STATUS_VAL } }) =>
  ledger.deposits
    .filter((each) => each.gcif === user.gcif && typeOf(each) === kinds[INQUIRY_TYPE] && each.balance > 0 === (STATUS_VAL === 'ACTIVE'))
    .map((each) => ({
      ...depositRow(each, user),
      NAME: each.name,
      AMOUNT: amountText(each.balance, each.currency),
      CURRENCY: each.currency,
      START_DATE: each.began,
      END_DATE: each.ends,
    }));

const amount: Column = ['AMOUNT', ['Amount', 'المبلغ'], 'amount', { LINKED_SOURCE_CCY: 'CURRENCY', FLD_APPEND_CURRENCY_MODE: 'SUFFIX' }];
const days: Column[] = [
  ['START_DATE', ['Since', 'منذ'], 'date'],
  ['END_DATE', ['Until', 'حتى'], 'date'],
];
const views: Record<string, [title: Pair, ...columns: Column[]]> = {
  INVST_INQUIRY_VIEW: [['Deposits', 'الودائع'], ['NAME', ['Deposit', 'الوديعة']], amount, ...days],
  AGRMNT_INQUIRY_VIEW: [['Loan agreements', 'اتفاقيات القروض'], ['NAME', ['Borrower', 'المقترض']], amount, ...days],
  CASH_CON_INQUIRY_VIEW: [['Structures', 'الهياكل'], ['NAME', ['Structure', 'الهيكل']], ...days],
};

const loans: Fields[] = [
  {
    LOAN_ID: 'ICL-2041',
    AGG_CODE: 'A17',
    NAME: words('Cedar Logistics', 'الأرز للخدمات اللوجستية'),
    AMOUNT: '35000.00',
    CURRENCY: 'EUR',
    START_DATE: daysFromNow(-20),
  },
  {
    LOAN_ID: 'ICL-2017',
    AGG_CODE: 'A17',
    NAME: words('Cedar Retail', 'الأرز للتجزئة'),
    AMOUNT: '12000.00',
    CURRENCY: 'EUR',
    START_DATE: daysFromNow(-80),
  },
];
const loansOf: Rows = ({ user }) => (user.gcif === 'CEDAR' ? loans : []);

/** What a company asks to have on paper about one of its loans. */
export const loanReport: Servlet = async (c) => {
  const {
    params,
    session: { user },
  } = c.var;
  const loan = user!.gcif === 'CEDAR' && loans.find(({ LOAN_ID }) => LOAN_ID === params.REPORT_ONDEMAND_LOAN_ID);
  if (!loan) return c.notFound();
  const { LOAN_ID, NAME, AMOUNT, CURRENCY, START_DATE } = localised(loan, user!.language) as Record<string, string>;
  const headings = user!.language === 'ar_SA' ? ['المقترض', 'المبلغ', 'العملة', 'منذ'] : ['Borrower', 'Amount', 'Currency', 'Since'];
  const table = {
    title: LOAN_ID,
    headings,
    isNumber: [false, true, false, false],
    rows: [[NAME, AMOUNT, CURRENCY, START_DATE]],
    language: user!.language,
  };
  return c.body(new Uint8Array(await toPdf(table)), 200, {
    'content-type': 'application/pdf',
    'content-disposition': `attachment; filename="${LOAN_ID}.pdf"`,
  });
};

/** What the company holds and has agreed on, now and before. */
export const inquiry: Share[] = [
  ...Object.entries(views).map(([widget, [title, ...columns]]) =>
    list({
      widget,
      // By this the app knows what a row offers.
      view: widget,
      title,
      columns,
      rows: widget === 'INVST_INQUIRY_VIEW' ? deposits : found,
      more: { FLD_TOOLS_LIST: 'refresh,print,excel' },
    }),
  ),
  list({
    widget: 'ICL_LIST_VIEW',
    title: ['Loans between companies', 'قروض بين الشركات'],
    rows: loansOf,
    columns: [['NAME', ['Borrower', 'المقترض']], amount, days[0], ['LOAN_ID', ['Loan', 'القرض']]],
    menu: { GEN_REPORT: ['Report', 'تقرير'] },
  }),
  workspaceMenu('LIQUIDITY', { INQUIRY: ['Look up', 'استعلام'], ICL_LOANS: ['Loans between companies', 'قروض بين الشركات'] }),
  {
    replies: {
      'INIT_ACTION VSBLTY': () => ({
        response: {
          value: { ALL_RECORDS: Object.keys(views).map((VIEW_ID, index) => ({ VIEW_ID, DEFAULT_VIEW_IND: index ? 'N' : 'Y' })) },
        },
      }),
    },
    texts: {
      CUSER: {
        LBL_INQUIRY: ['Look up', 'استعلام'],
        LBL_INQUIRY_TYPE: ['What', 'النوع'],
        LBL_STATUS_VAL: ['Status', 'الحالة'],
        LBL_TIMEDE: ['Time deposits', 'ودائع لأجل'],
        LBL_INVST_CD: ['Call deposits', 'ودائع تحت الطلب'],
        LBL_UTD: ['Unfixed deposits', 'ودائع غير محددة'],
        LBL_LOAN_AGRMNTS: ['Loan agreements', 'اتفاقيات القروض'],
        LBL_STRUCTS: ['Structures', 'الهياكل'],
        LBL_ACTIVE: ['Active', 'سارية'],
        LBL_MATURED: ['Matured', 'مستحقة'],
        LBL_EXPIRED: ['Expired', 'منتهية'],
        LBL_SUSPENDED: ['Paused', 'موقوفة'],
        LBL_TERMINATED: ['Ended', 'ملغاة'],
      },
    },
  },
];
