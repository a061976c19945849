/*
 * Tests how account forms open and what they ask the bank for. Each test logs in to the test bank,
 * and then opens a form directly or through a menu item. The expected values are read from the
 * form's vyrbeforeload handler or from the requests that were sent.
 */
import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { runItem } from '../../framework/views/context-menu';
import { openForm } from '../shell/open';
import { answers, logIn, shows } from '../test-bank';
import './detail';
import { accountDetails, virtualAccount } from './menu';
import type { MenuNode } from '../../framework/views/model';

test('the list has the transactions of the dates in the form, also after one date was removed', async () => {
  const phone = await logIn();
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_LIQPOS_SEC' });
  await openForm(accountDetails, response.value.ALL_RECORDS[0]);
  await shows('CON_FORM_ACCSUM_DETAIL');
  screen.type({ RADIO_SECOND: 'DATES', FILTER_FROMDATE: '01/10/2026', FILTER_TODATE: '05/10/2026' });
  // The spy starts after the first dates were typed, so the single call it expects comes from
  // emptying the second date.
  const reload = vi.spyOn(screen.form, 'reloadData');
  screen.type({ FILTER_TODATE: '' });
  expect(reload).toHaveBeenCalledOnce();
  // An empty end date is sent as 31/12/2999, which leaves the period open, while the start date
  // stays.
  expect(screen.form.handlerEvent('vyrbeforeload', screen.form.formId, {})).toMatchObject({
    FILTER_DATE_VALUE_DATE: '01/10/2026',
    FILTER_DATE_VALUE_DATE2: '31/12/2999',
  });
});

test('the bank is told that an account was opened from the list that has other banks’ accounts, too', async () => {
  await logIn();
  const requests = vi.spyOn(globalThis, 'fetch');
  // The account number is masked here, so the request has to take the portal's id instead.
  const data = { OD_ACC_NO: '•••• 1901', OD_PORTAL_ACC_ID: '001204821901', OD_CCY_CODE: 'EUR' };
  runItem({ menu_id: 'CELLCLK_ACCDETAIL' } as MenuNode, 'ACC_AGGR_LIST_VIEW', { data });
  await shows(accountDetails.container);
  // Opening the form can send several requests; the first one with an account number is the one to
  // check.
  const asked = requests.mock.calls
    .map(([, init]) => new URLSearchParams(String(init?.body)))
    .find((params) => params.has('ACCOUNT_NUMBER'));
  expect([asked?.get('ACCOUNT_NUMBER'), asked?.get('ACC_AGGR_FLAG')]).toEqual(['001204821901', 'Y']);
});

test('a virtual account opens where the bank only knows the form', async () => {
  const phone = await logIn();
  // The bank refuses the container's description, so the window must open without it.
  answers('GET_FORM_CONTAINER_METADATA', () => ({ success: 'false' }));
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_LIQPOS_SEC' });
  await openForm(virtualAccount, response.value.ALL_RECORDS[0]);
  await shows(virtualAccount.container);
  expect(screen.container?.config.items).toHaveLength(1);
});

test('a request never has both a period and typed dates', async () => {
  const phone = await logIn();
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_LIQPOS_SEC' });
  await openForm(accountDetails, response.value.ALL_RECORDS[0]);
  await shows('CON_FORM_ACCSUM_DETAIL');
  // Runs the handler anew at each call, so it shows the form's values at that moment.
  const asked = () => screen.form.handlerEvent('vyrbeforeload', screen.form.formId, {});
  screen.type({ FILTER_FROMDATE: '01/10/2026', FILTER_TODATE: '05/10/2026' });
  // The later input wins both ways: choosing a period empties the typed dates, and typing a date
  // afterwards empties the period.
  screen.type({ FILTER_COMBO: 'DT2' });
  expect(asked()).toMatchObject({ FILTER_DATE_VALUE_TXT: 'DT2', FILTER_DATE_VALUE_DATE: '', FILTER_DATE_VALUE_DATE2: '' });
  screen.type({ FILTER_FROMDATE: '01/10/2026' });
  expect(asked()).toMatchObject({ FILTER_DATE_VALUE_TXT: '', FILTER_DATE_VALUE_DATE: '01/10/2026' });
});
