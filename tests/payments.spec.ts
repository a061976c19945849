/*
 * Makes payments in the portal on a touch screen and checks what people rely on: nothing is paid
 * twice, amounts are never quietly altered, and what is typed early is not lost. A payment runs
 * from the row of an account through the form and a summary with a one-time password to an
 * outcome, each in a window found by its id. `press` gets the button together with a check of what
 * must appear. Some tests change the bank itself through `atBank.meddle` or slow down its answers.
 * Later steps in a test build on payments, drafts and templates made by earlier ones.
 */
import type { Locator, Page } from '@playwright/test';
import { demoSecrets } from '../sandbox/portal/data/companies';
import { expect, test } from './fixtures';
import { colleague, logIn, openWorkspace } from './portal-login';
import { choose, press, seen } from './portal-steps';

test.describe('without an answer', () => {
  test.use({ expectedComplaint: /503/ });

  test('a payment is made once, though its user comes back and sends it again', async ({ page, atBank }) => {
    // Kept so that the bank can be put back to its usual behaviour halfway through.
    const { meddle } = atBank;
    const summary = page.locator('#wrapper-owner_PRE_CONFIRM_WIN');
    const form = page.locator('#wrapper-owner_CONTAINER_CRIFT');
    // Goes through the whole payment from the login on, so that the second call is a user who
    // comes back and starts afresh. The caller says what must appear after "Confirm", as that
    // differs.
    const pay = async (result: Locator) => {
      await logIn(page);
      await openWorkspace(page, 'Payments');
      await choose(page, 'Operating account •••• 1901', 'Transfer between accounts');
      await form.getByLabel('Pay to', { exact: true }).tap();
      await page.getByRole('option', { name: 'Payroll' }).tap();
      const amount = form.getByLabel('Debit amount', { exact: true });
      await amount.fill('77');
      await amount.press('Tab');
      // At 1.085 dollars to the euro, 77 make 83.545, shown as 83.55. Waiting for it also makes
      // sure that the rate has arrived before the form is sent.
      await expect(form.getByLabel('Credit amount', { exact: true })).toHaveValue('83.55');
      await press(form, 'Continue', seen(summary));
      await summary.getByLabel('One-time password').fill(demoSecrets.oneTimePassword);
      await press(summary, 'Confirm', seen(result));
    };
    const made = page.locator('.vq-row', { hasText: '77.00' });

    // Drops only the answer to the payment itself. It is passed in ready-made, so the bank has
    // done its work and just the portal hears nothing, which is the case where a second try could
    // pay twice.
    atBank.meddle = ({ INPUT_ACTION }, answer) => (INPUT_ACTION === 'SAVE_TXN' ? undefined : answer);
    const question = page.getByText('it counts only once');
    await pay(question);
    // Going back closes the question, and not the summary behind it.
    await expect(page.getByRole('button', { name: 'Yes' })).toBeEnabled();
    await page.goBack();
    await expect(question).toBeHidden();
    // Sends the same payment a second time, still without an answer. The list must then hold a
    // single row.
    await press(summary, 'Confirm', seen(question));
    await page.getByRole('button', { name: 'Yes' }).tap();
    await expect(made).toHaveCount(1);

    // The bank answers again from here, so the portal can find out that it has had this payment
    // before.
    atBank.meddle = meddle;
    const outcome = page.locator('#wrapper-owner_CONTAINER_VYR_CONFIRM');
    const same = page.getByRole('button', { name: 'The same one' });
    await pay(same);
    // A press counts only after the time that people need to read the question.
    await press(
      page.locator('dialog[open]').last(),
      'The same one',
      seen(outcome.getByText(/The bank has had this since .* Sent for approval\./)),
    );
    await press(outcome, 'Done', () => expect(outcome).toBeHidden({ timeout: 1500 }));
    await openWorkspace(page, 'Activity');
    // Three confirmations over two logins have left one payment.
    await expect(made).toHaveCount(1);
  });
});

test('back closes the list of a field first; an amount finer than its currency is refused, not cut', async ({ page }) => {
  await logIn(page);
  await openWorkspace(page, 'Payments');
  await choose(page, 'Operating account •••• 1901', 'Transfer between accounts');
  const form = page.locator('#wrapper-owner_CONTAINER_CRIFT');
  const payee = page.getByRole('option', { name: 'Payroll' });
  await form.getByLabel('Pay to', { exact: true }).tap();
  await expect(payee).toBeVisible();
  // The form behind the list has to survive this, as the next step opens the same field again.
  await page.goBack();
  await expect(payee).toBeHidden();
  await form.getByLabel('Pay to', { exact: true }).tap();
  await payee.tap();

  const amount = form.getByLabel('Debit amount', { exact: true });
  // One decimal too many for the euro. Cut or rounded it would be a different sum, so the field
  // must keep what was typed next to the message.
  await amount.fill('12.345');
  await press(form, 'Continue', seen(form.getByText('It can have at most 2 decimals.')));
  await expect(amount).toHaveValue('12.345');
});

test('a transfer across two currencies, repeated, as a draft and from a template', async ({ page }) => {
  // Triples the time limit, as five payments are gone through one after the other.
  test.slow();
  const form = page.locator('#wrapper-owner_CONTAINER_CRIFT');
  const field = (label: string) => form.getByLabel(label, { exact: true });
  const summary = page.locator('#wrapper-owner_PRE_CONFIRM_WIN');
  const outcome = page.locator('#wrapper-owner_CONTAINER_VYR_CONFIRM');

  // Stops before anything is sent, so that the caller can still make the payment recurring or save
  // it instead. Tab leaves the amount, and with that the form works out the other one.
  const payTo = async (to: string, amount: string) => {
    await choose(page, 'Operating account •••• 1901', 'Transfer between accounts');
    await expect(field('Pay from')).toHaveValue('Operating account •••• 1901');
    await field('Pay to').tap();
    await page.getByRole('option', { name: to }).tap();
    await field('Debit amount').fill(amount);
    await field('Debit amount').press('Tab');
  };
  const sign = async (result: Locator) => {
    await press(form, 'Continue', seen(summary));
    await summary.getByLabel('One-time password').fill(demoSecrets.oneTimePassword);
    await press(summary, 'Confirm', seen(result));
  };
  // Closing the outcome is part of the step, since the next payment is chosen on the page behind
  // it.
  const ends = async (message: string) => {
    await expect(outcome.getByText(message)).toBeVisible();
    await press(outcome, 'Done', () => expect(outcome).toBeHidden({ timeout: 1500 }));
  };

  await logIn(page);
  await openWorkspace(page, 'Payments');

  await payTo('Payroll', '1000');
  // 1000 × 1.085 = 1,085.00, with the rate written below it.
  await expect(field('Credit amount')).toHaveValue('1,085.00');
  await expect(form.getByText('1 EUR = 1.085 USD')).toBeVisible();
  await sign(outcome);
  await ends('Sent for approval.');

  await payTo('Tax reserve', '200');
  await form.getByLabel('Recurring').tap();
  // Two monthly payments from 31 January: February has no 31st, so the second falls on its last
  // day, the 29th, as 2028 is a leap year. Simply adding a month to the date would run over into
  // March.
  await field('First payment').fill('31/01/2028');
  await field('First payment').press('Tab');
  await field('Repeat').selectOption('M');
  await field('Number of payments').fill('2');
  await field('Number of payments').press('Tab');
  await expect(field('Last payment')).toHaveValue('29/02/2028');
  await sign(outcome);
  await ends('Sent for approval.');

  await payTo('Tax reserve', '300');
  // A draft needs no password and skips the summary, hence no `sign` here.
  await press(form, 'Save draft', seen(outcome));
  await ends('Saved as a draft.');
  await openWorkspace(page, 'Activity');
  await page.getByRole('tab', { name: 'Drafts' }).tap();
  await choose(page, 'Tax reserve', 'Change');
  await expect(field('Debit amount')).toHaveValue('300.00');

  const naming = page.locator('#wrapper-owner_CONT_PAYMNT_TEMPLATE');
  // The template is made from the draft that was just reopened, so its payee, checked further
  // down, has come through both.
  await press(form, 'Save template', seen(naming));
  await naming.getByLabel('Name of the template').fill('Taxes');
  await naming.getByLabel('What it is for').fill('Each quarter');
  await press(naming, 'Save', seen(outcome));
  await ends('Saved as a template.');
  await openWorkspace(page, 'Payments');
  await page.getByRole('tab', { name: 'Templates' }).tap();
  await choose(page, 'Taxes', 'Pay again');
  await expect(field('Pay to')).toHaveValue('Tax reserve •••• 9077');
  // More than may still be paid that day. The pattern leaves the remaining sum open and checks
  // only that the form names one and goes no further.
  await field('Debit amount').fill('99999');
  await field('Debit amount').press('Tab');
  await press(form, 'Continue', seen(form.getByText(/Today only .* EUR can still be paid/)));
});

test('while the bank is asked, the form can be filled in; a press right after typing counts, and waits for the rate', async ({ page }) => {
  await logIn(page);
  await openWorkspace(page, 'Payments');
  await choose(page, 'Operating account •••• 1901', 'Transfer between accounts');
  const form = page.locator('#wrapper-owner_CONTAINER_CRIFT');
  await form.getByLabel('Pay to', { exact: true }).tap();
  await page.getByRole('option', { name: 'Payroll' }).tap();
  // Requests of the opening form must be over first, or they would mix with the delayed ones.
  await page.waitForLoadState('networkidle');
  // Holds each request to the bank for a second and then lets it through unchanged.
  await page.route(/ControllerServlet/, async (route) => {
    await new Promise((later) => setTimeout(later, 1000));
    await route.continue();
  });
  await form.getByLabel('Recurring').tap();
  await form.getByLabel('Once').tap();
  // 900 ms is less than the delay, so the field can be gone in time only if the form does not wait
  // for the bank.
  await expect(form.getByLabel('First payment', { exact: true })).toBeHidden({ timeout: 900 });
  await expect(page.getByText('Loading')).toBeHidden();
  // There is no Tab here on purpose: the press itself takes the focus from the amount. The dollars
  // in the summary show that the form waited for the rate before it went on.
  await form.getByLabel('Debit amount', { exact: true }).fill('1000');
  await form.getByRole('button', { name: 'Continue' }).tap();
  await expect(page.locator('#wrapper-owner_PRE_CONFIRM_WIN').getByText('1,085.00 USD')).toBeVisible();
});

test('maker and approver of a payment to several people see each of them, with account and amount', async ({ page, browser }) => {
  await logIn(page);
  await openWorkspace(page, 'Payments');
  await choose(page, 'Operating account •••• 1901', 'Pay several in Germany');
  const form = page.locator('#wrapper-owner_CONTAINER_ACHIBT');
  const amount = form.getByLabel('Amount', { exact: true }).first();
  // The comma separates thousands here. Read that way, 10,55 would become 1055, a hundred times
  // what was meant, so it has to be refused.
  await amount.fill('10,55');
  await amount.press('Tab');
  await expect(form.getByText('Enter an amount such as 1,234.00.')).toBeVisible();
  await expect(amount, 'it stays, to be mended').toHaveValue('10,55');
  await amount.fill('10.55');
  await amount.press('Tab');
  const summary = page.locator('#wrapper-owner_PRE_CONFIRM_WIN');
  // The portal's own button, for banks that don't know this place, is called otherwise.
  await press(form, /^(Continue|Submit)$/, seen(summary));
  // Takes the page as an argument, so that maker and approver are checked by the same lookup. Only
  // visible rows count, since windows that are hidden can hold the same payee.
  const payee = (on: Page) => on.locator('[id^=wrapper-owner_] tbody tr:visible', { hasText: 'Anatolia Packaging' });
  await expect(payee(page)).toContainText('DE44500105175407324931');
  await expect(payee(page)).toContainText('10.55');
  await summary.getByLabel('One-time password').fill(demoSecrets.oneTimePassword);
  await press(summary, 'Confirm', seen(page.locator('#wrapper-owner_CONTAINER_VYR_CONFIRM')));

  // The approver has a page apart from the maker's, which stays logged in.
  const other = await colleague(browser, 'KARIM');
  await openWorkspace(other, 'Activity');
  await other.locator('.vq-row', { hasText: 'Anatolia Packaging 10.55' }).getByRole('button', { name: 'Details' }).tap();
  await expect(payee(other)).toContainText('DE44500105175407324931');
});
