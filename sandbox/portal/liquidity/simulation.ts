import { accountLabel } from '../account-label';
import { container, form, rowMenu, workspaceMenu } from '../build';
import type { Account } from '../data/accounts';
import { amountText, amountWithCurrency } from '../money';
import { refuse } from '../refusals';
import type { Answer, Call, Share } from '../share';
import { words } from '../words';
import { tryOut } from './sweeps';

const ofCompany = ({ ledger, user }: Call) =>
  ledger.liquidity.structures.filter(({ gcif, STR_STATUS }) => gcif === user.gcif && STR_STATUS !== 'T');
const keyOf = ({ STR_NAME, STR_ID }: Record<string, unknown>): string => `${STR_NAME}-${STR_ID}`;
const named = (account: Account) => words(accountLabel(account), accountLabel(account, 'arabic'));

const run: Answer = (call) => {
  const structure = ofCompany(call).find((each) => keyOf(each) === call.params.SWPSIM_SELECTED_COLS);
  if (!structure) return refuse('INVALID_DATA');
  return {
    success: 'true',
    MOVES: tryOut(call.ledger, structure).map(({ booking }) => {
      const { debit, taken, credit } = booking!;
      return { FROM: named(debit), TO: named(credit!), AMOUNT: amountWithCurrency(amountText(taken, debit.currency), debit.currency) };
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
