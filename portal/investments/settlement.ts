// Where money and interest go at the end of a deposit: back to the paying account, or each to an account of its own.
import { text, told } from '../shell/ask';
import { get } from '../shell/fields';
import { change, join, lookup, type Row, type Rules } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

const creditFields = (kind: 'PPL' | 'INT') => [`${kind}_ACC_NUM`, `${kind}_ACC_NAME`, `${kind}_ALIAS_NAME`];
export const CREDITED = [...creditFields('PPL'), ...creditFields('INT')];

/** The currency in which money out of a deposit arrives: that of its account. */
export const SETTLED_IN = 'SETTLEMENT_CURRENCY';
export const settledIn: Rules = {
  vyrafterselect: { PPL_ACC_NUM: (fm, row: Row) => change(fm, { set: { [SETTLED_IN]: row.INPUT_DEBIT_CURRENCY } }) },
  vyrclearlookup: { PPL_ACC_NUM: { empty: [SETTLED_IN] } },
};
/**
 * Whether the money will be converted at the end. The rate of that day isn't
 * known, but the maker and the approver should know that there will be one.
 */
export const willBeConverted = (fm: FormManager): unknown => get(fm, SETTLED_IN) && get(fm, SETTLED_IN) !== get(fm, 'CCY_CODE');

/** Whether the accounts can be chosen: not while the box `same` is ticked. */
export const isApart =
  (same: string) =>
  (fm: FormManager): boolean =>
    get(fm, same) !== 'CHECK_SFA';

export function settlementAccounts(params: (fm: FormManager) => Row, payer?: string): Rules {
  const account = (kind: 'PPL' | 'INT'): Rules => {
    const [number, name, alias] = creditFields(kind);
    return join(
      lookup(number, {
        params,
        fill: { [number]: 'INPUT_ORG_ACC_NO', [name]: 'ACCO_NAME', [alias]: ({ ALIAS_NAME }) => ALIAS_NAME || '--' },
      }),
      {
        vyrafterselect: {
          [number]: async (fm) => {
            if (!payer || get(fm, payer)) return;
            await told({ dialogType: 'ERROR', title: text('Message'), message: text('LBL_DEBIT_MSG', 'INVST') });
            change(fm, { empty: [number, name, alias], unmark: [number] });
          },
        },
      },
    );
  };
  return join(account('PPL'), account('INT'));
}
