/*
 * Orders a draft and a cheque book as one user, then reads both requests as another user who may
 * approve them. Two helpers carry the ordering: begin opens an entry from the menu of the
 * account's row, and sign confirms with the one-time password and closes the window, which leaves
 * the page ready for the next begin. The approver has a browser context of their own, so the two
 * logins share no cookies or storage. Both orders must be signed before the approver looks for
 * them.
 */
import { devices, type Page } from '@playwright/test';
import { demoSecrets } from '../sandbox/portal/data/companies';
import { describesNoForms } from '../sandbox/portal/undescribed';
import { expect, test } from './fixtures';
import { logIn } from './portal-login';

const desk = { ...devices['Desktop Chrome'], hasTouch: false, isMobile: false };
test.use(desk);

const begin = async (page: Page, entry: string) => {
  await page.getByRole('region', { name: 'Balances' }).getByText('Operating account').click({ button: 'right' });
  await page.getByRole('menuitem', { name: entry, exact: true }).click();
};
/**
 * The message is awaited before Done is pressed, so a refused request fails here and not in a
 * later step.
 */
const sign = async (page: Page) => {
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('One-time password').fill(demoSecrets.oneTimePassword);
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('Sent for approval.')).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();
};

test('a bank without forms for cheques gets a draft and a cheque book ordered, and its customers read what they approve', async ({
  page,
  browser,
  baseURL,
  atBank,
}) => {
  // Set before the login, so that it applies to whatever the page asks from then on.
  atBank.meddle = describesNoForms;
  await logIn(page);
  await begin(page, 'Draft');
  const draft = page.getByRole('dialog', { name: 'Draft' });
  await draft.getByRole('button', { name: /Pay to/ }).click();
  const payees = page.getByRole('dialog', { name: 'Pay to' });
  await payees.getByText('Hudson Packaging').click();
  await payees.getByRole('button', { name: 'Select' }).click();
  await draft.getByLabel('Payable in').selectOption('United States');
  await draft.getByRole('combobox', { name: 'City' }).selectOption('New York');
  await draft.getByRole('textbox', { name: 'Amount' }).fill('1000');
  await draft.getByLabel('Branch').selectOption('Harbour branch');
  await draft.getByLabel('Who collects it').fill('Rosa Blum');
  await draft.getByLabel('Number of their ID').fill('L01X00T47');
  await sign(page);

  await begin(page, 'Order a cheque book');
  const book = page.getByRole('dialog', { name: 'Cheque book' });
  await book.getByRole('textbox', { name: 'Number of books' }).fill('4');
  // Leaving the field makes the number count. The sizes on offer depend on it: with 4 books, 25
  // cheques are no longer a choice.
  await book.getByRole('textbox', { name: 'Number of books' }).press('Tab');
  // So many books are thick ones.
  await expect(book.getByLabel('Cheques in each').locator('option', { hasText: '25' })).toHaveCount(0);
  await book.getByLabel('Cheques in each').selectOption('50');
  await book.getByLabel('Who collects them').fill('Rosa Blum');
  await sign(page);

  const approver = await (await browser.newContext({ ...desk, baseURL })).newPage();
  await logIn(approver, 'karim');
  await approver.getByRole('tab', { name: 'Activity', exact: true }).click();
  // Looks for each fact among the read-only values of the newest window, not in its labels. It
  // closes the window afterwards, since the next call has to reach a row beneath it.
  const read = async (row: string, ...facts: string[]) => {
    await approver.getByText(row).first().click({ button: 'right' });
    await approver.getByRole('menuitem', { name: 'Details' }).click();
    const details = approver.getByRole('dialog').last();
    for (const fact of facts) await expect(details.locator('.static-value', { hasText: fact }).first()).toBeVisible();
    await details.getByRole('button', { name: 'Close' }).first().click();
  };
  await read('Hudson Packaging', '1,000.00 EUR', 'New York', 'Harbour branch', 'Rosa Blum');
  await read('Cheque book', 'Operating account •••• 1901', '4', '50');
});
