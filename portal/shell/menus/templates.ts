/*
 * Opens a saved template in a payment form. The row decides the form and the template mode;
 * withPaymentForm then opens it, or tells the failure where findForm doesn't know the form.
 */
import { openTemplateForm } from '../../payments/menus';
import { findForm } from '../transactions';
import { withPaymentForm } from './payment-forms';
import type { Row } from '../form';

/** Function code -> the form that a template was made with. */
const forms = new Map<unknown, string>(
  Object.entries({
    CRTTT: 'FORM_PAYMNT_CRTTT',
    CRRNTS: 'FORM_PAYMNT_CRRNTS',
    CRFCDD: 'FORM_PAYMNT_FCYDD',
    CRMCQ: 'FORM_PAYMNT_CRMCQ',
    CRIBT: 'FORM_PAYMNT_CRIBT_T',
    CRIFT: 'FORM_PAYMNT_CRIFT',
    WRIFT: 'FORM_PAYMNT_WIRE_INTER',
    WRIBT: 'FORM_PAYMNT_WIRE_DOMES',
    INDTXN: 'FORM_PAYMNT_NEFTRTGS',
    UKTTT: 'FORM_CROSS_PAYMENT',
    CUKRNT: 'FORM_PAYMNT_CUKRNT',
    CRSEPT: 'FORM_PAYMNT_CRSEPT',
  }),
);

/** Shows a saved template in its transfer form. */
export const templateWin = (row: Row, formId: string, mode: string, templateMode = 'TEMPLATE'): void =>
  withPaymentForm(formId, () => openTemplateForm(row, formId, mode, templateMode, mode));

export function openTemplate(row: Row): void {
  const code = row.OD_FUNCTION_CODE;
  // A FORM_ID that findForm knows wins over the function code; without one, CRIBT leads to
  // FORM_PAYMNT_CRIBT_T. Passing undefined lets templateWin's default, TEMPLATE, apply.
  templateWin(row, findForm(row.FORM_ID)?.form ?? forms.get(code) ?? '', 'view', code === 'INDTXN' ? 'VIEW_TEMP' : undefined);
}
