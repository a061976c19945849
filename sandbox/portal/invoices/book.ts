import { awaitsApproval, isUnderWay } from '../approvals';
import { companies } from '../data/companies';
import { dateOrder, daysFromNow } from '../dates';
import { daysAfter } from '../investments/terms';
import type { Ledger } from '../ledger';
import { amountText, unitsOf } from '../money';
import { businessDay } from '../payments/days';
import type { Fields, Transaction } from '../transactions';
import { words, type Pair } from '../words';
import { lineUnits } from './sums';

/** Two products of the bank do the same, each with lists and codes of its own. */
export type Product = 'RP' | 'EIP';

/** What a buyer and a seller have agreed on. */
export interface Programme {
  id: string;
  name: Pair;
  product: Product;
  buyer: string;
  seller: string;
}
export const programmes: readonly Programme[] = [
  { id: 'R1', name: ['Fresh food', 'أغذية طازجة'], product: 'RP', buyer: 'CEDAR', seller: 'HARBOUR' },
  { id: 'R2', name: ['Packaging', 'مواد التغليف'], product: 'RP', buyer: 'HARBOUR', seller: 'CEDAR' },
  { id: 'E1', name: ['Fish market', 'سوق السمك'], product: 'EIP', buyer: 'CEDAR', seller: 'HARBOUR' },
];
export const findProgramme = (id: unknown): Programme | undefined => programmes.find((each) => each.id === String(id).split(' - ').at(-1));

const catalogue: [
  programme: string,
  code: string,
  name: string,
  category: string,
  unit: string,
  most: string,
  prices: Record<string, string>,
][] = [
  ['R1', 'SAL-1', 'Salmon, whole', 'Fish', 'kg', '5000', { EUR: '11.35', KWD: '3.785', JPY: '1832' }],
  ['R1', 'PRW-5', 'Prawns, frozen', 'Fish', 'box', '800', { EUR: '42.90', KWD: '14.305', JPY: '6924' }],
  ['R1', 'ICE-2', 'Ice, crushed', 'Supplies', 'kg', '99999', { EUR: '0.125', KWD: '0.041', JPY: '20' }],
  ['R2', 'BOX-L', 'Boxes, large', 'Packaging', 'piece', '20000', { EUR: '0.78', GBP: '0.66' }],
  ['E1', 'TUN-3', 'Tuna loins', 'Fish', 'kg', '2000', { EUR: '18.40', KWD: '6.137' }],
  ['E1', 'MUS-1', 'Mussels', 'Fish', 'sack', '500', { EUR: '27.50', KWD: '9.171' }],
];
export const itemsFor = (programme: unknown, currency: unknown): Fields[] =>
  catalogue
    .filter(([id, , , , , , prices]) => id === findProgramme(programme)?.id && String(currency) in prices)
    .map(([, ITEM_CODE, ITEM_DESCRIPTION, ITEM_CATEGORY, UOM, MAX_QTY, prices]) => ({
      ITEM_CODE,
      ITEM_DESCRIPTION,
      ITEM_CATEGORY,
      UOM,
      MIN_QTY: '1',
      MAX_QTY,
      UNIT_PRICE: prices[String(currency)],
      CURRENCY_ITEM: currency,
      CURRENCY_PO: currency,
    }));
export const currenciesFor = (programme: unknown): string[] => [
  ...new Set(catalogue.filter(([id]) => id === findProgramme(programme)?.id).flatMap(([, , , , , , prices]) => Object.keys(prices))),
];

export type Status = 'Raised' | 'Accepted' | 'Rejected' | 'Cancelled' | 'Written off';
const statusWords: Record<string, Pair> = {
  Raised: ['Raised', 'صادرة'],
  Accepted: ['Accepted', 'مقبولة'],
  Rejected: ['Rejected', 'مرفوضة'],
  Cancelled: ['Cancelled', 'ملغاة'],
  'Written off': ['Written off', 'مشطوبة'],
  'Part paid': ['Paid in part', 'مسددة جزئياً'],
  Paid: ['Paid', 'مسددة'],
  Overdue: ['Overdue', 'متأخرة'],
  'Decision waits': ['Waits for approval', 'بانتظار الاعتماد'],
  Reported: ['Paid elsewhere, the seller confirms it', 'سُددت لدى بنك آخر، بانتظار تأكيد البائع'],
  'Payment waits': ['Payment waits for approval', 'الدفعة بانتظار الاعتماد'],
};

export interface Change {
  on: string;
  what: Pair;
  remarks: string;
  from?: string;
  to?: string;
}
/** The files that came with it: their titles, and the name under which each company asks for them. */
export type Papers = { title: string; names: Record<string, string> }[];
interface Document {
  programme: Programme;
  /** The bank's own reference; `number` is the companies'. */
  reference: string;
  number: string;
  currency: string;
  date: string;
  due: string;
  items: Fields[];
  amount: number;
  status: Status;
  changes: Change[];
  papers?: Papers;
  refusal?: { on: string; reason: string; remarks: string };
}
export interface Order extends Document {
  /** What the buyer has added for the seller. */
  validUntil?: string;
  remarks?: string;
}
/** A discount for paying early, or a penalty for paying late. */
interface Terms {
  days: number;
  amount: number;
  /** In percent, if it was given so: it then stays the same when the invoice changes. */
  rate?: string;
}
export interface Invoice extends Document {
  discount: number;
  /** In percent, where it was given so. */
  discountRate?: string;
  tax: number;
  early?: Terms;
  late?: Terms;
  orders: string[];
  /** Amounts that were taken off later, each with its reason. */
  adjustments?: Fields[];
  /** What was paid before the bank's records of payments begin. */
  paidBefore: number;
}

/** The terms of payment under the names that the forms have. */
export const termsOf = ({ early, late, currency }: Invoice): Fields => ({
  ...(early && {
    EARLY_PYMNT_DAYS: String(early.days),
    EARLY_PYMNT_DISC_AMT: amountText(early.amount, currency),
    EARLY_PYMNT_DISC_RATE: early.rate,
  }),
  ...(late && {
    LATE_PYMNT_DAYS: String(late.days),
    ...(late.rate ? { LATE_PYMNT_PENALTY_RATE: late.rate } : { LATE_PYMNT_PENALTY_AMT: amountText(late.amount, currency) }),
  }),
});

/** The days until and after which an invoice has another price, and the difference. */
export const whenToPay = ({ early, late, date, due, currency }: Invoice): Fields => ({
  INVOICE_DUE_DATE: due,
  EAR_PYMNT_DISCAMT_RECV: amountText(early?.amount ?? 0, currency),
  EARLY_UNTIL: early ? daysAfter(date, early.days) : '',
  LATE_PYMNTAMT_RECV: amountText(late?.amount ?? 0, currency),
  LATE_AFTER: late ? daysAfter(due, late.days) : '',
});

export const movedByBank: Record<string, Pair> = {
  AC: ['Account Transfer', 'تحويل من الحساب'],
  DM: ['Direct debit under a mandate', 'خصم مباشر بموجب تفويض'],
};
export const paidOtherwise: Record<string, Pair> = {
  X: ['Cheque', 'شيك'],
  C: ['Cash', 'نقد'],
  N: ['Credit note', 'إشعار دائن'],
  E: ['Transfer from another bank', 'تحويل من بنك آخر'],
  T: ['Clearing', 'مقاصة'],
  O: ['Other', 'أخرى'],
};
/** Money that came in another way and may settle invoices: a cheque, a credit note. */
export interface Means {
  kind: string;
  reference: string;
  number: string;
  buyer: string;
  seller: string;
  amount: number;
  currency: string;
  date: string;
  /** The invoices that a buyer says it is for, with the amount for each, until the seller agrees. */
  reportedFor?: Record<string, number>;
}

/** Whether this money can settle invoices for a company. Money that a buyer has only reported can't do so for the buyer. */
export const isKnownTo =
  (gcif: string) =>
  ({ reportedFor, seller }: Means): boolean =>
    !reportedFor || gcif === seller;

/** Permits a seller to collect money from a buyer's account. */
export interface Mandate {
  number: string;
  buyer: string;
  seller: string;
  account: string;
  /** The limit for one day, in the account's currency. */
  most: number;
}

interface Book {
  orders: Order[];
  invoices: Invoice[];
  means: Means[];
  mandates: Mandate[];
  /** Virtual accounts that a buyer pays into, by company. */
  virtual: { gcif: string; number: string; name: string; nickname: string }[];
}

export const sumOf = (items: Fields[], currency: string): number => items.reduce((sum, item) => sum + lineUnits(item, currency), 0);
export const taxOf = (items: Fields[], currency: string): number =>
  items.reduce((sum, { TAX_AMT }) => sum + unitsOf(String(TAX_AMT ?? ''), currency), 0);

const line = (programme: string, currency: string, index: number, quantity: number, tax = '0'): Fields => {
  const item = itemsFor(programme, currency)[index];
  const row = { ...item, QUANTITY: String(quantity), DISC_PERC: '0.00', DISC_AMTT: '0.00', TAX_AMT: tax };
  return { ...row, TOTAL_AMOUNT: amountText(lineUnits(row, currency), currency) };
};

type Seed = Partial<Invoice> & { of: string; number: string; currency: string; items: Fields[]; issued: number; dueIn: number };
const seeded = ({ of, issued, dueIn, ...seed }: Seed, index: number): Invoice => ({
  programme: findProgramme(of)!,
  reference: `I${String(index + 1).padStart(5, '0')}`,
  date: daysFromNow(issued),
  due: daysFromNow(dueIn),
  status: 'Accepted',
  changes: [],
  discount: 0,
  tax: taxOf(seed.items, seed.currency),
  orders: [],
  paidBefore: 0,
  amount: sumOf(seed.items, seed.currency) + taxOf(seed.items, seed.currency),
  ...seed,
});

const openBook = (): Book => {
  const orders = [
    ['R1', 'PO-301', 'EUR', [line('R1', 'EUR', 0, 400), line('R1', 'EUR', 2, 900)]],
    ['R1', 'PO-302', 'EUR', [line('R1', 'EUR', 1, 30)]],
    ['E1', 'PO-801', 'EUR', [line('E1', 'EUR', 0, 120)]],
  ] as const;
  return {
    orders: orders.map(([of, number, currency, items], index) => ({
      programme: findProgramme(of)!,
      reference: `P${String(index + 1).padStart(5, '0')}`,
      number,
      currency,
      date: daysFromNow(-6),
      due: daysFromNow(24),
      items: [...items],
      amount: sumOf([...items], currency),
      status: index === 1 ? 'Raised' : 'Accepted',
      changes: [],
    })),
    invoices: [
      {
        of: 'R1',
        number: 'HF-1001',
        currency: 'EUR',
        issued: -2,
        dueIn: 28,
        items: [line('R1', 'EUR', 0, 200, '158.90')],
        early: { days: 10, amount: 4858 },
      },
      {
        of: 'R1',
        number: 'HF-1002',
        currency: 'KWD',
        issued: -9,
        dueIn: 21,
        items: [line('R1', 'KWD', 0, 325), line('R1', 'KWD', 2, 333)],
      },
      { of: 'R1', number: 'HF-1003', currency: 'JPY', issued: -4, dueIn: 26, items: [line('R1', 'JPY', 1, 25)] },
      {
        of: 'R1',
        number: 'HF-0990',
        currency: 'EUR',
        issued: -45,
        dueIn: -15,
        items: [line('R1', 'EUR', 1, 20)],
        late: { days: 5, amount: 2500 },
      },
      { of: 'R1', number: 'HF-0995', currency: 'EUR', issued: -20, dueIn: 10, items: [line('R1', 'EUR', 1, 50)], paidBefore: 107250 },
      {
        of: 'R1',
        number: 'HF-1004',
        currency: 'EUR',
        issued: 0,
        dueIn: 30,
        status: 'Raised' as const,
        items: Array.from({ length: 40 }, (_, index) => line('R1', 'EUR', index % 3, index + 1)),
      },
      { of: 'R2', number: 'CT-77', currency: 'GBP', issued: -3, dueIn: 27, items: [line('R2', 'GBP', 0, 4000)] },
      {
        of: 'E1',
        number: 'EM-501',
        currency: 'EUR',
        issued: -5,
        dueIn: 25,
        items: [line('E1', 'EUR', 0, 60), line('E1', 'EUR', 1, 8)],
        orders: ['PO-801'],
      },
      { of: 'E1', number: 'EM-502', currency: 'EUR', issued: -1, dueIn: 29, status: 'Raised' as const, items: [line('E1', 'EUR', 1, 12)] },
      { of: 'E1', number: 'EM-503', currency: 'EUR', issued: -40, dueIn: -10, items: [line('E1', 'EUR', 0, 15)] },
    ].map(seeded),
    means: [
      ['X', 'CQ-88120', 'CHQ-7001', 50000, 'EUR'],
      ['C', 'CD-31007', 'DEP-2207', 20000, 'EUR'],
      ['N', 'CN-4410', 'NOTE-12', 12500, 'EUR'],
      ['E', 'EF-90011', 'EFT-551', 75000, 'EUR'],
      ['T', 'EC-70023', 'ECS-903', 30000, 'EUR'],
      ['O', 'OT-10', 'OTH-1', 10000, 'KWD'],
    ].map(
      ([kind, reference, number, amount, currency]) =>
        ({ kind, reference, number, amount, currency, buyer: 'CEDAR', seller: 'HARBOUR', date: daysFromNow(-3) }) as Means,
    ),
    mandates: [{ number: 'M-1', buyer: 'CEDAR', seller: 'HARBOUR', account: '001204821901', most: 5_000_00 }],
    virtual: [{ gcif: 'CEDAR', number: '900245000017', name: 'Harbour Foods', nickname: 'Fish' }],
  };
};

const books = new WeakMap<Transaction[], Book>();
/** Each bank has its own book, made when it's first needed. */
export function bookOf({ transactions }: Pick<Ledger, 'transactions'>): Book {
  if (!books.has(transactions)) books.set(transactions, openBook());
  return books.get(transactions)!;
}

/** The number by which the bank itself knows a company. Other companies have another one for it. */
export const ownNumber = (gcif: string): string => `I-${gcif}`;
/** The name of a company: lists and forms show the other side by it. */
export const nameOf = (gcif: string) => companies[gcif];

export const concerns =
  (gcif: string) =>
  ({ programme: { buyer, seller } }: Document): boolean =>
    [buyer, seller].includes(gcif);
/**
 * Finds a document by the bank's reference or by the companies' number. Two sellers may have used the same number, and a number may look
 * like a reference. So a number only counts together with its programme, or in the programmes of the market.
 */
function find<Kind extends Document>(documents: Kind[], gcif: string, named: unknown, programme?: unknown): Kind | undefined {
  const own = documents.filter(concerns(gcif));
  const isWithin = ({ id, product }: Programme) => (programme ? id === findProgramme(programme)?.id : product === 'EIP');
  return own.find(({ reference }) => reference === named) ?? own.find((each) => each.number === named && isWithin(each.programme));
}
export const findInvoice = (ledger: Ledger, gcif: string, named: unknown, programme?: unknown): Invoice | undefined =>
  find(bookOf(ledger).invoices, gcif, named, programme);
export const findOrder = (ledger: Ledger, gcif: string, named: unknown, programme?: unknown): Order | undefined =>
  find(bookOf(ledger).orders, gcif, named, programme);

type Quantities = Map<unknown, number>;
const quantitiesIn = (items: Fields[]): Quantities =>
  items.reduce<Quantities>((all, { ITEM_CODE, QUANTITY }) => all.set(ITEM_CODE, (all.get(ITEM_CODE) ?? 0) + Number(QUANTITY)), new Map());
const ofOrder =
  (number: string) =>
  ({ PO_NUMBER }: Fields): boolean =>
    PO_NUMBER === number;
const isAsked = ({ status }: Invoice): boolean => !['Rejected', 'Cancelled'].includes(status);
/** The quantities of an order for which there are invoices already. */
const invoicedOf = (ledger: Ledger, { programme, number }: Order, except?: Invoice): Quantities =>
  quantitiesIn(
    bookOf(ledger)
      .invoices.filter((each) => each !== except && each.programme === programme && isAsked(each))
      .flatMap(({ items }) => items.filter(ofOrder(number))),
  );

/** An order can't be cancelled once its buyer has been asked to pay for it. */
export const isInvoiced = (ledger: Ledger, { programme, number }: Order): boolean =>
  bookOf(ledger).invoices.some((each) => each.programme === programme && each.orders.includes(number) && isAsked(each));

/** Whether the orders of these items are accepted: one may have been cancelled while its invoice waited for approval. */
export const isOrdered = (ledger: Ledger, programme: Programme, items: Fields[]): boolean =>
  bookOf(ledger).orders.every(
    (order) => order.programme !== programme || order.status === 'Accepted' || !items.some(ofOrder(order.number)),
  );

/** Two people may invoice the same order while neither invoice is approved: the buyer must not pay for it twice. */
export const isInvoicedTwice = (ledger: Ledger, programme: Programme, items: Fields[], except?: Invoice): boolean =>
  bookOf(ledger)
    .orders.filter((order) => order.programme === programme)
    .some((order) => {
      const [before, ordered] = [invoicedOf(ledger, order, except), quantitiesIn(order.items)];
      const asked = quantitiesIn(items.filter(ofOrder(order.number)));
      return [...asked].some(([code, quantity]) => before.has(code) && before.get(code)! + quantity > (ordered.get(code) ?? 0));
    });

/** The items of an order for which there is no invoice yet. */
export function notInvoiced(ledger: Ledger, order: Order): Fields[] {
  const { items, currency } = order;
  const invoiced = invoicedOf(ledger, order);
  return items.flatMap((item) => {
    const taken = Math.min(invoiced.get(item.ITEM_CODE) ?? 0, Number(item.QUANTITY));
    invoiced.set(item.ITEM_CODE, (invoiced.get(item.ITEM_CODE) ?? 0) - taken);
    const rest = { ...item, QUANTITY: String(Number(item.QUANTITY) - taken) };
    return rest.QUANTITY === '0' ? [] : [{ ...rest, TOTAL_AMOUNT: amountText(lineUnits(rest, currency), currency) }];
  });
}

/** A document in a decision, and how often it had been changed when the decision was made. */
export interface Decided {
  document: string;
  changes: number;
}
/** Whether another decision of the same company on this document still waits. */
export const isBeingDecided = (
  { transactions }: Pick<Ledger, 'transactions'>,
  gcif: string,
  { reference }: Document,
  except?: unknown,
): boolean =>
  transactions.some(
    (each) =>
      each.gcif === gcif &&
      each.reference !== except &&
      awaitsApproval(each.status) &&
      (each.data.DECIDED as Decided[] | undefined)?.some(({ document }) => document === reference),
  );

// ---- what is paid, and what is open

/** One invoice in a payment, as the bank has taken it. */
export interface Share {
  invoice: string;
  amount: number;
  discount: number;
  /** The part of the amount that pays the penalty: the items are paid first. */
  penalty: number;
  /** Nothing is left after it. */
  settles: boolean;
}
/** The invoices that a payment settles, or will settle once it is approved. They stand with the transaction, whatever its form. */
const sharesOf = ({ data }: Pick<Transaction, 'data'>): Share[] => (data.INVOICE_SHARES as Share[] | undefined) ?? [];

export const paymentsOf = (ledger: Ledger, { reference }: Invoice, except?: unknown): { transaction: Transaction; share: Share }[] =>
  ledger.transactions
    .filter((each) => isUnderWay(each.status) && each.reference !== except)
    .flatMap((transaction) =>
      sharesOf(transaction)
        .filter((share) => share.invoice === reference)
        .map((share) => ({ transaction, share })),
    );

/** The ledger as a company may see it: payments of other companies appear only once they are approved. */
export const seenBy = (ledger: Ledger, gcif: string): Ledger => ({
  ...ledger,
  transactions: ledger.transactions.filter((each) => each.gcif === gcif || ['AO', 'AH'].includes(each.status)),
});

/**
 * Payments that count when this company pays. For the seller, the buyer's waiting payments count, too. For the buyer, the seller's count
 * only once they are approved: otherwise an invoice would become overdue while the buyer waits.
 */
export const countsFor = (ledger: Ledger, gcif: string, { programme }: Invoice): Ledger =>
  gcif === programme.buyer ? seenBy(ledger, gcif) : ledger;

/** How many payments of the invoice still wait for approval. */
export const waitingFor = (ledger: Ledger, invoice: Invoice, except?: unknown): number =>
  paymentsOf(ledger, invoice, except).filter(({ transaction }) => transaction.status !== 'AH').length;

const after = (date: string, days: number): number => dateOrder(date) + days * 24 * 60 * 60 * 1000;

/** What an invoice costs on a day, less all that is paid or under way. The discount is for paying all the rest in time. */
export function dueOn(ledger: Ledger, invoice: Invoice, day = businessDay(), except?: unknown) {
  const payments = paymentsOf(ledger, invoice, except);
  const paid = payments.reduce((sum, { share }) => sum + share.amount, invoice.paidBefore);
  const penaltyPaid = payments.reduce((sum, { share }) => sum + share.penalty, 0);
  const isClosed = ['Cancelled', 'Rejected', 'Written off'].includes(invoice.status) || payments.some(({ share }) => share.settles);
  const left = isClosed ? 0 : invoice.amount - (paid - penaltyPaid);
  const isEarly = !isClosed && invoice.early && dateOrder(day) <= after(invoice.date, invoice.early.days);
  const isLate = !isClosed && invoice.late && dateOrder(day) > after(invoice.due, invoice.late.days);
  const discount = isEarly ? Math.min(invoice.early!.amount, left) : 0;
  const penalty = isLate ? invoice.late!.amount - penaltyPaid : 0;
  return { paid, left, discount, penalty, toPay: left - discount + penalty, isClosed };
}

/** For accepted invoices, says whether they are paid: that matters more to people. */
export function stateOf(ledger: Ledger, invoice: Invoice): string {
  if (invoice.status !== 'Accepted') return invoice.status;
  const { paid, toPay } = dueOn(ledger, invoice);
  return toPay <= 0 ? 'Paid' : paid ? 'Part paid' : 'Accepted';
}
export const inBoth = (state: string) => words(...(statusWords[state] ?? [state, state]));
