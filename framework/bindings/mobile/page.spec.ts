import { expect, test, vi } from 'vitest';
import { splitDate } from './page';

test.each([
  ['05/03/2024', true, [2024, '03', 5]],
  ['05/03/2024', false, [2024, '02', 5]],
  ['', true, [2027, '12', 31]],
])('the parts of "%s", months counted from one: %s', (date, monthInc, parts) => {
  vi.setSystemTime(new Date(2027, 11, 31));
  expect(splitDate(date, monthInc)).toEqual(parts);
});
