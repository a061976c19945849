/*
 * Opens, leaves and reopens containers against a faked `ajax` and the test binding's `screen`, and
 * checks what was asked of the server and what the user would see. The module under test keeps
 * each description it has received, and nothing here clears them. So each test that needs one uses
 * a container ID of its own, A to D; reusing one would skip the request.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { helpWith, VYRFORMCONTAINER, type WindowTools } from './containers';
import { VFR } from './definitions';
import { VYREVENTMANAGER } from './event-metadata';
import { HelpRegistry } from './help-files';
import { FormManager } from './manager';
import { screen } from './test-binding';
import type { Params } from '../binding';

/**
 * Hoisted because `vi.mock` is moved above the imports, and its factory needs this object.
 */
const bank = vi.hoisted(() => ({ asked: [] as Params[], value: undefined as unknown }));
vi.mock('../core/request', () => ({
  ajax({ params, success, failure }: { params: Params; success(reply: unknown): void; failure(): void }) {
    bank.asked.push(params);
    // Replies within the call itself. Without a value every request fails, which is the state that
    // each test starts in.
    if (bank.value) success({ response: { value: bank.value } });
    else failure();
  },
}));
for (const formId of ['FORM', 'TXN_HEADER_FORM', 'TXN_HEADER_FORM_LEFT_ALIGNED']) VFR.addFormDef(formId, { children: [] });
/**
 * The reply is keyed by container ID, so it describes this one container and no other.
 */
const offers = (id: string) => (bank.value = { HEADER_FORM_CONTAINER_METADATA: { [id]: { CONTAINER_ID: id, FORM_ID: 'FORM' } } });

beforeEach(() => {
  // Closing also takes a container off the module's own list of open ones, which would otherwise
  // reach into the next test.
  while (screen.container) screen.container.close();
  bank.asked = [];
  bank.value = undefined;
  screen.dialogs.length = screen.widgets.length = 0;
});

test('the server describes a container once, and is asked again after a failure', async () => {
  VYRFORMCONTAINER.getWindow('A');
  await vi.waitFor(() => expect(screen.dialogs).toMatchObject([{ title: 'ERR_ERROR_CODE', message: 'ERR_SORRY_MSG_FOR_FAIL' }]));
  offers('A');
  // A row knows its list, and the list its rows.
  const record: { list?: unknown } = {};
  // The circle makes a copy of the row impossible; the row must therefore be left out of the
  // form's data.
  record.list = [record];
  VYRFORMCONTAINER.getWindow('A', { EXIT_ACTION: 'CLOSE', contextMenuConfig: { record } });
  await vi.waitFor(() => expect(screen.container?.itemId).toBe('wrapper-owner_A'));
  expect(screen.form.getModelData()).toEqual({ EXIT_ACTION: 'CLOSE' });
  // Now the description is known: the container opens at once, without waiting, and the form
  // starts empty.
  VYRFORMCONTAINER.getWindow('A');
  expect(screen.form.getModelData()).toEqual({});
  // The failed request and the one that succeeded; the third opening adds none.
  expect(bank.asked).toHaveLength(2);
  expect(bank.asked[1]).toEqual({
    INPUT_ACTION: 'GET_FORM_CONTAINER_METADATA',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    INPUT_SUB_PRODUCT: 'CUSER',
    PAGE_CODE_TYPE: 'FCDF_ACTION',
    PRODUCT_NAME: 'CUSER',
    FORM_CONTAINER_ID: 'A',
  });
});

// The alignment is compared exactly, so 'left' in small letters gets the usual header.
test.each([
  [{ isTxnHdrReqd: 'Y', txnHeaderLabelAlign: 'LEFT' }, 'TXN_HEADER_FORM_LEFT_ALIGNED'],
  [{ isTxnHdrReqd: 'Y', txnHeaderLabelAlign: 'left' }, 'TXN_HEADER_FORM'],
  [{ isTxnHdrReqd: 'N' }, undefined],
])('%o puts %s above the form', (config, header) => {
  const form = new FormManager({ formId: 'FORM' });
  // No description of NOWHERE exists, so nothing is drawn. The header is queued before that is
  // found out, which is all this test needs.
  VYRFORMCONTAINER.getWindowByFormObj(form, 'NOWHERE', config);
  expect(form.pushFormRequestQueue.map(({ formId }) => formId)).toEqual(header ? [header] : []);
  expect(config.isTxnHdrReqd).toBe(header ? 'Y' : '');
});

// Only a widget and a product together lead to a widget; with one of them missing, the binding
// decides where to go.
test.each([
  [{ ActivitySum_Exit_Widget_Id_jqm: 'WGT', ActivitySum_Product_Code_jqm: 'PAYMNT' }, ['WGT']],
  [{ ActivitySum_Exit_Widget_Id_jqm: 'WGT' }, []],
])('a form opened with %o is left for %o', async (modelData, widgets) => {
  offers('B');
  VYRFORMCONTAINER.getWindowByFormObj(new FormManager({ formId: 'FORM', modelData }), 'B');
  await vi.waitFor(() => expect(screen.container?.formObj.initialized).toBe(true));
  VYRFORMCONTAINER.exit();
  expect(screen.widgets.map(({ widgetId }) => widgetId)).toEqual(widgets);
  expect(screen.container).toBeUndefined();
});

test('the way back leaves a form whose close button leads nowhere', async () => {
  offers('C');
  VYRFORMCONTAINER.getWindowByFormObj(new FormManager({ formId: 'FORM', additionalConfig: { PRODUCT: 'TRADE' } }), 'C');
  await vi.waitFor(() => expect(screen.container?.formObj.initialized).toBe(true));
  screen.press('CLOSE');
  expect(screen.container).toBeDefined();
  // CLOSE is the button that the way back finds here. As pressing it may change nothing, `goBack`
  // closes the container itself afterwards.
  screen.container?.config.goBack();
  expect(screen.container).toBeUndefined();
});

test('a window opens the help of its form, and of one action where that has its own', async () => {
  const files = HelpRegistry.getInstance();
  files.registerHelpFile('D', 'FORM', 'Form.htm');
  files.registerHelpFile('D', 'FORM', 'SEND', 'Sending.htm');
  offers('D');
  VYRFORMCONTAINER.getWindow('D');
  await vi.waitFor(() => expect(screen.container?.itemId).toBe('wrapper-owner_D'));
  const window = screen.container!.config.config.tools as WindowTools;
  // SAVE has no file of its own and falls back to that of the form.
  for (const { help } of [window, helpWith('D', 'FORM', 'SEND'), helpWith('D', 'FORM', 'SAVE')]) help!(screen.form);
  expect(screen.helpFiles).toEqual(['Form.htm', 'Sending.htm', 'Form.htm']);
});

test('an event that the page knows is not asked for again, by whatever key', () => {
  const found = vi.fn();
  // The product key is the four arguments of `getEventByProd` joined by underscores, so the event
  // fetched by ID is found by product too.
  const event = { EVENT_ID: 'EVT', EVENT_PRODUCT_KEY: 'CUSER_CUSER_VSBLTY_AUTH_TXN', PAGE_CODE: 'ACTVY' };
  VYREVENTMANAGER.getEventById('EVT', found);
  expect(found).not.toHaveBeenCalled();
  bank.value = { HEADER_EVENT_DTLS_METADATA: event };
  VYREVENTMANAGER.getEventById('EVT', found);
  VYREVENTMANAGER.getEventByProd('CUSER', 'CUSER', 'VSBLTY', 'AUTH_TXN', found);
  expect(found.mock.calls).toEqual([[event], [event]]);
  // One request that failed and one that was answered; the lookup by product needs none.
  expect(bank.asked).toHaveLength(2);
});
