/*
 * Checks what opens from rows, icons and the bank's own menus where no product has an entry of its
 * own. Most tests log in, run a handler by its ID with a made-up row, and wait for a container and
 * its values. Others replace one of the bank's answers first, to try containers that the portal
 * doesn't know or to see what is sent. The screen is shared, so tests that count something on it
 * empty it beforehand.
 */
import { describe, expect, test, vi } from 'vitest';
import { VMHR, VWEH } from '../../framework/core/registries';
import { requestEvents } from '../../framework/core/request-events';
import { VFR } from '../../framework/forms/definitions';
import { screen } from '../../framework/forms/test-binding';
import { runItem } from '../../framework/views/context-menu';
import type { MenuNode } from '../../framework/views/model';
import { ANY_WIDGET, VWEC } from '../../framework/views/multi-view';
import { workspaceMenu } from '../../framework/views/workspace-menu';
import { containers } from '../../sandbox/portal/registry';
import { rowMenu } from '../shell/open';
import { answers, holds, logIn, says, shows, withoutForms } from '../test-bank';
import { waitingRowMenu, waitingWorkspaceMenu } from './waiting';
import '..';

test('every form that the bank lists can be opened, and a product’s own entry counts before the others', () => {
  const ran: string[] = [];
  // The product registers first and the general entry second, and still the product's runs. So a
  // later registration for OWN doesn't replace it, whereas OTHER, which no product claims, runs
  // the general one.
  rowMenu({ OWN: () => ran.push('product') });
  waitingRowMenu({ OWN: () => ran.push('general'), OTHER: () => ran.push('general') });
  for (const id of ['OWN', 'OTHER']) VMHR.executeHandler(id, { menuId: id, record: {} });
  expect(ran).toEqual(['product', 'general']);

  // One entry has a description and the other has none. Only the described one may appear in the
  // menu, as UNKNOWN would lead nowhere.
  waitingWorkspaceMenu({ ONLY_DESCRIBED: { container: 'ONLY_DESCRIBED' } });
  const entry = (item_id: string) => ({ item_id, display_key_nm: item_id, container_flag: 'N' });
  expect(
    workspaceMenu({ WORKSPACE_ID: 'W', WORKSPACE_DISPLAY_NM: 'W', MENUS: [entry('ONLY_DESCRIBED'), entry('UNKNOWN')] }).map(({ id }) => id),
  ).toEqual(['ONLY_DESCRIBED']);
});

/**
 * The row has the number twice: masked for display and in full. INPUT_DEBIT must get the full one,
 * 001204821901.
 */
const account = { OD_ACC_NO: '•••• 1901', OD_PORTAL_ACC_NO: '001204821901', OD_ACC_NAME: 'Operating account', OD_CCY_CODE: 'EUR' };
test.each([
  ['CNTX_VIEW_HISTORY', { TXN_REF_NUM: 'T000001' }, 'TXN_HISTORY_WINDOW', {}],
  ['CNTX_VIEW_WORKFLOW_DETAILS', { TXN_REF_NUM: 'T000001' }, 'APPROVER_DETAILS_WINDOW', {}],
  ['CNTX_INIT_STAND_AMEND', { SI_REF_NO: 'SO1' }, 'CNTNR_SI_DETAIL', { SI_REF_NO: 'SO1' }],
  ['INTEREST_DETAILS', { LOAN_TR_AGRMNT_ID: 'LA1' }, 'CONTAINER_INTEREST_DETAILS', { LOAN_TR_AGRMNT_ID: 'LA1' }],
  [
    'CONTEXT_REQUEST_CHEQUE_BOOK',
    account,
    'CONTAINER_CHQBUK',
    { INPUT_DEBIT: account.OD_PORTAL_ACC_NO, ACC_NAM: account.OD_ACC_NAME, CC: 'EUR' },
  ],
])('%s opens for a row: %o', async (menuId, data, container, values) => {
  await logIn();
  VMHR.executeHandler(menuId, { menuId, record: { data, json: data } });
  await shows(container);
  await holds(values);
});

// The form below has DEBTOR_NAME as its only field, so the two IDs can reach the request only
// through the copy of the row among the form's values.
test('the bank is told which debtor is to be deleted', async () => {
  await logIn();
  // Borrows the other settings of a known container and replaces its ID, form and buttons, so that
  // DELETE is the one button to press.
  const CONTAINER_DEBTOR_DELETE = {
    ...containers.get('CONTAINER_BRANCH_PAY'),
    CONTAINER_ID: 'CONTAINER_DEBTOR_DELETE',
    FORM_ID: 'FORM_DEBTOR_DMS',
    ACTIONS: [{ ACTION_ID: 'DELETE', ACTION_CODE: 'DELETE_TXN', EVENT_ID: 'DEBTOR_DELETE', POSITION: '1' }],
  };
  // Has to be set before the handler runs, since opening the form asks for this container.
  answers('GET_FORM_CONTAINER_METADATA', () => ({ response: { value: { HEADER_FORM_CONTAINER_METADATA: { CONTAINER_DEBTOR_DELETE } } } }));
  VFR.addFormDef('FORM_DEBTOR_DMS', { formId: 'FORM_DEBTOR_DMS', children: [{ itemId: 'DEBTOR_NAME', itemType: 'TEXT' }] });
  const data = { DEBTSUMM_ID: 'D7', DEBTSUMM_CUST_ID: 'C1', DEBTOR_NAME: 'Quay Ltd' };
  await VMHR.executeHandler('CONTXT_DELETE_FORM_DEBTOR_DMS', { menuId: 'CONTXT_DELETE_FORM_DEBTOR_DMS', record: { data } });
  await shows('CONTAINER_DEBTOR_DELETE');
  // Watched only from here on, so that the first recorded call belongs to the button and not to
  // the opening of the form.
  const requests = vi.spyOn(globalThis, 'fetch');
  screen.press('DELETE');
  await vi.waitFor(() => expect(requests).toHaveBeenCalled());
  // The body is URL-encoded, and its JSON_DATA is JSON in turn, hence the two steps. The values
  // may contain more than the row, but not less.
  const sent = new URLSearchParams(String(requests.mock.calls[0][1]?.body)).get('JSON_DATA');
  expect(JSON.parse(String(sent))).toMatchObject(data);
});

// The product is recognized by its code or by its English name. The second case has a translated
// name and passes by its code; the third has neither and must open no list.
test.each([
  [{ OD_PRODUCT_CODE: 'Payments' }, ['WGT_ACTSUM_FP_READYREL']],
  [{ PRODUCT_CODE: 'PAYMNT', OD_PRODUCT_CODE: 'المدفوعات' }, ['WGT_ACTSUM_FP_READYREL']],
  [{ OD_PRODUCT_CODE: 'Collections' }, []],
])('the number of files that wait for their release leads to them, whatever the product is called: %o', async (row, lists) => {
  await logIn();
  // Widgets from the case before would otherwise count in the comparison below.
  screen.widgets.length = 0;
  await VMHR.executeHandler('WGT_FILEUPLOAD_COUNT', { ...row, COLUMN_ID: 'READY_FOR_RELEASE' });
  await vi.waitFor(() => expect(screen.widgets.map(({ widgetId }) => widgetId)).toEqual(lists));
});

test.each([
  ['PAYMNT', 'BKSIFT', /^T000001 · .+ · Released$/],
  // Purchases and sales share this sub-product.
  ['INVST', 'INVSTMF', /^T000001 · Investments · Released$/],
])('a history says what it is about, also where the bank only lists what was done: %s, %s', async (PRODUCT, SUB_PRODUCT, about) => {
  await logIn();
  // This reply says nothing about the product or the reference, so the title can only come from
  // the row that was pressed.
  answers('VIEW_HISTORY', () => ({ VIEWHISTORY_DETAILS: [{ ACTION_DESC: 'Made', STATUS_DESC: 'For approval' }] }));
  const data = { TXN_REF_NUM: 'T000001', PRODUCT, SUB_PRODUCT, STATUS_DESC: 'Released' };
  VMHR.executeHandler('CNTX_VIEW_HISTORY', { menuId: 'CNTX_VIEW_HISTORY', record: { data } });
  await shows('TXN_HISTORY_WINDOW');
  expect(screen.form.additionalConfig.about).toMatch(about);
});

test.each(['BILL_PAYMENT', 'CONT_BILL_PAY'])('an icon in a list that only the bank knows opens the same as a menu: %s', async (ICON_ID) => {
  await logIn();
  // Calls the handler for clicks in lists without one of their own, as a click on the icon would.
  // The menu's ID and the container's ID must both end at the same form.
  (VWEH.getHandler(ANY_WIDGET, VWEC.CELL_CLICK) as (...click: unknown[]) => void)(ICON_ID, '', { ICON_ID });
  await shows('CONT_BILL_PAY');
});

describe('where the bank’s own menu names a container', () => {
  // Builds a workspace menu with a single entry that names the container, and chooses it. If the
  // entry had nothing to run, the wait for the container afterwards would fail.
  const choose = (container_id: string): void => {
    const MENUS = [{ item_id: 'NEW', display_key_nm: 'NEW', container_flag: 'N', container_id }];
    workspaceMenu({ WORKSPACE_ID: 'W', WORKSPACE_DISPLAY_NM: 'W', MENUS })[0].run?.(() => {});
  };

  test('a form begins as from our entries; without such a form of the bank, our window opens', async () => {
    await logIn();
    choose('CONTAINER_ACHIFT');
    await shows('CONTAINER_ACHIFT');
    await holds({ PAYMENT_MODE: 'ACHIFT' });
    // From here on the bank has no forms, so CONTAINER_CRIFT can't come from it and the portal's
    // own window takes its place.
    withoutForms();
    choose('CONTAINER_CRIFT');
    await shows('OWN_FUND_TRANSFER');
  });

  // The same for a menu on a row: the entry names the container, and that stands for the list in
  // which the row is.
  const ofRow = (formContainerId: string, that?: object): void =>
    runItem({ menu_id: 'OF_BANK', formContainerId } as unknown as MenuNode, 'OF_BANK', { data: account, that });
  test('for a row, its list shows what became of it', async () => {
    await logIn();
    const refresh = vi.fn();
    ofRow('CONTAINER_ACHIFT', { refresh });
    await shows('CONTAINER_ACHIFT');
    // Plays the end of a request made from the form. The list must then refresh, and only once.
    requestEvents.raise('requestcomplete', { params: { REQUEST_ID: '1' } });
    expect(refresh).toHaveBeenCalledOnce();
  });

  // Both functions take the container's ID first, so one test covers the workspace menu and the
  // row menu.
  test.each([choose, ofRow])('that only the bank knows, the form’s buttons do the same as in ours', async (open) => {
    await logIn();
    // A copy of a known container under an ID that the portal has no entry for, with CLEAR as its
    // only button. Pressing it must still ask before anything is emptied.
    const ofBank = { ...containers.get('CONTAINER_CRSEPT'), CONTAINER_ID: 'EURO', ACTIONS: [{ ACTION_ID: 'CLEAR', POSITION: '1' }] };
    answers('GET_FORM_CONTAINER_METADATA', () => ({ response: { value: { HEADER_FORM_CONTAINER_METADATA: { EURO: ofBank } } } }));
    open('EURO');
    await shows('EURO');
    screen.press('CLEAR');
    await says('Empty the whole form?');
  });
});
