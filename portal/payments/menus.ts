// Where payments open from: the menus, and the rows of accounts and templates.
import { rowMenu, workspaceMenu, type Run } from '../shell/open';
import { ModeBasedPaymentForm, openNew } from './core/forms';
import { inBank } from './forms';

/** On a template's row. */
const ofTemplate =
  (item: 'CNTX_INIT_TRANSACTIO' | 'CNTX_TEMP_EDIT' | 'CNTX_TEMP_DELETE'): Run =>
  async ({ record }) =>
    (await import('./from-existing')).onTemplate[item](record.data);

/** On an account's row: this account pays. */
const payFrom =
  (form: string, kind: string): Run =>
  ({ record }) =>
    ModeBasedPaymentForm.callPaymentForm(record?.data, form, 'INIT', kind);

// An item either runs a function, as `openNew` gives, or names a form with its container and the
// values it starts with.
workspaceMenu({
  PAYMNT_BKSIBT: openNew(inBank),
  PAYMNT_CRIBT: { form: 'FORM_PAYMNT_CRIBT', container: 'CONTAINER_PAYMNT_CRIBT', set: { DEB_AMT_RADIO: 'DEBAMT' } },
});

// The payment items hand on the row's data even if there is no record; the template items read it
// directly and need one. Each template item repeats its own key, since that key picks the handler
// in `onTemplate`. The module with those handlers is loaded only when such an item is pressed.
rowMenu({
  CNTX_OWN_TRANSFER: payFrom('FORM_PAYMNT_CRIFT', 'SELF_PREDATA'),
  CNTX_DOMESTIC_TRANSFER: payFrom('FORM_PAYMNT_CRRNTS', 'DOMESTIC_PREDATA'),
  CNTX_INBANK_TRANSFER: payFrom('FORM_PAYMNT_CRIBT_T', 'THIRD_PREDATA'),
  CNTX_SEPA_DEBIT: payFrom('FORM_PAYMNT_CRSEPD', 'DEBIT_PREDATA'),
  CNTX_INDIA_TRANSFER: payFrom('FORM_PAYMNT_NEFTRTGS', 'INDIA_PREDATA'),
  CNTX_WIRE_DOMES: payFrom('FORM_PAYMNT_WIRE_DOMES', 'WIREDOMES'),
  CNTX_WIRE_INTER: payFrom('FORM_PAYMNT_WIRE_INTER', 'WIREINTER'),
  CNTX_INIT_TRANSACTIO: ofTemplate('CNTX_INIT_TRANSACTIO'),
  CNTX_TEMP_EDIT: ofTemplate('CNTX_TEMP_EDIT'),
  CNTX_TEMP_DELETE: ofTemplate('CNTX_TEMP_DELETE'),
});
