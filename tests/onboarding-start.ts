import { expect, type Page } from '@playwright/test';

export const applicant = { name: 'Amira Haddad', mobile: '507654321', email: 'amira@cedar.example', company: 'Cedar Trading', licence: 'CN-1002003' };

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

/** Enters the code that the sandbox sent last, and waits for the next screen. Needs `page.clock.install()` before the first page. */
export async function enterCode(page: Page, next: RegExp): Promise<void> {
  const boxes = page.getByRole('dialog').getByRole('textbox');
  await expect(boxes.first()).toBeVisible();
  const sent = await (await page.request.get('/sandbox/codes')).text();
  await boxes.first().fill(/<code>(\d{4})/.exec(sent)![1]);
  await expect(page.getByRole('dialog')).toContainText('confirmed');
  await page.clock.fastForward(3000);
  await expect(page).toHaveURL(next);
}

/** A new application whose e-mail address is confirmed: the eligibility questions are open. */
export async function startApplication(page: Page, person = applicant): Promise<void> {
  await page.clock.install();
  await page.goto('/onboarding/#/about-you');
  await giveDetails(page, person);
  await enterCode(page, /eligibility/);
}
