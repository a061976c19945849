/*
 * Playwright tests that drive the portal as a logged-in user: arranging widgets, idling, finishing
 * a draft, ordering cheques, approving payments and working by keyboard. Each test logs in for
 * itself through logIn and then goes through tabs and menus, with widget giving the part of the
 * page in which a list or button is looked up. The checks retry until they hold, so the order of
 * steps matters mostly where something must be set up before the page acts. Two tests also reach
 * beyond the page: one runs the browser's clock by hand, one replaces an answer of the bank
 * through atBank.
 */
import { type Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { demoSecrets } from '../sandbox/portal/data/companies';
import { desk, logIn } from './portal-login';
import { widget } from './portal-steps';

test.use(desk);

/**
 * The button's accessible name joins the action and the widget, as in "Close: Day at a glance", so
 * name and of have to be spelled as on the page.
 */
const tool = (page: Page, name: string, of: string) => widget(page, of).getByRole('button', { name: `${name}: ${of}` });
/**
 * Columns count from 0. The headings come in page order, so comparing them with a list checks both
 * which widgets stand in a column and their sequence.
 */
const namesIn = (page: Page, column: number) => page.locator('.column').nth(column).getByRole('heading');

test('the user arranges the widgets, and finds them so again', async ({ page }) => {
  await logIn(page);
  // A row's accessible name is made from its cells, so the pattern ties the amount to Payroll.
  // Waiting for it also means that Balances has its content before it becomes the target of the
  // drag.
  await expect(widget(page, 'Balances').getByRole('row', { name: /Payroll.*12,900.00 USD/ })).toBeVisible();

  await widget(page, 'Waiting for you').getByRole('heading').dragTo(widget(page, 'Balances').getByRole('heading'));
  // A list given to toHaveText must match in number and order: the dragged widget now stands above
  // the one it was dropped on, and an extra widget in the column would fail the test.
  await expect(namesIn(page, 0)).toHaveText(['Waiting for you', 'Balances', 'Day at a glance']);
  await tool(page, 'Close', 'Day at a glance').click();
  await page.getByRole('button', { name: 'Drafts' }).click();
  await expect(namesIn(page, 1)).toHaveText(['Operating account', 'Drafts']);

  // Another tab is shown in between, so both columns have to come back as they were left: the
  // closed widget still gone, the added one still last.
  await page.getByRole('tab', { name: 'Transactions' }).click();
  await page.getByRole('tab', { name: 'Overview' }).click();
  await expect(namesIn(page, 0)).toHaveText(['Waiting for you', 'Balances']);
  await expect(namesIn(page, 1)).toHaveText(['Operating account', 'Drafts']);

  await tool(page, 'Full window', 'Operating account').click();
  // The full window is recognised by its computed style: fixed takes the widget out of its column,
  // static after Escape puts it back into the flow.
  await expect(widget(page, 'Operating account')).toHaveCSS('position', 'fixed');
  await page.keyboard.press('Escape');
  await expect(widget(page, 'Operating account')).toHaveCSS('position', 'static');
});

test('an idle user is asked, and logged out a minute later', async ({ page }) => {
  // The clock has to be replaced before the login. Timers that the page started earlier would run
  // on real time, and runFor would not move them.
  await page.clock.install();
  await logIn(page, 'layla');
  // Every request restarts the idle time, so the last of them must be over.
  await expect(page.locator('.waiting-lines')).toHaveCount(0);
  // Waits until the network has been quiet for half a second. A request ending later would restart
  // the idle time while the clock is being run, and the question would not be there after 13:10.
  await page.waitForLoadState('networkidle');
  const question = page.getByRole('dialog', { name: 'تنبيه' });
  // The format is minutes and seconds; timers that fall due within the 13 minutes and 10 seconds
  // fire on the way.
  await page.clock.runFor('13:10');
  await question.getByRole('button', { name: 'موافق' }).click();
  await expect(question).toBeHidden();
  // Answering has started the idle time anew, so the same span must bring the question back. This
  // time it is left unanswered.
  await page.clock.runFor('13:10');
  await expect(question).toBeVisible();
  // 61 seconds, one more than the minute the user has to answer.
  await page.clock.runFor('01:01');
  await expect(page).toHaveURL(/SESSION_EXPIRE/);
});

test('a draft is finished in a window, signed, and leaves the list of drafts', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Activity' }).click();
  await page.getByRole('tab', { name: 'Drafts' }).click();
  const drafts = widget(page, 'Drafts');
  await drafts.getByText('Blue Harbour Hotels').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Change' }).click();
  const form = page.getByRole('dialog', { name: 'Domestic transfer' });
  // Nothing is filled in before Continue: the values have to come from the draft itself.
  await form.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('One-time password').fill(demoSecrets.oneTimePassword);
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('Sent for approval.')).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();
  // The locator is evaluated afresh at each check, so this looks at the list as it is after
  // signing. It also holds when no element matches any more.
  await expect(drafts.getByText('Blue Harbour Hotels')).toBeHidden();
});

test('the lists beside a form show at once what it has changed at the bank', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Cheques', exact: true }).click();
  // The list has to be empty first, so that the Payroll found at the end can only come from this
  // order.
  await expect(widget(page, 'Requests')).toContainText('There is nothing here yet.');
  await page.getByRole('menuitem', { name: 'Order a cheque book' }).click();
  const form = page.getByRole('dialog', { name: 'Cheque book' });
  await form.getByLabel('Account').fill('Payroll');
  await form.getByLabel('Account').press('Enter');
  await form.getByRole('textbox', { name: 'Number of books' }).fill('2');
  await form.getByLabel('Cheques in each').selectOption('25');
  await form.getByLabel('Who collects them').fill('Omar Said');
  await form.getByLabel('Number of their ID').fill('784123');
  await form.getByRole('button', { name: 'Continue' }).click();
  await form.getByRole('button', { name: 'Order' }).click();
  await page.getByLabel('One-time password').fill(demoSecrets.oneTimePassword);
  await page.getByRole('button', { name: 'Sign and send' }).click();
  // No reload and no change of tab comes before this check: the list must fetch its new content by
  // itself.
  await expect(widget(page, 'Requests')).toContainText('Payroll');
});

test('on a magnified page, too, an approver reads each of several payments, and finds them again behind a number', async ({ page }) => {
  // As many CSS pixels as a window of 1280 by 800 leaves at a zoom of 200%.
  await page.setViewportSize({ width: 640, height: 400 });
  await logIn(page, 'karim');
  await page.getByRole('tab', { name: 'Approvals' }).click();
  const waiting = widget(page, 'All that waits');
  for (const payee of ['Anatolia Packaging', 'Tax reserve']) await waiting.getByRole('checkbox', { name: `Select: ${payee}` }).click();
  // The checkbox has the focus: arrow keys must not choose other payments.
  await page.keyboard.press('ArrowUp');
  await expect(waiting.getByText('2 selected')).toBeVisible();
  const approve = waiting.getByRole('button', { name: 'Approve', exact: true });
  // A ratio of 1 asks for the whole button within the window; one that is cut off at the edge
  // would fail.
  await expect(approve).toBeInViewport({ ratio: 1 });
  await approve.click();
  const question = page.getByRole('dialog', { name: 'Approve?' });
  // The patterns are matched against the articles in this order. The s flag lets the dot cross
  // line breaks, so account number, bank, debited account and reference may stand on separate
  // lines but must follow one another.
  await expect(question.getByRole('article')).toContainText([
    /DE44500105175407324931.*Elbmark Bank.*Operating account.*Invoice 2026-118/s,
    /Tax reserve/,
  ]);
  await question.getByRole('button', { name: 'Approve' }).click();
  // Exactly two entries, one outcome for each payment that was chosen.
  await expect(page.getByRole('dialog').getByRole('listitem')).toHaveText([/Approved/, /Approved/]);
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(waiting.getByText('2 selected')).toBeHidden();
  await page.getByRole('tab', { name: 'By product' }).click();
  // The number is itself the way to the payments it counts. Without exact, a 13 or 30 would match
  // too.
  await widget(page, 'Waiting for you').getByText('3', { exact: true }).click();
  await expect(page.getByRole('dialog', { name: 'Ready to release' }).getByText('Tax reserve')).toBeVisible();
});

test('the text of an approval is signed in a page of the bank’s own, which hands the signature over', async ({ page, atBank }) => {
  // The constant's name is also the key in the JSON below, by shorthand, so renaming it would
  // change the answer that the page gets.
  const DSA_DATA_STRING = 'Pay it';
  // Only the approval request that has no signature yet gets the text to sign. The later one
  // carries SIGNED_DATA and, like the other requests, keeps the bank's own answer.
  atBank.meddle = ({ INPUT_ACTION, SIGNED_DATA }, answer) =>
    INPUT_ACTION === 'AUTH_TXN' && !SIGNED_DATA ? JSON.stringify({ success: 'true', DSA_DATA_STRING }) : answer;
  await logIn(page, 'karim');
  await page.getByRole('tab', { name: 'Approvals' }).click();
  const waiting = widget(page, 'All that waits');
  await waiting.getByRole('checkbox', { name: 'Select: Anatolia Packaging' }).click();
  await waiting.getByRole('button', { name: 'Approve', exact: true }).click();
  // The wait starts before the click and is awaited after it; otherwise the popup could open
  // before anybody listens.
  const opened = page.waitForEvent('popup');
  await page.getByRole('dialog', { name: 'Approve?' }).getByRole('button', { name: 'Approve' }).click();
  const signing = await opened;
  await expect(signing.locator('#text')).toHaveText(DSA_DATA_STRING);
  await signing.locator('#code').fill('1');
  // The first AUTH_TXN request is over by now, since its answer is the text shown in the popup.
  // The one caught here is therefore the one sent after signing. A request without a body has null
  // as postData, hence the fallback.
  const approval = page.waitForRequest((request) => /INPUT_ACTION=AUTH_TXN/.test(request.postData() ?? ''));
  await signing.locator('#sign').click();
  // Form encoding turns the space into a plus, so "Pay it" arrives as "Pay+it". The signature must
  // follow directly and have at least one character.
  expect((await approval).postData()).toMatch(/ORIGINAL_DATA=Pay\+it&SIGNED_DATA=\w+.*DSA_FLAG=TRUE/);
});

test('an approver who uses only keyboard and screen reader gets the question and the outcome, and goes on in the list', async ({
  page,
}) => {
  await logIn(page, 'karim');
  await page.getByRole('tab', { name: 'Approvals' }).click();
  const waiting = widget(page, 'All that waits');
  await waiting.getByRole('checkbox', { name: 'Select: Anatolia Packaging' }).focus();
  await page.keyboard.press('Space');
  await waiting.getByRole('button', { name: 'Approve', exact: true }).press('Enter');
  const question = page.getByRole('dialog', { name: 'Approve?' });
  // The focus must lie on an element that itself contains payee and amount, since a screen reader
  // reads out what has the focus. On a button it would read only the label.
  await expect(question.locator(':focus')).toContainText(/Anatolia Packaging.*8,740.60 EUR/s);
  const approve = question.getByRole('button', { name: 'Approve' });
  // Unlike click, press does not wait until a button is enabled, so an Enter sent too early would
  // be lost. The same holds for Done below.
  await expect(approve).toBeEnabled();
  await approve.press('Enter');
  const outcome = page.getByRole('dialog', { name: 'Outcome' });
  await expect(outcome.locator(':focus')).toContainText('Approved.');
  const done = outcome.getByRole('button', { name: 'Done' });
  await expect(done).toBeEnabled();
  await done.press('Enter');
  await expect(outcome).toBeHidden();
  // After the dialog has closed, the focus has to return to the list; otherwise a keyboard user
  // would have to start again from the top of the page.
  await expect(waiting.locator('vaadin-grid')).toBeFocused();
  await waiting
    .getByRole('gridcell', { name: /^What would you like to do/ })
    .first()
    .focus();
  await page.keyboard.press('Enter');
  await expect(page.locator(':popover-open').getByRole('menuitem').first()).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(waiting.locator('vaadin-grid')).toBeFocused();
});

test('menus inside menus open and close by keyboard', async ({ page }) => {
  await logIn(page);
  const bar = page.getByRole('main').getByRole('menubar');
  await bar.getByRole('menuitem').first().focus();
  await page.keyboard.press('ArrowDown');
  // Lookup by role skips hidden elements, so once the menu is closed this finds nothing in it and
  // counts as hidden.
  const first = bar.getByRole('menu').first().getByRole('menuitem').first();
  await expect(first).toBeFocused();
  await page.keyboard.press('ArrowLeft');
  await expect(first).toBeHidden();
  // With the menu closed, the arrow moves along the bar to the second button. The next two keys go
  // back to the first and open its menu again.
  await page.keyboard.press('ArrowRight');
  await expect(bar.locator(':scope > button').nth(1)).toBeFocused();
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.press('ArrowDown');
  // An entry with popovertarget opens a menu of its own, and ArrowRight would go into that. From
  // an entry without one, the key has to move on to the next menu of the bar.
  await bar.locator(':popover-open > button:not([popovertarget])').first().focus();
  await page.keyboard.press('ArrowRight');
  await expect(bar.locator(':scope > [role=menu]').nth(1).getByRole('menuitem').first()).toBeFocused();
});
