/*
 * Plays a user's phone against the portal and checks only what comes back: answers, error codes
 * and the script text of the metadata. Each test builds its own phone, and asks it for `another()`
 * where a second phone must meet the same users and sessions. Logging in comes before any request
 * that needs a session. One test moves the clock by hand, and the hook below puts the real one
 * back.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { portal } from '.';
import { demoSecrets } from './data/companies';
import { Phone } from './test-client';

// The hook also runs when a test fails halfway, so a faked clock can't reach the next test.
afterEach(() => void vi.useRealTimers());

test.each([false, true])('a user gets the home page in their language and sends a file (encrypted: %s)', async (payloadEncryption) => {
  const phone = new Phone(portal({ payloadEncryption }));
  // The keys have to be there before the login: with encryption on, a plain request gets
  // DECRYPTION_ERROR, as a later test shows.
  if (payloadEncryption) expect(await phone.exchangeKeys()).toBe(true);

  expect(await phone.login('layla')).toMatchObject({ success: 'true' });

  const metadata: string = await phone.post('MetadataServlet', {});
  // The metadata is script text with one setter call to a line. With the `m` flag, `^` and `$`
  // match at line ends, so the group holds just the JSON between the brackets. If the call is
  // missing, `exec` gives null and the test fails here.
  const bundles = /^pelmor\.resourcebundle\.setBundles\((.*)\);$/m.exec(metadata)![1];
  expect(JSON.parse(bundles).PELMOR.TFD_CLOSE).toBe('إغلاق');
  expect(await phone.upload('invoice.pdf', 'text')).toMatchObject({ response: { success: 'true' } });
});

test('a menu’s heading stays when the user begins with the first workspace below it', async () => {
  const phone = new Phone();
  await phone.login('AMIRA');
  // The preference has to be saved before the metadata is fetched, since the order of the
  // workspaces is read from that answer.
  await phone.ask('UPDATE_USER_PREF', {
    PAGE_CODE_TYPE: 'USER_PREF_CODE',
    PREFERENCE: JSON.stringify({ PREFERENCES: { WORKSPACE: 'PAYMENTS' } }),
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'PREFERENCE',
  });
  const metadata: string = await phone.post('MetadataServlet', {});
  const valueOf = (setter: string) => JSON.parse(new RegExp(`^${setter}\\((.*)\\);$`, 'm').exec(metadata)![1]);
  const bundles = valueOf('pelmor.resourcebundle.setBundles');
  const shown: { WORKSPACE_ID: string; BUNDLE_KEY: string; MENU_HEADING?: string }[] = valueOf('telvori.workspace.metadata.setWorkspaces');
  expect(shown[0].WORKSPACE_ID).toBe('PAYMENTS');
  // Each heading is a key into its own workspace's texts. A key without a text gives undefined
  // instead of throwing, and the last check catches it.
  const headings = shown
    .filter(({ MENU_HEADING }) => MENU_HEADING)
    .map(({ BUNDLE_KEY, MENU_HEADING }) => bundles[BUNDLE_KEY]?.[MENU_HEADING!]);
  expect(headings).toContain('Paying');
  expect(headings).not.toContain(undefined);
});

test('with encryption on, the bank refuses requests that aren’t encrypted', async () => {
  const phone = new Phone(portal({ payloadEncryption: true }));
  const reply = await phone.post('PortalLoginServlet', { transactionCode: 'newlogn', userNo: 'AMIRA' });
  expect(reply).toMatchObject({ statuscode: 'DECRYPTION_ERROR' });
});

test('three wrong passwords in a row lock the user, even for the right one', async () => {
  const phone = new Phone();
  // The awaits inside the array run one after another, so the attempts are counted down in a fixed
  // order: 2, 1, locked.
  const tries = [await phone.login('AMIRA', 'wrong'), await phone.login('AMIRA', 'wrong'), await phone.login('AMIRA', 'wrong')];
  expect(tries.map(({ ERR_CODE, ATTEMPTS_LEFT }) => [ERR_CODE, ATTEMPTS_LEFT])).toEqual([
    ['INVALID_LOGIN', 2],
    ['INVALID_LOGIN', 1],
    ['USER_LOCKED', undefined],
  ]);
  // The lock belongs to the user and not to the phone: another phone is refused with the right
  // password, while this one can still log in KARIM.
  expect(await phone.another().login('AMIRA')).toMatchObject({ ERR_CODE: 'USER_LOCKED' });
  expect(await phone.login('KARIM')).toMatchObject({ success: 'true' });
});

test('a session ends when it lies idle, at logout, and when its user logs in elsewhere', async () => {
  // Only `Date` is faked. Real timers keep running, so awaited requests can still finish.
  vi.useFakeTimers({ toFake: ['Date'] });
  const phone = new Phone();
  const isLoggedIn = async () => (await phone.ask('LOAD_NOTE')).ERR_CODE !== 'SESSION_ENDED' && phone.status === 200;

  await phone.login('AMIRA');
  // The request after 14 minutes is still answered. The next comes 16 minutes after that one, and
  // finds the session ended.
  vi.setSystemTime(Date.now() + 14 * 60_000);
  expect(await isLoggedIn()).toBe(true);
  vi.setSystemTime(Date.now() + 16 * 60_000);
  expect(await isLoggedIn()).toBe(false);

  await phone.login('AMIRA');
  await phone.another().login('AMIRA');
  expect(await isLoggedIn()).toBe(false);

  await phone.login('AMIRA');
  await phone.post('PortalLoginServlet', { transactionCode: 'logout' });
  expect(await isLoggedIn()).toBe(false);
});

test("a phone is registered in two steps, and its language becomes the user's", async () => {
  const phone = new Phone();
  const device = { transactionCode: 'logn', DEVICE_ID: 'D1', customerID: 'cedar', userNo: 'amira' };
  const secret = await phone.seal(demoSecrets.password);
  const send = (more: Record<string, string>) => phone.post('PortalLoginServlet', { ...device, ...more });
  // The second step is refused as long as the first hasn't been done; the same secret is accepted
  // once `rsaPin` has been sent.
  expect(await send({ authVal: secret })).toMatchObject({ ERR_CODE: 'STEP_EXPIRED' });
  expect(await send({ rsaPin: secret, userLangValue: 'ar_SA' })).toEqual({ success: 'true' });
  expect(await send({ authVal: secret })).toEqual({ success: 'true' });

  await phone.login('AMIRA');
  // This login names no language, so an Arabic error shows that `ar_SA` from the first step was
  // kept for the user.
  expect(await phone.ask('NO_SUCH_ACTION')).toMatchObject({ ERR_MESS: ['لا يقدم البنك هذه الخدمة.'] });
});
