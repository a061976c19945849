import { maskCard } from '../../framework/forms/card-numbers';
import { allItems } from '../../framework/forms/item-tree';
import { AMOUNTS, get, SIDES, isViewMode } from './fields';
import { choicesIn, filledBy } from './owned';
import type { FormItem } from '../../framework/binding';
import type { FormManager } from '../../framework/forms/manager';

/** What is so while something holds, by field, whatever brought the form's values about. */
export type States = Record<string, (fm: FormManager) => unknown>;

/** The same for several fields. */
export const whileSo = (holds: States[string], ...fields: readonly string[]): States =>
  Object.fromEntries(fields.map((field) => [field, holds]));
/** For fields that have no place while they hold nothing. */
export const ifGiven = (...fields: readonly string[]): States => Object.fromEntries(fields.map((field) => [field, (fm) => get(fm, field)]));

export function keepStates(fm: FormManager, states: States, apply: (field: string, holds: boolean) => void): void {
  const known = new Map<string, boolean>();
  const judge = (): void => {
    for (const [field, condition] of Object.entries(states)) {
      const holds = Boolean(condition(fm));
      if (known.get(field) === holds) continue;
      known.set(field, holds);
      apply(field, holds);
    }
  };
  for (const event of ['vyrappchange', 'vyrmodeldatachange', 'vyrchange']) fm.model.registerListener(event, judge);
  // What a form begins with may have come without an event.
  fm.registerListener('initialized', judge);
  judge();
}

/** The kind of field that the bank hides for good: it only carries a value along. */
const TRAVELS = 'vyr-hidden';

/**
 * The fields that aren't sent, since the form doesn't ask for them now: those that don't show, and those that a choice which doesn't show has
 * filled. What a choice that shows has filled is sent, even where it doesn't show itself.
 */
export function unasked(fm: FormManager, shown: States): string[] {
  const items = allItems(fm.wrapperPanel?.items);
  const closed = new Set(Object.keys(shown).filter((field) => !shown[field](fm)));
  const isClosed = (item?: FormItem): boolean => item !== undefined && (closed.has(item.itemId) || isClosed(item.owner));
  const asked = new Set(items.filter((item) => item.xtype === TRAVELS || !isClosed(item)).map(({ itemId }) => itemId));
  const gone = [...closed, ...items.filter(isClosed).map(({ itemId }) => itemId)].filter((name) => !asked.has(name));
  const chosen = choicesIn(fm).filter((field) => get(fm, field));
  const broughtBy = (fields: string[]): string[] => fields.flatMap((field) => filledBy(fm, field));
  // Both amounts count, and which of them is fixed, also where one is enough to see.
  const counts = new Set<string>([...AMOUNTS, ...SIDES, ...asked, ...broughtBy(chosen.filter((field) => !gone.includes(field)))]);
  return [...new Set([...gone, ...broughtBy(chosen.filter((field) => gone.includes(field)))])].filter((name) => !counts.has(name));
}

/** Shows only a card's last digits. The form still sends the whole number. */
export function maskCards(fm: FormManager, fields: readonly string[]): void {
  if (!fields.length) return;
  fm.cardFields = fields;
  const mask = (): void => {
    if (!isViewMode(fm)) return;
    for (const field of fields) {
      const card = get(fm, field);
      // A list knows its choice by name. The key may hold more than a number.
      if (card && !fm.findField(field)?.getDisplayValue?.(card)) fm.updateField('', field, maskCard(card));
    }
  };
  for (const event of ['vyrappchange', 'vyrmodeldatachange']) fm.model.registerListener(event, mask);
  mask();
}
