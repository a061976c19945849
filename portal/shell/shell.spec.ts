// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { useBinding } from '../../framework/core/binding';
import { VABR, VMHR } from '../../framework/core/registries';
import { preferences } from '../../framework/core/preferences';
import { workspaceMetadata } from '../../framework/core/workspaces';
import { MultiView, VWEC } from '../../framework/views/multi-view';
import '../accounts/summary';
import { defineForm } from './form';
import { canUseWatch } from './home';
import './hooks/grouping';
import { listBehind } from './hooks/pending';
import { launchTermsAndConditions, termsPage } from './terms';
import type { GroupedList } from '../../framework/binding';

// 10.3.1 must pass although it sorts before 8.2 as text, so the parts of a version have to count
// as numbers. Version 11 passes for Android and fails for Windows: the phone decides as well.
test.each([
  ['iPhone', '8.1.3', false],
  ['iPhone', '8.2', true],
  ['iPhone', '10.3.1', true],
  ['Android', '4.3', false],
  ['Android', '11', true],
  ['Windows', '11', false],
])('a watch with %s %s: %s', (phone, version, answer) => expect(canUseWatch(`Mozilla/5.0 (${phone})`, version)).toBe(answer));

// An empty code and an undefined one both drop out without leaving a double underscore; with no
// codes at all only the prefix remains.
test.each([
  ['TC_PAYMNT_BKSIFT_CRIFT_AE.htm', ['PAYMNT', 'BKSIFT', 'CRIFT', 'AE']],
  ['TC_PAYMNT_CRIFT.htm', ['PAYMNT', '', 'CRIFT', undefined]],
  ['TC.htm', []],
])('the terms in %s', (page, codes) => expect(termsPage(...codes)).toBe(page));

test.each([
  [true, 'https://bank.example/vyr/TermsAndConditions/en_US/TC_PAYMNT.htm'],
  [false, 'https://bank.example/vyr/TermsAndConditions/en_US/UnderConstruction.html'],
])('terms that the bank has (%s) show as %s', async (ok, address) => {
  localStorage.setItem('appUrl', 'https://bank.example/vyr/');
  workspaceMetadata.setContextRoot('/vyr');
  // The answer carries nothing but `ok`, the one thing in which the two cases differ.
  vi.stubGlobal('fetch', async () => ({ ok }));
  const openPage = vi.fn();
  // Because this binding has `openPage`, the address arrives there and `window.open` stays unused.
  useBinding({ code: 'jqm', openWidget() {}, leaveContainer() {}, leavePortal() {}, openPage });
  await launchTermsAndConditions('PAYMNT');
  expect(openPage.mock.lastCall![0]).toBe(address);
});

// Neither code is enough alone: READY_FOR_RELEASE leads to different lists for SERVICES and LQDY,
// and TXN_PENDING_COUNT does so for SERVICES and EIP.
test.each([
  ['SERVICES', 'TXN_PENDING_COUNT', 'WGT_SERVICE_AUTH'],
  ['SERVICES', 'READY_FOR_RELEASE', 'WGT_ACTSUM_READYREL'],
  ['LQDY', 'READY_FOR_RELEASE', 'WGT_ACT_AUTH_LQDY'],
  ['EIP', 'TXN_PENDING_COUNT', 'WGT_ACTSUM_PENDAUTH'],
])('%s, %s: %s', (PRODUCT_CODE, COLUMN_ID, widget) => expect(listBehind({ PRODUCT_CODE, COLUMN_ID })).toBe(widget));

test('a grouped list gets dates and times apart, however often it is drawn', () => {
  const drawGroupedList = vi.fn<(list: GroupedList) => void>();
  useBinding({ code: 'jqm', openWidget() {}, leaveContainer() {}, leavePortal() {}, drawGroupedList });
  // One record with a time, one with a date alone, and one without either: only the first may gain
  // an ALERT_TIME.
  const records = [{ TXN_DATE: '12/03/2021 10:15:00' }, { TXN_DATE: '13/03/2021' }, {}];
  const drawn = { elem: document.body, records, MVobj: new MultiView({ widgetId: 'WGT_STMT_DETAIL' }) };
  // The second round gets the records that the first has already split. It finds "12/03/2021"
  // without a time and must not overwrite the ALERT_TIME that is there.
  for (let times = 0; times < 2; times++) VMHR.executeHandler('WGT_STMT_DETAIL', drawn);
  expect(records).toEqual([{ TXN_DATE: '12/03/2021', ALERT_TIME: '10:15:00' }, { TXN_DATE: '13/03/2021' }, {}]);
  expect(drawGroupedList.mock.lastCall![0].columns).toHaveLength(1);
});

test.each(['WGT_LIQPOS_SEC', 'WGT_ED_CARD_SUMMARY'])(
  '%s begins as a list of pages; a view that is chosen later keeps its kind',
  (widgetId) => {
    const widget = new MultiView({ widgetId });
    // Raises one event per country setting on the same widget, so what the widget remembers
    // carries over from one to the next.
    const kinds = (...countries: string[]) =>
      countries.map((MULTI_COUNTRY) => {
        preferences.setPreferences({ MULTI_COUNTRY } as object);
        // The handler writes into the view, so each event needs a fresh one; otherwise PAGING from
        // the second would still stand in the third.
        const view = { VIEW_MD: { FLD_VIEW_TYPE: 'GROUP' } };
        widget.raiseEvent(VWEC.VIEW_CHANGE, 'ACCT_LIST_VIEW', view);
        return view.VIEW_MD.FLD_VIEW_TYPE;
      });
    // With "true" the view stays GROUP and doesn't use up the beginning: the first "false" after
    // it still turns to PAGING, and only the next keeps its kind.
    expect(kinds('true', 'false', 'false')).toEqual(['GROUP', 'PAGING', 'GROUP']);
  },
);

test('each of two forms in one container keeps its buttons, whichever was loaded last', async () => {
  const pressed: string[] = [];
  // DRAFT is defined last, for the same container and button. `void` keeps the new length that
  // `push` returns from becoming the step's result.
  for (const formId of ['TRANSFER', 'DRAFT']) defineForm({ formId, buttons: { BOX: { SUBMIT: [() => void pressed.push(formId)] } } });
  await VABR.executeHandler('SUBMIT', 'BOX', { formObj: { formId: 'TRANSFER' } });
  expect(pressed).toEqual(['TRANSFER']);
});
