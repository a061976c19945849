/*
 * Runs the window for cheque books against the test bank, from typing to the stored order. The
 * first test sends an order whose answer gets lost, confirms it again, and then opens it from the
 * list of pending ones to change it. The second opens a stored order on the phone's form, with an
 * answer made up for it, and checks how the address is put together.
 */
import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { openForm } from '../shell/open';
import { EARH } from '../shell/transactions';
import { answers, connection, holds, logIn, says, shows, withoutForms } from '../test-bank';
import '../payments';
import { bookWindow } from '../payments/windows';
import { chequeBook } from '.';

const account = { INPUT_DEBIT_VAL: 'Operating account •••• 1901', INPUT_DEBIT: '001204821901', ACC_NAM: 'Operating account' };
const collected = { NO_BK: '2', NO_LEV: '25', AUTH: 'Rosa Blum' };

test('an order from the window without a form of the bank’s is sent once, also after a lost answer, and can be changed', async () => {
  const phone = await logIn();
  withoutForms();
  await openForm({ ...chequeBook, set: account });
  await shows(bookWindow.id);
  await holds({ INPUT_DEBIT_VAL_M: account.INPUT_DEBIT_VAL });
  screen.type(collected);
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  // The answer to the first confirmation is lost, so the user has to confirm again. The second
  // press must not make a second order.
  connection.lostAnswers = 1;
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM_PRECONFIRM');
  await says('it counts only once');
  screen.press('CONFIRM_PRECONFIRM');
  await shows('CONTAINER_VYR_CONFIRM');
  // The number has to be read while the confirmation is still on screen, as the steps below find
  // the order by it.
  const { OD_REF_NO } = screen.form.getModelData();

  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_PENDAUTH' });
  const orders = response.value.ALL_RECORDS.filter(({ ACTION }: Record<string, string>) => ACTION === 'CHQREQ');
  // The expected list has one member, and lists must be equally long to match, so a doubled order
  // would fail here.
  expect(orders).toMatchObject([{ TXN_REF_NUM: OD_REF_NO, TXN_MORE: expect.stringContaining('We collect them') }]);
  // Opening the pending row leads back to the window, now filled from the stored order.
  EARH.executeHandler('CORESVS', 'CHEQUES', 'CHQREQ', orders[0]);
  await shows(bookWindow.id);
  await holds({ ...collected, INPUT_REFERENCE_NO: OD_REF_NO });
});

test('on a phone, an order from the window has its whole address in the one field that the form has for it', async () => {
  await logIn();
  const DETAIL = { CHE_DEL: 'BY_MAIL', MAILINGADDRESS: 'Quay 4', PINCODE: '20457', STATE: 'Hamburg' };
  answers('GET_TXN', () => ({ success: 'true', DETAIL }));
  EARH.executeHandler('CORESVS', 'CHEQUES', 'CHQREQ', { TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1' });
  await shows(chequeBook.container);
  // The parts are joined with commas in one field, and the fields they came from are emptied, so
  // that nothing is in the address twice.
  await holds({ MAILINGADDRESS: 'Quay 4, 20457, Hamburg', PINCODE: '', STATE: '' });
});
