// What lists say of each invoice, order and payment.
import { awaitsApproval } from '../approvals';
import { amountText } from '../money';
import type { Call, Rows } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair } from '../words';
import {
  bookOf,
  concerns,
  dueOn,
  findInvoice,
  findOrder,
  inBoth,
  isBeingDecided,
  isInvoiced,
  isKnownTo,
  movedByBank,
  nameOf,
  notInvoiced,
  ownNumber,
  paidOtherwise,
  paymentsOf,
  seenBy,
  stateOf,
  whenToPay,
  sumOf,
  waitingFor,
  findProgramme,
  type Invoice,
  type Order,
} from './book';
import { leftOfMeans, unconfirmedFor } from './paying';
import { dateOrder, dayInWords } from '../dates';
import { lineUnits } from './sums';

/**
 * Appends the id to both languages: ['A', 'B'] with '7' gives ['A - 7', 'B - 7'].
 */
export const title = (of: Pair, id: string): Pair => [`${of[0]} - ${id}`, `${of[1]} - ${id}`];

/** The parties and the programme, under all the names that the lists know. */
function parties({ programme: { id, name, buyer, seller }, currency, papers = [], refusal }: Order, gcif: string): Fields {
  const [BUYER_NAME, SUPPLIER_NAME] = [nameOf(buyer), nameOf(seller)];
  // Only ENCRYPT_FILENM depends on who reads: each paper is looked up under the reader's own gcif.
  // All other fields are the same for buyer and seller.
  return {
    PROGRAM_ID: id,
    PROGRAM_NAME: words(...title(name, id)),
    RELATIONSHIP_ID: id,
    BUYER_NAME,
    BUYER_CODE: buyer,
    BUYER_ID: buyer,
    BUYER_CIF: buyer,
    BUYER_INTERNAL_CIF: ownNumber(buyer),
    SUPPLIER_NAME,
    SUPPLIER_CODE: seller,
    SUPPLIER_ID: seller,
    SELLER_ID: seller,
    SELLER_NAME: SUPPLIER_NAME,
    SELLER_CIF: seller,
    SELLER_CODE: seller,
    SUPPLIER_INTERNAL_CIF: ownNumber(seller),
    CORPORATE_NAME_REC: SUPPLIER_NAME,
    CORPORATE_NAME_PO_PAY: BUYER_NAME,
    CORPORATE_NAME: BUYER_NAME,
    ENTITY_CODE: seller,
    CURRENCY: currency,
    INV_CCY: currency,
    REJECT_REASON: refusal?.reason ?? '',
    REJECT_REMARKS: refusal?.remarks ?? '',
    DOCUMENTS: papers.map(({ title: FILE_NAME, names }) => ({ FILE_NAME, ENCRYPT_FILENM: names[gcif] })),
  };
}

export function invoiceRow({ ledger, user }: Pick<Call, 'ledger' | 'user'>, invoice: Invoice): Fields {
  const { reference, number, currency, date, due, amount, items, discount, tax, changes, refusal, status, orders } = invoice;
  // State, payments and amounts due are worked out from the ledger as the user's company sees it,
  // so buyer and seller can get different rows for the same invoice.
  const seen = seenBy(ledger, user.gcif);
  // What the row calls outstanding is left plus penalty, with no discount taken off: 1000 left and
  // a penalty of 20 show as 1020.
  const { paid, left, penalty } = dueOn(seen, invoice);
  const text = (units = 0) => amountText(units, currency);
  const state = stateOf(seen, invoice);
  const payments = paymentsOf(seen, invoice).map(({ transaction }) => transaction);
  const waiting = waitingFor(seen, invoice);
  // An approved payment may still have a day to wait for, and the invoice can count as paid by
  // then. The description names that day, taken from the first such payment.
  const planned = state === 'Paid' ? payments.find((each) => each.due)?.due : undefined;
  const isDecided = isBeingDecided(ledger, user.gcif, invoice);
  const reported = unconfirmedFor(seen, bookOf(ledger).means, invoice);
  // Once nothing is open, a report no longer matters and REPORTED_AMT stays empty. pay reads an
  // empty value as 0 when it compares the field with the current figure.
  const isReported = left + penalty > 0 && reported > 0;
  // The 24 hours taken off leave the due date its whole day: counted from 00:00 on the 10th, it is
  // past only after 00:00 on the 11th.
  const isPast = left + penalty > 0 && dateOrder(due) < Date.now() - 24 * 60 * 60 * 1000;
  // The order is the priority, as only the first note that holds is shown: an overdue invoice with
  // a waiting payment reads 'Payment waits'. If none holds, the state itself is shown.
  const notes: [boolean, string][] = [
    [waiting > 0, 'Payment waits'],
    [isDecided, 'Decision waits'],
    [isReported, 'Reported'],
    [isPast && status === 'Accepted', 'Overdue'],
  ];
  const [, standing] = notes.find(([holds]) => holds) ?? [true, state];
  // STATUS keeps the plain state, while STATUS_DESC may show a planned day or a note instead.
  // PAID_AMOUNT and REPORTED_AMT are also what pay compares when a form sends them back, so other
  // figures here would get payments refused with PRICE_CHANGED. ADJUSTMENT_AMT is what the items,
  // discount and tax don't explain: 1000 - 50 + 48 against an amount of 990 leaves 8.
  return {
    ...parties(invoice, user.gcif),
    INVOICE_NUMBER: number,
    INVOICE_REF_NUMBER: reference,
    INVOICE_REF_NO: reference,
    KEYFIELD: number,
    HOST_REF_NUM: reference,
    CNR_REF_NO: reference,
    INVOICE_DATE: date,
    STATUS: state,
    STATUS_DESC: planned ? words(`Paid on ${dayInWords(planned).english}`, `تُسدد في ${dayInWords(planned).arabic}`) : inBoth(standing),
    DECISION_IND: isDecided ? 'Y' : 'N',
    INVOICETYPE: '',
    INVOICE_TYPE: '',
    INVOICE_AMT: text(amount),
    INVOICE_AMOUNT: text(amount),
    GROSS_INV_AMT_RECV: text(sumOf(items, currency)),
    TRADE_DISC_AMT: text(discount),
    ADJUSTMENT_AMT: text(sumOf(items, currency) - discount + tax - amount),
    TAX_AMT_RECV: text(tax),
    ...whenToPay(invoice),
    OUT_STANDING_AMT: text(left + penalty),
    OUTSTANDING_AMOUNT: text(left + penalty),
    PAID_AMT: text(paid),
    PAID_AMOUNT: text(paid),
    REPORTED_AMT: isReported ? text(reported) : '',
    PAST_DATE_FLG: isPast ? 'Y' : 'N',
    PAYINVOICE_COUNT: String(waiting),
    CHANGES_READ: String(changes.length),
    AMENDED_IND: changes.length ? 'Y' : 'N',
    REJECTED_IND: refusal ? 'Y' : 'N',
    ORDER_IND: orders.length ? 'Y' : 'N',
  };
}
export function orderRow({ ledger, user }: Pick<Call, 'ledger' | 'user'>, order: Order): Fields {
  const { reference, number, currency, date, due, validUntil = '', remarks = '', amount, status, changes, refusal } = order;
  // Counts amendments from either company, as the ledger isn't narrowed to the user's view here.
  // Both codes lead to amendOrder; a waiting cancellation isn't counted.
  const waiting = ledger.transactions.filter(
    ({ data, functionCode, status: at }) =>
      data.PO_REF_NO === reference && ['AMPOS', 'CNRAMEND'].includes(functionCode) && awaitsApproval(at),
  );
  const total = amountText(amount, currency);
  const isDecided = isBeingDecided(ledger, user.gcif, order);
  // AMENDPO_COUNT tells of amendments that still wait, CHANGES_READ and AMENDED_IND of the changes
  // that the order already holds. A waiting decision alters only STATUS_DESC and DECISION_IND, so
  // STATUS can still be compared with values such as 'Accepted'.
  return {
    ...parties(order, user.gcif),
    PO_NUMBER: number,
    PURCHASE_ORD_NO: number,
    PURCHASE_ORDER_NUMBER: number,
    PO_REF_NO: reference,
    PURODR_REF_NUMBER: reference,
    PO_NO: reference,
    CNR_PO_NO: reference,
    WCH_PO_NO: reference,
    TOTAL_PO_AMOUNT: total,
    GRAND_TOT_AMT: total,
    PURCHASE_ORDER_VALUE: total,
    PO_AMOUNT: total,
    PO_CCY: currency,
    PO_DATE: date,
    PURCH_ORD_DATE: date,
    PO_COMPLETION_DATE: due,
    PURCH_ORD_COMP_DATE: due,
    PURCHASE_ORDER_COMPLETION_DATE: due,
    PO_VALIDITY_DATE: validUntil,
    PO_REMARKS: remarks,
    INVOICE_DUE_DATE: due,
    STATUS: status,
    TXN_STATUS: status,
    STATUS_CODE: status,
    STATUS_DESC: inBoth(isDecided ? 'Decision waits' : status),
    DECISION_IND: isDecided ? 'Y' : 'N',
    AMENDPO_COUNT: String(waiting.length),
    CHANGES_READ: String(changes.length),
    WHTHER_FINANCED: 'No',
    AMENDED_IND: changes.length ? 'Y' : 'N',
    REJECTED_IND: refusal ? 'Y' : 'N',
    INVOICED_IND: isInvoiced(ledger, order) ? 'Y' : 'N',
  };
}

// ---- what stands behind one of them

const named = ({ INVOICE_NUMBER, INVOICE_REF_NO, CNR_REF_NO }: Call['params']): string => INVOICE_NUMBER || INVOICE_REF_NO || CNR_REF_NO;
/**
 * The first name that isn't empty counts, so INVOICE_NUMBER wins over both references. The result
 * may be undefined, which linesOf and paymentRows answer with an empty list.
 */
export const invoiceOf = ({ ledger, user, params }: Call) => findInvoice(ledger, user.gcif, named(params), params.RELATIONSHIP_ID);
export const orderOf = ({ ledger, user, params: { CNR_PO_NO, PO_REF_NO, PO_NO, PURCHASE_ORDER_NUMBER } }: Call) =>
  findOrder(ledger, user.gcif, CNR_PO_NO || PO_REF_NO || PO_NO || PURCHASE_ORDER_NUMBER);
/** The items with the total of each, less its own discount. */
export const linesOf = (invoice?: Invoice): Fields[] =>
  invoice?.items.map((item) => ({ ...item, TOTAL_AMOUNT: amountText(lineUnits(item, invoice.currency), invoice.currency) })) ?? [];
/**
 * Without PAYMENT_D_CCY, records in every currency are listed; the other three params must match.
 * pay looks a record up by the same parties and the same isKnownTo, so a narrower test there would
 * refuse what can be chosen here.
 */
export const means: Rows = ({ ledger, user, params: { PAY_TYPE, SUPPLIER_ID, BUYER_ID, PAYMENT_D_CCY } }) =>
  bookOf(ledger)
    .means.filter(
      ({ kind, buyer, seller, currency }) =>
        kind === PAY_TYPE && buyer === BUYER_ID && seller === SUPPLIER_ID && (!PAYMENT_D_CCY || currency === PAYMENT_D_CCY),
    )
    .filter(isKnownTo(user.gcif))
    .map((each) => {
      const { reference, number, amount, currency, date } = each;
      // Payments under way use up a record too: with 500 in all and shares of 200, 300 is left and
      // 200 used. A record with nothing left stays in the list.
      const [whole, left, used] = [amount, leftOfMeans(ledger, each), amount - leftOfMeans(ledger, each)].map((units) =>
        amountText(units, currency),
      );
      // The same few values are repeated under the field names of each kind, so the row has one
      // shape whatever PAY_TYPE was asked for.
      return {
        PI_PAY_REF_CHQ: reference,
        PI_PAY_REF_CASH: reference,
        PI_PAY_REF_CREDIT: reference,
        PI_PAY_REF_EFT: reference,
        PI_PAY_REF_ACS: reference,
        LEFT: left,
        AMT_UTIL: used,
        PI_CHQ_NO: number,
        PI_DEP_SLIP_NO: number,
        PI_CREDIT_NOTE_REF: number,
        PI_EFT_REF_NO: number,
        PI_ACS_UMR: number,
        PI_CHQ_AMT_UTIL: used,
        PI_CHQ_AMT: whole,
        PI_AMOUNT: whole,
        PI_CREDIT_NOTE_AMT: whole,
        PI_EFT_AMT: whole,
        PI_ACS_AMT: whole,
        PI_CHQ_CCY: currency,
        PI_CCY: currency,
        PI_CREDIT_NOTE_CCY: currency,
        PI_EFT_CCY: currency,
        PI_ACS_CCY: currency,
        PI_CHQ_DT: date,
        PI_TRANS_DT: date,
        PI_CREDIT_NOTE_DT: date,
        PI_EFT_TRANS_DT: date,
        PI_ACS_TRANS_DT: date,
      };
    });

/**
 * An unknown RELATIONSHIP_ID gives an undefined id that matches no programme, so the list is
 * empty.
 */
export const openOrders = ({ ledger, user, params: { RELATIONSHIP_ID, CURRENCY } }: Call): Fields[] =>
  bookOf(ledger)
    .orders.filter(
      (each) =>
        concerns(user.gcif)(each) &&
        each.status === 'Accepted' &&
        each.programme.id === findProgramme(RELATIONSHIP_ID)?.id &&
        each.currency === CURRENCY,
    )
    .flatMap((each) => {
      const items = notInvoiced(ledger, each);
      const PO_AMOUNT = amountText(sumOf(items, each.currency), each.currency);
      // PO_AMOUNT has to follow the spread to replace the full amount from orderRow: an order of
      // 1000 with items for 400 invoiced shows 600 here, while TOTAL_PO_AMOUNT remains 1000. An
      // order with no items left to invoice drops out.
      return items.length ? [{ ...orderRow({ ledger, user }, each), PO_AMOUNT }] : [];
    });

export function paymentRows(call: Call): Fields[] {
  const invoice = invoiceOf(call);
  if (!invoice) return [];
  const { currency, paidBefore, date } = invoice;
  // What was paid before has no transaction behind it, so it gets a row of its own under the
  // invoice's date. Zero adds none.
  const before = paidBefore
    ? [{ PAYMENT_DATE: date, PAYMENT_AMT: amountText(paidBefore, currency), PAYMENT_CCY: currency, STATUS_DESC: words('Paid', 'مسددة') }]
    : [];
  // The amount is this invoice's share, not the whole payment: one of 900 split into 600 and 300
  // shows 600 here. The mode is looked up in paidOtherwise first, then in movedByBank, and falls
  // back to AC. Any status but 'AH' reads as waiting; with 'AH', a due day means that the money
  // has yet to leave.
  return [
    ...before,
    ...paymentsOf(seenBy(call.ledger, call.user.gcif), invoice).map(({ transaction: { data, status: at, due }, share }) => ({
      PAYMENT_DATE: data.PAYMENT_DATE,
      PAYMENT_AMT: amountText(share.amount, currency),
      PAYMENT_CCY: currency,
      PAYMENT_MODE: words(...(paidOtherwise[String(data.PAYMENT_MODE)] ?? movedByBank[String(data.PAYON_MODE)] ?? movedByBank.AC)),
      REMARKS: data.PAYMENT_REMARKS ?? data.EIP_PAYMENT_REMARKS,
      STATUS_DESC:
        at !== 'AH'
          ? words('Waits for approval', 'بانتظار الاعتماد')
          : due
            ? words('Approved for that day', 'معتمدة لذلك اليوم')
            : words('Paid', 'مسددة'),
    })),
  ];
}
