import type { Params } from '../binding';
import { frameworkText, PRB, TRB } from '../core/bundles';
import { showErrorWin, unexplained } from '../core/dialog';
import { toQueryString } from '../core/query-string';
import { reasonsOf } from '../core/refusal';
import { VFLR } from '../core/registries';
import { isTrial, type ControllerReply } from '../core/request';
import { downloadProvider, VYRDOWNLOADMGR } from '../core/script-sets';
import { isArray, isEmpty } from '../core/vyr';
import { CONFIRM_FORM_ID, CONFIRMATION_FORM, CONFIRMATION_HEADER_FORM } from './container-constants';
import { DEFAULT_FORM_MODE } from './constants';
import { VYRFORMCONTAINER, type ContainerConfig } from './containers';
import { VFR } from './definitions';
import { tellText } from './dialogs';
import { fillPlaceholders } from './fill-placeholders';
import { FormManager } from './manager';
import { productService } from './product-services';
import { getLocaleTimeFromFormattedString } from './time-zones';
import { soon } from './usual';
import type { FormDefinition } from './items';
import type { ActionButtonConfig } from './action-button';

/** What the bank says about a transaction after an action on it. */
export interface TransactionHeader {
  /** Since when the bank has it, by its own clock, where it was sent again. All else is as it is now. */
  RECEIVED_ON?: string;
  OD_REF_NO?: string;
  OD_STATUS?: string;
  INPUT_TXN_STATUS?: string;
  OD_FUNCTION_ID?: string;
  OD_PRODUCT_CODE?: string;
  MESSAGE?: string;
  OD_REJECT_REASON?: string;
}

/** Where the bank writes the confirmation as a PDF. Open it in a new window. */
export const printAddress = ({ PAGE_CODE_TYPE, INPUT_PRODUCT, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE, OD_REF_NO }: Params): string =>
  `/telvoriweb/ExportServiceServlet?${toQueryString({
    PAGE_CODE_TYPE,
    PRODUCT_NAME: INPUT_PRODUCT,
    INPUT_SUB_PRODUCT,
    INPUT_FUNCTION_CODE,
    INPUT_ACTION: 'PRINT_CONFIRM',
    EXPORT_FORMAT: 'CONFIRMPDF',
    OD_REF_NO,
    INPUT_PRODUCT,
  })}`;

interface Outcome extends ControllerReply {
  TXN_HEADER_DATA?: { TXN_HEADER_DATA?: TransactionHeader };
  ERR_CODE?: string;
  SIMULATION_SUCCESS_FLAG?: unknown;
}

/** The portal has a text for every function and status. Where it lacks one, people read the status, or that the bank has it. */
export const outcomeText = (functionId = '', status = '', bundle: string = TRB.CUSER): string =>
  PRB.getBundleValue(bundle, `TXN_CONF_${functionId}_${status}`) ??
  frameworkText(`ACTIVITY_STATUS_${status}`, frameworkText('LBL_SENT_NO_DETAILS'));

/** Nobody should try again what is under way. */
const wordsFor = (code: string): string =>
  code === 'ERR_CONCR_ACCESS'
    ? frameworkText('MSG_IN_PROCESS', 'This is already being processed, or has changed meanwhile.')
    : unexplained();

/** The bank's words, or those for its codes. Where a refused transaction stands isn't why it was refused. */
function wordsIn(outcome: Outcome): string {
  const { TXN_HEADER_DATA, ERR_CODE, SIMULATION_SUCCESS_FLAG } = outcome;
  const { MESSAGE, OD_FUNCTION_ID, INPUT_TXN_STATUS, OD_STATUS = INPUT_TXN_STATUS } = TXN_HEADER_DATA?.TXN_HEADER_DATA ?? {};
  if (MESSAGE) return MESSAGE;
  if (ERR_CODE) return [reasonsOf(outcome)].flat().join(' ') || PRB.getBundleValue(TRB.CUSER, ERR_CODE) || wordsFor(ERR_CODE);
  if (!TXN_HEADER_DATA && isTrial({ SIMULATION_SUCCESS_FLAG })) return frameworkText('LBL_SIMULATION_MODE_FEATURE_NO_SUPPORT');
  return outcomeText(OD_FUNCTION_ID, OD_STATUS);
}

export function messageIn(outcome: Outcome): string {
  const time = outcome.TXN_HEADER_DATA?.TXN_HEADER_DATA?.RECEIVED_ON;
  return time ? `${receivedOn(time)} ${wordsIn(outcome)}` : wordsIn(outcome);
}

export function headerOf(outcome: object): TransactionHeader | undefined {
  const header = (outcome as Outcome).TXN_HEADER_DATA?.TXN_HEADER_DATA;
  if (!header) return undefined;
  const { ...said } = header;
  delete said.RECEIVED_ON;
  return { ...said, MESSAGE: messageIn(outcome as Outcome) };
}

const receivedOn = (time: string): string =>
  fillPlaceholders(frameworkText('MSG_RECEIVED_BEFORE', 'The bank has had this since {0}.'), getLocaleTimeFromFormattedString(time));

export const isKnown = (outcome: ControllerReply | null = {}): boolean =>
  outcome !== null && [headerOf(outcome), outcome.ERR_CODE, outcome.SUBMIT_SUCCESS === 'Y', isTrial(outcome)].some(Boolean);

/** Whether the bank says what became of anything. A bare success could be about everything or nothing. */
export const tellsOutcome = (reply: ControllerReply): boolean =>
  [reply, ...(isArray(reply.RECORDS) ? (reply.RECORDS as ControllerReply[]) : [])].some((outcome) => isKnown(outcome));

const isAccepted = (outcome: ControllerReply): boolean => Boolean(headerOf(outcome)) || outcome.SUBMIT_SUCCESS === 'Y';
const isRefusal = (outcome: ControllerReply): boolean => Boolean(outcome.ERR_CODE) && !isAccepted(outcome);

/** What a reply says about each thing that was sent. Refusals don't count beside an acceptance of the whole: told as one, it would be sent again. */
const knownOutcomes = (reply: ControllerReply): ControllerReply[] => {
  const each = isArray(reply.RECORDS) ? (reply.RECORDS as ControllerReply[]).filter((outcome) => isKnown(outcome)) : [];
  return each.length && !(isAccepted(reply) && each.every(isRefusal)) ? each : [reply];
};

/** Why the bank has made nothing of all that was sent; nothing where some of it was carried out. */
export function refusalOfAll(reply: ControllerReply): string[] | undefined {
  const outcomes = knownOutcomes(reply);
  return outcomes.every(isRefusal) ? outcomes.map(messageIn) : undefined;
}

/**
 * Where the bank has accepted something, a code beside that is no reason for a refusal: told as one, it would be sent again. A text is a remark,
 * about the day of payment for instance.
 */
function withRemarks(reply: ControllerReply): ControllerReply {
  if (!isAccepted(reply)) return reply;
  const { ERR_MESS, ERR_MSG } = reply;
  const accepted = { ...reply, ERR_CODE: undefined };
  const remarks = [ERR_MESS, ERR_MSG].flat().filter(Boolean);
  if (!remarks.length) return accepted;
  const MESSAGE = [messageIn(accepted), ...remarks].join(' ');
  return { ...accepted, TXN_HEADER_DATA: { TXN_HEADER_DATA: { ...headerOf(accepted), MESSAGE } } };
}

/** Shows the user what became of their action. A reply about nothing that was submitted shows nothing. */
export function ConfirmMsgWin(reply: ControllerReply): void {
  const outcomes = knownOutcomes(withRemarks(reply));
  const [outcome] = outcomes;
  const header = headerOf(outcome);
  if (outcomes.length > 1) productService('showOutcomes')({ ...reply, RECORDS: outcomes.map(withHeader) });
  else if (header) showHeader(header);
  // Without a word the user would send it once more.
  else if (outcome.SUBMIT_SUCCESS === 'Y') tellSent();
  else if (outcome.ERR_CODE) showErrorWin(messageIn(outcome));
  else if (reply.SUBMIT_SUCCESS === 'Y') tellSent();
  else if (isTrial(outcome)) tellText('LBL_SIMULATION_MODE_FEATURE_NO_SUPPORT');
}

/** A refusal, or a bare success, may come without a header. */
const withHeader = (outcome: ControllerReply): ControllerReply =>
  headerOf(outcome) ? outcome : { ...outcome, TXN_HEADER_DATA: { TXN_HEADER_DATA: { MESSAGE: messageIn(outcome) } } };

const tellSent = (): void => tellText('LBL_SENT_NO_DETAILS');

const showHeader = (header: TransactionHeader): void =>
  openConfirmation({ formId: CONFIRMATION_HEADER_FORM, modelData: { ...header } }, {}, header, tellSent);

/** What the bank has nothing to say about leaves no empty line. */
const emptyNames = (header: TransactionHeader, { children = [] }: FormDefinition): string[] =>
  [...Object.keys(header), ...children.map(({ itemId }) => itemId)].filter((name) => isEmpty((header as Record<string, unknown>)[name]));

/** The scripts that forms need. A user who deletes something from its row's menu may not have opened any form yet. */
const formScripts = (): Promise<void> =>
  new Promise((loaded) => VYRDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER']), () => loaded()));

/** What the bank has done must be told even when the form for it can't be had. */
function openConfirmation(
  form: { formId: string; modelData: object },
  config: ContainerConfig,
  header: TransactionHeader | undefined,
  otherwise: () => void,
): void {
  const ask = () => Promise.all([soon(VFR.getFormMetadata(form.formId)), VYRFORMCONTAINER.loadMetadata(CONFIRMATION_FORM), formScripts()]);
  // First come the portal's own descriptions, for where the bank has none.
  void VFLR.load(form.formId)
    .then(ask)
    .then(([definition]) => {
      const formObj = new FormManager({ ...form, mode: DEFAULT_FORM_MODE, additionalConfig: {} });
      const known = form.formId === CONFIRMATION_HEADER_FORM ? definition : {};
      if (header) formObj.setVisibleFields(emptyNames(header, known), false);
      VYRFORMCONTAINER.getWindowByFormObj(formObj, CONFIRMATION_FORM, config);
    }, otherwise);
}

/** Shows the reply in the form that the button names for it. Its header tells the same in fewer words. */
export function TFDCustomConfirm(config: ActionButtonConfig, reply: ControllerReply): void {
  const formId = config.eventPreProcessors?.[CONFIRM_FORM_ID] ?? '';
  const header = headerOf(reply);
  openConfirmation({ formId, modelData: { ...header, ...reply } }, config, header, () => (header ? showHeader(header) : tellSent()));
}
