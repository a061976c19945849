/*
 * Runs the settling of deposits on ledgers opened afresh for each test and checks the balances,
 * bookings, alerts and statement lines that it leaves. Work falls due either through a deposit's
 * own dates or through an entry pushed to `later`; `settleDeposits` then carries it out. Where
 * days must pass, only `Date` is faked, so the ledger has to be opened and settled under the clock
 * that its dates are meant for.
 */
import { expect, test, vi } from 'vitest';
import { faultsIn } from '../audit';
import { statement } from '../data/statements';
import { daysFromNow } from '../dates';
import { openLedger } from '../ledger';
import { unitsOf } from '../money';
import { depositLines, putIn, settleDeposits, takeOut } from './deposits';
import { orderedDeposit, type Order } from './products';
import { daysAfter } from './terms';

const day = daysFromNow(0);
// The second row keeps its interest, so no account is paid: 5,000.00 at 2.10% for 30 days of a
// 360-day year gives 8.75.
test.each([
  ['paid out with its interest', 'D50071', { balance: 0 }, '002310450731'],
  ['begun anew with its interest', 'D50072', { balance: 5_008_75, began: day, ends: daysAfter(day, 30) }, undefined],
  ['begun anew, its interest paid out', 'D50073', { balance: 20_000_00, began: day, ends: daysAfter(day, 90) }, '002310450731'],
])('on its last day a deposit is %s, once', (_, number, expected, paidTo) => {
  const ledger = openLedger();
  // The first pass does the work. Later ones must find an empty deposit or a last day still to
  // come, and change nothing.
  for (let request = 0; request < 3; request++) settleDeposits(ledger);
  expect(ledger.deposits.find((each) => each.number === number)).toMatchObject(expected);
  const paid = ledger.transactions.filter(({ booking }) => booking?.debit.number === number);
  // Interest and principal of D50071 are separate bookings to one account, which the set joins
  // into one number.
  expect(new Set(paid.map(({ booking }) => booking!.credit?.number))).toEqual(new Set(paidTo ? [paidTo] : []));
  // All that went in and came out is what is there.
  const lines = depositLines(ledger, 'HARBOUR', number).map(({ TXN_AMOUNT }) => unitsOf(String(TXN_AMOUNT), 'GBP'));
  expect(lines.reduce((sum, units) => sum + units)).toBe(expected.balance);
  expect(faultsIn(ledger)).toEqual([]);
});

test('a deposit that was approved some days late begins anew for the whole term, at the rate of its product', () => {
  const ledger = openLedger();
  const [INPUT_DEBIT_ACC_NO, SERVICE_CATEGORY] = ['001204829077', 'Short deposit'];
  const order = {
    INPUT_DEBIT_ACC_NO,
    SERVICE_CATEGORY,
    SERVICE_CCY: 'EUR',
    INPUT_DEBIT_AMOUNT: '30000',
    RATE: '2.15',
    AUTO_RENEW: 'RENEW_PRINC_ONLY',
  };
  vi.useFakeTimers({ toFake: ['Date'] });
  const ordered = orderedDeposit(ledger, 'CEDAR', { ...order, BOOKING_DATE: daysFromNow(-3), MATURITY_DATE: daysFromNow(7) }) as Order;
  // The order gets a copy, so its booking isn't set on the ledger's own first transaction.
  putIn(ledger, { ...ledger.transactions[0] }, ordered.debit, ordered.taken, ordered.deposit);
  vi.setSystemTime(Date.now() + 7 * 24 * 60 * 60 * 1000);
  settleDeposits(ledger);
  vi.useRealTimers();
  // The term is 3 + 7 = 10 days, so the new one ends on day 7 + 10 = 17, not after the 7 days that
  // were left at approval.
  expect(ordered.deposit).toMatchObject({ balance: 30_000_00, began: daysFromNow(7), ends: daysFromNow(17), rate: 215 });
});

test('interest that is paid every month comes on each of the days that have passed, counted from the first', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-01-02') });
  const ledger = openLedger();
  const deposit = ledger.deposits.find(({ number }) => number === 'D50017')!;
  // Counting from the 31st gives 30/09 and then 31/10; counting from the last payment would slip
  // to 30/10.
  Object.assign(deposit, { every: 'M', began: '31/08/2026', since: '31/08/2026' });
  settleDeposits(ledger);
  vi.useRealTimers();
  expect(ledger.transactions.filter(({ booking }) => booking?.debit === deposit)).toHaveLength(4);
  expect(deposit.interest.map(({ day }) => day)).toEqual(['30/09/2026', '31/10/2026', '30/11/2026', '31/12/2026']);
  // Each payment is added to the balance and then booked out, so the principal stays.
  expect(deposit.balance).toBe(150_000_00);
  expect(faultsIn(ledger)).toEqual([]);
});

test('the maker of an order that can’t be carried out on its day gets an alert', () => {
  const ledger = openLedger();
  const [transaction] = ledger.transactions;
  ledger.later.push({ day, transaction, act: () => 'DEPOSIT_LESS' });
  settleDeposits(ledger);
  // Matching an array also checks its length: exactly one alert.
  expect(ledger.messages.alerts).toMatchObject([{ to: transaction.maker, event: 'STOPPED', about: transaction.reference }]);
});

test('statements show money from a deposit on the day when it left, not on that of the approval', () => {
  const ledger = openLedger();
  const [deposit, account] = [
    ledger.deposits.find(({ number }) => number === 'D50055')!,
    ledger.accounts.find(({ number }) => number === '001204829077')!,
  ];
  const approved = { action: 'AUTH_TXN', by: 'KARIM', on: new Date(Date.now() - 2 * 24 * 60 * 60 * 1000), status: 'AH' as const };
  const order = { ...ledger.transactions[0], reference: 'T1', madeOn: daysFromNow(-2), deeds: [approved], booking: undefined, data: {} };
  // `takeOut` books the order but doesn't list it, and both statements read the ledger's
  // transactions.
  ledger.transactions.push(order);
  ledger.later.push({ day, transaction: order, act: () => takeOut(ledger, order, deposit, 1_000_00, account, account.number) });
  settleDeposits(ledger);
  expect(statement(account, ledger.transactions).find(({ TXN_REF_NUM }) => TXN_REF_NUM === 'T1')?.TRANSACTION_DATE).toBe(day);
  expect(depositLines(ledger, 'CEDAR', 'D50055').find(({ TXN_AMOUNT }) => TXN_AMOUNT === '-1000.00')?.TRANSACTION_DATE).toBe(day);
});
