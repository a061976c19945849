/*
 * Takes payments, drafts and cheque books from one user's entry to another user's reading or
 * approval, at a bank whose answers pass through describesNoForms. The user who enters and the one
 * who approves have separate browser contexts, so both stay logged in side by side. Data goes from
 * one to the other only through the bank, so a list that is open already must be refreshed before
 * it shows the other's work. The helpers choose an entry from a row's menu and sign a form.
 */
import type { Page } from '@playwright/test';
import { demoSecrets } from '../sandbox/portal/data/companies';
import { describesNoForms } from '../sandbox/portal/undescribed';
import { expect, test } from './fixtures';
import { colleague, desk, logIn } from './portal-login';
import { widget } from './portal-steps';

test.use(desk);
// Set before each test logs anyone in, so both users meet the changed answers from the start.
test.beforeEach(({ atBank }) => void (atBank.meddle = describesNoForms));

/**
 * A desk has no touch, so the right mouse button opens the row's menu. The row is sought within
 * one widget, but the menu's entry on the whole page.
 */
const choose = async (page: Page, from: string, row: string, entry: string) => {
  await widget(page, from).getByText(row).first().click({ button: 'right' });
  await page.getByRole('menuitem', { name: entry, exact: true }).click();
};
/**
 * Expects a form that has already been continued to its confirmation. It closes the message at the
 * end, so that the lists can be reached again.
 */
const sign = async (page: Page) => {
  await page.getByLabel('One-time password').fill(demoSecrets.oneTimePassword);
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('Sent for approval.')).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();
};

test('without payment forms of the bank, payments are read, rejected, corrected and approved at a desk', async ({ page, browser }) => {
  const approver = await colleague(browser, 'karim');
  await approver.getByRole('tab', { name: 'Approvals' }).click();
  await choose(approver, 'All that waits', 'Tax reserve', 'Reject');
  // Looked up anew at each use, so it also finds the dialog when the corrected payment is opened
  // later.
  const read = approver.getByRole('dialog', { name: 'Transfer between accounts' });
  await expect(read).toContainText('12,500.00 EUR');
  await read.getByRole('button', { name: 'Reject' }).click();
  // Rejecting takes three buttons of the same name: in the payment, in the question and under the
  // reason. Naming the dialog each time keeps them apart.
  await approver.getByRole('dialog', { name: 'Reject?' }).getByRole('button', { name: 'Reject' }).click();
  await approver.getByRole('textbox', { name: 'Reason' }).fill('Half of it is enough');
  await approver.getByRole('dialog', { name: 'Reason' }).getByRole('button', { name: 'Reject' }).click();
  await approver.getByRole('button', { name: 'Done' }).click();

  await logIn(page);
  await page.getByRole('tab', { name: 'Activity' }).click();
  await page.getByRole('tab', { name: 'Rejected' }).click();
  await choose(page, 'Rejected', 'Tax reserve', 'Change');
  const form = page.getByRole('dialog', { name: 'Transfer between accounts' });
  await expect(form.getByLabel('Amount', { exact: true })).toHaveValue('12,500.00');
  // Typed without separators or decimals; the approver must later read it as 6,250.00 EUR.
  await form.getByLabel('Amount', { exact: true }).fill('6250');
  await form.getByRole('button', { name: 'Continue' }).click();
  await sign(page);

  // The approver's list was loaded before the correction, so it has to be fetched again before the
  // payment can be chosen.
  await widget(approver, 'All that waits')
    .getByRole('button', { name: /Refresh/ })
    .click();
  await choose(approver, 'All that waits', 'Tax reserve', 'Approve');
  await expect(read).toContainText('6,250.00 EUR');
  await read.getByRole('button', { name: 'Approve', exact: true }).click();
  await approver.getByRole('dialog', { name: 'Approve?' }).getByRole('button', { name: 'Approve' }).click();
  await expect(approver.getByText('Approved.')).toBeVisible();
});

test('without cheque forms of the bank, users order a draft and a cheque book, and approvers read them', async ({ page, browser }) => {
  await logIn(page);
  await choose(page, 'Balances', 'Operating account', 'Draft');
  const draft = page.getByRole('dialog', { name: 'Draft' });
  await draft.getByRole('button', { name: /Pay to/ }).click();
  const payees = page.getByRole('dialog', { name: 'Pay to' });
  await payees.getByText('Hudson Packaging').click();
  await payees.getByRole('button', { name: 'Select' }).click();
  await draft.getByLabel('Payable in').selectOption('United States');
  await draft.getByRole('combobox', { name: 'City' }).selectOption('New York');
  await draft.getByRole('textbox', { name: 'Amount' }).fill('1000');
  await draft.getByLabel('Branch').selectOption('Harbour branch');
  await draft.getByLabel('Who collects it').fill('Rosa Blum');
  await draft.getByLabel('Number of their ID').fill('L01X00T47');
  await page.getByRole('button', { name: 'Continue' }).click();
  await sign(page);

  await choose(page, 'Balances', 'Operating account', 'Order a cheque book');
  const book = page.getByRole('dialog', { name: 'Cheque book' });
  await book.getByRole('textbox', { name: 'Number of books' }).fill('4');
  // Filling a field doesn't leave it. The Tab key does, as a user would, before the choices that
  // depend on the number are checked.
  await book.getByRole('textbox', { name: 'Number of books' }).press('Tab');
  // This many books can only be thick ones.
  await expect(book.getByLabel('Cheques in each').locator('option', { hasText: '25' })).toHaveCount(0);
  await book.getByLabel('Cheques in each').selectOption('50');
  await book.getByLabel('Who collects them').fill('Rosa Blum');
  await page.getByRole('button', { name: 'Continue' }).click();
  await sign(page);

  const approver = await colleague(browser, 'karim');
  await approver.getByRole('tab', { name: 'Activity', exact: true }).click();
  // Opens the details of a row, looks for each fact and closes them again, so that the next call
  // can reach the list. It works in the approver's window, so what it finds has come through the
  // bank.
  const read = async (row: string, ...facts: string[]) => {
    await approver.getByText(row).first().click({ button: 'right' });
    await approver.getByRole('menuitem', { name: 'Details' }).click();
    // The dialog that comes last in the page is taken to be the one just opened.
    const details = approver.getByRole('dialog').last();
    // A fact may be just a part of a value and may occur in several, so the first match is enough.
    for (const fact of facts) await expect(details.locator('.static-value', { hasText: fact }).first()).toBeVisible();
    await details.getByRole('button', { name: 'Close' }).first().click();
  };
  // The amount was typed as 1000 and must come back with separators, decimals and the currency.
  await read('Hudson Packaging', '1,000.00 EUR', 'New York', 'Harbour branch', 'Rosa Blum');
  await read('Cheque book', 'Operating account •••• 1901', '4', '50');
});
