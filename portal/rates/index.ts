// What the bank publishes for all customers: rates, cut-off times for payments, and holidays.
import { TRB } from '../../framework/core/bundles';
import { preferences } from '../../framework/core/preferences';
import { VFLR } from '../../framework/core/registries';
import { ask, Refused, text, told, type Codes } from '../shell/ask';
import { openForm, type Run } from '../shell/open';
import type { Row } from '../shell/form';

const codes = (functionCode: string, page: string): Codes => ({ product: 'CUSER', subProduct: 'CUSER', function: functionCode, page });

/** By window: the codes of its requests, and the action that loads its data. */
export const published = {
  fxRatesWin: [codes('FXRATE', 'REFDATA_LIST_VIEW'), 'FX_RATES_ACTION'],
  cutoffStoreId: [codes('CUTOFF', 'REFDATA_LIST_VIEW'), 'CUTOFF_RATES_ACTION'],
  standardRate: [codes('SDRATE', 'STANDARD_RATE_VIEW'), 'INIT_ACTION'],
  holidaydataWindowId: [codes('HDLIST', 'HOLIDAY_LIST_VIEW'), 'INIT_ACTION'],
} as const;
export type Published = keyof typeof published;

VFLR.registerFiles({
  newbaseCCYId: () => import('./own-cards'),
  fxRatesWin: () => import('./exchange'),
  cutoffStoreId: () => import('./cut-off'),
  standardRate: () => import('./standard'),
  holidaydataWindowId: () => import('./holidays'),
});

export function askFor(window: Published): Promise<Row> {
  const [target, action] = published[window];
  return ask<Row>(target, action, { INPUT_LANGUAGE_ID: preferences.getPrimaryLang() });
}

/** Opens the window once there is something to show. */
export const showPublished =
  (window: Published): Run =>
  async () => {
    try {
      await openForm({ form: window, container: window, extra: await askFor(window) });
    } catch (error) {
      if (!(error instanceof Refused)) throw error;
      void told({ dialogType: 'MESSAGE', title: text('MESSAGE', TRB.CUSER), message: text('LBL_MSG_REQ_FAIL', TRB.CUSER) });
    }
  };
