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
  const menu = payroll.getByRole('button', { name: 'More: Payroll' });
  await menu.tap();
  await page.getByRole('menuitem', { name: 'Refresh balance' }).tap();
  await expect(payroll).toContainText('13,400.50 USD');

  await menu.tap();
  await page.getByRole('menuitem', { name: 'Transfer between accounts' }).tap();
  await expect(page.getByLabel('Pay from')).toHaveValue(/Payroll/);
});

test('a day shows its first transactions, the home button all that there is', async ({ page }) => {
  const title = page.getByRole('heading', { level: 1 });
  await logIn(page);
  await page.getByRole('tab', { name: 'Transactions' }).tap();
  const today = page.locator('.groupview__each').first();
  await expect(today.getByRole('button', { name: /EUR/ })).toHaveCount(5);
  await today.getByRole('button', { name: 'Show more' }).tap();
  await expect(today.getByRole('button', { name: /EUR/ })).toHaveCount(7);
  await expect(today.getByRole('button', { name: 'Show more' })).toHaveCount(0);

  await page.getByRole('button', { name: 'Home' }).tap();
  await page.locator('#menuDialog').getByRole('button', { name: 'Alerts' }).tap();
  await expect(title).toHaveText('Alerts');
  await page.goBack();
  await expect(title).toHaveText('Accounts');
});

test('a count of what waits leads an approver to the list behind it', async ({ page }) => {
  await logIn(page, 'karim');
  await page.getByRole('button', { name: 'Waiting for approval' }).tap();
  await page.getByRole('button', { name: /^Payments, To approve/ }).tap();
  await expect(page.getByText('Gulf Freight')).toBeVisible();
});
