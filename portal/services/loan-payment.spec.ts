/*
 * Drives both loan repayment forms as a user would: log in, open a form from a loan's row, choose
 * an account, type amounts and submit. The first two tests use the form in which the loan can be
 * chosen, the third the form for the pressed loan, up to the signed payment in the list. The
 * imports without names are needed for what they do on loading, such as registering the menu
 * entries that the tests execute. Conversion is asynchronous, so amounts are awaited with `holds`
 * before the next step. Payroll's figures follow from a rate of 1.085.
 */
import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { VMHR } from '../../framework/core/registries';
import { answers, holds, logIn, shows, signed } from '../test-bank';
import '../menus';
import '.';
import type { Phone } from '../../sandbox/portal/test-client';

const rowsOf = async (phone: Phone, WIDGET_ID: string) =>
  (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, limit: '6000' })).response.value.ALL_RECORDS;

test('the choice says what is paid, in the loan’s currency', async () => {
  const phone = await logIn();
  const [loan] = await rowsOf(phone, 'WGT_LOAN_ACC_SUMMARY_D');
  await VMHR.executeHandler('INITIATE_PAYMENT', { menuId: 'INITIATE_PAYMENT', record: { data: loan } });
  await shows('CONTAINER_LOAN_AN');
  // `begin` chooses DUE because the form has no choice yet.
  await holds({ INPUT_CREDIT_AMOUNT: '4000.00', REQUEST_TYPE_RADIO: 'DUE' });
  screen.type({ INPUT_DEBIT_ORG_ACC_NO: 'Payroll' });
  const payroll = (await rowsOf(phone, 'WGT_OWN_ACCOUNTS')).find(({ ACCO_NAME }: { ACCO_NAME: string }) => ACCO_NAME === 'Payroll');
  // The event hands over the account's whole row, which the typed name doesn't carry.
  screen.form.handlerEvent('vyrafterselect', 'INPUT_DEBIT_ORG_ACC_NO', payroll);
  // What the loan gets stays fixed, and the debit follows: 4000.00 × 1.085 = 4340.00.
  await holds({ INPUT_CREDIT_AMOUNT: '4000.00', INPUT_DEBIT_AMOUNT: '4340.00' });
  screen.type({ REQUEST_TYPE_RADIO: 'OTHER' });
  // OTHER has no source field in `repayment`, so the amount falls back to this form's `none`.
  await holds({ INPUT_CREDIT_AMOUNT: '0.0' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('INPUT_CREDIT_AMOUNT')?.message).toBeTruthy());
  screen.type({ INPUT_CREDIT_AMOUNT: '1,000.00' });
  await holds({ INPUT_DEBIT_AMOUNT: '1085.00' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
});

test('more than is left of a loan isn’t paid, whichever account is chosen after the amount', async () => {
  const phone = await logIn();
  const [loan] = await rowsOf(phone, 'WGT_LOAN_ACC_SUMMARY_D');
  // With 5000.00 left, the 4000.00 due still fits, and 5,000.01 is a cent too much.
  await VMHR.executeHandler('INITIATE_PAYMENT', { menuId: 'INITIATE_PAYMENT', record: { data: { ...loan, LOAN_OS: '5000.00' } } });
  await shows('CONTAINER_LOAN_AN');
  await holds({ INPUT_CREDIT_AMOUNT: '4000.00' });
  screen.type({ REQUEST_TYPE_RADIO: 'OTHER', INPUT_CREDIT_AMOUNT: '5,000.01' });
  const refusal = () => screen.field('INPUT_CREDIT_AMOUNT')?.message;
  await vi.waitFor(() => expect(refusal()).toBeTruthy());
  const payroll = (await rowsOf(phone, 'WGT_OWN_ACCOUNTS')).find(({ ACCO_NAME }: { ACCO_NAME: string }) => ACCO_NAME === 'Payroll');
  screen.type({ INPUT_DEBIT_ORG_ACC_NO: 'Payroll' });
  screen.form.handlerEvent('vyrafterselect', 'INPUT_DEBIT_ORG_ACC_NO', payroll);
  // 5000.01 × 1.085 = 5425.01085, rounded to cents.
  await holds({ INPUT_DEBIT_AMOUNT: '5425.01' });
  // The new conversion has removed the mark though the amount is still too high, so SUBMIT has to
  // compare again, which `withinLoan` does.
  expect(refusal()).toBeFalsy();
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(refusal()).toBe('This is more than is left of the loan.'));
});

test('what people read is what they pay, in the currency beside it', async () => {
  const phone = await logIn();
  // The form must open and submit even though this question is answered with a failure.
  answers('GET_FORM_CONTAINER_METADATA', () => ({ success: 'false' }));
  // The row has an account's columns, so this also covers `asAccount`, which translates them to a
  // loan's.
  const account = { OD_ACC_NO: 'L70011', OD_ACC_NAME: 'Warehouse', OD_CCY_CODE: 'EUR', OD_PORTAL_ACC_NO: 'L70011' };
  const data = { ...account, LOAN_OS: '152000.00', DUE_AMOUNT: '4000.00' };
  await VMHR.executeHandler('CONTEXT_LOAN_PAYMENT', { menuId: 'CONTEXT_LOAN_PAYMENT', record: { data } });
  await shows('CONTAINER_LOAN_ALI');
  await holds({ BENE_ACC_NO: 'L70011', LOAN_CCY: 'EUR', RADIO_AMOUNT: 'OTHER' });
  screen.type({ RADIO_AMOUNT: 'DUE' });
  await holds({ INPUT_DEBIT_AMOUNT: '4000.00' });
  // A known amount locks the field; with OTHER it can be typed in.
  expect(screen.field('INPUT_DEBIT_AMOUNT')?.enabled).toBe(false);

  const accounts = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  const choose = (name: string) => {
    const account = accounts.find(({ ACCO_NAME }: { ACCO_NAME: string }) => ACCO_NAME === name);
    screen.type({ DEBIT_ACC_NUMBER: account.INPUT_ORG_ACC_NO });
    screen.form.handlerEvent('vyrafterselect', 'DEBIT_ACC_NUMBER', account);
  };
  const none = { INPUT_DEBIT_AMOUNT: '', INPUT_CREDIT_AMOUNT: '' };
  // What was typed in euros isn't paid in dollars.
  screen.type({ RADIO_AMOUNT: 'OTHER', INPUT_DEBIT_AMOUNT: '500' });
  choose('Payroll');
  await holds(none);
  screen.type({ RADIO_AMOUNT: 'DUE' });
  // 'C' marks the credit as the fixed side, from which 4340.00 was worked out.
  await holds({ INPUT_DEBIT_AMOUNT: '4340.00', INPUT_CREDIT_AMOUNT: '4000.00', AMOUNT_TYPE: 'C' });
  screen.type({ RADIO_AMOUNT: 'OTHER' });
  // Here `none` is empty, unlike the '0.0' of the other form.
  await holds(none);
  screen.type({ INPUT_DEBIT_AMOUNT: '0' });
  await vi.waitFor(() => expect(screen.field('INPUT_DEBIT_AMOUNT')?.message).toBe('Enter an amount above zero.'));
  screen.type({ INPUT_DEBIT_AMOUNT: '1085' });
  // Now the debit was typed, hence 'D', and the conversion runs the other way: 1085 / 1.085 =
  // 1000.00.
  await holds({ INPUT_CREDIT_AMOUNT: '1000.00', AMOUNT_TYPE: 'D' });
  choose('Operating account');
  await holds(none);

  // The bank doesn't know what the portal calls the place of this form.
  screen.type({ RADIO_AMOUNT: 'DUE' });
  // Equal amounts: this account is in the loan's own currency.
  await holds({ INPUT_DEBIT_AMOUNT: '4000.00', INPUT_CREDIT_AMOUNT: '4000.00' });
  screen.press('SUBMIT');
  await signed();
  // The payee's name has come all the way from OD_ACC_NAME in the pressed row.
  expect((await rowsOf(phone, 'WGT_ACTSUM_PENDAUTH'))[0]).toMatchObject({ TXN_TO: 'Warehouse', TXN_AMOUNT: '4000.00', TXN_CCY: 'EUR' });
});
