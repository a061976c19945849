/*
 * Plays a payment through between two people at desktop browsers: one rejects a transfer, the
 * other halves it and sends it again, and the first approves the new amount. Each has a page in a
 * separate browser context, so both stay logged in while the payment moves to and fro. The sandbox
 * bank is told beforehand to describe no payment forms, so all that is read and changed here has
 * to be shown without them.
 */
import { devices, type Page } from '@playwright/test';
import { demoSecrets } from '../sandbox/portal/data/companies';
import { describesNoForms } from '../sandbox/portal/undescribed';
import { expect, test } from './fixtures';
import { logIn } from './portal-login';

test.use({ ...devices['Desktop Chrome'], hasTouch: false, isMobile: false });

const list = (page: Page, name: string) => page.locator('.column').getByRole('region', { name });
/**
 * The actions for a row are in the menu of the right mouse button, which is why this needs a
 * desktop and not a touch screen.
 */
const choose = async (page: Page, from: string, row: string, entry: string) => {
  await list(page, from).getByText(row).first().click({ button: 'right' });
  await page.getByRole('menuitem', { name: entry, exact: true }).click();
};
const sign = async (page: Page) => {
  await page.getByLabel('One-time password').fill(demoSecrets.oneTimePassword);
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('Sent for approval.')).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();
};

test('a bank without payment forms has its payments read, rejected, mended and approved at a desk', async ({ page, browser, atBank }) => {
  // Comes before both logins, so that neither page gets a description of the forms.
  atBank.meddle = describesNoForms;
  // A new context has its own cookies. A second tab in the first one would share the login.
  const approver = await (await browser.newContext()).newPage();
  await logIn(approver, 'karim');
  await approver.getByRole('tab', { name: 'Approvals' }).click();
  await choose(approver, 'All that waits', 'Tax reserve', 'Reject');
  // A locator is looked up anew at each use, so the same one serves for the changed transfer
  // further down.
  const read = approver.getByRole('dialog', { name: 'Transfer between accounts' });
  await expect(read).toContainText('12,500.00 EUR');
  await read.getByRole('button', { name: 'Reject' }).click();
  await approver.getByRole('dialog', { name: 'Reject?' }).getByRole('button', { name: 'Reject' }).click();
  await approver.getByRole('textbox', { name: 'Reason' }).fill('Half of it is enough');
  await approver.getByRole('dialog', { name: 'Reason' }).getByRole('button', { name: 'Reject' }).click();
  await approver.getByRole('button', { name: 'Done' }).click();

  await logIn(page);
  await page.getByRole('tab', { name: 'Activity' }).click();
  await page.getByRole('tab', { name: 'Rejected' }).click();
  await choose(page, 'Rejected', 'Tax reserve', 'Change');
  const form = page.getByRole('dialog', { name: 'Transfer between accounts' });
  // The form opens with the rejected amount, which shows that it was filled from that payment.
  // 6250 is half of 12,500.
  await expect(form.getByLabel('Amount', { exact: true })).toHaveValue('12,500.00');
  await form.getByLabel('Amount', { exact: true }).fill('6250');
  await form.getByRole('button', { name: 'Continue' }).click();
  await sign(page);

  // This page has been open since before the change, so its list is fetched again before the row
  // is chosen.
  await list(approver, 'All that waits')
    .getByRole('button', { name: /Refresh/ })
    .click();
  await choose(approver, 'All that waits', 'Tax reserve', 'Approve');
  await expect(read).toContainText('6,250.00 EUR');
  await read.getByRole('button', { name: 'Approve', exact: true }).click();
  await approver.getByRole('dialog', { name: 'Approve?' }).getByRole('button', { name: 'Approve' }).click();
  await expect(approver.getByText('Approved.')).toBeVisible();
});
