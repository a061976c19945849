import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { logIn, pressTwice, says, shows, withoutForms } from '../test-bank';
import { openForm } from '../shell/open';
import '../payments';
import { uploadWindow } from '../payments/windows';

test('a file that is sent without a form of the bank’s counts once, also after a lost answer', async () => {
  const phone = await logIn();
  withoutForms();
  await openForm(uploadWindow.forms[0]);
  await shows(uploadWindow.id);
  screen.type({ TEMPLATE: 'T200' });
  screen.press('UPLOAD');
  await says('Please select a file to upload');
  screen.answer('okHandler');

  const lines = ['001204821901;04/01/2027', 'DE75500700100000100000;Anna Becker;100.00'];
  screen.uploads('FILEUPLOAD_NAME').add(new File([lines.join('\n')], 'pay.txt'));
  await pressTwice('UPLOAD');
  await says('Someone else must check it');
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_FILE_UPLOAD_LIST' });
  expect(response.value.ALL_RECORDS).toHaveLength(1);
});
