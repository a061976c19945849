// Deposits: accounts whose money stays for a while and earns interest. What goes in and comes out is booked as between any two accounts.
import { asTaken, move, movedAt } from '../booking';
import { findPlace } from './places';
import type { Account } from '../data/accounts';
import { equivalent } from '../data/holdings';
import { dateOrder, dateText, daysFromNow } from '../dates';
import type { Effect } from '../effects';
import type { Ledger, User } from '../ledger';
import { amountText, amountWithCurrency, unitsOf } from '../money';
import { lastOf } from '../payments/days';
import { received } from '../payments/rates';
import { productName } from '../product-names';
import { tellStopped } from '../messages/events';
import { forReaders } from '../reader';
import { refusals, type RefusalCode } from '../refusals';
import type { Call } from '../share';
import type { Fields, Transaction } from '../transactions';
import { words, type Pair, type Words } from '../words';
import { daysAfter, daysBetween, depositRate, interestOn, percent } from './terms';

/** What becomes of a deposit on its last day: all is paid out, it begins anew without its interest, or with it. */
export type AtEnd = 'SET_AS_INST' | 'RENEW_PRINC_ONLY' | 'RENEW_ALL';

export interface Deposit extends Account {
  /** Hundredths of a percent a year. */
  rate: number;
  began: string;
  /** Since when interest is owed. Whenever the amount changes, what was earned so far is paid. */
  since: string;
  /** Its last day. Money on call has none, but days of notice. */
  ends: string;
  notice: number;
  atEnd: AtEnd;
  /** In days, as ordered: when the deposit begins anew, it lasts as long again, even if its approval took some days of the first term. */
  term: number;
  /** Hundredths of a percent that the product gives beside the usual rate. */
  margin: number;
  /** How often interest is paid before the end, as payments call it. */
  every: string;
  /** Accounts that get the money and its interest. */
  principalTo: string;
  interestTo: string;
  /** How often its instructions have been changed. */
  changes: number;
  /** Its very first day; `began` is that of the present term. */
  opened: string;
  /** The interest that it has earned, by the day on which that was paid. */
  interest: { day: string; units: number }[];
}

export const typeOf = ({ ends }: Deposit): 'TIMEDE' | 'CALLDE' => (ends ? 'TIMEDE' : 'CALLDE');
const kinds = { TIMEDE: words('Time deposit', 'وديعة لأجل'), CALLDE: words('Call deposit', 'وديعة تحت الطلب') };

type Opened = Pick<Deposit, 'gcif' | 'name' | 'currency' | 'rate' | 'ends' | 'principalTo'> & Partial<Deposit>;
const deposit = (number: string, more: Opened): Deposit => {
  const began = more.began ?? dateText(new Date());
  return {
    number,
    type: kinds[more.ends ? 'TIMEDE' : 'CALLDE'],
    balance: 0,
    overdraft: 0,
    earned: 0,
    began,
    since: began,
    notice: 0,
    atEnd: 'SET_AS_INST',
    term: more.ends ? daysBetween(began, more.ends) : 0,
    margin: 0,
    every: '',
    interestTo: more.principalTo,
    changes: 0,
    opened: began,
    interest: [],
    ...more,
  };
};

const held = (
  gcif: string,
  number: string,
  name: Pair,
  currency: string,
  balance: number,
  rate: number,
  days: [past: number, left?: number],
  principalTo: string,
  more: Partial<Deposit> = {},
) =>
  deposit(number, {
    gcif,
    name: productName(...name),
    currency,
    balance,
    rate,
    began: daysFromNow(-days[0]),
    ends: days[1] === undefined ? '' : daysFromNow(days[1]),
    principalTo,
    ...more,
  });

export const seededDeposits = (): Deposit[] => [
  held('CEDAR', 'D50017', ['Twelve months', 'اثنا عشر شهراً'], 'EUR', 150_000_00, 275, [140, 225], '001204829077'),
  held('CEDAR', 'D50042', ['Three months', 'ثلاثة أشهر'], 'USD', 80_000_00, 410, [31, 60], '001204820466'),
  held('CEDAR', 'D50055', ['On call', 'تحت الطلب'], 'EUR', 45_000_00, 160, [12], '001204829077', { notice: 2 }),
  held('HARBOUR', 'D50063', ['Six months', 'ستة أشهر'], 'GBP', 60_000_00, 390, [90, 92], '002310450731'),
  held('HARBOUR', 'D50066', ['On call', 'تحت الطلب'], 'JPY', 3_000_000, 40, [12], '002310450280', { notice: 2 }),
  // These end today: one is paid out, one begins anew, and of one only the interest is paid.
  held('HARBOUR', 'D50071', ['One month', 'شهر واحد'], 'GBP', 10_000_00, 420, [30, 0], '002310450731'),
  held('HARBOUR', 'D50072', ['One month', 'شهر واحد'], 'EUR', 5_000_00, 210, [30, 0], '002310450280', { atEnd: 'RENEW_ALL' }),
  held('HARBOUR', 'D50073', ['Three months', 'ثلاثة أشهر'], 'GBP', 20_000_00, 430, [90, 0], '002310450731', { atEnd: 'RENEW_PRINC_ONLY' }),
];

export const ofCompany = ({ deposits }: Ledger, gcif: string): Deposit[] =>
  deposits.filter((each) => each.gcif === gcif && each.balance > 0);
export const findDeposit = (ledger: Ledger, gcif: string, number: unknown): Deposit | undefined =>
  ofCompany(ledger, gcif).find((each) => each.number === number);

/** Payments that the bank makes by itself on this day. Lists show them as the bank's own. */
function payByItself(ledger: Ledger, from: Deposit, to: string, units: number, name: Words, madeOn: string): void {
  const credit = findPlace(ledger, from.gcif, to);
  if (!credit || !units) return;
  const transaction: Transaction = {
    reference: `T${String(ledger.transactions.length + 1).padStart(6, '0')}`,
    version: 1,
    status: 'AH',
    gcif: from.gcif,
    maker: 'BANK',
    madeOn,
    product: 'INVST',
    subProduct: typeOf(from),
    functionCode: 'PAYOUT',
    name: words(`${name.english} ${from.number}`, `${name.arabic} ${from.number}`),
    data: { INPUT_DEBIT_AMOUNT: amountText(units, from.currency), INPUT_DEBIT_CURRENCY: from.currency, BENE_ACC_NO: credit.number },
    deeds: [],
  };
  move(transaction, {
    debit: from,
    taken: units,
    credit,
    given: received(units, from.currency, credit.currency),
    currency: credit.currency,
  });
  ledger.transactions.push(transaction);
}

const interestUntil = ({ balance, rate, since }: Deposit, day: string): number =>
  interestOn(balance, rate, Math.max(0, daysBetween(since, day)));

/** Pays what was earned so far; without an account it stays in the deposit. */
export function settleInterest(ledger: Ledger, deposit: Deposit, day = dateText(new Date()), to = deposit.interestTo): void {
  const units = interestUntil(deposit, day);
  deposit.balance += units;
  deposit.earned! += units;
  if (units) deposit.interest.push({ day, units });
  deposit.since = day;
  payByItself(ledger, deposit, to, units, words('Interest paid from', 'فائدة مدفوعة من'), day);
}

/**
 * The next day on which the bank pays interest or ends the deposit. Days are counted from the first one: neither a short month nor money
 * taken out moves them.
 */
function nextDay({ began, since, every, ends }: Deposit): string {
  let interest = '';
  for (let payments = 2; every && !(dateOrder(interest) > dateOrder(since)); payments++) interest = lastOf(began, every, 1, payments)!;
  return interest && !(dateOrder(ends) <= dateOrder(interest)) ? interest : ends;
}

function end(ledger: Ledger, deposit: Deposit): void {
  const { ends, atEnd, principalTo, currency, term, margin } = deposit;
  if (atEnd === 'SET_AS_INST')
    return payByItself(ledger, deposit, principalTo, deposit.balance, words('Paid back from', 'استرداد من'), ends);
  Object.assign(deposit, { began: ends, ends: daysAfter(ends, term), rate: depositRate(currency, term) + margin });
}

/** Carries out a transaction that was approved before its day when that day comes. */
export const onDay =
  (dayOf: (data: Fields) => string, act: Effect): Effect =>
  (ledger, transaction) => {
    const day = dayOf(transaction.data);
    if (!(dateOrder(day) > Date.now())) return act(ledger, transaction);
    ledger.later.push({ day, transaction, act });
    transaction.due = day;
    return undefined;
  };

/** Run before each request: carries out what was approved for a day that has come, and pays out or renews the deposits that have ended. */
export function settleDeposits(ledger: Ledger): void {
  const isDue = ({ day }: { day: string }): boolean => dateOrder(day) <= Date.now();
  const due = ledger.later.filter(isDue);
  ledger.later = ledger.later.filter((each) => !isDue(each));
  for (const { day, transaction, act } of due) {
    transaction.due = undefined;
    const refused = act(ledger, transaction);
    if (!refused) {
      transaction.doneOn = day;
      continue;
    }
    Object.assign(transaction, { status: 'RO', reason: refusals[refused].english });
    tellStopped(ledger, transaction, refused);
  }
  for (const deposit of ledger.deposits) {
    for (let day = nextDay(deposit); deposit.balance > 0 && dateOrder(day) <= Date.now(); day = nextDay(deposit)) {
      const isLast = day === deposit.ends;
      settleInterest(ledger, deposit, day, isLast && deposit.atEnd === 'RENEW_ALL' ? '' : deposit.interestTo);
      if (isLast) end(ledger, deposit);
    }
  }
}

/** The amount that such an order takes, and its rate as a text for approvers, in their own language and way of writing. */
export const asPutIn = (taken: number, from: string, to: string): Fields => {
  const sum = (units: number, currency: string) => forReaders(amountWithCurrency(amountText(units, currency), currency));
  const sums = [sum(taken, from), sum(received(taken, from, to), to)];
  return { ...asTaken(taken, from), EXCHNG_RATE_DTLS: from === to ? undefined : sums.join(' = ') };
};
/** Puts money from an account into a new deposit, or into one that there is. */
export function putIn(ledger: Ledger, transaction: Transaction, debit: Account, taken: number, into: Deposit): RefusalCode | undefined {
  const refused = move(transaction, {
    debit,
    taken,
    credit: into,
    given: received(taken, debit.currency, into.currency),
    currency: into.currency,
  });
  if (!refused && !ledger.deposits.includes(into)) ledger.deposits.push(into);
  return refused;
}
export const newDeposit = ({ deposits }: Ledger, more: Opened): Deposit => deposit(`D${50100 + deposits.length}`, more);

const withdrawals = ['WHDRWL', 'DECALL'];
/** Approved withdrawals that leave the deposit on a later day. */
const promised = ({ later }: Ledger, { number, currency }: Deposit): { day: string; units: number }[] =>
  later
    .filter(({ transaction: { functionCode, data } }) => withdrawals.includes(functionCode) && data.BOOKING_REFERENCE_NO === number)
    .map(({ day, transaction: { data } }) => ({ day, units: unitsOf(String(data.INPUT_DEBIT_AMOUNT), currency) }));
/** The amount that can still be taken out. */
export const leftOf = (ledger: Ledger, deposit: Deposit): number =>
  promised(ledger, deposit).reduce((left, { units }) => left - units, deposit.balance);

/** Takes money out of a deposit. What it has earned so far is paid first. */
export function takeOut(
  ledger: Ledger,
  transaction: Transaction,
  from: Deposit,
  units: number,
  to: Account,
  interestTo: string,
): RefusalCode | undefined {
  if (!(units > 0 && units <= leftOf(ledger, from))) return 'DEPOSIT_LESS';
  settleInterest(ledger, from, undefined, interestTo);
  return move(transaction, {
    debit: from,
    taken: units,
    credit: to,
    given: received(units, from.currency, to.currency),
    currency: to.currency,
  });
}

/** The amount that reaches an account in another currency: the approver of money from a deposit reads it. */
export function arrivingFrom(ledger: Ledger, from: Deposit, units: number, named: unknown): Fields {
  const to = findPlace(ledger, from.gcif, named);
  // A corrected order may still hold the amount for an account that was chosen before.
  if (!to || from.currency === to.currency) return { INPUT_CREDIT_AMOUNT: undefined, INPUT_CREDIT_AMOUNT_CURR: undefined };
  return {
    INPUT_CREDIT_AMOUNT: amountText(received(units, from.currency, to.currency), to.currency),
    INPUT_CREDIT_AMOUNT_CURR: to.currency,
  };
}
/** Refuses more than can be taken out of the deposit that this field names. */
export const checkWithdrawal =
  (deposit: string) =>
  ({ ledger, user: { gcif }, data }: Call): Words[] => {
    const from = findDeposit(ledger, gcif, data[deposit]);
    if (!from) return [refusals.DEPOSIT_LESS];
    const [units, left] = [unitsOf(String(data.INPUT_DEBIT_AMOUNT ?? ''), from.currency), leftOf(ledger, from)];
    if (units > left) {
      const most = amountWithCurrency(amountText(left, from.currency), from.currency);
      return [words(`Of this deposit ${most} can still be taken out.`, `المتبقي القابل للسحب من هذه الوديعة هو ${most}.`)];
    }
    Object.assign(data, asTaken(units, from.currency), arrivingFrom(ledger, from, units, data.PPL_ACC_NUM));
    return [];
  };

/** Money in pounds is insured, at no cost to its owner. */
export const insuranceOf = ({ currency }: Deposit): string | null => (currency === 'GBP' ? amountText(0, currency) : null);

/** Only users who may make transactions get the actions that begin one. */
export const depositRow = (each: Deposit, { rights }: Pick<User, 'rights'>, wanted = 'EUR'): Fields => {
  const { number, name, currency, balance, rate, began, ends } = each;
  const earned = interestUntil(each, dateText(new Date()));
  return {
    DEPOSIT_ID: number,
    INPUT_DEBIT_ACC_NO: number,
    Deposit_Ref_No: number,
    REFERENCE_NO: number,
    DEPOSIT_NAME: name,
    DEPOSIT_CCY: currency,
    DEPOSIT_AMOUNT: amountText(balance, currency),
    INTEREST_RATE: percent(rate),
    INTEREST_EARNED: amountText(earned, currency),
    AVAIL_BALANCE: amountText(balance + earned, currency),
    MATURITY_AMOUNT: ends && amountText(balance + interestUntil(each, ends), currency),
    TENOR: ends && String(daysBetween(began, ends)),
    START_DATE: began,
    MATURITY_DATE: ends,
    STATUS: 'Active',
    STATUS_DESC: words('Active', 'سارية'),
    DEPOSIT_TYPE: ends ? '0' : '8',
    MENUS_AVAILABLE: [
      'DEPOSIT_DETAILS',
      'INVST_AMSTIR',
      ...(ends ? ['DEPOSIT_REDEEM', 'INVST_TIDE_REDEEM'] : ['INVST_DECALL', 'INVST_CDTPUP']),
    ],
    redeem_flag: ends ? 'Y' : 'N',
    OD_FUNCTION_CODE: 'DPREDEM',
    INVST_UNIQ_REF_NO: number,
    INS_CST: insuranceOf(each),
    INS_CST_APP_FLG: insuranceOf(each) ? 'Y' : 'N',
    INS_CST_DISP_FLG: 'Y',
    ENTL_ACTIONS_LIST: !rights.includes('make') ? '' : ends ? 'WHDRWL,AMSTIR' : 'DECALL,CDTPUP,AMCDSI',
    ...equivalent(balance, currency, wanted),
  };
};
export const depositRows = (ledger: Ledger, user: User, wanted?: string): Fields[] =>
  ofCompany(ledger, user.gcif).map((each) => depositRow(each, user, wanted));

/** All that goes in and comes out, the latest first. Up to today, these lines add up to the balance. */
export function depositLines(ledger: Ledger, gcif: string, number: unknown): Fields[] {
  const found = ledger.deposits.find((each) => each.gcif === gcif && each.number === number);
  if (!found) return [];
  const { currency, opened, interest } = found;
  const line = (TRANSACTION_DATE: string, DESCRIPTION: Words, units: number): Fields => ({
    TRANSACTION_DATE,
    DESCRIPTION,
    TXN_AMOUNT: amountText(units, currency),
    DEPOSIT_CCY: currency,
  });
  const earned = interest.map(({ day, units }) => line(day, words('Interest earned', 'فائدة مكتسبة'), units));
  const booked = ledger.transactions.flatMap((transaction) => {
    const { booking, name } = transaction;
    const units = booking?.debit === found ? -booking.taken : booking?.credit === found ? booking.given : 0;
    return units ? [line(dateText(movedAt(transaction)), name, units)] : [];
  });
  const before = ledger.opening.get(found.number) ?? 0;
  const day = ({ TRANSACTION_DATE }: Fields): number => dateOrder(String(TRANSACTION_DATE));
  return [
    ...promised(ledger, found).map(({ day, units }) => line(day, words('Will be taken out', 'سحب مرتقب'), -units)),
    line(daysFromNow(0), words('Interest so far', 'الفائدة حتى الآن'), interestUntil(found, daysFromNow(0))),
    ...[...earned, ...booked].toSorted((one, other) => day(one) - day(other)).toReversed(),
    ...(before ? [line(opened, words('Deposited', 'الإيداع'), before)] : []),
  ];
}
