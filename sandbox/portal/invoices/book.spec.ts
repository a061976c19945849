/*
 * Checks which invoice findInvoice picks when numbers clash, by giving the first invoice of a new
 * ledger the reference or number of another.
 */
import { expect, test } from 'vitest';
import { openLedger } from '../ledger';
import { bookOf, findInvoice } from './book';

test('an invoice’s number finds no other invoice, even if it looks like a reference or two sellers use it', () => {
  const ledger = openLedger();
  const { invoices } = bookOf(ledger);
  const [first, second] = invoices;
  const presented = invoices.find(({ programme }) => programme.id === 'E1')!;
  first.number = second.reference;
  expect(findInvoice(ledger, 'CEDAR', second.reference)).toBe(second);
  first.number = presented.number;
  expect(findInvoice(ledger, 'CEDAR', presented.number)).toBe(presented);
  // With R1 as fourth argument, the same number leads to the first invoice.
  expect(findInvoice(ledger, 'CEDAR', presented.number, 'R1')).toBe(first);
});
