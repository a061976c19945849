// What the bank publishes for everyone: its exchange rates, and until when it takes payments.
import { TRB } from '../../framework/core/bundles';
import { VFLR } from '../../framework/core/registries';
import { ask, Refused, text, told, type Codes } from '../shell/ask';
import { openForm, type Run } from '../shell/open';
import type { Row } from '../shell/form';

/** By window: function and action of the request that fills it. */
const requests = { fxRatesWin: ['FXRATE', 'FX_RATES_ACTION'], cutoffStoreId: ['CUTOFF', 'CUTOFF_RATES_ACTION'] } as const;
export type ReferenceWindow = keyof typeof requests;

const windows = () => import('./windows');
VFLR.registerFiles({ fxRatesWin: windows, cutoffStoreId: windows });

export function askReference(window: ReferenceWindow): Promise<Row> {
  const [functionCode, action] = requests[window];
  const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: functionCode, page: 'REFDATA_LIST_VIEW' };
  return ask<Row>(codes, action);
}

/** Opens the window once there is something to show. */
export const showReference = (window: ReferenceWindow): Run => async () => {
  try {
    await openForm({ form: window, container: window, extra: await askReference(window) });
  } catch (error) {
    if (!(error instanceof Refused)) throw error;
    void told({ dialogType: 'MESSAGE', title: text('MESSAGE', TRB.CUSER), message: text('LBL_MSG_REQ_FAIL', TRB.CUSER) });
  }
};
