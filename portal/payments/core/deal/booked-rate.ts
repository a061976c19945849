// One rate from a deal with the bank's dealers. Only single payments between two currencies can have it: a deal ends.
import { change, decides, join, type Patch, type Rule, type Rules, type Sent } from '../../../shell/form';
import { dealFields, ofDeal, ownRateTexts, validateDealReferenceNoAtHostSystem } from './deal';
import { isOn } from '../../../shell/fields';
import { currenciesOf, needsRate } from '../amounts/conversion';
import { convertTyped } from '../amounts/rate';
import { whileSo, type States } from '../../../shell/shown';
import type { FormManager } from '../../../../framework/forms/manager';

const details = [...dealFields, ...ofDeal];
export const noDeal: Patch = { show: ownRateTexts, empty: ['DEAL_REF_NO', ...ofDeal], set: { DEAL_FLAG: 'N' }, unmark: details };

export const crosses = (fm: FormManager): boolean => needsRate(...currenciesOf(fm));
const mayBook = (fm: FormManager): boolean => crosses(fm) && !isOn(fm, 'SI_OPTION');
export const hasDeal = (fm: FormManager): boolean => mayBook(fm) && isOn(fm, 'DEAL_FLAG');

/** Removes the deal if the payment doesn't need a rate after a change. */
export const dropDeal = (fm: FormManager): void => (mayBook(fm) ? undefined : change(fm, noDeal));
/** A standing instruction can't have a deal, which would end before its last payment. */
export const noDealRepeated: Rule = (fm) => {
  if (!isOn(fm, 'SI_OPTION') || !isOn(fm, 'DEAL_FLAG')) return undefined;
  change(fm, noDeal);
  return convertTyped(fm);
};

export const bookedRate: { shown: States; sent: Sent; on: Rules } = {
  // The bank's form may hold all of this in a section.
  shown: { ...whileSo(mayBook, 'DEAL_INFO', 'DEAL_DETAILS', 'DEAL_FLAG'), ...whileSo(hasDeal, ...details) },
  sent: { DEAL_FLAG: (flag) => (flag === '' ? 'N' : flag) },
  on: join(decides('DEAL_REF_NO', ofDeal), {
    // Some banks store "Yes", for which the form has no box: it would stand there empty, beside a deal that counts.
    vyrpostmodelload: { form: (fm) => (isOn(fm, 'DEAL_FLAG') ? change(fm, { set: { DEAL_FLAG: 'Y' } }) : undefined) },
    vyrchange: {
      DEAL_FLAG: [(fm, flag) => change(fm, flag && flag !== 'N' ? { set: { DEAL_FLAG: 'Y' } } : noDeal), convertTyped],
      DEAL_REF_NO: validateDealReferenceNoAtHostSystem,
    },
  }),
};
