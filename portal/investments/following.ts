// Values that an order takes over from the paying account, such as its currency, or where the money goes in the end.
import { get } from '../shell/fields';
import { change, type Rule, type Rules } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

/** These fields follow `source` until the user changes them: also when another account is chosen, and in a rejected order. */
export function following(account: string, source: string, fields: readonly string[]): Rules {
  const before = new WeakMap<FormManager, string>();
  const note: Rule = (fm) => void before.set(fm, get(fm, source));
  const own = (fm: FormManager): string[] => fields.filter((field) => ['', before.get(fm)].includes(get(fm, field)));
  const follow: Rule = (fm) => change(fm, { set: Object.fromEntries(own(fm).map((field) => [field, get(fm, source)])), unmark: own(fm) });
  return {
    vyrafterinitialized: { form: note },
    vyrafterselect: { [account]: [follow, note] },
    vyrclearlookup: { [account]: (fm) => change(fm, { empty: own(fm) }) },
  };
}
