/*
 * Runs one list of three rows through pageOf with different request parameters, and checks which
 * rows come back, in which order, and the total.
 */
import { expect, test } from 'vitest';
import { pageOf } from './lists';
import { words } from './words';

/**
 * As plain text, '02/01/2027' would come first and '9.50' would outrank '100.00', so a wrong
 * comparison shows.
 */
const rows = [
  { ID: 'a', DAY: '02/01/2027', AMOUNT: '9.50', NAME: words('Pear', 'كمثرى') },
  { ID: 'b', DAY: '10/12/2026', AMOUNT: '-20.00', NAME: words('Apple', 'تفاح'), TITLE: '\u20682.00 EUR\u2069 إلى \u2068City Power\u2069' },
  { ID: 'c', DAY: '11/12/2026', AMOUNT: '100.00', NAME: words('plum', 'برقوق') },
];

const december = { FILTER_DATE_FIELD: 'DAY', FILTER_DATE_VALUE_DATE: '10/12/2026', FILTER_DATE_VALUE_DATE2: '11/12/2026' };

// The count is taken before paging: start 1 and limit 1 return only b, yet count 3.
test.each([
  ['pages', { start: '1', limit: '1' }, 'b', 3],
  ['dates by day', { sort: 'DAY' }, 'bca', 3],
  ['amounts by size, the largest first', { sort: 'AMOUNT', dir: 'DESC' }, 'cab', 3],
  ['texts by letter', { sort: 'NAME' }, 'bac', 3],
  ['days, both ends included', december, 'bc', 2],
  ['what was typed', { filterColId: 'NAME', query: 'PL' }, 'bc', 2],
  ['what was typed as it is read, without unseen marks', { filterColId: 'TITLE', query: 'EUR إلى City' }, 'b', 1],
  ['numbered filters', { COLUMN_COUNT: '1', FILTER1_FIELD: 'NAME', FILTER1_CONSTRAINT: 'contains', FILTER1_VALUE_TXT: 'PL' }, 'bc', 2],
])('a list knows %s', (_, params, ids, count) => {
  // English names apply, so 'PL' finds Apple and plum.
  const { ALL_RECORDS, TOTAL_COUNT } = pageOf(rows, params, 'en_US');
  expect([ALL_RECORDS.map(({ ID }) => ID).join(''), TOTAL_COUNT]).toEqual([ids, count]);
});
