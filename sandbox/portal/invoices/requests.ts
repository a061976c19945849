import { dailyLimits, findAccount, move } from '../booking';
import { payingFunctions } from '../approvals';
import { audits } from '../audit';
import type { Account } from '../data/accounts';
import { dateOrder, dateText } from '../dates';
import { effects } from '../effects';
import type { Ledger } from '../ledger';
import { onDay } from '../investments/deposits';
import { tell } from '../messages/events';
import { amountText, amountWithCurrency, unitsOf } from '../money';
import { templatePlaces } from '../outcome';
import { businessDay, isPaymentDay } from '../payments/days';
import { inEuro, paid, received } from '../payments/rates';
import { refusals, type RefusalCode } from '../refusals';
import type { Answer } from '../share';
import type { Fields, Transaction } from '../transactions';
import { words, type Pair } from '../words';
import {
  bookOf,
  dueOn,
  findInvoice,
  findOrder,
  findProgramme,
  isBeingDecided,
  isKnownTo,
  isUnderWay,
  nameOf,
  paymentsOf,
  seenBy,
  sumOf,
  taxOf,
  waitingFor,
  type Change,
  type Decided,
  type Invoice,
  type Means,
  type Order,
  type Papers,
  type Programme,
  type Share,
  type Status,
} from './book';
import { itemsIn } from './spellings';

interface Asked {
  ledger: Ledger;
  gcif: string;
  data: Fields;
  /** Of the request itself, where the bank has it already. */
  reference?: unknown;
}
/** Why it can't be, or what carries it out. It is asked when a request is sent, and again when the last one approves it. */
export type Request = (asked: Asked) => RefusalCode | ((transaction: Transaction) => void);

const textOf = (data: Fields, ...names: string[]): string => String(names.map((name) => data[name]).find(Boolean) ?? '').trim();
const rowsOf = (rows: unknown): Fields[] => (Array.isArray(rows) ? (rows as Fields[]) : []);
const today = (): string => dateText(new Date());
const change = (what: Pair, remarks = '', more: Partial<Change> = {}): Change => ({ on: today(), what, remarks, ...more });
/** Items, days or terms may change where the amount doesn't. */
function amended({ amount, currency }: Order, now: number, remarks: string): Change {
  const [from, to] = [amount, now].map((units) => amountWithCurrency(amountText(units, currency), currency));
  return from === to ? change(['Items or terms', 'الأصناف أو الشروط'], remarks) : change(['Amount', 'المبلغ'], remarks, { from, to });
}
const isNumber = /^[A-Za-z0-9/,.-]+$/;

// ---- invoices

/** Both companies must be able to trust the sums, whoever has worked them out. */
function invoiceOf(
  data: Fields,
  before?: Invoice,
): Omit<Invoice, 'reference' | 'status' | 'changes' | 'paidBefore' | 'programme'> | undefined {
  const currency = before?.currency ?? textOf(data, 'INV_CURR', 'INV_CCY');
  const units = (...names: string[]): number => unitsOf(textOf(data, ...names), currency);
  const items = [...rowsOf(data.GRID_AFPO), ...rowsOf(data.GRID_AWPO)];
  const gross = sumOf(items, currency);
  const adjusted = rowsOf(data.GRID_ADJ_AMT).reduce((sum, { ADJ_AMT }) => sum + unitsOf(String(ADJ_AMT), currency), 0);
  const [discount, tax, amount] = [
    data.INV_DISC_AMT_FLAG === 'Y' ? units('DISC_AMOUNT') : units('DISC_AMT'),
    data.TAX_AMOUNT ? units('TAX_AMOUNT') : taxOf(items, currency),
    units('INVOICE_AMOUNT'),
  ];
  if (!items.length || discount < 0 || discount > gross || tax < 0 || amount <= 0 || gross - discount + tax - adjusted !== amount)
    return undefined;
  const terms = (flag: string, days: string, sum: string, rate: string) =>
    data[flag] === 'Y'
      ? { days: Number(data[days]) || 0, amount: units(sum) || Math.round((amount * Number(data[rate] || 0)) / 100) }
      : undefined;
  return {
    number: textOf(data, 'INVOICE_NUMBER'),
    currency,
    date: textOf(data, 'INVOICE_DATE'),
    due: textOf(data, 'INVOICE_DUE_DATE'),
    items,
    discount,
    tax,
    amount,
    adjustments: rowsOf(data.GRID_ADJ_AMT),
    early: terms('EARLY_PYMNT_FLAG', 'EARLY_PYMNT_DAYS', 'EARLY_PYMNT_DISC_AMT', 'EARLY_PYMNT_DISC_RATE'),
    late: terms('LATE_PYMNT_FLAG', 'LATE_PYMNT_DAYS', 'LATE_PYMNT_PENALTY_AMT', 'LATE_PYMNT_PENALTY_RATE'),
    orders: [...new Set(rowsOf(data.GRID_AFPO).map(({ PO_NUMBER }) => String(PO_NUMBER)))],
  };
}

const next = (letter: string, list: unknown[]): string => `${letter}${String(list.length + 1).padStart(5, '0')}`;
const isTaken = (ledger: Ledger, programme: unknown, number: string, list: 'invoices' | 'orders', except?: unknown): boolean =>
  bookOf(ledger)[list].some((each) => each.programme.id === findProgramme(programme)?.id && each.number === number && each !== except);

const createInvoice: Request = ({ ledger, gcif, data }) => {
  const programme = findProgramme(data.RELATIONSHIP_ID);
  const sent = invoiceOf(data);
  if (!programme || ![programme.seller, programme.buyer].includes(gcif) || !sent || dateOrder(sent.due) < dateOrder(sent.date))
    return 'INVALID_DATA';
  if (isTaken(ledger, programme.id, sent.number, 'invoices')) return 'NUMBER_TAKEN';
  const { invoices } = bookOf(ledger);
  // A buyer who enters what a supplier has sent on paper means to pay it.
  const status = programme.buyer === gcif ? 'Accepted' : 'Raised';
  return () => {
    const papers = documentsOf(ledger, gcif, programme, data.DOC_UPLOAD);
    invoices.push({ ...sent, programme, papers, reference: next('I', invoices), status, changes: [], paidBefore: 0 });
  };
};

const amendInvoice = ([false, true] as const).map((isApproval): Request => (asked) => {
  const { ledger, gcif, data } = asked;
  const invoice = findInvoice(ledger, gcif, data.INVOICE_REF_NUMBER);
  const sent = invoice && invoiceOf(data, invoice);
  if (!sent || invoice.programme.seller !== gcif) return 'INVALID_DATA';
  if (invoice.status !== 'Raised') return 'OTHER_STATUS';
  if (isTaken(ledger, invoice.programme.id, sent.number, 'invoices', invoice)) return 'NUMBER_TAKEN';
  const problem = claim(asked, [invoice], isApproval);
  if (problem) return problem;
  const noted = amended(invoice, sent.amount, textOf(data, 'AMEND_REMARKS'));
  return () =>
    void Object.assign(invoice, sent, {
      papers: documentsOf(ledger, gcif, invoice.programme, data.DOC_UPLOAD, invoice.papers),
      changes: [noted, ...invoice.changes],
    });
}) as [Request, Request];

/** What comes with an invoice or an order is for both companies: each has the file under a name of its own. */
function documentsOf(ledger: Ledger, gcif: string, { buyer, seller }: Programme, files: unknown, known: Papers = []): Papers {
  const other = gcif === buyer ? seller : buyer;
  return rowsOf(files).flatMap(({ enryptedFileName }) => {
    const name = String(enryptedFileName);
    const sent = ledger.files.get(name);
    if (sent?.gcif !== gcif) return [];
    const before = known.find(({ names }) => names[gcif] === name);
    if (before) return [before];
    const copy = crypto.randomUUID() + name.slice(name.lastIndexOf('.'));
    ledger.files.set(copy, { ...sent, gcif: other });
    return [{ title: sent.file.name, names: { [gcif]: name, [other]: copy } }];
  });
}

/** What whoever approves reads of documents is what the bank knows, whatever the form has sent. Forms have names of their own for it. */
function describe(data: Fields, gcif: string, documents: readonly Order[], party: string, numbers: string): void {
  const [{ programme }] = documents;
  const other = gcif === programme.buyer ? programme.seller : programme.buyer;
  Object.assign(data, { [party]: nameOf(other), [numbers]: documents.map(({ number }) => number).join(', ') });
}

/** Whoever changes documents or decides on them has read them as they are, and does it alone: a second request would undo the first. */
function claim({ ledger, gcif, data, reference }: Asked, documents: readonly Order[], isApproval: boolean): RefusalCode | undefined {
  if (!isApproval && documents.some((each) => isBeingDecided(ledger, gcif, each, reference))) return 'DECISION_WAITS';
  // Terms and items may change where the amount doesn't.
  const decided = documents.map((each): Decided => ({ document: each.reference, changes: each.changes.length }));
  const isAsRead = isApproval
    ? JSON.stringify(data.DECIDED) === JSON.stringify(decided)
    : !data.CHANGES_READ || data.CHANGES_READ === String(documents[0].changes.length);
  if (!isAsRead) return 'PRICE_CHANGED';
  data.DECIDED = decided;
}

type Side = 'buyer' | 'seller';
const isInvoice = (document: Order | Invoice): document is Invoice => 'paidBefore' in document;
/** Moves documents from one state to another, all or none of them, as long as they are what the request was signed for. */
const decide = (
  find: typeof findInvoice | typeof findOrder,
  by: Side,
  from: Status[],
  stateFor: (data: Fields) => Status | undefined,
  [party, numbers, total]: readonly [party: string, numbers: string, total: string],
) =>
  ([false, true] as const).map((isApproval): Request => (asked) => {
    const { ledger, gcif, data } = asked;
    const rows = rowsOf(data.PO_ACCEPTANCE_RECORD ?? data.CHOSEN);
    const chosen = rows.map((row) => find(ledger, gcif, textOf(row, 'INVOICE_REF_NUMBER', 'PO_REF_NO', 'PURODR_REF_NUMBER', 'PO_NO')));
    const status = stateFor(data);
    if (!status || !chosen.length || chosen.some((each) => each?.programme[by] !== gcif)) return 'INVALID_DATA';
    const documents = chosen as (Order | Invoice)[];
    if (
      documents.some(
        (each) => !from.includes(each.status) || (isInvoice(each) && status !== 'Written off' && paymentsOf(ledger, each).length > 0),
      )
    )
      return 'OTHER_STATUS';
    const isAsShown = documents.every((each, index) => {
      const shown = (...names: string[]): number => unitsOf(textOf(rows[index], ...names), each.currency);
      return (
        shown('INVOICE_AMOUNT', 'TOTAL_PO_AMOUNT') === each.amount &&
        shown('PAID_AMOUNT') === (isInvoice(each) ? dueOn(seenBy(ledger, gcif), each).paid : 0)
      );
    });
    const problem = claim(asked, documents, isApproval) ?? (isAsShown ? undefined : 'PRICE_CHANGED');
    if (problem) return problem;
    describe(data, gcif, documents, party, numbers);
    const sum = documents.reduce(
      (all, each) => all + (status === 'Written off' ? dueOn(seenBy(ledger, gcif), each as Invoice).left : each.amount),
      0,
    );
    data[total] = amountText(sum, documents[0].currency);
    // Whoever approves an acceptance has no reason to read.
    for (const field of ['REJECT_REASON', 'REJECT_REMARKS']) if (!textOf(data, field)) delete data[field];
    const [reason, remarks] = [textOf(data, 'REJECT_REASON'), textOf(data, 'REJECT_REMARKS', 'REMARKS')];
    return () =>
      documents.forEach((each) =>
        Object.assign(each, { status, ...(status === 'Rejected' && { refusal: { on: today(), reason, remarks } }) }),
      );
  }) as [Request, Request];
const answer = (data: Fields): Status | undefined => {
  const said = textOf(data, 'INV_ACTION', 'ACTION_TYPE');
  return said === 'A' ? 'Accepted' : said === 'R' && textOf(data, 'REJECT_REASON') ? 'Rejected' : undefined;
};

// ---- orders

const cancelled = ['OTHER_PARTY', 'PO_NUMBERS', 'TOT_AMT_PO'] as const;
const [byBuyer, bySeller] = [
  decide(findOrder, 'buyer', ['Raised'], () => 'Cancelled', cancelled),
  decide(findOrder, 'seller', ['Raised', 'Accepted'], () => 'Cancelled', cancelled),
];
/** Buyers take an order back until the seller has accepted it. */
const cancelOrder = ([0, 1] as const).map((step): Request => (request) => {
  const found = byBuyer[step](request);
  return found === 'INVALID_DATA' ? bySeller[step](request) : found;
}) as [Request, Request];

const orderOf = (data: Fields, currency: string, items: Fields[]) => ({
  number: textOf(data, 'PO_NUMBER', 'EIP_PO_NUMBER'),
  currency,
  items,
  amount: sumOf(items, currency),
  due: textOf(data, 'PO_COMPLETION_DATE', 'EIP_PO_COMPLETION_DATE', 'PO_COMPL_DATE'),
});
/** Whoever approves it reads the sum, not the items. */
const isSummed = (data: Fields, { amount, currency }: Pick<Order, 'amount' | 'currency'>): boolean =>
  amount > 0 && unitsOf(textOf(data, 'ORDER_AMOUNT'), currency) === amount;
const createOrder: Request = ({ ledger, gcif, data }) => {
  const programme = findProgramme(textOf(data, 'RELATIONSHIP_ID', 'EIP_RELATIONSHIP_ID'));
  const sent = orderOf(data, textOf(data, 'PUR_ORD_CCY', 'PO_CCY', 'EIP_SELECT_CURRENCY'), itemsIn(data.ITEM_RECORDS));
  const date = textOf(data, 'PO_DATE', 'EIP_PO_DATE');
  if (programme?.buyer !== gcif || !isSummed(data, sent) || !isNumber.test(sent.number) || !(dateOrder(sent.due) >= dateOrder(date)))
    return 'INVALID_DATA';
  if (isTaken(ledger, programme.id, sent.number, 'orders')) return 'NUMBER_TAKEN';
  const { orders } = bookOf(ledger);
  return () => {
    const papers = documentsOf(ledger, gcif, programme, data.DOCUMENT_UPLOAD1);
    orders.push({ ...sent, programme, papers, date, reference: next('P', orders), status: 'Raised', changes: [] });
  };
};
const amendOrder = ([false, true] as const).map((isApproval): Request => (asked) => {
  const { ledger, gcif, data } = asked;
  const order = findOrder(ledger, gcif, data.PO_REF_NO);
  if (order?.programme.buyer !== gcif) return 'INVALID_DATA';
  const sent = orderOf(data, order.currency, itemsIn(data.ITEM_RECORDS));
  if (!isSummed(data, sent) || !isNumber.test(sent.number) || !(dateOrder(sent.due) >= dateOrder(order.date))) return 'INVALID_DATA';
  if (order.status !== 'Raised') return 'OTHER_STATUS';
  if (isTaken(ledger, order.programme.id, sent.number, 'orders', order)) return 'NUMBER_TAKEN';
  const problem = claim(asked, [order], isApproval);
  if (problem) return problem;
  const noted = amended(order, sent.amount, textOf(data, 'AMEND_PO_REMARKS'));
  return () => void Object.assign(order, sent, { changes: [noted, ...order.changes] });
}) as [Request, Request];

// ---- payments

/** The seller gets the money where it has the currency, else on its first account. */
const accountOf = ({ accounts }: Ledger, gcif: string, currency: string): Account =>
  accounts.find((account) => account.gcif === gcif && account.currency === currency) ?? accounts.find((account) => account.gcif === gcif)!;

export const leftOfMeans = (ledger: Ledger, { reference, amount }: Means, except?: unknown): number =>
  ledger.transactions
    .filter((each) => each.data.PAYMENT_REF_NO === reference && isUnderWay(each) && each.reference !== except)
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

function transfer(transaction: Transaction, debit: Account, taken: number, credit: Account, amount: number, currency: string): void {
  const given = credit.currency === debit.currency ? taken : received(amount, currency, credit.currency);
  move(transaction, { debit, taken, credit, given, currency: credit.currency, isAgreed: true });
}

const lacks = ({ balance, overdraft }: Account, amount: number): boolean => balance + overdraft < amount;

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
function sharesIn({ ledger, gcif, data, reference }: Asked, day: string): { invoices: Invoice[]; shares: Share[] } | RefusalCode {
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
  if (invoices.some(({ status }) => status !== 'Accepted')) return 'OTHER_STATUS';
  // What a second one would have to pay depends on what becomes of the first.
  if (invoices.some((invoice) => waitingFor(ledger, invoice, reference))) return 'PAYMENT_WAITS';
  const shares = invoices.map((invoice, index): Share => {
    const { left, discount, penalty, toPay } = dueOn(ledger, invoice, day, reference);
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
  const isTooMuch = (share: Share, index: number): boolean => share.amount > dueOn(ledger, invoices[index], day, reference).toPay;
  return shares.some(isTooMuch) ? 'BILL_PAID' : { invoices, shares };
}

/** Whoever signs has seen the sum that leaves. Should the price change before the last approval, the payment must be made anew. */
const isAsSigned = (data: Fields, shares: Share[]): boolean => {
  const signed = data.INVOICE_SHARES && JSON.stringify(data.INVOICE_SHARES);
  return !signed || signed === JSON.stringify(shares);
};

type Way = 'ACCOUNT' | 'MANDATE' | 'RECORD' | 'ELSEWHERE';
const wayOf = ({ EIP_PAYMENT_MODE: presented, PAY_MODE, PAYON_MODE }: Fields): Way => {
  if (presented) return presented === 'AT' ? 'ACCOUNT' : 'ELSEWHERE';
  return PAY_MODE === 'Offline' ? 'RECORD' : PAYON_MODE === 'AC' ? 'ACCOUNT' : 'MANDATE';
};
const payingAccount = (ledger: Ledger, gcif: string, data: Fields): Account | undefined =>
  findAccount(ledger, gcif, textOf(data, 'INPUT_DEBIT_ACC_NO', 'SEL_DEBIT_ACC_NO', 'EIP_SEL_DEBIT_ACC_NO'));

const pay =
  (isApproval: boolean): Request =>
  (asked) => {
    const { ledger, gcif, data, reference } = asked;
    const day = textOf(data, 'PAYMENT_DATE');
    if (!isApproval) {
      delete data.INVOICE_SHARES;
      if (!isPaymentDay(day)) return 'PAYMENT_DATE';
    }
    const found = sharesIn(asked, dateOrder(day) < dateOrder(businessDay()) ? businessDay() : day);
    if (typeof found === 'string') return found;
    const { invoices, shares } = found;
    const [
      {
        programme: { buyer, seller },
        currency,
      },
    ] = invoices;
    if (!isAsSigned(data, shares)) return 'PRICE_CHANGED';
    const total = shares.reduce((sum, { amount }) => sum + amount, 0);
    const means = bookOf(ledger).means.find(
      (each) => each.reference === data.PAYMENT_REF_NO && each.buyer === buyer && each.seller === seller && isKnownTo(gcif)(each),
    );
    const way = wayOf(data);
    const [isByAccount, isByMandate] = [way === 'ACCOUNT', way === 'MANDATE'];
    if (way === 'RECORD' && (means?.currency !== currency || total > leftOfMeans(ledger, means, reference))) return 'RECORD_USED';
    if ((isByAccount && gcif !== buyer) || (isByMandate && gcif !== seller)) return 'INVALID_DATA';
    const mandate = isByMandate
      ? bookOf(ledger).mandates.find((each) => each.number === textOf(data, 'DEBIT_UMR') && each.buyer === buyer && each.seller === seller)
      : undefined;
    if (isByMandate && !mandate) return 'MANDATE';
    const debit = isByAccount ? payingAccount(ledger, gcif, data) : mandate && findAccount(ledger, buyer, mandate.account);
    if ((isByAccount || isByMandate) && !debit) return 'INVALID_DATA';
    const taken = debit ? paid(total, debit.currency, currency) : 0;
    // In several parts no more leaves than at once.
    const collected = mandate
      ? ledger.transactions
          .filter(
            (each) =>
              each.gcif === seller &&
              isUnderWay(each) &&
              each.reference !== reference &&
              each.data.DEBIT_UMR === mandate.number &&
              each.data.PAYMENT_DATE === day,
          )
          .reduce(
            (sum, { data: { INPUT_DEBIT_AMOUNT, INPUT_DEBIT_CURRENCY } }) =>
              sum + paid(unitsOf(String(INPUT_DEBIT_AMOUNT), String(INPUT_DEBIT_CURRENCY)), debit!.currency, String(INPUT_DEBIT_CURRENCY)),
            0,
          )
      : 0;
    if (mandate && collected + taken > mandate.most) return 'MANDATE';
    const isLater = dateOrder(day) > dateOrder(businessDay());
    // The money must be there when it leaves.
    if (isApproval && !isLater && debit && lacks(debit, taken)) return 'FUNDS';
    if (isByAccount && unitsOf(textOf(data, 'INPUT_DEBIT_AMOUNT'), debit!.currency) !== taken) return 'RATE';
    if (isByAccount) {
      const { limit, used } = dailyLimits(ledger, { gcif }, reference);
      if (used + inEuro(amountText(taken, debit!.currency), debit!.currency) > limit) return 'DAILY_LIMIT';
    }
    describe(data, gcif, invoices, 'OTHER_PARTY', 'INVOICE_NUMBERS');
    // Where no account of one's own pays, what is settled is the one amount that there is to read.
    Object.assign(data, {
      INVOICE_SHARES: shares,
      ...(isByAccount
        ? { INPUT_DEBIT_CURRENCY: debit!.currency }
        : { INPUT_DEBIT_AMOUNT: amountText(total, currency), INPUT_DEBIT_CURRENCY: currency }),
    });
    return (transaction) => {
      // The buyer's word alone settles nothing: the seller finds it among what came in, and settles with it.
      if (way === 'ELSEWHERE') {
        delete data.INVOICE_SHARES;
        bookOf(ledger).means.push({
          kind: 'E',
          reference: transaction.reference,
          number: textOf(data, 'EIP_EXT_DEBIT_ACC_NO'),
          buyer,
          seller,
          amount: total,
          currency,
          date: day,
          reportedFor: Object.fromEntries(shares.map((share) => [share.invoice, share.amount])),
        });
      }
      if (!debit) return;
      // Approved too late for its day, it leaves now.
      if (dateOrder(day) < dateOrder(businessDay()))
        Object.assign(transaction, { data: { ...data, PAYMENT_DATE: businessDay() }, about: undefined });
      const leave = () =>
        lacks(debit, taken) ? 'FUNDS' : transfer(transaction, debit, taken, accountOf(ledger, seller, currency), total, currency);
      if (isLater) onDay(() => day, leave)(ledger, transaction);
      else leave();
      if (mandate) tellCollected(ledger, transaction, invoices, total);
    };
  };

// ---- virtual accounts: numbers that tell a seller who has paid

const register: Request = ({ ledger, gcif, data }) => {
  const [number, name, nickname] = ['VIRTUAL_ACNT_NO', 'VR_SUPPLIER_NAME', 'VR_NICK_NAME'].map((field) => textOf(data, field));
  const { virtual } = bookOf(ledger);
  if (!/^\d{6,20}$/.test(number) || !nickname || !textOf(data, 'AUTHENTICATION_NO')) return 'INVALID_DATA';
  if (virtual.some((each) => each.gcif === gcif && each.number === number)) return 'NUMBER_TAKEN';
  return () => void virtual.push({ gcif, number, name, nickname });
};
const payVirtual =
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

// ---- all together: by function code, what is asked when it is sent and, where that differs, at the last approval

/** What an invoice costs is what was paid, what was let off, and what is still open. */
audits.push((ledger) =>
  bookOf(ledger).invoices.flatMap((invoice) => {
    const shares = paymentsOf(ledger, invoice).map(({ share }) => share);
    const [paidIn, letOff] = [
      shares.reduce((sum, { amount, penalty }) => sum + amount - penalty, invoice.paidBefore),
      shares.reduce((sum, { discount }) => sum + discount, 0),
    ];
    const isRight = shares.some(({ settles }) => settles) ? paidIn + letOff === invoice.amount : paidIn <= invoice.amount;
    return isRight ? [] : [`${invoice.number}: costs ${invoice.amount}, and ${paidIn} was paid with ${letOff} let off.`];
  }),
);

export const requests: Record<string, readonly [sent: Request, approved?: Request]> = {
  CRINV: [createInvoice],
  AMINV: amendInvoice,
  ACINV: decide(findInvoice, 'buyer', ['Raised'], answer, ['SUPPLIER_NAME', 'INVOICE_NUMBERS', 'TOT_INVOICE_AMT']),
  CNRACINV: decide(findInvoice, 'buyer', ['Raised'], answer, ['SUPP_NAME', 'INVOICE_NUMBERS', 'TOT_INV_AMT']),
  CNINV: decide(findInvoice, 'seller', ['Raised'], () => 'Cancelled', ['BUYER_NAME', 'INVOICE_NUMBERS', 'TOT_AMT_INVOICES']),
  WRINV: decide(findInvoice, 'seller', ['Accepted'], () => 'Written off', ['BUYER_NAME', 'INVOICE_NO', 'OUTSTAND_AMOUNT']),
  CRPOS: [createOrder],
  CNRPO: [createOrder],
  AMPOS: amendOrder,
  CNRAMEND: amendOrder,
  ACPOS: decide(findOrder, 'seller', ['Raised'], answer, ['BUYER_NAME', 'PO_NUMBERS', 'TOT_AMT_PO']),
  CNRCANPO: cancelOrder,
  INPYTX: [pay(false), pay(true)],
  INPYRC: [pay(false), pay(true)],
  CNRINVPAY: [pay(false), pay(true)],
  CNROFFPAY: [pay(false), pay(true)],
  EIPREGACC: [register],
  EIPPAYDOC: [payVirtual(false), payVirtual(true)],
};
templatePlaces.set(
  'CRPOS',
  words('You can order with it: Invoices, Orders, Order again.', 'يمكنك الطلب بواسطته: الفواتير، أوامر الشراء، نماذج أوامر الشراء.'),
);
for (const each of ['INPYTX', 'CNRINVPAY', 'EIPPAYDOC']) payingFunctions.add(each);

export const checks: Record<string, (call: Parameters<Answer>[0]) => (typeof refusals)[RefusalCode][]> = {};
for (const [functionCode, [sent, approved = sent]] of Object.entries(requests)) {
  checks[functionCode] = ({ ledger, user: { gcif }, data }) => {
    const found = sent({ ledger, gcif, data, reference: data.INPUT_REFERENCE_NO });
    return typeof found === 'string' ? [refusals[found]] : [];
  };
  effects.set(functionCode, (ledger, transaction) => {
    const found = approved({ ledger, gcif: transaction.gcif, data: transaction.data, reference: transaction.reference });
    if (typeof found === 'string') return found;
    found(transaction);
  });
}
