/*
 * Drives the portal by touch through its history, a widget whose loading fails, a container and
 * the Arabic menu. Each test logs in for itself and then moves on with openWorkspace, which waits
 * for the new level 1 heading, so the steps after it can rely on the workspace being there. The
 * order of the steps matters, as each one starts from the history or the menu that the step before
 * has left.
 */
import { expect, test } from './fixtures';
import { logIn, openWorkspace } from './portal-login';

test('the back key leads through the workspaces, and past the first one it asks before it logs out', async ({ page }) => {
  const title = page.getByRole('heading', { level: 1 });
  await logIn(page);
  await openWorkspace(page, 'Charts');
  await openWorkspace(page, 'Icons');

  // An open menu is what the back key closes first.
  await page.locator('.titleUserName').tap();
  await page.goBack();
  await expect(page.locator('#wscontainer')).toBeHidden();
  await expect(title).toHaveText('Icons');

  await page.getByRole('button', { name: 'Back' }).tap();
  await expect(title).toHaveText('Charts');
  await page.goForward();
  await expect(title).toHaveText('Icons');
  // After the step forward the history stands at Icons again. The first step back leads to Charts,
  // the second to Accounts. Nothing is awaited between them, so both must count even in quick
  // succession.
  await page.goBack();
  await page.goBack();
  await expect(title).toHaveText('Accounts');

  // Cancel has to leave the user at #ACCOUNTS and also catch the back key again: the next step
  // back must ask once more, and OK then leads to the login.
  await page.goBack();
  await page.getByRole('button', { name: 'Cancel' }).tap();
  await expect(page).toHaveURL(/#ACCOUNTS$/);
  await page.goBack();
  await page.getByRole('button', { name: 'OK' }).tap();
  await expect(page).toHaveURL(/login\.html/);
});

test.describe(() => {
  // Inside describe, this setting holds for this group alone and not for the other tests here.
  test.use({ expectedComplaint: /503/ });

  test('a widget that cannot be loaded offers another try, while the others work', async ({ page, atBank }) => {
    // Keeps the function that was set before, so that it can be put back later. Without that, the
    // second try would fail like the first.
    const { meddle } = atBank;
    // Withholds the answer to one action of one widget and passes on the others unchanged, so the
    // rest of the workspace loads as usual.
    atBank.meddle = ({ INPUT_ACTION, WIDGET_ID }, answer) =>
      INPUT_ACTION === 'INIT_HEADER_ACTION' && WIDGET_ID === 'WGT_GALLERY_EMPTY' ? undefined : answer;
    await logIn(page);
    await openWorkspace(page, 'Trouble');

    const lost = page.locator('.widget', { hasText: 'An empty list' });
    await expect(lost.getByRole('alert')).toBeVisible();
    const accounts = page.getByRole('region', { name: 'Accounts', exact: true });
    await expect(accounts.getByText('Payroll')).toBeVisible();
    await accounts.getByRole('button', { name: 'Collapse: Accounts' }).press('Enter');
    await expect(accounts.getByText('Payroll')).toBeHidden();

    atBank.meddle = meddle;
    await lost.getByRole('button', { name: 'Try again' }).tap();
    await expect(lost.getByText('There is nothing here yet.')).toBeVisible();
  });
});

test('a container shows one widget at a time, with the tools of that widget', async ({ page }) => {
  await logIn(page);
  await openWorkspace(page, 'Containers');
  const container = page.getByRole('region', { name: 'Day at a glance' });
  await expect(container.getByText('Payroll')).toBeVisible();

  await container.getByRole('button', { name: 'Waiting', exact: true }).tap();
  // Checks both halves of the change: the rows of the first widget go, and the Refresh button then
  // bears the name of the widget that is shown.
  await expect(container.getByText('Payroll')).toBeHidden();
  await expect(container.getByRole('button', { name: 'Refresh: Waiting for approval' })).toBeVisible();
  await container.getByRole('button', { name: 'Accounts', exact: true }).tap();
  await expect(container.getByRole('button', { name: 'Refresh: Accounts' })).toBeVisible();
});

test('in Arabic the menu comes in from the right, and a small phone shows everything', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await logIn(page, 'layla');
  await page.getByRole('button', { name: 'القائمة' }).tap();
  const menu = page.getByRole('dialog', { name: 'القائمة' });
  // The menu may still be moving, so its right edge is measured until it rests at the edge of the
  // screen. A menu 280 wide would have to arrive at x = 40, as 40 + 280 = 320.
  await expect.poll(async () => Math.round((await menu.boundingBox())!.x + (await menu.boundingBox())!.width)).toBe(320);
  await menu.getByRole('button', { name: 'الحاويات' }).tap();
  // The workspace before has tabs, too.
  await expect(page.getByRole('heading', { level: 1, name: 'الحاويات' })).toBeVisible();

  const tabs = page.getByRole('tab');
  await expect(tabs.first()).toHaveAttribute('aria-selected', 'true');
  // From right to left, the second tab lies to the left of the first, so the left arrow leads on
  // to it.
  await tabs.first().press('ArrowLeft');
  await expect(tabs.nth(1)).toHaveAttribute('aria-selected', 'true');
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(320);
});
