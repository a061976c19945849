import { maskCard } from '../../framework/forms/card-numbers';
import { get, isViewMode } from './fields';
import type { FormManager } from '../../framework/forms/manager';

/** Fields that only show while something holds, whatever brought the form's values about. */
export type Shown = Record<string, (fm: FormManager) => unknown>;

export function keepShown(fm: FormManager, shown: Shown): void {
  const known = new Map<string, boolean>();
  const judge = (): void => {
    for (const [field, holds] of Object.entries(shown)) {
      const isShown = Boolean(holds(fm));
      if (known.get(field) === isShown) continue;
      known.set(field, isShown);
      fm.setVisibleFields([field], isShown);
    }
  };
  for (const event of ['vyrappchange', 'vyrmodeldatachange', 'vyrchange']) fm.model.registerListener(event, judge);
  judge();
}

/** Only what shows: the form still sends the whole number. */
export function maskCards(fm: FormManager, fields: readonly string[]): void {
  if (!fields.length) return;
  fm.cardFields = fields;
  const mask = (): void => {
    if (!isViewMode(fm)) return;
    for (const field of fields) if (get(fm, field)) fm.updateField('', field, maskCard(get(fm, field)));
  };
  for (const event of ['vyrappchange', 'vyrmodeldatachange']) fm.model.registerListener(event, mask);
  mask();
}
