/*
 * Tests that follow an uploaded file of payments from the clerk who sends it to the colleagues who
 * check, sign or reject it. upload fills in the form up to its summary, and send signs it and
 * waits for the receipt, so send only makes sense after upload. Colleagues work in pages of their
 * own beside the clerk's, which stays open and can be looked at again afterwards. The last test
 * withholds the bank's answer to see that the payroll can still be found.
 */
import { devices, type Page } from '@playwright/test';
import { demoSecrets } from '../sandbox/portal/data/companies';
import { samples } from '../sandbox/portal/uploads/samples';
import { expect, test } from './fixtures';
import { colleague, desk, logIn, openWorkspace } from './portal-login';

test.use(desk);

/**
 * The content is made in memory at the moment of the call, so no file has to lie on disk. The name
 * must be a key of samples, or the access to make throws.
 */
const sample = (name: string) => ({ name, mimeType: 'text/plain', buffer: Buffer.from(samples[name].make()) });

/**
 * Ends after Continue, with nothing sent yet, so that a test can first read what the page says
 * about the file. The entry is both the menu item and the title of the dialog it opens.
 */
async function upload(page: Page, entry: string, name: string): Promise<void> {
  await page.getByRole('tab', { name: 'Files', exact: true }).click();
  await page.getByRole('menuitem', { name: 'Uploads' }).last().click();
  await page.getByRole('menuitem', { name: entry, exact: true }).click();
  const form = page.getByRole('dialog', { name: entry });
  await form.locator('input[type=file]').setInputFiles(sample(name));
  await form.getByLabel('Payments', { exact: true }).selectOption('In this country');
  await form.getByLabel('What it holds').selectOption('Accounts, names and amounts');
  // The account is chosen in a second dialog, which is looked up from the page because it has a
  // title of its own.
  await form.getByTitle('Select Pay from').click();
  const accounts = page.getByRole('dialog', { name: 'Pay from' });
  await accounts.getByText('Tax reserve').click();
  await accounts.getByRole('button', { name: 'Select', exact: true }).click();
  await form.getByRole('button', { name: 'Continue' }).click();
}
/**
 * Expects the page as upload leaves it. It returns only when the receipt is visible, so a
 * colleague who logs in next can already find the file.
 */
async function send(page: Page): Promise<void> {
  await page.getByLabel('One-time password').fill(demoSecrets.oneTimePassword);
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  // The receipt and the list behind it have the same words: only the receipt counts here.
  await expect(page.getByRole('dialog', { name: 'Receipt' }).getByText('To be checked')).toBeVisible();
}

test('a payroll of 5,000: its clerk reads what it pays, one checks it at a desk, another signs it on the phone', async ({
  page,
  browser,
}) => {
  await logIn(page);
  await upload(page, 'Upload salaries', 'salaries.txt');
  await expect(page.getByText('200,000.00 EUR')).toBeVisible();
  await expect(page.getByText('105.10 EUR')).toBeVisible();
  await send(page);

  const karim = await colleague(browser, 'karim');
  await karim.getByRole('tab', { name: 'Files', exact: true }).click();
  await karim.getByText('salaries.txt').click();
  // The name may stand in more than one place; without first, Playwright refuses a locator that
  // matches several elements.
  await expect(karim.getByText('Anna Becker').first()).toBeVisible();
  await karim.getByRole('button', { name: 'Checked' }).click();
  await expect(karim.getByText('Sent for approval.')).toBeVisible();

  // The phone's settings include touch, without which the taps below would throw.
  const layla = await colleague(browser, 'layla', devices['Pixel 7']);
  await openWorkspace(layla, 'الملفات');
  await layla.getByRole('tab', { name: 'للاعتماد' }).tap();
  await layla.locator('.vq-menu').first().tap();
  await layla.getByRole('dialog').getByText('فتح', { exact: true }).tap();
  await layla.locator('input[type=password]').fill(demoSecrets.oneTimePassword);
  await layla.getByRole('button', { name: 'اعتماد', exact: true }).tap();
  await expect(layla.getByText('اعتُمدت.')).toBeVisible();
});

test('a file with wrong lines says which, and goes back to its clerk with a reason', async ({ page, browser }) => {
  await logIn(page);
  await upload(page, 'Upload payments', 'three-wrong.txt');
  await expect(page.getByText('There is no such account number')).toBeVisible();
  await send(page);
  await page.getByRole('button', { name: 'Close' }).last().click();
  await page.getByRole('tab', { name: 'Alerts', exact: true }).click();
  // The alert counts the wrong lines against the whole file: three of the ten in three-wrong.txt.
  await expect(page.getByRole('link', { name: '3 of 10 lines of three-wrong.txt' })).toBeVisible();

  const karim = await colleague(browser, 'karim');
  await karim.getByRole('tab', { name: 'Files', exact: true }).click();
  await karim.getByText('three-wrong.txt').click();
  await karim.getByRole('button', { name: 'Reject' }).click();
  const reason = karim.getByRole('dialog', { name: 'Why do you reject it?' });
  await reason.getByLabel('Reason').fill('Three lines are wrong.');
  // Looked up within the dialog, because the file behind it has a Reject button too.
  await reason.getByRole('button', { name: 'Reject' }).click();
  await expect(karim.getByText('Rejected.')).toBeVisible();
  await expect(karim.getByRole('dialog', { name: 'File of payments' })).toBeHidden();

  // Back to the clerk, whose page has been open since before the rejection and must now show the
  // reason karim typed.
  await page.getByRole('tab', { name: 'Activity', exact: true }).click();
  await page.getByRole('tab', { name: 'Rejected', exact: true }).click();
  await expect(page.getByText('Three lines are wrong.').first()).toBeVisible();
  await page.getByText('three-wrong.txt', { exact: true }).first().click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Change' }).click();
  // The account picked during the upload has to be filled in again when the rejected file is
  // opened for a change.
  await expect(page.getByLabel('Pay from')).toHaveValue(/Tax reserve/);
});

test.describe('without an answer', () => {
  test.use({ expectedComplaint: /503/ });

  test('a payroll is found in the list where it waits, so that nobody is paid twice', async ({ page, atBank }) => {
    // Returning undefined leaves the request without an answer. Only the final submission is hit,
    // so login and upload go on as usual.
    atBank.meddle = ({ INPUT_ACTION }, answer) => (INPUT_ACTION === 'CONFIRM_SUBMIT' ? undefined : answer);
    await logIn(page);
    await upload(page, 'Upload salaries', 'salaries.txt');
    // send can't be used here: it waits for a receipt, and without an answer there is none.
    await page.getByLabel('One-time password').fill(demoSecrets.oneTimePassword);
    await page.getByRole('button', { name: 'Send', exact: true }).click();
    await page.getByRole('dialog', { name: 'No answer from the bank' }).getByRole('button', { name: 'Yes' }).click();
    // The file waits in the list although no answer came, so the clerk can see that it arrived and
    // need not send it a second time.
    await expect(page.getByRole('region', { name: 'Files to check' }).getByText('salaries.txt')).toBeVisible();
  });
});
