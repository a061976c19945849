// @vitest-environment jsdom
import { html } from 'lit';
import { expect, test, vi } from 'vitest';
import type { RequestOptions } from '../../../core/request';
import { MultiView } from '../../../views/multi-view';
import { cards } from '../../../elements/widgets/cards';
import { viewTemplates } from '../../../views/templates';
import { ListView } from './list-view';

/**
 * Vitest moves vi.mock above the imports, so the mock it hands out has to be hoisted too, or the
 * factory would use it before it is set.
 */
const { ajax } = vi.hoisted(() => ({ ajax: vi.fn() }));
vi.mock('../../../core/request', () => ({ ajax }));

/**
 * At ten rows a page these make pages of 10, 10 and 4.
 */
const rows = Array.from({ length: 24 }, (_, index) => ({ NAME: `row ${index}` }));
const column = { FLD_COLUMN_ID: 'NAME', FLD_CHANNEL_ID: 'A', FLD_VISIBLE_IND: 'Y', FLD_HIDDEN_IND: 'N' };

test('a list that holds all its rows turns its pages by swipes, and finds text in them', async () => {
  // Answers with the slice that start and limit ask for, so a list that reads itself in several
  // requests still gets each row once.
  ajax.mockImplementation(({ params: { start, limit } = {}, success }: RequestOptions<object>) =>
    success?.({ response: { value: { ALL_RECORDS: rows.slice(Number(start), Number(start) + Number(limit)), TOTAL_COUNT: 24 } } }, {}),
  );
  const appendTO = document.createElement('div');
  const options = { pagination: 'swipe', filter: 'Y' } as const;
  const md = { VIEW_ID: 'V', FLD_RECORDS_PER_PAGE: '10', FLD_COLUMN_LIST: [column] };
  new ListView({ appendTO, md, widgetId: 'W', workspaceId: '', extraParams: {}, appEvents: new MultiView({ widgetId: 'W' }), ...options });
  // The pages are made after dynamic imports, hence the long wait. The dots are drawn last, so the
  // swipes below find their listeners in place.
  await vi.waitFor(() => expect(appendTO.querySelectorAll('.swipe-bullets')).toHaveLength(3), 10_000);

  // A plain Event is given the one property that the listener reads: touchend looks at
  // changedTouches, touchstart at touches. With clientY at 0 throughout, each swipe counts as
  // flat.
  const touch = (type: string, clientX: number) =>
    appendTO
      .querySelector('.vq-table')!
      .dispatchEvent(Object.assign(new Event(type), { [type === 'touchend' ? 'changedTouches' : 'touches']: [{ clientX, clientY: 0 }] }));
  // Swiping hides whole pages by a class, the search hides single rows by the hidden attribute;
  // what is left is what the user sees.
  const shown = () =>
    [...appendTO.querySelectorAll('.vq-page:not(.swipe-hidden) .vq-row:not([hidden])')].map(({ textContent }) => textContent.trim());
  // A move from 0 to 90 turns back, from 90 to 0 turns on. The first would lead to page -1 and the
  // fourth to page 3; neither exists, so the list stays at row 0 and at row 20.
  for (const [from, to, first] of [
    [0, 90, 0],
    [90, 0, 10],
    [90, 0, 20],
    [90, 0, 20],
    [0, 90, 10],
  ]) {
    touch('touchstart', from);
    touch('touchend', to);
    expect(shown()[0]).toBe(`row ${first}`);
  }

  const search = appendTO.querySelector<HTMLInputElement>('.tblFilter input')!;
  // Capitals on purpose: the search has to find "row 13" all the same. The last swipe has left the
  // page with rows 10 to 19 on show.
  search.value = 'ROW 13';
  search.dispatchEvent(new Event('input'));
  expect(shown()).toEqual(['row 13']);
});

// Three rows a page. In the case "accde", then "Xaccde", the list shows "acc" and reads four rows
// from place 2: c, c, d, e. The total has grown by one, so the second c is the last one on show,
// and d and e follow. Taking the first c instead would show a third. Where the last row on show
// has gone, it stays in the list, as the c in "abcdefghi" does.
test.each([
  // What the bank has when the list opens and at each "more", a letter for each row; then what the list shows.
  ['some come in above, and go again', ['abcdefghi', 'XYabcdefghi', 'abcdefghi'], 'abcdefghi'],
  ['more come in than a page holds', ['abcdefghi', 'abcdefghi', 'UVWXYabcdefghi'], 'abcdefghi'],
  ['some go from above', ['abcdefghi', 'abcdefghi', 'defghi'], 'abcdefghi'],
  ['one comes in above, and one further down goes', ['abcdefghi', 'Xabcdefgh'], 'abcdefgh'],
  ['one goes from above, and one comes in at the end', ['abcdefghi', 'acdefghiX'], 'abcdefghiX'],
  ['the last one on show goes', ['abcdefghi', 'abdefghi'], 'abcdefghi'],
  ['two say the same', ['abccde', 'abccde'], 'abccde'],
  ['two say the same, and one comes in above', ['accde', 'Xaccde'], 'accde'],
  ['two say the same, and more come in than a page holds', ['abccde', 'VWXYabccde'], 'abccde'],
])('no row stands twice in a list that grows, and none is left out: %s', async (_, [first, ...later], shown) => {
  let atBank = first;
  // Keeps the very objects that the list received, so that the loop below can change them in
  // place.
  const sent: object[] = [];
  ajax.mockImplementation(({ params: { start, limit } = {}, success }: RequestOptions<object>) => {
    // Builds new objects for each answer, so the list can recognise a row only by its values, not
    // by identity.
    const ALL_RECORDS = [...atBank].slice(Number(start), Number(start) + Number(limit)).map((NAME) => ({ NAME }));
    sent.push(...ALL_RECORDS);
    success?.({ response: { value: { ALL_RECORDS, TOTAL_COUNT: atBank.length } } }, {});
  });
  const appendTO = document.createElement('div');
  const md = { VIEW_ID: 'V', FLD_RECORDS_PER_PAGE: '3', FLD_COLUMN_LIST: [column] };
  new ListView({ appendTO, md, widgetId: 'W', workspaceId: '', extraParams: {}, appEvents: new MultiView({ widgetId: 'W' }) });
  const more = () => appendTO.querySelector<HTMLButtonElement>('.paginate')!;
  await vi.waitFor(() => expect(more()).toBeTruthy());
  // The button is disabled once the list has reached the bank's total, which ends the loop.
  while (!more().disabled) {
    // When the prepared states are used up, the bank stays as it was last.
    atBank = later.shift() ?? atBank;
    // The widget's own code may add to the rows.
    for (const row of sent) Object.assign(row, { OWN: 'Y' });
    more().click();
    // The click sets aria-busy to true before it returns, so this can't pass on the state from
    // before the click.
    await vi.waitFor(() => expect(more().ariaBusy).toBe('false'));
  }
  expect([...appendTO.querySelectorAll('.vq-row')].map(({ textContent }) => textContent.trim()).join('')).toBe(shown);
});

test('while the bank sorts, no rows of the new order come below those of the old one; if it fails, the list goes on in the old order', async () => {
  const asked: RequestOptions<object>[] = [];
  // Requests are only collected here. The test decides when, in which order and whether each one
  // is answered.
  ajax.mockImplementation((request: RequestOptions<object>) => void asked.push(request));
  // A request with a sort gets the reverse order, so the text on show tells which order its rows
  // came from.
  const answer = ({ params: { start, limit, sort } = {}, success }: RequestOptions<object>) => {
    const ALL_RECORDS = [...(sort ? 'fedcba' : 'abcdef')].slice(Number(start), Number(start) + Number(limit)).map((NAME) => ({ NAME }));
    success?.({ response: { value: { ALL_RECORDS, TOTAL_COUNT: 6 } } }, {});
  };
  const appendTO = document.createElement('div');
  const md = { VIEW_ID: 'V', FLD_RECORDS_PER_PAGE: '3', FLD_COLUMN_LIST: [column] };
  new ListView({ appendTO, md, widgetId: 'W', workspaceId: '', extraParams: {}, appEvents: new MultiView({ widgetId: 'W' }) });
  const press = (selector: string) => appendTO.querySelector<HTMLButtonElement>(selector)!.click();
  const shows = (text: string) =>
    vi.waitFor(() => expect([...appendTO.querySelectorAll('.vq-row')].map(({ textContent }) => textContent.trim()).join('')).toBe(text));
  await vi.waitFor(() => expect(asked).toHaveLength(1));
  answer(asked[0]);
  await shows('abc');

  press('.vq-head button');
  press('.vq-head button');
  // The button is busy while the bank sorts, so this press must send nothing: the three requests
  // are the opening and the two sorts.
  press('.paginate');
  expect(asked).toHaveLength(3);
  // An answer without a value counts as a failure. The first sort is never answered, as the second
  // has taken its place.
  asked[2].success?.({}, {});
  await vi.waitFor(() => expect(appendTO.querySelector('.paginate')!.ariaBusy).toBe('false'));
  // Has to ask without a sort again. Were the failed one still set, the bank would send d, c, b, a
  // from place 2, and the list would read "abcba".
  press('.paginate');
  answer(asked[3]);
  await shows('abcdef');
});

test('a list that has to be read whole is drawn so, also where the bank names no template for it', async () => {
  ajax.mockImplementation(({ success }: RequestOptions<object>) =>
    success?.({ response: { value: { ALL_RECORDS: [{ NAME: 'Old Tower', SUM: '10.00' }], TOTAL_COUNT: 1 } } }, {}),
  );
  // The template is found by the widget's id alone, as md names none. It draws SUM too, which is
  // not among the columns: a template gets the whole row.
  viewTemplates.set('CHOSEN', ({ rows }) => html`${rows.map(({ NAME, SUM }) => html`<p>${NAME} ${SUM}</p>`)}`);
  const appendTO = document.createElement('div');
  const appEvents = new MultiView({ widgetId: 'CHOSEN' });
  const md = { VIEW_ID: 'V', FLD_VIEW_TYPE: 'LIST', FLD_COLUMN_LIST: [column] };
  new ListView({ appendTO, md, widgetId: 'CHOSEN', workspaceId: '', extraParams: {}, appEvents });
  await vi.waitFor(() => expect(appendTO.querySelector('p')?.textContent).toBe('Old Tower 10.00'), 10_000);
});

test.each([
  ['rows', 'W'],
  ['cards', 'CARDS'],
])('an amount names its currency when the currency column shows only after a tap: %s', async (_, widgetId) => {
  // Sends the second case through a template, while "W" has none and is drawn as a table. Both
  // must pass the same check.
  viewTemplates.set('CARDS', cards);
  const account = { NAME: 'Dollars', NO: '1003', BALANCE: '5000', CCY: 'USD' };
  // This answer carries no TOTAL_COUNT, unlike the others.
  ajax.mockImplementation(({ success }: RequestOptions<object>) => success?.({ response: { value: { ALL_RECORDS: [account] } } }, {}));
  const named = (FLD_COLUMN_ID: string, more = {}) => ({ ...column, FLD_COLUMN_ID, ...more });
  // LINKED_SOURCE_CCY names the column that holds the amount's currency, here CCY with "USD".
  const balance = named('BALANCE', { FLD_DATA_TYPE: 'amount', LINKED_SOURCE_CCY: 'CCY' });
  // The currency comes last of the four columns, so that it falls among those that a row keeps
  // back until it is tapped.
  const md = { VIEW_ID: 'V', FLD_COLUMN_LIST: [column, balance, named('NO'), named('CCY')] };
  const appendTO = document.createElement('div');
  new ListView({ appendTO, md, widgetId, workspaceId: '', extraParams: {}, appEvents: new MultiView({ widgetId }) });
  // 5000 is to read 5,000.00 with USD behind it, before any tap; the space between may be missing
  // or of any kind.
  await vi.waitFor(() => expect(appendTO.querySelector('.vq-row')?.textContent).toMatch(/5,000\.00\s*USD/), 10_000);
});
