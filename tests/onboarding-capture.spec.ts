/*
 * Plays document capture in a phone-sized page: an ID card with its chip, a card whose number is
 * missing, a selfie and a passport. The tests open a screen with openScreen, press buttons that
 * make a scan succeed or fail, and check what the page shows next. Reloads in the middle of a scan
 * check what is kept. Routes for readings are set before the screen opens, so that no request gets
 * past them.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { openScreen } from './onboarding-start';

test.use({ viewport: { width: 390, height: 844 } });

/**
 * Names match by substring unless exact is set: 'Continue' would also find 'Confirm and continue',
 * and a click on two matches fails.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
/**
 * naturalWidth stays 0 until a picture is loaded and decoded, so this waits for a real image and
 * not just for its element.
 */
const image = (page: Page, name: string) => expect(page.getByRole('img', { name })).not.toHaveJSProperty('naturalWidth', 0);

test('the phone reads an ID card, and its chip at the second try', async ({ page }) => {
  const alerts: string[] = [];
  // With a listener in place Playwright no longer closes dialogs itself, so each one must be
  // accepted here or the page stays blocked.
  page.on('dialog', (dialog) => {
    alerts.push(dialog.message());
    void dialog.accept();
  });
  await openScreen(page, 'id-card');
  await press(page, 'Use the camera');
  await press(page, 'Scan my card');
  await expect(page.getByText('Please scan the Front Side of your Emirates ID')).toBeVisible();
  await press(page, 'Scan the sample');
  await expect(page.getByText('Please scan the Back Side of your Emirates ID')).toBeVisible();
  await press(page, 'Fail');
  await expect(page.getByRole('alert')).toContainText('No clear picture');
  await page.reload(); // as when the phone has closed the app while its camera was open
  await expect(page.getByText('Not scanned yet'), 'the front is kept').toBeVisible();
  await press(page, 'Scan the back');
  await press(page, 'Scan the sample');

  await press(page, 'Read the chip');
  await press(page, 'Fail');
  await expect(page.getByText('We could not read the chip')).toBeVisible();
  await press(page, 'Try again');
  await press(page, 'Hold the card');
  await expect(page.getByText('784-1988-1234567-1')).toBeVisible();
  // Two presses on Fail lie behind us, yet exactly one browser dialog may have come up.
  expect(alerts).toEqual([expect.stringMatching(/^in error/)]);
  await press(page, 'Confirm and continue');
  await press(page, 'Continue');
  await expect(page).toHaveURL(/photo/);
});

test('a card whose number cannot be read is sent once, and waits to be checked', async ({ page }) => {
  await page.route('**/api/readings', (route) => route.fulfill({ json: {} }));
  await openScreen(page, 'id-card');
  await press(page, 'Use the camera');
  await press(page, 'Scan my card');
  await press(page, 'Scan the sample');
  // Both sides are scanned with a button of the same name. Without this wait the second press
  // could still hit the front.
  await expect(page.getByText('Please scan the Back Side of your Emirates ID')).toBeVisible();
  await press(page, 'Scan the sample');
  await press(page, 'Confirm and continue');
  await expect(page.getByRole('dialog')).toBeVisible();
});

test('a selfie that matches the card becomes the photo', async ({ page }) => {
  await openScreen(page, 'photo');
  await press(page, 'Use the camera');
  await page.getByRole('button', { name: 'Take the selfie' }).dblclick({ delay: 100 }); // opens one camera all the same
  await press(page, 'Fail');
  await expect(page.getByText('The face does not match the card')).toBeVisible();
  await press(page, 'Try again');
  await page.getByRole('dialog').getByRole('button', { name: 'Take the selfie' }).click();
  await image(page, 'Your selfie');
  await press(page, 'Use this picture');
  await press(page, 'Upload');
  await press(page, 'Confirm and continue');
  await expect(page).toHaveURL(/documents/);
});

test('a scanned passport waits in its own tab, also when the phone has closed the app meanwhile', async ({ page }) => {
  await page.route('**/api/readings', () => undefined); // nothing on this page needs what stands in the picture
  await openScreen(page, 'documents/passport?doctype=PP2');
  await press(page, 'Use the camera');
  await press(page, 'Back');
  await expect(page.getByRole('tab', { name: 'Second passport' })).toHaveAttribute('aria-selected', 'true');
  await press(page, 'Use the camera');
  await page.getByRole('button', { name: 'Scan the document' }).waitFor();
  await page.reload();
  // Listen before the press: a dialog that nobody listens for is dismissed by Playwright, and its
  // message would be lost.
  const asked = page.waitForEvent('dialog').then((dialog) => dialog.accept().then(() => dialog.message()));
  await press(page, 'Continue');
  expect(await asked).toBe('Please scan your Passport');
  await press(page, 'Scan the document');
  await press(page, 'Scan the sample');
  await image(page, 'The scanned document');
  await press(page, 'Continue');
  // The name follows the doctype in the address, PP2, which shows that the scan went to the second
  // passport.
  await expect(page.getByText('PP2.png')).toBeVisible();
});
