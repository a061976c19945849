// Funds that companies may buy, and what they have of them. A holding is an account that counts units: buying and selling is booked like a payment.
import { accountName } from '../account-label';
import { asTaken, move } from '../booking';
import type { Account } from '../data/accounts';
import { equivalent } from '../data/holdings';
import { dateText } from '../dates';
import type { Ledger } from '../ledger';
import { amountText } from '../money';
import { paid, received } from '../payments/rates';
import { productName } from '../product-names';
import { refusals, type RefusalCode } from '../refusals';
import type { Fields, Transaction } from '../transactions';
import { words, type Pair, type Words } from '../words';

export interface Fund {
  /** The kind, which forms show and keep as it reads. */
  code: Words;
  name: Words;
  currency: string;
  /** Price of one unit, and the least that can be put in or taken out, in smallest units of the currency. */
  nav: number;
  least: number;
  /** Money-market funds have forms of their own. */
  isMoneyMarket: boolean;
}
const fund = (code: Words, name: Pair, currency: string, nav: number, least: number, isMoneyMarket = false): Fund => ({
  code,
  name: productName(...name),
  currency,
  nav,
  least,
  isMoneyMarket,
});
const shares = productName('Shares', 'أسهم');
const bonds = productName('Bonds', 'سندات');
export const cash = productName('Cash', 'نقد');
export const funds: Fund[] = [
  fund(shares, ['Shares Europe', 'أسهم أوروبا'], 'EUR', 12_50, 500_00),
  fund(shares, ['Shares Japan', 'أسهم اليابان'], 'JPY', 1250, 100_000),
  fund(bonds, ['Bonds World', 'سندات العالم'], 'USD', 101_35, 1_000_00),
  fund(bonds, ['Bonds Gulf', 'سندات الخليج'], 'KWD', 10_250, 300_000),
  fund(cash, ['Money market euro', 'سوق النقد باليورو'], 'EUR', 10_40, 1_000_00, true),
  fund(cash, ['Money market dollar', 'سوق النقد بالدولار'], 'USD', 10_15, 1_000_00, true),
];

/** The units that a company has of a fund. The balance is in ten-thousandths of a unit. */
export interface Holding extends Account {
  fund: Fund;
  /** Units that can't be sold yet. */
  locked: number;
  /** What was paid for the units that are there. */
  invested: number;
  /** The account that gets the money when units are sold. */
  paysTo: string;
}
const type = words('Fund', 'صندوق');
const holding = (gcif: string, number: string, of: Fund, paysTo: string, balance = 0, locked = 0, invested = 0): Holding => ({
  gcif,
  number,
  name: of.name,
  type,
  currency: `${of.code.english} ${of.name.english}`,
  balance,
  overdraft: 0,
  fund: of,
  locked,
  invested,
  paysTo,
});
export const seededHoldings = (): Holding[] => [
  holding('CEDAR', 'F70011', funds[0], '001204829077', 4_000_0000, 500_0000, 44_000_00),
  holding('CEDAR', 'F70012', funds[4], '001204829077', 1_000_0000, 0, 10_000_00),
];

export const unitsText = (units: number): string => (units / 10_000).toFixed(4);
/** Exact, whatever the size. */
const share = (units: number, times: number, of: number): number => Number((BigInt(units) * BigInt(times)) / BigInt(of));
export const worth = (units: number, { nav }: Fund): number => share(units, nav, 10_000);
/** Units that are so many percent of a holding. */
export const shareOf = ({ balance }: Holding, percent: unknown): number => Math.floor((balance * Number(percent)) / 100);
const unitsFor = (amount: number, { nav }: Fund): number => share(amount, 10_000, nav);

export const holdingsOf = ({ funds: all }: Ledger, gcif: string): Holding[] => all.filter((each) => each.gcif === gcif && each.balance > 0);
export const findHolding = (ledger: Ledger, gcif: string, number: unknown): Holding | undefined =>
  holdingsOf(ledger, gcif).find((each) => each.number === number);
const reads = ({ english, arabic }: Words, text: unknown): boolean => [english, arabic].includes(String(text));
export const isOfKind = ({ code }: Fund, kind: unknown): boolean => reads(code, kind);
export const findFund = (kind: unknown, name: unknown): Fund | undefined =>
  funds.find((each) => isOfKind(each, kind) && reads(each.name, name));

function holdingIn(ledger: Ledger, gcif: string, of: Fund, paysTo: string): Holding {
  const known = ledger.funds.find((each) => each.gcif === gcif && each.fund === of);
  if (!known) ledger.funds.push(holding(gcif, `F${70_020 + ledger.funds.length}`, of, paysTo));
  return known ?? ledger.funds.at(-1)!;
}

/**
 * An order is for units, or for an amount in the fund's currency. The one that was signed is booked as it stands; the other follows from
 * it.
 */
export type Order = { units: number } | { amount: number };
export const valueOf = (order: Order, of: Fund): number => ('units' in order ? worth(order.units, of) : order.amount);

/** Buys units for an amount of the account's money, or for what an order says. */
export function buy(
  ledger: Ledger,
  transaction: Transaction,
  debit: Account,
  of: Fund,
  wanted: { taken: number } | Order,
): RefusalCode | undefined {
  const amount = 'taken' in wanted ? received(wanted.taken, debit.currency, of.currency) : valueOf(wanted, of);
  const taken = 'taken' in wanted ? wanted.taken : paid(amount, debit.currency, of.currency);
  if (!(taken > 0 && amount >= of.least)) return 'FUND_LEAST';
  const into = holdingIn(ledger, transaction.gcif, of, debit.number);
  const refused = move(transaction, {
    debit,
    taken,
    credit: into,
    given: 'units' in wanted ? wanted.units : unitsFor(amount, of),
    currency: into.currency,
  });
  if (!refused) into.invested += amount;
  return refused;
}

/** Units that are worth at least so much. */
function unitsWorth(amount: number, of: Fund): number {
  const units = unitsFor(amount, of);
  return worth(units, of) < amount ? units + 1 : units;
}

const unitsIn = (order: Order, of: Fund): number => ('units' in order ? order.units : unitsWorth(order.amount, of));
/** Why these units can't be sold, or not into this account or fund. */
function refuseSale({ from: { fund, balance, locked }, order, to }: Sale): RefusalCode | undefined {
  const units = unitsIn(order, fund);
  if (!(units > 0 && units <= balance - locked)) return 'FUND_LESS';
  if (to === fund) return 'SAME_ACCOUNT';
  return 'nav' in to && received(valueOf(order, fund), fund.currency, to.currency) < to.least ? 'FUND_LEAST' : undefined;
}

/** Units to sell, for money or for units of another fund. */
export interface Sale {
  from: Holding;
  order: Order;
  to: Account | Fund;
}
/** Refuses a sale that can't be carried out, before anybody has to approve it. Otherwise writes down what the units are worth. */
export function checkSale(data: Fields, sale?: Sale): Words[] {
  const refused = sale ? refuseSale(sale) : 'FUND_LESS';
  if (!sale || refused) return [refusals[refused ?? 'FUND_LESS']];
  const { fund } = sale.from;
  Object.assign(data, asTaken(valueOf(sale.order, fund), fund.currency));
  return [];
}

/** Sells units, or moves what they are worth into another fund. */
export function sell(ledger: Ledger, transaction: Transaction, sale?: Sale): RefusalCode | undefined {
  if (!sale) return 'FUND_LESS';
  const unsold = refuseSale(sale);
  if (unsold) return unsold;
  const { from, order, to } = sale;
  const units = unitsIn(order, from.fund);
  const isFund = 'nav' in to;
  const there = received(valueOf(order, from.fund), from.fund.currency, to.currency);
  const credit = isFund ? holdingIn(ledger, transaction.gcif, to, from.paysTo) : to;
  const invested = share(from.invested, units, from.balance);
  const refused = move(transaction, {
    debit: from,
    taken: units,
    credit,
    given: isFund ? unitsFor(there, to) : there,
    currency: credit.currency,
  });
  if (refused) return refused;
  from.invested -= invested;
  if (isFund) (credit as Holding).invested += there;
  return undefined;
}

/** The account in which a company has all its funds. */
export const investmentAccount = (gcif: string): string => `I-${gcif}`;

export const holdingRow = (each: Holding, wanted = 'EUR'): Fields => {
  const {
    gcif,
    number,
    fund: { code, name, currency, nav, least },
    balance,
    locked,
    invested,
  } = each;
  const text = (units: number) => amountText(units, currency);
  return {
    FUND_CURR: currency,
    INVST_ACC_NO: number,
    INVEST_ACCOUNT: investmentAccount(gcif),
    FUND_NAME: name,
    FUND_CODE: code,
    UNIT_HELD: unitsText(balance),
    NAV_MF: text(nav),
    MIN_REDEEM_AMOUNT: text(least),
    CLR_HELD_UNIT: unitsText(balance - locked),
    MV_CLEAR_HELD_UNIT: text(worth(balance - locked, each.fund)),
    LOCKED_UNIT: unitsText(locked),
    MV_LOCKED_UNIT: text(worth(locked, each.fund)),
    VALUE_DATE: dateText(new Date()),
    WORTH: text(worth(balance, each.fund)),
    INVESTED: text(invested),
    ...equivalent(worth(balance, each.fund), currency, wanted),
  };
};
export const holdingRows = (ledger: Ledger, gcif: string, wanted?: string): Fields[] =>
  holdingsOf(ledger, gcif).map((each) => {
    const account = ledger.accounts.find(({ number }) => number === each.paysTo)!;
    return { ...holdingRow(each, wanted), SETTLEMENT_ACC_NO: accountName(account), SETTLEMENT_CURRENCY: account.currency };
  });
