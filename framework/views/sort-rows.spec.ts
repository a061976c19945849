/*
 * Runs sortRows over rows of a single column and compares the texts, which must come back
 * unchanged and only in another order.
 */
import { expect, test } from 'vitest';
import { sortRows } from './sort-rows';

// An empty number counts as -Infinity and leads when ascending. The type "status" has no
// comparison, so RA stays before AH as given.
test.each([
  ['int', 'ASC', ['10', '9', ''], ['', '9', '10']],
  ['amount', 'desc', ['900.5', '1,000.5', '-3'], ['1,000.5', '900.5', '-3']],
  ['date', undefined, ['02/01/2027', '1/2/2026', '31/12/2026'], ['1/2/2026', '31/12/2026', '02/01/2027']],
  ['string', 'DESC', ['a', 'B', 'c'], ['c', 'B', 'a']],
  ['status', 'ASC', ['RA', 'AH'], ['RA', 'AH']],
])('grouped rows are sorted by the kind of their values: %s, %s', (FLD_DATA_TYPE, dir, given, sorted) => {
  const md = { FLD_COLUMN_LIST: [{ FLD_COLUMN_ID: 'X', FLD_DATA_TYPE }] };
  expect(
    sortRows(
      given.map((X) => ({ X })),
      { sort: 'X', dir },
      md,
    ).map(({ X }) => X),
  ).toEqual(sorted);
});
