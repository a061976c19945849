/*
 * Describes the transfer to a bank abroad: its form, the lists behind its lookups, and the replies
 * about a bank in between. The lookups carry the shared codes, and the lists further down answer
 * under the first three of them. Both replies draw on one function, so a bank that is suggested is
 * also one that can be chosen from the list. The codes and the currency field are exported because
 * telegraphic-plain.ts builds its form from them.
 */
import { list, needed, type Codes, type Item } from '../../build';
import { bankRow, banks, citiesIn, countries, localCurrencies, type Country } from '../../data/banks';
import type { Answer, Rows, Share } from '../../share';
import type { Pair } from '../../words';
import { costs, hidden, panel, section } from '../sections';
import { charges, currencyNames, listedDeal, lookup, toOthers, typedPayee } from '../to-others';

// Transfers to any bank abroad, perhaps through a bank in between.

export const codes: Codes = ['PAYMNT', 'TELTRF', 'CRTTT', 'PMNT_TRNFR'];

/**
 * The country must match exactly, so a request without one gets no rows. The city only narrows the
 * result: when it is empty, all banks of the country are listed.
 */
const banksAbroad: Rows = ({ params: { CNTY, CITY } }) =>
  banks.filter((bank) => bank.country === CNTY && (!CITY || bank.city === CITY)).map(bankRow);

/** A bank of another country than the payee's may pass the money on: those of the currency's own country do. */
export const between = (payeeBank: string) =>
  banks
    .filter(({ bic, country }) => bic !== payeeBank && country === 'US')
    .map(({ name, branch, country, bic }) => ({
      BANK_NAME: name,
      BENE_BNK_BRNH: branch,
      BENE_COUNTRY: countries[country],
      BENE_BANK_SWIFT_CODE: bic,
    }));
/**
 * Takes the BIC of the payee's bank, so that this bank is not offered as its own go-between. The
 * rows use the field ids of the INTER_LOOKUP_BANK panel.
 */
const listBetween: Answer = ({ params: { BENE_SWIFT_CODE } }) => ({
  success: 'true',
  JSON_MAP: { INTER_BANK_LIST: between(BENE_SWIFT_CODE) },
});
/**
 * Suggests a bank in between, with its fields directly in the reply and not in a list as above.
 * The BIC arrives here under another parameter name than in listBetween.
 */
const usual: Answer = ({ params: { BENE_BANK_BIC, INPUT_CREDIT_AMOUNT_CURR } }) => {
  // Both conditions must hold: US dollars, and a payee's bank outside the US. A BIC that isn't in
  // the data has no country, which also differs from 'US', so it counts as outside.
  const isNeeded = INPUT_CREDIT_AMOUNT_CURR === 'USD' && banks.find(({ bic }) => bic === BENE_BANK_BIC)?.country !== 'US';
  // Spreading false or undefined adds nothing. A payment in EUR therefore gets the bare success,
  // and so does one in USD if no bank is found.
  return { success: 'true', ...(isNeeded && between(BENE_BANK_BIC)[0]) };
};

/**
 * Exported because both versions of the transfer use it. The chosen currency is also what the
 * usual answer tests, and what library.ts keeps as the currency of a new beneficiary.
 */
export const everyCurrency: Item = [
  'COMBO',
  'INPUT_CREDIT_AMOUNT_CURR',
  ['Currency', 'العملة'],
  needed({ choices: currencyNames, includeSelectInd: 'Y' }),
];

/**
 * The number becomes part of the id: line('2', …) makes Address2. library.ts reads Address1 to
 * Address3 by these names when it keeps a typed payee.
 */
const line = (number: string, label?: Pair): Item => ['TEXT', `Address${number}`, label, { maxLength: 34 }];
/**
 * One field comes from typedPayee by its position, so a new order in to-others.ts would put
 * another field here. With pay_reg_flag at Y, library.ts registers the payee and stores beneId,
 * phoneNo and emailId with it, so these ids must agree with the names it reads.
 */
const payee: Item[] = [
  ['TEXT', 'BENE_AC_NAME', ['Name of the beneficiary', 'اسم المستفيد'], needed({ maxLength: 100 })],
  typedPayee[1],
  line('1', ['Address', 'العنوان']),
  line('2', ['City and postcode', 'المدينة والرمز البريدي']),
  line('3', ['Country', 'البلد']),
  ['CHECKBOX_GROUP', 'pay_reg_flag', undefined, { choices: { Y: ['Keep for the next payment', 'الاحتفاظ به للدفعات القادمة'] } }],
  ['TEXT', 'beneId', ['Short name', 'الاسم المختصر'], needed({ ...hidden, maxLength: 20 })],
  ['TEXT', 'phoneNo', ['Phone', 'الهاتف'], { ...hidden, maxLength: 20 }],
  ['TEXT', 'emailId', ['E-mail', 'البريد الإلكتروني'], { ...hidden, maxLength: 60, vType: 'email' }],
];

/**
 * The two panels belong to the two choices, Lookup and Manual. The ids in the first match the
 * fields that between returns; those in the second end in _MAN, so that both panels can be in one
 * form without a clash.
 */
const bankInBetween = section(
  'PAY_THROUGH',
  ['Through another bank', 'عبر بنك آخر'],
  [
    'COMBO',
    'SELECT_INTER_BANK',
    ['Bank in between', 'البنك الوسيط'],
    { includeSelectInd: 'Y', choices: { Lookup: ['Choose from a list', 'الاختيار من قائمة'], Manual: ['Enter it', 'إدخاله يدوياً'] } },
  ],
  panel(
    'INTER_LOOKUP_BANK',
    ['COMBO', 'BANK_NAME', ['Bank', 'البنك'], needed({ includeSelectInd: 'Y' })],
    ['STATIC', 'BENE_BNK_BRNH', ['Branch', 'الفرع']],
    ['STATIC', 'BENE_COUNTRY', ['Country', 'البلد']],
    ['STATIC', 'BENE_BANK_SWIFT_CODE', ['BIC', 'رمز BIC']],
  ),
  panel(
    'INTER_MAN_BANK',
    ['TEXT', 'BANK_NAME_MAN', ['Bank', 'البنك'], needed({ maxLength: 35 })],
    ['TEXT', 'BENE_BANK_SWIFT_CODE_MAN', ['BIC', 'رمز BIC'], needed({ maxLength: 11 })],
    ['TEXT', 'BENE_BNK_BRNH_MAN', ['Branch', 'الفرع'], { maxLength: 35 }],
    ['TEXT', 'BENE_COUNTRY_MAN', ['Country', 'البلد'], { maxLength: 35 }],
  ),
);

/**
 * Puts the shares of toOthers first, then the three lists, and last the replies, scripts and
 * texts. The widget names of the lists must stay equal to those given to lookup in the form, and
 * the columns shown must include the key named there, such as BANK_DESCRIPTION.
 */
export const telegraphicTransfer: Share[] = [
  ...toOthers({
    id: 'FORM_PAYMNT_CRTTT',
    container: 'CONTAINER_CRTTT',
    title: ['Telegraphic transfer', 'حوالة خارجية'],
    codes,
    payee: ['New', 'Registered'],
    byBic: true,
    repeats: ['No', 'Yes'],
    bank: [
      ['EDITABLE_LOOKUP', 'COUNTRY_LKP', ['Country of the bank', 'بلد البنك'], needed(lookup('WGT_COUNTRIES_ABROAD', 'UNIT_DESC', codes))],
      ['EDITABLE_LOOKUP', 'CITY_NAME', ['City of the bank', 'مدينة البنك'], lookup('WGT_CITIES_ABROAD', 'CITY', codes)],
      [
        'EDITABLE_LOOKUP',
        'BENE_BANK_NAME',
        ['Bank of the beneficiary', 'بنك المستفيد'],
        needed(lookup('WGT_BANKS_ABROAD', 'BANK_DESCRIPTION', codes)),
      ],
      ['STATIC', 'BRANCH_NAME', ['Branch', 'الفرع']],
      ['STATIC', 'SWIFT_CODE', ['BIC', 'رمز BIC']],
    ],
    typed: payee,
    amount: [everyCurrency],
    deal: listedDeal,
    more: [
      section(
        'PAY_AS',
        ['Who pays', 'الدافع'],
        ['STATIC_TEXTAREA', 'CORPORATE_DETAILS', ['As the beneficiary reads it', 'كما يقرؤها المستفيد']],
      ),
      bankInBetween,
      section('PAY_HOW', ['Charges', 'الرسوم'], ...charges),
      costs,
    ],
  }),
  list({
    widget: 'WGT_COUNTRIES_ABROAD',
    title: ['Countries', 'البلدان'],
    codes: ['PAYMNT', 'TELTRF', 'CRTTT'],
    columns: [['UNIT_DESC', ['Country', 'البلد']]],
    // Name and code are each given under two field names. Object.entries types its keys as plain
    // strings, hence the cast before the local currency is looked up.
    rows: () =>
      Object.entries(countries).map(([code, name]) => ({
        UNIT_DESC: name,
        COUNTRY_NAME: name,
        COUNTRY_CODE: code,
        UNIT_ID: code,
        LOCAL_CCY: localCurrencies[code as Country],
      })),
  }),
  list({
    widget: 'WGT_CITIES_ABROAD',
    title: ['Cities', 'المدن'],
    codes: ['PAYMNT', 'TELTRF', 'CRTTT'],
    columns: [['CITY', ['City', 'المدينة']]],
    // WGT_ALL_CITIES in maintenance.ts uses the same function, so a change in how it reads the
    // parameters affects both lists.
    rows: ({ params }) => citiesIn(params),
  }),
  list({
    widget: 'WGT_BANKS_ABROAD',
    title: ['Banks', 'البنوك'],
    codes: ['PAYMNT', 'TELTRF', 'CRTTT'],
    rows: banksAbroad,
    columns: [
      ['BANK_DESCRIPTION', ['Bank', 'البنك']],
      ['BRANCH_NAME', ['Branch', 'الفرع']],
      ['SWIFT_CODE', ['BIC', 'رمز BIC']],
    ],
  }),
  {
    replies: { 'INTER_BANK CRTTT': listBetween, 'GET_INTER_BANK_DTLS CRTTT': usual },
    scriptSets: { IMPL_PAYMNT_CRTTT: ['telegraphic.js'] },
    texts: { CASH: { 'Please select the Country Name': ['Choose the country of the bank.', 'اختر بلد البنك.'] } },
  },
];
