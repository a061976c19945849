import type { User } from '../ledger';
import { rights as everyones } from '../registry';
import type { Right } from './companies';

const paymentMenus: Record<Right, string[]> = {
  make: ['CNTX_INIT_TRANSACTIO', 'CNTX_TEMP_EDIT', 'CNTX_TEMP_DELETE', 'CNTX_INIT_CHQPRT_FT'],
  approve: ['AUTHORIZE_PENDAUTH_VIEW', 'REJECT_PENDAUTH_VIEW', 'SEND_REL_READYREL_VIEW'],
};

/** What the app offers to a user, by product and context. The bank checks every request again. */
export const entitledActions = ({ rights }: User): Record<string, Record<string, string[]>> => {
  return {
    ...everyones,
    CUSER: { LV_ACTIVITY_CONTEXT_MENU: ['CNTX_VIEW_HISTORY', 'CNTX_VIEW_WORKFLOW_DETAILS'], ...everyones.CUSER },
    PAYMNT: { LV_ACTIVITY_CONTEXT_MENU: rights.flatMap((right) => paymentMenus[right]), ...everyones.PAYMNT },
  };
};
