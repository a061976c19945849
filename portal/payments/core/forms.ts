// Opens the payment forms for other products. This loads with the page: it names the forms, and never imports them.
import { tellMetadataFailure } from '../../../framework/forms/dialogs';
import { numbered } from '../../shell/account-row';
import { openForm, type Opening, type Run } from '../../shell/open';
import { findForm, type TransactionForm } from '../../shell/transactions';
import type { Row } from '../../shell/form';

/** Templates that are changed or deleted have other buttons than payments. */
const templateContainers: Record<string, string> = { EDIT_TEMP: 'CONTAINER_TEMPLATE_EDIT', view: 'CONTAINER_TEMPLATE_DEL' };

/** Kinds of an opening from an account's row. */
const isOfAccount = /_PREDATA$|^WIRE|^ACCOUNT_/;

/** Values that a new payment must not take over from the one that it is made from. */
const identity: Row = { INPUT_REFERENCE_NO: '', INPUT_VER_NO: '', INPUT_TXN_STATUS: '', TXN_REF_NUM: '', OD_REF_NO: '', OD_REQUEST_ID: '' };

/**
 * Opens a payment form with values. `kind` says what `data` is: an account's row for kinds that end in "_PREDATA", a beneficiary's record for
 * "BENE_INIT", a template's values for "TEMPLATE". A copied transaction has "CLONE_PAY" among its values. `shownIn` is for a container of the
 * opener's own.
 */
export const ModeBasedPaymentForm = {
  callPaymentForm(data: Row = {}, formId = '', mode = '', kind = 'init', formMode = '', shownIn: Partial<Opening> = {}): void {
    const form = findForm(formId);
    if (!form) return tellMetadataFailure();
    const own = mode === 'view' ? form.deletes : undefined;
    const container = kind.startsWith('TEMPLATE') ? (own ?? templateContainers[mode]) : undefined;
    const isPayment = kind.startsWith('TEMPLATE') || data.CLONE_PAY === 'YES';
    const opening: Opening = {
      ...form,
      container: container ?? form.container,
      exit: formMode === 'view' ? 'CLOSE' : 'CANCEL',
      mode: formMode === 'view' ? 'view' : undefined,
      // Mode_Obj is emptied: a transaction that was changed has one, with which the form would change that again in place of making a new one.
      set: { ...form.set, ...(isPayment && data), ...(mode === 'INIT' && identity), exdata: kind, Mode_Obj: '' },
      extra: { ...(isOfAccount.test(kind) ? numbered(data) : data), MODE: mode },
      ...shownIn,
    };
    void (container ? import('./templates/stored').then(() => openForm(opening)) : openForm(opening));
  },
};

/** For an entry in a menu: opens a new payment of this kind. */
export const openNew =
  ({ form }: TransactionForm): Run =>
  () =>
    ModeBasedPaymentForm.callPaymentForm(undefined, form);
