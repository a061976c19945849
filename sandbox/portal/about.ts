import { rows } from './registry';
import type { Call, FormDefinition, FormItem } from './share';
import type { Fields } from './transactions';
import { localised } from './words';

const itemsOf = (children: FormItem[]): FormItem[] => children.flatMap((item) => [item, ...itemsOf(item.children ?? [])]);

/**
 * What lists say of a transaction, under the same names for every form: whom it is for, and how much it is. Where a form has no
 * beneficiary, it is about what was looked up last (the card after the account that pays it), or about the first thing that it asks for.
 */
export function aboutOf({ children }: FormDefinition, data: Fields): Fields {
  const filled = itemsOf(children).filter(({ itemId }) => data[itemId]);
  const subject = filled.findLast(({ itemType }) => itemType === 'EDITABLE_LOOKUP') ?? filled.find(({ requiredInd }) => requiredInd === 'Y');
  const amount = filled.find(({ itemType }) => itemType === 'AMOUNT');
  return {
    BENE_ACC_NAME: data.BENE_AC_NAME ?? (subject && data[subject.itemId]),
    ...(amount && { INPUT_DEBIT_AMOUNT: data[amount.itemId], INPUT_DEBIT_CURRENCY: data[String(amount.linkedCurrComp)] }),
  };
}

/** A form may send the bare number of what was looked up. The bank knows it by the text that the list showed, and so will the user. */
export function asListed({ children }: FormDefinition, data: Fields, call: Call): Fields {
  const named = itemsOf(children).flatMap(({ itemId, itemType, widgetId }) => {
    if (itemType !== 'EDITABLE_LOOKUP' || !data[itemId]) return [];
    const listed = localised(rows.get(String(widgetId))?.(call) ?? [], call.user.language) as Fields[];
    const found = listed.find((row) => String(row[itemId]).startsWith(`${data[itemId]}-`));
    return found ? [[itemId, found[itemId]]] : [];
  });
  return { ...data, ...Object.fromEntries(named) };
}
