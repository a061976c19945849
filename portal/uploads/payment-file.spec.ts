/*
 * These tests work the upload forms for payment files as a user would, against a sandbox bank:
 * they open a menu entry, add a file, type values, press buttons and wait for a container, a value
 * or a message. The helpers build on one another: upload fills in and submits the form, confirmed
 * also waits for the summary and returns the reference, and send signs it. What the bank has
 * stored is read past the screen, by asking it directly as a logged-in user. Some tests change a
 * single reply or lose it, to show what the forms do then.
 */
import { expect, test, vi } from 'vitest';
import { TWMC, TWMH, VMHR } from '../../framework/core/registries';
import { FormManager } from '../../framework/forms/manager';
import { screen } from '../../framework/forms/test-binding';
import { businessDay, nextBusinessDay } from '../../sandbox/portal/payments/days';
import type { Phone } from '../../sandbox/portal/test-client';
import { samples } from '../../sandbox/portal/uploads/samples';
import '../activity';
import { answers, connection, holds, logIn, says, shows } from '../test-bank';
import '.';

/**
 * Only entries with a container of their own are listed. For others, open falls back to
 * PAYMNT_UPLOAD_CONTAINER, and confirmed uses the same table to find the summary, whose name ends
 * in _CONF.
 */
const containers: Record<string, string> = {
  FILE_IMPORT: 'CONT_FILE_IMPORT',
  DOMESTIC_UPLOAD: 'DOMESTIC_UPLOAD',
  PAYROLL_SWIFT_UPLOAD: 'PAYROLL_SWIFT_UPLOAD',
};
/**
 * The default content is a single letter, which is enough where a test is about the name of the
 * file and nothing is submitted.
 */
const addFile = (name: string, content: BlobPart = 'a') => screen.uploads('FILEUPLOAD_NAME').add(new File([content], name));
const open = async (entry: string, container = containers[entry] ?? 'PAYMNT_UPLOAD_CONTAINER') => {
  TWMH.executeHandler(entry, TWMC.EVENT_CLICK, { menuClick: 'true' });
  await shows(container);
};

// The names with several dots show that the last ending decides: march.2027.txt is taken, and
// pay.txt.exe is not, although it contains .txt.
test.each([
  ['SAL_UPLOAD', 'march.2027.txt', 'pay.txt.exe', 'txt, xls, xml'],
  ['WPS_FILE_UPLOAD', 'salary.sif', 'salary.txt', 'SIF'],
])('%s takes %s, not %s', async (entry, right, wrong, message) => {
  await logIn();
  await open(entry);
  addFile(wrong);
  await says(message);
  // The refused file must not stay in the panel, or the count after the right one would be 2.
  expect(screen.form.uploadReady()[0].count).toBe(0);
  addFile(right);
  expect(screen.form.uploadReady()[0].count).toBe(1);
});

// Before a template is chosen, this form also takes xls, so march.xls gets in. T100 takes only txt
// and xml, so choosing it has to check the files that are already there.
test('choosing a template removes a file that it doesn’t take, and says why', async () => {
  await logIn();
  await open('SAL_UPLOAD');
  addFile('march.xls');
  screen.type({ TXN_TYPE: 'DOM' });
  screen.type({ TEMP_NAME: 'T100' });
  await says('txt, xml');
  expect(screen.form.uploadReady()[0].count).toBe(0);
  expect(screen.field('FILE_TYPES')).toMatchObject({ hidden: false, value: 'txt, xml' });
});

// T100 is typed once, for BULKPAY, where it means txt and xml. After the switch to WPSUP the
// accepted type must be SIF without the template being chosen again, and salary.sif must count as
// ready.
test('after choosing another kind, its files can be sent with the template that was chosen before', async () => {
  await logIn();
  await open('FILE_UPLOAD');
  screen.type({ FILE_UPLOAD_COMBO: 'BULKPAY', TXN_TYPE: 'DOM', TEMP_NAME: 'T100' });
  await holds({ FILE_TYPES: 'txt, xml' });
  screen.type({ FILE_UPLOAD_COMBO: 'WPSUP' });
  await holds({ FILE_TYPES: 'SIF' });
  addFile('salary.sif');
  expect(screen.form.uploadReady()[0].count).toBe(1);
});

/** Chooses a file with its template and the other values, and goes on to the summary. */
async function upload(name: string, template = 'T100', entry = 'SAL_UPLOAD', content = samples[name].make()): Promise<void> {
  await open(entry);
  addFile(name, content as BlobPart);
  // Values are typed only once the form has stopped loading after the file was added.
  await vi.waitFor(() => expect(screen.form.loading).toBeUndefined());
  // Some entries have no field for the type, so it is filled only where the form shows one.
  if (screen.field('TXN_TYPE')) screen.type({ TXN_TYPE: entry === 'WPS_FILE_UPLOAD' ? 'WPS' : 'DOM' });
  screen.type({ TEMP_NAME: template });
  // With T100 the account is chosen in the form, and the test first waits until the payroll date
  // has a value. With another template, such as T200, the account comes from the file, so the wait
  // is for its field to be hidden. Submitting earlier would race with the form's reaction to the
  // template.
  if (template === 'T100') {
    await vi.waitFor(() => expect(screen.field('PAY_ROLL_DATE')?.value).toBeTruthy());
    screen.type({ DEBIT_ACC_NO: 'Tax reserve •••• 9077' });
  } else await vi.waitFor(() => expect(screen.field('DEBIT_ACC_NO')?.hidden).toBe(true));
  // The outcome isn't awaited here, because some tests expect a refusal instead of the summary.
  screen.press('SUBMIT');
}
/**
 * file[2] is the entry. When it is left out, the lookup finds nothing and the common summary is
 * awaited, which fits upload's default, SAL_UPLOAD.
 */
const confirmed = async (...file: Parameters<typeof upload>): Promise<string> => {
  await upload(...file);
  await shows(containers[file[2] ?? ''] ? `${containers[file[2]!]}_CONF` : 'PAYMNT_UPLOAD_CONF_CONTAINER');
  return screen.form.getModelData().refNo;
};
/**
 * The argument is simply the text to wait for after signing. It is mostly the reference, but a
 * test that expects a refusal passes part of that message instead.
 */
const send = async (reference: string): Promise<void> => {
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM');
  await says(reference);
};

// The numbers fit together and return in later tests. In salaries.txt, 5000 payments make
// 200,000.00 EUR, so 40 each, and the charges of 105.1 come on top. In three-wrong.txt, 7 of 10
// lines can be paid, and 8,750.00 EUR over 7 is 1,250.00 each. For everything.txt with T200, the
// account and the date are not typed but found in the file.
test.each([
  [
    'salaries.txt',
    'T100',
    'SAL_UPLOAD',
    { NO_OF_SUCCESS_TXN: '5000', AMOUNT: '200,000.00 EUR', NO_OF_FAILD_TXN: '0', ALL_CHARGES: '105.1' },
  ],
  ['three-wrong.txt', 'T100', 'BULK_PAYMENT', { NO_OF_SUCCESS_TXN: '7', AMOUNT: '8,750.00 EUR', NO_OF_FAILD_TXN: '3' }],
  [
    'everything.txt',
    'T200',
    'BULK_PAYMENT',
    {
      NO_OF_SUCCESS_TXN: '3',
      AMOUNT: '300.00 EUR',
      DEBIT_ACC_NO: 'Operating account •••• 1901',
      PAY_ROLL_DATE: expect.stringContaining('/20'),
    },
  ],
  ['excel.txt', 'T100', 'BULK_PAYMENT', { NO_OF_SUCCESS_TXN: '1', AMOUNT: '10.00 EUR' }],
  ['salaries.sif', 'T100', 'WPS_FILE_UPLOAD', { NO_OF_SUCCESS_TXN: '20', AMOUNT: '18,000.00 EUR' }],
  ['three-wrong.txt', 'T100', 'DOMESTIC_UPLOAD', { NO_OF_SUCCESS_TXN: '7' }],
  ['payments.xml', 'T100', 'PAYROLL_SWIFT_UPLOAD', { NO_OF_SUCCESS_TXN: '20' }],
  ['payments.xml', 'T100', 'BULK_PAYMENT', { NO_OF_SUCCESS_TXN: '20', AMOUNT: '310.00 EUR' }],
])('%s: the summary shows what the bank has found in the file', async (name, template, entry, found) => {
  await logIn();
  await confirmed(name, template, entry);
  await vi.waitFor(() => expect(screen.form.getModelData()).toMatchObject({ ...found, AVAIL_PAY_LIMIT: '500,000.00 EUR' }));
});

// Both replies are cut down from a list to its first element. There is no expectation at the end,
// because confirmed fails by itself if the type or the template can't be chosen and the summary
// doesn't appear.
test('salaries can be sent where the bank answers its only type and template without a list around them', async () => {
  await logIn();
  answers('TXNTYPE_LOAD', ({ TXN_TYPES }) => ({ TXN_TYPES: (TXN_TYPES as unknown[])[0] }));
  answers('TEMPNAME_LOAD', ({ TEMPLATE_DETAILS }) => ({ TEMPLATE_DETAILS: (TEMPLATE_DETAILS as unknown[])[0] }));
  await confirmed('salaries.txt');
});

test('a type that the form has in a hidden field isn’t asked for: its templates can be chosen at once', async () => {
  await logIn();
  // The hidden field is added to the form's description as the bank sends it, so this must be in
  // place before the form is opened.
  answers('GET_FORM_METADATA', (reply) => {
    const { HEADER_FORM_METADATA: form } = (reply.response as { value: { HEADER_FORM_METADATA: { chd: object[] } } }).value;
    form.chd.push({ iId: 'TXN_TYPE', iTy: 'HIDDEN', xTy: 'vyr-hidden' });
    return reply;
  });
  // The spy sits on the prototype because the form's own manager doesn't exist before open. The
  // templates must be offered although no type is ever typed.
  const offered = vi.spyOn(FormManager.prototype, 'updateComboRawStore');
  await open('DOMESTIC_UPLOAD');
  await vi.waitFor(() => expect(offered).toHaveBeenCalledWith('TEMP_NAME', ['T100', 'T200'], expect.anything()));
});

// The handlers are called directly, so no list has to be opened. Before a country is chosen the
// rule gives undefined, and afterwards the request must carry DE, not Germany.
test('the accounts to pay from are those in the chosen country, which is named by its code', async () => {
  await logIn();
  await open('SAL_UPLOAD');
  const asked = () => screen.form.handlerEvent('vyrbeforeload', 'DEBIT_ACC_NO');
  expect(asked()).toBeUndefined();
  screen.form.handlerEvent('vyrafterselect', 'COUNTRY_NAME_FILEUP', { COUNTRY_NAME: 'Germany', COUNTRY_CODE: 'DE' });
  expect(asked()).toMatchObject({ INPUT_SUB_PRODUCT: 'SALPAY', INPUT_BENE_COUNTRY: 'DE', BALANCE_REQUIRED: true });
});

// With a limit of 5, april-2027.txt is too long with or without its ending. BULK_PAYMENT ignores
// the limit and keeps both files. FILE_IMPORT must end with none: if march.txt stayed, the user
// could send it believing it to be the later file.
test('only imports have a limit for the file’s name; a longer one leaves no earlier file to be sent in its place', async () => {
  await logIn();
  for (const [entry, left] of [
    ['BULK_PAYMENT', 2],
    ['FILE_IMPORT', 0],
  ] as const) {
    await open(entry);
    screen.form.model.md.FILE_LENGTH = '5';
    for (const name of ['march.txt', 'april-2027.txt']) addFile(name);
    expect(screen.form.uploadReady()[0].count).toBe(left);
  }
  await says('at most 5 characters');
});

// The limit is named only when the form opens, and the reply for the summary has it removed. The
// form must therefore carry the value over itself, and still have it for a second summary after
// going back.
test('the summary shows the whole limit that the bank has named when the form was opened, also after going back', async () => {
  await logIn();
  answers('INIT_ACTION', (reply) => ({ ...reply, DAILY_PAYMNT_LIMIT: '900000' }));
  answers('INIT_FILE', (reply) => ({ ...reply, DAILY_PAYMNT_LIMIT: undefined }));
  await confirmed('three-wrong.txt');
  await holds({ DAILY_PAYMNT_LIMIT: '900,000.00 EUR' });
  screen.press('BACK');
  await shows('PAYMNT_UPLOAD_CONTAINER');
  screen.press('SUBMIT');
  await shows('PAYMNT_UPLOAD_CONF_CONTAINER');
  await holds({ DAILY_PAYMNT_LIMIT: '900,000.00 EUR' });
});

// Rows without a third element pass undefined as the entry, so upload falls back to SAL_UPLOAD.
test.each([
  ['picture.txt', 'no text in UTF-8'],
  ['windows.txt', 'with the encoding UTF-8'],
  ['damaged.sif', 'own total is missing or differs', 'WPS_FILE_UPLOAD'],
  ['short.sif', 'own total is missing or differs', 'WPS_FILE_UPLOAD'],
  ['cut.sif', 'own total is missing or differs', 'WPS_FILE_UPLOAD'],
])('%s: the bank refuses the file with the reason, and the form keeps its other values', async (name, reason, entry?: string) => {
  await logIn();
  await upload(name, 'T100', entry);
  await says(reason);
  expect(screen.form.getModelData()).toMatchObject({ TEMP_NAME: 'T100', DEBIT_ACC_NO: 'Tax reserve •••• 9077' });
  // Adding the file again must replace the refused one. With two in the store, the refused file
  // could go along with the next attempt.
  addFile(name);
  expect(screen.uploads('FILEUPLOAD_NAME').store).toHaveLength(1);
});

// A second user looks at the list, so the text comes from what the bank has stored and not from
// the form that sent the file.
test('a file in the list of all transactions shows how many of its lines can’t be paid', async () => {
  const amira = await logIn();
  await send(await confirmed('three-wrong.txt'));
  const karim = amira.another();
  await karim.login('KARIM');
  expect(await rowsOf(karim, 'WGT_ACTIVITY_LIST')).toContainEqual(
    expect.objectContaining({ TXN_TO: 'three-wrong.txt', TXN_MORE: expect.stringContaining('Lines that are not paid: 3') }),
  );
});

// The first CONFIRM loses its answer. Pressing BACK then has to lead to the same warning, since
// the file may already have been sent. Answering no both times leaves the summary open, and the
// last CONFIRM must report the first reference rather than make a second payment.
test('after a lost answer, a file is confirmed again under the same reference', async () => {
  await logIn();
  const reference = await confirmed('three-wrong.txt');
  connection.lostAnswers = 1;
  for (const button of ['CONFIRM', 'BACK']) {
    screen.type({ PARAM2: '123456' });
    screen.press(button);
    await says('counts only once');
    screen.answer('noHandler');
  }
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM');
  await shows('CONTAINER_VYR_CONFIRM');
  expect(screen.form.getModelData()).toMatchObject({
    OD_REF_NO: reference,
    MESSAGE: expect.stringContaining('The bank has had this since'),
  });
});

// Here the user starts over with a new upload instead of confirming again. The bank asks whether
// it is the same payroll or a further one, and no means the same. The outcome then shows the first
// reference, and the draft made by the second upload must be gone.
test('a payroll that is uploaded again after a lost answer is sent once, and leaves no draft', async () => {
  const amira = await logIn();
  const reference = await confirmed('three-wrong.txt');
  connection.lostAnswers = 1;
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM');
  await says('counts only once');
  screen.answer('noHandler');
  await confirmed('three-wrong.txt');
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM');
  await says('the same one, or a further one');
  screen.answer('noHandler');
  await shows('CONTAINER_VYR_CONFIRM');
  expect(screen.form.getModelData().OD_REF_NO).toBe(reference);
  expect((await rowsOf(amira, 'WGT_ACTSUM_SAVEDRAFT')).map(({ TXN_TO }: { TXN_TO: string }) => TXN_TO)).not.toContain('three-wrong.txt');
});

test('a file that is corrected after a lost answer replaces the one at the bank, and leaves no draft that could be sent by mistake', async () => {
  const amira = await logIn();
  // Only the first answer is lost. It is thrown away after the bank has made its reply, so the
  // bank knows a file that the form believes was never received.
  let isLost = true;
  answers('SUBMIT_FILE', (reply) => {
    if (!isLost) return reply;
    isLost = false;
    throw new Error('The connection is gone.');
  });
  await upload('everything.txt');
  await says('No answer from the bank');
  screen.answer('noHandler');
  addFile('three-wrong.txt', samples['three-wrong.txt'].make() as BlobPart);
  screen.type({ DEBIT_ACC_NO: 'Operating account •••• 1901' });
  screen.press('SUBMIT');
  await shows('PAYMNT_UPLOAD_CONF_CONTAINER');
  const [{ refNo }, drafts] = [screen.form.getModelData(), await rowsOf(amira, 'WGT_ACTSUM_SAVEDRAFT')];
  // The expected array has one element, so a second draft would fail the test too. The amount is
  // the bank's plain 8750.00, which the summary shows as 8,750.00 EUR.
  expect(drafts.filter(({ TXN_TO }: { TXN_TO: string }) => TXN_TO.endsWith('.txt'))).toMatchObject([
    { TXN_REF_NUM: refNo, TXN_TO: 'three-wrong.txt', TXN_FROM: 'Operating account •••• 1901', TXN_AMOUNT: '8750.00' },
  ]);
});

// T200 hides the account field, so waiting for that shows that the template has been applied again
// after going back. The file must still count as uploaded, because the second SUBMIT sends it
// without its being added anew. An unchanged reference means that the bank replaces its draft
// instead of making another.
test('going back from the summary restores the form’s values and keeps the file’s reference', async () => {
  await logIn();
  const reference = await confirmed('everything.txt', 'T200');
  screen.press('BACK');
  await shows('PAYMNT_UPLOAD_CONTAINER');
  await vi.waitFor(() => expect(screen.field('DEBIT_ACC_NO')?.hidden).toBe(true));
  expect(screen.form.getModelData()).toMatchObject({ TEMP_NAME: 'T200', FILEUPLOAD_NAME: [{ filename: 'everything.txt', state: 'done' }] });
  // The next file may be another one, so the findings are gone.
  for (const finding of ['NO_OF_SUCCESS_TXN', 'ALL_CHARGES']) expect(screen.form.getModelData()).not.toHaveProperty(finding);
  screen.press('SUBMIT');
  await shows('PAYMNT_UPLOAD_CONF_CONTAINER');
  expect(screen.form.getModelData().refNo).toBe(reference);
});

test('an account that is typed while the bank reads the file isn’t sent: the summary, and the form after it, show the one that the bank has', async () => {
  await logIn();
  // The replies are held at two points, after the file is sent and after the signature is asked
  // for. At both, the account is changed and another file is added before the form gets its
  // answer. The values that were sent must win, or the user would sign for an account that the
  // bank doesn't have.
  for (const action of ['SUBMIT_FILE', 'REAUTHENTICATE_TXN'])
    answers(action, (reply) => {
      screen.type({ DEBIT_ACC_NO: 'Operating account •••• 1901' });
      addFile('other.txt');
      return reply;
    });
  await confirmed('three-wrong.txt');
  const read = { DEBIT_ACC_NO: 'Tax reserve •••• 9077', FILEUPLOAD_NAME: [{ filename: 'three-wrong.txt' }] };
  expect(screen.form.getModelData()).toMatchObject(read);
  screen.press('BACK');
  await shows('PAYMNT_UPLOAD_CONTAINER');
  expect(screen.form.getModelData()).toMatchObject(read);
});

// The bank puts the challenge deep inside response.value, while the summary must have AUTH_TYPE
// and PARAM1 directly among its values.
test('a token that answers challenges finds the bank’s challenge beside its answer', async () => {
  await logIn();
  answers('REAUTHENTICATE_TXN', (reply) => ({ ...reply, response: { value: { REAUTH_DETAILS: { AUTH_TYPE: 'C', PARAM1: '739152' } } } }));
  await confirmed('three-wrong.txt');
  expect(screen.form.getModelData()).toMatchObject({ AUTH_TYPE: 'C', PARAM1: '739152' });
});

// Only the flag for the whole request is changed, and the rest of the reply stays. The form has to
// look past success and show how many attempts the reply leaves.
test('a wrong signature leaves the other attempts, also where the bank calls the whole request refused', async () => {
  await logIn();
  await confirmed('three-wrong.txt');
  answers('CONFIRM_SUBMIT', (reply) => ({ ...reply, success: 'false' }));
  screen.type({ PARAM2: '111111' });
  screen.press('CONFIRM');
  await says('Attempts left: 2');
});

test('the question whether to leave closes when the bank has read the file: a late “yes” would close the summary', async () => {
  await logIn();
  answers('SUBMIT_FILE', (reply) => {
    // The form is marked as touched so that CANCEL asks before it closes. This happens while the
    // file is being read, so the question is open when the summary arrives.
    screen.form.model.isTouched = true;
    screen.press('CANCEL');
    expect(JSON.stringify(screen.dialogs)).toContain('Leave this form?');
    return reply;
  });
  await confirmed('three-wrong.txt');
  // The wait is given 3000 ms, because the default of one second may be too short for the dialog
  // to go away.
  await vi.waitFor(() => expect(screen.dialogs).toEqual([]), 3000);
});

// The other window is played by a direct request with the same reference but another account.
// Signing here must then fail, since this summary shows the account from before. Going back and
// submitting again makes the bank hold this window's values, and the same reference can be signed.
test('a file that was replaced in another window can’t be signed in this one', async () => {
  const amira = await logIn();
  const refNo = await confirmed('three-wrong.txt');
  const { FILEUPLOAD_NAME } = screen.form.getModelData();
  const other = { refNo, FILEUPLOAD_NAME, TEMP_NAME: 'T100', DEBIT_ACC_NO: 'Operating account •••• 1901' };
  await amira.ask('SUBMIT_FILE', { ...codes, JSON_DATA: JSON.stringify(other), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' });
  await send('Someone else has changed');
  screen.answer('okHandler');
  screen.press('BACK');
  await shows('PAYMNT_UPLOAD_CONTAINER');
  screen.press('SUBMIT');
  await shows('PAYMNT_UPLOAD_CONF_CONTAINER');
  await send(refNo);
});

/**
 * The account is its full number here, while the forms show only its last four digits:
 * 001204829077 is the one that they call 9077. An account that isn't among the 50 rows asked for
 * makes this throw.
 */
const balance = async (phone: Phone, account: string): Promise<number> => {
  const asked = {
    PRODUCT_NAME: 'PAYMNT',
    INPUT_SUB_PRODUCT: 'BKSIFT',
    INPUT_FUNCTION_CODE: 'CRIFT',
    WIDGET_ID: 'WGT_OWN_ACCOUNTS',
    REFRESH_DATA: 'Y',
    limit: '50',
  };
  const { response } = await phone.ask('INIT_DATA_ACTION', asked);
  return Number(
    response.value.ALL_RECORDS.find(({ INPUT_DEBIT_ACC_NO }: { INPUT_DEBIT_ACC_NO: string }) => INPUT_DEBIT_ACC_NO === account)
      .CURR_AVAIL_BAL_AMT,
  );
};
const codes = {
  PRODUCT_NAME: 'PAYMNT',
  INPUT_PRODUCT: 'PAYMNT',
  INPUT_SUB_PRODUCT: 'SALPAY',
  INPUT_FUNCTION_CODE: 'BULKUP',
  PAGE_CODE_TYPE: 'FILE_VERIFY',
};
/**
 * The version is read just before the action, so a decision isn't refused merely for being based
 * on an older one. EVENT_ID goes along only with an approval, and the reason is sent with each
 * action, though it matters for a rejection.
 */
const decide = async (phone: Phone, action: string, reference: string, data = {}) => {
  const { DETAIL } = await phone.ask('GET_TXN', { INPUT_REFERENCE_NO: reference });
  const reply = await phone.ask(action, {
    ...codes,
    ...(action === 'AUTH_TXN' && { EVENT_ID: 'CONTAINER_FILE_AUTH_PAY_AUTHORIZE' }),
    SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [{ TXN_REF_NUM: reference, INPUT_VER_NO: DETAIL?.INPUT_VER_NO }] }),
    JSON_DATA: JSON.stringify(data),
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
    OD_REJECT_REASON: 'The amounts are those of February.',
  });
  // When RECORDS is missing or empty, the reply itself is taken as the outcome. An error code
  // comes first, then the result of the signature, and the new status of the file counts only if
  // neither is there.
  const [outcome = reply] = reply.RECORDS ?? [];
  return outcome.ERR_CODE ?? outcome.REAUTH_TXN_DETAILS?.REAUTH_STATUS ?? outcome.TXN_HEADER_DATA.TXN_HEADER_DATA.OD_STATUS;
};

test('a payroll is checked by one user, approved by another and paid once, with its charges; accounts at this bank get it at once', async () => {
  const amira = await logIn();
  const reference = await confirmed('salaries.txt');
  await send(reference);
  const [karim, layla, dana] = [amira.another(), amira.another(), amira.another()];
  await Promise.all([karim.login('KARIM'), layla.login('LAYLA'), dana.login('DANA')]);
  const [before, fishBefore] = [await balance(amira, '001204829077'), await balance(dana, '002310450280')];
  const sign = { PARAM2: '123456' };
  // The awaits run in order, and each step depends on the one before. The maker may not check the
  // file, and it can't be approved before it is checked. The check gives RA, and the user who
  // checked it may not approve it as well. An approval without a signature fails, the signed one
  // gives AO, and repeating it finds the file already decided.
  expect([
    await decide(amira, 'VERIFY', reference),
    await decide(layla, 'AUTH_TXN', reference, sign),
    await decide(karim, 'VERIFY', reference),
    await decide(karim, 'AUTH_TXN', reference, sign),
    await decide(layla, 'AUTH_TXN', reference),
    await decide(layla, 'AUTH_TXN', reference, sign),
    await decide(layla, 'AUTH_TXN', reference, sign),
  ]).toEqual(['NOT_ENTITLED', 'OTHER_STATUS', 'RA', 'VERIFIED_BEFORE', 'FAILURE', 'AO', 'OTHER_STATUS']);
  // The payer loses 200,000.00 and the charges of 105.10 exactly once, although the approval was
  // sent twice. The employee with an account at this bank already has the 40.
  expect([(await balance(amira, '001204829077')) - before, (await balance(dana, '002310450280')) - fishBefore]).toEqual([-200_105.1, 40]);
});

test('approvers read on which day salaries in dinars leave: then it is too late for the day that their maker has asked for', async () => {
  const amira = await logIn();
  // The first line holds the account and today's business day, which is why T200 is used: account
  // and date come from the file. The amount has three decimals, as dinars do.
  const lines = `001204825502;${businessDay()}\nDE75500700100000100000;Anna Becker;10.000`;
  const reference = await confirmed('dinars.txt', 'T200', 'SAL_UPLOAD', lines);
  await send(reference);
  const [karim, layla] = [amira.another(), amira.another()];
  await Promise.all([karim.login('KARIM'), layla.login('LAYLA')]);
  await decide(karim, 'VERIFY', reference);
  const [{ TXN_DATE: read }] = await rowsOf(layla, 'WGT_FILE_UPLOAD_AUTH');
  await decide(layla, 'AUTH_TXN', reference, { PARAM2: '123456' });
  // The first date was read before the approval and the second after it. Both must be the next
  // business day, so the approver sees beforehand what will really happen.
  expect([read, (await rowsOf(layla, 'WGT_ACTSUM_FP_READYREL'))[0].TXN_DATE]).toEqual([nextBusinessDay(), nextBusinessDay()]);
});

test('a file can be rejected with a reason when it is checked, and its maker corrects it with what the account holds now', async () => {
  const amira = await logIn();
  const reference = await confirmed('three-wrong.txt');
  await send(reference);
  const karim = amira.another();
  await karim.login('KARIM');
  expect(await decide(karim, 'REJECT_TXN', reference)).toBe('RO');
  expect((await amira.ask('GET_TXN', { INPUT_REFERENCE_NO: reference })).DETAIL.OD_REJECT_REASON).toContain('February');
  // The bank gives back what the template is called, with its key beside it.
  const before = { DEBIT_AVAIL_BAL: '9.00 EUR', TEMP_NAME: 'Accounts, names and amounts' };
  // The old balance of 9.00 EUR and the template's name are put in place of what the form needs.
  // It must ask for the balance again, and find the template by its key, or the second SUBMIT
  // would not get through.
  answers('GET_TXN', (reply) => ({ ...reply, DETAIL: { ...(reply.DETAIL as object), ...before } }));
  const [data] = await rowsOf(amira, 'WGT_ACTSUM_REJTRAN');
  const refresh = vi.fn();
  // The row brings its list along as that, so the form can call its refresh once the corrected
  // file is sent.
  await VMHR.executeHandler('EDIT_REJTRAN_VIEW', { menuId: 'EDIT_REJTRAN_VIEW', record: { data, that: { refresh } } });
  await shows('PAYMNT_UPLOAD_CONTAINER');
  await holds({ DEBIT_AVAIL_BAL: '215,600.00 EUR' });
  screen.press('SUBMIT');
  await shows('PAYMNT_UPLOAD_CONF_CONTAINER');
  await send(reference);
  await vi.waitFor(() => expect(refresh, 'the list no longer calls it rejected').toHaveBeenCalled());
});

/**
 * The reference is under OD_D_REF_NO and the codes have their list names too. There is no
 * TXN_REF_NUM, so the review has to translate them.
 */
const listedFile = {
  OD_D_REF_NO: 'F1',
  OD_PRODUCT_CODE: 'PAYMNT',
  OD_SUBPROD_CODE: 'BULKPAY',
  INPUT_FUNCTION_CODE: 'BULKUP',
  INPUT_VER_NO: '2',
  OD_FILE_AMOUNT: '300.00',
  OD_TXN_CY: 'EUR',
};
test.each([
  ['Y', 'The bank has received'],
  ['N', 'could not be approved'],
])('a bank may answer an approval with no more than whether it has succeeded: %s', async (AUTH_SUCCESS, message) => {
  await logIn('KARIM');
  // The bank's own reply is ignored. RECORDS is a single object and not a list, and it has neither
  // a status nor an error code, so AUTH_SUCCESS alone decides between the outcome page and the
  // message.
  answers('AUTH_TXN', () => ({ success: 'true', RECORDS: { SUCCESS: 'YES', AUTH_SUCCESS } }));
  await (await import('./review')).openFile('FILE_AUTH', listedFile);
  await shows('CONTAINER_FILE_AUTH');
  screen.type({ PARAM2: '123456' });
  screen.press('AUTHORIZE');
  if (AUTH_SUCCESS === 'N') await says(message);
  else await holds({ MESSAGE: expect.stringContaining(message) });
});

test('where lists have names of their own for a file, the bank still learns which one was rejected, and that it was being checked', async () => {
  await logIn('KARIM');
  const asked: Record<string, string>[] = [];
  // The present fetch is kept before it is replaced, since the stub passes each request on to it.
  // Looked up later, it would find the stub itself and never end.
  const answer = globalThis.fetch;
  vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
    const params = Object.fromEntries(new URLSearchParams(String(init.body)));
    if (params.INPUT_ACTION === 'REJECT_TXN') asked.push(params);
    return answer(url, init);
  });
  // Payments in several currencies have no sum.
  await (await import('./review')).openFile('FILE_VERIFY', { ...listedFile, OD_FILE_AMOUNT: undefined });
  await shows('CONTAINER_FILE_VER');
  screen.press('REJECT');
  await shows('CONTAINER_REJREASON_UPLOAD');
  screen.type({ REJ_REASON: 'Wrong month' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(asked).toMatchObject([{ INPUT_REFERENCE_NO: 'F1', INPUT_PRODUCT: 'PAYMNT', MODE: 'FILE_VERIFY' }]));
  // F1 must arrive as TXN_REF_NUM, and the row's INPUT_FUNCTION_CODE as ACTION. SELECTED_RECORDS
  // is JSON inside a form parameter, with the list under the same name once more.
  expect(JSON.parse(asked[0].SELECTED_RECORDS).SELECTED_RECORDS).toMatchObject([
    { TXN_REF_NUM: 'F1', ACTION: 'BULKUP', INPUT_VER_NO: '2' },
  ]);
});

/**
 * Tests further up use this constant too. That works because their bodies run only after the whole
 * module has been evaluated.
 */
const rowsOf = async (phone: Phone, WIDGET_ID: string) =>
  (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y', limit: '50' })).response.value.ALL_RECORDS;

test('the payments of an imported file are drafts, and the bank answers for each when they are sent', async () => {
  const amira = await logIn();
  await confirmed('three-wrong.txt', 'T100', 'FILE_IMPORT');
  screen.press('CONFIRM');
  await says('are drafts now');
  const drafts = await rowsOf(amira, 'WGT_IMP_FILE_CARDPAY');
  // Of the ten lines in the file, the three wrong ones make no draft. The first draft holds
  // 1250.00, a seventh of the file's 8750.00.
  expect(drafts).toHaveLength(7);
  const { showImported, submitImported } = await import('./imported');
  await showImported(drafts[0]);
  await holds({ BENE_AC_NAME: drafts[0].TXN_TO, INPUT_DEBIT_AMOUNT: '1250.00' });
  await vi.waitFor(() => expect(screen.field('BENE_AC_NAME')?.hidden).toBe(false));
  screen.container!.close();
  await submitImported({}, []);
  await says('Choose at least one');
  // A signature is asked for as soon as one of them needs it.
  await submitImported({}, [{ ...drafts[0], STATUS: 'DR' }, drafts[1]]);
  await shows('FILEIMP_PRECONF_ID');
  // Somebody deletes the first payment meanwhile.
  await amira.ask('DEL_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [drafts[0]] }) });
  // The first SUBMIT has no signature and must be stopped with a message at the field, before
  // anything is sent.
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('PARAM2')?.message).toBeTruthy());
  screen.type({ PARAM2: '123456' });
  screen.press('SUBMIT');
  await shows('ACTIVITY_OUTCOMES');
  // Seven drafts less the deleted one and the one that was sent leave five. The failure of the
  // deleted payment must not hold back the other.
  expect(await rowsOf(amira, 'WGT_IMP_FILE_CARDPAY')).toHaveLength(5);
});

// An import is confirmed without a signature, so CONFIRM alone is pressed. After the lost answer
// the user declines to look at the list and confirms again. The bank must recognise the reference
// and say where the payments are, instead of importing them twice.
test('a file that is imported again after a lost answer shows the status of its payments', async () => {
  await logIn();
  const reference = await confirmed('three-wrong.txt', 'T100', 'FILE_IMPORT');
  connection.lostAnswers = 1;
  screen.press('CONFIRM');
  await says('Look now whether it is listed?');
  screen.answer('noHandler');
  screen.press('CONFIRM');
  await shows('CONTAINER_VYR_CONFIRM');
  expect(screen.form.getModelData()).toMatchObject({ OD_REF_NO: reference, MESSAGE: expect.stringContaining('under “Files”, “Imported”') });
});
