/*
 * Checks how rows fall into groups, which columns define the grouping, and how a list is cut into
 * pages.
 */
import { expect, test } from 'vitest';
import { groupingOf, groupRows, inPages } from './groups';

test('a value makes one group, whichever column it stands in first', () => {
  const rows = [
    { id: 1, KIND: 'A', PLACE: 'X' },
    { id: 2, KIND: 'B', PLACE: 'A' },
    { id: 3, KIND: 'A', PLACE: 'X' },
  ];
  // KIND is read first and makes A and B. Row 2 has A under PLACE too, but that value is taken, so
  // the row appears under B alone.
  const groups = groupRows(rows, { FLD_GROUPING_COLUMNS: ['KIND', 'PLACE'] });
  expect(groups.map(({ gData, data }) => [gData, ...data.map(({ id }) => id)])).toEqual([
    ['A', 1, 3],
    ['B', 2],
    ['X', 1, 3],
  ]);
  expect(inPages(Array(25).fill(0), 10).map(({ length }) => length)).toEqual([10, 10, 5]);
});

// Positions compare as numbers: as text, '10' would come before '2' and put A first.
test.each([
  ['marked in the columns', { A: '10', B: '2' }, undefined, ['B', 'A']],
  ['named beside the view', {}, ['A'], ['A']],
  ['not at all', {}, undefined, []],
])('rows are grouped as %s', (_, positions: Record<string, string>, FLD_GROUPING_COLUMNS, levels) => {
  const FLD_COLUMN_LIST = ['A', 'B', 'C'].map((id) => ({
    FLD_COLUMN_ID: id,
    FLD_GROUPED_IND: id in positions ? 'Y' : 'N',
    FLD_POS_IN_GROUP: positions[id],
  }));
  expect(groupingOf({ FLD_COLUMN_LIST, FLD_GROUPING_COLUMNS })).toEqual(levels);
});

test('rows without a value make one group', () => {
  const rows = [{ KIND: '' }, { KIND: null }, {}, { KIND: 'A' }];
  // Empty, null and absent values all become '' before grouping, hence three rows in one group.
  expect(groupRows(rows, { FLD_GROUPING_COLUMNS: ['KIND'] }).map(({ gData, data }) => [gData, data.length])).toEqual([
    ['', 3],
    ['A', 1],
  ]);
});
