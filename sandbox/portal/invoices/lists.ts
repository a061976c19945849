/*
 * Declares the lists of invoices, orders, credit notes, virtual accounts and templates, and the
 * smaller lists that open behind a single document. Two builders, one for invoices and one for
 * orders, turn a short description into a grouped list: they filter the book by product and by the
 * company's side, make rows, and pass these through listed for the widget. Column names come from
 * nameIn with the same widget, so rows and columns have to agree on it. Rows are functions of the
 * call, so they are worked out from the ledger whenever a list is asked for.
 */
import { currencyFrom, list, type Column } from '../build';
import { amountText } from '../money';
import type { Rows, Share } from '../share';
import { transactionRow, visibleTo, type Fields } from '../transactions';
import { words, type Pair } from '../words';
import { bookOf, itemsFor, nameOf, programmes, findProgramme, type Product } from './book';
import { listed, nameIn } from './names';
import { leftOfMeans } from './paying';
import { invoiceOf, invoiceRow, linesOf, means, openOrders, orderOf, orderRow, paymentRows, title } from './rows';

/**
 * The grouped lists pick their codes by product, whereas the lists made by inside take those of RP
 * throughout.
 */
const codesOf: Record<Product, readonly [string, string, string]> = { RP: ['EIPPRP', 'EIPINQ', 'PAYINV'], EIP: ['EIP', 'EIPP', 'CNRINV'] };

/**
 * Options for a column that belongs in the details of a row. Where a column also needs a currency,
 * the two objects are merged, as a column takes only one.
 */
const later = { place: 'details' as const };
const status: Column = ['STATUS_DESC', ['Status', 'الحالة']];

/**
 * What sets one grouped list apart from another. Product and side together decide which documents
 * it shows, so the same invoice appears to its buyer in one list and to its seller in another.
 */
interface Listed {
  widget: string;
  name: Pair;
  product: Product;
  /** Whether the company sees them as their buyer or their seller. */
  as: 'buyer' | 'seller';
  /**
   * A bare pair is only a label. The longer form adds the permission an item needs, as make builds
   * it.
   */
  menu: Record<string, Pair | { label: Pair; needs: string }>;
  /** Menu items that also work on several chosen rows at once. */
  several?: string[];
}
/**
 * Adds grouping by the other company, using the same column name that other gives to the list, so
 * the two can't drift apart. Selecting several rows is switched on only if several names at least
 * one item; an empty list adds none of these settings. The ids in several are also keys of the
 * menu in each list below.
 */
const group = ({ widget, as, several = [] }: Listed) => ({
  kind: 'GROUP',
  more: {
    // Users take open invoices over into their own spreadsheets.
    FLD_TOOLS_LIST: 'refresh,collapse,print,excel',
    FLD_GROUPING_COLUMNS: [other(widget, as)[0]],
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
/**
 * A buyer wants to see the supplier and a seller the buyer, so the column shows the opposite of
 * the company's own side. Its first element, the field name, is also what group groups by.
 */
const other = (widget: string, as: Listed['as']): Column =>
  as === 'buyer'
    ? [nameIn(widget, 'SUPPLIER_NAME', 'SELLER_NAME'), ['Supplier', 'المورد'], 'string', later]
    : [nameIn(widget, 'BUYER_NAME', 'CORPORATE_NAME'), ['Buyer', 'المشتري'], 'string', later];

/**
 * Reads the formatted amount rather than a number: without a digit from 1 to 9 nothing is open.
 * "0.00" is over, while "0.05" and "1,250.00" are not. A missing amount counts as over too.
 */
const isOver = ({ OUT_STANDING_AMT }: Fields): boolean => !/[1-9]/.test(String(OUT_STANDING_AMT));
/**
 * Builds a list of invoices for one product and one side. Unlike the list of orders, it puts
 * finished documents last.
 */
const invoiceList = (of: Listed): Share => {
  const { widget, name, product, as, menu } = of;
  // Finds the field name that fits this widget among the given spellings.
  const own = (...ids: string[]) => nameIn(widget, ...ids);
  // Shared by the three amount columns, so they all read their currency from the same field.
  const currency = currencyFrom(own('CURRENCY', 'INV_CCY'));
  return list({
    widget,
    title: name,
    codes: codesOf[product],
    menu,
    ...group(of),
    // The steps depend on their order. Reversing puts the latest entries of the book first, and
    // the sort is stable, so it keeps that order among open and among finished invoices: A open, B
    // finished, C open becomes C, A, B. Sorting has to come before listed, because isOver reads
    // the amount under the name that invoiceRow gives it.
    rows: (call) =>
      bookOf(call.ledger)
        .invoices.filter(({ programme }) => programme.product === product && programme[as] === call.user.gcif)
        .map((each) => invoiceRow(call, each))
        .toReversed()
        // Documents that are finished come after all open ones.
        .toSorted((one, another) => Number(isOver(one)) - Number(isOver(another)))
        .map((row) => listed(widget, row)),
    columns: [
      ['INVOICE_NUMBER', ['Invoice', 'الفاتورة'], 'string', { FLD_DD_REQ_IND: product === 'EIP' ? 'Y' : 'N' }],
      [own('OUT_STANDING_AMT', 'OUTSTANDING_AMOUNT'), ['Still open', 'المتبقي'], 'amount', currency],
      ['INVOICE_DUE_DATE', ['Due on', 'تاريخ الاستحقاق'], 'date'],
      status,
      [own('INVOICE_AMT', 'INVOICE_AMOUNT'), ['Amount', 'المبلغ'], 'amount', { ...currency, ...later }],
      [own('PAID_AMT', 'PAID_AMOUNT'), ['Paid', 'المسدد'], 'amount', { ...currency, ...later }],
      ['INVOICE_DATE', ['Issued on', 'تاريخ الإصدار'], 'date', later],
      ['PROGRAM_NAME', ['Programme', 'البرنامج'], 'string', later],
      other(widget, as),
    ],
  });
};
/**
 * Builds a list of orders in the same way as invoiceList does for invoices, with the spellings
 * that orders use.
 */
const orderList = (of: Listed): Share => {
  const { widget, name, product, as, menu } = of;
  const own = (...ids: string[]) => nameIn(widget, ...ids);
  return list({
    widget,
    title: name,
    codes: codesOf[product],
    menu,
    ...group(of),
    // No sorting by content happens here, so each row can go through listed at once; the latest
    // orders of the book still come first.
    rows: (call) =>
      bookOf(call.ledger)
        .orders.filter(({ programme }) => programme.product === product && programme[as] === call.user.gcif)
        .map((each) => listed(widget, orderRow(call, each)))
        .toReversed(),
    columns: [
      [own('PO_NUMBER', 'PURCHASE_ORD_NO', 'PURCHASE_ORDER_NUMBER'), ['Order', 'أمر الشراء']],
      [
        own('TOTAL_PO_AMOUNT', 'GRAND_TOT_AMT', 'PURCHASE_ORDER_VALUE'),
        ['Amount', 'المبلغ'],
        'amount',
        currencyFrom(own('CURRENCY', 'PO_CCY')),
      ],
      [own('PO_COMPLETION_DATE', 'PURCH_ORD_COMP_DATE', 'PURCHASE_ORDER_COMPLETION_DATE'), ['Complete by', 'تاريخ الإنجاز'], 'date'],
      status,
      [own('PO_DATE', 'PURCH_ORD_DATE'), ['Ordered on', 'تاريخ الطلب'], 'date', later],
      ['PROGRAM_NAME', ['Programme', 'البرنامج'], 'string', later],
      other(widget, as),
    ],
  });
};

/**
 * For menu items that start a transaction: only with SAVE_TXN may a user have them. Items that
 * merely show something use a bare pair instead.
 */
const make = (label: Pair) => ({ label, needs: 'SAVE_TXN' });
/**
 * This label and the four after it carry no need for a permission, as they only open something to
 * read.
 */
const details: Pair = ['Details', 'التفاصيل'];
const payments: Pair = ['Payments', 'المدفوعات'];
const itsOrders: Pair = ['Orders', 'أوامر الشراء'];
const changes: Pair = ['Changes', 'التعديلات'];
const whyRejected: Pair = ['Why rejected', 'سبب الرفض'];
/**
 * Shared by order lists under different ids, so a new wording here changes all of them.
 */
const cancel = make(['Cancel', 'إلغاء']);
/**
 * Stands in the menus of the side that receives a document: buyers for invoices, sellers for
 * orders.
 */
const decision = make(['Accept or reject', 'قبول أو رفض']);

// ---- what stands behind one of them

const itemColumns: Column[] = [
  ['ITEM_DESCRIPTION', ['Item', 'الصنف']],
  ['QUANTITY', ['Quantity', 'الكمية']],
  ['TOTAL_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('CURRENCY_ITEM')],
  ['ITEM_CODE', ['Code', 'الرمز'], 'string', later],
  ['UNIT_PRICE', ['Price', 'السعر'], 'float', later],
  ['UOM', ['Unit', 'الوحدة'], 'string', later],
];
/**
 * Makes a plain list without grouping. The menu is left out altogether if none is given, instead
 * of being passed on as undefined.
 */
const inside = (widget: string, name: Pair, columns: Column[], rows: Rows, menu?: Record<string, Pair>): Share =>
  list({ widget, title: name, columns, rows, ...(menu && { menu }), codes: codesOf.RP });

/**
 * The first eight entries cover each pairing of product and side, once for invoices and once for
 * orders. Menu keys and widget ids are names that other parts of the program refer to, so they
 * can't be renamed here alone.
 */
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
    // Credit notes are the means of kind N that name this company as buyer. What is left is worked
    // out from the ledger for each request, and a note that is used up still stays in the list.
    // The programme's name comes from the first entry of programmes, so the order of that table
    // matters here.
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
      ['AVAILABLE_AMOUNT', ['Left', 'المتبقي'], 'amount', currencyFrom('CURRENCY')],
      ['SUPPLIER_NAME', ['Supplier', 'المورد']],
      ['CREDIT_NOTE_DATE', ['Date', 'التاريخ'], 'date'],
    ],
  }),
  list({
    widget: 'WGT_EIP_VIRTUAL_ACNT',
    title: ['Virtual accounts', 'الحسابات الافتراضية'],
    codes: codesOf.EIP,
    menu: { EIP_PAY_VIRTUAL: make(['Pay into it', 'الدفع إليه']) },
    // Only the company's own accounts are shown, renamed to the fields that the columns read.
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
    // Templates aren't kept in the book: they are transactions with the function CRPOS and the
    // status TMP, and only those visible to this user are listed. The reference and the name are
    // added after the common row and would win over fields of the same name.
    rows: ({ ledger, user }) =>
      ledger.transactions
        .filter((each) => each.functionCode === 'CRPOS' && each.status === 'TMP' && visibleTo(user, each))
        .map((each) => ({ ...transactionRow(each), TEMPLATE_REF_NO: each.reference, TEMPLATE_NAME: each.data.INPUT_TMPLT_NAME })),
    columns: [
      ['TEMPLATE_NAME', ['Name', 'الاسم']],
      ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('TXN_CCY')],
      ['TXN_TO', ['Supplier', 'المورد']],
    ],
  }),

  inside(
    'WGT_INVOICE_ITEMS',
    ['Items', 'الأصناف'],
    [...itemColumns, ['DISC_AMTT', ['Discount', 'الخصم'], 'amount', { ...currencyFrom('CURRENCY_ITEM'), ...later }]],
    (call) => linesOf(invoiceOf(call)),
  ),
  inside('WGT_ORDER_ITEMS', ['Items', 'الأصناف'], itemColumns, (call) => orderOf(call)?.items ?? []),
  inside(
    'WGT_INVOICE_PAYMENTS',
    ['Payments', 'المدفوعات'],
    [
      ['PAYMENT_DATE', ['Paid on', 'تاريخ الدفع'], 'date'],
      ['PAYMENT_AMT', ['Amount', 'المبلغ'], 'amount', currencyFrom('PAYMENT_CCY')],
      ['STATUS_DESC', ['Status', 'الحالة']],
      ['PAYMENT_MODE', ['How', 'الطريقة'], 'string', later],
    ],
    (call) => paymentRows(call),
  ),
  inside(
    'WGT_ORDER_INVOICES',
    ['Invoices', 'الفواتير'],
    [['INVOICE_NUMBER', ['Invoice', 'الفاتورة']], ['INVOICE_AMT', ['Amount', 'المبلغ'], 'amount', currencyFrom('CURRENCY')], status],
    (call) => {
      // May be undefined if the call names no known order. The filter below then lets nothing
      // through, and the list is empty.
      const order = orderOf(call);
      // The number alone isn't enough, since it is compared within a programme: an invoice that
      // names order 17 of another programme must not turn up here.
      return bookOf(call.ledger)
        .invoices.filter(({ programme, orders }) => order && programme === order.programme && orders.includes(order.number))
        .map((each) => invoiceRow(call, each));
    },
  ),
  inside(
    'WGT_INVOICE_ORDERS',
    ['Orders', 'أوامر الشراء'],
    [['PO_NUMBER', ['Order', 'أمر الشراء']], ['TOTAL_PO_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('CURRENCY')], status],
    (call) => {
      // The reverse of the list above, from an invoice to its orders. Without an invoice no
      // programme can match, so the second half of the condition, which reads its orders, isn't
      // reached.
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
      ['UNIT_PRICE', ['Price', 'السعر'], 'float', { FLD_SORTABLE_IND: 'N' }],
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
      // Takes the first side that isn't the user's own company. If the company is the buyer, this
      // is the seller, and the other way round; an unknown programme leaves it undefined.
      const gcif = programme && [programme.buyer, programme.seller].find((each) => each !== user.gcif);
      // The same company goes out under both the buyer's and the supplier's names, so a form can
      // read whichever pair it uses without knowing the side.
      return gcif ? [{ BUYER_NAME: nameOf(gcif), BUYER_ID: gcif, SUPPLIER_NAME: nameOf(gcif), SUPPLIER_ID: gcif }] : [];
    },
  ),
  inside(
    'WGT_OPEN_ORDERS',
    ['Orders', 'أوامر الشراء'],
    [
      ['PO_NUMBER', ['Order', 'أمر الشراء']],
      ['PO_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('PO_CCY')],
    ],
    (call) => openOrders(call),
  ),
  inside(
    'WGT_PAYMENT_MEANS',
    ['Paid already', 'المدفوع مسبقاً'],
    [
      ['PI_PAY_REF_CHQ', ['Reference', 'المرجع']],
      ['LEFT', ['Left', 'المتبقي'], 'amount', currencyFrom('PI_CCY')],
    ],
    means,
  ),
  inside('WGT_INVOICE_CURRENCIES', ['Currencies', 'العملات'], [['ISO_ALPHA_CURRENCY_CODE', ['Currency', 'العملة']]], ({ ledger, user }) =>
    [...new Set(ledger.accounts.filter(({ gcif }) => gcif === user.gcif).map(({ currency }) => currency))].map(
      (ISO_ALPHA_CURRENCY_CODE) => ({ ISO_ALPHA_CURRENCY_CODE }),
    ),
  ),
];
