import type { User } from '../ledger';
import { makersRights, rights as everyones } from '../registry';
import type { Right } from './companies';

/** What a user may do with transactions in lists. */
const decisions: Record<Right, string[]> = { make: ['CNTX_DELETE'], approve: ['CNTX_APPROVE', 'CNTX_REJECT'] };
const paymentMenus: Record<Right, string[]> = {
  make: [
    'CNTX_INIT_TRANSACTIO',
    'CNTX_TEMP_EDIT',
    'CNTX_TEMP_DELETE',
    'CNTX_INIT_CHQPRT_FT',
    'CNTX_INIT_UTIL_PAY',
    'CNTX_INIT_PAYEE_DEL',
    'CNTX_INIT_PAYEE_EDIT',
    'CNTX_INIT_BENEFI_DEL',
    'CNTX_INIT_BENEFI_EDIT',
    'CNTX_INIT_STAND_AMEND',
    'CNTX_INIT_STAND_CAN',
    'CNTX_INIT_SKIP_PAYMENT',
  ],
  approve: ['AUTHORIZE_PENDAUTH_VIEW', 'REJECT_PENDAUTH_VIEW', 'SEND_REL_READYREL_VIEW'],
};

/** Beside what everyone may do. */
const withMenus = (product: string, menus: string[]): Record<string, string[]> => {
  const known = everyones[product] ?? {};
  return { ...known, LV_ACTIVITY_CONTEXT_MENU: [...menus, ...(known.LV_ACTIVITY_CONTEXT_MENU ?? [])] };
};

/** What the app offers to a user, by product and context. The bank checks every request again. */
export const entitledActions = ({ rights }: User): Record<string, Record<string, string[]>> => ({
  ...everyones,
  ...(rights.includes('make') && makersRights),
  CUSER: withMenus('CUSER', ['CNTX_VIEW_HISTORY', 'CNTX_VIEW_WORKFLOW_DETAILS', ...rights.flatMap((right) => decisions[right])]),
  PAYMNT: withMenus(
    'PAYMNT',
    rights.flatMap((right) => paymentMenus[right]),
  ),
});
