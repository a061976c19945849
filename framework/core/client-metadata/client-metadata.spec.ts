/*
 * Checks the metadata kept for the client: entitled actions, app containers, quick search entries
 * and the user's note. Each test fills module state through the setters or a faked ajax, then
 * reads it back. That state outlasts a test, so order matters within the note's test.
 */
import { expect, test, vi } from 'vitest';
import { PLCR } from '../component-registry';
import * as request from '../request';
import { appContainer, entitlement, getNotesDtl, prask } from '.';

test('only listed actions are entitled', () => {
  const map = { PAYMNT: { MENU: ['INIT', 'EDIT'] } };
  // The map may come as an object or as JSON text, and both must answer alike.
  for (const received of [map, JSON.stringify(map)]) {
    entitlement.setEntitlementMetadata(received);
    expect(entitlement.isActionEntitled('PAYMNT', 'MENU', 'EDIT')).toBe(true);
  }
  expect(entitlement.isActionEntitled('PAYMNT', 'LIST', 'EDIT')).toBe(false);
  // Both names are inherited by ordinary objects, yet only own keys count, so the list is empty.
  expect(entitlement.getListOfEntitledActions('constructor', 'name')).toEqual([]);
});

test('the catalogue of apps outlives a change of the containers', () => {
  const catalogue = [{ APP_ID: 'FX' }];
  appContainer.setAppContainerMetadta({ ALL_APPS: catalogue, WIDGET: {} });
  appContainer.setAppMetaData({ ALL_APPS: [], OTHER: { CHILD_APPS: [] } });
  // The empty catalogue passed in loses to the one already held. An empty ID returns all
  // containers.
  expect(appContainer.getAppContainerMetadata('')).toEqual({ ALL_APPS: catalogue, OTHER: { CHILD_APPS: [] } });
});

test('the quick search finds forms only through the menu entries that open them', () => {
  prask.setMenuTree([{ item_id: 'TOP' }, { item_id: 'PAY', child_nodes: [{ item_id: 'ABROAD', child_nodes: [{ item_id: 'SWIFT' }] }] }]);
  prask.setPraskMetaData([
    { ITEM_TYPE: 'WIDGET' },
    null,
    ...['TOP', 'ABROAD', 'SWIFT'].map((WS_MENU_ID) => ({ ITEM_TYPE: 'FORM', WS_MENU_ID })),
  ]);
  // SWIFT stays as an entry without children below the top level; TOP, ABROAD and the null are
  // dropped.
  expect(prask.getPraskMetadata()).toEqual([{ ITEM_TYPE: 'WIDGET' }, { ITEM_TYPE: 'FORM', WS_MENU_ID: 'SWIFT' }]);
});

test('the note is asked for until it arrives, then remembered', () => {
  const shown: string[] = [];
  PLCR.registerCmp(
    { COMP_TYPE: 'APP', VIEW_TYPE: 'DIALOG' },
    class {
      constructor(private readonly config: { message: unknown }) {}
      show = () => void shown.push(String(this.config.message));
      close() {}
      setTitle() {}
    },
  );
  const ajax = vi.spyOn(request, 'ajax');
  const callback = vi.fn();
  const failed = { requestID: '1', status: 500, statusText: '', responseText: '{"MESSAGE": "Try later"}' };
  // The failure is answered at once, within the call, so the dialog's message can be checked on
  // the next line.
  ajax.mockImplementationOnce((options) => (options.failure?.(failed, options), { tId: '1' }));
  getNotesDtl(callback, undefined, 'header');
  expect(shown).toEqual(['Try later']);
  expect(callback).not.toHaveBeenCalled();

  ajax.mockImplementationOnce((options) => (options.success?.({ NOTES_DATE: '01/02/2027' }, options), { tId: '2' }));
  getNotesDtl(callback, undefined, 'header');
  getNotesDtl(callback, undefined, 'footer');
  // Three requests make two calls: the failure stored nothing, and the third was answered from
  // memory with its own config.
  expect(ajax).toHaveBeenCalledTimes(2);
  expect(callback.mock.calls).toEqual([
    ['', 'header', '01/02/2027'],
    ['', 'footer', '01/02/2027'],
  ]);
});
