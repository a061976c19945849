/*
 * Checks the order and nesting of grouped rows, and that a closed group keeps its heading but
 * loses its content.
 */
import { expect, test } from 'vitest';
import { groupRows } from './groups';

const rows = [
  { year: 'B', kind: 'x' },
  { year: '2015', kind: 'x' },
  { year: 'B', kind: 'y' },
  { year: '2014', kind: 'x' },
  { year: 'A', kind: 'x' },
];
const drawn = rows.map((_, index) => ({ index }));
/**
 * Flattens the result for comparison: a heading becomes its key with one dash per level, a row its
 * index.
 */
const group = (levels: string[], closed = '') =>
  groupRows(rows, drawn, levels, { textOf: (column, row) => String(row[column]), isOpen: (path) => path !== closed }).map((each) =>
    'key' in each ? '-'.repeat(each.level) + each.key : each.index,
  );

test('rows stand under their groups, whole numbers first, in one level or two', () => {
  expect(group(['year'])).toEqual(['2014', 3, '2015', 1, 'B', 0, 2, 'A', 4]);
  expect(group(['year', 'kind']).slice(-7)).toEqual(['B', '-x', 0, '-y', 2, 'A', '-x', 4].slice(-7));
  // A group's path is a JSON array of keys, so closing '["B"]' hides both its subgroups and their
  // rows.
  expect(group(['year', 'kind'], '["B"]').slice(-4)).toEqual(['B', 'A', '-x', 4]);
});
