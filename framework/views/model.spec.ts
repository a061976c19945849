/*
 * Drives the page-wide `TMM` memory and the two metadata getters while the request layer is
 * mocked, so a reply arrives synchronously, before the asking call returns. What the model
 * remembers outlives a test: only the mock and the system preferences are set anew. The tests
 * therefore keep apart by using different widget IDs.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { systemPreferences } from '../core/preferences';
import type { RequestOptions } from '../core/request';
import { TMM, getAppMetadata, getMultiAppMetadata, type AppMetadata, type ViewRecord } from './model';

/**
 * `vi.mock` is moved above the imports, so the function that its factory returns must be hoisted
 * as well.
 */
const { ajax } = vi.hoisted(() => ({ ajax: vi.fn() }));
vi.mock('../core/request', () => ({ ajax }));

/**
 * The options go back with the reply because the model reads INPUT_ACTION and WIDGET_ID from them
 * to decide where to store it.
 */
const answer = (value: ViewRecord) =>
  ajax.mockImplementation((options: RequestOptions<object>) => options.success?.({ response: { value } }, options));

beforeEach(() => {
  ajax.mockReset();
  // Device and channel differ on purpose: with the same letter, the last test couldn't tell which
  // one a filter had used.
  systemPreferences.setSystemPreferences({ DEVICE: 'M', CHANNEL: 'W' });
});

/**
 * Owner '-1' marks a view of the bank, any other number a user's own.
 */
const view = (VIEW_ID: string, owner: string, isDefault = 'N', more = {}) => ({
  VIEW_ID,
  OD_USER_NO: owner,
  OD_GCIF: owner,
  DEFAULT_VIEW_IND: isDefault,
  ...more,
});
const menu = [{ child_nodes: [{ menu_id: 'M1', display_key_nm: 'LBL_M1' }, null] }];

test("a widget is asked for once and offers its default view and the users' own ones", () => {
  // V1 drops out: it is the bank's, not the default, and not the view that the default is made of.
  answer({
    VIEW_MD: { VIEW_ID: 'V2', SYSTEM_VIEW_ID: 'V2', FLD_VIEW_TYPE: 'LIST' },
    CONTEXT_MENU_LIST: menu,
    VIEWS_LIST: [view('V1', '-1'), view('V2', '-1', 'Y', { IS_ENTITLED: 'Y' }), view('U1', '7'), view('U2', '7')],
  });
  const received: AppMetadata[] = [];
  getAppMetadata('W', 1, (metadata) => received.push(metadata));
  // The default view's record is stored by now, so this call is answered without a request.
  getAppMetadata('W', 1, (metadata) => received.push(metadata));

  expect(ajax).toHaveBeenCalledOnce();
  expect(received.map((metadata) => [metadata.getViewType(), metadata.getContextMenu()])).toEqual(
    Array(2).fill(['LIST', [{ TITLE: 'LBL_M1', MENU_ID: 'M1', ICON_CLS: 'M1_CLS' }]]),
  );
  expect(TMM.getViewsList('W').map(({ VIEW_ID }) => VIEW_ID)).toEqual(['V2', 'U1', 'U2']);
  expect([TMM.isWidgetEntitled('W'), TMM.isWidgetEntitled('other')]).toEqual([true, false]);
});

test("where a user's own view opens first, the bank's view that it is made of can still be chosen", () => {
  const VIEWS_LIST = [view('BANK', '-1', 'N'), view('OTHER', '-1', 'N'), view('OWN', '7', 'Y')];
  TMM.setViews('D', { VIEW_MD: { VIEW_ID: 'OWN', SYSTEM_VIEW_ID: 'BANK' }, VIEWS_LIST });
  expect(TMM.getViewsList('D').map(({ VIEW_ID }) => VIEW_ID)).toEqual(['BANK', 'OWN']);
});

test('a view is kept under its own ID, with the usual for what the bank leaves open; an empty context menu replaces none', () => {
  // The menu is there before the reply, whose empty list must leave it alone.
  TMM.setContextMenuList('V9', menu);
  answer({ VIEW_MD: { VIEW_ID: 'V9', FLD_SWITCHING_CHARTS: null as never }, CONTEXT_MENU_LIST: [] });
  // V8 is asked for but the reply says V9, and the reply's ID is the key.
  TMM.initAjaxReq({ params: { INPUT_ACTION: 'INIT_VIEW', VIEW_ID: 'V8' } });
  const usual = { VIEW_ID: 'V9', SYSTEM_VIEW_ID: 'V9', FLD_VIEW_TYPE: 'LIST' };
  expect([TMM.getView('V8'), TMM.getViewMetaData('V9'), TMM.contextList.V9]).toEqual([undefined, usual, menu]);
});

test('saved views change the memory', () => {
  TMM.setViews('P', { VIEW_MD: { VIEW_ID: 'V' }, VIEWS_LIST: [view('V', '-1', 'Y'), view('U', '7')] });
  // Gives U a stored record, so that its removal by the save can be seen.
  TMM.addViewMeta('U', {});
  const change = (PREF_ACTION: string, VIEW_ID: string) => TMM.widgetPrfChanged({ PREF_ACTION, VIEW_ID, WIDGET_ID: 'P' });
  const ids = () => TMM.getViewsList('P').map(({ VIEW_ID }) => VIEW_ID);

  change('PREF_SAVE_ACTION', 'U');
  expect([TMM.getView('U'), ids()]).toEqual([undefined, ['V', 'U']]);
  change('PREF_SAVE_NEW_ACTION', 'N');
  expect(ids()).toEqual(['V', 'U', 'N']);
  change('PREF_DELETE_ACTION', 'U');
  expect(ids()).toEqual(['V', 'N']);
});

test('a widget whose first view was changed asks the bank for it again', () => {
  const change = (PREF_ACTION: string, more = {}) =>
    TMM.widgetPrfChanged({ PREF_ACTION, VIEW_ID: 'OWN', WIDGET_ID: 'Q', SYSTEM_VIEW_ID: 'BANK', ...more });
  TMM.setViews('Q', { VIEW_MD: { VIEW_ID: 'BANK' }, VIEWS_LIST: [view('BANK', '-1', 'Y'), view('OWN', '7')] });
  // OWN becomes the default while the save drops its record, so the widget counts as unknown.
  change('PREF_SAVE_ACTION', { IS_DEFAULT_VIEW: 'Y' });
  expect([TMM.getDefaultView('Q'), TMM.isWidgetExist('Q')]).toEqual(['OWN', false]);
  // Deleting the default falls back to SYSTEM_VIEW_ID, and BANK's record is still stored.
  change('PREF_DELETE_ACTION');
  expect([TMM.getDefaultView('Q'), TMM.isWidgetExist('Q')]).toEqual(['BANK', true]);
});

test('columns follow the device, buttons the channel', () => {
  const button = (FLD_BBAR_BTN_ID: string, FLD_CHANNEL_ID: string) => ({ FLD_BBAR_BTN_ID, FLD_CHANNEL_ID });
  const column = (FLD_COLUMN_ID: string, FLD_CHANNEL_ID?: string) => ({ FLD_COLUMN_ID, FLD_CHANNEL_ID });
  // Channels are compared as whole entries: 'W,MM' doesn't match M, and a column without any is
  // left out.
  answer({
    VIEW_MD: {
      FLD_COLUMN_LIST: [column('all', 'A'), column('mine', 'W,M'), column('other', 'W,MM'), column('none')],
      FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button('yes', 'W'), button('no', 'M')], NEGATIVE_BUTTONS: [] },
    },
  });
  getMultiAppMetadata('C', 1, (metadata) => {
    expect(metadata.getColumnList().map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID)).toEqual(['all', 'mine']);
    expect(metadata.getBBarButtons()).toEqual({ POSITIVE_BUTTONS: [button('yes', 'W')] });
    expect(metadata.getBBarButtons('W', 'M').POSITIVE_BUTTONS).toHaveLength(2);
  });
  // The expectations stand in a callback; without this count the test would pass if it never ran.
  expect.assertions(3);
});
