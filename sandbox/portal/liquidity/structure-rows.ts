import { dateOrder, daysFromNow } from '../dates';
import type { Rows } from '../share';
import { words } from '../words';
import { isPaused, lastMove, nextDayOf } from './sweeps';

const statuses = { ACTIVE: words('Active', 'سارٍ'), SUSPENDED: words('Paused', 'موقوف'), TERMINATED: words('Ended', 'منتهٍ') };

export const structureRows: Rows = ({ ledger, user }) =>
  ledger.liquidity.structures
    .filter(({ gcif }) => gcif === user.gcif)
    .map((structure) => {
      const isOver = structure.STR_STATUS === 'T';
      const today = dateOrder(daysFromNow(0));
      const STATUS = isOver ? 'TERMINATED' : isPaused(structure, today) ? 'SUSPENDED' : 'ACTIVE';
      const from = String(structure.STR_SUSP_START_DATE ?? '');
      const isToPause = !isOver && structure.SUSPEND_FLG === 'Y' && dateOrder(from) > today;
      return {
        ...structure,
        STATUS,
        STATUS_DESC: isToPause ? words(`Paused from ${from}`, `موقوف من ${from}`) : statuses[STATUS],
        LAST: lastMove(ledger, structure)?.madeOn ?? '',
        NEXT: isOver ? '' : nextDayOf(structure),
      };
    });
