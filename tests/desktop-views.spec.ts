/*
 * Follows what users build and change for themselves: workspaces, reports, the order of columns,
 * and the forms and views of widgets. Steps within a test build on each other, as when a workspace
 * is made, changed and deleted under one name, and results are often checked by opening them again
 * or reloading. The report test also reads the file that comes out. Where the bank must fail or
 * describe something unusual, `atBank.meddle` alters its answers on the way to the portal.
 */
import { readFile } from 'node:fs/promises';
import { expect, test } from './fixtures';
import { desk, logIn } from './portal-login';
import { widget } from './portal-steps';

test.use(desk);

test('a user puts a workspace together, changes it and deletes it', async ({ page }) => {
  await logIn(page);
  const store = page.getByRole('dialog', { name: 'Design a workspace' });
  // The designer is a dialog itself, so `last()` picks the question that opens on top of it.
  const confirm = () => page.getByRole('dialog').last().getByRole('button', { name: 'OK' }).click();
  const own = page.getByRole('tab', { name: 'Morning' });

  await page.getByRole('button', { name: 'Design a workspace' }).click();
  await store.getByRole('combobox', { name: 'Columns' }).selectOption('3');
  for (const name of ['Balances', 'Drafts', 'Waiting for you']) await store.getByRole('button', { name: `Add: ${name}` }).click();
  await store.getByLabel('Name').fill('Morning');
  await store.getByRole('button', { name: 'Save' }).click();
  await confirm();
  await own.click();
  // An array demands exactly these headings in this order, across all columns: each widget added
  // must have gone to the next place.
  await expect(page.locator('.column h2')).toHaveText(['Balances', 'Drafts', 'Waiting for you']);

  await page.getByRole('button', { name: 'Design a workspace' }).click();
  await store.getByLabel('Workspace').selectOption('Morning');
  await store.getByRole('combobox', { name: 'Columns' }).selectOption('2');
  // The check fails if there is more than one separator, so going from three columns to two must
  // leave a single one, in the middle.
  await expect(store.getByRole('separator')).toHaveAttribute('aria-valuenow', '50');
  await store.getByRole('button', { name: 'Remove: Drafts' }).click();
  await store.getByRole('button', { name: 'Save' }).click();
  await confirm();
  await own.click();
  await expect(page.locator('.column h2')).toHaveText(['Balances', 'Waiting for you']);

  await page.getByRole('button', { name: 'Design a workspace' }).click();
  await store.getByLabel('Workspace').selectOption('Morning');
  await store.getByRole('button', { name: 'Delete' }).click();
  await confirm();
  await expect(page.getByText('The workspace is deleted.')).toBeVisible();
  // Deleting takes two presses of OK: one for the question and one for the message that it is
  // done. The second must be closed before the tabs are looked at.
  await confirm();
  await expect(page.getByRole('tab', { name: 'Accounts' }).first()).toBeVisible();
  await expect(own).toBeHidden();
});

test('a report is put together, stays open while the bank refuses it, and becomes a file', async ({ page }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Reports' }).click();
  // The list is requested again before its first answer: that is no failure.
  await expect(widget(page, 'Written reports')).toContainText('There is nothing here yet.');
  const form = page.locator('#REPORT_DEF_FORM_APP');
  const confirm = () => page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  // Starts a new report of one kind and names it. The second call, further down, uses the same
  // name on purpose, to make the bank refuse it.
  const open = async (name: string) => {
    await page.getByRole('button', { name: 'Account balances', exact: true }).click();
    await form.getByLabel('Name').fill(name);
  };

  await open('Euros');
  await form.getByLabel('File').selectOption('CSV');
  // The first condition is added with its button, while the second is only typed before saving.
  // Both have to reach the file that is read at the end.
  await form.getByLabel('Column', { exact: true }).selectOption('Currency');
  await form.getByLabel('Value').fill('EUR');
  await form.getByRole('button', { name: 'Add condition' }).click();
  // The values count without a press on another button, too.
  await form.getByLabel('Column', { exact: true }).selectOption('Available');
  await form.getByLabel('Condition').selectOption('>');
  await form.getByLabel('Value').fill('100,000');
  await form.getByRole('button', { name: 'Save and run' }).click();
  await confirm();
  await expect(form).toContainText('Choose a report.');

  // Once saved, it is changed, and no second one is made.
  const tree = page.locator('#WGT_AVL_REPORT');
  await tree.getByRole('button', { name: 'Expand: Account balances' }).click();
  await tree.getByRole('button', { name: 'Euros', exact: true }).click();
  await expect(form.getByLabel('Name')).toHaveValue('Euros');
  await form.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByRole('dialog')).toContainText('The report is saved.');
  await confirm();
  await expect(form).toContainText('Choose a report.');

  // Who deletes a report that the bank writes regularly is told so.
  await tree.getByRole('button', { name: 'Euros', exact: true }).click();
  await form.getByRole('button', { name: 'Schedule' }).click();
  await confirm();
  await page.getByRole('dialog').getByRole('button', { name: 'Schedule' }).click();
  await page.getByRole('dialog').last().getByRole('button', { name: 'OK' }).click();
  await expect(form).toContainText('Choose a report.');
  await tree.getByRole('button', { name: 'Euros', exact: true }).click();
  await form.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('dialog')).toContainText('schedule');
  // "No" keeps the report, and the next step needs it: the name must still be taken for the bank
  // to refuse a second "Euros".
  await page.getByRole('dialog').getByRole('button', { name: 'No' }).click();

  await open('Euros');
  await form.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByRole('dialog')).toContainText('a name that none of your others has');
  await confirm();
  await expect(form.getByLabel('Name')).toHaveValue('Euros');
  // Choosing another kind of report and changing the workspace would both drop the form, so both
  // must ask first. After "No" each time, the refused report is still there with its name.
  for (const away of [page.getByRole('button', { name: 'Transactions', exact: true }), page.getByRole('tab', { name: 'Payments' })]) {
    await away.click();
    await page.getByRole('dialog').getByRole('button', { name: 'No' }).click();
  }
  await expect(form.getByLabel('Name')).toHaveValue('Euros');

  await page.locator('#WGT_GEN_REPORT').getByText('Euros').click({ button: 'right' });
  // Both promises start together, so a download that begins right at the click is not missed.
  const [file] = await Promise.all([page.waitForEvent('download'), page.getByRole('menuitem', { name: 'Download' }).click()]);
  expect(file.suggestedFilename()).toBe('Euros41001.csv');
  const lines = (await readFile(await file.path(), 'utf8')).trim().split('\r\n');
  // The first line is left out and the third field of each other line is taken, so a line
  // "a,b,EUR" gives "EUR". A single entry shows that just one row met both conditions. The plain
  // split works as long as no earlier field holds a comma.
  expect(lines.slice(1).map((line) => line.split(',')[2])).toEqual(['EUR']);

  // Listening on the context also catches a response that belongs to a new tab, which `page` alone
  // would not see. The wait begins before the click and is awaited after it.
  const advice = page.context().waitForEvent('response', (response) => response.url().endsWith('ReportDownloadServlet'));
  await page.getByRole('link', { name: 'Debit advice' }).first().click();
  expect((await advice).headers()['content-type']).toBe('application/pdf');
});

test('a tree loads its nodes when they are opened, and a chart can show its rows as a list', async ({ page, atBank }) => {
  await logIn(page);
  await page.getByRole('tab', { name: 'Views' }).click();
  await page.getByRole('tab', { name: 'Tree' }).click();
  const tree = page.locator('#WGT_VIEW_TREE');
  await expect(tree.getByRole('button', { name: 'Expand: Savings account' })).toBeVisible();
  // The current function is kept to be put back later. The tree's first nodes are already visible
  // at this point, so the empty answers hit only what is loaded from here on, and "Try again" must
  // work once the function is restored.
  const answer = atBank.meddle;
  atBank.meddle = () => '';
  await tree.getByRole('button', { name: 'Expand: Savings account' }).click();
  await expect(tree.getByRole('alert')).toBeVisible();
  atBank.meddle = answer;
  await tree.getByRole('button', { name: 'Try again' }).click();
  await expect(tree.getByRole('button', { name: 'Tax reserve' })).toBeVisible();

  await page.getByRole('tab', { name: 'Charts' }).click();
  await page.getByRole('button', { name: 'View: Income and spending' }).click();
  await page.getByRole('menuitem', { name: 'Show as a list' }).click();
  await expect(page.locator('#WGT_GALLERY_BARS').getByText('80,120.00')).toBeVisible();
});

test('the portal shows what only the bank describes: a page, buttons below a chart, menus for some rows, nodes that open', async ({
  page,
  atBank,
}) => {
  const button = { FLD_BBAR_BTN_ID: 'NEW', FLD_BTN_DISPLAY_NM: 'LBL_ADD', FLD_CHANNEL_ID: 'A' };
  const menus = { FLD_COLUMN_ID: 'CONTEXT', FLD_COLUMN_DISPLAY_NAME_KEY: 'CONTEXT', FLD_CHANNEL_ID: 'A', FLD_VISIBLE_IND: 'Y' };
  atBank.meddle = ({ INPUT_ACTION, WIDGET_ID }, answer) => {
    // Requests that name no widget pass through untouched and are not even parsed.
    if (!WIDGET_ID) return answer;
    const reply = JSON.parse(answer);
    // The defaults let replies without a value or without records through: `rows` is then empty
    // and the loops below do nothing. `view` may be undefined, so it is changed only for the
    // request that asks for a widget's description.
    const { VIEW_MD: view, ALL_RECORDS: rows = [] } = reply.response?.value ?? {};
    if (INPUT_ACTION === 'INIT_HEADER_ACTION') {
      if (WIDGET_ID === 'WGT_GALLERY_BARS') view.FLD_BBAR_BUTTONS = { POSITIVE_BUTTONS: [button] };
      if (WIDGET_ID === 'WGT_LEDGER') view.FLD_COLUMN_LIST.unshift(menus);
      if (WIDGET_ID === 'WGT_VIEW_EMPTY') Object.assign(view, { FLD_VIEW_TYPE: 'IFRAME', FLD_DATA_SRC_ID: '/vyr/images/card-2.svg' });
    }
    // Only the row at index 0 gets "Y": three rows become Y, N, N. That is why exactly one menu
    // button is expected in the ledger.
    if (WIDGET_ID === 'WGT_LEDGER') for (const [at, row] of rows.entries()) row.CONTEXT = at ? 'N' : 'Y';
    // Turns the flag into text, with "false" where it was absent. As a non-empty string, "false"
    // counts as true in a plain JavaScript test, yet such a node must still open.
    if (WIDGET_ID === 'WGT_VIEW_TREE') for (const row of rows) row.leaf = String(row.leaf ?? false);
    return JSON.stringify(reply);
  };
  await logIn(page);
  await page.getByRole('tab', { name: 'Charts' }).click();
  await expect(page.locator('#WGT_GALLERY_BARS').getByRole('button', { name: 'Add', exact: true })).toBeVisible();

  await page.getByRole('tab', { name: 'Ledger' }).click();
  const ledger = page.locator('#WGT_LEDGER');
  // A row has to be there before the buttons are counted and the column's name is found to be
  // hidden.
  await expect(ledger.getByText('B0000901')).toBeVisible();
  await expect(ledger.getByRole('button', { name: 'What would you like to do?' })).toHaveCount(1);
  await expect(ledger.getByText('CONTEXT')).toBeHidden();

  await page.getByRole('tab', { name: 'Views' }).click();
  await expect(page.locator('#WGT_VIEW_EMPTY iframe')).toHaveAttribute('src', /card-2\.svg$/);
  await page.getByRole('button', { name: 'Expand: Savings account' }).click();
  await expect(page.getByRole('button', { name: 'Tax reserve' })).toBeVisible();
});

test('a column is moved by keyboard and stays there, a form filters the list below it, and a workspace shows a page of the bank', async ({
  page,
}) => {
  await logIn(page);
  const placeOf = async (name: string) => (await widget(page, 'Balances').getByRole('button', { name, exact: true }).boundingBox())?.x;
  // Compares the left edges of the two column headings. Without a box `placeOf` gives undefined,
  // the comparison is false, and the poll simply tries again.
  const isFirst = async () => (await placeOf('Number'))! < (await placeOf('Available'))!;
  await page.getByRole('button', { name: 'More: Number' }).first().click();
  await page.getByRole('button', { name: 'Earlier' }).click();
  await expect.poll(isFirst).toBe(true);
  await page.reload();
  // The same check after the reload shows that the new order was kept, not just drawn.
  await expect.poll(isFirst).toBe(true);

  await page.getByRole('tab', { name: 'At a desk' }).click();
  const list = page.locator('#WGT_GALLERY_BAR');
  await list.getByLabel('Name').fill('pay');
  await list.getByRole('button', { name: 'Find' }).click();
  // The text narrows the list to one row, and the count below the list must follow the filter.
  await expect(list.getByText('Rows 1 - 1 of 1')).toBeVisible();
  await list.hover();
  await list.getByRole('button', { name: /^Open or close the form/ }).click();
  await expect(list.getByLabel('Name')).toBeHidden();
  await expect(page.getByRole('img', { name: /^How things stand: Approved/ }).first()).toBeVisible();

  await page.getByRole('tab', { name: 'Help page' }).click();
  // Locators of the page do not look into frames, so the bank's page is reached through its frame.
  await expect(page.frameLocator('.bank-page').getByText('what you can spend now')).toBeVisible();
});
