import { TRB } from '../core/bundles';
import { Observable } from '../core/events';
import { systemPreferences } from '../core/preferences';
import { VFLR } from '../core/registries';
import { clone, own } from '../core/vyr';
import {
  CANCEL_REAUTH_ACTION,
  CONFIRM,
  PRECONFIRM,
  REAUTH_CHALLENGE,
  REAUTH_FORM_CONT,
  REAUTH_PARAM,
  REAUTH_RESPONSE,
  SUBMIT_REAUTH_ACTION,
  TXN_SIGNING_FORM,
  VALIDATE,
} from './container-constants';
import { DIR_BOTTOM, EDIT_MODE } from './constants';
import { VYRFORMCONTAINER } from './containers';
import { tell } from './dialogs';
import { fillPlaceholders } from './fill-placeholders';
import { FormManager } from './manager';
import { productService } from './product-services';
import { signingDetails } from './signing-reply';
import { keepTransactionForm, reopenTransactionForm } from './transaction-form';
import type { ControllerReply } from '../core/request';
import type { ActionButtonConfig, ActionButtonRecord } from './action-button';
import type { FormListener } from './events';
import type { ModelData } from './model';

export { isSignatureRefused } from './signing-reply';

/** What the user has to type, by kind of second factor. With "S" there is nothing to type. */
const responseLabels: Record<string, string> = { O: 'LBL_OTP_PARAM', R: 'LBL_RSA_PARAM', V: 'LBL_VASCO_PARAM', C: 'LBL_INVALID_RESPONSE' };

/** True when the user has answered the second factor; otherwise the field says what is missing. */
export function isResponseGiven(formObj: FormManager): boolean {
  const { AUTH_TYPE = '', [REAUTH_RESPONSE]: response } = formObj.getModelData();
  if (response || AUTH_TYPE === 'S' || !formObj.findField(REAUTH_RESPONSE)) return true;
  const texts = TRB.getBundle(TRB.COMMON);
  const label = own(responseLabels, AUTH_TYPE);
  const message = label ? fillPlaceholders(texts.ERR_MANDATORY, texts[label]) : texts.LBL_MANDATORY_NOTE_SUFFIX;
  formObj.markInvalid(REAUTH_RESPONSE, message);
  return false;
}

/** The kind of second factor, and the challenge that a token has to answer. */
export interface SignatureKind {
  AUTH_TYPE?: string;
  PARAM1?: string;
}

/** The bank may give a transaction back together with the answer that it was signed with before. That isn't one for this signature. */
const toSign = (data: ModelData, { AUTH_TYPE = data.AUTH_TYPE, PARAM1 = data[REAUTH_CHALLENGE] }: SignatureKind): ModelData => ({
  AUTH_TYPE,
  [REAUTH_PARAM]: PARAM1,
  [REAUTH_RESPONSE]: undefined,
});

/** Shows what there is to read and to answer. A field that nobody can fill in would hold the form back. */
const askOnlyWhatIsNeeded = (formObj: FormManager): void =>
  formObj.registerListener('initialized', () => {
    const { AUTH_TYPE, [REAUTH_PARAM]: challenge } = formObj.getModelData();
    if (AUTH_TYPE === 'S') formObj.setVisibleFields([REAUTH_RESPONSE], false);
    if (!challenge) formObj.setVisibleFields([REAUTH_PARAM], false);
  });

/** Lets the user prove with a second factor that they are there. */
export const VYRREAUTHENTICATION = {
  /** Adds the second factor below a form. */
  addReauthForm(formObj: FormManager, { AUTH_TYPE, PARAM1 }: SignatureKind = {}): FormManager {
    Object.assign(formObj.model.md, toSign(formObj.model.md, { AUTH_TYPE, PARAM1 }));
    formObj.addForm({ formId: TXN_SIGNING_FORM, mode: EDIT_MODE, direction: DIR_BOTTOM });
    askOnlyWhatIsNeeded(formObj);
    return formObj;
  },

  /** Asks for the second factor in a container of its own. */
  getReauthForm(signed: ActionButtonConfig, modelData: ModelData): void {
    const data = { ...clone(modelData), ...toSign(modelData, { AUTH_TYPE: signed.authType }) };
    const formObj = new FormManager({ formId: TXN_SIGNING_FORM, mode: { global: EDIT_MODE }, modelData: data });
    askOnlyWhatIsNeeded(formObj);
    keepTransactionForm(formObj, signed);
    const config = { ACTIONS: this.getActionButtons(signed), replaces: signed.formObj };
    VYRFORMCONTAINER.getWindowByFormObj(formObj, REAUTH_FORM_CONT, config);
  },

  getActionButtons(signed: ActionButtonConfig): ActionButtonRecord[] {
    return [this.getSubmitBtn(signed), this.getCancelBtn(signed)];
  },

  getSubmitBtn: (signed: ActionButtonConfig): ActionButtonRecord => ({
    ...codesOf(signed),
    ACTION_ID: SUBMIT_REAUTH_ACTION,
    REQUEST_TYPE: VALIDATE,
    ACTION_CODE: signed.actionCode,
    ACTION_TYPE: 'POSITIVE',
    POSITION: '1',
    EVENT_PREPROCESSORS: { ...signed.eventPreProcessors },
  }),

  /** The bank drops what waits for the signature. */
  getCancelBtn: (signed: ActionButtonConfig): ActionButtonRecord => ({
    ...codesOf(signed),
    ACTION_ID: CANCEL_REAUTH_ACTION,
    REQUEST_TYPE: CONFIRM,
    ACTION_CODE: 'CANCEL_TXN',
    ACTION_TYPE: 'NEGATIVE',
    POSITION: '2',
    EVENT_PREPROCESSORS: { [PRECONFIRM]: 'N' },
  }),

  /** After a refused signature: the user tries again while attempts are left. */
  validateAttempts(reply: ControllerReply): void {
    const attempts = Number(signingDetails(reply)?.SIGN_ATTEMPTS_LEFT ?? 0);
    if (attempts > 0) return showAttemptsLeft(attempts);
    const active = VYRFORMCONTAINER.getActiveFormContainer();
    // Nothing was sent: the user gets back what they typed.
    if (active && !reopenTransactionForm(active.formObj)) active.close();
    productService(systemPreferences.isAtDesk() ? 'getConfirmationWindow' : 'showConfirmationWindow')(reply);
  },
};

const codesOf = (signed: ActionButtonConfig) => ({
  CONTAINER_ID: REAUTH_FORM_CONT,
  EVENT_ID: signed.eventId,
  PRODUCT_CODE: signed.productCode,
  SUBPRODUCT_CODE: signed.subProdCode,
  FUNCTION_CODE: signed.functionCode,
  PAGE_CODE: signed.pageCode,
  HOST_CODE: signed.hostCode,
  EVENT_TYPE: signed.eventType,
});

function showAttemptsLeft(attempts: number): void {
  // The wrong answer is taken out: behind the dots nobody would see that it stands before the next one.
  VYRFORMCONTAINER.getActiveFormContainer()?.formObj.model.setValue(REAUTH_RESPONSE, '');
  const message = fillPlaceholders(TRB.getBundle(TRB.COMMON).SIGN_ATTEMPTS_LEFT_MSG, attempts);
  tell({ dialogType: 'ERROR', title: TRB.getBundle(TRB.CASH).LBL_ERROR_TITLE, message });
}

/** The signing form has no rules of its own: it is only there to be filled. */
class SigningListener extends Observable implements FormListener {
  readonly fm?: FormManager;

  constructor({ fm }: { fm?: FormManager }) {
    super();
    this.fm = fm;
  }

  getFormModes = () => ({ global: EDIT_MODE });
  getFormModelData = (data: ModelData): ModelData => data;
}

VFLR.registerListener(TXN_SIGNING_FORM, SigningListener);
