/*
 * Drives page-by-page reading against a simulated server whose list changes once the first page
 * has been read, and compares the rows of each page with those expected. Only the request function
 * is replaced: it cuts its answers from the string `list`, one letter for each row, while the
 * source and both readers do their own work on top.
 */
import { expect, test, vi } from 'vitest';
import type { RequestOptions } from '../../../core/request';
import { GridRows } from '../../../views/grid-rows';
import { ListSource } from '../../../views/list-data';
import { NumberedPages } from './numbered-pages';

const { ajax } = vi.hoisted(() => ({ ajax: vi.fn() }));
vi.mock('../../../core/request', () => ({ ajax }));

const letters = (text: string) => text.split('');

// With pages of three, the first case reads "abc", then the list becomes "adefghij". Page 2 starts
// at "fgh"; the read before it ends in the unseen "e", so "de" is put in front.
test.each<[string, string, string, string[], { most?: number; isNew?: boolean; isCounted?: boolean }?]>([
  ['some payments of the page before are decided', 'abcdefghij', 'adefghij', ['abc', 'defgh', 'ij']],
  ['all payments of the page before are decided', 'abcdefghij', 'defghij', ['abc', 'defghi', 'j']],
  ['one payment is decided, and another comes in behind', 'abcdefghi', 'acdefghij', ['abc', 'defg', 'hij']],
  ['the bank sends no more than a page at a time', 'abcdefg', 'acdefg', ['abc', 'defg'], { most: 3 }],
  ['the bank does not count its rows either', 'abcdefgh', 'abcdefgh', ['abc', 'def', 'gh'], { most: 3, isCounted: false }],
  ['the bank words its rows anew each time', 'abcdefg', 'abcdefg', ['abc', 'def', 'g'], { isNew: true }],
])(
  'a user who turns page by page misses no row when %s',
  async (_, before, after, pages, { most = 99, isNew = false, isCounted = true } = {}) => {
    let list = before;
    let asked = 0;
    ajax.mockImplementation(({ params, success }: RequestOptions<object>) => {
      const { start, limit } = params as { start: number; limit: number };
      const rows = letters(list.slice(start, start + Math.min(limit, most)));
      asked++;
      // With `isNew` each answer stamps its number on its rows, so the same row never compares
      // equal across two answers.
      const ALL_RECORDS = rows.map((ID) => ({ ID, ...(isNew && { asked }) }));
      success?.({ response: { value: { ALL_RECORDS, ...(isCounted && { TOTAL_COUNT: list.length }) } } }, {});
    });
    const source = new ListSource({ md: {}, widgetId: 'W', perPage: 3 });
    source.looksBack = true;
    const numbered = new NumberedPages(new GridRows(source), source);
    const seen: string[] = [];
    // A total of 1 lets the first page be read; from then on the latest answer decides when to
    // stop.
    for (let [page, total] = [1, 1]; (page - 1) * 3 < total; page++) {
      const found = await numbered.read(page);
      total = found.total;
      numbered.show(page, found.rows);
      seen.push(found.rows.map(({ ID }) => ID).join(''));
      list = after;
    }
    expect(seen).toEqual(pages);
  },
);
