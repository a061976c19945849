// How others open the payment forms. This loads with the page: it names the forms and never imports them.
import { tellMetadataFailure } from '../../../framework/forms/dialogs';
import { numbered } from '../../shell/account-row';
import { openForm, type Run } from '../../shell/open';
import { findForm, type TransactionForm } from '../../shell/transactions';
import type { Row } from '../../shell/form';

/** A template that is changed or deleted has other buttons than a payment. */
const templateContainers: Record<string, string> = { EDIT_TEMP: 'CONTAINER_TEMPLATE_EDIT', view: 'CONTAINER_TEMPLATE_DEL' };

const isOfAccount = /_PREDATA$|^WIRE|^ACCOUNT_/;

/** What a new payment must not take over from the one that it is made from. */
const identity: Row = { INPUT_REFERENCE_NO: '', INPUT_VER_NO: '', INPUT_TXN_STATUS: '', TXN_REF_NUM: '', OD_REF_NO: '', OD_REQUEST_ID: '' };

/**
 * Opens a payment form with what is known already. `kind` says what `data` is: an account's row for "SELF_PREDATA" and the other
 * kinds that end like it, a beneficiary's record for "BENE_INIT", a template's values for "TEMPLATE". A transaction that is copied has
 * "CLONE_PAY" among its values.
 */
export const ModeBasedPaymentForm = {
  callPaymentForm(data: Row = {}, formId = '', mode = '', kind = 'init', formMode = ''): void {
    const form = findForm(formId);
    if (!form) return tellMetadataFailure();
    const own = mode === 'view' ? form.deletes : undefined;
    const container = kind.startsWith('TEMPLATE') ? (own ?? templateContainers[mode]) : undefined;
    const isPayment = kind.startsWith('TEMPLATE') || data.CLONE_PAY === 'YES';
    void openForm({
      ...form,
      container: container ?? form.container,
      sets: [...(form.sets ?? []), ...(container ? ['IMPL_PAYMNT_TEMPLATES'] : [])],
      exit: formMode === 'view' ? 'CLOSE' : 'CANCEL',
      mode: formMode === 'view' ? 'view' : undefined,
      // One that had been changed says so. The form would load that one anew, and change it instead of making another.
      set: { ...form.set, ...(isPayment && data), ...(mode === 'INIT' && identity), exdata: kind, Mode_Obj: '' },
      extra: { ...(isOfAccount.test(kind) ? numbered(data) : data), MODE: mode },
    });
  },
};

/** For a menu's entry: a new payment of this kind. */
export const openNew =
  ({ form }: TransactionForm): Run =>
  () =>
    ModeBasedPaymentForm.callPaymentForm(undefined, form);
