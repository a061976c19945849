/*
 * Checks which days sweeps run on, how much they move and how loans are paid back. Tests that move
 * money open a ledger of their own, adjust its accounts, structures or transactions, and call
 * `runSweeps` for one day after another. They then read balances and next days from the same
 * objects, which `runSweeps` changes in place. Amounts are whole hundredths, so `1_000_00` is
 * 1,000.00, while instructions and agreements hold theirs as text in full units. Dates are written
 * day first.
 */
import { expect, test, vi } from 'vitest';
import { faultsIn } from '../audit';
import { openLedger } from '../ledger';
import { daysFromNow } from '../dates';
import { balanceAfter, balanceExpected } from './ahead';
import { added } from './lending';
import type { Instruction } from './records';
import { nextRun, plan, runSweeps, tryOut } from './sweeps';

test('a new day’s sweeps run once, before anything else, and the books balance', () => {
  const ledger = openLedger();
  const balances = () =>
    ['001204829077', '001204821901', '001204827730'].map((number) => ledger.accounts.find((account) => account.number === number)!.balance);
  const [reserve, operating] = balances();
  expect(tryOut(ledger, ledger.liquidity.structures[0])).toHaveLength(1);
  const day = String(ledger.liquidity.structures[0].INSTR_LIST[0].NEXT_ACTION_DATE);
  // The second pass over the same day must move nothing more.
  for (let times = 0; times < 2; times++) runSweeps(ledger, day);
  // The reserve keeps 200,000.00 and the operating account receives the rest. The third account
  // isn't part of the sweep and stays the same.
  expect(balances()).toEqual([200_000_00, operating + reserve - 200_000_00, 12_900_00]);
  expect(faultsIn(ledger)).toEqual([]);
});

test('money on its way between a company’s accounts is expected, but not swept before it arrives', () => {
  const ledger = openLedger();
  // Each pair holds the change that is expected within 30 days, then the change that a sweep may
  // count on. The sender loses 12,500.00 + 8,740.60 = 21,240.60 in both; the receiver's 12,500.00
  // shows only in the first.
  const changes = ['Operating account', 'Tax reserve'].map((name) => {
    const account = ledger.accounts.find((each) => each.name.english === name)!;
    return [balanceExpected, balanceAfter].map((ahead) => ahead(ledger, account, daysFromNow(30)) - account.balance);
  });
  // 12,500.00 go from one to the other, and 8,740.60 to somebody else.
  expect(changes).toEqual([
    [-21_240_60, -21_240_60],
    [12_500_00, 0],
  ]);
});

// The 31st is cut to the last day of February instead of running over into March. In the second
// case, a year leads to 31/12/2028 and one more day to 01/01/2029.
test('a loan for a month that begins on the 31st is due before the next month', () =>
  expect([
    added('31/01/2027', { LOAN_TR_MONTHS: '1' }, 'LOAN_TR'),
    added('31/12/2027', { LOAN_TR_DAYS: '1', LOAN_TR_YEARS: '1' }, 'LOAN_TR'),
  ]).toEqual(['28/02/2027', '01/01/2029']));

/**
 * A base row that starts on a Monday; `fields` replace its defaults. In the cases below,
 * `EXE_FREQ_DAILY_UNIT1` decides about closed days: Saturday the 9th moves to Monday the 11th with
 * 'N', back to Friday the 8th with 'P', and stays with 'U'. The 31st of February becomes the 28th,
 * a Sunday, and so runs on the 1st of March.
 */
const instruction = (fields: object): Instruction => ({
  INSTR_ID: 1,
  INSTR_PRIORITY: 1,
  INSTR_START_DATE: '04/01/2027',
  INSTR_EXE_FREQ_OPTION: '1',
  EXE_FREQ_DAILY_UNIT1: 'N',
  ...fields,
});
// The 9th of January 2027 is a Saturday.
test.each([
  [{ INSTR_EXE_FREQ: 'D' }, '07/01/2027', '08/01/2027'],
  [{ INSTR_EXE_FREQ: 'D' }, '08/01/2027', '11/01/2027'],
  [{ INSTR_EXE_FREQ: 'D', EXE_FREQ_DAILY_UNIT1: 'U' }, '08/01/2027', '09/01/2027'],
  [{ INSTR_EXE_FREQ: 'W', INSTR_EXE_FREQ_UNIT1: '6', EXE_FREQ_DAILY_UNIT1: 'P' }, '04/01/2027', '08/01/2027'],
  [{ INSTR_EXE_FREQ: 'W', INSTR_EXE_FREQ_UNIT1: '6' }, '09/01/2027', '11/01/2027'],
  [{ INSTR_EXE_FREQ: 'D', INSTR_START_DATE: '02/01/2030' }, '04/01/2027', '02/01/2030'],
  [{ INSTR_EXE_FREQ: 'W', INSTR_EXE_FREQ_OPTION: '2', INSTR_EXE_FREQ_UNIT1: '3' }, '06/01/2027', '20/01/2027'],
  [{ INSTR_EXE_FREQ: 'M', EXE_FREQ_MON_YER_OPTION: 'DATE', INSTR_EXE_FREQ_UNIT2: '31' }, '01/02/2027', '01/03/2027'],
  [
    { INSTR_EXE_FREQ: 'M', EXE_FREQ_MON_YER_OPTION: 'WEEKDAY', INSTR_EXE_FREQ_UNIT1: 'L', INSTR_EXE_FREQ_UNIT2: '5' },
    '04/01/2027',
    '29/01/2027',
  ],
  [{ INSTR_EXE_FREQ: 'O', INSTR_EXEC_DATE: '15/01/2027' }, '15/01/2027', ''],
])('%o runs after %s on %s', (fields, after, next) => expect(nextRun(instruction(fields), after)).toBe(next));

// Payroll holds 12,900.00 and may be overdrawn. The structure before this one can't run at all.
test.each([
  [
    'what is due on a closed day moves once',
    { EXE_FREQ_DAILY_UNIT1: 'P' },
    {},
    ['09/01/2027', '09/01/2027', '10/01/2027'],
    1_000_00,
    '11/01/2027',
  ],
  ['no more leaves than there is', { INSTR_TRANSFER_AMOUNT: '60000' }, {}, ['08/01/2027'], 12_900_00, '11/01/2027'],
  ['the structure ends before the next day', {}, { STR_END_DATE: '10/01/2027' }, ['08/01/2027', '11/01/2027'], 1_000_00, ''],
])('%s', (_, fields, more, days, moved, next) => {
  // Keeps the console quiet, as one structure is meant to fail.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const ledger = openLedger();
  const [payroll, reserve] = ['Payroll', 'Investment reserve'].map((name) =>
    ledger.accounts.find((account) => account.name.english === name)!,
  );
  // The test keeps this object and puts it into the ledger uncopied, so it can read the new
  // `NEXT_ACTION_DATE` from it at the end.
  const row = instruction({
    INSTR_EXE_FREQ: 'D',
    INSTR_SWP_TYPE: 'ST',
    INSTR_TRANSFER_AMOUNT: '1000',
    INSTR_SUB_ACC_NO: payroll.number,
    INSTR_MASTER_ACC_NO: reserve.number,
    NEXT_ACTION_DATE: '08/01/2027',
    ...fields,
  });
  // The structure that can't run comes first, which shows that its failure doesn't keep the next
  // one from running.
  const [broken] = ledger.liquidity.structures;
  broken.INSTR_LIST = [
    instruction({ NEXT_ACTION_DATE: '08/01/2027', INSTR_EXE_FREQ: 'D', INSTR_SWP_TYPE: 'ST', INSTR_SUB_ACC_NO: 'closed' }),
  ];
  ledger.liquidity.structures.push({ ...broken, ...more, INSTR_LIST: [row] });
  const before = payroll.balance;
  for (const day of days) runSweeps(ledger, day);
  // In the first case the sweep due on Friday runs on Saturday, and neither the repeat nor Sunday
  // moves more. In the second, 60,000.00 is asked for and only the 12,900.00 that are there leave,
  // overdraft or not. In the third, Monday lies after the structure's end, so no next day is left.
  expect([before - payroll.balance, row.NEXT_ACTION_DATE]).toEqual([moved, next]);
});

test('a pause ends after its last day', () => {
  const ledger = openLedger();
  const [structure] = ledger.liquidity.structures;
  Object.assign(structure, { SUSPEND_FLG: 'Y', STR_SUSP_START_DATE: '02/01/2027', STR_SUSP_END_DATE: '03/01/2027' });
  // Both days run on the same ledger in this order. The 3rd still belongs to the pause.
  const states = ['03/01/2027', '04/01/2027'].map((day) => {
    runSweeps(ledger, day);
    return structure.SUSPEND_FLG;
  });
  expect(states).toEqual(['Y', 'N']);
});

const ends = (from: string, to: string) => ({ INSTR_SUB_ACC_NO: from, INSTR_MASTER_ACC_NO: to });

test('an instruction waits for its structure and the end of its pause, and counts the day of its approval', () => {
  const ledger = openLedger();
  // The last argument stands for the day of approval. The structure needs no rows of its own,
  // because `plan` gets the instruction separately.
  const planned = (from: string, row: object = {}) =>
    plan(ledger, { gcif: 'CEDAR', STR_START_DATE: from, INSTR_LIST: [] }, instruction({ INSTR_EXE_FREQ: 'D', ...row }), '05/01/2027');
  const paused = { INSTR_SUSP_STATUS: 'Y', INSTR_SUSP_START_DATE: '05/01/2027', INSTR_SUSP_END_DATE: '07/01/2027' };
  // The day of approval itself counts, unless the instruction has already run on it; then the next
  // day is taken. A structure that starts later holds its instruction back until then.
  expect([planned('04/01/2027'), planned('04/01/2027', { LAST_ACTION_DATE: '05/01/2027' }), planned('01/02/2027')]).toEqual([
    '05/01/2027',
    '06/01/2027',
    '01/02/2027',
  ]);
  const [endless, past] = [{ INSTR_SUSP_END_DATE: '' }, { INSTR_EXE_FREQ: 'O', INSTR_EXEC_DATE: '04/01/2027' }];
  // After a pause up to the 7th comes the 8th. A pause without an end leaves no day, and neither
  // does a single run whose day has passed.
  expect([{}, endless, past].map((more) => planned('04/01/2027', { ...paused, ...more }))).toEqual(['08/01/2027', '', '']);
});

// The operating account holds 48,250.75 EUR and may be overdrawn by 25,000.00.
const agreed = { gcif: 'CEDAR', AGRMNT_ID: 'A1', AGRMNT_START_DATE: '01/01/2027', AGRMNT_END_DATE: '31/12/2027' };
// `moved` lists what has left the operating account in total after each day, and its length sets
// how many days run. Unless a case says otherwise, 60,000.00 is asked for and 48,250.75 is there.
// So a minimum of 50,000.00 moves nothing, a maximum of 700.00 gives 700.00 and then 1,400.00, and
// a loan limit of 10,000.00 is used up on the first day.
test.each<[string, { also?: boolean; [field: string]: unknown }, { agreement?: object; PORTAL_SUBPROD?: string }, number[]]>([
  ['what there is', {}, {}, [48_250_75]],
  ['into the overdraft', { INSTR_FORCE_DEBIT: 'Y' }, {}, [60_000_00]],
  ['less what waits to be paid', { INSTR_SUB_BAL_TYPE: 'A' }, {}, [47_250_75]],
  ['back the next morning', { INSTR_REV_IND: 'Y', INSTR_EXE_FREQ: 'O', INSTR_EXEC_DATE: '07/01/2027' }, {}, [48_250_75, 0]],
  ['not beside another sweep of these accounts', { INSTR_SUPP_OVERLAP: 'Y', also: true }, {}, [100_00]],
  ['at most so much at once', { INSTR_SUB_MAX_DR_AMOUNT: '700' }, {}, [700_00, 1_400_00]],
  ['not for so little', { INSTR_SUB_MIN_DR_AMOUNT: '50000' }, {}, [0]],
  ['no loan without an agreement', {}, { PORTAL_SUBPROD: 'ETLOAN' }, [0]],
  ['lent up to the limit', {}, { PORTAL_SUBPROD: 'ETLOAN', agreement: { AGRMNT_LIMIT_AMOUNT: '10000.00' } }, [10_000_00, 10_000_00]],
])('%s', (_, { also, ...fields }, { agreement, ...more }, moved) => {
  const ledger = openLedger();
  const [operating, reserve] = ['Operating account', 'Tax reserve'].map((name) =>
    ledger.accounts.find((account) => account.name.english === name)!,
  );
  const sweeps = { INSTR_EXE_FREQ: 'D', INSTR_SWP_TYPE: 'ST', NEXT_ACTION_DATE: '07/01/2027', ...ends(operating.number, reserve.number) };
  const rows = [instruction({ ...sweeps, INSTR_TRANSFER_AMOUNT: '60000', ...fields })];
  // The rival sweep asks for only 100.00, so the result tells which of the two ran.
  if (also) rows.push(instruction({ ...sweeps, INSTR_ID: 2, INSTR_PRIORITY: 2, INSTR_TRANSFER_AMOUNT: '100' }));
  // An agreement applies only between the accounts that it names, so these must be the two that
  // the sweep uses.
  const parties = { AGRMNT_PORTAL_HDR_ACC_ID: operating.number, AGRMNT_PORTAL_PPT_ACC_ID: reserve.number };
  if (agreement) ledger.liquidity.agreements.push({ ...agreed, ...parties, ...agreement });
  // Replaces the ledger's own structures, so that no other sweep touches the balance.
  ledger.liquidity.structures = [{ gcif: 'CEDAR', STR_ID: 'S9', STR_GRPID: 'G1', ...more, INSTR_LIST: rows }];
  // The only transaction left is an unbooked payment of 1,000.00 that still waits. It lowers the
  // result only in the case with balance type 'A': 48,250.75 - 1,000.00 = 47,250.75.
  ledger.transactions = [
    {
      ...ledger.transactions[0],
      booking: undefined,
      status: 'RA',
      data: { INPUT_DEBIT_ACC_NO: operating.number, INPUT_DEBIT_AMOUNT: '1000.00' },
    },
  ];
  const before = operating.balance;
  const after = ['07/01/2027', '08/01/2027'].slice(0, moved.length).map((day) => {
    runSweeps(ledger, day);
    return before - operating.balance;
  });
  expect(after).toEqual(moved);
});

// Payroll owes 12,000.00 USD and has 12,900.00, or less.
test.each([
  ['is paid back', { AGRMNT_HANDLING_TYPE: 'SETTLE' }, 12_900_00, [900_00, '']],
  ['waits until there is enough', { AGRMNT_HANDLING_TYPE: 'SETTLE' }, 5_000_00, [5_000_00, '08/01/2027']],
  ['is paid back in part', { AGRMNT_HANDLING_TYPE: 'SETTLE', AGRMNT_PARTIAL_REPAY_TYPE: 'Y' }, 5_000_00, [0, '08/01/2027']],
  ['goes on', { AGRMNT_HANDLING_TYPE: 'ROLLOVER', AGRMNT_MONTHS: '1' }, 12_900_00, [12_900_00, '08/02/2027']],
  [
    'is paid back after the end of its agreement',
    { AGRMNT_HANDLING_TYPE: 'ROLLOVER', AGRMNT_MONTHS: '1', AGRMNT_END_DATE: '07/01/2027' },
    12_900_00,
    [900_00, ''],
  ],
])('a loan that is due %s', (_, terms, balance, outcome) => {
  const ledger = openLedger();
  const [lender, borrower] = ['Investment reserve', 'Payroll'].map((name) =>
    ledger.accounts.find((account) => account.name.english === name)!,
  );
  borrower.balance = balance;
  // With no structures left, only the loan can move money.
  ledger.liquidity.structures = [];
  ledger.liquidity.agreements.push({ ...agreed, ...terms });
  // Kept in a variable because `runSweeps` writes the new due day into this same object, and
  // empties it once the loan is paid back.
  const data: Record<string, unknown> = { LOAN_TR_AGRMNT_ID: 'A1', LOAN_DUE_ON: '08/01/2027' };
  const booking = { debit: lender, taken: 12_000_00, credit: borrower, given: 12_000_00, currency: 'USD' };
  ledger.transactions.push({ ...ledger.transactions[0], data, booking });
  // Running the day twice shows that a loan isn't paid back or prolonged a second time.
  for (let times = 0; times < 2; times++) runSweeps(ledger, '08/01/2027');
  // Paying back in full leaves 12,900.00 - 12,000.00 = 900.00. With 5,000.00 the loan stays due on
  // the same day, and the money is taken only if part payments are agreed. A rollover moves the
  // due day by a month and leaves the balance alone, unless the agreement has ended.
  expect([borrower.balance, data.LOAN_DUE_ON]).toEqual(outcome);
});
