/*
 * Tests transfers to other banks against the test bank, mostly on the domestic form. That form has
 * two kinds, defined by findBankByCountry and chooseClearing, so a test calls one of them before
 * it opens the form. Lookups are played by raising their events with the row that would have been
 * chosen. Conversions and limits arrive later, so holds waits for them, while effects that must be
 * immediate are read from the model at once.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { screen } from '../../../framework/forms/test-binding';
import { openForm } from '../../shell/open';
import { openingSaved } from '../../shell/transactions';
import type { Phone } from '../../../sandbox/portal/test-client';
import { answers, holds, logIn, says, shows } from '../../test-bank';
import { domestic, ukDomestic, wireAbroad } from '../forms';
import { chooseClearing } from './through-clearing';
import { findBankByCountry } from './to-other-banks';

let phone: Phone;
// Vitest takes a function returned from this hook as a cleanup, so the assignment's value is
// discarded.
beforeEach(async () => void (phone = await logIn()));

async function open(set: object): Promise<void> {
  // Its script set would replace the kind of the form that the test has defined.
  await openForm({ ...domestic, sets: [], set: { ...domestic.set, ...set } });
  await shows('FT_DOM_SBMT');
}
const accounts = { INPUT_DEBIT_ORG_ACC_NO: 'Operating account •••• 1901', BENE_ACC_NO: 'DE89370400440532013000' };

test.each([
  [true, 'No special characters allowed other than dot and comma'],
  [false, undefined],
])('where references are plain (%s), a semicolon says: %s', async (plain, message) => {
  findBankByCountry({ plain });
  await open({});
  screen.type({ payRef: ' Rent; January' });
  // Both kinds drop the space in front and keep the semicolon. Plain references only add a message
  // to the field.
  expect(screen.form.getModelData().payRef).toBe('Rent; January');
  expect(screen.field('payRef')?.message).toBe(message);
});

test('a bank can only be looked up in a country, which also brings the currency', async () => {
  findBankByCountry({});
  await open({ payee_type: 'New' });
  // Without a country the lookup gets the text 'null' as its code, and the country field is
  // marked.
  expect(screen.form.handlerEvent('vyrbeforeload', 'BENE_BANK_NAME', {})).toEqual({ COUNTRY_CODE: 'null' });
  expect(screen.field('COUNTRY_LKP')?.message).toBeTruthy();
  screen.form.handlerEvent('vyrafterselect', 'COUNTRY_LKP', { UNIT_DESC: 'Germany', COUNTRY_CODE: 'DE' });
  expect(screen.form.getModelData()).toMatchObject({ COUNTRY_CODE: 'DE', INPUT_CREDIT_AMOUNT_CURR: 'EUR' });
});

test('an amount that was typed in one currency isn’t sent in another', async () => {
  findBankByCountry({});
  await open({ ...accounts, INPUT_DEBIT_CURRENCY: 'USD' });
  const typed = async (currency: string) => {
    screen.type({ INPUT_CREDIT_AMOUNT_CURR: currency, INPUT_CREDIT_AMOUNT: '10' });
    // Waits for a digit other than zero, so the conversion has arrived. Otherwise the amounts
    // found empty later would prove nothing.
    await holds({ INPUT_DEBIT_AMOUNT: expect.stringMatching(/[1-9]/) });
  };
  await typed('GBP');
  // Changing the kind of payee empties both amounts, the typed one and the converted one.
  screen.type({ payee_type: 'New' });
  expect(screen.form.getModelData()).toMatchObject({ INPUT_CREDIT_AMOUNT: '', INPUT_DEBIT_AMOUNT: '' });
  await typed('GBP');
  // Germany changes the currency from GBP to EUR, and so the 10 that was meant as pounds must go.
  screen.form.handlerEvent('vyrafterselect', 'COUNTRY_LKP', { UNIT_DESC: 'Germany', COUNTRY_CODE: 'DE' });
  expect(screen.form.getModelData()).toMatchObject({ INPUT_CREDIT_AMOUNT_CURR: 'EUR', INPUT_CREDIT_AMOUNT: '', INPUT_DEBIT_AMOUNT: '' });
});

test('a typed payee is paid, not the beneficiary that was chosen before', async () => {
  findBankByCountry({});
  await open({ ...accounts, BENE_ACC_NAME: 'City Power' });
  screen.type({ payee_type: 'New', BENE_AC_NO: 'DE02100100100006820101', BENE_AC_NAME: 'Rosa Blum' });
  screen.press('SAVE_AS_DRAFT');
  await shows('CONTAINER_VYR_CONFIRM');
  // The draft is read back from the bank, so this checks what was sent and not just what the form
  // shows.
  const [draft] = (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_SAVEDRAFT' })).response.value.ALL_RECORDS;
  expect(await phone.detailsOf(draft)).toMatchObject({ BENE_AC_NO: 'DE02100100100006820101', BENE_ACC_NO: '', TXN_TO: 'Rosa Blum' });
});

test('a registered payee is read where the bank keeps them as it got them, in the fields for typed ones', async () => {
  findBankByCountry({});
  // The type says Registered, but the account, name and bank stand in the fields for a typed
  // payee. The form has to move them, for example 4401 from BENE_AC_NO to BENE_ACC_NO.
  const DETAIL = { payee_type: 'Registered', BENE_AC_NO: '4401', BENE_AC_NAME: 'City Power', BENE_BANK_NAME: 'Elbmark Bank' };
  answers('GET_TXN', () => ({ success: 'true', DETAIL }));
  await openForm({ ...openingSaved({ ...domestic, sets: [] }, 'edit'), extra: { TXN_REF_NUM: 'T000001' } });
  await shows(domestic.container);
  await holds({ BENE_ACC_NO: '4401', BENE_ACC_NAME: 'City Power', BENE_BANK: 'Elbmark Bank' });
  expect(screen.field('BENE_ACC_NAME')?.hidden).toBeFalsy();
});

test('the bank in between of a wire isn’t taken for that of a payee who was registered without a BIC', async () => {
  // The only BIC in the reply belongs to the bank in between. It must stay in its own field and
  // leave BENE_BANK_BIC empty.
  answers('GET_TXN', () => ({ success: 'true', DETAIL: { BENE_ACC_NO: '4401', BENE_BANK_SWIFT_CODE: 'HUDTUS33XXX' } }));
  await openForm(openingSaved(wireAbroad, 'view'), { TXN_REF_NUM: 'T000001' });
  await shows(wireAbroad.container);
  await holds({ BENE_ACC_NO: '4401', BENE_BANK_SWIFT_CODE: 'HUDTUS33XXX' });
  expect(screen.form.getModelData().BENE_BANK_BIC).toBeFalsy();
});

test('a purpose that another account can’t have is removed, not just hidden', async () => {
  findBankByCountry({});
  await open({ ...accounts, PURPOSE: 'RENT' });
  // Set after the form has opened, so that the shorter list, without RENT, is met when the other
  // account is chosen.
  answers('GET_PURPOSE_LIST', () => ({ success: 'true', PURPOSE_LIST: [{ CODE: 'GOODS', DESCRIPTION: 'Goods' }] }));
  const tax = { INPUT_ORG_ACC_NO: 'Tax reserve', INPUT_DEBIT_ACC_NO: '001204829077', INPUT_DEBIT_CURRENCY: 'EUR' };
  screen.form.handlerEvent('vyrafterselect', 'INPUT_DEBIT_ORG_ACC_NO', tax);
  await holds({ PURPOSE: '' });
});

test('where accounts come without their customer, the bank says whose payees and limits count', async () => {
  findBankByCountry({});
  await open({});
  answers('GET_CIFNO', () => ({ success: 'true', UNIT_ID: '002', CIF_NO: 'CEDAR', REQ_COUNTRY_CODE: 'DE' }));
  // The row has a UNIT_ID but no CIF_NO. The bank's answer names another unit, 002, and the lookup
  // below must combine the account's own 001 with the customer CEDAR from the bank.
  const tax = { INPUT_ORG_ACC_NO: 'Tax reserve', INPUT_DEBIT_ACC_NO: '001204829077', INPUT_DEBIT_CURRENCY: 'EUR', UNIT_ID: '001' };
  screen.form.handlerEvent('vyrafterselect', 'INPUT_DEBIT_ORG_ACC_NO', tax);
  // The limit arrives after the account was chosen; waiting for it lets the lookup see the bank's
  // answer.
  await holds({ AVAIL_PAY_LIMIT: expect.stringContaining('EUR') });
  expect(screen.form.handlerEvent('vyrbeforeload', 'BENE_ACC_NO', {})).toMatchObject({ UNIT_ID: '001', CIF_NO: 'CEDAR' });
});

test('a payment system that the user has removed isn’t sent', async () => {
  await openForm({ ...ukDomestic, set: { ...ukDomestic.set, ...accounts } });
  await shows(ukDomestic.container);
  screen.type({ TST_OPTION: 'FPS' });
  await holds({ tstOptionValue: 'FPS' });
  // The copy in tstOptionValue has to follow when the field is emptied, or the old system would
  // still go out.
  screen.type({ TST_OPTION: '' });
  await holds({ tstOptionValue: '' });
});

test('a draft with a deal asks for the deal’s reference first', async () => {
  findBankByCountry({});
  await open({ INPUT_DEBIT_CURRENCY: 'EUR', INPUT_CREDIT_AMOUNT_CURR: 'USD', DEAL_FLAG: 'Y' });
  // DEAL_FLAG is on without a reference. The spy must be in place before the button is pressed.
  const focus = vi.spyOn(screen.form, 'focus');
  screen.press('SAVE_AS_DRAFT');
  await vi.waitFor(() => expect(focus).toHaveBeenCalledWith('DEAL_REF_NO'));
});

test('removing the deal keeps the amount, at the bank’s own rate', async () => {
  findBankByCountry({});
  await open({ ...accounts, INPUT_DEBIT_CURRENCY: 'EUR', INPUT_CREDIT_AMOUNT_CURR: 'EUR', REQ_COUNTRY_CODE: 'DE' });
  // From EUR to EUR nothing is converted, so the field for a deal is hidden until the currency
  // becomes USD.
  expect(screen.field('DEAL_FLAG')?.hidden, 'there is no rate to book').toBe(true);
  screen.type({ INPUT_CREDIT_AMOUNT_CURR: 'USD' });
  screen.type({ INPUT_CREDIT_AMOUNT: '1100', DEAL_FLAG: 'Y', DEAL_REF_NO: '45017' });
  // The deal's rate is 1.1: 1100 / 1.1 = 1000.00. At the bank's own rate of 1.085 the same 1100
  // costs 1013.82.
  await holds({ INPUT_DEBIT_AMOUNT: '1000.00' });
  const isAtOwnRate = () => holds({ INPUT_CREDIT_AMOUNT: '1100.00', INPUT_DEBIT_AMOUNT: '1013.82', DEAL_REF_NO: '' });
  // The new date makes the bank object to the deal. Once the message is answered, the reference is
  // gone and the amount is converted again.
  screen.type({ INPUT_VALUE_DATE: '04/02/2030' });
  await says('Expiring');
  screen.answer('okHandler');
  await isAtOwnRate();
  // The flag is still on, so the emptied reference field stays visible and carries the reason,
  // ready for another deal.
  expect([screen.field('DEAL_REF_NO')!.hidden, screen.field('DEAL_REF_NO')!.message]).toEqual([false, expect.stringContaining('Expiring')]);

  screen.type({ INPUT_VALUE_DATE: '', DEAL_REF_NO: '45017' });
  await holds({ INPUT_DEBIT_AMOUNT: '1000.00' });
  // This time the user removes the deal, which must lead to the same amounts as when the bank
  // refused it.
  screen.type({ DEAL_FLAG: '' });
  await isAtOwnRate();
});

test('the amount decides whether the clearing service can be chosen', async () => {
  chooseClearing();
  await open({ ...accounts, INPUT_DEBIT_CURRENCY: 'EUR', INPUT_CREDIT_AMOUNT_CURR: 'EUR' });
  screen.type({ INPUT_CREDIT_AMOUNT: '5000' });
  // Both accounts are in EUR, so the amount that leaves equals the one that arrives; payAmt is a
  // copy of the latter.
  await holds({ TST_OPTION: 'RTGS', BENE_CCY: 'IDR', INPUT_DEBIT_AMOUNT: '5000', payAmt: '5000' });
  expect(screen.field('TST_OPTION')?.enabled).toBe(false);
  screen.type({ INPUT_CREDIT_AMOUNT: '50' });
  await vi.waitFor(() => expect(screen.field('TST_OPTION')?.enabled).toBe(true));
  // Another payee empties BENE_CCY, but RTGS stays chosen. The next amount, 60, must bring IDR
  // back without a new choice.
  screen.form.handlerEvent('vyrafterselect', 'BENE_ACC_NO', { BENE_ACC_NO: 'DE02100100100006820101', INPUT_DEBIT_CURRENCY: 'EUR' });
  screen.type({ INPUT_CREDIT_AMOUNT: '60' });
  await holds({ TST_OPTION: 'RTGS', BENE_CCY: 'IDR', INPUT_DEBIT_AMOUNT: '60' });
});

test('typing the amount that leaves also chooses the service, once the other amount is known; without a service nothing is sent', async () => {
  chooseClearing();
  await open({ ...accounts, INPUT_DEBIT_CURRENCY: 'USD', INPUT_CREDIT_AMOUNT_CURR: 'EUR' });
  // 20 is small enough for the user to choose the service, so none is filled in and SUBMIT stops
  // at the empty field. At 2000 the form chooses RTGS itself.
  screen.type({ INPUT_DEBIT_AMOUNT: '20' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('TST_OPTION')?.message).toBe('Choose the clearing service.'));
  screen.type({ INPUT_DEBIT_AMOUNT: '2000' });
  await holds({ TST_OPTION: 'RTGS' });
});

test('a clearing service is chosen once both accounts are known, also for a new payee', async () => {
  chooseClearing();
  await open({});
  // Neither account is known yet, so the choice is refused and the field emptied again.
  screen.type({ TST_OPTION: 'LLG' });
  await says('Choose');
  expect(screen.form.getModelData().TST_OPTION).toBe('');

  await open({ INPUT_DEBIT_ORG_ACC_NO: accounts.INPUT_DEBIT_ORG_ACC_NO, INPUT_DEBIT_CURRENCY: 'EUR', payee_type: 'Adhoc' });
  // For an Adhoc payee the typed BENE_AC_NO counts as the second account, which lets the services
  // be loaded.
  screen.type({ INPUT_CREDIT_AMOUNT_CURR: 'EUR', INPUT_CREDIT_AMOUNT: '5000', BENE_AC_NO: 'DE02100100100006820101' });
  await holds({ TST_OPTION: 'RTGS' });
});
