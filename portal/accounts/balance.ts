// Loads the current balance of one account.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { LOGGER } from '../../framework/core/logger';
import { ask, Refused, text, told, type Codes } from '../shell/ask';
import type { Row } from '../shell/form';
import type { MultiView } from '../../framework/views/multi-view';

const codes: Codes = { product: 'CORESVS', subProduct: 'CASASVS', function: 'VSBLTY', page: 'ACCOUNT_DETAIL_VIEW' };

type Balance = Row & { STATUS?: string; ERR_MESSAGE?: string };
interface BalanceReply {
  BAL_LIST?: Balance | Balance[];
}

/** Writes the current balances into the account's row. Without an answer the row stays as it is. */
export async function refreshBalance(row: Row, view?: MultiView, drillDownKey = ''): Promise<void> {
  // Without a view these three stay undefined, and the request still goes out for the row alone.
  const { WIDGET_ID, VIEW_ID, SYSTEM_VIEW_ID } = view?.vmd?.VIEW_MD ?? {};
  try {
    const { BAL_LIST } = await ask<BalanceReply>(codes, drillDownKey ? 'DRILL_DOWN_DETAILS' : 'GET_DETAILS', {
      WIDGET_ID,
      VIEW_ID,
      SYSTEM_VIEW_ID,
      DRILL_DOWN_KEY: drillDownKey,
      MODE: 'ACCOUNT_REFRESH',
      ACCOUNT_NUMBER: row.UNMASKING_ACC_NO,
      BRANCH_ID: row.BRANCH_ID,
      CURRENCY: row.OD_CCY_CODE,
    });
    // The reply may hold one entry or a list; only the first entry counts, as one account was
    // asked for.
    const [entry] = asList(BAL_LIST);
    if (entry?.STATUS === 'SUCCESS') {
      // Changes the row object itself, so whoever holds it sees the new figures. The redraw comes
      // after, because it shows that object.
      Object.assign(row, entry);
      view?.viewObj?.redrawRow?.(row);
    }
    if (entry?.STATUS === 'FAILURE')
      void told({ dialogType: 'ERROR', title: text('LBL_ERROR', TRB.COMMON), message: entry.ERR_MESSAGE ?? '' });
  } catch (error) {
    // A refusal by the bank is only logged, so callers can't tell it from a success. Other errors
    // go on to the caller.
    if (!(error instanceof Refused)) throw error;
    LOGGER.error('No balance', error);
  }
}
