/*
 * Builds the forms, lists, menus and replies with which a company orders bank drafts and manager's
 * cheques, and gathers them in one array of shares. Sections such as the amount and the date are
 * constants that several forms reuse, while the payee and delivery sections come from functions,
 * because codes or field names differ between forms. The tables of branches, currencies and payout
 * places feed both the choices on screen and the note composed afterwards from the sent fields, so
 * a code must be spelled alike in forms, replies and tables. Loading the module also registers the
 * branch names as a side effect.
 */
import { container, form, inCurrency, list, needed, rowMenu, workspaceMenu, type Codes, type Item } from '../build';
import { countries, type Country } from '../data/banks';
import { closedDays } from '../payments/shared';
import { beneficiariesOf } from '../payments/library';
import { atFirstHidden, from, hidden, panel, references, section, transferButtons } from '../payments/sections';
import { codeName, productName } from '../product-names';
import type { Answer, Rows, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair, type Words } from '../words';

/**
 * The order matters: lookup takes the first three by position as product, sub-product and function
 * code. Both the lookups and the container of the draft read this tuple.
 */
const draftCodes: Codes = ['PAYMNT', 'FRCYDD', 'CRFCDD', 'PMNT_INIT'];
/**
 * Passed to the payee section and to the container of the manager's cheque, so that both work
 * under the same codes.
 */
const chequeCodes: Codes = ['PAYMNT', 'POPDMC', 'CRMCQ', 'PMNT_INIT'];

/**
 * Takes the codes apart by position and leaves the fourth unused. Callers that pass no codes get
 * those of the draft; with chequeCodes the sub-product becomes POPDMC and the function CRMCQ.
 */
const lookup = (widgetId: string, dsKeyColumnId: string, [product, subProduct, functionCode] = draftCodes) => ({
  widgetId,
  widgetProductCode: product,
  widgetSubProductCode: subProduct,
  widgetFunctionCode: functionCode,
  dsKeyColumnId,
  columnType: 'string',
});

/**
 * Offered as choices in the amount section, and read again for the currency list. Each currency in
 * places needs an entry here too, because that list spreads the pair it finds, and spreading
 * undefined into a call throws.
 */
const currencies: Record<string, Pair> = {
  EUR: ['Euro', 'يورو'],
  USD: ['US dollar', 'دولار أمريكي'],
  GBP: ['Pound', 'جنيه إسترليني'],
  AED: ['Dirham', 'درهم إماراتي'],
  KWD: ['Kuwaiti dinar', 'دينار كويتي'],
  JPY: ['Yen', 'ين ياباني'],
  EGP: ['Egyptian pound', 'جنيه مصري'],
};
/**
 * The keys are the codes that the branch combo offers and that handedTo looks up again, so
 * renaming one breaks the link to drafts already stored with it. An address has exactly two lines,
 * which the branch list takes by position.
 */
export const branches: Record<string, { name: Pair; address: [string, string] }> = {
  B001: { name: ['Main branch', 'الفرع الرئيسي'], address: ['Kaiserstrasse 20', '60311 Frankfurt'] },
  B002: { name: ['Harbour branch', 'فرع الميناء'], address: ['Am Sandtorkai 4', '20457 Hamburg'] },
};
// Runs once, when the module is loaded. A branch added to the table is registered without further
// work.
for (const [code, { name }] of Object.entries(branches)) {
  // The spread turns the pair into two arguments: for B002 the call gets the code, then 'Harbour
  // branch', then the Arabic name.
  codeName(code, ...name);
  // Here the name goes in without its code, as the English and Arabic text.
  productName(...name);
}
/** The cities in which a draft can be paid out, by currency and country. */
const places: Record<string, Partial<Record<Country, Record<string, Words>>>> = {
  EUR: { DE: { FRA: words('Frankfurt', 'فرانكفورت'), HAM: words('Hamburg', 'هامبورغ') } },
  GBP: { GB: { LON: words('London', 'لندن') } },
  USD: { US: { NYC: words('New York', 'نيويورك') }, GB: { LON: words('London', 'لندن') } },
};

/**
 * The argument is the name of the field that holds the currency, not a currency code. The 13
 * stands after the spread, so it wins over an integrallength that inCurrency may bring along.
 */
const beside = (currency: string) => ({ ...inCurrency(currency), integrallength: 13 });
/**
 * The key is the value that the ticked box sends. The form for foreign currency needs Y instead,
 * so it borrows just the label through yes.Yes.
 */
const yes: Record<string, Pair> = { Yes: ['Also register them', 'تسجيله أيضاً'] };

/**
 * The payee section of the plain draft and the manager's cheque. It sends REGIS or ADHOC, and this
 * spelling matters: sentBy tells the two draft forms apart by it. Address1 to Address3 are free
 * address lines here, whereas toPlace uses the first two for a country and a city code. The fields
 * that depend on the choice go through atFirstHidden in two batches, so that the checkbox between
 * them stays outside both.
 */
const to = (codes: Codes): Item =>
  section(
    'DRAFT_TO',
    ['To', 'إلى'],
    [
      'RADIO_GROUP',
      'payee_type',
      undefined,
      { choices: { REGIS: ['Registered beneficiary', 'مستفيد مسجل'], ADHOC: ['Someone else', 'شخص آخر'] } },
    ],
    ...atFirstHidden(
      ['EDITABLE_LOOKUP', 'REG_BENE_NAME', ['Payable to', 'يدفع إلى'], needed(lookup('WGT_DRAFT_PAYEES', 'ACCO_NAME', codes))],
      ['STATIC', 'REG_ALIAS_NAME', ['How we call them', 'الاسم لدينا']],
      ['STATIC', 'REG_ADDRESS1', ['Address', 'العنوان']],
      ['STATIC', 'REG_ADDRESS2'],
      ['STATIC', 'REG_ADDRESS3'],
      ['TEXT', 'BENE_ACC_NAME', ['Payable to', 'يدفع إلى'], needed({ maxLength: 35 })],
    ),
    ['CHECKBOX_GROUP', 'pay_reg_flag', undefined, { choices: yes }],
    ...atFirstHidden(
      ['TEXT', 'BENE_ALIAS_NAME', ['How we call them', 'الاسم لدينا'], needed({ maxLength: 35 })],
      ['TEXT', 'beneId', ['Short name', 'الاسم المختصر'], { maxLength: 16 }],
      ['TEXT', 'Address1', ['Address', 'العنوان'], needed({ maxLength: 35 })],
      ['TEXT', 'Address2', ['Postcode and city', 'الرمز البريدي والمدينة'], { maxLength: 35 }],
      ['TEXT', 'Address3', ['Country', 'البلد'], { maxLength: 35 }],
      ['TEXT', 'TAX_ID', ['Tax number', 'الرقم الضريبي'], { maxLength: 20 }],
      ['TEXT', 'PNE_NO', ['Phone', 'الهاتف'], { maxLength: 20 }],
      ['TEXT', 'FX_NO', ['Fax', 'الفاكس'], { maxLength: 20 }],
      ['TEXT', 'MAIL_ADD', ['E-mail', 'البريد الإلكتروني'], { maxLength: 60, vType: 'email' }],
      [
        'LABEL',
        'NOTE_EMAIL_PHNO',
        ['We tell them by phone or e-mail when the cheque is ready.', 'نبلغه بالهاتف أو البريد الإلكتروني عند جاهزية الشيك.'],
      ],
    ),
  );

/**
 * Shared by the three forms: amount spreads these items behind its currency combo, and the foreign
 * draft wraps them in a section without that combo. A change here therefore reaches every form. In
 * the credit amount, hidden is spread last, so its settings win over those of beside.
 */
const amounts: Item[] = [
  [
    'RADIO_GROUP',
    'DEB_AMT_RADIO',
    undefined,
    { ...hidden, choices: { IFT_DEBIT_AMOUNT: ['Debit amount is fixed', 'المبلغ المخصوم ثابت'] } },
  ],
  ['AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Debit amount', 'المبلغ المخصوم'], needed(beside('INPUT_DEBIT_CURRENCY'))],
  [
    'RADIO_GROUP',
    'PYMNT_AMT_RADIO',
    undefined,
    { ...hidden, choices: { IFT_CREDIT_AMOUNT: ['Amount paid out is fixed', 'المبلغ المدفوع ثابت'] } },
  ],
  ['AMOUNT', 'INPUT_CREDIT_AMOUNT', ['Paid out', 'المبلغ المدفوع'], needed({ ...beside('INPUT_CREDIT_AMOUNT_CURR'), ...hidden })],
  ...atFirstHidden(
    ['PANEL', 'RATE_CONV', undefined, { items: [['STATIC', 'RATE_CONV_11', ['Exchange rate', 'سعر الصرف']]] }],
    ['CHECKBOX_GROUP', 'DEAL_FLAG', undefined, { choices: { Y: ['I have booked a rate with the bank', 'لدي سعر محجوز مع البنك'] } }],
    ['TEXT', 'DEAL_REF_NO', ['Deal reference', 'مرجع الصفقة'], needed({ maxLength: 10, vType: 'dealNo' })],
    ['STATIC', 'DEAL_RATE', ['Booked rate', 'السعر المحجوز']],
  ),
];
/**
 * The combo carries the name INPUT_CREDIT_AMOUNT_CURR, which the credit amount in amounts refers
 * to for its currency. Rename both together.
 */
const amount = section(
  'DRAFT_AMOUNT',
  ['Amount', 'المبلغ'],
  ['COMBO', 'INPUT_CREDIT_AMOUNT_CURR', ['Currency', 'العملة'], needed({ choices: currencies, includeSelectInd: 'Y' })],
  ...amounts,
);
/**
 * One object that three forms share. The label CUT_OFF_TIME has no text of its own, and the reply
 * cutOff sends a value under the same name.
 */
const when = section(
  'DRAFT_WHEN',
  ['When', 'متى'],
  ['DATE', 'INPUT_VALUE_DATE', ['Issue on', 'تاريخ الإصدار'], needed({ addData: closedDays })],
  ['STATIC', 'CUT_OFF_STAT', ['Today until', 'اليوم حتى']],
  ...atFirstHidden(['LABEL', 'CUT_OFF_TIME'], ['STATIC', 'AVAIL_PAY_LIMIT', ['Left of today’s limit', 'المتبقي من حد اليوم']]),
);

/**
 * Both delivery sections send these two codes, although under different field names.
 */
const ways: Record<string, Pair> = { AT_BRNCH: ['We collect it', 'نستلمه من الفرع'], BY_MAIL: ['Send it by mail', 'إرساله بالبريد'] };
/**
 * The field name of the choice varies, but the section and its two panels have fixed names. A form
 * can therefore hold just one delivery section without names clashing.
 */
const delivery = (field: string, atBranch: Item[], byMail: Item[]): Item =>
  section(
    'DRAFT_DELIVERY',
    ['Delivery', 'التسليم'],
    ['RADIO_GROUP', field, undefined, { choices: ways }],
    panel('FORM_BRANCH_DELIVERY', ...atBranch),
    panel('FORM_MAIL_DELIVERY', ...byMail),
  );
/**
 * The two forms of delivery ask for the same facts under different names, AUTH_NAME and AUTH_ID or
 * authPerson and icNo, so the names come in as arguments while labels and limits stay equal.
 */
const collector = (name: string, id: string): Item[] => [
  ['TEXT', name, ['Who collects it', 'المستلم'], needed({ maxLength: 35 })],
  ['TEXT', id, ['Number of their ID', 'رقم هويته'], needed({ maxLength: 20 })],
];
/**
 * Used by the plain draft and the manager's cheque. The branch combo is derived from the table
 * when the module loads: the entries become { B001: name, B002: name }, without the addresses. Its
 * field names appear in about.also, so a renamed field has to be renamed there as well.
 */
const plainDelivery = delivery(
  'DELIVERY_METHOD',
  [
    [
      'COMBO',
      'COLL_BRANCH',
      ['Branch', 'الفرع'],
      needed({ choices: Object.fromEntries(Object.entries(branches).map(([code, { name }]) => [code, name])), includeSelectInd: 'Y' }),
    ],
    ...collector('AUTH_NAME', 'AUTH_ID'),
  ],
  [
    ['TEXT', 'DEL_ADDR1', ['Address', 'العنوان'], needed({ maxLength: 70 })],
    ['TEXT', 'DEL_STATE', ['City', 'المدينة'], needed({ maxLength: 35 })],
    ['TEXT', 'DEL_PINCODE', ['Postcode', 'الرمز البريدي'], needed({ maxLength: 10 })],
    ['TEXT', 'DEL_PH_NO', ['Phone', 'الهاتف'], { maxLength: 20 }],
  ],
);

/**
 * The payee section of the draft in a foreign currency. Its values Registered and Adhoc are what
 * sentBy recognises, and keptAccount compares with Adhoc and Y, so their case must not change.
 * Address1 and Address2 hold a country code and a city code here, and payableIn reads them as keys
 * of places. Both combos start without choices; the codes that fit come from the replies to
 * PAYCNTRY_ACTION and PAYCITY_ACTION.
 */
const toPlace: Item = section(
  'DRAFT_TO',
  ['To', 'إلى'],
  [
    'RADIO_GROUP',
    'payee_type',
    undefined,
    { choices: { Registered: ['Registered beneficiary', 'مستفيد مسجل'], Adhoc: ['Someone else', 'شخص آخر'] } },
  ],
  panel(
    'BENE_INFO_REGISTERED_FCY',
    ['EDITABLE_LOOKUP', 'BENE_ACC_NO', ['Payable to', 'يدفع إلى'], needed(lookup('WGT_DRAFT_PAYEES', 'ACCO_NAME'))],
    ['STATIC', 'BENE_ACC_NAME', ['Name', 'الاسم']],
    ['STATIC', 'BENE_CURRENCY', ['Currency', 'العملة']],
  ),
  panel(
    'BENE_INFO_ADHOC_FCY',
    ['TEXT', 'BENE_AC_NAME', ['Payable to', 'يدفع إلى'], needed({ maxLength: 35 })],
    ['TEXT', 'BENE_AC_NO', ['Their account', 'رقم حسابه'], { maxLength: 34 }],
    ['EDITABLE_LOOKUP', 'BENE_CCY', ['Currency', 'العملة'], needed(lookup('WGT_DRAFT_CURRENCIES', 'ISO_ALPHA_CURRENCY_CODE'))],
    ['CHECKBOX_GROUP', 'pay_reg_flag', undefined, { choices: { Y: yes.Yes } }],
    ['TEXT', 'BENE_ALIAS_NAME', ['How we call them', 'الاسم لدينا'], needed({ ...hidden, maxLength: 35 })],
  ),
  ['COMBO', 'Address1', ['Payable in', 'بلد الدفع'], needed({ ...hidden, choices: {}, includeSelectInd: 'Y' })],
  ['COMBO', 'Address2', ['City', 'المدينة'], needed({ ...hidden, choices: {}, includeSelectInd: 'Y' })],
);
/**
 * Same panels as plainDelivery under the field names of the foreign form. The branch is found
 * through the list WGT_DRAFT_BRANCHES rather than a combo, so its code arrives in
 * CORP_BRANCH_LOOKUP, a field that handedTo checks first.
 */
const placeDelivery = delivery(
  '_delMethod',
  [
    ['EDITABLE_LOOKUP', 'CORP_BRANCH_LOOKUP', ['Branch', 'الفرع'], needed(lookup('WGT_DRAFT_BRANCHES', 'BRANCH_CODE'))],
    ['STATIC', 'CORP_BRANCH_ADDR1', ['Address', 'العنوان']],
    ['STATIC', 'CORP_BRANCH_ADDR2'],
    ...collector('authPerson', 'icNo'),
  ],
  [
    ['TEXT', 'delAddress1', ['Address', 'العنوان'], needed({ maxLength: 70 })],
    ['TEXT', 'Delivery_City', ['City', 'المدينة'], needed({ maxLength: 35 })],
    ['TEXT', 'Delivery_Pin', ['Postcode', 'الرمز البريدي'], needed({ maxLength: 10 })],
    ['TEXT', 'Delivery_Country', ['Country', 'البلد'], needed({ maxLength: 35 })],
    ['TEXT', 'Delivery_Telephone', ['Phone', 'الهاتف'], { maxLength: 20 }],
  ],
);

/**
 * Made once and given to both containers, which thus hold the same object: changing it for one
 * changes it for the other.
 */
const buttons = transferButtons();

/**
 * Ignores the call, so the answer is the same for every currency and for drafts and cheques alike.
 * The values are strings, success included.
 */
const cutOff: Answer = () => ({ success: 'true', CUT_OFF_TIME: '1530', TIME_ZONE: 'CET' });

/**
 * Reads the beneficiaries by the company of the user, not by the user alone. The list shows
 * ACCO_NAME and ADD_LINE1 of these rows, and the payee lookups name ACCO_NAME as their key column.
 */
const payees: Rows = ({ ledger, user }) => beneficiariesOf(ledger, user.gcif);
/** Who is handed the draft, or where it is sent: the portal's own windows have other names for that than the forms. */
const handedTo = (data: Fields): Pair | undefined => {
  // These names belong to the windows, not to the form items above, apart from the branch lookup,
  // authPerson and icNo, which placeDelivery also uses.
  const { CORP_BRANCH_LOOKUP, collecBranch, authPerson, icNo, AddressLine1, AddressLine2, MAIL_PINCODE, MAIL_STATE } = data;
  // A filled CORP_BRANCH_LOOKUP switches this off, since about.also already lists that field with
  // authPerson and icNo, and the collector would be told twice. An absent or unknown collecBranch
  // finds no entry and leaves branch undefined.
  const branch = CORP_BRANCH_LOOKUP ? undefined : branches[String(collecBranch)]?.name;
  // A branch wins over an address. Without a branch the postcode decides: if MAIL_PINCODE is
  // empty, the address lines are ignored even when they are filled.
  const facts = branch ? [authPerson, icNo] : MAIL_PINCODE ? [AddressLine1, AddressLine2, MAIL_PINCODE, MAIL_STATE] : [];
  // Empty parts are dropped before joining, so no stray commas appear: 'Am Markt 1', '', '20457'
  // and 'Hamburg' give 'Am Markt 1, 20457, Hamburg'.
  const told = facts.filter(Boolean).join(', ');
  // With B002 and the facts '' and '77' the English text is 'Harbour branch: 77'. An address has
  // no translation, so both languages get the same string. Undefined, rather than an empty pair,
  // lets note leave this part out.
  return branch ? [`${branch[0]}: ${told}`, `${branch[1]}: ${told}`] : told ? [told, told] : undefined;
};
/** Where the draft is paid out: elsewhere the payee gets no money for it. Other drafts have the payee's address in these fields. */
const payableIn = ({ BENE_CURRENCY, Address1, Address2 }: Fields): Pair | undefined => {
  // The cast checks nothing. In the other forms this is a street, and the lookup below has to cope
  // with that.
  const country = Address1 as Country;
  // Each step may miss: an unknown currency, a country without places in that currency, or a city
  // not listed there all end in undefined. That is how the free address lines of other drafts are
  // filtered out.
  const city = places[String(BENE_CURRENCY)]?.[country]?.[String(Address2)];
  // EUR, DE and HAM give 'Payable in Hamburg, ' and the English name of DE. Reading countries
  // without a check works because a city was found, so the country is a key used in places.
  return city && [`Payable in ${city.english}, ${countries[country].english}`, `يُدفع في ${city.arabic}، ${countries[country].arabic}`];
};
/** The draft goes to no account. But a payee who is registered with it can be paid to this account from then on. */
const keptAccount = ({ payee_type, pay_reg_flag, BENE_AC_NO }: Fields): Pair | undefined =>
  payee_type === 'Adhoc' && pay_reg_flag === 'Y' && BENE_AC_NO
    ? [`Account: ${String(BENE_AC_NO)}`, `الحساب: \u2068${String(BENE_AC_NO)}\u2069`]
    : undefined;
/**
 * Shared by the three forms, so it names fields from all of them; a given draft fills just some.
 * The three names under to cover a registered and an unregistered payee in either payee section.
 * The first row of also belongs to plainDelivery, the second to placeDelivery.
 */
const about = {
  note: (data: Fields): Pair | undefined => {
    // The order here is the order in the finished note: account, place of payment, then delivery.
    // Each helper returns undefined when it has nothing to tell.
    const told = [keptAccount(data), payableIn(data), handedTo(data)].filter((each) => each !== undefined);
    // The pairs are joined separately by language. A draft payable in London and collected at B001
    // with ID '77' reads 'Payable in London, …' followed by ' · Main branch: 77'. With nothing to
    // tell the note is undefined, not a pair of empty strings.
    return told.length ? [told.map(([english]) => english).join(' · '), told.map(([, arabic]) => arabic).join(' · ')] : undefined;
  },
  to: ['BENE_ACC_NAME', 'BENE_AC_NAME', 'REG_BENE_NAME'],
  account: [],
  also: [
    ...['DELIVERY_METHOD', 'COLL_BRANCH', 'AUTH_NAME', 'AUTH_ID', 'DEL_ADDR1', 'DEL_PINCODE', 'DEL_STATE'],
    ...['_delMethod', 'CORP_BRANCH_LOOKUP', 'authPerson', 'icNo', 'delAddress1', 'Delivery_Pin', 'Delivery_City', 'Delivery_Country'],
    'CUST_REF',
  ],
};

/** Drafts and manager's cheques: the money leaves when they are approved, and nothing of it reaches an account here. */
export const drafts: Share[] = [
  form({
    id: 'FORM_PAYMNT_FCYDD',
    title: ['Draft', 'شيك مصرفي'],
    about,
    items: [from, to(draftCodes), amount, when, plainDelivery, references],
  }),
  form({
    id: 'FORM_PAYMNT_FRCYDD',
    title: ['Draft in a foreign currency', 'شيك مصرفي بعملة أجنبية'],
    about,
    items: [from, toPlace, section('DRAFT_AMOUNT', ['Amount', 'المبلغ'], ...amounts), when, placeDelivery, references],
  }),
  form({
    id: 'FORM_PAYMNT_CRMCQ',
    title: ['Manager’s cheque', 'شيك مصرفي مصدق'],
    about,
    items: [from, to(chequeCodes), amount, when, plainDelivery, references],
  }),
  container({ id: 'CONTAINER_FCYDD', form: 'FORM_PAYMNT_FRCYDD', codes: draftCodes, buttons }),
  container({ id: 'CONTAINER_POPDMC', form: 'FORM_PAYMNT_CRMCQ', codes: chequeCodes, buttons }),
  list({
    widget: 'WGT_DRAFT_PAYEES',
    title: ['Beneficiaries', 'المستفيدون'],
    codes: ['PAYMNT', 'FRCYDD', 'CRFCDD'],
    rows: payees,
    columns: [
      ['ACCO_NAME', ['Name', 'الاسم']],
      ['ADD_LINE1', ['Address', 'العنوان']],
    ],
  }),
  list({
    widget: 'WGT_DRAFT_CURRENCIES',
    title: ['Currencies', 'العملات'],
    codes: ['PAYMNT', 'FRCYDD', 'CRFCDD'],
    columns: [
      ['ISO_ALPHA_CURRENCY_CODE', ['Code', 'الرمز']],
      ['CURRENCY_NAME', ['Currency', 'العملة']],
    ],
    // Starts from places, not from currencies, so the lookup offers just EUR, GBP and USD, for
    // which a place of payment exists. KWD, for instance, has a name but no place and is left out.
    rows: () => Object.keys(places).map((code) => ({ ISO_ALPHA_CURRENCY_CODE: code, CURRENCY_NAME: words(...currencies[code]) })),
  }),
  list({
    widget: 'WGT_DRAFT_BRANCHES',
    title: ['Branches', 'الفروع'],
    codes: ['PAYMNT', 'FRCYDD', 'CRFCDD'],
    columns: [
      ['BRANCH_CODE', ['Code', 'الرمز']],
      ['DESCRIPTION', ['Branch', 'الفرع']],
      ['RESIDENTIAL_ADD1', ['Address', 'العنوان']],
    ],
    // The two address lines are split into separate fields: B001 gives 'Kaiserstrasse 20' and
    // '60311 Frankfurt'. The second has no column of its own but travels with the row.
    rows: () =>
      Object.entries(branches).map(
        ([
          code,
          {
            name,
            address: [first, second],
          },
        ]) => ({ BRANCH_CODE: code, DESCRIPTION: words(...name), RESIDENTIAL_ADD1: first, RESIDENTIAL_ADD2: second }),
      ),
  }),
  rowMenu('WGT_LIQPOS_SEC', { CONTEXT_DRAFT: { label: ['Draft', 'شيك مصرفي'], needs: 'SAVE_TXN' } }),
  rowMenu('WGT_BENEFICIARIES', {
    BENEFICIARY_CNTX_INIT_MANAGERS_FT: { label: ['Manager’s cheque', 'شيك مصرفي مصدق'], needs: 'SAVE_TXN' },
    CNTX_INIT_DRAFT_FT: { label: ['Draft', 'شيك مصرفي'], needs: 'SAVE_TXN' },
  }),
  workspaceMenu('PAYMENTS', {
    NEW_PAYMENT: {
      label: ['New', 'جديد'],
      entries: {
        DRAFT_FOR_PLACE: {
          label: ['Draft in a foreign currency', 'شيك مصرفي بعملة أجنبية'],
          container: 'CONTAINER_FCYDD',
          needs: 'SAVE_TXN',
        },
      },
    },
  }),
  {
    sentBy: {
      // One container can send either draft form, so the spelling of payee_type decides. Adhoc or
      // Registered means the foreign form; REGIS, ADHOC or a missing value, which becomes the text
      // 'undefined', means the plain one. The comparison is case-sensitive.
      CONTAINER_FCYDD: ({ payee_type }) =>
        ['Adhoc', 'Registered'].includes(String(payee_type)) ? 'FORM_PAYMNT_FRCYDD' : 'FORM_PAYMNT_FCYDD',
    },
    replies: {
      'GET_CCY_CUT_OFF CRFCDD': cutOff,
      'GET_CCY_CUT_OFF CRMCQ': cutOff,
      'PAYCNTRY_ACTION CRFCDD': ({ params }) => ({
        success: 'true',
        CNTRY_GRP: Object.keys(places[params.BEN_CRNCY] ?? {}).map((code) => ({ COUNTRY_CODE: code, COUNTRY: countries[code as Country] })),
      }),
      'PAYCITY_ACTION CRFCDD': ({ params }) => ({
        success: 'true',
        CITY_GRP: Object.entries(places[params.BEN_CRNCY]?.[params.CNTRY_DD as Country] ?? {}).map(([code, name]) => ({
          PAY_LOC_CD: code,
          LOC_NAME: name,
        })),
      }),
    },
    texts: {
      CASH: {
        CREDIT_CCY_BENE_MAND_ERROR: ['Choose the currency first.', 'اختر العملة أولاً.'],
        ERR_BENE_ALIAS_NAME: ['Give them a name by which you find them again.', 'أدخل اسماً تجده به لاحقاً.'],
        ERR_CLEAR_WARN_MSG: ['Empty the whole form?', 'هل تريد مسح النموذج بالكامل؟'],
        'No draft can be paid out in this currency.': ['No draft can be paid out in this currency.', 'لا يمكن صرف شيك مصرفي بهذه العملة.'],
        'Beneficiary Currency and Payment Country are mandatory for selecting the Payment City': [
          'Beneficiary Currency and Payment Country are mandatory for selecting the Payment City',
          'يجب اختيار عملة المستفيد وبلد الدفع قبل اختيار مدينة الدفع',
        ],
      },
    },
  },
];
