/*
 * Checks `readNumber` against a table of typed texts, each with the writer's format and the plain
 * text expected, or undefined where nothing may be read. A shorter list then repeats signed forms
 * without `negative`, and these must be refused.
 */
import { expect, test } from 'vitest';
import { readNumber } from './numbers';

// Groups decide: "12,34,567" fails as US because three digits must follow each comma, yet
// "12.345678" passes, since digits behind the decimal mark are not counted.
test.each([
  // The person's own format, and no other.
  ['1,234,567.50', 'US', '1234567.50'],
  ['1.234.567,50', 'EURO', '1234567.50'],
  ['12,34,567.50', 'INDIAN', '1234567.50'],
  ['1234,5', 'EURO', '1234.5'],
  ['1,5', 'US', undefined],
  ['1234,56', 'US', undefined],
  ['12,34,567', 'US', undefined],
  ['1.5', 'EURO', undefined],
  ['0.500', 'EURO', undefined],
  ['0,500', 'INDIAN', undefined],
  ['1.234', 'EURO', '1234'],
  // Arabic and Persian
  ['١٬٢٣٤٫٥', 'US', '1234.5'],
  ['۱٬۲۳۴٫۵', 'EURO', '1234.5'],
  ['١٢٣.٤٥', 'US', '123.45'],
  ['١٢٣،٤٥', 'US', undefined],
  ['1,234٫5', 'US', undefined],
  // Unfinished, or written with more than it needs
  ['5.', 'US', '5'],
  ['.5', 'US', '0.5'],
  ['00012.30', 'US', '12.30'],
  ['12.345678', 'US', '12.345678'],
  [' \u200e250\u00a0', 'US', '250'],
  // Below zero
  ['-250', 'US', '-250'],
  ['250-', 'US', '-250'],
  ['\u2066−250\u2069', 'US', '-250'],
  ['(1,250.00)', 'US', '-1250.00'],
  ['-0', 'US', '0'],
  ['--250', 'US', undefined],
  ['2-50', 'US', undefined],
  ['(-250)', 'US', undefined],
  // Pasted
  ['100 - 200', 'US', undefined],
  ['12/05/2027', 'US', undefined],
  ['12.05.2027', 'EURO', undefined],
  ['1234·50', 'US', undefined],
  ['1.5e3', 'US', undefined],
  ['1.2.3', 'US', undefined],
  ['USD 5', 'US', undefined],
  ['.', 'US', undefined],
  ['', 'US', undefined],
])('"%s", typed by someone who writes as in %s, is %s', (typed, format, plain) => {
  // Compares texts, not amounts, so the last zero of "1234567.50" must survive.
  expect(readNumber(typed, { format, negative: true })).toBe(plain);
});

test.each(['-250', '250-', '−250', '(250)'])('%s is no number where none may lie below zero', (typed) => {
  expect(readNumber(typed)).toBeUndefined();
});
