/*
 * Gathers what a company holds and has agreed on: deposits, loan agreements, structures and loans
 * between companies. The row functions of the first three filter by the request's INQUIRY_TYPE and
 * STATUS_VAL, then copy their differing fields into shared names such as NAME and START_DATE, so
 * that the views can share columns. Loans ignore both parameters; their rows feed two lists and
 * the PDF report. Loading the module also registers the form that leads from a loan to its
 * agreement.
 */
import { detailForms } from '../answers/detail-forms';
import { movedAt } from '../booking';
import { currencyFrom, list, workspaceMenu, type Column } from '../build';
import { dateOrder, dateText, daysFromNow } from '../dates';
import { toPdf } from '../files/pdf';
import { depositRow, typeOf } from '../investments/deposits';
import type { Ledger } from '../ledger';
import { agreementRows } from '../liquidity/loans';
import { structureRows } from '../liquidity/structure-rows';
import { amountText } from '../money';
import type { Servlet } from '../portal-env';
import type { Call, Rows, Share } from '../share';
import { localised, type Pair } from '../words';

/**
 * Both parameters must match exactly, so a request without a type or with another status gets an
 * empty list rather than an unfiltered one.
 */
const isAsked = ({ params }: Call, type: string, status: unknown): boolean => params.INQUIRY_TYPE === type && params.STATUS_VAL === status;

/**
 * The status isn't read from the row but worked out from the end date. The comparison is strict:
 * an agreement that ends today is still ACTIVE, and from tomorrow it is EXPIRED.
 */
const agreements: Rows = (call) =>
  agreementRows(call)
    .filter(({ AGRMNT_END_DATE: end }) =>
      isAsked(call, 'LOAN_AGRMNTS', dateOrder(String(end)) < dateOrder(daysFromNow(0)) ? 'EXPIRED' : 'ACTIVE'),
    )
    .map((agreement) => ({
      ...agreement,
      NAME: agreement.AGRMNT_PRTCPNT_ACC_NO,
      AMOUNT: agreement.AGRMNT_LIMIT_AMOUNT,
      CURRENCY: agreement.AGRMNT_CCY,
      START_DATE: agreement.AGRMNT_START_DATE,
      END_DATE: agreement.AGRMNT_END_DATE,
    }));

/**
 * Structures bring their own STATUS, so any value it takes can be asked for. They get no AMOUNT or
 * CURRENCY here, which is why their view leaves out the amount column.
 */
const structures: Rows = (call) =>
  structureRows(call)
    .filter(({ STATUS }) => isAsked(call, 'STRUCTS', STATUS))
    .map((structure) => ({
      ...structure,
      NAME: structure.STR_NAME,
      START_DATE: structure.STR_START_DATE,
      END_DATE: structure.STR_END_DATE,
    }));

/**
 * From the request's INQUIRY_TYPE to what typeOf says of a deposit. INVST_CD, for example, selects
 * the deposits of type CALLDE.
 */
const kinds: Record<string, string> = { TIMEDE: 'TIMEDE', INVST_CD: 'CALLDE' };
/** A deposit that has ended is still listed, with nothing in it. */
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

/**
 * Rows shown with this column must also set CURRENCY, from which the amount takes its currency.
 */
const amount: Column = ['AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('CURRENCY')];
const days: Column[] = [
  ['START_DATE', ['Since', 'منذ'], 'date'],
  ['END_DATE', ['Until', 'حتى'], 'date'],
];
/**
 * Each key is both widget and view ID. The order counts: the VSBLTY reply below marks the first
 * key as default, so INVST_INQUIRY_VIEW gets 'Y' and the other two 'N'.
 */
const views: Record<string, [title: Pair, rows: Rows, ...columns: Column[]]> = {
  INVST_INQUIRY_VIEW: [
    ['Deposits', 'الودائع'],
    deposits,
    ['NAME', ['Deposit', 'الوديعة'], 'string', { FLD_DD_REQ_IND: 'Y' }],
    amount,
    ...days,
  ],
  AGRMNT_INQUIRY_VIEW: [['Loan agreements', 'اتفاقيات القروض'], agreements, ['NAME', ['Borrower', 'المقترض']], amount, ...days],
  CASH_CON_INQUIRY_VIEW: [
    ['Structures', 'الهياكل'],
    structures,
    ['NAME', ['Structure', 'الهيكل'], 'string', { FLD_DD_REQ_IND: 'Y' }],
    ...days,
  ],
};

/** Loans that have been given, and what is left of them. */
const loans: Rows = ({ ledger, user }) =>
  ledger.transactions
    .filter(({ gcif, functionCode, booking }) => gcif === user.gcif && functionCode === 'INLOAN' && booking)
    .map((loan) => {
      const { reference, booking, data } = loan;
      // What is left is the sum taken minus what was paid back, and a missing LOAN_PAID_BACK
      // counts as 0: 5000 taken and 1500 paid back leaves 3500. A loan paid back in full stays
      // listed, with zero. The filter above has already dropped loans without a booking, hence the
      // assertions.
      return {
        LOAN_ID: reference,
        AGG_CODE: data.LOAN_TR_AGRMNT_ID,
        BIDIRECTIONAL_LIMITS: 'N',
        NAME: data.LOAN_TR_TO_ACC_NO,
        AMOUNT: amountText(booking!.taken - Number(data.LOAN_PAID_BACK ?? 0), booking!.currency),
        CURRENCY: booking!.currency,
        START_DATE: dateText(movedAt(loan)),
      };
    });

/** The printed report about one of the company's loans. */
export const loanReport =
  (ledger: Ledger): Servlet =>
  async (c) => {
    const {
      params,
      session: { user },
    } = c.var;
    // The cast is enough because loans reads nothing but ledger and user. Searching its rows, not
    // the whole ledger, keeps the report to the user's own company: another company's reference
    // ends in the 404 below.
    const loan = loans({ ledger, user: user!, params } as Call).find(({ LOAN_ID }) => LOAN_ID === params.REPORT_ONDEMAND_LOAN_ID);
    if (!loan) return c.notFound();
    const { LOAN_ID, NAME, AMOUNT, CURRENCY, START_DATE } = localised(loan, user!.language) as Record<string, string>;
    const headings = user!.language === 'ar_SA' ? ['المقترض', 'المبلغ', 'العملة', 'منذ'] : ['Borrower', 'Amount', 'Currency', 'Since'];
    // Headings, number flags and cells go together by position, so a new column needs an entry in
    // all three; the amount is second.
    const table = {
      title: LOAN_ID,
      headings,
      isNumber: [false, true, false, false],
      rows: [[NAME, AMOUNT, CURRENCY, START_DATE]],
      language: user!.language,
      settings: user!.settings,
    };
    return c.body(new Uint8Array(await toPdf(table)), 200, {
      'content-type': 'application/pdf',
      'content-disposition': `attachment; filename="${LOAN_ID}.pdf"`,
    });
  };

const loansGiven = {
  title: ['Loans between companies', 'قروض بين الشركات'] as Pair,
  rows: loans,
  columns: [['NAME', ['Borrower', 'المقترض']], amount, days[0], ['LOAN_ID', ['Loan', 'القرض']]] as Column[],
};
// AGG_CODE is the agreement's ID that loans puts in its rows. The ICLA_DETAIL menu item below
// names this form, and the names must stay equal.
detailForms.set('FORM_INTEREST_DETAILS', ({ AGG_CODE }, call) => agreementRows(call).find(({ AGRMNT_ID }) => AGRMNT_ID === AGG_CODE));

/** What the company holds and has agreed on, now and before. */
export const inquiry: Share[] = [
  ...Object.entries(views).map(([widget, [title, rows, ...columns]]) =>
    list({
      widget,
      // By the view's ID the app knows what a row offers.
      view: widget,
      title,
      columns,
      rows,
      more: { FLD_TOOLS_LIST: 'refresh,print,excel' },
    }),
  ),
  list({ ...loansGiven, widget: 'ICL_LIST_VIEW', view: 'ICL_LIST_VIEW' }),
  // From these rows, people reach the agreement behind a loan, also on a phone.
  list({
    ...loansGiven,
    widget: 'WGT_ICL_ICLA',
    view: 'ICL_ICLA_LIST_VIEW',
    menu: {
      ICLA_DETAIL: { label: ['Its agreement', 'اتفاقيته'], container: 'CONTAINER_INTEREST_DETAILS', form: 'FORM_INTEREST_DETAILS' },
      ICLA_AMEND: { label: ['Change its agreement', 'تعديل اتفاقيته'], container: 'CONTAINER_ICLA_AMEND', needs: 'SAVE_TXN' },
    },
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
