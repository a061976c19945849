import { list, type Column } from '../build';
import { amountText } from '../money';
import type { Call, Rows, Share } from '../share';
import { transactionRow, visibleTo, type Fields } from '../transactions';
import { words, type Pair } from '../words';
import {
  bookOf,
  concerns,
  dueOn,
  findInvoice,
  findOrder,
  inBoth,
  isBeingDecided,
  isKnownTo,
  itemsFor,
  movedByBank,
  nameOf,
  notInvoiced,
  paidOtherwise,
  paymentsOf,
  programmes,
  seenBy,
  stateOf,
  sumOf,
  waitingFor,
  findProgramme,
  type Invoice,
  type Order,
  type Product,
} from './book';
import { leftOfMeans, unconfirmedFor } from './requests';
import { dateOrder } from '../dates';
import { daysAfter } from '../investments/terms';
import { lineUnits } from './sums';

const codesOf: Record<Product, readonly [string, string, string]> = { RP: ['EIPPRP', 'EIPINQ', 'PAYINV'], EIP: ['EIP', 'EIPP', 'CNRINV'] };
const title = (of: Pair, id: string): Pair => [`${of[0]} - ${id}`, `${of[1]} - ${id}`];

/** The parties and the programme, under all the names that the lists know. */
function parties({ programme: { id, name, buyer, seller }, currency, papers = [], refusal }: Order, gcif: string): Fields {
  const [BUYER_NAME, SUPPLIER_NAME] = [nameOf(buyer), nameOf(seller)];
  return {
    PROGRAM_ID: id,
    PROGRAM_NAME: words(...title(name, id)),
    RELATIONSHIP_ID: id,
    BUYER_NAME,
    BUYER_CODE: buyer,
    BUYER_ID: buyer,
    BUYER_CIF: buyer,
    BUYER_INTERNAL_CIF: buyer,
    SUPPLIER_NAME,
    SUPPLIER_CODE: seller,
    SUPPLIER_ID: seller,
    SELLER_ID: seller,
    SELLER_NAME: SUPPLIER_NAME,
    SELLER_CIF: seller,
    SELLER_CODE: seller,
    SUPPLIER_INTERNAL_CIF: seller,
    SELLER_INTERNAL_CIF: seller,
    CORPORATE_NAME_REC: SUPPLIER_NAME,
    CORPORATE_NAME_PO_PAY: BUYER_NAME,
    CORPORATE_NAME: BUYER_NAME,
    ENTITY_CODE: seller,
    CURRENCY: currency,
    INV_CCY: currency,
    REJECT_REASON: refusal?.reason ?? '',
    REJECT_REMARKS: refusal?.remarks ?? '',
    DOCUMENTS: papers.map(({ title: FILE_NAME, names }) => ({ FILE_NAME, ENCRYPT_FILENM: names[gcif] })),
  };
}

export function invoiceRow({ ledger, user }: Pick<Call, 'ledger' | 'user'>, invoice: Invoice): Fields {
  const { reference, number, currency, date, due, amount, items, discount, tax, early, late, changes, refusal, status, orders } = invoice;
  const seen = seenBy(ledger, user.gcif);
  const { paid, left, penalty } = dueOn(seen, invoice);
  const text = (units = 0) => amountText(units, currency);
  const state = stateOf(seen, invoice);
  const payments = paymentsOf(seen, invoice).map(({ transaction }) => transaction);
  const waiting = waitingFor(seen, invoice);
  const planned = state === 'Paid' ? payments.find((each) => each.due)?.due : undefined;
  const isDecided = isBeingDecided(ledger, user.gcif, invoice);
  const reported = unconfirmedFor(seen, bookOf(ledger).means, invoice);
  const isReported = left > 0 && reported > 0;
  const isPast = left + penalty > 0 && dateOrder(due) < Date.now() - 24 * 60 * 60 * 1000;
  return {
    ...parties(invoice, user.gcif),
    INVOICE_NUMBER: number,
    INVOICE_REF_NUMBER: reference,
    INVOICE_REF_NO: reference,
    KEYFIELD: number,
    HOST_REF_NUM: reference,
    CNR_REF_NO: reference,
    INVOICE_DATE: date,
    INVOICE_DUE_DATE: due,
    STATUS: state,
    STATUS_DESC: planned
      ? words(`Paid on ${planned}`, `تُسدد في ${planned}`)
      : inBoth(
          waiting
            ? 'Payment waits'
            : isDecided
              ? 'Decision waits'
              : isReported
                ? 'Reported'
                : isPast && status === 'Accepted'
                  ? 'Overdue'
                  : state,
        ),
    DECISION_IND: isDecided ? 'Y' : 'N',
    INVOICETYPE: '',
    INVOICE_TYPE: '',
    INVOICE_AMT: text(amount),
    INVOICE_AMOUNT: text(amount),
    GROSS_INV_AMT_RECV: text(sumOf(items, currency)),
    TRADE_DISC_AMT: text(discount),
    ADJUSTMENT_AMT: text(sumOf(items, currency) - discount + tax - amount),
    TAX_AMT_RECV: text(tax),
    EAR_PYMNT_DISCAMT_RECV: text(early?.amount),
    LATE_PYMNTAMT_RECV: text(late?.amount),
    EARLY_UNTIL: early ? daysAfter(date, early.days) : '',
    LATE_AFTER: late ? daysAfter(due, late.days) : '',
    OUT_STANDING_AMT: text(left + penalty),
    OUTSTANDING_AMOUNT: text(left + penalty),
    PAID_AMT: text(paid),
    PAID_AMOUNT: text(paid),
    REPORTED_AMT: isReported ? text(reported) : '',
    PAST_DATE_FLG: isPast ? 'Y' : 'N',
    PAYINVOICE_COUNT: String(waiting),
    AMENDED_IND: changes.length ? 'Y' : 'N',
    REJECTED_IND: refusal ? 'Y' : 'N',
    ORDER_IND: orders.length ? 'Y' : 'N',
  };
}
export function orderRow({ ledger, user }: Pick<Call, 'ledger' | 'user'>, order: Order): Fields {
  const { reference, number, currency, date, due, amount, status, changes, refusal } = order;
  const waiting = ledger.transactions.filter(
    ({ data, functionCode, status: at }) =>
      data.PO_REF_NO === reference && ['AMPOS', 'CNRAMEND'].includes(functionCode) && ['RA', 'IO'].includes(at),
  );
  const total = amountText(amount, currency);
  const isDecided = isBeingDecided(ledger, user.gcif, order);
  return {
    ...parties(order, user.gcif),
    PO_NUMBER: number,
    PURCHASE_ORD_NO: number,
    PURCHASE_ORDER_NUMBER: number,
    PO_REF_NO: reference,
    PURODR_REF_NUMBER: reference,
    PO_NO: reference,
    CNR_PO_NO: reference,
    WCH_PO_NO: reference,
    TOTAL_PO_AMOUNT: total,
    GRAND_TOT_AMT: total,
    PURCHASE_ORDER_VALUE: total,
    PO_AMOUNT: total,
    PO_CCY: currency,
    PO_DATE: date,
    PURCH_ORD_DATE: date,
    PO_COMPLETION_DATE: due,
    PURCH_ORD_COMP_DATE: due,
    PURCHASE_ORDER_COMPLETION_DATE: due,
    INVOICE_DUE_DATE: due,
    STATUS: status,
    TXN_STATUS: status,
    STATUS_CODE: status,
    STATUS_DESC: inBoth(isDecided ? 'Decision waits' : status),
    DECISION_IND: isDecided ? 'Y' : 'N',
    AMENDPO_COUNT: String(waiting.length),
    CHANGES_READ: String(changes.length),
    WHTHER_FINANCED: 'No',
    AMENDED_IND: changes.length ? 'Y' : 'N',
    REJECTED_IND: refusal ? 'Y' : 'N',
    INVOICED_IND: bookOf(ledger).invoices.some(({ orders, programme }) => programme === order.programme && orders.includes(number))
      ? 'Y'
      : 'N',
  };
}

const money = (ccy: string) => ({ LINKED_SOURCE_CCY: ccy, FLD_APPEND_CURRENCY_MODE: 'SUFFIX' });
const later = { place: 'details' as const };
const status: Column = ['STATUS_DESC', ['Status', 'الحالة']];

interface Listed {
  widget: string;
  name: Pair;
  product: Product;
  /** As whom the company sees them. */
  as: 'buyer' | 'seller';
  menu: Record<string, Pair | { label: Pair; needs: string }>;
  /** Items of the menu that also do it to several rows at once. */
  several?: string[];
}
const group = (as: Listed['as'], several: string[] = []) => ({
  kind: 'GROUP',
  more: {
    // What is open goes into other people's tables.
    FLD_TOOLS_LIST: 'refresh,collapse,print,excel',
    FLD_GROUPING_COLUMNS: [as === 'buyer' ? 'SUPPLIER_NAME' : 'BUYER_NAME'],
    ...(several.length && {
      FLD_SELECTION_TYPE: 'MULTIPLE',
      FLD_BBAR_BUTTONS: {
        POSITIVE_BUTTONS: several.map((id) => ({
          FLD_BBAR_BTN_ID: id,
          FLD_BTN_DISPLAY_NM: id,
          FLD_CHANNEL_ID: 'A',
          ACTION_CODE: 'SAVE_TXN',
        })),
        NEGATIVE_BUTTONS: [],
      },
    }),
  },
});
const other = (as: Listed['as']): Column =>
  as === 'buyer' ? ['SUPPLIER_NAME', ['Supplier', 'المورد'], 'string', later] : ['BUYER_NAME', ['Buyer', 'المشتري'], 'string', later];

const isOver = ({ OUT_STANDING_AMT }: Fields): boolean => !/[1-9]/.test(String(OUT_STANDING_AMT));
const invoiceList = ({ widget, name, product, as, menu, several }: Listed): Share =>
  list({
    widget,
    title: name,
    codes: codesOf[product],
    menu,
    ...group(as, several),
    rows: (call) =>
      bookOf(call.ledger)
        .invoices.filter(({ programme }) => programme.product === product && programme[as] === call.user.gcif)
        .map((each) => invoiceRow(call, each))
        .toReversed()
        // What is done with stays to be read, behind all that is open.
        .toSorted((one, other) => Number(isOver(one)) - Number(isOver(other))),
    columns: [
      ['INVOICE_NUMBER', ['Invoice', 'الفاتورة'], 'string', { FLD_DD_REQ_IND: product === 'EIP' ? 'Y' : 'N' }],
      ['OUT_STANDING_AMT', ['Still open', 'المتبقي'], 'amount', money('CURRENCY')],
      ['INVOICE_DUE_DATE', ['Due on', 'تاريخ الاستحقاق'], 'date'],
      status,
      ['INVOICE_AMT', ['Amount', 'المبلغ'], 'amount', { ...money('CURRENCY'), ...later }],
      ['PAID_AMT', ['Paid', 'المسدد'], 'amount', { ...money('CURRENCY'), ...later }],
      ['INVOICE_DATE', ['Issued on', 'تاريخ الإصدار'], 'date', later],
      ['PROGRAM_NAME', ['Programme', 'البرنامج'], 'string', later],
      other(as),
    ],
  });
const orderList = ({ widget, name, product, as, menu, several }: Listed): Share =>
  list({
    widget,
    title: name,
    codes: codesOf[product],
    menu,
    ...group(as, several),
    rows: (call) =>
      bookOf(call.ledger)
        .orders.filter(({ programme }) => programme.product === product && programme[as] === call.user.gcif)
        .map((each) => orderRow(call, each))
        .toReversed(),
    columns: [
      ['PO_NUMBER', ['Order', 'أمر الشراء']],
      ['TOTAL_PO_AMOUNT', ['Amount', 'المبلغ'], 'amount', money('CURRENCY')],
      ['PO_COMPLETION_DATE', ['Complete by', 'تاريخ الإنجاز'], 'date'],
      status,
      ['PO_DATE', ['Ordered on', 'تاريخ الطلب'], 'date', later],
      ['PROGRAM_NAME', ['Programme', 'البرنامج'], 'string', later],
      other(as),
    ],
  });

const make = (label: Pair) => ({ label, needs: 'SAVE_TXN' });
const details: Pair = ['Details', 'التفاصيل'];
const payments: Pair = ['Payments', 'المدفوعات'];
const itsOrders: Pair = ['Orders', 'أوامر الشراء'];
const changes: Pair = ['Changes', 'التعديلات'];
const whyRejected: Pair = ['Why rejected', 'سبب الرفض'];
const cancel = make(['Cancel', 'إلغاء']);
const decision = make(['Accept or reject', 'قبول أو رفض']);

// ---- what stands behind one of them

const named = ({ INVOICE_NUMBER, INVOICE_REF_NO, CNR_REF_NO }: Call['params']): string => INVOICE_NUMBER || INVOICE_REF_NO || CNR_REF_NO;
const invoiceOf = ({ ledger, user, params }: Call) => findInvoice(ledger, user.gcif, named(params));
const orderOf = ({ ledger, user, params: { CNR_PO_NO, PO_REF_NO, PO_NO, PURCHASE_ORDER_NUMBER } }: Call) =>
  findOrder(ledger, user.gcif, CNR_PO_NO || PO_REF_NO || PO_NO || PURCHASE_ORDER_NUMBER);
/** The items with what each comes to, less its own discount. */
export const linesOf = (invoice?: Invoice): Fields[] =>
  invoice?.items.map((item) => ({ ...item, TOTAL_AMOUNT: amountText(lineUnits(item, invoice.currency), invoice.currency) })) ?? [];
const itemColumns: Column[] = [
  ['ITEM_DESCRIPTION', ['Item', 'الصنف']],
  ['QUANTITY', ['Quantity', 'الكمية']],
  ['TOTAL_AMOUNT', ['Amount', 'المبلغ'], 'amount', money('CURRENCY_ITEM')],
  ['ITEM_CODE', ['Code', 'الرمز'], 'string', later],
  ['UNIT_PRICE', ['Price', 'السعر'], 'string', later],
  ['UOM', ['Unit', 'الوحدة'], 'string', later],
];
const inside = (widget: string, name: Pair, columns: Column[], rows: Rows, menu?: Record<string, Pair>): Share =>
  list({ widget, title: name, columns, rows, ...(menu && { menu }), codes: codesOf.RP });

const means: Rows = ({ ledger, user, params: { PAY_TYPE, SUPPLIER_ID, BUYER_ID, PAYMENT_D_CCY } }) =>
  bookOf(ledger)
    .means.filter(
      ({ kind, buyer, seller, currency }) =>
        kind === PAY_TYPE && buyer === BUYER_ID && seller === SUPPLIER_ID && (!PAYMENT_D_CCY || currency === PAYMENT_D_CCY),
    )
    .filter(isKnownTo(user.gcif))
    .map((each) => {
      const { reference, number, amount, currency, date } = each;
      const [whole, left, used] = [amount, leftOfMeans(ledger, each), amount - leftOfMeans(ledger, each)].map((units) =>
        amountText(units, currency),
      );
      return {
        PI_PAY_REF_CHQ: reference,
        PI_PAY_REF_CASH: reference,
        PI_PAY_REF_CREDIT: reference,
        PI_PAY_REF_EFT: reference,
        PI_PAY_REF_ACS: reference,
        PI_PAY_REF_OTHER: reference,
        LEFT: left,
        AMT_UTIL: used,
        PI_CHQ_NO: number,
        PI_DEP_SLIP_NO: number,
        PI_CREDIT_NOTE_REF: number,
        PI_EFT_REF_NO: number,
        PI_ACS_UMR: number,
        PI_CHQ_AMT_UTIL: used,
        PI_CHQ_AMT: whole,
        PI_AMOUNT: whole,
        PI_CREDIT_NOTE_AMT: whole,
        PI_EFT_AMT: whole,
        PI_ACS_AMT: whole,
        PI_CHQ_CCY: currency,
        PI_CCY: currency,
        PI_CREDIT_NOTE_CCY: currency,
        PI_EFT_CCY: currency,
        PI_ACS_CCY: currency,
        PI_CHQ_DT: date,
        PI_TRANS_DT: date,
        PI_CREDIT_NOTE_DT: date,
        PI_EFT_TRANS_DT: date,
        PI_ACS_TRANS_DT: date,
      };
    });

export const invoiceLists: Share[] = [
  invoiceList({
    widget: 'WGT_PAY_INV_EIPPRP',
    name: ['Received', 'الواردة'],
    product: 'RP',
    as: 'buyer',
    menu: {
      RECPAY_ACC_INV_VIEW: decision,
      RECPAY_PAY_INVOICE: make(['Pay', 'سداد']),
      PAY_INV_DETAILS: details,
      PAY_INV_PAYMENTS: payments,
      EIP_VW_PO_DET: itsOrders,
      AMENDMENT_PAY_HY_VIEW: changes,
    },
    several: ['RECPAY_ACC_INV_VIEW'],
  }),
  invoiceList({
    widget: 'WGT_REC_INV_EIPPRP',
    name: ['Issued', 'الصادرة'],
    product: 'RP',
    as: 'seller',
    menu: {
      RECPAY_AMD_INV_VIEW: make(['Change', 'تعديل']),
      CANCEL_INVOICE_VIEW_RECPAY: make(['Cancel', 'إلغاء']),
      RECPAY_REC_PAY_INVOICE: make(['Settle', 'تسوية']),
      INVOICE_DEBIT_WRTE_OFF: make(['Write off', 'شطب']),
      REC_INV_DETAILS: details,
      REC_INV_PAYMENTS: payments,
      EIP_VW_PO_DET: itsOrders,
    },
  }),
  invoiceList({
    widget: 'WGT_EIPP_INVOICE_SUMM',
    name: ['Presented to us', 'الفواتير المقدمة إلينا'],
    product: 'EIP',
    as: 'buyer',
    menu: {
      EIP_ACC_REJ_INV: decision,
      EIP_INV_PAY: make(['Pay', 'سداد']),
      EIP_VW_INVOICE: ['Invoice', 'الفاتورة'],
      EIP_VW_ITEM_PAY_DET: ['Items', 'الأصناف'],
      EIP_VW_PO_DET: itsOrders,
      EIP_VW_PAYMNT_DET: payments,
      EIP_VW_AMD_HIS: changes,
      EIP_VW_REJ_REASN: whyRejected,
    },
    several: ['EIP_INV_PAY', 'EIP_ACC_REJ_INV'],
  }),
  invoiceList({
    widget: 'WGT_EIP_OWN_INVOICES',
    name: ['Presented by us', 'الفواتير المقدمة منا'],
    product: 'EIP',
    as: 'seller',
    menu: { RECPAY_REC_PAY_INVOICE: make(['Settle', 'تسوية']), REC_INV_DETAILS: details, REC_INV_PAYMENTS: payments },
  }),
  orderList({
    widget: 'WGT_PAY_PUR_EIPPRP',
    name: ['Our orders', 'أوامر الشراء الصادرة'],
    product: 'RP',
    as: 'buyer',
    menu: { AMEND_PO_VIEW: make(['Change', 'تعديل']), CANCEL_OWN_PO: cancel, PAY_PO_DETAILS: details },
  }),
  orderList({
    widget: 'WGT_REC_PUR_EIPPRP',
    name: ['Orders from buyers', 'أوامر الشراء الواردة'],
    product: 'RP',
    as: 'seller',
    menu: { ACCEPT_REJ_VIEW: decision, REC_PO_DETAILS: details },
    several: ['ACCEPT_REJ_VIEW'],
  }),
  orderList({
    widget: 'WGT_SEL_PURCHASE_ORDER',
    name: ['Orders at the fish market', 'أوامر سوق السمك'],
    product: 'EIP',
    as: 'seller',
    menu: {
      CANCEL_PO_MENU: cancel,
      SEL_PO_DETAILS: details,
      EIP_VW_INV_DET_MENU: ['Invoices', 'الفواتير'],
      EIP_CNR_PO_AMEND: changes,
      EIP_POVW_REJ_REASN: whyRejected,
    },
    several: ['CANCEL_PO_MENU'],
  }),
  orderList({
    widget: 'WGT_EIP_OWN_ORDERS',
    name: ['Our orders at the fish market', 'أوامرنا في سوق السمك'],
    product: 'EIP',
    as: 'buyer',
    menu: { EIP_AMEND_PO: make(['Change', 'تعديل']), CANCEL_OWN_PO: cancel, SEL_PO_DETAILS: details },
  }),
  list({
    widget: 'WGT_BUYER_CREDIT_NOTES',
    title: ['Credit notes', 'الإشعارات الدائنة'],
    codes: codesOf.EIP,
    menu: { CREDIT_NOTE_DETAILS: details },
    rows: ({ ledger, user }) =>
      bookOf(ledger)
        .means.filter(({ kind, buyer }) => kind === 'N' && buyer === user.gcif)
        .map((note) => ({
          MEMO_TYPE: words('Credit note', 'إشعار دائن'),
          MEMO_DUE_DATE: '',
          SUPPLIER_NAME: nameOf(note.seller),
          SUPPLIER_CODE: note.seller,
          VA_NUMBER: '',
          PROGRAM_NAME: words(...title(programmes[0].name, 'R1')),
          PROGRAM_ID: 'R1',
          CREDIT_NOTE_REF_NUMBER: note.reference,
          CREDIT_NOTE_DATE: note.date,
          CREDIT_NOTE_AMOUNT: amountText(note.amount, note.currency),
          AVAILABLE_AMOUNT: amountText(leftOfMeans(ledger, note), note.currency),
          CURRENCY: note.currency,
          STATUS: words('Open', 'مفتوح'),
        })),
    columns: [
      ['CREDIT_NOTE_REF_NUMBER', ['Credit note', 'الإشعار الدائن']],
      ['AVAILABLE_AMOUNT', ['Left', 'المتبقي'], 'amount', money('CURRENCY')],
      ['SUPPLIER_NAME', ['Supplier', 'المورد']],
      ['CREDIT_NOTE_DATE', ['Date', 'التاريخ'], 'date'],
    ],
  }),
  list({
    widget: 'WGT_EIP_VIRTUAL_ACNT',
    title: ['Virtual accounts', 'الحسابات الافتراضية'],
    codes: codesOf.EIP,
    menu: { EIP_PAY_VIRTUAL: make(['Pay into it', 'الدفع إليه']) },
    rows: ({ ledger, user }) =>
      bookOf(ledger)
        .virtual.filter(({ gcif }) => gcif === user.gcif)
        .map(({ number, name, nickname }) => ({ VIRTUAL_ACC_NO: number, SUPPLIER_NAME: name, VR_NICK_NAME: nickname })),
    columns: [
      ['VR_NICK_NAME', ['Name', 'الاسم']],
      ['VIRTUAL_ACC_NO', ['Number', 'الرقم']],
      ['SUPPLIER_NAME', ['Supplier', 'المورد']],
    ],
  }),
  list({
    widget: 'WGT_ORDER_TEMPLATES',
    title: ['Order again', 'نماذج أوامر الشراء'],
    codes: codesOf.RP,
    menu: { ORDER_AGAIN: make(['Order again', 'طلب مجدداً']) },
    rows: ({ ledger, user }) =>
      ledger.transactions
        .filter((each) => each.functionCode === 'CRPOS' && each.status === 'TMP' && visibleTo(user, each))
        .map((each) => ({ ...transactionRow(each), TEMPLATE_REF_NO: each.reference, TEMPLATE_NAME: each.data.INPUT_TMPLT_NAME })),
    columns: [
      ['TEMPLATE_NAME', ['Name', 'الاسم']],
      ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', money('TXN_CCY')],
      ['TXN_TO', ['Supplier', 'المورد']],
    ],
  }),

  inside(
    'WGT_INVOICE_ITEMS',
    ['Items', 'الأصناف'],
    [...itemColumns, ['DISC_AMTT', ['Discount', 'الخصم'], 'amount', { ...money('CURRENCY_ITEM'), ...later }]],
    (call) => linesOf(invoiceOf(call)),
  ),
  inside('WGT_ORDER_ITEMS', ['Items', 'الأصناف'], itemColumns, (call) => orderOf(call)?.items ?? []),
  inside(
    'WGT_INVOICE_PAYMENTS',
    ['Payments', 'المدفوعات'],
    [
      ['PAYMENT_DATE', ['Paid on', 'تاريخ الدفع'], 'date'],
      ['PAYMENT_AMT', ['Amount', 'المبلغ'], 'amount', money('PAYMENT_CCY')],
      ['STATUS_DESC', ['Status', 'الحالة']],
      ['PAYMENT_MODE', ['How', 'الطريقة'], 'string', later],
    ],
    (call) => paymentRows(call),
  ),
  inside(
    'WGT_ORDER_INVOICES',
    ['Invoices', 'الفواتير'],
    [['INVOICE_NUMBER', ['Invoice', 'الفاتورة']], ['INVOICE_AMT', ['Amount', 'المبلغ'], 'amount', money('CURRENCY')], status],
    (call) => {
      const order = orderOf(call);
      return bookOf(call.ledger)
        .invoices.filter(({ programme, orders }) => order && programme === order.programme && orders.includes(order.number))
        .map((each) => invoiceRow(call, each));
    },
  ),
  inside(
    'WGT_INVOICE_ORDERS',
    ['Orders', 'أوامر الشراء'],
    [['PO_NUMBER', ['Order', 'أمر الشراء']], ['TOTAL_PO_AMOUNT', ['Amount', 'المبلغ'], 'amount', money('CURRENCY')], status],
    (call) => {
      const invoice = invoiceOf(call);
      return bookOf(call.ledger)
        .orders.filter(({ programme, number }) => programme === invoice?.programme && invoice.orders.includes(number))
        .map((each) => orderRow(call, each));
    },
    { PAY_PO_DETAILS: details },
  ),
  inside(
    'WGT_CATALOGUE',
    ['Items', 'الأصناف'],
    [
      ['ITEM_CODE', ['Code', 'الرمز']],
      ['ITEM_DESCRIPTION', ['Item', 'الصنف']],
      ['UNIT_PRICE', ['Price', 'السعر'], 'string', { FLD_SORTABLE_IND: 'N' }],
    ],
    ({ params }) => itemsFor(params.RELATIONSHIP_ID || params.EIP_RELATIONSHIP_ID, params.CURRENCY || params.EIP_CURRENCY_ITEM),
  ),
  inside(
    'WGT_COUNTERPARTIES',
    ['Companies', 'الشركات'],
    [
      ['BUYER_NAME', ['Company', 'الشركة']],
      ['BUYER_ID', ['Number', 'الرقم']],
    ],
    ({ params: { RELATIONSHIP_ID }, user }) => {
      const programme = findProgramme(RELATIONSHIP_ID);
      const gcif = programme && [programme.buyer, programme.seller].find((each) => each !== user.gcif);
      return gcif ? [{ BUYER_NAME: nameOf(gcif), BUYER_ID: gcif, SUPPLIER_NAME: nameOf(gcif), SUPPLIER_ID: gcif }] : [];
    },
  ),
  inside(
    'WGT_OPEN_ORDERS',
    ['Orders', 'أوامر الشراء'],
    [
      ['PO_NUMBER', ['Order', 'أمر الشراء']],
      ['PO_AMOUNT', ['Amount', 'المبلغ'], 'amount', money('PO_CCY')],
    ],
    (call) => openOrders(call),
  ),
  inside(
    'WGT_PAYMENT_MEANS',
    ['Paid already', 'المدفوع مسبقاً'],
    [
      ['PI_PAY_REF_CHQ', ['Reference', 'المرجع']],
      ['LEFT', ['Left', 'المتبقي'], 'amount', money('PI_CCY')],
    ],
    means,
  ),
  inside('WGT_INVOICE_CURRENCIES', ['Currencies', 'العملات'], [['ISO_ALPHA_CURRENCY_CODE', ['Currency', 'العملة']]], ({ ledger, user }) =>
    [...new Set(ledger.accounts.filter(({ gcif }) => gcif === user.gcif).map(({ currency }) => currency))].map(
      (ISO_ALPHA_CURRENCY_CODE) => ({ ISO_ALPHA_CURRENCY_CODE }),
    ),
  ),
];

export const openOrders = ({ ledger, user, params: { RELATIONSHIP_ID, CURRENCY } }: Call): Fields[] =>
  bookOf(ledger)
    .orders.filter(
      (each) =>
        concerns(user.gcif)(each) &&
        each.status === 'Accepted' &&
        each.programme.id === findProgramme(RELATIONSHIP_ID)?.id &&
        each.currency === CURRENCY,
    )
    .flatMap((each) => {
      const items = notInvoiced(ledger, each);
      const PO_AMOUNT = amountText(sumOf(items, each.currency), each.currency);
      return items.length ? [{ ...orderRow({ ledger, user }, each), PO_AMOUNT }] : [];
    });

export function paymentRows(call: Call): Fields[] {
  const invoice = invoiceOf(call);
  if (!invoice) return [];
  const { currency, paidBefore, date } = invoice;
  const before = paidBefore
    ? [{ PAYMENT_DATE: date, PAYMENT_AMT: amountText(paidBefore, currency), PAYMENT_CCY: currency, STATUS_DESC: words('Paid', 'مسددة') }]
    : [];
  return [
    ...before,
    ...paymentsOf(seenBy(call.ledger, call.user.gcif), invoice).map(({ transaction: { data, status: at, due }, share }) => ({
      PAYMENT_DATE: data.PAYMENT_DATE,
      PAYMENT_AMT: amountText(share.amount, currency),
      PAYMENT_CCY: currency,
      PAYMENT_MODE: words(...(paidOtherwise[String(data.PAYMENT_MODE)] ?? movedByBank[String(data.PAYON_MODE)] ?? movedByBank.AC)),
      REMARKS: data.PAYMENT_REMARKS ?? data.EIP_PAYMENT_REMARKS,
      STATUS_DESC:
        at !== 'AH'
          ? words('Waits for approval', 'بانتظار الاعتماد')
          : due
            ? words('Approved for that day', 'معتمدة لذلك اليوم')
            : words('Paid', 'مسددة'),
    })),
  ];
}
