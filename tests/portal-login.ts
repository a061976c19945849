import { devices, expect, type Browser, type Page } from '@playwright/test';
import { demoSecrets } from '../sandbox/portal/data/companies';

export const desk = { ...devices['Desktop Chrome'], hasTouch: false, isMobile: false };

/** Logs in on a phone that is registered already, and waits for the first workspace. */
export async function logIn(page: Page, user = 'amira'): Promise<void> {
  // Not in frames: these are separate from the page, and have no storage.
  await page.addInitScript(() => void (top === window && localStorage.setItem('isdeviceprovisioned', 'Y')));
  await page.goto('/');
  await page.getByLabel('Login ID').fill(user);
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Enter Password').fill(demoSecrets.password);
  await page.getByLabel('Select Security question').selectOption({ index: 1 });
  await page.getByLabel('Enter Answer').fill(demoSecrets.answer);
  await page.getByRole('button', { name: 'Continue' }).click();
  // The whole portal loads here: on a busy machine that takes longer than other steps.
  await expect(page.locator('#application-container')).toBeVisible({ timeout: 15_000 });
}

/** Another user of the same bank, by default on the same kind of device as the test's own. */
export async function colleague(browser: Browser, user: string, device = {}): Promise<Page> {
  const page = await (await browser.newContext(device)).newPage();
  await logIn(page, user);
  return page;
}

/** Chooses a workspace in the menu, as the user does. */
export async function openWorkspace(page: Page, name: string): Promise<void> {
  await page.locator('.titleUserName').tap();
  await page.locator('#wscontainer').getByRole('button', { name, exact: true }).tap();
  await expect(page.getByRole('heading', { level: 1, name })).toBeVisible();
}
