/*
 * Drives the liquidity workspace with two users at once: a maker fills in forms, and an approver
 * in a separate browser session signs or rejects them. A record goes from the maker's window to
 * the approver's list, and its effect is then read in one of the two sessions, so the steps within
 * a test depend on their order. The helpers at the top find windows by their exact name, and a
 * step fails if another window is open. Answers of the bank can be dropped on the way, to see what
 * a second press does.
 */
import { devices, type Browser, type Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { colleague, desk, logIn, openWorkspace } from './portal-login';

// This holds for the whole file, though the answers are dropped in the first test alone.
test.use({ ...desk, expectedComplaint: /503/ });

/** After a press the buttons below a form take no other for three seconds. Here that time has always passed. */
async function enter(page: Page, user: string): Promise<Page> {
  // An init script takes effect from the next document that loads, so it has to be registered
  // before the login.
  await page.addInitScript(() => {
    let now = Date.now();
    // Each reading is 3000 ms after the one before: the first gives the start plus 3000, the
    // second the start plus 6000. Two presses are therefore at least three seconds apart for code
    // that asks `Date.now`. Timers and `new Date()` still follow the real clock.
    Date.now = () => (now += 3000);
  });
  await logIn(page, user);
  await page.getByRole('tab', { name: 'Liquidity', exact: true }).click();
  // Waits for the content of the tab, so that callers can press something at once.
  await expect(page.getByText('As of')).toBeVisible();
  return page;
}
/**
 * A new context has its own cookies and storage. With a second page in the maker's context, this
 * login would replace the maker's.
 */
const approver = async (browser: Browser): Promise<Page> => enter(await (await browser.newContext()).newPage(), 'karim');

/**
 * Exact, because a plain string also matches parts of a name without regard to case: "Loan
 * agreement" would find "Change of a loan agreement" too.
 */
const dialog = (page: Page, name: string) => page.getByRole('dialog', { name, exact: true });
/**
 * If a window has several buttons of this name, the last one in the document is pressed. Without
 * that choice Playwright refuses a locator with more than one match.
 */
const press = (page: Page, window: string, button: string) =>
  dialog(page, window).getByRole('button', { name: button, exact: true }).last().click();

/**
 * Fills in both accounts of an instruction window that is already open. The other fields stay as
 * the window offers them.
 */
async function instruct(page: Page, from: string, to: string): Promise<void> {
  const window = dialog(page, 'Sweep instruction');
  for (const [label, account] of [
    ['From', from],
    ['To', to],
  ]) {
    const field = window.getByRole('textbox', { name: label, exact: true });
    await field.fill(account);
    await field.press('Enter');
    // The masked number shows that the typed text has been replaced by an account. Without this
    // wait the next field would be filled while the first lookup is still under way.
    await expect(field).toHaveValue(/••••/);
  }
}

/**
 * Takes one item from the context menu of a row. The text may occur more than once on the page, so
 * the first match is used; the right tab has to be open before.
 */
async function choose(page: Page, row: string, item: string): Promise<void> {
  await page.getByText(row, { exact: true }).first().click({ button: 'right' });
  await page.getByRole('menu', { name: 'What would you like to do?' }).getByRole('menuitem', { name: item, exact: true }).click();
}

test('a structure is put together, ordered, signed by someone else, and paused; lost answers make no second one', async ({
  page,
  browser,
  atBank,
}) => {
  // Taken before the first change, so that the fixture's own function is put back after each loss.
  const { meddle } = atBank;
  /** The request reaches the bank, but its answer gets lost. The user presses again. */
  const pressTwice = async (window: string, button: string, lost: string, close: string, meanwhile = async () => {}) => {
    // Only the answer to the action `lost` is swallowed. Whatever else the page asks for meanwhile
    // is answered as usual.
    atBank.meddle = ({ INPUT_ACTION }, answer) => (INPUT_ACTION === lost ? undefined : answer);
    await press(page, window, button);
    await press(page, 'No answer from the bank', close);
    // Answers arrive again before the second press, which shows whether the work is taken as known
    // or as new.
    atBank.meddle = meddle;
    // Here the form can be altered, so that the second press sends something other than what the
    // bank already has.
    await meanwhile();
    await press(page, window, button);
  };
  await enter(page, 'amira');
  await page.getByRole('menuitem', { name: 'New structure' }).click();
  await instruct(page, 'Tax', 'Operating');
  await press(page, 'Sweep instruction', 'Add to structure');
  await press(page, 'Sweep structure', 'Add instruction');
  await instruct(page, 'Payroll', 'Investment');
  await dialog(page, 'Sweep instruction').getByLabel('How much').selectOption('Keep a balance');
  const kept = dialog(page, 'Sweep instruction').getByLabel('Amount, or balance to keep');
  await kept.fill('9000');
  // The first press sends 9,000 and its answer is lost; the second sends 5,000. The approver later
  // reads 5,000.00, so the second amount has replaced the first, and no further instruction was
  // made.
  await pressTwice('Sweep instruction', 'Add to structure', 'INSTR_SUBMIT', 'OK', () => kept.fill('5000'));
  await expect(dialog(page, 'Sweep instruction')).toBeHidden();
  await dialog(page, 'Sweep structure').getByLabel('Name').fill('Evening');
  await press(page, 'Sweep structure', 'Submit');
  // The tax instruction was added first. One step down puts Payroll before it.
  await dialog(page, 'Order').getByRole('button', { name: 'Down: Tax reserve' }).click();
  await expect(dialog(page, 'Order').getByRole('listitem')).toHaveText([/^\s*Payroll/, /^\s*Tax reserve/]);
  await press(page, 'Order', 'Try it');
  // With 5,000 to be kept, 7,900 moves, which fits a balance of 12,900. The flag `s` lets the dot
  // run across line breaks between the cells.
  await expect(dialog(page, 'What it would move now').locator('tbody tr')).toHaveText([/Payroll.*7,900.00 USD/s, /Tax.*215,600.00 EUR/s]);
  await press(page, 'What it would move now', 'Close');
  // Turns the order round after the bank has received Payroll before Tax reserve, so the second
  // submit is no plain repetition.
  const reorder = () => dialog(page, 'Order').getByRole('button', { name: 'Up: Tax reserve' }).click();
  await pressTwice('Order', 'Submit', 'MULTI_INSTR_SAVE_TXN', 'No', reorder);
  // With a new order of instructions it may be another structure: only its maker knows.
  const known = page.getByText(/^The bank has had this since/);
  // A press counts only after the time that people need to read the question.
  await expect(async () => {
    await page.getByRole('button', { name: 'The same one' }).click();
    // The short limit ends a round soon after a press that did not count, and `toPass` then
    // presses again.
    await expect(known).toBeVisible({ timeout: 1500 });
  }).toPass();
  await page.getByRole('button', { name: 'Done', exact: true }).click();

  const other = await approver(browser);
  await other.getByRole('tab', { name: 'To approve' }).click();
  // One entry, although the structure was submitted twice.
  await expect(other.getByText('Evening', { exact: true })).toHaveCount(1);
  await choose(other, 'Evening', 'Approve');
  // Payroll is still first. The answer "The same one" keeps the order that arrived with the first
  // press, not the one made after it.
  await expect(dialog(other, 'New sweep structure').locator('tbody tr')).toHaveText([
    /Payroll.*Keep a balance: 5,000.00 USD/s,
    /Tax reserve.*Everything/s,
  ]);
  await press(other, 'New sweep structure', 'Approve');
  // The wrong password comes first, to show that the signing window survives a refusal and takes
  // another one.
  for (const [password, answer] of [
    ['111111', 'This password is wrong.'],
    ['123456', 'It holds from now on.'],
  ]) {
    await dialog(other, 'Sign to approve').getByLabel('One-time password').fill(password);
    await press(other, 'Sign to approve', 'Approve');
    await expect(other.getByText(answer)).toBeVisible();
    // Only the refusal is closed here, as the signing window is needed once more.
    if (password === '111111') await other.getByRole('button', { name: 'OK' }).click();
  }

  await page.getByRole('tab', { name: 'Structures' }).click();
  // The chart has the same name, and may be there first.
  await expect(page.getByRole('gridcell', { name: 'Evening', exact: true })).toBeVisible();
  await choose(page, 'Evening', 'Change');
  await dialog(page, 'Sweep structure').getByLabel('Paused', { exact: true }).selectOption('Yes');
  // A pause needs its first day. Without one the form asks for it and sends nothing.
  await press(page, 'Sweep structure', 'Submit');
  await expect(dialog(page, 'Sweep structure').getByText('Enter Paused from')).toBeVisible();
  // Far ahead, so that the day is in the future whenever the test runs.
  await dialog(page, 'Sweep structure').getByRole('textbox', { name: 'Paused from' }).fill('31/12/2099');
  await press(page, 'Sweep structure', 'Submit');
  await expect(page.getByText('Pause of a sweep structure')).toBeVisible();
  await press(page, 'Receipt', 'Close');
  // The pause itself still needs a signature, and until then a further change of the structure is
  // refused.
  await choose(page, 'Evening', 'Change');
  await expect(page.getByText('waits for approval')).toBeVisible();
  await press(page, 'This can’t be done', 'OK');

  await page.getByRole('button', { name: 'Keep within a range' }).click();
  await page.getByRole('menu', { name: 'Keep within a range' }).getByRole('menuitem', { name: 'Change' }).click();
  await dialog(page, 'Sweep instruction').getByLabel('Most', { exact: true }).fill('30000');
  // Nothing is altered between these two presses, so the message that the bank has it already
  // comes without the question about "The same one".
  await pressTwice('Sweep instruction', 'Save change', 'MNG_STR_SAVE_TXN', 'No');
  await expect(page.getByText(/^The bank has had this since/)).toBeVisible();
});

test('a loan is drawn under an agreement, and the positions show it', async ({ page, browser }) => {
  await enter(page, 'amira');
  const other = await approver(browser);
  // Takes a filled form through the maker's password and then through the approver's. `window` is
  // the form's name for the maker, `row` the entry's text in the approver's list. Both pages stay
  // open for the next call.
  const sign = async (window: string, row: string) => {
    await press(page, window, 'Continue');
    await page.getByLabel('One-time password').fill('123456');
    await page.getByRole('button', { name: 'Confirm' }).click();
    await page.getByRole('button', { name: 'Done', exact: true }).click();
    // From the second call on, the approval tab is already open. Going by way of another tab makes
    // the click on it a real change, so the new entry can appear.
    await other.getByRole('tab', { name: 'Cash today' }).click();
    await other.getByRole('tab', { name: 'To approve' }).click();
    await choose(other, row, 'Approve');
    await other.getByLabel('One-time password').fill('123456');
    await press(other, 'Approve?', 'Approve');
    await expect(other.getByText('Approved, and carried out.')).toBeVisible();
    await other.getByRole('button', { name: 'Done' }).click();
  };
  // The same lookup as in `instruct`, but for a window and a field of choice.
  const lookUp = async (window: string, label: string, text: string) => {
    const field = dialog(page, window).getByRole('textbox', { name: label, exact: true });
    await field.fill(text);
    await field.press('Enter');
    await expect(field).toHaveValue(/••••/);
  };

  await page.getByRole('menuitem', { name: 'New loan agreement' }).click();
  const agreement = dialog(page, 'Loan agreement');
  await lookUp('Loan agreement', 'Lender', 'Tax');
  // The same account on both sides, to bring up the warning; it has to go once the borrower is
  // another.
  await lookUp('Loan agreement', 'Borrower', 'Tax');
  await expect(agreement.getByText('nobody lends to themselves')).toBeVisible();
  await lookUp('Loan agreement', 'Borrower', 'Operating');
  await expect(agreement.getByText('nobody lends to themselves')).toBeHidden();
  await agreement.getByRole('textbox', { name: 'Until' }).fill('31/12/2099');
  await agreement.getByLabel('Notice, in days').fill('30');
  // Exactly the amount that is drawn below, so the loan reaches the limit without going beyond it.
  await agreement.getByLabel('Lent at most').fill('15600');
  await agreement.getByLabel('Beyond the limit').selectOption('The loan is refused');
  await agreement.getByLabel('When a loan is due').selectOption('It is paid back');
  await agreement.getByLabel('Part of it may be paid back').selectOption('Yes');
  await sign('Loan agreement', 'Operating account •••• 1901');

  await page.getByRole('tab', { name: 'Loans', exact: true }).click();
  await choose(page, 'A1', 'Change');
  // A locator is looked up anew at each use, so this constant also serves when the window is
  // opened again further down.
  const change = dialog(page, 'Change of a loan agreement');
  await press(page, 'Change of a loan agreement', 'Continue');
  await expect(page.getByText('You have changed nothing yet.')).toBeVisible();
  await press(page, 'This can’t be done', 'OK');
  await change.getByLabel('When a loan is due').selectOption('It goes on');
  // A loan that goes on needs a number of months, so the form stops here until one is given.
  await press(page, 'Change of a loan agreement', 'Continue');
  await expect(change.getByText('Enter for how long the loan goes on.')).toBeVisible();
  await change.getByLabel('Months').fill('1');
  await press(page, 'Change of a loan agreement', 'Continue');
  await expect(page.getByLabel('One-time password')).toBeVisible();
  // The wait starts before the press, as it does not see earlier requests. The action has to stand
  // before the reference in the body; a request without a body counts as empty text and does not
  // match.
  const letGo = page.waitForRequest((request) => /INPUT_ACTION=CANCEL_TXN.*INPUT_REFERENCE_NO=A1/.test(request.postData() ?? ''));
  await press(page, 'Change of a loan agreement', 'Cancel');
  await page.getByRole('button', { name: 'Yes' }).click();
  await letGo;

  await choose(page, 'A1', 'Its loans');
  await press(page, 'Loans', 'Draw a loan');
  const drawdown = dialog(page, 'Loan drawdown');
  await drawdown.getByLabel('Terms').selectOption('Lend');
  // The terms decide which side the lender is on, and that account is filled in. Only the other
  // one is left to look up.
  await expect(drawdown.getByRole('textbox', { name: 'From' })).toHaveValue(/Tax reserve/);
  await lookUp('Loan drawdown', 'To', 'Operating');
  await drawdown.getByLabel('Amount').fill('15600');
  await drawdown.getByLabel('For days').fill('30');
  await drawdown.getByLabel('Base rate').selectOption('EUR, overnight');
  await drawdown.getByLabel('Earlier payments').selectOption('No');
  await sign('Loan drawdown', 'Operating account •••• 1901');

  await choose(page, 'A1', 'Its loans');
  // The heading and one loan. A list of texts also fixes the number of rows, so a second loan
  // would fail here.
  await expect(dialog(page, 'Loans').getByRole('row')).toHaveText([/Amount/, /15,600.00 EUR/]);
  await press(page, 'Loans', 'Close');

  const given = page.getByRole('region', { name: 'Loans between companies' });
  await given.getByRole('button', { name: /^Refresh/ }).click();
  await given.getByText(/Operating account/).click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Change its agreement' }).click();
  await expect(change).toContainText('A1');
  await press(page, 'Change of a loan agreement', 'Cancel');

  // Records that were looked up have the same menu as in their own list.
  await page.getByRole('menuitem', { name: 'Look up' }).click();
  const found = dialog(page, 'Look up');
  await found.getByLabel('What').selectOption('Loan agreements');
  await found.getByText(/Operating account/).click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Change' }).click();
  await expect(change).toContainText('A1');
  await press(page, 'Change of a loan agreement', 'Cancel');
  await press(page, 'Look up', 'Close');

  await page.getByRole('tab', { name: 'Cash today' }).click();
  const positions = page.getByRole('region', { name: 'Cash today' });
  // The trial in the first test moved 215,600.00 as everything in this account. Less the loan of
  // 15,600 that leaves 200,000.
  await expect(positions.getByRole('row', { name: /^Tax reserve/ })).toContainText('200,000.00');
  await positions.getByRole('button', { name: 'USD' }).click();
  await page.getByRole('menuitem', { name: 'EUR' }).click();
  await expect(positions.getByRole('columnheader', { name: 'In EUR' }).first()).toBeVisible();
  await positions.getByRole('button', { name: '200,000.00' }).click();
  // The window has the number in full, while lists show only its last four digits.
  await expect(dialog(page, 'Account')).toContainText('001204829077');
});

test('one user makes a sweep calendar, and another approves it in its window', async ({ page, browser }) => {
  await enter(page, 'amira');
  await page.getByRole('menuitem', { name: 'Calendars' }).click();
  await page.getByRole('menuitem', { name: 'New', exact: true }).last().click();
  const calendar = dialog(page, 'New calendar');
  await calendar.getByLabel('Code').fill('PAYDAYS');
  await calendar.getByLabel('Description').fill('Pay days');
  // Next year, so that the chosen day lies ahead. The 15 that is pressed belongs to January, as
  // the approver's 15/01 shows.
  await calendar.getByLabel('Year').selectOption(String(new Date().getFullYear() + 1));
  await calendar.getByText('15', { exact: true }).click();
  await press(page, 'New calendar', 'Submit');
  await page.getByRole('button', { name: 'OK' }).click();

  const other = await approver(browser);
  await other.getByRole('menuitem', { name: 'Calendars' }).click();
  await other.getByRole('menuitem', { name: 'All', exact: true }).click();
  const window = dialog(other, 'Sweep calendars');
  await window.getByRole('tab', { name: 'To approve' }).click();
  await window.getByText('PAYDAYS').click({ button: 'right' });
  await other.getByRole('menuitem', { name: 'Approve' }).click();
  await expect(dialog(other, 'Approve these days?')).toContainText(`15/01/${new Date().getFullYear() + 1}`);
  await press(other, 'Approve these days?', 'Approve');
  // Approval takes the entry out of this list, and the next tab of the same window has to show it.
  await expect(window.getByText('PAYDAYS')).toBeHidden();
  await window.getByRole('tab', { name: 'Calendars' }).click();
  await expect(window.getByText('PAYDAYS')).toBeVisible();
});

test('on a phone the approver rejects a structure, and its maker reads why and corrects it', async ({ page, browser }) => {
  // Opens one tab of a workspace in a phone session of its own. The device profile also switches
  // on touch, without which `tap` fails.
  const onPhone = async (user: string, workspace: string, tab: string): Promise<Page> => {
    const phone = await colleague(browser, user, devices['Pixel 7']);
    await openWorkspace(phone, workspace);
    await phone.getByRole('tab', { name: tab }).tap();
    return phone;
  };
  await enter(page, 'amira');
  await page.getByRole('menuitem', { name: 'New structure' }).click();
  await instruct(page, 'Tax', 'Operating');
  await press(page, 'Sweep instruction', 'Add to structure');
  await dialog(page, 'Sweep structure').getByLabel('Name').fill('Evening');
  await press(page, 'Sweep structure', 'Submit');
  // The receipt shows that the structure has been submitted, so the approver's list can contain
  // it.
  await expect(dialog(page, 'Receipt')).toBeVisible();

  const approver = await onPhone('karim', 'Liquidity', 'To approve');
  // Three presses with the same name: the first opens the entry, the second asks for the reason,
  // the third sends it.
  await approver.getByRole('button', { name: 'Reject' }).first().tap();
  await expect(approver.getByText('Tax reserve •••• 9077')).toBeVisible();
  await approver.getByRole('button', { name: 'Reject' }).last().tap();
  await approver.getByLabel('Reason for the rejection').fill('Keep some');
  await approver.getByRole('button', { name: 'Reject' }).last().tap();
  await approver.getByRole('button', { name: 'OK' }).tap();
  // Another entry has to be on show first. In a list that is still loading, "Evening" would be
  // hidden in any case.
  await expect(approver.getByText('Payroll •••• 7730')).toBeVisible();
  await expect(approver.getByText('Evening')).toBeHidden();

  const maker = await onPhone('amira', 'Activity', 'Rejected');
  await maker.getByRole('button', { name: 'More: Evening' }).tap();
  await maker.getByText('Change', { exact: true }).tap();
  await expect(maker.getByText('Keep some')).toBeVisible();
  await maker.getByRole('button', { name: 'Submit' }).tap();
  await expect(maker.getByText(/Sent with your changes/)).toBeVisible();
});
