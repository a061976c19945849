// What the values of an open form say.
import type { Codes } from './ask';
import type { FormManager } from '../../framework/forms/manager';

/** A field's value as text: empty where it has none. */
export const get = (fm: FormManager, id: string): string => {
  const value = fm.model.getValue<unknown>(id);
  return value === undefined || value === null ? '' : String(value);
};

export const valuesOf = (fm: FormManager, ids: readonly string[]): Record<string, string> =>
  Object.fromEntries(ids.map((id) => [id, get(fm, id)]));

/** The first of these fields that has a value. */
export const firstOf = (fm: FormManager, ...ids: string[]): string => ids.map((id) => get(fm, id)).find(Boolean) ?? '';

/** Forms write a chosen option as "Y" or as "Yes". */
export const isOn = (fm: FormManager, id: string): boolean => ['Y', 'Yes'].includes(get(fm, id));
/** Each bank's form has its own value for a box that is ticked. */
export const isTicked = (fm: FormManager, id: string): boolean => !['', 'N'].includes(get(fm, id));

/** States only to be read: for good, or before it is sent. */
export const isViewMode = ({ mode }: FormManager): boolean => (typeof mode === 'object' ? mode.global : mode) === 'view';
/** Somebody still fills it in. */
export const isEntered = (fm: FormManager): boolean => !isViewMode(fm);

/** What leaves an account, and what arrives. */
export const AMOUNTS = ['INPUT_DEBIT_AMOUNT', 'INPUT_CREDIT_AMOUNT'] as const;
/** With these two fields, the user chooses which of them is fixed. */
export const SIDES = ['DEB_AMT_RADIO', 'PYMNT_AMT_RADIO'] as const;
/** Amounts may carry group commas; the bank reads none. */
export const withoutCommas = (amount: string): string => amount.replaceAll(',', '');
export const isZero = (amount: string): boolean => !/[1-9]/.test(amount);

/** What a form's requests are for, as its values say. */
export const codesOf = (fm: FormManager, page = get(fm, 'PAGE_CODE_TYPE')): Codes => ({
  product: get(fm, 'INPUT_PRODUCT'),
  subProduct: get(fm, 'INPUT_SUB_PRODUCT'),
  function: get(fm, 'INPUT_FUNCTION_CODE'),
  page,
});
