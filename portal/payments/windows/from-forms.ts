// What a payment may have from one of the bank's forms, on a phone for instance, and a window doesn't ask for. It shows where there is some: it
// would otherwise be sent, and approved, unseen.
import { get, isOn } from '../../shell/fields';
import { change, type Form, type Rule, type Rules } from '../../shell/form';
import { currenciesOf } from '../core/amounts/conversion';
import { hasDeal, noDeal } from '../core/deal/booked-rate';
import type { FormManager } from '../../../framework/forms/manager';

/** "Every second month", for instance. */
export const skipsPeriods = (fm: FormManager): boolean => isOn(fm, 'SI_OPTION') && Number(get(fm, 'FREQ_UNIT')) > 1;

const detailed = new WeakSet<FormManager>();
/** Once the field is there it stays, also while the user types another text. */
function hasDetails(fm: FormManager): boolean {
  if (get(fm, 'payRef')) detailed.add(fm);
  return detailed.has(fm);
}

const booked = new WeakMap<FormManager, string>();
/** A booked rate is for two currencies, and for a single payment. */
const dealStands: Rule = (fm) =>
  !isOn(fm, 'DEAL_FLAG') || (hasDeal(fm) && booked.get(fm) === String(currenciesOf(fm))) ? undefined : change(fm, noDeal);

/** The rate and the charges as the form has shown them. The bank works them out for what is sent now. */
const workedOut = ['RATE_CONV_11', 'RATE_CONV_12', 'CHARGE1', 'CHARGE2', 'CHARGE3', 'CHARGE4', 'CHARGE5'];

export const fromForms = {
  shown: { FREQ_UNIT: skipsPeriods, DEAL_REF_NO: hasDeal, payRef: hasDetails },
  /** Every instruction has it: mostly it says "every period". */
  carried: ['FREQ_UNIT'],
  sent: { TXN_CHARGES: () => undefined, ...Object.fromEntries(workedOut.map((field) => [field, () => undefined])) },
  on: (account: string, payee: string): Rules => ({
    vyrafterinitialized: { form: (fm) => void booked.set(fm, String(currenciesOf(fm))) },
    vyrafterselect: { [account]: dealStands, [payee]: dealStands },
    vyrchange: { SI_OPTION: dealStands },
  }),
} satisfies Pick<Form, 'shown' | 'carried' | 'sent'> & { on: unknown };
