import { expect, test } from 'vitest';
import { groupRows, inPages } from './groups';

test('a value makes one group, whichever column it stands in first', () => {
  const rows = [
    { id: 1, KIND: 'A', PLACE: 'X' },
    { id: 2, KIND: 'B', PLACE: 'A' },
    { id: 3, KIND: 'A', PLACE: 'X' },
  ];
  const groups = groupRows(rows, { FLD_GROUPING_COLUMNS: ['KIND', 'PLACE'] });
  expect(groups.map(({ gData, data }) => [gData, ...data.map(({ id }) => id)])).toEqual([
    ['A', 1, 3],
    ['B', 2],
    ['X', 1, 3],
  ]);
  expect(inPages(Array(25).fill(0), 10).map(({ length }) => length)).toEqual([10, 10, 5]);
});
