/*
 * Answers the questions about one signatory section by section and checks what is shown, kept and
 * sent. A route puts an invented partner ahead of the persons from the server, so the answers
 * belong to him and the last lines reach Amira. On the way the page is reloaded after a save, and
 * the account activity is filled in offline and must still arrive with the final submission.
 */
import { expect, test } from './fixtures';
import { answer, applicant, startApplication } from './onboarding-start';

// Chromium reports this error for requests made while the context is offline.
test.use({ expectedComplaint: /ERR_INTERNET_DISCONNECTED/ });

const passport = 'N1234567';
const partner = {
  ID: 'omar',
  NAME: 'Omar Nasser',
  NATIONALITY: 'JO',
  COUNTRYOFRESIDENCE: 'AE',
  DATEOFBIRTH: '12-11-1979',
  DOCUMENTS: { 2: { IDNUMBER: passport, EXPIRYDATE: '02 Nov 2029' } },
};

test('each signatory answers five sections, with a break and without a network for a while', async ({ page, context }) => {
  test.slow(); // some fifty answers
  // Must be in place before the app asks for the persons. The real reply keeps its status and
  // headers, and only its list grows by one at the front.
  await page.route('**/forms/persons', async (route) => {
    const reply = await route.fetch();
    const { persons } = await reply.json();
    await route.fulfill({ response: reply, json: { persons: [partner, ...persons] } });
  });
  await startApplication(page);
  await page.goto('/onboarding/#/kyc/individual');
  const form = page.locator('main');
  const next = page.getByRole('button', { name: 'Continue' });
  const section = (name: string) => page.getByRole('heading', { name, level: 2 });

  await expect(section('Personal details')).toBeVisible();
  await expect(page.getByRole('combobox', { name: 'Nationality' })).toHaveText('Jordan');
  await expect(page.getByRole('combobox', { name: 'Nationality' }), 'the bank knows it').toBeDisabled();
  await expect(page.getByLabel('Document number'), 'the bank has read the passport').toHaveValue(passport);
  // The number 123 is refused for an Emirates ID. Going back to Passport must restore N1234567
  // without typing it again.
  await answer(form, { 'Type of document': ['Emirates ID'], 'Document number': '123' });
  await next.click();
  await expect(page.getByText('Enter the number as it stands on the document')).toBeVisible();
  await answer(form, { 'Type of document': ['Passport'] });
  await expect(page.getByLabel('Document number')).toHaveValue(passport);
  await answer(form, { Salutation: ['Mr'], 'Date of issue': '03 Nov 2019', 'Issued in': ['Jordan'] });
  await next.click();

  // The keys are parts of labels, and answer takes them in order. A plain string is typed, while a
  // list picks options, even when it holds just one.
  await answer(form, {
    Education: ['Diploma'],
    Home: ['Rented home'],
    'Preferred currency': ['Euro'],
    'People who depend': '2',
    'Preferred language': ['English'],
    'Who introduced you': ['Online'],
    'other service': ['Cards'],
    'Political exposure': ['Not exposed'],
    'Role in': ['Authorised signatory'],
    'cheque book': ['No'],
  });
  // Set up before the answer, or a quick reply could be missed. The reload has to wait for this
  // save, which is recognised by the answer in its body, since Continue is not pressed in this
  // section.
  const kept = page.waitForResponse((reply) => !!reply.request().postData()?.includes('"usPerson":"No"'));
  await answer(form, { 'US person': ['No'] });
  await kept;
  await page.reload();
  await expect(section('Account activity'), 'the form opens where something is missing').toBeVisible();

  await context.setOffline(true);
  const cash = page.getByRole('group', { name: 'Cash' });
  await cash.getByRole('textbox', { name: 'Money in Payments' }).fill('2');
  await cash.getByRole('textbox', { name: 'Money in Amount' }).fill('1500.50');
  await answer(form, { 'transfers for': ['Goods', 'Salaries'], 'deal in hawala': ['Yes'], 'Value of the transfers': ['Up to 50,000'] });
  // Opened by hand because answer closes the list after choosing, and the disabled option can only
  // be checked while it is open.
  await page.getByRole('combobox', { name: 'The signatory is' }).click();
  await page.getByRole('option', { name: 'Salaried employee' }).click();
  await expect(page.getByRole('option', { name: 'Retired' }), 'it does not go with a salary').toBeDisabled();
  await page.keyboard.press('Escape');
  await next.click();
  await expect(page.getByText('Enter the registration number')).toBeVisible();
  await answer(form, { 'Central bank registration': 'H-77' });
  await next.click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await context.setOffline(false);
  await expect(page.getByRole('dialog'), 'nobody can type below it').toBeHidden();

  await expect(section('Work and authority')).toBeVisible();
  await expect(page.getByLabel('Business sector')).toBeHidden();
  await answer(form, {
    Employer: 'Cedar & Sons 24',
    Occupation: 'Accountant',
    Salary: '15000',
    'Employed since': '01 Feb 2020',
    'Job title': 'Head of accounts',
    'account for': ['Salaries'],
    'own shares': ['No'],
    'Is there a power': ['Yes'],
    'Type of signatory': ['Not a signatory'],
    'Who holds it': [applicant.name],
    'with another bank': ['No'],
    'relationship with us': ['No'],
  });
  // The test types neither value: both follow from choosing Amira as the holder of the power.
  await expect(page.getByLabel('Date of birth')).toHaveValue('05 Mar 1988');
  await expect(page.getByRole('combobox', { name: 'Nationality' })).toHaveText('Lebanon');
  await next.click();

  await answer(form, { 'first deposit': ['Other source'], 'wealth come from': ['Employment'] });
  await page.getByRole('button', { name: 'Add a company share' }).click();
  await answer(form, { 'Share, in percent': '12.5' });
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByText('Describe the source')).toBeVisible();
  await answer(form, { 'Remark on the deposit': 'A gift', 'Name of the company': 'Paper Mill', 'Estimated value': '90000' });
  // Both waits start before the press because one Submit sets off both requests. The activity was
  // entered offline, so its request shows that those answers were not lost.
  const activity = page.waitForRequest(/corpcustkycindaccactdtls/);
  const last = page.waitForRequest(/corpcustkycindotherinfo/);
  await page.getByRole('button', { name: 'Submit' }).click();
  // The typed amount travels as the text 1500.50 and an untouched one as the number 0. Goods and
  // Salaries become 1,3 in one string.
  expect((await activity).postDataJSON().corpcustkycindaccactdtls[partner.ID], 'sent again').toMatchObject({
    anticipatedMonthlyAccAct2: '1500.50',
    anticipatedMonthlyAccAct12: 0,
    perposeOfRemitt: '1,3',
    centralBankRegNumber: 'H-77',
  });
  // Fields left out here are ignored, but arrays must match in length: exactly one share and no
  // directorship.
  expect((await last).postDataJSON().corpcustkycindotherinfo[partner.ID]).toMatchObject({
    ownershipOfShare: [{ companyName: 'Paper Mill' }],
    detailsOfDirectorship: [],
  });

  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await expect(section('Personal details'), 'the next signatory').toBeVisible();
  await page.reload();
  await expect(page.getByLabel('First name')).toHaveValue('Amira');
});
