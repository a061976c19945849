/*
 * Drives a Store against a replaced ajax that serves 91 records from memory. Each test builds its
 * own store, loads pages into it and then checks paging, selection or checked rows. The list of
 * requested offsets is shared, so it is emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import * as request from './request';
import { Store, type StoreConfig } from './store';

const total = 91;
const asked: unknown[] = [];

/** Serves 91 records; every record but the first has a reference. */
beforeEach(() => {
  asked.length = 0;
  vi.spyOn(request, 'ajax').mockImplementation((options) => {
    const { start, limit } = options.params as { start: number; limit: number };
    asked.push(start);
    const rows = Array.from({ length: Math.min(limit, total - start) }, (_, index) => ({ REF: start + index ? `R${start + index}` : '' }));
    // Answers before ajax returns, so a store holds its page as soon as load or an autoLoad
    // constructor returns.
    options.success?.({ response: { value: { ALL: rows, COUNT: total, KEYS: [{ NAME: 'REF' }] } } }, options);
    return { tId: '' };
  });
});

const store = (config: Partial<StoreConfig> = {}) =>
  new Store({
    reader: { root: 'response.value.ALL', totalProperty: 'response.value.COUNT', idProperty: 'response.value.KEYS[0].NAME' },
    bufferSize: 45,
    ...config,
  });

test.each([
  [true, [46, 91, 92], 91, 0],
  [false, [46, 92, 94], 1, 90],
])('pages up to the last record (accumulate: %s)', (accumulate, starts, held, firstNumber) => {
  const loads: number[] = [];
  const rows = store({ accumulate, listeners: { load: (records: unknown[]) => loads.push(records.length), other: 'text' } });
  // When pages replace each other, start gains an extra one per page: 0+45+1=46, 46+45+1=92,
  // 92+1+1=94.
  expect(starts.map(() => (rows.load(), rows.start))).toEqual(starts);
  expect(rows.load()).toBe(false);
  expect(asked).toEqual([0, 45, 90]);
  expect(loads.at(-1)).toBe(0);
  expect(rows.getCount()).toBe(held);
  expect(rows.getAt(0)?.REC_CURR).toBe(firstNumber);
});

test('the selection knows what was chosen and what was taken back', () => {
  const rows = store({ autoLoad: true });
  rows.addSelectedData(2);
  rows.addSelectedData(0);
  rows.addSelectedData(1);
  rows.removeSelectedDataUniqueExists(2, true);
  rows.removeSelectedDataUniqueExists(0, true);
  // The first record has no REF, so taking it back does nothing; R2 moves to the records taken
  // back, which are listed last.
  expect(rows.getSelections().map((record) => rows.getId(record))).toEqual([0, 'R1', 'R2']);
  expect(rows.getExactSelections()).toHaveLength(2);
});

test('a page is checked when all its rows are, whatever other pages hold', () => {
  const rows = store({ bufferSize: 13, autoLoad: true });
  for (let index = 0; index < 12; index++) rows.addCheckedData(1, index);
  // Row 2 of page 11 and row 12 of page 1 would share the key 112 without the separator.
  rows.addCheckedData(11, 2);
  expect(rows.getCheckedDataCount(1)).toBe(false);
  rows.addCheckedData(1, 12);
  expect(rows.getCheckedDataCount(1)).toBe(true);
});
