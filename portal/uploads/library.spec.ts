/*
 * Plays the upload of beneficiaries and of bills from the menu to the confirmation, against the
 * sandbox bank. `send` works the screen as a user would and returns the file's reference; the
 * tests then ask the bank's lists directly, through a logged-in phone, for what became of the
 * file.
 */
import { expect, test, vi } from 'vitest';
import { TWMC, TWMH } from '../../framework/core/registries';
import { screen } from '../../framework/forms/test-binding';
import type { Phone } from '../../sandbox/portal/test-client';
import { samples } from '../../sandbox/portal/uploads/samples';
import { logIn, says, shows } from '../test-bank';
import '.';

/**
 * Asks for at most 50 rows. `more` is spread last, so a caller can replace these settings.
 */
const rows = async (phone: Phone, WIDGET_ID: string, more = {}) =>
  (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y', limit: '50', ...more })).response.value.ALL_RECORDS;
const registered = async (phone: Phone) =>
  (await rows(phone, 'WGT_BENEFICIARIES', { PRODUCT_NAME: 'PAYMNT', INPUT_SUB_PRODUCT: 'BKSRNT', INPUT_FUNCTION_CODE: 'CRRNTS' })).map(
    ({ ACCO_NAME }: { ACCO_NAME: string }) => ACCO_NAME,
  );

async function send(entry: string, container: string, template: string, sample: string): Promise<string> {
  TWMH.executeHandler(entry, TWMC.EVENT_CLICK, { menuClick: 'true' });
  await shows(container);
  // The first press comes without a template on purpose, to see that the form complains and stays
  // open.
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('TEMPLATE')?.message).toBe('Choose what the file holds.'));
  screen.uploads('FILEUPLOAD_NAME').add(new File([samples[sample].make() as BlobPart], sample));
  screen.type({ TEMPLATE: template });
  screen.press('SUBMIT');
  await shows(`${container}_CONF`);
  // Read while the summary is still open; after the confirmation the same reference must appear in
  // the message.
  const { refNo } = screen.form.getModelData();
  // The signature field is there only if the bank asks for one, so one helper serves both kinds of
  // file.
  if (screen.field('PARAM2')) screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM');
  await says(refNo);
  return refNo;
}

test('a file of beneficiaries registers them once somebody else has approved it', async () => {
  const amira = await logIn();
  // The same file is sent twice, so that approving the second copy meets names that the first has
  // registered.
  for (let file = 0; file < 2; file++) await send('GEN_UPLOAD', 'CONTAINER_GEN_UPLOAD', 'BENE', 'beneficiaries.txt');
  const karim = amira.another();
  await karim.login('KARIM');
  const [file, again] = await rows(karim, 'WGT_BENEUPLOAD_PENDAUTH');
  expect(file).toMatchObject({ BENE_FILE_NAME: 'beneficiaries.txt', NO_OF_SUCCESS_TXN: '2', NO_OF_FAIL_TXN: '4', AUTH_FLAG: 'Y' });
  expect(await registered(amira)).not.toContain('Rhine Paper');
  // One after the other: the second approval has to find the result of the first.
  for (const each of [file, again]) await karim.ask('AUTH_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [each] }) });
  // A name that is in the list doesn't get a second account, which would be paid by mistake.
  const names = ['Rhine Paper', 'Leeds Wool', 'City Power'];
  // Sorted, as the order doesn't matter. Duplicates still show: a second Rhine Paper would make
  // four names instead of three.
  expect((await registered(amira)).filter((name: string) => names.includes(name)).toSorted()).toEqual(names.toSorted());
});

test('a list of bills is checked and approved like every file of payments', async () => {
  const amira = await logIn();
  const reference = await send('SADAD_UPLOAD', 'CONTAINER_SADAD_UPLOAD', 'BILLS', 'everything.txt');
  // Amira reads her own file here and gets the flag N, while Karim got Y for a file that she had
  // sent.
  const [file] = await rows(amira, 'WGT_FILE_UPLOAD_LIST');
  expect(file).toMatchObject({ OD_D_REF_NO: reference, OD_FILE_AMOUNT: '300.00', AUTH_FLAG: 'N' });
});
