/*
 * Plays whole orders for deposits through the real forms against a test bank, after two tables
 * that check the arithmetic of terms without any form. A typical test logs in, opens a form, types
 * and submits, has other users approve, and then reads balances or lists back from the bank. The
 * screen is shared by the helpers and holds the form that was opened last. Since answers arrive
 * later, the tests wait with holds, shows or says before they type what depends on them. Some
 * tests replace or lose an answer, to see what the form does without it.
 */
import { expect, test } from 'vitest';
import { sentData } from '../../framework/forms/actions';
import { screen } from '../../framework/forms/test-binding';
import { VMHR } from '../../framework/core/registries';
import { openForm } from '../shell/open';
import { formOfFunction } from '../shell/transactions';
import { answers, connection, holds, logIn, says, shows, signed } from '../test-bank';
import { approve, balances, choose, isTaken, rowsOf } from './test-investor';
import { interestChoices, lastDay } from './term';
import { booking, redemption } from '.';
import type { Row } from '../shell/form';

// A month after 31 January would be 31 February, so the last day of that month counts: 28/02/2027.
// A year and a month lead to February 2028, which has 29 days, and one more day gives 01/03/2028.
// A term of nothing has no last day.
test.each([
  ['31/01/2027', [0, 1, 0], '28/02/2027'],
  ['31/01/2027', [1, 1, 1], '01/03/2028'],
  ['31/01/2027', [0, 0, 0], ''],
] as const)('from %s for %o: %s', (first, [years, months, days], last) => expect(lastDay(first, years, months, days)).toBe(last));

// Checks how many choices there are, not which. The neighbours 30 and 31, and 365 and 366, pin the
// edges: one day more adds one choice.
test.each([
  [0, 1],
  [1, 1],
  [2, 2],
  [30, 3],
  [31, 4],
  [180, 5],
  [365, 6],
  [366, 7],
])('a term of %i days: %i choices for how often interest is paid', (days, ways) => expect(interestChoices(days)).toHaveLength(ways));

// The sums must close: 215600.00 less 50000.01 leaves 165599.99, the part of 15000.01 brings it to
// 180600.00, and the remaining 35000.00 back to 215600.00.
test('a deposit is booked at the rate that was shown, and its money can be taken out in part or as a whole', async () => {
  const phone = await logIn();
  await openForm(booking);
  await shows(booking.container);
  await holds({ TIDE_RADIO: 'TENOR_RADIO' });
  // The bank's own currency, the euro, stands beside the amount until an account is chosen. The same number of yen isn't meant.
  screen.type({ INPUT_DEBIT_AMOUNT: '5000' });
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Machinery imports');
  // An account in another currency empties the amount, as 5000 was typed while the form stood at
  // euros.
  expect(screen.form.getModelData()).toMatchObject({ INPUT_DEBIT_CURRENCY: 'JPY', INPUT_DEBIT_AMOUNT: '' });
  // A deposit in pounds can be paid from any account.
  screen.type({ INPUT_DEBIT_AMOUNT: '8000000', SERVICE_CCY: 'GBP' });
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Tax reserve');
  // The currency of the deposit survives the change of account, while the amount goes because the
  // paying currency went from JPY to EUR.
  expect(screen.form.getModelData()).toMatchObject({ INPUT_DEBIT_CURRENCY: 'EUR', INPUT_DEBIT_AMOUNT: '', SERVICE_CCY: 'GBP' });
  screen.type({ SERVICE_CCY: 'EUR' });
  screen.type({ INPUT_DEBIT_AMOUNT: '50000', MONTHS: '3' });
  // The form works out TENOR from the months. It is read back here because the list of products is
  // asked for with exactly this value.
  const { TENOR } = screen.form.getModelData();
  await choose(phone, 'SERVICE_CATEGORY', 'WGT_DEPOSIT_PRODUCTS', 'Fixed', { CURRENCY: 'EUR', AMOUNT: '50000', TENOR });
  await holds({ SERVICE_CATEGORY: 'Fixed deposit', RATE: '2.20' });
  // Another amount needs another offer.
  screen.type({ INPUT_DEBIT_AMOUNT: '50000.01' });
  // One cent more is enough to drop both the product and its rate, so an order can't carry a rate
  // that was offered for another amount.
  await holds({ SERVICE_CATEGORY: '', RATE: '' });
  await choose(phone, 'SERVICE_CATEGORY', 'WGT_DEPOSIT_PRODUCTS', 'Fixed', { CURRENCY: 'EUR', AMOUNT: '50000', TENOR });
  screen.type({ AUTO_RENEW: 'SET_AS_INST', INTEREST_FREQ: 'LBL_MAT', TI_DISC: 'DISC' });
  screen.press('SUBMIT');
  await signed();
  // Layla reads Arabic.
  expect(await approve(phone, 'KARIM', 'LAYLA')).toMatchObject({ TXN_TO: 'وديعة لأجل', TXN_AMOUNT: '50000.01' });
  expect(await balances(phone)).toMatchObject({ 'Tax reserve': '165599.99' });

  // Looks the deposit up anew on each call, because its amount is smaller after the first one.
  // Values that aren't given keep what the form filled in, so an empty object takes out
  // everything.
  const redeem = async (values: object, ...approvers: string[]) => {
    const data = (await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D')).find(({ DEPOSIT_NAME }: Row) => DEPOSIT_NAME === 'Fixed deposit')!;
    await VMHR.executeHandler('DEPOSIT_REDEEM', { menuId: 'DEPOSIT_REDEEM', record: { data } });
    await shows(redemption.container);
    // The full amount has to be there before anything is typed. If it came later, it could replace
    // the part that the test types.
    await holds({ REDEEM_AMT_FULL: data.DEPOSIT_AMOUNT });
    screen.type({ ...values, DEP_CHECK: 'DISC' });
    screen.press('SUBMIT');
    await signed();
    await approve(phone, ...approvers);
  };
  // The part needs one approver here, the larger rest below needs two.
  await redeem({ SELECT_AMT_PARTIAL: 'PARTIAL_AMOUNT', REDEEM_AMT_FULL: '15000.01' }, 'KARIM');
  expect(await balances(phone)).toMatchObject({ 'Tax reserve': '180600.00' });
  await redeem({}, 'KARIM', 'LAYLA');
  expect(await balances(phone)).toMatchObject({ 'Tax reserve': '215600.00' });
  // The emptied deposit is no longer listed, which leaves the three that this user has besides it.
  expect(await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D')).toHaveLength(3);
}, 30_000);

// Opens the form twice: once with the bank's answer, and once with that answer lost, to compare
// what can be sent.
test('money can’t be taken out of a deposit before the bank has said how much is in it, and in which currency', async () => {
  const phone = await logIn();
  const data = (await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D')).find(({ DEPOSIT_ID }: Row) => DEPOSIT_ID === 'D50042')!;
  const open = async (): Promise<void> => {
    await VMHR.executeHandler('DEPOSIT_REDEEM', { menuId: 'DEPOSIT_REDEEM', record: { data } });
    await shows(redemption.container);
  };
  await open();
  await holds({ REDEEM_AMT_FULL: '80000.00' });
  screen.container!.close();
  // Set right before opening, so that the lost answer is the one with the form's first values.
  connection.lostAnswers = 1;
  await open();
  await expect.poll(() => screen.form.failed).toBe(true);
  screen.type({ SELECT_AMT_PARTIAL: 'PARTIAL_AMOUNT', REDEEM_AMT_FULL: '1000', DEP_CHECK: 'DISC' });
  // Nothing may come of this press, since the form doesn't know the limit or the currency yet. Had
  // an order gone out, the form wouldn't be there to be asked again.
  screen.press('SUBMIT');
  screen.askAgain!();
  // The bank's amount replaces the 1000 typed into the failed form, which is why the values are
  // typed once more below.
  await holds({ REDEEM_AMT_FULL: '80000.00' });
  screen.type({ SELECT_AMT_PARTIAL: 'PARTIAL_AMOUNT', REDEEM_AMT_FULL: '1000', DEP_CHECK: 'DISC' });
  // The name of another account must not be sent with the agreed number.
  screen.type({ SAME_AS_ACCOUNT: '' });
  await choose(phone, 'INT_ACC_NUM', 'WGT_OWN_ACCOUNTS', 'Operating');
  screen.type({ SAME_AS_ACCOUNT: 'CHECK_SFA' });
  // Ticking the box again restores the agreed number and empties the name that came with the
  // chosen account.
  await holds({ INT_ACC_NUM: 'Investment reserve •••• 0466', INT_ACC_NAME: '' });
  screen.press('SUBMIT');
  await signed();
  expect(await approve(phone, 'KARIM')).toMatchObject({ TXN_AMOUNT: '1000.00', TXN_CCY: 'USD' });
});

// 80000.00 USD at 1.085 USD to the euro are 73732.72 EUR. Without a currency there is nothing to
// convert from: the amount that arrives stays empty, yet the order still reaches the window before
// confirmation.
test.each([
  ['as INPUT_DEBIT_CURRENCY', { INPUT_DEBIT_CURRENCY: 'USD' }, '73732.72'],
  ['nowhere', {}, ''],
])('all of a deposit can be taken out where the bank names its currency %s', async (_, named, INPUT_CREDIT_AMOUNT) => {
  await logIn();
  answers('INIT_ACTION', () => ({ MAX_REDEEM: '80000.00', PPL_ACC_NUM: '001204829077', SETTLEMENT_CURRENCY: 'EUR', ...named }));
  await openForm(redemption);
  await holds({ REDEEM_AMT_FULL: '80000.00' });
  screen.type({ DEP_CHECK: 'DISC' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  await holds({ INPUT_CREDIT_AMOUNT });
});

test('a form whose first values didn’t arrive can be closed', async () => {
  const phone = await logIn();
  const [data] = await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D');
  connection.lostAnswers = 1;
  await openForm(formOfFunction('CDTPUP')!, data);
  await shows('TopupFormPanelId');
  await expect.poll(() => screen.form.failed).toBe(true);
  // Going back asks first, even though nothing could be loaded. The form closes after the yes.
  screen.container!.config.goBack();
  await expect.poll(() => screen.dialogs).toHaveLength(1);
  screen.answer('yesHandler');
  await expect.poll(() => screen.container).toBeUndefined();
});

test('what an Arabic maker reads of a rate reaches the bank without the marks that keep it in order', async () => {
  const phone = await logIn('LAYLA');
  const data = (await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D')).find(({ DEPOSIT_ID }: Row) => DEPOSIT_ID === 'D50055')!;
  await openForm(formOfFunction('CDTPUP')!, data);
  await shows('TopupFormPanelId');
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'الرواتب');
  screen.type({ INPUT_DEBIT_AMOUNT: '1085' });
  await holds({ EXCHNG_RATE_DTLS: expect.stringContaining('\u2066') });
  // The colon and space are part of the expected text on purpose: a mark left between them and the
  // number would make this fail.
  expect(sentData(screen.form).EXCHNG_RATE_DTLS).toContain(': 1,085.00 USD = 1,000.00 EUR');
});

test('a deposit on call can be added to, be called without notice after a warning, and pay its interest to another account', async () => {
  const phone = await logIn();
  // Waits for the number and the present amount of the deposit, so that the limits checked later
  // compare with loaded values.
  const open = async (functionCode: string, container: string) => {
    const data = (await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D')).find(({ DEPOSIT_ID }: Row) => DEPOSIT_ID === 'D50055')!;
    await openForm(formOfFunction(functionCode)!, data);
    await shows(container);
    await holds({ BOOKING_REFERENCE_NO: 'D50055', PRINCIPAL_AMOUNT: data.DEPOSIT_AMOUNT });
  };
  await open('CDTPUP', 'TopupFormPanelId');
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Payroll');
  // More than the account holds. The order is stopped with a message, and the same form can be
  // corrected and sent.
  screen.type({ INPUT_DEBIT_AMOUNT: '99999' });
  screen.press('SUBMIT');
  await says('There is not enough money in the account that this is paid from.');
  screen.type({ INPUT_DEBIT_AMOUNT: '1085' });
  screen.press('SUBMIT');
  await isTaken();
  expect((await approve(phone, 'KARIM')).TXN_MORE).toContain('1,085.00 USD = 1,000.00 EUR');
  // The account pays 1085.00 of its own dollars, not the 1000.00 euros that reach the deposit:
  // 12900.00 before, 11815.00 now.
  expect(await balances(phone)).toMatchObject({ Payroll: '11815.00' });

  await open('DECALL', 'CallonCallFormPanelId');
  screen.type({ INPUT_DEBIT_AMOUNT: '46000.01' });
  // The 1000.00 added above brought the deposit to 46000.00, so this is one cent too much.
  expect(screen.field('INPUT_DEBIT_AMOUNT')?.message).toBe('This is more than is in the deposit.');
  screen.type({ INPUT_DEBIT_AMOUNT: '6000', CALLNOTICE_PERIOD: '0' });
  screen.press('SUBMIT');
  await says('Without notice the bank may charge for it.');
  screen.answer('yesHandler');
  // The agreement is kept in the form as WARN_PASS. It has to be there before the next step, as
  // the answer is handled later than the click.
  await holds({ WARN_PASS: 'Y' });
  // Another notice brings the warning again.
  screen.type({ CALLNOTICE_PERIOD: '2' });
  screen.type({ CALLNOTICE_PERIOD: '0' });
  screen.press('SUBMIT');
  await says('Without notice the bank may charge for it.');
  screen.answer('yesHandler');
  await holds({ WARN_PASS: 'Y' });
  await choose(phone, 'PPL_ACC_NUM', 'WGT_OWN_ACCOUNTS', 'Payroll');
  screen.press('SUBMIT');
  await isTaken();
  // 6000 EUR at 1.085 arrive as 6510.00 USD, and the deposit falls from 46000.00 to 40000.00.
  expect(await approve(phone, 'KARIM')).toMatchObject({ TXN_CREDIT_AMOUNT: '6510.00', TXN_CREDIT_CCY: 'USD' });
  expect((await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D')).at(-1)).toMatchObject({ DEPOSIT_AMOUNT: '40000.00' });

  await open('AMSTIR', 'AmendSSIFormPanelId');
  await choose(phone, 'INT_ACC_NUM', 'WGT_OWN_ACCOUNTS', 'Operating');
  screen.press('SUBMIT');
  await isTaken();
  expect((await approve(phone, 'KARIM')).TXN_MORE).toBe(
    'The interest goes to: Operating account •••• 1901 (before: Tax reserve •••• 9077)',
  );
});
