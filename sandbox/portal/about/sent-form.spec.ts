/*
 * Checks the wording in which approvers read a sent transaction. Most tests cast a bare literal to
 * a transaction, since few of its fields matter here, wrap it in a `SentForm`, and compare either
 * one field's text or the joined `more` of `moreAbout`. Numbers in that text get their final
 * notation only from `writtenFor`, so expectations have a decimal comma under `EURO` and a decimal
 * point under empty settings. The last test asks the portal itself for its messages.
 */
import { expect, test } from 'vitest';
import { portal } from '..';
import { bookOf } from '../invoices/book';
import { openLedger } from '../ledger';
import { writtenFor } from '../reader';
import type { Transaction } from '../transactions';
import { Words } from '../words';
import { moreAbout } from './more';
import { SentForm } from './sent-form';

/**
 * A field's text is `Words` if it exists in two languages, otherwise a plain string, such as a
 * number, that serves both.
 */
const inArabicAndEuropean = (formId: string, name: string, value: string): string => {
  const form = new SentForm(openLedger(), { gcif: 'CEDAR', formId, data: { [name]: value } } as unknown as Transaction);
  const text = form.textWithCurrency(name);
  return writtenFor({ AMOUNT: 'EURO' }, text instanceof Words ? text.arabic : text);
};

// The sent dot is a decimal sign even before three digits: 101.234 units become 101,234, not a
// grouped thousand.
test.each([
  ['FORM_INVEST_DEPOSIT_BOOK', 'RATE', '4.125', '4,125'],
  ['FUND_REDEMPTION', 'REDEEM_UNITS_TXT', '101.234', '101,234'],
  ['FORM_BILL_PAYMENT', 'SERVICE_DESCRIPTION', 'Electricity and water', 'الكهرباء والماء'],
])('approvers read in their own way what %s holds as %s', (form, name, sent, read) => {
  expect(inArabicAndEuropean(form, name, sent)).toBe(read);
});

// Length can't tell a card: the 14-digit account and the 13-digit reference would both fit the
// pattern that shortens card numbers. What decides is the field's name, or an account field on a
// card's form or for a card payee.
test.each([
  ['FORM_PAYMNT_BENE_TCRDPAY', { PAYMENT_VALUE: 'TCRDPAY', ACCOUNT_NO: '4111222233334444' }, 'ACCOUNT_NO', '•••• 4444'],
  ['FORM_PAYMNT_BENE_CREATION', { PAYMENT_VALUE: 'BKSRNT', ACCOUNT_NO: '50100234567891' }, 'ACCOUNT_NO', '50100234567891'],
  ['FORM_TP_CARD_PAYMENT', { BENE_ACC_NO: '4111222233334444' }, 'BENE_ACC_NO', '•••• 4444'],
  ['FORM_TP_CARD_PAYMENT', { CUST_REF: '2027010212345' }, 'CUST_REF', '2027010212345'],
])('approvers read only the end of a card number, and other numbers whole: %s %o', (formId, data, field, read) => {
  expect(new SentForm(openLedger(), { gcif: 'CEDAR', formId, data } as unknown as Transaction).text(field)).toBe(read);
});

test('the approver of a payment to several people reads the amount for each', () => {
  const data = { BENE_BATCH: [{ ACCOUNT_NAME: 'Erie Tools', TRAN_AMT: '1.500' }] };
  const form = new SentForm(openLedger(), { gcif: 'CEDAR', formId: 'FORM_DOM_ACHIBT', data } as unknown as Transaction);
  expect(writtenFor({ AMOUNT: 'EURO' }, String(form.text('BENE_BATCH')))).toBe('Erie Tools 1,500');
});

// Each form spells or places its items differently, yet they must read alike. Here 1500 gains a
// grouping dot, while the dot of 0.125 becomes a comma.
test.each([
  ['FORM_RP_PO', 'ITEM_RECORDS', { ITEM_DESCRIPTION: 'Prawns', QUANTITY: '1500', UNIT_PRICE: '0.125' }],
  ['FORM_EIP_PO', 'ITEM_RECORDS', { EIP_ITEM_DESCRIPTION: 'Prawns', EIP_QUANTITY: '1500', EIP_UNIT_PRICE: '0.125' }],
  ['FORM_RECPAY_INVOICE', 'GRID_AWPO', { ITEM_DESCRIPTION: 'Prawns', QUANTITY: '1500', UNIT_PRICE: '0.125' }],
])('the approver of an order or an invoice reads its items: %s', (formId, items, item) => {
  const ledger = openLedger();
  const order = { gcif: 'CEDAR', formId, data: { [items]: [item] } } as unknown as Transaction;
  const { more } = moreAbout(ledger, order, new SentForm(ledger, order));
  expect(writtenFor({ AMOUNT: 'EURO' }, more.english)).toContain('Prawns 1.500 × 0,125');
});

test('the items that an approver reads add up to the invoice’s amount', () => {
  const ledger = openLedger();
  // 30 × 12.30 − 9.00 is 360.00; less 36.00 and plus 4.44, that makes 328.44.
  const data = {
    GRID_AWPO: [{ ITEM_DESCRIPTION: 'Squid', QUANTITY: '30', UNIT_PRICE: '12.30', DISC_AMTT: '9.00' }],
    ...{ DISC_AMT: '36.00', DISC_AMOUNT_CCY: 'EUR', TAX_AMOUNT: '4.44', TAX_CCY: 'EUR', INVOICE_AMOUNT: '328.44' },
  };
  const invoice = { gcif: 'HARBOUR', formId: 'FORM_RECPAY_INVOICE', data } as unknown as Transaction;
  const { more } = moreAbout(ledger, invoice, new SentForm(ledger, invoice));
  expect(writtenFor({}, more.english)).toBe('Squid 30 × 12.30 − 9.00 · Discount: 36.00 EUR · Tax: 4.44 EUR');
});

test('of a long invoice’s items, the approver of a change reads only the one that is different', () => {
  const ledger = openLedger();
  const invoice = bookOf(ledger).invoices.find(({ number }) => number === 'HF-1004')!;
  // Changes the fortieth item in a copy, so `invoice` keeps its quantity of 40. Rows whose text is
  // the same on both sides drop out before the comparison.
  const GRID_AWPO = invoice.items.map((item, index) => (index === 39 ? { ...item, QUANTITY: '20' } : item));
  const data = { INVOICE_REF_NUMBER: invoice.reference, GRID_AWPO };
  const change = { gcif: 'HARBOUR', formId: 'FORM_RP_AMEND_INV', data } as unknown as Transaction;
  const { more } = moreAbout(ledger, change, new SentForm(ledger, change));
  expect(writtenFor({}, more.english)).toContain('Salmon, whole 20 × 11.35 (before: Salmon, whole 40 × 11.35)');
});

test('the approver of a regular payment reads how often it is paid, also if the bank’s form has no fields for that', () => {
  const ledger = openLedger();
  // `repeated` adds these lines for `RECUR` when the form's own facts don't tell them. The date is
  // read day first.
  const data = { EXEC_FREQ: 'H', SI_NO_PAY: '3', SI_LAST_PAY_DATE: '03/02/2028' };
  const draft = { gcif: 'CEDAR', functionCode: 'RECUR', formId: 'FORM_PAYMNT_FCYDD', data } as unknown as Transaction;
  const { more } = moreAbout(ledger, draft, new SentForm(ledger, draft));
  expect(more.english).toContain('Repeat: Every six months · Number of payments: 3 · Last payment: 3 February 2028');
});

test('a message on a locked phone writes dinars in its user’s way', async () => {
  const ledger = openLedger();
  // Set before the request, because the answer already holds the finished text.
  ledger.users.find(({ id }) => id === 'KARIM')!.settings = { AMOUNT: 'EURO' };
  const messages = (await (await portal({ ledger }).request('/sandbox/messages')).json()) as { to: string; text: string }[];
  const toKarim = messages.find(({ to, text }) => to === 'Karim Nasser' && text.includes('Gulf Freight'));
  expect(toKarim?.text).toContain('1.250,750 KWD');
});
