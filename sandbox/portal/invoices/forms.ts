/*
 * Declares the forms and containers for invoices, purchase orders, decisions, payments and virtual
 * accounts as plain data in English and Arabic. Small builders make lists of items, `page` and
 * `view` put such a list into a form with its container, and `invoiceForms` gathers the results in
 * one flat list. The `about` of a form names the fields that tell the partner, the amount and
 * further details, so its ids are tied to those of the items. The list is built while the module
 * loads, so a constant must be set before the first call that reads it.
 */
import { container, form, needed, type Button, type Codes, type Item } from '../build';
import { closedDays, accountLookup } from '../payments/shared';
import { lookup } from '../payments/to-others';
import { hidden, section } from '../payments/sections';
import type { About, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair, type Words } from '../words';
import { paidOtherwise } from './book';

/**
 * Has no action. The same object stands in many lists of buttons, so it must not be altered for
 * one form.
 */
const clear: Button = { label: ['Clear', 'مسح'], negative: true };
/**
 * Saves a transaction, with a confirmation before it and a signature. Windows that merely hand an
 * item, an order or an adjustment back to another form have buttons of their own without an
 * action.
 */
const goOn: Button = { label: ['Continue', 'متابعة'], action: 'SAVE_TXN', preconfirm: true, sign: true };
/**
 * Uses an action of its own and asks for neither confirmation nor signature, so an unfinished form
 * can be put aside.
 */
const draft: Button = { label: ['Save draft', 'حفظ كمسودة'], action: 'DRAFT_TXN' };
/**
 * Looks things up under the same four codes that `view` gives its pages. A lookup under other
 * codes has to call `lookup` itself, as they can't be passed here.
 */
const from = (widget: string, column: string) => lookup(widget, column, ['EIPPRP', 'EIPINQ', 'PAYINV', 'INV_VIEW']);
/**
 * Takes the id of the field that holds the currency, not a currency. Several amounts can name the
 * same field, as the two discounts do with DISC_AMOUNT_CCY, and then share its currency.
 */
const amountIn = (linkedCurrComp: string) => ({ linkedCurrComp, appendCurrencyMode: 'SUFFIX' });
/**
 * Three digits before the point and two after it: 12.50 and 100 fit, 1000 and 0.125 don't.
 */
const rate = { integrallength: 3, decimallength: 2 };

/**
 * What `page` turns into a form and the container around it. A container that needs a bundle, or
 * that shows a form declared elsewhere, doesn't fit in here and is made with `container` directly.
 */
interface Page {
  id: string;
  container: string;
  /**
   * These go to the container alone; the form is found by its id.
   */
  codes: Codes;
  title: Pair;
  items: Item[];
  /**
   * Left out for pages to read and for windows that hand something back, as they make no
   * transaction.
   */
  about?: About;
  /**
   * Whether there are any also decides how the page is left.
   */
  buttons?: Record<string, Button>;
}
/**
 * The form's id joins the two shares. A page with buttons can be given up, so its exit is CANCEL;
 * one without is just read and gets CLOSE. { SUBMIT, CLEAR } has 2 keys and gives CANCEL, while
 * the default {} has 0 and gives CLOSE. Callers must spread the result, as it is a list.
 */
const page = ({ id, container: containerId, codes, title, items, about, buttons = {} }: Page): Share[] => [
  form({ id, title, items, about }),
  container({ id: containerId, form: id, codes, buttons, exit: Object.keys(buttons).length ? 'CANCEL' : 'CLOSE' }),
];

// ---- an invoice

const itemTable = (id: string, add?: string): Item[] => [
  ['EXTERNAL_PLUGIN', id],
  ...(add ? [['BUTTON', add, ['Add an item', 'إضافة صنف']] as Item] : []),
  ['BUTTON', `${id}_DELETE`, ['Delete the chosen ones', 'حذف المحدد']],
];
/**
 * Builds the section for early or late payment. The start of `name` picks the title, the checkbox
 * and the texts: EARLY_TERMS gives EARLY_PAY_CHECKBOX and a discount, and a name with another
 * start counts as late. The checkbox is open, while the days start hidden, as do the rate and the
 * amount that callers pass in `more`, so terms that nobody asked for take no room. The days are
 * required and have at most 3 digits, so 999 is the highest.
 */
const terms = (name: string, days: string, ...more: Item[]): Item =>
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
 * Serves new invoices of both sides and the changed one. With `isNew` the programme and partner
 * can be chosen; without it the partner is just shown, so the form offers no way to move an
 * invoice to another company. The partner stands in BUYER_NAME even when labelled as the supplier,
 * which lets `aboutInvoice` serve both sides. Of the two tables, GRID_AWPO is open with a button
 * to add items, and GRID_AFPO starts hidden without one. The discount fields start hidden, below
 * the choice between percent and amount.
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
    ['PANEL', 'INV_PANEL_WPO_AI', undefined, { items: itemTable('GRID_AWPO', 'GRID_AWPO_ADD') }],
    ['PANEL', 'INV_PANEL_FPO_AI', undefined, { ...hidden, items: itemTable('GRID_AFPO') }],
  ),
  section(
    'INV_SUMS',
    ['Sums', 'المبالغ'],
    ['STATIC_AMOUNT', 'GROSS_INVOICE_AMOUNT', ['All items', 'مجموع الأصناف'], amountIn('GROSS_INVOICE_CCY')],
    [
      'RADIO_GROUP',
      'DISCOUNT_MODE_RADIO',
      ['Discount', 'الخصم'],
      { choices: { DISC_PER: ['In percent', 'بالنسبة المئوية'], DISC_AMT: ['As an amount', 'كمبلغ'] } },
    ],
    ['RATE', 'DISC_RATE', ['Percent', 'النسبة'], { ...hidden, ...rate }],
    ['STATIC_AMOUNT', 'DISC_AMT', ['Discount', 'الخصم'], { ...hidden, ...amountIn('DISC_AMOUNT_CCY') }],
    ['AMOUNT', 'DISC_AMOUNT', ['Discount', 'الخصم'], { ...hidden, ...amountIn('DISC_AMOUNT_CCY') }],
    ['AMOUNT', 'TAX_AMOUNT', ['Tax', 'الضريبة'], amountIn('TAX_CCY')],
    ['STATIC_AMOUNT', 'INVOICE_AMOUNT', ['To pay', 'المبلغ المستحق'], amountIn('INVOICE_CCY')],
  ),
  terms(
    'EARLY_TERMS',
    'EARLY_PYMNT_DAYS',
    ['RATE', 'EARLY_PYMNT_DISC_RATE', ['Percent', 'النسبة'], { ...hidden, ...rate }],
    ['AMOUNT', 'EARLY_PYMNT_DISC_AMT', ['Discount', 'الخصم'], { ...hidden, ...amountIn('EARLY_PYMNT_DISC_CCY') }],
  ),
  terms(
    'LATE_TERMS',
    'LATE_PYMNT_DAYS',
    ['RATE', 'LATE_PYMNT_PENALTY_RATE', ['Percent', 'النسبة'], { ...hidden, ...rate }],
    ['AMOUNT', 'LATE_PYMNT_PENALTY_AMT', ['Penalty', 'الغرامة'], { ...hidden, ...amountIn('LATE_PYMNT_PENALTY_CCY') }],
  ),
  section(
    'INV_PAPERS',
    ['Documents', 'المستندات'],
    ['UPLOADPANEL', 'DOC_UPLOAD', undefined, { fileTypes: 'pdf,png,jpg,jpeg', maxFileSize: 5242880 }],
  ),
];
/**
 * Required, but hidden at first. The changed invoice passes a static INV_CCY instead, so code that
 * reads the currency must expect another id there. INV_CURR is also what a line of an invoice file
 * fills in files.ts.
 */
const choosable: Item = ['COMBO', 'INV_CURR', ['Currency', 'العملة'], needed({ ...hidden, includeSelectInd: 'Y' })];
/** Nothing is paid yet: what stands in the field for an account is a company. */
const noAccount: About = { from: [] };
/**
 * Shared by the two forms for new invoices and the one for a changed invoice. AMEND_REMARKS is an
 * item of the last alone. The date told is the due date and not that of issue, and the amount is
 * the one to pay and not GROSS_INVOICE_AMOUNT.
 */
const aboutInvoice: About = {
  ...noAccount,
  to: 'BUYER_NAME',
  amount: 'INVOICE_AMOUNT',
  on: 'INVOICE_DUE_DATE',
  also: ['INVOICE_NUMBER', 'AMEND_REMARKS'],
};
/**
 * Taken apart by position, so the two rows must stay in this order. They label the partner
 * whatever its field is called: `buyer` stands over BUYER_NAME and also over OTHER_PARTY.
 */
const [buyer, supplier]: Pair[] = [
  ['Buyer', 'المشتري'],
  ['Supplier', 'المورد'],
];

// ---- what is added to a list of items

const fromCatalogue = from('WGT_CATALOGUE', 'ITEM_CODE');
/**
 * Makes the window that adds an item to a list. `f` gives the field ids, as the forms name the
 * same seven things differently. Usually the item must come from the catalogue, its description,
 * price and unit are shown, and the quantity is entered. With `isTyped` the lookup is optional,
 * ITEM_CODE_TXT takes another code, and description, price and unit are entered, the first two
 * being required. `more` goes in before the total, so a tax stands above the amount that it
 * belongs to.
 */
const item = (
  id: string,
  containerId: string,
  f: Record<'code' | 'name' | 'price' | 'currency' | 'quantity' | 'unit' | 'total', string>,
  more: Item[] = [],
  isTyped = false,
): Share[] =>
  page({
    id,
    container: containerId,
    codes: ['RCANDPY', 'PYINPO', 'ITEMS', 'RP_ITEM'],
    title: ['Item', 'الصنف'],
    buttons: { ADD: { label: ['Add', 'إضافة'] }, CLEAR: clear },
    items: [
      // Of what the catalogue lacks, a code of one's own is typed instead.
      ['EDITABLE_LOOKUP', f.code, ['Item', 'الصنف'], isTyped ? fromCatalogue : needed(fromCatalogue)],
      ...(isTyped ? [['TEXT', 'ITEM_CODE_TXT', ['Or the code of another', 'أو رمز صنف آخر'], { maxLength: 20 }] as Item] : []),
      isTyped ? ['TEXT', f.name, ['Description', 'الوصف'], needed({ maxLength: 60 })] : ['STATIC', f.name, ['Description', 'الوصف']],
      isTyped
        ? ['AMOUNT', f.price, ['Price', 'السعر'], needed({ ...amountIn(f.currency), integrallength: 9 })]
        : ['STATIC_AMOUNT', f.price, ['Price', 'السعر'], amountIn(f.currency)],
      isTyped ? ['TEXT', f.unit, ['Unit', 'الوحدة'], { maxLength: 10 }] : ['STATIC', f.unit, ['Unit', 'الوحدة']],
      ['TEXT', f.quantity, ['Quantity', 'الكمية'], { maxLength: 18 }],
      ...more,
      ['STATIC_AMOUNT', f.total, ['Amount', 'المبلغ'], amountIn(f.currency)],
    ],
  });
/**
 * Position alone gives an id its meaning here. The type accepts any number of strings, so the
 * compiler doesn't report a missing or swapped id; it would end as an undefined or misplaced field
 * in `item`.
 */
const names = (...[code, name, price, currency, quantity, unit, total]: string[]) => ({
  code,
  name,
  price,
  currency,
  quantity,
  unit,
  total,
});
/**
 * For the changed invoice and the purchase order; the fish market's windows have ids of their own,
 * such as EIP_UNIT_PRICE or ITEM_DESC. Apart from ITEM_CODE, these are also the keys of the item
 * that an invoice file builds in files.ts, so a renaming concerns both.
 */
const usual = names('ITEM_CODE', 'ITEM_DESCRIPTION', 'UNIT_PRICE', 'CURRENCY_ITEM', 'QUANTITY', 'UOM', 'TOTAL_AMOUNT');

// ---- an order

const order = (isEip: boolean): Item[] => {
  // The names are given by position, so a new entry must go to the same place in both lists and in
  // the names. The EIP ids are also the ones that a file of orders fills in files.ts.
  const [programme, currency, date, done, number] = isEip
    ? ['EIP_RELATIONSHIP_ID', 'EIP_SELECT_CURRENCY', 'EIP_PO_DATE', 'EIP_PO_COMPLETION_DATE', 'EIP_PO_NUMBER']
    : ['RELATIONSHIP_ID', 'PUR_ORD_CCY', 'PO_DATE', 'PO_COMPLETION_DATE', 'PO_NUMBER'];
  // The fish market's form doesn't ask for a supplier: it has the hidden OTHER_PARTY, which its
  // `aboutOrder` names. The other form requires a supplier from the list of partners, and it alone
  // has a date until which the order is valid. The company starts hidden in both.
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
    ...orderItems,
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
  ];
};
/**
 * Used by new and changed orders alike, so ITEM_RECORDS and ORDER_AMOUNT have the same ids in four
 * forms, and `aboutOrder` relies on the latter. `order` stands above this constant but reads it
 * when called, which first happens in `invoiceForms`; a call above this line would throw a
 * ReferenceError.
 */
const orderItems: Item[] = [
  section(
    'ORDER_ITEMS',
    ['Items', 'الأصناف'],
    ['EXTERNAL_PLUGIN', 'ITEM_RECORDS'],
    ['BUTTON', 'purchaseaddItem', ['Add an item', 'إضافة صنف']],
    ['BUTTON', 'purchasedeleteItem', ['Delete the chosen ones', 'حذف المحدد']],
    ['STATIC_AMOUNT', 'ORDER_AMOUNT', ['Total', 'المجموع'], amountIn('ORDER_CCY')],
    ['BUTTON', 'purchaseOrderFinishOrderItem', ['The list is complete', 'القائمة مكتملة']],
  ),
];
/**
 * Programme, currency and order date are left out and the supplier is just shown, while number,
 * completion date and items stay open to change. `done` is passed in because the two forms call
 * that date PO_COMPLETION_DATE and PO_COMPL_DATE. The same ids must be given to `aboutOrder`, or
 * the new date and the reason would be missing from the details.
 */
const amendedOrder = (remarks: string, done: string): Item[] => [
  section(
    'ORDER_PARTIES',
    ['Order', 'أمر الشراء'],
    ['STATIC', 'SUPPLIER_NAME', supplier],
    ['TEXT', 'PO_NUMBER', ['Order number', 'رقم أمر الشراء'], needed({ maxLength: 20, vType: 'invoiceNo' })],
    ['DATE', done, ['Complete by', 'تاريخ الإنجاز'], needed()],
  ),
  ...orderItems,
  ['PANEL', 'PO_DETAIL', undefined, { items: [['TEXTAREA', remarks, ['Why', 'السبب'], { maxLength: 140 }]] }],
];
/**
 * An order moves no money, so `noAccount` gives it an empty `from`. The ids must be those of the
 * caller's own form: the fish market's new order has OTHER_PARTY and EIP_PO_NUMBER where its
 * changed order has SUPPLIER_NAME and PO_NUMBER.
 */
const aboutOrder = (to: string, ...also: string[]): About => ({ to, amount: 'ORDER_AMOUNT', also, ...noAccount });

// ---- a decision

const decision = (action: string, about: Item[], records: string, numbers: string): Item[] => [
  ...about,
  ['RADIO_GROUP', action, ['Decision', 'القرار'], needed({ choices: { A: ['Accept', 'قبول'], R: ['Reject', 'رفض'] } })],
  ['TEXT', 'REJECT_REASON', ['Reason', 'السبب'], { ...hidden, maxLength: 60 }],
  ['TEXTAREA', 'REJECT_REMARKS', ['Remarks', 'ملاحظات'], { ...hidden, maxLength: 140 }],
  ['EXTERNAL_PLUGIN', records],
  ['HIDDEN', numbers],
];
/**
 * For changes, decisions, cancellations, write-offs and the fish market's new orders, none of
 * which offers a draft.
 */
const submit = { SUBMIT: goOn, CLEAR: clear };
/** What is rejected must not be called an acceptance. */
const namedBy =
  (action: string, accepted: Pair, rejected: Pair) =>
  (data: Fields): Words =>
    words(...(data[action] === 'R' ? rejected : accepted));
/**
 * A function and not a fixed text, because one form serves both outcomes while its title speaks of
 * accepting. 'R' gives the rejection; 'A', or no choice yet, gives the acceptance.
 */
const invoiceDecided = namedBy('INV_ACTION', ['Accept an invoice', 'قبول فاتورة'], ['Reject an invoice', 'رفض فاتورة']);
/**
 * Orders keep the answer in ACTION_TYPE. This id must equal the one that the form passes to
 * `decision`; otherwise the value would be undefined and a rejected order would be called an
 * acceptance.
 */
const orderDecided = namedBy('ACTION_TYPE', ['Accept an order', 'قبول أمر شراء'], ['Reject an order', 'رفض أمر شراء']);

// ---- payments

const statics = (...fields: [id: string, english: string, arabic: string, currency?: string][]): Item[] =>
  fields.map(([id, english, arabic, currency]): Item =>
    currency ? ['STATIC_AMOUNT', id, [english, arabic], amountIn(currency)] : ['STATIC', id, [english, arabic]],
  );
/**
 * A panel for a way of paying that refers to an earlier record, such as a cheque or credit note;
 * `more` shows the details of that record. Widget and column are the same for each kind, so the
 * field's id is what tells them apart. The middle part of that id, such as CHQ in
 * PAY_REF_CHQ_LKUP, must be in the list of `aboutPayment`, or the chosen reference would be
 * missing from what is told about the payment.
 */
const record = (panel: string, field: string, ...more: Item[]): Item => [
  'PANEL',
  panel,
  undefined,
  { ...hidden, items: [['EDITABLE_LOOKUP', field, ['Reference', 'المرجع'], needed(from('WGT_PAYMENT_MEANS', 'PI_PAY_REF_CHQ'))], ...more] },
];
/** Who gets or gives how much in all: whatever way is chosen, this is what is signed. */
const signed = (party: Pair): Item[] => [
  ['STATIC', 'OTHER_PARTY', party],
  ['STATIC_AMOUNT', 'PAY_AMT_INV', ['In all', 'المجموع'], amountIn('PAYMENT_AMT_INV_CCY')],
];
/**
 * For a buyer who pays or a seller who settles; OTHER_PARTY is labelled as the opposite side. The
 * buyer alone gets PAYMENT_MODE_ACCTRANS_PI, with the account to pay from and the amount that
 * leaves it. The panels and PAYMENT_MODE start hidden, so the section opens with just the date and
 * PAY_MODE. Their fields are marked as required even so.
 */
const settled = (isBuyer: boolean): Item[] => [
  ['EXTERNAL_PLUGIN', 'INV_DTLS_GRID_PI'],
  ...signed(isBuyer ? supplier : buyer),
  section(
    'PAY_HOW',
    ['How', 'الطريقة'],
    ['DATE', 'PAYMENT_DATE', ['Paid on', 'تاريخ الدفع'], needed({ addData: closedDays })],
    ['COMBO', 'PAY_MODE', ['With', 'بواسطة'], needed({ includeSelectInd: 'Y' })],
    [
      'PANEL',
      'PAYMENT_MODE_ONLINE',
      undefined,
      { ...hidden, items: [['COMBO', 'PAYON_MODE', ['How', 'الطريقة'], needed({ includeSelectInd: 'Y' })]] },
    ],
    ['COMBO', 'PAYMENT_MODE', ['What', 'الوسيلة'], needed({ ...hidden, choices: paidOtherwise, includeSelectInd: 'Y' })],
    ...(isBuyer
      ? [
          [
            'PANEL',
            'PAYMENT_MODE_ACCTRANS_PI',
            undefined,
            {
              ...hidden,
              items: [
                [
                  'EDITABLE_LOOKUP',
                  'PAYMENT_CCY_LKUP',
                  ['Pay in', 'عملة الدفع'],
                  needed(from('WGT_INVOICE_CURRENCIES', 'ISO_ALPHA_CURRENCY_CODE')),
                ],
                ['COMBO', 'SEL_DEBIT_ACC_NO', ['Pay from', 'الدفع من'], needed({ includeSelectInd: 'Y' })],
                ...statics(['DEBIT_ACC_TYPE', 'Type', 'النوع'], ['DEBIT_ACC_BRANCH', 'Branch', 'الفرع']),
                ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Leaves the account', 'يُخصم من الحساب'], amountIn('PAYMENT_AMT_CCY')],
              ],
            },
          ] as Item,
        ]
      : []),
    [
      'PANEL',
      'PAYMENT_MODE_MANDATE_PI',
      undefined,
      { ...hidden, items: [['TEXT', 'DEBIT_UMR', ['Mandate', 'التفويض'], needed({ maxLength: 35 })]] },
    ],
    record(
      'PAYMENT_MODE_CHEQUE_PI',
      'PAY_REF_CHQ_LKUP',
      ...statics(
        ['CHQ_NO', 'Cheque', 'الشيك'],
        ['CHQ_DATE', 'Date', 'التاريخ'],
        ['CHQ_AMT', 'Amount', 'المبلغ', 'CHQ_CCY'],
        ['CHQ_AMT_UTIL', 'Used', 'المستخدم', 'CHQ_CCY'],
      ),
    ),
    record(
      'PAYMENT_MODE_CASH_PI',
      'PAY_REF_CASH_LKUP',
      ...statics(
        ['DEP_SLIP_NO', 'Slip', 'القسيمة'],
        ['CASH_PAYMENT_DATE', 'Date', 'التاريخ'],
        ['DEPOSIT_AMT', 'Amount', 'المبلغ', 'DEPOSIT_AMT_CCY'],
        ['UTIL_AMT', 'Used', 'المستخدم', 'DEPOSIT_AMT_CCY'],
      ),
    ),
    record(
      'PAYMENT_MODE_CREDIT_PI',
      'PAY_REF_CREDIT_LKUP',
      ...statics(
        ['CREDIT_NOTE_REF_NO', 'Credit note', 'الإشعار الدائن'],
        ['CREDIT_NOTE_DATE', 'Date', 'التاريخ'],
        ['CREDIT_NOTE_AMT', 'Amount', 'المبلغ', 'CREDIT_NOTE_CCY'],
        ['CREDIT_AMT_UTIL', 'Used', 'المستخدم', 'CREDIT_NOTE_CCY'],
      ),
    ),
    record(
      'PAYMENT_MODE_EXTBANK_PI',
      'PAY_REF_EFT_LKUP',
      ...statics(
        ['EFT_NOTE_REF_NO', 'Transfer', 'التحويل'],
        ['EFT_NOTE_DATE', 'Date', 'التاريخ'],
        ['EFT_NOTE_AMT', 'Amount', 'المبلغ', 'EFT_NOTE_CCY'],
        ['EFT_AMT_UTIL', 'Used', 'المستخدم', 'EFT_NOTE_CCY'],
      ),
    ),
    record(
      'PAYMENT_MODE_ECS_PI',
      'PAY_REF_ECS_LKUP',
      ...statics(
        ['ECS_NOTE_REF_NO', 'Clearing', 'المقاصة'],
        ['ECS_NOTE_DATE', 'Date', 'التاريخ'],
        ['ECS_NOTE_AMT', 'Amount', 'المبلغ', 'ECS_NOTE_CCY'],
        ['ECS_AMT_UTIL', 'Used', 'المستخدم', 'ECS_NOTE_CCY'],
      ),
    ),
    record('PAYMENT_MODE_OTHERS_PI', 'PAY_REF_OTHER_LKUP'),
  ),
  ['TEXT', 'PAYMENT_REMARKS', ['Remarks', 'ملاحظات'], { maxLength: 60 }],
  ['HIDDEN', 'INVOICE_NUMBERS'],
];
/**
 * Covers three payment forms with different ids. SEL_DEBIT_ACC_NO belongs to the buyer's form and
 * EIP_SEL_DEBIT_ACC_NO to the fish market's, while a seller who settles has neither. That form
 * lacks INPUT_DEBIT_AMOUNT too, which is why PAY_AMT_INV stands beside it; the three have
 * PAY_AMT_INV in common. A new kind of `record` needs its part of the id in the list within
 * `also`: 'EFT' there gives PAY_REF_EFT_LKUP.
 */
const aboutPayment: About = {
  to: 'OTHER_PARTY',
  amount: ['INPUT_DEBIT_AMOUNT', 'PAY_AMT_INV'],
  credit: 'PAY_AMT_INV',
  from: ['SEL_DEBIT_ACC_NO', 'EIP_SEL_DEBIT_ACC_NO'],
  on: 'PAYMENT_DATE',
  purpose: ['PAYMENT_REMARKS', 'EIP_PAYMENT_REMARKS'],
  // Where no account of one's own pays, what does so is the decision.
  also: [
    'INVOICE_NUMBERS',
    'PAYMENT_MODE',
    ...['CHQ', 'CASH', 'CREDIT', 'EFT', 'ECS', 'OTHER'].map((kind) => `PAY_REF_${kind}_LKUP`),
    'DEBIT_UMR',
    'EIP_PAYMENT_MODE',
    'EIP_EXT_DEBIT_ACC_NO',
    'EIP_DEBIT_BANK_REF_CODE',
  ],
};
/**
 * The buttons of the three payment forms. CONTAINER_EIP_OFFPAY shows one of these forms as well,
 * but has its own list without CLEAR.
 */
const paying = { SUBMIT: goOn, SAVE_AS_DRAFT: draft, CLEAR: clear };

// ---- pages that only tell

const list = (id: string, widgetId: string, label?: Pair): Item => ['WIDGETPANEL', id, label, { widgetId }];
/**
 * Builds a page to read, without buttons, so `page` gives it the exit CLOSE. Types are looked at
 * on the outer level alone: STATIC and STATIC_AMOUNT move to the top, while the statics inside
 * REFUSAL_PANEL stay in their panel and are hidden with it.
 */
const view = (id: string, containerId: string, title: Pair, ...items: Item[]): Share[] => {
  // What there is to read stands in columns, or its list would begin below the screen.
  const facts = items.filter(([type]) => type.startsWith('STATIC'));
  // Compares the item arrays themselves, which works because `filter` keeps the same ones, so no
  // item is lost or shown twice. Of a static, a list and another static, `facts` has the first and
  // third and this has the second.
  const others = items.filter((item) => !facts.includes(item));
  // Without statics there is no field set, so a page that holds just a list or a table of changes
  // has no empty frame above it.
  return page({
    id,
    container: containerId,
    codes: ['EIPPRP', 'EIPINQ', 'PAYINV', 'INV_VIEW'],
    title,
    items: [...(facts.length ? [['FIELD-SET', 'FACTS', undefined, { items: facts }] as Item] : []), ...others],
  });
};
/** What the other company has said, and what it has sent with it. */
const fromOther: Item[] = [
  [
    'PANEL',
    'REFUSAL_PANEL',
    undefined,
    { ...hidden, items: statics(['REJECT_REASON', 'Why rejected', 'سبب الرفض'], ['REJECT_REMARKS', 'Remarks', 'ملاحظات']) },
  ],
  ['PANEL', 'DOCUMENTS_PANEL', undefined, { ...hidden, items: [['EXTERNAL_PLUGIN', 'DOCUMENTS']] }],
];
/**
 * Shared by two invoice pages. A fourth entry makes a row an amount and names the field with its
 * currency, here CURRENCY throughout. EARLY_UNTIL and LATE_AFTER are plain text and belong to the
 * discount or penalty in the row above them.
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
 * Three forms show an invoice's payments in the same way and differ in their ids alone. The status
 * is INV_STATUS here but STATUS_DESC in `invoiceFacts`, so data made for the one page doesn't fit
 * the other unchanged.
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
 * The prefix 'EIP' gives EIP_REJ_DATE, EIP_REASN_REJ and EIP_RMKS_REJ for an invoice; 'EIPPO' puts
 * the same endings on an order's ids.
 */
const rejected = (prefix: string) =>
  statics(
    [`${prefix}_REJ_DATE`, 'Rejected on', 'تاريخ الرفض'],
    [`${prefix}_REASN_REJ`, 'Reason', 'السبب'],
    [`${prefix}_RMKS_REJ`, 'Remarks', 'ملاحظات'],
  );

/**
 * What `page`, `item`, `view` and `history` return must be spread, while a plain `container` goes
 * in as it is. The two plain ones show a form declared just above them a second time:
 * CONTAINER_EIP_OFFPAY has the fish market's payment form under other codes, and
 * CONT_EIP_REG_VIR_CONF has the registration of a virtual account. That registration's first page
 * has no action on its button; saving and signing belong to CONFIRM in the second container.
 */
export const invoiceForms: Share[] = [
  ...page({
    id: 'FORM_RECPAY_INVOICE',
    container: 'CONTAINER_RECPAY_INVOICE',
    codes: ['RCANDPY', 'RCINPO', 'CRINV', 'RP_AI'],
    title: ['Invoice', 'فاتورة'],
    about: aboutInvoice,
    items: invoiceItems(buyer, choosable, true),
    buttons: { SUBMIT: goOn, SAVE_AS_DRAFT: draft, CLEAR: clear },
  }),
  ...page({
    id: 'FORM_RECPAY_INVOICE_EIPP',
    container: 'CONTAINER_RECPAY_INVOICE_EIPP',
    codes: ['RCANDPY', 'PYINPO', 'CRINV', 'RP_AI'],
    title: ['Invoice to pay', 'فاتورة للسداد'],
    about: aboutInvoice,
    items: invoiceItems(supplier, choosable, true),
    buttons: { SUBMIT: goOn, SAVE_AS_DRAFT: draft, CLEAR: clear },
  }),
  ...page({
    id: 'FORM_RP_AMEND_INV',
    container: 'CONTAINER_RECPAY_AMD_INV',
    codes: ['RCANDPY', 'RCINPO', 'AMINV', 'RP_AI'],
    title: ['Changed invoice', 'تعديل فاتورة'],
    about: aboutInvoice,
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
    [['AMOUNT', 'TAX_AMT', ['Tax', 'الضريبة'], amountIn('CURRENCY_ITEM')]],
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
  ...page({
    id: 'FORM_RECPAY_ADJUSTMENT',
    container: 'CONT_RECPAY_ADJUSTMENT',
    codes: ['RCANDPY', 'PYINPO', 'ITEMS', 'RP_AI'],
    title: ['Adjustment', 'تسوية'],
    buttons: { SUBMIT: { label: ['Add', 'إضافة'] } },
    items: [
      ['TEXT', 'ADJ_NATURE', ['What for', 'السبب'], { maxLength: 40 }],
      ['AMOUNT', 'ADJ_AMT', ['Amount', 'المبلغ'], amountIn('ADJAMT_CCY')],
    ],
  }),

  ...page({
    id: 'FORM_RP_PO',
    container: 'CONTAINER_RP_PO',
    codes: ['RCANDPY', 'PYINPO', 'CRPOS', 'CRPO_PGCODE'],
    title: ['Purchase order', 'أمر شراء'],
    about: aboutOrder('SUPPLIER_NAME', 'PO_NUMBER', 'PO_COMPLETION_DATE'),
    items: order(false),
    buttons: {
      SUBMIT: goOn,
      SAVE_AS_DRAFT: draft,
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
    about: aboutOrder('SUPPLIER_NAME', 'PO_NUMBER', 'PO_COMPLETION_DATE', 'AMEND_PO_REMARKS'),
    items: amendedOrder('AMEND_PO_REMARKS', 'PO_COMPLETION_DATE'),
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
  ),
  ...page({
    id: 'FORM_EIP_PO_AMD',
    container: 'CONTAINER_EIP_PO_AMD',
    codes: ['EIP', 'EIPP', 'CNRAMEND', 'PO_AMD'],
    title: ['Changed order', 'تعديل أمر شراء'],
    about: aboutOrder('SUPPLIER_NAME', 'PO_NUMBER', 'PO_COMPL_DATE', 'AMEND_PO_REMARKS'),
    items: amendedOrder('AMEND_PO_REMARKS', 'PO_COMPL_DATE'),
    buttons: submit,
  }),
  ...item(
    'FORM_EIP_PO_AMD_ADD',
    'CON_EIP_PO_AMD_ADD',
    names('ITEM_CODE', 'ITEM_DESC', 'UNIT_PRICE', 'ITEM_CURRENCY', 'QUANTITY', 'UOM', 'TOTAL_AMT'),
  ),

  ...page({
    id: 'FORM_RECPAY_ACC_INV',
    container: 'CONTAINER_RECPAY_ACC_INV',
    codes: ['RCANDPY', 'PYINPO', 'ACINV', 'RP_AI'],
    title: ['Accept an invoice', 'قبول فاتورة'],
    buttons: submit,
    about: {
      ...noAccount,
      name: invoiceDecided,
      to: 'SUPPLIER_NAME',
      amount: 'TOT_INVOICE_AMT',
      also: ['INVOICE_NUMBERS', 'INV_ACTION', 'REJECT_REASON'],
    },
    items: decision(
      'INV_ACTION',
      statics(
        ['SUPPLIER_NAME', 'Supplier', 'المورد'],
        ['NUM_INVOICE', 'Invoices', 'الفواتير'],
        ['TOT_INVOICE_AMT', 'Amount', 'المبلغ', 'CURRENCY'],
      ),
      'CHOSEN',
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
      to: 'SUPP_NAME',
      amount: 'TOT_INV_AMT',
      also: ['INVOICE_NUMBERS', 'INV_ACTION', 'REJECT_REASON'],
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
      to: 'BUYER_NAME',
      amount: 'TOT_AMT_PO',
      also: ['PO_NUMBERS', 'ACTION_TYPE', 'REJECT_REASON'],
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
      ['EXTERNAL_PLUGIN', 'CHOSEN'],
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
      ['EXTERNAL_PLUGIN', 'CHOSEN'],
      ['HIDDEN', 'PO_NUMBERS'],
      ['TEXT', 'REMARKS', ['Why', 'السبب'], needed({ maxLength: 60 })],
    ],
  }),

  ...page({
    id: 'FORM_EIPP_PAYINV_PAY',
    container: 'CONT_EIPP_PAYINV_PAY',
    codes: ['EIPPRP', 'PYINPO', 'INPYTX', 'PAY_PAY_INV'],
    title: ['Pay an invoice', 'سداد فاتورة'],
    about: aboutPayment,
    items: settled(true),
    buttons: paying,
  }),
  ...page({
    id: 'FORM_EIPP_PAYINV',
    container: 'CONT_EIPP_PAYINV',
    codes: ['EIPPRP', 'RCINPO', 'INPYRC', 'PAY_INV'],
    title: ['Settle an invoice', 'تسوية فاتورة'],
    about: aboutPayment,
    items: settled(false),
    buttons: paying,
  }),
  ...page({
    id: 'FORM_EIP_TRAN_PAYINVOICE',
    container: 'CONTAINER_EIP_PAYINVOICE',
    codes: ['EIP', 'EIPP', 'CNRINVPAY', 'EIP_INV_DTLS'],
    title: ['Pay invoices', 'سداد الفواتير'],
    about: aboutPayment,
    buttons: paying,
    items: [
      ['EXTERNAL_PLUGIN', 'EIP_INV_DTLS_PANEL'],
      ...signed(supplier),
      ['CHECKBOX_GROUP', 'ITEMWISE_PAYMENT', undefined, { choices: { Y: ['Pay single items', 'سداد أصناف محددة'] } }],
      ['EXTERNAL_PLUGIN', 'EIP_GRID_INV_ITEMS'],
      ['DATE', 'PAYMENT_DATE', ['Paid on', 'تاريخ الدفع'], needed({ addData: closedDays })],
      [
        'COMBO',
        'EIP_PAYMENT_MODE',
        ['How', 'الطريقة'],
        needed({
          choices: { AT: ['From our account here', 'من حسابنا لدى البنك'], OT: ['From an account elsewhere', 'من حساب لدى بنك آخر'] },
          includeSelectInd: 'Y',
        }),
      ],
      ['EDITABLE_LOOKUP', 'EIP_SEL_DEBIT_ACC_NO', ['Pay from', 'الدفع من'], needed({ ...hidden, ...accountLookup })],
      ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Leaves the account', 'يُخصم من الحساب'], { ...hidden, ...amountIn('INPUT_DEBIT_CURRENCY') }],
      ['TEXT', 'EIP_EXT_DEBIT_ACC_NO', ['Account', 'الحساب'], needed(hidden)],
      ['TEXT', 'EIP_DEBIT_BANK_REF_CODE', ['Code of the bank', 'رمز البنك'], needed({ ...hidden, maxLength: 20 })],
      ['BUTTON', 'EIP_BANK_LOOKUP', ['Find the bank', 'البحث عن البنك'], hidden],
      ['TEXT', 'EIP_PAYMENT_REMARKS', ['Remarks', 'ملاحظات'], { maxLength: 60 }],
      ['HIDDEN', 'INVOICE_NUMBERS'],
    ],
  }),
  container({
    id: 'CONTAINER_EIP_OFFPAY',
    form: 'FORM_EIP_TRAN_PAYINVOICE',
    codes: ['EIP', 'EIPP', 'CNROFFPAY', 'EIP_INV_DTLS'],
    buttons: { SUBMIT: goOn, SAVE_AS_DRAFT: draft },
  }),

  ...view(
    'FORM_EIPPRP_INVOICE_DET',
    'CONT_EIPPRP_INV_DTLS',
    ['Invoice', 'الفاتورة'],
    ...invoiceFacts,
    ...fromOther,
    list('INVOICE_ITEMS', 'WGT_INVOICE_ITEMS'),
  ),
  ...view(
    'FORM_REC_INVOICE',
    'CONT_REC_INV_DTLS',
    ['Invoice', 'الفاتورة'],
    ...invoiceFacts,
    ...fromOther,
    list('INVOICE_ITEMS', 'WGT_INVOICE_ITEMS'),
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
  ...view('FORM_EIP_AMEND_HIS', 'EIP_CONT_INVO_AMEND', ['Changes', 'التعديلات'], ['EXTERNAL_PLUGIN', 'AMENDMENTS']),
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
      ['PURCH_ORD_VALUE', 'Amount', 'المبلغ', 'CURRENCY'],
      ['PURCH_ORD_DATE', 'Ordered on', 'تاريخ الطلب'],
      ['PURCH_ORD_COMP_DATE', 'Complete by', 'تاريخ الإنجاز'],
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
  ...view('FORM_EIP_PUR_VIEW_AMEND', 'CONTAINER_EIP_PO_AMEND', ['Changes', 'التعديلات'], ['EXTERNAL_PLUGIN', 'AMENDMENTS']),
  ...view('FORM_EIPPO_VIEW_REJECT', 'CONTAINER_EIPPO_VIEW_REJ', ['Why rejected', 'سبب الرفض'], ...rejected('EIPPO')),

  ...page({
    id: 'FORM_EIP_REG_VIR_ACC',
    container: 'CONT_EIP_REG_VIR_ACC',
    codes: ['EIP', 'EIPP', 'EIPREGACC', 'REG_VIR'],
    title: ['Register a virtual account', 'تسجيل حساب افتراضي'],
    about: { to: 'VR_SUPPLIER_NAME', also: ['VIRTUAL_ACNT_NO', 'VR_NICK_NAME'] },
    items: [
      ['COMBO', 'EIP_CORPORATE_NAME', ['Company', 'الشركة']],
      ['TEXT', 'VIRTUAL_ACNT_NO', ['Number', 'الرقم'], needed({ maxLength: 20 })],
      ['TEXT', 'VR_SUPPLIER_NAME', ['Supplier', 'المورد'], needed({ maxLength: 35 })],
      ['TEXT', 'VR_NICK_NAME', ['Name', 'الاسم'], needed({ maxLength: 20 })],
      ['TEXT', 'AUTHENTICATION_NO', ['Code from the supplier', 'رمز من المورد'], needed({ maxLength: 20 })],
    ],
    buttons: { SUBMIT: { label: ['Continue', 'متابعة'] }, CLEAR: clear },
  }),
  container({
    id: 'CONT_EIP_REG_VIR_CONF',
    form: 'FORM_EIP_REG_VIR_ACC',
    codes: ['EIP', 'EIPP', 'EIPREGACC', 'REG_VIR'],
    bundle: 'CONT_EIP_REG_VIR_CONF',
    buttons: {
      CONFIRM: { label: ['Register', 'تسجيل'], action: 'SAVE_TXN', sign: true },
      BACK: { label: ['Change', 'تعديل'], negative: true },
    },
  }),
  ...page({
    id: 'FORM_EIP_ADHOC_VAP',
    container: 'CONT_EIP_ADHOC_VAP',
    codes: ['EIP', 'EIPP', 'EIPPAYDOC', 'ADHOC_VAP'],
    title: ['Pay into a virtual account', 'الدفع إلى حساب افتراضي'],
    about: { to: 'SUPPLIER_NAME', account: 'VIRTUAL_ACC_NO', credit: 'PAYMENT_AMOUNT', from: 'ACCOUNT_SELECTION' },
    items: [
      ['STATIC', 'VIRTUAL_ACC_NO', ['Virtual account', 'الحساب الافتراضي']],
      ['STATIC', 'SUPPLIER_NAME', ['Supplier', 'المورد']],
      ['EDITABLE_LOOKUP', 'PAYMENT_CURRENCY', ['Currency', 'العملة'], needed(from('WGT_INVOICE_CURRENCIES', 'ISO_ALPHA_CURRENCY_CODE'))],
      ['AMOUNT', 'PAYMENT_AMOUNT', ['Amount', 'المبلغ'], needed(amountIn('PAYMENT_CURRENCY'))],
      ['EDITABLE_LOOKUP', 'ACCOUNT_SELECTION', ['Pay from', 'الدفع من'], needed(accountLookup)],
      ...statics(['ACCOUNT_TYPE', 'Type', 'النوع']),
      ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Leaves the account', 'يُخصم من الحساب'], amountIn('CURRENCY')],
    ],
    buttons: { SUBMIT: goOn, CLEAR: clear },
  }),
];
