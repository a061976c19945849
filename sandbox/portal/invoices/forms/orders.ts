/*
 * Builds the pages for writing and changing purchase orders, in two families whose field ids
 * differ, and the dialogs that add items to them. Small functions take those ids as arguments and
 * return the fields, while matching functions return the description of what is to be approved.
 * Both halves must be given the same ids, or the description points at fields that the form
 * doesn't have. For a change, the description finds the old order in the ledger and puts its
 * values under the form's names.
 */
import { clear, goOn, inCurrency, needed, saveDraft, type Item } from '../../build';
import { hidden, section } from '../../payments/sections';
import type { About, Share } from '../../share';
import { words } from '../../words';
import { bookOf } from '../book';
import { from, inFields, item, names, noAccount, page, statics, submit, supplier, usual } from './parts';

/**
 * Called while writtenOrders is being built, by which time orderItems, a const declared further
 * down, has its value. Calling this above that declaration would throw.
 */
const order = (isEip: boolean): Item[] => {
  // The names are matched by position, so both lists must keep the same order: the fourth is the
  // completion date in either.
  const [programme, currency, date, done, number] = isEip
    ? ['EIP_RELATIONSHIP_ID', 'EIP_SELECT_CURRENCY', 'EIP_PO_DATE', 'EIP_PO_COMPLETION_DATE', 'EIP_PO_NUMBER']
    : ['RELATIONSHIP_ID', 'PUR_ORD_CCY', 'PO_DATE', 'PO_COMPLETION_DATE', 'PO_NUMBER'];
  // The EIP form keeps the other company in a hidden OTHER_PARTY field, which its description
  // reads; the other form has the user look up SUPPLIER_NAME and adds a last day of validity.
  return [
    section(
      'ORDER_PARTIES',
      ['For', 'الأطراف'],
      ['COMBO', programme, ['Programme', 'البرنامج'], needed({ includeSelectInd: 'Y' })],
      ...(isEip
        ? ([
            ['COMBO', 'EIP_CORPORATE_NAME', ['Company', 'الشركة'], hidden],
            ['HIDDEN', 'OTHER_PARTY'],
          ] as Item[])
        : ([
            ['COMBO', 'BUYER_ID', ['Company', 'الشركة'], hidden],
            ['EDITABLE_LOOKUP', 'SUPPLIER_NAME', supplier, needed(from('WGT_COUNTERPARTIES', 'BUYER_NAME'))],
          ] as Item[])),
      ['COMBO', currency, ['Currency', 'العملة'], needed({ includeSelectInd: 'Y' })],
      ['TEXT', number, ['Order number', 'رقم أمر الشراء'], needed({ maxLength: 20, vType: 'invoiceNo' })],
      ['DATE', date, ['Ordered on', 'تاريخ الطلب'], needed()],
      ['DATE', done, ['Complete by', 'تاريخ الإنجاز'], needed()],
    ),
    orderItems(isEip ? 'ITEM_RECORDS' : 'PURCHASE_ITEM_DETAILS_PANEL'),
    [
      'PANEL',
      'PURCHASE_ORDER_DETAILS',
      undefined,
      {
        items: [
          ...(isEip ? [] : [['DATE', 'PO_VALIDITY_DATE', ['Valid until', 'صالح حتى']] as Item]),
          ['TEXTAREA', 'PO_REMARKS', ['Remarks', 'ملاحظات'], { maxLength: 140 }],
        ],
      },
    ],
    ['UPLOADPANEL', 'DOCUMENT_UPLOAD1', ['Document', 'المستند'], { fileTypes: 'pdf,png,jpg,jpeg', maxFileSize: 5242880 }],
    ['EXTERNAL_PLUGIN', 'DOCUMENTS'],
  ];
};
/**
 * The description of an order reads ITEM_RECORDS. Where the plugin has another id, a hidden field
 * of that name is added; where the plugin is ITEM_RECORDS itself, a second one would duplicate the
 * id.
 */
const orderItems = (place: string): Item =>
  section(
    'ORDER_ITEMS',
    ['Items', 'الأصناف'],
    ['EXTERNAL_PLUGIN', place],
    ...(place === 'ITEM_RECORDS' ? [] : [['HIDDEN', 'ITEM_RECORDS'] as Item]),
    ['STATIC_AMOUNT', 'ORDER_AMOUNT', ['Total', 'المجموع'], inCurrency('ORDER_CCY')],
  );
/**
 * Here the supplier is fixed text, while the number, completion date and items can change. The
 * same completion date id must go to aboutChange().
 */
const amendedOrder = (place: string, done: string): Item[] => [
  section(
    'ORDER_PARTIES',
    ['Order', 'أمر الشراء'],
    ['STATIC', 'SUPPLIER_NAME', supplier],
    ['TEXT', 'PO_NUMBER', ['Order number', 'رقم أمر الشراء'], needed({ maxLength: 20, vType: 'invoiceNo' })],
    ['DATE', done, ['Complete by', 'تاريخ الإنجاز'], needed()],
  ),
  orderItems(place),
  ['PANEL', 'PO_DETAIL', undefined, { items: [['TEXTAREA', 'AMEND_PO_REMARKS', ['Why', 'السبب'], { maxLength: 140 }]] }],
];
/**
 * The items come last in what is listed, after the fields that the caller names.
 */
const aboutOrder = (to: string, ...also: string[]): About => ({
  to,
  amount: 'ORDER_AMOUNT',
  purpose: 'PO_REMARKS',
  also: [...also, 'ITEM_RECORDS'],
  ...noAccount,
});
/**
 * Replaces PO_REMARKS as the purpose, since the form for a change has AMEND_PO_REMARKS instead.
 */
const aboutChange = (done: string): About => ({
  ...aboutOrder('SUPPLIER_NAME', 'PO_NUMBER', done),
  // Shows the number as it is after the change.
  name: ({ PO_NUMBER }) => words(`Changed order ${PO_NUMBER}`, `تعديل أمر الشراء ${PO_NUMBER}`),
  purpose: 'AMEND_PO_REMARKS',
  // Undefined if the ledger doesn't hold the order.
  before: (ledger, data) => {
    // Found by reference, because PO_NUMBER may be what was changed.
    const order = bookOf(ledger).orders.find(({ reference }) => reference === data.PO_REF_NO);
    // The old number, date, amount and items replace the new ones; the rest of the data stays, and
    // so reads as unchanged.
    return order && { ...data, ...inFields(order, 'PO_NUMBER', done, 'ORDER_AMOUNT'), ITEM_RECORDS: order.items };
  },
});

/**
 * FORM_RP_PO alone offers drafts and templates. Each change page passes one date id twice, to its
 * description and to its items: PO_COMPLETION_DATE or PO_COMPL_DATE.
 */
export const writtenOrders: Share[] = [
  ...page({
    id: 'FORM_RP_PO',
    container: 'CONTAINER_RP_PO',
    codes: ['RCANDPY', 'PYINPO', 'CRPOS', 'CRPO_PGCODE'],
    title: ['Purchase order', 'أمر شراء'],
    about: aboutOrder('SUPPLIER_NAME', 'PO_NUMBER', 'PO_COMPLETION_DATE', 'PO_VALIDITY_DATE'),
    items: order(false),
    buttons: {
      SUBMIT: goOn,
      SAVE_AS_DRAFT: saveDraft,
      SAVE_TEMP: { label: ['Save template', 'حفظ كنموذج'], action: 'SAVE_TEMP' },
      CLEAR: clear,
    },
  }),
  ...item('FORM_RP_PO_ADD_ITEM', 'CON_RP_PO_ADDITEM', usual),
  ...page({
    id: 'FORM_RNP_PO_AMD',
    container: 'CONTAINER_RNP_PO_AMD',
    codes: ['EIPPRP', 'EPINPO', 'AMPOS', 'R_PO_AMD'],
    title: ['Changed order', 'تعديل أمر شراء'],
    about: aboutChange('PO_COMPLETION_DATE'),
    items: amendedOrder('PURCHASE_ITEM_DETAILS_PANEL', 'PO_COMPLETION_DATE'),
    buttons: submit,
  }),
  ...page({
    id: 'FORM_EIP_PO',
    container: 'CONTAINER_EIP_PO',
    codes: ['EIP', 'EIPP', 'CNRPO', 'EIP_PO'],
    title: ['Purchase order', 'أمر شراء'],
    about: aboutOrder('OTHER_PARTY', 'EIP_PO_NUMBER', 'EIP_PO_COMPLETION_DATE'),
    items: order(true),
    buttons: submit,
  }),
  ...item(
    'FORM_EIP_PO_ADD_ITEM',
    'CON_EIP_PO_ADDITEM',
    names('EIP_ITEM_CODE', 'EIP_ITEM_DESCRIPTION', 'EIP_UNIT_PRICE', 'EIP_CURRENCY_ITEM', 'EIP_QUANTITY', 'EIP_UOM', 'EIP_TOTAL_AMOUNT'),
    statics(['CF_MINQTY', 'At least', 'الحد الأدنى'], ['CF_MXQTY', 'At most', 'الحد الأقصى']),
  ),
  ...page({
    id: 'FORM_EIP_PO_AMD',
    container: 'CONTAINER_EIP_PO_AMD',
    codes: ['EIP', 'EIPP', 'CNRAMEND', 'PO_AMD'],
    title: ['Changed order', 'تعديل أمر شراء'],
    about: aboutChange('PO_COMPL_DATE'),
    items: amendedOrder('ITEM_PO_DETAILS', 'PO_COMPL_DATE'),
    buttons: submit,
  }),
  ...item(
    'FORM_EIP_PO_AMD_ADD',
    'CON_EIP_PO_AMD_ADD',
    names('ITEM_CODE', 'ITEM_DESC', 'UNIT_PRICE', 'ITEM_CURRENCY', 'QUANTITY', 'UOM', 'TOTAL_AMT'),
  ),
];
