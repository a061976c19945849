/*
 * Checks how the list helpers even out the bank's answers: loose comparison, grouping by copies,
 * missing list brackets and nulls.
 */
import { expect, test } from 'vitest';
import { contains, groupBy, withoutGaps } from './lists';

// "1" equals 1 by loose comparison, but two texts must match in case too.
test.each([
  [['1', '2'], 1, true],
  [['PAY'], 'pay', false],
])('%o contains %s: %s', (list, value, expected) => {
  expect(contains(list, value)).toBe(expected);
});

test('groups hold copies, in the order of their first record', () => {
  const records = [
    { unit: 'a', tags: [1] },
    { unit: 'b', tags: [2] },
    { unit: 'a', tags: [3] },
  ];
  const groups = groupBy(records, 'unit');
  expect(groups).toEqual([
    { key: 'a', values: [records[0], records[2]] },
    { key: 'b', values: [records[1]] },
  ]);
  // The push reaches only the copy, nested list included, so a shallow copy would fail here.
  groups[0].values[0].tags.push(9);
  expect(records[0].tags).toEqual([1]);
});

test('a single entry may stand without a list around it, also within another', () => {
  const view = { FILTERS: { FLD_FILTER_VALUES: 'EUR' }, VIEWS_LIST: [{ VIEW_ID: 'A' }], CONTEXT_MENU_LIST: '' };
  expect(withoutGaps(view)).toEqual({ FILTERS: [{ FLD_FILTER_VALUES: ['EUR'] }], VIEWS_LIST: [{ VIEW_ID: 'A' }], CONTEXT_MENU_LIST: [] });
});

test('null says nothing, but holds its place among values', () => {
  // `b` holds an object, so its null goes; `e` holds a plain value, so its null stays and "x"
  // keeps index 1.
  expect(withoutGaps({ a: null, b: [null, { c: null, d: 0 }], e: [null, 'x'] })).toEqual({ b: [{ d: 0 }], e: [null, 'x'] });
});
