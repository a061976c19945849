// Who bears what the banks on the way charge.
import { change, type Ids, type Rule, type Rules } from '../../shell/form';
import { get, isViewMode } from '../core/fields';
import type { FormManager } from '../../../framework/forms/manager';

const [PAYS, BEARS] = ['INPUT_DEBIT_ORG_ACC_NO', 'CHARGE_ACC_NUMBER'];

/** Where our side pays them, the account that pays does, unless the user names another: that one stays when another account pays. */
export function chargedAccount(charged: Ids): Rules {
  const paying = new WeakMap<FormManager, string>();
  const note = (fm: FormManager): void => void paying.set(fm, get(fm, PAYS));
  const follow = (fm: FormManager): void =>
    change(fm, { unmark: [BEARS], set: { [BEARS]: charged.includes(get(fm, 'CHARGES_TO')) ? get(fm, PAYS) : '' } });
  const anotherPays = (fm: FormManager): void => {
    if (['', paying.get(fm)].includes(get(fm, BEARS))) follow(fm);
    note(fm);
  };
  /** An account that the form was opened with raises no choice. */
  const begin: Rule = (fm) => (isViewMode(fm) || get(fm, BEARS) ? undefined : follow(fm));
  return {
    vyrpostmodelload: { form: [begin, note] },
    vyrafterinitialized: { form: note },
    vyrchange: { CHARGES_TO: follow },
    vyrafterselect: { [PAYS]: anotherPays },
    vyrclearlookup: { [PAYS]: anotherPays },
  };
}
