import type { Params } from '../binding';
import { TRB } from '../core/bundles';
import { populateErrMsgWin } from '../core/dialog';
import { isTrial, type ControllerReply } from '../core/request';
import { isArray, isEmpty, own } from '../core/vyr';
import { addedParams, type ActionButtonConfig } from './action-button';
import { buttonBars } from './buttons';
import { ConfirmMsgWin, refusalOfAll, TFDCustomConfirm, tellsOutcome } from './confirmation';
import { CONFIRM_FORM_ID, REAUTH_FORM_CONT, REAUTH_RESPONSE, YES_FLAG } from './container-constants';
import { VYRFORMCONTAINER } from './containers';
import { intentionOf } from './intention';
import type { FormManager } from './manager';
import type { ModelData } from './model';
import { preConfirmProcessor } from './pre-confirm';
import { productService } from './product-services';
import { isSignatureRefused, VYRREAUTHENTICATION } from './signing';
import { jsonData, saysMore, submitOnce } from './submission';
import { paramsBehind, reopenTransactionForm } from './transaction-form';
import type { UploadedFileState } from './upload';

/** The status that an action gives a transaction. */
export const ACTION_STATUS_MAP: Readonly<Record<string, string>> = {
  /** Submitted, awaiting authorisation. */
  SAVE_TXN: 'RA',
  DRAFT_TXN: 'DR',
};

const DRAFT = 'DR';
/** Forms that wait for the bank's answer: a further press must not send them twice. */
const sending = new WeakSet<FormManager>();

/** Sends the files, checks the form, lets the user confirm and sign where the button asks for it, sends it, shows the outcome. */
export function defaultActionBtnHandler(config: ActionButtonConfig): void {
  const { formObj } = config;
  if (sending.has(formObj)) return;
  // Giving up needs neither files nor a valid form.
  if (isCancel(config)) return void send(config);
  // Said before the files leave: sending them takes time.
  if (lacksDescription(formObj)) return buttonBars.endPause();
  formObj.uploadFile('state', async () => {
    if (statusOf(config) !== DRAFT && !(await settle(formObj))) return buttonBars.endPause();
    if (sending.has(formObj)) return;
    if (mayBeSent(config)) proceed(config);
    else buttonBars.endPause();
  });
}

/**
 * Before a form is checked: waits for all that its rules have asked for, and drops choices that its lists lack. False when an answer is
 * missing.
 */
export async function settle(formObj: FormManager): Promise<boolean> {
  const isAnswered = async () => (await formObj.listenerScope?.isAnswered?.()) ?? true;
  return (await isAnswered()) && (!formObj.dropOutdated() || isAnswered());
}

const isCancel = ({ actionCode = '' }: ActionButtonConfig): boolean => actionCode.startsWith('CANCEL');

const statusOf = ({ txnStatus, actionCode = '' }: ActionButtonConfig): string | undefined =>
  txnStatus ?? own(ACTION_STATUS_MAP, actionCode);

/** A draft or a template: people go on with it later, so it may still lack much. */
const isForLater = (config: ActionButtonConfig): boolean => statusOf(config) === DRAFT || config.actionCode === 'SAVE_TEMP';

/** Files need a word on what they show. */
function lacksDescription(formObj: FormManager): boolean {
  const field = formObj.findField('FILE_ATTACHMENTS_DETAILS');
  const { FILE_ATTACHMENTS: files, FILE_ATTACHMENTS_DETAILS: details } = formObj.getModelData();
  if (!field || !isEmpty(details) || isEmpty(files)) return false;
  formObj.markInvalid('FILE_ATTACHMENTS_DETAILS', TRB.getBundle(TRB.CASH).ERR_NO_FILE_DETAIL);
  field.focus?.();
  return true;
}

function mayBeSent(config: ActionButtonConfig): boolean {
  const { formObj } = config;
  const { FILE_ATTACHMENTS: files } = formObj.getModelData();
  const states = [...(isArray(files) ? (files as UploadedFileState[]) : []), ...Object.values(formObj.updateFileStatus()).flat()];
  // The upload panel says what is wrong with them.
  if (states.some(({ state }) => state === 'failed' || state === 'stopped')) return false;
  return isForLater(config) ? formObj.isDraftValid() : passesOwnCheck(formObj) && formObj.isFormValid();
}

/** A form's rules may know more than its fields. */
const passesOwnCheck = (formObj: FormManager): boolean =>
  [formObj.callHandler('vyrprevalidate', formObj.formId, formObj, formObj.getModelData()) ?? true].flat().every(Boolean);

/** What goes on from a form, to be read or sent. */
export const answersIn = ({ listenerScope, model }: FormManager): ModelData =>
  listenerScope?.getAnswers?.(model.getModelData()) ?? model.getModelData();

/** What goes to the bank of that: the form's rules may send some of it otherwise than they show it. */
export function sentData(formObj: FormManager): ModelData {
  const answers = answersIn(formObj);
  return formObj.sentBy?.getSentData?.(answers) ?? answers;
}

function proceed(config: ActionButtonConfig): void {
  const { formObj, containerId, eventPreProcessors: steps = {} } = config;
  const isSigned = containerId === REAUTH_FORM_CONT || formObj.findField(REAUTH_RESPONSE);
  if (steps.PRECONFIRM === YES_FLAG && containerId !== REAUTH_FORM_CONT) {
    preConfirmProcessor.getPreConfirmWindow(formObj, config, { ...answersIn(formObj), ...config.values });
  } else if (steps.REAUTH === YES_FLAG && !isSigned) {
    VYRREAUTHENTICATION.getReauthForm(config, { ...sentData(formObj), ...config.values });
  } else void send(config);
}

/** Some products name the transaction and its status in the reply itself, with no header around them. */
function inHeader(reply: ControllerReply, OD_FUNCTION_ID?: string): ControllerReply {
  const { TXN_HEADER_DATA, INPUT_REFERENCE_NO: OD_REF_NO, PRINT_STATUS, INPUT_TXN_STATUS: OD_STATUS = PRINT_STATUS } = reply;
  if (TXN_HEADER_DATA || !OD_REF_NO || !OD_STATUS || isTrial(reply)) return reply;
  return { ...reply, TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_REF_NO, OD_STATUS, OD_FUNCTION_ID } } };
}

/**
 * How to know whether a reply tells the outcome. The button's own form may show a reply without a header. Giving up needs no more than a
 * yes.
 */
const tellsOf = (config: ActionButtonConfig) =>
  isCancel(config)
    ? undefined
    : config.eventPreProcessors?.[CONFIRM_FORM_ID]
      ? saysMore
      : (reply: ControllerReply) => tellsOutcome(inHeader(reply));

async function send(config: ActionButtonConfig): Promise<void> {
  const { formObj } = config;
  const data = { ...sentData(formObj), ...config.values };
  const params: Params = {
    PAGE_CODE_TYPE: config.pageCode,
    INPUT_ACTION: config.actionCode,
    PRODUCT_NAME: config.productCode,
    INPUT_PRODUCT: config.productCode,
    INPUT_SUB_PRODUCT: config.subProdCode,
    INPUT_FUNCTION_CODE: config.functionCode,
    INPUT_HOST_CODE: config.hostCode,
    EVENT_ID: config.eventId,
    EVENT_TYPE: config.eventType,
    REQUEST_TYPE: config.requestType,
    TXN_STATUS: statusOf(config),
    ...paramsBehind(formObj),
    ...addedParams(config),
    ...jsonData(data),
  };
  sending.add(formObj);
  // Two drafts do no harm, and the later one holds all that was typed.
  const isHarmless = isCancel(config) || isForLater(config);
  const intention = isHarmless ? undefined : await intentionOf(formObj, params);
  if (!isHarmless && !intention) return void sending.delete(formObj);
  submitOnce({
    params,
    intention,
    tells: tellsOf(config),
    answered(reply) {
      sending.delete(formObj);
      showOutcome(config, reply);
    },
    lost() {
      sending.delete(formObj);
      // The bank carries out nothing that isn't signed: the way out needs no answer.
      if (isCancel(config) && config.containerId === REAUTH_FORM_CONT) return leave(formObj);
      const { productCode: product, subProdCode: subProduct, functionCode, actionCode } = config;
      const action = statusOf(config) === DRAFT ? 'DRAFT_TXN' : actionCode;
      productService('tellUnanswered')({ action, product, subProduct, function: functionCode, data });
    },
  });
}

function leave(formObj: FormManager): void {
  if (!reopenTransactionForm(formObj)) VYRFORMCONTAINER.closeForm(formObj);
}

function showOutcome(config: ActionButtonConfig, reply: ControllerReply): void {
  const { formObj, eventPreProcessors } = config;
  if (isSignatureRefused(reply)) return VYRREAUTHENTICATION.validateAttempts(reply);
  if (String(reply.success) === 'false') return populateErrMsgWin({ result: reply });
  const ERR_MESS = refusalOfAll(reply);
  if (ERR_MESS) return populateErrMsgWin({ result: { ERR_MESS } });
  if (isCancel(config) && reopenTransactionForm(formObj)) return;
  VYRFORMCONTAINER.closeForm(formObj);
  if (eventPreProcessors?.[CONFIRM_FORM_ID]) TFDCustomConfirm(config, reply);
  else ConfirmMsgWin(inHeader(reply, config.functionCode));
}
