// What the rules of a form have refused. A field's own checks know nothing of it, so without this the form would be sent all the same.
import { boundValue, type FieldValue } from '../../framework/forms/model';
import type { FormItem } from '../../framework/binding';
import type { FormManager } from '../../framework/forms/manager';
import type { Ids, Where } from './form';

interface Refusal {
  field: string;
  at: Where;
  message: string;
  /** What was refused: another value may be fine. */
  value: FieldValue;
}
const refusals = new WeakMap<FormManager, Map<string, Refusal>>();

const keyOf = (field: string, at: Where): string => [field, ...at].join();
export const valueOf = (fm: FormManager, itemId: string, [index, multiFormId]: Where): FieldValue =>
  boundValue(fm.getModelData(), { itemId, multiInd: index !== undefined, index, multiFormId });

export function refuseValue(fm: FormManager, field: string, message: string, at: Where): void {
  if (!refusals.has(fm)) refusals.set(fm, new Map());
  refusals.get(fm)!.set(keyOf(field, at), { field, at, message, value: valueOf(fm, field, at) });
}

export function acceptValues(fm: FormManager, fields: Ids, at: Where): void {
  for (const field of fields) refusals.get(fm)?.delete(keyOf(field, at));
}

export const isShown = (item?: FormItem): boolean => item !== undefined && !item.hidden && (!item.owner || isShown(item.owner));

/** Those that still hold. Hidden fields don't count, for nobody could correct them; nor do empty ones, which the field's own checks judge. */
export function standingRefusals(fm: FormManager): Refusal[] {
  return [...(refusals.get(fm)?.values() ?? [])].filter(
    ({ field, at, value }) => value && value === valueOf(fm, field, at) && isShown(fm.findField(at[1] ?? field)),
  );
}
