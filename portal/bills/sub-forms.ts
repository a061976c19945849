// Some bills need fields of their own. Each group of them is a part of the form, of which category, provider and type choose one.
import { preferences } from '../../framework/core/preferences';
import { ask, type Codes } from '../shell/ask';
import { get } from '../shell/fields';
import { change } from '../shell/form';
import type { FormItem } from '../../framework/binding';
import type { FormManager } from '../../framework/forms/manager';

interface SubFormRecord {
  CATEGORY: string;
  SERVICE_PROVIDER: string;
  SERVICE_TYPE: string;
  /** Empty where this kind of bill needs nothing more. */
  SUBFORM_ID: string;
  FIELD_ID: string;
}

/** Loaded once for all forms of the page. */
let subFormMap: readonly SubFormRecord[] = [];

export async function fetchSubFormMap(): Promise<void> {
  const codes: Codes = { product: 'PAYMNT', subProduct: 'BENE', function: 'UPBECR', page: 'BILFRM' };
  const { SUBFORM_MAP = [] } = await ask<{ SUBFORM_MAP?: SubFormRecord[] }>(codes, 'VIEW_INIT_ACTION', {
    INPUT_MODE: 'FETCH_SUBFORM',
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    IGNORE_MASKING: true,
  });
  subFormMap = SUBFORM_MAP;
}

const fieldsIn = (item?: FormItem): string[] =>
  (item?.items ?? []).flatMap((inner) => [...(inner.isFormField ? [inner.itemId] : []), ...fieldsIn(inner)]);

/** Empties the part that shows. Call this before hiding it, which forgets which part it was. */
export function clearSubForms(fm: FormManager): void {
  const part = get(fm, 'SUBFORM_ID');
  const fields = part ? [...fieldsIn(fm.findField(part)), get(fm, 'FIELD_ID')].filter(Boolean) : [];
  change(fm, { empty: fields, unmark: fields });
}

export function hideSubForms(fm: FormManager): void {
  change(fm, { hide: [get(fm, 'SUBFORM_ID'), get(fm, 'FIELD_ID'), 'ADDL_INFO'].filter(Boolean), set: { SUBFORM_ID: '' } });
}

const show = (fm: FormManager): void => change(fm, { show: [get(fm, 'FIELD_ID'), get(fm, 'SUBFORM_ID'), 'ADDL_INFO'].filter(Boolean) });
/** Shows the part that the payment was made with, so that whoever signs, approves or corrects it sees its values. */
export const showSameSubForm = (fm: FormManager): void => (get(fm, 'SUBFORM_ID') ? show(fm) : undefined);

export function showSubForm(fm: FormManager, records: readonly SubFormRecord[] = subFormMap): void {
  const [category, type] = [get(fm, 'UTILITY_CATEGORY'), get(fm, 'UTILITY_TYPE')];
  const [provider] = get(fm, 'UTILITY_PROVIDER_NAME').split('-');
  clearSubForms(fm);
  hideSubForms(fm);
  const fitting = records.filter(
    ({ CATEGORY, SERVICE_PROVIDER, SERVICE_TYPE, SUBFORM_ID }) =>
      SUBFORM_ID && CATEGORY === category && SERVICE_PROVIDER === provider && SERVICE_TYPE === type,
  );
  for (const { SUBFORM_ID, FIELD_ID } of fitting) {
    change(fm, { set: { SUBFORM_ID, FIELD_ID } });
    show(fm);
  }
}
