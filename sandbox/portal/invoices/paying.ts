// Payments of invoices, whoever makes them and with whatever.
import { isUnderWay } from '../approvals';
import { dailyLimits, findAccount, lacks, move } from '../booking';
import { audits } from '../audit';
import type { Account } from '../data/accounts';
import { dateOrder } from '../dates';
import type { Ledger } from '../ledger';
import { onDay } from '../investments/deposits';
import { tell } from '../messages/events';
import { amountText, amountWithCurrency, unitsOf } from '../money';
import { businessDay, isPaymentDay } from '../payments/days';
import { inEuro, paid, received } from '../payments/rates';
import type { RefusalCode } from '../refusals';
import { rowsOf, type Fields, type Transaction } from '../transactions';
import { words } from '../words';
import {
  bookOf,
  countsFor,
  dueOn,
  findInvoice,
  isKnownTo,
  nameOf,
  paymentsOf,
  seenBy,
  waitingFor,
  type Invoice,
  type Mandate,
  type Means,
  type Programme,
  type Share,
} from './book';
import { describe, inOtherStatus, textOf, type Asked, type Request } from './request';

/** The seller gets the money where it has the currency, else on its first account. */
const accountOf = ({ accounts }: Ledger, gcif: string, currency: string): Account =>
  accounts.find((account) => account.gcif === gcif && account.currency === currency) ?? accounts.find((account) => account.gcif === gcif)!;

export const leftOfMeans = (ledger: Ledger, { reference, amount }: Means, except?: unknown): number =>
  ledger.transactions
    .filter((each) => each.data.PAYMENT_REF_NO === reference && isUnderWay(each.status) && each.reference !== except)
    .reduce((sum, { data }) => sum - rowsOf(data.INVOICE_SHARES).reduce((used, share) => used + Number(share.amount), 0), amount);

/** What buyers say to have paid for an invoice elsewhere, as long as its seller hasn't settled it with that. */
export const unconfirmedFor = (seen: Ledger, means: readonly Means[], invoice: Invoice): number =>
  means.reduce((sum, each) => {
    const settled = paymentsOf(seen, invoice)
      .filter(({ transaction: { data } }) => data.PAYMENT_REF_NO === each.reference)
      .reduce((all, { share }) => all + share.amount, 0);
    const reported = each.reportedFor?.[invoice.reference] ?? 0;
    return sum + Math.max(0, Math.min(reported - settled, leftOfMeans(seen, each)));
  }, 0);

/** The places of the items that a buyer's other payments were for, wherever these come from. */
export const itemsPaid = (ledger: Ledger, gcif: string, { reference }: Invoice, except?: unknown): string[] =>
  ledger.transactions
    .filter((each) => each.gcif === gcif && isUnderWay(each.status) && each.reference !== except)
    .filter(({ data }) => rowsOf(data.EIP_INV_DTLS_RECORDS).some(({ INVOICE_REF_NUMBER }) => INVOICE_REF_NUMBER === reference))
    .flatMap(({ data }) => textOf(data, 'PAID_ITEMS').split(','));

function transfer(transaction: Transaction, debit: Account, taken: number, credit: Account, amount: number, currency: string): void {
  const given = credit.currency === debit.currency ? taken : received(amount, currency, credit.currency);
  move(transaction, { debit, taken, credit, given, currency: credit.currency, isAgreed: true });
}

/** A mandate allows so much a day: whoever gave it hears of each day before the money leaves. */
function tellCollected(ledger: Ledger, { data }: Transaction, invoices: Invoice[], total: number): void {
  const [{ programme, currency }] = invoices;
  const [numbers, sum, seller] = [
    invoices.map(({ number }) => number).join(', '),
    amountWithCurrency(amountText(total, currency), currency),
    nameOf(programme.seller),
  ];
  const title = words(
    `${seller.english} collects ${sum} on ${data.PAYMENT_DATE} for ${numbers}`,
    `تحصّل ${seller.arabic} مبلغ \u2068${sum}\u2069 في ${data.PAYMENT_DATE} عن \u2068${numbers}\u2069`,
  );
  for (const { id, gcif } of ledger.users) if (gcif === programme.buyer) tell(ledger, id, 'MAIL', title);
}

/** Each invoice with what it gets: never more than it costs on that day. */
function sharesIn(
  { ledger, gcif, data, reference }: Asked,
  day: string,
  isApproval: boolean,
): { invoices: Invoice[]; shares: Share[] } | RefusalCode {
  const rows = rowsOf(data.EIP_INV_DTLS_RECORDS ?? data.INV_DTLS_GRID_PI);
  const found = rows.map((row) => findInvoice(ledger, gcif, row.INVOICE_REF_NUMBER));
  const [first] = found;
  if (
    !first ||
    new Set(found).size < rows.length ||
    found.some((each) => each?.programme.id !== first.programme.id || each.currency !== first.currency)
  )
    return 'INVALID_DATA';
  const invoices = found as Invoice[];
  if (invoices.some(({ status }) => status !== 'Accepted')) return inOtherStatus(isApproval);
  // What a second one would have to pay depends on what becomes of the first.
  const known = countsFor(ledger, gcif, first);
  if (invoices.some((invoice) => waitingFor(known, invoice, reference))) return 'PAYMENT_WAITS';
  // Two people may mean to pay the same part: the second has to read first what the other has paid, here or elsewhere.
  const isAsRead = invoices.every((invoice, index) => {
    const { PAID_AMOUNT, REPORTED_AMT } = rows[index];
    const isStill = (read: unknown, units: number) => read === undefined || unitsOf(String(read || '0'), invoice.currency) === units;
    return (
      isStill(PAID_AMOUNT, dueOn(known, invoice, day, reference).paid) &&
      isStill(REPORTED_AMT, unconfirmedFor(seenBy(ledger, gcif), bookOf(ledger).means, invoice))
    );
  });
  if (!isApproval && !isAsRead) return 'PRICE_CHANGED';
  const shares = invoices.map((invoice, index): Share => {
    const { left, discount, penalty, toPay } = dueOn(known, invoice, day, reference);
    const amount = unitsOf(textOf(rows[index], 'PAYMENT_AMT_INV'), invoice.currency);
    const settles = amount === toPay;
    return {
      invoice: invoice.reference,
      amount,
      settles,
      discount: settles ? discount : 0,
      penalty: settles ? penalty : Math.max(0, amount - left),
    };
  });
  if (shares.some(({ amount }) => amount <= 0)) return 'INVALID_DATA';
  const isTooMuch = (share: Share, index: number): boolean => share.amount > dueOn(known, invoices[index], day, reference).toPay;
  return shares.some(isTooMuch) ? 'BILL_PAID' : { invoices, shares };
}

/**
 * Whoever signs has seen the sum that leaves. Should the price change before the last approval, the payment must be made anew. A part that has
 * become the rest, because the other company has paid meanwhile, costs what it did.
 */
const isAsSigned = (data: Fields, shares: Share[]): boolean => {
  const signed = data.INVOICE_SHARES as Share[] | undefined;
  const asBefore = shares.map((share, index) => ({ ...share, settles: share.settles && signed?.[index]?.settles }));
  return !signed || JSON.stringify(signed) === JSON.stringify(asBefore);
};

type Way = 'ACCOUNT' | 'MANDATE' | 'RECORD' | 'ELSEWHERE';
const wayOf = ({ EIP_PAYMENT_MODE: presented, PAY_MODE, PAYON_MODE }: Fields): Way => {
  if (presented) return presented === 'AT' ? 'ACCOUNT' : 'ELSEWHERE';
  return PAY_MODE === 'Offline' ? 'RECORD' : PAYON_MODE === 'AC' ? 'ACCOUNT' : 'MANDATE';
};
const payingAccount = (ledger: Ledger, gcif: string, data: Fields): Account | undefined =>
  findAccount(ledger, gcif, textOf(data, 'INPUT_DEBIT_ACC_NO', 'SEL_DEBIT_ACC_NO', 'EIP_SEL_DEBIT_ACC_NO'));

const totalOf = (shares: Share[]): number => shares.reduce((sum, { amount }) => sum + amount, 0);

/** The account that pays, and the mandate with which the seller takes it from there. Neither, where the money comes in otherwise. */
interface Source {
  debit?: Account;
  mandate?: Mandate;
}

function sourceOf({ ledger, gcif, data }: Asked, way: Way, { buyer, seller }: Programme): Source | RefusalCode {
  if (way === 'ACCOUNT') {
    const debit = gcif === buyer ? payingAccount(ledger, gcif, data) : undefined;
    return debit ? { debit } : 'INVALID_DATA';
  }
  if (way !== 'MANDATE') return {};
  if (gcif !== seller) return 'INVALID_DATA';
  const mandate = bookOf(ledger).mandates.find(
    (each) => each.number === textOf(data, 'DEBIT_UMR') && each.buyer === buyer && each.seller === seller,
  );
  if (!mandate) return 'MANDATE';
  const debit = findAccount(ledger, buyer, mandate.account);
  return debit ? { debit, mandate } : 'INVALID_DATA';
}

/** What other payments take with a mandate on the same day, in the account's currency: in several parts no more leaves than at once. */
const collectedBeside = ({ ledger, data, reference }: Asked, { number, seller }: Mandate, { currency }: Account): number =>
  ledger.transactions
    .filter(
      (each) =>
        each.gcif === seller &&
        isUnderWay(each.status) &&
        each.reference !== reference &&
        each.data.DEBIT_UMR === number &&
        each.data.PAYMENT_DATE === textOf(data, 'PAYMENT_DATE'),
    )
    .reduce((sum, { data: { INPUT_DEBIT_AMOUNT, INPUT_DEBIT_CURRENCY } }) => {
      const unit = String(INPUT_DEBIT_CURRENCY);
      return sum + paid(unitsOf(String(INPUT_DEBIT_AMOUNT), unit), currency, unit);
    }, 0);

const isLater = (day: string): boolean => dateOrder(day) > dateOrder(businessDay());
const isOver = (day: string): boolean => dateOrder(day) < dateOrder(businessDay());

/** Why so much can't leave the account. */
function refuseTaken(asked: Asked, { debit, mandate }: Source, taken: number, isApproval: boolean): RefusalCode | undefined {
  if (!debit) return undefined;
  const { ledger, gcif, data, reference } = asked;
  if (mandate && collectedBeside(asked, mandate, debit) + taken > mandate.most) return 'MANDATE';
  // The money must be there when it leaves.
  if (isApproval && !isLater(textOf(data, 'PAYMENT_DATE')) && lacks(debit, taken)) return 'FUNDS';
  if (mandate) return undefined;
  if (unitsOf(textOf(data, 'INPUT_DEBIT_AMOUNT'), debit.currency) !== taken) return 'RATE';
  const { limit, used } = dailyLimits(ledger, { gcif }, reference);
  return used + inEuro(amountText(taken, debit.currency), debit.currency) > limit ? 'DAILY_LIMIT' : undefined;
}

/** The buyer's word alone settles nothing: the seller finds it among what came in, and settles with it. */
function report({ ledger, data }: Asked, reference: string, { currency, programme: { buyer, seller } }: Invoice, shares: Share[]): void {
  delete data.INVOICE_SHARES;
  bookOf(ledger).means.push({
    kind: 'E',
    reference,
    number: textOf(data, 'EIP_EXT_DEBIT_ACC_NO'),
    buyer,
    seller,
    amount: totalOf(shares),
    currency,
    date: textOf(data, 'PAYMENT_DATE'),
    reportedFor: Object.fromEntries(shares.map((share) => [share.invoice, share.amount])),
  });
}

export const pay =
  (isApproval: boolean): Request =>
  (asked) => {
    const { ledger, gcif, data, reference } = asked;
    const day = textOf(data, 'PAYMENT_DATE');
    if (!isApproval) {
      delete data.INVOICE_SHARES;
      if (!isPaymentDay(day)) return 'PAYMENT_DATE';
    }
    const found = sharesIn(asked, isOver(day) ? businessDay() : day, isApproval);
    if (typeof found === 'string') return found;
    const { invoices, shares } = found;
    const [{ programme, currency }] = invoices;
    const { buyer, seller } = programme;
    if (!isAsSigned(data, shares)) return 'PRICE_CHANGED';

    const total = totalOf(shares);
    const way = wayOf(data);
    if (way === 'RECORD') {
      const means = bookOf(ledger).means.find(
        (each) => each.reference === data.PAYMENT_REF_NO && each.buyer === buyer && each.seller === seller && isKnownTo(gcif)(each),
      );
      if (means?.currency !== currency || total > leftOfMeans(ledger, means, reference)) return 'RECORD_USED';
    }
    const source = sourceOf(asked, way, programme);
    if (typeof source === 'string') return source;
    const { debit, mandate } = source;
    const taken = debit ? paid(total, debit.currency, currency) : 0;
    const refused = refuseTaken(asked, source, taken, isApproval);
    if (refused) return refused;

    describe(data, gcif, invoices, 'OTHER_PARTY', 'INVOICE_NUMBERS');
    const items = textOf(data, 'PAID_ITEMS');
    Object.assign(data, {
      INVOICE_SHARES: shares,
      PAID_ITEM_NAMES:
        items &&
        items
          .split(',')
          .map((place) => invoices[0].items[Number(place)]?.ITEM_DESCRIPTION)
          .join(', '),
      // Where no account of one's own pays, what is settled is the one amount that there is to read.
      ...(debit && !mandate
        ? { INPUT_DEBIT_CURRENCY: debit.currency }
        : { INPUT_DEBIT_AMOUNT: amountText(total, currency), INPUT_DEBIT_CURRENCY: currency }),
    });
    return (transaction) => {
      if (way === 'ELSEWHERE') report(asked, transaction.reference, invoices[0], shares);
      if (!debit) return;
      // Approved too late for its day, it leaves now.
      if (isOver(day)) Object.assign(transaction, { data: { ...data, PAYMENT_DATE: businessDay() }, about: undefined });
      const leave = () =>
        lacks(debit, taken) ? 'FUNDS' : transfer(transaction, debit, taken, accountOf(ledger, seller, currency), total, currency);
      if (isLater(day)) onDay(() => day, leave)(ledger, transaction);
      else leave();
      if (mandate) tellCollected(ledger, transaction, invoices, total);
    };
  };

// ---- virtual accounts: numbers that tell a seller who has paid

export const register: Request = ({ ledger, gcif, data }) => {
  const [number, name, nickname] = ['VIRTUAL_ACNT_NO', 'VR_SUPPLIER_NAME', 'VR_NICK_NAME'].map((field) => textOf(data, field));
  const { virtual } = bookOf(ledger);
  if (!/^\d{6,20}$/.test(number) || !nickname || !textOf(data, 'AUTHENTICATION_NO')) return 'INVALID_DATA';
  if (virtual.some((each) => each.gcif === gcif && each.number === number)) return 'NUMBER_TAKEN';
  return () => void virtual.push({ gcif, number, name, nickname });
};
export const payVirtual =
  (isApproval: boolean): Request =>
  ({ ledger, gcif, data, reference }) => {
    const to = bookOf(ledger).virtual.find((each) => each.gcif === gcif && each.number === data.VIRTUAL_ACC_NO);
    const debit = findAccount(ledger, gcif, textOf(data, 'INPUT_DEBIT_ACC_NO'));
    const currency = textOf(data, 'PAYMENT_CURRENCY');
    const amount = unitsOf(textOf(data, 'PAYMENT_AMOUNT'), currency);
    if (!to || !debit || amount <= 0) return 'INVALID_DATA';
    const taken = paid(amount, debit.currency, currency);
    if (unitsOf(textOf(data, 'INPUT_DEBIT_AMOUNT'), debit.currency) !== taken) return 'RATE';
    const { limit, used } = dailyLimits(ledger, { gcif }, reference);
    if (used + inEuro(amountText(taken, debit.currency), debit.currency) > limit) return 'DAILY_LIMIT';
    if (isApproval && lacks(debit, taken)) return 'FUNDS';
    Object.assign(data, { SUPPLIER_NAME: to.name, INPUT_DEBIT_CURRENCY: debit.currency });
    return (transaction) => transfer(transaction, debit, taken, accountOf(ledger, 'HARBOUR', currency), amount, currency);
  };

/** What an invoice costs is what was paid, what was let off, and what is still open. */
audits.push((ledger) =>
  bookOf(ledger).invoices.flatMap((invoice) => {
    // What waits is judged once it is approved.
    const shares = paymentsOf(seenBy(ledger, invoice.programme.buyer), invoice).map(({ share }) => share);
    const [paidIn, letOff] = [
      shares.reduce((sum, { amount, penalty }) => sum + amount - penalty, invoice.paidBefore),
      shares.reduce((sum, { discount }) => sum + discount, 0),
    ];
    const isRight = shares.some(({ settles }) => settles) ? paidIn + letOff === invoice.amount : paidIn <= invoice.amount;
    return isRight ? [] : [`${invoice.number}: costs ${invoice.amount}, and ${paidIn} was paid with ${letOff} let off.`];
  }),
);
