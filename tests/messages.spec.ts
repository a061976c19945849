/*
 * Checks by touch what reaches a user as a message: alerts, chat and mail. The tests interfere
 * with the order of events: one answer is lost, a request is held back while something is typed,
 * or the browser's history is used to leave a page. What counts is that the user learns of a
 * failure and that unsent text survives.
 */
import { expect, test } from './fixtures';
import { logIn, openWorkspace } from './portal-login';
import { press } from './portal-steps';

test('a push message opens its alert; it is approved there, and read in the list', async ({ page, context }) => {
  await logIn(page, 'karim');
  // A page of the same context shares cookies, storage and service workers with the portal page,
  // so a tap there can have an effect here.
  const panel = await context.newPage();
  await panel.goto('/device.html');
  await panel.getByText('Karim Nasser').tap();
  await panel.getByRole('button', { name: /Tax reserve/ }).tap();
  await page.bringToFront();
  await expect(page.getByText('12,500.00 EUR to Tax reserve waits for approval')).toBeVisible();
  await page.getByRole('button', { name: 'Approve' }).tap();
  await expect(page.getByRole('heading', { name: 'Approve?' })).toBeVisible();
  // The button of the question comes after the one that opened it, which has the same name.
  await page.getByRole('button', { name: 'Approve' }).last().tap();
  await page.getByRole('button', { name: 'Done' }).tap();
  await openWorkspace(page, 'Alerts');
  await expect(page.getByRole('heading', { name: 'Alerts (4)' })).toBeVisible();
  // Opening one alert and closing it takes the count in the heading from 4 to 3.
  await page.getByRole('button', { name: /Anatolia Packaging/ }).tap();
  await page.getByRole('button', { name: 'Close' }).tap();
  await expect(page.getByRole('heading', { name: 'Alerts (3)' })).toBeVisible();
});

test.describe('without an answer', () => {
  // Set within this group, so that it does not extend to the other tests of the file.
  test.use({ expectedComplaint: /503/ });

  test('whoever taps an alert reads that the bank has not answered', async ({ page, atBank }) => {
    // Only the text of an alert is lost. The list still loads, so there is something to tap.
    atBank.meddle = ({ INPUT_ACTION }, answer) => (INPUT_ACTION === 'GET_ALERT_DETAIL_MESSAGE' ? undefined : answer);
    await logIn(page, 'karim');
    await openWorkspace(page, 'Alerts');
    await page.getByRole('button', { name: /Anatolia Packaging/ }).tap();
    await expect(page.getByText('The bank did not answer.')).toBeVisible();
  });
});

test('a chat begins with the choice of a person, the answer arrives, and text that is typed meanwhile stays', async ({ page }) => {
  await logIn(page);
  await openWorkspace(page, 'Alerts');
  await page.getByRole('tab', { name: 'Chat' }).tap();
  await page.getByRole('button', { name: 'Send' }).tap();
  await page.getByText('Omar Help desk').tap();
  const message = page.getByLabel('Your message');
  await message.fill('When is the cut-off today?');
  let goOn = () => {};
  // The function given to a promise runs at once, so `goOn` already releases it when the first
  // request begins to wait.
  const typed = new Promise<void>((done) => (goOn = done));
  await page.route('**/ControllerServlet', async (route) => {
    // Holds the message back until the next text has been typed, so that both exist at the same
    // time.
    await typed;
    await route.continue();
  });
  await page.getByRole('button', { name: 'Send' }).tap();
  await message.fill('For Omar only');
  goOn();
  await expect(page.getByRole('log')).toContainText(/When is the cut-off today\?.*Good question/s);
  // An unsent text for one person never appears in another's chat, and stays when an earlier line is sent.
  for (const [name, unsent] of Object.entries({ 'Nadia Farah': '', 'Omar Help desk': 'For Omar only' })) {
    // The first round opens a chat for which nothing was typed; the second returns to the one
    // whose text has been waiting.
    await page.getByRole('button', { name: 'Someone else' }).tap();
    await page.getByText(name).tap();
    await expect(message).toHaveValue(unsent);
  }
});

test('on a phone, the user is asked before an unfinished mail is closed with its page', async ({ page }) => {
  await logIn(page);
  await openWorkspace(page, 'Alerts');
  await openWorkspace(page, 'Payments');
  // Steps back from a second workspace, so that the browser has a page to go forward to.
  await page.goBack();
  await page.getByRole('tab', { name: 'Write' }).tap();
  const subject = page.getByLabel('Subject');
  await subject.fill('Wrong fee');
  const ways = {
    forward: () => page.goForward(),
    tab: () => page.getByRole('tab', { name: 'Inbox' }).tap(),
    home: () => page.getByRole('button', { name: 'Home' }).tap(),
    back: () => page.goBack(),
  };
  const question = page.getByText('What you typed is lost.');
  const answer = async (leave: () => Promise<unknown>, name: string) => {
    // The last question may still be on its way out of the browser's history.
    await expect(async () => {
      await leave();
      await expect(question).toBeVisible({ timeout: 1000 });
    }).toPass();
    await press(page.getByRole('dialog'), name, () => expect(question).toBeHidden({ timeout: 1500 }));
  };
  // Each way out must ask, and after "No" the subject must still be there for the next one.
  for (const leave of Object.values(ways)) {
    await answer(leave, 'No');
    await expect(subject).toHaveValue('Wrong fee');
  }
  await answer(ways.back, 'Yes');
  await expect(page.getByRole('heading', { level: 1, name: 'Payments' })).toBeVisible();
});
