/*
 * Follows payments through approval, rejection, correction and release, with several people at
 * work on the same bank. Each person has a separate browser context, so their sessions don't mix,
 * while what one does shows up in the lists of the others. The helpers find a transaction by text
 * in its row and press buttons in the topmost open dialog. That makes order matter: a dialog has
 * to be open, or gone again, before the next press.
 */
import type { Browser, Locator, Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { logIn, openWorkspace } from './portal-login';

// Two people log in, one after the other.
test.describe.configure({ timeout: 60_000 });

/** After a press the buttons below a form take no other for three seconds. Here that time has always passed. */
async function enter(page: Page, user: string): Promise<Page> {
  // The script has to be registered before logIn loads a page, because it runs ahead of the
  // scripts of each page loaded afterwards.
  await page.addInitScript(() => {
    let now = Date.now();
    // Each call moves the clock on by 3000 ms: the first returns the start time plus 3000, the
    // second plus 6000. Two readings are thus at least three seconds apart, however fast the test
    // runs.
    Date.now = () => (now += 3000);
  });
  await logIn(page, user);
  return page;
}
/** Someone else at the same bank, with a phone of their own. */
async function colleague(browser: Browser, user: string): Promise<Page> {
  // A new context has its own cookies and storage, so this login doesn't replace the one in the
  // test's own page.
  const phone = await browser.newContext();
  return enter(await phone.newPage(), user);
}

const transaction = (page: Page, name: string): Locator => page.locator('.vq-row', { hasText: name });
/** Presses a button in the window on top. */
const press = (page: Page, name: string): Promise<void> =>
  page.locator('dialog[open]').last().getByRole('button', { name, exact: true }).tap();
const answer = (page: Page): Locator => page.locator('#wrapper-owner_CONTAINER_VYR_CONFIRM');

/**
 * Waits until the answer has closed, because press takes the last open dialog and could otherwise
 * hit this one again. The button's name is a parameter for users whose portal is in Arabic.
 */
async function expectAnswer(page: Page, text: string, done = 'Done'): Promise<void> {
  await expect(answer(page)).toContainText(text);
  await press(page, done);
  await expect(answer(page)).toBeHidden();
}

/**
 * Opens the question from the row and confirms it. The heading is awaited in between, since the
 * row and the dialog both have a button named Approve. It returns without waiting for the outcome,
 * which callers check themselves.
 */
async function approve(page: Page, name: string): Promise<void> {
  await transaction(page, name).getByRole('button', { name: 'Approve' }).tap();
  await expect(page.getByRole('heading', { name: 'Approve?' })).toBeVisible();
  await press(page, 'Approve');
}

test('a large payment needs two approvers, and then a signature to leave', async ({ page, browser }) => {
  const second = await colleague(browser, 'sami');
  await enter(page, 'dana');
  await page.getByRole('button', { name: 'Waiting for approval' }).tap();
  await page.getByRole('button', { name: 'Payments, To approve: 2' }).tap();
  await approve(page, 'North Sea');
  await expectAnswer(page, 'Someone else must approve it too.');
  // Her approval is in but the payment still waits, so the button has to go for her while the
  // second approver still gets one.
  await expect(transaction(page, 'North Sea').getByRole('button', { name: 'Approve' })).toHaveCount(0);

  await openWorkspace(second, 'Activity');
  await transaction(second, 'North Sea').getByRole('button', { name: 'Details' }).tap();
  await second.getByRole('button', { name: 'Approvers' }).tap();
  const approvers = second.getByRole('dialog', { name: 'Approvers' });
  await expect(approvers.getByRole('listitem')).toHaveText([/Dana Weiss/, /Sami Rahal/]);
  // Back closes just the list of approvers. The details below stay open, and the next press needs
  // their Approve button; the press after that answers the question.
  await second.goBack();
  await expect(approvers).toBeHidden();
  await press(second, 'Approve');
  await expect(second.getByRole('heading', { name: 'Approve?' })).toBeVisible();
  await press(second, 'Approve');
  await expectAnswer(second, 'Approved.');
  await expect(transaction(second, 'North Sea')).toHaveCount(0);

  await second.getByRole('tab', { name: 'To release' }).tap();
  await transaction(second, 'North Sea').getByRole('checkbox').check();
  await second.locator('.vq-selected').getByRole('button', { name: 'Release' }).tap();
  await second.getByLabel('One-time password').fill('123456');
  await press(second, 'Release');
  await expectAnswer(second, 'Released');
});

test('the maker reads why a payment was rejected, corrects it, and an approver approves it from an older list', async ({
  page,
  browser,
}) => {
  // This list is loaded before the rejection and isn't refreshed afterwards, so it still holds the
  // payment of 12,500.00 when the corrected one arrives.
  const second = await colleague(browser, 'layla');
  await openWorkspace(second, 'النشاط');
  await expect(transaction(second, 'احتياطي الضرائب')).toContainText('12,500.00');
  const approver = await colleague(browser, 'karim');
  await openWorkspace(approver, 'Activity');
  await transaction(approver, 'Tax reserve').getByRole('button', { name: 'Reject' }).tap();
  await press(approver, 'Reject');
  const reason = approver.getByLabel('Reason');
  await expect(reason).toBeVisible();
  // Pressed with the reason still empty, which must bring up a message and leave the dialog open
  // for a second try.
  await press(approver, 'Reject');
  await expect(approver.getByText('Enter Reason')).toBeVisible();
  await reason.fill('Half of it is enough');
  await press(approver, 'Reject');
  await expectAnswer(approver, 'Rejected');
  await expect(transaction(approver, 'Tax reserve')).toHaveCount(0);

  await enter(page, 'amira');
  await openWorkspace(page, 'Activity');
  await page.getByRole('tab', { name: 'Rejected' }).tap();
  await expect(transaction(page, 'Tax reserve')).toContainText('Half of it is enough');
  await page.getByRole('button', { name: 'More: Tax reserve' }).tap();
  await page.getByRole('menuitem', { name: 'Change' }).tap();
  const amount = page.getByRole('textbox', { name: 'Debit amount' });
  await expect(amount).toHaveValue('12,500.00');
  await amount.fill('6250');
  const signature = page.getByLabel('One-time password');
  await press(page, 'Continue');
  await signature.fill('123456');
  await press(page, 'Confirm');
  await expectAnswer(page, 'Sent for approval');
  // The corrected payment was the last one under Rejected, so the tab is empty once it has been
  // sent again.
  await expect(page.getByText('There is nothing here yet.')).toBeVisible();

  await approver.getByRole('button', { name: 'Refresh: To approve' }).tap();
  await expect(transaction(approver, 'Tax reserve')).toContainText('6,250.00');

  await transaction(second, 'احتياطي الضرائب').getByRole('button', { name: 'اعتماد' }).tap();
  // The row comes from the old list, but the question has to show the amount as it is now,
  // 6,250.00, before the approval is given.
  await expect(second.locator('dialog[open]').getByText('6,250.00').first()).toBeVisible();
  await press(second, 'اعتماد');
  await expectAnswer(second, 'اعتُمدت', 'تم');
});

test('several transactions are approved at once, and each has its own outcome', async ({ page, browser }) => {
  await enter(page, 'layla');
  await openWorkspace(page, 'النشاط');
  const list = page.locator('.vq-row');
  await expect(list).toHaveCount(4);
  const other = await colleague(browser, 'karim');
  await openWorkspace(other, 'Activity');
  await approve(other, 'Tax reserve');

  // Too late for today, her own, approved meanwhile, and one that is left to do.
  for (const name of ['Gulf Freight', 'Nile Textiles', 'احتياطي الضرائب', 'Anatolia']) {
    await transaction(page, name).getByRole('checkbox').check();
  }
  await page.locator('.vq-selected').getByRole('button', { name: 'اعتماد' }).tap();
  // The late payment is asked about first; the approval of all four goes on after this is
  // accepted.
  await expect(page.getByText('T000004 - تحويل دولي')).toBeVisible();
  await page.getByRole('button', { name: 'موافق' }).tap();
  const outcomes = page.locator('.steps li');
  await press(page, 'اعتماد');
  // The outcomes are matched in order, one pattern for each entry, and that order isn't the one in
  // which the rows were ticked. The s flag lets the dot cross line breaks within an entry.
  await expect(outcomes).toHaveText([/T000003.*يجب أن يعتمدها شخص آخر/s, /T000001.*قام شخص آخر/s, /T000004.*اعتُمدت/s, /T000002.*اعتُمدت/s]);
  await press(page, 'تم');
  // Three of the four rows leave the list: two approved here and one approved by the colleague.
  // Her own payment stays.
  await expect(list).toHaveText([/Nile Textiles/]);
});

test('after an approval further down, the list stays as long as it was', async ({ page, atBank }) => {
  // Rewrites the page size in the bank's answers to 2, set before the login so that the first list
  // is already short. Show more then brings the list to 2 + 2 = 4 rows.
  atBank.meddle = (_, answer) => answer.replaceAll(/("FLD_RECORDS_PER_PAGE":)"\d+"/g, '$1"2"');
  await enter(page, 'karim');
  await openWorkspace(page, 'Activity');
  await page.getByRole('button', { name: 'Show more' }).tap();
  const list = page.locator('.vq-row');
  await expect(list).toHaveCount(4);
  await approve(page, 'Tax reserve');
  await expectAnswer(page, 'Approved.');
  // 4 - 1 = 3: a reload of just the first page would leave 2.
  await expect(list).toHaveCount(3);
});
