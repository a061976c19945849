/*
 * Defines the portal pages on which invoices and purchase orders are accepted or rejected,
 * cancelled, or written off, and gathers them in one exported list. The three accept-or-reject
 * pages get their items from a shared builder, and the name of their transaction is worked out
 * from the submitted choice. The other three spell out their items and ask for a remark instead.
 * What ties a page together is plain strings: the field names in its description of the
 * transaction have to match the names of its items.
 */
import { needed, type Item } from '../../build';
import { hidden } from '../../payments/sections';
import type { Share } from '../../share';
import type { Fields } from '../../transactions';
import { inBoth, words, Words, type Pair } from '../../words';
import { noAccount, page, statics, submit } from './parts';

/**
 * Lays out an accept-or-reject page: the caller's rows come first, then the choice, the two reject
 * fields, the plugin called `records` and the hidden field called `numbers`. The reject fields
 * start from the shared `hidden` settings, and `maxLength` is written after the spread so that it
 * wins over any value there. Their names are fixed here and repeated in each page's `also`, so a
 * rename has to touch both. The choice key `R` is the value `namedBy` tests for.
 */
const decision = (action: string, about: Item[], records: string, numbers: string): Item[] => [
  ...about,
  ['RADIO_GROUP', action, ['Decision', 'القرار'], needed({ choices: { A: ['Accept', 'قبول'], R: ['Reject', 'رفض'] } })],
  ['TEXT', 'REJECT_REASON', ['Reason', 'السبب'], { ...hidden, maxLength: 60 }],
  ['TEXTAREA', 'REJECT_REMARKS', ['Remarks', 'ملاحظات'], { ...hidden, maxLength: 140 }],
  ['EXTERNAL_PLUGIN', records],
  ['HIDDEN', numbers],
];
/** The transaction's name says whether the documents are accepted or rejected. */
const namedBy =
  (action: string, accepted: Pair, rejected: Pair) =>
  (data: Fields): Words =>
    words(...(data[action] === 'R' ? rejected : accepted));
/**
 * The key has to equal the `action` passed to `decision` on both invoice pages. Only an exact `R`
 * gives the reject wording; `A`, a missing field or anything else falls through to accept.
 */
const invoiceDecided = namedBy('INV_ACTION', ['Accept an invoice', 'قبول فاتورة'], ['Reject an invoice', 'رفض فاتورة']);
/**
 * Orders keep their choice under another key: `{ ACTION_TYPE: 'R' }` yields "Reject an order",
 * while the same `R` under `INV_ACTION` would be ignored here and yield "Accept an order".
 */
const orderDecided = namedBy('ACTION_TYPE', ['Accept an order', 'قبول أمر شراء'], ['Reject an order', 'رفض أمر شراء']);

/**
 * The `instanceof` test narrows the field before `inBoth` gets it, so a missing `AGREED` or a
 * plain string gives no note.
 */
const agreed = ({ AGREED }: Fields): Pair | undefined => (AGREED instanceof Words ? inBoth(AGREED) : undefined);

/**
 * Each `page` result is spread, so its entries land flat in the list. A page's `title` stays
 * fixed, even when `R` is chosen; only `name` follows the choice. The last code is not unique, as
 * `RP_AI` ends three of the sets, so the codes tell pages apart only when taken together. On the
 * write-off page the amount is `OUTSTAND_AMOUNT`, not the invoice's full `AMOUNT`.
 */
export const decisions: Share[] = [
  ...page({
    id: 'FORM_RECPAY_ACC_INV',
    container: 'CONTAINER_RECPAY_ACC_INV',
    codes: ['RCANDPY', 'PYINPO', 'ACINV', 'RP_AI'],
    title: ['Accept an invoice', 'قبول فاتورة'],
    buttons: submit,
    about: {
      ...noAccount,
      name: invoiceDecided,
      note: agreed,
      to: 'SUPPLIER_NAME',
      amount: 'TOT_INVOICE_AMT',
      also: ['INVOICE_NUMBERS', 'INV_ACTION', 'REJECT_REASON', 'REJECT_REMARKS'],
    },
    items: decision(
      'INV_ACTION',
      statics(
        ['SUPPLIER_NAME', 'Supplier', 'المورد'],
        ['NUM_INVOICE', 'Invoices', 'الفواتير'],
        ['TOT_INVOICE_AMT', 'Amount', 'المبلغ', 'CURRENCY'],
      ),
      'RECORD',
      'INVOICE_NUMBERS',
    ),
  }),
  ...page({
    id: 'FORM_EIP_ACCEPT_INVOICE',
    container: 'CONTAINER_EIP_ACCEPT_INV',
    codes: ['EIP', 'EIPP', 'CNRACINV', 'EIP_ACC'],
    title: ['Accept an invoice', 'قبول فاتورة'],
    buttons: submit,
    about: {
      ...noAccount,
      name: invoiceDecided,
      note: agreed,
      to: 'SUPP_NAME',
      amount: 'TOT_INV_AMT',
      also: ['INVOICE_NUMBERS', 'INV_ACTION', 'REJECT_REASON', 'REJECT_REMARKS'],
    },
    items: decision(
      'INV_ACTION',
      statics(['SUPP_NAME', 'Supplier', 'المورد'], ['NO_OF_INV', 'Invoices', 'الفواتير'], ['TOT_INV_AMT', 'Amount', 'المبلغ', 'INV_CCY']),
      'INV_GRID_PANEL',
      'INVOICE_NUMBERS',
    ),
  }),
  ...page({
    id: 'FORM_ACC_REJ_PO_RNP',
    container: 'CONT_ACC_REJ_PO_RNP',
    codes: ['RCANDPY', 'RCINPO', 'ACPOS', 'ACRJPO'],
    title: ['Accept an order', 'قبول أمر شراء'],
    buttons: submit,
    about: {
      ...noAccount,
      name: orderDecided,
      note: agreed,
      to: 'BUYER_NAME',
      amount: 'TOT_AMT_PO',
      also: ['PO_NUMBERS', 'ACTION_TYPE', 'REJECT_REASON', 'REJECT_REMARKS'],
    },
    items: decision(
      'ACTION_TYPE',
      statics(['BUYER_NAME', 'Buyer', 'المشتري'], ['NO_OF_PO', 'Orders', 'أوامر الشراء'], ['TOT_AMT_PO', 'Amount', 'المبلغ', 'CURRENCY']),
      'WGT_RECORD',
      'PO_NUMBERS',
    ),
  }),
  ...page({
    id: 'RECPAY_CANCEL_INV',
    container: 'CANCEL_INV_CONT_RECPAY',
    codes: ['RCANDPY', 'RCINPO', 'CNINV', 'RP_AI'],
    title: ['Cancel an invoice', 'إلغاء فاتورة'],
    buttons: submit,
    about: { ...noAccount, to: 'BUYER_NAME', amount: 'TOT_AMT_INVOICES', also: ['INVOICE_NUMBERS', 'REMARKS'] },
    items: [
      ...statics(
        ['BUYER_NAME', 'Buyer', 'المشتري'],
        ['NO_OF_INVOICES', 'Invoices', 'الفواتير'],
        ['TOT_AMT_INVOICES', 'Amount', 'المبلغ', 'INV_CURRENCY'],
      ),
      ['EXTERNAL_PLUGIN', 'RECORD'],
      ['HIDDEN', 'INVOICE_NUMBERS'],
      ['TEXT', 'REMARKS', ['Why', 'السبب'], needed({ maxLength: 60 })],
    ],
  }),
  ...page({
    id: 'FORM_INVOICE_WRTE_OFF',
    container: 'CONT_INVOICE_WRTOFF',
    codes: ['RCANDPY', 'RCINPO', 'WRINV', 'RP_AI'],
    title: ['Write off an invoice', 'شطب فاتورة'],
    buttons: submit,
    about: { ...noAccount, to: 'BUYER_NAME', amount: 'OUTSTAND_AMOUNT', also: ['INVOICE_NO', 'REMARKS'] },
    items: [
      ...statics(
        ['BUYER_NAME', 'Buyer', 'المشتري'],
        ['SELLEER_NAME', 'Supplier', 'المورد'],
        ['INVOICE_NO', 'Invoice', 'الفاتورة'],
        ['INVOICE_DATE', 'Issued on', 'تاريخ الإصدار'],
        ['DUE_DATE', 'Due on', 'تاريخ الاستحقاق'],
        ['AMOUNT', 'Amount', 'المبلغ', 'INVOICE_CCY'],
        ['PAID_AMOUNT', 'Paid', 'المسدد', 'INVOICE_CCY'],
        ['OUTSTAND_AMOUNT', 'Written off', 'المشطوب', 'INVOICE_CCY'],
      ),
      ['TEXT', 'REMARKS', ['Why', 'السبب'], needed({ maxLength: 60 })],
    ],
  }),
  ...page({
    id: 'FORM_CANCEL_PO',
    container: 'CONTAINER_CANCEL_PO',
    codes: ['EIP', 'EIPP', 'CNRCANPO', 'EIP_PO'],
    title: ['Cancel an order', 'إلغاء أمر شراء'],
    buttons: submit,
    about: { ...noAccount, to: 'OTHER_PARTY', amount: 'TOT_AMT_PO', also: ['PO_NUMBERS', 'REMARKS'] },
    items: [
      ...statics(
        ['OTHER_PARTY', 'Company', 'الشركة'],
        ['NO_OF_PO', 'Orders', 'أوامر الشراء'],
        ['TOT_AMT_PO', 'Amount', 'المبلغ', 'CURRENCY'],
      ),
      ['EXTERNAL_PLUGIN', 'RECORD'],
      ['HIDDEN', 'PO_NUMBERS'],
      ['TEXT', 'REMARKS', ['Why', 'السبب'], needed({ maxLength: 60 })],
    ],
  }),
];
