/*
 * Builds the forms through which a company pays bills, the list of bills paid, and the answers the
 * forms ask for while they are filled in. Small helpers make single fields, these are grouped into
 * sections that several forms share, and `payment` turns each set of items into a form with its
 * container. The replies look a service up among the fixed `services` and take the facts of a bill
 * from `billFacts`. Fields are tied together by id, in currency links, lookups and `about`, so an
 * id can't be renamed in one place alone. Saving a payment is not done here.
 */
import { clear, container, currencyFrom, form, goOn, inCurrency, list, needed, type Codes, type Item } from '../build';
import { unitsOf } from '../money';
import { hidden, panel, references, section, when } from '../payments/sections';
import { accountLookup, closedDays } from '../payments/shared';
import { value } from '../refusals';
import type { Answer, Rows, Share } from '../share';
import { transactionRow, visibleTo, type Fields } from '../transactions';
import { inBoth, type Pair } from '../words';
import { billFacts, serviceOf } from './dues';
import { countryChoice, kinds, networkItems, payeeList, providerItems } from './payees';
import { findService, services } from './providers';

/**
 * Only the fourth code differs between the forms: the general bill form passes PMNT_TRNFR, the
 * others use UTIL_PAY. The third, CRUTIL, is also the second half of the reply keys at the end.
 */
const codes = (page: string): Codes => ['PAYMNT', 'UTILPAY', 'CRUTIL', page, 'UPREQ'];
/**
 * A field that is shown and not typed in. `more` mostly serves to start it hidden.
 */
const told = (id: string, label: Pair, more: Fields = {}): Item => ['STATIC', id, label, more];
/**
 * `linkedCurrComp` is the id of the field that holds the currency, not a currency code. It differs
 * by form: INPUT_CREDIT_CCY in the general one, CURRENCY for providers and the gateway,
 * PAYMENT_AMOUNT_CCY where a registered biller is paid by nickname.
 */
const amount = (id: string, label: Pair, linkedCurrComp: string): Item => ['AMOUNT', id, label, needed(inCurrency(linkedCurrComp))];
/**
 * The read-only counterpart of `amount`. It is not marked as needed, since the user has nothing to
 * enter.
 */
const toldAmount = (id: string, label: Pair, linkedCurrComp: string): Item => ['STATIC_AMOUNT', id, label, inCurrency(linkedCurrComp)];

/**
 * The labels are taken out by position, so names and pairs must stay in the same order. Further
 * down, `note` and `billOf` have a local `service` that hides this label, and `providers` renames
 * the provider it reads to `name` to avoid a clash.
 */
const [biller, provider, service, consumer, due]: Pair[] = [
  ['Biller', 'المفوتر'],
  ['Provider', 'المزود'],
  ['Service', 'الخدمة'],
  ['Consumer number', 'رقم المستهلك'],
  ['Due now', 'المستحق الآن'],
];
/**
 * Shared by the forms other than the general bill form, which has its own account field,
 * INPUT_DEBIT_ORG_ACC_NO. That is why `from` in `payment` lists both ids.
 */
const account: Item[] = [
  ['EDITABLE_LOOKUP', 'DEBIT_ACC_NUM_CONFIRM', ['Pay from', 'الدفع من'], needed(accountLookup)],
  told('DEBIT_AVAL_BAL', ['Available', 'المتاح']),
];
/**
 * Shows what the payment costs in the account's currency and at which rate. The general bill form
 * has a panel of its own for this, FORM_EXCHNG_RATE, so a change here does not reach it.
 */
const converted = panel(
  'UTIL_RATE_CONV',
  toldAmount('INPUT_DEBIT_AMOUNT', ['Leaves the account', 'المبلغ المخصوم'], 'INPUT_DEBIT_CURRENCY'),
  told('RATE_CONV_11', ['Exchange rate', 'سعر الصرف']),
);
/**
 * A lookup in the list of registered payees. `dsKeyColumnId` says which column of that list
 * identifies the choice: the nickname in most uses, the provider's name in the gateway form. It
 * must be a column that WGT_PAYEEM_LKUP has.
 */
const registered = (id: string, dsKeyColumnId: string): Item => ['EDITABLE_LOOKUP', id, biller, needed({ ...payeeList, dsKeyColumnId })];
/**
 * For the gateway form and the two forms that pay by nickname; the other two use `when` instead.
 * The day is required and gets `closedDays` as extra data, and the limit starts hidden.
 */
const day: Item = section(
  'PAY_WHEN',
  ['When', 'متى'],
  ['DATE', 'INPUT_VALUE_DATE', ['Pay on', 'تاريخ الدفع'], needed({ addData: closedDays })],
  told('AVAIL_PAY_LIMIT', ['Left of today’s limit', 'المتبقي من حد اليوم'], hidden),
);

const buttons = { SUBMIT: goOn, CLEAR: clear };
/** `page` tells apart what the bank's own programs call these forms. */
const payment = (id: string, containerId: string, title: Pair, items: Item[], to: string | string[], page = 'UTIL_PAY'): Share[] => [
  form({
    id,
    title,
    items,
    about: {
      to,
      from: ['INPUT_DEBIT_ORG_ACC_NO', 'DEBIT_ACC_NUM_CONFIRM', 'ACCOUNT_NUMBER', 'CARDACCTNO', 'CARD_NO_MASK'],
      bank: [],
      provider: ['UPV_BILLER_NAME', 'BILLER_NAME', 'UTILITY_PROVIDER_NAME', 'UTILITY_SERVICE_PROVIDER_NAME'],
      account: ['JPV_REF1', 'JOMPAY_REF1', 'UPV_DATA_FLD1', 'DATA_FLD1', 'UTILITY_ACC_NUMBER'],
      purpose: ['payRef', 'SERVICE_DESCRIPTION'],
      // For a biller that was typed in, the form holds only the code.
      note: (data) => {
        // SERVICE_DESCRIPTION is already listed under `purpose`, so a filled one needs no note.
        // Otherwise `serviceOf` looks for the service in the form's data, and if it finds none the
        // note stays undefined.
        const service = data.SERVICE_DESCRIPTION ? undefined : serviceOf(data);
        return service && inBoth(service.description);
      },
    },
  }),
  container({ id: containerId, form: id, codes: codes(page), buttons }),
];

// ---- the forms

const bill: Item[] = [
  section(
    'BILL_TO',
    ['Biller', 'المفوتر'],
    ['RADIO_GROUP', 'BILLER_CHOICE', undefined, { choices: { REGIS: ['Registered', 'مسجل'], ADHOC: ['Someone else', 'مفوتر آخر'] } }],
    panel(
      'FORM_BILLER_REG',
      registered('BILLER_ALIAS_NM', 'UTILITY_NICK_NAME'),
      told('BILLPAY_TYPE_DESC', ['What for', 'نوع الخدمة']),
      told('BILLER_COUNTRY_VW', ['Country', 'البلد']),
    ),
    panel(
      'FORM_BILLER_JOMPAY',
      told('JPV_BILLER_NAME', biller),
      told('JPV_BILLER_CODE', ['Biller code', 'رمز المفوتر']),
      told('JPV_REF1', ['First reference', 'المرجع الأول']),
      told('JPV_REF2', ['Second reference', 'المرجع الثاني']),
    ),
    panel(
      'FORM_BILLER_UTIL',
      told('UPV_BILLER_NAME', provider),
      told('UPV_BILLER_TYPE', service),
      told('UPV_BILLER_CODE', ['Biller code', 'رمز المفوتر'], hidden),
      ...[1, 2, 3, 4, 5].map((position): Item => told(`UPV_DATA_FLD${position}`, ['Detail', 'بيان'], hidden)),
    ),
    panel(
      'FORM_BILLER_ADHOC',
      ['COMBO', 'BILLER_COUNTRY', ['Country', 'البلد'], needed(countryChoice)],
      ['COMBO', 'BILLPAY_TYPE', ['Kind of biller', 'نوع المفوتر'], needed({ choices: kinds, includeSelectInd: 'Y' })],
      panel('FORM_BILLADHOC_JOMPAY', ...networkItems),
      panel('FORM_BILLADHOC_UTIL', ...providerItems),
    ),
    panel('ADD_TO_REG_COMP', [
      'RADIO_GROUP',
      'ADD_TO_REG_FLAG',
      ['Keep for the next bill', 'حفظ للفاتورة القادمة'],
      { choices: { Y: ['Yes', 'نعم'], N: ['No', 'لا'] } },
    ]),
    panel('FORM_BILLER_ADD_TO_REG', ['TEXT', 'BILLER_ALIAS', ['What we call it', 'الاسم لدينا'], needed({ maxLength: 35 })]),
  ),
  panel(
    'FORM_BILL',
    section(
      'BILL_NOW',
      ['Bill', 'الفاتورة'],
      told('UTILITY_BILL_NO', ['Number', 'الرقم']),
      toldAmount('BILL_AMOUNT', due, 'BILL_AMOUNT_CCY'),
      ['STATIC_DATE', 'BILL_DUE_DATE', ['Due on', 'تاريخ الاستحقاق']],
      ...[1, 2, 3, 4, 5].map((position): Item => told(`BILL_PRESENT_FIELD${position}`, ['Fact', 'معلومة'], hidden)),
    ),
  ),
  section(
    'BILL_FROM',
    ['From', 'من'],
    ['RADIO_GROUP', 'BILLPAY_MODE', undefined, { choices: { BILLPAY_ACC: ['An account', 'حساب'], BILLPAY_CARD: ['A card', 'بطاقة'] } }],
    panel(
      'FORM_DEBIT_INFO',
      ['EDITABLE_LOOKUP', 'INPUT_DEBIT_ORG_ACC_NO', ['Pay from', 'الدفع من'], needed(accountLookup)],
      told('INPUT_AVAILABLE_BAL', ['Available', 'المتاح']),
    ),
    panel(
      'FORM_CARD_INFO',
      [
        'EDITABLE_LOOKUP',
        'CARD_NO_MASK',
        ['Card', 'البطاقة'],
        needed({
          widgetId: 'WGT_CARDS_TO_PAY',
          widgetProductCode: 'PAYMNT',
          widgetSubProductCode: 'CARDPAY',
          widgetFunctionCode: 'CRDPI',
          dsKeyColumnId: 'CARD_NO',
          columnType: 'string',
        }),
      ],
      told('CARD_HOLDER_NAME', ['Holder', 'حامل البطاقة']),
    ),
  ),
  section(
    'BILL_AMOUNTS',
    ['Amount', 'المبلغ'],
    [
      'RADIO_GROUP',
      'PARTIAL_PAYMENT',
      ['Pay a part only', 'سداد جزئي'],
      { ...hidden, choices: { N: ['No, in full', 'لا، كامل المبلغ'], Y: ['Yes', 'نعم'] } },
    ],
    amount('INPUT_CREDIT_AMOUNT', ['Amount', 'المبلغ'], 'INPUT_CREDIT_CCY'),
    panel(
      'FORM_EXCHNG_RATE',
      toldAmount('INPUT_DEBIT_AMOUNT', ['Leaves the account', 'المبلغ المخصوم'], 'INPUT_DEBIT_CURRENCY'),
      told('EXCHNG_RATE_DTLS', ['Exchange rate', 'سعر الصرف']),
    ),
  ),
  when('N', 'Y'),
  references,
];

/** What only the seller of prepaid credit asks. */
const askedBySome: Item[] = [
  ['LABEL', 'ADDL_INFO', ['This provider also asks:', 'يطلب هذا المزود أيضاً:'], hidden],
  panel('FORM_PREPAID', [
    'COMBO',
    'PREPAID_FOR',
    ['Credit for', 'رصيد لأجل'],
    needed({ choices: { CALLS: ['Calls', 'المكالمات'], DATA: ['Data', 'البيانات'] }, includeSelectInd: 'Y' }),
  ]),
  ['TEXT', 'PREPAID_SMS', ['Send the code to', 'إرسال الرمز إلى'], { ...hidden, maxLength: 15, vType: 'NUMERIC' }],
];

/**
 * What the debit and credit card lookups have in common. The widget and the key column differ and
 * are added at each use, so neither belongs here.
 */
const cards = { widgetProductCode: 'PAYMNT', widgetSubProductCode: 'CARDPAY', widgetFunctionCode: 'CRDPI', columnType: 'string' };
/**
 * Each of the three ways to pay has a panel with its own lookup, so the chosen account or card
 * arrives under a different id each time. The keys of PAYMNT_TYPE are values, not wording, and are
 * not spelt alike: 'Debit Card' has a space, the other two have none. AMT_CAP starts hidden and is
 * not required, while the amount itself is.
 */
const utility: Item[] = [
  section(
    'UTIL_FROM',
    ['From', 'من'],
    [
      'COMBO',
      'PAYMNT_TYPE',
      ['Pay with', 'الدفع بواسطة'],
      needed({
        choices: {
          DebitAccount: ['An account', 'حساب'],
          'Debit Card': ['A debit card', 'بطاقة خصم'],
          CreditCard: ['A credit card', 'بطاقة ائتمان'],
        },
      }),
    ],
    panel('DEBIT_INFO_UTIL', ...account),
    panel(
      'DEBIT_CARD_UTIL',
      [
        'EDITABLE_LOOKUP',
        'DEBITCARDACCTNO',
        ['Debit card', 'بطاقة الخصم'],
        needed({ ...cards, widgetId: 'WGT_DEBIT_CARDS', dsKeyColumnId: 'DEBIT_CARD_NUMBER' }),
      ],
      told('DEBIT_CARD_HOLDER_NAME', ['Holder', 'حامل البطاقة']),
      told('AVAILABLE_BALANCE', ['Available', 'المتاح']),
    ),
    panel(
      'CREDIT_FIELD_SET',
      [
        'EDITABLE_LOOKUP',
        'CARDACCTNO',
        ['Credit card', 'بطاقة الائتمان'],
        needed({ ...cards, widgetId: 'WGT_CARDS_TO_PAY', dsKeyColumnId: 'CARD_NO' }),
      ],
      told('CARD_HOLDER_NAME', ['Holder', 'حامل البطاقة']),
      told('AVL_CREDIT_LMT', ['Available', 'المتاح']),
    ),
  ),
  section(
    'UTIL_TO',
    ['Biller', 'المفوتر'],
    ['COMBO', 'UTILITY_SERVICE_PROVIDER_NAME', ['Provider and service', 'المزود والخدمة'], needed({ includeSelectInd: 'Y' })],
    told('SERVICE_DESCRIPTION', service),
    ['TEXT', 'UTILITY_ACC_NUMBER', consumer, needed({ maxLength: 32 })],
    ...askedBySome,
    toldAmount('UTILITY_AMOUNTDUE', due, 'UTILITY_AMOUNTCCY'),
  ),
  section('UTIL_AMOUNT', ['Amount', 'المبلغ'], amount('INPUT_CREDIT_AMOUNT', ['Amount', 'المبلغ'], 'CURRENCY'), converted, [
    'AMOUNT',
    'AMT_CAP',
    ['Pay at most, each time', 'الحد الأقصى لكل دفعة'],
    { ...hidden, ...inCurrency('CURRENCY') },
  ]),
  when('N', 'Y'),
  references,
];
/**
 * UTILITY_SERVICE_PROVIDER_NAME is a lookup among registered payees here, keyed by the provider's
 * name, whereas the form above has a list of choices under the same id. The consumer number is
 * still an open, required field, unlike in the forms that go by nickname.
 */
const gateway: Item[] = [
  section('PGS_FROM', ['From', 'من'], ...account),
  section(
    'PGS_TO',
    ['Biller', 'المفوتر'],
    registered('UTILITY_SERVICE_PROVIDER_NAME', 'UTILITY_PROVIDER_NAME'),
    told('SERVICE_DESCRIPTION', service),
    ['TEXT', 'UTILITY_ACC_NUMBER', consumer, needed({ maxLength: 32 })],
    toldAmount('UTILITY_AMOUNTDUE', due, 'UTILITY_AMOUNTCCY'),
  ),
  section('PGS_AMOUNT', ['Amount', 'المبلغ'], amount('INPUT_CREDIT_AMOUNT', ['Amount', 'المبلغ'], 'CURRENCY'), converted),
  day,
  ['TEXT', 'TXT_CUST_REF', ['Your reference', 'مرجعك'], { maxLength: 16 }],
];
/**
 * The nickname is the one thing to choose; provider, service, consumer number and amount due are
 * shown only. The id is a parameter because two forms use this section, each with its own prefix,
 * BP_TO and UB_TO.
 */
const nickname = (id: string): Item =>
  section(
    id,
    ['Biller', 'المفوتر'],
    registered('UTILITY_NICKNAME', 'UTILITY_NICK_NAME'),
    told('UTILITY_SERVICE_PROVIDER_NAME', provider),
    told('SERVICE_DESCRIPTION', service),
    told('UTILITY_ACC_NUMBER', consumer),
    toldAmount('UTILITY_AMOUNTDUE', due, 'UTILITY_AMOUNTCCY'),
  );
/**
 * The amount is PAYMENT_AMOUNT with its own currency field, not INPUT_CREDIT_AMOUNT as in the
 * other forms. Code that reads payments from all the forms has to know both names.
 */
const paid = (id: string): Item =>
  section(id, ['Amount', 'المبلغ'], amount('PAYMENT_AMOUNT', ['Amount', 'المبلغ'], 'PAYMENT_AMOUNT_CCY'), converted);
/**
 * TI_DISC has no label of its own, because its single choice is the statement to confirm. The
 * field is not marked as needed; the words for an unticked box are the text ERR_TI_DISC at the
 * end.
 */
const fromMenu: Item[] = [
  section('BP_FROM', ['From', 'من'], ...account),
  nickname('BP_TO'),
  paid('BP_AMOUNT'),
  day,
  ['TEXT', 'CUST_REF', ['Your reference', 'مرجعك'], { maxLength: 16 }],
  [
    'CHECKBOX_GROUP',
    'TI_DISC',
    undefined,
    { choices: { DISC: ['The payment can’t be taken back once it is approved.', 'لا يمكن استرداد الدفعة بعد اعتمادها.'] } },
  ],
];
/**
 * Offers what certain bills need besides the amount: two kinds of charges, and a tax period with
 * its fee. These amounts take their currency from PAYMENT_AMOUNT_CCY, the same field that `paid`
 * links to, so charges, fee and payment are in one currency. The period's value, Q1 or Q2, is what
 * `billOf` reads as TAX_PERIOD.
 */
const fromAccount: Item[] = [
  section('UB_FROM', ['From', 'من'], ...account),
  nickname('UB_TO'),
  panel('FORM_BP_PLN', toldAmount('CHARGES_PLN', ['Charges', 'الرسوم'], 'PAYMENT_AMOUNT_CCY')),
  panel('FORM_BP_HAND_PHONE', toldAmount('CHARGES_PHONE', ['Charges', 'الرسوم'], 'PAYMENT_AMOUNT_CCY')),
  panel(
    'FORM_BP_TAX',
    [
      'COMBO',
      'TAX_PERIOD',
      ['Period', 'الفترة'],
      needed({ choices: { Q1: ['First quarter', 'الربع الأول'], Q2: ['Second quarter', 'الربع الثاني'] }, includeSelectInd: 'Y' }),
    ],
    toldAmount('ADMIN_FEE_TAX', ['Fee', 'الرسوم'], 'PAYMENT_AMOUNT_CCY'),
  ),
  paid('UB_AMOUNT'),
  day,
  references,
];

// ---- what the bank answers

const providers: Answer = () =>
  value({
    ALL_RECORDS: services
      .filter(({ isNetwork }) => !isNetwork)
      .map(({ provider: name, category, type, code, description, least, most, step = '', isOnline, inParts }) => ({
        UTILITY_PROVIDER_NAME: name,
        UTILITY_CATEGORY: category,
        SERVICE_TYPE_CODE: type,
        ADDL_FIELD: '',
        ALLOW_PARTIALPAY: inParts ? 'Y' : 'N',
        INFO_PANEL: '',
        MAX_AMOUNT: most,
        MIN_AMOUNT: least,
        MULTIPLE_OF: step,
        ONLINE_FLAG: isOnline ? 'Y' : 'N',
        PROVIDER_CODE: code,
        SERVICE_DESCRIPTION: description,
        UTILITY_NICK_NAME: '',
        UTILITY_TYPE: type,
      })),
  });
const billOf: Answer = ({ data, ledger, user }) => {
  // These are read from the form's data rather than from the request's parameters, as `isMultiple`
  // does.
  const { BILLER_NAME, UTILITY_PROVIDER_NAME, BILLER_TYPE, SERVICE_TYPE_CODE, BILL_REFERENCE, TAX_PERIOD } = data;
  // The forms name provider and service differently, so each is taken from the first filled field
  // of two. The two choices are made separately: BILLER_NAME can be used together with
  // SERVICE_TYPE_CODE if BILLER_TYPE is empty.
  const service = findService(BILLER_NAME || UTILITY_PROVIDER_NAME, BILLER_TYPE || SERVICE_TYPE_CODE);
  // The result of `findService` is passed on unchecked, so `billFacts` is what settles the case of
  // a service that was not found.
  const facts = billFacts(ledger, user.gcif, service, String(BILL_REFERENCE), TAX_PERIOD);
  // The facts of the one bill are wrapped in a list, so the reader of this reply has to take the
  // first entry.
  return { success: 'true', BILL_DTLS: { res_bill_dtls: [facts] } };
};
/**
 * Both amounts go through `unitsOf` with the same currency, so the remainder compares like with
 * like. Counted in cents, 12.50 against a step of 5 leaves 1250 % 500 = 250, which is FAILURE;
 * 15.00 leaves 0 and passes. A step of zero units gives NaN, which is falsy and passes too.
 */
const isMultiple: Answer = ({ params: { CREDIT_AMOUNT, MULTIPLE_OF } }) => ({
  success: 'true',
  RES_FLAG: unitsOf(CREDIT_AMOUNT, 'EUR') % unitsOf(MULTIPLE_OF, 'EUR') ? 'FAILURE' : 'SUCESSES',
});

/**
 * Leaves out status DR alone, so payments still waiting for approval are listed beside finished
 * ones and the Status column is needed to tell them apart. `visibleTo` limits the rows to what
 * this user may see.
 */
const paidBills: Rows = ({ ledger, user }) =>
  ledger.transactions.filter((each) => each.subProduct === 'UTILPAY' && each.status !== 'DR' && visibleTo(user, each)).map(transactionRow);

/**
 * Each call of `payment` returns a form and its container, hence the spreads. Where the biller's
 * name can sit in several fields, `to` is a list of them. CONTAINER_BILLPYMNT is a second
 * container for FORM_PAYMNT_UTIL, with Print as its one button, so changes to that form show there
 * as well. The reply keys join an action to the function code, and CRUTIL must match the one in
 * `codes`.
 */
export const billPayments: Share[] = [
  ...payment(
    'FORM_BILL_PAY',
    'CONT_BILL_PAY',
    ['Bill payment', 'سداد فاتورة'],
    bill,
    ['BILLER_ALIAS_NM', 'JOMPAY_BILLER_NAME', 'BILLER_NAME'],
    'PMNT_TRNFR',
  ),
  ...payment('FORM_PAYMNT_UTIL', 'CONTAINER_UTILPAY', ['Payment to a provider', 'سداد لمزود خدمة'], utility, [
    'UTILITY_PROVIDER_NAME',
    'UTILITY_ACC_NUMBER',
  ]),
  ...payment(
    'FORM_PAYMNT_UTIL_PGS',
    'CONTAINER_UTILPAY_PGS',
    ['Payment through the gateway', 'سداد عبر بوابة الدفع'],
    gateway,
    'UTILITY_SERVICE_PROVIDER_NAME',
  ),
  ...payment(
    'FORM_BILL_PAYMENT',
    'CONTAINER_BILLPAYMENT',
    ['Payment to a registered biller', 'سداد لمفوتر مسجل'],
    fromMenu,
    'UTILITY_NICKNAME',
  ),
  ...payment(
    'FORM_UTIL_BILL',
    'CONTAINER_UTIL_BILL',
    ['Payment to a registered biller', 'سداد لمفوتر مسجل'],
    fromAccount,
    'UTILITY_NICKNAME',
  ),
  container({
    id: 'CONTAINER_BILLPYMNT',
    form: 'FORM_PAYMNT_UTIL',
    codes: codes('UTIL_PAY'),
    exit: 'CLOSE',
    bundle: 'CONTAINER_BILLPYMNT',
    buttons: { PRINT_PDF: { label: ['Print', 'طباعة'] } },
  }),
  list({
    widget: 'WGT_BILL_PAYMENTS',
    view: 'BILL_PYMNT_VIEW',
    title: ['Bills paid', 'الفواتير المسددة'],
    codes: ['PAYMNT', 'UTILPAY', 'CRUTIL'],
    rows: paidBills,
    columns: [
      ['TXN_TO', ['Biller', 'المفوتر']],
      ['TXN_CREDIT_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('TXN_CREDIT_CCY')],
      ['STATUS_DESC', ['Status', 'الحالة']],
      ['TXN_DATE', ['Day', 'اليوم'], 'date', { place: 'details' }],
    ],
    menu: { CNTX_BILL_DETAILS: ['Details', 'التفاصيل'] },
  }),
  {
    replies: { 'GET_PROVIDER_LIST CRUTIL': providers, 'GET_BILL_DTLS CRUTIL': billOf, 'CHECK_NUMBER CRUTIL': isMultiple },
    texts: {
      CASH: {
        DEBIT_ACC_ERROR: ['Choose the account to pay from.', 'اختر الحساب الذي ستدفع منه.'],
        LBL_PAYAMT_GREAT: ['The biller takes no amount below its minimum.', 'المبلغ أقل من الحد الأدنى الذي يقبله المفوتر.'],
        LBL_PAYAMT_LESSER: ['This is more than the biller takes now.', 'المبلغ أكبر مما يقبله المفوتر الآن.'],
        ERR_PAY_MIN_AMT: ['This is less than the biller takes now.', 'المبلغ أقل مما يقبله المفوتر الآن.'],
        ERR_PAY_MAX_AMT: ['This is more than the bill.', 'المبلغ أكبر من الفاتورة.'],
        ERR_TI_DISC: ['Please confirm that you have read this.', 'يرجى تأكيد قراءة هذا.'],
        ERR_EMPTY_GREATER_AMOUNT: ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'],
        MESSAGE: ['Message', 'رسالة'],
        'Please select a valid Utility Payee/Service Provider': ['Choose the biller to pay.', 'اختر المفوتر المراد سداده.'],
        'Payment Amount should be greater than zero': ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'],
        'Please enter the amount as multiples of': ['Enter a multiple of', 'أدخل مضاعفات العدد'],
        'Amount Cap should be greater than zero': ['The most to pay must be above zero.', 'يجب أن يكون الحد الأقصى أكبر من الصفر.'],
        'Invalid Consumer Number/Identifier.': [
          'This consumer number is wrong: it has nine digits.',
          'رقم المستهلك غير صحيح: يتكون من تسعة أرقام.',
        ],
        'Please select one of Debit and UtilPayee/Service Provider should be displayed': [
          'Choose the account and the biller first.',
          'اختر الحساب والمفوتر أولاً.',
        ],
      },
    },
  },
];
