/*
 * Types amounts into a newly opened branch payment and checks the message at the field, on both
 * sides of the limit: 0.00 is refused, 0.01 passes.
 */
import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { openForm } from '../shell/open';
import { logIn, shows } from '../test-bank';
import { branchPayment } from './forms';

test.each([
  ['0.00', 'Enter an amount above zero.'],
  ['0.01', undefined],
])('an amount of %s says: %s', async (amount, message) => {
  await logIn('AMIRA');
  await openForm(branchPayment);
  await shows('CONTAINER_BRANCH_PAY');
  screen.type({ INPUT_DEBIT_AMOUNT: amount });
  expect(screen.field('INPUT_DEBIT_AMOUNT')?.message).toBe(message);
});
