// The two accounts of an instruction, and the fields for what the bank knows about each.
import { MOST_ALLOWED } from './amounts';
import type { Row } from '../shell/form';

/** The accounts, by the field that shows them. */
export const sides = { INSTR_SUB_ACC_NO: 'SUB', INSTR_MASTER_ACC_NO: 'MASTER' } as const;
export type Side = (typeof sides)[keyof typeof sides];
export const otherSide = (side: Side): Side => (side === 'SUB' ? 'MASTER' : 'SUB');
/** Field of an account's row -> field of the instruction. */
export const kept = (side: Side): Record<string, string> => ({
  HOST_ID: `${side}_ACC_HOST_ID`,
  COUNTRY_CODE: `INSTR_${side}_CNTRY_CODE`,
  INSTR_BANK_NAME: `INSTR_${side}_BANK_NAME`,
  ACC_CIF: `INSTR_${side}_CIF`,
  INSTR_CCY_CODE: `INSTR_${side}_CCY_CODE`,
  REVERSAL_ALLOWED: `${side}_REVERSAL_ALLOWED`,
  BAL_TYPES: `${side}_BAL_TYPES`,
});
/** What the bank has added to a saved instruction: its own number of the account, and the loan agreement with the other account. */
export const ofAccount = (side: Side): string[] => [`${side}_AC_SRNO`, 'INSTR_ICL_ID', 'INSTR_ICL_TRACKING', 'VIEW_TRACK_END_DATE'];

/** The account's field shows its name; the number has a field of its own. */
export const [nameOf, numberOf] = [(side: Side) => `INSTR_${side}_ACC_NAME`, (side: Side) => `${side}_ACC_NO`];

/** The values of a new instruction with an account from the chart on one side. */
export const onSide = (side: Side, account: Row): Row => ({
  [`INSTR_${side}_ACC_NO`]: account.ACC_LABEL || account.accountno,
  [numberOf(side)]: account.accountno,
  ...Object.fromEntries(Object.entries(kept(side)).map(([from, to]) => [to, account[from]])),
  ...(side === 'SUB' && { [MOST_ALLOWED]: account.MAX_TXN_AMT }),
});
