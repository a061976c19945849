// Who bears what the banks on the way charge.
import { change, type Ids, type Rule, type Rules } from '../../shell/form';
import { get } from '../core/fields';

/** Where our side pays them, the account that pays does, unless the user names another. */
export function chargedAccount(charged: Ids): Rules {
  const follow: Rule = (fm) => change(fm, {
    unmark: ['CHARGE_ACC_NUMBER'],
    set: { CHARGE_ACC_NUMBER: charged.includes(get(fm, 'CHARGES_TO')) ? get(fm, 'INPUT_DEBIT_ORG_ACC_NO') : '' },
  });
  return {
    vyrchange: { CHARGES_TO: follow }, vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: follow }, vyrclearlookup: { INPUT_DEBIT_ORG_ACC_NO: follow },
  };
}
