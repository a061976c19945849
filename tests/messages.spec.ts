import { expect, test } from './fixtures';
import { logIn, openWorkspace } from './portal-login';

test('a push message opens its alert; it is approved there, and read in the list', async ({ page }) => {
  await logIn(page, 'karim');
  // As the phone does when a message is tapped.
  await page.evaluate(() => (globalThis as never as Record<string, (...message: string[]) => void>).mytestmethod('A000001', 'APPROVE'));
  await expect(page.getByText('12,500.00 EUR to Tax reserve waits for approval')).toBeVisible();
  await page.getByRole('button', { name: 'Approve' }).tap();
  await expect(page.getByRole('heading', { name: 'Approve?' })).toBeVisible();
  await page.getByRole('button', { name: 'Approve' }).last().tap();
  await page.getByRole('button', { name: 'Done' }).tap();
  await openWorkspace(page, 'Alerts');
  await expect(page.getByRole('heading', { name: 'Alerts (4)' })).toBeVisible();
  await page.getByRole('button', { name: /Anatolia Packaging/ }).tap();
  await page.getByRole('button', { name: 'Close' }).tap();
  await expect(page.getByRole('heading', { name: 'Alerts (3)' })).toBeVisible();
});
