// Pages that only tell.
import type { Item } from '../../build';
import { panel } from '../../payments/sections';
import type { Share } from '../../share';
import type { Pair } from '../../words';
import { page, statics } from './parts';

/**
 * An item that shows a widget. The first name is the item's own id on the page and the second the
 * widget that fills it, so pages can share a widget under ids of their own: PAYMENT_DETAILS,
 * EIP_INV_PAYMENT_WIDGET and EIP_RECON_DTLS here all show WGT_INVOICE_PAYMENTS.
 */
const list = (id: string, widgetId: string): Item => ['WIDGETPANEL', id, undefined, { widgetId }];
/**
 * Builds the form and the container of a page without buttons, so page() gives it CLOSE as its
 * exit. Items whose type starts with STATIC, which takes in STATIC_DATE and STATIC_AMOUNT, go into
 * a FACTS field set in front of the rest, wherever the caller put them. Just the outer type is
 * tested, so static fields within a panel stay in that panel. With no facts, as for a page that
 * holds one plugin, the field set is left out rather than shown empty.
 */
const view = (id: string, containerId: string, title: Pair, ...items: Item[]): Share[] => {
  // The facts stand in columns: otherwise the list would begin below the screen.
  const facts = items.filter(([type]) => type.startsWith('STATIC'));
  // This compares by reference: filter() hands back the very same item arrays, so includes() finds
  // them. Copying items while collecting the facts would make each fact appear twice, in the field
  // set and again below it.
  const others = items.filter((item) => !facts.includes(item));
  return page({
    id,
    container: containerId,
    codes: ['EIPPRP', 'EIPINQ', 'PAYINV', 'INV_VIEW'],
    title,
    items: [...(facts.length ? [['FIELD-SET', 'FACTS', undefined, { items: facts }] as Item] : []), ...others],
  });
};
/** The other company's answer, and the files that it has sent with it. */
const fromOther: Item[] = [
  panel('REFUSAL_PANEL', ...statics(['REJECT_REASON', 'Why rejected', 'سبب الرفض'], ['REJECT_REMARKS', 'Remarks', 'ملاحظات'])),
  panel('DOCUMENTS_PANEL', ['EXTERNAL_PLUGIN', 'DOCUMENTS']),
];
/**
 * Both invoice pages below spread these same items, so a change here reaches both. A fourth entry
 * names the field that holds the currency and makes the item a STATIC_AMOUNT; the amounts here
 * share CURRENCY. Without it, statics() decides by the id: INVOICE_DATE and EARLY_UNTIL become
 * STATIC_DATE, while STATUS_DESC stays a plain STATIC.
 */
const invoiceFacts = statics(
  ['INVOICE_NUMBER', 'Invoice', 'الفاتورة'],
  ['SUPPLIER_NAME', 'Supplier', 'المورد'],
  ['BUYER_NAME', 'Buyer', 'المشتري'],
  ['PROGRAM_NAME', 'Programme', 'البرنامج'],
  ['STATUS_DESC', 'Status', 'الحالة'],
  ['INVOICE_DATE', 'Issued on', 'تاريخ الإصدار'],
  ['INVOICE_DUE_DATE', 'Due on', 'تاريخ الاستحقاق'],
  ['GROSS_INV_AMT_RECV', 'All items', 'مجموع الأصناف', 'CURRENCY'],
  ['TRADE_DISC_AMT', 'Discount', 'الخصم', 'CURRENCY'],
  ['ADJUSTMENT_AMT', 'Adjustments', 'التسويات', 'CURRENCY'],
  ['TAX_AMT_RECV', 'Tax', 'الضريبة', 'CURRENCY'],
  ['INVOICE_AMT', 'Amount', 'المبلغ', 'CURRENCY'],
  ['EAR_PYMNT_DISCAMT_RECV', 'Discount for early payment', 'خصم السداد المبكر', 'CURRENCY'],
  ['EARLY_UNTIL', 'If paid by', 'عند السداد حتى'],
  ['LATE_PYMNTAMT_RECV', 'Penalty for late payment', 'غرامة التأخر', 'CURRENCY'],
  ['LATE_AFTER', 'If paid after', 'عند السداد بعد'],
  ['PAID_AMT', 'Paid', 'المسدد', 'CURRENCY'],
  ['OUT_STANDING_AMT', 'Still open', 'المتبقي', 'CURRENCY'],
);
/**
 * Three pages differ in nothing but their ids, so the field names below must suit the data of all
 * three. view() puts the five facts first and the list of payments after them.
 */
const history = (id: string, containerId: string): Share[] =>
  view(
    id,
    containerId,
    ['Payments', 'المدفوعات'],
    ...statics(
      ['INVOICE_NUMBER', 'Invoice', 'الفاتورة'],
      ['PROGRAM_NAME', 'Programme', 'البرنامج'],
      ['INV_STATUS', 'Status', 'الحالة'],
      ['AMT_DUE', 'Still open', 'المتبقي', 'CURRENCY'],
      ['INVOICE_DATE', 'Issued on', 'تاريخ الإصدار'],
    ),
    list('PAYMENT_DETAILS', 'WGT_INVOICE_PAYMENTS'),
  );
/**
 * Title shared by the page for a changed invoice and the one for a changed order.
 */
const lastChange: Pair = ['Last change', 'آخر تعديل'];
/**
 * The prefix completes the field ids: EIP gives EIP_REJ_DATE, EIP_REASN_REJ and EIP_RMKS_REJ, and
 * EIPPO gives the same three for orders. Though the first ends in DATE, isDay() excludes ids that
 * end in _REJ_DATE, so it is shown as text and not parsed as a day.
 */
const rejected = (prefix: string) =>
  statics(
    [`${prefix}_REJ_DATE`, 'Rejected on', 'تاريخ الرفض'],
    [`${prefix}_REASN_REJ`, 'Reason', 'السبب'],
    [`${prefix}_RMKS_REJ`, 'Remarks', 'ملاحظات'],
  );

/**
 * Each view() returns two entries, a form and its container, hence the spreading. Ids for the same
 * fact differ between pages (PO_NUMBER, PURCHASE_ORD_NO, PURCHASE_ORDER_NUMBER), so they can't be
 * merged into one list. Watch what statics() makes of an id: CREDIT_NOT_DUEDATE ends in DATE and
 * becomes a STATIC_DATE, PAY_DATE is an exception and stays text, and DATE_OF_AMENDMENT doesn't
 * match at all, which is why that item is written out with its type.
 */
export const details: Share[] = [
  ...view(
    'FORM_EIPPRP_INVOICE_DET',
    'CONT_EIPPRP_INV_DTLS',
    ['Invoice', 'الفاتورة'],
    ...invoiceFacts,
    ...fromOther,
    list('WGT_INVOICE_ITEMS', 'WGT_INVOICE_ITEMS'),
  ),
  ...view(
    'FORM_REC_INVOICE',
    'CONT_REC_INV_DTLS',
    ['Invoice', 'الفاتورة'],
    ...invoiceFacts,
    ...fromOther,
    list('WGT_INVOICE_ITEMS', 'WGT_INVOICE_ITEMS'),
  ),
  ...view('FORM_TRAN_AMENDHISTORY', 'CONT_TRAN_R_AMD', ['Changes', 'التعديلات'], ['EXTERNAL_PLUGIN', 'AMENDMENTS']),
  ...view('FORM_TRAN_AMENDHIST', 'CONT_TRAN_AMENDHIST', ['Changes', 'التعديلات'], ['EXTERNAL_PLUGIN', 'AMENDMENTS']),
  ...history('FORM_PINVOICE_HIST_EIPP', 'CONT_PINVOICE_HIST'),
  ...history('FORM_RINVOICE_HIST_EIPP', 'CONT_RINVOICE_HIST'),
  ...history('PAY_INV_PYMNT_HIST_FORM', 'CONT_PAY_INV_PYMNT_HIST'),
  ...view('FORM_EIP_INVOICE_ITEM', 'CONTAINER_EIP_INV_PAY_DTL', ['Items', 'الأصناف'], list('WGT_EIP_INV_ITEM_DTL', 'WGT_INVOICE_ITEMS')),
  ...view(
    'FORM_INVPO_SELLER_VIEW',
    'CONTAINER_INVPO_SELLER',
    ['Orders of the invoice', 'أوامر شراء الفاتورة'],
    ['STATIC', 'INVOICE_NUMBER', ['Invoice', 'الفاتورة']],
    list('INV_PO_SELLER_WGT', 'WGT_INVOICE_ORDERS'),
  ),
  ...view(
    'EIP_PAYMENT_DTL',
    'EIP_PAYMENT_CONTAINER',
    ['Payments', 'المدفوعات'],
    ...statics(
      ['PAY_DATE', 'Paid on', 'تاريخ الدفع'],
      ['PAY_MODE', 'How', 'الطريقة'],
      ['PAY_AMOUNT', 'Amount', 'المبلغ', 'PAY_CURRENCY'],
      ['DYNAMIC_VIRTUAL_ACCOUNT', 'Virtual account', 'الحساب الافتراضي'],
      ['REMARKS', 'Remarks', 'ملاحظات'],
    ),
    list('EIP_INV_PAYMENT_WIDGET', 'WGT_INVOICE_PAYMENTS'),
  ),
  ...view('EIP_FORM_VIEW_INV_DETAIL', 'EIP_CONT_VIEW_INV_DETAIL', ['Invoice', 'الفاتورة'], list('EIP_INV_DETAIL_WGT', 'WGT_INVOICE_ITEMS')),
  ...view('EIP_REC_DTL', 'EIP_CONT_REC_DTL', ['Reconciliation', 'المطابقة'], list('EIP_RECON_DTLS', 'WGT_INVOICE_PAYMENTS')),
  ...view(
    'FORM_EIP_AMEND_HIS',
    'EIP_CONT_INVO_AMEND',
    lastChange,
    ['STATIC_DATE', 'DATE_OF_AMENDMENT', ['Changed on', 'تاريخ التعديل']],
    ...statics(['AMENDMEN_INFORMATION', 'What', 'ما تم تعديله'], ['AMENDMENT_REMARKS', 'Why', 'السبب']),
  ),
  ...view('FORM_EIPINV_VIEW_REJECT', 'CONTAINER_EIP_VIEW_REJECT', ['Why rejected', 'سبب الرفض'], ...rejected('EIP')),
  ...view(
    'EIP_FORM_CRDITNOT_DETAILS',
    'EIP_CONT_CREDINOT_DETAILS',
    ['Credit note', 'إشعار دائن'],
    ...statics(
      ['CREDITNOT_REFE_NO', 'Credit note', 'الإشعار الدائن'],
      ['CREDIT_NOT_TYPE', 'Kind', 'النوع'],
      ['SUPPLIER_NAME', 'Supplier', 'المورد'],
      ['PROGRAM_ID', 'Programme', 'البرنامج'],
      ['CREDITNOT_DATE', 'Date', 'التاريخ'],
      ['CREDIT_NOT_DUEDATE', 'Use until', 'صالح حتى'],
      ['CREDITNOT_AMOUNT', 'Amount', 'المبلغ', 'CURRENCY'],
      ['AVAILABL_AMOUNT', 'Left', 'المتبقي', 'CURRENCY'],
      ['STATUS', 'Status', 'الحالة'],
    ),
  ),

  ...view(
    'FORM_P_RNP_PURC_ORD',
    'CONTAINER_P_RNP_PO',
    ['Purchase order', 'أمر الشراء'],
    ...statics(
      ['PO_NUMBER', 'Order', 'أمر الشراء'],
      ['CORPORATE_NAME_PO_PAY', 'Buyer', 'المشتري'],
      ['SUPPLIER_NAME', 'Supplier', 'المورد'],
      ['TOTAL_PO_AMOUNT', 'Amount', 'المبلغ', 'PO_CCY'],
      ['PO_DATE', 'Ordered on', 'تاريخ الطلب'],
      ['PO_COMPLETION_DATE', 'Complete by', 'تاريخ الإنجاز'],
      ['PO_VALIDITY_DATE', 'Valid until', 'صالح حتى'],
    ),
    ...fromOther,
    list('PURC_ORD_BREAKUP_DET', 'WGT_ORDER_ITEMS'),
  ),
  ...view(
    'FORM_R_RNP_PURC_ORD',
    'CONTAINER_R_RNP_PUR_PO',
    ['Purchase order', 'أمر الشراء'],
    ...statics(
      ['PURCHASE_ORD_NO', 'Order', 'أمر الشراء'],
      ['BUYER_NAME', 'Buyer', 'المشتري'],
      ['CORPORATE_NAME_PO_REC', 'Supplier', 'المورد'],
      ['PURCH_ORD_VALUE', 'Amount', 'المبلغ', 'CURRENCY'],
      ['PURCH_ORD_DATE', 'Ordered on', 'تاريخ الطلب'],
      ['PURCH_ORD_COMP_DATE', 'Complete by', 'تاريخ الإنجاز'],
      ['PO_VALIDITY_DATE', 'Valid until', 'صالح حتى'],
      ['PO_REMARKS', 'Remarks', 'ملاحظات'],
    ),
    ...fromOther,
    list('R_PO_DETAIL', 'WGT_ORDER_ITEMS'),
  ),
  ...view(
    'FORM_PO_SELL_ORDER',
    'CONTAINER_PO_SELLER_DETAIL',
    ['Purchase order', 'أمر الشراء'],
    ...statics(
      ['PURCHASE_ORDER_NUMBER', 'Order', 'أمر الشراء'],
      ['CORP_NAME', 'Buyer', 'المشتري'],
      ['SELLER_NAME', 'Supplier', 'المورد'],
      ['RELATIONSHIP_ID', 'Programme', 'البرنامج'],
      ['PURCHASE_ORDER_VALUE', 'Amount', 'المبلغ', 'CURRENCY'],
      ['PO_DATE', 'Ordered on', 'تاريخ الطلب'],
      ['PURCHASE_ORDER_COMPLETION_DATE', 'Complete by', 'تاريخ الإنجاز'],
      ['PO_REMARKS', 'Remarks', 'ملاحظات'],
    ),
    ...fromOther,
    list('PO_DET_WIDGET', 'WGT_ORDER_ITEMS'),
  ),
  ...view(
    'FORM_VIEWINVO_SELLER',
    'CONTAINER_EIP_VW_INV_DET',
    ['Invoices of the order', 'فواتير أمر الشراء'],
    ['STATIC', 'PURCHASE_ORDER_NUMBER', ['Order', 'أمر الشراء']],
    list('EIP_INVOICE_DTL', 'WGT_ORDER_INVOICES'),
  ),
  ...view(
    'FORM_EIP_PUR_VIEW_AMEND',
    'CONTAINER_EIP_PO_AMEND',
    lastChange,
    ...statics(
      ['EIP_AMD_DTE_FLD', 'Changed on', 'تاريخ التعديل'],
      ['EIP_AMD_FRM_VAL', 'Before', 'قبل التعديل'],
      ['EIP_AMD_TO_VAL', 'Now', 'بعد التعديل'],
      ['EIP_AMD_RMKS_FLD', 'Why', 'السبب'],
    ),
  ),
  ...view('FORM_EIPPO_VIEW_REJECT', 'CONTAINER_EIPPO_VIEW_REJ', ['Why rejected', 'سبب الرفض'], ...rejected('EIPPO')),
];
