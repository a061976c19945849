/*
 * Drives the onboarding app from the welcome screen through the first form, the confirmation code
 * and the eligibility questions, then through resuming, lost connections, repeated presses and a
 * long pause. The helpers from onboarding-start fill in the form as one shared applicant and read
 * the current code from the sandbox. enterCode moves a fake clock forward, so a test that calls it
 * installs the clock before its first page opens. Tests that cause failed requests open their own
 * page from the context instead of taking the page fixture.
 */
import { expect, test } from './fixtures';
import { applicant, enterCode, giveDetails, startApplication } from './onboarding-start';

test('an applicant gets from the welcome screen to the trade licence', async ({ page }) => {
  await page.clock.install();
  await page.goto('/onboarding/');
  await expect(page.getByRole('heading', { name: 'Welcome' })).toBeVisible();
  await page.clock.fastForward(3000);
  await page.getByRole('button', { name: 'Start an application' }).click();

  // Pressed on the empty form to bring up the message about the mobile number. giveDetails then
  // fills in the fields and presses Continue itself.
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Enter a UAE mobile number')).toBeVisible();
  await giveDetails(page);
  await enterCode(page, 'Can you apply online?');

  // all() takes the radio groups that exist at this moment and does not wait for more. That works
  // because enterCode has already waited for the title of this screen.
  for (const question of await page.getByRole('radiogroup').all()) await question.getByLabel('Yes').check();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('alert')).toContainText('We cannot open this account online');
  await page.reload();
  await page.getByRole('radiogroup', { name: 'another company' }).getByLabel('No').check();
  await page.getByRole('button', { name: 'Continue' }).click();

  // The locator is looked up afresh at each click, so the same constant serves for the refused
  // press and for the one after the sections have been opened.
  const accept = page.getByRole('button', { name: 'Accept' });
  await accept.click();
  await expect(page.getByRole('alert')).toContainText('open and read all sections');
  for (const section of ['Using', 'Changes', 'Warnings']) await page.getByRole('button', { name: section }).click();
  for (const box of await page.getByRole('checkbox').all()) await box.check();
  await accept.click();

  await expect(page).toHaveURL(/issuing-authority/);

  await page.getByRole('button', { name: 'Choose the authority' }).click();
  await page.getByRole('menuitemradio', { name: 'Dubai' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page).not.toHaveURL(/issuing-authority/);
});

test('an applicant resumes on the open step, by mobile and by reference number', async ({ page }) => {
  await startApplication(page);
  // Takes the first run of six to eight digits in the sentence. Without one, exec gives null and
  // the test stops here.
  const reference = /\d{6,8}/.exec(await page.getByText('reference number').first().innerText())![0];
  await page.goto('/onboarding/#/resume');
  const mobile = page.getByRole('textbox', { name: 'Mobile number' });
  await expect(mobile).toHaveValue(applicant.mobile);
  // The field has to turn 00971507654321 back into 507654321, the same value that it offered by
  // itself.
  await mobile.fill(`00971${applicant.mobile}`); // as some keyboards suggest it, in one piece
  await expect(mobile).toHaveValue(applicant.mobile);
  await page.getByRole('button', { name: 'Continue' }).click();
  await enterCode(page, 'Can you apply online?');

  await page.goto('/onboarding/#/resume');
  await page.getByRole('radio', { name: 'Reference number' }).click();
  const number = page.getByRole('textbox', { name: 'Reference number' });
  // Six digits, as long as the shortest number that the pattern above accepts, so the answer is
  // about an unknown application. The real number then goes into the same field.
  await number.fill('999999');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('We know no application with this reference number')).toBeVisible();
  await number.fill(reference);
  await page.getByRole('button', { name: 'Continue' }).click();
  await enterCode(page, 'Can you apply online?');
});

test('nothing typed is lost when the applicant is offline or out of attempts', async ({ context }) => {
  const page = await context.newPage(); // refusals also appear in the browser's log
  await page.goto('/onboarding/#/about-you');
  // The form must be on the screen before the network goes, because its files could not be loaded
  // afterwards.
  await page.getByLabel('Company name').waitFor();
  await context.setOffline(true);
  await giveDetails(page);
  const popup = page.getByRole('dialog');
  await expect(popup).toContainText('You are offline');
  await popup.getByRole('button', { name: 'OK' }).click();

  await context.setOffline(false);
  await expect(page.getByLabel('Company name')).toHaveValue(applicant.company);
  await page.getByRole('button', { name: 'Continue' }).click();
  // Three wrong codes in all: the first leaves 2 attempts, the second 1, and the one after the
  // loop none. Four digits in the first box send the code without a button, and waiting for the
  // count keeps one attempt from running into the next.
  for (const left of [2, 1]) {
    await popup.getByRole('textbox').first().fill('0000');
    await expect(popup).toContainText(`Attempts left: ${left}`);
  }
  await popup.getByRole('textbox').first().fill('0000');
  await expect(popup).toContainText('No attempts left');
  await popup.getByRole('button', { name: 'OK' }).click();
  await page.reload();
  await expect(page.getByLabel('Your full name')).toHaveValue(applicant.name);
});

test('a file of the app that does not arrive can be loaded again, also the first one', async ({ context }) => {
  const page = await context.newPage(); // lost files also appear in the browser's log
  await page.clock.install();
  // Drops one matching request and then steps aside, so the next attempt reaches the server. Await
  // it before the step that asks for the file, or the request may slip past.
  const loseOne = (file: RegExp) => page.route(file, (route) => route.abort(), { times: 1 });
  await loseOne(/main-.*\.js/);
  await page.goto('/onboarding/#/landing');
  // The fake clock does not move CSS animations, so they are brought to their end here before the
  // link is pressed.
  await page.evaluate(() => document.getAnimations().forEach((wait) => wait.finish()));
  await page.getByRole('link', { name: 'Try again' }).click();
  await page.clock.runFor(3000); // the welcome
  const start = page.getByRole('button', { name: 'Start an application' });
  await start.waitFor();

  await loseOne(/chunk-.*\.js/);
  await start.click();
  const again = page.getByRole('dialog').getByRole('button', { name: 'Try again' });
  await again.click();
  await expect(page.getByLabel('Company name')).toBeVisible();

  // The handler neither answers nor aborts, so the request stays open and only the app's own time
  // limit can end the wait.
  await page.route(/chunk-.*\.js/, () => undefined, { times: 1 }); // on a line that is dead, but not cut
  await page.goto('/onboarding/#/resume');
  const wait = async () => {
    // The spinner must be open before the clock moves, since time that passes earlier would not
    // count towards the wait.
    await expect(page.locator('dialog.spinner')).toHaveAttribute('open');
    await page.clock.runFor(20_000);
  };
  await wait();
  await again.click();
  await wait(); // for the same file, in vain: a new page asks for it anew
  await expect(page.getByRole('button', { name: 'Continue' })).toBeVisible();
});

test('two presses, a lost answer and a mistyped address make one application', async ({ context }) => {
  const page = await context.newPage(); // the lost answer also appears in the browser's log
  await page.clock.install();
  await page.route(
    '**/api/applications',
    async (route) => {
      // The order matters: the server handles the request first, and only then does the browser
      // see it fail. The application may exist although the app never got its number.
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await page.goto('/onboarding/#/about-you');
  const next = page.getByRole('button', { name: 'Continue' });
  // Presses the button a second time from within the first press. The option once removes the
  // listener before it runs, so the second press does not set off a third.
  await next.evaluate((button: HTMLButtonElement) => button.addEventListener('click', () => button.click(), { once: true }));
  await giveDetails(page, { ...applicant, email: 'amria@cedar.example' });
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  // This answer succeeds but carries no application number, and the request never reaches the
  // server. The press after it is the first whose answer comes back untouched.
  await page.route('**/api/applications', (route) => route.fulfill({ json: {} }), { times: 1 }); // without its number
  await next.click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await next.click();
  await page.getByRole('dialog').getByRole('button', { name: 'Back' }).click();
  await page.getByRole('textbox', { name: 'E-mail address' }).fill(applicant.email);
  await next.click();
  await enterCode(page, 'Can you apply online?');
  const codes = await (await page.request.get('/sandbox/codes')).text();
  // Exactly one table cell may start with the applicant's number after all these presses. No match
  // gives null, which fails as well, so neither zero nor two will pass.
  expect(codes.match(/<td>507654321</g)).toHaveLength(1);
});

test('an applicant who comes back to the first form corrects the same application', async ({ page }) => {
  await startApplication(page);
  const text = await page.getByText('reference number').first().innerText();
  await page.goto('/onboarding/#/about-you');
  await expect(page.getByLabel('Company name')).toHaveValue(applicant.company);
  const email = page.getByRole('textbox', { name: 'E-mail address' });
  await email.fill('\u200eoffice@cedar.example'); // copied with a mark that nobody sees
  await page.getByRole('button', { name: 'Continue' }).click();
  await enterCode(page, 'Can you apply online?');
  // The sentence saved before the correction must appear unchanged, reference number included. A
  // second application would show another number.
  await expect(page.getByText(text)).toBeVisible();

  await page.goBack();
  // The invisible mark typed in front of the address is gone from the value that was kept.
  await expect(email).toHaveValue('office@cedar.example');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page, 'nothing changed, so no code is needed').toHaveURL(/eligibility/);
});

test('after a pause, the way back in the browser leads to the same application, and only a press to a new one', async ({ page }) => {
  await startApplication(page);
  // 901,000 ms is 15 minutes and 1 second, all skipped in one jump of the fake clock.
  await page.clock.fastForward(901_000);
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  const start = page.getByRole('button', { name: 'Start an application' });
  await start.waitFor();
  await page.goBack();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Welcome back');
  // Without exact, the name would match any button whose label contains "back", in upper or lower
  // case.
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await start.click();
  await expect(page.getByLabel('Company name')).toBeVisible();
});

test('a company applies on a phone that says nothing of itself', async ({ page }) => {
  // Runs before the page's own scripts, so the app finds the Capacitor object when it starts. The
  // Device plugin announces three methods, but every native call is rejected, and the application
  // must still reach the eligibility questions.
  await page.addInitScript(() => {
    const methods = ['getId', 'getInfo', 'getLanguageCode'].map((name) => ({ name, rtype: 'promise' }));
    const nativePromise = () => Promise.reject(new Error('Not on this phone'));
    Object.assign(window, { Capacitor: { PluginHeaders: [{ name: 'Device', methods }], nativePromise } });
  });
  await startApplication(page);
});
