/*
 * Drives the upload window and the reading window on screen against a test bank, and checks what
 * the bank holds afterwards. Each test logs in before it opens a window, then types, adds a file
 * and presses as a user would. Where the number of files matters, the bank's own list is asked
 * instead of trusting the screen. Failures come from a counter of lost answers or from a replaced
 * fetch, and both must be set before the press that they affect.
 */
import { expect, test, vi } from 'vitest';
import { loadMaskManager } from '../../framework/core/load-mask';
import { screen } from '../../framework/forms/test-binding';
import { connection, logIn, pressTwice, says, shows, withoutForms } from '../test-bank';
import { openForm } from '../shell/open';
import { EARH } from '../shell/transactions';
import '../payments';
import { fileWindow, uploadWindow } from '../payments/windows';
import { openFile } from './review';

/**
 * The login must come first. Typing waits until the window is on screen, because the template goes
 * into whichever form is current.
 */
async function openUpload(): Promise<void> {
  withoutForms();
  await openForm(uploadWindow.forms[0]);
  await shows(uploadWindow.id);
  screen.type({ TEMPLATE: 'T200' });
}

test('a file from the window without a form of the bank’s is sent only once, also after a lost answer', async () => {
  const phone = await logIn();
  await openUpload();
  screen.press('UPLOAD');
  await says('Please select a file to upload');
  screen.answer('okHandler');

  // The first line names the account and the date, the other two are payments. One of these can't
  // be paid, hence the count of 1 expected below.
  const lines = ['001204821901;04/01/2027', 'DE75500700100000100000;Anna Becker;100.00', 'DE75500700100000100000;Nobody;10,00'];
  screen.uploads('FILEUPLOAD_NAME').add(new File([lines.join('\n')], 'pay.txt'));
  // A spy records only the calls made after it is set, so it has to stand before the press.
  const waiting = vi.spyOn(loadMaskManager, 'showLoadMask');
  await pressTwice('UPLOAD');
  // The file can't be removed or replaced while it is being sent.
  expect(waiting).toHaveBeenCalled();
  await shows('CONTAINER_VYR_CONFIRM');
  expect(screen.form.getModelData().MESSAGE).toMatch(/The bank has had this since .* Lines that are not paid: 1/);
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_FILE_UPLOAD_LIST' });
  expect(response.value.ALL_RECORDS).toHaveLength(1);
});

test('after a lost answer, a corrected file is a new one, even with the same name and size', async () => {
  await logIn();
  await openUpload();
  // Both files are called pay.txt, and 100.00 and 900.00 are equally long, so name and size agree
  // and only the content tells them apart. The panel is emptied first, so that it holds just the
  // new file.
  const choose = (amount: string) => {
    const lines = ['001204821901;04/01/2027', `DE75500700100000100000;Anna Becker;${amount}`];
    screen.form.resetUploadPanel();
    screen.uploads('FILEUPLOAD_NAME').add(new File([lines.join('\n')], 'pay.txt'));
    screen.press('UPLOAD');
  };
  connection.lostAnswers = 1;
  choose('100.00');
  await says('counts only once');
  screen.answer('noHandler');
  choose('900.00');
  await says('the same one, or a further one');
});

test('a repeat that the bank refuses doesn’t mean that it lacks the file: the session may have ended meanwhile', async () => {
  const phone = await logIn();
  await openUpload();
  // The file is added once and stays in the panel for all three presses: the first loses its
  // answer, the second is refused, the third gets through. One record at the end shows that the
  // refusal didn't make the third count as a new file.
  const file = new File(['001204821901;04/01/2027\nDE75500700100000100000;Anna Becker;100.00'], 'pay.txt');
  screen.uploads('FILEUPLOAD_NAME').add(file);
  connection.lostAnswers = 1;
  screen.press('UPLOAD');
  await says('counts only once');
  // Kept so that requests other than uploads still reach the bank, and so that the third press can
  // reach it again.
  const bank = globalThis.fetch;
  vi.stubGlobal('fetch', async (url: string, init?: RequestInit) =>
    url.includes('UPLOAD_FILE') ? Response.json({ success: 'false', ERR_MESS: ['Log in again'] }) : bank(url, init),
  );
  screen.press('UPLOAD');
  await says('Log in again');
  vi.stubGlobal('fetch', bank);
  screen.press('UPLOAD');
  await shows('CONTAINER_VYR_CONFIRM');
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_FILE_UPLOAD_LIST' });
  expect(response.value.ALL_RECORDS).toHaveLength(1);
});

test('a server’s fault isn’t told as a refusal: the bank may have the file', async () => {
  await logIn();
  await openUpload();
  screen.uploads('FILEUPLOAD_NAME').add(new File(['001204821901;04/01/2027\nDE75500700100000100000;Anna Becker;100.00'], 'pay.txt'));
  const bank = globalThis.fetch;
  vi.stubGlobal('fetch', async (url: string, init?: RequestInit) => {
    // The bank handles the upload before its reply is swapped for the error, so it really has the
    // file when the user sees the failure.
    const reply = await bank(url, init);
    return url.includes('UPLOAD_FILE') ? Response.json({ status: 500, error: 'Internal Server Error' }) : reply;
  });
  screen.press('UPLOAD');
  await says('counts only once');
});

test('a file that the bank refuses after it has read it isn’t told as sent, and leaves no draft', async () => {
  const phone = await logIn();
  await openUpload();
  screen.uploads('FILEUPLOAD_NAME').add(new File(['001204821901;04/01/2027\nDE75500700100000100000;Anna Becker;500,000.01'], 'pay.txt'));
  screen.press('UPLOAD');
  await says('may still pay today');
  expect(screen.form.formId).toBe(uploadWindow.id);
  expect((await phone.ask('GET_TXN', { INPUT_REFERENCE_NO: 'T000020' })).DETAIL).toBeUndefined();
});

test.each(['', 'EDR;'])('a salary file may name its account with or without a kind before it (%j)', async (kind) => {
  await logIn();
  await openUpload();
  // Only the first line varies between the runs. The last line repeats the total of the single
  // payment, 100.00.
  const lines = [`${kind}001204821901;04/01/2027`, 'EDR;DE75500700100000100000;Anna Becker;100.00', 'SCR;100.00'];
  screen.uploads('FILEUPLOAD_NAME').add(new File([lines.join('\n')], 'salaries.sif'));
  screen.press('UPLOAD');
  await says('Someone else must check it');
});

test('the user is told how many of a file’s lines can’t be paid; a rejected file is replaced, and not sent as well', async () => {
  const amira = await logIn();
  withoutForms();
  // The extra lines are joined directly to the amount, so they must begin with a line break of
  // their own.
  const send = async (name: string, lines: string, told: string, amount = '100.00'): Promise<void> => {
    await shows(uploadWindow.id);
    screen.type({ TEMPLATE: 'T200' });
    screen.form.resetUploadPanel();
    const file = `001204821901;04/01/2027\nDE75500700100000100000;Anna Becker;${amount}${lines}`;
    screen.uploads('FILEUPLOAD_NAME').add(new File([file], name));
    screen.press('UPLOAD');
    await says(told);
  };
  const files = async () => (await amira.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_FILE_UPLOAD_LIST' })).response.value.ALL_RECORDS;
  await openForm(uploadWindow.forms[0]);
  await send('wrong.txt', '\nDE75500700100000100000;Nobody;10,00', 'Lines that are not paid: 1');
  const [file] = await files();
  // A second user rejects the file, as its maker isn't the one who checks it.
  const karim = amira.another();
  await karim.login('KARIM');
  await karim.ask('REJECT_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [file] }), OD_REJECT_REASON: 'Wrong' });
  // Opens the rejected file with the details that the bank has now, so the next uploads replace it
  // under its old reference.
  await EARH.executeHandler('PAYMNT', 'BULKPAY', 'BULKUP', (await amira.ask('GET_TXN', { INPUT_REFERENCE_NO: file.TXN_REF_NUM })).DETAIL);
  // What the bank refuses leaves the rejected file as it was.
  await send('large.txt', '', 'may still pay today', '500,000.01');
  expect((await amira.ask('GET_TXN', { INPUT_REFERENCE_NO: file.TXN_REF_NUM })).DETAIL).toMatchObject({
    STATUS: 'RO',
    OD_REJECT_REASON: 'Wrong',
    FILE_NAME: 'wrong.txt',
  });
  connection.lostAnswers = 1;
  await send('right.txt', '', 'counts only once');
  await send('other.txt', '', 'or a further one', '200.00');
  screen.answer('yesHandler');
  await says('You have sent this already');
  // An array must match in length too, so this also proves that other.txt added no second record.
  expect(await files()).toMatchObject([{ TXN_REF_NUM: file.TXN_REF_NUM, OD_FILE_NAME: 'right.txt' }]);
});

test.each(['BULKPAY', 'SALPAY'])(
  'a file can be read before it is checked, also where the bank describes no form for it (%s)',
  async (kind) => {
    await logIn();
    withoutForms();
    // The two kinds ask for different forms, FORM_FILE_VER and FORM_FILE_VER_PAYROLL, yet both
    // must end in the same window.
    await openFile('FILE_VERIFY', { OD_SUBPROD_CODE: kind, OD_FILE_AMOUNT: '300.00', OD_TXN_CY: 'EUR' });
    await vi.waitFor(() => expect(screen.form.formId).toBe(fileWindow.id));
  },
);
