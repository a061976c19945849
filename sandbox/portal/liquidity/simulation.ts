/*
 * Shows which amounts a sweep structure would move now. `run` prefers the copy that the user is
 * editing and otherwise looks up a stored structure by its key; `tryOut` then works out the moves,
 * which are sent as account names and amounts. The first reply offers keys made by `keyOf`, and
 * the second finds the structure by the same function, so both must keep one format.
 */
import { accountName } from '../account-label';
import { container, form, rowMenu, workspaceMenu } from '../build';
import { amountText, amountWithCurrency } from '../money';
import { refuse } from '../refusals';
import type { Answer, Call, Share } from '../share';
import type { Fields } from '../transactions';
import type { Structure } from './records';
import { kindOf } from './structures';
import { tryOut } from './sweeps';

/**
 * Serves both the list on offer and the lookup, so a key of another customer's structure, or of an
 * ended one, finds nothing.
 */
const ofCompany = ({ ledger, user }: Call) =>
  ledger.liquidity.structures.filter(({ gcif, STR_STATUS }) => gcif === user.gcif && STR_STATUS !== 'T');
/**
 * The seeded structure gets `Daily sweep-S1`.
 */
const keyOf = ({ STR_NAME, STR_ID }: Record<string, unknown>): string => `${STR_NAME}-${STR_ID}`;

/** The structure that the user works on, with its instructions in the order that the request names. */
function workedOn({ ledger, user, data }: Call): Structure | undefined {
  const copy = ledger.liquidity.working.get(user.id);
  // Undefined tells `run` to look for a stored structure instead.
  if (!copy || !Array.isArray(data.INSTR_LIST)) return undefined;
  // IDs may be numbers or strings, so both sides are compared as strings.
  const order = new Map((data.INSTR_LIST as Fields[]).map(({ INSTR_ID, INSTR_PRIORITY }) => [String(INSTR_ID), INSTR_PRIORITY]));
  // Rows marked `T` are left out. The array itself is not sorted: the order lies in
  // `INSTR_PRIORITY` alone, and a row that the request doesn't name keeps the one it had.
  const INSTR_LIST = copy.INSTR_LIST.filter(({ INSTR_TRACKER }) => INSTR_TRACKER !== 'T').map((row) => ({
    ...row,
    INSTR_PRIORITY: Number(order.get(String(row.INSTR_ID)) ?? row.INSTR_PRIORITY),
  }));
  return { ...copy, gcif: user.gcif, PORTAL_SUBPROD: kindOf(copy).makesLoans ? 'ETLOAN' : 'SWPS', INSTR_LIST };
}

const run: Answer = (call) => {
  const structure = workedOn(call) ?? ofCompany(call).find((each) => keyOf(each) === call.params.SWPSIM_SELECTED_COLS);
  if (!structure) return refuse('INVALID_DATA');
  return {
    success: 'true',
    MOVES: tryOut(call.ledger, structure).map(({ booking }) => {
      // The amount is what leaves the debited account, in that account's currency, even if the
      // other account has another one.
      const { debit, taken, credit } = booking!;
      return {
        FROM: accountName(debit),
        TO: accountName(credit!),
        AMOUNT: amountWithCurrency(amountText(taken, debit.currency), debit.currency),
      };
    }),
  };
};

export const simulation: Share[] = [
  form({
    id: 'FORM_LQDY_SWPSIM',
    title: ['What it would move now', 'ما سيُرحّل الآن'],
    items: [
      ['COMBO', 'SWPSIM_SELECTED_COLS', ['Structure', 'الهيكل'], { includeSelectInd: 'Y' }],
      ['EXTERNAL_PLUGIN', 'SWPSIM_MOVES'],
    ],
  }),
  container({ id: 'SWPS_CONTAINER', form: 'FORM_LQDY_SWPSIM', codes: ['LQDY', 'SWPS', 'CRSTAM', 'STRC_AM'], exit: 'CLOSE', buttons: {} }),
  rowMenu('WGT_SWEEP_STRUCTURES', { STR_SIMULATE: ['Try it', 'تجربة'] }),
  workspaceMenu('LIQUIDITY', { SWEEPS_SIMULATE: ['Try a structure', 'تجربة هيكل'] }),
  {
    replies: {
      'SIMULATION_INIT SWPS': (call) => ({
        success: 'true',
        STRUCTURES: ofCompany(call).map((each) => ({ KEY: keyOf(each), NAME: each.STR_NAME })),
      }),
      'SIMULATE_SWEEPS SWPS': run,
    },
    texts: { LQDY: { LBL_NO_MOVES: ['Nothing would be moved.', 'لن يُرحّل شيء.'] } },
  },
];
