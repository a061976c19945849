/*
 * Takes three payments through the life of a batch: made, grouped, one taken out, closed, approved
 * by one colleague and released. A second approver opens the batch before that approval and acts
 * on it afterwards, to see that an outdated view is refused and corrected. Windows are found by
 * container id, and most presses carry a check of what should appear or vanish next.
 */
import type { Locator, Page } from '@playwright/test';
import { demoSecrets } from '../sandbox/portal/data/companies';
import { expect, test } from './fixtures';
import { colleague, logIn, openWorkspace } from './portal-login';
import { choose, press, seen } from './portal-steps';

const shownIn = (page: Page, container: string): Locator => page.locator(`#wrapper-owner_${container}`);

test('payments wait for a batch, leave it or go with it, and are approved and released as one', async ({ page, browser }) => {
  // Triples the time allowed for the whole test. The 15 seconds below hold for actions on this
  // page, not for the colleagues' pages.
  test.slow();
  page.setDefaultTimeout(15_000);
  const outcome = shownIn(page, 'CONTAINER_VYR_CONFIRM');
  // Takes the page as a parameter, because the later answers appear in the approver's session. The
  // check that the window has gone waits at most 1.5 seconds.
  const done = async (on: Page, message: string) => {
    const told = shownIn(on, 'CONTAINER_VYR_CONFIRM');
    await expect(told.getByText(message)).toBeVisible();
    await press(told, 'Done', () => expect(told).toBeHidden({ timeout: 1500 }));
  };
  await logIn(page);
  await openWorkspace(page, 'Payments');
  const form = shownIn(page, 'CONTAINER_CRIFT');
  // Three different amounts let the batch total tell which payments are in it: 110 + 120 + 130 =
  // 360.
  for (const amount of ['110', '120', '130']) {
    await choose(page, 'Operating account •••• 1901', 'Transfer between accounts');
    // The form is filled in after its account has arrived, which shows that it is ready.
    await expect(form.getByLabel('Pay from', { exact: true })).toHaveValue('Operating account •••• 1901');
    await form.getByLabel('Pay to', { exact: true }).tap();
    await page.getByRole('option', { name: 'Tax reserve' }).tap();
    await form.getByLabel('Debit amount', { exact: true }).fill(amount);
    const summary = shownIn(page, 'PRE_CONFIRM_WIN');
    await press(form, 'For a batch', seen(summary));
    await summary.getByLabel('One-time password').fill(demoSecrets.oneTimePassword);
    await press(summary, 'Confirm', seen(outcome));
    await done(page, 'Ready for a batch.');
  }

  await page.getByRole('tab', { name: 'Batches' }).tap();
  await page.getByText('New batch').tap();
  const criteria = shownIn(page, 'CONTAINER_ADD_BATCH');
  await criteria.getByLabel('Kind of payment').selectOption('BKSIFT');
  const view = shownIn(page, 'CONTAINER_VIEW_BATCH');
  await press(criteria, 'Search', seen(view));
  await expect(view.getByRole('checkbox')).toHaveCount(3);
  // all() doesn't wait for elements but takes those present, so the count of three has to be
  // checked first.
  for (const box of await view.getByRole('checkbox').all()) await box.check();
  const made = shownIn(page, 'CONTAINER_BATCH_CONFIRM');
  await press(view, 'Make a batch', seen(made));
  await expect(made.getByText('360.00 EUR')).toBeVisible();
  await press(made, 'Done', () => expect(made).toBeHidden({ timeout: 1500 }));

  await choose(page, 'BT00001', 'Take payments out');
  // The last box belongs to the payment of 130, which the total after the removal confirms: 360 -
  // 130 = 230.
  await view.getByRole('checkbox').last().check();
  await press(view, 'Take out', seen(page.getByText('out of the batch?')));
  await page.getByRole('button', { name: 'Yes' }).tap();
  await done(page, 'out of the batch');
  await choose(page, 'BT00001', 'Close');
  await expect(view.getByText('230.00 EUR')).toBeVisible();
  await press(view, 'Close the batch', seen(outcome));
  await done(page, 'The batch is closed.');

  const other = await colleague(browser, 'KARIM');
  await openWorkspace(other, 'Alerts');
  await expect(other.getByText('Batch BT00001 (230.00 EUR) waits for approval')).toBeVisible();
  await openWorkspace(other, 'Payments');
  await other.getByRole('tab', { name: 'Batches' }).tap();
  const decided = shownIn(other, 'CONTAINER_VIEW_BATCH');
  await choose(other, 'BT00001', 'Approve or reject');
  await expect(decided.getByText('110.00 EUR')).toBeVisible();

  // She opens the batch while it still waits for approval. This has to come before the colleague's
  // approval, or her view wouldn't be out of date.
  const late = await colleague(browser, 'LAYLA');
  await openWorkspace(late, 'المدفوعات');
  await late.getByRole('tab', { name: 'الحزم' }).tap();
  const tooLate = shownIn(late, 'CONTAINER_VIEW_BATCH');
  await choose(late, 'BT00001', 'اعتماد أو رفض');
  await expect(tooLate.getByText('بانتظار الاعتماد')).toBeVisible();

  await press(decided, 'Approve', seen(shownIn(other, 'CONTAINER_VYR_CONFIRM')));
  await done(other, 'Approved by you.');
  await press(tooLate, 'رفض', seen(shownIn(late, 'CONTAINER_REJ_BAT')));
  await shownIn(late, 'CONTAINER_REJ_BAT').getByRole('textbox').fill('مكررة');
  // The rejection is complete, with a reason, and still has to fail because the batch has changed.
  // Her view then shows the new state and no longer offers to reject.
  await press(shownIn(late, 'CONTAINER_REJ_BAT'), 'رفض', seen(late.getByText('قام شخص آخر بتغيير')));
  await expect(tooLate.getByText('جاهزة للصرف')).toBeVisible();
  await expect(tooLate.getByRole('button', { name: 'رفض' })).toHaveCount(0);
  await choose(other, 'BT00001', 'Release');
  await press(decided, 'Release', seen(shownIn(other, 'CONTAINER_VYR_CONFIRM')));
  await done(other, 'The batch is released.');
  // exact keeps "Pay" from matching a tab whose name merely contains it.
  await other.getByRole('tab', { name: 'Pay', exact: true }).tap();
  await expect(other.getByText('73,020.75')).toBeVisible();
});
