/*
 * Lets the watch ask a test bank through answerWatch and looks at what its user is told. One mock
 * stands for both the watch and the phone's alert, so its calls show in order what was said. Each
 * test loses an answer, first between bank and phone, then between phone and watch, and checks
 * when a second tap is the same request and when it is a new one.
 */
import { expect, test, vi } from 'vitest';
import { headerOf } from '../framework/forms/confirmation';
import { connection, logIn } from '../portal/test-bank';
import { answerWatch } from './watch';

/**
 * Hoisted, because vi.mock is moved above the imports and its factory uses this.
 */
const told = vi.hoisted(() => vi.fn());
vi.mock('../platform', async (platform) => ({
  ...(await platform<object>()),
  Watch: { send: ({ payload }: { payload: unknown }) => told(payload) },
  NativeDialog: { alert: ({ message }: { message: string }) => told(message) },
}));

test('what a colleague rejected and its maker mended is approved anew, though the answer to the first approval got lost', async () => {
  const phone = await logIn('KARIM');
  localStorage.setItem('user', 'KARIM');
  localStorage.setItem('customerid', 'CEDAR');
  const [maker, colleague] = [phone.another(), phone.another()];
  await maker.login('AMIRA');
  await colleague.login('LAYLA');
  const TXN_REF_NUM = headerOf(await maker.submit('PLAIN', { GAL_NAME: 'Rent' }))!.OD_REF_NO!;
  const approve = async (INPUT_VER_NO: string) => {
    await answerWatch({ operation: 'submit_transaction', arguments: { TXN_REF_NUM, INPUT_VER_NO, INPUT_ACTION: 'AUTH_TXN' } });
    return told.mock.lastCall![0];
  };

  connection.lostAnswers = 1;
  expect(await approve('1')).toContain('carried out only once');
  // The lost approval did take place, so version 2 is rejected, version 3 mended and version 4
  // approved. The version is part of the decision, so the last approval is not taken for a repeat
  // of the first.
  const SELECTED_RECORDS = JSON.stringify({ SELECTED_RECORDS: [{ TXN_REF_NUM, INPUT_VER_NO: '2' }] });
  await colleague.ask('REJECT_TXN', { SELECTED_RECORDS, OD_REJECT_REASON: 'Another name' });
  await maker.submit('PLAIN', { GAL_NAME: 'Lease', INPUT_REFERENCE_NO: TXN_REF_NUM, INPUT_VER_NO: '3' });
  expect(headerOf(await approve('4'))).toMatchObject({ OD_REF_NO: TXN_REF_NUM, OD_STATUS: 'AO' });

  // A refusal is told on the watch, too.
  told.mockClear();
  await approve('4');
  expect(told.mock.calls).toEqual([[expect.objectContaining({ success: 'false' })], [expect.any(String)]]);
});

test('a payment is made once when its answer did not reach the watch, and its user taps again', async () => {
  await logIn('AMIRA');
  localStorage.setItem('user', 'AMIRA');
  localStorage.setItem('customerid', 'CEDAR');
  await answerWatch({ operation: 'getPaymentTemplates' });
  const [{ TXN_REF_NUM }] = told.mock.lastCall![0];
  const pay = async () => {
    told.mockClear();
    await answerWatch({ operation: 'initiateTransaction', arguments: { TEMPLATE_REF_NO: TXN_REF_NUM, PAYMENT_AMOUNT: '100' } });
    return told.mock.calls.map(([what]) => headerOf(what)?.OD_REF_NO ?? what);
  };

  // The mockClear in pay forgets calls but not this queued rejection, which meets the first answer
  // to the watch. That call is still recorded, so the reference can be read from it.
  told.mockRejectedValueOnce(new Error('No watch'));
  const [reference, message] = await pay();
  expect(message).toContain('not done twice');
  expect(await pay()).toEqual([reference]);
  // Told now, so the next one is another.
  expect(await pay()).not.toEqual([reference]);
});
