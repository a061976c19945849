// What opens a sweep structure: to make a new one, to change or to look at one, to decide on a transaction or to mend it.
import { entitlement } from '../../framework/core/client-metadata';
import { ask } from '../shell/ask';
import { change, codesFor, kindOf, say, tellProblem } from './codes';
import { openInstruction } from './instruction';
import { amendmentOf } from './structure';
import { showStructure } from './structure-window';
import type { FormManager } from '../../framework/forms/manager';
import type { Row } from '../shell/form';
import type { Managed } from './managed';

/** A new structure begins with its first instruction; its name and days come when it can be seen. */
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

/** Fetches a structure and shows it: to change it, or only to see how its accounts hang together. */
export async function manageStrHandler(id: string, group: string, editFlag: 'Y' | 'N'): Promise<void> {
  const isEdited = editFlag === 'Y';
  if (isEdited && !entitlement.getListOfEntitledActions('LQDY', 'MNG_STR_WIN').length) return tellProblem(say('ERR_NOT_ENTITLED'));
  const reply = await ask<Row>(codesFor('CRSTAM'), isEdited ? 'STR_AMD_TI_DETAIL_ACTION' : 'STR_VIEW_HIERARCHY', {
    SUMMARY_SELECTED_STR_ID: id,
    STR_GRPID: group,
    MODE_SELECTED: editFlag,
  });
  const { STRUC_DATA: structure, INIT_DATA: init = {} } = reply;
  if (isEdited && structure.INSTR_LIST.some(({ GROUPSWEEPRULE }: Row) => GROUPSWEEPRULE)) return tellProblem(say('ERR_GROUP_SWEEP'));
  if (isEdited && reply.MANAGE_STR_NA) return tellProblem(reply.MANAGE_STR_NA);
  if (isEdited && !structure.ENTITLED_HOST_ACC_IDS_LIST?.length) return tellProblem(say('ERR_ATLEAST_ONE_ACC_ENTL_CHK_FAIL'));
  await showStructure({ structure, init, functionCode: amendmentOf(structure), mode: isEdited ? 'AMEND' : 'VIEW' });
}

/** A transaction as the bank has it. Where loans are amended or a pause is mended, it is read as any other amendment. */
async function fetchTransaction(
  { TXN_REF_NUM, INPUT_REFERENCE_NO = TXN_REF_NUM, INPUT_VER_NO, ACTION }: Row,
  action: string,
  more: Row,
): Promise<Managed> {
  const isAmendment = ACTION === 'AMLOSR' || (ACTION === 'CRSTSU' && more.INPUT_MODE === 'EDIT');
  const codes = codesFor(isAmendment ? 'CRSTAM' : ACTION);
  const { STRUC_DATA: structure, INIT_DATA: init } = await ask<Row>(codes, action, {
    ...more,
    INPUT_REFERENCE_NO,
    INPUT_VER_NO,
    ORIGINAL_FUNCTION_CODE: ACTION,
  });
  return {
    structure,
    init,
    functionCode: ACTION,
    mode: 'DECIDE',
    transaction: {
      INPUT_REFERENCE_NO,
      INPUT_VER_NO: structure.INPUT_VER_NO,
      ACTION,
      ENTITLED_ACTIONS: structure.ENTITLED_ACTIONS,
      KIND: kindOf(ACTION, structure),
    },
  };
}

/** Whoever decides on a change reads what it was before. */
export async function viewTransaction(row: Row): Promise<void> {
  const found = await fetchTransaction(row, 'VIEW_GET_TXN', { INPUT_MODE: 'VIEW', REQ_INIT_FROM: 'ACTIVITY_LIST_VIEW' });
  const {
    structure: { STR_ID, STR_GRPID },
    transaction,
  } = found;
  const isChange = STR_ID && /AUTHORIZE/.test(transaction?.ENTITLED_ACTIONS);
  const live = isChange
    ? await ask<Row>(codesFor('CRSTAM'), 'STR_VIEW_HIERARCHY', { SUMMARY_SELECTED_STR_ID: STR_ID, STR_GRPID, MODE_SELECTED: 'N' })
    : {};
  await showStructure({ ...found, before: live.STRUC_DATA }, transaction?.KIND);
}

/** Takes the transaction for this user first: nobody else decides on what is being mended. */
export async function mend(row: Row, replaces?: FormManager): Promise<void> {
  const { ACTION, INPUT_VER_NO, TXN_REF_NUM, INPUT_REFERENCE_NO = TXN_REF_NUM } = row;
  await change(codesFor('CRSTAM'), 'PRE_EDIT_TXN', { INPUT_REFERENCE_NO, INPUT_VER_NO });
  const transaction = await fetchTransaction(row, 'EDIT_GET_TXN', { INPUT_MODE: 'EDIT', GENUINE_INPUT_FUNCTION_CODE: ACTION });
  await showStructure({ ...transaction, mode: 'DEFINE' }, transaction.transaction?.KIND, replaces);
}
