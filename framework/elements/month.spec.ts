// @vitest-environment jsdom
import { format } from 'date-fns';
import { expect, test } from 'vitest';
import { daysOfMonth, makeMonth } from './month';

// Both 1 March and 1 February 2026 are Sundays, ISO day 7, so the grid starts seven days earlier,
// on 22 February and 25 January.
test.each([
  ['2026-03-15', '2026-02-22', '2026-04-04'],
  // It begins on a Sunday, and the week before it is shown all the same.
  ['2026-02-01', '2026-01-25', '2026-03-07'],
  ['2026-06-30', '2026-05-31', '2026-07-11'],
])('the month of %s is shown from %s to %s', (value, first, last) => {
  // Noon without a zone is local time. A bare date would be read as UTC, and west of it 2026-02-01
  // would fall in January.
  const days = daysOfMonth(new Date(`${value}T12:00`));
  expect([days.length, format(days[0], 'yyyy-MM-dd'), format(days[41], 'yyyy-MM-dd')]).toEqual([42, first, last]);
});

test('after turning to another month, the user chooses a day of that month', () => {
  const chosen: string[] = [];
  const { element } = makeMonth({ label: 'Sweeps', value: new Date(2026, 0, 31), choose: (day) => chosen.push(format(day, 'yyyy-MM-dd')) });
  const [month] = element.querySelectorAll('select');
  month.value = '1';
  month.dispatchEvent(new Event('change'));
  // March days follow in the grid, so only cells of the shown month count.
  [...element.querySelectorAll<HTMLElement>('.sameMonth button')].at(-1)!.click();
  expect(chosen).toEqual(['2026-02-28']);
});
