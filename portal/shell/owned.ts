// What a choice brings into a form belongs to it, whichever way the choice came: from a list, a row, a draft, a template.
import type { FormManager } from '../../framework/forms/manager';

/** Names of values, or how they begin. */
export type Owned = string | RegExp | readonly Owned[];
/** By the field in which the choice is made: what the choice says, and what else is only true of it, such as answers that depend on it. */
export type Ownership = Partial<Record<'fills' | 'owns', Record<string, Owned>>>;

const namesIn = (owned: Owned): (string | RegExp)[] =>
  typeof owned === 'string' || owned instanceof RegExp ? [owned] : owned.flatMap(namesIn);

const known = new WeakMap<FormManager, Ownership>();
export const keepOwnership = (fm: FormManager, ownership: Ownership): void => void known.set(fm, ownership);
/** Fields whose choice says more than itself. */
export const choicesIn = (fm: FormManager): string[] => Object.keys(known.get(fm)?.fills ?? {});

function heldBy(fm: FormManager, field: string, owned: Owned): string[] {
  const names = namesIn(owned);
  const isOwned = (name: string) => names.some((each) => (each instanceof RegExp ? each.test(name) : each === name));
  return Object.keys(fm.getModelData()).filter((name) => name !== field && isOwned(name));
}
/** What the form holds of what this field's choice says. */
export const filledBy = (fm: FormManager, field: string): string[] => heldBy(fm, field, known.get(fm)?.fills?.[field] ?? []);
/** The same, with all that depends on it. */
export const ownedBy = (fm: FormManager, field: string): string[] => [
  ...filledBy(fm, field),
  ...heldBy(fm, field, known.get(fm)?.owns?.[field] ?? []),
];
