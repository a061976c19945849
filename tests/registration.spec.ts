/*
 * Follows a phone from its registration to the login, with a saved login as well as a typed one,
 * and on to the requests of a watch. The helper for activation fills in the form and confirms the
 * password; each test then answers the questions that follow in its own way. What one step saves
 * in the browser or at the bank is used by the next, so the steps of a test cannot change places.
 * Phones that refuse or stay silent are set up in localStorage before the page loads, and altered
 * replies of the bank through atBank.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { calls } from '../platform/stand-in/moods';
import { demoSecrets } from '../sandbox/portal/data/companies';
import { logIn } from './portal-login';

// A new customer's way into the portal, at a bank that encrypts everything.
test.use({ payloadEncryption: true });

const english = { company: 'Corporate ID', login: 'Login ID', password: 'Password', register: 'Register Device', next: 'Continue' };

/**
 * Needs the registration form to be open, and takes the labels from the caller so that it works in
 * any language. It stops after the password has been confirmed: whether a question follows depends
 * on the phone, so the caller has to deal with it.
 */
async function activate(page: Page, names: Record<'company' | 'login' | 'password' | 'register' | 'next', string>): Promise<void> {
  await page.getByLabel(names.company, { exact: true }).fill('cedar');
  await page.getByLabel(names.login, { exact: true }).fill('amira '); // as phones complete a word
  await page.getByLabel(names.password, { exact: true }).fill(demoSecrets.password);
  await page.getByRole('button', { name: names.register }).click();
  // The password is asked for a second time here. The field is found by its id, so it needs no
  // label among the names.
  await page.locator('#authVal').fill(demoSecrets.password);
  await page.getByRole('button', { name: names.next }).click();
}

test('a new phone is registered, its saved login opens the portal, and the watch gets its answers', async ({ page, context }) => {
  await page.goto('/');
  await expect(page.getByText('Step 1 of 3')).toBeVisible();
  await page.getByRole('button', { name: 'Next >' }).click();

  // Sent empty on purpose: the form must complain and stay open, so that it can be filled in next.
  await page.getByRole('button', { name: 'Register Device' }).click();
  await expect(page.getByRole('alert')).toHaveText('Please enter all the details');
  await activate(page, english);
  await page.getByRole('button', { name: 'Yes' }).click();
  await page.getByRole('button', { name: 'Accept' }).click();
  await page.getByRole('button', { name: 'Log in' }).click();
  await expect(page).toHaveURL(/login\.html/);

  // From now on the entry page leads straight to the login, and the password is stored only encrypted.
  await page.goto('/');
  // Neither the login ID nor the password is typed this time. The phone's prompt releases the
  // saved login, but the security question still has to be answered.
  await page.getByRole('button', { name: 'Fingerprint' }).click();
  await page.getByRole('button', { name: 'Accept' }).click();
  await page.getByLabel('Select Security question').selectOption({ index: 1 });
  await page.getByLabel('Enter Answer').fill(demoSecrets.answer);
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL(/VQHome\.html/);
  // Looks through both stores at once, and after the login, when a readable copy left behind by it
  // would show up as well.
  expect(await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))).not.toContain(demoSecrets.password);

  await expect(page.getByText('Operating account')).toBeVisible();
  // A page of the same context shares its storage and cookies with the portal, which stays open
  // beside it.
  const panel = await context.newPage();
  await panel.goto('/device.html');
  const queues = panel.getByRole('region', { name: 'Watch queues' });
  await expect(queues).toContainText('pinUpdated');
  await panel.getByLabel('Request').selectOption('get_account_summary');
  await panel.getByRole('button', { name: 'Send' }).click();
  await queues.getByText('accountsummary').click();
  await expect(queues).toContainText('Operating account');
});

test('a phone that refuses all that it is asked, or never answers, is registered all the same, and its user can log in', async ({
  page,
}) => {
  // These calls never answer, so whatever waits for one of them without a limit would hang. The
  // other calls answer with a refusal.
  const silent = ['Push.register', 'Push.getLaunchMessage', 'Watch.send', 'SecureStorage.set', 'Files.append'];
  // Makes a pair for each call, such as Push.register with "is silent". The pairs then become one
  // object, which is stored as JSON under the key "phone".
  const moods = calls.map((call) => [call, silent.includes(call) ? 'is silent' : 'refuses']);
  // The script runs in the page and cannot see the variables of the test, so the text is handed
  // over as an argument. It has to be set before the first page opens, to be there when that
  // page's own scripts start.
  await page.addInitScript((phone) => localStorage.setItem('phone', phone), JSON.stringify(Object.fromEntries(moods)));
  await page.goto('/');
  await page.getByRole('button', { name: 'Next >' }).click();
  await activate(page, english);
  // No question with Yes or No comes first on this phone, unlike in the other tests.
  await page.getByRole('button', { name: 'Log in' }).click();
  await expect(page).toHaveURL(/login\.html/);
  await logIn(page);
});

test('whoever closes the camera gets on, though the phone doesn’t tell', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('phone', '{"FaceDetection.detect":"is silent"}'));
  await page.goto('/register.html');
  await activate(page, english);
  await page.getByRole('button', { name: 'Yes' }).click();
  // The camera never reports that it was closed, so the way on cannot depend on its answer: this
  // button has to lead there.
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL(/login\.html/);

  // The login has to be walked through by hand here, because after the answer come two more steps,
  // Proceed and another Continue, which logIn doesn't know.
  await page.evaluate(() => localStorage.setItem('isfani', 'N'));
  await page.getByLabel('Login ID').fill('amira');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Enter Password').fill(demoSecrets.password);
  await page.getByLabel('Select Security question').selectOption({ index: 1 });
  await page.getByLabel('Enter Answer').fill(demoSecrets.answer);
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Proceed' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL(/VQHome\.html/);
});

test('the registration speaks Arabic from right to left', async ({ page }) => {
  await page.goto('/register.html');
  // Filled in before the language changes, to show that the change keeps what was typed. The field
  // is then found by its id, as its label is no longer English.
  await page.getByLabel('Corporate ID', { exact: true }).fill('cedar');
  await page.getByLabel('Language').selectOption('العربية');
  await expect(page.locator('html')).toHaveAttribute('dir', 'rtl');
  await expect(page.locator('#customerID')).toHaveValue('cedar');

  await activate(page, { company: 'معرّف الشركة', login: 'معرّف الدخول', password: 'كلمة المرور', register: 'تسجيل الجهاز', next: 'متابعة' });
  // The exact name is needed, as these two letters also occur within longer words.
  await page.getByRole('button', { name: 'لا', exact: true }).click();
  await page.getByRole('button', { name: 'تسجيل الدخول' }).click();
  await expect(page).toHaveURL(/login\.html/);
  // A button that doesn't exist counts as hidden, too. The check means something only because the
  // line before has made sure that the login page is open.
  await expect(page.getByRole('button', { name: 'بصمة الوجه' })).toBeHidden();
});

test('a saved login goes on with a changed password, and asks for it once when the bank refuses it', async ({ page, atBank }) => {
  // With the certificate check on, as at real banks.
  const settings = await (await page.request.get('/Hybrid.xml')).text();
  const body = settings.replace('<ssl-validation-required>false', '<ssl-validation-required>true');
  // Set before the first page is opened. Apart from the one setting, the phone gets the same file
  // as usual.
  await page.route('**/Hybrid.xml', (route) => route.fulfill({ contentType: 'application/xml', body }));
  await page.goto('/register.html');
  await activate(page, english);
  // The fingerprint login below works after this No as well, so it doesn't depend on the question.
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await page.getByRole('button', { name: 'Log in' }).click();
  // Ends with the phone's consent. What comes next is left to the caller: the security question,
  // or an alert if the bank refuses.
  const useFinger = async () => {
    await page.getByRole('button', { name: 'Fingerprint' }).click();
    await page.getByRole('button', { name: 'Accept' }).click();
  };
  const answer = async () => {
    await page.getByLabel('Select Security question').selectOption({ index: 1 });
    await page.getByLabel('Enter Answer').fill(demoSecrets.answer);
    await page.getByRole('button', { name: 'Continue' }).click();
  };
  await useFinger();
  await answer();
  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.getByRole('button', { name: 'Change password' }).tap();
  await page.getByLabel('Old password').fill(demoSecrets.password);
  await page.getByLabel('New password', { exact: true }).fill('Harbour2027');
  await page.getByLabel('New password again').fill('Harbour2027');
  await page.getByRole('button', { name: 'Change', exact: true }).tap();
  // The change ends the session, so the next step is a new login.
  await page.getByRole('button', { name: 'OK' }).click();

  await expect(page).toHaveURL(/login\.html/);
  await useFinger();
  const password = page.getByLabel('Enter Password');
  // Nobody has typed the new password on this page: it comes from the saved login, which the
  // change must have updated.
  await expect(password).toHaveValue('Harbour2027');
  // Gives up this attempt, so that the same saved login can be tried again at a bank that refuses
  // it.
  await page.getByRole('button', { name: 'Cancel' }).click();
  // Refuses the requests that carry a pass and lets the replies to all others through. It stays
  // set until the test ends.
  atBank.meddle = ({ pass }, reply) => (pass ? JSON.stringify({ success: 'false', ERR_CODE: 'INVALID_LOGIN' }) : reply);
  await useFinger();
  await expect(page.getByRole('alert')).toContainText('no longer valid');
  // After the refusal the password is typed by hand, and the security question follows as usual.
  await password.fill('Harbour2027');
  await answer();
  await expect(page).toHaveURL(/VQHome\.html/);
});

test('a phone that has forgotten the saved login says so', async ({ page }) => {
  // Opened without a registration, so nothing has been saved. The phone accepts the finger all the
  // same, and the page must still explain why it cannot log in.
  await page.goto('/login.html');
  await page.getByRole('button', { name: 'Fingerprint' }).click();
  await page.getByRole('button', { name: 'Accept' }).click();
  await expect(page.getByRole('alert')).toHaveText('No login is saved on this device.');
});

test('a request that the watch repeats after a lost answer is carried out once', async ({ page, context, atBank }) => {
  await logIn(page, 'karim');
  const panel = await context.newPage();
  await panel.goto('/device.html');
  const queues = panel.getByRole('region', { name: 'Watch queues' });
  const request = panel.getByLabel('Request');
  const send = () => panel.getByRole('button', { name: 'Send' }).click();
  await request.selectOption('getPendingTransactions');
  await send();
  await expect(queues).toContainText('pendingtransactions');
  await request.selectOption('submit_transaction');
  await panel.getByLabel('TXN_REF_NUM').fill('T000001');
  await panel.getByLabel('INPUT_VER_NO').fill('1');
  await panel.getByLabel('INPUT_ACTION').fill('AUTH_TXN');

  // The bank's reply is already made when it arrives here, so the request has been dealt with and
  // just its answer gets lost. Requests without a REFERENCE are answered as usual.
  atBank.meddle = ({ REFERENCE }, answer) => (REFERENCE ? '' : answer);
  await send();
  // The notice appears in the portal's page, not in the panel from which the watch sends.
  await expect(page.getByRole('dialog', { name: 'Watch' })).toContainText('carried out only once');
  // Answers pass again. The fields in the panel are unchanged, so the next press repeats the same
  // request and must now bring its result.
  atBank.meddle = (_, answer) => answer;
  await send();
  await queues.getByText('transactionStatusResponseListener').click();
  await expect(queues).toContainText('RECEIVED_ON');
});
