/*
 * Provides the calculators for deposits and currencies, the search for branches and cash machines,
 * and the holiday calendar. Each tool is a form that inWidget puts into a widget and the workspace
 * at the end places on a tab. The forms hold no arithmetic: offer, calculate and rateServlet
 * answer their requests, and the lists answer with rows that depend on the parameters sent. Item
 * ids, reply members and widget ids have to agree, since they are what ties form, answer and list
 * together.
 */
import { form, inCurrency, list, needed, workspace, type Column, type Item } from '../build';
import { countries } from '../data/banks';
import { depositRate, interestOn, percent, tenors } from '../investments/terms';
import { amountText, unitsOf } from '../money';
import { quote, received } from '../payments/rates';
import { otherAmount } from '../payments/short';
import { reply, type Servlet } from '../portal-env';
import { refusals, refuse } from '../refusals';
import type { Answer, Share } from '../share';
import { words, type Pair } from '../words';

// ---- deposits

const types: Record<string, { name: Pair; margin: number; currencies: string[] }> = {
  FIXED: { name: ['Fixed deposit', 'وديعة لأجل'], margin: 0, currencies: ['EUR', 'USD', 'GBP'] },
  ISLAMIC: { name: ['Islamic deposit', 'وديعة إسلامية'], margin: 10, currencies: ['USD', 'AED', 'KWD'] },
};
/**
 * Adds the margin of the type to the bank's rate, both in the same unit: for USD and the same
 * term, ISLAMIC comes out 10 above FIXED. Type and tenor must have been checked before, as an
 * unknown one throws here.
 */
const rateOf = (type: string, currency: string, tenor: string): number => depositRate(currency, tenors[tenor].days) + types[type].margin;

/**
 * Fills the choices once a deposit type is picked. An unknown or absent type gets no currencies
 * but still all terms. The codes serve as their own descriptions.
 */
const offer: Answer = ({ params: { DEPOSIT_TYPE } }) => {
  // Object.hasOwn keeps out names that every object inherits, such as toString, for which a plain
  // lookup would find something without currencies.
  const currencies = Object.hasOwn(types, DEPOSIT_TYPE) ? types[DEPOSIT_TYPE].currencies : [];
  return {
    success: 'true',
    OD_CODE1: currencies,
    OD_DESCRIPTION1: currencies,
    TENOR_CODE: Object.keys(tenors),
    TENOR_DESCRIPTION: Object.values(tenors).map(({ name }) => name),
  };
};

/**
 * Works out the deposit from the raw form values and answers under the ids of the items in
 * results, which is how each figure finds its place in the form.
 */
const calculate: Answer = ({ params }) => {
  const { UDC1_DEPT_TYPE: type, UDC_DEPT_CURRNCY: currency, UDC4_TEDNOR_DD: tenor, UDC2_AMOUNT: amount } = params;
  // The order matters: the currencies of a type may be read only once the type is known. EUR with
  // ISLAMIC is refused, for instance, because only FIXED lists it.
  const isKnown = Object.hasOwn(types, type) && types[type].currencies.includes(currency) && Object.hasOwn(tenors, tenor);
  // An unknown combination counts as zero, so it ends in the same refusal as a bad amount, and
  // unitsOf sees only currencies from the lists above.
  const units = isKnown ? unitsOf(amount, currency) : 0;
  // Written as a negation so that NaN is refused too; units <= 0 would let it through.
  if (!(units > 0)) return refuse('INVALID_DATA');
  const rate = rateOf(type, currency, tenor);
  // Interest and principal stay numbers in units of the currency until the sum is made, and become
  // text only in the reply.
  const interest = interestOn(units, rate, tenors[tenor].days);
  return {
    success: 'true',
    UDC3_RATE: `${percent(rate)} %`,
    UDC6_PRINC_AMOUNT: amountText(units, currency),
    UDC7_INTRST_AMNT: amountText(interest, currency),
    UDC8_MATRTY_VALUE: amountText(units + interest, currency),
  };
};

// ---- exchange

const currencies = ['AED', 'BHD', 'CHF', 'EGP', 'EUR', 'GBP', 'JPY', 'KWD', 'SAR', 'USD'];
/**
 * A currency code is its own label in both languages.
 */
const choiceOf = (codes: string[]): Record<string, Pair> => Object.fromEntries(codes.map((code) => [code, [code, code]]));

/** One unit of the first in the second. */
const rateFor = (from: string, to: string): string => {
  // The quote may be meant for either direction. Side D is taken as it stands, any other is turned
  // round with six decimals: a rate of 4 becomes 0.250000.
  const { side, rate } = quote(from, to);
  return side === 'D' ? rate : (1 / Number(rate)).toFixed(6);
};
/**
 * Answers both the currency calculator and orders that need a rate. What the two expect on failure
 * differs, hence the case for GETRATE below.
 */
export const rateServlet: Servlet = (c) => {
  const { debitCurrency: from, pymntCurrency: to, amount = '', action } = c.var.params;
  // As in calculate, an unknown currency or an absent amount leads to zero or less and so to the
  // refusal; the quotes below are asked for only after that check.
  const units = currencies.includes(from) && currencies.includes(to) ? unitsOf(amount, from) : 0;
  // Orders read in one member whether there is a rate for them.
  if (!(units > 0)) return reply(c, action === 'GETRATE' ? { ERROR_STATUS: refusals.INVALID_DATA } : refuse('INVALID_DATA'));
  // A null ERROR_STATUS is the sign of success for callers that read that member. The same rate
  // goes out under two names, and REVERSE_RATE is the one with the currencies swapped.
  return reply(c, {
    ERROR_STATUS: null,
    PAYMENT_AMOUNT: otherAmount(c.var.params),
    CONVERTED_AMOUNT: `${amountText(received(units, from, to), to)} ${to}`,
    SRC_TRG_RATE: rateFor(from, to),
    EXCHANGE_RATE: rateFor(from, to),
    REVERSE_RATE: rateFor(to, from),
  });
};

// ---- where the bank is

const cities: Record<string, Pair> = { HAMBURG: ['Hamburg', 'هامبورغ'], BERLIN: ['Berlin', 'برلين'], DUBAI: ['Dubai', 'دبي'] };
/**
 * The first member has to be a key of cities, because the search form offers those keys and the
 * rows are compared with them exactly. HAMBURG finds two places, DUBAI one.
 */
const branches: [city: string, name: Pair, address: string, hours: string][] = [
  ['HAMBURG', ['Harbour', 'الميناء'], 'Quay 1', '09:00–16:00'],
  ['HAMBURG', ['Town hall', 'دار البلدية'], 'Market 8', '09:00–18:00'],
  ['BERLIN', ['Centre', 'الوسط'], 'Linden 40', '09:00–17:00'],
  ['DUBAI', ['Creek', 'الخور'], 'Deira 12', '08:00–14:00'],
];
/**
 * Cash machines stand at the branches and differ only in their hours, so a new branch brings its
 * machine along. The cast is needed because map would widen the tuple to a plain array.
 */
const machines = branches.map(([city, name, address]) => [city, name, address, '24 h'] as (typeof branches)[number]);
const placeColumns: Column[] = [
  ['NAME', ['Name', 'الاسم']],
  ['ADDRESS', ['Address', 'العنوان']],
  ['HOURS', ['Open', 'ساعات العمل']],
];

/**
 * Makes a matching pair: a list of places and the form that searches it. The form's panel shows
 * the list by its widget id, and the kind goes into every id, so branches and machines don't
 * collide.
 */
function locator(kind: 'BRANCH' | 'ATM', title: Pair, places: typeof branches): Share[] {
  const widget = `WGT_${kind}_PLACES`;
  return [
    list({
      widget,
      title,
      columns: placeColumns,
      // Without a city nothing matches, so the list stays empty until a search names one.
      rows: ({ params: { CITY } }) =>
        places.filter(([city]) => city === CITY).map(([, name, ADDRESS, HOURS]) => ({ NAME: words(...name), ADDRESS, HOURS })),
    }),
    form({
      id: `FORM_LOCATE_${kind}`,
      title,
      items: [
        ['COMBO', `${kind}_LIST`, ['City', 'المدينة'], needed({ choices: cities, includeSelectInd: 'Y' })],
        ['BUTTON', `${kind}_SEARCH_BTN`, ['Search', 'بحث']],
        ['WIDGETPANEL', `${kind}_SEARCH_RESULT`, undefined, { widgetId: widget }],
      ],
    }),
  ];
}

/**
 * A widget that shows a form instead of rows. Columns and rows are empty because FLD_DATA_SRC_ID
 * points to the form, whose id has to exist among the registered ones.
 */
const inWidget = (widget: string, formId: string, title: Pair): Share =>
  list({ widget, title, columns: [], rows: () => [], kind: 'FORM', more: { FLD_DATA_SRC_ID: formId, FLD_TOOLS_LIST: '' } });

/**
 * The key carries name and code, joined by two bars, and the name in it follows the user's
 * language just as the visible value does.
 */
const countryChoices = Object.entries(countries).map(([code, name]) => ({
  rawKey: words(`${name.english}||${code}`, `${name.arabic}||${code}`),
  rawValue: name,
}));
/**
 * The ids repeat the members of calculate's reply. The three amounts take their currency from the
 * field in which the user chose it.
 */
const results: Item[] = [
  ['STATIC', 'UDC3_RATE', ['Rate a year', 'السعر السنوي']],
  ['STATIC_AMOUNT', 'UDC6_PRINC_AMOUNT', ['You deposit', 'تودع'], inCurrency('UDC_DEPT_CURRNCY')],
  ['STATIC_AMOUNT', 'UDC7_INTRST_AMNT', ['Interest', 'العائد'], inCurrency('UDC_DEPT_CURRNCY')],
  ['STATIC_AMOUNT', 'UDC8_MATRTY_VALUE', ['You get back', 'تسترد'], inCurrency('UDC_DEPT_CURRNCY')],
];

/** What helps beside the accounts. */
export const tools: Share[] = [
  list({
    widget: 'WGT_DEPOSIT_RATES',
    title: ['Rates', 'الأسعار'],
    columns: [
      ['TENOR', ['Term', 'المدة']],
      ['RATE', ['A year', 'سنوياً'], 'percentage'],
    ],
    // Makes the same check as calculate, but an unknown type or currency gives an empty table
    // rather than a refusal, so the list can be shown before anything is chosen.
    rows: ({ params: { DEP_TYPE, DEP_CURR } }) =>
      Object.hasOwn(types, DEP_TYPE) && types[DEP_TYPE].currencies.includes(DEP_CURR)
        ? Object.entries(tenors).map(([tenor, { name }]) => ({ TENOR: name, RATE: percent(rateOf(DEP_TYPE, DEP_CURR, tenor)) }))
        : [],
  }),
  form({
    id: 'FORM_DEPT_CALC',
    title: ['Deposit calculator', 'حاسبة الودائع'],
    items: [
      [
        'COMBO',
        'UDC1_DEPT_TYPE',
        ['Deposit', 'الوديعة'],
        needed({ includeSelectInd: 'Y', choices: Object.fromEntries(Object.entries(types).map(([key, { name }]) => [key, name])) }),
      ],
      ['COMBO', 'UDC_DEPT_CURRNCY', ['Currency', 'العملة'], needed({ includeSelectInd: 'Y' })],
      ['COMBO', 'UDC4_TEDNOR_DD', ['Term', 'المدة'], needed({ includeSelectInd: 'Y' })],
      ['AMOUNT', 'UDC2_AMOUNT', ['Amount', 'المبلغ'], needed({ linkedCurrComp: 'UDC_DEPT_CURRNCY' })],
      ['BUTTON', 'CALCULATE_BTN', ['Calculate', 'احسب']],
      ['BUTTON', 'RATE_CARD_BTN', ['Show rates', 'عرض الأسعار']],
      ...results,
      ['WIDGETPANEL', 'UDC12_DEP_RATES_WGT', undefined, { widgetId: 'WGT_DEPOSIT_RATES' }],
    ],
  }),
  form({
    id: 'FORM_FX_RATE_CALC',
    title: ['Currency calculator', 'حاسبة العملات'],
    items: [
      ['COMBO', 'FROM_CCY', ['From', 'من'], needed({ includeSelectInd: 'Y', choices: choiceOf(currencies) })],
      ['COMBO', 'TO_CCY', ['To', 'إلى'], needed({ includeSelectInd: 'Y', choices: choiceOf(currencies) })],
      ['AMOUNT', 'AMOUNT_TO_CALC', ['Amount', 'المبلغ'], needed({ linkedCurrComp: 'FROM_CCY' })],
      ['BUTTON', 'CALC_BTN', ['Calculate', 'احسب']],
      [
        'PANEL',
        'FX_RATE_APP',
        undefined,
        {
          items: [
            ['STATIC', 'FX_RATE_SELL_RATE'],
            ['STATIC', 'FX_RATE_BUY_RATE'],
            ['STATIC', 'FX_RATE_CONV_AMT'],
          ],
        },
      ],
    ],
  }),
  ...locator('BRANCH', ['Branches', 'الفروع'], branches),
  ...locator('ATM', ['Cash machines', 'أجهزة الصراف'], machines),
  form({
    id: 'HOLIDAY_CALENDER_FORM',
    title: ['Bank holidays', 'العطل المصرفية'],
    items: [
      ['COMBO', 'COUNTRY', ['Country', 'البلد'], { addData: countryChoices }],
      ['EXTERNAL_PLUGIN', 'CALENDAR'],
    ],
  }),
  inWidget('WGT_DEPOSIT_CALC', 'FORM_DEPT_CALC', ['Deposit calculator', 'حاسبة الودائع']),
  inWidget('WGT_FX_CALC', 'FORM_FX_RATE_CALC', ['Currency calculator', 'حاسبة العملات']),
  inWidget('WGT_LOCATE_BRANCH', 'FORM_LOCATE_BRANCH', ['Branches', 'الفروع']),
  inWidget('WGT_LOCATE_ATM', 'FORM_LOCATE_ATM', ['Cash machines', 'أجهزة الصراف']),
  inWidget('WGT_HOLIDAYS', 'HOLIDAY_CALENDER_FORM', ['Bank holidays', 'العطل المصرفية']),
  workspace(
    'TOOLS',
    ['Tools', 'أدوات'],
    [
      [['Deposit', 'وديعة'], 'WGT_DEPOSIT_CALC'],
      [['Currencies', 'عملات'], 'WGT_FX_CALC'],
      [['Branches', 'الفروع'], 'WGT_LOCATE_BRANCH'],
      [['Cash machines', 'الصراف'], 'WGT_LOCATE_ATM'],
      [['Holidays', 'العطل'], 'WGT_HOLIDAYS', 'WGT_HOLIDAY_LIST'],
    ],
  ),
  {
    functions: { DPCLC: { PRODUCT: 'CUSER', SUBPROD: 'CUSER', FUNCTION: 'DPCLC' } },
    replies: { 'GET_CURR_DET DPCLC': offer, 'CALCULATE_DEPOSIT DPCLC': calculate },
    texts: {
      cash: { MANDATORY_DCAL: ['Choose a deposit and its currency first.', 'اختر الوديعة والعملة أولاً.'] },
      CASH: { MSG_CONVERTED_AMOUNT: ['Your Converted Amount is', 'المبلغ بعد التحويل'] },
      CUSER: { LBL_WEEK_END: ['Weekend', 'نهاية الأسبوع'] },
    },
  },
];
