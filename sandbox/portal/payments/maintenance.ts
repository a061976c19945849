/*
 * Defines the form in which beneficiaries are registered, with the lists and texts it needs and
 * the description that an approver reads. The form holds the fields for every kind of beneficiary
 * at once, and most of those about the account and the bank start hidden. The same items are
 * registered under two form ids, each with its own container. The table of kinds feeds the first
 * reply, the labels and the approver's note, so these stay in step. Once a request is approved,
 * library.ts carries it out and reads the fields by the ids given here.
 */
import { container, form, list, needed, type Codes, type Item } from '../build';
import { bankRow, banks, citiesIn, countries, routingKinds } from '../data/banks';
import type { About, Share } from '../share';
import { words, type Pair } from '../words';
import { hidden, section } from './sections';

/**
 * The lookups and the lists use only the first three of these; the containers get all four.
 */
const codes: Codes = ['PAYMNT', 'BENE', 'CRBENE', 'BENE_FORM'];
/**
 * The keys are the values of PAYMENT_VALUE. A kind that is added here also appears in the TYPES
 * reply and gets its LBL_COMBO_VALUE_ text, but its fields must be added to the items separately.
 * For BKSIBT without a bank code, library.ts fills in this bank.
 */
const types: Record<string, Pair> = {
  BKSIBT: ['Transfer within the bank', 'تحويل داخل البنك'],
  BKSRNT: ['Domestic transfer', 'تحويل محلي'],
  TELTRF: ['Transfer abroad', 'تحويل خارجي'],
  FRCYDD: ['Draft in a foreign currency', 'شيك مصرفي بعملة أجنبية'],
  POPDMC: ['Manager’s cheque', 'شيك مصرفي'],
};
/**
 * Every currency field of this form offers these three and no others.
 */
const currencies: Record<string, Pair> = { EUR: ['Euro', 'يورو'], USD: ['US dollar', 'دولار أمريكي'], GBP: ['Pound', 'جنيه إسترليني'] };

/** Each kind of beneficiary has fields of its own, which the form shows once it is chosen. */
const ofKind = (more = {}) => needed({ ...hidden, ...more });
/**
 * Builds a lookup that is both needed and hidden at first. Its three codes are those under which
 * the lists further down are registered, so the two must change together.
 */
const lookup = (widgetId: string, dsKeyColumnId: string) =>
  ofKind({
    widgetId,
    widgetProductCode: codes[0],
    widgetSubProductCode: codes[1],
    widgetFunctionCode: codes[2],
    dsKeyColumnId,
    columnType: 'string',
  });
/**
 * Only the id varies, because the form has one currency field for each group of account fields.
 */
const currency = (id: string): Item => ['COMBO', id, ['Currency', 'العملة'], ofKind({ choices: currencies, includeSelectInd: 'Y' })];
/**
 * The account number occurs several times in the form under different ids, with the same label and
 * length.
 */
const account = (id: string): Item => ['TEXT', id, ['Account number', 'رقم الحساب'], ofKind({ maxLength: 34 })];
/**
 * Shows a fact that the user doesn't type, such as the branch or the BIC of a chosen bank. It is
 * hidden but not needed, unlike the fields made with ofKind.
 */
const told = (id: string, label: Pair): Item => ['STATIC', id, label, hidden];
/**
 * Names and pairs are matched by position. Moving one without the other would mislabel fields
 * throughout the form and the columns of the lists.
 */
const [bank, branch, city, bic, country]: Pair[] = [
  ['Bank', 'البنك'],
  ['Branch', 'الفرع'],
  ['City', 'المدينة'],
  ['BIC', 'رمز BIC'],
  ['Country', 'البلد'],
];

/**
 * Draft and cheque need the same six fields. The ending keeps their ids apart within one form:
 * 'DD' makes BANK_NAMEDD and BENE_ACCT_NODD, 'MC' makes BANK_NAMEMC and BENE_ACCT_NOMC.
 */
const instrument = (end: string): Item[] => [
  ['EDITABLE_LOOKUP', `BANK_NAME${end}`, bank, lookup('WGT_ALL_BANKS', 'BANK_NAME')],
  told(`BRANCH_NAME${end}`, branch),
  told(`SWIFT_ADDR${end}`, bic),
  told(`BENE_CNTY${end}`, country),
  account(`BENE_ACCT_NO${end}`),
  currency(`LOOKUPCUR${end}`),
];

/**
 * The keys are the values of the USER_OPTION radio group, and each stands for one group of the
 * bank fields.
 */
const ways: Record<string, Pair> = {
  SPECIFIC: ['Choose the bank from the list', 'اختيار البنك من القائمة'],
  GENERIC: ['Type the bank', 'كتابة بيانات البنك'],
  NAME: ['Find the bank by its place', 'البحث عن البنك بمكانه'],
  IDENTIFIER: ['Find the bank by its code', 'البحث عن البنك برمزه'],
};
const state: Pair = ['State', 'الولاية'];
/** Each way to give a bank abroad has fields of its own. */
const otherWays: Item[] = [
  ['EDITABLE_LOOKUP', 'COUNTRY_NAME_BNL', country, lookup('WGT_ALL_COUNTRIES', 'COUNTRY_NAME')],
  ['COMBO', 'STATE_NAME_BNL', state, ofKind({ includeSelectInd: 'Y' })],
  ['EDITABLE_LOOKUP', 'CITY_NAME1_BNL', city, lookup('WGT_ALL_CITIES', 'CITY')],
  ['EDITABLE_LOOKUP', 'CITY_NAME_BNL', city, lookup('WGT_ALL_CITIES', 'CITY')],
  ['EDITABLE_LOOKUP', 'BANK_NAME3_BNL', bank, lookup('WGT_BANKS_OF_CITY', 'BANK_DESCRIPTION')],
  told('ADDR_LINE11', ['Address', 'العنوان']),
  told('IDENTIFIER_BNL1', bic),
  ['TEXT', 'ADDITIONAL_INFO', ['What this bank also needs', 'معلومات إضافية يطلبها البنك'], { ...hidden, maxLength: 70 }],
  ['COMBO', 'IDENTIFIER_TYPE_BIL1', ['Kind of code', 'نوع الرمز'], ofKind({ choices: { SWIFT: bic }, includeSelectInd: 'Y' })],
  ['TEXT', 'IDENTIFIER_BIL', ['Code', 'الرمز'], ofKind({ maxLength: 11 })],
  told('BANK_NAME3_BIL', bank),
  told('CITY_NAME_BIL', city),
  told('COUNTRY_NAME_BIL', country),
];

/**
 * The same fact can have several ids, one for each group of fields: a city is BENE_CITY,
 * CITY_NAME_SPEC or CITY_NAME_GEN. When ACCOUNT_NO, ACCOUNT_NAME or BENE_IDEN_CODE is empty,
 * library.ts falls back on BENE_ACCT_NO, BENE_NME and SWIFT_ADDR, so renaming these would register
 * a beneficiary without account, name or bank. PAYMENT_VALUE has no choices here; the kinds are in
 * the TYPES reply.
 */
const items: Item[] = [
  ['COMBO', 'PAYMENT_VALUE', ['Paid by', 'طريقة الدفع'], needed({ includeSelectInd: 'Y' })],
  section(
    'BENE_WHO',
    ['Who', 'المستفيد'],
    ['TEXT', 'BENE_NME', ['Name', 'الاسم'], needed({ maxLength: 35 })],
    ['TEXT', 'BENE_ID', ['Short name', 'الاسم المختصر'], { maxLength: 20 }],
    ['TEXT', 'ADD_LINE_1', ['Address', 'العنوان'], { maxLength: 35 }],
    ['TEXT', 'ADD_LINE_2', ['Postcode and city', 'الرمز البريدي والمدينة'], { maxLength: 35 }],
    ['TEXT', 'PNE_NO', ['Phone', 'الهاتف'], { maxLength: 20 }],
    ['TEXT', 'FX_NO', ['Fax', 'الفاكس'], { maxLength: 20 }],
    ['TEXT', 'MAIL_ADD', ['E-mail', 'البريد الإلكتروني'], { maxLength: 60, vType: 'email' }],
    ['TEXT', 'TAX_ID', ['Tax number', 'الرقم الضريبي'], { maxLength: 20 }],
  ),
  section(
    'BENE_WHERE',
    ['Account', 'الحساب'],
    account('BENE_ACCT_NO1'),
    currency('ACCT_CURRENCY1'),
    ['EDITABLE_LOOKUP', 'BANK_NAME2', bank, lookup('WGT_ALL_BANKS', 'BANK_NAME')],
    ['TEXT', 'BENE_CITY', city, { ...hidden, maxLength: 35 }],
    told('BRANCH_NAME3', branch),
    told('SWIFT_ADDR', bic),
    told('BENE_CNTY', country),
    account('BENE_ACCT_NO'),
    currency('LOOKUPCUR1'),
    ['RADIO_GROUP', 'USER_OPTION', undefined, { ...hidden, choices: ways }],
    ['EDITABLE_LOOKUP', 'COUNTRY_NAME', country, lookup('WGT_ALL_COUNTRIES', 'COUNTRY_NAME')],
    ['EDITABLE_LOOKUP', 'CITY_NAME_SPEC', city, lookup('WGT_ALL_CITIES', 'CITY')],
    ['EDITABLE_LOOKUP', 'BANK_NAME3_SPEC', bank, lookup('WGT_BANKS_OF_CITY', 'BANK_DESCRIPTION')],
    ['TEXT', 'CITY_NAME_GEN', city, ofKind({ maxLength: 35 })],
    ['TEXT', 'BANK_NAME3_GEN', bank, ofKind({ maxLength: 35 })],
    ['TEXT', 'BRANCH_NAME', branch, { ...hidden, maxLength: 35 }],
    ['TEXT', 'SWIFT_ADDR1', bic, ofKind({ maxLength: 11 })],
    ...otherWays,
    account('IBAN_ACCT_NUMBER'),
    currency('LOOKUPCUR'),
    ...instrument('DD'),
    ...instrument('MC'),
  ),
];

const changed: Pair = ['Change of a beneficiary', 'تعديل مستفيد'];
/** The approver of a change reads that it is one, and what was there before. */
export const newOrChanged = (title: Pair): Pick<About, 'name' | 'before'> => ({
  // Only AUTH_EDIT is named a change. Every other mode gets the title that was passed in.
  name: ({ INPUT_MODE }) => words(...(INPUT_MODE === 'AUTH_EDIT' ? changed : title)),
  // Reads what the ledger holds at that moment. Approval replaces this data with the new, so the
  // comparison only makes sense while the request waits. For a new beneficiary, or one that is no
  // longer there, the result is undefined.
  before: ({ beneficiaries }, { INPUT_MODE, OD_REF_NO }) =>
    INPUT_MODE === 'AUTH_EDIT' ? beneficiaries.find(({ reference }) => reference === OD_REF_NO)?.data : undefined,
});

const title: Pair = ['Beneficiary', 'مستفيد'];
/**
 * Tells which fields matter to the approver. The BIC has two ids because a bank from the list
 * fills SWIFT_ADDR, while one that is typed has SWIFT_ADDR1.
 */
const about: About = {
  ...newOrChanged(title),
  to: 'BENE_NME',
  account: 'BENE_ACCT_NO',
  bank: 'BANK_NAME',
  bic: ['SWIFT_ADDR', 'SWIFT_ADDR1'],
  also: ['BENE_CNTY', 'LOOKUPCUR1', 'BENE_ID', 'ADD_LINE_1', 'ADD_LINE_2', 'PNE_NO', 'FX_NO', 'TAX_ID', 'MAIL_ADD'],
  // A kind that isn't in the table gives undefined, and so no note.
  note: ({ PAYMENT_VALUE }) => types[String(PAYMENT_VALUE)],
};
/**
 * The casts keep each label a pair. Without them, TypeScript would infer an array of strings of
 * any length in this separate constant.
 */
const buttons = {
  SUBMIT: { label: ['Register', 'تسجيل'] as Pair, action: 'SAVE_TXN', preconfirm: true, sign: true },
  CANCEL: { label: ['Stop', 'إيقاف'] as Pair, negative: true },
};
/** One form for all kinds of beneficiaries; the header's menu at a desk opens it under another name. */
const both = (id: string, containerId: string): Share[] => [
  form({ id, title, items, about }),
  container({ id: containerId, form: id, codes, exit: 'CUSTOM', buttons }),
];

/**
 * The lists are registered once and serve both forms, since the lookups in the shared items name
 * the same widgets and codes.
 */
export const maintenance: Share[] = [
  ...both('FORM_PAYMNT_BENE', 'CONTAINER_PAYMNT_BENE'),
  ...both('BENE_INITIATE', 'BENE_INITIATE'),
  list({
    widget: 'WGT_ALL_BANKS',
    title: ['Banks', 'البنوك'],
    codes: ['PAYMNT', 'BENE', 'CRBENE'],
    columns: [['BANK_NAME', bank]],
    // Ignores the parameters of the request, unlike the list of cities: all banks are offered,
    // whatever else was chosen.
    rows: () => banks.map(bankRow),
  }),
  list({
    widget: 'WGT_ALL_COUNTRIES',
    title: ['Countries', 'البلدان'],
    codes: ['PAYMNT', 'BENE', 'CRBENE'],
    columns: [['COUNTRY_NAME', country]],
    // Turns each pair of code and name into a row, so that the code comes along although only the
    // name is a column.
    rows: () => Object.entries(countries).map(([COUNTRY_CODE, COUNTRY_NAME]) => ({ COUNTRY_CODE, COUNTRY_NAME })),
  }),
  list({
    widget: 'WGT_ALL_CITIES',
    title: ['Cities', 'المدن'],
    codes: ['PAYMNT', 'BENE', 'CRBENE'],
    columns: [['CITY', city]],
    rows: ({ params }) => citiesIn(params),
  }),
  {
    functions: { INITBENE: { PRODUCT: 'PAYMNT', SUBPROD: 'BENE', FUNCTION: 'INITBENE' } },
    replies: {
      'INIT_ACTION INITBENE': () => ({
        success: 'true',
        TYPES: Object.keys(types).map((INPUT_SUB_PRODUCT) => ({ INPUT_SUB_PRODUCT })),
        ROUTING_NUMBER: routingKinds,
      }),
    },
    texts: {
      CASH: {
        ...Object.fromEntries(Object.entries(types).map(([code, label]) => [`LBL_COMBO_VALUE_${code}`, label])),
        ERR_INVALID_EMAILID: ['This is no e-mail address.', 'هذا ليس عنوان بريد إلكتروني صحيحاً.'],
        ERR_SWIFT_LENGTH: ['A BIC has 8 or 11 characters.', 'يتكون رمز BIC من 8 أو 11 حرفاً.'],
        'Tax Id should be unique, Please enter a valid ID': [
          'Another beneficiary has this tax number.',
          'هذا الرقم الضريبي مستخدم لمستفيد آخر.',
        ],
        'Invalid Account Number': ['This account number is wrong.', 'رقم الحساب غير صحيح.'],
      },
    },
  },
];
