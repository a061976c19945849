// The payment forms by their ID, and how others open them. This loads with the page: it names the forms and never imports them.
import { listInActivity, openingSaved } from '../../shell/transactions';
import { openForm, type Opening } from '../../shell/open';
import type { Codes } from '../../shell/ask';
import type { Row } from '../../shell/form';

interface PaymentForm {
  codes: Codes;
  container: string;
  /** The script sets that hold its rules. */
  sets: readonly string[];
}

export const paymentForms = {
  FORM_PAYMNT_CRIFT: {
    codes: { product: 'PAYMNT', subProduct: 'BKSIFT', function: 'CRIFT', page: 'PMNT_TRNFR' },
    container: 'CONTAINER_CRIFT', sets: ['IMPL_PAYMNT_CRIFT'],
  },
} satisfies Record<string, PaymentForm>;

const formOf = (formId: string): PaymentForm | undefined => (paymentForms as Record<string, PaymentForm>)[formId];

const openingOf = (form: string, { container, sets }: PaymentForm): Opening => ({ form, container, sets, set: { DEB_AMT_RADIO: 'DEBAMT' } });

for (const [formId, form] of Object.entries(paymentForms)) listInActivity(form.codes, openingOf(formId, form));

/** Opens the form of a transaction in an activity list. */
export const activitySummaryPaymentForm = {
  callPaymentForm(record: Row, formId: string, modeText: string): void {
    const form = formOf(formId);
    if (form) void openForm(openingSaved(openingOf(formId, form), modeText), record);
  },
};

/** A template that is changed or deleted has other buttons than a payment. */
const templateContainers: Record<string, string> = { EDIT_TEMP: 'CONTAINER_TEMPLATE_EDIT', view: 'CONTAINER_TEMPLATE_DEL' };

/** What a new payment must not take over from the one that it is made from. */
const identity: Row = { INPUT_REFERENCE_NO: '', INPUT_VER_NO: '', INPUT_TXN_STATUS: '' };

/**
 * Opens a payment form with what is known already. `kind` says what `data` is: an account's row for "SELF_PREDATA" and the other
 * kinds that end like it, a template's values for "TEMPLATE". A transaction that is copied has "CLONE_PAY" among its values.
 */
export const ModeBasedPaymentForm = {
  callPaymentForm(data: Row = {}, formId = '', mode = '', kind = 'init', formMode = ''): void {
    const form = formOf(formId);
    if (!form) return;
    const container = kind.startsWith('TEMPLATE') ? templateContainers[mode] : undefined;
    const isPayment = kind.startsWith('TEMPLATE') || data.CLONE_PAY === 'YES';
    void openForm({
      form: formId, container: container ?? form.container, sets: container ? [...form.sets, 'IMPL_PAYMNT_TEMPLATES'] : form.sets,
      exit: formMode === 'view' ? 'CLOSE' : 'CANCEL',
      mode: formMode === 'view' ? 'view' : undefined,
      set: { DEB_AMT_RADIO: 'DEBAMT', ...(isPayment && data), ...(mode === 'INIT' && identity), exdata: kind },
      extra: { ...data, MODE: mode },
    });
  },
};
