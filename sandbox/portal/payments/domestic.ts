/*
 * Builds the transfer to another bank of the country: the form, the lists its lookups open, and
 * the replies it asks for. The list of beneficiaries also decides, row by row, which ways of
 * paying a user is offered, including transfers that other forms handle. Country and bank are
 * chosen in that order, as the list of banks is filtered by the country. The table of purposes
 * feeds both the form's choices and the names registered for the codes, and that happens as the
 * module loads.
 */
import { container, form, inCurrency, list, needed, type Codes, type Item } from '../build';
import { codeName } from '../product-names';
import { masked } from '../data/accounts';
import { bankRow, banks, countries } from '../data/banks';
import type { Rows, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair } from '../words';
import { beneficiariesOf, cardsOf } from './library';
import { atFirstHidden, from, hidden, panel, references, section, transferButtons, when } from './sections';
import { isReached } from './to-others';

/**
 * The first three codes go into each lookup through `lookup`, and the lists below spell the same
 * three out. They have to agree, or a lookup would ask for a list under codes that it doesn't
 * have.
 */
const codes: Codes = ['PAYMNT', 'BKSRNT', 'CRRNTS', 'PMNT_TRNFR', 'OIBE'];

/** The menu item that pays a beneficiary, by the kind of transfer that reaches them. */
const payments: Record<string, string | string[]> = {
  BKSIBT: 'CNTX_INIT_FERQ_FT_BENE',
  UKSRNT: 'CNTX_INIT_UKDOMESTIC_FT',
  MESRNT: 'CNTX_INIT_MEDOMESTIC_FT',
  INDPAY: 'BENEFICIARY_CNTX_INIT_INDTXN_FT',
  TELTRF: ['CNTX_INIT_TELTRF_FT', 'CNTX_INIT_ABROAD_FT'],
  UKCBFT: 'CNTX_INIT_CBFT_FT',
  SEPACR: 'CNTX_INIT_SEPA_FT',
};
/**
 * Domestic transfers have this test of their own and no entry in `payments`, so `isReached` isn't
 * asked about them.
 */
const isAtAnotherBank = ({ PAYMENT_VALUE }: Fields): boolean => PAYMENT_VALUE === 'BKSRNT';
/**
 * Anyone may open the details; paying, changing and deleting need the right to make payments.
 * `flatMap` is needed because a kind may have one menu entry or several: a row reached by TELTRF
 * gets both of its entries. Cheque, draft, change and delete are added whatever the kind. The
 * labels for changing and deleting aren't in the menu of the list below but are added to this
 * widget by `rowMenu` next to the beneficiaries' forms.
 */
const beneficiaries: Rows = ({ ledger, user }) =>
  beneficiariesOf(ledger, user.gcif).map((row) => ({
    ...row,
    MENUS_AVAILABLE: [
      'BENE_CELL_CLICK',
      ...(user.rights.includes('make')
        ? [
            ...(isAtAnotherBank(row) ? ['CNTX_INIT_DOMESTIC_FT'] : []),
            ...Object.keys(payments)
              .filter((kind) => isReached(kind, row))
              .flatMap((kind) => payments[kind]),
            'BENEFICIARY_CNTX_INIT_MANAGERS_FT',
            'CNTX_INIT_DRAFT_FT',
            'CNTX_INIT_BENEFI_EDIT',
            'CNTX_INIT_BENEFI_DEL',
          ]
        : []),
    ],
  }));
/**
 * Depends on the `COUNTRY_CODE` that a row of the list of countries carries. Before a country is
 * chosen no bank matches, and the text ERR_SELECT_COUNTRY exists for that moment.
 */
const banksOf: Rows = ({ params }) => banks.filter(({ country }) => country === params.COUNTRY_CODE).map(bankRow);

/**
 * `dsKeyColumnId` has to be a field of the rows, but not a visible column. The list of cards shows
 * the masked number in `CARD`, while its lookup uses `BENE_ACC_NO` with the full one, so that
 * field can't be dropped from the rows.
 */
const lookup = (widgetId: string, dsKeyColumnId: string) => ({
  widgetId,
  widgetProductCode: codes[0],
  widgetSubProductCode: codes[1],
  widgetFunctionCode: codes[2],
  dsKeyColumnId,
  columnType: 'string',
});
/**
 * The currencies in which the beneficiary can be credited. The account that pays brings its own
 * through `INPUT_DEBIT_CURRENCY`.
 */
const currencies: Record<string, Pair> = { EUR: ['Euro', 'يورو'], USD: ['US dollar', 'دولار أمريكي'], GBP: ['Pound', 'جنيه إسترليني'] };

/**
 * A checkbox group with a single box: it is either Y or not sent. Used for a new beneficiary and
 * for a new card.
 */
const kept: Record<string, Pair> = { Y: ['Keep for the next payment', 'الاحتفاظ به للدفعات القادمة'] };
/**
 * All fields for the three kinds of payee are in this one section and hidden until a kind is
 * chosen. So the name, account and bank of the payee can be in different fields, and `about` in
 * the form below lists several for each. A new field for one of these has to be added there too,
 * or approvers won't see it.
 */
const to: Item = section(
  'PAY_TO',
  ['To', 'إلى'],
  [
    'RADIO_GROUP',
    'payee_type',
    undefined,
    {
      choices: {
        Registered: ['Registered beneficiary', 'مستفيد مسجل'],
        New: ['New beneficiary', 'مستفيد جديد'],
        Card: ['A card', 'بطاقة'],
      },
    },
  ],
  ...atFirstHidden(
    ['EDITABLE_LOOKUP', 'BENE_ACC_NO', ['Pay to', 'الدفع إلى'], needed(lookup('WGT_BENEFICIARIES', 'ACCO_NAME'))],
    ['STATIC', 'BENE_ACC_NAME', ['Name', 'الاسم']],
    ['STATIC', 'BENE_BANK', ['Bank', 'البنك']],
    ['EDITABLE_LOOKUP', 'CARD_NUMBER1', ['Card number', 'رقم البطاقة'], needed(lookup('WGT_CARD_PAYEES', 'BENE_ACC_NO'))],
    ['STATIC', 'CARD_NICK_NAME1', ['Name', 'الاسم']],
    ['STATIC', 'BANK_NAMEE', ['Bank of the card', 'بنك البطاقة']],
    ['EDITABLE_LOOKUP', 'COUNTRY_LKP', ['Country of the bank', 'بلد البنك'], needed(lookup('WGT_BANK_COUNTRIES', 'UNIT_DESC'))],
    ['EDITABLE_LOOKUP', 'BENE_BANK_NAME', ['Bank of the beneficiary', 'بنك المستفيد'], needed(lookup('WGT_BANKS', 'BANK_NAME'))],
    ['TEXT', 'BENE_AC_NAME', ['Name of the beneficiary', 'اسم المستفيد'], needed({ maxLength: 35 })],
    ['TEXT', 'BENE_AC_NO', ['Account number', 'رقم الحساب'], needed({ maxLength: 34 })],
    ['CHECKBOX_GROUP', 'pay_reg_flag', undefined, { choices: kept }],
    ['TEXT', 'beneId', ['Short name', 'الاسم المختصر'], needed({ maxLength: 20 })],
    ['TEXT', 'phoneNo', ['Phone', 'الهاتف'], { maxLength: 20 }],
    ['TEXT', 'emailId', ['E-mail', 'البريد الإلكتروني'], { maxLength: 60, vType: 'email' }],
    [
      'EDITABLE_LOOKUP',
      'BENE_BANK_NAME_CARD',
      ['Bank that issued the card', 'البنك المصدر للبطاقة'],
      needed(lookup('WGT_BANKS', 'BANK_NAME')),
    ],
    ['CHECKBOX_GROUP', 'CARD_ADD_FLAG', undefined, { choices: kept }],
    ['TEXT', 'CARD_NICK_NAME', ['Name for the card', 'اسم للبطاقة'], needed({ maxLength: 35 })],
    ['TEXT', 'Address1_CARD', ['Address of the holder', 'عنوان حامل البطاقة'], { maxLength: 35 }],
  ),
);

/**
 * Credit and debit amount each follow the currency of another field, so the two can differ and a
 * rate is shown between them. The deal's reference is compulsory but starts hidden, behind the box
 * for a booked rate. For the clearing service the reply to TST_INIT_ACTION sets `LLG_FLAG` by the
 * credit amount: 999.99 gives Y, 1000 gives N, and so does an amount that is no number.
 */
const amount: Item = section(
  'PAY_AMOUNT',
  ['Amount', 'المبلغ'],
  ['COMBO', 'INPUT_CREDIT_AMOUNT_CURR', ['Currency', 'العملة'], needed({ choices: currencies, includeSelectInd: 'Y' })],
  [
    'AMOUNT',
    'INPUT_CREDIT_AMOUNT',
    ['Credit amount', 'المبلغ المودع'],
    needed({ ...inCurrency('INPUT_CREDIT_AMOUNT_CURR'), integrallength: 13 }),
  ],
  [
    'AMOUNT',
    'INPUT_DEBIT_AMOUNT',
    ['Debit amount', 'المبلغ المخصوم'],
    needed({ ...inCurrency('INPUT_DEBIT_CURRENCY'), integrallength: 13 }),
  ],
  panel('DEFAULT_RATE_CONV', ['STATIC', 'RATE_CONV_11', ['Exchange rate', 'سعر الصرف']]),
  ['CHECKBOX_GROUP', 'DEAL_FLAG', undefined, { choices: { Y: ['I have booked a rate with the bank', 'لدي سعر محجوز مع البنك'] } }],
  ['TEXT', 'DEAL_REF_NO', ['Deal reference', 'مرجع الصفقة'], needed({ ...hidden, maxLength: 10, vType: 'dealNo' })],
  // These lists begin with an empty entry: a form that doesn't show them then sends no choice that nobody has made.
  [
    'COMBO',
    'TST_OPTION',
    ['Clearing service', 'خدمة المقاصة'],
    { ...hidden, choices: { RTGS: ['Real time', 'فوري'], LLG: ['Batch', 'مجمع'] }, includeSelectInd: 'Y' },
  ],
  [
    'COMBO',
    'CHARGES_TO',
    ['Charges', 'الرسوم'],
    { ...hidden, choices: { OUR: ['We pay', 'علينا'], BEN: ['The beneficiary pays', 'على المستفيد'] }, includeSelectInd: 'Y' },
  ],
  ['TEXT', 'CHARGE_ACC_NUMBER', ['Account for charges', 'حساب الرسوم'], hidden],
);

/**
 * Has no choices of its own: they come with the reply to GET_PURPOSE_LIST. The empty first entry
 * lets a user leave the purpose open.
 */
const purpose: Item = ['COMBO', 'PURPOSE', ['Purpose', 'الغرض'], { includeSelectInd: 'Y' }];
/**
 * The one place for purposes. An entry added here reaches the form's list and the registered names
 * without further changes.
 */
const purposes: Record<string, Pair> = {
  GDDS: ['Goods', 'بضائع'],
  SCVE: ['Services', 'خدمات'],
  RENT: ['Rent', 'إيجار'],
  SALA: ['Salaries', 'رواتب'],
  TAXS: ['Taxes', 'ضرائب'],
};
// Spreads each pair into its English and Arabic name. It has to stay below the table, as a `const`
// can't be read before its line has run.
for (const [code, name] of Object.entries(purposes)) codeName(code, ...name);

/** A transfer to another bank of the country. */
export const domesticTransfer: Share[] = [
  list({
    widget: 'WGT_BENEFICIARIES',
    title: ['Beneficiaries', 'المستفيدون'],
    view: 'BENEFICIARY_LIST_VIEW',
    codes: ['PAYMNT', 'BKSRNT', 'CRRNTS'],
    columns: [
      ['ACCO_NAME', ['Name', 'الاسم']],
      ['BANK_NAME', ['Bank', 'البنك']],
      ['BENE_ACC_NO', ['Account', 'الحساب']],
    ],
    rows: beneficiaries,
    menu: {
      CNTX_INIT_DOMESTIC_FT: ['Pay', 'الدفع'],
      CNTX_INIT_FERQ_FT_BENE: ['Pay within the bank', 'الدفع داخل البنك'],
      CNTX_INIT_UKDOMESTIC_FT: ['Pay by sort code', 'الدفع برمز الفرز'],
      CNTX_INIT_MEDOMESTIC_FT: ['Pay by BIC', 'الدفع برمز BIC'],
      BENEFICIARY_CNTX_INIT_INDTXN_FT: ['Pay in India', 'الدفع في الهند'],
    },
  }),
  list({
    widget: 'WGT_CARD_PAYEES',
    title: ['Cards', 'البطاقات'],
    codes: ['PAYMNT', 'BKSRNT', 'CRRNTS'],
    columns: [
      ['CARD', ['Card', 'البطاقة']],
      ['ALIAS_NAME', ['Name', 'الاسم']],
    ],
    // A colleague may have registered it.
    rows: ({ ledger, user }) => cardsOf(ledger, user.gcif).map((row) => ({ ...row, CARD: masked(String(row.BENE_ACC_NO)) })),
  }),
  list({
    widget: 'WGT_BANK_COUNTRIES',
    title: ['Countries', 'البلدان'],
    codes: ['PAYMNT', 'BKSRNT', 'CRRNTS'],
    columns: [['UNIT_DESC', ['Country', 'البلد']]],
    // Each row has the name and the code twice, under the names that different readers expect.
    // `UNIT_DESC` is the column shown and the lookup's key, and `COUNTRY_CODE` is what `banksOf`
    // filters by.
    rows: () =>
      Object.entries(countries).map(([code, name]) => ({ UNIT_DESC: name, COUNTRY_NAME: name, COUNTRY_CODE: code, UNIT_ID: code })),
  }),
  list({
    widget: 'WGT_BANKS',
    title: ['Banks', 'البنوك'],
    codes: ['PAYMNT', 'BKSRNT', 'CRRNTS'],
    columns: [['BANK_NAME', ['Bank', 'البنك']]],
    rows: banksOf,
  }),
  form({
    id: 'FORM_PAYMNT_CRRNTS',
    title: ['Domestic transfer', 'تحويل محلي'],
    about: {
      to: ['BENE_ACC_NAME', 'BENE_AC_NAME', 'CARD_NICK_NAME1', 'CARD_NICK_NAME', 'CARD_NUMBER1'],
      account: ['BENE_AC_NO', 'BENE_ACC_NO', 'CARD_NUMBER1'],
      bank: ['BENE_BANK_NAME', 'BENE_BANK', 'BENE_BANK_NAME_CARD'],
    },
    items: [from, to, amount, purpose, when(), references],
  }),
  container({ id: 'FT_DOM_SBMT', form: 'FORM_PAYMNT_CRRNTS', codes, buttons: transferButtons() }),
  {
    replies: {
      'GET_PURPOSE_LIST CRRNTS': () => ({
        success: 'true',
        PURPOSE_LIST: Object.entries(purposes).map(([CODE, name]) => ({ CODE, DESCRIPTION: words(...name) })),
      }),
      'TST_INIT_ACTION CRRNTS': ({ params }) => ({ success: 'true', LLG_FLAG: Number(params.INPUT_CREDIT_AMOUNT) < 1000 ? 'Y' : 'N' }),
    },
    texts: {
      CASH: {
        ERR_SELECT_COUNTRY: ['Choose the country first.', 'اختر البلد أولاً.'],
        ERR_VALID_ACC_NUM: ['This account number is wrong.', 'رقم الحساب غير صحيح.'],
        'Please Enter Valid Account Number': ['This account number is wrong.', 'رقم الحساب غير صحيح.'],
        'Please enter the Deal Reference Number': ['Enter the reference of your deal.', 'أدخل مرجع الصفقة.'],
        ERR_CLEARING_SERVICE: ['Choose the clearing service.', 'اختر خدمة المقاصة.'],
        DEBIT_BENE_MAND_ERROR: ['Choose both accounts first.', 'اختر الحسابين أولاً.'],
      },
    },
  },
];
