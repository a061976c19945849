import { findAccount, type Booking } from '../booking';
import type { Account } from '../data/accounts';
import { dateOrder, dateText } from '../dates';
import type { Ledger, User } from '../ledger';
import { daysAfter } from '../investments/terms';
import { unitsOf } from '../money';
import { lastOf } from '../payments/days';
import { codeName } from '../product-names';
import type { Fields, Transaction } from '../transactions';
import { words, type Words } from '../words';

type Agreement = Fields & { gcif: string };

const periods = [
  ['ON', 'overnight', 'ليلة واحدة'],
  ['3M', 'three months', 'ثلاثة أشهر'],
];
/** The base rates for loans in a currency, by code. */
export const baseRatesOf = (currency: string): Record<string, Words> =>
  Object.fromEntries(
    periods.map(([period, english, arabic]) => {
      const code = `${currency}${period}`;
      return [code, codeName(code, `${currency}, ${english}`, `${currency}، ${arabic}`)];
    }),
  );

export const agreementsOf = ({ ledger, user }: { ledger: Ledger; user: Pick<User, 'gcif'> }) =>
  ledger.liquidity.agreements.filter(({ gcif }) => gcif === user.gcif);

/** Lender and borrower. */
export const partiesTo = (ledger: Ledger, { gcif, AGRMNT_PORTAL_HDR_ACC_ID, AGRMNT_PORTAL_PPT_ACC_ID }: Fields): Account[] =>
  [AGRMNT_PORTAL_HDR_ACC_ID, AGRMNT_PORTAL_PPT_ACC_ID].flatMap((id) => findAccount(ledger, String(gcif), id) ?? []);

/** Two accounts may have several agreements, one after another: the one that is valid today counts. */
export function agreementBetween(ledger: Ledger, ...[one, other]: Account[]): Agreement | undefined {
  const between = ledger.liquidity.agreements.filter((each) => {
    const parties = partiesTo(ledger, each);
    return parties.includes(one) && parties.includes(other);
  });
  return between.find((each) => holdsOn(each, dateText(new Date()))) ?? between[0];
}

/** Whether a transaction is a loan under this agreement, or a sweep that makes one. */
export const isUnder =
  ({ gcif, AGRMNT_ID }: Fields) =>
  (each: Transaction): boolean =>
    each.gcif === gcif && Boolean(each.booking) && each.data.LOAN_TR_AGRMNT_ID === AGRMNT_ID;

/** The money that the account has lent and not got back. Below zero, the account owes it. */
export const lentBy = ({ transactions }: Ledger, account: Account, isMeant: (transaction: Transaction) => boolean): number =>
  transactions.filter(isMeant).reduce((lent, { booking }) => {
    const { debit, credit, taken, given } = booking!;
    return lent + (debit.number === account.number ? taken : credit?.number === account.number ? -given : 0);
  }, 0);

export const holdsOn = ({ AGRMNT_START_DATE: start, AGRMNT_END_DATE: end }: Fields, day: string): boolean =>
  !(dateOrder(day) < dateOrder(String(start))) && !(dateOrder(day) > dateOrder(String(end)));

/** How much more the account may give under the agreement today. What it owes it may always pay back. */
export function roomFor(ledger: Ledger, account: Account, agreement: Agreement, today = dateText(new Date())): number {
  const { AGRMNT_LIMIT_AMOUNT: limit, AGRMNT_LIMIT_BREACH_TYPE: beyond } = agreement;
  const holds = holdsOn(agreement, today);
  if (holds && (!limit || beyond === 'WARN')) return Infinity;
  return Math.max(0, (holds ? unitsOf(String(limit), account.currency) : 0) - lentBy(ledger, account, isUnder(agreement)));
}

/** Books a transfer that the bank makes by itself, as the company has instructed it. */
export function moveByItself(ledger: Ledger, gcif: string, day: string, name: Words, data: Fields, booking: Booking): void {
  booking.debit.balance -= booking.taken;
  if (booking.credit) booking.credit.balance += booking.given;
  noteMove(ledger, gcif, day, name, data, booking);
}
export function noteMove(ledger: Ledger, gcif: string, madeOn: string, name: Words, data: Fields, booking: Booking): void {
  ledger.transactions.push({
    reference: `T${String(ledger.transactions.length + 1).padStart(6, '0')}`,
    version: 1,
    status: 'AH',
    gcif,
    maker: 'BANK',
    madeOn,
    product: 'LQDY',
    subProduct: 'SWPS',
    functionCode: 'SWEEP',
    name,
    data,
    booking,
  });
}

const repayment = words('Loan paid back', 'سداد قرض');
/** The day after so many days, months and years: fields whose names begin alike. After the 31st of January comes the last of February. */
export const added = (date: string, period: Fields, prefix: 'AGRMNT' | 'LOAN_TR'): string => {
  const [days, months, years] = ['DAYS', 'MONTHS', 'YEARS'].map((unit) => Number(period[`${prefix}_${unit}`] || 0));
  return daysAfter(lastOf(date, 'M', 1, years * 12 + months + 1)!, days);
};

/**
 * Extends loans that are due while their agreement is valid. Otherwise they are paid back as far as there is money. If the agreement allows
 * parts, the rest is due another day; if not, the whole loan is.
 */
export function settleLoans(ledger: Ledger, today = dateText(new Date())): void {
  for (const { data, gcif, booking } of ledger.transactions.filter((each) => each.booking && each.data.LOAN_DUE_ON)) {
    const agreement = ledger.liquidity.agreements.find((each) => each.gcif === gcif && each.AGRMNT_ID === data.LOAN_TR_AGRMNT_ID);
    const goesOn = (day: string) => agreement?.AGRMNT_HANDLING_TYPE === 'ROLLOVER' && holdsOn(agreement, day);
    while (dateOrder(String(data.LOAN_DUE_ON)) <= dateOrder(today) && goesOn(String(data.LOAN_DUE_ON))) {
      const next = added(String(data.LOAN_DUE_ON), agreement!, 'AGRMNT');
      if (next === data.LOAN_DUE_ON) break;
      data.LOAN_DUE_ON = next;
    }
    if (!agreement || dateOrder(String(data.LOAN_DUE_ON)) > dateOrder(today)) continue;
    const { debit, credit, taken } = booking!;
    const owed = taken - Number(data.LOAN_PAID_BACK ?? 0);
    const paid = Math.min(owed, Math.max(0, credit!.balance));
    if (!paid || (paid < owed && agreement.AGRMNT_PARTIAL_REPAY_TYPE !== 'Y')) continue;
    data.LOAN_PAID_BACK = taken - owed + paid;
    if (paid === owed) data.LOAN_DUE_ON = '';
    moveByItself(
      ledger,
      gcif,
      today,
      repayment,
      { LOAN_TR_AGRMNT_ID: data.LOAN_TR_AGRMNT_ID },
      { debit: credit!, taken: paid, credit: debit, given: paid, currency: debit.currency },
    );
  }
}
