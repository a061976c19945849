/*
 * Runs against the pages in dist/portal. One test registers a device, logs in and goes back, then
 * looks for traces that these pages must not have; the other damages a reply on its way and
 * expects a message for the user and a reason in the console.
 */
import { demoSecrets } from '../sandbox/portal/data/companies';
import { expect, test } from './fixtures';
import { logIn } from './portal-login';

test.use({ pages: 'dist/portal' });

test('the pages for customers work in a browser, save no login, and have no stand-ins for a phone', async ({ page }) => {
  await page.goto('/register.html');
  await page.getByLabel('Corporate ID', { exact: true }).fill('cedar');
  await page.getByLabel('Login ID', { exact: true }).fill('amira');
  await page.getByLabel('Password', { exact: true }).fill(demoSecrets.password);
  await page.getByRole('button', { name: 'Register Device' }).click();
  await page.locator('#authVal').fill(demoSecrets.password);
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Log in' }).click();
  await expect(page).toHaveURL(/login\.html/);
  await logIn(page);
  await page.goBack();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByLabel('Login ID')).toBeVisible();
  // An absent button counts as hidden too, so the visible Login ID checked before is the proof
  // that the page has been drawn.
  for (const name of ['Fingerprint', 'Face']) await expect(page.getByRole('button', { name })).toBeHidden();
  expect(await page.evaluate(async () => (await indexedDB.databases()).map(({ name }) => name))).not.toContain('device');
  expect((await page.request.get('/device.html')).status()).toBe(404);
});

test('a page on which nothing can be shown says so, and the console why', async ({ page }) => {
  await page.route('**/MetadataServlet', async (route) => {
    const response = await route.fetch();
    // Only the key is renamed. The reply remains valid JSON, so the page stumbles over the absent
    // position and not over parsing.
    await route.fulfill({ response, body: (await response.text()).replaceAll('"BLOCK_POSITION"', '"PLACE"') });
  });
  // Listening starts before the login, because the message can come while logIn is still running.
  const why = page.waitForEvent('console', (message) => message.text().includes('it has no BLOCK_POSITION'));
  await logIn(page);
  await expect(page.getByText('No widget available at this time.')).toBeVisible();
  await why;
});
