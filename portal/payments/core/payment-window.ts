// Payments that are saved first and confirmed after: the bank's own copy is shown, to be confirmed or changed.
import { ConfirmMsgWin } from '../../../framework/forms/confirmation';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { FormManager } from '../../../framework/forms/manager';
import { isSignatureRefused, VYRREAUTHENTICATION } from '../../../framework/forms/signing';
import { saveNew, type Codes } from '../../shell/ask';
import { defineButtons, type Row } from '../../shell/form';
import { saveFields } from '../../shell/window';
import { getFormIdForCrit } from './codes';
import { templateForm } from './template-form';
import type { ActionButtonConfig, ActionButtonRecord } from '../../../framework/forms/action-button';

type Closing = { close(): void } | '' | undefined;
const close = (window: Closing): void => (window ? window.close() : undefined);

/** By window ID: action -> label, from left to right. */
const windows: Record<string, Record<string, string>> = {
  PAYMENT_VIEW: { CONFIRM: 'Confirm', BACK: 'Back', CLOSE_PAYMENT: 'Close' },
  PAYMENT_EDIT: { SUBMIT: 'Submit', READY_BATCH: 'Ready for Batch', SAVE_TEMP: 'Save as Template', SAVE_AS_DRAFT: 'Save as Draft' },
};
const recordsOf = (CONTAINER_ID: string): ActionButtonRecord[] =>
  Object.entries(windows[CONTAINER_ID]).map(([ACTION_ID, LABEL], index) => ({
    ACTION_ID,
    LABEL,
    CONTAINER_ID,
    POSITION: String(index + 1),
    ACTION_TYPE: ['BACK', 'CLOSE_PAYMENT'].includes(ACTION_ID) ? 'NEGATIVE' : 'POSITIVE',
  }));

interface PaymentWindow {
  mode: 'view' | 'edit';
  formId?: string;
  details: Row;
  /** "BATCH": its confirmation puts the payment into a batch. */
  type?: string;
}

export function openPaymentWindow({ mode, formId, details, type = '' }: PaymentWindow): void {
  const id = mode === 'view' ? 'PAYMENT_VIEW' : 'PAYMENT_EDIT';
  const form = formId ?? getFormIdForCrit()[`${details.PAYMENT_MODE || details.INPUT_SUB_PRODUCT}_FORM`];
  if (!form) return;
  VYRFORMCONTAINER.addContainer({
    CONTAINER_ID: id,
    FORM_ID: form,
    CONTEXT_FORM_RENDER: 'WINDOW',
    EXIT_ACTION: 'CUSTOM',
    ACTIONS: recordsOf(id),
  });
  // Its values are the bank's own and stay as they are.
  const additionalConfig = { BACK_CONFIRM: 'Y', windowType: type };
  VYRFORMCONTAINER.getWindowByFormObj(new FormManager({ formId: form, mode, modelData: details, additionalConfig }), id);
}

/** The window in front is the one whose button was pressed. */
const save = (codes: Codes, status: string, data: Row, more: Row): Promise<{ DETAIL?: Row }> =>
  saveNew(
    VYRFORMCONTAINER.getActiveFormContainer()?.formObj ?? { getModelData: () => data },
    codes,
    'SAVE_TXN',
    saveFields(status, data, { INPUT_LANGUAGE_ID: 'en_US', ...more }),
  );
const codesIn = (data: Row): Codes => ({
  product: data.INPUT_PRODUCT,
  subProduct: data.INPUT_SUB_PRODUCT,
  function: data.INPUT_FUNCTION_CODE,
  page: data.PAGE_CODE_TYPE,
});

/** Saves a domestic payment and shows it to be confirmed. A template ("TMP") needs no confirmation. */
export async function domesticSubmitAction(data: Row, window: Closing, status: string): Promise<void> {
  const codes: Codes = { product: 'PAYMNT', subProduct: 'BKSRNT', function: 'CRRNTS', page: 'PMNT_TRNFR' };
  const { DETAIL } = await save(codes, status, data, { INPUT_MODE: 'CONFORM_SUBMIT' });
  close(window);
  if (status !== 'TMP') openPaymentWindow({ mode: 'view', details: DETAIL ?? data });
}

/** Saves a payment that waits in a batch, and shows it to be confirmed. */
export async function BatchAction({ formObj, formId }: ActionButtonConfig): Promise<void> {
  const data = formObj.getModelData();
  const { DETAIL } = await save(codesIn(data), 'DR', data, { INPUT_MODE: 'CONFORM_SUBMIT' });
  // The bank's copy doesn't say which page its confirmation is for.
  const details = { ...(DETAIL ?? data), PAGE_CODE_TYPE: data.PAGE_CODE_TYPE };
  VYRFORMCONTAINER.closeForm(formObj);
  openPaymentWindow({ mode: 'view', formId: String(formId ?? formObj.formId), details, type: 'BATCH' });
}

export async function domesticConfirmAction(data: Row, window: Closing, reference: string, status: string): Promise<void> {
  const reply = await save(codesIn(data), status, data, { INPUT_REFERENCE_NO: reference });
  // Nothing was sent: the window stays, with all that it holds.
  if (isSignatureRefused(reply)) return VYRREAUTHENTICATION.validateAttempts(reply);
  close(window);
  ConfirmMsgWin(reply);
}

/** The window around a form, for what closes it once the bank has answered. */
const windowOf = (formObj: FormManager) => ({ close: () => VYRFORMCONTAINER.closeForm(formObj) });
const ifValid = (fm: FormManager): false | undefined => (fm.isFormValid() ? undefined : false);

defineButtons({
  PAYMENT_VIEW: {
    CONFIRM: [
      (fm) => {
        const status = fm.additionalConfig.windowType === 'BATCH' ? 'RB' : 'RA';
        return domesticConfirmAction(fm.getModelData(), windowOf(fm), fm.model.getValue('INPUT_REFERENCE_NO') ?? '', status);
      },
    ],
    BACK: [
      (fm) => {
        const details = { ...fm.getModelData() };
        windowOf(fm).close();
        openPaymentWindow({ mode: 'edit', formId: fm.formId, details });
      },
    ],
    CLOSE_PAYMENT: [(fm) => windowOf(fm).close()],
  },
  PAYMENT_EDIT: {
    SUBMIT: [ifValid, (fm) => domesticSubmitAction(fm.getModelData(), windowOf(fm), 'DR')],
    READY_BATCH: [ifValid, (_fm, button) => BatchAction(button)],
    SAVE_TEMP: [templateForm],
    SAVE_AS_DRAFT: [(fm) => windowOf(fm).close()],
  },
});
