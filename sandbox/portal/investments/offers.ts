/*
 * Lets a company book a deposit: it lists the offers, prices an order, asks again when a day or a
 * rate no longer holds, and books the money once the order takes effect. beginOrder hands out the
 * offers, and price answers while the form is being filled in, by way of priceFrom. At submission
 * offerNextDay may put a question to the maker; before an approval rateChanged may put one to the
 * approver, whose consent comes back through agree. Prices for a new order come from what the form
 * sends, those for a waiting order from its stored data. Importing the module also registers the
 * booking itself in effects.
 */
import { container, form, inCurrency, needed, type Codes, type Item } from '../build';
import { dateOrder, dayInWords, daysFromNow, timeText } from '../dates';
import { waitsFor } from '../approvals';
import { effects } from '../effects';
import { amountText, amountWithCurrency, unitsOf } from '../money';
import { received } from '../payments/rates';
import { refusals, refuse } from '../refusals';
import type { Answer, Share } from '../share';
import { findTransaction, type Fields, type Transaction } from '../transactions';
import { words, type Pair, type Words } from '../words';
import { onDay, putIn } from './deposits';
import { limitsIn, newRate, orderedDeposit, products, rateOf, riseOf } from './products';
import { accountsFor, atEnd, comesBackIn, refuseOrder } from './time-deposits';
import { daysAfter, daysBetween, depositCurrencies, nextDay, percent, tenors } from './terms';

/**
 * Both lists end in INVT_TD, the word that also follows the action in the reply keys below, so
 * deposits for a time and on call share one set of replies. Their third codes differ and are the
 * keys for effects, checks and asksApprover.
 */
const time: Codes = ['INVST', 'TIMEDE', 'BOKING', 'INVT_TD'];
const onCall: Codes = ['INVST', 'CALLDE', 'CBKING', 'INVT_TD'];

/** Some deposits have a few terms to choose from, others any number of days within a range. */
const ranges: Record<string, [number, number]> = { '1D-30D': [1, 30], '31D-92D': [31, 92] };
/**
 * TDSHR gets the two ranges as its terms. Any other product gets those fixed tenors whose days lie
 * within its own limits, both ends included: with limits of 7 and 90, a tenor of 90 days stays and
 * one of 91 is dropped. If none fits, the list is empty.
 */
const termsOf = ({ code, days: [least, most] }: (typeof products)[number]): [key: string, text: Words][] =>
  code === 'TDSHR'
    ? Object.entries(ranges).map(([key, [from, to]]) => [key, words(`${from} to ${to} days`, `من ${from} إلى ${to} يوماً`)])
    : Object.entries(tenors).flatMap(([key, { name, days }]) => (days >= least && days <= most ? [[key, name]] : []));
/**
 * Type '8' is the deposit on call and has an empty TENOR_ATTRIBUTE; R marks the product whose
 * terms are ranges, D all others. TENOR_RANGE joins the limits of the product, so 7 and 90 become
 * '7D-90D'.
 */
const offersOf = (product: (typeof products)[number], currency: string): Fields => ({
  OD_BRANCH_CODE: '001',
  BRANCH_NAME: words('Main branch', 'الفرع الرئيسي'),
  PU_CD: '001',
  PRODUCT: product.type === '8' ? words('On call', 'تحت الطلب') : words('For a time', 'لأجل'),
  PROD_CD: product.code,
  PROD_DESC: product.name,
  CCY_CD: currency,
  CCY_DESC: currency,
  DEPOSIT_TYPE: product.type,
  TENOR_ATTRIBUTE: product.type === '8' ? '' : product.code === 'TDSHR' ? 'R' : 'D',
  TENORS: termsOf(product).map(([TENOR, TENOR_DESC]) => ({ TENOR, TENOR_DESC })),
  TENOR_RANGE: `${product.days[0]}D-${product.days[1]}D`,
  LEGAL_ENTITY_NAMES: [{ LEGAL_ENTITY_CODE: 'CRVX', CRL_CODE: '1', LEGAL_ENTITY_NAME: 'Corvexa' }],
  TOD_FLAG: 'Y',
  TOM_FLAG: 'Y',
  SPOT_FLAG: 'N',
});
/**
 * Built once, when the module loads, with one offer for each pair of currency and product: 3
 * currencies and 4 products would give 12. The same array goes into the replies of begin and
 * beginAgain, so nothing may alter it for a single user.
 */
const countries = [
  {
    COUNTRY_CODE: 'DE',
    COUNTRY_NAME: words('Germany', 'ألمانيا'),
    OFFERS: depositCurrencies.flatMap((currency) => products.map((product) => offersOf(product, currency))),
  },
];

/** A row for each term, a column for each amount from which on a rate holds. */
const cardOf = (code: string, currency: string): Fields | undefined => {
  // The code and the currency come from the request, so either may be unknown; there is no card
  // then. priceFrom tests both before it asks for a card, while GET_RATE_CARD passes the undefined
  // on as RATE_DATA.
  const product = products.find((each) => each.code === code);
  if (!product || !depositCurrencies.includes(currency)) return undefined;
  // Each row pairs a label with the number of days for which its rate is looked up. On call counts
  // as 0 days. A range has no entry in tenors, so its first day stands for the whole of it:
  // '31D-92D' shows the rate for 31 days.
  const rows: [Words, number][] =
    product.type === '8'
      ? [[words('On call', 'تحت الطلب'), 0]]
      : termsOf(product).map(([key, text]) => [text, tenors[key]?.days ?? ranges[key][0]]);
  // Rows count from 1, so the first label is R1 and, with the suffix C1, its rate is R1C1. Headers
  // and rates both run over the same rows, which keeps each rate beside its label.
  const byRow = <Value>(suffix: string, valueOf: (row: [Words, number]) => Value): Record<string, Value> =>
    Object.fromEntries(rows.map((row, index) => [`R${index + 1}${suffix}`, valueOf(row)]));
  // There is one column, headed by the least amount that the product takes in this currency. A
  // second one would need a higher count here and cells with the suffix C2.
  return {
    RowHeader: { count: rows.length, ...byRow('', ([text]) => text) },
    ColHeader: { count: 1, C1: amountWithCurrency(amountText(limitsIn(product, currency)[0], currency), currency) },
    RateCardDetails: byRow('C1', ([, days]) => percent(rateOf(product, currency, days))),
  };
};

/**
 * Also answers INIT_REF_RATE_ACTION directly, without the test in beginOrder, so someone without
 * the right to make orders can still look at the rates.
 */
const begin: Answer = () => ({
  success: 'true',
  REPLY_TYPE: 'SUCCESS',
  INVST_DETAILS: { BOOKING_DATE: daysFromNow(0), AUTO_RENEW: 'SET_AS_INST' },
  ENTL_COUNTRY_LIST: countries,
});
/** Users who may only approve are refused at once, not after they have filled in the form. */
const beginOrder: Answer = (call) =>
  call.user.rights.includes('make')
    ? begin(call)
    : {
        success: 'true',
        REPLY_TYPE: 'ERROR',
        MESSAGES: [{ ERR_CODE: 'NOT_ENTITLED', MSG_TYPE: 'ERROR', ERR_MESS: refusals.NOT_ENTITLED }],
      };
/**
 * The stored data is spread first so that the three fields after it win: the form opens with today
 * as its start, whatever day the order named before. The version goes out as text, the form in
 * which agree compares it.
 */
const beginAgain: Answer = ({ ledger, user, params }) => {
  const found = findTransaction(ledger, user, params.INPUT_REFERENCE_NO);
  return found
    ? {
        success: 'true',
        REPLY_TYPE: 'SUCCESS',
        ENTL_COUNTRY_LIST: countries,
        INVST_DETAILS: {
          ...found.data,
          BOOKING_DATE: daysFromNow(0),
          INPUT_REFERENCE_NO: found.reference,
          INPUT_VER_NO: String(found.version),
        },
      }
    : refuse('UNKNOWN_TXN');
};

/** Rate and days of a deposit that begins on this day, or what is wrong with the order. */
function priceFrom(data: Fields, first: string, more = 0): Fields {
  const { BOOK_PRD_CD: code, CCY_CODE, TENOR = '', NUMBER_OF_DAYS, LAST_DAY, INPUT_DEBIT_CURRENCY } = data;
  // String turns a missing currency into the word 'undefined', so an order without CCY_CODE fails
  // the test for deposit currencies below and gets INVALID_DATA.
  const [currency, from] = [CCY_CODE, INPUT_DEBIT_CURRENCY].map(String);
  const product = products.find((each) => each.code === code);
  if (!product || !depositCurrencies.includes(currency)) return refuse('INVALID_DATA');
  const RATE_DATA = cardOf(product.code, currency);
  // hasOwn looks at the two keys alone. A TENOR such as 'toString', which every object inherits,
  // is not taken for a range.
  const isRange = Object.hasOwn(ranges, String(TENOR));
  // The days have three sources, tried in this order: for a range the distance from the first day
  // to LAST_DAY, for a fixed tenor its own days, otherwise the number typed. With none of these it
  // is 0.
  const days = isRange ? daysBetween(first, String(LAST_DAY)) : (tenors[String(TENOR)]?.days ?? Number(NUMBER_OF_DAYS ?? 0));
  const [shortest, longest] = isRange ? ranges[String(TENOR)] : product.days;
  // Written as a negation because a typed 'abc' becomes NaN, for which every comparison is false:
  // asking whether the days are too few or too many would let it pass. Both limits are allowed, so
  // in '31D-92D' 92 days are accepted and 93 are not.
  if (!(days >= shortest && days <= longest)) {
    const problem = words(`Choose from ${shortest} to ${longest} days.`, `اختر من ${shortest} إلى ${longest} يوماً.`);
    // A wrong number of days is still a SUCCESS, with the rate card but no RATE, and the message
    // is filed under the field that the user has to correct. A wrong amount, further down, is an
    // ERROR for the whole order.
    return { success: 'true', REPLY_TYPE: 'SUCCESS', RATE_DATA, RATE_ERROR: { [isRange ? 'LAST_DAY' : 'NUMBER_OF_DAYS']: problem } };
  }
  // The amount is read in the currency of the paying account and then converted, since the limits
  // are in that of the deposit. An empty DEPOSIT_AMOUNT counts as missing, and INPUT_DEBIT_AMOUNT
  // is used.
  const units = received(unitsOf(String(data.DEPOSIT_AMOUNT || data.INPUT_DEBIT_AMOUNT), from), from, currency);
  const [least, most] = limitsIn(product, currency);
  if (units < least || units > most) {
    const [lowest, highest] = [least, most].map((limit) => amountWithCurrency(amountText(limit, currency), currency));
    return {
      success: 'true',
      REPLY_TYPE: 'ERROR',
      RATE_DATA,
      ERR_MESS: words(`The bank takes from ${lowest} to ${highest}.`, `يقبل البنك من ${lowest} إلى ${highest}.`),
    };
  }
  // The rate on the card plus more, which is 0 for a new order and riseOf for one that waits. A
  // deposit on call has no last day, so MATURITY_DATE is empty; agree relies on that when it
  // compares.
  return {
    success: 'true',
    REPLY_TYPE: 'SUCCESS',
    RATE_DATA,
    RATE: percent(rateOf(product, currency, days) + more),
    BOOKING_DATE: first,
    VALUE_DATE: first,
    MATURITY_DATE: product.type === '8' ? '' : daysAfter(first, days),
  };
}
const price: Answer = ({ params }) => priceFrom(params, params.BOOKING_TYPE === 'TOM' ? nextDay() : daysFromNow(0));

// ---- what has changed since

/** Currencies for which it is too late today: for some already at the order, for others only at its approval. */
const closed = { order: ['JPY'], approval: ['AED'] };
/**
 * An order in JPY that starts today is late when it is made but raises no question at approval;
 * with AED it is the other way round. No hour is involved, and a start on a later day is in time.
 */
const isTooLate = ({ CCY_CODE, BOOKING_DATE }: Fields, when: keyof typeof closed): boolean =>
  closed[when].includes(String(CCY_CODE)) && dateOrder(String(BOOKING_DATE)) <= Date.now();

/** Offers the maker the next day, with the rate and the last day that it has. */
const offerNextDay: Answer = ({ params }) => {
  // Without a late start there is no reply from here, and the maker is asked nothing.
  if (!isTooLate(params, 'order')) return undefined;
  const next = nextDay();
  const ERR_MESS = words(
    `It is too late for today. Begin on ${dayInWords(next).english}?`,
    `فات موعد اليوم. هل تبدأ في ${dayInWords(next).arabic}؟`,
  );
  // Priced from what the form has just sent. If that fails in priceFrom, DATA holds the refusal or
  // message in place of a rate, still with the next day beside it.
  const DATA = { ...priceFrom(params, next), NEXT_BUSINESS_DATE: next };
  const ERR_CODE = `ERR_CUTOFF_VALIDATION_ERROR_${params.DEPOSIT_TYPE === '8' ? 'CD' : 'TD'}`;
  return { success: 'false', REPLY_TYPE: 'WARN', MESSAGES: [{ ERR_CODE, MSG_TYPE: 'WARN', WINDOW_TYPE: 'YES_NO', ERR_MESS, DATA }] };
};

const rateChanged = ({ data }: Transaction): object | undefined => {
  const NEW_RATE = newRate(data);
  const ERR_MESS = words(
    `The rate has changed from ${String(data.RATE)} to ${NEW_RATE} percent. Go on with the new one?`,
    `تغير السعر من ${String(data.RATE)} إلى ${NEW_RATE} بالمئة. هل تريد المتابعة بالسعر الجديد؟`,
  );
  // No new rate means no question. Otherwise the approver is shown NEW_RATE, and agree accepts
  // that same figure as RATE as long as newRate still gives it.
  return NEW_RATE
    ? { ERR_CODE: 'TIMEDE_RATE_CHANGED', MSG_TYPE: 'WARN', WINDOW_TYPE: 'OK_CANCEL', ERR_MESS, DATA: { NEW_RATE } }
    : undefined;
};
/**
 * Adds riseOf to the rate on the card. priceOfNextDay shows this price and agree checks against
 * it, so both have to keep using this one function.
 */
const nextDayFor = (data: Fields): Fields => priceFrom(data, nextDay(), riseOf(data));

/** The approver accepts the new rate, and the next day if it is too late for this one. Nothing else can change. */
const agree: Answer = (call) => {
  const { ledger, user, params } = call;
  const { INPUT_REFERENCE_NO, INPUT_VER_NO, RATE, BOOKING_DATE, MATURITY_DATE } = params;
  const found = findTransaction(ledger, user, INPUT_REFERENCE_NO);
  // UPDATE_TXN has two uses. The maker sends a corrected order and gets the same question as at
  // SAVE_TXN; everyone else goes on below as an approver. This comes first so that makers don't
  // reach the step that changes a stored rate.
  if (found?.maker === user.id) return user.rights.includes('make') ? offerNextDay(call) : refuse('NOT_ENTITLED');
  // The version must be the one that the approver has read. keepOrdersTrue raises it when the
  // amount of an order changes, so consent to an older reading ends here.
  if (!found || !waitsFor(user, found) || String(found.version) !== INPUT_VER_NO) return refuse('ERR_CONCR_ACCESS');
  const { data } = found;
  const isSameDay = BOOKING_DATE === data.BOOKING_DATE;
  // An approver who sends back the stored day is told that it is too late. Once they have seen the
  // terms for the next day they send that day instead, and this test no longer applies.
  if (isSameDay && isTooLate(data, 'approval'))
    return {
      success: 'false',
      ERR_CODE: 'ERR_CUT_OFF_TIME_ELAPSED',
      ERR_MESS: [words('It is too late for today. See what holds for the next day?', 'فات موعد اليوم. هل تريد رؤية شروط اليوم التالي؟')],
    };
  const now = isSameDay ? { RATE: newRate(data), BOOKING_DATE, MATURITY_DATE: data.MATURITY_DATE } : nextDayFor(data);
  // The figures sent are compared with those just worked out. A missing last day and an empty one
  // count as equal, because a deposit on call may come with either. If the rate moved between
  // reading and consent, the approver has to read again.
  if (now.RATE !== RATE || now.BOOKING_DATE !== BOOKING_DATE || (now.MATURITY_DATE || '') !== (MATURITY_DATE || ''))
    return refuse('ERR_CONCR_ACCESS');
  // The data is replaced by a new object and about is cleared with it, as in keepOrdersTrue. The
  // status stays, so this consent is not yet an approval.
  Object.assign(found, { data: { ...data, RATE, BOOKING_DATE, MATURITY_DATE }, version: found.version + 1, about: undefined });
  // Read after the assignment above, so the reply names the raised version: an order read as 3
  // goes back as '4', which the approval that follows must carry.
  return { success: 'true', PREV_ACTION: 'AUTH_TXN', TRANSACTION_REF_NO: found.reference, INPUT_VER_NO: String(found.version) };
};
const priceOfNextDay: Answer = ({ ledger, user, params }) => {
  const found = findTransaction(ledger, user, params.INPUT_REFERENCE_NO);
  return found ? nextDayFor(found.data) : refuse('UNKNOWN_TXN');
};

// Runs on import, for BOKING and CBKING. What differs between the two kinds is left to
// orderedDeposit.
for (const [, , code] of [time, onCall]) {
  effects.set(
    code,
    onDay(
      ({ BOOKING_DATE }) => String(BOOKING_DATE),
      (ledger, transaction) => {
        // A string is the reason why the order can't be booked and is returned as it is; otherwise
        // the result says which account pays, how much is taken and which deposit opens.
        const order = orderedDeposit(ledger, transaction.gcif, transaction.data);
        return typeof order === 'string' ? order : putIn(ledger, transaction, order.debit, order.taken, order.deposit);
      },
    ),
  );
}

const choice = (id: string, label: Pair): Item => ['COMBO', id, label, needed()];
/**
 * These actions are answered by offerNextDay and agree in the replies below, so a change of name
 * has to be made in both places.
 */
const buttons = {
  SUBMIT: { label: ['Submit', 'إرسال'], action: 'SAVE_TXN' },
  UPDATE: { label: ['Send again', 'إعادة الإرسال'], action: 'UPDATE_TXN' },
} as const;

/** All deposits that a company may have, with their rates, and the window at a desk that books one. */
export const offers: Share[] = [
  form({
    id: 'InvestmentFormPanelId',
    title: ['New deposit', 'وديعة جديدة'],
    bundle: 'INVST',
    about: {
      to: 'SERVICE_CATEGORY',
      on: 'BOOKING_DATE',
      also: ['SERVICE_CCY', 'EXCHNG_RATE_DTLS', 'RATE', 'MATURITY_DATE', 'AUTO_RENEW', 'PPL_ACC_NUM', 'INT_ACC_NUM'],
      note: comesBackIn,
    },
    items: [
      choice('COUNTRY_ID', ['Country', 'البلد']),
      choice('BRN_ID', ['Branch', 'الفرع']),
      choice('PROD_ID', ['Kind', 'النوع']),
      choice('PROD_CCY', ['Deposit', 'الوديعة']),
      choice('CCY_CODE', ['Currency', 'العملة']),
      choice('LEGAL_ENTITY', ['With', 'لدى']),
      choice('BOOKING_TYPE', ['Starts', 'البدء']),
      ['STATIC', 'SERVICE_CATEGORY', ['Deposit', 'الوديعة']],
      ['STATIC', 'SERVICE_CCY', ['Currency of the deposit', 'عملة الوديعة']],
      ['STATIC', 'EXCHNG_RATE_DTLS', ['Exchange rate', 'سعر الصرف']],
      ['EDITABLE_LOOKUP', 'INPUT_DEBIT_ORG_ACC_NO', ['From', 'من'], needed(accountsFor(time))],
      ['STATIC_AMOUNT', 'AVAIL_BALANCE', ['Available', 'المتاح'], inCurrency('INPUT_DEBIT_CURRENCY')],
      ['AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Amount', 'المبلغ'], needed(inCurrency('INPUT_DEBIT_CURRENCY'))],
      ['COMBO', 'TENOR', ['For', 'المدة']],
      ['TEXT', 'NUMBER_OF_DAYS', ['Days', 'عدد الأيام']],
      ['DATE', 'LAST_DAY', ['Last day', 'آخر يوم']],
      ['STATIC_DATE', 'BOOKING_DATE', ['From the', 'ابتداءً من']],
      ['STATIC_DATE', 'MATURITY_DATE', ['Until', 'حتى']],
      ['STATIC', 'RATE', ['Interest in percent a year', 'الفائدة السنوية بالمئة']],
      ['COMBO', 'AUTO_RENEW', ['On the last day', 'في آخر يوم'], { choices: { ...atEnd, N: atEnd.SET_AS_INST } }],
      ['EDITABLE_LOOKUP', 'PPL_ACC_NUM', ['The money goes to', 'حساب المبلغ'], needed(accountsFor(time))],
      ['STATIC', 'SETTLEMENT_CURRENCY', ['It arrives in', 'عملة وصول المبلغ']],
      ['EDITABLE_LOOKUP', 'INT_ACC_NUM', ['The interest goes to', 'حساب الفائدة'], needed(accountsFor(time))],
    ],
  }),
  container({ id: 'InvestmentFormPanelId', form: 'InvestmentFormPanelId', codes: time, buttons, bundle: 'InvestmentFormPanelId' }),
  container({ id: 'InvestmentFormPanelId_CBKING', form: 'InvestmentFormPanelId', codes: onCall, buttons, bundle: 'InvestmentFormPanelId' }),
  {
    rights: { INVST: { CALL_TO_ACTION_LAYER: ['RD_CUSTM_RATE'] } },
    makersRights: { INVST: { CALL_TO_ACTION_LAYER: ['INIT_INVEST'], LV_ACCT_CONTEXT_MENU: ['INITIATE_INVEST'] } },
    replies: {
      'INIT_ACTION INVT_TD': beginOrder,
      'INIT_TXN_EDIT INVT_TD': beginAgain,
      'GET_RATE_ACTION INVT_TD': price,
      'GET_NEXT_DAY_RATE_ACTION INVT_TD': priceOfNextDay,
      'SAVE_TXN INVT_TD': offerNextDay,
      'UPDATE_TXN INVT_TD': agree,
      'INIT_REF_RATE_ACTION INVST_CUST_PROD_RATE': begin,
      'GET_RATE_CARD INVST_CUST_PROD_RATE': ({ params: { PROD_CCY, CCY_CODE } }) => ({
        success: 'true',
        RATE_DATA: cardOf(PROD_CCY, CCY_CODE),
        LAST_UPDATE: timeText(new Date()),
      }),
    },
    checks: { BOKING: refuseOrder, CBKING: refuseOrder },
    asksApprover: { BOKING: rateChanged, CBKING: rateChanged },
    texts: {
      INVST: {
        WINDOW_TITLE_INITIATEINVESTMENT: ['New deposit', 'وديعة جديدة'],
        WINDOW_TITLE_EDITINVESTMENT: ['Change the deposit', 'تعديل الوديعة'],
        CUSTOMER_RATE: ['My rates', 'أسعاري'],
        LBL_CLOSE: ['Close', 'إغلاق'],
        LBL_LAST_UPDATE: ['Last updated', 'آخر تحديث'],
        LBL_TENOR: ['Term', 'المدة'],
        LBL_RATE_RER_DEPOSIT_AMT: ['Percent a year', 'بالمئة سنوياً'],
        NO_DATA_MSG: ['The rates stand here once all above is chosen.', 'تظهر الأسعار هنا بعد اختيار كل ما سبق.'],
        OFF_TENURE: ['Another number of days', 'عدد أيام آخر'],
        ERR_NUMBER_OF_DAYS: ['This deposit is not for so many days.', 'هذه الوديعة غير متاحة لهذه المدة.'],
        LBL_APPROVE: ['Approve', 'اعتماد'],
        LBL_REJECT: ['Reject', 'رفض'],
        CANCEL_CONFIRMATION: ['Leave it undecided?', 'هل تريد المغادرة دون قرار؟'],
        LBL_WARN: ['Too late for today', 'فات موعد اليوم'],
        ERR_NO_RATE: ['The bank has no rate for this yet.', 'لا يوجد سعر لدى البنك لهذا بعد.'],
      },
    },
  },
];
