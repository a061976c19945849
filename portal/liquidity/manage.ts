// Opens sweep structures: to define a new one, to change or look at one, to decide on a transaction or to correct it.
import { entitlement } from '../../framework/core/client-metadata';
import { asList } from '../../framework/core/lists';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { deedsFor } from '../activity/detail-buttons';
import { ifAnswered } from '../shell/answers';
import { ask } from '../shell/ask';
import { inOurNames } from '../shell/names';
import { codesFor, hold, kindOf, say, sentAs, showSaved, submit, tellProblem } from './codes';
import { openInstruction } from './instruction';
import { amendmentOf, findInstruction, putInstruction, type Structure } from './structure';
import { release, showStructure } from './structure-window';
import { openCopy } from './working-copy';
import type { FormManager } from '../../framework/forms/manager';
import type { Row } from '../shell/form';
import type { Managed } from './managed';

/** A new structure begins with its first instruction. Its name and days follow in the structure's window. */
export async function initiateSweep(): Promise<void> {
  const { INIT_DATA: init } = await ask<Row>(codesFor('CRSTRC'), 'INIT_TXN_ACTION');
  if (!init.ENTL_ACC_LIST?.length) return tellProblem(say('ERR_ATLEAST_ONE_ACC_ENTL_CHK_FAIL'));
  await openInstruction({
    init,
    functionCode: 'CRSTRC',
    taken: ({ SUB_PROD_CODE, ...instruction }) =>
      showStructure({
        init,
        functionCode: 'CRSTRC',
        mode: 'DEFINE',
        structure: {
          SUB_PROD_CODE,
          STR_START_DATE: instruction.INSTR_START_DATE,
          STR_END_DATE: '',
          INSTR_LIST: [{ ...instruction, INSTR_PRIORITY: 1 }],
        },
      }),
  });
}

/** Whether the user has rights to all of the structure's accounts for at least one kind of change. */
const mayChange = (structure: Structure): boolean => {
  const rights = ['CRSTAM', 'AMLOSR', 'CRSTSU', 'CRSTCN'].map((change) => structure[`ALL_ACC_ENTITLED_FOR_${change}`]);
  return rights.includes('Y') || !rights.includes('N');
};

/** Why this user can't change the structure. `said` is the bank's own reason, if it has one. */
function whyNot(structure: Structure, said?: string): string | undefined {
  if (structure.INSTR_LIST.some(({ GROUPSWEEPRULE }) => GROUPSWEEPRULE)) return say('ERR_GROUP_SWEEP');
  if (said) return said;
  if (!mayChange(structure)) return say('ERR_NOT_ENTITLED');
  return structure.ENTITLED_HOST_ACC_IDS_LIST?.length ? undefined : say('ERR_ATLEAST_ONE_ACC_ENTL_CHK_FAIL');
}

/** People read the numbers of accounts for which the bank has sent no names. */
const accountNames = { INSTR_SUB_ACC_NAME: ['INSTR_SUB_ACC_NO'], INSTR_MASTER_ACC_NAME: ['INSTR_MASTER_ACC_NO'] };
/** A single instruction may come without a list around it, and so may a single account. */
const withNames = ({ INSTR_LIST, ENTITLED_HOST_ACC_IDS_LIST: own, ...structure }: Partial<Structure>): Structure => ({
  ...structure,
  ENTITLED_HOST_ACC_IDS_LIST: asList(own),
  INSTR_LIST: asList(INSTR_LIST).map((row) => inOurNames(row, accountNames)),
});

/** Loads a live structure to be changed. If it can't be, the user is told why, and nothing is returned. */
async function fetchToChange(id: string, group: string, more: Row = {}): Promise<Managed | void> {
  if (!entitlement.getListOfEntitledActions('LQDY', 'MNG_STR_WIN').length) return tellProblem(say('ERR_NOT_ENTITLED'));
  const about = { SUMMARY_SELECTED_STR_ID: id, STR_GRPID: group, MODE_SELECTED: 'Y', ...more };
  const reply = await openCopy(
    () => ask<Row>(codesFor('CRSTAM'), 'STR_AMD_TI_DETAIL_ACTION', about),
    ({ MANAGE_STR_NA }) => !MANAGE_STR_NA,
  );
  // With a reason why it can't be changed, the structure itself may be missing.
  const { STRUC_DATA = {}, INIT_DATA: init = {}, PARTICIPATING_ACC_LIST: participating } = reply;
  const structure = withNames(STRUC_DATA);
  const found: Managed = { structure, init, participating: asList(participating), functionCode: amendmentOf(structure), mode: 'AMEND' };
  const problem = whyNot(structure, reply.MANAGE_STR_NA);
  if (!problem) return found;
  // The bank holds it for this user: let go of it, so that others can change it.
  if (!reply.MANAGE_STR_NA) release(found);
  tellProblem(problem);
}

/** Loads a structure to look at it. */
export async function fetchToRead(id: string, group: string): Promise<Pick<Managed, 'structure' | 'init'>> {
  const about = { SUMMARY_SELECTED_STR_ID: id, STR_GRPID: group, MODE_SELECTED: 'N' };
  const { STRUC_DATA, INIT_DATA } = await ask<Row>(codesFor('CRSTAM'), 'STR_VIEW_HIERARCHY', about);
  return { structure: withNames(STRUC_DATA), init: INIT_DATA ?? {} };
}

export async function manageStrHandler(id: string, group: string, editFlag: 'Y' | 'N'): Promise<void> {
  if (editFlag === 'N') {
    const found = await fetchToRead(id, group);
    return showStructure({ ...found, functionCode: amendmentOf(found.structure), mode: 'VIEW' });
  }
  const found = await fetchToChange(id, group);
  if (found) await showStructure(found);
}

/** Changes one instruction from the chart of all structures. The structure is sent at once. */
export async function amendInstruction(id: string, group: string, instructionId: unknown): Promise<void> {
  const origin = { FOR_STR_DETAILS: 'YES', REQ_INIT_FROM: 'CASH_CONCENTRATION', CASHCON_INSTR_ID: instructionId };
  const found = await fetchToChange(id, group, origin);
  const instruction = found && findInstruction(found.structure, instructionId);
  if (!instruction) return;
  const { structure, functionCode } = found;
  await openInstruction(
    {
      ...found,
      isLive: true,
      async deliver(changed, fm) {
        putInstruction(structure, changed);
        const accounts = { ENTITLED_HOST_ACC_IDS_LIST: structure.ENTITLED_HOST_ACC_IDS_LIST.join(',') };
        const reply = await submit(
          fm,
          sentAs(functionCode),
          'MNG_STR_SAVE_TXN',
          'RA',
          { ...structure, ...accounts },
          { CASHCON_AMEND: 'Y' },
        );
        VYRFORMCONTAINER.closeForm(fm);
        showSaved(codesFor(functionCode), reply);
      },
      taken() {},
      givenUp: () => release(found),
    },
    instruction,
  );
}

/** Loads a transaction as the bank has it. Pauses are corrected with the codes of an amendment. */
async function fetchTransaction(row: Row, action: string, more: Row): Promise<Managed> {
  const { TXN_REF_NUM, INPUT_REFERENCE_NO = TXN_REF_NUM, INPUT_VER_NO, ACTION } = row;
  const codes = sentAs(ACTION === 'CRSTSU' && more.INPUT_MODE === 'EDIT' ? 'CRSTAM' : ACTION);
  const { STRUC_DATA, INIT_DATA: init = {} } = await ask<Row>(codes, action, {
    ...more,
    INPUT_REFERENCE_NO,
    INPUT_VER_NO,
    ORIGINAL_FUNCTION_CODE: ACTION,
  });
  const structure = withNames(STRUC_DATA);
  return {
    structure,
    init,
    participating: asList(structure.PARTICIPATING_ACC_LIST),
    functionCode: ACTION,
    mode: 'DECIDE',
    transaction: {
      INPUT_REFERENCE_NO,
      INPUT_VER_NO: structure.INPUT_VER_NO,
      ACTION,
      allowed: deedsFor({ ...row, PRODUCT: codes.product, SUB_PRODUCT: codes.subProduct }),
      KIND: kindOf(ACTION, structure),
    },
  };
}

/** Opens a transaction. For a change, the approver also sees what was before. */
export async function viewTransaction(row: Row): Promise<void> {
  const found = await fetchTransaction(row, 'VIEW_GET_TXN', { INPUT_MODE: 'VIEW', REQ_INIT_FROM: 'ACTIVITY_LIST_VIEW' });
  const { structure, transaction } = found;
  const isChange = structure.STR_ID && transaction?.allowed.includes('AUTHORIZE');
  // Without it, the approver still reads what is asked for, and which instructions change.
  const before = isChange ? (await ifAnswered(fetchToRead(structure.STR_ID, structure.STR_GRPID)))?.structure : undefined;
  // A pause or an end of the whole structure may come without the instructions: it is about those that run.
  const { INSTR_LIST: rows } = before && !structure.INSTR_LIST.length ? before : structure;
  // An instruction that is to end shows as it runs, without changes that were made to it before.
  const INSTR_LIST = rows.map((row) => {
    const { INSTR_PRIORITY, INSTR_TRACKER } = row;
    const known = before && findInstruction(before, row.INSTR_ID);
    return known && INSTR_TRACKER === 'T' ? { ...known, INSTR_PRIORITY, INSTR_TRACKER } : row;
  });
  await showStructure({ ...found, structure: { ...structure, INSTR_LIST }, before }, transaction?.KIND);
}

/** Opens a transaction to be corrected. The bank first takes it for this user, so that nobody decides on it meanwhile. */
export async function mend(row: Row, replaces?: FormManager): Promise<void> {
  const { ACTION, INPUT_VER_NO, TXN_REF_NUM, INPUT_REFERENCE_NO = TXN_REF_NUM } = row;
  await hold('PRE_EDIT_TXN', { INPUT_REFERENCE_NO, INPUT_VER_NO });
  const transaction = await openCopy(() =>
    fetchTransaction(row, 'EDIT_GET_TXN', { INPUT_MODE: 'EDIT', GENUINE_INPUT_FUNCTION_CODE: ACTION }),
  );
  await showStructure({ ...transaction, mode: 'DEFINE' }, transaction.transaction?.KIND, replaces);
}
