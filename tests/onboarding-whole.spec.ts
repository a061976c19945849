/*
 * Takes a company through the whole application, from the login page to its account number, once
 * in English and once in Arabic on a narrower screen. It knows little about the single forms:
 * `fillIn` looks for fields that are still invalid, has `answer` pick a value by name or kind, and
 * goes on until the address names the next screen. Pages that need more than answers, such as
 * uploads, the captcha and the signature, have functions of their own. Elements are found mostly
 * by selector, since the visible texts differ between the languages.
 */
import type { ElementHandle, Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { enterCode } from './onboarding-start';

/**
 * Questions where only one answer leads on. For all others, the last choice will do, which is mostly "No", and any word, number or date.
 */
const answers: Record<string, string> = {
  REGISTERED_IN_UAE: 'first',
  LICENSE_VALID: 'first',
  SIGNATORY: 'first',
  EMIRATES_ID: 'first',
  minimumBalance: 'first',
  direct_internet_banking_services: 'first',
  trade_licence_expiry_date: '31 Dec 2040',
  passport_expiry_date: '31 Dec 2040',
  expiryDate: '31 Dec 2040',
  emiratesIDNumber: '784-1990-1234567-1',
  net_income: '-1200',
  maxOnlineTransactionAmount: '20000',
  maxIndividualOnlineTransactionAmount: '20000',
};
/**
 * Fallbacks by the kind of a field, for names that are not in `answers`.
 */
const words: Record<string, string> = { date: '05 Mar 2020', decimal: '12', email: 'amira@cedar.example', tel: '507654321' };

/**
 * Angular marks a control as invalid while a required answer is absent or wrong, so this finds
 * what is left to do without a list of fields.
 */
const missing = 'main :is(input, textarea, mat-select, mat-radio-group, mat-checkbox).ng-invalid';
const popup = 'dialog[open] .primary';
/**
 * Asks every 50 ms, because the default pauses grow to a second and would add up over this many
 * fields and screens.
 */
const intervals = [50];

const press = (page: Page) => page.locator('main .mat-mdc-unelevated-button').last().click();
/**
 * Waits until the popup is gone, so that the next look does not take it for a new one.
 */
const accept = async (page: Page) => {
  await page.locator(popup).click();
  await expect(page.locator(popup)).toBeHidden();
};
const isOpen = (page: Page, screen: string) => page.url().endsWith(`#/${screen}`);

/** The titles of the screen and of its section. The address will not do: it changes before the screen does. */
const titles = (page: Page) =>
  page.evaluate((texts) => texts.map((one) => document.querySelector(one)?.textContent).join(), ['h1', 'main form h2']);

/** Goes on, accepts each popup that opens then, and waits for the next screen or section. */
async function goOn(page: Page, act = press): Promise<void> {
  // Has to be read before the press, or a fast change of screen would go unnoticed and the poll
  // would wait in vain.
  const here = await titles(page);
  await act(page);
  // The titles are read before a popup is accepted, so a change that the popup sets off is seen
  // one round later. Each round accepts one popup at most, which also copes with several in a row.
  const next = async () => {
    const there = await titles(page);
    if (await page.locator(popup).count()) await accept(page);
    return there;
  };
  await expect.poll(next, { intervals }).not.toBe(here);
}

/** Answers whatever the form still asks. */
async function fillFields(page: Page): Promise<void> {
  // Searches anew after each answer, because an answer can bring up further questions or remove
  // some. The loop ends when nothing is invalid.
  for (let field; (field = await page.$(missing));) {
    await answer(page, field);
    // The form must have taken the answer before the next search, or the same field would be found
    // again. A value that it refuses ends the test here, at the field concerned.
    await expect.poll(() => field!.evaluate((element) => element.matches('.ng-invalid')), { intervals }).toBe(false);
  }
}

async function answer(page: Page, field: ElementHandle): Promise<void> {
  // The name is the last part of the id after a hyphen, or of the label's id if there is none:
  // `form-expiryDate` gives `expiryDate`. A placeholder that starts with DD marks a date, whatever
  // the input says of itself.
  const { tag, name, kind, isMultiple } = await field.evaluate((element: HTMLInputElement) => ({
    tag: element.localName,
    name: (element.id || (element.getAttribute('aria-labelledby') ?? '')).split('-').at(-1)!,
    kind: element.placeholder?.startsWith('DD') ? 'date' : element.inputMode || element.type,
    isMultiple: element.classList.contains('mat-mdc-select-multiple'),
  }));
  const known = answers[name];
  if (kind === 'checkbox') return field.check();
  if (tag === 'mat-checkbox') return (await field.$('input'))!.check();
  // A name listed in `answers` gets the first choice, any other the last. The text stored there
  // does not matter for radio buttons.
  if (tag === 'mat-radio-group') return (await field.$$('input')).at(known ? 0 : -1)!.check();
  if (tag === 'mat-select') {
    // On a closed list for one answer the key selects the next option at once. On a list for
    // several it only opens the panel, so Enter has to tick an option and Escape to close it.
    await field.press('ArrowDown');
    if (isMultiple) for (const key of ['Enter', 'Escape']) await page.keyboard.press(key);
    return;
  }
  await field.fill(known ?? words[kind] ?? 'Cedarwood');
  if (!(await field.inputValue())) await field.fill('1234567'); // takes no letters
}

/** Fills in a form, section by section, until the next screen opens. */
async function fillIn(page: Page, next: string): Promise<void> {
  // One round is one section. A screen with three sections takes three rounds before the address
  // changes.
  while (!isOpen(page, next)) {
    await page.locator('main .mat-mdc-unelevated-button').last().waitFor();
    await expect(page.locator('dialog.spinner')).toBeHidden();
    await fillFields(page);
    // Valid or not, these cells are filled, since `fillFields` leaves out those that the form does
    // not mark as invalid.
    for (const cell of await page.locator('onb-activity-grid section:first-child input').all()) await cell.fill('12');
    for (const box of await page.locator('.declaration input').all()) await box.check();
    await goOn(page);
  }
}

/** Gives a document on its page, each side of it, and confirms what was read. */
async function give(page: Page, next: string): Promise<void> {
  const file = page.locator('input[type=file]');
  const taken = page.getByText('scan.png');
  await file.waitFor({ state: 'attached' });
  const buffer = await page.screenshot();
  // A document without tabs has one side and gets one round. With two tabs the second is opened in
  // the second round, and it must not show the file of the first.
  for (let side = 0; side < Math.max(1, await page.getByRole('tab').count()); side++) {
    if (side) await page.getByRole('tab').nth(side).click();
    await expect(taken, 'the other side is on show').toBeHidden();
    await file.setInputFiles({ name: 'scan.png', mimeType: 'image/png', buffer });
    await taken.waitFor();
  }
  await press(page);
  await page.locator('.held').waitFor();
  for (const side of await page.getByRole('tab').all()) await side.click(); // what was read there is to be checked, too
  for (const box of await page.locator('main').getByRole('checkbox').all()) await box.check();
  await goOn(page);
  await expect(page).toHaveURL(new RegExp(`#/${next}$`));
}

async function enter(page: Page): Promise<void> {
  await page.locator('#applyforcorvexa').click();
  await expect(page).toHaveURL(/onboarding/);
  await expect(page.getByRole('heading')).toBeVisible();
  // Skips the timers of the opening page, which the test's clock would otherwise let run in real
  // time.
  await page.clock.fastForward(3000);
  await press(page);
  await page.locator('#captcha').waitFor();
  await fillFields(page);
  // The label asks for a sum: with 7 and 5 in it, 12 is entered. This comes after `fillFields`,
  // which may have put a filler into the field. `\d` finds only the digits 0 to 9, so the label
  // has to use them in Arabic, too.
  const [one, other] = (await page.locator('label[for=captcha]').innerText()).match(/\d+/g)!.map(Number);
  await page.locator('#captcha').fill(String(one + other));
  await press(page);
  await enterCode(page, /apply online|التقديم عبر/);
  await fillIn(page, 'key-facts');
  for (const section of await page.locator('mat-expansion-panel-header').all()) {
    // A click on an open section would close it, and its checkboxes could then not be reached.
    if ((await section.getAttribute('aria-expanded')) === 'false') await section.click();
  }
  for (const box of await page.getByRole('checkbox').all()) await box.check();
  await goOn(page);
}

async function giveDocuments(page: Page): Promise<void> {
  await page.locator('app-dropdown button').first().click();
  await page.getByRole('menuitemradio').first().click();
  await goOn(page);
  await give(page, 'trade-license/details');
  await fillIn(page, 'id-card');
  await give(page, 'photo');
  await give(page, 'documents');
  const open = page.locator('main section').first().locator('button:has(.forward)');
  // Each round gives one document and returns to the list, until no button to open one is left.
  // `count` does not wait, so the first entry has to be there before it is asked; a list still
  // loading would look finished.
  for (await page.locator('main li').first().waitFor(); await open.count(); await page.locator('main li').first().waitFor()) {
    await goOn(page, () => open.first().click());
    await give(page, 'documents');
  }
  await goOn(page);
  await fillIn(page, 'account-opening');
}

async function signTerms(page: Page): Promise<void> {
  await page.locator('.terms').press('End');
  await page.locator('main mat-checkbox').click();
  await page.locator('input[type=file]').setInputFiles({ name: 'me.png', mimeType: 'image/png', buffer: await page.screenshot() });
  await page.locator('.cdk-dialog-container .mat-mdc-unelevated-button').click();
  await page.locator('app-upload-document .mat-mdc-unelevated-button').click();
  await accept(page);
  await press(page);
  await accept(page);
  await enterCode(page, /Terms|الشروط/);
  // The last popup is itself the step that leads on, so it takes the place of the usual press.
  await goOn(page, accept);
}

for (const [language, locale, width] of [
  ['en_US', 'en-AE', 412],
  ['ar_SA', 'ar-AE', 320],
] as const) {
  test.describe(locale, () => {
    test.use({ locale, viewport: { width, height: 800 } });
    test('a company gets from the login page to its account number', async ({ page }) => {
      test.setTimeout(300_000); // all the screens there are
      await page.clock.install();
      // The script runs in the browser and cannot see the variables of the test, hence the
      // language as an argument.
      await page.addInitScript((loginLanguage) => Object.assign(localStorage, { isdeviceprovisioned: 'Y', loginLanguage }), language);
      await page.goto('/');
      await enter(page);
      await giveDocuments(page);
      // The order matters: each entry is the screen at which the form before it is finished. A
      // screen that comes earlier or later than listed makes `fillIn` run on past it.
      for (const next of [
        'self-certification',
        'kyc/company',
        'kyc/individual',
        'credit-bureau',
        'indemnity',
        'minimum-balance',
        'terms',
      ]) {
        await fillIn(page, next);
      }
      await signTerms(page);
      await fillIn(page, 'account-number');
      const reference = await page.evaluate(() => sessionStorage.getItem('app_ref_num'));
      await expect(page.getByText(`10${reference}0001`)).toBeVisible();
      await expect(page.locator('html')).toHaveAttribute('dir', locale === 'ar-AE' ? 'rtl' : 'ltr');
    });
  });
}
