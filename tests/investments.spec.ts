/*
 * Follows a time deposit through two people: one books and signs it, another approves it, and the
 * first then finds the sum in the portfolio. The colleague works in a page of their own, so the
 * first page stays logged in and is used again at the end. pick handles the fields whose value is
 * chosen from a list in a dialog.
 */
import { type Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { colleague, desk, logIn } from './portal-login';

test.use(desk);

/**
 * The field's name serves twice, for the button that opens the list and for the title of the
 * dialog. The text must match just one element, and the choice counts only after Select.
 */
async function pick(page: Page, field: string, text: string): Promise<void> {
  await page.getByTitle(`Select ${field}`, { exact: true }).click();
  const list = page.getByRole('dialog', { name: field, exact: true });
  await list.getByText(text).click();
  await list.getByRole('button', { name: 'Select', exact: true }).click();
}

test('money that is parked for three months shows in the portfolio once somebody else has approved it', async ({ page, browser }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Investments', exact: true }).click();
  await page.getByRole('menuitem', { name: 'Book a deposit' }).click();
  const form = page.getByRole('dialog', { name: 'Time deposit' });
  // Opened too early on purpose: the list of deposits depends on account, amount and term, and has
  // to say so instead of staying empty.
  await form.getByTitle('Select Deposit').click();
  await expect(form.getByText('Choose the account, the amount and the term first.')).toBeVisible();
  await pick(page, 'Account', 'Machinery imports');
  await form.getByLabel('Amount').fill('2000000');
  await form.getByRole('textbox', { name: 'Months' }).fill('3');
  // Leaves the field so that the term is taken over before the list is opened again.
  await form.getByRole('textbox', { name: 'Months' }).press('Tab');
  await form.getByTitle('Select Deposit').click();
  await expect(form.getByText('0.50')).toBeVisible();
  await form.getByLabel('On the last day').selectOption('Pay it back');
  await form.getByLabel('Whoever takes the money out earlier').check();
  await form.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('One-time password').fill('123456');
  // A double click stands for an impatient user. The message must still appear just once, since
  // two matches would fail the check below.
  await page.getByRole('button', { name: 'Confirm' }).dblclick();
  await expect(page.getByText('Sent for approval.')).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();

  const approver = await colleague(browser, 'karim');
  await approver.getByRole('tab', { name: 'Activity', exact: true }).click();
  await approver.getByRole('tab', { name: 'To approve', exact: true }).click();
  await approver.getByRole('button', { name: /would you like to do\?.*Fixed deposit/ }).click();
  await approver.getByRole('menuitem', { name: 'Details' }).click();
  const details = approver.getByRole('dialog', { name: 'Time deposit' });
  // The approver has to see the same figure that was shown when the deposit was booked.
  await expect(details.getByText('0.50')).toBeVisible();
  await details.getByRole('button', { name: 'Approve', exact: true }).click();
  await approver.getByRole('dialog', { name: 'Approve?' }).getByRole('button', { name: 'Approve', exact: true }).click();
  await expect(approver.getByText('Approved, and carried out.')).toBeVisible();

  await page.getByRole('tab', { name: 'Investments', exact: true }).click();
  // Read in the first user's page, after the approval was carried out elsewhere.
  await expect(page.getByText('2,000,000')).toBeVisible();
});
