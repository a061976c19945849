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
      const STATUS = isOver ? 'TERMINATED' : isPaused(structure, dateOrder(daysFromNow(0))) ? 'SUSPENDED' : 'ACTIVE';
      return {
        ...structure,
        STATUS,
        STATUS_DESC: statuses[STATUS],
        LAST: lastMove(ledger, structure)?.madeOn ?? '',
        NEXT: isOver ? '' : nextDayOf(structure),
      };
    });
