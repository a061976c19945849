/*
 * Checks the rules for sweep structures and their instructions without drawing a window. Small
 * structures are built in place, changed by the functions of the structure module and then
 * compared as short strings, so that a wrong ID or priority shows at once. Tables of cases do the
 * same for amounts and schedules, where a schedule goes to the bank's form, into words and back
 * again. The wording depends on who is logged in, so a login comes before the tests, and the last
 * test logs in anew.
 */
import { beforeAll, expect, test } from 'vitest';
import { logIn } from '../test-bank';
import { problemsIn } from './amounts';
import { addSuffix, calendarsIn, sentence, toForm, toServer } from './schedule';
import { isNew, isPause, moveInstruction, removeAccount, removeInstruction, visibleIn, type Structure } from './structure';

// Vitest runs a function returned from this hook as a cleanup, so `void` drops whatever the login
// gives.
beforeAll(async () => void (await logIn()));

/**
 * IDs count from 1 in list order, whatever the priorities are. Names come from 'abc', so a
 * structure has at most three named instructions.
 */
const structure = (priorities: number[], accounts: [from: string, to: string][] = []): Structure => ({
  INSTR_LIST: priorities.map((INSTR_PRIORITY, index) => ({
    INSTR_ID: index + 1,
    INSTR_PRIORITY,
    name: 'abc'[index],
    INSTR_SUB_ACC_NO: accounts[index]?.[0],
    INSTR_MASTER_ACC_NO: accounts[index]?.[1],
  })),
});
/**
 * Name, ID and priority in list order: 'b11' is the instruction b, now with ID 1 and priority 1.
 * The name stays when the numbers shift, so it tells which instruction is left.
 */
const shape = ({ INSTR_LIST }: Structure) =>
  INSTR_LIST.map(({ name, INSTR_ID, INSTR_PRIORITY }) => `${name}${INSTR_ID}${INSTR_PRIORITY}`).join(' ');

// IDs and priorities close up separately. With priorities 3, 1, 2, removing ID 1 takes away
// priority 3: b and c get IDs 1 and 2 but keep priorities 1 and 2. An ID may be a string, and an
// unknown one changes nothing.
test.each([
  [[1, 2, 3], 2, 'a11 c22'],
  [[3, 1, 2], 1, 'b11 c22'],
  [[2, 3, 1], '3', 'a11 b22'],
  [[1], 1, ''],
  [[1, 2], 9, 'a11 b22'],
])('of priorities %j, without instruction %s: %s', (priorities, id, left) => {
  const changed = structure(priorities);
  removeInstruction(changed, id);
  expect(shape(changed)).toBe(left);
});

test('removing an account removes its instructions, and the first instruction can’t move up', () => {
  const changed = structure(
    [1, 2, 3],
    [
      ['X', 'Y'],
      ['Z', 'Y'],
      ['Z', 'X'],
    ],
  );
  // Removing a turns c's ID from 3 into 2, so the next instruction must be looked up afresh, not
  // taken from a list of IDs made beforehand.
  removeAccount(changed, 'X');
  expect(shape(changed)).toBe('b11');
  const moved = structure([1, 2, 3]);
  // Two moves bring c from 3 to 1; the third finds no neighbour and does nothing. The list keeps
  // its order, as only priorities are swapped.
  for (let times = 0; times < 3; times++) moveInstruction(moved, moved.INSTR_LIST[2], -1);
  expect(shape(moved)).toBe('a12 b23 c31');
  expect([4, 3].map((id) => isNew({ ...moved, EXISTING_INSTR_ID_LIST: '1,2,3' }, id))).toEqual([true, false]);
});

test('a sweep shows to users who may see one of its accounts', () => {
  // Without the list of existing IDs, all three would count as new and be visible whatever their
  // accounts.
  const whole = { ...structure([1, 2, 3]), EXISTING_INSTR_ID_LIST: '1,2,3', ENTITLED_HOST_ACC_IDS_LIST: [7] };
  const accounts = ['7 8', '8 9', '9 7'];
  for (const [index, pair] of accounts.entries())
    [whole.INSTR_LIST[index].SUB_AC_SRNO, whole.INSTR_LIST[index].MASTER_AC_SRNO] = pair.split(' ');
  expect(visibleIn(whole).map(({ name }) => name)).toEqual(['a', 'c']);
});

// The last two cases differ only in the rights: SUSPEND alone makes any request a pause, a second
// right doesn't.
test.each([
  [{ SUSPEND_FLG: 'Y', PORTAL_SUSPEND_FLG: 'N' }, [], true],
  [{ SUSPEND_FLG: 'N', PORTAL_SUSPEND_FLG: 'Y' }, [], true],
  [{ SUSPEND_ACTION: 'Y' }, [], true],
  [{ SUSPEND_FLG: 'N', PORTAL_SUSPEND_FLG: 'N' }, ['SUSPEND'], true],
  [{ SUSPEND_FLG: 'N', PORTAL_SUSPEND_FLG: 'N' }, ['SUSPEND', 'AMEND_CRSTAM'], false],
])('%o with the rights %j is a pause: %s', (record, rights, answer) => expect(isPause(record, rights)).toBe(answer));

const [LEAST, MOST, CREDIT, DEBIT, AMOUNT] = [
  'INSTR_MIN_BALANCE',
  'INSTR_MAX_BALANCE',
  'INSTR_CR_MARGIN',
  'INSTR_DR_MARGIN',
  'INSTR_TRANSFER_AMOUNT',
];
const range = { [LEAST]: '1,000.00', [MOST]: '1,500.00' };
test.each([
  ['RB', { [LEAST]: '1,000.00', [MOST]: '1,000.00' }, MOST],
  ['RB', { ...range, [CREDIT]: '500.00' }, ''],
  ['RB', { ...range, [CREDIT]: '500.01' }, CREDIT],
  ['RB', { ...range, [DEBIT]: '0' }, DEBIT],
  ['CT', { [CREDIT]: '0', [DEBIT]: '0' }, CREDIT],
  ['ZB', { [AMOUNT]: '0' }, ''],
  ['ZB', { [AMOUNT]: '0.01' }, AMOUNT],
  ['TB', { [AMOUNT]: '0' }, AMOUNT],
  ['ST', { [AMOUNT]: '50', INSTR_SUB_MIN_DR_AMOUNT: '50', INSTR_SUB_MAX_DR_AMOUNT: '90' }, ''],
  ['ST', { [AMOUNT]: '91', INSTR_SUB_MAX_DR_AMOUNT: '90' }, AMOUNT],
  ['ZB', { INSTR_SUB_MIN_CR_AMOUNT: '10', INSTR_SUB_MAX_CR_AMOUNT: '10' }, 'INSTR_SUB_MAX_CR_AMOUNT'],
  ['ZB', { SUB_MAX_TXN_AMT: '90', INSTR_SUB_MAX_DR_AMOUNT: '90.01' }, 'INSTR_SUB_MAX_DR_AMOUNT'],
  ['RT', { [MOST]: '10', [AMOUNT]: '20' }, ''],
  ['RT', { ...range, [AMOUNT]: '20' }, AMOUNT],
])('a sweep of kind %s with %o is wrong in: %s', (type, amounts, field) =>
  expect(Object.keys(problemsIn({ INSTR_SWP_TYPE: type, ...amounts })).join()).toBe(field),
);

test.each([
  [{ INSTR_EXE_FREQ: 'D', EVERY: '2' }, { INSTR_EXE_FREQ_OPTION: '2' }, 'Every 2 day(s)'],
  [
    { INSTR_EXE_FREQ: 'W', EVERY: '1', WEEKDAY: '5' },
    { INSTR_EXE_FREQ_OPTION: '1', INSTR_EXE_FREQ_UNIT1: '5' },
    'Every 1 week(s) on Friday',
  ],
  [
    { INSTR_EXE_FREQ: 'M', EXE_FREQ_MON_YER_OPTION: 'WEEKDAY', EVERY: '3', ORDINAL: 'L', WEEKDAY: '1' },
    { INSTR_EXE_FREQ_UNIT1: 'L', INSTR_EXE_FREQ_UNIT2: '1' },
    'The last Monday of every 3 month(s)',
  ],
  [
    { INSTR_EXE_FREQ: 'M', EXE_FREQ_MON_YER_OPTION: 'DATE', EVERY: '1', DAY: '15' },
    { INSTR_EXE_FREQ_UNIT1: '', INSTR_EXE_FREQ_UNIT2: '15' },
    'Day 15 of every 1 month(s)',
  ],
  [
    { INSTR_EXE_FREQ: 'Y', EXE_FREQ_MON_YER_OPTION: 'DATE', MONTH: '12', DAY: '22' },
    { INSTR_EXE_FREQ_OPTION: '12', INSTR_EXE_FREQ_UNIT2: '22' },
    'The 22nd of December',
  ],
  [
    { INSTR_EXE_FREQ: 'O', INSTR_EXEC_DATE: '05/01/2027', INSTR_END_DATE: '' },
    { INSTR_START_DATE: '05/01/2027', INSTR_END_DATE: '05/01/2027' },
    'Once, on 05/01/2027',
  ],
])('%o is sent to the bank as %o and shown as: %s', (values, record, words) => {
  const sent = toServer({ ...values, EVERY: (values as { EVERY?: string }).EVERY });
  expect(sent).toMatchObject(record);
  expect(sentence(sent)).toBe(words);
  // The way back must restore what was entered. For a single run the bank gets the same day as
  // start and end, yet the form's end date must come back empty.
  expect(toForm(sent)).toMatchObject(values);
});

test('days have the endings that people say', () => {
  // 11 to 13 take 'th' despite their last digits, while 22 and 31 follow theirs.
  expect(['', '1', '2', '3', '4', '11', '12', '13', '22', '31'].map(addSuffix)).toEqual([
    '',
    '1st',
    '2nd',
    '3rd',
    '4th',
    '11th',
    '12th',
    '13th',
    '22nd',
    '31st',
  ]);
});

test('a schedule by a calendar shows the calendar’s name and days', () => {
  const calendars = [
    { CAL_CODE: 'PAY', CAL_DESC: 'Pay days', DATES: ['15/02/2027', '29/01/2027'] },
    { CAL_CODE: 'TAX', CAL_DESC: 'Tax days', DATES: ['10/01/2027'] },
  ];
  // Days are sorted as dates: as text, 15/02/2027 would come before 29/01/2027. TAX is left out
  // because no instruction uses it.
  expect(calendarsIn([{ INSTR_CAL_CODE: 'PAY' }, {}], calendars)).toEqual(['PAY, Pay days: 29/01/2027 · 15/02/2027']);
});

test('in Arabic the weekday comes first', async () => {
  // The login at the top runs only once, so a test added below this one would run as this user.
  await logIn('LAYLA');
  const lastMonday = { INSTR_EXE_FREQ: 'M', EXE_FREQ_MON_YER_OPTION: 'WEEKDAY', INSTR_EXE_FREQ_OPTION: '3' };
  expect(sentence({ ...lastMonday, INSTR_EXE_FREQ_UNIT1: 'L', INSTR_EXE_FREQ_UNIT2: '1' })).toBe('الاثنين الأخير من كل 3 شهر');
});
