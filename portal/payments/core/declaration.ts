// Payments abroad of some size need a declaration; the bank says which.
import { ask } from '../../shell/ask';
import { change } from '../../shell/form';
import { codesOf, get } from './fields';
import type { FormManager } from '../../../framework/forms/manager';

const PANEL = 'FORM_PAYMNT_CBFT_LLD';
const RELATIONSHIP = 'FINANCIAL_RELATIONSHIP_ONE';
export const lldFormFields: readonly string[] = [
  RELATIONSHIP,
  'FINANCIAL_RELATIONSHIP_TWO',
  'TRANSACTION_TYPE',
  'PURPOSE_OF_TRANSACTION',
  'DECLARATION_REMARKS',
];

export const lldFormDisplay = (fm: FormManager): void => change(fm, { show: [PANEL, ...lldFormFields], enable: lldFormFields });

/** The relationship stays as it was chosen. */
export function lldFormHidden(fm: FormManager): void {
  // The relationship is left out of what is emptied and unmarked, but is still hidden and disabled
  // with the rest. Its value therefore returns when the panel is shown again.
  const emptied = lldFormFields.filter((field) => field !== RELATIONSHIP);
  change(fm, { empty: emptied, unmark: emptied, set: { LLD_FLAG: 'N' }, hide: [PANEL, ...lldFormFields], disable: lldFormFields });
}

/**
 * CDFLAG says which side was typed: "D" takes the debit amount and currency, while another value,
 * even an empty one, takes the credit amount with the payee's currency.
 */
export async function lldLimitValidation(fm: FormManager): Promise<void> {
  const isDebit = get(fm, 'CDFLAG') === 'D';
  const amount = get(fm, isDebit ? 'INPUT_DEBIT_AMOUNT' : 'INPUT_CREDIT_AMOUNT');
  const currency = get(fm, isDebit ? 'INPUT_DEBIT_CURRENCY' : 'BENE_CURRENCY');
  // Half an amount can't be judged, so the panel stays as it is.
  if (!amount || !currency) return;
  // The typed side goes out under the credit names, even when it is the debit amount.
  const { ptrFlag } = await ask(codesOf(fm, 'PMNT_TRNFR'), 'LLD_LIMIT_VALIDATION', {
    INPUT_CREDIT_AMOUNT_CURR: currency,
    INPUT_CREDIT_AMOUNT: amount,
  });
  if (ptrFlag !== 'Y') return lldFormHidden(fm);
  fm.model.setValue('LLD_AMOUNT', 'Y');
  lldFormDisplay(fm);
}
