/*
 * Walks one company through its whole form in a single test, where later steps build on the
 * answers and the saved state of earlier ones. Each section is filled through answer and left with
 * the Continue button, often after a first press that must be held back by a missing or wrong
 * value. On the way the page is reloaded, cut off from the network and connected again. At the end
 * the body of a submitted request is compared with answers from the first sections, which shows
 * that they outlived all this.
 */
import { expect, test } from './fixtures';
import { answer, applicant, startApplication } from './onboarding-start';

// Requests made while the context is offline fail with this browser error, so it belongs to the
// normal course of this test.
test.use({ expectedComplaint: /ERR_INTERNET_DISCONNECTED/ });

test('a company answers the six sections, with a break, without a network for a while, and without typing a person twice', async ({
  page,
  context,
}) => {
  // Triples the time limit of the test.
  test.slow(); // some sixty answers
  await startApplication(page);
  await page.goto('/onboarding/#/kyc/company');
  const form = page.locator('main');
  // Locators look for their element at each use, so this one serves the Continue button of every
  // section.
  const next = page.getByRole('button', { name: 'Continue' });
  const section = (name: string) => page.getByRole('heading', { name, level: 2 });

  await expect(section('Basic details')).toBeVisible();
  // Nothing is answered yet, so the press must bring up the complaint and not the next section.
  await next.click();
  await expect(page.getByText('Tell us what your company does')).toBeVisible();
  await answer(form, {
    'What does your company do': ['Trading', 'Other business'],
    'Describe your business': 'Old maps',
    'Country where you operate': ['United Arab Emirates'],
    'Residency status': ['Resident'],
    'Date of incorporation': '05 Mar 2020',
  });
  const headquarters = page.getByRole('combobox', { name: 'headquarters' });
  await headquarters.click();
  await page.getByPlaceholder('Search').fill('leb');
  await expect(page.getByRole('combobox', { name: 'where you operate' }), 'not searched').toHaveText('United Arab Emirates');
  // A list of one text demands exactly one option. This waits for the filter to finish, so that
  // Enter cannot take a country from the full list.
  await expect(page.getByRole('option')).toHaveText(['Lebanon']);
  await page.keyboard.press('Enter');
  await expect(headquarters).toHaveText('Lebanon');
  await next.click();

  await expect(page.getByLabel('Relationship manager'), 'the bank knows it').toBeDisabled();
  await answer(form, { 'Customer class': ['Commercial company'], 'Type of applicant': ['New customer'], Remarks: 'We sell by post' });
  await expect(page.getByLabel('Hawala registration')).toBeHidden();
  // Set up before the answer is typed, and awaited before the reload, which could otherwise cut
  // off the save. H-77 occurs in no other answer, so it marks the right request; postData is null
  // for requests without a body.
  const kept = page.waitForResponse((reply) => !!reply.request().postData()?.includes('H-77'));
  await answer(form, { hawala: ['Yes'], 'Hawala registration': 'H-77' });
  await kept;
  await page.reload();
  await expect(section('Banking'), 'the form opens where it was left').toBeVisible();
  await expect(page.getByLabel('Remarks')).toHaveValue('We sell by post');
  await expect(page.getByLabel('Hawala registration')).toHaveValue('H-77');

  await context.setOffline(true);
  await answer(form, {
    'Preferred language': ['English'],
    'ID of the introducer': '12',
    'Approval case': '34',
    'Who introduced you': ['Online'],
    'Business size': ['Small business'],
    Industry: '46',
    'Profit centre': '10',
    'cheque book': ['Yes'],
    'Political exposure': ['Not exposed'],
    'US person': ['No'],
  });
  await expect(page.getByRole('status')).toContainText('not saved yet');
  // Being offline brings a message but does not hold the user back: after OK the next section
  // opens.
  await next.click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await expect(section('Account activity')).toBeVisible();
  await context.setOffline(false);
  // Nothing is pressed after the network returns; the page has to recover from the unsaved state
  // by itself.
  await expect(page.getByRole('status')).toContainText('save your answers as you go');

  const cash = page.getByRole('group', { name: 'Cash' });
  await cash.getByRole('textbox', { name: 'Money in Payments' }).fill('12');
  const income = cash.getByRole('textbox', { name: 'Money in Amount' });
  // A comma as decimal sign is not converted, since leaving the field keeps the text and marks it
  // invalid. The same amount in Arabic digits, with Arabic separators for thousands and decimals,
  // is accepted below and becomes 416667.00.
  await income.fill('416667,00');
  await income.press('Tab');
  await expect(income, 'as it was typed, and marked').toHaveValue('416667,00');
  await expect(income).toHaveAttribute('aria-invalid', 'true');
  await income.fill('٤١٦٬٦٦٧٫٠٠');
  await income.press('Tab');
  await expect(income).toHaveValue('416667.00');
  await answer(form, { 'Total assets': '900000', 'Total liabilities': '1000', 'Net income': '-50.5', 'Number of branches': '0' });
  // 416667.00 times 12 is 5000004, just over five million, so the range from 5 to 15 million is
  // ticked without a click.
  await expect(page.getByLabel('Annual turnover')).toHaveValue('5000004');
  await expect(page.getByLabel('5 to 15 million')).toBeChecked();
  // Money out is still empty here, which holds the section back. A negative net income and 0
  // branches are no obstacle: once the two fields for money out are filled, the same button goes
  // on.
  await next.click();
  await expect(page.getByText('No total can be 0')).toBeVisible();
  await cash.getByRole('textbox', { name: 'Money out Payments' }).fill('3');
  await cash.getByRole('textbox', { name: 'Money out Amount' }).fill('1000.10');
  await next.click();

  await answer(form, { Nationality: ['Lebanon'], 'Second nationality': ['Jordan'], Title: 'General manager', 'Years with': '4' });
  // 'No answer' takes a choice back, and the field returns to its prompt.
  await answer(form, { 'Second nationality': ['No answer'] });
  await expect(page.getByRole('combobox', { name: 'Second nationality' }).first()).toHaveText('Please select');
  await page.getByRole('button', { name: 'Add a shareholder' }).click();
  await expect(page.getByRole('button', { name: 'Shareholder 2', exact: true }), 'on show').toHaveAttribute('aria-current', 'true');
  await answer(page.locator('onb-rows').last(), { 'Full name': 'Omar Nasser' });
  const remove = page.getByRole('button', { name: 'Remove Shareholder 2' });
  await remove.click();
  // The first try is called off and must leave the typed name alone; only the second, confirmed
  // one removes the row.
  await page.getByRole('dialog').getByRole('button', { name: 'Not now' }).click();
  await expect(page.getByLabel('Full name')).toHaveValue('Omar Nasser');
  await remove.click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('Shareholder 2')).toBeHidden();
  await answer(page.locator('onb-rows').last(), {
    'Full name': applicant.name,
    'Date of birth': '05 Mar 1988',
    'Country of birth': ['Lebanon'],
    Nationality: ['Lebanon'],
    'Country of residence': ['United Arab Emirates'],
    'Share in': '60.5',
    'Political exposure': ['Not exposed'],
    'Home address': 'Marina 5, Dubai',
  });
  await answer(form, {
    'Ownership structure': ['Partnership'],
    'What is the account for': ['Salaries'],
    'power of attorney': ['Yes'],
    'Type of signatory': ['Authorised signatory'],
    'Who is it': [applicant.name],
  });
  // The signatory was only picked by name. The date is the one typed for the shareholder of that
  // name, and last() takes the field of the signatory.
  await expect(page.getByLabel('Date of birth').last()).toHaveValue('05 Mar 1988');
  await next.click();

  await answer(form, {
    'Your other bank': 'First Bank',
    'Type of account': 'Current account',
    'How long': '3 years',
    'Name of the supplier': 'Paper Mill',
    'Name of the customer': 'Oryx Design LLC',
  });
  // all() does not wait for elements, so it relies on the section being on the page already, as
  // the answers just given ensure.
  for (const partner of await page.getByRole('combobox', { name: 'Country' }).all()) {
    await partner.click();
    await page.getByRole('option', { name: 'Germany' }).click();
  }
  await next.click();

  await answer(form, {
    'Parent or subsidiary': 'None',
    'Trading name': 'Cedar',
    'Main activity': 'Trade',
    Location: 'Dubai',
    'Name in our files': 'Cedar 1',
    'Size of the company': 'Small',
    History: 'Founded by two sisters',
    'On which terms': '30 days credit',
    'other service': ['None'],
    'Main places': 'Dubai',
    'listed on a stock exchange': ['No'],
    'Number of employees': ['1 to 10'],
  });
  // Start waiting before the press, or a fast request could be missed. It resolves when the
  // request goes out, so what is checked is what the page sends, not how it is answered. There 05
  // Mar 2020 has become 05-03-2020, and Yes has become 1.
  const resent = page.waitForRequest(/corpcustkycentbasic/);
  await page.getByRole('button', { name: 'Submit' }).click();
  expect((await resent).postDataJSON().corpcustkycentbasic).toMatchObject({
    natureOfBusValue: '1,27',
    incorporationDate: '05-03-2020',
    hawalaTrading: '1',
  });
  await expect(page).not.toHaveURL(/kyc.company/);
});
