/*
 * Drives the form for several payees through the screen binding, against the test bank. A test
 * logs in, opens the form with preset fields, then reads and changes the live list that listOf
 * keeps for screen.form. The list is loaded asynchronously, so tests wait for its payees before
 * they touch them. What the form works out is checked through holds, and the finished payment
 * through the bank's own records.
 */
import { expect, test, vi } from 'vitest';
import { screen } from '../../../framework/forms/test-binding';
import { businessDay } from '../../../sandbox/portal/payments/days';
import { answers } from '../../shell/answers';
import { openForm } from '../../shell/open';
import { openingSaved } from '../../shell/transactions';
import { answers as bankAnswers, holds, logIn, says, shows, signed } from '../../test-bank';
import '../core/services';
import { severalAtHome } from '../forms';
import { listOf, totalOf } from './several';

// Added as floating-point numbers, 0.10 and 0.20 would already be off. In units of the last place,
// EUR gives 10 + 20 + 123456789 = 123456819, so 1234568.19. KWD has three places: 1 + 2 = 3 is
// padded to 0003 and cut into 0.003. An empty list still gets its places.
test.each([
  ['EUR', ['0.10', '0.20', '1234567.89'], '1234568.19'],
  ['KWD', ['0.001', '0.002'], '0.003'],
  ['JPY', ['5', '10'], '15'],
  ['EUR', [], '0.00'],
])('the total in %s of %o is %s', async (currency, amounts, total) => {
  await logIn();
  expect(
    totalOf(
      amounts.map((TRAN_AMT) => ({ ACCOUNT_NAME: '', ACCOUNT_NO: '', TRAN_AMT })),
      currency,
    ),
  ).toBe(total);
});

test('the ticked payees are paid in one transaction, each with an amount of their own', async () => {
  const phone = await logIn();
  await openForm({
    ...severalAtHome,
    set: { DEBIT_ACC_NO: 'Operating account •••• 1901', INPUT_DEBIT_ACC_NO: '001204821901', INPUT_DEBIT_CURRENCY: 'EUR' },
  });
  await shows('CONTAINER_ACHIBT');
  // The test uses payees[0] and payees[2], so at least three must have arrived.
  await vi.waitFor(() => expect(listOf(screen.form).payees.length).toBeGreaterThan(2));
  const { payees, chosen } = listOf(screen.form);
  screen.press('SUBMIT');
  await says('Choose at least one');
  screen.answer('okHandler');
  // SUBMIT picks payees by object identity in the set, so the ticks and amounts must go onto the
  // listed objects themselves, not onto copies.
  chosen.add(payees[0]).add(payees[2]);
  payees[0].TRAN_AMT = '10.10';
  screen.press('SUBMIT');
  await says(`Enter the amount for ${payees[2].ACCOUNT_NAME}`);
  screen.answer('okHandler');
  payees[2].TRAN_AMT = '20.05';
  screen.press('SUBMIT');
  await signed();
  const [row] = (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_PENDAUTH' })).response.value.ALL_RECORDS;
  expect(row).toMatchObject({ TXN_AMOUNT: '30.15', TXN_TO: `${payees[0].ACCOUNT_NAME} 10.10, ${payees[2].ACCOUNT_NAME} 20.05` });

  screen.press('CONF_CLOSE');
  // The batch comes back as new objects. The form copies them, puts them first in its list and
  // ticks them.
  await openForm({ ...severalAtHome, set: { INPUT_DEBIT_CURRENCY: 'EUR', BENE_BATCH: (await phone.detailsOf(row)).BENE_BATCH } });
  await vi.waitFor(() => expect([...listOf(screen.form).chosen].map(({ TRAN_AMT }) => TRAN_AMT)).toEqual(['10.10', '20.05']));
  screen.type({ SI: 'Y', INIT_DATE: '01/02/2028', EXEC_FRQ: 'M' });
  // Choosing a frequency empties the number of payments, so this is typed after it. Three monthly
  // payments from 1 February end on 1 April.
  screen.type({ NO_PAY: '3' });
  await holds({ LAST_DATE: '01/04/2028' });
  screen.type({ LAST_DATE: '20/05/2028' });
  // The rule for the last date hangs on this event. 20 May lies between two payments: those of 1
  // February, March, April and May fit, so the count becomes 4 and the day moves back to 1 May.
  screen.form.handlerEvent('vyrafterselect', 'LAST_DATE');
  await holds({ NO_PAY: '4', LAST_DATE: '01/05/2028' });
});

test('a kept payment that was to be repeated, and is made a single one, leaves on the bank’s next day', async () => {
  await logIn();
  const batch = [{ ACCOUNT_NAME: 'Rent', ACCOUNT_NO: 'DE02120300000000202051', TRAN_AMT: '10.10' }];
  const kept = { DEBIT_ACC_NO: 'Operating account •••• 1901', INPUT_DEBIT_ACC_NO: '001204821901', INPUT_DEBIT_CURRENCY: 'EUR' };
  const then = { SI: 'Y', INIT_DATE: '21/12/2020', EXEC_FRQ: 'M', INPUT_VALUE_DATE: '21/12/2020', CURRENT_BUSINESS_DATE: '18/12/2020' };
  bankAnswers('GET_TXN', (reply) => ({ ...reply, success: 'true', DETAIL: { ...kept, ...then, BENE_BATCH: batch } }));
  await openForm(openingSaved(severalAtHome, 'edit'), { TXN_REF_NUM: 'T000099', INPUT_VER_NO: '1' });
  await vi.waitFor(() => expect(listOf(screen.form).chosen.size).toBe(1));
  await answers(screen.form);
  screen.type({ SI: 'N' });
  screen.press('SUBMIT');
  // Neither the first day of the old schedule nor the business day that was kept with the payment
  // may survive.
  await holds({ INPUT_VALUE_DATE: businessDay() });
});

test('a payment every second month that is made again becomes monthly, and ends on the day that the form shows', async () => {
  await logIn();
  const days = { SI: 'Y', INIT_DATE: '01/02/2028', EXEC_FRQ: 'M', FREQ_UNIT: '2', NO_PAY: '4', LAST_DATE: '01/08/2028' };
  await openForm({ ...severalAtHome, set: days });
  // Every second month, four payments run from February to August. With the unit emptied, the same
  // four run from February to May.
  await holds({ FREQ_UNIT: '', NO_PAY: '4', LAST_DATE: '01/05/2028' });
});

test('an account in another currency empties the amounts', async () => {
  await logIn();
  await openForm(severalAtHome);
  await vi.waitFor(() => expect(listOf(screen.form).payees.length).toBeGreaterThan(2));
  const [payee] = listOf(screen.form).payees;
  listOf(screen.form).chosen.add(payee);
  payee.TRAN_AMT = '100';
  const choose = (currency: string) =>
    screen.form.handlerEvent('vyrafterselect', 'DEBIT_ACC_NO', { INPUT_ORG_ACC_NO: currency, INPUT_DEBIT_CURRENCY: currency });
  choose('EUR');
  await holds({ INPUT_DEBIT_AMOUNT: '100.00' });
  // The amount was typed for EUR, so it is emptied rather than reread as KWD. The payee stays
  // ticked, and the total is a zero with three places.
  choose('KWD');
  await holds({ INPUT_DEBIT_AMOUNT: '0.000' });
  expect([...listOf(screen.form).chosen]).toMatchObject([{ ACCOUNT_NO: payee.ACCOUNT_NO, TRAN_AMT: '' }]);
});

test('the payees of a kept payment stay the same, though their accounts have been registered under other names since', async () => {
  await logIn();
  const batch = [{ ACCOUNT_NAME: 'As it was', ACCOUNT_NO: 'DE44500105175407324931', TRAN_AMT: '10.10' }];
  await openForm({ ...severalAtHome, set: { INPUT_DEBIT_CURRENCY: 'EUR', BENE_BATCH: batch } });
  // Payees match only if account and name both agree, so the kept one stands beside the registered
  // ones instead of being replaced.
  await vi.waitFor(() => expect(listOf(screen.form).payees.length).toBeGreaterThan(3));
  expect([...listOf(screen.form).chosen]).toEqual(batch);
});
