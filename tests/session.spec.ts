/*
 * Checks at a desk how the windows of one browser share a login: when it ends, when another user
 * takes over and when the key changes. The windows are pages of one context, with the same cookies
 * and storage, so openWindow needs no login of its own but must come after logIn.
 */
import { type Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { desk, logIn } from './portal-login';

test.use({ ...desk, expectedComplaint: /403/ });

/**
 * Serves as the sign that a window has loaded its data and, after a logout, that the data is gone.
 */
const balance = (page: Page) => page.getByRole('row', { name: /Payroll.*USD/ }).first();

async function openWindow(page: Page): Promise<Page> {
  const another = await page.context().newPage();
  await another.goto('/VQHome.html');
  await expect(balance(another)).toBeVisible();
  return another;
}

test('a logout closes all windows at once, also when the bank does not answer, and the next user finds no filter', async ({ page }) => {
  await logIn(page);
  const another = await openWindow(page);
  // Planted by hand, as finding nothing at the end would otherwise prove little.
  await page.evaluate(() => localStorage.setItem('ys-list', '{}'));
  // This handler neither answers nor passes the request on, so it stays open. It is set after the
  // login, which has to get through.
  await page.route('**/PortalLoginServlet', () => {});
  await page.getByRole('button', { name: 'You', exact: true }).click();
  await page.getByRole('menuitem', { name: 'Log out' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  // One second is enough only if the page doesn't wait for the bank.
  await expect(balance(page)).toBeHidden({ timeout: 1000 });
  await expect(page).toHaveURL(/login\.html/);
  await expect(another).toHaveURL(/SESSION_EXPIRE/);
  expect(await page.evaluate(() => localStorage.getItem('ys-list'))).toBeNull();
});

test('a new login in the same browser ends the one before', async ({ page }) => {
  await logIn(page);
  await logIn(await page.context().newPage(), 'layla');
  await expect(page).toHaveURL(/SESSION_EXPIRE/);
});

test.describe('when everything is encrypted', () => {
  test.use({ payloadEncryption: true });

  test('windows work side by side, also after one of them has agreed on another key', async ({ page }) => {
    await logIn(page);
    const second = await openWindow(page);
    // A window that gets no messages from the others agrees on its own key with the bank.
    const deaf = await page.context().newPage();
    await deaf.addInitScript(() => (BroadcastChannel.prototype.postMessage = () => {}));
    await deaf.goto('/VQHome.html');
    await expect(balance(deaf)).toBeVisible();
    for (const window of [page, second]) {
      // Opening another tab makes each older window show data that it has to get after the third
      // one has agreed on its key.
      await window.getByRole('tab', { name: 'Ledger' }).click();
      await expect(window.locator('.grid-info')).toHaveText(/1 - \d+ of 100,000/);
    }
  });
});
