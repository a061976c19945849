import { refuse } from '../refusals';
import type { Answer, Call } from '../share';
import type { Fields } from '../transactions';

/** The values for forms that show the details of a list's row, by the form's ID. */
export const detailForms = new Map<string, (row: Fields, call: Call) => Fields | undefined>();

export const fillDetailForm: Answer = (call) => {
  const { formId, record } = call.data;
  const filled = detailForms.get(String(formId))?.((record ?? {}) as Fields, call);
  return filled ? { success: 'true', DETAIL_FORM_DETAIL: { DETAIL_FORM_DATA: [filled] } } : refuse('UNKNOWN_TXN');
};
