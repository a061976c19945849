// A sweep structure: accounts joined by instructions, which run in the order of their priorities. These functions change the page's copy; the bank
// has a working copy of its own.
import { dayNumber } from '../../framework/forms/formats';
import type { LiquidityFunction } from './codes';
import type { Row } from '../shell/form';

export interface Structure extends Row {
  INSTR_LIST: Row[];
  EXISTING_INSTR_ID_LIST?: string;
}

export const findInstruction = ({ INSTR_LIST }: Structure, id: unknown): Row | undefined =>
  INSTR_LIST.findLast(({ INSTR_ID }) => Number(INSTR_ID) === Number(id));

/** Adds an instruction, which runs last, or replaces the one with its ID. */
export function putInstruction({ INSTR_LIST: all }: Structure, instruction: Row): void {
  const place = all.findLastIndex(({ INSTR_ID }) => Number(INSTR_ID) === Number(instruction.INSTR_ID));
  if (place < 0) all.push({ ...instruction, INSTR_PRIORITY: all.length + 1 });
  else all[place] = { ...all[place], ...instruction };
}

/** Removes an instruction. Those after it move up, so that IDs and priorities have no gaps. */
export function removeInstruction(structure: Structure, id: unknown): void {
  const removed = findInstruction(structure, id);
  if (!removed) return;
  const { INSTR_LIST: all } = structure;
  all.splice(all.indexOf(removed), 1);
  for (const instruction of all) {
    for (const field of ['INSTR_ID', 'INSTR_PRIORITY']) {
      if (Number(instruction[field]) > Number(removed[field])) instruction[field] = Number(instruction[field]) - 1;
    }
  }
}

/** Removes all instructions of an account. */
export function removeAccount(structure: Structure, account: string): void {
  const uses = ({ INSTR_SUB_ACC_NO, INSTR_MASTER_ACC_NO }: Row) => [INSTR_SUB_ACC_NO, INSTR_MASTER_ACC_NO].includes(account);
  for (let used; (used = structure.INSTR_LIST.find(uses));) removeInstruction(structure, used.INSTR_ID);
}

/** Whether the instruction was added since the structure was opened. */
export const isNew = ({ EXISTING_INSTR_ID_LIST: known, ...structure }: Structure, id: unknown): boolean =>
  known ? !known.split(',').includes(String(id)) : !findInstruction(structure, id)?.OLD_INSTR_PRIORITY;

export const inOrder = ({ INSTR_LIST }: Structure): Row[] =>
  INSTR_LIST.toSorted((one, other) => Number(one.INSTR_PRIORITY) - Number(other.INSTR_PRIORITY));

/** Only the instructions with at least one account that the user may see. */
export const visibleIn = (structure: Structure): Row[] => {
  const { ENTITLED_HOST_ACC_IDS_LIST: own } = structure;
  const isOwn = (id: unknown): boolean => !id || !own?.length || own.map(String).includes(String(id));
  return inOrder(structure).filter(
    ({ INSTR_ID, SUB_AC_SRNO, MASTER_AC_SRNO }) => isOwn(SUB_AC_SRNO) || isOwn(MASTER_AC_SRNO) || isNew(structure, INSTR_ID),
  );
};

/** Puts an instruction one place up or down. The first can't go up, nor the last down. */
export function moveInstruction(structure: Structure, instruction: Row, by: 1 | -1): void {
  const order = inOrder(structure);
  const neighbour = order[order.indexOf(instruction) + by];
  if (neighbour) [neighbour.INSTR_PRIORITY, instruction.INSTR_PRIORITY] = [instruction.INSTR_PRIORITY, neighbour.INSTR_PRIORITY];
}

/** Whether a pause begins or ends: that is sent without the instructions. `rights` are all rights that the user has for structures. */
export const isPause = (
  { SUSPEND_FLG: now = 'N', PORTAL_SUSPEND_FLG: wanted = now, SUSPEND_ACTION }: Row,
  rights: readonly string[] = [],
): boolean => now !== wanted || SUSPEND_ACTION === 'Y' || (rights.length === 1 && rights[0] === 'SUSPEND');

/** The function code for amending a structure: those that make loans have their own. */
export const amendmentOf = ({ PORTAL_SUBPROD }: Row): LiquidityFunction => (PORTAL_SUBPROD === 'ETLOAN' ? 'AMLOSR' : 'CRSTAM');

/** Whether this day is before the bank's next business day. */
export const hasBegun = (start: string | undefined, nextDay: string): boolean => Boolean(start) && dayNumber(start) < dayNumber(nextDay);
