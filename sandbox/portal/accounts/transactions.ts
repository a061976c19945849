/*
 * Shows the lines of an account's statement, opens one of them in a frame with fitting buttons,
 * and answers where its paper lies. The list filters by account and period; the later requests
 * find their line again from the account number and the reference in their parameters, since
 * nothing is remembered between calls. Both ways go through statement, so a line looks the same in
 * the list and in its details. The frames share one form and differ in their buttons.
 */
import { container, currencyFrom, form, groupedByDay, inCurrency, list, type Column } from '../build';
import { statement } from '../data/statements';
import { dateOrder, daysFromNow } from '../dates';
import type { Answer, Call, Rows, Share } from '../share';
import type { Fields } from '../transactions';
import type { Pair } from '../words';
import { ownAccounts } from './balances';
import { bookOf } from './detail-view';

/** The periods that the user can choose, and how many days back each begins. */
export const periods: Record<string, number> = { DT1: 0, DT2: -7, DT3: -30, DT4: -91, DT5: -365 };

/** Of one account, within the days that its form names. Outside of a form, all of the company's first account. */
const rows: Rows = (call) => {
  // These values come from the form and may each be missing. A missing bound simply doesn't limit
  // the list.
  const { ACCOUNT_NUMBER, FILTER_DATE_VALUE_TXT: period, FILTER_DATE_VALUE_DATE: from, FILTER_DATE_VALUE_DATE2: to } = call.params;
  // An absent or empty number matches the first account. A number that isn't among the user's own
  // accounts matches none, and the list stays empty.
  const account = ownAccounts(call).find(({ number }) => !ACCOUNT_NUMBER || number === ACCOUNT_NUMBER);
  const lines = account ? statement(account, call.ledger.transactions) : [];
  // A known period wins over the typed start date: DT2 begins seven days back, whatever the date
  // field says. Object.hasOwn accepts only the keys of the table itself, not names that every
  // object inherits.
  const first = Object.hasOwn(periods, period ?? '') ? daysFromNow(periods[period]) : from;
  const day = (line: Fields) => dateOrder(String(line.TXN_DATE));
  // Both ends count as inside. The end date applies together with a chosen period as well.
  return lines.filter((line) => (!first || day(line) >= dateOrder(first)) && (!to || day(line) <= dateOrder(to)));
};

/**
 * Given only to the first of the two statements below.
 */
const grouped = { ...groupedByDay, FLD_RECORDS_PER_PAGE: '25' };
const balanceColumn: Column = ['BALANCE_AMT', ['Balance', 'الرصيد'], 'amount', currencyFrom('OD_CCY_CODE')];

/**
 * Looks for the account among those with the user's gcif, so a number from another company finds
 * nothing. Downloads may send the number under a second name, which is used only if the first is
 * absent, not if it is empty.
 */
const findLine = ({ ledger, user, params }: Call): Fields | undefined => {
  const account = ledger.accounts.find(
    ({ gcif, number }) => gcif === user.gcif && number === (params.ACCOUNT_NUMBER ?? params.ACC_NO_DOWNLOAD),
  );
  return account && statement(account, ledger.transactions).find(({ TXN_REF_NUM }) => TXN_REF_NUM === params.UNIQ_TXN_REF_NO);
};
/**
 * Succeeds even without a line and then gives empty lists. Acc_Detail has an entry only for a line
 * that has a paper.
 */
const details: Answer = (call) => {
  const line = findLine(call);
  return { success: 'true', ALL_RECORDS: line ? [line] : [], Acc_Detail: line?.PAPER ? [{ ADVICE_TYPE: line.PAPER }] : [] };
};
/** Answers where the scanned paper of a line lies. */
const paper =
  (list: string, field: string): Answer =>
  (call) => {
    const line = findLine(call);
    // Joins three parts with slashes: paper P of account 12 with reference R7 gives P/12/R7. The
    // names of the list and of its field differ by request, so they come from the outer call.
    return { success: 'true', [list]: line ? [{ [field]: [line.PAPER, line.ACCOUNT_NUMBER, line.TXN_REF_NUM].join('/') }] : [] };
  };

/**
 * Wraps each pair as a label and puts PDF after the frame's own button. A frame with none still
 * gets PDF.
 */
const buttons = (own: Record<string, Pair>) =>
  Object.fromEntries(Object.entries({ ...own, PDF: ['Save as PDF', 'حفظ بصيغة PDF'] as const }).map(([id, label]) => [id, { label }]));
/**
 * The key serves as both id and bundle of a container, and the value holds the buttons it has
 * besides PDF.
 */
const frames: Record<string, Record<string, Pair>> = {
  CONTAINER_TRANS_VIEW: {},
  CONTAINER_TRANS: { VIEW_SWIFT_AD: ['SWIFT advice', 'إشعار سويفت'] },
  ISLM_CONTAINER_TRANSSWFT: { VIEW_SWIFT_AD: ['SWIFT advice', 'إشعار سويفت'] },
  CONTAINER_SWIFTCREDIT: { VIEW_CREDIT_ADV: ['Credit advice', 'إشعار دائن'] },
  ISLM_CONTAINER_SWIFTCREDIT: { VIEW_CREDIT_ADV: ['Credit advice', 'إشعار دائن'] },
  CONTAINER_SWIFTDEBIT: { VIEW_DEBIT_ADV: ['Debit advice', 'إشعار مدين'] },
  ISLM_CONTAINER_SWIFTDEBIT: { VIEW_DEBIT_ADV: ['Debit advice', 'إشعار مدين'] },
  CONTAINER_TRANSCHQ: { VIEW_CHQ_IMG: ['See the cheque', 'عرض الشيك'] },
};
/**
 * What the caller gives is spread last, so it can replace any default, even rows or columns. Its
 * own field more is passed on to list as it is.
 */
const statementOf = (widget: string, title: Pair, more: Partial<Parameters<typeof list>[0]>): Share =>
  list({
    widget,
    title,
    rows,
    columns: [
      ['DESCRIPTION', ['Description', 'الوصف'], 'string', { FLD_WIDTH_SHARE: '2' }],
      ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('OD_CCY_CODE')],
      ['TXN_DATE', ['Date', 'التاريخ'], 'date'],
      balanceColumn,
      ['PAYMENT_DETAILS', ['Purpose', 'الغرض']],
      ['VALUE_DATE', ['Value date', 'تاريخ القيد'], 'date', { place: 'details' }],
      ['TXN_REF_NUM', ['Reference', 'المرجع'], 'string', { place: 'details' }],
    ],
    ...more,
  });

/**
 * The ids in frames become containers here, so a new frame needs only an entry in that table.
 */
export const transactions: Share[] = [
  statementOf('WGT_STMT_DETAIL', ['Operating account', 'حساب التشغيل'], {
    view: 'STMT_DETAIL_VIEW',
    codes: ['CORESVS', 'CASASVS', 'VSBLTY'],
    menu: { CNTX_INIT_TRAN_DET: ['Details', 'التفاصيل'] },
    tools: { MT940: ['Save as MT940', 'حفظ بصيغة MT940'] },
    more: grouped,
  }),
  statementOf('WGT_ISLM_STMT_DETAIL', ['Transactions', 'الحركات'], { codes: ['CORESVS', 'CASAISS', 'VSBLTY'] }),
  form({
    id: 'FORM_CASASVS_DETAIL_CLK',
    title: ['Transaction', 'الحركة'],
    items: [
      ['STATIC', 'DESCRIPTION', ['Description', 'الوصف']],
      ['STATIC', 'PAYMENT_DETAILS', ['Purpose', 'الغرض']],
      ['STATIC_AMOUNT', 'TXN_AMOUNT', ['Amount', 'المبلغ'], inCurrency('OD_CCY_CODE')],
      ['STATIC_AMOUNT', 'BALANCE_AMT', ['Balance afterwards', 'الرصيد بعدها'], inCurrency('OD_CCY_CODE')],
      ['STATIC_DATE', 'TRANSACTION_DATE', ['Date', 'التاريخ']],
      ['STATIC_DATE', 'VALUE_DATE', ['Value date', 'تاريخ القيد']],
      ['STATIC', 'TXN_REF_NUM', ['Reference', 'المرجع']],
      ['HIDDEN', 'OD_CCY_CODE'],
    ],
  }),
  ...Object.entries(frames).map(([id, own]) =>
    container({
      id,
      form: 'FORM_CASASVS_DETAIL_CLK',
      codes: ['CUSER', 'CUSER', 'VSBLTY', 'TRANS_DET'],
      exit: 'CLOSE',
      bundle: id,
      buttons: buttons(own),
    }),
  ),
  {
    functions: { CASAISS: { PRODUCT: 'CORESVS', SUBPROD: 'CASAISS', FUNCTION: 'VSBLTY' } },
    replies: {
      // A whole account is asked for by its number, a line by the line's own.
      'GET_DETAILS CUSER': (call) =>
        call.params.ACCT_NBR ? { success: 'true', ALL_RECORDS: [{ ALL_RECORDS: bookOf(call) }] } : details(call),
      // A position names the account by a key of its own, which is the number here.
      'DRILL_DOWN_DETAILS CUSER': (call) => ({ success: 'true', ALL_RECORDS: [{ ALL_RECORDS: bookOf(call) }] }),
      'CHQ_IMAGE_DOWNLOAD CORESVS': paper('VIEW_CHQ_IMG_STREAM', 'IMG_URL'),
      'CREDIT_ADV_DOWNLOAD CORESVS': paper('VIEW_CRDT_ADV_STREAM', 'FILE_URL'),
      'DEBIT_ADV_DOWNLOAD CORESVS': paper('VIEW_DBDT_ADV_STREAM', 'FILE_URL'),
    },
  },
];
