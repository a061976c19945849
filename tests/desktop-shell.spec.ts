/*
 * Checks the frame around the widgets: the way between workspaces in each layout, the filling of
 * columns, changes by keyboard, the end of a login, and a notice that can be kept. Two tests
 * rewrite the bank's answers through `atBank.meddle` before the page loads, so that the portal
 * draws itself from the changed description.
 */
import { type Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { desk, logIn } from './portal-login';

test.use(desk);

/**
 * Columns count from 0. The child selectors take the header of each widget directly in the column
 * and leave out headings deeper inside.
 */
const titles = (page: Page, column: number) => page.locator('.column').nth(column).locator(':scope > * > header h2');

test('every application layout leads from one workspace to another', async ({ page, atBank }) => {
  const looks: Record<string, () => Promise<void>> = {
    MENULAYOUT: () => page.getByRole('tab', { name: 'Alerts' }).click(),
    MENU: () => page.getByRole('tab', { name: 'Alerts' }).click(),
    TAB: () => page.getByRole('tab', { name: 'Alerts' }).click(),
    APP: () => page.getByRole('tab', { name: 'Alerts' }).click(),
    TABLE_TOP: () => page.getByRole('tab', { name: 'Alerts' }).click(),
    CARD: () => page.getByRole('button', { name: 'Alerts' }).click(),
    // This layout has no direct step between workspaces here: the test enters one, returns to the
    // overview, and then picks the other.
    async EXCARD() {
      await page.getByRole('button', { name: 'Accounts' }).click();
      await page.getByRole('tab', { name: 'All workspaces' }).click();
      await page.getByRole('button', { name: 'Alerts' }).click();
    },
  };
  await logIn(page);
  for (const [layout, go] of Object.entries(looks)) {
    // The quotes belong to the search and to the replacement, so only the whole value changes:
    // "MENULAYOUT" becomes "CARD", and the answer stays valid JSON. The first round replaces the
    // value with itself.
    atBank.meddle = (_, answer) => answer.replaceAll('"MENULAYOUT"', JSON.stringify(layout));
    // Without the part after "#", which would lead back to the workspace.
    await page.goto(page.url().split('#')[0]);
    await go();
    await expect(page.getByRole('tabpanel', { name: 'Alerts' }).first().getByRole('heading', { name: 'Alerts' }), layout).toBeVisible();
  }
  await page.goBack();
  await expect(page.getByRole('button', { name: 'Alerts' })).toBeVisible();
});

test('widgets that the bank gives no column fill the columns evenly', async ({ page, atBank }) => {
  // The comma goes with the property, or the JSON would break: {"BLOCK_POSITION":"1","A":2}
  // becomes {"A":2}.
  atBank.meddle = (_, answer) => answer.replaceAll(/"BLOCK_POSITION":"\w*",/g, '');
  await logIn(page);
  for (const column of [0, 1]) await expect(titles(page, column)).toHaveCount(2);
});

test('widgets are moved, closed and collapsed by keyboard, and stay so after a reload', async ({ page }) => {
  await logIn(page);
  await page.getByRole('button', { name: 'Move: Balances' }).press('Enter');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Move: Balances' })).toBeFocused();
  await page.getByRole('button', { name: 'Close: Waiting for you' }).press('Enter');
  // The button that was pressed is gone with its widget, so the focus has to move to the one that
  // brings the widget back.
  await expect(page.getByRole('button', { name: 'Open Waiting for you' })).toBeFocused();
  await page.getByRole('button', { name: 'Collapse: Day at a glance' }).press('Enter');
  await page.reload();
  await expect(titles(page, 0)).toHaveText(['Day at a glance']);
  await expect(titles(page, 1)).toHaveText(['Balances', 'Operating account']);
  await expect(page.getByRole('button', { name: 'Collapse: Day at a glance' })).toHaveAttribute('aria-expanded', 'false');
});

test('after the last window was closed, the portal asks for a login', async ({ page, context }) => {
  await logIn(page);
  const second = await context.newPage();
  await second.goto('/VQHome.html');
  await expect(second.getByRole('banner')).toContainText('Amira Haddad');
  await page.close();
  await second.reload();
  await expect(second.getByRole('banner')).toContainText('Amira Haddad');
  // The context outlives its pages and keeps its cookies, so the login asked for below is due to
  // the closing of the last window.
  await second.close();
  const third = await context.newPage();
  await third.goto('/VQHome.html');
  await expect(third).toHaveURL(/login\.html/);
});

test('a new picture shows at once, and its notice stays as long as the user wants', async ({ page }) => {
  await logIn(page, 'karim');
  await page.getByRole('button', { name: 'You', exact: true }).click();
  await page.getByRole('menuitem', { name: 'Change picture' }).click();
  const pixel = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
  await page.getByLabel('A picture of you').setInputFiles({ name: 'me.png', mimeType: 'image/png', buffer: Buffer.from(pixel, 'base64') });
  await page.getByRole('button', { name: 'Save' }).click();
  const notice = page.getByRole('status').filter({ hasText: 'Your new picture is in place.' });
  await notice.getByTitle('Keep this message').click();
  // `naturalWidth` is the width of the loaded image, not of its place on the page, so this waits
  // until the new picture has really arrived.
  await expect(page.getByRole('banner').locator('img')).toHaveJSProperty('naturalWidth', 1);
  await page.mouse.move(0, 700);
  await notice.getByTitle('Let this message go').click();
  await page.mouse.move(0, 600);
  // Pointer and focus are both taken off the notice before it is expected to go.
  await page.getByRole('tab', { name: 'Alerts' }).focus();
  await expect(notice).toBeHidden();
});
