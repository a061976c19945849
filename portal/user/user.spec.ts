/*
 * Drives the portal's screens for users, contact details and preferences against the sandbox bank.
 * The tests log in, open a form where they need one, and wait with `shows`, `holds` or `says`
 * before the next step, because the screens follow the bank's answers. What the bank has really
 * kept is then read with separate requests, mostly through `rowsOf`. `screen` and `connection` are
 * shared by the whole file, so a step acts on whatever form was opened last.
 */
import { expect, test, vi } from 'vitest';
import { VMHR } from '../../framework/core/registries';
import { screen } from '../../framework/forms/test-binding';
import { demoSecrets } from '../../sandbox/portal/data/companies';
import { openForm } from '../shell/open';
import { answers, connection, describes, holds, logIn, says, shows } from '../test-bank';
import '.';
import type { Phone } from '../../sandbox/portal/test-client';

/**
 * Asks the bank directly instead of reading the list on the screen, so the rows are those that the
 * given phone's own login may see.
 */
const rowsOf = async (phone: Phone, WIDGET_ID: string) => (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID })).response.value.ALL_RECORDS;

test('a user is blocked once a second administrator has approved', async () => {
  const phone = await logIn('LAYLA');
  const data = (await rowsOf(phone, 'WGT_CORP_ADMIN')).find(({ USER_NO }: { USER_NO: string }) => USER_NO === 'AMIRA');
  // Starts the handler with the bank's own row as its record, without a click in a menu.
  VMHR.executeHandler('CNTX_INIT_DISABLE', { record: { data } });
  await shows('CON_DISABLE_CORP');
  screen.type({ REASON: 'On leave' });
  screen.press('SUBMIT');
  await shows('CONTAINER_VYR_CONFIRM');
  screen.container!.close();

  // The user who made the request can't decide on it.
  const [waiting] = await rowsOf(phone, 'WGT_CORP_ADMIN_PENDNG');
  VMHR.getCondition('CORP_ADMIN_PENDNG_VIEW')!({ data: waiting });
  await shows('CON_CORP_AUTH');
  expect(screen.container!.config.items.map(({ itemId }) => itemId)).toEqual(['CLOSE']);
  // A request alone shuts nobody out: until it is approved, Amira can still log in.
  expect(await phone.another().login('AMIRA')).toMatchObject({ success: 'true' });

  // Both of Amira's sessions must begin before the approval. One then tries to log in again, the
  // other shows that a session already open ends as well.
  const amira = phone.another();
  await amira.login('AMIRA');
  const watch = phone.another();
  await watch.post('PortalLoginServlet', { transactionCode: 'logn', customerID: 'CEDAR', userNo: 'AMIRA', rsapin: demoSecrets.password });
  const karim = phone.another();
  await karim.login('KARIM');
  expect(await rowsOf(karim, 'WGT_ALERT')).toContainEqual(
    expect.objectContaining({ MSG_TITLE: 'Shut out (Amira Haddad) waits for approval', READ_FLAG: 'false' }),
  );
  const codes = {
    PAGE_CODE_TYPE: 'PMNT_TRNFR',
    PRODUCT_NAME: 'ADMIN',
    INPUT_PRODUCT: 'ADMIN',
    INPUT_SUB_PRODUCT: 'ADMIN',
    INPUT_FUNCTION_CODE: 'INTADMN',
  };
  // Karim approves with the data of the form that is still open on Layla's side, so that screen
  // must not be closed or replaced before this line.
  const JSON_DATA = JSON.stringify({ ...screen.form.getModelData(), ...screen.form.additionalConfig });
  await karim.ask('CORP_TXN', { ...codes, JSON_DATA, JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' });
  expect((await rowsOf(karim, 'AUDIT_LIST_VIEW'))[0].TXN_REF_NUM).toMatch(/^U/);
  // The login also tells this in this browser, because a colleague may use it next.
  expect(await amira.login('AMIRA')).toMatchObject({ ERR_CODE: 'USER_SHUT_OUT' });
  // This session was valid when it began; the approval has ended it, so even reading a list fails.
  expect(await watch.watch({ LOGINID: 'AMIRA', GCIF: 'CEDAR', VIEW_ID: 'ACCT_LIST_VIEW' })).toMatchObject({ ERR_CODE: 'SESSION_ENDED' });
});

test('a request without an answer isn’t taken for one about another user', async () => {
  const phone = await logIn();
  const users = await rowsOf(phone, 'WGT_CORP_ADMIN');
  for (const user of ['KARIM', 'LAYLA']) {
    const data = users.find(({ USER_NO }: { USER_NO: string }) => USER_NO === user);
    // Karim's request reaches the bank but its answer gets lost, while Layla's is answered as
    // usual. The second request must not be mistaken for a repetition of the first.
    connection.lostAnswers = user === 'KARIM' ? 1 : 0;
    VMHR.executeHandler('CNTX_INIT_DISABLE', { record: { data } });
    // Both rounds open the same form, so only the user number tells that it is filled for this
    // round's user.
    await vi.waitFor(() => expect(screen.form.getModelData().USR_NUM).toBe(user));
    screen.type({ REASON: 'On leave' });
    screen.press('SUBMIT');
    if (user === 'LAYLA') await shows('CONTAINER_VYR_CONFIRM');
    else await says('counts only once');
    screen.container!.close();
  }
  // Both requests wait, each of them once: the lost answer neither dropped the first nor doubled
  // it.
  expect((await rowsOf(phone, 'WGT_CORP_ADMIN_PENDNG')).map(({ OD_USER_NO }: { OD_USER_NO: string }) => OD_USER_NO)).toEqual([
    'KARIM',
    'LAYLA',
  ]);
});

/**
 * Leaves the form open with Bremen typed but not sent, while the bank still has Hamburg. `contact`
 * is the row from before the change; tests spread it into requests that play the other window.
 */
async function moveToBremen() {
  const phone = await logIn();
  await openForm({ container: 'CONTAINER_EDIT_CONTACTS' });
  await shows('CONTAINER_EDIT_CONTACTS');
  await holds({ CITY: 'Hamburg' });
  const [contact] = await rowsOf(phone, 'WGT_MY_CONTACT');
  screen.type({ CITY: 'Bremen' });
  return { phone, contact };
}

test('new contact details count once they are signed, and don’t undo changes from another window', async () => {
  const { phone, contact } = await moveToBremen();
  // Before each submission the other window saves Kiel and another mobile number. The second round
  // shows that the form takes in a newer number even after it has been submitted once.
  for (const MOBILE of ['+44 7700 900222', '+44 7700 900111']) {
    await phone.ask('ACTION_SAVE', { ...contact, CITY: 'Kiel', MOBILE, PAGE_CODE_TYPE: 'CONT_D1' });
    // In the first round the form is still open for editing; in the second the confirmation covers
    // it and has to be left first.
    if (screen.container!.itemId.endsWith('CONFIRM_CONTACTS')) screen.press('BACK');
    await shows('CONTAINER_EDIT_CONTACTS');
    screen.press('SUBMIT');
    await shows('CONTAINER_CONFIRM_CONTACTS');
  }
  screen.press('CONFIRM');
  await vi.waitFor(() => expect(screen.field('PARAM2')?.message).toBe('Enter the one-time password.'));
  // The bank may call a wrong password an error.
  answers('SAVE_CONTACT', (reply) => (reply.RESULT === 'invalid token' ? { ...reply, success: 'false' } : reply));
  screen.type({ PARAM2: '999999' });
  screen.press('CONFIRM');
  await says('not right');
  screen.answer('okHandler');
  // The wrong password has signed nothing, so the other window's Kiel still stands.
  expect(await rowsOf(phone, 'WGT_MY_CONTACT')).toMatchObject([{ CITY: 'Kiel' }]);
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM');
  await says('updated successfully');
  // Each side keeps what it changed: the city comes from this screen, the number ending in 111
  // from the other window's last save.
  expect(await rowsOf(phone, 'WGT_MY_CONTACT')).toMatchObject([{ CITY: 'Bremen', MOBILE: '+44 7700 900111' }]);
});

test('only the contact details on the screen are confirmed, not those that another window has sent since', async () => {
  const { phone, contact } = await moveToBremen();
  screen.press('SUBMIT');
  await shows('CONTAINER_CONFIRM_CONTACTS');
  // Sent after the screen's own submission, so the change waiting at the bank is now Kiel while
  // the screen still shows Bremen.
  await phone.ask('SAVE_CONTACT', { ...contact, CITY: 'Kiel', MODE: 'SUBMIT', PAGE_CODE_TYPE: 'CONT_D1' });
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM');
  await says('Nothing was changed here');
  // Neither city was taken over, although the password was right.
  expect(await rowsOf(phone, 'WGT_MY_CONTACT')).toMatchObject([{ CITY: 'Hamburg' }]);
});

test('contact details can be changed back after a change without an answer and another one', async () => {
  const phone = await logIn();
  // The third change has the same content as the first, whose answer was lost. Were it taken for a
  // repetition of that one, the city would stay Kiel.
  for (const [time, CITY] of ['Bremen', 'Kiel', 'Bremen'].entries()) {
    // The third round waits for the same words as the second, so messages from earlier rounds must
    // be gone.
    screen.dialogs.length = 0;
    await openForm({ container: 'CONTAINER_EDIT_CONTACTS' });
    await shows('CONTAINER_EDIT_CONTACTS');
    await holds({ EMAILID: expect.stringContaining('@') });
    screen.type({ CITY });
    screen.press('SUBMIT');
    await shows('CONTAINER_CONFIRM_CONTACTS');
    screen.type({ PARAM2: '123456' });
    // Set only now, so that the answer that gets lost is the one to the confirmation and not one
    // needed to open the form.
    connection.lostAnswers = time ? 0 : 1;
    screen.press('CONFIRM');
    await says(time ? 'updated successfully' : 'counts only once');
    screen.container?.close();
  }
  expect(await rowsOf(phone, 'WGT_MY_CONTACT')).toMatchObject([{ CITY: 'Bremen' }]);
});

test('contact details travel under the names of the bank’s form, and none is emptied that the form doesn’t ask for', async () => {
  await logIn();
  // The quotes in the search keep the replacement to whole names, so longer names that merely
  // contain these words stay as they are.
  await describes('VIEW_CONTACT_DETAILS', (form) => form.replaceAll('"MOBILE"', '"MOBILE_NUMBER"').replaceAll('"FAX"', '"TELEX"'));
  answers('INIT_ACTION', () => ({ ALL_RECORDS: { CITY: 'Hamburg', MOBILE_NUMBER: '+49 40 1234567' } }));
  answers('SAVE_CONTACT', () => ({ success: 'true', AUTH_TYPE: 'S' }));
  const requests = vi.spyOn(globalThis, 'fetch');
  await openForm({ container: 'CONTAINER_EDIT_CONTACTS' });
  await shows('CONTAINER_EDIT_CONTACTS');
  await holds({ CITY: 'Hamburg' });
  // Asked again before it is sent, the bank may answer with nothing.
  answers('INIT_ACTION', () => ({ success: 'true' }));
  screen.type({ MOBILE_NUMBER: '+49 40 7654321' });
  screen.press('SUBMIT');
  await shows('CONTAINER_CONFIRM_CONTACTS');
  // Picks the submission out of all recorded requests by its `MODE`; a request without a body
  // simply doesn't match.
  const sent = requests.mock.calls
    .map(([, init]) => new URLSearchParams(String(init?.body)))
    .find((params) => params.has('MODE', 'SUBMIT'));
  // The city was not typed, and the bank's second answer lacks it, so it must come from what the
  // form already held.
  expect([sent?.get('CITY'), sent?.get('MOBILE_NUMBER')]).toEqual(['Hamburg', '+49 40 7654321']);
  // The names must be absent, not just empty: an empty value would ask the bank to clear the
  // field.
  expect([sent?.has('MOBILE'), sent?.has('FAX')]).toEqual([false, false]);
});

test('choosing a card of rates removes a currency that it doesn’t have', async () => {
  await logIn();
  await openForm({ form: 'windowGlobalPreferences', container: 'windowGlobalPreferences' });
  await shows('windowGlobalPreferences');
  await holds({ RATECARD: 'STANDARD', EQUICURR: 'EUR' });
  // GULF doesn't offer EUR, so the currency chosen before is emptied rather than kept or replaced
  // by another.
  screen.type({ RATECARD: 'GULF' });
  await holds({ EQUICURR: '' });
  // The company's own card of rates, which is approved.
  screen.type({ RATECARD: 'CARD_1', EQUICURR: 'KWD' });
  screen.type({ RATECARD: 'GULF', EQUICURR: 'SAR' });
  screen.press('SAVE');
  await says('Saved.');
});

test('settings stay as they are where the bank only describes them, or leaves them out', async () => {
  await logIn();
  // Two settings come with a description but no code, and the others are missing. The form must
  // still show codes such as `en_US`, not the word English.
  const USER_PREF = { LANGUAGE: { DESCRIPTION: 'English' }, PAGE_SIZE: { DESCRIPTION: '10' } };
  answers('GET_USER_PREF', (reply) => ({ ...reply, USER_PREF }));
  await openForm({ container: 'UPDATE_PREF_FORM_CONTAINER' });
  await shows('UPDATE_PREF_FORM_CONTAINER');
  await holds({ LANGUAGE: 'en_US', PAGE_SIZE: '10', AMOUNT: 'US', RATECARD: 'STANDARD', EQUICURR: 'EUR' });
});

test('totals can be read in every currency that the settings offer', async () => {
  const phone = await logIn();
  const { ALL_PREFERENCES } = await phone.ask('GET_USER_PREF', { PAGE_CODE_TYPE: 'USER_PREF_CODE' });
  const cards = Object.values<{ RATECARD_CURRENCIES: string[] }>(ALL_PREFERENCES.RATECARD);
  // Cards can share currencies; the set asks for each one once.
  for (const CURRENCY_CD of new Set(cards.flatMap(({ RATECARD_CURRENCIES }) => RATECARD_CURRENCIES))) {
    const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_PORTFOLIO_DASH', CURRENCY_CD });
    // Compares with the currency asked for, so a silent fallback to a default one would fail here.
    expect(response.value.ALL_RECORDS[0].ACC_BALANCE_LIST[0].BASE_CCY).toBe(CURRENCY_CD);
  }
});
