// What an order takes over from the account that pays, such as its currency or where the money goes afterwards.
import { get } from '../shell/fields';
import { change, type Rule, type Rules } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

/** These fields hold what `source` does until the user says otherwise in them: also with the next account, and in an order that was sent back. */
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
