/*
 * Builds the pages on which invoices are written and changed, with the dialogs for adding an item
 * and for choosing orders. One function supplies the fields for new and changed invoices alike,
 * and its arguments decide who the other company is, how the currency appears and whether the
 * parties can still be chosen. Beside the fields, each invoice page carries a description that
 * names the fields to present for approval. For a change, that description also rebuilds the
 * earlier values from the ledger under the form's own field names, so that old and new can be set
 * side by side. Field ids therefore have to agree between the items, the description and the
 * rebuilt values.
 */
import { clear, goOn, inCurrency, needed, saveDraft, type Item } from '../../build';
import { amountText } from '../../money';
import { hidden, panel, section } from '../../payments/sections';
import type { About, Share } from '../../share';
import type { Fields } from '../../transactions';
import { words, type Pair } from '../../words';
import { bookOf, termsOf, type Invoice } from '../book';
import { buyer, from, inFields, item, noAccount, page, submit, supplier, usual } from './parts';

/**
 * Three digits before the point and two after it, so 999.99 is the largest rate that fits. The
 * discount, early payment and penalty rates share it.
 */
const rate = { integrallength: 3, decimallength: 2 };

/** The field for an amount and its currency. */
const withCurrency = (id: string, amount: string, currency: string, label: Pair): Item => [
  'COMPOSITE',
  id,
  label,
  { ...hidden, items: [['AMOUNT', amount, undefined, inCurrency(currency)]] },
];

/**
 * The start of the name selects the wording and the id of the checkbox: EARLY_TERMS gives
 * EARLY_PAY_CHECKBOX. A name with any other start gets the wording for late payment without an
 * error. The number of days takes at most three digits, so up to 999, and the further items follow
 * it in the order given.
 */
const termSection = (name: string, days: string, ...more: Item[]): Item =>
  section(
    name,
    name.startsWith('EARLY') ? ['Early payment', 'السداد المبكر'] : ['Late payment', 'التأخر في السداد'],
    [
      'CHECKBOX_GROUP',
      name.startsWith('EARLY') ? 'EARLY_PAY_CHECKBOX' : 'LATE_PAY_CHECKBOX',
      undefined,
      {
        choices: {
          Y: name.startsWith('EARLY')
            ? ['Discount for early payment', 'خصم للسداد المبكر']
            : ['Penalty for late payment', 'غرامة للتأخر في السداد'],
        },
      },
    ],
    [
      'TEXT',
      days,
      name.startsWith('EARLY') ? ['Within so many days', 'خلال عدد من الأيام'] : ['After so many days', 'بعد عدد من الأيام'],
      needed({ ...hidden, maxLength: 3, vType: 'NUMERIC' }),
    ],
    ...more,
  );

/**
 * With isNew, the user picks the programme and the other company; otherwise the company is fixed
 * text and the programme is left out. The company's field is BUYER_NAME even where its label says
 * supplier, which lets one description serve both new forms. The currency comes in as a whole item
 * because its id and type differ: INV_CURR to choose, INV_CCY to read.
 */
const invoiceItems = (counterparty: Pair, currency: Item, isNew: boolean): Item[] => [
  section(
    'INV_PARTIES',
    ['For', 'الأطراف'],
    ...(isNew
      ? ([
          ['COMBO', 'RELATIONSHIP_ID', ['Programme', 'البرنامج'], needed({ includeSelectInd: 'Y' })],
          ['EDITABLE_LOOKUP', 'BUYER_NAME', counterparty, needed(from('WGT_COUNTERPARTIES', 'BUYER_NAME'))],
        ] as Item[])
      : ([['STATIC', 'BUYER_NAME', counterparty]] as Item[])),
    currency,
    ['TEXT', 'INVOICE_NUMBER', ['Invoice number', 'رقم الفاتورة'], needed({ maxLength: 20, vType: 'invoiceNo' })],
    ['DATE', 'INVOICE_DATE', ['Issued on', 'تاريخ الإصدار'], needed()],
    ['DATE', 'INVOICE_DUE_DATE', ['Due on', 'تاريخ الاستحقاق'], needed()],
  ),
  section(
    'INV_ITEMS',
    ['Items', 'الأصناف'],
    ['EDITABLE_LOOKUP', 'PO_NUMBER', ['From an order', 'من أمر شراء'], from('WGT_OPEN_ORDERS', 'PO_NUMBER')],
    ['BUTTON', 'PO_LOOKUP', ['Several orders', 'عدة أوامر شراء']],
    ['PANEL', 'INV_PANEL_WPO_AI', undefined, { items: [['EXTERNAL_PLUGIN', 'GRID_AWPO']] }],
    panel('INV_PANEL_FPO_AI', ['EXTERNAL_PLUGIN', 'GRID_AFPO']),
  ),
  section(
    'INV_SUMS',
    ['Sums', 'المبالغ'],
    ['STATIC_AMOUNT', 'GROSS_INVOICE_AMOUNT', ['All items', 'مجموع الأصناف'], inCurrency('GROSS_INVOICE_CCY')],
    [
      'RADIO_GROUP',
      'DISCOUNT_MODE_RADIO',
      ['Discount', 'الخصم'],
      { choices: { DISC_PER: ['In percent', 'بالنسبة المئوية'], DISC_AMT: ['As an amount', 'كمبلغ'] } },
    ],
    ['RATE', 'DISC_RATE', ['Percent', 'النسبة'], { ...hidden, ...rate }],
    ['STATIC_AMOUNT', 'DISC_AMT', ['Discount', 'الخصم'], { ...hidden, ...inCurrency('DISC_AMOUNT_CCY') }],
    withCurrency('CMP_DISCOUNT_AMOUNT_AI', 'DISC_AMOUNT', 'DISC_AMOUNT_CCY', ['Discount', 'الخصم']),
    ['AMOUNT', 'TAX_AMOUNT', ['Tax', 'الضريبة'], inCurrency('TAX_CCY')],
    ['STATIC_AMOUNT', 'INVOICE_AMOUNT', ['To pay', 'المبلغ المستحق'], inCurrency('INVOICE_CCY')],
  ),
  termSection(
    'EARLY_TERMS',
    'EARLY_PYMNT_DAYS',
    ['RATE', 'EARLY_PYMNT_DISC_RATE', ['Percent', 'النسبة'], { ...hidden, ...rate }],
    withCurrency('EAR_PAY_DISC_AMT_CMP_AI', 'EARLY_PYMNT_DISC_AMT', 'EARLY_PYMNT_DISC_CCY', ['Discount if early', 'خصم السداد المبكر']),
  ),
  termSection(
    'LATE_TERMS',
    'LATE_PYMNT_DAYS',
    ['RATE', 'LATE_PYMNT_PENALTY_RATE', ['Penalty, %', 'الغرامة، ٪'], { ...hidden, ...rate }],
    withCurrency('PENALTY_AMOUNT_CMP_AI', 'LATE_PYMNT_PENALTY_AMT', 'LATE_PYMNT_PENALTY_CCY', ['Penalty', 'الغرامة']),
  ),
  section(
    'INV_PAPERS',
    ['Documents', 'المستندات'],
    ['UPLOADPANEL', 'DOC_UPLOAD', undefined, { fileTypes: 'pdf,png,jpg,jpeg', maxFileSize: 5242880 }],
    ['EXTERNAL_PLUGIN', 'DOCUMENTS'],
  ),
];
/**
 * Both forms for new invoices use this item; the form for a change passes a static INV_CCY
 * instead.
 */
const choosable: Item = ['COMBO', 'INV_CURR', ['Currency', 'العملة'], needed({ ...hidden, includeSelectInd: 'Y' })];
/** An invoice has no paying account: the form's field for it holds a company. */
const terms = ['EARLY_PYMNT_DISC_AMT', 'EARLY_PYMNT_DAYS', 'LATE_PYMNT_PENALTY_AMT', 'LATE_PYMNT_PENALTY_RATE', 'LATE_PYMNT_DAYS'];
/**
 * Both grids and both discount fields are listed because an invoice can fill either of each.
 * GRID_ADJ_AMT has a field just on the form for a change, which takes over this list.
 */
const aboutInvoice: About = {
  ...noAccount,
  to: 'BUYER_NAME',
  amount: 'INVOICE_AMOUNT',
  on: 'INVOICE_DUE_DATE',
  // In this order, the items and the discounts and taxes after them add up to the amount. Early payment counts from the day of issue.
  also: [
    ...['INVOICE_NUMBER', 'INVOICE_DATE', 'GRID_AFPO', 'GRID_AWPO'],
    ...['DISC_AMT', 'DISC_AMOUNT', 'GRID_ADJ_AMT', 'TAX_AMOUNT'],
    ...terms,
  ],
};
/** In the field that the changed invoice uses: otherwise the same discount would read as two changes. */
const discountOf = ({ discount, currency }: Invoice, { INV_DISC_AMT_FLAG }: Fields): Fields => {
  // Any flag but Y, a missing one included, selects DISC_AMT.
  const [field, other] = INV_DISC_AMT_FLAG === 'Y' ? ['DISC_AMOUNT', 'DISC_AMT'] : ['DISC_AMT', 'DISC_AMOUNT'];
  // The unused field is blanked on purpose: the result is spread over the new data, whose value
  // would otherwise stay. With the flag Y and a discount of 50, DISC_AMOUNT gets the text for 50
  // and DISC_AMT an empty one. A discount of zero leaves both empty.
  return { [field]: discount ? amountText(discount, currency) : '', [other]: '' };
};
/**
 * Takes over the fields of a new invoice, so each of those that can change needs its old value in
 * before().
 */
const aboutChange: About = {
  ...aboutInvoice,
  // The number is the one now in the form, which may differ from the number in the ledger.
  name: ({ INVOICE_NUMBER }) => words(`Changed invoice ${INVOICE_NUMBER}`, `تعديل الفاتورة ${INVOICE_NUMBER}`),
  purpose: 'AMEND_REMARKS',
  // Gives undefined if the ledger has no such invoice.
  before: (ledger, data) => {
    // Looked up by reference, as the invoice number itself can be edited in the form.
    const invoice = bookOf(ledger).invoices.find(({ reference }) => reference === data.INVOICE_REF_NUMBER);
    // The order of the spreads matters, as later ones win. The new data comes first, so fields
    // without an old value here read as unchanged. The terms are then emptied before termsOf()
    // fills in what the invoice had; without that, a newly added penalty would look as if it had
    // been there before. Items with an order number go to GRID_AFPO, the others to GRID_AWPO.
    return (
      invoice && {
        ...data,
        ...Object.fromEntries(terms.map((field) => [field, ''])),
        ...termsOf(invoice),
        ...inFields(invoice, 'INVOICE_NUMBER', 'INVOICE_DUE_DATE', 'INVOICE_AMOUNT'),
        INVOICE_DATE: invoice.date,
        ...discountOf(invoice, data),
        TAX_AMOUNT: amountText(invoice.tax, invoice.currency),
        GRID_ADJ_AMT: invoice.adjustments,
        GRID_AFPO: invoice.items.filter(({ PO_NUMBER }) => PO_NUMBER),
        GRID_AWPO: invoice.items.filter(({ PO_NUMBER }) => !PO_NUMBER),
      }
    );
  },
};

/**
 * New invoices can be saved as drafts, while the changed one has just the submit and clear
 * buttons. The dialog for an added item passes true to item(), so users can type goods that the
 * catalogue lacks, and its tax uses CURRENCY_ITEM, the same currency field as the price and total
 * in usual.
 */
export const writtenInvoices: Share[] = [
  ...page({
    id: 'FORM_RECPAY_INVOICE',
    container: 'CONTAINER_RECPAY_INVOICE',
    codes: ['RCANDPY', 'RCINPO', 'CRINV', 'RP_AI'],
    title: ['Invoice', 'فاتورة'],
    about: aboutInvoice,
    items: invoiceItems(buyer, choosable, true),
    buttons: { SUBMIT: goOn, SAVE_AS_DRAFT: saveDraft, CLEAR: clear },
  }),
  ...page({
    id: 'FORM_RECPAY_INVOICE_EIPP',
    container: 'CONTAINER_RECPAY_INVOICE_EIPP',
    codes: ['RCANDPY', 'PYINPO', 'CRINV', 'RP_AI'],
    title: ['Invoice to pay', 'فاتورة للسداد'],
    about: aboutInvoice,
    items: invoiceItems(supplier, choosable, true),
    buttons: { SUBMIT: goOn, SAVE_AS_DRAFT: saveDraft, CLEAR: clear },
  }),
  ...page({
    id: 'FORM_RP_AMEND_INV',
    container: 'CONTAINER_RECPAY_AMD_INV',
    codes: ['RCANDPY', 'RCINPO', 'AMINV', 'RP_AI'],
    title: ['Changed invoice', 'تعديل فاتورة'],
    about: aboutChange,
    buttons: submit,
    items: [
      ...invoiceItems(buyer, ['STATIC', 'INV_CCY', ['Currency', 'العملة']], false),
      section(
        'INV_ADJUSTED',
        ['Adjustments', 'التسويات'],
        ['EXTERNAL_PLUGIN', 'GRID_ADJ_AMT'],
        ['BUTTON', 'GRID_ADJ_AMT_ADD', ['Take something off', 'خصم مبلغ']],
      ),
      ['TEXT', 'AMEND_REMARKS', ['Why', 'السبب'], { maxLength: 60 }],
    ],
  }),
  ...item(
    'FORM_RECPAY_AMD_INV_ADD_ITEM',
    'CON_RECPAY_AMD_INV_ADDITEM',
    usual,
    [['AMOUNT', 'TAX_AMT', ['Tax', 'الضريبة'], inCurrency('CURRENCY_ITEM')]],
    true,
  ),
  ...page({
    id: 'FORM_RECPAY_PO_LKUP',
    container: 'CONT_RECPAY_PO_LKUP',
    codes: ['RCANDPY', 'PYINPO', 'ITEMS', 'RP_AI'],
    title: ['Orders', 'أوامر الشراء'],
    items: [
      ['STATIC', 'BUYER_NAME', buyer],
      ['EXTERNAL_PLUGIN', 'PO_DTLS'],
    ],
    buttons: { SUBMIT: { label: ['Choose', 'اختيار'] } },
  }),
];
