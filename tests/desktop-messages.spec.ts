/*
 * Checks in a browser how messages reach users at a desktop: an alert that comes in during typing,
 * the window with the lists, a chat beside other windows, deletion, and unfinished mails. Each
 * test logs in for itself and finds most things by role and visible name, so a reworded label
 * breaks it too. The first test needs a second user, whose rejection causes the alert. The
 * deletion test replaces `atBank.meddle`, which takes a request and its answer and returns the
 * answer that the portal is to see.
 */
import { expect, test } from './fixtures';
import { colleague, desk, logIn } from './portal-login';
import { widget } from './portal-steps';

test.use(desk);

test('an urgent alert doesn’t disturb a user who is typing, and stays away once it was read', async ({ page, browser }) => {
  await logIn(page);
  const approver = await colleague(browser, 'karim');
  await approver.getByRole('tab', { name: 'Alerts', exact: true }).click();
  await approver.getByRole('link', { name: /Anatolia Packaging waits/ }).click();
  await approver.getByRole('dialog', { name: 'Alert' }).getByRole('button', { name: 'Reject' }).click();
  // Three dialogs in a row have a "Reject" button, so each press is tied to the name of its
  // dialog.
  await approver.getByRole('dialog', { name: 'Reject?' }).getByRole('button', { name: 'Reject' }).click();
  await approver.getByRole('textbox', { name: 'Reason' }).fill('The invoice is not ours');
  await approver.getByRole('dialog', { name: 'Reason' }).getByRole('button', { name: 'Reject' }).click();
  await expect(approver.getByText('Rejected.')).toBeVisible();

  await page.getByRole('menuitem', { name: 'Services' }).first().click();
  await page.getByRole('menuitem', { name: 'Write to the bank' }).click();
  const subject = page.getByRole('textbox', { name: 'Subject' });
  // 19 characters at 50 ms each take about a second, so the alert can come in between two keys. If
  // it took the focus, the remaining letters would be missing from the field; `fill` would set the
  // text in one go and could not show that.
  await subject.pressSequentially('Invoice of Anatolia', { delay: 50 });
  const urgent = page.getByRole('status').filter({ hasText: 'Urgent (1)' });
  await expect(urgent).toBeVisible();
  await expect(subject).toBeFocused();
  await expect(subject).toHaveValue('Invoice of Anatolia');
  // The alert never covers the field, not even in a low window.
  await page.setViewportSize({ width: 1280, height: 400 });
  await expect(async () => {
    const [notice, field] = await Promise.all([urgent, subject].map((each) => each.boundingBox()));
    // The boxes share no height if the notice ends above the field or starts below it: a notice
    // from 300 to 360 passes with a field from 200 to 230, as 300 >= 230. While an element is not
    // visible its box is null, and `toPass` retries after the error.
    expect(notice!.y + notice!.height <= field!.y || notice!.y >= field!.y + field!.height).toBe(true);
  }).toPass();
  await page.setViewportSize({ width: 1280, height: 720 });

  await urgent.getByRole('button', { name: /was rejected: The invoice is not ours/ }).click();
  const alert = page.getByRole('dialog', { name: 'Alert' });
  await expect(alert).toContainText('Operating account');
  await alert.getByRole('button', { name: 'Close' }).first().click();
  await expect(subject).toHaveValue('Invoice of Anatolia');
  await expect(urgent).toBeHidden();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  // The reload drops what the page held only in memory, so that the alert was read must be known
  // from elsewhere.
  await page.reload();
  await page.getByRole('tab', { name: 'Alerts', exact: true }).click();
  // This comes before the two checks for absence, which a list that has not loaded yet would also
  // pass.
  await expect(page.getByRole('link', { name: /was rejected/ })).toBeVisible();
  await expect(page.getByRole('heading', { name: /Alerts \(/ })).toHaveCount(0);
  await expect(urgent).toBeHidden();
});

test('one window holds all lists of messages, and begins with the one that was asked for', async ({ page }) => {
  await logIn(page, 'karim');
  for (const [entry, list] of [
    ['Alerts', 'Alerts'],
    ['Messages', 'Inbox'],
  ]) {
    await page.getByRole('menuitem', { name: 'Summaries' }).click();
    await page.getByRole('menuitem', { name: entry, exact: true }).click();
    const window = page.getByRole('dialog', { name: 'Messages' });
    await expect(window.getByRole('tab', { name: list, exact: true })).toHaveAttribute('aria-selected', 'true');
    await window.getByRole('button', { name: 'Close' }).first().click();
  }
});

test('beside a chat, users look at what they ask about', async ({ page }) => {
  await logIn(page);
  const ask = async () => {
    await page.getByRole('menuitem', { name: 'Help' }).click();
    await page.getByRole('menuitem', { name: 'Chat with the bank' }).click();
  };
  await ask();
  await page.getByRole('button', { name: 'Someone else' }).click();
  await page.getByText('Omar Help desk').click();
  await page.getByLabel('Your message').fill('What is this?');
  await widget(page, 'Balances').getByText('Operating account').first().click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Details' }).click();
  await page.getByRole('dialog', { name: 'Account' }).getByRole('button', { name: 'Back' }).click();
  await ask();
  // One dialog in the whole page means that no account window is left and that asking again opened
  // no second chat. The text was never sent, so it must have stayed in the field.
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await expect(page.getByLabel('Your message')).toHaveValue('What is this?');
});

test('Escape leaves a menu, not the window that it stands in', async ({ page }) => {
  await logIn(page, 'karim');
  await page.getByRole('menuitem', { name: 'Summaries' }).click();
  await page.getByRole('menuitem', { name: 'All alerts' }).click();
  const window = page.getByRole('dialog', { name: 'All alerts' });
  await window
    .getByRole('button', { name: /^What would you like to do/ })
    .first()
    .click();
  await expect(window.getByRole('menuitem', { name: 'Read' })).toBeVisible();
  await page.keyboard.press('Escape');
  // The wait for the menu to go comes first: checked earlier, the window could still be visible
  // just because the key had not taken effect.
  await expect(window.getByRole('menuitem', { name: 'Read' })).toBeHidden();
  await expect(window).toBeVisible();
});

test('a message that the bank does not delete stays in its list', async ({ page, atBank }) => {
  await logIn(page, 'karim');
  await page.getByRole('menuitem', { name: 'Summaries' }).click();
  await page.getByRole('menuitem', { name: 'All alerts' }).click();
  const list = page.getByRole('dialog', { name: 'All alerts' });
  await list.getByRole('checkbox').first().check();
  await expect(list).toContainText('5 selected');
  // Only the delete request is refused; other answers pass unchanged, so the list itself keeps
  // working.
  atBank.meddle = ({ INPUT_ACTION }, answer) => (INPUT_ACTION === 'DELETE_ACTION' ? '{"success":"false","ERR_MESS":["Not now."]}' : answer);
  await list.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('Not now.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(list.getByRole('link')).toHaveCount(5);
  atBank.meddle = (_, answer) => answer;
  // No box is checked again here, so the selection has to survive the refusal.
  await list.getByRole('button', { name: 'Delete' }).click();
  await expect(list.getByRole('link')).toHaveCount(0);
});

test('a list is found by its name and has help; its filters have the same words as its columns', async ({ page, context }) => {
  await logIn(page, 'karim');
  await page.getByRole('button', { name: 'Search' }).click();
  await page.getByRole('searchbox').fill('all alerts');
  await page.keyboard.press('Enter');
  const list = page.getByRole('dialog', { name: 'All alerts' });
  // The wait starts before the click and is awaited after it. Started later, it could miss the new
  // page; awaited here, it would never end.
  const opened = context.waitForEvent('page');
  await list.getByRole('button', { name: 'Help' }).click();
  await expect((await opened).getByText('Filter by urgency or day')).toBeVisible();

  await list.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('tab', { name: 'Alerts', exact: true }).click();
  await page.getByRole('button', { name: 'View: Alerts' }).click();
  await page.getByRole('menuitem', { name: 'Shape this view' }).click();
  await page.getByLabel('Filter').first().selectOption('Urgency');
  await expect(page.getByLabel('Urgent')).toBeVisible();
});

test('the user is asked before an unfinished mail is closed with its widget or its page', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Alerts', exact: true }).click();
  await page.getByRole('tab', { name: 'Write' }).click();
  const subject = page.getByLabel('Subject');
  await subject.fill('Wrong fee');
  const search = async () => {
    await page.getByRole('button', { name: 'Search' }).click();
    await page.getByRole('searchbox').fill('all that waits');
    await page.keyboard.press('Enter');
  };
  // The subject is filled once, before the loop, so the same draft has to survive both ways of
  // leaving: first the search for another page, then the button that closes the widget.
  for (const leave of [search, () => page.getByRole('button', { name: 'Close: Write to the bank' }).click()]) {
    await leave();
    await expect(page.getByText('What you typed is lost.')).toBeVisible();
    await page.getByRole('button', { name: 'No', exact: true }).click();
    await expect(subject).toHaveValue('Wrong fee');
  }
});
