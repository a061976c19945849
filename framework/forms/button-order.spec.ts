/*
 * Runs order texts through `getValidatedOrder` and checks both the result and how many errors it
 * logs.
 */
import { expect, test, vi } from 'vitest';
import { LOGGER } from '../core/logger';
import { getValidatedOrder } from './button-order';

test.each([
  ['PN', 'PN', 0],
  ['NP', 'NP', 0],
  ['NTP', 'NTP', 0],
  ['', 'PN', 1],
  ['pn', 'PN', 1],
  ['N', 'PN', 1],
  ['PPN', 'PN', 1],
  ['PNXX', 'PN', 1],
])('the button order "%s" gives %s', (text, order, complaints) => {
  const log = vi
    .spyOn(LOGGER, 'error')
    .mockReset()
    .mockImplementation(() => {});
  expect(getValidatedOrder(text)).toBe(order);
  // PNXX logs once, not twice, because only its first three letters are looked at.
  expect(log).toHaveBeenCalledTimes(complaints);
});
