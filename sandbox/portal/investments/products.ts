// The deposits that the bank offers, and what becomes of an order for one.
import type { Account } from '../data/accounts';
import { dateOrder, dayInWords } from '../dates';
import type { Ledger, User } from '../ledger';
import { amountText, unitsOf } from '../money';
import { received } from '../payments/rates';
import { productName } from '../product-names';
import type { RefusalCode } from '../refusals';
import type { Fields } from '../transactions';
import { words, type Pair, type Words } from '../words';
import { depositRow, newDeposit, type AtEnd, type Deposit } from './deposits';
import { findPlace } from './places';
import { daysBetween, depositCurrencies, depositRate, percent } from './terms';

interface Product {
  code: string;
  name: Words;
  /** "8" is money on call: it has no term, but days of notice. */
  type: '0' | '8';
  days: [least: number, most: number];
  /** In euro cents. */
  amount: [least: number, most: number];
  /** Hundredths of a percent beside the usual rate. */
  margin: number;
}
const product = (code: string, name: Pair, type: '0' | '8', days: Product['days'], amount: Product['amount'], margin: number): Product => ({
  code,
  name: productName(...name),
  type,
  days,
  amount,
  margin,
});
export const products: Product[] = [
  product('TDFIX', ['Fixed deposit', 'وديعة لأجل'], '0', [30, 1830], [1_000_00, 2_000_000_00], 0),
  product('TDSHR', ['Short deposit', 'وديعة قصيرة'], '0', [1, 92], [25_000_00, 5_000_000_00], 5),
  product('CALL', ['Call deposit', 'وديعة تحت الطلب'], '8', [0, 0], [1_000_00, 2_000_000_00], -50),
];

export const limitsIn = ({ amount }: Product, currency: string): number[] => amount.map((units) => received(units, 'EUR', currency));
export const rateOf = ({ margin }: Product, currency: string, days: number): number => Math.max(0, depositRate(currency, days) + margin);

/** By how much the rates for these currencies rise between an order and its approval. */
const rises: Record<string, number> = { AED: 5, GBP: 5 };
export const riseOf = ({ SERVICE_CCY }: Fields): number => rises[String(SERVICE_CCY)] ?? 0;
/** The present rate, if it isn't the one that the order names. */
export function newRate({ BOOK_PRD_CD, SERVICE_CCY, BOOKING_DATE, MATURITY_DATE, RATE }: Fields): string | undefined {
  const [wanted, currency] = [productNamed(BOOK_PRD_CD), String(SERVICE_CCY)];
  if (!wanted || !rises[currency]) return undefined;
  const before = rateOf(wanted, currency, MATURITY_DATE ? daysBetween(String(BOOKING_DATE), String(MATURITY_DATE)) : 0);
  return percent(before) === RATE ? percent(before + rises[currency]) : undefined;
}

const isFor = (each: Product, currency: string, units: number, days: number): boolean => {
  const [least, most] = limitsIn(each, currency);
  return days >= each.days[0] && days <= each.days[1] && units >= least && units <= most;
};

/** The deposits that a company may choose for an amount and a term, as lists show them. */
export const offered = (currency: string, units: number, days: number): Fields[] =>
  (depositCurrencies.includes(currency) ? products : [])
    .filter((each) => each.type === '0' && isFor(each, currency, units, days))
    .map((each) => {
      const [MIN_AMT, MAX_AMT] = limitsIn(each, currency).map((units) => amountText(units, currency));
      return {
        SERVICE_CATEGORY: each.name,
        RATE: percent(rateOf(each, currency, days)),
        SERVICE_CCY: currency,
        MIN_AMT,
        MAX_AMT,
        MIN_TENOR: String(each.days[0]),
        MAX_TENOR: String(each.days[1]),
      };
    });

const frequencies: Record<string, string> = {
  LBL_DAIL: 'D',
  LBL_WEEK: 'W',
  LBL_MON: 'M',
  LBL_QUAT: 'Q',
  LBL_HYEARLY: 'H',
  LBL_YEARLY: 'Y',
};
const productNamed = (named: unknown): Product | undefined =>
  products.find(({ code, name }) => [code, name.english, name.arabic].includes(String(named)));

export interface Order {
  debit: Account;
  taken: number;
  deposit: Deposit;
}

/** The deposit that a form has asked for. It begins today, at the rate that was signed; a refusal where the bank has no such thing. */
export function orderedDeposit(ledger: Ledger, gcif: string, data: Fields): Order | RefusalCode {
  const text = (name: string) => String(data[name] ?? '');
  const debit = findPlace(ledger, gcif, data.INPUT_DEBIT_ACC_NO) ?? findPlace(ledger, gcif, data.INPUT_DEBIT_ORG_ACC_NO);
  const wanted = productNamed(data.BOOK_PRD_CD || data.SERVICE_CATEGORY);
  const currency = text('SERVICE_CCY');
  if (!debit || !wanted || !depositCurrencies.includes(currency)) return 'DEPOSIT';
  const ends = wanted.type === '0' ? text('MATURITY_DATE') : '';
  // The approval may come on a later day: the last day that the maker agreed to stays.
  const days = ends ? daysBetween(text('BOOKING_DATE'), ends) : 0;
  const taken = unitsOf(text('INPUT_DEBIT_AMOUNT'), debit.currency);
  const usual = rateOf(wanted, currency, days);
  const rate = [usual, usual + (rises[currency] ?? 0)].find((each) => percent(each) === text('RATE'));
  const isOffered = taken > 0 && isFor(wanted, currency, received(taken, debit.currency, currency), days);
  if (!isOffered || rate === undefined || dateOrder(ends) <= Date.now()) return 'DEPOSIT';
  const [principalTo, interestTo] = ['PPL_ACC_NUM', 'INT_ACC_NUM'].map(
    (field) => findPlace(ledger, gcif, data[field])?.number ?? debit.number,
  );
  return {
    debit,
    taken,
    deposit: newDeposit(ledger, {
      gcif,
      currency,
      name: wanted.name,
      rate,
      ends,
      term: days,
      margin: wanted.margin,
      principalTo,
      interestTo,
      notice: Number(data.CALLNOTICE_PERIOD ?? 0),
      atEnd: ['', 'N'].includes(text('AUTO_RENEW')) ? 'SET_AS_INST' : (text('AUTO_RENEW') as AtEnd),
      every: frequencies[text('INTEREST_FREQ')] ?? '',
    }),
  };
}

/** Deposits that are approved and have yet to begin. Until then the money is in the paying account. */
export const comingDeposits = (ledger: Ledger, user: User): Fields[] =>
  ledger.later.flatMap(({ day, transaction }) => {
    const order = transaction.gcif === user.gcif && ['BOKING', 'CBKING'].includes(transaction.functionCode);
    const found = order && orderedDeposit(ledger, user.gcif, transaction.data);
    if (!found || typeof found === 'string') return [];
    const { debit, taken, deposit } = found;
    const balance = received(taken, debit.currency, deposit.currency);
    const { english, arabic } = deposit.name;
    return {
      ...depositRow({ ...deposit, number: transaction.reference, balance, began: day, since: day }, user),
      // The name says when it begins: phones show little more of a deposit.
      DEPOSIT_NAME: words(`${english}, begins on ${dayInWords(day).english}`, `${arabic}، تبدأ في ${dayInWords(day).arabic}`),
      STATUS: 'Booked',
      STATUS_DESC: words(`Begins on ${dayInWords(day).english}`, `تبدأ في ${dayInWords(day).arabic}`),
      MENUS_AVAILABLE: ['DEPOSIT_DETAILS'],
      redeem_flag: 'N',
      ENTL_ACTIONS_LIST: '',
    };
  });
