/*
 * Checks by touch and keyboard how the portal's widgets show, sort, print and save their data. The
 * tests find a widget by its accessible name and a row within it by its text; a locator is looked
 * up anew at each use, so it still works after a list is redrawn. Where an answer has to get lost,
 * a route replaces a single request to the servlet, and the request after it reaches the bank
 * again.
 */
import type { Locator, Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';
import { expect, test } from './fixtures';
import { logIn, openWorkspace } from './portal-login';

/**
 * The exact name keeps out regions whose names merely contain it.
 */
const widget = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
const row = (list: Locator, text: string) => list.getByRole('row').filter({ hasText: text }).first();

/** A long press. */
async function press(page: Page, target: Locator): Promise<void> {
  // The box is measured as it stands, without scrolling, so the target must be in view already.
  // Without a box this line throws.
  const { x, y } = (await target.boundingBox())!;
  // A tap lifts the finger at once, so the touch is sent through Chromium's own protocol, which
  // has separate events for its start and end. Other browsers have no such session.
  const finger = await page.context().newCDPSession(page);
  // The finger lands 40 to the right of the target's top left corner and 20 below it: for a row at
  // x = 10, y = 300 that is 50, 320. A smaller target would not be hit.
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 40, y: y + 20 }] });
  // This time has to stay longer than the portal needs to take a touch for a long press.
  await page.waitForTimeout(900);
  // The empty list means that no finger is left on the screen.
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

/** Uses a tool that stands in the menu, because a small header has no room for it. */
async function useTool(page: Page, widgetName: string, tool: string): Promise<void> {
  await page.getByRole('button', { name: `More: ${widgetName}`, exact: true }).tap();
  await page.getByRole('menuitem', { name: tool }).tap();
}

test('a row opens its details and its menu, by touch and by keyboard', async ({ page }) => {
  await logIn(page);
  await openWorkspace(page, 'Lists');
  const accounts = widget(page, 'Accounts');
  const payroll = row(accounts, 'Payroll');
  await payroll.tap();
  await expect(accounts.getByRole('term').filter({ hasText: 'BIC' })).toBeVisible();
  // The page has only one selection: choosing a row in another list ends it.
  await row(widget(page, 'Waiting for approval'), 'Domestic transfer').tap();
  await expect(accounts.getByRole('term')).toHaveCount(0);

  const menu = page.getByRole('dialog', { name: 'Payroll' });
  await press(page, payroll);
  // Lifting the finger must neither close the menu nor count as a tap that opens the details. A
  // count of 0 is met at once, so without this pause the check could pass before late details
  // appear.
  await page.waitForTimeout(300);
  await expect(menu.getByRole('menuitem')).toHaveText(['Pay from here', 'Details']);
  await expect(accounts.getByRole('term')).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(menu).toBeHidden();

  // The same menu must open without touch, from the row's own button.
  await payroll.getByRole('button', { name: 'More: Payroll' }).press('Enter');
  await expect(menu).toBeVisible();
});

test('a long statement grows page by page, and the bank sorts all of it', async ({ page }) => {
  await logIn(page);
  await openWorkspace(page, 'Lists');
  await page.getByRole('tab', { name: 'Statement' }).tap();
  const statement = widget(page, 'Statement');
  const rows = statement.locator('.vq-row');
  await expect(rows).toHaveCount(25);

  // If a page of rows gets lost, it is requested again, and no row is left out.
  await page.route('**/ControllerServlet', (route) => route.fulfill({ body: '{}' }), { times: 1 });
  const more = statement.getByRole('button', { name: 'Show more' });
  await more.tap();
  await expect(statement.getByRole('alert')).toBeVisible();
  // The route was used up by the first request, so this one reaches the bank: 25 rows and 25 more
  // make 50.
  await more.tap();
  await expect(rows).toHaveCount(50);
  await expect(statement.getByText('50 / 5,000')).toBeVisible();

  // A new order starts again with one page, so 50 rows become 25. The bank sorts all 5,000, so the
  // lowest amount comes first, and it is a negative one.
  await statement.getByRole('button', { name: 'Amount' }).tap();
  await expect(rows).toHaveCount(25);
  await expect(statement.getByRole('columnheader', { name: 'Amount' })).toHaveAttribute('aria-sort', 'ascending');
  await expect(rows.first()).toContainText('-');

  // A request without an answer removes no rows, and the order stays after a refresh.
  for (const name of ['Refresh: Statement', 'Description']) {
    // Each turn needs its own route, as one is used up by a single request. In the second turn the
    // user asks for the order by description; as that answer is lost, the header must go on naming
    // Amount as the sorted column.
    await page.route('**/ControllerServlet', (route) => route.fulfill({ body: '{}' }), { times: 1 });
    await statement.getByRole('button', { name }).tap();
    await expect(statement.getByRole('alert')).toBeVisible();
    await expect(rows).toHaveCount(25);
    await expect(statement.getByRole('columnheader', { name: 'Amount' })).toHaveAttribute('aria-sort', 'ascending');
  }
});

test('groups, icons and cards show their rows', async ({ page }) => {
  await logIn(page);
  await openWorkspace(page, 'Groups');
  await expect(page.getByText('Payroll')).toBeVisible();
  await page.getByText('Savings account').tap();
  // Counted from 0, so this is the second group, which the tap before has opened.
  await row(page.locator('.groupSubContainer').nth(1), 'Tax reserve').tap();
  await expect(page.getByRole('definition').filter({ hasText: '215,600.00 EUR' }).first()).toBeVisible();

  await openWorkspace(page, 'Icons');
  await expect(page.getByRole('button', { name: 'Deposits' })).toBeVisible();

  await openWorkspace(page, 'Templates');
  const card = page.getByRole('article').filter({ hasText: 'Payroll' });
  await expect(card).toContainText('12,900.00');
  await card.getByText('More').tap();
  await expect(card.getByText('BIC')).toBeVisible();
});

test('a chart changes its type and leaves as a picture', async ({ page }) => {
  await logIn(page);
  await openWorkspace(page, 'Charts');
  const chart = widget(page, 'Income and spending');
  await expect(chart.locator('canvas')).toBeVisible();
  // A canvas has no elements for its bars, so the value is read from a button that goes with it.
  // That button has to exist but need not be visible.
  await expect(chart.getByRole('button', { name: 'Income, Jan: 61,200.00' })).toBeAttached();

  await chart.getByRole('button', { name: 'Lines' }).tap();
  await expect(chart.getByRole('button', { name: 'Lines' })).toHaveAttribute('aria-pressed', 'true');
  // The wait begins before the tool is used, or the download could start unnoticed. It is awaited
  // only later, because awaiting it here would stop the test before the tap.
  const download = page.waitForEvent('download');
  await useTool(page, 'Income and spending', 'Save as a picture');
  expect((await download).suggestedFilename()).toBe('Income and spending.jpg');
});

test('a list is printed, and saved with all its rows', async ({ page }) => {
  // The print dialog would stay open for ever.
  await page.addInitScript(() => void (window.print = () => {}));
  // The script above must be set before this, as it runs only in pages loaded afterwards. It runs
  // in their frames, too.
  await logIn(page);
  await openWorkspace(page, 'Lists');
  await page.getByRole('tab', { name: 'Statement' }).tap();
  await useTool(page, 'Statement', 'Print');
  const paper = page.locator('iframe[title=Statement]');
  // Counts the rows in the print frame: 5000 shows that the whole statement was fetched and not
  // just the 25 rows on the screen.
  const linesOnPaper = () => paper.evaluate((frame: HTMLIFrameElement) => frame.contentDocument!.querySelectorAll('tbody tr').length);
  await expect.poll(linesOnPaper, { timeout: 15_000 }).toBe(5000);

  const download = page.waitForEvent('download');
  await useTool(page, 'Statement', 'Save as CSV');
  const lines = (await readFile(await (await download).path(), 'utf8')).split('\r\n');
  // One line of headings and 5000 rows. A line break after the last row would add an empty entry
  // and make it 5002.
  expect(lines).toHaveLength(5001);
  expect(lines[0]).toBe('Description,Amount,Currency,Date,Balance,Reference');
});

test.describe('in a frame without scripts', () => {
  test.use({ expectedComplaint: /sandboxed/ });

  test('the help of a widget opens over it', async ({ page }) => {
    await logIn(page);
    await openWorkspace(page, 'Lists');
    await page.getByRole('tab', { name: 'Statement' }).tap();
    await useTool(page, 'Statement', 'Help');
    await expect(page.frameLocator('iframe[title=Help]').getByText('ask your branch')).toBeVisible();
  });
});

test('a failed list recovers, an empty one says so, and the others never notice', async ({ page }) => {
  await logIn(page);
  await openWorkspace(page, 'Trouble');
  // An empty list reports itself as a status, while a failed one raises an alert.
  await expect(widget(page, 'An empty list').getByRole('status')).toHaveText('There is nothing here yet.');
  await expect(row(widget(page, 'Accounts'), 'Payroll')).toBeVisible();

  const failing = widget(page, 'Fails at first');
  await failing.getByRole('button', { name: 'Try again' }).tap();
  await expect(row(failing, 'Payroll')).toBeVisible();
});

test('larger text moves an amount below its account, not over the menu', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 780 });
  await logIn(page);
  await openWorkspace(page, 'Payments');
  await page.addStyleTag({ content: '* { text-size-adjust: 150% !important; }' });
  // Within this test the name hides the helper above: here it is a locator and cannot be called.
  const row = page.locator('.vq-row').first();
  // The layout may still be settling after the style is added, so both boxes are measured again
  // until they fit. An amount at x = 200 that is 90 wide ends at 290, and the menu may not begin
  // before that.
  await expect(async () => {
    const [amount, menu] = await Promise.all([row.locator('.amount').boundingBox(), row.locator('.vq-menu').boundingBox()]);
    expect(amount!.x + amount!.width).toBeLessThanOrEqual(menu!.x);
  }).toPass();
});

test('in Arabic amounts keep their order, and nothing overflows a small phone', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await logIn(page, 'layla');
  await openWorkspace(page, 'القوائم');
  const amount = page.locator('bdi.amount').first();
  // Any kind of space may stand before the currency. The amount itself must still run from left to
  // right within the Arabic page.
  await expect(amount).toHaveText(/7,415,000\s+JPY/);
  await expect(amount).toHaveCSS('direction', 'ltr');
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(320);
});
