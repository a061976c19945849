// The codes of requests about liquidity, and how its records are saved.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { entitlement } from '../../framework/core/client-metadata';
import { preferences } from '../../framework/core/preferences';
import { isTrial } from '../../framework/core/request';
import { save, saveNew, text, told, type Codes } from '../shell/ask';
import { showAccepted } from '../shell/outcome';
import { activityLists } from '../shell/transactions';
import { saveFields } from '../shell/window';
import { amendmentOf } from './structure';
import { mustBeOpen } from './working-copy';
import type { WindowTools } from '../../framework/forms/containers';
import type { FormManager } from '../../framework/forms/manager';
import type { Row } from '../shell/form';

/** By function code: the sub-product and the page. */
const functions = {
  CRSTRC: ['SWPS', 'STRC_DF'],
  CRSTAM: ['SWPS', 'STRC_AM'],
  AMLOSR: ['SWPS', 'STRC_AM'],
  CRSTSU: ['SWPS', 'STRC_SP'],
  CRSTCN: ['SWPS', 'STRC_TR'],
  BILOAN: ['ETLOAN', 'LOAN_AGR'],
  AMLOAN: ['ETLOAN', 'AMD_AGR'],
  INLOAN: ['ETLOAN', 'LOAN_TR'],
  MLLOAN: ['ETLOAN', 'LOAN_TR'],
  BLLOAN: ['ITLOAN', 'LOAN_TR'],
} as const;
export type LiquidityFunction = keyof typeof functions;
export const isLiquidity = (code: unknown): code is LiquidityFunction => Object.hasOwn(functions, String(code));

export const codesFor = (functionCode: LiquidityFunction, [subProduct, page] = functions[functionCode]): Codes => ({
  product: 'LQDY',
  name: 'lqdy',
  subProduct,
  function: functionCode,
  page,
});

/** Changes of sweeps that make loans are sent as any other amendment: the bank tells them apart by the structure. */
export const sentAs = (functionCode: LiquidityFunction): Codes => codesFor(functionCode === 'AMLOSR' ? 'CRSTAM' : functionCode);

export const say = (key: string): string => text(key, TRB.LQDY);

/** Whether the user has this right for structures. */
export const mayManage = (action: string): boolean => entitlement.isActionEntitled('LQDY', 'MNG_STR_WIN', action);

/** Whether the user can change a live instruction: they need the right to the structure's kind of amendment, for both accounts. */
export function mayAmend(structure: Row, instruction: Row = {}): boolean {
  const kind = amendmentOf(structure);
  return mayManage(`AMEND_${kind}`) && instruction[`IS_BOTH_ACC_ENTITLED_FOR_${kind}`] === 'Y';
}

/** The choices of a list whose texts have a common prefix in the bundle. */
export const choicesOf = (prefix: string, codes: readonly string[]) =>
  codes.map((rawKey) => ({ rawKey, rawValue: say(`${prefix}${rawKey}`) }));

/** Decides on a transaction, which `about` names where the request also holds a signature or a reason. */
export const settle = (codes: Codes, action: string, more: Row = {}, about?: string): Promise<Row> =>
  save<Row>(codes, action, more, { about });
/**
 * Changes something that isn't in any list of transactions: the bank's working copy, who holds a record, a calendar. Any answer but a refusal
 * says that it is done, also an empty one.
 */
export const changeAtBank = (codes: Codes, action: string, more: Row = {}): Promise<Row> =>
  save<Row>({ ...codes, isUnlisted: true }, action, more, { tells: () => true });
/** Takes a structure's transaction for this user, so that nobody else decides on it. The bank knows this by the codes of an amendment only. */
export const hold = (action: 'PRE_EDIT_TXN' | 'PRE_REJECT_TXN', { INPUT_REFERENCE_NO, INPUT_VER_NO }: Row): Promise<Row> =>
  changeAtBank(codesFor('CRSTAM'), action, { INPUT_REFERENCE_NO, INPUT_VER_NO });
/** The bank holds a record for whoever works on it; this lets go of it. A failure is told to nobody: they have finished, and could do nothing about it. */
export const stopHolding = (functionCode: LiquidityFunction, record: Row): Promise<unknown> =>
  changeAtBank(codesFor(functionCode), 'CANCEL_TXN', record).catch(() => {});

const validation = { __APPLICATION_VALIDATOR_VALIDATION_STYLE: '2', __APPLICATION_VALIDATOR_VALIDATIONS_TO_SKIP: '1' };
export const asJson = (record: Row): Row => ({
  JSON_DATA: JSON.stringify(record),
  JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  ...validation,
});

/** Sends a form's record to be approved ("RA"), or keeps it as a draft ("DR"). A draft may be kept twice after a lost answer: that does no harm. */
export async function submit(fm: FormManager, codes: Codes, action: string, status: string, record: Row, more: Row = {}): Promise<Row> {
  mustBeOpen();
  const { STR_ID, STR_GRPID, INPUT_REFERENCE_NO, INPUT_VER_NO } = record;
  // After a lost answer, the user is asked whether the next request is the same one: only for the same structure in the same version.
  if (STR_ID || INPUT_REFERENCE_NO) fm.target = [STR_ID, STR_GRPID, INPUT_REFERENCE_NO, INPUT_VER_NO].join('_');
  const language = { INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), odTxnType: 'T' };
  const sent = saveFields(status, record, { ...language, ...validation, ...more });
  const reply = await (status === 'DR' ? save<Row>(codes, action, sent) : saveNew<Row>(fm, codes, action, sent));
  // The bank need not repeat the status that it was asked for.
  return { ...reply, INPUT_TXN_STATUS: reply.INPUT_TXN_STATUS || status };
}

/** The name of a kind of transaction. The end of a pause is sent with the code of a pause. */
export const kindOf = (functionCode: string, { PORTAL_SUSPEND_FLG: isPaused }: Row = {}): string =>
  say(`TXN_MSG_${functionCode === 'CRSTSU' && isPaused === 'N' ? 'RESUME' : functionCode}`);

/** Tells the user what became of their request. A corrected transaction has a text of its own. */
export function showSaved({ function: functionCode }: Codes, reply: Row, version = '', structure: Row = {}): void {
  const { INPUT_TXN_STATUS: status, INPUT_REFERENCE_NO: reference, TXN_PROCESS_DATE_TIME: at } = reply;
  const edited = Number(version) > 0 && status === 'RA' ? '_EDIT' : '';
  const message = say(`${isTrial(reply) ? 'SIMULATION_USER_MSG' : 'TXN_CONF'}_${functionCode}${edited}_${status}`);
  activityLists.reload();
  showAccepted({ reference, status, functionCode, message, at, kind: kindOf(functionCode, structure) }, reply);
}

export const tellProblem = (message: string): void => void told({ dialogType: 'ERROR', title: say('ERR_ERROR_CODE'), message });

/** The tools in a window's header, besides closing it. */
export const tools: WindowTools = { print: (fm) => binding().printForm?.(fm) };
export const help = { sweeps: 'SweepStructure_Help.htm', loans: 'AmendLoan_Help.html' };
