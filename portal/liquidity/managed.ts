// What the window of a sweep structure is opened with, and what follows from that.
import { dayNumber, toUsersDate } from '../../framework/forms/formats';
import { get } from '../shell/fields';
import { change, pick, same, type Row } from '../shell/form';
import { say, type LiquidityFunction } from './codes';
import { datesFit } from './two-accounts';
import type { Structure } from './structure';
import type { FormManager } from '../../framework/forms/manager';

/**
 * DEFINE: a new structure, or one that is corrected before its approval. AMEND:
 * a live one is changed. DECIDE: a transaction waits for the user's decision.
 */
type Mode = 'DEFINE' | 'AMEND' | 'VIEW' | 'DECIDE';

export interface Managed {
  structure: Structure;
  init: Row;
  functionCode: LiquidityFunction;
  mode: Mode;
  /** The accounts that already belong to the structure. */
  participating?: string[];
  /** The transaction that has the structure, with the user's rights to it. */
  transaction?: Row;
  /** The live structure, if a change to it waits for approval. */
  before?: Structure;
}
export const managed = (fm: FormManager): Managed => fm.additionalConfig;
export const isChanging = ({ mode }: Managed): boolean => mode === 'DEFINE' || mode === 'AMEND';
/** Whether the structure already runs: then its instructions are amended or ended, not removed. */
export const isLive = ({ functionCode }: Managed): boolean => functionCode !== 'CRSTRC';
/** Whether the request is to pause or end the whole structure. */
export const isWhole = ({ functionCode }: Managed): boolean => ['CRSTSU', 'CRSTCN'].includes(functionCode);

export const details = ['STR_NAME', 'STR_START_DATE', 'STR_END_DATE', 'PORTAL_SUSPEND_FLG', 'STR_SUSP_START_DATE', 'STR_SUSP_END_DATE'];
/** Takes the window's values into the structure. Without a pause, its days aren't sent. */
export const take = (fm: FormManager): Structure => {
  const { structure } = managed(fm);
  const values = fm.getModelData();
  const isPaused = values.PORTAL_SUSPEND_FLG === 'Y';
  return Object.assign(structure, pick(values, same(...details)), !isPaused && { STR_SUSP_START_DATE: '', STR_SUSP_END_DATE: '' }, {
    // A structure may still have this from an earlier pause.
    SUSPEND_ACTION: isPaused && structure.SUSPEND_FLG !== 'Y' ? 'Y' : 'N',
  });
};

const datesOfItsOwn = datesFit([
  ['STR_END_DATE', 'STR_START_DATE', 'follow', 'ERR_STR_DATES_COMP_CHK'],
  ['STR_SUSP_START_DATE', 'STR_START_DATE', 'follow', 'ERR_STRSTART_SUSPSTART_COMP_CHK'],
  ['STR_SUSP_START_DATE', 'STR_END_DATE', 'precede', 'ERR_STREND_SUSPSTART_COMP_CHK'],
  ['STR_SUSP_END_DATE', 'STR_END_DATE', 'precede', 'ERR_STREND_SUSPEND_COMP_CHK'],
  ['STR_SUSP_END_DATE', 'STR_SUSP_START_DATE', 'follow', 'ERR_SUSPSTART_SUSPEND_COMP_CHK'],
]);
/** Checks the structure's days, and whether an instruction begins outside of them, where it would never run. */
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
