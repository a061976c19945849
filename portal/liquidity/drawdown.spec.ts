/*
 * Drives the drawdown form against a test bank and checks which values the form holds afterwards.
 * Each test logs in, opens the form and waits until its container shows. Choices in a lookup are
 * raised as events, other values are typed. The form's rules send requests of their own, so what
 * depends on their answers is awaited and not read at once.
 */
import { expect, test, vi } from 'vitest';
import { FormManager } from '../../framework/forms/manager';
import { jsonData } from '../../framework/forms/submission';
import { screen } from '../../framework/forms/test-binding';
import { codeParams } from '../shell/ask';
import { openForm } from '../shell/open';
import { openingSaved } from '../shell/transactions';
import { answers, holds, logIn, shows } from '../test-bank';
import { drawdown } from '.';

test('a saved loan opens with the list of rates from which its own was chosen', async () => {
  const phone = await logIn();
  // The form's manager doesn't exist yet, so the spy sits on the prototype, where it also catches
  // the calls of one made later.
  const offered = vi.spyOn(FormManager.prototype, 'updateComboRawStore');
  const loan = { LOAN_TR_AGRMNT_ID: 'A1', LOAN_TR_PORTAL_FROM_ACC_ID: '001204829077', LOAN_TR_BASE_RATE_NR: 'EUR3M' };
  await phone.ask('DRAFT_TXN', { ...codeParams(drawdown.codes), PAGE_CODE_TYPE: 'LOAN_TR', ...jsonData(loan) });
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_SAVEDRAFT', limit: '99' });
  const draft = response.value.ALL_RECORDS.find(({ ACTION }: { ACTION: string }) => ACTION === 'INLOAN');
  await openForm(openingSaved(drawdown, 'edit'), draft);
  await shows(drawdown.container);
  await vi.waitFor(() => expect(offered).toHaveBeenCalledWith('LOAN_TR_BASE_RATE_NR', ['EURON', 'EUR3M'], expect.anything()));
  // EUR3M is in the offered list, so `offerBaseRates` leaves it; a rate missing there would be
  // emptied.
  await holds(loan);
});

test('a template fills in its own accounts and currency, and removes those before', async () => {
  await logIn();
  await openForm({ ...drawdown, mode: 'edit' });
  await shows(drawdown.container);
  const proposal = {
    TEMPLATE_ID: 'LEND',
    LOAN_TR_FROM_ACC_NO: 'Tax reserve',
    LOAN_TR_PORTAL_FROM_ACC_ID: '001204829077',
    LOAN_TR_CCY: 'USD',
  };
  const chosen = { LOAN_TR_PORTAL_ACC_ID: '001204829019', LOAN_TR_HOST_ACC_ID: 'H1', ACC_CIF: '100' };
  // This stores `CRITERIA`, where `propose` later finds LEND by its `TEMPLATE_ID`.
  screen.form.handlerEvent('vyrafterselect', 'LOAN_TR_AGRMNT_ID', { LOAN_TR_AGRMNT_ID: 'A1', CRITERIA: [proposal] });
  screen.form.handlerEvent('vyrafterselect', 'LOAN_TR_FROM_ACC_NO', chosen);
  await holds({ LOAN_TR_PORTAL_FROM_ACC_ID: '001204829019', LOAN_TR_HOST_FROM_ACC_ID: 'H1', FROM_ACC_CIF: '100' });
  // Until a currency is known, the bank's own one stands beside the amount.
  screen.type({ LOAN_TR_AMOUNT: '5000' });
  screen.type({ LOAN_TR_CRITERIA_TEMP_COMBO_ID: 'LEND' });
  // The proposal names only the portal account, so H1 and 100 from the earlier choice must go. The
  // 5000 goes too, since the template brings USD.
  await holds({ LOAN_TR_PORTAL_FROM_ACC_ID: '001204829077', LOAN_TR_HOST_FROM_ACC_ID: '', FROM_ACC_CIF: '', LOAN_TR_AMOUNT: '' });
});

test('a rate that the chosen account doesn’t have is asked for again', async () => {
  await logIn();
  await openForm({ ...drawdown, mode: 'edit' });
  await shows(drawdown.container);
  screen.form.handlerEvent('vyrafterselect', 'LOAN_TR_AGRMNT_ID', { LOAN_TR_AGRMNT_ID: 'A1' });
  screen.type({ LOAN_TR_BASE_RATE_NR: 'USD3M' });
  const choose = (number: string) => screen.form.handlerEvent('vyrafterselect', 'LOAN_TR_FROM_ACC_NO', { LOAN_TR_PORTAL_ACC_ID: number });
  choose('001204829077');
  // The rates come with a later answer. Waiting here keeps that answer from being compared with
  // EUR3M, typed next.
  await holds({ LOAN_TR_BASE_RATE_NR: '' });
  screen.type({ LOAN_TR_BASE_RATE_NR: 'EUR3M' });
  choose('001204821901');
  await holds({ LOAN_TR_PORTAL_FROM_ACC_ID: '001204821901', LOAN_TR_BASE_RATE_NR: 'EUR3M' });
});

test('a loan that the bank has taken isn’t told as unanswered, though its reply has no header', async () => {
  await logIn();
  answers('DRAFT_TXN', () => ({ INPUT_REFERENCE_NO: 'L1', INPUT_TXN_STATUS: 'DR', TXN_PROCESS_DATE_TIME: '04/01/2027 10:00:00' }));
  await openForm({ ...drawdown, mode: 'edit' });
  await shows(drawdown.container);
  screen.press('DRAFT');
  await shows('CONTAINER_VYR_CONFIRM');
  // L1 is the reply's `INPUT_REFERENCE_NO`, so the confirmation was filled from that reply.
  expect(screen.form.getModelData()).toMatchObject({ OD_REF_NO: 'L1', MESSAGE: 'Draft' });
});
