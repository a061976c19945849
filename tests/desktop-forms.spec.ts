/*
 * Fills in, closes and breaks the windows in which forms are shown, by mouse and by keyboard.
 * Several tests replace atBank.meddle, a function that gets the parameters of a request and the
 * text of the answer and returns the text that the page receives; this stages failures and forms
 * of unusual shape. The replacement must be in place before the page asks for the form. Tests of
 * the form gallery start with openForm, which includes the login, while the others log in
 * themselves.
 */
import { type Locator, type Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { desk, logIn } from './portal-login';

test.use(desk);

/**
 * Call this in place of logIn, not after it. The returned locator means the first dialog of the
 * page, and the fields in it have been seen before it is handed over.
 */
async function openForm(page: Page, entry: string) {
  await logIn(page);
  await page.getByRole('tab', { name: 'Form gallery', exact: true }).click();
  await page.getByText('its menu', { exact: true }).click({ button: 'right' });
  await page.getByRole('menuitem', { name: entry }).click();
  const form = page.getByRole('dialog').first();
  await expect(form.locator('.form-part')).toBeVisible();
  return form;
}

/** Drags an entry onto the upper half of another. */
async function drag(page: Page, entry: Locator, onto: Locator) {
  await entry.hover();
  await page.mouse.down();
  // Measured after the press, so a list that shifts when an entry is picked up doesn't lead the
  // pointer astray. Three pixels below the top edge lie in the upper half of an entry.
  const { x, y } = (await onto.boundingBox())!;
  // The pointer travels in 4 steps, as in a real drag; code that waits for movement could overlook
  // a single jump.
  await page.mouse.move(x + 20, y + 3, { steps: 4 });
  await page.mouse.up();
}

test('a form sends only what the user chose, and shows it first', async ({ page }) => {
  const form = await openForm(page, 'More kinds of field');
  await form.getByLabel('E-mail').fill('pay@cedar.com');
  // The first attempt leaves Pay from without a choice. The form must lead the user to that field
  // and must not have filled in an account by itself.
  await form.getByRole('button', { name: 'Submit' }).click();
  await expect(form.getByLabel('Pay from')).toBeFocused();
  await expect(form.getByLabel('Pay from')).toHaveValue('');
  await form.getByLabel('Pay from').selectOption('Wages');
  await form.getByLabel('May approve').selectOption(['Accounts', 'Board']);
  await form.getByRole('button', { name: 'Add', exact: true }).click();
  // Accounts and Board start as the chosen entries, in this order. The three drags turn them into
  // Accounts, Director, Board, then into Board, Accounts, Director, and at last into Board,
  // Director, because Accounts goes back to the entries that aren't chosen.
  await drag(page, form.getByRole('option', { name: 'Director' }), form.getByRole('option', { name: 'Board' }));
  await drag(page, form.getByRole('option', { name: 'Board' }), form.getByRole('option', { name: 'Accounts' }));
  await drag(page, form.getByRole('option', { name: 'Accounts' }), form.getByRole('option', { name: 'Controlling' }));

  // Listening starts before Submit, so the request is caught whenever it leaves. It is recognised
  // by its body.
  const sent = page.waitForRequest((request) => Boolean(request.postData()?.includes('SAVE_TXN')));
  await form.getByRole('button', { name: 'Submit' }).click();
  const summary = page.getByRole('dialog');
  await expect(summary.getByText(/^Board\s+Director$/)).toBeVisible();
  await expect(summary.getByRole('button', { name: 'Not for you' })).toBeHidden();
  await summary.getByRole('button', { name: 'Confirm' }).click();
  // The body is form-encoded and one of its fields holds JSON, hence the two steps of decoding.
  const data = JSON.parse(new URLSearchParams((await sent).postData()!).get('JSON_DATA')!);
  // Codes are sent, not labels: Wages goes out as ACC_2, and Board and Director as B and D in the
  // order of the list. The test made no entry for GAL_PURPOSE and GAL_COPY_TO, so the form itself
  // supplies those values.
  expect(data).toMatchObject({ GAL_ACCOUNT: 'ACC_2', GAL_PURPOSE: 'RENT', GAL_COPY_TO: 'BANK', GAL_STEPS: ['B', 'D'] });
});

test('a form with entries asks before it is closed, also if they were only chosen', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Payments', exact: true }).click();
  const form = page.getByRole('dialog', { name: 'Transfer between accounts' });
  const open = async () => {
    await page.getByText('Operating account •••• 1901', { exact: true }).click({ button: 'right' });
    await page.getByRole('menuitem', { name: 'Transfer between accounts' }).last().click();
    await expect(form.getByLabel('Pay from', { exact: true })).toHaveValue(/1901/);
    // The last thing that the form asks the bank: until then its buttons ignore presses.
    await expect(form.getByText('Left of today’s limit')).toBeVisible();
  };
  await open();
  // Nothing has been entered yet. The account that the form filled in from the row doesn't count,
  // so Escape closes the window without a question.
  await page.keyboard.press('Escape');
  await expect(form).toBeHidden();

  await open();
  await form.getByTitle('Select Pay to').click();
  const accounts = page.getByRole('dialog', { name: 'Pay to' });
  const select = accounts.getByRole('button', { name: 'Select', exact: true });
  await accounts.getByText('Tax reserve').click();
  await accounts.getByRole('button', { name: 'More: Account' }).click();
  // This filter hides Tax reserve, which was clicked just before. Select must go dead until a row
  // that is on show gets clicked.
  await page.getByLabel('Account Contains').fill('Payroll');
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(accounts.getByText('Tax reserve')).toBeHidden();
  await expect(select, 'nobody takes an account that the list doesn’t show').toBeDisabled();
  await accounts.getByText('Payroll').click();
  await select.click();
  await expect(form.getByLabel('Pay to', { exact: true })).toHaveValue(/Payroll/);
  // Nothing was typed this time, but an account was chosen, and that is enough for the question.
  await page.keyboard.press('Escape');
  await expect(page.getByText('What you typed is lost.')).toBeVisible();
});

test('a form can be filled in by keyboard, and its window stays within reach', async ({ page }) => {
  const form = await openForm(page, 'Every kind of field');
  const rows = form.getByRole('group', { name: /^Invoices \d$/ });
  await form.getByRole('button', { name: 'Invoices', exact: true }).press('Enter');
  await expect(rows).toHaveCount(2);
  // The pressed button disappears together with its row. The focus must move to the button that
  // adds rows, or a keyboard user would lose their place in the form.
  await form.getByRole('button', { name: '− Invoices 1' }).press('Enter');
  await expect(form.getByRole('button', { name: 'Invoices', exact: true })).toBeFocused();

  await form.getByLabel('Value date', { exact: true }).press('ArrowDown');
  await expect(page.getByRole('dialog', { name: 'Value date' })).toBeVisible();
  // The calendar is visible a moment before it reacts to keys.
  await expect(async () => {
    await page.keyboard.press('Enter');
    // The limit of one second ends an attempt whose key was ignored, so that toPass can press
    // Enter again.
    await expect(page.getByRole('dialog', { name: 'Value date' })).toBeHidden({ timeout: 1000 });
  }).toPass();

  const title = form.getByRole('heading', { name: 'Every kind of field' }).first();
  await title.hover();
  await page.mouse.down();
  // Far below the edge of the browser window. The title is the handle for dragging, so it must
  // stop where the user can still reach it.
  await page.mouse.move(400, 3000);
  await page.mouse.up();
  await expect(title).toBeInViewport();
  // The window now lies near the lower edge and has to follow when the space shrinks to 400 pixels
  // in height.
  await page.setViewportSize({ width: 900, height: 400 });
  await expect(title).toBeInViewport();
});

test('when a form’s first request fails, keyboard users can try again and go on in the form', async ({ page, atBank }) => {
  await logIn(page);
  // Kept so that the usual answers can be put back once the failure has been seen.
  const { meddle } = atBank;
  // The text null is valid JSON without content, and only INIT_ACTION gets it; the other answers
  // stay as they are.
  atBank.meddle = ({ INPUT_ACTION }, answer) => (INPUT_ACTION === 'INIT_ACTION' ? 'null' : answer);
  await page.getByRole('region', { name: 'Balances' }).getByText('Operating account').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Transfer between accounts' }).click();
  const form = page.getByRole('dialog', { name: 'Transfer between accounts' });
  await expect(form.getByRole('button', { name: 'Try again' })).toBeVisible();
  atBank.meddle = meddle;
  await form.getByRole('button', { name: 'Try again' }).press('Enter');
  // The pressed button is gone after the success, so the focus has to go on to a field of the
  // form.
  await expect(form.getByLabel('Pay from', { exact: true })).toBeFocused();
});

test('the warning before a login ends takes the place of an open calendar', async ({ page }) => {
  // Installed before the page loads, so that the timers of the page run on the controlled clock.
  await page.clock.install();
  const form = await openForm(page, 'Every kind of field');
  await form.getByLabel('Value date', { exact: true }).press('ArrowDown');
  await expect(page.getByRole('dialog', { name: 'Value date' })).toBeVisible();
  // Thirteen minutes and ten seconds. Timers that fall due on the way are fired, so the page lives
  // through the time without the test waiting for it.
  await page.clock.runFor('13:10');
  const warning = page.getByRole('dialog', { name: 'Please note' });
  // Playwright clicks only what nothing else covers, so a calendar still lying over the warning
  // would make this fail.
  await warning.getByRole('button', { name: 'OK' }).click();
  await expect(warning).toBeHidden();
});

test('an action from a row’s menu shows its outcome, also if no form was open before', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Payments', exact: true }).click();
  await page.getByRole('tab', { name: 'Beneficiaries', exact: true }).click();
  await page.getByText('Warehouse rent').first().click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Delete', exact: true }).click();
  await page.getByRole('button', { name: 'Yes', exact: true }).click();
  await expect(page.getByRole('dialog').getByText('deleted once somebody else has approved it')).toBeVisible();
});

test('links, pictures and lines of a form show what the bank’s record holds, also where it is only read', async ({ page, atBank }) => {
  // Parts that are added to the description of the form. TERMS and SEAL get their values from the
  // record below, matched by iId, while HINT brings its text, markup included, in its own label.
  const items = [
    { iId: 'RULE', iTy: 'LINE' },
    { iId: 'TERMS', iTy: 'HYPERLINK', pLb: 'Terms', roI: 'Y', vsI: 'Y' },
    { iId: 'SEAL', iTy: 'IMAGEPANEL', pLb: 'Seal', vsI: 'Y' },
    { iId: 'HINT', iTy: 'LABEL', pLb: 'Leaves <b>before 14:00</b>', vsI: 'Y' },
  ];
  const held = { TERMS: 'Terms of 2027', SEAL: '<img src="/vyr/images/card-1.svg" alt="The company’s seal">' };
  atBank.meddle = ({ INPUT_ACTION, FORM_ID }, answer) => {
    // Cutting off the outer brackets turns [a,b] into a,b, and the comma joins it to the parts
    // already there. With a string to search for, replace changes only the first match, so the
    // parts are added once.
    if (FORM_ID === 'FORM_PAYMNT_CRRNTS') return answer.replace('"chd":[', `"chd":[${JSON.stringify(items).slice(1, -1)},`);
    return INPUT_ACTION === 'GET_TXN' ? answer.replace('"DETAIL":{', `"DETAIL":{${JSON.stringify(held).slice(1, -1)},`) : answer;
  };
  await logIn(page);
  await page.getByRole('tab', { name: 'Activity', exact: true }).click();
  await page.getByRole('tab', { name: 'Drafts', exact: true }).click();
  await page.getByText('Blue Harbour Hotels').first().click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Details' }).click();
  const form = page.getByRole('dialog', { name: 'Domestic transfer' });
  // The record is opened only for reading, yet its link must still work.
  await expect(form.getByRole('link', { name: 'Terms of 2027' })).toBeEnabled();
  await expect(form.getByRole('img', { name: 'The company’s seal' })).toBeVisible();
  await expect(form.getByText('Leaves before 14:00')).toBeVisible();
  // A line could exist in the page and still have next to no width, so its size is measured.
  expect((await form.getByRole('separator').first().boundingBox())!.width).toBeGreaterThan(300);
});

test('fields in a tab that the bank hides at first can be filled in when their choice is made', async ({ page, atBank }) => {
  atBank.meddle = ({ INPUT_ACTION, FORM_ID }, answer) => {
    if (INPUT_ACTION !== 'GET_FORM_METADATA' || FORM_ID !== 'FORM_PAYMNT_CRRNTS') return answer;
    const reply = JSON.parse(answer);
    const payee = reply.response.value.HEADER_FORM_METADATA.chd.find(({ iId }: { iId: string }) => iId === 'PAY_TO');
    // The first part, where the user makes the choice, stays where it is. The remaining ones move
    // into a tab whose vsI is N.
    const [choice, ...chd] = payee.chd;
    const tab = { iId: 'BENE_INFO_ADHOC', iTy: 'FORM', formInd: 'Y', pLb: 'New', vsI: 'N', edI: 'Y', chd };
    // Here chd holds a single object, while the chd of the payee is a list. The page has to
    // understand both shapes.
    payee.chd = [choice, { iId: 'PAYEE_TABS', iTy: 'TABPANEL', vsI: 'Y', chd: tab }];
    return JSON.stringify(reply);
  };
  await logIn(page);
  await page.getByRole('tab', { name: 'Payments', exact: true }).click();
  await page.getByText('Operating account •••• 1901', { exact: true }).click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Domestic transfer' }).last().click();
  const form = page.getByRole('dialog', { name: 'Domestic transfer' });
  await form.getByLabel('New beneficiary').check();
  // Filling waits until the field is visible and can be edited, so this passes only if the choice
  // has opened the tab.
  await form.getByRole('tabpanel').getByLabel('Account number').fill('DE02120300000000202051');
});

test('of several payments, only those that were added stand in the list', async ({ page, atBank }) => {
  // The bank's form need not say how many rows there are at first.
  atBank.meddle = (_, answer) => answer.replaceAll('"initialMultiplicity":"0"', '"initialMultiplicity":null');
  await logIn(page);
  await page.getByRole('button', { name: 'Search' }).click();
  await page.getByRole('searchbox').fill('several payments');
  await page.keyboard.press('Enter');
  const form = page.getByRole('dialog', { name: 'Several payments at once' });
  await form.getByLabel('Kind of payment').selectOption('Between our accounts');
  for (const [field, account] of [
    ['Pay from', 'Operating account'],
    ['Pay to', 'Tax reserve'],
  ]) {
    await form.getByRole('button', { name: `Select ${field}` }).click();
    const accounts = page.getByRole('dialog', { name: field });
    await accounts.getByLabel(`Select: ${account}`).press('Space');
    await accounts.getByRole('button', { name: 'Select', exact: true }).press('Enter');
  }
  await form.getByRole('textbox', { name: 'Amount' }).fill('1250.5');
  await form.getByRole('button', { name: 'Add this payment' }).click();
  // Given an array, toHaveText also checks the number: exactly one payment may stand in the list.
  // The amount typed as 1250.5 reads 1,250.50 EUR there, and the flag s lets the pattern run
  // across line breaks.
  await expect(form.getByRole('group').filter({ hasText: 'Take it out' })).toHaveText([/Tax reserve.*1,250.50 EUR/s]);
});
