/*
 * Runs the portal for desktop browsers in its two forms, jqtbs and jqui, and checks lists, forms,
 * tiles, windows, focus and the Back button. A test names the framework with give before it logs
 * in, and a hook clears that setting after each test. The two longest walks share pay and logOut.
 * Several tests replace atBank.meddle to shorten pages or spoil answers, and put a working one
 * back where the list has to recover.
 */
import { type Page } from '@playwright/test';
import { demoSecrets } from '../sandbox/portal/data/companies';
import type { Meddle } from '../sandbox/portal/meddle';
import { expect, test } from './fixtures';
import { desk, logIn } from './portal-login';
import { widget } from './portal-steps';

// A list may ask for its rows while its user logs out.
test.use({ ...desk, expectedComplaint: /403/ });

// The bank runs in this process and reads this setting: every browser then gets the same portal.
const give = (framework: string) => void (process.env.FRAMEWORK = framework);
// The setting belongs to the process, so it would otherwise carry over into the next test. It is
// deleted because process.env turns what is assigned to it into text, even undefined.
test.afterEach(() => void delete process.env.FRAMEWORK);

/** From an account's menu to the word that the payment waits for approval. */
async function pay(page: Page): Promise<void> {
  // Starts by choosing the tab, so it can be called from any workspace that shows the tabs.
  await page.getByRole('tab', { name: 'Payments', exact: true }).click();
  await page
    .getByRole('button', { name: /^What would you like to do\? Operating account/ })
    .first()
    .click();
  await page.getByRole('menuitem', { name: 'Transfer between accounts' }).click();
  const form = page.getByRole('dialog', { name: 'Transfer between accounts' });
  // The last thing that the form asks the bank: until then its buttons ignore presses.
  await expect(form.getByText('Left of today’s limit')).toBeVisible();
  await form.getByTitle('Select Pay to').click();
  const accounts = page.getByRole('dialog', { name: 'Pay to' });
  // The keyboard alone is enough, and shows which account is chosen.
  await accounts.getByLabel('Select: Payroll').press('Space');
  await expect(accounts.getByLabel('Select: Payroll')).toBeChecked();
  await accounts.getByRole('button', { name: 'Select', exact: true }).press('Enter');
  await form.getByLabel('Debit amount', { exact: true }).fill('77');
  // Leaving the field makes the form work out the other amount: 77 becomes 83.55, a rate of about
  // 1.085. Waiting for that figure keeps Continue from being pressed on a half-filled form.
  await form.getByLabel('Debit amount', { exact: true }).press('Tab');
  await expect(form.getByLabel('Credit amount', { exact: true })).toHaveValue('83.55');
  await form.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('One-time password').fill(demoSecrets.oneTimePassword);
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('Sent for approval.')).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();
  // The focus returns to the list, though that was drawn anew meanwhile.
  await expect(page.getByRole('button', { name: /^What would you like to do\? Operating account/ }).first()).toBeFocused();
}

async function logOut(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Log out' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByText('You are logged out.')).toBeVisible();
  // Checked while the notice is still open: the account data must be gone before the user presses
  // OK, not merely after the login page has loaded.
  await expect(page.getByText('Payroll')).toHaveCount(0);
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page).toHaveURL(/login\.html/);
}

test('responsive: lists are sorted, filtered and grouped, a closed widget comes back, Back leads to the last workspace', async ({
  page,
}) => {
  give('jqtbs');
  await logIn(page);
  const balances = widget(page, 'Balances');
  // Looked up anew at each use, so it means whichever row is first after sorting.
  const first = balances.locator('tbody tr').first();
  await balances.getByRole('button', { name: 'Account', exact: true }).click();
  await expect(first).toContainText('Investment reserve');
  await balances.getByRole('button', { name: 'More: Account' }).click();
  await page.getByLabel('Account Contains').fill('pay');
  await page.getByRole('button', { name: 'Apply' }).click();
  // The filter ignores case: "pay" finds Payroll and leaves that one row of eight.
  await expect(balances.locator('tbody tr')).toHaveCount(1);
  await balances.getByRole('button', { name: 'Clear: Account' }).click();
  await expect(balances.getByText('Rows 1 - 8 of 8')).toBeVisible();

  await balances.getByRole('button', { name: 'More: Number' }).click();
  await page.getByRole('button', { name: 'Earlier' }).click();
  // nth counts from 0, so Number has to be the second column after one move towards the start.
  await expect(balances.getByRole('columnheader').nth(1)).toContainText('Number');
  await balances.getByRole('columnheader', { name: 'Type' }).dragTo(balances.getByRole('columnheader', { name: 'Account' }));
  await expect(balances.getByRole('columnheader').first()).toContainText('Type');

  await balances.getByRole('button', { name: 'Close: Balances' }).click();
  // The button's name includes the count. It says 2 because one other widget was closed already.
  const closed = page.getByRole('button', { name: 'Closed widgets 2' });
  await expect(closed).toBeVisible();
  await page.getByRole('tab', { name: 'Help page' }).click();
  // The button belongs to its workspace: it goes away on another tab and is back, with its count,
  // on return.
  await expect(closed).toBeHidden();
  await page.getByRole('tab', { name: 'Accounts', exact: true }).first().click();
  await closed.click();
  await page.getByRole('dialog', { name: 'Closed widgets' }).getByText('Balances').click();
  await expect(balances).toContainText('Payroll');

  await page.getByRole('tab', { name: 'Approvals', exact: true }).click();
  const waiting = widget(page, 'All that waits');
  const ofPayments = waiting.getByRole('row', { name: /Domestic transfer|International transfer|Transfer between/ });
  await waiting.getByLabel('Select all: Payments').check();
  // The expected number is counted from the rows of the three payment kinds, so it holds whatever
  // the data contains. It is read while the group is open; folding it below removes those rows
  // from the page.
  await expect(waiting.locator('.vq-selected p')).toHaveText(`${await ofPayments.count()} selected`);
  await waiting.getByRole('button', { name: 'Payments', exact: true }).click();
  await expect(ofPayments).toHaveCount(0);

  await page.getByRole('tab', { name: 'Ledger', exact: true }).click();
  await page.getByRole('tab', { name: 'By currency' }).click();
  const ledger = widget(page, 'Ledger by currency');
  // click is used because this press is answered with a notice. check would also insist that the
  // box is ticked straight afterwards.
  await ledger.getByLabel('Select all: Currency: GBP').click();
  await page.getByRole('dialog', { name: 'Please note' }).getByRole('button', { name: 'OK' }).click();
  await expect(ledger.getByLabel('Select all: Kind: Card')).toBeChecked();
  await ledger.getByText('Currency: GBP').click();
  await ledger.getByText('Currency: AED').click();
  await ledger.getByText('Kind: Card').click();
  // The name tells how many rows are drawn: one press takes it from 10 to 20 of 3,333, not to the
  // whole group.
  await ledger.getByRole('button', { name: '10 of 3,333 – More' }).click();
  await expect(ledger.getByRole('button', { name: '20 of 3,333 – More' })).toBeVisible();

  await pay(page);
  // Three steps lead from Payments through Ledger and Approvals to Accounts. The tab within Ledger
  // and the windows that pay opened and closed must not count as steps, or this would end
  // elsewhere.
  for (let step = 0; step < 3; step++) await page.goBack();
  await expect(page.getByRole('tab', { name: 'Accounts', exact: true }).first()).toHaveAttribute('aria-selected', 'true');
  await logOut(page);
});

test('classic: a row of boxes filters a list, a payment is made, and the page says goodbye', async ({ page }) => {
  give('jqui');
  await logIn(page);
  const balances = widget(page, 'Balances');
  await balances.getByLabel('Filter: Account').fill('pay');
  await balances.getByLabel('Filter: Account').press('Enter');
  await expect(balances.getByText('Rows 1 - 1 of 1')).toBeVisible();
  // The list has been drawn again by now, and the box must still hold its text.
  await expect(balances.getByLabel('Filter: Account')).toHaveValue('pay');
  // The user goes on before the rows have arrived, and loses nothing.
  await page.keyboard.press('Tab');
  // With 50 ms between keys, the five digits take about a quarter of a second, so typing can
  // overlap with the arrival of the rows.
  await page.keyboard.type('12900', { delay: 50 });
  await page.keyboard.press('Tab');
  await expect(balances.getByRole('button', { name: /^Available: =/ })).toBeVisible();
  // The second Tab had moved on to this box, and a redraw of the list must not take the focus away
  // from it.
  await expect(balances.getByLabel('Filter: Number')).toBeFocused();

  await page.getByRole('tab', { name: 'Invoices', exact: true }).click();
  const invoices = widget(page, 'Received');
  await invoices.getByLabel('Select: HF-1001').check();
  await invoices.getByRole('button', { name: 'Refresh' }).click();
  // Reading another invoice doesn't add it to the payment.
  await invoices.getByRole('button', { name: 'HF-1002', exact: true }).press('Enter');
  await page.getByRole('dialog', { name: 'Invoice' }).getByRole('button', { name: 'Close' }).last().click();
  // One selected row shows two things: the tick on the first invoice outlived the refresh, and
  // opening the second didn't add another.
  await expect(invoices.locator('.vq-selected p')).toHaveText('1 selected');
  await pay(page);
  await logOut(page);
});

test('template files of the bank draw lists, forms and tiles, and the widget gets what is typed there', async ({ page, atBank }) => {
  give('jqui');
  await logIn(page);
  await page.getByRole('tab', { name: 'Own files' }).click();
  const cash = widget(page, 'Cash to hand in');
  // An Arabic-Indic seven has to be understood as a number: 7 × 50 = 350.
  await cash.getByLabel('Pieces: 50').fill('٧');
  await page.keyboard.press('Tab');
  await expect(cash.getByRole('row', { name: '350.00 EUR' })).toBeVisible();
  await cash.getByRole('button', { name: /^View/ }).click();
  await page.getByRole('menuitem', { name: 'Add a row' }).click();
  // Typed without naming a field, so this works only if the new row has taken the focus. Tab then
  // leads from the value to the pieces: 200 × 2 = 400.
  await page.keyboard.type('200');
  await page.keyboard.press('Tab');
  await page.keyboard.type('2');
  await page.keyboard.press('Tab');
  await expect(cash.getByRole('row', { name: '400.00 EUR' })).toBeVisible();
  // In another order, nothing of it is lost.
  await cash.getByRole('button', { name: 'Worth', exact: true }).click();
  await expect(cash.getByRole('columnheader', { name: 'Worth' })).toHaveAttribute('aria-sort', 'ascending');
  for (const worth of ['350.00 EUR', '400.00 EUR']) await expect(cash.getByRole('row', { name: worth })).toBeVisible();
  await cash.getByLabel('Select: 50').check();
  await cash.getByRole('button', { name: 'Take out' }).click();
  // Three rows are left of four: the three from the start and the added one, less the row for 50.
  await expect(cash.getByText('Rows 1 - 3 of 3')).toBeVisible();

  await page.getByRole('combobox', { name: 'Branch' }).selectOption('Abu Dhabi');
  await page.getByLabel('Whom you want to see').fill('Mona');
  await page.getByRole('button', { name: 'Ask for it' }).click();
  await expect(page.getByText('You would see Mona in Abu Dhabi.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();

  await page.getByRole('tab', { name: 'Tiles' }).click();
  const tiles = widget(page, 'Accounts as tiles');
  await expect(tiles.getByRole('article')).toHaveCount(6);
  // Kept so that the handler in place before the failure can be put back for the second try.
  const { meddle } = atBank;
  atBank.meddle = () => '{}';
  // With every answer empty, page 2 can't load. The list has to offer another try and keep the six
  // tiles it has; once answers are back, the same button brings the remaining 8 - 6 = 2.
  await tiles.getByRole('button', { name: '2', exact: true }).click();
  await expect(tiles.getByRole('button', { name: 'Try again' })).toBeVisible();
  // The first rows still stand there.
  await expect(tiles.getByText('Rows 1 - 6 of 8')).toBeVisible();
  atBank.meddle = meddle;
  await tiles.getByRole('button', { name: '2', exact: true }).click();
  await expect(tiles.getByRole('article')).toHaveCount(2);
});

test('at 320 pixels, a window shows the buttons for all chosen rows, and a column’s menu has room', async ({ page }) => {
  give('jqtbs');
  // Set before the login, so the portal is first drawn at this width.
  await page.setViewportSize({ width: 320, height: 480 });
  await logIn(page, 'karim');
  await page.getByRole('menuitem', { name: 'Summaries' }).click();
  await page.getByRole('menuitem', { name: 'All alerts' }).click();
  const alerts = page.getByRole('dialog', { name: 'All alerts' });
  await alerts.getByLabel('Select all').check();
  await expect(alerts.getByText('5 selected')).toBeInViewport();
  // A ratio of 1 demands that the whole button is in view; without it, a visible edge would be
  // enough.
  await expect(alerts.getByRole('button', { name: 'Delete' })).toBeInViewport({ ratio: 1 });

  await alerts.getByRole('button', { name: 'Columns' }).click();
  await page.getByRole('menuitem', { name: 'Alert', exact: true }).click();
  await expect(page.locator('.column-menu').getByRole('button', { name: 'Apply' })).toBeInViewport({ ratio: 1 });
});

test('rows of two pages are deleted together, and an emptied last page doesn’t go on showing them', async ({ page, atBank }) => {
  give('jqtbs');
  // Pages of three split the five alerts into rows 1 to 3 and 4 to 5.
  atBank.meddle = (_, answer) => answer.replaceAll(/("FLD_RECORDS_PER_PAGE":)"\d+"/g, '$1"3"');
  await logIn(page, 'karim');
  await page.getByRole('menuitem', { name: 'Summaries' }).click();
  await page.getByRole('menuitem', { name: 'All alerts' }).click();
  const alerts = page.getByRole('dialog', { name: 'All alerts' });
  await alerts
    .getByRole('checkbox', { name: /^Select:/ })
    .first()
    .check();
  await alerts.getByRole('button', { name: '2', exact: true }).click();
  await expect(alerts.getByText('Rows 4 - 5 of 5')).toBeVisible();
  // Takes the two rows of this page, not the whole list: with the one ticked on page 1 that makes
  // 3, where all would be 5.
  await alerts.getByLabel('Select all').check();
  await expect(alerts.getByText('3 selected')).toBeVisible();
  await alerts.getByRole('button', { name: 'Delete' }).click();
  // 5 - 3 = 2 rows fit on one page, so page 2 no longer exists and the list has to fall back to
  // page 1.
  await expect(alerts.getByText('Rows 1 - 2 of 2')).toBeVisible();
});

test('rows stay chosen when a refresh fails, and when the user goes to the next page and sorts the list', async ({ page, atBank }) => {
  give('jqtbs');
  const smallPages: Meddle = (_, answer) => answer.replaceAll(/("FLD_RECORDS_PER_PAGE":)"\d+"/g, '$1"3"');
  atBank.meddle = smallPages;
  await logIn(page, 'karim');
  await page.getByRole('tab', { name: 'Approvals', exact: true }).click();
  const waiting = widget(page, 'All that waits');
  await waiting.getByLabel('Select: City Power').check();
  // From here every answer is empty, so the refresh fails while a row is chosen.
  atBank.meddle = () => '{}';
  await waiting.getByRole('button', { name: 'Refresh' }).click();
  await expect(waiting.getByRole('button', { name: 'Try again' })).toBeVisible();
  atBank.meddle = smallPages;
  await waiting.getByRole('button', { name: '2', exact: true }).click();
  await waiting.getByLabel('Select: Nile Textiles').check();
  // The count includes the row ticked on page 1 before the failure, though page 2 is the one
  // shown.
  await expect(waiting.getByText('2 selected')).toBeVisible();
  await waiting.getByRole('button', { name: 'Amount', exact: true }).click();
  // Matches ascending as well as descending: what matters is that the list was sorted anew and the
  // two rows are still chosen.
  await expect(waiting.getByRole('columnheader', { name: 'Amount' })).toHaveAttribute('aria-sort', /ending/);
  await expect(waiting.getByText('2 selected')).toBeVisible();
});

test('amounts always stand below their own currency, also when the bank doesn’t answer; rows without a heading name it', async ({
  page,
  atBank,
}) => {
  give('jqtbs');
  await logIn(page);
  await page.getByRole('tab', { name: 'Grids' }).click();
  const funds = widget(page, 'Funds');
  // The first amounts have to be there before answers are spoiled, as the test is about what stays
  // on screen.
  await expect(funds.getByText('271,250.00')).toBeVisible();
  // Empties just the answers to requests for GBP; others pass through unchanged.
  atBank.meddle = ({ CURRENCY_CD }, answer) => (CURRENCY_CD === 'GBP' ? '{}' : answer);
  await page.getByLabel('Equivalent in').selectOption('GBP');
  await expect(funds.getByRole('button', { name: 'Try again' })).toBeVisible();
  // No amounts in GBP have arrived, so the heading must go on naming the currency of the figures
  // below it, whatever the selection says.
  await expect(funds.getByRole('button', { name: 'Worth USD', exact: true })).toBeVisible();
  // In the narrow layout the label on each cell takes the place of the heading and has to name the
  // same currency.
  await page.setViewportSize({ width: 400, height: 800 });
  await expect(funds.locator('[data-label="Worth USD"]').first()).toBeVisible();
});

test('Back leaves a menu, then a form, which asks first, and only then the workspace', async ({ page }) => {
  give('jqtbs');
  await logIn(page);
  await page.getByRole('tab', { name: 'Payments', exact: true }).click();
  const menu = page.getByRole('button', { name: /^What would you like to do\? Operating account/ }).first();
  const entry = page.getByRole('menuitem', { name: 'Transfer between accounts' });
  await menu.click();
  await expect(entry).toBeVisible();
  // The open menu takes this first Back for itself, and the workspace stays.
  await page.goBack();
  await expect(entry).toBeHidden();

  await menu.click();
  await entry.click();
  const form = page.getByRole('dialog', { name: 'Transfer between accounts' });
  await form.getByLabel('Debit amount', { exact: true }).fill('77');
  await page.goBack();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  // Answering No keeps the form and its entry. The pattern looks at the start alone, so decimals
  // added by formatting don't matter.
  await expect(form.getByLabel('Debit amount', { exact: true })).toHaveValue(/^77/);
  // The refused Back must not use up the step: a second one has to ask again.
  await page.goBack();
  await page.getByRole('button', { name: 'Yes', exact: true }).click();
  await expect(form).toBeHidden();
  // Leaving the form ends in the workspace it was opened from; it takes one more Back to reach
  // Accounts.
  await expect(page.getByRole('tab', { name: 'Payments', exact: true })).toHaveAttribute('aria-selected', 'true');

  await page.goBack();
  await expect(page.getByRole('tab', { name: 'Accounts', exact: true }).first()).toHaveAttribute('aria-selected', 'true');
});

test('at 200 %, keys never lead to a row that a bar or the header covers', async ({ page }) => {
  give('jqtbs');
  // Half of 1280 by 800 in each direction, which is the room such a window has left at 200 %.
  await page.setViewportSize({ width: 640, height: 400 });
  await logIn(page, 'karim');
  await page.getByRole('tab', { name: 'Approvals', exact: true }).click();
  // Choosing a row brings up the bar that could cover others, and leaves the focus in the list,
  // where the key presses below begin.
  await page.getByLabel('Select: City Power').press('Space');
  await expect(page.getByText('1 selected')).toBeVisible();
  // Runs in the browser, so it can't use variables of the test. It asks which element lies at the
  // middle of the focused one: with left 100 and width 40, that is x = 120. The element itself or
  // something inside it counts as uncovered. A point outside the window yields null, which
  // contains answers with false, so a focused element that was not scrolled into view counts as
  // covered too.
  const isCovered = () => {
    const { left, top, width, height } = document.activeElement!.getBoundingClientRect();
    return !document.activeElement!.contains(document.elementFromPoint(left + width / 2, top + height / 2));
  };
  // Goes twelve steps down and then twelve back, as moving up can bring a row under the header and
  // moving down under a bar at the bottom.
  for (const key of ['Tab', 'Shift+Tab']) {
    for (let step = 0; step < 12; step++) {
      await page.keyboard.press(key);
      expect(await page.evaluate(isCovered)).toBe(false);
    }
  }
});
