/*
 * Drives the end of an account application in a browser: signing the terms, registering a user for
 * online banking, and coming back to that step after a break or from the login page. The helpers
 * at the top fill one section each and leave "Continue" to the tests, so a test can change a value
 * or reload between two sections. The first test is one long chain in which each step needs the
 * state that the last one left, up to a login as the new user. Answers for the user ID are faked
 * only where a failure is wanted.
 */
import type { Page } from '@playwright/test';
import { format } from 'date-fns';
import { expect, test } from './fixtures';
import { enterCode, giveDocuments, openScreen, startApplication } from './onboarding-start';
import { logIn } from './portal-login';

const next = (page: Page, name = 'Continue') => page.getByRole('button', { name, exact: true }).click();
const field = (page: Page, name: string) => page.getByRole('textbox', { name });
/**
 * A list that takes several answers stays open after each choice, so Escape closes it at the end;
 * otherwise it would lie over the field that comes next.
 */
const choose = async (page: Page, field: string, ...options: string[]) => {
  await page.getByRole('combobox', { name: field }).click();
  for (const name of options) await page.getByRole('option', { name, exact: true }).click();
  await page.keyboard.press('Escape');
};

async function fillUser(page: Page): Promise<void> {
  await field(page, 'First name').fill('Amira');
  await field(page, 'Last name').fill('Haddad');
  await field(page, 'E-mail address').fill('amira@cedar.example');
  await field(page, 'User ID').fill('amira');
  await choose(page, 'What may the user do', 'Checker', 'Self Authorization');
  await field(page, 'Largest payment approved alone').fill('5000');
  await page.getByLabel('With the phone app').check();
  await choose(page, 'Which accounts', 'All accounts');
  await choose(page, 'Which payments', 'Local transfers', 'Bills');
}

/**
 * Two fields are called "Full name", and a plain lookup would fail on the double match. The first
 * belongs to the contact person, the last to the one who signs.
 */
async function fillOthers(page: Page): Promise<void> {
  await field(page, 'All payments in one day').fill('50000');
  await field(page, 'A single payment').fill('20000');
  await field(page, 'Full name').first().fill('Omar Haddad');
  await field(page, 'Phone number').fill('507654321');
  await field(page, 'Emirates ID number').fill('784-1990-1234567-1');
  await field(page, 'E-mail address').fill('omar@cedar.example');
  await field(page, 'Postal address').fill('PO Box 12, Dubai');
  await choose(page, 'Title', 'Mrs');
  await field(page, 'Full name').last().fill('Amira Haddad');
  await field(page, 'Signature').fill('Amira Haddad');
}

test.describe('with a user ID that is taken', () => {
  // Both failures are provoked below: 500 when the user ID is checked, 409 when it is registered.
  test.use({ expectedComplaint: /409|500/ });

  test('an applicant signs the terms, registers a user for online banking and gets the account number', async ({ page }) => {
    await startApplication(page);
    await page.goto('/onboarding/#/minimum-balance');
    await page.getByLabel('This much or more').check();
    await next(page);

    const accept = page.getByRole('checkbox', { name: 'I have read the terms' });
    const sign = page.getByRole('button', { name: 'Sign with a code' });
    await expect(accept).toBeDisabled();
    // The checkbox is disabled until the terms are scrolled to their end, which the key does in
    // one step.
    await page.getByRole('region', { name: 'Terms' }).press('End');
    await accept.check();
    await expect(sign).toBeDisabled();
    // A screenshot is a real PNG, so the upload needs no image file beside the test.
    const signature = { name: 'signature.png', mimeType: 'image/png', buffer: await page.screenshot() };
    await page.locator('input[type=file]').setInputFiles(signature);
    await next(page, 'Use this part');
    await next(page, 'Use this signature');
    await next(page, 'OK');
    // Runs twice: the first code ends in the dialog about missing documents, the second, after
    // they are given, in a signature that counts.
    const signWithCode = async () => {
      await sign.click();
      await next(page, 'Send me a code');
      await enterCode(page, 'Terms and conditions');
    };
    await signWithCode();
    await expect(page.getByRole('dialog')).toContainText('Some documents are missing');
    await next(page, 'Not now');
    await giveDocuments(page);
    await signWithCode();
    await next(page);

    await expect(page.getByLabel('Company name')).toHaveValue('Cedar Trading');
    await next(page);
    await fillUser(page);
    // With `times: 1` only the first check fails. The same ID is then sent again without a change,
    // and this time the answer comes from the server, which knows it as taken. A failed check must
    // not be shown as a taken ID.
    await page.route('**/user-id', (route) => route.fulfill({ status: 500 }), { times: 1 });
    await next(page);
    await next(page, 'OK');
    const taken = page.getByText('Somebody already has this user ID');
    await expect(taken, 'the bank has said nothing').toBeHidden();
    await next(page);
    await expect(taken).toBeVisible();
    await field(page, 'User ID').fill('amira.h');
    await next(page);
    await fillOthers(page);
    await page.getByRole('checkbox').check();
    // This has to wait until the ID has passed its check on the earlier screen, because both
    // requests match the same pattern and the single 409 would be used up there. The second
    // "Register" gets through.
    await page.route('**/user-id', (route) => route.fulfill({ status: 409 }), { times: 1 });
    await next(page, 'Register');
    await expect(taken, 'somebody else was faster').toBeVisible();
    await field(page, 'User ID').fill('amira.haddad');
    await next(page);
    await next(page, 'Register');

    // The account number is built around the reference of the application: 10, the reference,
    // 0001. A reference of 100001 would give 101000010001.
    const reference = await page.evaluate(() => sessionStorage.getItem('app_ref_num'));
    await expect(page.getByText(`10${reference}0001`)).toBeVisible();

    // Opening the screen again after registration shows what was stored: the company name is
    // locked, and the user's own ID no longer counts as taken, so the form goes on to the limits.
    await page.goto('/onboarding/#/online-banking');
    await expect(page.getByLabel('Company name')).toBeDisabled();
    await next(page);
    await expect(page.getByRole('combobox', { name: 'What may the user do' })).toHaveText('Checker · Self Authorization');
    await next(page);
    await expect(field(page, 'A single payment'), 'the user ID is their own').toHaveValue('20000');
    await page.goto('/onboarding/#/account-number');
    await next(page, 'Go to the start page');
    await expect(page).toHaveURL(/\/index\.html$/);
    await page.goBack();
    await expect(page, 'nobody else finds the account').toHaveURL(/resume/);

    await logIn(page, 'amira.haddad');
    await expect(page.getByText('Business account').first(), 'the portal has the new account').toBeVisible();
  });
});

test('after a break, a user for online banking is still registered with all that was entered before', async ({ page }) => {
  // The stored application carries an old date. The request at the end must have today's date in
  // its place.
  await openScreen(page, 'online-banking', { corpcustibbasic: { DATE_DT: '12-01-2026' } });
  await next(page);
  await fillUser(page);
  // Replaces the ID from `fillUser`, which the test above shows to be taken.
  await field(page, 'User ID').fill('amira.h');
  await next(page);
  await field(page, 'A single payment').waitFor();
  // The reload falls between the two sections. Only the second is filled in afterwards, so the ID
  // and the limit of 5000 in the request can come only from what was kept.
  await page.reload();
  await fillOthers(page);
  await page.getByRole('checkbox').check();
  // Starts to listen before the press, since a request sent in between would be missed. The filter
  // passes over requests that carry no signature.
  const sent = page.waitForRequest((request) => !!request.postData()?.includes('SIGNATURE'));
  await next(page, 'Register');
  expect((await sent).postDataJSON().corpcustibbasic).toMatchObject({
    requestType: '1',
    USERID: 'amira.h',
    LIMIT: '5000',
    SIGNATURE: 'Amira Haddad',
    DATE_DT: format(new Date(), 'dd-MM-yyyy'),
  });
});

test.describe('with a card that is not the signatory’s', () => {
  test.use({ expectedComplaint: /404/ });

  test('a company that has its account gets to online banking from the login page', async ({ page }) => {
    // The clock is replaced before the page loads, so that its timers can be skipped by
    // `fastForward` instead of waited for.
    await page.clock.install();
    await page.addInitScript(() => localStorage.setItem('navigateToBBD', '2'));
    await page.goto('/onboarding/');
    await expect(page.getByRole('heading')).toBeVisible();
    await page.clock.fastForward(3000);
    await field(page, 'Account number').fill('101000010001');
    // This number does not fit the account and brings the 404. The form stays open with the
    // account number in it, so only the card number is typed again.
    await field(page, 'Emirates ID number').fill('784-1990-7654321-2');
    await next(page);
    await expect(page.getByRole('alert')).toContainText('We know no account');
    await field(page, 'Emirates ID number').fill('784-1988-1234567-1');
    await next(page);
    await enterCode(page, 'Online banking');
    await expect(page.getByLabel('Company name')).toHaveValue('Oryx Design LLC');
  });
});
