/*
 * Checks how the view's numbers, the system's default and the user's preferences together decide
 * page size, row range and page links.
 */
import { beforeEach, expect, test } from 'vitest';
import { preferences } from '../../core/preferences';
import { footOf, rowsPerPage } from './foot';

beforeEach(() => preferences.setPreferences({}));
const choose = (own: object) => preferences.setPreferences(own);

test('a page has no more rows than the user wants', () => {
  // Without a preference nothing caps the view's 500, and a view without a size gets the system's
  // 100.
  expect([rowsPerPage({ FLD_RECORDS_PER_PAGE: '500' }), rowsPerPage({})]).toEqual([500, 100]);
  choose({ DEFAULT_RECS_PER_PAGE: '50' });
  // The preference is only an upper limit: 500 drops to 50, but 20 stays.
  expect([rowsPerPage({ FLD_RECORDS_PER_PAGE: '500' }), rowsPerPage({ FLD_RECORDS_PER_PAGE: 20 })]).toEqual([50, 20]);
});

test('the foot names the rows where the view counts them, and as many pages as the user wants', () => {
  const place = { page: 3, total: 21, perPage: 10 };
  // Page 3 starts at 2 * 10 + 1 = 21, and its end is cut from 30 to the total of 21.
  expect(footOf({ FLD_TOTAL_RESULT_IND: 'Y' }, place).pagingRecords).toEqual({ from: '21', to: '21', total: '21' });
  expect(footOf({}, place)).toMatchObject({ pagingRecords: undefined, pagination: [1, 2, 3] });
  choose({ DEFAULT_PAGES_PER_PAGE: '2' });
  expect(footOf({}, { ...place, total: 90 }).pagination).toEqual([3, 4]);
  // Ten rows fill a single page, so there are no links to draw.
  expect(footOf({}, { ...place, total: 10 }).pagination).toBeUndefined();
});
