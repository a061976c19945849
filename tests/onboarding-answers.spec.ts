/*
 * Checks that answers in an application are not lost, overwritten or signed for unnoticed when
 * sessions end, tabs compete or replies fail. A test opens a screen, often with records already at
 * the bank, changes something and then reads the page or the records themselves. For two tabs,
 * `openCopy` leaves the first one behind with the same session, and `comeBack` tells it that it is
 * in front again. Waits for a request or a reply are mostly set up before the step that causes
 * them, as an earlier one would go unseen.
 */
import type { Page, Route } from '@playwright/test';
import { expect, test } from './fixtures';
import { answer, applicant, enterCode, openScreen, signIn } from './onboarding-start';

test.describe('when the application is opened on another phone', () => {
  test.use({ expectedComplaint: /401/ });

  test('answers wait on the phone, encrypted, for the next code, and are merged with those of the other phone', async ({ page }) => {
    await page.clock.install();
    const reference = await openScreen(page, 'kyc/company');
    const form = page.locator('main');
    await answer(form, { 'Residency status': ['Resident'] });
    await page.waitForResponse(/corpcustkycentform/);

    // Signing in again with the same reference is what the other phone does. From then on the
    // page's own session no longer counts.
    const headers = { authorization: `Bearer ${await signIn(page, reference)}` };
    const basicForm = { residency_status: '1', country_of_headquarters: 'LB' };
    // The other phone adds the country of the headquarters and says nothing about the business.
    await page.request.put(`/api/applications/${reference}/records`, { data: { corpcustkycentform: { basicForm } }, headers });
    // These answers meet the ended session, so they cannot reach the bank now and have to wait on
    // this phone.
    await answer(form, { 'What does your company do': ['Other business'], 'Describe your business': 'Old maps' });
    await expect(page.getByRole('dialog')).toContainText('Your session has ended');
    await page.getByRole('button', { name: 'Resume' }).click();

    await page.getByRole('radio', { name: 'Reference number' }).click();
    await page.getByRole('textbox', { name: 'Reference number' }).fill(reference);
    await page.getByRole('button', { name: 'Continue' }).click();
    await enterCode(page, 'Welcome back');
    await page.goto('/onboarding/#/kyc/company');
    // Both halves have to be there: the business from this phone, and below it the country from
    // the other one.
    await expect(page.getByLabel('Describe your business')).toHaveValue('Old maps');
    await expect(page.getByRole('combobox', { name: 'headquarters' })).toHaveText('Lebanon');
    await expect(page.getByRole('status')).toContainText('save your answers as you go');
  });
});

test('an empty reply opens no form, as its empty fields would replace saved answers', async ({ page }) => {
  // Only the first request gets the empty reply. "Try again" reaches the bank and finds the saved
  // text.
  await page.route('**/forms/SMF_KYC_ENTITY', (route) => route.fulfill({ json: {} }), { times: 1 });
  await openScreen(page, 'kyc/company', { corpcustkycentform: { basicForm: { nature_of_business: ['27'], all_others: 'Old maps' } } });
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByLabel('Describe your business')).toHaveValue('Old maps');
});

/**
 * A complete set of answers for one person, so that a test can submit the form without filling it
 * in. The spreads only group the fields; no key occurs twice within a group. Two tests use it, one
 * of them for two ids at once.
 */
const signatory = {
  frm_personal_info: {
    ...{ salutation: '1', firstName: 'Amira', lastName: 'Haddad', nationality: 'LB', countryOfResidence: 'AE', residentStatus: '1' },
    ...{ idType: '2', idNumber: 'LR123456', issueDate: '05 Mar 2020', expiryDate: '04 Mar 2040', countryOfIssue: 'LB' },
  },
  frm_banking_info: {
    ...{ educationLevel: '1', residentType: '1', prefCurrency: 'AED', noOfDependents: '1', preferredLanguage: 'EN', introducedBy: '1' },
    ...{ otherServices: '1', pepStatus: '3', signer: '1', chequeBook: 'No', usPerson: 'No' },
  },
  frm_acc_activity_info: { perposeOfRemittence: ['1'], isHawala: 'No', valueOfRemittence: '1', iAmA: ['1'] },
  frm_mgmt_share_holder_info: {
    ...{ nameOfEmployer: 'Cedar', occupation: 'Clerk', salary: '15000', startDate: '01 Feb 2020', designation: 'Clerk' },
    ...{ purposeOfAccOpening: '1', isShareholder: 'No', powerOfAttorney: 'No' },
    ...{ relationshipWithOtherBanks: 'No', relationshipWithQOVA: 'No' },
  },
  frm_other_info: { sourceOfInitialDeposit: '1', sourceOfWealth: '1' },
};

test('two signatories with the same name have separate records, and one who becomes a student keeps no salary', async ({ page }) => {
  // The full name is the applicant's own. The id keeps the records apart, and the date of birth
  // tells the two persons apart on the page.
  const namesake = { id: 'namesake', full_name: applicant.name, date_of_birth: '05-03-1990' };
  await openScreen(page, 'kyc/individual', { corpcustsignatories: { persons: [namesake] }, corpcustkycindform: { namesake: signatory } });
  const persons = page.getByRole('navigation', { name: 'Signatories' }).getByRole('button');
  // Gives the part for `corpcustkycindaddlinfo` from the body of the next request that concerns
  // it.
  const work = () => page.waitForRequest(/corpcustkycindaddlinfo/).then((request) => request.postDataJSON().corpcustkycindaddlinfo);
  const submit = async () => {
    await page.getByRole('button', { name: 'Submit' }).click();
    await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  };
  await persons.filter({ hasText: '05 Mar 1990' }).click();
  // `work()` is called first and is already listening when the button is pressed. In the other
  // order the request could pass unseen.
  let [record] = await Promise.all([work(), submit()]);
  expect(record).toMatchObject({ namesake: { nameOfEmployer: 'Cedar', salary: '15000' } });
  // Only the namesake has saved answers. The form of the applicant, who has the same name, must
  // therefore still be open.
  await expect(page.getByLabel('First name'), 'the other one is not done').toBeVisible();

  await persons.last().click();
  await page.getByRole('button', { name: '3 Account activity' }).click();
  await answer(page.locator('main'), { 'The signatory is': ['Salaried employee', 'Student'] });
  await page.getByRole('button', { name: '5 Funds' }).click();
  [record] = await Promise.all([work(), submit()]);
  // What belongs to the job is sent as empty text and not left out, so that "Cedar" and "15000"
  // are replaced at the bank. The purpose of the account, from the same group of answers, stays.
  expect(record).toMatchObject({ namesake: { nameOfEmployer: '', salary: '', purposeOfAccOpening: '1' } });
});

test('a US owner of whom one form knows is not denied in the next, nor a cheque book ordered that nobody wants', async ({ page }) => {
  const basicForm = {
    ...{ nature_of_business: ['1'], country_of_operations: 'AE', country_of_headquarters: 'AE' },
    ...{ residency_status: '1', incorporate_date: '05 Mar 2020' },
  };
  // Two contradictions: the tax record says that a US person owns the company and this form says
  // "No"; the account record wants no cheque book and this form says "Yes". Each one is reported
  // and left to the user.
  await openScreen(page, 'kyc/company', {
    corpcustfatca: { ownedByUSPerson: '1' },
    corpcustaccinfo: { chequeBook: '0' },
    corpcustkycentform: { basicForm, bankingForm: { shareholder: 'No', chequebook: 'Yes' } },
  });
  const contradiction = page.getByText('you answered otherwise');
  await expect(contradiction).toHaveCount(2);
  await answer(page.locator('main'), { 'Does a US person own': ['Yes'], 'Do you want a cheque book': ['No'] });
  await expect(contradiction).toBeHidden();
});

test('a company corrects what it has told the bank, also after a break', async ({ page }) => {
  // The two records disagree about the business, "1" against "2", as they do after a correction
  // that was begun and not sent.
  await openScreen(page, 'kyc/company', {
    corpcustkycentbasic: { natureOfBusValue: '1' },
    corpcustkycentform: { basicForm: { nature_of_business: ['2'] } },
  });
  const business = page.getByRole('combobox', { name: 'What does your company do' });
  await expect(business).toHaveText('Construction');
  // An answer that the bank already has does not lock the field.
  await expect(business).toBeEnabled();
});

test('a signatory who was removed leaves no answers behind', async ({ page }) => {
  // `gone` is an id for which no signatory is set up here, yet two records have answers under it.
  const reference = await openScreen(page, 'kyc/individual', {
    corpcustkycindform: { applicant: signatory, gone: signatory },
    corpcustkycindbasicdtls: { gone: { firstName: 'Rima', idNumber: 'LR123456' } },
  });
  await page.getByRole('button', { name: 'Submit' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await expect(page).toHaveURL(/credit-bureau/);
  // Signing in again ends the page's session, as the first test shows, so it waits until the page
  // has finished.
  const headers = { authorization: `Bearer ${await signIn(page, reference)}` };
  const records = await (await page.request.get(`/api/applications/${reference}/forms/any`, { headers })).json();
  // The entries stay as empty objects. The next check makes sure that the clearing did not reach
  // the remaining signatory.
  expect([records.corpcustkycindform.gone, records.corpcustkycindbasicdtls.gone]).toEqual([{}, {}]);
  expect(records.corpcustkycindform.applicant).toMatchObject({ frm_other_info: { sourceOfWealth: '1' } });
});

test('the name for the credit bureau stays after a break, also if the bank does not know it', async ({ page }) => {
  await openScreen(page, 'credit-bureau');
  const name = page.getByRole('textbox', { name: 'Name' });
  // Looks for the whole name in the body, so that no other request ends the wait and the reload
  // comes after the saving.
  const isKept = page.waitForResponse((reply) => !!reply.request().postData()?.includes('Omar A. Nasser'));
  await name.fill('Omar A. Nasser');
  await isKept;
  await page.reload();
  await expect(name).toHaveValue('Omar A. Nasser');
});

test('the indemnity has the new applicant’s name, not the earlier one’s', async ({ page }) => {
  // A draft of the earlier applicant, with name and tick, while the basic details already belong
  // to someone else.
  const before = { customerSignature: applicant.name, insViaEmailCheck: true };
  await openScreen(page, 'indemnity', {
    corpcustindemnity: { applicantName: applicant.name, insViaEmailCheck: '1' },
    corpcustindemnityform: { IndemnityFormGroup: before, about: { applicant: 'applicant' } },
    corpcustbasicdtls: { name: 'Karim Aziz', mobile: '551112222', email: 'karim@cedar.example' },
  });
  const name = page.getByRole('textbox', { name: 'Sign with your full name' });
  await expect(name).toHaveValue('Karim Aziz');
  const isKept = page.waitForResponse(/corpcustindemnityform/);
  // A name that the new applicant types is an answer of their own. Unlike the earlier name, it has
  // to survive the reload.
  await name.fill('Karim B. Aziz');
  await isKept;
  await page.reload();
  await expect(name).toHaveValue('Karim B. Aziz');
  // The earlier applicant's consent is not passed on either.
  await expect(page.getByLabel('Instructions by e-mail')).not.toBeChecked();
});

test('a form that was begun days ago is signed with the day on which it is sent', async ({ page }) => {
  // A fixed start, so that the day in the form can be compared with a known text.
  await page.clock.install({ time: '2027-03-01T08:00' });
  await openScreen(page, 'indemnity');
  const date = page.getByRole('textbox', { name: 'Date', exact: true });
  await expect(date).toHaveValue('01 Mar 2027');
  const isKept = page.waitForResponse(/corpcustindemnityform/);
  await page.getByLabel('Instructions by e-mail').check();
  // Runs the page's timers for one second, so that a delayed saving takes place.
  await page.clock.runFor(1000);
  await isKept;
  // Changes the date without setting off timers. After the reload the tick from the first day is
  // still there, but the date moves from 01 to 04 March.
  await page.clock.setSystemTime('2027-03-04T08:00');
  await page.reload();
  await expect(page.getByLabel('Instructions by e-mail')).toBeChecked();
  await expect(date).toHaveValue('04 Mar 2027');
});

/** The same application in a second tab, to which the applicant goes. `comeBack` leads to the first one. */
async function openCopy(page: Page, path: string): Promise<Page> {
  // Session storage belongs to a single tab, and a new page begins with none, so the entries are
  // carried over by hand.
  const session = await page.evaluate(() => ({ ...sessionStorage }));
  // Under Playwright every page takes itself to be in front. The tab that is left has to be told
  // otherwise, and goes on answering so until it is loaded again.
  await page.evaluate(() => (document.hasFocus = () => false));
  const copy = await page.context().newPage();
  // Fills the storage before the page's own scripts look for a session. It does so at every load
  // of the copy, so a reload puts these entries back over newer ones of the same name.
  await copy.addInitScript((entries) => Object.assign(sessionStorage, entries), session);
  await copy.goto(`/onboarding/#/${path}`);
  return copy;
}
/**
 * Only the event is sent; a replaced `hasFocus` still answers false.
 */
const comeBack = (page: Page) => page.evaluate(() => dispatchEvent(new Event('focus')));
const signature = (tab: Page) => tab.getByRole('textbox', { name: 'Sign with your full name' });

test('a tab shows the answers from its newer copy before it accepts more', async ({ page }) => {
  await openScreen(page, 'indemnity');
  await signature(page).waitFor();
  const copy = await openCopy(page, 'indemnity');
  const isKept = copy.waitForResponse(/corpcustindemnityform/);
  await signature(copy).fill('Amira B. Haddad');
  await isKept;
  await signature(page).focus();
  // This tab is behind and its answers are out of date, so the keystrokes must change nothing. The
  // next check still finds the old name.
  await page.keyboard.type('lost with the old page');
  await expect(signature(page)).toHaveValue(applicant.name);
  await comeBack(page);
  await expect(signature(page)).toHaveValue('Amira B. Haddad');
});

test('a tab that opens a form slowly shows what was typed into it in another tab meanwhile', async ({ page }) => {
  // The exclamation mark tells the compiler that this is assigned before use: the promise runs its
  // function at once.
  let arrive!: () => void;
  const arrival = new Promise<void>((done) => (arrive = done));
  const late = async (route: Route) => {
    // Asks the bank straight away but hands the reply over late, so that it can lack what the
    // other tab saves meanwhile.
    const response = await route.fetch();
    await arrival;
    await route.fulfill({ response });
  };
  // Only for the first request, and only in this tab. The copy gets its form without delay.
  await page.route('**/forms/SMF_CREATE_INDEMNITY', late, { times: 1 });
  await openScreen(page, 'indemnity');
  const copy = await openCopy(page, 'indemnity');
  const isKept = copy.waitForResponse(/corpcustindemnityform/);
  await signature(copy).fill('Amira B. Haddad');
  await isKept;
  // By now the copy's name is saved, and only then does the older reply reach the first tab.
  arrive();
  await signature(page).waitFor();
  await comeBack(page);
  await expect(signature(page)).toHaveValue('Amira B. Haddad');
});

test('a tab that was left open does not end the session of the one in use', async ({ page }) => {
  // The clock belongs to the browser context, so moving it through one page moves it in both tabs.
  await page.clock.install();
  await openScreen(page, 'documents');
  const inUse = await openCopy(page, 'indemnity');
  await signature(inUse).waitFor();
  for (let pause = 0; pause < 2; pause++) {
    // Two steps of 600,000 ms make twenty minutes. The tab in use gets a key press after every
    // ten; the other gets none in all that time and must not end the session they share.
    await page.clock.fastForward(600_000);
    await inUse.keyboard.press('Shift');
  }
  const isKept = inUse.waitForResponse(/corpcustindemnityform/);
  await signature(inUse).fill('Amira B. Haddad');
  // Passes the delay after which typed text is saved.
  await inUse.clock.fastForward(1000);
  // A session that had ended would not be answered with 200.
  expect((await isKept).status()).toBe(200);
});

test('a company name that is corrected in one tab is also corrected in the account form of another', async ({ page }) => {
  const licence = { pidNumber: applicant.licence, entityName: 'Cedar', entityType: '1', issueDate: '05-03-2020', expiryDate: '04-03-2040' };
  await openScreen(page, 'account-opening', { corpcustotherissuer: licence });
  const name = (tab: Page) => tab.getByRole('textbox', { name: 'Company name' });
  await expect(name(page)).toHaveValue('Cedar');
  const copy = await openCopy(page, 'trade-license/details');
  await name(copy).fill('Cedar Trading LLC');
  await copy.getByRole('button', { name: 'Continue' }).click();
  // The next step's address shows that the corrected name was accepted, so the first tab can now
  // find it.
  await expect(copy).toHaveURL(/id-card/);
  await comeBack(page);
  await expect(name(page)).toHaveValue('Cedar Trading LLC');
});

const mobile = (tab: Page) => tab.getByRole('textbox', { name: 'Mobile number' });
/**
 * Touches nothing but the company's name. The mobile number stays as this tab shows it, so an old
 * one could be sent along, which is what both callers look for.
 */
const correctCompany = async (tab: Page) => {
  await tab.getByRole('textbox', { name: 'Company name' }).fill('Cedar Trading LLC');
  await Promise.all([tab.waitForResponse(/otp/), tab.getByRole('button', { name: 'Continue' }).click()]);
};
/**
 * Reads the record at the bank, as a page could show an answer that never arrived. It signs in
 * anew, so call it at the end of a test.
 */
const expectAtBank = async (page: Page, reference: string, details: Record<string, unknown>) => {
  const headers = { authorization: `Bearer ${await signIn(page, reference)}` };
  const { corpcustbasicdtls } = await (await page.request.get(`/api/applications/${reference}/forms/any`, { headers })).json();
  expect(corpcustbasicdtls).toMatchObject(details);
};

test('a mobile number that is corrected in one tab is not overwritten by older tabs', async ({ page }) => {
  const reference = await openScreen(page, 'indemnity', { corpcustindemnity: { mobileNumber: applicant.mobile } });
  await expect(mobile(page)).toHaveValue(applicant.mobile);
  // Opened before the correction. This tab is never told to come back, so it still has the old
  // number when it sends the company's name.
  const older = await openCopy(page, 'about-you');
  await expect(mobile(older)).toHaveValue(applicant.mobile);
  const copy = await openCopy(page, 'about-you');
  await expect(mobile(copy)).toHaveValue(applicant.mobile);
  await mobile(copy).fill('551112222');
  await Promise.all([copy.waitForResponse(/otp/), copy.getByRole('button', { name: 'Continue' }).click()]);
  await comeBack(page);
  await expect(mobile(page)).toHaveValue('551112222');
  await page.evaluate(() => (document.hasFocus = () => false)); // or it is loaded again, and may hold up the browser's end

  await correctCompany(older);
  // Both corrections have to be there: the number from one tab and the name from the other.
  await expectAtBank(page, reference, { mobile: '551112222', companyName: 'Cedar Trading LLC' });
});

test('a mobile number that was corrected without an answer yet is not overwritten by another tab', async ({ page }) => {
  const reference = await openScreen(page, 'about-you');
  await expect(mobile(page)).toHaveValue(applicant.mobile);
  const copy = await openCopy(page, 'about-you');
  await expect(mobile(copy)).toHaveValue(applicant.mobile);
  await mobile(copy).fill('551112222');
  // Resolves once the bank has answered. The route keeps that answer to itself, so the number is
  // stored while the tab that sent it does not know.
  const taken = new Promise<void>((done) => {
    void copy.route('**/records/corpcustbasicdtls', (route) => route.fetch().then(() => done()));
  });
  await copy.getByRole('button', { name: 'Continue' }).click();
  await taken;
  // The first tab has not heard of the new number either, and sends a correction of its own.
  await correctCompany(page);
  await expectAtBank(page, reference, { mobile: '551112222', companyName: 'Cedar Trading LLC' });
});

test('a form that one tab has sent has to be sent again after a correction in another', async ({ page }) => {
  const saved = { insViaEmailCheck: '1', insViaSmsCheck: '1', acceptanceDate: '05-03-2026', pid: '784-1988-1234567-1' };
  // Every answer is already there, so "Continue" can send the form without further input.
  await openScreen(page, 'indemnity', { corpcustindemnity: saved });
  const choice = (tab: Page) => tab.getByLabel('Instructions by SMS');
  // The mark "1" goes to the bank when a form that was sent is changed afterwards. It means that
  // the form has to be sent again.
  const isMarked = (tab: Page) => tab.waitForRequest((request) => !!request.postData()?.includes('"indemnity":"1"'));
  await choice(page).waitFor();
  const copy = await openCopy(page, 'indemnity');
  await Promise.all([isMarked(copy), choice(copy).uncheck()]);
  await comeBack(page);
  await expect(choice(page)).not.toBeChecked();
  // The copy is behind from here on, while the first tab sends the form.
  await copy.evaluate(() => (document.hasFocus = () => false));
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL(/minimum-balance/);
  // The copy finds that it is out of date and loads itself again. The wait for this begins before
  // the event that causes it.
  await Promise.all([copy.waitForEvent('load'), comeBack(copy)]);
  // The copy has set the mark once already, but the form was sent since. It has to set the mark
  // again and not rely on what it did before.
  await Promise.all([isMarked(copy), choice(copy).check()]);
});

test('a tab shows the passport that another tab has uploaded in place of its own', async ({ page }) => {
  await openScreen(page, 'documents/passport');
  const give = async (tab: Page, name: string) => {
    // A picture of the tab serves as the upload, so no file is needed on disk. The two uploads are
    // told apart by name.
    await tab.locator('input[type=file]').setInputFiles({ name, mimeType: 'image/png', buffer: await tab.screenshot() });
    await tab.getByRole('button', { name: 'Upload' }).click();
    await expect(tab.getByRole('button', { name: 'Confirm and continue' })).toBeVisible();
  };
  await give(page, 'old.png');
  const copy = await openCopy(page, 'documents/passport');
  await expect(copy.getByText('old.png')).toBeVisible();
  await give(copy, 'new.png');
  // No `comeBack` here: the first tab has to show the newer passport while it is still behind.
  await expect(page.getByText('new.png')).toBeVisible();
});

test('a text that is too long for the bank is reported, not cut', async ({ page }) => {
  await openScreen(page, 'indemnity');
  const name = page.getByRole('textbox', { name: 'Sign with your full name' });
  // "Amira bint " has 11 characters; eight times that is 88, and with "Haddad" it makes 94, which
  // is more than 80.
  const long = 'Amira bint '.repeat(8) + 'Haddad';
  await name.fill(long);
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Please shorten this to 80 characters')).toBeVisible();
  await expect(name).toHaveValue(long);
});

test('nobody signs for answers that were corrected but not sent again', async ({ page }) => {
  const saved = { insViaEmailCheck: '1', insViaSmsCheck: '1', acceptanceDate: '05-03-2026', pid: '784-1988-1234567-1' };
  const reference = await openScreen(page, 'indemnity', { corpcustindemnity: saved });
  const isKept = page.waitForResponse(/corpcustindemnityform/);
  await page.getByLabel('Instructions by SMS').uncheck();
  // The change is saved as a draft, but the form has not been sent with it.
  await isKept;

  await page.goto('/onboarding/#/terms');
  // Scrolls the terms to their end before the box is ticked.
  await page.getByRole('region', { name: 'Terms' }).press('End');
  await page.getByRole('checkbox', { name: 'I have read the terms' }).check();
  await page.locator('input[type=file]').setInputFiles({ name: 'me.png', mimeType: 'image/png', buffer: await page.screenshot() });
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  for (const name of ['Use this part', 'Use this signature', 'OK', 'Sign with a code']) await press(name);
  // The signature is refused while a form waits to be sent again, and the dialog leads to that
  // form.
  await expect(page.getByRole('dialog')).toContainText('Please send a form again');
  await press('Continue');
  await press('Sign and continue');
  await expect(page).toHaveURL(/minimum-balance/);
  await page.goto('/onboarding/#/online-banking');
  // Sending the form does not sign the terms. A later screen, opened by its address, still leads
  // back to them.
  await expect(page.getByRole('dialog', { name: 'Please sign for your answers' }), 'the terms come first').toBeVisible();
  await expect(page).toHaveURL(/terms/);

  const headers = { authorization: `Bearer ${await signIn(page, reference)}` };
  const records = await (await page.request.get(`/api/applications/${reference}/forms/any`, { headers })).json();
  // The unticked choice has arrived as "0", and the mark is back at "0", so nothing waits to be
  // sent again.
  expect(records).toMatchObject({ corpcustindemnity: { insViaSmsCheck: '0' }, corpcustchangedforms: { indemnity: '0' } });
});

test('a company whose later answers exclude it goes no further', async ({ page }) => {
  const mayApply = { REGISTERED_IN_UAE: '1', LICENSE_VALID: '1', SIGNATORY: '1', EMIRATES_ID: '1', OWNED_BY_COMPANY: '0' };
  await openScreen(page, 'eligibility', { corpcusteligibility: mayApply });
  // The other saved answers allow an application; this one alone turns it down.
  await answer(page.locator('main'), { 'may you sign for it': ['No'] });
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('alert')).toContainText('cannot open this account online');
  // A later screen opened by its address must not lead past the refusal.
  await page.goto('/onboarding/#/account-number');
  await expect(page.getByRole('dialog', { name: 'Please send a form again' })).toBeVisible();
  await expect(page).toHaveURL(/eligibility/);
});

test('the bank hears of answers that exclude a company also when those before did not arrive', async ({ page }) => {
  // Loading the earlier answers brings a text that is no JSON, while saving goes through. The page
  // thus cannot know what was answered before.
  const lose = (route: Route) => (route.request().method() === 'GET' ? route.fulfill({ body: 'busy' }) : route.continue());
  await page.route('**/corpcusteligibility', lose);
  await openScreen(page, 'eligibility');
  await page.getByRole('radiogroup').first().waitFor();
  // "Yes" throughout excludes the company: the set that may apply in the test above has "0" for
  // being owned by another company. `all` does not wait, hence the wait for the first group.
  for (const question of await page.getByRole('radiogroup').all()) await question.getByLabel('Yes').check();
  // The mark has to be sent even though the page could not compare the new answers with earlier
  // ones.
  const told = page.waitForRequest((request) => !!request.postData()?.includes('"eligibility":"1"'));
  await page.getByRole('button', { name: 'Continue' }).click();
  await told;
});
