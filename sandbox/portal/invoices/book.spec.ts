import { expect, test } from 'vitest';
import { openLedger } from '../ledger';
import { bookOf, findInvoice } from './book';

test('no number leads to another invoice: neither one that looks like a reference nor one that two sellers have given', () => {
  const ledger = openLedger();
  const { invoices } = bookOf(ledger);
  const [first, second] = invoices;
  const presented = invoices.find(({ programme }) => programme.id === 'E1')!;
  first.number = second.reference;
  expect(findInvoice(ledger, 'CEDAR', second.reference)).toBe(second);
  first.number = presented.number;
  expect(findInvoice(ledger, 'CEDAR', presented.number)).toBe(presented);
  expect(findInvoice(ledger, 'CEDAR', presented.number, 'R1')).toBe(first);
});
