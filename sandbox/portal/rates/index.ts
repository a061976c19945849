/*
 * Answers what the portal asks about exchange rates, cut-off times, standard interest rates and
 * bank holidays. Most answers come from small tables in this module, while exchange rates are
 * worked out by `quote` and joined by the company's approved cards from the ledger. The handlers
 * here change nothing; cards are changed through `ownCards`, which is exported in the same list. A
 * reply is found by its action and function code, so a new function needs an entry in both
 * `functions` and `replies`.
 */
import { list } from '../build';
import { countries } from '../data/banks';
import { daysFromNow, timeText } from '../dates';
import { quote } from '../payments/rates';
import type { Answer, Share } from '../share';
import { words } from '../words';
import { approvedCards, ownCards } from './own-cards';

const quoted = ['AED', 'BHD', 'CHF', 'EGP', 'EUR', 'GBP', 'JPY', 'KWD', 'SAR', 'USD'];

/** The card for transfers, in the company's two main currencies, the one between its own accounts, and those that it keeps itself. */
const rateCards: Answer = ({ ledger, user }) => {
  // Leaves out the base itself, so a base from `quoted` gives nine rows.
  const others = (base: string) =>
    quoted.filter((currency) => currency !== base).map((currency) => ({ currency, ...quote(base, currency) }));
  // Keeps only the pairs quoted with side `D`, because each row names `base` as its currency and
  // has no field to say that a rate runs the other way.
  const card = (RATE_CARD_ID: string, base: string) =>
    others(base)
      .filter(({ side }) => side === 'D')
      .map(({ currency, rate }) => ({
        RATE_CARD_ID,
        RATECARD_NAME: words(`Transfers in ${base}`, `التحويلات بعملة ${base}`),
        DEFALUTCCY: base,
        QUOTE_CCY: currency,
        RATE: rate,
      }));
  // Here both directions can stay, because each row says which way it runs. With side `D` the rate
  // counts from EUR to the other currency; otherwise base and quote currency change places.
  const internal = others('EUR').map(({ currency, side, rate }) => ({
    EXRATECARD: 'OWN',
    RATE_CARD_DESC: words('Between own accounts', 'بين الحسابات الخاصة'),
    DEFALUTCCY: 'EUR',
    RATE: rate,
    ...(side === 'D'
      ? { MIDQUOTE: 'I', BASE_CURR: 'EUR', QUOTE_CURR: currency }
      : { MIDQUOTE: 'D', BASE_CURR: currency, QUOTE_CURR: 'EUR' }),
  }));
  // A card with two rates becomes two rows with the same `RATE_CARD_ID`. While a change waits for
  // approval, the rows still carry the values approved before.
  const kept = approvedCards(ledger, user).flatMap(({ key, name, base, rates }) =>
    rates.map(({ QUOTE_CCY, QUOTE_RATE }) => ({ RATE_CARD_ID: key, RATECARD_NAME: name, DEFALUTCCY: base, QUOTE_CCY, RATE: QUOTE_RATE })),
  );
  return {
    success: 'true',
    FX_RATES: [...card('TRF_EUR', 'EUR'), ...card('TRF_USD', 'USD'), ...kept],
    FX_INTERNALRATES: internal,
    LAST_UPDATE: updated(),
  };
};

const time = (COD_CCY: string, country: [string, string], TIM_VALCUTOFF: string, COD_TIMEZONE: string) => ({
  COD_CCY,
  COD_CLRGCTRY: words(...country),
  TIM_VALCUTOFF,
  COD_TIMEZONE,
});
const cutOffTimes: Answer = () => ({
  success: 'true',
  CUTOFF_RATES: [
    time('EUR', ['Germany', 'ألمانيا'], '16:00', 'CET'),
    time('USD', ['United States', 'الولايات المتحدة'], '17:00', 'EST'),
    time('GBP', ['United Kingdom', 'المملكة المتحدة'], '15:30', 'GMT'),
    time('AED', ['United Arab Emirates', 'الإمارات'], '13:00', 'GST'),
    time('JPY', ['Japan', 'اليابان'], '10:00', 'JST'),
  ],
});

/**
 * A function, so that each answer carries the time of its own request.
 */
const updated = (): string => timeText(new Date());

const calendar = (CALENDAR_CODE: string, FIELD_CODE: string, text: [string, string]) => ({
  CALENDAR_CODE,
  FIELD_CODE,
  DESCRIPTION: words(...text),
});
/**
 * The calendar codes are those that `days` has as keys. A country, branch or currency with the
 * code `DE` therefore leads to the same German holidays.
 */
const calendars: Answer = () => ({
  success: 'true',
  COUNTRY_LIST: [calendar('DE', '276', ['Germany', 'ألمانيا']), calendar('AE', '784', ['United Arab Emirates', 'الإمارات'])],
  BRANCH_LIST: [calendar('DE', '001', ['Main branch', 'الفرع الرئيسي'])],
  CURRENCY_LIST: [calendar('DE', 'EUR', ['EUR', 'EUR']), calendar('AE', 'AED', ['AED', 'AED'])],
});
/**
 * Despite its name, `month` holds the day and then the month: `01/05` is the first of May.
 */
const day = (month: string, text: [string, string]) => ({
  HOLIDAY_DATE: `${month}/${new Date().getFullYear()}`,
  HOLIDAY_DESC: words(...text),
});
/**
 * Built while the module loads, so `day` has to be declared above it.
 */
const days: Record<string, ReturnType<typeof day>[]> = {
  DE: [
    day('01/01', ['New Year', 'رأس السنة']),
    day('01/05', ['Labour Day', 'عيد العمال']),
    day('25/12', ['Christmas', 'عيد الميلاد']),
    day('26/12', ['Second day of Christmas', 'ثاني أيام عيد الميلاد']),
  ],
  AE: [day('01/01', ['New Year', 'رأس السنة']), day('02/12', ['National Day', 'اليوم الوطني'])],
};
/**
 * An unknown calendar gives an empty list. `Object.hasOwn` also keeps inherited names such as
 * `constructor` from being taken for a calendar.
 */
const daysOf = (calendar: string) =>
  Object.hasOwn(days, calendar) ? days[calendar].map((each) => ({ ...each, LAST_UPDATE: updated() })) : [];
const holidays: Answer = ({ params: { CAL_CODE } }) => {
  const rows = daysOf(CAL_CODE);
  return { success: 'true', response: { value: { ALL_RECORDS: rows, TOTAL_COUNT: rows.length } } };
};

/** Percent a year, by currency: what the bank takes is a little more than what it gives. */
const yearly: Record<string, number> = { EUR: 2.1, GBP: 4.2, USD: 4.4 };
/**
 * What each term adds to the yearly rate of a currency. `as const` keeps the pairs typed as text
 * and number, which the sum in `standardRatesOf` relies on.
 */
const terms = [
  ['1M', 0],
  ['3M', 0.1],
  ['6M', 0.2],
  ['12M', 0.35],
] as const;
/**
 * Offers each currency with two days, today under 1 and the day before under 2. `standardRatesOf`
 * reads only the currency, so both days show the same rates.
 */
const standardRates: Answer = () => ({
  success: 'true',
  STANDARD_RATE: Object.keys(yearly),
  BASE_RATE_CARD: ['BID', 'OFFER'],
  CCY_DATE_MAP: Object.fromEntries(Object.keys(yearly).map((currency) => [currency, { 1: daysFromNow(0), 2: daysFromNow(-1) }])),
});
/**
 * For EUR over `3M`, the bid is 2.1 + 0.1 = `2.20` and the offer, 0.25 higher, is `2.45`. A
 * currency without a yearly rate gets an empty list.
 */
const standardRatesOf: Answer = ({ params: { INPUT_CCY } }) => ({
  success: 'true',
  LAST_UPDATE: updated(),
  STANDARD_RATE: Object.hasOwn(yearly, INPUT_CCY)
    ? terms.map(([TENOR, more]) => ({
        TENOR,
        BID: (yearly[INPUT_CCY] + more).toFixed(2),
        OFFER: (yearly[INPUT_CCY] + more + 0.25).toFixed(2),
      }))
    : [],
});

/** What the bank publishes for everyone. */
export const rates: Share[] = [
  ownCards,
  list({
    widget: 'WGT_HOLIDAY_LIST',
    title: ['All bank holidays', 'كل العطل المصرفية'],
    // These codes are listed by hand, so a calendar added to `days` appears in this list only once
    // its code is added here too.
    rows: () => (['DE', 'AE'] as const).flatMap((code) => daysOf(code).map((each) => ({ ...each, COUNTRY: countries[code] }))),
    columns: [
      ['HOLIDAY_DESC', ['Holiday', 'العطلة']],
      ['HOLIDAY_DATE', ['Date', 'التاريخ'], 'date'],
      ['COUNTRY', ['Country', 'البلد']],
      ['LAST_UPDATE', ['Last updated', 'آخر تحديث'], 'string', { place: 'details' }],
    ],
  }),
  {
    functions: Object.fromEntries(
      ['FXRATE', 'CUTOFF', 'SDRATE', 'HDLIST'].map((FUNCTION) => [FUNCTION, { PRODUCT: 'CUSER', SUBPROD: 'CUSER', FUNCTION }]),
    ),
    rights: { CUSER: { CALL_TO_ACTION_LAYER: ['RD_FX_RATE', 'RD_CUTOFF'] }, INVST: { CALL_TO_ACTION_LAYER: ['RD_STND_RATE'] } },
    replies: {
      'FX_RATES_ACTION FXRATE': rateCards,
      'CUTOFF_RATES_ACTION CUTOFF': cutOffTimes,
      'INIT_ACTION SDRATE': standardRates,
      'FETCH_STANDARD_RATE_GRID SDRATE': standardRatesOf,
      'INIT_ACTION HDLIST': calendars,
      'GRID_ACTION HDLIST': holidays,
    },
    texts: {
      CUSER: {
        LBL_selectRateCardId: ['Rates for', 'أسعار'],
        LBL_selectRateCurrencyId: ['Base currency', 'العملة الأساسية'],
        LBL_LAST_UPDATED: ['Last updated', 'آخر تحديث'],
        LBL_NOTHING_CHOSEN: ['Choose above what you want to see.', 'اختر أعلاه ما تريد عرضه.'],
        LBL_selectCcyId: ['Currency', 'العملة'],
        LBL_selectCurrencyDateId: ['Day', 'اليوم'],
        ST_TENOR: ['Term', 'المدة'],
        ST_BID: ['Bid', 'الشراء'],
        ST_OFFER: ['Offer', 'البيع'],
        LBL_selectCountryName: ['Country', 'البلد'],
        LBL_selectBranchName: ['Branch', 'الفرع'],
        LBL_selectCurrencyName: ['Currency', 'العملة'],
        LBL_DATE: ['Date', 'التاريخ'],
        LBL_HOLIDAY: ['Holiday', 'العطلة'],
        LBL_CURRENCY: ['Currency', 'العملة'],
        LBL_RATE: ['Rate', 'السعر'],
        LBL_FOR_ONE: ['For one', 'لوحدة من'],
        LBL_COUNTRY: ['Country', 'البلد'],
        LBL_TIME_ZONE: ['Time zone', 'المنطقة الزمنية'],
        LBL_CLOSE: ['Close', 'إغلاق'],
        MESSAGE: ['Message', 'رسالة'],
        LBL_MSG_REQ_FAIL: ['The bank could not answer now. Please try again.', 'تعذر على البنك الرد حالياً. حاول مرة أخرى.'],
      },
    },
  },
];
