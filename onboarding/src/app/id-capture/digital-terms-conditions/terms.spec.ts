/*
 * Tests isReadToEnd just below its bound, exactly on it, and for a text without scrolling.
 */
import { isReadToEnd } from './terms';

// The bound is 1000 - 50 = 950: 400 + 549 = 949 misses it, 400 + 550 = 950 meets it.
it.each([
  [549, 1000, false],
  [550, 1000, true],
  [0, 400, true], // a text that needs no scrolling
])('scrolled by %i of %i pixels, the terms are read to their end: %s', (scrollTop, scrollHeight, read) => {
  expect(isReadToEnd({ offsetHeight: 400, scrollTop, scrollHeight })).toBe(read);
});
