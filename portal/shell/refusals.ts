// What the rules of a form have refused. A field's own checks know nothing of it, so without this the form would be sent all the same.
import { boundValue, type FieldValue } from '../../framework/forms/model';
import { withoutCommas } from './fields';
import type { FormItem } from '../../framework/binding';
import type { FormManager } from '../../framework/forms/manager';
import type { Ids, Where } from './form';

interface Refusal {
  field: string;
  at: Where;
  message: string;
  /** What was refused: another value may be fine. */
  value: unknown;
}
const refusals = new WeakMap<FormManager, Map<string, Refusal>>();

const keyOf = (field: string, at: Where): string => [field, ...at].join();
export const valueOf = (fm: FormManager, itemId: string, [index, multiFormId]: Where): FieldValue =>
  boundValue(fm.getModelData(), { itemId, multiInd: index !== undefined, index, multiFormId });

/** The bank's conversion writes a typed amount anew: "3,000" becomes "3000.00". That is no other amount. */
export const plain = (value: unknown): unknown =>
  typeof value === 'string' && /^\d[\d,]*(\.\d*)?$/.test(value) ? withoutCommas(value).replace(/\.0*$|(\.\d*[1-9])0+$/, '$1') : value;
/** To find out whether a field still says the same. */
export const meantAt = (fm: FormManager, field: string, at: Where): unknown => plain(valueOf(fm, field, at));

export function refuseValue(fm: FormManager, field: string, message: string, at: Where): void {
  if (!refusals.has(fm)) refusals.set(fm, new Map());
  refusals.get(fm)!.set(keyOf(field, at), { field, at, message, value: meantAt(fm, field, at) });
}

export function acceptValues(fm: FormManager, fields: Ids, at: Where): void {
  for (const field of fields) refusals.get(fm)?.delete(keyOf(field, at));
}

export const isShown = (item?: FormItem): boolean => item !== undefined && !item.hidden && (!item.owner || isShown(item.owner));

/** Those that still hold. Hidden fields don't count, for nobody could correct them; nor do empty ones, which the field's own checks judge. */
export function standingRefusals(fm: FormManager): Refusal[] {
  return [...(refusals.get(fm)?.values() ?? [])].filter(
    ({ field, at, value }) => value && value === meantAt(fm, field, at) && isShown(fm.findField(at[1] ?? field)),
  );
}
