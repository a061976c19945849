// Companies write invoices and orders, change them and decide on them.
import { dateOrder, dateText, dayInWords } from '../dates';
import type { Ledger } from '../ledger';
import { amountText, amountWithCurrency, unitsOf } from '../money';
import { forReaders } from '../reader';
import type { RefusalCode } from '../refusals';
import { rowsOf, type Fields } from '../transactions';
import { words, type Pair, type Words } from '../words';
import {
  bookOf,
  dueOn,
  findInvoice,
  findOrder,
  findProgramme,
  isBeingDecided,
  isInvoiced,
  isInvoicedTwice,
  isOrdered,
  paymentsOf,
  seenBy,
  sumOf,
  taxOf,
  whenToPay,
  type Change,
  type Decided,
  type Invoice,
  type Order,
  type Papers,
  type Programme,
  type Status,
} from './book';
import { describe, inOtherStatus, nameParty, textOf, type Asked, type Request } from './request';
import { itemsIn } from './spellings';

const today = (): string => dateText(new Date());
const change = (what: Pair, remarks = '', more: Partial<Change> = {}): Change => ({ on: today(), what, remarks, ...more });
/** The changes that the other company must read before it decides. Items or terms may change while amount and day stay the same. */
function amended(before: Order | Invoice, now: Pick<Order, 'amount' | 'due'>, remarks: string): Change[] {
  const sum = ({ amount }: typeof now) => amountWithCurrency(amountText(amount, before.currency), before.currency);
  const due: Pair = isInvoice(before) ? ['Due on', 'تاريخ الاستحقاق'] : ['Complete by', 'تاريخ الإنجاز'];
  const changed: [what: Pair, from: string, to: string][] = [
    [['Amount', 'المبلغ'], sum(before), sum(now)],
    [due, before.due, now.due],
  ];
  const found = changed.filter(([, from, to]) => from !== to).map(([what, from, to]) => change(what, remarks, { from, to }));
  return found.length ? found : [change(['Items or terms', 'الأصناف أو الشروط'], remarks)];
}
/** The same numbers that the forms accept. Numbers in files are checked only here. */
const isNumber = { order: /^[A-Za-z0-9/,.-]+$/, invoice: /^[A-Za-z0-9/.-]+$/ };

// ---- invoices

/** Works all sums out anew, whatever was sent: both companies must be able to trust them. */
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
  const [number, date, due] = [textOf(data, 'INVOICE_NUMBER'), textOf(data, 'INVOICE_DATE'), textOf(data, 'INVOICE_DUE_DATE')];
  // The comparison also fails for a day that doesn't exist.
  if (!isNumber.invoice.test(number) || !(dateOrder(due) >= dateOrder(date))) return undefined;
  // Only whole numbers: "1.000", meant as a thousand, would ask for the price of one.
  if (items.some((item) => !textOf(item, 'ITEM_DESCRIPTION', 'ITEM_CODE') || !/^\d+$/.test(String(item.QUANTITY)))) return undefined;
  const terms = (flag: string, days: string, sum: string, rate: string) =>
    data[flag] === 'Y'
      ? {
          days: Number(data[days]) || 0,
          amount: units(sum) || Math.round((amount * Number(data[rate] || 0)) / 100),
          // Where the amount was typed, the form shows a rate that only follows from it.
          rate: flag === 'EARLY_PYMNT_FLAG' && data.EARLY_BY_AMOUNT === 'Y' ? '' : textOf(data, rate),
        }
      : undefined;
  return {
    number,
    currency,
    date,
    due,
    items,
    discount,
    discountRate: data.INV_DISC_RATE_FLAG === 'Y' ? textOf(data, 'DISC_RATE') : '',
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

export const createInvoice: Request = ({ ledger, gcif, data }) => {
  const programme = findProgramme(data.RELATIONSHIP_ID);
  const sent = invoiceOf(data);
  if (!programme || ![programme.seller, programme.buyer].includes(gcif) || !sent) return 'INVALID_DATA';
  if (isTaken(ledger, programme.id, sent.number, 'invoices')) return 'NUMBER_TAKEN';
  if (!isOrdered(ledger, programme, sent.items)) return 'PRICE_CHANGED';
  if (isInvoicedTwice(ledger, programme, sent.items)) return 'ORDER_INVOICED';
  nameParty(data, gcif, programme);
  const { invoices } = bookOf(ledger);
  // A buyer who enters a supplier's paper invoice means to pay it.
  const status = programme.buyer === gcif ? 'Accepted' : 'Raised';
  return () => {
    const papers = documentsOf(ledger, gcif, programme, data.DOC_UPLOAD);
    invoices.push({ ...sent, programme, papers, reference: next('I', invoices), status, changes: [], paidBefore: 0 });
  };
};

export const amendInvoice = ([false, true] as const).map((isApproval): Request => (asked) => {
  const { ledger, gcif, data } = asked;
  const invoice = findInvoice(ledger, gcif, data.INVOICE_REF_NUMBER);
  const sent = invoice && invoiceOf(data, invoice);
  if (!sent || invoice.programme.seller !== gcif) return 'INVALID_DATA';
  if (invoice.status !== 'Raised') return inOtherStatus(isApproval);
  if (isTaken(ledger, invoice.programme.id, sent.number, 'invoices', invoice)) return 'NUMBER_TAKEN';
  if (!isOrdered(ledger, invoice.programme, sent.items)) return 'PRICE_CHANGED';
  if (isInvoicedTwice(ledger, invoice.programme, sent.items, invoice)) return 'ORDER_INVOICED';
  const problem = claim(asked, [invoice], isApproval);
  if (problem) return problem;
  nameParty(data, gcif, invoice.programme);
  const noted = amended(invoice, sent, textOf(data, 'AMEND_REMARKS'));
  return () =>
    void Object.assign(invoice, sent, {
      papers: documentsOf(ledger, gcif, invoice.programme, data.DOC_UPLOAD, invoice.papers),
      changes: [...noted, ...invoice.changes],
    });
}) as [Request, Request];

/** The files that come with an invoice or an order are for both companies: each gets them under a name of its own. */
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

/**
 * Reserves documents for one change or decision, whose maker must have read their present version: a second request would undo the first.
 */
function claim(
  { ledger, gcif, data, reference }: Asked,
  documents: readonly Order[],
  isApproval: boolean,
  read: readonly unknown[] = [data.CHANGES_READ],
): RefusalCode | undefined {
  if (!isApproval && documents.some((each) => isBeingDecided(ledger, gcif, each, reference))) return 'DECISION_WAITS';
  // Terms and items may change where the amount doesn't.
  const decided = documents.map((each): Decided => ({ document: each.reference, changes: each.changes.length }));
  const isAsRead = isApproval
    ? JSON.stringify(data.DECIDED) === JSON.stringify(decided)
    : decided.every(({ changes }, index) => !read[index] || read[index] === String(changes));
  if (!isAsRead) return 'PRICE_CHANGED';
  data.DECIDED = decided;
}

type Side = 'buyer' | 'seller';
const isInvoice = (document: Order | Invoice): document is Invoice => 'paidBefore' in document;

/** The terms that a company agrees to when it accepts the document: its days, and what they cost or save. */
function termsIn(document: Order | Invoice): Pair[] {
  const on = dayInWords(document.due);
  if (!isInvoice(document)) {
    const last = document.validUntil ? dayInWords(document.validUntil) : undefined;
    return [
      [`to be completed by ${on.english}`, `يُنجز حتى ${on.arabic}`],
      ...(last ? [[`valid until ${last.english}`, `صالح حتى ${last.arabic}`] as const] : []),
    ];
  }
  const money = (text: unknown) => forReaders(amountWithCurrency(String(text), document.currency));
  const { EARLY_UNTIL, EAR_PYMNT_DISCAMT_RECV, LATE_AFTER, LATE_PYMNTAMT_RECV } = whenToPay(document);
  const [until, after] = [EARLY_UNTIL, LATE_AFTER].map((day) => (day ? dayInWords(String(day)) : undefined));
  const [less, more] = [money(EAR_PYMNT_DISCAMT_RECV), money(LATE_PYMNTAMT_RECV)];
  return [
    [`due on ${on.english}`, `تستحق في ${on.arabic}`],
    ...(until
      ? [[`${less} less if paid by ${until.english}`, `أقل بمبلغ \u2066${less}\u2069 عند السداد حتى ${until.arabic}`] as const]
      : []),
    ...(after
      ? [[`${more} more if paid after ${after.english}`, `أكثر بمبلغ \u2066${more}\u2069 عند السداد بعد ${after.arabic}`] as const]
      : []),
  ];
}
/** The terms of all documents. If there are several, each is named. */
function agreedIn(documents: readonly (Order | Invoice)[]): Words {
  const textIn = (language: 0 | 1): string =>
    documents
      .map((each) => {
        const terms = termsIn(each).map((term) => term[language]);
        return `${documents.length > 1 ? `${each.number}: ` : ''}${terms.join(language ? '، ' : ', ')}`;
      })
      .join(' · ');
  return words(textIn(0), textIn(1));
}

/** Too late for this decision: the invoice has payments, or the order has invoices. */
const isPast = (ledger: Ledger, document: Order | Invoice, status: Status): boolean =>
  isInvoice(document)
    ? status !== 'Written off' && paymentsOf(ledger, document).length > 0
    : status === 'Cancelled' && isInvoiced(ledger, document);
/** Whether the list that the user saw had the present amount and the present payments. */
function isShown(known: Ledger, document: Order | Invoice, row: Fields): boolean {
  const shown = (...names: string[]): number => unitsOf(textOf(row, ...names), document.currency);
  return (
    shown('INVOICE_AMOUNT', 'TOTAL_PO_AMOUNT') === document.amount &&
    shown('PAID_AMOUNT') === (isInvoice(document) ? dueOn(known, document).paid : 0)
  );
}
const owedFor = (known: Ledger, invoice: Invoice): number => {
  const { left, penalty } = dueOn(known, invoice);
  return left + penalty;
};

/** Moves documents from one state to another, all or none of them, as long as they are what the request was signed for. */
export const decide = (
  find: typeof findInvoice | typeof findOrder,
  by: Side,
  from: Status[],
  stateFor: (data: Fields) => Status | undefined,
  [party, numbers, total]: readonly [party: string, numbers: string, total: string],
) =>
  ([false, true] as const).map((isApproval): Request => (asked) => {
    const { ledger, gcif, data } = asked;
    const rows = rowsOf(data.PO_ACCEPTANCE_RECORD ?? data.RECORD);
    const chosen = rows.map((row) => find(ledger, gcif, textOf(row, 'INVOICE_REF_NUMBER', 'PO_REF_NO', 'PURODR_REF_NUMBER', 'PO_NO')));
    const status = stateFor(data);
    if (!status || !chosen.length || chosen.some((each) => each?.programme[by] !== gcif)) return 'INVALID_DATA';
    const documents = chosen as (Order | Invoice)[];
    if (documents.some((each) => !from.includes(each.status) || isPast(ledger, each, status))) return inOtherStatus(isApproval);
    const known = seenBy(ledger, gcif);
    const isAsShown = documents.every((each, index) => isShown(known, each, rows[index]));
    // Companies may cancel their own documents without having read the latest terms.
    const read = ['Accepted', 'Rejected'].includes(status) ? rows.map(({ CHANGES_READ }) => CHANGES_READ) : [];
    const problem = claim(asked, documents, isApproval, read) ?? (isAsShown ? undefined : 'PRICE_CHANGED');
    if (problem) return problem;
    describe(data, gcif, documents, party, numbers);
    data.AGREED = status === 'Accepted' ? agreedIn(documents) : undefined;
    documents.forEach((each, index) => isInvoice(each) && Object.assign(rows[index], whenToPay(each)));
    const sum = documents.reduce((all, each) => all + (status === 'Written off' ? owedFor(known, each as Invoice) : each.amount), 0);
    data[total] = amountText(sum, documents[0].currency);
    // Without empty reasons, which the approver of an acceptance would otherwise read.
    for (const field of ['REJECT_REASON', 'REJECT_REMARKS']) if (!textOf(data, field)) delete data[field];
    const [reason, remarks] = [textOf(data, 'REJECT_REASON'), textOf(data, 'REJECT_REMARKS', 'REMARKS')];
    return () =>
      documents.forEach((each) =>
        Object.assign(each, { status, ...(status === 'Rejected' && { refusal: { on: today(), reason, remarks } }) }),
      );
  }) as [Request, Request];
export const answer = (data: Fields): Status | undefined => {
  const said = textOf(data, 'INV_ACTION', 'ACTION_TYPE');
  return said === 'A' ? 'Accepted' : said === 'R' && textOf(data, 'REJECT_REASON') ? 'Rejected' : undefined;
};

// ---- orders

const cancelled = ['OTHER_PARTY', 'PO_NUMBERS', 'TOT_AMT_PO'] as const;
const [byBuyer, bySeller] = [
  decide(findOrder, 'buyer', ['Raised'], () => 'Cancelled', cancelled),
  decide(findOrder, 'seller', ['Raised', 'Accepted'], () => 'Cancelled', cancelled),
];
/** Buyers may cancel an order until the seller has accepted it. */
export const cancelOrder = ([0, 1] as const).map((step): Request => (request) => {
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
/** The approver reads the sum, not the items: it must be right. */
const isSummed = (data: Fields, { amount, currency }: Pick<Order, 'amount' | 'currency'>): boolean =>
  amount > 0 && unitsOf(textOf(data, 'ORDER_AMOUNT'), currency) === amount;
export const createOrder: Request = ({ ledger, gcif, data }) => {
  const programme = findProgramme(textOf(data, 'RELATIONSHIP_ID', 'EIP_RELATIONSHIP_ID'));
  const sent = orderOf(data, textOf(data, 'PO_CCY', 'EIP_SELECT_CURRENCY'), itemsIn(data.ITEM_RECORDS));
  // The form's own name for the currency isn't kept.
  delete data.PUR_ORD_CCY;
  const date = textOf(data, 'PO_DATE', 'EIP_PO_DATE');
  if (programme?.buyer !== gcif || !isSummed(data, sent) || !isNumber.order.test(sent.number) || !(dateOrder(sent.due) >= dateOrder(date)))
    return 'INVALID_DATA';
  if (isTaken(ledger, programme.id, sent.number, 'orders')) return 'NUMBER_TAKEN';
  nameParty(data, gcif, programme);
  const { orders } = bookOf(ledger);
  return () => {
    const papers = documentsOf(ledger, gcif, programme, data.DOCUMENT_UPLOAD1);
    const [validUntil, remarks] = [textOf(data, 'PO_VALIDITY_DATE'), textOf(data, 'PO_REMARKS')];
    orders.push({ ...sent, programme, papers, date, validUntil, remarks, reference: next('P', orders), status: 'Raised', changes: [] });
  };
};
export const amendOrder = ([false, true] as const).map((isApproval): Request => (asked) => {
  const { ledger, gcif, data } = asked;
  const order = findOrder(ledger, gcif, data.PO_REF_NO);
  if (order?.programme.buyer !== gcif) return 'INVALID_DATA';
  const sent = orderOf(data, order.currency, itemsIn(data.ITEM_RECORDS));
  if (!isSummed(data, sent) || !isNumber.order.test(sent.number) || !(dateOrder(sent.due) >= dateOrder(order.date))) return 'INVALID_DATA';
  if (order.status !== 'Raised') return inOtherStatus(isApproval);
  if (isTaken(ledger, order.programme.id, sent.number, 'orders', order)) return 'NUMBER_TAKEN';
  const problem = claim(asked, [order], isApproval);
  if (problem) return problem;
  nameParty(data, gcif, order.programme);
  const noted = amended(order, sent, textOf(data, 'AMEND_PO_REMARKS'));
  return () => void Object.assign(order, sent, { changes: [...noted, ...order.changes] });
}) as [Request, Request];
