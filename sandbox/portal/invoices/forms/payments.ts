/*
 * Builds the pages on which invoices are paid or settled, and those that register a virtual
 * account or pay into one. Shared functions supply the fields, with one panel for each means of
 * payment, while the descriptions say which of these fields the approver sees. A payment and a
 * settlement have the same layout but opposite directions, so they differ in the name of the other
 * company, the account panel and who is described as paying. The invoices themselves are put into
 * words from the rows of the grid. Ids of the reference fields occur both in the panels and in the
 * list for the approver and have to stay the same in both.
 */
import { clear, container, goOn, inCurrency, needed, saveDraft, type Item } from '../../build';
import { accountLookup, closedDays } from '../../payments/shared';
import { hidden, panel, section } from '../../payments/sections';
import { forReaders } from '../../reader';
import type { About, Share } from '../../share';
import { rowsOf, type Fields } from '../../transactions';
import { words, type Pair } from '../../words';
import { paidOtherwise } from '../book';
import { buyer, from, page, statics, supplier } from './parts';

/**
 * Whatever the means, the reference is looked up in the same widget and taken from its column
 * PI_PAY_REF_CHQ; the field that receives it differs. The further items show facts about the
 * chosen record, and may be left out, as for PAYMENT_MODE_OTHERS_PI.
 */
const record = (id: string, field: string, ...more: Item[]): Item =>
  panel(id, ['EDITABLE_LOOKUP', field, ['Reference', 'المرجع'], needed(from('WGT_PAYMENT_MEANS', 'PI_PAY_REF_CHQ'))], ...more);
/** The other company and the total: whichever way of paying is chosen, this is what the user signs. */
const signed = (party: Pair): Item[] => [
  ['STATIC', 'OTHER_PARTY', party],
  ['STATIC_AMOUNT', 'PAY_AMT_INV', ['In all', 'المجموع'], inCurrency('PAYMENT_AMT_INV_CCY')],
];
/**
 * For the buyer the other company is the supplier, and a panel for paying from an account is
 * added, with the currency, the account and the amount that leaves it. For the supplier that panel
 * is missing, so INPUT_DEBIT_AMOUNT doesn't exist and PAY_AMT_INV is the one amount there. Every
 * means has a panel of its own, and a new one also needs its reference field in the list called
 * means, or the approver won't read it. INVOICE_NUMBERS is hidden but needed: the note on the paid
 * invoices and the description of a settlement both read it.
 */
const settled = (isBuyer: boolean): Item[] => [
  ['EXTERNAL_PLUGIN', 'INV_DTLS_GRID_PI'],
  ...signed(isBuyer ? supplier : buyer),
  section(
    'PAY_HOW',
    ['How', 'الطريقة'],
    ['DATE', 'PAYMENT_DATE', ['Paid on', 'تاريخ الدفع'], needed({ addData: closedDays })],
    ['COMBO', 'PAY_MODE', ['With', 'بواسطة'], needed({ includeSelectInd: 'Y' })],
    panel('PAYMENT_MODE_ONLINE', ['COMBO', 'PAYON_MODE', ['How', 'الطريقة'], needed({ includeSelectInd: 'Y' })]),
    ['COMBO', 'PAYMENT_MODE', ['What', 'الوسيلة'], needed({ ...hidden, choices: paidOtherwise, includeSelectInd: 'Y' })],
    ...(isBuyer
      ? [
          panel(
            'PAYMENT_MODE_ACCTRANS_PI',
            [
              'EDITABLE_LOOKUP',
              'PAYMENT_CCY_LKUP',
              ['Pay in', 'عملة الدفع'],
              needed(from('WGT_INVOICE_CURRENCIES', 'ISO_ALPHA_CURRENCY_CODE')),
            ],
            ['COMBO', 'SEL_DEBIT_ACC_NO', ['Pay from', 'الدفع من'], needed({ includeSelectInd: 'Y' })],
            ...statics(['DEBIT_ACC_TYPE', 'Type', 'النوع'], ['DEBIT_ACC_BRANCH', 'Branch', 'الفرع']),
            ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Leaves the account', 'يُخصم من الحساب'], inCurrency('PAYMENT_AMT_CCY')],
          ) as Item,
        ]
      : []),
    panel('PAYMENT_MODE_MANDATE_PI', ['TEXT', 'DEBIT_UMR', ['Mandate', 'التفويض'], needed({ maxLength: 35 })]),
    record(
      'PAYMENT_MODE_CHEQUE_PI',
      'PAY_REF_CHQ_LKUP',
      ...statics(
        ['CHQ_NO', 'Cheque', 'الشيك'],
        ['CHQ_DATE', 'Date', 'التاريخ'],
        ['CHQ_DEPOSIT_SLIP_NO', 'Slip', 'القسيمة'],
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
/** If no account of the company pays, the approver must read what does. */
const means = [
  'PAYMENT_MODE',
  ...['CHQ', 'CASH', 'CREDIT', 'EFT', 'ECS', 'OTHER'].map((kind) => `PAY_REF_${kind}_LKUP`),
  'DEBIT_UMR',
  'EIP_PAYMENT_MODE',
  'EIP_EXT_DEBIT_ACC_NO',
  'EIP_DEBIT_BANK_REF_CODE',
];
/**
 * Several invoices are named with the amount for each, as one may be paid in part. A single one is named with the items that are paid,
 * unless all are.
 */
const paidInvoices = ({ INVOICE_NUMBERS, PAID_ITEM_NAMES: items, ...data }: Fields): Pair => {
  // The two kinds of page keep their rows under different names. Only null or undefined leads on
  // to the second name, so an empty first value would still be used.
  const rows = rowsOf(data.EIP_INV_DTLS_RECORDS ?? data.INV_DTLS_GRID_PI);
  // Each invoice is followed by its own amount, and commas separate them: A1 with its amount, then
  // A2 with its amount.
  const each = rows.map(({ INVOICE_NUMBER, PAYMENT_AMT_INV }) => `${String(INVOICE_NUMBER)} ${forReaders(PAYMENT_AMT_INV)}`).join(', ');
  // With two rows or more the amounts are listed. With one row, or none, INVOICE_NUMBERS is used:
  // A1 with the item names Paper gives "A1 (Paper)", and without item names it gives just A1.
  const text = rows.length > 1 ? each : `${String(INVOICE_NUMBERS)}${items ? ` (${String(items)})` : ''}`;
  // The text consists of numbers, amounts and names, so both languages get the same.
  return [text, text];
};
/**
 * Serves both pages on which the company itself pays, so several entries list the field names of
 * either page. The amount names the sum that leaves the account as well as the sum of the
 * invoices, as a means other than an account has no debit amount to show.
 */
const aboutPayment: About = {
  to: 'OTHER_PARTY',
  amount: ['INPUT_DEBIT_AMOUNT', 'PAY_AMT_INV'],
  credit: 'PAY_AMT_INV',
  from: ['SEL_DEBIT_ACC_NO', 'EIP_SEL_DEBIT_ACC_NO'],
  on: 'PAYMENT_DATE',
  purpose: ['PAYMENT_REMARKS', 'EIP_PAYMENT_REMARKS'],
  also: means,
  note: paidInvoices,
};
/** Here the other company pays: the approver must not take it for a payment to them. */
const aboutSettlement: About = { ...aboutPayment, to: 'INVOICE_NUMBERS', from: 'OTHER_PARTY' };
/**
 * The three pages that pay or settle invoices share these buttons, so each of them can be saved as
 * a draft.
 */
const paying = { SUBMIT: goOn, SAVE_AS_DRAFT: saveDraft, CLEAR: clear };

/**
 * The first two pages share settled() and differ in its argument and their description; the third
 * has its own fields but the same signed party and total. The sentAs entry between the pages is
 * neither form nor container. Registering a virtual account takes two steps: the first container
 * merely continues, and a second one for the same form saves and signs. That second one is made
 * with container() directly, since page() would add the form again. The last page shows the
 * virtual account and supplier as fixed text, so the user chooses just the currency, amount and
 * paying account.
 */
export const payments: Share[] = [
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
    about: aboutSettlement,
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
      [
        'STATIC_AMOUNT',
        'INPUT_DEBIT_AMOUNT',
        ['Leaves the account', 'يُخصم من الحساب'],
        { ...hidden, ...inCurrency('INPUT_DEBIT_CURRENCY') },
      ],
      ['TEXT', 'EIP_EXT_DEBIT_ACC_NO', ['Account', 'الحساب'], needed(hidden)],
      ['TEXT', 'EIP_DEBIT_BANK_REF_CODE', ['Code of the bank', 'رمز البنك'], needed({ ...hidden, maxLength: 20 })],
      ['BUTTON', 'EIP_BANK_LOOKUP', ['Find the bank', 'البحث عن البنك'], hidden],
      ['TEXT', 'EIP_PAYMENT_REMARKS', ['Remarks', 'ملاحظات'], { maxLength: 60 }],
      ['HIDDEN', 'INVOICE_NUMBERS'],
    ],
  }),
  { sentAs: { CNROFFPAY: 'CNRINVPAY' } },
  ...page({
    id: 'FORM_EIP_REG_VIR_ACC',
    container: 'CONT_EIP_REG_VIR_ACC',
    codes: ['EIP', 'EIPP', 'EIPREGACC', 'REG_VIR'],
    title: ['Register a virtual account', 'تسجيل حساب افتراضي'],
    about: { to: 'VR_SUPPLIER_NAME', also: ['VIRTUAL_ACNT_NO', 'VR_NICK_NAME'] },
    items: [
      ['COMBO', 'EIP_CORPORATE_NAME', ['Company', 'الشركة']],
      [
        'TEXT',
        'VIRTUAL_ACNT_NO',
        ['Number', 'الرقم'],
        needed({ vType: 'NUMERIC', minLength: 6, maxLength: 20, invalidText: words('It has 6 to 20 digits.', 'يتكون من 6 إلى 20 رقماً.') }),
      ],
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
      ['AMOUNT', 'PAYMENT_AMOUNT', ['Amount', 'المبلغ'], needed(inCurrency('PAYMENT_CURRENCY'))],
      ['EDITABLE_LOOKUP', 'ACCOUNT_SELECTION', ['Pay from', 'الدفع من'], needed(accountLookup)],
      ...statics(['ACCOUNT_TYPE', 'Type', 'النوع']),
      ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Leaves the account', 'يُخصم من الحساب'], inCurrency('CURRENCY')],
    ],
    buttons: { SUBMIT: goOn, CLEAR: clear },
  }),
];
