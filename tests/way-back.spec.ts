import { execSync } from 'node:child_process';
import { demoSecrets } from '../sandbox/portal/data/companies';
import { expect, test } from './fixtures';
import { logIn } from './portal-login';

const executablePath = execSync('command -v chromium', { encoding: 'utf8' }).trim();

// A phone's browser keeps pages that the user has left, with all that was typed.
test.use({ launchOptions: { executablePath, ignoreDefaultArgs: ['--disable-back-forward-cache'] }, expectedComplaint: /403|ERR_FAILED/ });

test('on the way back after a logout the login page holds no password, and works', async ({ page }) => {
  await logIn(page);
  await page.goBack();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page).toHaveURL(/login\.html/);
  await page.getByLabel('Login ID').waitFor();

  await page.goBack();
  await expect(page).toHaveURL(/login\.html/);
  await page.getByLabel('Login ID').fill('amira');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByLabel('Enter Password')).toHaveValue('');
  await page.getByLabel('Enter Password').fill(demoSecrets.password);
  await page.getByLabel('Select Security question').selectOption({ index: 1 });
  await page.getByLabel('Enter Answer').fill(demoSecrets.answer);
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.locator('#application-container')).toBeVisible();
});

test('a logout that the bank did not hear of ends the login here', async ({ page, context }) => {
  await logIn(page);
  const cookies = await context.cookies();
  await page.route('**/PortalLoginServlet', (route) => route.abort(), { times: 1 });
  await page.goBack();
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByText('Your logout may not have reached the bank').waitFor();
  // With the phone's back key, and not with the message's button.
  await expect(page.getByRole('button', { name: 'OK' })).toBeEnabled();
  await page.goBack();
  await expect(page).toHaveURL(/login\.html/);
  // The login page begins a new session.
  await page.waitForLoadState('networkidle');
  // As if the bank had another address: pages can't delete its cookies.
  await context.addCookies(cookies);
  await page.goto('/VQHome.html');
  await expect(page).toHaveURL(/login\.html/);
});
