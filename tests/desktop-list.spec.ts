import { devices } from '@playwright/test';
import { expect, test } from './fixtures';
import { logIn } from './portal-login';

test.use({ ...devices['Desktop Chrome'], hasTouch: false, isMobile: false });

const range = '.grid-info';

test('a hundred thousand rows are scrolled without gaps, filtered, and found again as they were left', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Ledger' }).click();
  await expect(page.locator(range)).toHaveText(/1 - \d+ of 100,000/);

  await page.mouse.move(600, 400);
  for (let turn = 0; turn < 30; turn++) {
    await page.mouse.wheel(0, 400);
    await page.waitForTimeout(16);
  }
  await expect(page.locator(range)).toHaveText(/3\d\d - 3\d\d of/);
  await expect(page.getByRole('row').last()).not.toHaveAttribute('loading');

  await page.getByRole('button', { name: 'More: Currency' }).click();
  await page.getByLabel('EUR').check();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(page.locator(range)).toHaveText(/1 - \d+ of 20,000/);
  await page.reload();
  await page.getByRole('tab', { name: 'Ledger' }).click();
  await expect(page.locator(range)).toHaveText(/1 - \d+ of 20,000/);
});

test('groups open level by level, and a row has its menu', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Ledger' }).click();
  await page.getByRole('tab', { name: 'By currency' }).click();
  await page.getByText('Currency : EUR').click();
  await page.getByText('Kind : Cheque').click();
  await page.getByText('B0000004').click({ button: 'right' });
  await expect(page.getByRole('menu').getByRole('menuitem')).toHaveText(['Pay again', 'Details']);
});

test.describe('when the bank fails', () => {
  test.use({ expectedComplaint: /ERR_INTERNET_DISCONNECTED|503/ });

  test('a list says so until it is there, and reads what it has missed', async ({ page, context, atBank }) => {
    const { meddle } = atBank;
    await logIn(page);
    atBank.meddle = ({ WIDGET_ID, start }, answer) => (WIDGET_ID && start ? undefined : answer);
    await page.getByRole('tab', { name: 'Ledger' }).click();
    const retry = page.locator(range).getByRole('button', { name: 'Try again' });
    await expect(retry).toBeVisible();
    await page.setViewportSize({ width: 1100, height: 700 });
    await page.waitForTimeout(200);
    atBank.meddle = meddle;
    await retry.click();
    await expect(page.locator(range)).toHaveText(/1 - \d+ of 100,000/);

    await context.setOffline(true);
    await page.mouse.move(600, 400);
    await page.mouse.wheel(0, 30_000);
    await expect(retry).toBeVisible();
    await context.setOffline(false);
    await retry.click();
    await expect(page.locator(range)).toHaveText(/9\d\d - 9\d\d of/);
    await expect(page.getByRole('row').last()).not.toHaveAttribute('loading');
  });
});

test('a list of thousands draws only what is in sight, in a full window too, and its rows are chosen by key', async ({ page }) => {
  await logIn(page);
  await page.getByRole('button', { name: 'Full window: Operating account' }).click();
  const list = page.getByRole('region', { name: 'Operating account' });
  await expect(list.locator(range)).toHaveText(/of 5,000/);
  expect(await list.getByRole('row').count()).toBeLessThan(60);
  await page.keyboard.press('Escape');

  await page.getByRole('tab', { name: 'Activity' }).click();
  await page.getByRole('tab', { name: 'To approve' }).click();
  const all = page.getByRole('checkbox', { name: 'Select all' });
  const boxes = page.getByRole('checkbox', { name: 'Select', exact: true });
  await page.getByRole('gridcell').nth(2).click();
  await expect(boxes.first()).toBeChecked();
  await page.keyboard.press('Space');
  await expect(boxes.first()).not.toBeChecked();
  await all.click();
  await expect(all).toBeChecked();
  await boxes.first().click();
  await expect(all).not.toBeChecked();
  await expect(boxes.nth(1)).toBeChecked();
});
