/*
 * Builds the forms for transfers to other people, one for each way of clearing, and the lists of
 * payees and booked rates that these forms look things up in. toOthers holds the layout that the
 * forms share: paying account, payee, amount, further sections, date and references. Each call
 * adds only what differs, mainly the codes, the fields that find the bank and those beside the
 * amount. The sub-product in a request then decides, through reaches, which payees the list
 * offers.
 */
import { findAtBank } from '../booking';
import { container, form, inCurrency, list, needed, type Codes, type Item } from '../build';
import { isEuroZone } from '../data/banks';
import type { About, Call, Share } from '../share';
import type { Fields } from '../transactions';
import type { Pair } from '../words';
import { deals } from './deals';
import { beneficiariesOf } from './library';
import { atFirstHidden, from, hidden, panel, references, section, transferButtons, when } from './sections';

// Transfers to others: each clearing system has its own form, and its own way to find the payee's bank.

const payments: Codes = ['PAYMNT', 'BKSIBT', 'CRIBT', 'PMNT_TRNFR'];
/**
 * Only the first three codes are used, so a longer list of codes can be passed as it is. Without
 * the third argument the lookup belongs to PAYMNT, BKSIBT and CRIBT, which are also the codes of
 * the lists WGT_PAYEES and WGT_DEALS below.
 */
export const lookup = (widgetId: string, dsKeyColumnId: string, [product, subProduct, functionCode] = payments) => ({
  widgetId,
  widgetProductCode: product,
  widgetSubProductCode: subProduct,
  widgetFunctionCode: functionCode,
  dsKeyColumnId,
  columnType: 'string',
});

/**
 * Also the source of labels for currency(): a code offered by a form needs an entry here, or its
 * choice would have no label.
 */
export const currencyNames: Record<string, Pair> = {
  EUR: ['Euro', 'يورو'],
  USD: ['US dollar', 'دولار أمريكي'],
  GBP: ['Pound', 'جنيه إسترليني'],
  INR: ['Rupee', 'روبية'],
  KWD: ['Kuwaiti dinar', 'دينار كويتي'],
  JPY: ['Yen', 'ين'],
  AED: ['UAE dirham', 'درهم إماراتي'],
  CHF: ['Swiss franc', 'فرنك سويسري'],
};

/** Payees who were registered with a domestic payment may have nothing but an account: that isn't enough for other countries. */
const isAbroad = ({ COUNTRY_CODE }: Fields): boolean => Boolean(COUNTRY_CODE) && COUNTRY_CODE !== 'DE';

/** Which payees each kind of transfer reaches, by sub-product. */
const reaches: Record<string, (payee: Fields) => boolean> = {
  // Payees within the bank are told by PAYMENT_VALUE alone, their country plays no part.
  BKSIBT: ({ PAYMENT_VALUE }) => PAYMENT_VALUE === 'BKSIBT',
  // Accounts at this bank are left out even if their country fits, since BKSIBT is the way to
  // reach them. MESRNT and the two SEPA entries do the same.
  UKSRNT: ({ COUNTRY_CODE, PAYMENT_VALUE }) => COUNTRY_CODE === 'GB' && PAYMENT_VALUE !== 'BKSIBT',
  // Goes by the country alone, so a payee in India is offered whatever its PAYMENT_VALUE is.
  INDPAY: ({ COUNTRY_CODE }) => COUNTRY_CODE === 'IN',
  // Takes German payees only. A payee without a country doesn't match.
  MESRNT: ({ COUNTRY_CODE, PAYMENT_VALUE }) => COUNTRY_CODE === 'DE' && PAYMENT_VALUE !== 'BKSIBT',
  // A missing country becomes the text "undefined" here, because isEuroZone is given a text.
  SEPADD: ({ COUNTRY_CODE, PAYMENT_VALUE }) => isEuroZone(String(COUNTRY_CODE)) && PAYMENT_VALUE !== 'BKSIBT',
  // Takes what WISIFT leaves out: together the two cover each payee that has a country, and none
  // twice.
  WISIBT: ({ COUNTRY_CODE }) => COUNTRY_CODE === 'US',
  // Here a German payee passes, unlike with isAbroad, because only the United States are excluded.
  // The country must be known, otherwise a payee with nothing but an account would pass as well.
  WISIFT: ({ COUNTRY_CODE }) => Boolean(COUNTRY_CODE) && COUNTRY_CODE !== 'US',
  TELTRF: isAbroad,
  UKCBFT: isAbroad,
  // The same condition as for SEPADD. The two are written out separately, so a change to one
  // doesn't reach the other.
  SEPACR: ({ COUNTRY_CODE, PAYMENT_VALUE }) => isEuroZone(String(COUNTRY_CODE)) && PAYMENT_VALUE !== 'BKSIBT',
};
/**
 * A sub-product without an entry reaches all payees. The ?? matters: it replaces only a missing
 * answer, while || would also turn a plain false into true.
 */
export const isReached = (subProduct: string, payee: Fields): boolean => reaches[subProduct]?.(payee) ?? true;
/**
 * Starts from the beneficiaries of the user's company and adds the same cut-off time to each, as a
 * text with a colon. The reply to GET_CCY_CUT_OFF writes its times without one.
 */
export const payees = ({ params, ledger, user }: Call): Fields[] =>
  beneficiariesOf(ledger, user.gcif)
    .filter((payee) => isReached(params.INPUT_SUB_PRODUCT, payee))
    .map((payee) => ({ ...payee, CUT_OFF_TIME: '15:30' }));

/** Two of the lists have other names for what belongs to the payee's account. */
const ownNames: Record<string, string> = {
  INPUT_DEBIT_CURRENCY: 'INPUT_BENE_CURRENCY',
  INPUT_DEBIT_BRANCH: 'INPUT_BENE_BRANCH',
  INPUT_DEBIT_BANK_CITY: 'INPUT_BENE_BANK_CITY',
};
/**
 * Renames fields for SEPACR and INDPAY only: INPUT_DEBIT_CURRENCY becomes INPUT_BENE_CURRENCY, for
 * example, while names without an entry in ownNames stay. The rows are rebuilt as new records, so
 * the beneficiaries themselves keep their names.
 */
const listedPayees = (call: Call): Fields[] =>
  ['SEPACR', 'INDPAY'].includes(call.params.INPUT_SUB_PRODUCT)
    ? payees(call).map((payee) => Object.fromEntries(Object.entries(payee).map(([name, value]) => [ownNames[name] ?? name, value])))
    : payees(call);

/**
 * A single choice, so the group works as one checkbox whose value is Y.
 */
const kept: Record<string, Pair> = { Y: ['Keep for the next payment', 'الاحتفاظ به للدفعات القادمة'] };
/**
 * The checkbox is the only visible item at first. Of the hidden fields, the alias and the short
 * name are marked as needed, the contact details are not.
 */
export const registration: Item[] = [
  ['CHECKBOX_GROUP', 'pay_reg_flag', undefined, { choices: kept }],
  ['TEXT', 'BENE_ALIAS_NAME', ['How we call them', 'الاسم لدينا'], needed({ ...hidden, maxLength: 35 })],
  ['TEXT', 'beneId', ['Short name', 'الاسم المختصر'], needed({ ...hidden, maxLength: 20 })],
  ['TEXT', 'Address1', ['Address', 'العنوان'], { ...hidden, maxLength: 35 }],
  ['TEXT', 'phoneNo', ['Phone', 'الهاتف'], { ...hidden, maxLength: 20 }],
  ['TEXT', 'emailId', ['E-mail', 'البريد الإلكتروني'], { ...hidden, maxLength: 60, vType: 'email' }],
];
/**
 * These names are spelled with AC, those of a registered payee with ACC. A form can hold both
 * kinds side by side, which is why toOthers names both spellings under about. 34 characters are
 * enough for the longest IBAN.
 */
export const typedPayee: Item[] = [
  ['TEXT', 'BENE_AC_NAME', ['Name of the beneficiary', 'اسم المستفيد'], needed({ maxLength: 35 })],
  ['TEXT', 'BENE_AC_NO', ['Account number', 'رقم الحساب'], needed({ maxLength: 34 })],
];
/**
 * Only the first field differs between the forms. The button and the two fields for the result
 * keep their names, so whatever handles the search can treat the forms alike. The callers set the
 * length: 6 for a sort code, 11 for a BIC or an IFSC code.
 */
export const foundBank = (code: string, label: Pair, maxLength: number): Item[] => [
  ['TEXT', code, label, needed({ maxLength })],
  ['BUTTON', 'SEARCH_BTN', ['Find the bank', 'البحث عن البنك']],
  ['STATIC', 'BENE_BANK_NAME', ['Bank', 'البنك']],
  ['STATIC', 'BRANCH_NAME', ['Branch', 'الفرع']],
];

/**
 * The items passed in come before the two amounts, so a currency is chosen before an amount is
 * typed. Each amount takes its currency from a different field, which is why the two can differ,
 * and the panel for the rate comes last.
 */
export const amounts = (...more: Item[]): Item =>
  section(
    'PAY_AMOUNT',
    ['Amount', 'المبلغ'],
    ...more,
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
  );

/**
 * Takes the field for the reference as an argument, because it is the only item that differs
 * between typing a deal and choosing it from the list. The checkbox, dealer and booking date start
 * out hidden.
 */
const deal = (reference: Item): Item[] => [
  [
    'CHECKBOX_GROUP',
    'DEAL_FLAG',
    undefined,
    { ...hidden, choices: { Y: ['I have booked a rate with the bank', 'لدي سعر محجوز مع البنك'] } },
  ],
  reference,
  ['STATIC', 'DEALER_NAME', ['Dealer', 'المتعامل'], hidden],
  ['STATIC_DATE', 'DEAL_BOOKED_DATE', ['Booked on', 'تاريخ الحجز'], hidden],
];
/**
 * Used for both kinds of reference field and for the column in the list of deals, so the three
 * read the same.
 */
const dealLabel: Pair = ['Deal reference', 'مرجع الصفقة'];
/**
 * The default of toOthers: the user types the reference, at most 10 characters, and it is checked
 * as a "dealNo".
 */
const typedDeal = deal(['TEXT', 'DEAL_REF_NO', dealLabel, needed({ ...hidden, maxLength: 10, vType: 'dealNo' })]);
/**
 * The other kind, where the user picks from WGT_DEALS. Both use the same field name, so what is
 * sent has the same form either way.
 */
export const listedDeal = deal(['EDITABLE_LOOKUP', 'DEAL_REF_NO', dealLabel, needed({ ...hidden, ...lookup('WGT_DEALS', 'DEAL_REF_NO') })]);

/** `shared`: the text that explains shared charges. */
export const chargesBorne = (shared: Pair): Item[] => [
  [
    'COMBO',
    'CHARGES_TO',
    ['Charges', 'الرسوم'],
    { choices: { OUR: ['We pay', 'علينا'], SHA: shared, BEN: ['The beneficiary pays', 'على المستفيد'] } },
  ],
  [
    'EDITABLE_LOOKUP',
    'CHARGE_ACC_NUMBER',
    ['Account for charges', 'حساب الرسوم'],
    { ...hidden, ...lookup('WGT_OWN_ACCOUNTS', 'INPUT_ORG_ACC_NO') },
  ],
];
/**
 * The usual wording for shared charges. A form that needs to explain them differently calls
 * chargesBorne with its own text.
 */
export const charges = chargesBorne(['Each pays their own', 'كل طرف يدفع رسومه']);
/**
 * The choices appear in the order in which the codes are passed, so the first one should be the
 * currency used most.
 */
export const currency = (...codes: string[]): Item => [
  'COMBO',
  'PAYMENT_CURRENCY',
  ['Currency', 'العملة'],
  needed({ choices: Object.fromEntries(codes.map((code) => [code, currencyNames[code]])), includeSelectInd: 'Y' }),
];

/**
 * What one form adds to the common layout. The optional parts fall back to defaults in toOthers,
 * so a form names only its differences.
 */
interface ToOthers {
  /**
   * The container gets this same ID as its form, which ties the two together.
   */
  id: string;
  /**
   * Must differ from the ID of the form, and is what menus refer to.
   */
  container: string;
  title: Pair;
  /**
   * The second code does more than identify the form: it also decides whether the fields of each
   * kind of payee stand in a panel.
   */
  codes: Codes;
  /** Values of "payee_type", and those of the choice between once and again. */
  payee: readonly [typed: string, registered: string];
  /** Only registered payees can be paid. The form still lets users change their bank. */
  registeredOnly?: boolean;
  /**
   * Replaces the usual section for the paying account.
   */
  paysFrom?: Item;
  /**
   * Passed on to when() in this order, so swapping them would swap the meaning of the two choices.
   */
  repeats: readonly [once: string, again: string];
  /**
   * Normally shown among the fields of a new payee. For forms with registered payees only, it
   * stands directly in the section.
   */
  bank: Item[];
  /** Fields for a payee who is typed in, beside those of the bank. */
  typed?: Item[];
  /** Another way to choose a registered payee. */
  chosen?: Item;
  /** The payee's bank is found by its BIC. */
  byBic?: boolean;
  /** Further fields of the form for the amount. */
  amount: Item[];
  /**
   * Whole sections or items that go between the amount and the date.
   */
  more?: Item[];
  /**
   * Falls back to a typed reference. An empty list gives a form without booked rates.
   */
  deal?: Item[];
  /**
   * Spread after the usual names, so an entry for "to", "account" or "bank" replaces the usual
   * list and isn't joined to it.
   */
  about?: About;
  /** The action ID of this form's button for templates. */
  asTemplate?: string;
}

/**
 * Compared with the second code of a form. For these three the payee's fields stand directly in
 * the section and start out hidden. The transfer within the bank, with BKSIBT, gets panels
 * instead.
 */
const atHome = ['UKSRNT', 'MESRNT', 'INDPAY'];
/**
 * Puts together one form and its container from the differences in its argument. If payees may be
 * typed in, the section starts with a choice between the two kinds, followed by the fields of
 * both. With registeredOnly, the choice and the fields for a typed payee fall away.
 */
export const toOthers = ({
  id,
  container: containerId,
  title,
  codes,
  payee: [typed, registered],
  registeredOnly,
  paysFrom = from,
  repeats,
  bank,
  typed: asked = [...typedPayee, ...registration],
  chosen,
  byBic,
  amount,
  more = [],
  deal: booked = typedDeal,
  about = {},
  asTemplate = 'SAVE_TEMP',
}: ToOthers): Share[] => {
  /** Not every form holds the fields for each kind of payee in a panel. */
  const kindOfPayee = (id: string, ...items: Item[]): Item[] =>
    atHome.includes(codes[1]) ? atFirstHidden(...items) : [panel(id, ...items)];
  // The order is part of the contract: the form comes first and the container second. The transfer
  // within the bank takes only the first, as its container is defined with the short forms.
  return [
    form({
      id,
      title,
      about: {
        to: ['BENE_ACC_NAME', 'BENE_AC_NAME'],
        account: ['BENE_AC_NO', 'BENE_ACC_NO'],
        bank: ['BENE_BANK_NAME', 'BENE_BANK'],
        ...about,
      },
      items: [
        paysFrom,
        section(
          'PAY_TO',
          ['To', 'إلى'],
          ...(registeredOnly
            ? []
            : [
                [
                  'RADIO_GROUP',
                  'payee_type',
                  undefined,
                  { choices: { [registered]: ['Registered beneficiary', 'مستفيد مسجل'], [typed]: ['New beneficiary', 'مستفيد جديد'] } },
                ] as Item,
              ]),
          ...kindOfPayee(
            'BENE_INFO_REGISTERED',
            ['EDITABLE_LOOKUP', 'BENE_ACC_NO', ['Pay to', 'الدفع إلى'], needed(lookup('WGT_PAYEES', 'ACCO_NAME', codes))],
            ...(chosen ? [chosen] : []),
            ['STATIC', 'BENE_ACC_NAME', ['Name', 'الاسم']],
            ...(registeredOnly ? [] : [['STATIC', 'BENE_BANK', ['Bank', 'البنك']] as Item]),
            ...(byBic ? [['STATIC', 'BENE_BANK_BIC', ['BIC', 'رمز BIC']] as Item] : []),
          ),
          ...(registeredOnly ? bank : kindOfPayee('BENE_INFO_ADHOC', ...bank, ...asked)),
        ),
        amounts(...amount, ...booked),
        ...more,
        when(...repeats),
        references,
      ],
    }),
    container({ id: containerId, form: id, codes, buttons: transferButtons(asTemplate) }),
  ];
};

/**
 * The key of each entry is the value that is sent, the pair is what users read. The choices keep
 * the order of the arguments.
 */
const system = (...entries: [string, Pair][]): Item => [
  'COMBO',
  'TST_OPTION',
  ['Clearing service', 'خدمة المقاصة'],
  { choices: Object.fromEntries(entries), includeSelectInd: 'Y' },
];
/**
 * Shown as plain text, not as a choice: the currency follows from the account that is paid to.
 */
export const ofAccount: Item = ['STATIC', 'BENE_CURRENCY', ['Currency of the account', 'عملة الحساب']];
/**
 * The values shared by forms that tell their choices apart in this way. The order is that of
 * ToOthers: typed before registered, once before again. "as const" keeps the two as fixed pairs,
 * as that type demands, where plain arrays of text would not fit.
 */
export const letter = { payee: ['ADHOC', 'REGIS'], repeats: ['N', 'Y'] } as const;

/**
 * The transfer within the bank uses other values for its choices than the forms that spread
 * letter, "Adhoc" and "No" instead of "ADHOC" and "N", so code that reads them has to know both.
 */
export const transfersToOthers: Share[] = [
  // Its container belongs to another form, too: that one shows there unless an entry names this one.
  toOthers({
    id: 'FORM_PAYMNT_CRIBT_T',
    container: 'CONTAINER_CRIBT',
    title: ['Transfer within the bank', 'تحويل داخل البنك'],
    codes: ['PAYMNT', 'BKSIBT', 'CRIBT', 'PMNT_TRNFR', 'INBT'],
    payee: ['Adhoc', 'Registered'],
    repeats: ['No', 'Yes'],
    bank: [],
    amount: [ofAccount],
    deal: listedDeal,
  })[0],
  ...toOthers({
    ...letter,
    id: 'FORM_PAYMNT_CUKRNT',
    container: 'CONTAINER_CUKRNT',
    title: ['Transfer in the United Kingdom', 'تحويل داخل المملكة المتحدة'],
    codes: ['PAYMNT', 'UKSRNT', 'CUKRNT', 'PMNT_TRNFR'],
    bank: foundBank('BRNCH_ADC_SORT_CODE', ['Sort code', 'رمز الفرز'], 6),
    amount: [currency('GBP', 'EUR', 'USD')],
    more: [
      section(
        'PAY_HOW',
        ['How', 'كيفية الدفع'],
        system(['FPS', ['Within hours', 'خلال ساعات']], ['CHAPS', ['Same day', 'في اليوم نفسه']]),
        ['STATIC', 'CUT_OFF_STAT', ['Today until', 'اليوم حتى']],
        ...charges,
      ),
    ],
  }),
  ...toOthers({
    ...letter,
    id: 'FORM_PAYMNT_MESRNT',
    container: 'CONTAINER_MESRNT',
    title: ['Transfer by BIC', 'تحويل برمز BIC'],
    codes: ['PAYMNT', 'MESRNT', 'CMERNT', 'PMNT_TRNFR', 'OIME'],
    byBic: true,
    bank: foundBank('SWIFT_CODE', ['BIC', 'رمز BIC'], 11),
    amount: [currency('EUR', 'USD', 'GBP', 'KWD', 'JPY', 'AED')],
    more: [section('PAY_HOW', ['How', 'كيفية الدفع'], ...charges)],
  }),
  ...toOthers({
    ...letter,
    id: 'FORM_PAYMNT_NEFTRTGS',
    container: 'CONTAINER_NEFTRTGS',
    title: ['Transfer in India', 'تحويل داخل الهند'],
    codes: ['PAYMNT', 'INDPAY', 'INDTXN', 'PMNT_TRNFR', 'IRTR'],
    bank: foundBank('IFSC_CODE', ['IFSC code', 'رمز IFSC'], 11),
    amount: [
      ['STATIC', 'INPUT_CREDIT_AMOUNT_CURR', ['Currency', 'العملة']],
      [
        'COMBO',
        'SEL_PAYMENT_TYPE',
        ['System', 'نظام الدفع'],
        needed({
          choices: {
            NEFT: ['Within hours (NEFT)', 'خلال ساعات (NEFT)'],
            RTGS: ['Large amounts (RTGS)', 'مبالغ كبيرة (RTGS)'],
            IMPS: ['At once (IMPS)', 'فوري (IMPS)'],
          },
        }),
      ],
    ],
  }),
  list({
    widget: 'WGT_PAYEES',
    title: ['Beneficiaries', 'المستفيدون'],
    codes: ['PAYMNT', 'BKSIBT', 'CRIBT'],
    rows: listedPayees,
    columns: [
      ['ACCO_NAME', ['Name', 'الاسم']],
      ['BANK_NAME', ['Bank', 'البنك']],
      ['BENE_ACC_NO', ['Account', 'الحساب']],
    ],
  }),
  list({
    widget: 'WGT_DEALS',
    title: ['Booked rates', 'الأسعار المحجوزة'],
    codes: ['PAYMNT', 'BKSIBT', 'CRIBT'],
    columns: [
      ['DEAL_REF_NO', dealLabel],
      ['DEAL_RATE', ['Rate', 'السعر'], 'float'],
      ['EXP_DATE', ['Until', 'حتى'], 'date'],
    ],
    // Offers only deals of the user's company for exactly this pair in this direction. If the
    // request lacks one of the currencies, nothing matches and the list is empty.
    rows: ({ params: { DEBIT_CCY, CREDIT_CCY }, user }) =>
      [...deals]
        .filter(([, { gcif, debit, credit }]) => gcif === user.gcif && debit === DEBIT_CCY && credit === CREDIT_CCY)
        .map(([DEAL_REF_NO, { rate, expires }]) => ({ DEAL_REF_NO, DEAL_RATE: rate, EXP_DATE: expires })),
  }),
  {
    replies: {
      'BENE_VALIDATION CRIBT': ({ params: { BENE_ACC_NO }, ledger }) => {
        // A number that nobody has at the bank is an answer and not a refusal: success stays
        // "true", while MATCH and the inner Flag become "false". The currency is sent only for an
        // account that was found.
        const found = findAtBank(ledger, BENE_ACC_NO);
        return {
          success: 'true',
          MATCH: String(Boolean(found)),
          Flag: found ? { Flag: 'true', CROSS_HOST_ALLOW: 'Y', Currency: found.currency } : { Flag: 'false' },
        };
      },
      'GET_CCY_CUT_OFF PAYMNT': ({ params: { beneCurrency } }) => ({
        success: 'true',
        CUT_OFF_TIME: beneCurrency === 'JPY' ? '0900' : '1530',
        TIME_ZONE: 'CET',
      }),
    },
    texts: {
      CASH: {
        ERR_MSG_BENE_ACCTNO_INVALID: ['Nobody has this account at our bank.', 'لا يوجد حساب بهذا الرقم لدى مصرفنا.'],
        'Transaction Amount is >= 2,00,000.00 - This Payment can be routed through RTGS': [
          'Transaction Amount is >= 2,00,000.00 - This Payment can be routed through RTGS',
          'المبلغ 2,00,000.00 أو أكثر: يمكن تحويله عبر نظام RTGS',
        ],
      },
      CUSER: { ERR_EMPTY_DEBT_ACC: ['Choose the account to pay from first.', 'اختر أولاً الحساب الذي ستدفع منه.'] },
    },
  },
];
