/*
 * Checks both ends of the page run near the start, middle and end of a list.
 */
import { expect, test } from 'vitest';
import { pagesAround } from './pages';

test.each([
  [1, 20, 5, false, [1, 5]],
  [10, 20, 5, false, [8, 12]],
  [19, 20, 5, false, [16, 20]],
  [10, 20, 4, false, [9, 12]],
  [10, 20, 4, true, [8, 11]],
  [10, 10, 4, true, [7, 10]],
  [2, 3, 5, false, [1, 3]],
  [1, 0, 5, false, []],
])('page %i of %i, %i at a time', (current, count, most, leansBack, ends) => {
  const pages = pagesAround(current, count, most, leansBack);
  // Without pages both ends are undefined, and the filter leaves [].
  expect([pages[0], pages.at(-1)].filter(Boolean)).toEqual(ends);
});
