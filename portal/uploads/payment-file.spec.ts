import { expect, test } from 'vitest';
import { TWMC, TWMH } from '../../framework/core/registries';
import { screen } from '../../framework/forms/test-binding';
import { connection, logIn, says, shows } from '../test-bank';
import '.';

const addFile = (name: string) => screen.uploads('FILEUPLOAD_NAME').add(new File(['a'], name));

test.each([
  ['SAL_UPLOAD', 'pay.txt', 'pay.TXT', 'txt, xls or xml'],
  ['WPS_FILE_UPLOAD', 'salary.sif', 'salary.txt', 'SIF'],
])('%s takes %s, not %s', async (entry, right, wrong, message) => {
  await logIn();
  TWMH.executeHandler(entry, TWMC.EVENT_CLICK, { menuClick: 'true' });
  await shows('PAYMNT_UPLOAD_CONTAINER');
  addFile(wrong);
  await says(message);
  expect(screen.form.uploadReady()[0].count).toBe(0);
  addFile(right);
  expect(screen.form.uploadReady()[0].count).toBe(1);
});

async function registerFile(): Promise<void> {
  await logIn();
  TWMH.executeHandler('SAL_UPLOAD', TWMC.EVENT_CLICK, { menuClick: 'true' });
  await shows('PAYMNT_UPLOAD_CONTAINER');
  addFile('march.xls');
  screen.type({ TXN_TYPE: 'DOM', TEMP_NAME: 'T200', DEBIT_ACC_NO: 'Payroll', PAY_ROLL_DATE: '15/03/2027' });
  screen.press('SUBMIT');
  await shows('PAYMNT_UPLOAD_CONF_CONTAINER');
}

test('a file whose confirmation got no answer is confirmed again, and under no other reference', async () => {
  await registerFile();
  const reference = screen.form.getModelData().refNo;
  connection.lostAnswers = 1;
  for (const button of ['CONFIRM', 'BACK']) {
    screen.press(button);
    await says('counts only once');
    screen.answer('noHandler');
  }
  screen.press('CONFIRM');
  await says(reference);
});

test('a file is registered once the bank has it, and comes back for corrections with all that the form held', async () => {
  await registerFile();
  screen.press('BACK');
  await shows('PAYMNT_UPLOAD_CONTAINER');
  expect(screen.form.getModelData()).toMatchObject({ TEMP_NAME: 'T200', PAY_ROLL_DATE: '15/03/2027', FILEUPLOAD_NAME: [{ filename: 'march.xls', state: 'done' }] });
});
