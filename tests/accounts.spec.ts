/*
 * Walks through the portal as a company user would: account balances, transaction groups,
 * approvals, the portfolio and a statement download. Each test logs in on its own page and then
 * follows one path, where each step relies on the screen the step before left open. Locators are
 * looked up anew at each use, so the same constant serves before and after the page redraws. The
 * first test also alters the bank's answers through atBank.
 */
import { expect, test } from './fixtures';
import { logIn } from './portal-login';

test('from the balances of all accounts to a transfer out of one of them', async ({ page, atBank }) => {
  await logIn(page);
  const payroll = page.getByRole('article').filter({ hasText: 'Payroll' });
  await expect(payroll).toContainText('12,900.00 USD');
  await expect(page.getByRole('article')).toHaveCount(8);

  // Money has arrived meanwhile: only this account's balance is asked for.
  atBank.meddle = ({ MODE, ACCOUNT_NUMBER }, answer) =>
    MODE === 'ACCOUNT_REFRESH' && ACCOUNT_NUMBER === '001204827730' ? answer.replaceAll('12900.00', '13400.50') : answer;
  // The answer carries the plain figure 12900.00, which the page formats, so the replacement has
  // to look for the form without a comma.
  const menu = payroll.getByRole('button', { name: 'More: Payroll' });
  await menu.tap();
  await page.getByRole('menuitem', { name: 'Refresh balance' }).tap();
  await expect(payroll).toContainText('13,400.50 USD');

  await menu.tap();
  await page.getByRole('menuitem', { name: 'Transfer between accounts' }).tap();
  await expect(page.getByLabel('Pay from')).toHaveValue(/Payroll/);
});

test('a day shows its first transactions and then the rest; the home button shows all pages', async ({ page }) => {
  const title = page.getByRole('heading', { level: 1 });
  await logIn(page);
  await page.getByRole('tab', { name: 'Transactions' }).tap();
  const today = page.locator('.groupview__each').first();
  // Transactions are counted by the currency in their button names: five at first, seven after the
  // press. The button for more must then be gone, as nothing is left to show.
  await expect(today.getByRole('button', { name: /EUR/ })).toHaveCount(5);
  await today.getByRole('button', { name: 'More in this group' }).tap();
  await expect(today.getByRole('button', { name: /EUR/ })).toHaveCount(7);
  await expect(today.getByRole('button', { name: 'More in this group' })).toHaveCount(0);

  await page.getByRole('button', { name: 'Home' }).tap();
  await page.locator('#menuDialog').getByRole('button', { name: 'Alerts' }).tap();
  await expect(title).toHaveText('Alerts');
  await page.goBack();
  await expect(title).toHaveText('Accounts');
});

test('the number of waiting transactions leads an approver to their list', async ({ page }) => {
  await logIn(page, 'karim');
  await page.getByRole('button', { name: 'Waiting for approval' }).tap();
  await page.getByRole('button', { name: /^Payments, To approve/ }).tap();
  await expect(page.getByText('Gulf Freight')).toBeVisible();
});

test("from the company's whole position in another currency to the paper behind one transaction", async ({ page }) => {
  await logIn(page);
  await page.getByRole('button', { name: 'Home' }).click();
  await page.locator('#menuDialog').getByRole('button', { name: 'Portfolio' }).click();
  // Anchored at the start because the button's name goes on with the total, which changes with the
  // currency.
  const current = page.getByRole('button', { name: /^Current accounts/ });
  await expect(current).toContainText('215,281.50 EUR');
  await current.tap();
  await expect(page.getByText('11,889.40 EUR')).toBeVisible();
  await page.getByLabel('Shown in').selectOption('USD');
  // Waits for the total to change currency, so that the amounts below it are read from the new
  // answer.
  await expect(current).toContainText('USD');
  await expect(page.getByText('52,352.06 USD')).toBeVisible();
  await expect(page.getByLabel('Shown in')).toHaveValue('USD');

  await page.getByRole('button', { name: /^Payroll/ }).tap();
  await page
    .getByRole('button', { name: /^Supplier Anatolia Packaging/ })
    .first()
    .tap();
  await page.getByRole('button', { name: 'See the cheque' }).tap();
  await expect(page.getByRole('img', { name: 'document' })).toBeVisible();
});

test('statements of two accounts come as one file, for a period that makes sense', async ({ page }) => {
  await logIn(page);
  await page.getByRole('button', { name: 'More: Payroll' }).tap();
  await page.getByRole('menuitem', { name: 'Statements', exact: true }).tap();
  // The only match is taken at once.
  await page.getByLabel('Add an account').fill('Tax');
  await expect(page.getByRole('row').filter({ hasText: 'Tax reserve' })).toBeVisible();
  await page.getByLabel('As', { exact: true }).selectOption('CSV');
  await page.getByRole('button', { name: 'Get statements' }).tap();
  // The first press is made with no period chosen and has to end in this message. Closing it
  // leaves both accounts and the CSV choice in place for the second try.
  await page.getByRole('dialog').filter({ hasText: 'Choose a month, or two dates.' }).getByRole('button', { name: 'OK' }).tap();

  await page.getByLabel('Of a month').check();
  // Without exact, "Month" would also match the label "Of a month", since labels are compared by
  // substring and without regard to case. Index 2 is the third entry, as counting starts at 0.
  await page.getByLabel('Month', { exact: true }).selectOption({ index: 2 });
  // The wait starts before the press and is awaited after it; started later, it could miss the
  // download.
  const file = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Get statements' }).tap();
  // The chunks are joined as bytes before they become text, so a character split between two
  // chunks stays whole.
  const text = await (await (await file).createReadStream()).toArray().then((parts) => Buffer.concat(parts).toString());
  // [^]* also runs across line breaks, so this demands both accounts in one file, Payroll first.
  expect(text).toMatch(/Payroll[^]*Tax reserve/);
  expect(text).not.toContain('Operating account,');
});
