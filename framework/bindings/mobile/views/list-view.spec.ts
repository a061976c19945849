// @vitest-environment jsdom
import { html } from 'lit';
import { expect, test, vi } from 'vitest';
import type { RequestOptions } from '../../../core/request';
import { MultiView } from '../../../views/multi-view';
import { viewTemplates } from '../../../views/templates';
import { ListView } from './list-view';

const { ajax } = vi.hoisted(() => ({ ajax: vi.fn() }));
vi.mock('../../../core/request', () => ({ ajax }));

const rows = Array.from({ length: 24 }, (_, index) => ({ NAME: `row ${index}` }));
const column = { FLD_COLUMN_ID: 'NAME', FLD_CHANNEL_ID: 'A', FLD_VISIBLE_IND: 'Y', FLD_HIDDEN_IND: 'N' };

test('a list that holds all its rows turns its pages by swipes, and finds text in them', async () => {
  ajax.mockImplementation(({ params: { start, limit } = {}, success }: RequestOptions<object>) =>
    success?.({ response: { value: { ALL_RECORDS: rows.slice(Number(start), Number(start) + Number(limit)), TOTAL_COUNT: 24 } } }, {}),
  );
  const appendTO = document.createElement('div');
  const options = { pagination: 'swipe', filter: 'Y' } as const;
  const md = { VIEW_ID: 'V', FLD_RECORDS_PER_PAGE: '10', FLD_COLUMN_LIST: [column] };
  new ListView({
    appendTO,
    md,
    widgetId: 'W',
    workspaceId: '',
    extraParams: {},
    appEvents: new MultiView({ widgetId: 'W' }),
    ...options,
  } as never);
  await vi.waitFor(() => expect(appendTO.querySelectorAll('.swipe-bullets')).toHaveLength(3), 10_000);

  const touch = (type: string, clientX: number) =>
    appendTO
      .querySelector('.vq-table')!
      .dispatchEvent(Object.assign(new Event(type), { [type === 'touchend' ? 'changedTouches' : 'touches']: [{ clientX, clientY: 0 }] }));
  const shown = () =>
    [...appendTO.querySelectorAll('.vq-page:not(.swipe-hidden) .vq-row:not([hidden])')].map(({ textContent }) => textContent!.trim());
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
  search.value = 'ROW 13';
  search.dispatchEvent(new Event('input'));
  expect(shown()).toEqual(['row 13']);
});

test('rows that come in above, or go from there, make none stand twice in a list that grows, and leave none out', async () => {
  let atBank = rows.slice(0, 9);
  ajax.mockImplementation(({ params: { start, limit } = {}, success }: RequestOptions<object>) =>
    success?.(
      { response: { value: { ALL_RECORDS: atBank.slice(Number(start), Number(start) + Number(limit)), TOTAL_COUNT: atBank.length } } },
      {},
    ),
  );
  const appendTO = document.createElement('div');
  const md = { VIEW_ID: 'V', FLD_RECORDS_PER_PAGE: '3', FLD_COLUMN_LIST: [column] };
  new ListView({ appendTO, md, widgetId: 'W', workspaceId: '', extraParams: {}, appEvents: new MultiView({ widgetId: 'W' }) } as never);
  const shows = (count: number) =>
    vi.waitFor(() =>
      expect([...appendTO.querySelectorAll('.vq-row')].map(({ textContent }) => textContent!.trim())).toEqual(
        rows.slice(0, count).map(({ NAME }) => NAME),
      ),
    );
  const more = () => appendTO.querySelector<HTMLButtonElement>('.paginate')!.click();
  await shows(3);
  atBank = [...rows.slice(22), ...atBank];
  more();
  await shows(4);
  atBank = atBank.slice(3);
  more();
  await shows(7);
  more();
  await shows(9);
  expect(appendTO.querySelector<HTMLButtonElement>('.paginate')!.disabled).toBe(true);
});

test('a list that has to be read whole is drawn so, also where the bank names no template for it', async () => {
  ajax.mockImplementation(({ success }: RequestOptions<object>) =>
    success?.({ response: { value: { ALL_RECORDS: [{ NAME: 'Old Tower', SUM: '10.00' }], TOTAL_COUNT: 1 } } }, {}),
  );
  viewTemplates.set('CHOSEN', ({ rows }) => html`${rows.map(({ NAME, SUM }) => html`<p>${NAME} ${SUM}</p>`)}`);
  const appendTO = document.createElement('div');
  const appEvents = new MultiView({ widgetId: 'CHOSEN' });
  const md = { VIEW_ID: 'V', FLD_VIEW_TYPE: 'LIST', FLD_COLUMN_LIST: [column] };
  new ListView({ appendTO, md, widgetId: 'CHOSEN', workspaceId: '', extraParams: {}, appEvents } as never);
  await vi.waitFor(() => expect(appendTO.querySelector('p')?.textContent).toBe('Old Tower 10.00'), 10_000);
});
