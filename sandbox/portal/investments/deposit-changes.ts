/*
 * Carries a change to a deposit from its form to its effect: new instructions, a withdrawal, a
 * call or a top-up. begin and beginAgain fill the form with the deposit's present facts. When it
 * is sent, askMaker may put a question and the checks may refuse it. approve may offer a later day
 * before it moves the transaction, and the effects registered here then act on the deposit on the
 * day they work out. The function code ties the steps together, as it selects the day field, the
 * warning, the check and the effect.
 */
import { awaitsApproval, waitsFor } from '../approvals';
import { lacks } from '../booking';
import { choicesOf, container, form, inCurrency, needed, type Codes, type Item } from '../build';
import type { Account } from '../data/accounts';
import { dateOrder, dayInWords, daysFromNow, timeText } from '../dates';
import { effects, type Effect } from '../effects';
import type { Ledger } from '../ledger';
import { amountText, unitsOf } from '../money';
import { refusals, refuse, type RefusalCode } from '../refusals';
import type { About, Answer, Call, Share } from '../share';
import { digitallySigned, unsignedText } from '../signature';
import { findTransaction, moveTransaction, type Fields, type Transaction } from '../transactions';
import { words, type Pair, type Words } from '../words';
import { beforeItsEnd } from './before-its-end';
import {
  asPutIn,
  checkWithdrawal,
  findDeposit,
  insuranceOf,
  leftOf,
  onDay,
  putIn,
  settleInterest,
  takeOut,
  type AtEnd,
  type Deposit,
} from './deposits';
import { findPlace, isElsewhere, placeLabel } from './places';
import { accountsFor, atEnd } from './time-deposits';
import { daysAfter, nextDay, percent } from './terms';

/**
 * JavaScript lists whole-number keys in ascending order, so this object yields 0 before 2 however
 * it is written. noticeKeys spells out the order 2, 0 for the form.
 */
const notices: Record<string, Words> = { 2: words('Two days', 'يومان'), 0: words('At once', 'فوراً') };

/** Which field holds the day of the change, by function code. */
const days: Record<string, string> = { DECALL: 'CALL_DATE', WHDRWL: 'WITHDRAW_DATE', CDTPUP: 'TOPUP_DATE' };

const detailsOf = (ledger: Ledger, deposit: Deposit, functionCode: string): Fields => {
  const { gcif, number, name, currency, balance, rate, ends, principalTo, interestTo } = deposit;
  // Both places must be found, because the currency of the first is read below without a check.
  const [principal, interest] = [principalTo, interestTo].map((to) => findPlace(ledger, gcif, to)!);
  // WHDRWL gets a WITHDRAW_DATE of today, while AMSTIR has no entry in `days` and the spread adds
  // nothing. CHANGES_READ travels with the form and comes back with the order, where refusedTerms
  // compares it with the deposit's count.
  return {
    DEPOSIT_NAME: name,
    BOOKING_REFERENCE_NO: number,
    PRINCIPAL_AMOUNT: amountText(balance, currency),
    CCY_CODE: currency,
    RATE: percent(rate),
    DEPOSIT_TYPE: ends ? '0' : '8',
    MATURITY_DATE: ends,
    AUTO_RENEW: deposit.atEnd,
    PPL_ACC_NUM: placeLabel(principal),
    INT_ACC_NUM: placeLabel(interest),
    SETTLEMENT_CURRENCY: principal.currency,
    // Always today: if the bank then offers a later day and the user agrees, that one replaces it.
    ...(days[functionCode] && { [days[functionCode]]: daysFromNow(0) }),
    INSURANCE_AMOUNT: insuranceOf(deposit),
    TENOR_UNIT: 'D',
    PU_CODE: '001',
    LE_CODE: 'CRVX',
    CHANGES_READ: String(deposit.changes),
  };
};
const noticeKeys = ['2', '0'];
/**
 * The two lists run in parallel: the text at one position belongs to the key at the same position.
 */
const withNotices = { NOTICEPEROIDKEYLIST: noticeKeys, NOTICEPEROIDVALUELIST: noticeKeys.map((key) => notices[key]) };

/**
 * Later spreads win, so `more` can replace the present facts with a user's earlier values. The
 * notices go just to deposits without an end, and a deposit that isn't found becomes a refusal.
 */
const begun = (call: Call, deposit: Deposit | undefined, functionCode: string, more: Fields = {}): object =>
  deposit
    ? {
        success: 'true',
        REPLY_TYPE: 'SUCCESS',
        INVST_DETAILS: { ...detailsOf(call.ledger, deposit, functionCode), ...(!deposit.ends && withNotices), ...more },
      }
    : refuse('DEPOSIT_LESS');
/**
 * Two codes for the same change, one for each kind of deposit. What holds for one must hold for
 * the other, so the code below goes through this list.
 */
const amending = ['AMSTIR', 'AMCDSI'];
/**
 * True while instructions for this deposit await approval or have a `due` value. Both amending
 * codes count, so instructions under one block those under the other.
 */
const isAmended = ({ transactions }: Ledger, company: string, number: unknown): boolean =>
  transactions.some(
    ({ gcif, functionCode, status, due, data }) =>
      gcif === company &&
      amending.includes(functionCode) &&
      data.BOOKING_REFERENCE_NO === number &&
      (awaitsApproval(status) || Boolean(due)),
  );
/** New instructions hold all values, also those that stay the same: later ones would undo earlier ones. */
function refusedTerms(ledger: Ledger, gcif: string, { BOOKING_REFERENCE_NO: number, CHANGES_READ }: Fields): RefusalCode | undefined {
  // Suppose a form was opened at count 3. If other instructions took effect meanwhile, the count
  // is 4, '3' differs from '4' and the answer is DEPOSIT_CHANGED. A deposit that isn't found gives
  // the same answer.
  if (isAmended(ledger, gcif, number)) return 'DEPOSIT_WAITS';
  return CHANGES_READ === String(findDeposit(ledger, gcif, number)?.changes) ? undefined : 'DEPOSIT_CHANGED';
}

/** Refuses at the beginning, so that nobody fills in a form that can't be sent. */
const begin: Answer = (call) => {
  const {
    ledger,
    user: { gcif },
    params: { INPUT_FUNCTION_CODE: code, BOOKING_REFERENCE_NO: number },
  } = call;
  // New instructions begin under one code for all deposits.
  if (code === 'AMCDSI') return refuse('UNKNOWN_ACTION');
  // Waiting instructions block new instructions, but not the forms for taking out or adding money.
  // Those are measured against the money left when they are sent or take effect.
  return code === 'AMSTIR' && isAmended(ledger, gcif, number)
    ? refuse('DEPOSIT_WAITS')
    : begun(call, findDeposit(ledger, gcif, number), code);
};
/** The user's earlier values. The bank's facts about the deposit are the present ones, and a day that has passed becomes today. */
const beginAgain: Answer = (call) => {
  const found = findTransaction(call.ledger, call.user, call.params.INPUT_REFERENCE_NO);
  if (!found) return refuse('UNKNOWN_TXN');
  const { data, reference, version, functionCode } = found;
  // The CHANGES_READ saved with the order is tested, not a fresh one, so instructions written for
  // an older state are refused before the form opens.
  const refused = amending.includes(functionCode) && refusedTerms(call.ledger, call.user.gcif, data);
  if (refused) return refuse(refused);
  // A name that counts as outdated is left out, and the present value from detailsOf shows
  // through. BUSINESS_DATE has none there, so it stays absent, which firstDayOf reads as today.
  // The negated comparison also drops a day whose order is NaN.
  const isOutdated = (name: string): boolean =>
    ['PRINCIPAL_AMOUNT', 'RATE'].includes(name) || (dayFields.includes(name) && !(dateOrder(String(data[name])) > Date.now()));
  // An undefined value would overwrite the present fact when it is spread, so those are left out
  // as well.
  const before = Object.entries(data).filter(([name, value]) => value !== undefined && !isOutdated(name));
  // The notice fields follow the earlier values and so replace them: a notice of '2' gives
  // EDIT_CALLNOTICE_PERIOD 'N', one of '0' gives 'Y', and CALLNOTICE_PERIOD itself is cleared.
  return begun(call, findDeposit(call.ledger, call.user.gcif, data.BOOKING_REFERENCE_NO), functionCode, {
    ...Object.fromEntries(before),
    // Says which of the two notices it was.
    ...(data.CALLNOTICE_PERIOD !== undefined && {
      CALLNOTICE_PERIOD: undefined,
      EDIT_CALLNOTICE_PERIOD: data.CALLNOTICE_PERIOD === noticeKeys[0] ? 'N' : 'Y',
    }),
    INPUT_REFERENCE_NO: reference,
    INPUT_VER_NO: String(version),
  });
};

// ---- what the bank asks before it takes something

const ofInstructions = 'BUSINESS_DATE';
const dayFields = [...Object.values(days), ofInstructions];
/**
 * DECALL gives CALL_DATE; the amending codes have no entry in `days` and give BUSINESS_DATE.
 */
const dayOf = (functionCode: string): string => days[functionCode] ?? ofInstructions;
/**
 * A question to be answered with yes or no. DATA holds what the window needs for a yes, such as
 * the day that is offered.
 */
const warn = (ERR_CODE: string, ERR_MESS: Words, DATA = {}) => ({ ERR_CODE, MSG_TYPE: 'WARN', WINDOW_TYPE: 'YES_NO', ERR_MESS, DATA });
/** Each window has its own code for this, and its own name for the day that is offered. */
const tooLateFor: Record<string, [code: string, day: string]> = {
  DECALL: ['ERR_CUTOFF_VALIDATION_ERROR_DECALL', 'NEXT_BSNS_DATE'],
  WHDRWL: ['WARN_CUTOFF_VALIDATION', 'NEXT_BUSINESS_DATE'],
  CDTPUP: ['WARN_CUTOFF_EARLIER_DAY', 'NEXT_BUSINESS_DATE'],
  AMSTIR: ['BSNS_DATE_CHANGED', 'NEW_BUSINESS_DATE'],
  AMCDSI: ['BSNS_DATE_CHANGED', 'NEW_BUSINESS_DATE'],
};
/**
 * Returns the question about a later day, or undefined if the day can stand. The function code
 * must have an entry in tooLateFor, which is taken apart without a check.
 */
function tooLate(functionCode: string, day: unknown): object | undefined {
  // A missing day counts as today. The day stands just when its order lies after the present
  // moment.
  if (dateOrder(String(day || daysFromNow(0))) > Date.now()) return undefined;
  const next = nextDay();
  const [code, name] = tooLateFor[functionCode];
  const { english, arabic } = dayInWords(next);
  // For WHDRWL this is WARN_CUTOFF_VALIDATION with the offered day under NEXT_BUSINESS_DATE;
  // DECALL would carry it under NEXT_BSNS_DATE.
  return warn(code, words(`It is too late for today. Do it on ${english}?`, `فات موعد اليوم. هل يُنفذ في ${arabic}؟`), { [name]: next });
}
function warningFor({ params }: Call): object | undefined {
  const { INPUT_FUNCTION_CODE: functionCode } = params;
  // The amending codes have no day field in `days`, so `day` is undefined for them and the maker
  // isn't asked about lateness.
  const day = params[days[functionCode]];
  // Lateness comes before the notice. Once the maker sends the later day, tooLate returns
  // undefined and the question about the notice gets its turn.
  if (params.CCY_CODE === 'JPY' && day && tooLate(functionCode, day)) return tooLate(functionCode, day);
  // WARN_PASS 'Y' marks the question as answered; without that test the same order would be asked
  // about again at each sending.
  if (functionCode === 'DECALL' && params.CALLNOTICE_PERIOD === '0' && params.WARN_PASS !== 'Y') {
    return warn(
      'WARN_CALL_NOTICEPEROID_NOT_SERVED',
      words('Without notice the bank may charge for it. Go on?', 'قد يفرض البنك رسوماً عند عدم الإشعار المسبق. هل تريد المتابعة؟'),
    );
  }
  return undefined;
}

/**
 * One question goes out at a time, and success is 'false' because nothing has been saved yet.
 */
const asking = (question: object): object => ({ success: 'false', REPLY_TYPE: 'WARN', MESSAGES: [question] });
/** If there is nothing to ask, the general answer saves the transaction. */
const askMaker: Answer = (call) => {
  const warning = warningFor(call);
  return warning && asking(warning);
};

/** What is said of an order that the bank has taken. */
const taken = ({ reference, version, functionCode }: Transaction): Fields => ({
  TRANSACTION_REF_NO: reference,
  INPUT_VER_NO: String(version),
  INPUT_FUNCTION_CODE: functionCode,
  PROCESS_DATE_TIME: timeText(new Date()),
  SETUP_REQUIRED: false,
  SIMULATION_SUCCESS_FLAG: false,
});

// ---- what it asks those who approve

/** Deposits in dollars change from the next day on. */
const asksApprover = ({ functionCode, data }: Transaction): object | undefined =>
  data.CCY_CODE === 'USD' ? tooLate(functionCode, data[dayOf(functionCode)]) : undefined;

/** The approver accepts the later day, and approves the change for it. Nothing else can change. */
const approve: Answer = (call) => {
  const { params, ledger, user } = call;
  const found = findTransaction(ledger, user, params.INPUT_REFERENCE_NO);
  // An unknown order, one that doesn't wait for this user and one whose version has moved on get
  // the same refusal.
  if (!found || !waitsFor(user, found) || String(found.version) !== params.INPUT_VER_NO) return refuse('ERR_CONCR_ACCESS');
  const before = found.data;
  // The new day goes into a copy. Until the questions and the signature are settled, the stored
  // order keeps its own data.
  const data = { ...before, [dayOf(found.functionCode)]: params.BUSINESS_DATE };
  // The day just accepted is tested again, so a day that is too late by now leads to a new
  // question.
  const question = asksApprover({ ...found, data });
  if (question) return asking(question);
  const text = unsignedText(call, found);
  // While a signature is missing, the text to sign goes back and the order stays as it was.
  if (text) return { success: 'true', DSA_DATA_STRING: text };
  // moveTransaction gets just the reference and version, so the accepted day must be in the order
  // before the call for the effect to read it.
  Object.assign(found, { data, about: undefined });
  const moved = moveTransaction(ledger, user, 'AUTH_TXN', { TXN_REF_NUM: found.reference, INPUT_VER_NO: params.INPUT_VER_NO });
  // A text is a refusal code; otherwise it is the moved transaction.
  if (typeof moved !== 'string') {
    const { functionCode: FUN_CODE, reference: TRANS_REF, status } = moved;
    // Status IO answers LAST_AUTH 'N', any other status 'Y'.
    return { success: 'true', AUTH_RESPONSE: [{ STATUS: 'success', FUN_CODE, TRANS_REF }], LAST_AUTH: status === 'IO' ? 'N' : 'Y' };
  }
  // The move was refused, so the order gets back the day it had before.
  found.data = before;
  return refuse(moved);
};

/** Instructions that will send money to other banks are signed when they are approved. */
const toOtherBanks = (ledger: Ledger, { gcif, data }: Transaction): Words | undefined => {
  // One place elsewhere is enough to need a signature, and the text then names both. If neither is
  // elsewhere, undefined means there is nothing to sign.
  const places = [data.PPL_ACC_NUM, data.INT_ACC_NUM].map((named) => findPlace(ledger, gcif, named));
  if (!places.some((place) => place && isElsewhere(place))) return undefined;
  const [principal, interest] = places.map((place) => placeLabel(place!));
  return words(
    `Deposit ${String(data.BOOKING_REFERENCE_NO)}: the money goes to ${principal.english}, its interest to ${interest.english}.`,
    `الوديعة ${String(data.BOOKING_REFERENCE_NO)}: المبلغ إلى ${principal.arabic}، والفائدة إلى ${interest.arabic}.`,
  );
};
for (const code of ['AMSTIR', 'AMCDSI']) digitallySigned.set(code, toOtherBanks);

// ---- what an approval does

const about = (ledger: Ledger, gcif: string, data: Fields): [Deposit | undefined, Account | undefined, Account | undefined] => [
  findDeposit(ledger, gcif, data.BOOKING_REFERENCE_NO),
  findPlace(ledger, gcif, data.PPL_ACC_NUM),
  findPlace(ledger, gcif, data.INT_ACC_NUM),
];
/**
 * The currency settles how the text becomes units: taking out counts in the deposit's currency,
 * adding in that of the account the money comes from.
 */
const amountIn = (data: Fields, currency: string): number => unitsOf(String(data.INPUT_DEBIT_AMOUNT ?? ''), currency);

/**
 * onDay gets a function for the day and one for the deed. A call with notice '2' leaves at
 * daysAfter(CALL_DATE, 2), and a missing notice counts as 0. A withdrawal has no CALL_DATE and
 * uses WITHDRAW_DATE as it stands.
 */
const takeOutOnDay = onDay(
  ({ CALL_DATE, CALLNOTICE_PERIOD, WITHDRAW_DATE }) =>
    CALL_DATE ? daysAfter(String(CALL_DATE), Number(CALLNOTICE_PERIOD ?? 0)) : String(WITHDRAW_DATE),
  (ledger, transaction) => {
    // Deposit and account are looked up when the deed is done, not when it was ordered. The
    // interest follows the deposit's own instructions rather than a field of the order.
    const { gcif, data } = transaction;
    const [deposit, account] = about(ledger, gcif, data);
    return deposit && account
      ? takeOut(ledger, transaction, deposit, amountIn(data, deposit.currency), account, deposit.interestTo)
      : 'DEPOSIT_LESS';
  },
);
/** Money that is promised to other orders can't leave a second time: that is refused now, not on the day. */
const withdraw: Effect = (ledger, transaction) => {
  const { gcif, data } = transaction;
  const deposit = findDeposit(ledger, gcif, data.BOOKING_REFERENCE_NO);
  // An amount equal to what is left passes, so a deposit can be emptied. Just the passing orders
  // reach takeOutOnDay.
  return deposit && amountIn(data, deposit.currency) <= leftOf(ledger, deposit) ? takeOutOnDay(ledger, transaction) : 'DEPOSIT_LESS';
};
effects.set('WHDRWL', withdraw);
effects.set('DECALL', withdraw);
effects.set(
  'CDTPUP',
  onDay(
    ({ TOPUP_DATE }) => String(TOPUP_DATE),
    (ledger, transaction) => {
      const { gcif, data } = transaction;
      const [deposit] = about(ledger, gcif, data);
      const debit = findPlace(ledger, gcif, data.INPUT_DEBIT_ACC_NO);
      if (!deposit || !debit) return 'DEPOSIT';
      // The amount is in the currency of the paying account, which may differ from that of the
      // deposit.
      const units = amountIn(data, debit.currency);
      // Written as a negation so that NaN is refused together with zero and negative amounts.
      if (!(units > 0)) return 'INVALID_DATA';
      // Settled before putIn, so the interest sees the balance without the new money.
      settleInterest(ledger, deposit);
      return putIn(ledger, transaction, debit, units, deposit);
    },
  ),
);
const refuseTopUp = ({ ledger, user, data }: Call): Words[] => {
  const [deposit] = about(ledger, user.gcif, data);
  const debit = findPlace(ledger, user.gcif, data.INPUT_DEBIT_ACC_NO);
  // Without a paying account there is no currency to count in; the 0 leads to INVALID_DATA on the
  // next line.
  const units = debit ? amountIn(data, debit.currency) : 0;
  if (!deposit || !debit || !(units > 0)) return [refusals.INVALID_DATA];
  // The check also completes the order: the fields from asPutIn are written into its data, even if
  // the funds then turn out to be lacking.
  Object.assign(data, asPutIn(units, debit.currency, deposit.currency));
  return lacks(debit, units) ? [refusals.FUNDS] : [];
};
/**
 * Instructions without a day begin today.
 */
const firstDayOf = ({ BUSINESS_DATE }: Fields): string => String(BUSINESS_DATE || daysFromNow(0));
/**
 * If the deposit or one of the two places is gone by then, nothing is changed at all.
 */
const amendOnDay = onDay(firstDayOf, (ledger, { gcif, data }) => {
  const [deposit, principal, interest] = about(ledger, gcif, data);
  if (!deposit || !principal || !interest) return 'DEPOSIT_LESS';
  // Raising the count makes forms and orders that read the former state fail in refusedTerms. The
  // places are kept by number, not by the label in the form, and an order without AUTO_RENEW
  // leaves atEnd as it is.
  Object.assign(deposit, {
    changes: deposit.changes + 1,
    principalTo: principal.number,
    interestTo: interest.number,
    atEnd: (data.AUTO_RENEW || deposit.atEnd) as AtEnd,
  });
  return undefined;
});
/** Refused if the deposit ends before the change begins: its money would be paid out, though the approver has read that it begins anew. */
const amendTerms: Effect = (ledger, transaction) => {
  const { gcif, data } = transaction;
  const deposit = findDeposit(ledger, gcif, data.BOOKING_REFERENCE_NO);
  // A deposit that ends on the very day the change begins still passes. The negation also lets
  // through a comparison with NaN, which is false.
  return deposit && !(dateOrder(deposit.ends) < dateOrder(firstDayOf(data))) ? amendOnDay(ledger, transaction) : 'DEPOSIT_OVER';
};
for (const code of amending) effects.set(code, amendTerms);
const refuseTerms = ({ ledger, user, data }: Call): Words[] => {
  // The currency is taken from the chosen account, so the order holds that and not what the form
  // sent.
  data.SETTLEMENT_CURRENCY = findPlace(ledger, user.gcif, data.PPL_ACC_NUM)?.currency;
  // Repeats the test made when an order is reopened, because other instructions may have arrived
  // while the form was open.
  const refused = refusedTerms(ledger, user.gcif, data);
  return refused ? [refusals[refused]] : [];
};

// ---- the windows themselves stand in the app: the bank knows what their fields are called

const facts: Item[] = [
  ['STATIC', 'DEPOSIT_NAME', ['Deposit', 'الوديعة']],
  ['STATIC', 'BOOKING_REFERENCE_NO', ['Number', 'الرقم']],
  ['STATIC_AMOUNT', 'PRINCIPAL_AMOUNT', ['In it', 'الرصيد'], inCurrency('CCY_CODE')],
  ['STATIC', 'RATE', ['Interest in percent a year', 'الفائدة السنوية بالمئة']],
];
/**
 * accountsFor gets the codes of the window, so each window asks for the accounts of its own
 * function.
 */
const to = (codes: Codes): Item => ['EDITABLE_LOOKUP', 'PPL_ACC_NUM', ['The money goes to', 'حساب المبلغ'], needed(accountsFor(codes))];
const amount = (currency: string): Item => ['AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Amount', 'المبلغ'], needed(inCurrency(currency))];
const day = (id: string): Item => ['STATIC_DATE', id, ['On', 'في']];

/**
 * Makes one form and a container for each set of codes. SUBMIT and UPDATE send the two actions
 * that askMaker answers. `about` is spread last, so a caller's `on` or `also` replaces the general
 * one.
 */
function window(id: string, title: Pair, [first, ...others]: Codes[], items: Item[], about: About = {}): Share[] {
  const buttons = {
    SUBMIT: { label: ['Submit', 'إرسال'], action: 'SAVE_TXN' },
    UPDATE: { label: ['Send again', 'إعادة الإرسال'], action: 'UPDATE_TXN' },
  } as const;
  // The first container shares the form's id, and further ones add their function code:
  // AmendSSIFormPanelId_AMCDSI shows the same form for deposits on call.
  return [
    form({
      id,
      title,
      bundle: 'INVST',
      about: { to: 'DEPOSIT_NAME', account: 'BOOKING_REFERENCE_NO', on: ['CALL_DATE', 'WITHDRAW_DATE', 'TOPUP_DATE'], also: [], ...about },
      items: [...facts, ...items],
    }),
    container({ id, form: id, codes: first, buttons, bundle: id }),
    ...others.map((codes) => container({ id: `${id}_${codes[2]}`, form: id, codes, buttons, bundle: id })),
  ];
}
/** The present instructions, for the approver of new ones. */
function instructionsBefore(ledger: Ledger, data: Fields): Fields | undefined {
  const deposit = ledger.deposits.find(({ number }) => number === data.BOOKING_REFERENCE_NO);
  if (!deposit) return undefined;
  /** The form may name the same account in another language. */
  const before = (field: string, number: string) => {
    // Both names are resolved and compared as the same object. If they match, the form's own text
    // is returned, so a label in another language doesn't look like a change.
    const place = findPlace(ledger, deposit.gcif, number)!;
    return place === findPlace(ledger, deposit.gcif, data[field]) ? data[field] : placeLabel(place);
  };
  // The order's data is copied and just the instructions are put back. If the order has no
  // AUTO_RENEW, none is shown as the former one either.
  return {
    ...data,
    AUTO_RENEW: data.AUTO_RENEW && deposit.atEnd,
    PPL_ACC_NUM: before('PPL_ACC_NUM', deposit.principalTo),
    SETTLEMENT_CURRENCY: findPlace(ledger, deposit.gcif, deposit.principalTo)!.currency,
    INT_ACC_NUM: before('INT_ACC_NUM', deposit.interestTo),
  };
}
/** The deposit may have begun anew since the instructions were made: they would then hold for a whole term more. */
function lastDay({ MATURITY_DATE }: Fields): Pair | undefined {
  const { english, arabic } = dayInWords(String(MATURITY_DATE));
  // An order without a last day gets no note.
  return MATURITY_DATE ? [`Last day: ${english}`, `آخر يوم: ${arabic}`] : undefined;
}
/** Money that leaves a deposit. */
const fromDeposit: About = { to: 'PPL_ACC_NUM', account: [], from: 'DEPOSIT_NAME' };

/**
 * The third code is the function code, by which the effects and checks are keyed; the second,
 * TIMEDE or CALLDE, is the kind that the reply keys name.
 */
const amend: Codes = ['INVST', 'TIMEDE', 'AMSTIR', 'INVST_AMSI'];
const redeem: Codes = ['INVST', 'TIMEDE', 'WHDRWL', 'INVST_WIDR'];
const call: Codes = ['INVST', 'CALLDE', 'DECALL', 'INVST_WIDR'];
const topUp: Codes = ['INVST', 'CALLDE', 'CDTPUP', 'INVST_TOPUP'];

/**
 * The windows come first, and the last entry connects them with the answers above. Its reply keys
 * join an action and a kind, so begin serves INIT_ACTION TIMEDE and INIT_ACTION CALLDE alike.
 * CDTPUP has a check but no entry in asksApprover, and so no question about the day is registered
 * there for a top-up.
 */
export const depositChanges: Share[] = [
  ...window(
    'AmendSSIFormPanelId',
    ['Other instructions for a deposit', 'تعديل تعليمات وديعة'],
    [amend, ['INVST', 'CALLDE', 'AMCDSI', 'INVST_AMSI']],
    [
      ['STATIC_DATE', 'BUSINESS_DATE', ['From the', 'ابتداءً من']],
      ['STATIC_DATE', 'MATURITY_DATE', ['Until', 'حتى']],
      ['COMBO', 'AUTO_RENEW', ['On the last day', 'في آخر يوم'], { choices: atEnd }],
      to(amend),
      ['STATIC', 'SETTLEMENT_CURRENCY', ['It arrives in', 'عملة وصول المبلغ']],
      ['EDITABLE_LOOKUP', 'INT_ACC_NUM', ['The interest goes to', 'حساب الفائدة'], needed(accountsFor(amend))],
    ],
    {
      on: 'BUSINESS_DATE',
      also: ['AUTO_RENEW', 'PPL_ACC_NUM', 'SETTLEMENT_CURRENCY', 'INT_ACC_NUM'],
      before: instructionsBefore,
      note: lastDay,
    },
  ),
  ...window(
    'RedeemFormPanelId',
    ['Money from a time deposit', 'استرداد من وديعة لأجل'],
    [redeem],
    [
      ['STATIC_DATE', 'MATURITY_DATE', ['Until', 'حتى']],
      day('WITHDRAW_DATE'),
      amount('CCY_CODE'),
      to(redeem),
      ['STATIC_AMOUNT', 'INSURANCE_AMOUNT', ['Insurance', 'التأمين'], inCurrency('CCY_CODE')],
    ],
    { ...fromDeposit, also: ['BOOKING_REFERENCE_NO', 'PRINCIPAL_AMOUNT', 'MATURITY_DATE', 'INSURANCE_AMOUNT'], note: beforeItsEnd },
  ),
  ...window(
    'CallonCallFormPanelId',
    ['Money on call', 'سحب وديعة تحت الطلب'],
    [call],
    [
      day('CALL_DATE'),
      amount('CCY_CODE'),
      to(call),
      ['COMBO', 'CALLNOTICE_PERIOD', ['Notice', 'مهلة الإشعار'], needed({ choices: choicesOf(notices) })],
    ],
    { ...fromDeposit, also: ['BOOKING_REFERENCE_NO', 'PRINCIPAL_AMOUNT', 'CALLNOTICE_PERIOD'] },
  ),
  ...window(
    'TopupFormPanelId',
    ['More money on call', 'زيادة وديعة تحت الطلب'],
    [topUp],
    [
      day('TOPUP_DATE'),
      ['EDITABLE_LOOKUP', 'INPUT_DEBIT_ORG_ACC_NO', ['From', 'من'], needed(accountsFor(topUp))],
      ['STATIC_AMOUNT', 'AVAIL_BALANCE', ['Available', 'المتاح'], inCurrency('INPUT_DEBIT_CURRENCY')],
      amount('INPUT_DEBIT_CURRENCY'),
      ['STATIC', 'EXCHNG_RATE_DTLS', ['Exchange rate', 'سعر الصرف']],
    ],
    { also: ['EXCHNG_RATE_DTLS'] },
  ),
  {
    replies: Object.fromEntries(
      ['TIMEDE', 'CALLDE'].flatMap((kind) => [
        [`INIT_ACTION ${kind}`, begin],
        [`INIT_TXN_EDIT ${kind}`, beginAgain],
        [`SAVE_TXN ${kind}`, askMaker],
        [`UPDATE_TXN ${kind}`, askMaker],
        ...['AMSTIR', 'CALL', 'REDEEM'].map((change) => [`${change}_UPDATE_AUTH ${kind}`, approve]),
      ]),
    ),
    outcomes: { TIMEDE: taken, CALLDE: taken },
    checks: {
      CDTPUP: refuseTopUp,
      ...Object.fromEntries(amending.map((code) => [code, refuseTerms])),
      ...Object.fromEntries(['WHDRWL', 'DECALL'].map((code) => [code, checkWithdrawal('BOOKING_REFERENCE_NO')])),
    },
    asksApprover: Object.fromEntries(['AMSTIR', 'AMCDSI', 'WHDRWL', 'DECALL'].map((code) => [code, asksApprover])),
    texts: {
      INVST: {
        ...atEnd,
        INITIATE_AMEND_HEADER: ['Other instructions', 'تعليمات أخرى'],
        INITIATE_CALL_HEADER: ['Take money out', 'سحب المبلغ'],
        INITIATE_REDEEM_HEADER: ['Take money out', 'استرداد المبلغ'],
        INITIATE_TOPUP_HEADER: ['Add money', 'زيادة المبلغ'],
        INITIATE_AMEND_EDIT_HEADER: ['Change the instructions', 'تعديل التعليمات'],
        INITIATE_CALL_EDIT_HEADER: ['Change what to take out', 'تعديل طلب السحب'],
        INITIATE_REDEEM_EDIT_HEADER: ['Change what to take out', 'تعديل طلب الاسترداد'],
        INITIATE_TOPUP_EDIT_HEADER: ['Change what to add', 'تعديل طلب الزيادة'],
        LBL_SUBMIT: ['Submit', 'إرسال'],
        LBL_UPDATE: ['Send again', 'إعادة الإرسال'],
        LBL_SUBMIT_CALL: ['Take out', 'سحب'],
        LBL_SUBMIT_REDEMPTION: ['Take out', 'استرداد'],
        LBL_SUBMIT_TOPUP: ['Add', 'إضافة'],
        LBL_CANCEL: ['Cancel', 'إلغاء'],
        LBL_CONFIRMATION: ['Please confirm', 'يرجى التأكيد'],
        LBL_CONFIRMATION_MSG: ['Leave this window? What you typed is lost.', 'هل تريد المغادرة؟ سيضيع ما أدخلته.'],
        LBL_ERROR: ['Not possible', 'غير ممكن'],
        WARNING: ['Please note', 'يرجى الانتباه'],
        CONFIRMATION: ['Please note', 'يرجى الانتباه'],
        TRANSACTION_SUBMIT: ['sent for approval.', 'أُرسلت للاعتماد.'],
        SIMULATION_MODE: ['This is the demonstration.', 'هذا عرض توضيحي.'],
        SIMULATION_SUBMIT: ['would now be sent.', 'كان سيُرسل الآن.'],
        SETUP_REQURIED: ['The bank has to set this up first.', 'يحتاج البنك إلى إعداد هذا أولاً.'],
      },
    },
  },
];
