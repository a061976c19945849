/*
 * Tests of the form gallery: how fields read, format and refuse what is typed, and how a form is
 * submitted, signed or saved as a draft. openForm leads from the workspace to a form and returns
 * its locator, in which the tests then look for fields and buttons. Many checks depend on leaving
 * a field, since that is when an entry is read; a test therefore presses Tab or fills the next
 * field before it looks at the result. Two tests also hold back or abort requests to see what the
 * page does meanwhile.
 */
import type { Locator, Page } from '@playwright/test';
import { demoSecrets } from '../sandbox/portal/data/companies';
import { daysFromNow } from '../sandbox/portal/dates';
import { expect, test } from './fixtures';
import { logIn, openWorkspace } from './portal-login';

/** From the gallery's list, by the menu of its row. */
async function openForm(page: Page, entry: string, workspace = 'Form gallery'): Promise<Locator> {
  await openWorkspace(page, workspace);
  await page.getByRole('row').getByRole('button').last().tap();
  await page.getByRole('menuitem', { name: entry }).tap();
  const form = page.locator('[id^=wrapper-owner_CONT_GALLERY]');
  // Waits for the content of the form, so that callers can use its fields at once.
  await expect(form.locator('.form-part')).toBeVisible();
  return form;
}
const press = (form: Locator, name: string) => form.getByRole('button', { name, exact: true }).click();

test('every field takes its value, says what is wrong with it, and keeps it on the way back', async ({ page }) => {
  await logIn(page);
  const form = await openForm(page, 'Every kind of field');
  // Without exact, a label matches in part and regardless of case: Amount would also find Invoice
  // amount.
  const field = (label: string) => form.getByLabel(label, { exact: true });

  // Submitting the empty form must name the missing field and put the focus into it.
  await press(form, 'Submit');
  await expect(field('Name')).toBeFocused();
  await expect(form.getByText('Enter Name.')).toBeVisible();

  await field('Name').fill('Cedar Trading');
  await field('Your reference').fill('A/1');
  // The entry is checked on leaving the field; the slash in A/1 is what it objects to.
  await field('Your reference').press('Tab');
  await expect(form.getByText('Only letters A to Z and digits, without spaces.')).toBeVisible();
  await field('Your reference').fill('INV2027');
  await field('Note').fill('First line\nsecond line');

  // The Kuwaiti dinar has three decimals. That is why 1234.5 becomes 1,234.500 below, while
  // -1.2345 with its four is refused.
  await field('Currency').selectOption('KWD');
  await field('Amount').fill('1234.5');
  await field('Correction').fill('-1.2345');
  // Filling Correction has taken the focus from Amount, so the amount is formatted by now.
  await expect(field('Amount')).toHaveValue('1,234.500');
  await expect(field('Amount')).toHaveAccessibleDescription('KWD');
  await field('Value date').fill(daysFromNow(3));
  await expect(form.getByText('Correction is too precise. It can have at most 3 decimals.')).toBeVisible();
  await field('Correction').fill('-1.25');
  // In the sandbox the third day from now is a holiday, while the fifth is accepted. As before,
  // filling another field first is what makes the date be checked.
  await expect(form.getByText('is a holiday. Please choose another day.')).toBeVisible();
  await field('Value date').fill(daysFromNow(5));

  await form.getByRole('button', { name: '+ Copies' }).click();
  await form.getByRole('button', { name: '+ Copies' }).click();
  // Sends single key presses, as the suggestions follow the typing. ArrowDown goes to the
  // suggestion and Enter takes it, turning "ku" into Kuwait.
  await field('Country, typed').pressSequentially('ku');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(field('Country, typed')).toHaveValue('Kuwait');
  await field('Beneficiary').click();
  await form.getByRole('option', { name: 'Gulf Freight' }).click();
  await field('Shared').check();
  await field('E-mail').check();
  await field('Post').check();

  await field('Invoice number').fill('1001');
  await form.getByRole('button', { name: 'Invoices' }).last().click();
  await form.getByRole('group', { name: 'Invoices 2' }).getByLabel('Invoice number').fill('1002');
  await form.getByRole('group', { name: 'Invoices 2' }).getByLabel('Invoice amount').fill('7');
  // Removing the first invoice moves the second into its place: 1002 is now the only number left.
  // If both were still there, the locator would match two fields and fail.
  await form.getByRole('button', { name: '− Invoices 1' }).click();
  await expect(field('Invoice number')).toHaveValue('1002');

  await field('Office street').fill('Harbour Road 1');
  await form.getByRole('tab', { name: 'Delivery' }).click();
  await field('Delivery street').fill('Dock 7');

  await press(form, 'Submit');
  const summary = page.locator('#wrapper-owner_PRE_CONFIRM_WIN');
  await expect(summary.getByText('1,234.500')).toBeVisible();
  await expect(summary.getByText('Gulf Freight')).toBeVisible();
  // The browser's own way back, from the summary to the form. What was entered above, including
  // the line break in the note, must still be there.
  await page.goBack();
  await expect(field('Name')).toHaveValue('Cedar Trading');
  await expect(field('Note')).toHaveValue('First line\nsecond line');
  await expect(field('Amount')).toHaveValue('1,234.500');
  await expect(field('Copies')).toHaveValue('2');
  await expect(field('Country, typed')).toHaveValue('Kuwait');
  await expect(field('Shared')).toBeChecked();
  await expect(field('E-mail')).toBeChecked();
  await expect(field('Invoice number')).toHaveValue('1002');
  // Delivery was the last tab opened, yet the panel showing after the return is the one with the
  // office street. Hidden panels are not found by role.
  await expect(form.getByRole('tabpanel').getByRole('textbox')).toHaveValue('Harbour Road 1');
});

test('an amount is read as a person writes it, or stays as it was typed and holds the form back', async ({ page }) => {
  await logIn(page);
  const form = await openForm(page, 'Every kind of field');
  const correction = form.getByLabel('Correction', { exact: true });
  // The amount is read when the field loses the focus, so filling alone would show nothing of it.
  const leave = async (typed: string) => {
    await correction.fill(typed);
    await correction.press('Tab');
  };
  // Three ways to write a negative number: a minus at the end, the typographic minus sign, and
  // brackets as in bookkeeping, here with a bare decimal point. They all become -250.00.
  for (const typed of ['250-', '−250', '(250.)']) {
    await leave(typed);
    await expect(correction).toHaveValue('-250.00');
  }
  // Each of these could be taken for a number by dropping or interpreting characters, such as 1e5
  // for 100,000 or 2-50 for 250. The Arabic entry has a text comma where a decimal sign would
  // belong. The typed text must stay so that the user can correct it.
  for (const typed of ['2-50', '12/50', '1e5', '١٢٣،٤٥', '100 - 200']) {
    await leave(typed);
    await expect(form.getByText('Enter an amount such as 1,234.00.')).toBeVisible();
    await expect(correction).toHaveValue(typed);
  }
  // The field still holds "100 - 200", and submitting must not get past it.
  await press(form, 'Submit');
  await expect(form.getByText('Enter an amount such as 1,234.00.')).toBeVisible();
});

test('a lookup’s only match is ignored if the user has typed on', async ({ page }) => {
  await logIn(page);
  const beneficiary = (await openForm(page, 'Every kind of field')).getByLabel('Beneficiary', { exact: true });
  await beneficiary.focus();
  // Holds the first request to the bank. Once the page has sent it, the promise resolves with a
  // function, and the request goes on only when the test calls that function. With times set to 1,
  // later requests pass freely. The route has to be in place before the typing starts.
  const asked = new Promise<() => void>(
    (hold) =>
      void page.route('**/ControllerServlet', (route) => new Promise<void>((release) => hold(release)).then(() => route.continue()), {
        times: 1,
      }),
  );
  await page.keyboard.type('gulf');
  // Resolves only when the page has asked about "gulf", so " st" is certainly typed while that
  // question is still open.
  const answer = await asked;
  const answered = page.waitForResponse('**/ControllerServlet');
  await page.keyboard.type(' st');
  answer();
  await answered;
  // That nothing happens can't be waited for. The half second gives the page time to put in the
  // match, if it were going to.
  await page.waitForTimeout(500);
  await expect(beneficiary).toHaveValue('gulf st');
});

test('a signed form counts wrong passwords, then tells the reference', async ({ page }) => {
  await logIn(page);
  const form = await openForm(page, 'Sign and submit');
  await form.getByLabel('Name').fill('Cedar Trading');
  await press(form, 'Submit');
  const signing = page.locator('#wrapper-owner_REAUTH_FORM_CONT');
  const password = signing.getByLabel('One-time password');
  await password.fill('000000');
  await press(signing, 'Sign and send');
  // The first wrong password leaves two attempts, and the message has to be closed before the next
  // one.
  await expect(page.getByText('Attempts left: 2')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();

  // The same signing form takes the second password; the user need not submit the form again.
  await password.fill(demoSecrets.oneTimePassword);
  const answer = page.locator('#wrapper-owner_CONTAINER_VYR_CONFIRM');
  await press(signing, 'Sign and send');
  await expect(answer.getByText('Reference')).toBeVisible();
});

test('an Arabic form runs from right to left and takes Arabic digits', async ({ page }) => {
  await logIn(page, 'layla');
  const form = await openForm(page, 'جميع أنواع الحقول', 'معرض النماذج');
  await press(form, 'إرسال');
  await expect(form.getByText('أدخل الاسم.')).toBeVisible();

  // Otherwise the groups of an account number would stand in another order than on paper.
  await page.keyboard.type('٥٠١٠ ٠٢٣٤');
  // The refused submit has left the focus in a field, and the keyboard typed into it. Its
  // direction has to follow the digits, although the page runs from right to left.
  await expect(page.locator('input:focus')).toHaveCSS('direction', 'ltr');
  await page.locator('input:focus').fill('الأرز للتجارة');
  const amount = form.getByLabel('المبلغ', { exact: true });
  // Arabic digits with the Arabic decimal sign are read as 1234.5 and shown in Western digits with
  // two decimals.
  await amount.pressSequentially('١٢٣٤٫٥');
  await amount.press('Tab');
  await expect(amount).toHaveValue('1,234.50');
  // Coming back by keyboard selects the text, so that typing replaces it.
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.type('50');
  await expect(amount).toHaveValue('50');
  // Leaving the field formats 5000. Filling it again right afterwards must leave just 60, with
  // nothing of the earlier amount coming back.
  await amount.fill('5000');
  await amount.press('Tab');
  await amount.fill('60');
  await expect(amount).toHaveValue('60');
  const date = form.getByRole('textbox', { name: 'تاريخ الاستحقاق' });
  const today = page.locator('vaadin-month-calendar [part~=today]');
  await date.tap();
  await expect(today).toBeVisible();
  // Going back must close only the calendar: the next tap needs the same form still open.
  await page.goBack();
  await expect(today).toBeHidden();
  await date.tap();
  await today.tap();
  await expect(date).toHaveValue(daysFromNow(0));

  const [label, back] = await Promise.all(
    [form.getByText('المبلغ', { exact: true }), form.locator('.panel-back')].map((part) => part.boundingBox()),
  );
  // From right to left, label and back button stand in the right half. On a page 400 wide, a box
  // that starts at 250 and is 100 wide ends at 350, beyond the middle at 200. An element that
  // isn't visible has no box and would make this line throw.
  expect([label, back].every((box) => box!.x + box!.width > page.viewportSize()!.width / 2)).toBe(true);
});

test.describe('files', () => {
  test.use({ expectedComplaint: /ERR_FAILED/, payloadEncryption: true });

  test('a wrong file is refused at once, and one that did not arrive is sent again', async ({ page }) => {
    await logIn(page);
    const form = await openForm(page, 'Every kind of field');
    // Fills 2000 bytes by repeating the name; to the form only the file names differ in kind.
    const file = (name: string) => ({ name, mimeType: 'application/octet-stream', buffer: Buffer.alloc(2000, name) });
    await form.getByLabel('Documents', { exact: true }).setInputFiles([file('invoice.pdf'), file('photo.png'), file('tool.exe')]);
    await expect(form.getByText('tool.exe can’t be sent')).toBeVisible();
    // The refusal of one file must not cost the others: exactly these two remain in the list.
    await expect(form.locator('.files > li')).toHaveText([/invoice\.pdf/, /photo\.png/]);
    await form.getByRole('button', { name: 'photo.png' }).click();
    await form.getByLabel('What the documents show').fill('The invoice');

    // Only an upload has its parameters in the address.
    const uploads = /ControllerServlet\?/;
    // An aborted request is reported by the browser as ERR_FAILED, the complaint this group
    // expects.
    await page.route(uploads, (route) => route.abort());
    await press(form, 'Save draft');
    // The message has to be in view without scrolling, and the focus goes to the field whose files
    // did not arrive.
    await expect(form.getByText('The bank could not be reached.')).toBeInViewport();
    await expect(form.getByLabel('Documents', { exact: true })).toBeFocused();

    // With the route gone, the same button must send the upload again without the file being
    // chosen anew.
    await page.unroute(uploads);
    await press(form, 'Save draft');
    await expect(page.locator('#wrapper-owner_CONTAINER_VYR_CONFIRM').getByText('Reference')).toBeVisible();
  });
});
