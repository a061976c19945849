// A saved payment has the days of when it was kept, and each account has its own days. What is sent must leave on one that the bank offers today.
import { beforeEach, expect, test, vi } from 'vitest';
import { preferences } from '../../framework/core/preferences';
import { screen } from '../../framework/forms/test-binding';
import { utilityPayment } from '../bills';
import { cardPayment } from '../cards';
import { loanPayment } from '../services';
import { answers } from '../shell/answers';
import { openForm } from '../shell/open';
import { openingSaved, type TransactionForm } from '../shell/transactions';
import { answers as bankAnswers, holds, logIn, shows, withoutForms } from '../test-bank';
import { declared } from './international';
import { domestic, inBank, ownAccount, wireAtHome } from './forms';
import '.';

// The result is dropped on purpose: Vitest would run a function returned from this hook as a
// teardown.
beforeEach(async () => void (await logIn()));

/**
 * These days are long past and written day first. In `reopen` they are spread before `paying` and
 * `more`, so a test that names one of the same fields wins.
 */
const then = { CURRENT_BUSINESS_DATE: '21/12/2020', NEXT_BUSINESS_DATE: '22/12/2020', FUTURE_DATE: '21/06/2021' };
const paying = { INPUT_DEBIT_ACC_NO: '001204821901', INPUT_DEBIT_ORG_ACC_NO: 'Operating account', INPUT_DEBIT_CURRENCY: 'EUR' };
async function reopen(form: TransactionForm, more: object): Promise<void> {
  bankAnswers('GET_TXN', (reply) => ({ ...reply, success: 'true', DETAIL: { ...then, ...paying, ...more } }));
  await openForm(openingSaved(form, 'edit'), { TXN_REF_NUM: 'T000099', INPUT_VER_NO: '1' });
  await vi.waitFor(() => expect(screen.form.initialized).toBe(true), 10_000);
  await answers(screen.form);
}

const kinds: [string, TransactionForm][] = [
  ['in our own window', ownAccount],
  ['to another bank', domestic],
  ['of a bill', utilityPayment],
  ['to a card', cardPayment],
];
test.each(kinds)('a kept payment %s whose day has passed leaves on the next one, also if it was a regular one', async (_, form) => {
  if (form === ownAccount) withoutForms();
  // Matches a year from 2026 to 2099. The kept 2020 fits neither branch, so a day left as it was
  // fails.
  const day = { INPUT_VALUE_DATE: expect.stringMatching(/20(2[6-9]|[3-9]\d)$/) };
  await reopen(form, { SI_OPTION: 'N', INPUT_VALUE_DATE: '21/12/2020' });
  await holds(day);
  screen.container!.close();
  await reopen(form, { SI_OPTION: 'Y', SI_FIRST_PAY_DATE: '22/12/2020', EXEC_FREQ: 'M', INPUT_VALUE_DATE: '22/12/2020' });
  // Forms spell the choice differently, so the value for a single payment is taken from the field
  // itself, where it stands first.
  const [single] = screen.field('SI_OPTION')!.config.rawValues as string[];
  screen.type({ SI_OPTION: single });
  await holds(day);
});

test('a payment to the loan whose row was pressed leaves on a day that has not passed', async () => {
  await reopen(loanPayment, { INPUT_VALUE_DATE: '21/12/2020', LOAN_PYMNT_DT: '21/12/2020' });
  await holds({ LOAN_PYMNT_DT: expect.stringMatching(/20(2[6-9]|[3-9]\d)$/) });
});

test('the bank works out the last day of a regular wire in the order of the form, not in that of the user’s dates', async () => {
  await openForm(wireAtHome);
  await shows(wireAtHome.container);
  // Set only once the form is open. Two monthly payments from 3 April end on 3 May, so 03/05/2028.
  // Read month first, they would begin on 4 March and end on 04/04/2028.
  preferences.setPreferences({ DATE_FORMAT: 'm/d/Y' });
  screen.type({ SI_OPTION: 'Yes', SI_FIRST_PAY_DATE: '03/04/2028', EXEC_FREQ: 'M', SI_NO_PAY: '2' });
  await holds({ SI_LAST_PAY_DATE: '03/05/2028' });
});

test('a regular payment begins on the next day of its own account, and keeps a day that was chosen', async () => {
  await openForm(domestic);
  await shows(domestic.container);
  screen.type({ INPUT_VALUE_DATE: '15/02/2028' });
  const days = { CURRENT_BUSINESS_DATE: '10/01/2028', NEXT_BUSINESS_DATE: '12/01/2028', FUTURE_DATE: '10/07/2028' };
  // Replaced after the form has opened, so that these days arrive with the account chosen below.
  bankAnswers('GET_PAYMENT_DATE', (reply) => ({ ...reply, ...days }));
  const choose = async (): Promise<void> => {
    screen.form.handlerEvent('vyrafterselect', 'INPUT_DEBIT_ORG_ACC_NO', { ...paying, INPUT_ORG_ACC_NO: 'Operating account' });
    await answers(screen.form);
  };
  await choose();
  await holds({ INPUT_VALUE_DATE: '15/02/2028' });
  screen.type({ SI_OPTION: 'Yes' });
  // The first day is the account's next business day, neither its current one (10/01) nor the
  // 15/02 chosen for a single payment.
  await holds({ SI_FIRST_PAY_DATE: '12/01/2028' });
  screen.type({ SI_FIRST_PAY_DATE: '15/03/2028' });
  // Choosing the account once more brings the same days again; they must not write over 15/03.
  await choose();
  await holds({ SI_FIRST_PAY_DATE: '15/03/2028' });
});

test.each([inBank, ownAccount])('a payment every second month shows that when it is corrected ($form)', async (form) => {
  // Four payments, two months apart: 31/01, 31/03, 31/05, 31/07. With a unit of 1 the field has
  // nothing to add to the monthly frequency and stays hidden.
  const days = { SI_OPTION: 'Yes', SI_FIRST_PAY_DATE: '31/01/2028', EXEC_FREQ: 'M', SI_NO_PAY: '4', SI_LAST_PAY_DATE: '31/07/2028' };
  await reopen(form, { ...days, FREQ_UNIT: '2' });
  expect(screen.field('FREQ_UNIT')?.hidden).toBe(false);
  screen.container!.close();
  await reopen(form, { ...days, FREQ_UNIT: '1' });
  expect(screen.field('FREQ_UNIT')?.hidden).toBe(true);
});

test('a regular payment that was kept opens with the code of its own form', async () => {
  await reopen(declared, { SI_OPTION: 'Y', PAYMENT_MODE: 'RECPAY' });
  await holds({ PAYMENT_MODE: 'LLDFT' });
});
