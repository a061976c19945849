import { expect, test } from 'vitest';
import { CellChoice } from './cell-choice';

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
  const choice = new CellChoice(() => {});
  for (const step of steps) step(choice);
  expect(choice.toText(([row, column]) => 'abc'[column] + row)).toBe(text);
});
