import { accountLabel } from './account-label';
import { awaitsApproval, holdsMoney, sentOn } from './approvals';
import { refuseBill } from './bills/dues';
import { ibanOf, masked, unspaced, type Account } from './data/accounts';
import type { Ledger, User } from './ledger';
import { tellStopped } from './messages/events';
import { amountText, unitsOf } from './money';
import { businessDay, isPaymentDay, isTooLate, lastOf, movedToOpenDay, nextBusinessDay } from './payments/days';
import { chargesOfTransfer } from './payments/charges';
import { convert, partsIn, ratesText, sumOfParts, type Part } from './payments/conversion';
import { inEuro, paid, received } from './payments/rates';
import { chargesFor, sumOf } from './uploads/charges';
import { dateOrder, dateText } from './dates';
import type { RefusalCode } from './refusals';
import type { Fields, Transaction } from './transactions';

/** What a transfer has taken from one account and given to another, in smallest units. */
export interface Booking {
  debit: Account;
  taken: number;
  credit?: Account;
  given: number;
  /** The currency of the amount that is given. */
  currency: string;
  /** At which rates it was converted. */
  parts?: Part[];
  /** The accounts at this bank that a file has paid. */
  payees?: readonly Credit[];
  /** The bank's charges, which come on top of the amount that is taken. */
  charges?: number;
  /** The account that bears them, unless it is the one that pays. */
  chargedTo?: Account;
  /** The two companies know what it is for, such as an invoice. */
  isAgreed?: true;
}
interface Credit {
  credit: Account;
  given: number;
}

/** The charges that this account bears. */
export const chargesOn = (number: string, { debit, charges = 0, chargedTo = debit }: Booking): number =>
  chargedTo.number === number ? charges : 0;
/** All accounts at this bank that have got something. */
export const creditsOf = ({ credit, given, payees = [] }: Booking): readonly Credit[] => (credit ? [{ credit, given }, ...payees] : payees);

/** An account of the company, by its number, as lists show that, or by its name there. */
export const findAccount = ({ accounts }: Ledger, gcif: string, named: unknown): Account | undefined =>
  accounts.find(
    (account) =>
      account.gcif === gcif &&
      [account.number, masked(account.number), accountLabel(account), accountLabel(account, 'arabic')].includes(String(named)),
  );

const isRepeated = ({ subProduct }: Pick<Transaction, 'subProduct'>) => subProduct === 'RECPAY';

const dailyLimit = 100_000_00;
/** A payroll is no single payment: files have a limit of their own. */
const dailyLimitOfFiles = 500_000_00;

/** The company's daily limit, and what it has paid or is about to pay today, in euro cents. */
export function dailyLimits(
  { transactions }: Ledger,
  { gcif }: Pick<User, 'gcif'>,
  except?: unknown,
  isFile = false,
): { limit: number; used: number } {
  const today = transactions.filter(
    (each) =>
      each.gcif === gcif &&
      holdsMoney(each) &&
      !isRepeated(each) &&
      Boolean(each.lines) === isFile &&
      sentOn(each) === dateText(new Date()) &&
      each.reference !== except,
  );
  const amounts = today.map(({ data }) => inEuro(String(data.INPUT_DEBIT_AMOUNT ?? ''), String(data.INPUT_DEBIT_CURRENCY ?? 'EUR')));
  return { limit: isFile ? dailyLimitOfFiles : dailyLimit, used: amounts.reduce((sum, amount) => sum + amount, 0) };
}

const textOf = (data: Fields, name: string): string => String(data[name] ?? '');

/** The dates of a schedule must fit the number of its payments. */
function isSchedule(data: Fields): boolean {
  const [first, last, frequency] = ['SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE', 'EXEC_FREQ'].map((name) => textOf(data, name));
  if (!(dateOrder(first) > Date.now()) || !(dateOrder(last) >= dateOrder(first))) return false;
  const payments = textOf(data, 'SI_NO_PAY');
  const expected = payments && lastOf(first, frequency, Number(textOf(data, 'FREQ_UNIT') || 1), Number(payments));
  return !expected || [expected, movedToOpenDay(expected)].includes(last);
}

/** The user has signed the amounts in the form: both must be those at the bank's rate. An amount that the form leaves out is worked out. */
function isAtRate({ debit, taken, given, currency }: Booking, data: Fields): boolean {
  const says = (name: string, units: number, unit: string) => !textOf(data, name) || unitsOf(textOf(data, name), unit) === units;
  return says('INPUT_DEBIT_AMOUNT', taken, debit.currency) && says('INPUT_CREDIT_AMOUNT', given, currency);
}

/** The amount that leaves must be the sum of what the payees get. */
const isSum = (payees: Fields[], booking?: Booking): boolean =>
  booking !== undefined && payees.reduce((sum, { TRAN_AMT }) => sum + unitsOf(String(TRAN_AMT), booking.currency), 0) === booking.taken;

/** Why the bank doesn't take a payment now. `sent` is what the form says. */
export function refusePayment(ledger: Ledger, user: User, subProduct: string, sent: Fields, isFile = false): RefusalCode | undefined {
  const data = withAmountTaken(ledger, user.gcif, sent);
  const booking = bookingOf(ledger, user.gcif, sent);
  const amount = inEuro(textOf(data, 'INPUT_DEBIT_AMOUNT'), textOf(data, 'INPUT_DEBIT_CURRENCY') || 'EUR');
  if (Array.isArray(data.BENE_BATCH) && !isSum(data.BENE_BATCH, booking)) return 'INVALID_DATA';
  // A negative amount would take money from the payee's account.
  if (amount < 0 || (booking && !(booking.taken > 0 && booking.given > 0))) return 'INVALID_DATA';
  if (booking?.credit === booking?.debit && booking) return 'SAME_ACCOUNT';
  const isOnce = !isRepeated({ subProduct });
  const day = textOf(data, 'INPUT_VALUE_DATE');
  if (isOnce ? day && !isPaymentDay(day) : !isSchedule(data)) return isOnce ? 'PAYMENT_DATE' : 'SCHEDULE';
  const { limit, used } = dailyLimits(ledger, user, data.INPUT_REFERENCE_NO, isFile);
  if ((isOnce ? used : 0) + amount > limit) return 'DAILY_LIMIT';
  return booking && !isAtRate(booking, sent) ? 'RATE' : refuseBill(ledger, user.gcif, subProduct, sent);
}

/** The account of any customer, by its number or its IBAN, as people read them in a letter. */
export const findAtBank = ({ accounts }: Ledger, named: unknown): Account | undefined =>
  accounts.find(({ number }) => [number, ibanOf(number)].includes(unspaced(named)));
/** The payee's account, for a payment within the bank: the money arrives there at once. */
const ofAnotherCustomer = (ledger: Ledger, { PAYMENT_MODE, BENE_AC_NO, BENE_ACC_NO }: Fields): Account | undefined =>
  PAYMENT_MODE === 'BKSIBT' ? (findAtBank(ledger, BENE_AC_NO) ?? findAtBank(ledger, BENE_ACC_NO)) : undefined;

/** With `isTaken`, the bank has accepted the payment: it keeps the rates that were signed, whatever becomes of the booked deals. */
export function bookingOf(ledger: Ledger, gcif: string, data: Fields, isTaken = false): Booking | undefined {
  const debit =
    findAccount(ledger, gcif, data.INPUT_DEBIT_ACC_NO) ??
    findAccount(ledger, gcif, data.INPUT_DEBIT_ORG_ACC_NO) ??
    // A debit card pays from the account that it belongs to.
    (data.PAYMNT_TYPE === 'Debit Card' ? findAccount(ledger, gcif, data.ACCOUNT_NUMBER) : undefined);
  if (!debit) return undefined;
  const credit = findAccount(ledger, gcif, data.BENE_ACC_NO) ?? ofAnotherCustomer(ledger, data);
  const currency = credit?.currency ?? String(data.INPUT_CREDIT_AMOUNT_CURR || debit.currency);
  const isGiven = data.AMOUNT_TYPE === 'C';
  const fixed = isGiven
    ? unitsOf(String(data.INPUT_CREDIT_AMOUNT), currency)
    : unitsOf(String(data.INPUT_DEBIT_AMOUNT ?? ''), debit.currency);
  const known = isTaken ? partsIn(data) : [];
  const parts = known.length ? known : convert(ledger, gcif, [debit.currency, currency], data, fixed, isGiven);
  return { debit, credit, currency, parts, ...sumOfParts(parts) };
}

/** The amount that will really leave. Limits and approvals depend on it, so the form's own figure doesn't count. */
export const asTaken = (units: number, currency: string): Fields => ({
  INPUT_DEBIT_AMOUNT: amountText(units, currency),
  INPUT_DEBIT_CURRENCY: currency,
});

/** The payment with the amount that will really leave, and the day on which it leaves. */
export function withAmountTaken(ledger: Ledger, gcif: string, data: Fields): Fields {
  const booking = bookingOf(ledger, gcif, data);
  if (!booking) return data;
  const {
    taken,
    debit: { currency },
    parts = [],
  } = booking;
  return {
    ...data,
    ...(isTooLate(data.INPUT_CREDIT_AMOUNT_CURR, data.INPUT_VALUE_DATE) && { INPUT_VALUE_DATE: nextBusinessDay() }),
    ...asTaken(taken, currency),
    // Kept even when nothing was left of the booked deals: the payment stays at the rates that were signed.
    DEALS_USED: data.DEAL_REF_NO ? parts : undefined,
    // The approver reads the rates, too. The form may still hold those of an earlier payment that it was copied from.
    ...(Boolean(data.DEAL_REF_NO || data.EXCHNG_RATE_DTLS) && {
      EXCHNG_RATE_DTLS: booking.currency === currency ? '' : ratesText(parts, currency),
    }),
  };
}

const numberHere = /^(?:DE\d{2}500604)?(\d{12})$/;

/** The payments of a file that stay at this bank: the money arrives at once. */
function payeesIn({ accounts }: Ledger, lines: Transaction['lines'] = [], currency: string): Credit[] {
  const here = new Map(accounts.map((account) => [account.number, account]));
  return lines.flatMap(({ ACCOUNT, AMOUNT, FAULT }) => {
    const credit = FAULT ? undefined : here.get(numberHere.exec(ACCOUNT)?.[1] ?? '');
    return credit ? [{ credit, given: received(unitsOf(AMOUNT, currency), currency, credit.currency) }] : [];
  });
}

/** The charges in the account's currency: the maker has read and signed them in euro. */
const chargesOf = (transaction: Transaction, currency: string): number => {
  const { lines } = transaction;
  return paid(sumOf(lines ? chargesFor(lines.filter(({ FAULT }) => !FAULT).length) : chargesOfTransfer(transaction)), currency, 'EUR');
};
/** Whether the account can't pay this, even with its overdraft. */
export const lacks = ({ balance, overdraft }: Account, units: number): boolean => balance + overdraft < units;

/** Moves money for a transaction of any product, unless the account that it leaves lacks it. */
export function move(transaction: Transaction, booking: Booking): RefusalCode | undefined {
  const { debit, taken, charges = 0, chargedTo = debit } = booking;
  if (lacks(debit, taken + chargesOn(debit.number, booking)) || lacks(chargedTo, charges)) return 'FUNDS';
  debit.balance -= taken;
  chargedTo.balance -= charges;
  for (const { credit, given } of creditsOf(booking)) credit.balance += given;
  transaction.booking = booking;
  return undefined;
}

/** When the money moved. A booking without an approval is the bank's own, and is made before the day begins. */
export function movedAt({ doneOn, deeds = [], madeOn }: Transaction): Date {
  const approved = deeds.findLast(({ action }) => action === 'AUTH_TXN')?.on;
  return approved && !doneOn ? approved : new Date(dateOrder(doneOn ?? madeOn));
}

/** A payment for a day after the one that the bank is paying on now. */
const isForLater = ({ INPUT_VALUE_DATE }: Fields): boolean => dateOrder(String(INPUT_VALUE_DATE ?? '')) > dateOrder(businessDay());

/** Approvers come later than makers: by then the day is over for payments in these currencies. */
const closedToApprovers = ['JPY', 'KWD'];
export const isApprovedTooLate = ({ product, data }: Transaction): boolean =>
  product === 'PAYMNT' &&
  closedToApprovers.includes(String(data.INPUT_CREDIT_AMOUNT_CURR || data.INPUT_DEBIT_CURRENCY)) &&
  !isForLater(data);
/** Approvers read the day on which it leaves if they approve it now, where that is later than its maker has asked. */
export const dayToApprove = (transaction: Transaction): Fields =>
  awaitsApproval(transaction.status) && isApprovedTooLate(transaction) ? { TXN_DATE: nextBusinessDay() } : {};

/** Moves the money of an approved payment. One for a later day, or for many days, moves nothing yet. */
export function book(ledger: Ledger, transaction: Transaction): RefusalCode | undefined {
  const { data, gcif, product } = transaction;
  const booking = bookingOf(ledger, gcif, data, true);
  if (product !== 'PAYMNT' || !booking || isRepeated(transaction) || isForLater(data)) return undefined;
  const chargedTo = findAccount(ledger, gcif, data.CHARGE_ACC_NUMBER) ?? booking.debit;
  const refused = move(transaction, {
    ...booking,
    payees: payeesIn(ledger, transaction.lines, booking.debit.currency),
    charges: chargesOf(transaction, chargedTo.currency),
    chargedTo,
  });
  if (refused) tellStopped(ledger, transaction, refused);
  return refused;
}

/** An approved payment that is rejected after all gives the money back. */
export function unbook(transaction: Transaction): void {
  const { booking } = transaction;
  if (!booking) return;
  const { debit, taken, charges = 0, chargedTo = debit } = booking;
  debit.balance += taken;
  chargedTo.balance += charges;
  for (const { credit, given } of creditsOf(booking)) credit.balance -= given;
  transaction.booking = undefined;
}
