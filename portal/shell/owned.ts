// What a choice brings into a form belongs to it, whichever way the choice came: from a list, a row, a draft, a template.
import type { FormManager } from '../../framework/forms/manager';

/** Values of the form, by name or pattern. */
export type Owned = string | RegExp | readonly Owned[];
/**
 * By the field in which something is chosen. `fills`: what the choice itself puts into the form, such as an account's name. `owns`: what else is
 * only true of this choice, such as the answers to questions that came with it.
 */
export type Ownership = Partial<Record<'fills' | 'owns', Record<string, Owned>>>;

const namesIn = (owned: Owned): (string | RegExp)[] =>
  typeof owned === 'string' || owned instanceof RegExp ? [owned] : owned.flatMap(namesIn);

const known = new WeakMap<FormManager, Ownership>();
export const keepOwnership = (fm: FormManager, ownership: Ownership): void => void known.set(fm, ownership);
/** Fields in which a choice fills others. */
export const choicesIn = (fm: FormManager): string[] => Object.keys(known.get(fm)?.fills ?? {});

function heldBy(fm: FormManager, field: string, owned: Owned): string[] {
  const names = namesIn(owned);
  const isOwned = (name: string) => names.some((each) => (each instanceof RegExp ? each.test(name) : each === name));
  return Object.keys(fm.getModelData()).filter((name) => name !== field && isOwned(name));
}
/** The values that the choice in this field has filled. */
export const filledBy = (fm: FormManager, field: string): string[] => heldBy(fm, field, known.get(fm)?.fills?.[field] ?? []);
/** All values that go when another choice is made there. */
export const ownedBy = (fm: FormManager, field: string): string[] => [
  ...filledBy(fm, field),
  ...heldBy(fm, field, known.get(fm)?.owns?.[field] ?? []),
];
