/*
 * Checks that a grid's column order, sort and filters survive being stored, and that grouping
 * rules report the right breach. A state goes through toState and JSON before arrange and
 * savedFilters read it.
 */
import { expect, test } from 'vitest';
import { arrange, savedFilters, toState } from './grid-state';
import { findBrokenRule } from './group-order';

const columns = ['A', 'B', 'C', 'NEW'].map((id) => ({ id, isHidden: false }));

test('a grid comes back as the user left it, also when the bank has changed its columns', () => {
  const filters = [{ FLD_COLUMN_ID: 'A', FLD_FILTER_TYPE: 'range', FLD_FILTER_VALUES: ['', '01/12/2026', '31/12/2026'] }];
  const left = [
    { id: 'C', isHidden: true },
    { id: 'GONE', isHidden: false },
    { id: 'A', isHidden: false, width: '80px' },
    { id: 'B', isHidden: false },
  ];
  // JSON drops the undefined _width of C and B, so a missing width has to come back as undefined.
  const state = JSON.parse(JSON.stringify(toState(left, { sort: 'B', dir: 'DESC' }, filters)));
  // GONE has no column any more and vanishes. NEW has no saved place and keeps index 3.
  expect(arrange(columns, state).map(({ id, isHidden, width }) => [id, isHidden, width])).toEqual([
    ['C', true, undefined],
    ['A', false, '80px'],
    ['B', false, undefined],
    ['NEW', false, undefined],
  ]);
  expect(savedFilters(state)).toEqual(filters);
  expect(state._sortInfo).toEqual({ field: 'B', direction: 'DESC', position: 1 });
});

// In the last row B isn't a level: its index is -1, which breaks no rule.
test.each([
  [['A', 'A'], {}, 'WAR_CANT_SAME'],
  [['B', 'A'], { A: 'FIRST' }, 'WAR_SHLD_FIRST'],
  [['A', 'B'], { A: 'LAST' }, 'WAR_SHLD_LAST'],
  [['B', 'A'], { A: 'BEFORE_B' }, 'WAR_SHLD_BEFORE'],
  [['A', 'B'], { A: 'AFTER_B' }, 'WAR_SHLD_AFTER'],
  [['A', 'C'], { A: 'AFTER_B', C: 'LAST' }, undefined],
])('rows grouped by %j under %j', (levels, positions, text) => {
  expect(findBrokenRule(levels, positions)?.text).toBe(text);
});
