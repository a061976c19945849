/*
 * Plays clicks on a CellChoice and reads the result as the text that would be copied. A cell's
 * text is its column letter and its row's n, so it shows which row a chosen cell belongs to, even
 * after a reload.
 */
import { expect, test, vi } from 'vitest';
import type { Row } from '../binding';
import { CellChoice } from './cell-choice';
import { placeRows } from './row-ids';

const textOf = ({ n }: Row, column: number) => `${'abc'[column]}${String(n)}`;

type Step = (choice: CellChoice) => void;
test.each<[title: string, steps: Step[], text: string]>([
  ['clicks add cells and take them out', [(c) => c.click([0, 0]), (c) => c.click([1, 1]), (c) => c.click([0, 0])], 'b1'],
  [
    'Shift takes a rectangle, again and again from the same cell',
    [(c) => c.click([1, 1]), (c) => c.click([0, 0], { shiftKey: true }), (c) => c.click([2, 2], { shiftKey: true })],
    'b1\tc1\nb2\tc2',
  ],
  [
    'with Ctrl as well the others stay',
    [(c) => c.click([0, 0]), (c) => c.click([2, 1]), (c) => c.click([2, 2], { shiftKey: true, ctrlKey: true })],
    'a0\t\t\n\tb2\tc2',
  ],
])('%s', (_, steps, text) => {
  const choice = new CellChoice(
    (index) => ({ n: index }),
    () => {},
  );
  for (const step of steps) step(choice);
  expect(choice.toText(textOf)).toBe(text);
});

test('the chosen cells are copied, also when rows came in above them; the user is told when rows are not loaded', () => {
  // The number falls by one per row: read(9) holds 9 to 6 from place 0, and read(10, 1) holds the
  // same four from place 1, as if a row had come in above.
  const read = (first: number, start = 0) => {
    const rows = [0, 1, 2, 3].map((index) => ({ n: first - start - index }));
    placeRows(rows, start);
    return rows;
  };
  let rows = read(9);
  const changed = vi.fn();
  const choice = new CellChoice((index) => rows[index], changed);
  choice.click([2, 0]);
  // Only places 0 to 3 are loaded, so rows 2 and 3 are chosen, and the missing 4 and 5 make the
  // report false.
  choice.click([5, 0], { shiftKey: true });
  expect(changed).toHaveBeenLastCalledWith(false);
  choice.follow((rows = read(10, 1)));
  expect(choice.toText(textOf)).toBe('a7\na6');
  expect([2, 3, 4, 5].map((row) => choice.has([row, 0]))).toEqual([false, true, true, false]);
  // Now the rows are 20 to 17. Neither chosen row is among them, so the choice is emptied.
  choice.follow(read(20));
  expect(choice.toText(textOf)).toBe('');
});
