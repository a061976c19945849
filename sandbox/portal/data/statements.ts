import { chargesOn, creditsOf, movedAt } from '../booking';
import { dateText, timeText } from '../dates';
import { amountText } from '../money';
import type { Fields, Transaction } from '../transactions';
import { inBoth, words, type Words } from '../words';
import { current, type Account } from './accounts';
import { companies } from './companies';

/** The document that belongs to a line: a scanned cheque, or an advice. */
export type Paper = '' | 'CHEQUE' | 'SWIFT' | 'CREDIT' | 'DEBIT';
type Entry = [text: Words, least: number, most: number, paper?: Paper];

const dealings: Entry[] = [
  [words('Card sales', 'مبيعات البطاقات'), 120_00, 4_800_00],
  [words('Invoice Nile Textiles', 'فاتورة النيل للمنسوجات'), 900_00, 18_500_00, 'CREDIT'],
  [words('Temporary staff', 'عمالة مؤقتة'), -3_400_00, -1_900_00, 'DEBIT'],
  [words('Fuel', 'وقود'), -1_150_00, -380_00],
  [words('Invoice Blue Harbour Hotels', 'فاتورة فنادق الميناء الأزرق'), 2_200_00, 9_700_00, 'CREDIT'],
  [words('Freight', 'الشحن'), -7_900_00, -640_00, 'SWIFT'],
  [words('Supplier Anatolia Packaging', 'المورد الأناضول للتغليف'), -8_800_00, -450_00, 'CHEQUE'],
  [words('Bank charges', 'رسوم بنكية'), -45_00, -5_00],
  [words('Customs duties', 'رسوم جمركية'), -6_000_00, -4_200_00],
  [words('Refund', 'استرداد'), 15_00, 320_00],
];
const setAside: Entry[] = [
  [words('From the operating account', 'من حساب التشغيل'), 400_00, 9_500_00],
  [words('Tax refunded', 'استرداد ضريبي'), 12_00, 240_00],
  [words('To the operating account', 'إلى حساب التشغيل'), -9_000_00, -350_00],
];

/** The same numbers at every start, so that a test or a demonstration can rely on them. */
function repeatable(seed: number): () => number {
  let state = seed;
  return () => (state = (state * 48271) % 2147483647) / 2147483647;
}

interface Line {
  reference: string;
  /** When the bank booked it. */
  on: Date;
  /** The day from which it counts, where that is another. */
  value?: string;
  text: Words;
  /** What the payer has written about it. */
  purpose?: unknown;
  units: number;
  paper: Paper;
}

/** The main accounts have seven lines a day, the others one every other day. All go back a year or more. */
const busy: Record<string, number> = { '001204821901': 5000, '002310450017': 3000 };

const hour = 60 * 60 * 1000;
/** The made-up lines end here. They stay as they were, however long the bank runs. */
const opened = Date.now();

/** During the bank's working day, the newest line first. */
function bookedAt(index: number, perDay: number, everyDays: number): Date {
  const today = opened - (opened % (24 * hour));
  const daysAgo = Math.floor(index / perDay) * everyDays;
  const end = daysAgo ? 17 * hour : opened - today;
  const start = Math.min(8 * hour, end / 2);
  return new Date(today - daysAgo * 24 * hour + end - ((end - start) * ((index % perDay) + 1)) / (perDay + 1));
}

/** From the latest line back to the oldest. At no time was there less than the overdraft allows, nor far more than now. */
function historyOf({ number, type, overdraft }: Account, balance: number): Line[] {
  const random = repeatable(Number(number.slice(-6)));
  const length = busy[number] ?? 190;
  const entries = type === current ? dealings : setAside;
  // Payments of the portal lie between these lines: they need room.
  const lowest = Math.abs(balance) / 4 - overdraft;
  const highest = 2 * Math.abs(balance) + 50_000_00;
  let after = balance;
  const entry = (): Pick<Line, 'text' | 'paper' | 'units'> => {
    const [text, least, most, paper = ''] = entries[Math.floor(random() * entries.length)];
    const units = Math.round(least + random() * (most - least));
    const before = after - units;
    if (units > 0 ? before < lowest : before > highest) return entry();
    after = before;
    return { text, paper, units };
  };
  return Array.from({ length }, (_, index) => ({
    reference: `S${number.slice(-4)}${String(length - index).padStart(5, '0')}`,
    on: busy[number] ? bookedAt(index, 7, 1) : bookedAt(index, 1, 2),
    ...entry(),
  }));
}

const isSame = ({ number }: Account, other?: Account): boolean => other?.number === number;

/** Names the other side first: a list may cut the end of the text. */
const beginningWith = (other: unknown, name: Words): Words => {
  const [english, arabic] = inBoth(other);
  return other ? words(`${english}, ${name.english}`, `\u2068${arabic}\u2069، ${name.arabic}`) : name;
};

/** What payments of the portal have taken from the account and given to it, the newest first. */
const booked = (account: Account, transactions: readonly Transaction[]): Line[] =>
  transactions.toReversed().flatMap((transaction) => {
    const { reference, booking, name, data, about = {} } = transaction;
    const given = booking ? creditsOf(booking).filter(({ credit }) => isSame(account, credit)) : [];
    const charges = booking ? chargesOn(account.number, booking) : 0;
    if (!booking || !(isSame(account, booking.debit) || given.length || charges)) return [];
    const isPayer = isSame(account, booking.debit);
    // Another company may have made the transaction, and collected the money from this account.
    const payee = transaction.gcif === account.gcif ? about.TXN_TO : companies[transaction.gcif];
    const payer = booking.debit.gcif === account.gcif ? booking.debit.name : companies[booking.debit.gcif];
    const line: Line = {
      reference,
      on: movedAt(transaction),
      value: String(data.INPUT_VALUE_DATE || data.PAYMENT_DATE || '') || undefined,
      text: beginningWith(isPayer ? payee : payer, name),
      purpose: about.TXN_PURPOSE,
      units: isPayer ? -booking.taken : given.reduce((sum, each) => sum + each.given, 0),
      paper: isPayer ? 'DEBIT' : 'CREDIT',
    };
    const ofCharges: Line = { ...line, reference: `${reference}C`, text: words('Charges', 'رسوم'), units: -charges, paper: '' };
    return [...(charges ? [ofCharges] : []), ...(isPayer || given.length ? [line] : [])];
  });

const known = new WeakMap<Account, { state: string; lines: Fields[] }>();

/** An account's statement, newest line first. Its lines add up to the balance: the oldest is what was there before. */
export function statement(account: Account, transactions: readonly Transaction[] = []): Fields[] {
  const { number, currency, balance } = account;
  const own = booked(account, transactions);
  const state = [balance, ...own.map(({ reference, text }) => reference + text.english)].join();
  const before = known.get(account);
  if (before?.state === state) return before.lines;

  // New bookings of the portal don't change the older lines.
  const history = account.isNew ? [] : historyOf(account, balance - own.reduce((sum, { units }) => sum + units, 0));
  // The statement keeps its length: a new line pushes the oldest out.
  const most = account.isNew ? own.length : history.length;
  const all = [...own, ...history].sort((one, other) => other.on.getTime() - one.on.getTime()).slice(0, most);
  if (!account.isNew) {
    const rest = balance - all.slice(0, -1).reduce((sum, { units }) => sum + units, 0);
    all.push({ ...all.pop()!, text: words('Balance brought forward', 'الرصيد المرحّل'), units: rest, paper: '' });
  }
  let after = balance;
  const lines = all.map(({ reference, on, value, text, purpose, units, paper }) => {
    const line = {
      TXN_REF_NUM: reference,
      UNIQ_TXN_REF_NO: reference,
      UNQ_LEG_NO: '1',
      ACCOUNT_NUMBER: number,
      PORTAL_ACC_ID: number,
      TXN_DATE: timeText(on),
      TRANSACTION_DATE: dateText(on),
      VALUE_DATE: value ?? dateText(on),
      DESCRIPTION: text,
      PAYMENT_DETAILS: purpose ?? '',
      PAPER: paper,
      TXN_AMOUNT: amountText(units, currency),
      DR_CR_IND: units < 0 ? 'D' : 'C',
      OD_CCY_CODE: currency,
      BALANCE_AMT: amountText(after, currency),
    };
    after -= units;
    return line;
  });
  known.set(account, { state, lines });
  return lines;
}
