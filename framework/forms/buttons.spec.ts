/*
 * Builds bars from container records with `buttonBars`, presses their items, and reads the outcome
 * from handlers registered in `VABR` or from the widgets that the test binding notes in `screen`.
 * The entitlements and the time of the last press live in `buttonBars` and outlast a single test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { setBundles } from '../core/bundles';
import { VABR } from '../core/registries';
import { buttonBars } from './buttons';
import { FormManager } from './manager';
import { screen } from './test-binding';
import type { ActionButtonRecord } from './action-button';
import type { ContainerMetadata } from './containers';

const formObj = new FormManager({ formId: 'FORM' });
const button = (ACTION_ID: string, more: Partial<ActionButtonRecord> = {}): ActionButtonRecord => ({
  ACTION_ID,
  CONTAINER_ID: 'BOX',
  ...more,
});
const box = (more: Partial<ContainerMetadata> = {}): ContainerMetadata => ({ CONTAINER_ID: 'BOX', FORM_ID: 'FORM', ...more });

afterEach(() => {
  vi.useRealTimers();
  screen.widgets.length = 0;
});

// The press at 2900 is swallowed and doesn't prolong the pause, so 3000 counts again; 5900 is then
// only 2900 after that one.
test.each([
  ['what sends something waits three seconds after the last', 'SEND_IT', [0, 3000, 6000]],
  ['what sends nothing works at once', '', [0, 2900, 3000, 5900, 6000]],
])('%s', (_what, EVENT_ID, taken) => {
  vi.useFakeTimers();
  const pressed: number[] = [];
  VABR.registerHandler('ASK', 'BOX', () => void pressed.push(Date.now()));
  const [item] = buttonBars.getBbarMenu(box({ ACTIONS: [button('ASK', { EVENT_ID })] }), formObj);
  const start = Date.now();
  for (const after of [0, 2900, 3000, 5900, 6000]) {
    // Moves the clock without firing timers: the pause is judged by the time of the last press.
    vi.setSystemTime(start + after);
    item.handler(item);
  }
  expect(pressed.map((time) => time - start)).toEqual(taken);
});

test('a form that could not be drawn can only be left', () => {
  const pressed: string[] = [];
  for (const id of ['APPROVE', 'LEAVE']) VABR.registerHandler(id, 'BOX', () => void pressed.push(id));
  const unread = Object.assign(new FormManager({ formId: 'FORM' }), { failed: true });
  const items = buttonBars.getBbarMenu(box({ ACTIONS: [button('APPROVE'), button('LEAVE', { ACTION_TYPE: 'NEGATIVE' })] }), unread);
  // The slice leaves out the Close button, which is added because the record names no exit.
  for (const item of items.slice(0, 2)) item.handler(item);
  expect(pressed).toEqual(['LEAVE']);
});

test('the bar has the buttons that the user may press, in their order, and a way out that stays', () => {
  setBundles({ PELMOR: { TFD_CLOSE: 'Close', TFD_CANCEL: 'Cancel' }, BOX: { LBL_SEND: 'Send' } });
  const codes = { PRODUCT_CODE: 'PAYMNT', SUBPRODUCT_CODE: 'BKSRNT' };
  const record = box({
    BUNDLE_KEY: 'BOX',
    EXIT_ACTION: 'CANCEL',
    ENTL_FUNCTIONS: [{ PRODUCT: 'PAYMNT', SUBPROD: 'BKSRNT', FUNCTION: 'CRRNTS' }],
    ACTIONS: [
      button('LAST', { ...codes, FUNCTION_CODE: '', POSITION: '10' }),
      button('SEND', { ...codes, FUNCTION_CODE: 'CRRNTS', POSITION: '2' }),
      button('FORBIDDEN', { ...codes, FUNCTION_CODE: 'OTHER', POSITION: '1' }),
    ],
  });
  const texts = (config = {}) => buttonBars.getBbarMenu(record, formObj, config).map(({ text }) => text);
  // A list that is already filled would be kept instead of this record's.
  buttonBars.entlFuncList = undefined;
  expect(texts()).toEqual(['Send', 'LAST', 'Cancel']);
  expect(texts({ EXIT_ACTION: 'CLOSE' })).toEqual(['Send', 'LAST', 'Close']);
  // The call before wrote CLOSE into the record, so it now outweighs the original CANCEL.
  expect(texts()).toEqual(['Send', 'LAST', 'Close']);

  buttonBars.getBbarMenu(box({ ENTL_FUNCTIONS: [] }), formObj);
  // Had the empty list replaced the first one, the answer would be "N".
  expect(buttonBars.isEntitled('PAYMNT', 'BKSRNT', 'CRRNTS')).toBe('Y');
});

// Status matters for PAYMNT only: CORESVS leads to the same widget even as a draft. An empty
// product isn't taken as missing; like TRADE it finds no widget, so nothing opens.
test.each([
  ['PAYMNT', 'DR', 'WGT_ACTSUM_SAVEDRAFT'],
  ['PAYMNT', 'IO', 'WGT_ACTSUM_PENDAUTH'],
  ['CORESVS', 'DR', 'WGT_ACTSUM_PENDAUTH'],
  ['TRADE', 'RA', undefined],
  ['', 'RA', undefined],
])('closing a transaction of "%s" with status %s leads to %s', (PRODUCT, STATUS, widgetId) => {
  buttonBars.actionCloseHandler({ formObj: new FormManager({ formId: 'FORM', additionalConfig: { PRODUCT, STATUS } }) });
  const expected = widgetId ? [{ renderTo: 'INLINE', widgetId, extraParams: { ACT_SUM_PRODUCT_CODE: PRODUCT } }] : [];
  expect(screen.widgets).toEqual(expected);
});
