/*
 * Checks three things around the payments: personal settings, the calculator for deposits, and
 * requests about colleagues. The settings test changes one lasting and one temporary setting and
 * tells them apart by logging out and in again. The other two look at awkward moments, a page that
 * shrinks under a press and a request whose answer is lost, and expect the user to get on all the
 * same.
 */
import { expect, test } from './fixtures';
import { logIn, openWorkspace } from './portal-login';
import { choose, press, seen } from './portal-steps';

test('settings apply from the next page on, temporary ones until the logout', async ({ page }) => {
  await logIn(page);
  // Finds the button by its name in both languages, while the labels are passed in by the caller.
  // A temporary change differs only by one more tick.
  const change = async (label: string, option: string, isTemporary = false) => {
    await page.locator('.titleUserName').tap();
    await page.getByRole('button', { name: /^(Settings|الإعدادات)$/ }).tap();
    await page.getByLabel(label).selectOption({ label: option });
    if (isTemporary) await page.getByLabel('Only until I log out').check();
    await page.getByRole('button', { name: 'Save' }).tap();
    await page.getByRole('button', { name: 'OK' }).tap();
  };
  await change('Begin with', 'Payments');
  await expect(page.getByRole('heading', { level: 1, name: 'Payments' })).toBeVisible();
  await change('Language', 'العربية', true);
  await expect(page.getByRole('heading', { level: 1, name: 'المدفوعات' })).toBeVisible();
  await page.locator('.titleUserName').tap();
  // The names are Arabic because the temporary language is still on. After the new login the
  // heading is English again but still that of the payments page: one setting has ended, the other
  // has stayed.
  await page.getByRole('button', { name: 'تسجيل الخروج' }).tap();
  await page.getByRole('button', { name: 'موافق' }).tap();
  await page.waitForURL(/login/);
  await logIn(page);
  await expect(page.getByRole('heading', { level: 1, name: 'Payments' })).toBeVisible();
});

test('a calculated deposit disappears when the amount changes, and the next press counts though the page gets shorter', async ({
  page,
}) => {
  // So small a window makes the page scroll, and only then does a shorter page move the buttons.
  await page.setViewportSize({ width: 360, height: 520 });
  await logIn(page);
  await openWorkspace(page, 'Tools');
  await page.getByRole('combobox', { name: 'Deposit' }).selectOption('Fixed deposit');
  await page.getByRole('combobox', { name: 'Currency' }).selectOption('USD');
  await page.getByRole('combobox', { name: 'Term' }).selectOption('3 months');
  await page.getByRole('textbox', { name: 'Amount' }).fill('10000');
  await page.getByRole('button', { name: 'Calculate' }).tap();
  // 10,000 at 4.50 % a year for a quarter earns 112.50.
  await expect(page.getByText('10,112.50')).toBeVisible();
  await page.getByRole('textbox', { name: 'Amount' }).fill('20000');
  // The old result is still there after typing and is brought to the lower edge. It goes when the
  // next press leaves the amount, so the page shortens in the middle of that press, which must
  // count nevertheless.
  await page.getByText('10,112.50').evaluate((result) => result.scrollIntoView({ block: 'end' }));
  await page.getByRole('button', { name: 'Show rates' }).tap();
  await expect(page.getByText('10,112.50')).toBeHidden();
  await expect(page.getByRole('cell', { name: '4.50 %' })).toBeVisible();
});

test.describe('without an answer', () => {
  test.use({ expectedComplaint: /503/ });

  test('a request about a colleague is found where it waits', async ({ page, atBank }) => {
    // The bank has its answer ready, but it is dropped on the way, so the portal cannot know
    // whether the request was taken.
    atBank.meddle = ({ INPUT_ACTION }, answer) => (INPUT_ACTION === 'CORP_TXN' ? undefined : answer);
    await logIn(page);
    await openWorkspace(page, 'People');
    await page.getByRole('tab', { name: 'Users' }).tap();
    await choose(page, 'KARIM', 'Shut out');
    await page.getByLabel('Reason').fill('Has left');
    const question = page.getByText('Look now whether it is listed?');
    await press(page.locator('#wrapper-owner_CON_DISABLE_CORP'), 'Submit', seen(question));
    // "Yes" has to lead to the list of waiting requests, where the colleague's name shows that the
    // request arrived and need not be sent again.
    await press(
      page.locator('dialog[open]').last(),
      'Yes',
      seen(page.getByRole('region', { name: 'Waiting requests' }).getByText('KARIM')),
    );
  });
});
