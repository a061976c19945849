// Who bears what the banks on the way charge.
import { change, type Ids, type Rule, type Rules } from '../../shell/form';
import { get, isViewMode } from '../core/fields';
import type { FormManager } from '../../../framework/forms/manager';

/** Where our side pays them, the account that pays does, unless the user names another. */
export function chargedAccount(charged: Ids): Rules {
  const follow = (fm: FormManager): void =>
    change(fm, {
      unmark: ['CHARGE_ACC_NUMBER'],
      set: { CHARGE_ACC_NUMBER: charged.includes(get(fm, 'CHARGES_TO')) ? get(fm, 'INPUT_DEBIT_ORG_ACC_NO') : '' },
    });
  /** An account that the form was opened with raises no choice. */
  const begin: Rule = (fm) => (isViewMode(fm) || get(fm, 'CHARGE_ACC_NUMBER') ? undefined : follow(fm));
  return {
    vyrpostmodelload: { form: begin },
    vyrchange: { CHARGES_TO: follow },
    vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: follow },
    vyrclearlookup: { INPUT_DEBIT_ORG_ACC_NO: follow },
  };
}
