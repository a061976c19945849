/*
 * Plays whole transactions on the gallery's forms against a test bank: filling in, signing, losing
 * answers, being refused and being confirmed. Before each test a new login gives the phone, which
 * can also question the bank directly, past the screen. Tests press and type through the screen,
 * then wait with shows or says, because replies come later. Failures are arranged beforehand, with
 * connection.lostAnswers for a reply that gets lost and answers for a reply made up by the test.
 */
import { maskText } from '../../../framework/forms/field-sync';
import { beforeEach, expect, test, vi } from 'vitest';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { VYRREAUTHENTICATION } from '../../../framework/forms/signing';
import { screen } from '../../../framework/forms/test-binding';
import type { Phone } from '../../../sandbox/portal/test-client';
import { processHandler } from '../../activity/requests';
import '../../activity/workflow';
import { answers, connection, logIn, says, shows } from '../../test-bank';
import './services';

let phone: Phone;
beforeEach(async () => {
  phone = await logIn();
});

/**
 * The bank's own count of pending transactions. Tests compare it before and after, so they don't
 * depend on how many the bank starts with.
 */
const waiting = async (): Promise<number> =>
  (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_GALLERY_PENDING', REFRESH_DATA: 'Y' })).response.value.TOTAL_COUNT;
const pdf = (name = 'invoice.pdf') => new File(['%PDF'], name);

/**
 * Waits for the window before typing, since the screen acts on whichever form is open at that
 * moment.
 */
async function open(containerId: string, values: Record<string, unknown>) {
  VYRFORMCONTAINER.getWindow(containerId);
  await shows(containerId);
  screen.type(values);
}

/**
 * The amount has three decimals, as Kuwaiti dinars do, so a form that cut it to two would fail the
 * comparison after going back.
 */
const everything = {
  GAL_NAME: 'Amira',
  GAL_CCY: 'KWD',
  GAL_AMOUNT: '12.345',
  GAL_DATE: '01/02/2027',
  GAL_CHARGES: 'OUR',
  GAL_OFFICE_STREET: 'Hamra',
  FILE_ATTACHMENTS_DETAILS: 'An invoice',
};

test('a transaction with a file is shown, changed, signed at the second attempt, and confirmed', async () => {
  const before = await waiting();
  await open('CONT_GALLERY', everything);
  // Adding a file returns the complaint about it, if there is one. The refused file must not stay
  // in the list, which the comparison of the store further down proves: arrays have to match in
  // length too.
  expect(screen.uploads('FILE_ATTACHMENTS').add(pdf('tool.exe'))).toContain('tool.exe');
  screen.uploads('FILE_ATTACHMENTS').add(pdf());
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');

  screen.press('BACK_PRECONFIRM');
  await shows('CONT_GALLERY');
  expect(screen.form.getModelData()).toMatchObject(everything);
  expect(screen.uploads('FILE_ATTACHMENTS').store).toMatchObject([{ fileName: 'invoice.pdf', state: 'done' }]);
  // The amount is changed after the first review, so the second SUBMIT has to lead through the
  // review again.
  screen.type({ GAL_AMOUNT: '99.000' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');

  screen.press('CONFIRM_PRECONFIRM');
  // There is no wait here: the empty password is marked in the same moment, before a request could
  // be answered.
  expect(screen.field('PARAM2')?.message).toBe('Enter the one-time password.');
  screen.type({ PARAM2: '000000' });
  screen.press('CONFIRM_PRECONFIRM');
  await says('Attempts left: 2');
  screen.answer('okHandler');
  // The wrong password is gone once the message is closed, so it can't be sent a second time by
  // mistake.
  expect(screen.form.getModelData().PARAM2).toBe('');
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM_PRECONFIRM');
  await shows('CONTAINER_VYR_CONFIRM');
  expect(screen.form.getModelData()).toMatchObject({ MESSAGE: 'Sent for approval.', OD_REF_NO: expect.stringMatching(/^T\d+/) });
  // Two reviews and two signatures were needed, yet the count rises by exactly one.
  expect(await waiting()).toBe(before + 1);

  screen.press('CONF_CLOSE');
  expect(screen.container).toBeUndefined();
});

test('after three wrong signatures the user has the form again', async () => {
  await open('CONT_GALLERY_SIGNED', { GAL_NAME: 'Amira' });
  screen.press('SUBMIT');
  await shows('REAUTH_FORM_CONT');
  // Three tries are counted down: 2 left, 1 left, then the end. Each message is answered before
  // the next password is typed, as it stands over the form.
  for (const said of ['Attempts left: 2', 'Attempts left: 1', 'Nothing was sent']) {
    screen.type({ PARAM2: '000000' });
    screen.press('SUBMIT_REAUTH');
    await says(said);
    screen.answer('okHandler');
  }
  await shows('CONT_GALLERY_SIGNED');
  expect(screen.form.getModelData()).toMatchObject({ GAL_NAME: 'Amira' });

  // The form can be sent anew after the failed signatures, and giving up the signature leads back
  // to it as well.
  screen.press('SUBMIT');
  await shows('REAUTH_FORM_CONT');
  screen.press('CANCEL_REAUTH');
  await shows('CONT_GALLERY_SIGNED');
});

test.each([
  ['S', true],
  ['O', false],
])('who signs without typing anything isn’t held back by an empty field: kind %s can be sent: %s', async (authType, isReady) => {
  await open('CONT_GALLERY_SIGNED', { GAL_NAME: 'Amira' });
  // The signing window is opened directly, so that the row of the table decides the kind and not
  // the bank. Nothing is typed in either case; only the validity of the empty form differs.
  VYRREAUTHENTICATION.getReauthForm({ authType, formObj: screen.form } as never, {});
  await shows('REAUTH_FORM_CONT');
  expect(screen.form.isFormValid()).toBe(isReady);
});

test('a lost answer never makes a second transaction', async () => {
  const before = await waiting();
  await open('CONT_GALLERY_PLAIN', { GAL_NAME: 'Amira' });
  // One reply is lost. SUBMIT is then pressed twice in a row, so a press during a running request
  // is covered too.
  connection.lostAnswers = 1;
  screen.press('SUBMIT');
  screen.press('SUBMIT');
  await says('counts only once');
  screen.answer('noHandler');

  // Other values after an unanswered request make it unclear whether a second transaction is
  // meant, so the user is asked. Closing that question sends nothing, and the first name is then
  // typed again.
  screen.type({ GAL_NAME: 'Karim' });
  screen.press('SUBMIT');
  await says('the same one, or a further one');
  screen.answer('closeHandler');
  screen.type({ GAL_NAME: 'Amira' });
  // The callback runs until its expectation holds. It presses SUBMIT only while the form is still
  // open, so that a repeat doesn't press into the confirmation.
  await vi.waitFor(() => {
    if (screen.container?.itemId === 'wrapper-owner_CONT_GALLERY_PLAIN') screen.press('SUBMIT');
    expect(screen.container?.itemId).toBe('wrapper-owner_CONTAINER_VYR_CONFIRM');
  });
  // The repeated request is recognised as the one that the bank already had, and the count below
  // confirms that it made no second entry.
  expect(JSON.stringify(screen.form.getModelData())).toContain('The bank has had this since');
  expect(await waiting()).toBe(before + 1);
});

test('the user is told that a deletion got no answer, and, after asking for it again, that it is done', async () => {
  const {
    ALL_RECORDS: [listed],
  } = (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_TEMPLATE' })).response.value;
  const data = { OD_REF_NO: listed.TXN_REF_NUM, INPUT_VER_NO: listed.INPUT_VER_NO };
  const refresh = vi.fn();
  const remove = () => new processHandler().rejectDeleteajax({ refresh }, { data });
  connection.lostAnswers = 1;
  await remove();
  await says('counts only once');
  screen.answer('noHandler');
  await remove();
  await says('deleted');
  // The count covers both calls of remove, the unanswered one and the repeated one.
  expect(refresh).toHaveBeenCalledTimes(2);
});

test('what the bank wants signed isn’t told as done', async () => {
  // The reply says success, but its record asks for a signature. The flag alone must not be taken
  // for an approval.
  answers('AUTH_TXN', () => ({ success: 'true', RECORDS: [{ REAUTH_TXN_DETAILS: { SIGN_ATTEMPTS_LEFT: 3 } }] }));
  await new processHandler().authTranAjaxRequest({}, { data: { TXN_REF_NUM: 'T1', INPUT_VER_NO: '1' } });
  await says('could not be approved');
});

test('a form that the bank refuses stays open, and says why', async () => {
  await open('CONT_GALLERY_PLAIN', { GAL_NAME: 'Amira', GAL_DATE: 'tomorrow' });
  screen.press('SUBMIT');
  await says('Date is no date.');
  // The form takes the word as a date, and only the bank objects. The window must remain so that
  // the user can correct it.
  expect(screen.container?.itemId).toBe('wrapper-owner_CONT_GALLERY_PLAIN');
});

/**
 * One record as the bank gives it for an accepted transaction, with the header nested twice under
 * the same name.
 */
const made = { TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_REF_NO: 'T1', MESSAGE: 'Sent.' } } };
const refused = { ERR_CODE: 'LIMIT', ERR_MESS: 'Above your limit.' };
test.each([
  ['refused', [refused], 'CONT_GALLERY_PLAIN', 'Above your limit.'],
  ['carried out in part', [refused, made], 'ACTIVITY_OUTCOMES', 'Above your limit.'],
  ['carried out, without details', [{ SUBMIT_SUCCESS: 'Y' }], undefined, 'The bank has received this.'],
  ['only tried out', [{ SIMULATION_SUCCESS_FLAG: 'true' }], undefined, 'This does not work in the demonstration.'],
])('where the bank answers for each transaction, no form closes without a word: %s', async (_, RECORDS, container, words) => {
  answers('SAVE_TXN', () => ({ success: 'true', RECORDS }));
  await open('CONT_GALLERY_PLAIN', { GAL_NAME: 'Amira' });
  screen.press('SUBMIT');
  // The words may stand in a dialog or in the data of the window that opened, depending on the
  // row, so both are searched together.
  await vi.waitFor(() => expect(JSON.stringify([screen.dialogs.at(-1), screen.container?.formObj.additionalConfig])).toContain(words));
  // A row without a container expects that no window is left: undefined passes through the && and
  // is compared as it is.
  expect(screen.container?.itemId).toBe(container && `wrapper-owner_${container}`);
});

test('what stands beside an accepted transaction is a remark, not a reason to send it again', async () => {
  const header = { OD_REF_NO: 'T1', OD_STATUS: 'RA' };
  // The reply has an error code and a reference at once. The reference decides, so the
  // confirmation opens, and the remark is put behind the text for the status.
  answers('SAVE_TXN', () => ({ ERR_CODE: 'LATE', ERR_MSG: 'Paid tomorrow.', TXN_HEADER_DATA: { TXN_HEADER_DATA: header } }));
  await open('CONT_GALLERY_PLAIN', { GAL_NAME: 'Amira' });
  screen.press('SUBMIT');
  await shows('CONTAINER_VYR_CONFIRM');
  expect(screen.form.getModelData()).toMatchObject({ ...header, MESSAGE: 'For approval Paid tomorrow.' });
});

test('a file that didn’t arrive stops the form, and is sent with the next press', async () => {
  await open('CONT_GALLERY', everything);
  const files = screen.uploads('FILE_ATTACHMENTS');
  files.add(pdf('one.pdf'));
  files.add(pdf('two.pdf'));
  // Set after the files were added and before the press, so the loss hits the first upload. The
  // second file must still arrive, which gives failed and done in this order.
  connection.lostAnswers = 1;
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(files.store.map(({ state }) => state)).toEqual(['failed', 'done']));
  expect(screen.container?.itemId).toBe('wrapper-owner_CONT_GALLERY');
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
});

test('a template gets its name from the user', async () => {
  await open('CONT_GALLERY', everything);
  screen.press('SAVE_AS_TEMPLATE');
  await shows('CONT_PAYMNT_TEMPLATE');
  // The payment had no template name, so the window opens with empty fields and the first press is
  // held back. Only after both are typed does the payment's own save run.
  screen.press('SAVE_TEMP');
  expect(screen.field('INPUT_TMPLT_NAME')?.message).toBe('missing');
  screen.type({ INPUT_TMPLT_NAME: 'Rent', INPUT_TMPLT_DESCPTN: 'Each month' });
  screen.press('SAVE_TEMP');
  await shows('CONTAINER_VYR_CONFIRM');
  expect(screen.form.getModelData()).toMatchObject({ MESSAGE: 'Saved as a template.' });
});

test('clearing asks first', async () => {
  await open('CONT_GALLERY', everything);
  screen.press('CLEAR');
  screen.answer('noHandler');
  expect(screen.form.getModelData()).toMatchObject(everything);
  screen.press('CLEAR');
  screen.answer('yesHandler');
  expect(screen.form.getModelData()).toMatchObject({ GAL_NAME: '', GAL_AMOUNT: '' });
});

// Characters that a type doesn't allow are taken out, not replaced, which is why "Fritz & Co"
// keeps two spaces. BeneSwift loses the ö but keeps brackets; custPortalSupported keeps the ö and
// the slash, and loses the angle brackets.
test.each([
  ['dealNo', '4711,A', '4711,'],
  ['commaNumeric', '12a,3', '12,3'],
  ['BeneSwift', 'Fritz & Co; Köln (1)', 'Fritz  Co Kln (1)'],
  ['custPortalSupported', '<b>Fritz & Co; Köln</b>', 'bFritz  Co Köln/b'],
])('a field of the type %s turns "%s" into "%s"', (vType, typed, taken) => expect(maskText({ vType }, typed)).toBe(taken));
