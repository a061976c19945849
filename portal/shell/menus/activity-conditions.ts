// What the rows of the activity lists offer.
import { VMHR } from '../../../framework/core/registries';
import { historyItem, workflowItem } from './entitled';
import type { Row } from '../form';

const conditions: Record<string, (row: Row) => string[]> = {
  // A cancellation that was rejected can't be changed, only given up.
  REJTRAN_VIEW: ({ ACTION }) => [
    ...(ACTION === 'CNTXN' ? [] : ['EDIT_REJTRAN_VIEW']),
    'DELETE_REJTRAN_VIEW',
    'VIEW_HIS_REJTRAN_VIEW',
    'VIEW_WF_REJTRAN_VIEW',
  ],
  SERAUTH_LIST_VIEW: () => [
    'AUTHORIZE_SERAUTH_LIST_VIEW_MENU',
    'REJECT_SERAUTH_LIST_VIEW_MENU',
    'AUTHORIZE_SERAUTH_LIST_VIEW',
    'REJECT_SERAUTH_LIST_VIEW',
    'VIEW_DETAILS_SERAUTH_LIST_VIEW',
  ],
  TXN_SERVICE_VIEW: () => [...historyItem(), ...workflowItem()],
};

for (const [view, offers] of Object.entries(conditions)) VMHR.registerCondition(view, ({ data }) => offers(data));
