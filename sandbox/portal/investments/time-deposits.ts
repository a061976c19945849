/*
 * Lets a company book a time deposit, take part of the money out, or end a deposit today. Replies
 * fill the forms first; a sent order then passes its check, which also writes fields into the
 * order's data, and is carried out by the function kept in effects under the same code, BOOKING or
 * DPREDEM. The effects take nothing over from the checks but that data: they look up accounts and
 * deposit again, as the ledger then stands. Ending a deposit today shows the booking form, yet is
 * sent as a redemption.
 */
import { awaitsApproval } from '../approvals';
import { lacks } from '../booking';
import { clear, container, form, goOn, inCurrency, list, needed, rowMenu, type Codes, type Item } from '../build';
import { dateOrder, daysFromNow } from '../dates';
import { effects } from '../effects';
import { amountText, unitsOf } from '../money';
import { received } from '../payments/rates';
import { hidden, panel, section } from '../payments/sections';
import { accountLookup } from '../payments/shared';
import { codeName } from '../product-names';
import { refusals } from '../refusals';
import type { Answer, Call, Share } from '../share';
import type { Fields } from '../transactions';
import type { Pair, Words } from '../words';
import { beforeItsEnd } from './before-its-end';
import { arrivingFrom, asPutIn, checkWithdrawal, depositRow, findDeposit, leftOf, putIn, takeOut } from './deposits';
import { offered, orderedDeposit } from './products';
import { findPlace, placeLabel } from './places';
import { depositCurrencies } from './terms';

/**
 * Order matters: accountsFor and lookup read the codes by position. The second also stands in the
 * keys of the replies below, the third in those of checks and effects, so a change here must be
 * made there too.
 */
const codes: Codes = ['INVST', 'INVSTDB', 'BOOKING', 'PGTIDE'];
const redemption: Codes = ['INVST', 'INVSTRED', 'DPREDEM', 'PGTIDE'];

/**
 * The keys are stored with the deposit: orderedDeposit takes AUTO_RENEW over with a bare cast to
 * AtEnd, so a key that isn't one of that type's values would go unnoticed. An empty choice or "N"
 * becomes SET_AS_INST.
 */
export const atEnd: Record<string, Pair> = {
  SET_AS_INST: ['Pay it back', 'استرداد المبلغ'],
  RENEW_PRINC_ONLY: ['Begin anew, pay the interest out', 'تجديد المبلغ وصرف الفائدة'],
  RENEW_ALL: ['Begin anew with the interest', 'تجديد المبلغ مع الفائدة'],
};
/**
 * All keys but LBL_MAT must also be in the table of frequencies in products.ts, where LBL_QUAT,
 * for example, becomes "Q". LBL_MAT is missing there on purpose of its meaning: an unknown key
 * gives an empty frequency, and so does an order that names none.
 */
const often: Record<string, Pair> = {
  LBL_MAT: ['At the end', 'عند الاستحقاق'],
  LBL_DAIL: ['Every day', 'كل يوم'],
  LBL_WEEK: ['Every week', 'كل أسبوع'],
  LBL_MON: ['Every month', 'كل شهر'],
  LBL_QUAT: ['Every three months', 'كل ثلاثة أشهر'],
  LBL_HYEARLY: ['Every six months', 'كل ستة أشهر'],
  LBL_YEARLY: ['Every year', 'كل سنة'],
};
// Runs once, on import. The same names are also spread into the INVST texts at the end, so a new
// frequency needs its name only in the table above.
for (const [code, name] of Object.entries(often)) codeName(code, ...name);

/**
 * The codes come after the spread, so they win over any of the same name in accountLookup. Of the
 * four codes, the last is not used.
 */
export const accountsFor = ([widgetProductCode, widgetSubProductCode, widgetFunctionCode]: Codes) => ({
  ...accountLookup,
  widgetProductCode,
  widgetSubProductCode,
  widgetFunctionCode,
});

/** The same account gets all, unless two others are chosen. */
export const settlement = (codes: Codes, title: Pair, ...before: Item[]): Item =>
  section(
    'SETTLEMENT',
    title,
    ...before,
    panel(
      'FORM_CHECK_SAME_FUND',
      ['EDITABLE_LOOKUP', 'PPL_ACC_NUM', ['The money goes to', 'حساب المبلغ'], needed(accountsFor(codes))],
      ['EDITABLE_LOOKUP', 'INT_ACC_NUM', ['The interest goes to', 'حساب الفائدة'], needed(accountsFor(codes))],
    ),
  );

/** The line with the terms, and the box with which the user agrees to them. */
const terms = (box: string, text: Pair): Item => [
  'COMPOSITE',
  'TERMS_N_COND',
  undefined,
  { items: [['CHECKBOX_GROUP', box, undefined, { choices: { DISC: text } }]] },
];

/** The amount that reaches an account of another currency. */
const arrives: Item[] = [
  ['STATIC_AMOUNT', 'INPUT_CREDIT_AMOUNT', ['Reaches the account', 'يصل إلى الحساب'], inCurrency('INPUT_CREDIT_AMOUNT_CURR')],
  ['HIDDEN', 'INPUT_CREDIT_AMOUNT_CURR'],
];

/**
 * The currencies go out in two shapes, as rows under DETAIL and as a plain list under
 * DEPOSIT_DETAILS. Both come from depositCurrencies, which orderedDeposit checks too, so the form
 * offers no currency that the order would be refused for.
 */
const begin: Answer = () => ({
  success: 'true',
  BOOKING_DATE: daysFromNow(0),
  INPUT_DEBIT_COUNTRY: 'DE',
  COUNTRY_CODE: 'DE',
  DETAIL: depositCurrencies.map((SERVICE_CCY) => ({ SERVICE_CCY })),
  DEPOSIT_DETAILS: { SERVICE_CCY: depositCurrencies },
});

/** Approvers of a deposit read it if its money will come back in another currency. */
export const comesBackIn = ({ SETTLEMENT_CURRENCY: currency, SERVICE_CCY }: Fields): Pair | undefined =>
  currency && currency !== SERVICE_CCY ? [`It comes back in ${String(currency)}`, `يعود المبلغ بعملة ${String(currency)}`] : undefined;

/** Why the bank couldn't carry out this order: the maker is told at once. */
export const refuseOrder = ({ ledger, user, data }: Call): Words[] => {
  // The term is counted from BOOKING_DATE, so a day in the past would make it longer than it is
  // and could earn a higher rate. Only this check compares that day with today. The effect must
  // not, since an approval may come days after the order was made.
  const order = dateOrder(String(data.BOOKING_DATE)) >= dateOrder(daysFromNow(0)) ? orderedDeposit(ledger, user.gcif, data) : 'DEPOSIT';
  if (typeof order === 'string') return [refusals[order]];
  // Kept in the order's data for comesBackIn. A deposit in USD whose money returns to an account
  // in EUR gets EUR here, which differs from SERVICE_CCY, so approvers read that it comes back in
  // EUR. If the form named no account for the money, principalTo is the paying account.
  data.SETTLEMENT_CURRENCY = findPlace(ledger, user.gcif, order.deposit.principalTo)?.currency;
  Object.assign(data, asPutIn(order.taken, order.debit.currency, order.deposit.currency));
  // Compared in the currency of the paying account, because taken is in its units and not in those
  // of the deposit.
  return lacks(order.debit, order.taken) ? [refusals.FUNDS] : [];
};

// The deposit is made anew from the order's data. A rate that has risen since doesn't stop it: for
// 90 days in AED, a fixed deposit has 430 + 10 = 440, so orderedDeposit accepts a signed 4.40, and
// also 4.45 after the rise of 5. A last day that has passed by now is refused.
effects.set('BOOKING', (ledger, transaction) => {
  const order = orderedDeposit(ledger, transaction.gcif, transaction.data);
  // A string is a refusal code and is handed on before any money moves; only an Order reaches
  // putIn.
  return typeof order === 'string' ? order : putIn(ledger, transaction, order.debit, order.taken, order.deposit);
});

/**
 * Anything but FULL_AMOUNT, even a missing field, means a part, and then INPUT_DEBIT_AMOUNT
 * counts.
 */
const takesAll = ({ SELECT_AMT_RADIO }: Fields): boolean => SELECT_AMT_RADIO === 'FULL_AMOUNT';
// Carries out a redemption. Each return before takeOut is a refusal code, and up to there the
// ledger is only read.
effects.set('DPREDEM', (ledger, transaction) => {
  const { gcif, data } = transaction;
  const deposit = findDeposit(ledger, gcif, data.INPUT_DEBIT_ACC_NO);
  // Money on call needs notice.
  if (!deposit?.ends) return 'DEPOSIT_LESS';
  // The deposit's instructions may have changed since: the accounts that the approver has read count.
  const agreed = data.ADD_FLD1 === 'CHECK_SFA' ? deposit.principalTo : undefined;
  // An account named in the order wins over the agreed one. With CHECK_SFA and no names, both the
  // money and the interest go to principalTo, whatever the deposit's interestTo says.
  const [account, other] = [data.PPL_ACC_NUM, data.INT_ACC_NUM].map((named) => findPlace(ledger, gcif, named || agreed));
  if (!account || !other) return 'INVALID_DATA';
  // For the whole deposit the amount is worked out now and the one in the order is ignored, as
  // other withdrawals may have changed what is left. A part is read in the deposit's currency.
  const units = takesAll(data) ? leftOf(ledger, deposit) : unitsOf(String(data.INPUT_DEBIT_AMOUNT ?? ''), deposit.currency);
  return takeOut(ledger, transaction, deposit, units, account, other.number);
});

/** A second order for the whole deposit could only fail, and only its approver would learn that. */
const isEnding = ({ ledger, user, data: { INPUT_DEBIT_ACC_NO: number } }: Call): boolean =>
  ledger.transactions.some(
    ({ gcif, functionCode, status, data }) =>
      gcif === user.gcif && functionCode === 'DPREDEM' && awaitsApproval(status) && data.INPUT_DEBIT_ACC_NO === number && takesAll(data),
  );
/**
 * The search for an earlier order comes first, and its refusal ends the check at once. It concerns
 * only orders for everything: two orders for parts may wait side by side.
 */
const checkRedemption = (call: Call): Words[] => {
  if (takesAll(call.data) && isEnding(call)) return [refusals.DEPOSIT_ENDS];
  const complaints = checkWithdrawal('INPUT_DEBIT_ACC_NO')(call);
  // Read after checkWithdrawal has run, so that whatever it writes into these fields is copied
  // too. The new names given here are the keys that Object.assign sets.
  const { INPUT_DEBIT_AMOUNT: REDEEM_AMT_FULL, INPUT_DEBIT_CURRENCY: DEPOSIT_CCY } = call.data;
  // Approvers' forms read the amount and its currency under these names.
  Object.assign(call.data, { REDEEM_AMT_FULL, DEPOSIT_CCY });
  return complaints;
};

/** The amount that can be taken out, and the accounts that would get it. */
const beginRedemption: Answer = ({ ledger, user, params }) => {
  const deposit = findDeposit(ledger, user.gcif, params.INPUT_DEBIT_ACC_NO);
  if (!deposit) return { success: 'false', ERR_CODE: 'DEPOSIT_LESS', ERR_MESS: [refusals.DEPOSIT_LESS] };
  // Both are expected to be found: orderedDeposit stores only numbers of accounts that findPlace
  // returned. A deposit made in another way must keep to this, or placeLabel fails on undefined.
  const [principal, interest] = [deposit.principalTo, deposit.interestTo].map((to) => findPlace(ledger, user.gcif, to)!);
  // The row is spread first, so the fields after it replace any of the same name. MAX_REDEEM is
  // the balance, MAXIMUM_REDEEM_AMOUNT what leftOf still allows to be taken.
  return {
    success: 'true',
    ...depositRow(deposit, user),
    MAX_REDEEM: amountText(deposit.balance, deposit.currency),
    MAXIMUM_REDEEM_AMOUNT: amountText(leftOf(ledger, deposit), deposit.currency),
    PPL_ACC_NUM: placeLabel(principal),
    INT_ACC_NUM: placeLabel(interest),
    SETTLEMENT_CURRENCY: principal.currency,
  };
};

/** The details of a deposit that the user wants to end today. Sending them is an order to take all of it out. */
const detailsOf: Answer = ({ ledger, user, params }) => {
  const deposit = findDeposit(ledger, user.gcif, params.INPUT_REFERENCE_NO);
  // The same condition as in the DPREDEM effect: without a last day the deposit can't be ended
  // today, so its details aren't offered.
  if (!deposit?.ends) return { success: 'false', ERR_CODE: 'DEPOSIT_LESS', ERR_MESS: [refusals.DEPOSIT_LESS] };
  const { name, number, currency, principalTo, interestTo } = deposit;
  const { DEPOSIT_AMOUNT, INTEREST_RATE, INTEREST_EARNED, START_DATE, MATURITY_DATE } = depositRow(deposit, user);
  const left = amountText(leftOf(ledger, deposit), currency);
  // Many values appear twice because two forms read them: the booking form shows SERVICE_CATEGORY
  // and SERVICE_CCY, while the redemption, as which it is sent, uses DEPOSIT_NAME, DEPOSIT_CCY and
  // REDEEM_AMT_FULL. The deposit stands as the paying account. FULL_AMOUNT makes takesAll true
  // once this is sent back.
  return {
    success: 'true',
    DETAIL: {
      SERVICE_CATEGORY: name,
      SERVICE_CCY: currency,
      INPUT_DEBIT_ORG_ACC_NO: number,
      INPUT_DEBIT_AMOUNT: left,
      INPUT_DEBIT_CURRENCY: currency,
      RATE: INTEREST_RATE,
      BOOKING_DATE: START_DATE,
      MATURITY_DATE,
      AUTO_RENEW: deposit.atEnd,
      PPL_ACC_NUM: placeLabel(findPlace(ledger, user.gcif, principalTo)!),
      INT_ACC_NUM: placeLabel(findPlace(ledger, user.gcif, interestTo)!),
      DEPOSIT_NAME: name,
      INPUT_DEBIT_ACC_NO: number,
      DEPOSIT_CCY: currency,
      INTEREST_EARNED,
      MAX_REDEEM: DEPOSIT_AMOUNT,
      REDEEM_AMT_FULL: left,
      SELECT_AMT_RADIO: 'FULL_AMOUNT',
      ...arrivingFrom(ledger, deposit, unitsOf(left, currency), principalTo),
    },
  };
};

/**
 * The key is the product's name, not its code. That works because productNamed accepts the code
 * and the name in either language.
 */
const lookup = {
  widgetId: 'WGT_DEPOSIT_PRODUCTS',
  widgetProductCode: codes[0],
  widgetSubProductCode: codes[1],
  widgetFunctionCode: codes[2],
  dsKeyColumnId: 'SERVICE_CATEGORY',
  columnType: 'string',
};

/**
 * Joins the parts by their codes and ids. CONTAINER_TE_REDEEM shows the booking form, so sentBy
 * must name FORM_DEPOSIT_REDEEM for it.
 */
export const timeDeposits: Share[] = [
  list({
    widget: 'WGT_DEPOSIT_PRODUCTS',
    title: ['Deposits on offer', 'الودائع المتاحة'],
    codes: ['INVST', 'INVSTDB', 'BOOKING'],
    columns: [
      ['SERVICE_CATEGORY', ['Deposit', 'الوديعة']],
      ['RATE', ['Percent a year', 'بالمئة سنوياً'], 'float'],
    ],
    // CURRENCY must be taken out before SERVICE_CCY, whose default it is. The amount is converted
    // first, as limits are compared in the deposit's currency. 30,000 EUR for 60 days lists the
    // fixed deposit at 2.10 and the short one at 2.15; for 100 days only the fixed one, at 2.20.
    // Without a TENOR the days are NaN, and no product fits.
    rows: ({ params: { CURRENCY, SERVICE_CCY = CURRENCY, AMOUNT = '', TENOR } }) =>
      offered(SERVICE_CCY, received(unitsOf(AMOUNT, CURRENCY), CURRENCY, SERVICE_CCY), Number(TENOR)),
  }),
  form({
    id: 'FORM_INVEST_DEPOSIT_BOOK',
    title: ['Time deposit', 'وديعة لأجل'],
    about: {
      to: 'SERVICE_CATEGORY',
      on: 'BOOKING_DATE',
      purpose: 'REMARKS',
      also: [
        'SERVICE_CCY',
        'EXCHNG_RATE_DTLS',
        'RATE',
        'MATURITY_DATE',
        'AUTO_RENEW',
        'INTEREST_FREQ',
        'CHECK_SAME_FUND_ACC',
        'PPL_ACC_NUM',
        'INT_ACC_NUM',
      ],
      note: comesBackIn,
    },
    items: [
      section(
        'DEPOSIT_FROM',
        ['From', 'من'],
        ['EDITABLE_LOOKUP', 'INPUT_DEBIT_ORG_ACC_NO', ['Account', 'الحساب'], needed(accountsFor(codes))],
        ['STATIC_AMOUNT', 'AVAIL_BALANCE', ['Available', 'المتاح'], inCurrency('INPUT_DEBIT_CURRENCY')],
        ['AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Amount', 'المبلغ'], needed(inCurrency('INPUT_DEBIT_CURRENCY'))],
        ['COMBO', 'SERVICE_CCY', ['Currency of the deposit', 'عملة الوديعة'], needed({ includeSelectInd: 'Y' })],
        panel('EXCHNG_RATE_PANEL', ['STATIC', 'EXCHNG_RATE_DTLS', ['Exchange rate', 'سعر الصرف']]),
        ...arrives,
        ...['INPUT_DEBIT_ACC_NO', 'INPUT_DEBIT_CURRENCY', 'INPUT_DEBIT_COUNTRY'].map((id): Item => ['HIDDEN', id]),
      ),
      section(
        'DEPOSIT_TERM',
        ['How long', 'المدة'],
        ['STATIC_DATE', 'BOOKING_DATE', ['From', 'ابتداءً من']],
        ['RADIO_GROUP', 'TIDE_RADIO', undefined, { startsRow: true, choices: { TENOR_RADIO: ['For a time', 'لمدة'] } }],
        ['SPINNER', 'YEARS', ['Years', 'سنوات'], { minValue: 0, maxValue: 5 }],
        ['SPINNER', 'MONTHS', ['Months', 'أشهر'], { minValue: 0, maxValue: 60 }],
        ['SPINNER', 'DAYS', ['Days', 'أيام'], { minValue: 0, maxValue: 1830 }],
        ['RADIO_GROUP', 'MATURITY', undefined, { startsRow: true, choices: { MATURITY_DATE: ['Until a day', 'حتى تاريخ'] } }],
        ['DATE', 'MATURITY_DATE', ['Last day', 'آخر يوم'], needed()],
        ['HIDDEN', 'TENOR'],
      ),
      section(
        'DEPOSIT_PRODUCT',
        ['Deposit', 'الوديعة'],
        ['EDITABLE_LOOKUP', 'SERVICE_CATEGORY', ['Deposit', 'الوديعة'], needed(lookup)],
        ['STATIC', 'RATE', ['Interest in percent a year', 'الفائدة السنوية بالمئة']],
        ['STATIC_AMOUNT', 'BAL_TO_DATE', ['With its interest so far', 'مع الفائدة حتى الآن'], inCurrency('SERVICE_CCY')],
        ['STATIC_AMOUNT', 'MATURITY_AMOUNT', ['On the last day it would be', 'المبلغ في آخر يوم'], inCurrency('SERVICE_CCY')],
        ['COMBO', 'AUTO_RENEW', ['On the last day', 'في آخر يوم'], needed({ choices: atEnd, includeSelectInd: 'Y' })],
        ['COMBO', 'INTEREST_FREQ', ['Interest is paid', 'صرف الفائدة'], { ...hidden, includeSelectInd: 'Y' }],
      ),
      settlement(
        codes,
        ['Afterwards', 'بعد ذلك'],
        [
          'CHECKBOX_GROUP',
          'CHECK_SAME_FUND_ACC',
          undefined,
          { choices: { CHECK_SFA: ['All goes back to the same account', 'يعود كل شيء إلى الحساب نفسه'] } },
        ],
      ),
      ['TEXTAREA', 'REMARKS', ['Remark', 'ملاحظة'], { maxLength: 120 }],
      terms('TI_DISC', [
        'Whoever takes the money out earlier gets the interest so far.',
        'عند الاسترداد المبكر تُصرف الفائدة المكتسبة حتى حينه.',
      ]),
    ],
  }),
  container({ id: 'CONTAINER_DEPOSIT_BOOKING', form: 'FORM_INVEST_DEPOSIT_BOOK', codes, buttons: { SUBMIT: goOn, CLEAR: clear } }),
  form({
    id: 'FORM_DEPOSIT_REDEEM',
    title: ['Money from a deposit', 'استرداد من وديعة'],
    about: {
      to: 'PPL_ACC_NUM',
      account: [],
      from: 'DEPOSIT_NAME',
      amount: 'REDEEM_AMT_FULL',
      also: ['INPUT_DEBIT_ACC_NO', 'MAX_REDEEM', 'MATURITY_DATE', 'INTEREST_EARNED', 'INT_ACC_NUM'],
      note: beforeItsEnd,
    },
    items: [
      section(
        'REDEEM_FROM',
        ['Deposit', 'الوديعة'],
        ['STATIC', 'DEPOSIT_NAME', ['Deposit', 'الوديعة']],
        ['STATIC', 'INPUT_DEBIT_ACC_NO', ['Number', 'الرقم']],
        ['STATIC_AMOUNT', 'MAX_REDEEM', ['In it', 'الرصيد'], inCurrency('DEPOSIT_CCY')],
        ['STATIC_AMOUNT', 'INTEREST_EARNED', ['Interest so far', 'الفائدة حتى الآن'], inCurrency('DEPOSIT_CCY')],
        ['STATIC_DATE', 'MATURITY_DATE', ['Until', 'حتى']],
        ['HIDDEN', 'DEPOSIT_CCY'],
      ),
      section(
        'REDEEM_AMOUNT',
        ['Amount', 'المبلغ'],
        ['RADIO_GROUP', 'SELECT_AMT_RADIO', undefined, { choices: { FULL_AMOUNT: ['All of it', 'كامل المبلغ'] } }],
        ['RADIO_GROUP', 'SELECT_AMT_PARTIAL', undefined, { choices: { PARTIAL_AMOUNT: ['A part of it', 'جزء منه'] } }],
        ['AMOUNT', 'REDEEM_AMT_FULL', ['Amount', 'المبلغ'], needed(inCurrency('DEPOSIT_CCY'))],
        ...arrives,
      ),
      settlement(
        redemption,
        ['Where it goes', 'وجهة المبلغ'],
        [
          'CHECKBOX_GROUP',
          'SAME_AS_ACCOUNT',
          undefined,
          { choices: { CHECK_SFA: ['Both to the account agreed for the money', 'كلاهما إلى الحساب المتفق عليه للمبلغ'] } },
        ],
        ['HIDDEN', 'ADD_FLD1'],
      ),
      terms('DEP_CHECK', ['What is taken out earns nothing more.', 'المبلغ المسترد لا يكسب فائدة بعد ذلك.']),
    ],
  }),
  container({
    id: 'CONTAINER_TE_REDEEM',
    form: 'FORM_INVEST_DEPOSIT_BOOK',
    bundle: 'CONTAINER_TE_REDEEM',
    codes: redemption,
    buttons: { SUBMIT: { label: ['End it today', 'إنهاؤها اليوم'], action: 'SAVE_TXN', sign: true } },
  }),
  container({ id: 'CONTAINER_DEPOSIT_REDEEM', form: 'FORM_DEPOSIT_REDEEM', codes: redemption, buttons: { SUBMIT: goOn, CLEAR: clear } }),
  rowMenu('WGT_LIQPOS_SEC', { CONTEXT_DEPOSIT_BOOKING: { label: ['Book a deposit', 'ربط وديعة'], needs: 'SAVE_TXN' } }),
  {
    sentBy: { CONTAINER_TE_REDEEM: () => 'FORM_DEPOSIT_REDEEM' },
    replies: { 'INIT_ACTION INVSTDB': begin, 'GET_DETAIL INVSTDB': detailsOf, 'INIT_ACTION INVSTRED': beginRedemption },
    checks: { BOOKING: refuseOrder, DPREDEM: checkRedemption },
    texts: {
      CASH: {
        RATE_APPLIED: ['Rate', 'السعر'],
        CALC_AMT: ['Amount', 'المبلغ'],
        ERR_TI_DISC: ['Please confirm that you have read this.', 'يرجى تأكيد قراءة هذا.'],
        'Please fill the above fields before selecting deposit': [
          'Choose the account, the amount and the term first.',
          'اختر الحساب والمبلغ والمدة أولاً.',
        ],
      },
      INVST: {
        ...often,
        LBL_MATURITY_MSG: ['Choose the deposit first.', 'اختر الوديعة أولاً.'],
        LBL_DEBIT_MSG: ['Choose the account that pays first.', 'اختر الحساب الدافع أولاً.'],
        LBL_REDEM_MAND: ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'],
        LBL_REDM_AMT: ['This is more than is in the deposit.', 'المبلغ أكبر من رصيد الوديعة.'],
      },
    },
  },
];
