// The lists of the approval workflow, as its windows refer to them.
import { own } from '../../framework/core/vyr';
import type { Params } from '../../framework/binding';

/** The list to which the user returns, by the product of the transactions. */
export function activityWidgetOf(product: string, isPending = true): string | undefined {
  if (product === 'PAYMNT' && !isPending) return 'WGT_ACTSUM_READYREL';
  return own(
    {
      PAYMNT: 'WGT_ACTSUM_PENDAUTH',
      LOANS: 'WGT_ACTSUM_PENDAUTH',
      LQDY: 'WGT_ACT_AUTH_LQDY',
      INVST: 'WGT_ACTSUM_PENDAUTH',
      'Account Services': 'WGT_ACTSUM_PENDAUTH',
    },
    product,
  );
}

/** The parameters with which a list loads only the chosen transactions. */
export const chosenTransactions = (references: unknown[]): Params => ({
  SELECTED_TRANSACTIONS: JSON.stringify({ REFNOS: references }),
  JSON_TO_HASH_MAP_SUPPORT_FLAG: 'SELECTED_TRANSACTIONS',
});
