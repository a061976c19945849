/*
 * Tests long lists: how they load page by page while being scrolled, and what happens to the
 * chosen rows and the keyboard's row when data, order or connection change. Many tests make up the
 * bank's pages in atBank.meddle from the start and limit of the request, so the number in a row
 * tells which place it was loaded for. The line matched by range shows when a list has loaded and
 * which rows are in sight. Scrolling is reckoned in rows of 32 pixels, and the pointer must be
 * over the list first, because the wheel acts on what lies under it. Later tests save views, write
 * files and read the bank's refusals.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { desk, logIn } from './portal-login';

test.use(desk);

/**
 * The line below a list that says which rows are in sight and how many there are, or why loading
 * failed.
 */
const range = '.grid-info';

test('a hundred thousand rows are scrolled without gaps, filtered, and found again as they were left', async ({ page, atBank }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Ledger' }).click();
  await expect(page.locator(range)).toHaveText(/1 - \d+ of 100,000/);

  await page.mouse.move(600, 400);
  // Thirty turns of 400 pixels make 12,000, which is 375 rows of 32 pixels, hence a range in the
  // three hundreds. The pause of 16 milliseconds is about one frame, so the list has to draw on
  // the way.
  for (let turn = 0; turn < 30; turn++) {
    await page.mouse.wheel(0, 400);
    await page.waitForTimeout(16);
  }
  await expect(page.locator(range)).toHaveText(/3\d\d - 3\d\d of/);
  await expect(page.getByRole('row').last()).not.toHaveAttribute('loading');

  // New rows come in above while the list is loaded again. The next key must act on the same row as before, whose page arrives after the
  // first one.
  atBank.meddle = ({ start }, answer) => {
    // Parameters arrive as strings. Only the page that starts at 300 gets the new row, at its
    // head, so the rows after it stand one place lower than before the refresh.
    if (start !== '300') return answer;
    const { response } = JSON.parse(answer);
    response.value.ALL_RECORDS.unshift({ REF_NO: 'New' });
    response.value.TOTAL_COUNT++;
    return JSON.stringify({ response });
  };
  await page.mouse.click(600, 400);
  const chosen = page.getByRole('checkbox', { name: 'Select: ', checked: true });
  // Read now, because the locator finds only checked rows and Space is about to clear the check.
  const name = (await chosen.getAttribute('aria-label'))!;
  await page.keyboard.press('Space');
  await expect(chosen).toHaveCount(0);
  // The event is sent without the mouse, so the keyboard's place stays on the row. A real click
  // would take the focus to the button.
  await page.getByRole('button', { name: 'Refresh: Ledger' }).dispatchEvent('click');
  await expect(page.locator(range)).toHaveText(/of 100,001/);
  // If the key acted on the old place and not on the old row, it would check the neighbour that
  // has moved there.
  await page.keyboard.press('Space');
  await expect(chosen).toHaveAccessibleName(name);

  await page.getByRole('button', { name: 'More: Currency' }).click();
  await page.getByLabel('EUR').check();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(page.locator(range)).toHaveText(/1 - \d+ of 20,000/);
  await page.reload();
  await page.getByRole('tab', { name: 'Ledger' }).click();
  await expect(page.locator(range)).toHaveText(/1 - \d+ of 20,000/);
});

test('new rows never double or hide rows of a long list while it is scrolled, and chosen rows stay chosen', async ({ page, atBank }) => {
  // The total, and also the number of the top row. Raising it by 3 moves the existing rows three
  // places down: No. 850 goes from place 150 to place 153.
  let newest = 1000;
  atBank.meddle = ({ WIDGET_ID, start, limit }, answer) => {
    // Answers that aren't pages of a list pass through untouched.
    if (!WIDGET_ID || !start) return answer;
    const ALL_RECORDS = Array.from({ length: Number(limit) }, (_, index) => ({ REF_NO: `No. ${newest - Number(start) - index}` }));
    return JSON.stringify({ response: { value: { ALL_RECORDS, TOTAL_COUNT: newest } } });
  };
  await logIn(page);
  await page.getByRole('tab', { name: 'Ledger' }).click();
  await expect(page.locator(range)).toHaveText(/of 1,000/);
  const scroll = async (pixels: number) => {
    await page.mouse.move(600, 400);
    await page.mouse.wheel(0, pixels);
  };
  const chosen = page.getByRole('checkbox', { name: 'Select: No. 850', checked: true });
  // Place 150 holds No. 850, since 1000 - 150 = 850.
  await scroll(150 * 32);
  await page.getByRole('gridcell', { name: 'No. 850', exact: true }).click();
  await expect(chosen).toBeVisible();

  newest += 3;
  // The list now stands 295 rows down. Of 1,003 rows, place 300 holds No. 703, which is awaited
  // below.
  await scroll(145 * 32);
  await expect(page.locator(range)).toHaveText(/of 1,003/);
  const numbers = async () => (await page.getByText(/^No\. \d+$/).allTextContents()).map((text) => parseInt(text.slice(4), 10));
  await expect.poll(numbers).toContain(703);
  // Cells are reused while scrolling, so their order in the page need not be the order on the
  // screen. Once sorted, the numbers must fall by exactly one: 706, 706 would be a doubled row,
  // and 706, 704 a hidden one.
  const inSight = (await numbers()).toSorted((one, other) => other - one);
  expect(inSight).toEqual(inSight.map((_, index) => inSight[0] - index));

  // The same when the list no longer holds the chosen row.
  newest += 4;
  // Now 595 rows down. Of 1,007 rows, place 597 holds No. 410.
  await scroll(300 * 32);
  await expect(page.locator(range)).toHaveText(/of 1,007/);
  await expect.poll(numbers).toContain(410);
  // Back to 150 rows from the top. No. 850 has slipped to place 157 by now, which is still in
  // sight.
  await scroll(-445 * 32);
  await expect(chosen).toBeVisible();
});

test('a chosen row that a new order has taken out of sight is still chosen after a refresh', async ({ page, atBank }) => {
  atBank.meddle = ({ WIDGET_ID, start, limit, dir }, answer) => {
    if (!WIDGET_ID || !start) return answer;
    // Descending, place 0 holds No. 1000 and No. 2 goes to place 998, far out of sight. With any
    // other value of dir, No. 2 stands at place 1.
    const numberAt = (place: number) => (dir === 'DESC' ? 1000 - place : place + 1);
    const ALL_RECORDS = Array.from({ length: Number(limit) }, (_, index) => ({ REF_NO: `No. ${numberAt(Number(start) + index)}` }));
    return JSON.stringify({ response: { value: { ALL_RECORDS, TOTAL_COUNT: 1000 } } });
  };
  await logIn(page);
  await page.getByRole('tab', { name: 'Ledger' }).click();
  const sort = page.getByRole('button', { name: 'Reference', exact: true });
  await sort.click();
  await page.getByRole('gridcell', { name: 'No. 2', exact: true }).click();
  await sort.click();
  await expect(page.getByText('No. 1000', { exact: true })).toBeVisible();
  // The total is 1,000 before and after, so the range alone can't tell that the refresh is over.
  // The answer to the request with REFRESH_DATA=Y can.
  const refreshed = page.waitForResponse((response) => Boolean(response.request().postData()?.includes('REFRESH_DATA=Y')));
  await page.getByRole('button', { name: 'Refresh: Ledger' }).click();
  await refreshed;
  await expect(page.locator(range)).toHaveText(/of 1,000/);
  // The third press ends the descending order, which brings No. 2 back near the top.
  await sort.click();
  await expect(page.getByRole('checkbox', { name: 'Select: No. 2', checked: true })).toBeVisible();
});

test('Refresh also brings new rows in the middle of a long list, though the bank sends old ones until it has refreshed them', async ({
  page,
  atBank,
}) => {
  // What the bank hands out, and what it would find if it looked again. The two differ from the
  // moment newest is changed until a request asks for a refresh.
  let [kept, newest] = ['Old', 'Old'];
  atBank.meddle = ({ WIDGET_ID, start, limit, REFRESH_DATA }, answer) => {
    if (!WIDGET_ID || !start) return answer;
    if (REFRESH_DATA === 'Y') kept = newest;
    const ALL_RECORDS = Array.from({ length: Number(limit) }, (_, index) => ({ REF_NO: `${kept} ${Number(start) + index}` }));
    return JSON.stringify({ response: { value: { ALL_RECORDS, TOTAL_COUNT: 1000 } } });
  };
  await page.route('**/ControllerServlet', async (route) => {
    // The refreshing request is held back for 300 milliseconds. A page asked for at the same time
    // would overtake it and come back with old rows, so the list passes only if it fetches the
    // middle after the refresh.
    if (route.request().postData()?.includes('REFRESH_DATA=Y')) await new Promise((done) => setTimeout(done, 300));
    await route.continue();
  });
  await logIn(page);
  await page.getByRole('tab', { name: 'Ledger' }).click();
  await expect(page.locator(range)).toHaveText(/of 1,000/);
  await page.mouse.move(600, 400);
  // Row 450 comes to the top, so 455 is in sight. Seeing its old text first proves that this page
  // was loaded before the refresh.
  await page.mouse.wheel(0, 450 * 32);
  await expect(page.getByText('Old 455')).toBeVisible();
  newest = 'New';
  await page.getByRole('button', { name: 'Refresh: Ledger' }).click();
  await expect(page.getByText('New 455')).toBeVisible();
});

test('after scrolling, keys act on the user’s row, not on the one that is drawn in its place', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Ledger' }).click();
  const names = page.getByRole('checkbox', { name: /^Select: /, checked: true });
  await expect(page.locator(range)).toHaveText(/1 - \d+ of/);
  // Noted before any scrolling, so that rows[2] to rows[4] are neighbours in the list.
  const rows = await page.getByRole('checkbox', { name: /^Select: / }).evaluateAll((boxes) => boxes.map((box) => box.ariaLabel));
  await page.getByRole('checkbox', { name: rows[2]! }).click();
  // Each key goes on from what the previous one left. ArrowDown moves the choice from the third
  // row to the fourth, and with Shift the fifth joins it.
  for (const [key, expected] of [
    ['Space', [rows[2]]],
    ['ArrowDown', [rows[3]]],
    ['Shift+ArrowDown', [rows[3], rows[4]]],
  ] as const) {
    await page.mouse.move(600, 400);
    // Sixty rows are enough to take the chosen ones out of the drawn part, which the count of 0
    // confirms. The key must then bring the user's row back and not act on the one under the
    // pointer.
    await page.mouse.wheel(0, 60 * 32);
    await expect(names).toHaveCount(0);
    await page.keyboard.press(key);
    await expect.poll(() => names.evaluateAll((boxes) => boxes.map((box) => box.ariaLabel))).toEqual(expected);
  }
});

test('groups open level by level, and a row has its menu', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Ledger' }).click();
  await page.getByRole('tab', { name: 'By currency' }).click();
  await page.getByText('Currency : EUR').click();
  await page.getByText('Kind : Cheque').click();
  await page.getByText('B0000004').click({ button: 'right' });
  // With an array, both the number of entries and their order are checked.
  await expect(page.getByRole('menu').getByRole('menuitem')).toHaveText(['Pay again', 'Details']);
  await page.getByRole('menuitem', { name: 'Details' }).click();
  await expect(page.getByRole('dialog')).toContainText('Online banking');
});

test('the menu of a row stays beside it when the columns get other widths', async ({ page }) => {
  await logIn(page, 'karim');
  await page.getByRole('tab', { name: 'Activity', exact: true }).click();
  await page.getByRole('button', { name: /would you like to do\?.*Gulf Freight/ }).click();
  await page.setViewportSize({ width: 1200, height: 720 });
  // Gives the columns time to take their new widths, so that the click meets the menu in its final
  // place.
  await page.waitForTimeout(400);
  await page.getByRole('menuitem', { name: 'Details' }).click({ timeout: 5000 });
});

test.describe('when the bank fails', () => {
  // The connection is cut on purpose below, so complaints of this kind belong to the test.
  test.use({ expectedComplaint: /ERR_INTERNET_DISCONNECTED|503/ });

  test('a list says that it failed, and loads the missing rows later', async ({ page, context, atBank }) => {
    const { meddle } = atBank;
    await logIn(page);
    // Returning undefined in place of a text makes the request for rows fail; the other requests
    // are answered as usual.
    atBank.meddle = ({ WIDGET_ID, start }, answer) => (WIDGET_ID && start ? undefined : answer);
    await page.getByRole('tab', { name: 'Ledger' }).click();
    const retry = page.locator(range).getByRole('button', { name: 'Try again' });
    await expect(retry).toBeVisible();
    // The button must outlive a change of size, which makes the list lay itself out again.
    await page.setViewportSize({ width: 1100, height: 700 });
    await page.waitForTimeout(200);
    atBank.meddle = meddle;
    await retry.click();
    await expect(page.locator(range)).toHaveText(/1 - \d+ of 100,000/);
    const openMenu = () => page.mouse.click(600, 400, { button: 'right' });
    await openMenu();
    await expect(page.getByRole('menu')).toBeVisible();
    await page.keyboard.press('Escape');

    await context.setOffline(true);
    await page.mouse.move(600, 400);
    // At 32 pixels a row this is about 937 rows down, hence the range in the nine hundreds. Those
    // rows haven't been loaded yet, and without a connection they can't be.
    await page.mouse.wheel(0, 30_000);
    await expect(retry).toBeVisible();
    await openMenu();
    // When the browser is online again, the list loads without a press.
    await context.setOffline(false);
    await expect(page.locator(range)).toHaveText(/9\d\d - 9\d\d of/);
    await expect(page.getByRole('row').last()).not.toHaveAttribute('loading');
    await expect(page.getByRole('menu'), 'of the row that stood there before').toHaveCount(0);

    await page.getByRole('tab', { name: 'Grids' }).click();
    await expect(page.getByText('271,250.00')).toBeVisible();
    // The list fails a second time, now while another currency is being chosen. The old figures
    // remain, so their heading must remain as well.
    atBank.meddle = ({ WIDGET_ID, start }, answer) => (WIDGET_ID && start ? undefined : answer);
    await page.getByLabel('Equivalent in').selectOption('GBP');
    await expect(retry).toBeVisible();
    await expect(page.getByRole('button', { name: 'Worth USD', exact: true }), 'dollars never stand below another currency').toBeVisible();
  });
});

test('a list of thousands draws only what is in sight, in a full window too, and its rows are chosen by key', async ({ page, atBank }) => {
  await logIn(page, 'karim');
  await page.getByRole('button', { name: 'Full window: Operating account' }).click();
  const list = page.getByRole('region', { name: 'Operating account' });
  await expect(list.locator(range)).toHaveText(/of 5,000/);
  // The list has 5,000 rows; fewer than 60 in the page means that the ones out of sight aren't
  // drawn.
  expect(await list.getByRole('row').count()).toBeLessThan(60);
  await page.keyboard.press('Escape');

  await page.getByRole('tab', { name: 'Activity' }).click();
  await page.getByRole('tab', { name: 'To approve' }).click();
  const all = page.getByRole('checkbox', { name: 'Select all' });
  const boxes = page.getByRole('checkbox', { name: /^Select: / });
  await page.getByRole('gridcell').nth(2).click();
  await expect(boxes.first()).toBeChecked();
  await page.keyboard.press('Space');
  await expect(boxes.first()).not.toBeChecked();
  await all.click();
  await expect(all).toBeChecked();
  // Taking one row out of a full choice must clear the box for all but leave the other rows
  // chosen.
  await boxes.first().click();
  await expect(all).not.toBeChecked();
  await expect(boxes.nth(1)).toBeChecked();

  // The list loads again by itself, and has a new row above the one that the next key must act on.
  const come = [{ TXN_TO: 'New payee' }];
  atBank.meddle = ({ VIEW_ID, start }, answer) => {
    if (!start || VIEW_ID !== 'PENDAUTH_VIEW') return answer;
    const { response } = JSON.parse(answer);
    response.value.ALL_RECORDS.unshift(...come);
    response.value.TOTAL_COUNT += come.length;
    return JSON.stringify({ response });
  };
  await page.getByRole('gridcell', { name: 'Gulf Freight', exact: true }).click();
  // Clears the choice but leaves the keyboard on Gulf Freight. After the refresh that row stands
  // one place lower, and the second Space must still find it.
  await page.keyboard.press('Space');
  await page.getByRole('button', { name: 'Refresh: To approve' }).dispatchEvent('click');
  await expect(page.getByText('New payee')).toBeVisible();
  await page.keyboard.press('Space');
  await expect(page.getByRole('checkbox', { name: 'Select: Gulf Freight' })).toBeChecked();

  await all.click();
  await expect(all).toBeChecked();
  come.push({ TXN_TO: 'Newest payee' });
  await page.getByRole('button', { name: 'Refresh: To approve' }).dispatchEvent('click');
  await expect(page.getByText('Newest payee')).toBeVisible();
  await expect(all, 'nobody has chosen the newest').not.toBeChecked();
});

/**
 * The button keeps the name Ledger even while a view that the user saved is on show, so this works
 * for each of them.
 */
async function shape(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'View: Ledger' }).click();
  await page.getByRole('menuitem', { name: 'Shape this view' }).click();
}
/**
 * Doesn't wait for the outcome, because callers expect different ones: a message to confirm, or a
 * window that stays open when the name is taken.
 */
async function saveAs(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: 'Save as new' }).click();
  await page.getByLabel('Name').fill(name);
  await page.getByRole('dialog', { name: 'A new view' }).getByRole('button', { name: 'OK', exact: true }).click();
}

test('a user arranges a view and finds it again, and the bank accepts no second one with its name', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Ledger' }).click();
  await shape(page);
  await page.getByRole('dialog').getByRole('checkbox', { name: 'Balance' }).uncheck();
  await page.getByLabel('Filter').first().selectOption('Currency');
  await page.getByRole('dialog').getByLabel('EUR').check();
  await saveAs(page, 'Euro only');
  await page.getByRole('button', { name: 'OK', exact: true }).click();

  const views = page.getByLabel('Shown view');
  await views.selectOption('Euro only');
  await expect(page.locator(range)).toHaveText(/of 20,000/);
  await expect(page.getByRole('columnheader', { name: 'Balance' })).toHaveCount(0);
  await page.reload();
  await page.getByRole('tab', { name: 'Ledger' }).click();
  await expect(page.getByRole('heading', { name: 'Euro only' })).toBeVisible();

  // Hidden columns can come back, and a saved view wins over an earlier arrangement.
  await page.getByRole('button', { name: 'More: Kind' }).click();
  await page.locator('summary', { hasText: 'Columns' }).click();
  // This changes only the arrangement on the screen. Saving the view afterwards must hide the
  // column again, as the view itself leaves it out.
  await page.getByLabel('Balance').check();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('columnheader', { name: 'Balance' })).toBeVisible();
  await shape(page);
  await page.getByLabel('Filter').first().selectOption('Amount');
  await page.getByLabel('Condition').selectOption('>');
  await page.getByLabel('Amount >').fill('1000000');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(page.getByRole('columnheader', { name: 'Balance' })).toHaveCount(0);
  // The new filter leaves no rows to count, so the word of is missing from the line.
  await expect(page.locator(range)).not.toHaveText(/of/);

  await shape(page);
  // Differs from the saved name only in upper and lower case, which must not be enough for a
  // second view. The window stays open for another name.
  await saveAs(page, 'euro ONLY');
  await expect(page.getByRole('dialog', { name: 'A new view' })).toBeVisible();
});

test('the settings on show are always those of the view that is named above them', async ({ page, atBank }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Ledger' }).click();
  await shape(page);
  await saveAs(page, 'Mine');
  await page.getByRole('button', { name: 'OK', exact: true }).click();

  await shape(page);
  const views = page.getByRole('dialog').getByLabel('Shown view');
  const order = page.getByLabel('Sorted by').first();
  // An unsaved change. It must not pass to the other view when that one is loaded below.
  await order.selectOption('Amount');
  const { meddle } = atBank;
  // An empty object comes back for the settings of a view, so the switch to Mine fails and the
  // choice has to return to Ledger.
  atBank.meddle = ({ INPUT_ACTION }, answer) => (INPUT_ACTION === 'INIT_VIEW' ? '{}' : answer);
  await views.selectOption('Mine');
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(views.locator(':checked')).toHaveText('Ledger');
  atBank.meddle = meddle;
  await views.selectOption('Mine');
  // Delete is offered for the user's own view, so its appearance shows that the settings of Mine
  // have arrived. Only then does the order say anything.
  await expect(page.getByRole('button', { name: 'Delete' })).toBeVisible();
  await expect(order).toHaveValue('BOOKED_ON_TITLE');
});

test('the bank writes the list into files, as the user sees it', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Grids' }).click();
  await page.getByLabel('Equivalent in').selectOption('GBP');
  // Waits until the figures are converted. The last match is taken because a fund held in pounds
  // shows the same figure as its amount and as its worth.
  await expect(page.getByRole('gridcell', { name: '85,000.50' }).last()).toBeVisible();
  await page.getByRole('button', { name: 'More: Fund', exact: true }).click();
  // Keeps Government bonds and Blue chips, so case doesn't matter, and drops Gulf property, which
  // has no b.
  await page.getByLabel('Fund Contains').fill('b');
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(page.getByRole('gridcell', { name: 'Gulf property' })).toHaveCount(0);

  const file = page.waitForEvent('download');
  await page.getByRole('button', { name: 'More: Funds' }).click();
  await page.getByRole('menuitem', { name: 'Save as CSV' }).click();
  const text = await readFile(await (await file).path(), 'utf8');
  // The file starts with a byte order mark and separates its lines with CR and LF. Amounts stand
  // without thousands separators, so splitting at commas gives whole fields. The exact list also
  // rules out a line for the hidden fund.
  expect(text.split('\r\n').map((line) => line.split(',').slice(0, 5).join())).toEqual([
    '\uFEFFFund,Kind,Amount,Currency,Worth',
    'Government bonds,GOV,1200000.00,USD,935672.51',
    'Blue chips,EQT,85000.50,GBP,85000.50',
  ]);
});

test('a list that fails says why in the bank’s words, and tries again with fresh rows; longer figures widen their column', async ({
  page,
}) => {
  await logIn(page);
  // Read anew at each request, so assigning it switches the bank between refusing, answering
  // normally and sending long figures.
  let reply: 'refusal' | 'long' | undefined = 'refusal';
  const fresh: string[] = [];
  await page.route('**/ControllerServlet', async (route) => {
    const params = new URLSearchParams(route.request().postData() ?? '');
    if (params.get('WIDGET_ID') !== 'WGT_LEDGER' || params.get('INPUT_ACTION') !== 'INIT_DATA_ACTION') return route.continue();
    // Noted before the refusal is sent, so the failed attempt is counted as well.
    fresh.push(params.get('REFRESH_DATA') ?? '');
    if (reply === 'refusal') return route.fulfill({ json: { success: 'false', ERR_MESS: ['At most 90 days, please.'] } });
    const response = await route.fetch();
    const json = await response.json();
    if (reply === 'long') for (const row of json.response.value.ALL_RECORDS) row.AMOUNT = '112450750.25';
    return route.fulfill({ response, json });
  });
  await page.getByRole('tab', { name: 'Ledger' }).click();
  await expect(page.locator(range)).toContainText('At most 90 days, please.');
  reply = undefined;
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator(range)).toHaveText(/1 - \d+ of 100,000/);
  // The first attempt asks for no refresh, the one after Try again does.
  expect(fresh.slice(0, 2)).toEqual(['', 'Y']);

  reply = 'long';
  // Sorting makes the list load again, and this time the long figures come.
  await page.getByRole('button', { name: 'Partner', exact: true }).click();
  const figure = page.locator('vaadin-grid-cell-content', { hasText: '112,450,750.25' }).first();
  await expect(figure).toBeVisible();
  // A difference of 0 means that nothing is cut off. It is polled because the column may widen
  // only after the figure has been drawn.
  await expect.poll(() => figure.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0);
});

test('a list whose days the bank doesn’t name can be restricted to a period', async ({ page, atBank }) => {
  const asked: string[] = [];
  atBank.meddle = (params, answer) => {
    // An absent parameter would be noted as the word undefined, so the check below would show it.
    if (params.WIDGET_ID === 'WGT_GRID_CLASSIC' && params.INPUT_ACTION === 'INIT_DATA_ACTION') asked.push(String(params.FILTER_DATE_FIELD));
    return answer;
  };
  await logIn(page);
  await page.getByRole('tab', { name: 'Grids' }).click();
  await page.getByRole('tab', { name: 'Classic' }).click();
  const widget = page.locator('#WGT_GRID_CLASSIC');
  await widget.getByLabel('Days', { exact: true }).selectOption('Last week');
  await widget.getByRole('button', { name: 'Apply' }).click();
  // Only the latest request counts, since the list has already loaded without a period before
  // Apply is pressed.
  await expect.poll(() => asked.at(-1)).toBe('TRANSACTION_DATE');
});
