/*
 * Takes a RowChoice through clicks, arrow keys, runs and reloads, and compares the rows that end
 * up chosen. The callbacks play the grid: they find the row at a place, hear whether a run was
 * fully loaded, and may give the drawn order. Rows are recognised by what they say, so a new
 * object with equal values counts as the same row.
 */
import { expect, test } from 'vitest';
import { RowChoice } from './row-choice';
import { nameRows } from './row-ids';

const rows = Array.from({ length: 10 }, (_, n) => ({ n }));
type Step = (choice: RowChoice) => void;

// A run leaves its anchor where it began: after a click on 5 and Shift with 2, Shift with 7 starts
// from 5 again and gives 5, 6, 7.
test.each<[title: string, isSingle: boolean, steps: Step[], chosen: number[]]>([
  ['a click adds a row, another takes it out', false, [(c) => c.click(1), (c) => c.click(3), (c) => c.click(1)], [3]],
  [
    'Shift takes the run since the last row, again and again',
    false,
    [(c) => c.click(5), (c) => c.click(2, { shiftKey: true }), (c) => c.click(7, { shiftKey: true })],
    [5, 6, 7],
  ],
  [
    'with Ctrl as well the others stay',
    false,
    [(c) => c.click(0), (c) => c.click(4), (c) => c.click(5, { shiftKey: true, ctrlKey: true })],
    [0, 4, 5],
  ],
  [
    'an arrow key goes on alone, with Shift as a run',
    false,
    [(c) => c.click(2), (c) => c.move(3), (c) => c.move(4, { shiftKey: true })],
    [3, 4],
  ],
  ['an arrow key that reaches no row leaves the choice', false, [(c) => c.click(8), (c) => c.click(9), (c) => c.move(10)], [8, 9]],
  ['only one row, also with Shift', true, [(c) => c.click(1), (c) => c.click(4, { shiftKey: true })], [4]],
  ['rows that are not here can not be chosen', false, [(c) => c.run(8, 12)], [8, 9]],
])('%s', (_, isSingle, steps, chosen) => {
  const choice = new RowChoice(
    isSingle,
    (index) => rows[index],
    () => {},
  );
  for (const step of steps) step(choice);
  expect(choice.rows.map(({ n }) => n)).toEqual(chosen);
});

test('the user is told when some rows of a run are not loaded; headings do not count', () => {
  const told: boolean[] = [];
  const choice = new RowChoice(
    false,
    (index) => (index === 5 ? null : index === 8 ? undefined : rows[index]),
    (isWhole) => told.push(isWhole),
  );
  for (const end of [7, 9]) {
    choice.click(3);
    choice.click(end, { shiftKey: true });
    choice.clear();
  }
  // Each round reports three times: for the click, the run and `clear`. The run from 3 to 7 meets
  // only the heading at 5, which is null, and counts as whole; the one from 3 to 9 also meets 8,
  // which is undefined.
  expect(told).toEqual([true, true, true, true, false, true]);
});

test('a click with Shift chooses the rows that are drawn between the two, not those that are numbered between them', () => {
  const drawn = [0, 4, 1, 2, 3];
  const choice = new RowChoice(
    false,
    (index) => rows[index],
    () => {},
    (from, to) => drawn.slice(drawn.indexOf(from), drawn.indexOf(to) + 1),
  );
  // Row 4 is drawn right below row 0, so the run is drawn.slice(0, 2), without 1 to 3.
  choice.click(0);
  choice.click(4, { shiftKey: true });
  expect(choice.rows.map(({ n }) => n)).toEqual([0, 4]);
});

test('after a reload the same rows are still chosen', () => {
  const choice = new RowChoice(
    false,
    (index) => rows[index],
    () => {},
  );
  choice.click(2);
  expect([choice.has({ n: 2 }), choice.has({ n: 3 })]).toEqual([true, false]);
});

const page = (...numbers: number[]) => {
  const read = numbers.map((n) => ({ n }));
  nameRows(read);
  return read;
};

test('after a reload the rows that are still there are chosen again, equal ones as often as before', () => {
  const choice = new RowChoice(
    false,
    () => undefined,
    () => {},
  );
  // The first 1 has no equal row before it and so the same ID as the earlier 1; the second is
  // named with a count of 1 and matches nothing.
  choice.restore(page(1, 2, 3), page(3, 4, 1, 1));
  expect(choice.rows).toEqual([{ n: 3 }, { n: 1 }]);
});

test('a chosen row that has moved to the next page is chosen there, once, and the row in its old place is not taken for it', () => {
  let shown = page(1, 2, 3);
  const choice = new RowChoice(
    false,
    (index) => shown[index],
    () => {},
  );
  choice.click(2);
  shown = page(3, 4, 5);
  expect(choice.has(shown[0])).toBe(true);
  // Place 2 now holds row 5 instead of the 3 that the run would begin at, so Shift has no effect
  // and the click just adds row 4.
  choice.click(1, { shiftKey: true });
  expect(choice.rows.map(({ n }) => n)).toEqual([3, 4]);
});
