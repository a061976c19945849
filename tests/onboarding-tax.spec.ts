/*
 * Fills in the self-certification of a controlling person for two entities and checks the record
 * that is sent. The form is submitted empty, filled in, reloaded after a save, submitted offline
 * and then submitted again with the network back. At the end the browser goes back to see which
 * fields can still be corrected.
 */
import { expect, test } from './fixtures';
import { answer, startApplication } from './onboarding-start';

test.use({ expectedComplaint: /ERR_INTERNET_DISCONNECTED/ });

test('the controlling person certifies two entities, with a break and without a network', async ({ page, context }) => {
  test.slow(); // some twenty answers
  await startApplication(page);
  await page.goto('/onboarding/#/self-certification');
  const form = page.locator('main');
  const submit = page.getByRole('button', { name: 'Submit' });
  // One tick box in the grid: the row is the kind of control, the column is the entity.
  const box = (row: string, entity: number) => page.getByRole('group', { name: row }).getByLabel(`Entity ${entity}`);

  await expect(page.getByLabel('First name'), 'the bank knows it').toBeDisabled();
  await expect(page.getByLabel('House and street').first()).toHaveValue('Marina Heights 1204');
  await submit.click();
  await expect(page.getByLabel('Place of birth'), 'the first thing that is missing').toBeFocused();
  await expect(page.getByText('Tap 1 beside each way')).toBeVisible();

  await answer(form, { 'Place of birth': 'Beirut', 'Country of birth': ['Lebanon'] });
  // The form shows two addresses with the same labels. The first is sent as CA and this last one
  // as MA.
  await page.getByLabel('House and street').last().fill('P.O. Box 123');
  await answer(form, { 'residence permit': ['No'], 'right to live': ['No'], '90 days': ['Yes'] });
  await expect(page.getByLabel('Legal name of entity 2')).toBeHidden();
  await box('I own it', 1).check();
  await page.getByText('A trust', { exact: true }).click();
  // Waits for a save that contains the name, so one caused by the tick alone does not count.
  // Reloading earlier could lose the name.
  const kept = page.waitForResponse((reply) => !!reply.request().postData()?.includes('Cedar Family Trust'));
  await box('I am the settlor', 2).check();
  await page.getByLabel('Legal name of entity 2').fill('Cedar Family Trust');
  await kept;

  await page.reload();
  await expect(box('I am the settlor', 2), 'everything is as it was').toBeChecked();
  await expect(page.getByLabel('Legal name of entity 2')).toHaveValue('Cedar Family Trust');
  await expect(page.getByLabel('Legal name of entity 1')).toHaveValue('Cedar Trading');

  await context.setOffline(true);
  await answer(form, { Title: 'Ms', 'Full name': 'Amira Haddad', 'You sign as': 'Controlling person' });
  await submit.click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await context.setOffline(false);
  // Created once the network is back, so the failed attempt from before cannot satisfy it.
  const sent = page.waitForRequest(/crscontrolpersoninfo/);
  await submit.click();
  // The trust row may stand anywhere among the types of control, but it must be false for entity 1
  // and true for entity 2, as ticked.
  expect((await sent).postDataJSON().crscontrolpersoninfo).toMatchObject({
    firstName: 'Amira',
    dateOfBirth: '05-03-1988',
    crscontrolpersonaddress: [
      { addressType: 'CA', addressLine1: 'Marina Heights 1204' },
      { addressType: 'MA', addressLine1: 'P.O. Box 123' },
    ],
    typeOfControl: expect.arrayContaining([expect.objectContaining({ subCategory: 'trust_settlor', entity_1: false, entity_2: true })]),
    legalNameOfEntity2: 'Cedar Family Trust',
    declarationCapacity: 'Controlling person',
  });
  await expect(page).toHaveURL(/kyc.company/);

  await page.goBack();
  // Place of birth was typed here and stays open, while the first name came from the bank and
  // stays locked.
  await expect(page.getByLabel('Place of birth'), 'who mistyped it can correct it').toBeEnabled();
  await expect(page.getByLabel('First name')).toBeDisabled();
});
