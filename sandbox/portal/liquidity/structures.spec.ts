/*
 * Checks what approving a changed structure does, and how the chart and the details present
 * sweeps. Each test starts from the seeded structure `S1` and its three instructions. `approve`
 * runs the `CRSTAM` effect on a changed copy and hands back the refusal with the stored structure,
 * so tests can see both the answer and what was written. The bare import of '.' is there for its
 * side effects.
 */
import { expect, test } from 'vitest';
import { daysFromNow } from '../dates';
import { effects } from '../effects';
import { openLedger } from '../ledger';
import type { Call } from '../share';
import type { Fields } from '../transactions';
import { chart, properties } from './charts';
import type { Instruction } from './records';
import { lastMove } from './sweeps';
import '.';

/** The demo's structure, with other instructions, as somebody else approves it. */
function approve(change: (rows: Instruction[]) => Fields[] = (rows) => rows, more: Fields = {}) {
  const ledger = openLedger();
  // This reference is taken before the effect runs, so the tests read from it what the approval
  // wrote into the stored structure.
  const [live] = ledger.liquidity.structures;
  const STRUC_DATA = { ...live, ...more, INSTR_LIST: change(live.INSTR_LIST) };
  // The first transaction only lends its shape; its customer and data are replaced.
  const refused = effects.get('CRSTAM')!(ledger, { ...ledger.transactions[0], gcif: live.gcif, data: { STRUC_DATA } });
  return { ledger, live, refused };
}

/**
 * A sweep that runs once, on a day 20 days ago.
 */
const once = { INSTR_TRACKER: 'N', INSTR_EXE_FREQ: 'O', INSTR_START_DATE: '', INSTR_EXEC_DATE: daysFromNow(-20) };
// Undefined means that nothing was refused. The last case passes because its instruction has run
// daily for 90 days, so an end 20 days ago still leaves it days on which it ran.
test.each<[string, (rows: Instruction[]) => Fields[], string | undefined]>([
  ['a new sweep whose day has passed is not approved', (rows) => [...rows, { ...rows[0], ...once, INSTR_ID: 4 }], 'NEVER_RUNS'],
  ['nor is a day that was changed and has passed', ([first, ...others]) => [{ ...first, ...once }, ...others], 'NEVER_RUNS'],
  [
    'a sweep that runs already may be given its last day',
    ([first, ...others]) => [{ ...first, INSTR_TRACKER: 'N', INSTR_END_DATE: daysFromNow(-20) }, ...others],
    undefined,
  ],
])('%s', (_, change, refusal) => expect(approve(change).refused).toBe(refusal));

test('an extended pause goes on, though it had ended before the extension was approved', () => {
  // The seeded structure has `SUSPEND_FLG` at `N`, so the `Y` expected below can only come from
  // the approval.
  const { live } = approve(undefined, { PORTAL_SUSPEND_FLG: 'Y', STR_SUSP_END_DATE: daysFromNow(5) });
  expect([live.SUSPEND_FLG, live.STR_SUSP_END_DATE]).toEqual(['Y', daysFromNow(5)]);
});

test('an instruction keeps its earlier sweeps when the one before it ends', () => {
  // Ending the first instruction moves the others up one place. `TB` must still find its own sweep
  // of last night, and `RB`, which made none, must not take over another's.
  const { ledger, live } = approve(([first, ...others]) => [{ ...first, INSTR_TRACKER: 'T' }, ...others]);
  expect(live.INSTR_LIST.map((row) => [row.INSTR_SWP_TYPE, lastMove(ledger, live, row)?.madeOn])).toEqual([
    ['TB', daysFromNow(-1)],
    ['RB', undefined],
  ]);
});

test('the chart shows a sweep that ends beside the opposite one that replaces it', () => {
  const ledger = openLedger();
  const [{ INSTR_SUB_ACC_NO: one, INSTR_MASTER_ACC_NO: other }] = ledger.liquidity.structures[0].INSTR_LIST;
  const INSTR_LIST = [
    { INSTR_SUB_ACC_NO: one, INSTR_MASTER_ACC_NO: other, INSTR_TRACKER: 'T' },
    { INSTR_SUB_ACC_NO: other, INSTR_MASTER_ACC_NO: one, INSTR_TRACKER: 'N' },
  ];
  const { ORGVIEW_CHART_LIST: trees } = chart({ ledger, user: { gcif: 'CEDAR' }, data: { INSTR_LIST } } as unknown as Call) as Fields;
  const [taker] = trees as Fields[];
  // Searching the text of the whole tree checks both sweeps, and their order, without relying on
  // how deep they are nested.
  expect(JSON.stringify(taker).match(/"INSTR_TRACKER":"."/g)).toEqual(['"INSTR_TRACKER":"N"', '"INSTR_TRACKER":"T"']);
});

test('details of a sweep have days and amounts in the reader’s way of writing', () => {
  const ledger = openLedger();
  const user = { gcif: 'CEDAR', settings: { AMOUNT: 'EURO', DATE_FORMAT: 'Y-m-d' } };
  const params = { NBR_STRCID: 'S1', NBR_STRGRPID: 'G1', NBR_INSTRID: '2' };
  const values = properties({ ledger, user, params } as unknown as Call).map(({ VALUE }) => VALUE);
  // Instruction 2 moves a fixed `200000.00`, written here with a point for thousands and a comma
  // for decimals.
  expect(values).toContain('200.000,00 EUR');
  // Turning the parts round makes 05/03/2030 into 2030-03-05, as the user's `Y-m-d` asks.
  expect(values).toContain(daysFromNow(-90).split('/').reverse().join('-'));
});
