// The invoices of a payment: what each costs on the day of the payment, what the user pays of it, and what leaves the account.
import { asList } from '../../framework/core/lists';
import { readAmount } from '../../framework/forms/formats';
import { ifAnswered, isAnswered } from '../shell/answers';
import { ask } from '../shell/ask';
import { get, isOn } from '../shell/fields';
import { change, type Row, type Rules, type Step } from '../shell/form';
import { drawRows, type DrawnRows, type RowColumn } from '../shell/rows';
import { formatAmt, isTooFine } from '../payments/core/amounts/texts';
import { leave } from './form-rules';
import { isRead, rowsIn } from './items';
import { amountLeaving, converted } from '../payments/core/amounts/leaving';
import { refuse, say } from './say';
import { inCurrency, isMore, plus } from './sums';
import type { TransactionForm } from '../shell/transactions';
import type { FormManager } from '../../framework/forms/manager';

export interface Paid {
  order: TransactionForm;
  /** `field` holds the invoices, `panel` shows them. */
  field: string;
  panel: string;
  /** The currency of the account that pays; empty if the bank moves no money. */
  debit(fm: FormManager): string;
  /** Invoices for which the user types no amount are paid in full. */
  isInFull?: true;
  /** The text above the column in which amounts are typed. */
  label?: string;
}
export const currencyOf = (fm: FormManager): string => get(fm, 'INVOICE_CCY');
const isSome = (amount: unknown): boolean => isMore(String(amount ?? ''), '0');

// ---- what is typed

interface Typed {
  text: string;
  currency: string;
  /** Why it can't be paid; empty while the bank is asked what it is worth. */
  problem: string;
}
/** Typed amounts that can't be paid, or not yet. They stay in their cells, and nothing else is paid in their place. */
const refused = new WeakMap<Row, Typed>();
function keep(row: Row, text: string, currency: string, problem = ''): Typed {
  const typed = { text, currency, problem };
  refused.set(row, typed);
  // An empty amount would mean the whole invoice when another day is chosen.
  row.PAYMENT_AMT_INV = '0';
  return typed;
}

/** The amount that was typed for this invoice and can't be paid, unless its currency was that of an account chosen before. */
function refusedIn(paid: Paid, fm: FormManager, row: Row): Typed | undefined {
  const typed = refused.get(row);
  return typed && [currencyOf(fm), paid.debit(fm)].includes(typed.currency) ? typed : undefined;
}

const problemOf = (amount: string | undefined, currency: string): string => {
  if (amount === undefined) return say('LBL_INVALID_DATA');
  return isTooFine(amount, currency) ? say('LBL_PLACES') : '';
};
/** Pays this amount of the invoice, or says why it can't be paid. `typed` is what the user wrote, maybe in another currency. */
function take(fm: FormManager, row: Row, amount: string | undefined, typed: Omit<Typed, 'problem'>): void {
  const currency = currencyOf(fm);
  // While the bank hasn't said what is left to pay, no amount is too much.
  const isKnown = row.OUT_STANDING_AMT !== undefined;
  const problem = problemOf(amount, currency) || (isKnown && isMore(amount!, String(row.OUT_STANDING_AMT)) ? say('LBL_PAY_AMT_MORE') : '');
  if (problem || !isKnown) return void keep(row, typed.text, typed.currency, problem);
  refused.delete(row);
  row.PAYMENT_AMT_INV = inCurrency(amount!, currency);
}

/**
 * Takes an amount in the account's currency. If it is what the whole invoice would
 * cost there, the whole invoice is paid, without a difference from rounding.
 */
async function takeConverted(paid: Paid, fm: FormManager, row: Row, text: string): Promise<void> {
  const [currency, debit, toPay] = [currencyOf(fm), paid.debit(fm), String(row.OUT_STANDING_AMT)];
  const amount = readAmount(text.trim() || '0');
  const typed = keep(row, text, debit, problemOf(amount, debit));
  if (typed.problem || !isSome(amount)) return;
  const [all, part] = await Promise.all([
    converted({ INPUT_CREDIT_AMOUNT: toPay }, debit, currency),
    converted({ INPUT_DEBIT_AMOUNT: amount }, debit, currency),
  ]);
  const isAll = inCurrency(all.INPUT_DEBIT_AMOUNT, debit) === inCurrency(amount!, debit);
  if (refused.get(row) === typed) take(fm, row, isAll ? toPay : part.INPUT_CREDIT_AMOUNT, typed);
}

// ---- what it comes to

const total = async (paid: Paid, fm: FormManager): Promise<void> => {
  const [currency, debit] = [currencyOf(fm), paid.debit(fm)];
  const amount = inCurrency(plus(...rowsIn(fm, paid.field).map(({ PAYMENT_AMT_INV }) => String(PAYMENT_AMT_INV || '0'))), currency);
  change(fm, { set: { PAY_AMT_INV: amount, PAYMENT_AMT_INV_CCY: currency, PAYMENT_AMT_CCY: debit } });
  await amountLeaving(fm, amount, currency, debit);
  change(fm, { set: { PAY_AMT_PAY: get(fm, 'INPUT_DEBIT_AMOUNT'), PAYMENT_AMT_PAY_CCY: debit } });
};
/** Forms whose sums are being worked out. Their buttons wait. */
const counting = new WeakMap<FormManager, Promise<void>>();
export function count(paid: Paid, fm: FormManager, before: Promise<void> = Promise.resolve()): Promise<void> {
  const counted = before.then(() => total(paid, fm)).finally(() => draw(paid, fm));
  counting.set(fm, counted);
  return counted;
}

/** Takes what the user has typed for an invoice, in its own currency or in that of the account. */
function type(paid: Paid, fm: FormManager, row: Row, { text, currency }: Pick<Typed, 'text' | 'currency'>): Promise<void> {
  if (currency !== currencyOf(fm)) return takeConverted(paid, fm, row, text);
  take(fm, row, readAmount(text.trim() || '0'), { text, currency });
  return Promise.resolve();
}
/** Takes an amount for the first invoice, and works out the sums. */
export const payAmount = (paid: Paid, fm: FormManager, text: string, currency = currencyOf(fm)): Promise<void> =>
  count(paid, fm, type(paid, fm, rowsIn(fm, paid.field)[0], { text, currency }));

const WAITS = 'Selected record already pending for Authorization. Please Authorize/Reject the transaction to proceed further';

/** Asks what each invoice costs on the chosen day: discounts and penalties depend on it. */
export const price =
  (paid: Paid) =>
  async (fm: FormManager): Promise<void> => {
    const rows = rowsIn(fm, paid.field);
    const PAYMENT_DATE = get(fm, 'PAYMENT_DATE');
    if (isRead(fm) || !rows.length) return;
    const { DETAIL } = await ask<{ DETAIL: Row | Row[] }>(paid.order.codes, 'GET_INV_AMOUNTS', {
      INVOICE_REF_NUMBER: rows.map(({ INVOICE_REF_NUMBER }) => INVOICE_REF_NUMBER).join(','),
      PAYMENT_DATE,
      INPUT_REFERENCE_NO: get(fm, 'INPUT_REFERENCE_NO'),
    });
    // The user has chosen another day meanwhile.
    if (get(fm, 'PAYMENT_DATE') !== PAYMENT_DATE) return;
    // What a single invoice costs may come without a list around it, and without its number.
    const prices: Row[] = asList(DETAIL);
    if (prices.some(({ PAYINVOICE_COUNT }) => Number(PAYINVOICE_COUNT) > 0)) return leave(fm, WAITS);
    const currency = currencyOf(fm);
    /** Without the bank's commas, and with the currency's places: only so can it be compared with the typed amount. */
    const plain = (amount?: string) => amount && inCurrency(amount, currency);
    const taken = rows.map((row) => {
      const now = (rows.length === 1 ? prices[0] : prices.find((each) => each.INVOICE_REF_NUMBER === row.INVOICE_REF_NUMBER)) ?? {};
      const typed = refusedIn(paid, fm, row);
      // The bank's answer counts first: the list that the form was opened from may be older.
      const { PAID_AMOUNT = row.PAID_AMOUNT, REPORTED_AMT = row.REPORTED_AMT } = now;
      Object.assign(row, { PAID_AMOUNT, REPORTED_AMT });
      // An invoice that is paid in full stays so on another day. One that the buyer has reported as paid elsewhere isn't, unless they say so.
      const isAll = row.PAYMENT_AMT_INV ? row.PAYMENT_AMT_INV === row.OUT_STANDING_AMT : paid.isInFull && !isSome(row.REPORTED_AMT);
      Object.assign(row, {
        GROSS_AMT: now.CURRENT_OUTSTANDING_AMT,
        DISC_AMT: now.EARLY_PYMNT_DISC,
        PENALTY_AMT: now.LATE_PAYMENT_PENALTY,
        OUT_STANDING_AMT: plain(now.OUTSTANDING_AMOUNT_TO_BE_PAID),
      });
      if (typed) return type(paid, fm, row, typed);
      const amount = String((isAll ? row.OUT_STANDING_AMT : row.PAYMENT_AMT_INV) || '0');
      take(fm, row, amount, { text: formatAmt(amount, currency), currency });
    });
    await count(
      paid,
      fm,
      Promise.all(taken).then(() => {}),
    );
  };

/** Pays these items of an invoice, and at most what is left to pay of it. */
export function payItems(paid: Paid, fm: FormManager, row: Row, sum: string): Promise<void> {
  const toPay = String(row.OUT_STANDING_AMT ?? '0');
  refused.delete(row);
  row.PAYMENT_AMT_INV = inCurrency(isMore(sum, toPay) ? toPay : sum, currencyOf(fm));
  return count(paid, fm);
}

/** For "Clear": the amounts are again those that the form began with. */
export const untype =
  (paid: Paid): Step =>
  (fm) => {
    for (const row of rowsIn(fm, paid.field)) {
      refused.delete(row);
      row.PAYMENT_AMT_INV = '';
    }
  };

/** Stops the button if an amount in the table can't be paid. A draft must not be kept either: it would come back with the whole invoice. */
export const isReadable =
  (paid: Paid): Step =>
  async (fm) => {
    if (!(await isAnswered(fm))) return false;
    // If working out the sums has failed, it is tried once more.
    await counting.get(fm)?.catch(() => count(paid, fm));
    const wrong = rowsIn(fm, paid.field).find((row) => refusedIn(paid, fm, row)?.problem);
    return wrong ? refuse(`${wrong.INVOICE_NUMBER}: ${refusedIn(paid, fm, wrong)!.problem}`) : undefined;
  };

export const isPaying =
  (paid: Paid): Step =>
  async (fm, button) => {
    if ((await isReadable(paid)(fm, button)) === false) return false;
    const rows = rowsIn(fm, paid.field);
    // Invoices that somebody else has paid meanwhile are left out, and the others are paid.
    const open = rows.filter(({ OUT_STANDING_AMT }) => OUT_STANDING_AMT === undefined || isSome(OUT_STANDING_AMT));
    // Each invoice is checked by itself: the sum doesn't show that one of them gets nothing.
    const wrong = (open.length ? open : rows).find(({ PAYMENT_AMT_INV }) => !isSome(PAYMENT_AMT_INV));
    if (wrong) return refuse(`${wrong.INVOICE_NUMBER}: ${say('LBL_NOTHING_TO_PAY')}`);
    if (!rows.length) return refuse(say('LBL_NOTHING_TO_PAY'));
    if (open.length < rows.length)
      change(fm, { set: { [paid.field]: open, INVOICE_NUMBERS: open.map(({ INVOICE_NUMBER }) => INVOICE_NUMBER).join(', ') } });
  };

// ---- what shows

interface Shown {
  place: HTMLElement;
  /** The table as it was last drawn. With the same columns and rows it is only filled anew, so that the user stays in the same cell. */
  table?: DrawnRows & { key: string; rows: Row[] };
}
const places = new WeakMap<FormManager, Shown>();

function columnsOf(paid: Paid, fm: FormManager, rows: Row[]): RowColumn[] {
  const [currency, debit] = [currencyOf(fm), paid.debit(fm)];
  const shown = (id: string, label: string): RowColumn => ({
    id,
    label: say(label),
    isNumeric: true,
    text: (row) => (row[id] ? formatAmt(String(row[id]), currency) : ''),
  });
  /** A column for the amounts that are paid, in one of the two currencies. */
  const amount = (id: string, label: string, ccy: string, value: (row: Row) => string): RowColumn => {
    const typedIn = (row: Row) => (refused.get(row)?.currency === ccy ? refused.get(row) : undefined);
    return {
      id,
      label: `${say(label)} ${ccy}`,
      isNumeric: true,
      text: (row) => typedIn(row)?.text ?? (value(row) && formatAmt(value(row), ccy)),
      problem: (row) => typedIn(row)?.problem,
      ...(!isRead(fm) &&
        !isOn(fm, 'ITEMWISE_PAYMENT') && {
          edit: (row, text) => void ifAnswered(count(paid, fm, type(paid, fm, row, { text, currency: ccy }))),
        }),
    };
  };
  const isAbroad = Boolean(debit) && debit !== currency && rows.length === 1;
  return [
    { id: 'INVOICE_NUMBER', label: say('LBL_INVOICE') },
    shown('INVOICE_AMOUNT', 'LBL_INVOICE_AMT'),
    shown('PAID_AMOUNT', 'LBL_PAID'),
    ...(rows.some(({ DISC_AMT }) => isSome(DISC_AMT)) ? [shown('DISC_AMT', 'LBL_EARLY_DISC')] : []),
    ...(rows.some(({ PENALTY_AMT }) => isSome(PENALTY_AMT)) ? [shown('PENALTY_AMT', 'LBL_PENALTY')] : []),
    shown('OUT_STANDING_AMT', 'LBL_TO_PAY'),
    // What somebody has reported as paid from another bank: the user sees it, and doesn't pay it twice.
    ...(rows.some(({ REPORTED_AMT }) => isSome(REPORTED_AMT)) ? [shown('REPORTED_AMT', 'LBL_REPORTED')] : []),
    amount('PAYMENT_AMT_INV', paid.label ?? 'LBL_PAY_AMT', currency, (row) => String(row.PAYMENT_AMT_INV ?? '')),
    ...(isAbroad ? [amount('PAYMENT_AMT_PAY', 'LBL_PAY_AMT_CCY', debit, () => get(fm, 'INPUT_DEBIT_AMOUNT'))] : []),
  ];
}

export function draw(paid: Paid, fm: FormManager): void {
  const shownAs = places.get(fm);
  if (!shownAs) return;
  const rows = rowsIn(fm, paid.field);
  const columns = columnsOf(paid, fm, rows);
  const key = columns.map(({ label, edit }) => label + Boolean(edit)).join();
  if (shownAs.table?.key === key && shownAs.table.rows === rows) return shownAs.table.redraw();
  shownAs.table = { ...drawRows({ rows, none: '', columns }), key, rows };
  shownAs.place.replaceChildren(shownAs.table.element);
}
function show(paid: Paid, fm: FormManager): HTMLElement {
  if (!places.has(fm)) places.set(fm, { place: document.createElement('div') });
  draw(paid, fm);
  return places.get(fm)!.place;
}

/** The rules of any form that pays invoices. */
export const pricedInvoices = (paid: Paid): Rules => ({
  vyrexternalplugin: { [paid.panel]: (fm) => show(paid, fm) },
  vyrchange: { PAYMENT_DATE: price(paid) },
});
