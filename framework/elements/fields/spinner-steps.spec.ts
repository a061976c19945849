/*
 * Checks counting up and down at the ends of a range, beyond them, and from empty or unreadable
 * text.
 */
import { expect, test } from 'vitest';
import { countDown, countUp } from './spinner-steps';

// "x" counts from 1, hence 2 and 0.
test.each([
  ['2', 3, 1],
  ['5', undefined, 4],
  ['0', 1, undefined],
  ['', 1, undefined],
  ['9', 5, undefined],
  ['-3', 0, undefined],
  ['x', 2, 0],
])('from "%s" of 0 to 5, up leads to %s and down to %s', (text, up, down) => {
  const range = { lowest: 0, highest: 5 };
  expect([countUp(text, range), countDown(text, range)]).toEqual([up, down]);
});
