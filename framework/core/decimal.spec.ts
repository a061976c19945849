/*
 * Checks comparison, subtraction and formatting of decimal texts, including numbers too long for
 * floating point and texts that are no numbers.
 */
import { expect, test } from 'vitest';
import { numutil } from './decimal';

test.each([
  ['007', '7.0', 0],
  ['-5', '-5.5', 1],
  ['-1', '0', -1],
  ['0', '-1', 1],
  ['', '0', 0],
  ['90071992547409931.01', '90071992547409931.02', -1],
  ['1,000', '1', NaN],
  ['.', '0', NaN],
])('%s compared with %s is %s', (a, b, expected) => {
  expect(numutil.compare2Num(a, b)).toBe(expected);
});

// Whole numbers gain five decimal zeros, so 3 less 5 is worked out as 5.00000 less 3.00000 and
// then given a minus sign.
test.each([
  ['3', '5', '-2.00000'],
  ['5', '5', '0.00000'],
  ['0.91', '0.90', '0.01'],
  ['10.5', '0.7', '9.8'],
  ['1.25', '1.5', '-0.25'],
  ['100000000000000000000', '0.1', '99999999999999999999.90000'],
  ['1a', '1', 'NaN'],
])('%s less %s is %s', (a, b, expected) => {
  expect(numutil.sub(a, b)).toBe(expected);
});

test.each([
  ['007', '7.00000'],
  ['000.5', '0.5'],
  ['0', '0.00000'],
])('%s is written %s', (number, expected) => {
  expect(numutil.basicFormatter(number)).toBe(expected);
});
