/*
 * Fills in a company's request for an account section by section, then the pages for the credit
 * bureau and the indemnity. Each section is sent with `next` and opens the following one, so the
 * order is fixed, and answers given early decide what is asked later. In between, the test tries
 * missing and contradictory answers, a reload and a lost connection, none of which may cost an
 * answer or let the form go on too early.
 */
import { expect, test } from './fixtures';
import { answer, startApplication } from './onboarding-start';

test.use({ expectedComplaint: /ERR_INTERNET_DISCONNECTED/ });

test('a company asks for its account, names who signs, and signs for the credit bureau and the indemnity', async ({ page, context }) => {
  test.slow(); // some eighty answers
  await startApplication(page);
  await page.goto('/onboarding/#/account-opening');
  const form = page.locator('main');
  // Without its first letter the pattern fits "Continue" as well as a label such as "Save and
  // continue".
  const next = page.getByRole('button', { name: /ontinue/ });
  const section = (name: string) => page.getByRole('heading', { name, level: 2 });
  // Resolves with the reply to a request whose body contains the text, which means that the answer
  // has been sent and answered. Call it before typing, since it does not see earlier replies.
  const kept = (text: string) => page.waitForResponse((reply) => !!reply.request().postData()?.includes(text));

  await expect(section('Your account')).toBeVisible();
  await expect(page.getByLabel('Company name'), 'the bank knows it').toBeDisabled();
  // Sent while answers are missing: the section has to name them and stay open.
  await next.click();
  await expect(page.getByText('Choose your company’s legal form')).toBeVisible();
  await answer(form, {
    'Legal form': ['Sole establishment'],
    'Licence issued on': '12 Jan 2021',
    'Licence valid until': '11 Jan 2021',
    'online banking': ['Yes'],
    'telephone banking': ['No'],
    'cheque book': ['No'],
    'account statements': ['Yes'],
    'debit card': ['Yes'],
    'fetch the card': ['Deira, Dubai'],
  });
  // The licence would end on 11 Jan 2021, one day before its issue on 12 Jan 2021. The section
  // opens no other until the date is corrected.
  await next.click();
  await expect(page.getByText('Enter a date after the day of issue')).toBeVisible();
  await answer(form, { 'Licence valid until': '31 Dec 2030' });
  await next.click();

  await expect(section('Contact details')).toBeVisible();
  const street = kept('Al Rigga');
  await answer(form, { City: ['Dubai'], Area: 'Deira', Building: '12', 'P.O. box': '1234', Street: 'Al Rigga' });
  await street;
  // Only after the reply for the street, or the reload could overtake the saving.
  await page.reload();
  await expect(section('Contact details'), 'the form opens where it was left').toBeVisible();
  await expect(page.getByLabel('Street')).toHaveValue('Al Rigga');
  await page
    .getByLabel('Mobile number')
    .first()
    .evaluate((field: HTMLInputElement) => {
      field.select();
      const clipboardData = new DataTransfer();
      clipboardData.setData('text', '+971 50 765 4321');
      // An event made by a script inserts no text by itself. The number, with its country code and
      // spaces, gets into the field only if the page handles the paste.
      field.dispatchEvent(new ClipboardEvent('paste', { clipboardData }));
    });
  await answer(form, { 'Office phone': '43216540', 'Office fax': '43216541', 'Job title': 'Owner' });
  await context.setOffline(true);
  // Sent without a connection: the form has to say so and stay where it is, and the same press
  // works once the connection is back.
  await next.click();
  await expect(page.getByRole('dialog')).toContainText('You are offline');
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await expect(section('Contact details')).toBeVisible();
  await context.setOffline(false);
  await next.click();

  await expect(section('US tax status')).toBeVisible();
  // That a US person owns the company has a consequence two sections later, where the signatory
  // has to answer questions about US ties.
  await answer(form, { 'incorporated in the': ['No'], 'FATCA status': ['Active non-financial entity'], 'US person own': ['Yes'] });
  await next.click();

  await expect(section('Signatories')).toBeVisible();
  await expect(page.getByLabel('Full name'), 'whoever applies is known').toHaveValue('Amira Haddad');
  await page.getByRole('button', { name: 'Add a person' }).click();
  await expect(page.getByLabel('Full name')).toHaveValue('');
  await page.getByRole('button', { name: 'Remove Person 2' }).click();
  await expect(page.getByLabel('Full name'), 'the first person is on show again').toHaveValue('Amira Haddad');
  await answer(form, {
    'Family name': 'Haddad',
    Gender: ['Female'],
    'Country of birth': ['Lebanon'],
    'Political exposure': ['Not exposed'],
    'Passport number': 'LR123456',
    'Issued in': ['Lebanon'],
    'Issued on': '05 Mar 2022',
    'Valid until': '04 Mar 2032',
    Emirate: ['Dubai'],
    Area: 'Marina',
    Building: 'Marina Heights',
    'P.O. box': '1234',
    'Phone at home': '43216542',
    'Phone outside the UAE': '+961 1 234 567',
    'Address in the home country': 'Hamra 7, Beirut',
    Relationship: 'Sister',
  });
  // Anchored, because "Family name", "Phone at home" and "Address in the home country" contain the
  // same words.
  const contact = [/^Name$/, /^Phone$/, /^Address$/].map((name) => form.getByRole('textbox', { name }));
  for (const [index, text] of ['Rima Haddad', '+961 1 234 568', 'Hamra 9, Beirut'].entries()) await contact[index].fill(text);
  await next.click();
  await expect(page.getByText('Choose one of the options').first(), 'a US person owns the company').toBeVisible();
  await answer(form, { 'US passport': ['No'], 'green card': ['No'], 'pay taxes': ['No'], 'US address': ['No'], 'standing orders': ['No'] });
  await next.click();

  await expect(section('Tax residence')).toBeVisible();
  await expect(form.getByRole('textbox', { name: 'Legal name' })).toHaveValue('Cedar Trading');
  await form.getByRole('radio').first().check();
  await answer(form, { 'tax residence': ['United Arab Emirates'], 'Tax identification number': '100200300' });
  await next.click();
  await expect(section('Declarations')).toBeVisible();
  // `all` takes the boxes that exist at this moment and does not wait for more, so the heading is
  // awaited first.
  for (const box of await form.getByRole('checkbox').all()) await box.check();
  await form.getByRole('radio', { name: 'Yes' }).check();
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page).not.toHaveURL(/account-opening/);

  await page.goto('/onboarding/#/credit-bureau');
  await next.click();
  // Two boxes are required, and each one has its own message.
  await expect(page.getByText('Tick this box to go on')).toHaveCount(2);
  for (const box of await form.getByRole('checkbox').all()) await box.check();
  await next.click();
  await expect(page).toHaveURL(/indemnity/);
  await form.getByRole('checkbox', { name: 'by e-mail' }).check();
  await answer(form, { 'Emirates ID number': '784-1988-1234567-1' });
  await next.click();
  await expect(page).toHaveURL(/minimum-balance/);
  // Coming back from the next page, the form must still have the choice that was sent.
  await page.goBack();
  await expect(form.getByRole('checkbox', { name: 'by e-mail' })).toBeChecked();
});
