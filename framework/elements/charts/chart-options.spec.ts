/*
 * Checks that one amount text gives a chart both the number that sets its height and the text that
 * people read, also where the bank puts the minus behind the digits.
 */
import { expect, test } from 'vitest';
import { chartOptions, readable, type ChartLook } from './chart-options';

test.each([
  ['1,234.567', 1234.567, '1,234.567'],
  ['1,234.50-', -1234.5, '-1,234.50'],
])('a sum that the bank writes as %s is drawn as %d and reads %s', (value, size, text) => {
  const data = { categories: ['Jan'], series: [{ name: 'Sum', points: [{ value }] }] };
  const { series } = chartOptions('BAR2D', data, { language: 'en', lines: [] } as unknown as ChartLook);
  expect(series).toMatchObject([{ data: [{ value: size }] }]);
  expect(readable(value)).toBe(text);
});
