// What the window of a sweep structure works on, and who may do what with it.
import { dayNumber, toUsersDate } from '../../framework/forms/formats';
import { get } from '../shell/fields';
import { change, pick, same, type Row } from '../shell/form';
import { say, type LiquidityFunction } from './codes';
import { datesFit } from './two-accounts';
import type { Structure } from './structure';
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
/** The days of a pause that was taken back don't reach the bank. */
export const take = (fm: FormManager): Structure => {
  const values = fm.getModelData();
  const noPause = values.PORTAL_SUSPEND_FLG !== 'Y' && { STR_SUSP_START_DATE: '', STR_SUSP_END_DATE: '' };
  return Object.assign(managed(fm).structure, pick(values, same(...details)), noPause);
};

const datesOfItsOwn = datesFit([
  ['STR_END_DATE', 'STR_START_DATE', 'follow', 'ERR_STR_DATES_COMP_CHK'],
  ['STR_SUSP_START_DATE', 'STR_START_DATE', 'follow', 'ERR_STRSTART_SUSPSTART_COMP_CHK'],
  ['STR_SUSP_START_DATE', 'STR_END_DATE', 'precede', 'ERR_STREND_SUSPSTART_COMP_CHK'],
  ['STR_SUSP_END_DATE', 'STR_END_DATE', 'precede', 'ERR_STREND_SUSPEND_COMP_CHK'],
  ['STR_SUSP_END_DATE', 'STR_SUSP_START_DATE', 'follow', 'ERR_SUSPSTART_SUSPEND_COMP_CHK'],
]);
/** Nothing is swept before the structure's own first day. What begins after its last would never run. */
export function judgeDates(fm: FormManager): void {
  datesOfItsOwn(fm);
  const [start, end] = ['STR_START_DATE', 'STR_END_DATE'].map((field) => dayNumber(get(fm, field)));
  const problemWith = (message: string, isOutside: (day: number) => boolean): string | undefined => {
    const found = managed(fm).structure.INSTR_LIST.find(
      ({ INSTR_START_DATE, INSTR_TRACKER }) => INSTR_TRACKER !== 'T' && isOutside(dayNumber(INSTR_START_DATE)),
    );
    return found && `${say(message)} ${found.INSTR_SUB_ACC_NAME}, ${toUsersDate(found.INSTR_START_DATE)}`;
  };
  const early = problemWith('ERR_INSTRSTART_STRSTART_CHK', (day) => day < start);
  const late = problemWith('ERR_INSTRSTART_STREND_CHK', (day) => Boolean(end) && day > end);
  change(fm, early ? { mark: { STR_START_DATE: early } } : { unmark: ['STR_START_DATE'] });
  if (late && end >= start) change(fm, { mark: { STR_END_DATE: late } });
}
