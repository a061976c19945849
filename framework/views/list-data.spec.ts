/*
 * Checks how ListSource builds its requests and turns replies into pages, with the server replaced
 * by a mocked ajax. Most tests set a reply, ask for a page or for all rows, then look at the
 * result or at the parameters sent last. The mock is shared by all tests, so its default reply is
 * put back before each one.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { LOGGER } from '../core/logger';
import type { RequestOptions } from '../core/request';
import { ListSource, pageSizeOf } from './list-data';
import { MultiView, VWEC } from './multi-view';

/**
 * Vitest moves vi.mock above the imports, so the function that its factory uses must be hoisted as
 * well.
 */
const { ajax } = vi.hoisted(() => ({ ajax: vi.fn() }));
vi.mock('../core/request', () => ({ ajax }));
vi.spyOn(LOGGER, 'error').mockReturnValue();

const md = { PRODUCT_CODE: 'P', SYSTEM_VIEW_ID: 'V', FLD_COLUMN_LIST: [{ FLD_COLUMN_ID: 'A', FLD_SORT_POSITION: '1' }] };
/**
 * Answers at once, inside the ajax call. Without an argument the reply carries no value, which
 * ListSource treats as a refusal.
 */
const reply = (value?: object) =>
  ajax.mockImplementation((options: RequestOptions<object>) => options.success?.({ response: { value } }, options));
const sent = () => ajax.mock.lastCall![0].params;

// The void matters: mockImplementation returns the mock, and Vitest would call a function returned
// from beforeEach as a cleanup, here without options.
beforeEach(() => void reply({ ALL_RECORDS: [{ A: 1 }], TOTAL_COUNT: '7' }));

// parseInt reads leading digits, so '25 rows' counts as 25. Zero, negative numbers and text
// without digits fall back to the phone's default, 10 here.
test.each([
  ['25', 25],
  [7, 7],
  ['25 rows', 25],
  ['0', 10],
  ['', 10],
  ['all', 10],
  [undefined, 10],
  ['-5', 10],
])('a page size of %j gives %i rows', (FLD_RECORDS_PER_PAGE, rows) => expect(pageSizeOf({ FLD_RECORDS_PER_PAGE })).toBe(rows));

test('the widget may change what is asked for, but not which page', async () => {
  const extraParams = { FILTER: 'own', VIEW_ID: 'own', start: 99 };
  const appEvents = new MultiView({ widgetId: 'W', extraParamsHandler: () => ({ INPUT_ACTION: 'OTHER', FILTER: 'handler' }) });
  appEvents.registerListener(VWEC.EXTRA_PARAMS_HDLR, ({ FILTER }) => ({ SEEN: FILTER }));
  const source = new ListSource({ md, widgetId: 'W', appEvents, extraParams });
  // One row from start 10 makes next 11. The server counted only 7, so the total is raised to the
  // 11 places known to be filled, while counted keeps the 7.
  expect(await source.page(10)).toEqual({ rows: [{ A: 1 }], additionalData: {}, total: 11, counted: 7, next: 11 });
  // Later parts win: extraParams replace the view's ID, the handler replaces FILTER, and the
  // listener already sees the handler's value. The page is added last, so the start of 99 is lost.
  expect(sent()).toMatchObject({
    __LISTVIEW_REQUEST: 'Y',
    PRODUCT_NAME: 'P',
    WIDGET_ID: 'W',
    VIEW_ID: 'own',
    INPUT_ACTION: 'OTHER',
    FILTER: 'handler',
    SEEN: 'handler',
    sort: 'A',
    start: 10,
    limit: 10,
  });

  // The order of these cases matters, as the source remembers its sort. The view already sorts by
  // A, so the first call turns it to DESC, the second back to ASC, and a new column starts with
  // ASC.
  for (const [column, dir] of [
    ['A', 'DESC'],
    ['A', 'ASC'],
    ['B', 'ASC'],
  ]) {
    source.singleSort(column);
    await source.page(0);
    expect(sent()).toMatchObject({ sort: column, dir });
  }
});

// The column filter takes number 1, so the days become filter 2. Two equal days turn the range
// into dtEquals with an empty second date.
test.each([
  ['01/12/2026', { FILTER2_CONSTRAINT: 'range', FILTER2_VALUE_DATE: '01/12/2026', FILTER2_VALUE_DATE2: '02/12/2026' }],
  ['02/12/2026', { FILTER2_CONSTRAINT: 'dtEquals', FILTER2_VALUE_TIME: '02/12/2026', FILTER2_VALUE_DATE2: '' }],
])('the days above a list, from %s to 02/12/2026, can count among its filters', (from, expected) => {
  const source = new ListSource({ md, widgetId: 'W', countsDates: true });
  source.filters.columns = [{ FLD_COLUMN_ID: 'A', FLD_FILTER_TYPE: 'contains', FLD_FILTER_VALUES: ['x'] }];
  source.dates = { columnId: 'DAY', from, to: '02/12/2026' };
  expect(source.params()).toMatchObject({ COLUMN_COUNT: 2, FILTER2_FIELD: 'DAY', ...expected });
  // The days must go out in one form only: as a numbered filter or as separate date parameters,
  // never both.
  expect(source.params()).not.toHaveProperty('FILTER_DATE_FIELD');
});

test('rows that come while the menu of one is open wait until it is closed', async () => {
  const appEvents = new MultiView({ widgetId: 'W' });
  const close = appEvents.openRowMenu();
  const taken = vi.fn();
  const page = new ListSource({ md, widgetId: 'W', appEvents }).page(0).then(taken);
  // One turn of the timer lets all settled promises run first, so a page that is still not taken
  // is really being held back.
  await new Promise((done) => setTimeout(done));
  expect(taken).not.toHaveBeenCalled();
  close();
  await page;
  expect(taken).toHaveBeenCalledOnce();
});

test('rows that arrive after their widget has left are dropped: another like it may wait for its own', async () => {
  const appEvents = new MultiView({ widgetId: 'W' });
  const told = vi.fn();
  for (const event of [VWEC.REPLY, VWEC.LOAD]) appEvents.registerListener(event, told);
  let arrive = () => {};
  // Keeps the reply back, so that the test can deliver it after the widget has left.
  ajax.mockImplementation((options: RequestOptions<object>) => {
    arrive = () => options.success?.({ response: { value: { ALL_RECORDS: [{ A: 1 }] } } }, options);
  });
  // Not awaited: a dropped reply neither resolves nor rejects the promise, so waiting for it would
  // hang the test.
  void new ListSource({ md, widgetId: 'W', appEvents }).page(0);
  appEvents.raiseEvent(VWEC.VQAPPONDESTROY);
  arrive();
  expect(told).not.toHaveBeenCalled();
});

test('a single row may come without a list around it, and the widget counts it all the same', async () => {
  const appEvents = new MultiView({ widgetId: 'W' });
  const seen = vi.fn();
  appEvents.registerListener(VWEC.REPLY, ({ response }) => seen(response.value.ALL_RECORDS));
  reply({ ALL_RECORDS: { A: 1 }, TOTAL_COUNT: '1' });
  expect(await new ListSource({ md, widgetId: 'W', appEvents }).page(0)).toMatchObject({ rows: [{ A: 1 }], total: 1 });
  // The single row is wrapped in a list before REPLY is raised, so listeners can count on an
  // array.
  expect(seen).toHaveBeenCalledWith([{ A: 1 }]);
});

test('all rows are read however few the bank sends at a time, and a reply without rows is a failure', async () => {
  const source = new ListSource({ md, widgetId: 'W' });
  expect((await source.all()).rows).toHaveLength(7);
  // With one row per reply and a total of 7, the source asks from 0, 1, 2 and so on. The last
  // request starts at 6 and wants 7 - 6 = 1 row.
  expect(sent()).toMatchObject({ start: 6, limit: 1 });
  reply({ ALL_RECORDS: [], TOTAL_COUNT: '7' });
  // No rows but a count of 7 means that next stays at 0. The source throws then, as it would
  // otherwise ask for the same place forever.
  await expect(source.all()).rejects.toThrow();
  reply();
  await expect(source.page(0)).rejects.toThrow();
});

test.each([
  ['a row comes in', 'Xabcdefghijkl'],
  ['a row goes', 'bcdefghijkl'],
])('when %s while all rows are read, none is read twice and none is missing', async (_, now) => {
  let bank = 'abcdefghijkl';
  ajax.mockImplementation((options: RequestOptions<object>) => {
    const { start, limit } = options.params!;
    const ALL_RECORDS = [...bank].slice(Number(start), Number(start) + Number(limit)).map((A) => ({ A }));
    options.success?.({ response: { value: { ALL_RECORDS, TOTAL_COUNT: bank.length } } }, options);
    // The list changes right after the first reply. That reply held 10 of 12 rows; the second one
    // counts 13 or 11, so reading starts again and asks for that many at once.
    bank = now;
  });
  const { rows } = await new ListSource({ md, widgetId: 'W' }).all();
  expect(rows.map(({ A }) => A).join('')).toBe(now);
});

test('a row that the bank could not read is left out: no other comes twice, and nobody waits for it', async () => {
  // Null stands for the unreadable row. It still takes a place on the server, so the second
  // request starts at 3, not at 2, and row 3 isn't read twice.
  const bank = [1, null, 3, 4, 5].map((A) => A && { A });
  ajax.mockImplementation((options: RequestOptions<object>) => {
    const start = Number(options.params!.start);
    options.success?.({ response: { value: { ALL_RECORDS: bank.slice(start, start + 3), TOTAL_COUNT: 5 } } }, options);
  });
  expect(await new ListSource({ md, widgetId: 'W' }).all()).toMatchObject({ rows: [{ A: 1 }, { A: 3 }, { A: 4 }, { A: 5 }], total: 4 });
  reply({ ALL_RECORDS: bank, TOTAL_COUNT: 5 });
  expect(await new ListSource({ md, widgetId: 'W' }).page(0)).toMatchObject({ total: 4 });
  // Here the count already omits the unreadable row. Subtracting it again would give 4 - 5 + 4 =
  // 3, so the 4 rows at hand set the lower limit.
  reply({ ALL_RECORDS: bank, TOTAL_COUNT: 4 });
  expect(await new ListSource({ md, widgetId: 'W' }).page(0)).toMatchObject({ total: 4 });
  // A count that is no number is ignored. One row is fewer than the 10 asked for, so the list ends
  // there.
  reply({ ALL_RECORDS: [{ A: 1 }], TOTAL_COUNT: 'many' });
  expect(await new ListSource({ md, widgetId: 'W' }).page(0)).toMatchObject({ total: 1 });
});
