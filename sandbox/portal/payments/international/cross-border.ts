/*
 * Builds the form for a transfer abroad that states its purpose and can carry a declaration. The
 * field groups for bank, payee, purpose and intermediary are made first and then handed to
 * toOthers, which returns the shares of the form. Two more shares support it: the list of states
 * behind the STATE_NAME_BNL lookup, and the reply that tells by amount whether the declaration
 * limit is reached. Ids tie these parts together, so a field or widget id has to be changed
 * wherever it is named.
 */
import { list, needed, type Item } from '../../build';
import type { Share } from '../../share';
import type { Pair } from '../../words';
import { atFirstHidden, costs, hidden, section } from '../sections';
import { charges, currencyNames, lookup, registration, toOthers, typedPayee } from '../to-others';
import { banks, countryNames, stateCodes } from '../../data/banks';
import { declarationOf, limitOfDeclaration } from './declaration';
import { codes } from './telegraphic';

// Transfers abroad that may need a declaration.

const choice = (choices: Record<string, Pair>) => ({ choices, includeSelectInd: 'Y' });
/**
 * The column must be one that the widget's list delivers, as STATE_DESCRIPTION is for
 * WGT_STATES_ABROAD. The lookup runs under the codes of this form; the bank lookup further down
 * needs other codes and is therefore written out in full.
 */
const found = (id: string, label: Pair, widget: string, column: string): Item => [
  'EDITABLE_LOOKUP',
  id,
  label,
  needed(lookup(widget, column, codes)),
];

/**
 * BANK_DET chooses between two ways to name the bank, and the fields of both ways exist from the
 * start, hidden. Their ids must therefore differ: the bank is BENE_BANK_NAME when found by code
 * and BENE_BANK_NAME_BNL when found by place. The code field takes 11 characters because a full
 * BIC is that long; the limit of 9 for the other kind has its own message in the texts below.
 */
const bank: Item[] = [
  ['COMBO', 'COUNTRY_NAME', ['Country of the bank', 'بلد البنك'], needed(choice(countryNames))],
  [
    'RADIO_GROUP',
    'BANK_DET',
    undefined,
    { choices: { BANK_CODE: ['I have its code', 'لدي رمز البنك'], BANK_NAME: ['I know where it is', 'أعرف مكان البنك'] } },
  ],
  ...atFirstHidden(
    // By its code
    ['COMBO', 'BANK_IDENT_TYPE_BIL', ['Kind of code', 'نوع الرمز'], choice({ BIC: ['BIC', 'رمز BIC'], SORT: ['Sort code', 'رمز الفرز'] })],
    ['TEXT', 'SWIFT_CODE_BIL', ['Code of the bank', 'رمز البنك'], needed({ maxLength: 11 })],
    ['BUTTON', 'SEARCH_BTN', ['Find the bank', 'البحث عن البنك']],
    ['STATIC', 'BENE_BANK_NAME', ['Bank', 'البنك']],
    // or by its name.
    found('STATE_NAME_BNL', ['State', 'الولاية'], 'WGT_STATES_ABROAD', 'STATE_DESCRIPTION'),
    found('CITY_NAME_BNL2', ['City', 'المدينة'], 'WGT_CITIES_ABROAD', 'CITY'),
    found('CITY_NAME_BNL', ['City', 'المدينة'], 'WGT_CITIES_ABROAD', 'CITY'),
    [
      'EDITABLE_LOOKUP',
      'BENE_BANK_NAME_BNL',
      ['Bank', 'البنك'],
      needed(lookup('WGT_BANKS_OF_CITY', 'BANK_DESCRIPTION', ['PAYMNT', 'BENE', 'CRBENE', 'BENE_FORM'])),
    ],
    ['STATIC', 'ADDR_LINE11_BNL', ['Address', 'العنوان']],
    ['STATIC', 'SWIFT_CODE_BNL', ['BIC', 'رمز BIC']],
    ['TEXT', 'BENE_ADDNL_INFO', ['What this bank also needs', 'معلومات إضافية يطلبها البنك'], { maxLength: 70 }],
  ),
];
/**
 * The 105 characters are three lines of 35: the name, the street, then city and country, in the
 * order that the address messages below rely on. The other fields are taken by position from
 * to-others, the second of typedPayee and the first three of registration, so reordering those
 * arrays changes this form without a type error.
 */
const payee: Item[] = [
  [
    'TEXTAREA',
    'BENE_NAME_ADDR_AD',
    ['Name, then the address on two lines', 'الاسم، ثم العنوان في سطرين'],
    needed({ maxLength: 105, maxNumLines: 3 }),
  ],
  typedPayee[1],
  ...registration.slice(0, 3),
];

/**
 * OTHER_PURPOSE completes the choice "Something else" and starts hidden although it is needed.
 * Both ids are named again under about in the form below.
 */
const purpose = section(
  'PAY_PURPOSE',
  ['Purpose', 'الغرض'],
  [
    'COMBO',
    'TRANS_PURPOSE',
    ['What for', 'الغرض من الدفع'],
    needed(
      choice({
        Goods: ['Goods', 'بضائع'],
        Services: ['Services', 'خدمات'],
        Salaries: ['Salaries', 'رواتب'],
        Other: ['Something else', 'غرض آخر'],
      }),
    ),
  ],
  ['TEXT', 'OTHER_PURPOSE', ['Namely', 'وهو'], needed({ ...hidden, maxLength: 35 })],
);
/**
 * Nothing here is needed, so a transfer can go without such a bank. The ids differ from the
 * section of the same name in cross-payment, which has INTER_SWIFT_CODE where this one has
 * INTER_BANK_SWIFT_CODE, so the two can't be exchanged.
 */
const between = section(
  'PAY_THROUGH',
  ['Bank in between', 'البنك الوسيط'],
  ['COMBO', 'BANK_NAME', ['Bank', 'البنك'], { includeSelectInd: 'Y' }],
  ['STATIC', 'BENE_BNK_BRNH', ['Branch', 'الفرع']],
  ['STATIC', 'BENE_COUNTRY', ['Country', 'البلد']],
  ['STATIC', 'INTER_BANK_SWIFT_CODE', ['BIC', 'رمز BIC']],
);

/**
 * The values for payee, repeats and "foreigner" are spelled as this form expects them: Adhoc, No
 * and Foreigner here, but ADHOC and N in cross-payment. In the texts, the keys are whole messages
 * and must match to the letter, capitals included.
 */
export const crossBorderTransfer: Share[] = [
  ...toOthers({
    id: 'FORM_PAYMENT_CBFT',
    container: 'CONTAINER_CBFT',
    title: ['Transfer abroad with declaration', 'تحويل إلى الخارج مع إقرار'],
    codes,
    payee: ['Adhoc', 'Registered'],
    byBic: true,
    asTemplate: 'TEMPLATE',
    repeats: ['No', 'Yes'],
    bank,
    typed: payee,
    about: { purpose: ['OTHER_PURPOSE', 'TRANS_PURPOSE', 'payRef'] },
    amount: [
      ['COMBO', 'INPUT_CREDIT_AMOUNT_CURR', ['Currency', 'العملة'], needed(choice({ ...currencyNames, CNY: ['Yuan', 'يوان'] }))],
      [
        'LABEL',
        'CNY_NOTE',
        ['Yuan only reach companies that trade with China.', 'يصل اليوان فقط إلى الشركات التي تتاجر مع الصين.'],
        hidden,
      ],
    ],
    more: [between, purpose, declarationOf('Foreigner'), section('PAY_HOW', ['Charges', 'الرسوم'], ...charges), costs],
  }),
  list({
    widget: 'WGT_STATES_ABROAD',
    title: ['States', 'الولايات'],
    codes: ['PAYMNT', 'TELTRF', 'CRTTT'],
    columns: [['STATE_DESCRIPTION', ['State', 'الولاية']]],
    // Several banks share a state, so the Set keeps one of each, in order of first appearance:
    // three banks in two states give two rows. A bank without a state keeps that empty value as
    // its code instead of being looked up. A country without banks gives an empty list.
    rows: ({ params: { CNTY } }) =>
      [...new Set(banks.filter(({ country }) => country === CNTY).map(({ state }) => state))].map((state) => ({
        STATE: state && stateCodes[state],
        STATE_DESCRIPTION: state,
      })),
  }),
  {
    replies: { 'LLD_LIMIT_VALIDATION CRTTT': limitOfDeclaration },
    texts: {
      CASH: {
        'Please select Payment Currency': ['Choose the currency first.', 'اختر العملة أولاً.'],
        'Please Enter Address 1 in second line': ['Write the street on the second line.', 'اكتب الشارع في السطر الثاني.'],
        'Please Enter Address 2 in third line': ['Write the city and country on the third line.', 'اكتب المدينة والبلد في السطر الثالث.'],
        'Bene Bank Identifier length should be less than or equal to 9': [
          'Such a code has 9 characters at most. For a BIC, choose that kind.',
          'هذا الرمز من 9 أحرف كحد أقصى. لرمز BIC اختر نوعه.',
        ],
      },
    },
  },
];
