// What the window of a sweep structure works on, and who may do what with it.
import { toUsersDate } from '../../framework/forms/formats';
import { get } from '../shell/fields';
import { change, pick, same, type Row } from '../shell/form';
import { say, type LiquidityFunction } from './codes';
import { dayOf, type Structure } from './structure';
import type { FormManager } from '../../framework/forms/manager';

/** It is made, or mended before its approval; a live one is changed; it is looked at; a transaction waits for a decision. */
type Mode = 'DEFINE' | 'AMEND' | 'VIEW' | 'DECIDE';

export interface Managed {
  structure: Structure;
  init: Row;
  functionCode: LiquidityFunction;
  mode: Mode;
  /** The accounts that take part in it already. */
  participating?: string[];
  /** The transaction in which it travels, and what the user may do about that. */
  transaction?: Row;
  /** The live structure, where a change of it waits. */
  before?: Structure;
}
export const managed = (fm: FormManager): Managed => fm.additionalConfig;
export const isChanging = ({ mode }: Managed): boolean => mode === 'DEFINE' || mode === 'AMEND';
/** What is changed runs already: its instructions are amended or ended, and not taken out. */
export const isLive = ({ functionCode }: Managed): boolean => functionCode !== 'CRSTRC';
/** A pause or an end is about the whole structure. */
export const isWhole = ({ functionCode }: Managed): boolean => ['CRSTSU', 'CRSTCN'].includes(functionCode);

export const details = ['STR_NAME', 'STR_START_DATE', 'STR_END_DATE', 'PORTAL_SUSPEND_FLG', 'STR_SUSP_START_DATE', 'STR_SUSP_END_DATE'];
export const take = (fm: FormManager): Structure => Object.assign(managed(fm).structure, pick(fm.getModelData(), same(...details)));

/** Nothing is swept before the structure's own first day. */
export function judgeStart(fm: FormManager): void {
  const start = get(fm, 'STR_START_DATE');
  const early = managed(fm).structure.INSTR_LIST.find(
    ({ INSTR_START_DATE, INSTR_TRACKER }) => INSTR_TRACKER !== 'T' && dayOf(INSTR_START_DATE) < dayOf(start),
  );
  const problem = early && `${say('ERR_INSTRSTART_STRSTART_CHK')} ${early.INSTR_SUB_ACC_NAME}, ${toUsersDate(early.INSTR_START_DATE)}`;
  change(fm, problem ? { mark: { STR_START_DATE: problem } } : { unmark: ['STR_START_DATE'] });
}
