/*
 * Tests of invoices and purchase orders: paying one or several on a phone, and changing items and
 * totals at a desk. The first tests run with touch and open an invoice's menu by tapping; the last
 * group switches to a desktop browser with mouse clicks. Amounts are compared to the cent, so the
 * expected totals hang on the sandbox's data and on the steps before them. Where an answer is lost
 * or a button is pressed repeatedly, the tests look for a single payment.
 */
import { devices, type Page } from '@playwright/test';
import { demoSecrets } from '../sandbox/portal/data/companies';
import { expect, test } from './fixtures';
import { logIn, openWorkspace } from './portal-login';
import { choose } from './portal-steps';

/**
 * Finds the menu by the end of its label, which is the invoice number. Waiting for Details means
 * the menu is drawn on return, so a caller can also check that an entry is absent.
 */
const menuOf = async (page: Page, number: string): Promise<void> => {
  await page.locator(`.vq-menu[aria-label$="${number}"]`).first().tap();
  await expect(page.getByRole('dialog').getByText('Details', { exact: true })).toBeVisible();
};

test.describe('without an answer', () => {
  test.use({ expectedComplaint: /503/ });

  test('an invoice is paid once, with the discount of that day, however often somebody presses', async ({ page, atBank }) => {
    // The payment is sent but its answer is withheld, so the page can't know whether the bank has
    // carried it out.
    atBank.meddle = ({ INPUT_ACTION }, answer) => (INPUT_ACTION === 'SAVE_TXN' ? undefined : answer);
    await logIn(page);
    await openWorkspace(page, 'Invoices');
    await menuOf(page, 'HF-1001');
    await page.getByRole('dialog').getByText('Pay', { exact: true }).tap();
    const form = page.locator('#wrapper-owner_CONT_EIPP_PAYINV_PAY');
    await form.getByLabel('With').selectOption('The bank moves the money');
    await form.getByLabel('How', { exact: true }).last().selectOption('Account Transfer');
    await form.getByLabel('Pay from').selectOption('Operating account - 001204821901');
    const amount = form.getByLabel('You pay EUR');
    // One cent above what is to pay: 2380.33 is refused, 2380.32 is accepted.
    await amount.fill('2380.33');
    await amount.press('Tab');
    await expect(form.getByText('This is more than is to pay.')).toBeVisible();
    await amount.fill('2380.32');
    await amount.press('Tab');
    await expect(form.getByText('2,380.32 EUR')).toHaveCount(2);
    const summary = page.locator('#wrapper-owner_PRE_CONFIRM_WIN');
    // Repeats the tap until the summary shows. A tap that fails, for instance because the form has
    // already given way, is swallowed after a second at most; only the summary decides.
    await expect(async () => {
      await form
        .getByRole('button', { name: 'Continue' })
        .tap({ timeout: 1000 })
        .catch(() => {});
      await expect(summary).toBeVisible({ timeout: 1500 });
    }).toPass();
    await summary.getByLabel('One-time password').fill(demoSecrets.oneTimePassword);
    // The double clicks may be repeated several times here, which is the point: however many there
    // are, a single payment may come of them.
    await expect(async () => {
      await summary
        .getByRole('button', { name: 'Confirm' })
        .dblclick({ timeout: 1000 })
        .catch(() => {});
      await expect(page.getByText('it counts only once')).toBeVisible({ timeout: 1500 });
    }).toPass();
    await page.getByRole('button', { name: 'Yes' }).tap();
    // One row with this amount shows that the repeated presses made one payment.
    await expect(page.locator('.vq-row', { hasText: '2,380.32' })).toHaveCount(1);
    await openWorkspace(page, 'Invoices');
    await menuOf(page, 'HF-1001');
    // A paid invoice no longer offers Pay. menuOf has waited for the menu, so this can't pass
    // merely because it isn't open yet.
    await expect(page.getByRole('dialog').getByText('Pay', { exact: true })).toBeHidden();
  });
});

test("on a phone, too, people read the seller's paper, and pay several invoices of one company together", async ({ page }) => {
  await logIn(page);
  await openWorkspace(page, 'Invoices');
  await choose(page, 'EM-501', 'Invoice');
  const paper = page.getByRole('dialog', { name: 'EM-501' });
  // The cells are compared in number and order, which gives the paper's two lines with item,
  // quantity and amount.
  await expect(paper.getByRole('cell')).toHaveText(['Tuna loins', '60 kg', '1,104.00 EUR', 'Mussels', '8 sack', '220.00 EUR']);
  // Going back closes the paper and leaves the list in place, where the checkboxes are used next.
  await page.goBack();
  await expect(paper).toBeHidden();
  for (const number of ['EM-503', 'EM-501']) await page.getByRole('checkbox', { name: number }).check();
  await page.getByRole('button', { name: 'Pay', exact: true }).tap();
  await expect(page.locator('#wrapper-owner_CONTAINER_EIP_PAYINVOICE').getByText('1,600.00 EUR')).toBeVisible();
});

test.describe('at a desk', () => {
  // Takes just these two settings from the device. The whole of it would include
  // defaultBrowserType, which Playwright does not allow within a describe group.
  const { userAgent, viewport } = devices['Desktop Chrome'];
  test.use({ userAgent, viewport, hasTouch: false, isMobile: false });

  test('the total of an invoice with forty items follows each change, and wrong entries are refused', async ({ page }) => {
    await logIn(page, 'ben');
    await page.getByRole('tab', { name: 'Invoices', exact: true }).click();
    await page.getByRole('tab', { name: 'Issued', exact: true }).click();
    await page.getByText('HF-1004', { exact: true }).click({ button: 'right' });
    await page.getByRole('menuitem', { name: 'Change', exact: true }).click();
    const form = page.getByRole('dialog', { name: 'Changed invoice' });
    // Counts from 0, so 39 is the fortieth item.
    const last = form.getByLabel('Quantity').nth(39);
    await last.fill('2.5');
    await last.press('Tab');
    // A quantity of 2.5 is refused, and closing the message brings back the earlier 40, with the
    // total unchanged.
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(last).toHaveValue('40');
    await expect(form.getByText('14,445.61 EUR')).toHaveCount(2);
    await last.fill('41');
    await last.press('Tab');
    // One piece more adds 11.35: 14,445.61 becomes 14,456.96. The total stands in two places, and
    // both have to follow.
    await expect(form.getByText('14,456.96 EUR')).toHaveCount(2);
    for (const index of [0, 1]) await form.locator('.rows .tick input').nth(index).check();
    await form.getByRole('button', { name: 'Delete the chosen ones' }).first().click();
    await page.getByRole('button', { name: 'Yes' }).click();
    // Two of the forty items are gone, and the total falls by 97.15 to 14,359.81.
    await expect(form.getByLabel('Quantity')).toHaveCount(38);
    await expect(form.getByText('14,359.81 EUR')).toHaveCount(2);
    // A tax that can't be read stays in its field: otherwise the invoice would go out without any.
    const tax = form.getByRole('textbox', { name: 'Tax', exact: true });
    // The comma as decimal sign is what makes this tax unreadable. Changing a quantity then forces
    // a new calculation: the old total has to go, but the typed text must not be touched.
    await tax.fill('310,05');
    await form.getByLabel('Quantity').first().fill('4');
    await form.getByLabel('Quantity').first().press('Tab');
    await expect(form.getByText('14,359.81 EUR')).toHaveCount(0);
    await expect(tax).toHaveValue('310,05');
  });

  test('a new quantity in an order changes its total, and the list has to be confirmed again', async ({ page }) => {
    await logIn(page, 'amira');
    await page.getByRole('tab', { name: 'Invoices', exact: true }).click();
    await page.getByRole('menubar', { name: 'Invoices' }).getByRole('menuitem', { name: 'New' }).click();
    await page.getByText('Order at the fish market', { exact: true }).click();
    const form = page.getByRole('dialog', { name: 'Purchase order' });
    await form.getByLabel('Programme').selectOption('E1');
    await form.getByLabel('Currency').selectOption('EUR');
    await form.getByRole('button', { name: 'Add an item' }).click();
    const item = page.getByRole('dialog', { name: 'Item', exact: true });
    await item.getByRole('textbox', { name: 'Item' }).fill('TUN-3');
    // Looks up the number typed before it; the item's name appearing shows that TUN-3 was found.
    await item.getByTitle('Select Item').click();
    await expect(item.getByText('Tuna loins')).toBeVisible();
    await item.getByLabel('Quantity').fill('2');
    await item.getByRole('button', { name: 'Add', exact: true }).click();
    await form.getByRole('button', { name: 'The list is complete' }).click();
    // Changed after the list was declared complete, which withdraws that declaration.
    await form.getByLabel('Quantity').fill('20');
    await form.getByLabel('Quantity').press('Tab');
    // 20 times 18.40 makes 368.00.
    await expect(form.getByText('368.00 EUR')).toBeVisible();
    await form.getByRole('button', { name: 'Continue' }).click();
    // Continue must be held back until the changed list has been confirmed again.
    await expect(page.getByText('Say first that the list of items is complete.')).toBeVisible();
  });
});
