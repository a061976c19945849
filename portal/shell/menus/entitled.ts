import { entitlement } from '../../../framework/core/client-metadata';

/** Menu items that a user may have, by the product that grants them. What a right is called may differ from the item. */
export const entitled = (product: 'CUSER' | 'PAYMNT', right: string, menuId = right): string[] =>
  entitlement.isActionEntitled(product, 'LV_ACTIVITY_CONTEXT_MENU', right) ? [menuId] : [];

const history = 'CNTX_VIEW_HISTORY';
export const historyItem = (): string[] => entitled('CUSER', history);
/** Whoever may see a transaction's history may see its approvers. */
export const workflowItem = (): string[] => entitled('CUSER', history, 'CNTX_VIEW_WORKFLOW_DETAILS');
