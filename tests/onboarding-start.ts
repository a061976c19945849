import { expect, type Locator, type Page } from '@playwright/test';

export const applicant = {
  name: 'Amira Haddad',
  mobile: '507654321',
  email: 'amira@cedar.example',
  company: 'Cedar Trading',
  licence: 'CN-1002003',
};

/** The first form of an application, filled in and sent. */
export async function giveDetails(page: Page, person = applicant): Promise<void> {
  const field = (name: string) => page.getByRole('textbox', { name });
  await field('Your full name').fill(person.name);
  await field('Mobile number').fill(person.mobile);
  await field('E-mail address').fill(person.email);
  await field('Company name').fill(person.company);
  await field('Trade licence number').fill(person.licence);
  const question = page.getByLabel('how much is');
  const [one, other] = (await page.locator('label', { hasText: 'how much is' }).innerText()).match(/\d+/g)!.map(Number);
  await question.fill(String(one + other));
  await page.getByRole('button', { name: 'Continue' }).click();
}

/** Wait for the new title before going on: the address changes before the screen does. */
const expectScreen = (page: Page, title: string | RegExp) => expect(page.getByRole('heading', { level: 1 })).toHaveText(title);

/** Enters the code that the sandbox sent last, and waits for the next screen. Needs `page.clock.install()` before the first page. */
export async function enterCode(page: Page, next: string | RegExp): Promise<void> {
  const boxes = page.getByRole('dialog').getByRole('textbox');
  await expect(boxes.first()).toBeVisible();
  const sent = await (await page.request.get('/sandbox/codes')).text();
  await boxes.first().fill(/<code>(\d{4})/.exec(sent)![1]);
  await expect(page.locator('app-verify-confirmation dialog')).toBeVisible();
  await page.clock.fastForward(3000);
  await expectScreen(page, next);
}

/** A new application whose e-mail address is confirmed: the eligibility questions are open. */
export async function startApplication(page: Page): Promise<void> {
  await page.clock.install();
  await page.goto('/onboarding/#/about-you');
  await giveDetails(page, applicant);
  await enterCode(page, 'Can you apply online?');
}

/** A new code opens the application here, and closes it wherever it was open before. */
export async function signIn(page: Page, appRefNo: string): Promise<string> {
  await page.request.post(`/api/applications/${appRefNo}/otp`, { data: { mode: 'SMS' } });
  const [, otp] = /<code>(\d{4})/.exec(await (await page.request.get('/sandbox/codes')).text())!;
  const { token } = await (await page.request.post('/api/signin', { data: { appRefNo, otp, deviceId: '' } })).json();
  return token;
}

/** Opens a screen of an application that a code has already unlocked, with records that the bank has. Gives the application's number. */
export async function openScreen(page: Page, path: string, records?: object): Promise<string> {
  const { name, mobile, email, company: companyName, licence: tradeLicenseNumber } = applicant;
  const corpcustbasicdtls = { name, mobile, email, companyName, tradeLicenseNumber };
  const { appRefNo } = await (await page.request.post('/api/applications', { data: { corpcustbasicdtls } })).json();
  const token = await signIn(page, appRefNo);
  const headers = { authorization: `Bearer ${token}` };
  if (records) await page.request.put(`/api/applications/${appRefNo}/records`, { data: records, headers });
  const session = { app_ref_num: appRefNo, 'auth-token': token };
  await page.addInitScript((entries) => Object.assign(sessionStorage, entries), session);
  await page.goto(`/onboarding/#/${path}`);
  return appRefNo;
}

/** The forms that the bank needs before it opens an account, with only the fields that it checks. */
const forms = {
  corpcustotherissuer: { pidNumber: applicant.licence },
  corpcustcrs: { legalName: applicant.company },
  crscontrolpersoninfo: { firstName: 'Amira' },
  corpcustkycentsectionb: { history: 'None' },
  corpcustkycindotherinfo: { applicant: { sourceOfWealth: '1' } },
  corpcustaecb: { concentCheck: '1' },
  corpcustindemnity: { insViaEmailCheck: '1' },
};

/** Sends all documents and forms that the bank needs before it opens an account, without the screens for them. */
export async function giveDocuments(page: Page): Promise<void> {
  const { app_ref_num: appRef, 'auth-token': token } = await page.evaluate(() => ({ ...sessionStorage }) as Record<string, string>);
  const headers = { authorization: `Bearer ${token}` };
  const { corpentitydoclistresp: list } = await (await page.request.get(`/api/applications/${appRef}/document-list`, { headers })).json();
  const document = { name: 'scan.png', mimeType: 'image/png', buffer: Buffer.from('a picture') };
  for (const { doctype: documentType } of list) {
    await page.request.post('/api/documents', { headers, multipart: { appRef, documentType, document } });
    const confirmed = { corpcustdocdtls: { checkBoxEnabled: '1' } };
    await page.request.put(`/api/applications/${appRef}/documents/${documentType}`, { headers, data: confirmed });
  }
  await page.request.put(`/api/applications/${appRef}/records`, { headers, data: forms });
}

/** Fills in fields by their labels, in order. A list of names chooses those options. */
export async function answer(form: Locator, answers: Record<string, string | readonly string[]>): Promise<void> {
  for (const [name, value] of Object.entries(answers)) {
    if (typeof value === 'string') {
      await form.getByRole('textbox', { name }).first().fill(value);
      continue;
    }
    const question = form.getByRole('radiogroup', { name });
    const list = form.getByRole('combobox', { name });
    await question.or(list).first().waitFor();
    if (await question.count()) await question.getByLabel(value[0]).check();
    else {
      await list.first().click();
      for (const option of value) await form.page().getByRole('option', { name: option, exact: true }).click();
      await form.page().keyboard.press('Escape');
      // The list would take the next click while it is closing: no person is that fast.
      await form.page().getByRole('listbox').waitFor({ state: 'detached' });
    }
    // The answer may add a question a moment later, above another one with the same name.
    await form.page().evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))));
  }
}
