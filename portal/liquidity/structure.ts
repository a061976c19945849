// A sweep structure: accounts joined by instructions, which run in the order of their priorities. The bank keeps its working copy.
import { dayNumber } from '../../framework/forms/formats';
import type { LiquidityFunction } from './codes';
import type { Row } from '../shell/form';

export interface Structure extends Row {
  INSTR_LIST: Row[];
  EXISTING_INSTR_ID_LIST?: string;
}

export const findInstruction = ({ INSTR_LIST }: Structure, id: unknown): Row | undefined =>
  INSTR_LIST.findLast(({ INSTR_ID }) => Number(INSTR_ID) === Number(id));

/** A new one runs last. One that is there already is replaced. */
export function putInstruction({ INSTR_LIST: all }: Structure, instruction: Row): void {
  const place = all.findLastIndex(({ INSTR_ID }) => Number(INSTR_ID) === Number(instruction.INSTR_ID));
  if (place < 0) all.push({ ...instruction, INSTR_PRIORITY: all.length + 1 });
  else all[place] = { ...all[place], ...instruction };
}

/** Those behind it move up: IDs and priorities have no gaps. */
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

/** Removes all that goes through the account. */
export function removeAccount(structure: Structure, account: string): void {
  const uses = ({ INSTR_SUB_ACC_NO, INSTR_MASTER_ACC_NO }: Row) => [INSTR_SUB_ACC_NO, INSTR_MASTER_ACC_NO].includes(account);
  for (let used; (used = structure.INSTR_LIST.find(uses));) removeInstruction(structure, used.INSTR_ID);
}

/** Added since the user began. */
export const isNew = ({ EXISTING_INSTR_ID_LIST: known, ...structure }: Structure, id: unknown): boolean =>
  known ? !known.split(',').includes(String(id)) : !findInstruction(structure, id)?.OLD_INSTR_PRIORITY;

export const inOrder = ({ INSTR_LIST }: Structure): Row[] =>
  INSTR_LIST.toSorted((one, other) => Number(one.INSTR_PRIORITY) - Number(other.INSTR_PRIORITY));

/** A sweep between accounts of which the user may see neither is none of their business. */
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

/** A pause that begins or ends: it is sent as such, without the instructions. `rights` are all that the user may do with structures. */
export const isPause = (
  { SUSPEND_FLG: now = 'N', PORTAL_SUSPEND_FLG: wanted = now, SUSPEND_ACTION }: Row,
  rights: readonly string[] = [],
): boolean => now !== wanted || SUSPEND_ACTION === 'Y' || (rights.length === 1 && rights[0] === 'SUSPEND');

/** A structure that makes loans is amended under a function of its own. */
export const amendmentOf = ({ PORTAL_SUBPROD }: Row): LiquidityFunction => (PORTAL_SUBPROD === 'ETLOAN' ? 'AMLOSR' : 'CRSTAM');

/** It has begun before the bank's next business day. */
export const hasBegun = (start: string | undefined, nextDay: string): boolean => Boolean(start) && dayNumber(start) < dayNumber(nextDay);
