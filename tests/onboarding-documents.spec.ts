/*
 * Gives files to the upload screens and follows them through upload, check, correction and
 * confirmation. Small helpers choose a file, press a button and find the message dialog. The first
 * group holds the failures: useless files, a lost network, refusals and answers that never arrive;
 * the tests after it follow the ordinary course. Where a special answer is needed, a route changes
 * it, often for a single request, so that the next try reaches the server again.
 */
import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import UTIF from 'utif2';
import { expect, test } from './fixtures';
import { openScreen } from './onboarding-start';

/**
 * A relative path is resolved against the working directory, so the tests must be started from the
 * folder that holds onboarding.
 */
const pdf = readFileSync('onboarding/assets/documents/definitions.pdf');
/**
 * Four bytes for each of 80 by 50 pixels, all set to 180. The width of 80 is looked for again when
 * the scan is shown in full size.
 */
const tiff = Buffer.from(UTIF.encodeImage(new Uint8Array(80 * 50 * 4).fill(180), 80, 50));
const png = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAQAAAC1HAwCAAAAC0lEQVR42mNk+A8AAQUBAScY42YAAAAASUVORK5CYII=', 'base64');
/**
 * The type a file claims and its content are varied separately. The damaged one is plain text
 * under an image type, the torn one begins like a real PDF but breaks off after 300 bytes, and the
 * large one is a PDF with 5 MiB of zero bytes behind it. The photo and the refused picture have
 * the same bytes and differ only in name.
 */
const files = {
  licence: { name: 'licence.pdf', mimeType: 'application/pdf', buffer: pdf },
  scan: { name: 'scan.tiff', mimeType: 'image/tiff', buffer: tiff },
  photo: { name: 'photo.png', mimeType: 'image/png', buffer: png },
  refused: { name: 'refused.png', mimeType: 'image/png', buffer: png },
  damaged: { name: 'damaged.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('no picture') },
  torn: { name: 'torn.pdf', mimeType: 'application/pdf', buffer: Buffer.concat([pdf.subarray(0, 300), Buffer.alloc(300, 'x')]) },
  page: { name: 'page.html', mimeType: 'text/html', buffer: Buffer.from('<script>alert(1)</script>') },
  large: { name: 'large.pdf', mimeType: 'application/pdf', buffer: Buffer.concat([pdf, Buffer.alloc(5 * 1024 * 1024)]) },
};

/**
 * Sets the file on the input directly, so no file chooser opens. The page may hold only one such
 * input at a time, or the locator fails.
 */
const give = (page: Page, file: keyof typeof files) => page.locator('input[type=file]').setInputFiles(files[file]);
/**
 * The OK button tells a message apart from other dialogs, such as the one that asks for a moment's
 * patience.
 */
const message = (page: Page) => page.getByRole('dialog').filter({ has: page.getByRole('button', { name: 'OK' }) });
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

test.describe('when something goes wrong', () => {
  // Error statuses and aborted requests make the browser log this line, so it is expected in this
  // group only.
  test.use({ expectedComplaint: /Failed to load resource/ });

  test('a useless file changes nothing', async ({ page }) => {
    await openScreen(page, 'trade-license');
    // A good file goes in first, so that each bad one has something it could wrongly push out.
    await give(page, 'licence');
    for (const [file, text] of [
      ['page', 'This kind of file does not work'],
      ['damaged', 'We cannot read this file'],
      ['torn', 'We cannot read this file'],
    ] as const) {
      await give(page, file);
      await expect(message(page)).toContainText(text);
      await press(page, 'OK');
      await expect(page.getByText('licence.pdf')).toBeVisible();
    }
    await page.reload();
    await expect(page.getByText('licence.pdf'), 'it was not sent yet').toBeVisible();
  });

  test('a broken connection costs nothing but another try, and a refused file takes no other away', async ({ page, context }) => {
    await openScreen(page, 'trade-license');
    await give(page, 'licence');
    await context.setOffline(true);
    await press(page, 'Upload');
    await expect(message(page)).toContainText('You are offline');
    await press(page, 'OK');
    await context.setOffline(false);
    // The file is not given a second time; the page must still hold it after the failed upload.
    await press(page, 'Upload');
    await expect(page.getByText('CN-1002003')).toBeVisible();

    // The route is used up by one request, so the 413 meets the first upload that is sent and
    // later ones go through to the server.
    await page.route('**/api/documents', (route) => route.fulfill({ status: 413 }), { times: 1 });
    for (const [file, text] of [
      ['large', 'This file is too large'],
      ['refused', 'We cannot accept this document'],
    ] as const) {
      await give(page, file);
      await press(page, 'Upload');
      await expect(message(page)).toContainText(text);
      await press(page, 'OK');
    }
    // Deletes the refused file that is still on the page. The licence uploaded earlier must come
    // back into view, not vanish with it.
    await press(page, 'Delete this document');
    await expect(page.getByText('licence.pdf'), 'the bank kept what it had').toBeVisible();

    // The request ends here with an empty success, so the photo never reaches the server, which
    // goes on showing the licence. The page must notice that and not trust the status alone. The
    // second press finds the route used up and succeeds.
    await page.route('**/api/documents', (route) => route.fulfill({ json: {} }), { times: 1 });
    await give(page, 'photo');
    await press(page, 'Upload');
    await expect(message(page), 'the bank still shows the other file').toContainText('That did not work');
    await press(page, 'OK');
    await press(page, 'Upload');
    await expect(page.getByRole('button', { name: 'Confirm and continue' })).toBeVisible();
    await expect(page.getByText('photo.png')).toBeVisible();

    await give(page, 'photo'); // as the phone still has it where the app was closed before the bank had answered
    await press(page, 'Upload');
    await expect(page.getByRole('button', { name: 'Confirm and continue' })).toBeVisible();
  });

  test('a better scan of a passport replaces the other, also at a bank that gives only names of files', async ({ page }) => {
    // Passes requests on, but puts the same bare name in place of the file in what a GET returns.
    // The licence and the photo then look alike in the record, so the page cannot tell from the
    // name that the second one has arrived. Other methods are answered with an empty object.
    await page.route('**/documents/PP', async (route) => {
      const reply = await route.fetch();
      const record = route.request().method() === 'GET' ? await reply.json() : {};
      const named = { ...record, documentdownload: { fileContent: 'PP.PDF', fileName: 'PP.PDF' } };
      await route.fulfill({ response: reply, json: record.documentdownload ? named : record });
    });
    await openScreen(page, 'documents/passport');
    const confirm = page.getByRole('button', { name: 'Confirm and continue' });
    for (const file of ['licence', 'photo'] as const) {
      await give(page, file);
      await press(page, 'Upload');
      await expect(confirm).toBeVisible();
    }
    // Breaks one request of the confirmation. The step then counts as not done, and the page must
    // offer the button again even after a reload.
    await page.route('**/corpcustchangedforms', (route) => route.abort(), { times: 1 });
    await confirm.click();
    await press(page, 'OK');
    await page.reload();
    await expect(confirm, 'or no form would learn of the new passport').toBeVisible();
  });

  test('nobody confirms unseen what they took back after its answer was lost', async ({ page }) => {
    // Fetches first and aborts afterwards: the server has done the work, but the page sees only a
    // failure. What the page believes and what is stored then differ.
    const lose = (address: string, times: number) => page.route(address, (route) => route.fetch().then(() => route.abort()), { times });
    await openScreen(page, 'documents/visa');
    await give(page, 'licence');
    await press(page, 'Upload');
    // Wait until the first upload is through, or the route set next could swallow its answer
    // instead of that of the photo.
    await page.getByRole('button', { name: 'Confirm and continue' }).waitFor();
    await lose('**/api/documents', 1);
    await give(page, 'photo');
    await press(page, 'Upload');
    await press(page, 'OK');
    await press(page, 'Cancel');
    await expect(page.getByText('photo.png'), 'the bank has it in place of the other').toBeVisible();

    await press(page, 'Something is wrong? Correct it');
    await page.getByRole('textbox').first().fill('2011234567');
    // Losing only one answer would let the second attempt succeed, and no message would appear to
    // press OK on.
    await lose('**/api/readings?*', 2); // the app itself asks twice
    await press(page, 'Save');
    await press(page, 'OK');
    await press(page, 'Cancel');
    // Cancel drops the editing, not the stored value: the correction did arrive, so it must be
    // shown before anybody can confirm it.
    await expect(page.getByText('2011234567')).toBeVisible();
  });
});

test('the data read from a licence is confirmed, corrected and kept', async ({ page }) => {
  await openScreen(page, 'trade-license');
  await give(page, 'licence');
  await press(page, 'Upload');
  const confirm = page.getByRole('button', { name: 'Confirm and continue' });
  // The button stays off until the box below is ticked, even though the upload is done.
  await expect(confirm).toBeDisabled();
  await page.getByLabel('This is my company’s trade licence').check();
  await confirm.click();
  await page.getByRole('dialog').getByRole('button', { name: 'Continue' }).click();

  const expiry = page.getByLabel('Valid until');
  await expect(expiry).toHaveValue('31 Dec 2030');
  // Moves the end of validity before the date of incorporation, which is refused. Setting both to
  // 11 Jan 2021 passes, so the same day is allowed.
  await expiry.fill('11 Jan 2021');
  await press(page, 'Continue');
  await expect(page.getByText('not before the date of incorporation')).toBeVisible();
  await page.getByLabel('Date of incorporation').fill('11 Jan 2021');
  await press(page, 'Continue');
  await expect(page).toHaveURL(/id-card/);

  await page.goto('/onboarding/#/trade-license/details');
  await expect(expiry).toHaveValue('11 Jan 2021');
  await page.goto('/onboarding/#/trade-license');
  // This also makes the next check meaningful: a count of 0 would be met at once on a page that
  // has not been drawn yet.
  await expect(page.getByText('licence.pdf')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Delete this document' }), 'what was confirmed stays').toHaveCount(0);
});

test('nobody confirms what was read in a second passport before it has been in sight', async ({ page }) => {
  await openScreen(page, 'documents/passport');
  await give(page, 'photo');
  await expect(page.getByText('photo.png')).toBeVisible();
  await page.getByRole('tab', { name: 'Second passport' }).click();
  await expect(page.getByText('photo.png')).toBeHidden();
  // Holds the PDF worker back for three seconds, so that the waiting dialog stays up long enough
  // to be seen. It must be set before the PDF is given.
  await page.route('**/pdf.worker*', (route) => new Promise((later) => setTimeout(later, 3000)).then(() => route.continue()));
  await give(page, 'licence');
  await expect(page.getByRole('dialog', { name: 'One moment please' }), 'nobody goes on without this file').toBeVisible();
  await press(page, 'Upload');
  await expect(page.getByText('Lebanon')).toBeVisible();
  await press(page, 'Something is wrong? Correct it');
  await expect(page.getByRole('tab', { name: 'Second passport' }), 'what is being typed would be lost').toBeDisabled();
  await press(page, 'Cancel');
  await press(page, 'Confirm and continue');
  // The first press does not finish the job but brings up the other data, with Canada. Only the
  // press after that leads to the message that the document was received.
  await expect(page.getByText('Canada')).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();
  await press(page, 'Confirm and continue');
  await expect(page.getByRole('dialog')).toContainText('Document received');
});

test('half a card stays here until its other side is given', async ({ page }) => {
  await openScreen(page, 'documents');
  await page.getByRole('button', { name: 'Emirates ID card' }).click();
  await press(page, 'Use the camera'); // a look at it must not lose the way back to the list
  await expect(page.getByRole('button', { name: 'Scan my card' })).toBeVisible();
  await press(page, 'Back');
  await give(page, 'photo');
  await expect(page.getByRole('status')).toHaveText(/Still missing:\s+Back/);
  await expect(page.getByRole('button', { name: 'Upload' })).toBeDisabled();
  await page.getByRole('tab', { name: 'Back' }).click();
  await expect(page.getByRole('button', { name: 'Choose a file' })).toBeVisible();
  // The second side is a TIFF, which Chromium cannot draw in an image element. A natural width of
  // 80 shows that a picture of the original size has been made from it.
  await give(page, 'scan');
  await press(page, 'Show the document in full size');
  await expect(page.getByRole('dialog').getByRole('img')).toHaveJSProperty('naturalWidth', 80);
  await page.goBack(); // closes what lies over the page, and leaves the page
  await expect(page.getByRole('dialog')).toBeHidden();
  // Opens the picture again, which works only if going back has left the page itself in place, and
  // this time closes it with its own button.
  await press(page, 'Show the document in full size');
  await press(page, 'Close');

  // Not every card has all that the bank looks for.
  await page.route('**/documents/EMIRATES_ID', async (route) => {
    const { ocrResp = [], ...card } = await (await route.fetch()).json();
    await route.fulfill({ json: { ...card, ocrResp: [...ocrResp, { text: 'Sponsor', value: '' }] } });
  });
  await press(page, 'Upload');
  await press(page, 'Something is wrong? Correct it');
  // An ampersand or a hash sign cuts a value short if it goes unencoded into an address: the name
  // could end after 'Noura'. The whole text is looked for after saving.
  await page.getByRole('textbox', { name: 'Name' }).fill('Noura & Lina #2');
  await expect(page.getByRole('button', { name: 'Confirm and continue' }), 'not before the correction is saved').toBeDisabled();
  await press(page, 'Save');
  await expect(page.getByRole('definition').filter({ hasText: 'Noura & Lina #2' })).toBeVisible();
  await press(page, 'Confirm and continue');
  await expect(page.getByRole('button', { name: /Emirates ID card\s+Received/ })).toBeVisible();
});

test('a document that was given but not confirmed asks for it again', async ({ page }) => {
  await openScreen(page, 'documents');
  const certificate = page.getByRole('button', { name: 'Chamber of commerce certificate' });
  await certificate.click();
  await give(page, 'photo');
  await press(page, 'Upload');
  await expect(page.getByRole('button', { name: 'Confirm and continue' })).toBeVisible();
  // Leaves without confirming, so the list must ask for a check and not report the document as
  // received.
  await press(page, 'Back');
  await expect(certificate).toContainText('Please check it');

  // A bank need not say more in its list than what it demands.
  await page.route('**/document-list', async (route) => {
    const { corpentitydoclistresp: list } = await (await route.fetch()).json();
    await route.fulfill({
      json: { corpentitydoclistresp: list.map(({ doctype, mandatory }: object & Record<string, string>) => ({ doctype, mandatory })) },
    });
  });
  // The list on the page was loaded before the route was set; the reload fetches it again in its
  // short form.
  await page.reload();
  await expect(certificate).toContainText('Please check it');
  // The counterpart: a document that was never given must not be taken for one that waits to be
  // checked.
  await expect(page.getByRole('button', { name: 'Second passport' })).toContainText('Not given yet');
  await certificate.click();
  await press(page, 'Confirm and continue');
  await expect(certificate).toContainText('Received');
});
