// A sweep structure: accounts joined by instructions, which run in the order of their priorities. The bank keeps its working copy.
import type { Row } from '../shell/form';

export interface Structure extends Row {
  INSTR_LIST: Row[];
  EXISTING_INSTR_ID_LIST?: string;
}

export const findInstruction = ({ INSTR_LIST }: Structure, id: unknown): Row | undefined =>
  INSTR_LIST.findLast(({ INSTR_ID }) => Number(INSTR_ID) === Number(id));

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
  for (let used; (used = structure.INSTR_LIST.find(uses)); ) removeInstruction(structure, used.INSTR_ID);
}

/** Added since the user began. */
export const isNew = ({ EXISTING_INSTR_ID_LIST: known, ...structure }: Structure, id: unknown): boolean =>
  (known ? !known.split(',').includes(String(id)) : !findInstruction(structure as Structure, id)?.OLD_INSTR_PRIORITY);
