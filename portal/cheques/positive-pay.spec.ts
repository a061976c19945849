/*
 * Uploads cheque files on the form for positive pay and follows them to the summary, the bank's
 * lists and the approver's view. The first test corrects a file before confirming it and checks
 * that the reference stays the same; the other has wrong uploads refused. `send` fills in the form
 * and presses the button without waiting for an answer, so its caller has to wait.
 */
import { expect, test, vi } from 'vitest';
import { VMHR } from '../../framework/core/registries';
import { screen } from '../../framework/forms/test-binding';
import { openForm } from '../shell/open';
import { logIn, says, shows } from '../test-bank';
import { positivePay } from '.';

async function send(...names: string[]): Promise<void> {
  screen.type({ FILE_FOR: 'ISSUED', FILE_TYPE: 'CSV' });
  for (const name of names) screen.uploads('FILE_UPLOAD').add(new File(['a'], name));
  screen.press('SUBMIT');
}

test('a file counts once it is confirmed, and keeps its first reference', async () => {
  const phone = await logIn();
  await openForm(positivePay);
  await shows('CONTAINER_POSPAY');
  await send('march.csv');
  await shows('CONTAINER_POSPY');
  // Read before going back, so that the reference of the first upload can be compared with the one
  // after confirming.
  const { refNo } = screen.form.getModelData();
  screen.press('BACK');
  await shows('CONTAINER_POSPAY');
  // The corrected file replaces the first one.
  screen.uploads('FILE_UPLOAD').add(new File(['100020;City Power;250.00'], 'corrected.csv'));
  screen.press('SUBMIT');
  await shows('CONTAINER_POSPY');
  const cheques = async () => {
    // The open form names the file through its own `vyrbeforeload` rule, so the same check works
    // on the summary and later on the approver's form.
    const named = screen.form.handlerEvent('vyrbeforeload', 'WGT_POSPAY_DETAIL') as object;
    return (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_POSPAY_DETAIL', limit: '50', ...named })).response.value.ALL_RECORDS;
  };
  const cheque = expect.objectContaining({ VALUE: '100020 · City Power · 250.00' });
  expect(await cheques()).toContainEqual(cheque);
  screen.press('CONFIRM');
  await says('Positive Pay File Upload has been submitted successfully');
  await says(refNo);
  const [data] = (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_PENDAUTH' })).response.value.ALL_RECORDS;
  expect(data).toMatchObject({ TXN_REF_NUM: refNo, TXN_TO: 'corrected.csv', TXN_MORE: expect.stringContaining('Lines: 1') });
  // The approver sees them, too, before deciding.
  await VMHR.executeHandler('AUTHORIZE_PENDAUTH_VIEW', { record: { data, json: data } });
  await shows('TXN_ACT_SUMRY_CON_ID');
  expect(screen.form.findField('WGT_POSPAY_DETAIL')).toBeTruthy();
  expect(await cheques()).toContainEqual(cheque);
});

test.each([
  [['march.pdf'], 'Invalid File.Please Upload again.'],
  [['a.csv', 'b.csv'], 'one file at a time'],
])('%o: %s', async (names, message) => {
  await logIn();
  await openForm(positivePay);
  await shows('CONTAINER_POSPAY');
  await send(...names);
  await says(message);
  screen.answer('okHandler');
  // Once the message is closed, the upload form must be there again for another try.
  await vi.waitFor(() => expect(screen.container?.itemId).toBe('wrapper-owner_CONTAINER_POSPAY'));
});
