/*
 * Clicks on rows of two lists and checks that each opens the right form, even when the row or the
 * bank's reply holds very little.
 */
import { expect, test } from 'vitest';
import { TCCHF } from '../../framework/core/registries';
import { screen } from '../../framework/forms/test-binding';
import { answers, holds, logIn, says, shows } from '../test-bank';
import '.';

/** Clicks on a row that has nothing but the names of its own list. */
function click(viewId: string, data: object): void {
  const Handler = TCCHF.getHandler(viewId)!;
  (new Handler({}) as { processCellClick(...click: unknown[]): void }).processCellClick('STATUS', '', { data });
}

test('a request to the bank can be read where its details come without a list around them', async () => {
  await logIn();
  answers('GET_DETAILS', () => ({ Service_Request: { STATUS: 'Ready' } }));
  click('SERVICE_SUMMARY_VIEW', { OD_REF_NO: 'T000001', ACC_NO: '1901' });
  await shows('SERVICE_REQUEST_DETAIL');
  // The reference and the account come from the clicked row, the status from the reply: the form
  // shows them together.
  await holds({ OD_REF_NO: 'T000001', ACC_NO: '1901', STATUS: 'Ready' });
  screen.container!.close();
  // With null in place of the details, the user gets a message.
  answers('GET_DETAILS', () => ({ Service_Request: null }));
  click('SERVICE_SUMMARY_VIEW', { OD_REF_NO: 'T000001' });
  await says('no details');
});

test.each([
  ['CRFCDD', 'FORM_PAYMNT_FCYDD'],
  ['CRMCQ', 'FORM_PAYMNT_CRMCQ'],
])('a row with the function %s shows its draft or cheque in that one’s own form', async (FUNCTION_CODE, form) => {
  await logIn();
  // The reply names no form, so FUNCTION_CODE in the row has to decide: CRMCQ leads to
  // FORM_PAYMNT_CRMCQ.
  answers('GET_TXN', () => ({ success: 'true', DETAIL: { BENE_ACC_NAME: 'Hudson Packaging' } }));
  click('INSTRUMENT_LIST_VIEW', { FUNCTION_CODE, OD_REF_NO: 'T000001', OD_VERSION_NO: '2' });
  await shows('TXN_ACT_SUMRY_CON_ID');
  expect(screen.form.formId).toBe(form);
});
