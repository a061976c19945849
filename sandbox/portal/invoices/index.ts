/*
 * Answers the requests that the pages for invoices, orders and their payments send, and gathers
 * these answers with the forms, lists, files and menus into one array of shares. A request finds
 * its answer in replies under a key of two words. The answer takes the company and the parameters
 * from the call and looks documents up in the ledger, passing the company's own gcif for invoices
 * and orders. A whole document that isn't found ends in a refusal, while histories and reasons for
 * rejection come back as empty lists. The workspace at the end names widgets by id, so an id
 * changed where a list is declared has to change here too.
 */
import { forPhones, startList, startMenu, workspace, workspaceMenu } from '../build';
import { dateOrder, daysFromNow } from '../dates';
import { amountText, amountWithCurrency } from '../money';
import { businessDay } from '../payments/days';
import { forReaders } from '../reader';
import { refuse } from '../refusals';
import type { Answer, Call, Share } from '../share';
import { findTransaction, type Fields } from '../transactions';
import { words, type Pair } from '../words';
import {
  bookOf,
  countsFor,
  currenciesFor,
  dueOn,
  findInvoice,
  findOrder,
  isBeingDecided,
  movedByBank,
  nameOf,
  notInvoiced,
  paidOtherwise,
  programmes,
  termsOf,
  waitingFor,
  type Change,
  type Product,
} from './book';
import { invoiceFiles, marketUploads } from './files';
import { invoiceForms } from './forms';
import { invoiceLists } from './lists';
import { invoiceRow, linesOf, openOrders, orderRow, paymentRows } from './rows';
import { itemsPaid } from './paying';
import { checks } from './requests';
import { spelled } from './spellings';
import { texts } from './texts';

/**
 * The given fields are spread last, so one called success would replace the default.
 */
const done = (more: Fields = {}): Fields => ({ success: 'true', ...more });
/**
 * TOTAL_COUNT is the length of the very rows sent, so nothing is paged here: two rows give 2, and
 * no rows give an empty list with 0.
 */
const records = (rows: Fields[]): Fields => done({ response: { value: { ALL_RECORDS: rows, TOTAL_COUNT: rows.length } } });

/** The programmes in which the company buys or sells, with what can be ordered in them. */
const programmesFor =
  (product: Product): Answer =>
  ({ user: { gcif }, params: { INPUT_SUB_PRODUCT } }) => {
    // RCINPO alone asks from the seller's side; with another value, or none, the company has to be
    // the buyer. A company that sells in one programme and buys in two gets one row for RCINPO and
    // two otherwise.
    const own = programmes.filter((each) => each.product === product && each[INPUT_SUB_PRODUCT === 'RCINPO' ? 'seller' : 'buyer'] === gcif);
    // The Set keeps a partner once even if several programmes join the two companies, whereas the
    // rows below have one entry for each programme.
    const partners = [...new Set(own.map(({ buyer, seller }) => (buyer === gcif ? seller : buyer)))];
    // This name is used twice, for the id within a row and for the list of rows in DETAIL, so both
    // follow the product together.
    const field = product === 'EIP' ? 'EIP_RELATIONSHIP_ID' : 'RELATIONSHIP_ID';
    const rows = own.map(({ id, name, buyer, seller }) => ({
      PARTNER_NAME: nameOf(buyer === gcif ? seller : buyer),
      [field]: id,
      PROGRAM_NAME: words(...name),
      CURRENCIES: currenciesFor(id),
    }));
    // The period isn't stored with a programme: it moves along with the current day, from 200 days
    // before it to 500 days after.
    return done({
      DETAIL: { [field]: rows, INPUT_CIF: partners.map((each) => ({ COUNTER_PARTY_CIF: each, BUYER_NAME: nameOf(each) })) },
      PROG_DATE: { EFFECTIVE_DATE: daysFromNow(-200), EXP_DATE: daysFromNow(500) },
      CURRENT_BUSINESS_DATE: daysFromNow(0),
    });
  };

const days: Answer = ({ params: { RECORD, INVOICE_DATE, INVOICE_DUE_DATE } }) => {
  // The difference is divided by the milliseconds of a day and rounded to whole days. From 1 March
  // to 31 March this gives 30.
  const most = Math.round((dateOrder(INVOICE_DUE_DATE) - dateOrder(INVOICE_DATE)) / (24 * 60 * 60 * 1000));
  // The pattern lets only digits through, so "5.5", "-3" and an empty entry fail before their size
  // matters. With a limit of 30, "1" and "30" pass while "0" and "31" don't. If the invoice is due
  // on the day it is issued, the limit is 0 and no entry passes.
  const isGood = /^\d+$/.test(RECORD) && Number(RECORD) > 0 && Number(RECORD) <= most;
  // Either way the reply counts as a success, and the verdict stands in error: a fixed code for a
  // good entry, otherwise a sentence that tells the limit.
  return done({
    error: isGood
      ? 'EARLY_PAYMENT_DAYS_SUCCESS'
      : words(`The discount can hold for 1 to ${most} days.`, `يمكن أن يسري الخصم من يوم واحد إلى ${most} يوماً.`),
  });
};

const orderItems: Answer = ({ params: { WCH_PO_NO, RELATIONSHIP_ID }, ledger, user }) => {
  // An order that isn't found keeps its place as an empty value and yields no items below, so one
  // unknown number doesn't stop the others.
  const wanted = WCH_PO_NO.split(',').map((each) => findOrder(ledger, user.gcif, each, RELATIONSHIP_ID));
  // The order of the fields matters. The zeros for tax and discount come before the item and give
  // way to what it has itself, while the order's number and date come after it and win.
  return done({
    DETAIL: wanted.flatMap((order) =>
      (order ? notInvoiced(ledger, order) : []).map((item) => ({
        TAX_AMT: '0',
        DISC_PERC: '0.00',
        DISC_AMTT: '0.00',
        ...item,
        PO_NUMBER: order!.number,
        PO_DATE: order!.date,
      })),
    ),
  });
};
const wholeInvoice: Answer = (call) => {
  const invoice = findInvoice(call.ledger, call.user.gcif, call.params.INVOICE_REF_NUMBER);
  if (!invoice) return refuse('UNKNOWN_TXN');
  // Adjustments and papers may be absent from an invoice. The empty defaults let the mapping below
  // run without a check.
  const {
    number,
    currency,
    date,
    due,
    items,
    orders,
    discount,
    discountRate,
    tax,
    early,
    late,
    programme,
    adjustments = [],
    papers = [],
  } = invoice;
  // The book holds amounts as numbers, which become text in the invoice's own currency only here.
  const text = (units: number) => amountText(units, currency);
  // The items go into one of two grids, depending on whether the invoice names any orders. A
  // discount is sent either as a rate or as an amount: the rate wins if there is one, and a
  // discount of 0 adds no field at all. The terms are spread last and would replace fields of the
  // same name.
  return done({
    DETAIL: {
      INVOICE_REF_NUMBER: invoice.reference,
      STATUS: invoice.status,
      DECISION_IND: isBeingDecided(call.ledger, call.user.gcif, invoice) ? 'Y' : 'N',
      CHANGES_READ: String(invoice.changes.length),
      INVOICE_NUMBER: number,
      INVOICE_DATE: date,
      INVOICE_DUE_DATE: due,
      INV_CCY: currency,
      BUYER_NAME: nameOf(programme.buyer),
      BUYER_ID: programme.buyer,
      RELATIONSHIP_ID: programme.id,
      PO_NUMBER: orders.join(', '),
      [orders.length ? 'GRID_AFPO' : 'GRID_AWPO']: items,
      GRID_ADJ_AMT: adjustments,
      DOC_UPLOAD: papers.map(({ title: filename, names }) => ({ state: 'done', filename, enryptedFileName: names[call.user.gcif] })),
      TAX_AMOUNT: text(tax),
      ...(discountRate
        ? { INV_DISC_RATE_FLAG: 'Y', DISC_RATE: discountRate }
        : discount && { INV_DISC_AMT_FLAG: 'Y', DISC_AMOUNT: text(discount) }),
      ...(early && { EARLY_PYMNT_FLAG: 'Y' }),
      ...(late && { LATE_PYMNT_FLAG: 'Y' }),
      ...termsOf(invoice),
    },
  });
};
/**
 * Makes the answer for one page. Without a way the items go out as the book has them; with one
 * they pass through spelled first.
 */
const wholeOrder =
  (way?: 0 | 1): Answer =>
  ({ params: { PO_REF_NO }, ledger, user }) => {
    const order = findOrder(ledger, user.gcif, PO_REF_NO);
    if (!order) return refuse('UNKNOWN_TXN');
    // The test is against undefined because 0 is a way as well, and a plain truth test would treat
    // it as none.
    const ITEM_RECORDS = way === undefined ? order.items : spelled(order.items, way);
    return done({ DETAIL: { ...orderRow({ ledger, user }, order), ITEM_RECORDS } });
  };

// ---- payments

const modes: Record<string, Pair> = {
  Online: ['The bank moves the money', 'يحوّل البنك المبلغ'],
  Offline: ['It has been paid otherwise', 'سُدد بوسيلة أخرى'],
};
/**
 * Turns a table into options, the key in r7 and its label in r8, and drops the keys named in left.
 * With modes and "Offline" only the Online option remains.
 */
const choices = (entries: Record<string, Pair>, ...left: string[]): Fields[] =>
  Object.entries(entries)
    .filter(([r7]) => !left.includes(r7))
    .map(([r7, r8]) => ({ r7, r8: words(...r8) }));

/**
 * Offers the company's own accounts in exactly the currency asked for. The list is empty if it has
 * none, and the number serves as both key and label.
 */
const accountsIn = ({ ledger, user }: Call, currency: string): Fields[] =>
  ledger.accounts
    .filter((each) => each.gcif === user.gcif && each.currency === currency)
    .map((each) => ({
      r7: each.number,
      r8: each.number,
      NAME: each.name,
      TYPE: each.type,
      BRANCH: words('Main branch', 'الفرع الرئيسي'),
      CCY: each.currency,
    }));
/** The company that is paid chooses among mandates and records of money that came in: its own accounts pay nothing. */
const beginPayment =
  (isBuyer: boolean): Answer =>
  () =>
    done({
      DETAIL: {
        MODES: choices(modes),
        PAYMNT_MODE: choices({ ...movedByBank, ...paidOtherwise }, isBuyer ? 'DM' : 'AC'),
        CURRENT_BUSINESS_DATE: businessDay(),
      },
    });
/**
 * Takes one or more references separated by commas. Those that aren't found drop out, so the
 * result can be shorter than the request, and a form that takes the first entry gets undefined if
 * its invoice is unknown.
 */
const amounts = ({ params: { INVOICE_REF_NUMBER, PAYMENT_DATE, INPUT_REFERENCE_NO }, ledger, user }: Call): Fields[] =>
  INVOICE_REF_NUMBER.split(',')
    .flatMap((each) => findInvoice(ledger, user.gcif, each) ?? [])
    .map((invoice) => {
      // Worked out once for each invoice and used for both the sums due and the number of payments
      // waiting, so that the two rest on the same state.
      const known = countsFor(ledger, user.gcif, invoice);
      // Without a payment date the current business day decides on discount and penalty.
      const { left, discount, penalty, toPay } = dueOn(known, invoice, PAYMENT_DATE || businessDay(), INPUT_REFERENCE_NO);
      const text = (units: number) => amountText(units, invoice.currency);
      const { PAID_AMOUNT, REPORTED_AMT } = invoiceRow({ ledger, user }, invoice);
      return {
        INVOICE_REF_NUMBER: invoice.reference,
        PAID_AMOUNT,
        REPORTED_AMT,
        CURRENT_OUTSTANDING_AMT: text(left),
        EARLY_PYMNT_DISC: text(discount),
        LATE_PAYMENT_PENALTY: text(penalty),
        OUTSTANDING_AMOUNT_TO_BE_PAID: text(toPay),
        PAYINVOICE_COUNT: String(waitingFor(known, invoice, INPUT_REFERENCE_NO)),
      };
    });

// ---- what has happened

const amendment = ({ on, what, remarks, from = '', to = '' }: Change): Fields => ({
  AMEND_DATE: on,
  AMEND_INFO: words(...what),
  AMEND_REMARKS: remarks,
  DATE_OF_AMENDMENT: on,
  AMENDMEN_INFORMATION: words(...what),
  AMENDMENT_REMARKS: remarks,
  FROM_VALUE: from,
  TO_VALUE: to,
});
/**
 * Pages name the invoice in one of two parameters; WCH_INVOICE_NUMBER goes first if both are
 * filled.
 */
const invoiceNamed = ({ ledger, user, params }: Call) =>
  findInvoice(ledger, user.gcif, params.WCH_INVOICE_NUMBER || params.INPUT_REFERENCE_NO);
const orderNamed = ({ ledger, user, params }: Call) => findOrder(ledger, user.gcif, params.INPUT_REFERENCE_NO);
/**
 * Serves invoices and orders alike, since it needs only a lookup whose result may carry a refusal.
 */
const refusalOf =
  (named: typeof invoiceNamed | typeof orderNamed): Answer =>
  (call) => {
    // The empty object lets an unknown document pass as one without a refusal, so both give an
    // empty list.
    const { refusal } = named(call) ?? {};
    return records(refusal ? [{ REJECT_DATE: refusal.on, REJECT_REASON: refusal.reason, REJECTION_REMARKS: refusal.remarks }] : []);
  };

/** The seller's paper, as the bank renders it. */
const paper: Answer = (call) => {
  const invoice = findInvoice(call.ledger, call.user.gcif, call.params.INVOICE_REF_NUMBER);
  if (!invoice) return refuse('UNKNOWN_TXN');
  const { BUYER_NAME, SUPPLIER_NAME } = invoiceRow(call, invoice);
  const { language } = call.user;
  // The names can be read in either language, but the paper is one finished string, so the user's
  // language has to be chosen here.
  const say = (text: unknown) => (text as { in(each: typeof language): string }).in(language).replace(/[<&]/g, '');
  // In Arabic, too, the currency stands behind the amount.
  const money = (amount: string) => `<bdi>${forReaders(amountWithCurrency(amount, invoice.currency))}</bdi>`;
  const rows = linesOf(invoice).map(
    (item) =>
      `<tr><td>${item.ITEM_DESCRIPTION}</td><td><bdi>${item.QUANTITY} ${item.UOM}</bdi></td><td>${money(String(item.TOTAL_AMOUNT))}</td></tr>`,
  );
  // The arrow turns with the direction of reading, so it points from supplier to buyer in both
  // languages.
  return done({
    DETAIL: `<h2>${invoice.number}</h2><p>${say(SUPPLIER_NAME)} ${words('→', '←').in(language)} ${say(BUYER_NAME)}</p><table>${rows.join('')}</table><p><b>${money(amountText(invoice.amount, invoice.currency))}</b></p>`,
  });
};

const replies: Record<string, Answer> = {
  'GET_PO_PROGRAM_NAME RCANDPY': programmesFor('RP'),
  'GET_PO_PROGRAM_NAME EIP': programmesFor('EIP'),
  'GET_DAYS RP_AI': days,
  'GET_POGRID_DTLS RP_AI': (call) => done({ DETAIL: openOrders(call) }),
  'FETCH_PO_ITEM_DETAILS RP_AI': orderItems,
  'GET_INVOICE_DTLS RP_AI': wholeInvoice,
  'VIEW_TEMP CRPO_PGCODE': ({ params, ledger, user }) => {
    const template = findTransaction(ledger, user, params.INPUT_REFERENCE_NO);
    return template ? done({ DETAIL: { ...template.data, INPUT_REFERENCE_NO: template.reference } }) : refuse('UNKNOWN_TXN');
  },
  'FETCH_PROG_DATE ACRJPO': () => done({ PROG_EFFECTIVE_DATE: daysFromNow(-200), PROG_EXP_DATE: daysFromNow(500) }),
  'GET_PO_DTLS R_PO_AMD': wholeOrder(),
  'GET_PO_DTLS PO_AMD': wholeOrder(1),
  'EIPAMENPO PO_AMD': ({ params: { PO_NUMBER, PO_REF_NO }, ledger, user }) => {
    const order = findOrder(ledger, user.gcif, PO_REF_NO);
    // The order itself is left out, so keeping its number is no clash. The same number in another
    // programme doesn't count either.
    const isTaken = bookOf(ledger).orders.some(
      (each) => each !== order && each.programme === order?.programme && each.number === PO_NUMBER,
    );
    // The number is echoed only if another order in the programme has it already.
    return done({ PO_NUMBER: isTaken ? PO_NUMBER : '' });
  },
  'GET_PAYINV_INIT PAY_PAY_INV': beginPayment(true),
  'GET_PAYINV_INIT PAY_INV': beginPayment(false),
  // These two forms pay one invoice.
  'GET_INV_AMOUNTS PAY_PAY_INV': (call) => done({ DETAIL: amounts(call)[0] }),
  'GET_INV_AMOUNTS PAY_INV': (call) => done({ DETAIL: amounts(call)[0] }),
  'GET_INV_AMOUNTS EIP_INV_DTLS': (call) => done({ DETAIL: amounts(call) }),
  ...Object.fromEntries(
    ['PAY_INV', 'PAY_PAY_INV'].map((page) => [
      `GET_PAYINV_ACC_VALUE ${page}`,
      (call: Call) => done({ DETAIL: { DETAIL: accountsIn(call, call.params.PAYMENT_CCY) } }),
    ]),
  ),
  'GET_PAY_IND EIP_INV_DTLS': () => done({ DETAIL: { PAY_IND: [{ PAYMENT_LEVEL: 'PARTIAL' }] }, CURRENT_BUSINESS_DATE: businessDay() }),
  'GET_INV_ITEMS EIP_INV_DTLS': ({ params: { INVOICE_REF_NUMBER, INPUT_REFERENCE_NO }, ledger, user }) => {
    const invoice = findInvoice(ledger, user.gcif, INVOICE_REF_NUMBER);
    const paid = invoice ? itemsPaid(ledger, user.gcif, invoice, INPUT_REFERENCE_NO) : [];
    // Items are known by their position, and the paid ones are listed as text, hence the String
    // around the index. The order of linesOf must therefore stay the same between payments.
    const items = linesOf(invoice).map((item, index) => ({ ...item, PAID_IND: paid.includes(String(index)) ? 'Y' : 'N' }));
    return done({ DETAIL: { GRID_DATA: items } });
  },
  'HIST_VIEW AMD_HIST': (call) => done({ RESULT_VALUE: (invoiceNamed(call)?.changes ?? []).map(amendment) }),
  'HISTEIP_VIEW INFUP_AMHSEIP': (call) => records((invoiceNamed(call)?.changes ?? []).map(amendment)),
  'EIPHIST_VIEW PO_AMEND_EIP': (call) => records((orderNamed(call)?.changes ?? []).map(amendment)),
  'EIPHIST_VIEW EIP_REJ': refusalOf(invoiceNamed),
  'EIPHIST_VIEW EIP_PO_REJ': refusalOf(orderNamed),
  'GET_PAYMENT_DETAILS EPAY_DTLS': (call) => records(paymentRows(call).toReversed()),
  'INVOICE_DATA_TO_HOST CVIRINV': paper,
  'CREATE_INIT_ACTION REG_VIR': ({ user: { gcif } }) => done({ CORPORATE_NAME: [{ CORPORATE_ID: gcif, CORPORATE_NAME: nameOf(gcif) }] }),
};

/**
 * Each entry holds product, subproduct and function in this order. The share below keys them by
 * the last two, so ['EIP', 'EIPP', 'CNRPUR'] is found under "EIPP CNRPUR", and two entries that
 * differ only in product would overwrite each other.
 */
const functions = [
  ['COLREC', 'CNREIPP', 'EIPINVIR'],
  ['EIP', 'EIPP', 'CNRBUYINV'],
  ['EIP', 'EIPP', 'CNRPUR'],
  ['EIP', 'EIPP', 'CNRINV'],
  ['EIP', 'EIPP', 'CNROFFPAY'],
  ['RCANDPY', 'PYINPO', 'AMINV'],
  ['EIPPRP', 'PYINPO', 'PAYINV'],
  ['EIPPRP', 'CUSER', 'VSBLTY'],
];

/** What a company starts here. A phone shows icons where a desk has a menu. */
const services: Record<string, Pair> = {
  RECPAY_CREATE_INV: ['Write an invoice', 'إصدار فاتورة'],
  RECPAY_CREATE_INV_EIPP: ['Enter a supplier’s invoice', 'إدخال فاتورة مورد'],
  RECPAY_CREATE_PO: ['Write an order', 'إصدار أمر شراء'],
  EIP_CREATE_PO: ['Order at the fish market', 'طلب من سوق السمك'],
  EIP_FILE_UPLOAD: ['File for the fish market', 'ملف لسوق السمك'],
  EIP_REGISTER_VIRTUAL: ['Register a virtual account', 'تسجيل حساب افتراضي'],
};

/**
 * The services table feeds both the icons of the start list and the entries of the New menu, so an
 * addition there shows up in both.
 */
export const invoices: Share[] = [
  ...invoiceForms,
  ...invoiceLists,
  ...invoiceFiles,
  ...marketUploads,
  {
    replies,
    checks,
    functions: Object.fromEntries(
      functions.map(([PRODUCT, SUBPROD, FUNCTION]) => [`${SUBPROD} ${FUNCTION}`, { PRODUCT, SUBPROD, FUNCTION }]),
    ),
    texts,
  },
  startList({ widget: 'WGT_INVOICE_SERVICES', title: ['New', 'جديد'], codes: ['EIPPRP', 'EIPINQ', 'PAYINV'], icons: services }),
  forPhones(
    workspace(
      'INVOICES',
      ['Invoices', 'الفواتير'],
      [
        [['Received', 'الواردة'], 'WGT_PAY_INV_EIPPRP', 'WGT_EIPP_INVOICE_SUMM', 'WGT_INVOICE_SERVICES'],
        [['Issued', 'الصادرة'], 'WGT_REC_INV_EIPPRP', 'WGT_EIP_OWN_INVOICES'],
        [
          ['Orders', 'أوامر الشراء'],
          'WGT_PAY_PUR_EIPPRP',
          'WGT_REC_PUR_EIPPRP',
          'WGT_EIP_OWN_ORDERS',
          'WGT_SEL_PURCHASE_ORDER',
          'WGT_ORDER_TEMPLATES',
        ],
        [['Sent files', 'الملفات المرسلة'], 'WGT_PENDAUTH_FUPLD_EIP', 'WGT_REJTRAN_FUPLD_EIP', 'WGT_PENDVER_FUPLD_EIP'],
        [['Credit notes', 'الإشعارات الدائنة'], 'WGT_BUYER_CREDIT_NOTES', 'WGT_EIP_VIRTUAL_ACNT'],
      ],
    ),
    'WGT_INVOICE_SERVICES',
  ),
  workspaceMenu('INVOICES', { NEW_INVOICE: { label: ['New', 'جديد'], entries: startMenu(services) } }),
];
