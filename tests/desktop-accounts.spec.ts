/*
 * Covers what a user does with accounts on a desktop: grouping them, asking for a change to a
 * card, ordering statements, exporting transactions and choosing a currency. Where two people are
 * involved, each has a page of their own, and the order of their steps is what is tested: one
 * opens or waits first, the other acts, then the first sees the result. Downloads are read back
 * and checked by their content or their name. The service helper opens the windows that belong to
 * no single account.
 */
import parser from '@centrapay/swift-parser';
import { readFile } from 'node:fs/promises';
import { type Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { colleague, desk, logIn } from './portal-login';
import { widget } from './portal-steps';

test.use(desk);

const service = async (page: Page, name: string) => {
  await page.getByRole('menuitem', { name: 'Services' }).last().click();
  await page.getByRole('menuitem', { name }).click();
};

test('a group of accounts keeps its accounts, and nobody undoes a colleague’s change of it', async ({ page, browser }) => {
  await logIn(page);
  await service(page, 'Groups of accounts');
  await page.getByRole('button', { name: 'New group' }).click();
  const groupOf = (user: Page) => user.getByRole('dialog', { name: 'Group of accounts' });
  // Takes the page as a parameter, so both users go through the same steps. The last check waits
  // until the accounts are listed, and for the colleague it also proves that the first save has
  // reached the bank.
  const change = async (user: Page) => {
    await user.getByRole('button', { name: 'Reserves' }).click();
    await user.getByRole('menuitem', { name: 'Change' }).click();
    await expect(groupOf(user).getByRole('region', { name: 'In this group' })).toContainText('Tax reserve');
  };
  const group = groupOf(page);
  await group.getByLabel('Name').fill('Reserves');
  await group.getByRole('button', { name: /^Tax reserve/ }).click();
  await group.getByRole('button', { name: 'Save' }).click();
  // Opened before the colleague's change, so this window holds an old state of the group by the
  // time it is saved.
  await change(page);

  const other = await colleague(browser, 'karim');
  await service(other, 'Groups of accounts');
  await change(other);
  await groupOf(other)
    .getByRole('button', { name: /^Payroll/ })
    .click();
  await groupOf(other).getByRole('button', { name: 'Save' }).click();
  // A hidden window means that the colleague's save has gone through. Saving the first window
  // earlier could win the race and bring no conflict.
  await expect(groupOf(other)).toBeHidden();

  await group.getByLabel('Description').fill('For bad days');
  await group.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Someone else has changed this meanwhile.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).press('Space');
  // After the refusal the window shows the group as the colleague left it, with Payroll in it.
  await expect(group.getByRole('region', { name: 'In this group' })).toContainText('Payroll');
});

test('an approver gets an alert about a new request and reads its documents', async ({ page, browser }) => {
  // The approver logs in before the request exists, so its alert has to reach a page that is
  // already open.
  const approver = await colleague(browser, 'karim');
  await approver.getByRole('tab', { name: 'Alerts', exact: true }).click();
  await expect(approver.getByText('Tax reserve waits for approval')).toBeVisible();

  await logIn(page);
  await service(page, 'Request about a card');
  await page.getByLabel('What you need').selectOption('Another limit');
  await page.getByLabel('Card', { exact: true }).selectOption({ index: 1 });
  await page.getByLabel('New limit').fill('7000');
  // The file is made in memory. Its name matters: the approver finds the document by it, and the
  // download must carry it.
  await page
    .locator('input[type=file]')
    .setInputFiles({ name: 'letter.zip', mimeType: 'application/zip', buffer: Buffer.from('PK letter') });
  await page.getByLabel('What the file holds').fill('Letter');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('One-time password').fill('123456');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('Sent for approval.')).toBeVisible();

  // Any request of the approver also asks for new alerts.
  await approver.getByRole('menuitem', { name: 'Rates and dates' }).click();
  await approver.getByRole('menuitem', { name: 'Holidays' }).click();
  await expect(approver.getByText(/^Card request .+ waits for approval$/)).toBeVisible();
  await approver.getByRole('dialog', { name: 'Holidays' }).getByRole('button', { name: 'Close' }).first().click();
  await approver.getByRole('tab', { name: 'Activity', exact: true }).click();
  await approver.getByRole('tab', { name: 'To approve', exact: true }).click();
  await approver.getByRole('button', { name: /would you like to do\?.*1234/ }).click();
  await approver.getByRole('menuitem', { name: 'Details' }).click();
  // The wait begins before the click; a download that starts at once would otherwise be missed.
  const file = approver.waitForEvent('download');
  await approver.getByRole('link', { name: 'letter.zip' }).click();
  expect((await file).suggestedFilename()).toBe('letter.zip');
});

test('each kind of account opens from its row, and its statement has the days that the user chose', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Other kinds' }).click();
  await page.getByRole('tab', { name: 'Virtual' }).click();
  // A locator is looked up anew at each use, so this one serves for both accounts that are opened
  // below.
  const account = page.getByRole('dialog', { name: 'Account' });
  await page.getByText('Tax reserve').click();
  await expect(account).toContainText('215,600.00 EUR');
  await account.getByRole('button', { name: 'Close' }).last().click();

  await page.getByRole('tab', { name: 'Islamic' }).click();
  await page.getByText('Payroll').click();
  await account.getByLabel('Of a period').check();
  await account.getByLabel('Period', { exact: true }).selectOption('A week');
  await account.getByLabel('Statement as').selectOption('CSV');
  const file = page.waitForEvent('download');
  await account.getByRole('button', { name: 'Order statement' }).click();
  const text = await (await (await file).createReadStream()).toArray().then((parts) => Buffer.concat(parts).toString());
  // Without trim, a line break at the end would count as one more line. Fewer than 12 lines shows
  // that the chosen week has limited the statement.
  expect(text.trim().split('\n').length).toBeLessThan(12);
});

test('an accounting program reads the transactions on show, up to the balance that the user sees', async ({ page }) => {
  await logIn(page);
  const account = widget(page, 'Operating account');
  // Counting starts at 0 with the heading, so row 1 is the first transaction. The file is asked
  // for only once there is something on show.
  await expect(account.getByRole('row').nth(1)).toBeVisible();
  await account.locator('.view-menu').click();
  const file = page.waitForEvent('download');
  await page.getByRole('menuitem', { name: 'Save as MT940' }).click();
  const data = await readFile(await (await file).path(), 'utf8');
  // The file may hold several statements, and the last one ends with the balance that the user
  // sees. With validate, the parser also checks the statement and doesn't just split it into
  // fields.
  const { closingBalance, currency } = parser.parse({ type: 'mt940', data, validate: true }).at(-1)!;
  expect([closingBalance.toNumber(), currency]).toEqual([48250.75, 'EUR']);
});

test('what accounts at other banks are worth stands below the currency that was chosen for it', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'All banks' }).click();
  await page.getByRole('tab', { name: 'At other banks' }).click();
  await page.getByLabel('Worth in').selectOption('USD');
  // The name joins the heading and the currency, so an exact match fails while another currency
  // still stands there.
  await expect(page.getByRole('button', { name: 'Worth USD', exact: true })).toBeVisible();
});
