// A rate that the company has booked with the bank's dealers. Only a payment across two currencies has one.
import { change, type Patch, type Rules } from '../../shell/form';
import { ownRateTexts, validateDealReferenceNoAtHostSystem } from './deal';
import { isOn } from './fields';
import { convertTyped, currenciesOf } from './rate';
import type { FormManager } from '../../../framework/forms/manager';
import type { Shown } from '../../shell/shown';

const details = ['DEALER_NAME', 'DEAL_REF_NO', 'DEAL_BOOKED_DATE'];
const noDeal: Patch = { show: ownRateTexts, empty: details, set: { DEAL_FLAG: 'N' }, unmark: details };

export function crosses(fm: FormManager): boolean {
  const [debit, credit] = currenciesOf(fm);
  return debit !== '' && credit !== '' && debit !== credit;
}
const hasDeal = (fm: FormManager): boolean => crosses(fm) && isOn(fm, 'DEAL_FLAG');

/** Within one currency there is no rate to book. */
export const dropDeal = (fm: FormManager): void => (crosses(fm) ? undefined : change(fm, noDeal));

export const bookedRate: { shown: Shown; on: Rules } = {
  shown: { DEAL_FLAG: crosses, ...Object.fromEntries(details.map((field) => [field, hasDeal])) },
  on: {
    vyrchange: {
      DEAL_FLAG: [(fm, flag) => change(fm, flag && flag !== 'N' ? { set: { DEAL_FLAG: 'Y' } } : noDeal), convertTyped],
      DEAL_REF_NO: validateDealReferenceNoAtHostSystem,
    },
  },
};
