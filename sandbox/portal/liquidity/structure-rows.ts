/*
 * Builds the rows for the list of a customer's structures, ended ones included, adding to each its
 * status, its last move and its next day. Dates are text, so they are compared only after
 * `dateOrder`.
 */
import { dateOrder, dayInWords, daysFromNow } from '../dates';
import type { Rows } from '../share';
import { words } from '../words';
import type { Ledger } from '../ledger';
import type { Structure } from './records';
import { isPaused, lastMove, nextDayOf, plan } from './sweeps';

const statuses = { ACTIVE: words('Active', 'سارٍ'), SUSPENDED: words('Paused', 'موقوف'), TERMINATED: words('Ended', 'منتهٍ') };

/** The next day on which the structure runs: not before a pause is over. */
function nextOf(ledger: Ledger, structure: Structure): string {
  const next = nextDayOf(structure);
  if (!isPaused(structure, dateOrder(next))) return next;
  const end = String(structure.STR_SUSP_END_DATE ?? '');
  // Planning goes on as if each instruction had last run on the day the pause ends. Without an end
  // day the next day stays empty. The rows are copies, so the ledger keeps its own dates.
  const planned = structure.INSTR_LIST.map((row) => ({
    ...row,
    NEXT_ACTION_DATE: end && plan(ledger, structure, { ...row, LAST_ACTION_DATE: end }, end),
  }));
  return nextDayOf({ ...structure, INSTR_LIST: planned });
}

export const structureRows: Rows = ({ ledger, user }) =>
  ledger.liquidity.structures
    .filter(({ gcif }) => gcif === user.gcif)
    .map((structure) => {
      const today = dateOrder(daysFromNow(0));
      // A structure whose end date has passed counts as ended even if its status was never set to
      // `T`; on the end date itself it still runs.
      const isOver = structure.STR_STATUS === 'T' || dateOrder(String(structure.STR_END_DATE)) < today;
      const STATUS = isOver ? 'TERMINATED' : isPaused(structure, today) ? 'SUSPENDED' : 'ACTIVE';
      const from = String(structure.STR_SUSP_START_DATE ?? '');
      // The pause is already set but begins after today, so the description names its first day.
      const isToPause = !isOver && structure.SUSPEND_FLG === 'Y' && dateOrder(from) > today;
      return {
        ...structure,
        STATUS,
        STATUS_DESC: isToPause ? words(`Paused from ${dayInWords(from).english}`, `موقوف من ${dayInWords(from).arabic}`) : statuses[STATUS],
        LAST: lastMove(ledger, structure)?.madeOn ?? '',
        NEXT: isOver ? '' : nextOf(ledger, structure),
      };
    });
