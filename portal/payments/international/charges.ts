// Who bears the charges of the banks on the way.
import { change, type Ids, type Rule, type Rules } from '../../shell/form';
import { get, isViewMode } from '../../shell/fields';
import type { FormManager } from '../../../framework/forms/manager';

const [PAYS, BEARS] = ['INPUT_DEBIT_ORG_ACC_NO', 'CHARGE_ACC_NUMBER'];

/** If the company bears charges, the paying account pays them, unless the user names another: that one stays when the paying account changes. */
export function chargedAccount(charged: Ids): Rules {
  const paying = new WeakMap<FormManager, string>();
  const note = (fm: FormManager): void => void paying.set(fm, get(fm, PAYS));
  const follow = (fm: FormManager): void =>
    change(fm, { unmark: [BEARS], set: { [BEARS]: charged.includes(get(fm, 'CHARGES_TO')) ? get(fm, PAYS) : '' } });
  const anotherPays = (fm: FormManager): void => {
    if (['', paying.get(fm)].includes(get(fm, BEARS))) follow(fm);
    note(fm);
  };
  /** For a form that opens with an account, which triggers no choice. */
  const begin: Rule = (fm) => (isViewMode(fm) || get(fm, BEARS) ? undefined : follow(fm));
  return {
    vyrpostmodelload: { form: [begin, note] },
    vyrafterinitialized: { form: note },
    vyrchange: { CHARGES_TO: follow },
    vyrafterselect: { [PAYS]: anotherPays },
    vyrclearlookup: { [PAYS]: anotherPays },
  };
}
