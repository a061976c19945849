/*
 * Tests both ways to give a bank, on a small form that is defined here and opened anew before each
 * test. `findBank` opens a search window over that form, so `screen.form` is the search until a
 * bank is chosen or the search is left, and the asking form afterwards. The tests wait with
 * `shows` for each of these changes before they read or type. The rules of `bankByName` work
 * inside the form itself, where each typed place asks for the next list.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { join } from '../shell/form';
import { openForm } from '../shell/open';
import { defineWindow } from '../shell/window';
import { holds, logIn, says, shows } from '../test-bank';
import { bankByName, placesShown, type Places } from './bank-by-name';
import { findBank } from './banks';
import { checkAccount } from './core/payee/beneficiary';

/** A form with the fields for every kind of search. */
const fields = [
  'SWIFT_CODE',
  'BANK_NAME',
  'CITY_NAME',
  'INTER_SWIFT_CODE',
  'INTER_BANK_NAME',
  'COUNTRY',
  'STATE',
  'CITY',
  'STATE_CITY',
  'BANK',
  'MORE',
  'ACCOUNT',
];
/**
 * The `copies` and `BANK_BIC` are no items of the form: their values are only in its model, where
 * the rules and the tests read them.
 */
const places: Places = {
  country: 'COUNTRY',
  state: 'STATE',
  city: 'CITY',
  stateCity: 'STATE_CITY',
  bank: 'BANK',
  more: 'MORE',
  clears: ['ACCOUNT'],
  copies: { country: ['COUNTRY_CODE'], state: ['STATE_CODE'], city: ['CITY_CODE'] },
  fill: { BANK: 'BANK_DESCRIPTION', BANK_BIC: 'SWIFT_CODE' },
  // This form has no other way to give the bank, so only the country decides whether the state or
  // the city shows.
  isSo: () => true,
};
// The two sets of rules meet in `COUNTRY_CODE`: `bankByName` writes it, and the check of the
// account reads it.
defineWindow({
  formId: 'ASKS_FOR_BANK',
  title: 'Beneficiary',
  bar: { CLOSE: 'Close' },
  items: fields.map((itemId) => ({ itemId, itemType: 'TEXT' })),
  shown: placesShown(places),
  on: join(bankByName(places), checkAccount('ACCOUNT', 'COUNTRY_CODE', { wrongAccount: 'No such account.' })),
});

// A BIC search begins with `SWIFT_CODE`, here ELMK. The old name lets the tests see whether it is
// replaced or emptied.
beforeEach(async () => {
  await logIn();
  await openForm({ form: 'ASKS_FOR_BANK', container: 'ASKS_FOR_BANK', set: { SWIFT_CODE: 'ELMK', BANK_NAME: 'Old' } });
  await shows('ASKS_FOR_BANK');
});

const hudson = { BENE_BANK_NAME: 'Hudson Trust', SWIFT_CODE: 'HUDTUS33XXX', BENE_BANK_CITY: 'New York', COUNTRY_CODE: 'US' };
/**
 * The event brings a list of rows, of which the search takes the first. It goes to the form on the
 * screen, so the search must be open.
 */
const choose = (list: string, row: object) => screen.form.handlerEvent('vyrwidgetsingleclick', list, [row]);

test('the search begins with what was typed in the form, and the chosen bank fills that form', async () => {
  await findBank('BIC', screen.form);
  await shows('CONTAINER_BIC_CODE');
  const conditions = (sofar = {}) => screen.form.handlerEvent('vyrbeforeload', 'BANK_REF_WGT', sofar);
  // The list has two conditions already, so the new one gets number 3 and the count becomes 3. The
  // empty names of bank and branch add none.
  expect(conditions({ COLUMN_COUNT: 2 })).toEqual({
    COLUMN_COUNT: 3,
    IS_FILTER_FORM: true,
    FILTER3_FIELD: 'SWIFT_CODE',
    FILTER3_CONSTRAINT: 'contains',
    FILTER3_VALUE_TXT: 'ELMK',
  });
  // A bank without a branch is refused with a message before the list is loaded.
  screen.type({ BANK_NAME: 'Hudson' });
  screen.form.handlerEvent('vyrclick', 'SEARCH_BUTTON');
  await says('both the bank and its branch');
  choose('BANK_REF_WGT', hudson);
  await shows('ASKS_FOR_BANK');
  // `COUNTRY_CODE` is filled although the form has no such item, because the search lets names
  // with that ending through.
  expect(screen.form.getModelData()).toMatchObject({
    SWIFT_CODE: 'HUDTUS33XXX',
    BANK_NAME: 'Hudson Trust',
    CITY_NAME: 'New York',
    COUNTRY_CODE: 'US',
  });
  // The search has this field for other forms. It is dropped because the form lacks it.
  expect(screen.form.getModelData()).not.toHaveProperty('BANK_NAME_E');
});

test('the bank that an invoice is paid from is found by its IFSC code', async () => {
  // The given code goes before the field that this search usually begins with. Without earlier
  // conditions the numbers start at 1.
  await findBank('PAYERS_IFSC', screen.form, { code: 'MNSN' });
  await shows('CONTAINER_IFSC_CODE');
  expect(screen.form.handlerEvent('vyrbeforeload', 'BANK_REF_WGT')).toMatchObject({
    FILTER1_FIELD: 'DEBIT_BANK_REF_CODE',
    FILTER1_VALUE_TXT: 'MNSN',
  });
  choose('BANK_REF_WGT', { DEBIT_BANK_NAME: 'Monsoon Bank', DEBIT_BANK_CITY: 'Mumbai', DEBIT_BANK_REF_CODE: 'MNSN0000123' });
  await shows('ASKS_FOR_BANK');
  const chosen = { BANK_NAME: 'Monsoon Bank', CITY: 'Mumbai' };
  expect(screen.form.getModelData()).toMatchObject(chosen);
  // Looking again changes nothing.
  await findBank('PAYERS_IFSC', screen.form);
  await shows('CONTAINER_IFSC_CODE');
  // This kind of search keeps the bank before, so `CANCEL` closes it without a question.
  screen.press('CANCEL');
  await shows('ASKS_FOR_BANK');
  expect(screen.form.getModelData()).toMatchObject(chosen);
});

test('closing the search without a bank asks first, and then removes the bank before', async () => {
  await findBank('BIC', screen.form);
  await shows('CONTAINER_BIC_CODE');
  screen.press('CANCEL');
  await says('Leave without a bank?');
  // Only the yes empties the fields and closes the window. Until then the search stays open.
  screen.answer('yesHandler');
  await shows('ASKS_FOR_BANK');
  expect(screen.form.getModelData()).toMatchObject({ SWIFT_CODE: '', BANK_NAME: '' });
});

test('the beneficiary’s own bank can’t be the bank in between', async () => {
  // Set before the search, since the chosen row's `SWIFT_CODE` is compared with this field.
  screen.type({ INTER_SWIFT_CODE: 'HUDTUS33XXX' });
  await findBank('BIC', screen.form);
  await shows('CONTAINER_BIC_CODE');
  choose('BANK_REF_WGT', hudson);
  await says('can’t be the bank of the beneficiary');
  // The refused bank also empties what the form said before, ELMK and Old. The bank in between
  // stays, as this search doesn't fill it.
  expect(screen.form.getModelData()).toMatchObject({ SWIFT_CODE: '', BANK_NAME: '', INTER_SWIFT_CODE: 'HUDTUS33XXX' });
});

test('a bank is found by country and city, and another country empties what follows', async () => {
  const offered = vi.spyOn(screen.form, 'updateComboRawStore');
  screen.type({ COUNTRY: 'US' });
  await vi.waitFor(() => expect(offered).toHaveBeenCalledWith('STATE', ['California', 'New York'], expect.anything()));
  screen.type({ STATE: 'New York' });
  await vi.waitFor(() => expect(offered).toHaveBeenCalledWith('STATE_CITY', ['Buffalo', 'New York'], expect.anything()));
  screen.type({ STATE_CITY: 'Buffalo' });
  // The bank is looked up by `CITY_CODE`, into which the typed city was copied.
  expect(screen.form.handlerEvent('vyrbeforeload', 'BANK', {})).toEqual({ CITY: 'Buffalo' });
  screen.form.handlerEvent('vyrafterselect', 'BANK', { BANK_DESCRIPTION: 'Lakeside Federal', SWIFT_CODE: 'LKSFUS44XXX' });
  // Further information is hidden on a change of country, and shows once the answer places the
  // country outside the euro zone.
  await vi.waitFor(() => expect(screen.field('MORE')?.hidden).toBe(false));

  // The answer for France comes too late: only the last choice's counts.
  screen.type({ COUNTRY: 'FR' });
  // Typed without waiting, so the question about France is still open when Germany replaces it.
  screen.type({ COUNTRY: 'DE' });
  await vi.waitFor(() => expect(offered).toHaveBeenCalledWith('CITY', ['Berlin', 'Hamburg'], expect.anything()));
  expect(offered).not.toHaveBeenCalledWith('CITY', ['Marseille'], expect.anything());
  // Everything chosen for the United States is gone, also the BIC that came with the bank.
  expect(screen.form.getModelData()).toMatchObject({ STATE_CODE: '', CITY_CODE: '', BANK: '', BANK_BIC: '' });
  // Germany has no list of states here, is searched by city, and lies in the euro zone.
  expect(['STATE', 'CITY', 'MORE'].map((field) => screen.field(field)?.hidden)).toEqual([true, false, true]);
});

// The second account has a wrong last digit, the third is right but belongs to another country,
// the fourth differs from the first only in spaces and small letters, and the check digits of the
// last don't fit.
test.each([
  ['DE', 'DE89370400440532013000', undefined],
  ['DE', 'DE89370400440532013001', 'No such account.'],
  ['GB', 'DE89370400440532013000', 'No such account.'],
  ['DE', 'de89 3704 0044 0532 0130 00', undefined],
  ['MT', 'MT85 MALT 0110 0001 2345 MTLC AST0 01S', 'No such account.'],
])('in %s the account %s says: %s', async (country, account, message) => {
  // The country comes first, because choosing one empties the account.
  screen.type({ COUNTRY: country });
  screen.type({ ACCOUNT: account });
  // A refused account is emptied, and a good one is kept in capitals without spaces.
  await holds({ ACCOUNT: message ? '' : 'DE89370400440532013000' });
  await vi.waitFor(() => expect(screen.field('ACCOUNT')?.message).toBe(message));
});
