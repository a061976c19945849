import { TRB } from '../core/bundles';
import { VABR } from '../core/registries';
import { ajax } from '../core/request';
import { isEmpty, isString } from '../core/vyr';
import { defaultActionBtnHandler } from './actions';
import { clearTransactionForm } from './clear-buttons';
import { CONFIRM_PRECONFIRM_ACTION, PRE_CONFIRM_WIN } from './container-constants';
import { VYRFORMCONTAINER } from './containers';
import { askUser, tell } from './dialogs';
import { productService } from './product-services';
import { isResponseGiven } from './signing';
import { saveAsTemplate } from './template-rules';
import type { ActionButtonConfig } from './action-button';
import type { FormManager } from './manager';
import type { UploadedFileState } from './upload';

/** A field whose first file goes along under the names that the server gave it, and where its reference goes. */
interface DocumentField {
  upload: string;
  reference: string;
}
const documentFields: DocumentField[] = [
  { upload: 'ALC_UPLOAD_DOCS', reference: 'ATTACHE_REF_NO' },
  { upload: 'UPLOAD_FILE', reference: 'ATTACHE_REF_NO' },
  { upload: 'UPLOAD_DOCS', reference: 'ATTACHE_REF_NO' },
  { upload: 'UPLOAD_DOCS', reference: 'ATTACH_FILE_REFNO' },
];
const STORED_NAME = 'UPLOAD_DOCS_DUMMYNAM';
const ORDER_DOCUMENT = 'DOC_FILE_NAME';
/** Their orders are known to the bank: the number must exist. */
const orderAmendments = new Set(['FORM_SCF_PO_AMD', 'FORM_RNP_PO_AMD']);

const firstFile = (formObj: FormManager, field: string): UploadedFileState | undefined => {
  const files = formObj.model.getValue<UploadedFileState[] | string>(field);
  return isString(files) ? undefined : files?.[0];
};

/** Where two have the same upload field, the form's own reference field decides. */
function documentFieldOf(formObj: FormManager): DocumentField | undefined {
  const fitting = documentFields.filter(({ upload }) => formObj.findField(upload));
  return fitting.find(({ reference }) => formObj.findField(reference)) ?? fitting[0];
}

/** Uploads what the form holds, then sends it in the way of its documents. */
export function submitTransaction(config: ActionButtonConfig): void {
  const { formObj } = config;
  if (!formObj.isUploadPanelValid()) return;
  const documentField = documentFieldOf(formObj);
  if (documentField && formObj.model.getValue(documentField.upload)) {
    formObj.uploadFile('state', () => submitWithDocument(config, documentField));
  } else if (formObj.findField(ORDER_DOCUMENT)) {
    const send = orderAmendments.has(formObj.formId) ? submitOrderAmendment : submitOrder;
    formObj.uploadFile('state', (state) => send(config, state));
  } else defaultActionBtnHandler(config);
}

function submitWithDocument(config: ActionButtonConfig, { upload, reference }: DocumentField): void {
  const { formObj } = config;
  const { model } = formObj;
  const value = model.getValue(upload);
  if (isEmpty(value)) return;
  // The bank refused an earlier press: the file has its names already.
  if (isString(value) && model.getValue(STORED_NAME)) return defaultActionBtnHandler(config);
  const { state, filename = '', enryptedFileName = '', attachmentRefNumber = '' } = firstFile(formObj, upload) ?? {};
  model.setValue(upload, filename);
  model.setValue(STORED_NAME, enryptedFileName);
  model.setValue(reference, attachmentRefNumber);
  if (state === 'done') return defaultActionBtnHandler(config);
  formObj.resetUploadPanel();
  const texts = TRB.getBundle(TRB.TRADE);
  productService('processDialog')(texts.LBL_BANK_WARN_MSG, texts.LBL_FILE_SIZE_LIMIT_ERROR);
}

/** False while the order's document isn't with the bank. */
function takeOrderDocument(formObj: FormManager): boolean {
  const { model } = formObj;
  const file = firstFile(formObj, ORDER_DOCUMENT);
  if (!file?.filename) return true;
  if (file.state !== 'done') return false;
  model.setValue(ORDER_DOCUMENT, file.filename);
  model.setValue('DOCUMENT_UPLOAD', 'Y');
  return true;
}

/** Sends a purchase order once the bank has said that its number is free. */
function submitOrder(config: ActionButtonConfig, uploadState: string): void {
  const { formObj } = config;
  if (uploadState === '' || !takeOrderDocument(formObj)) return;
  if (!formObj.isUploadPanelValid()) return;
  const { PO_NUMBER, RELATIONSHIP_ID, BUYER_ID, SUPPLIER_ID } = formObj.getModelData();
  ajax({
    params: {
      INPUT_ACTION: 'VALIDATE_PO',
      PAGE_CODE_TYPE: 'CRPO_PGCODE',
      INPUT_FUNCTION_CODE: 'CRPOS',
      INPUT_PRODUCT: 'SPCFI',
      INPUT_SUB_PRODUCT: 'PYINPO',
      PRODUCT_NAME: 'SPCFI',
      PO_NUMBER,
      RELATIONSHIP_ID,
      BUYER_ID,
      SUPPLIER_ID,
    },
    success(reply) {
      // Only the bank's word makes the number free.
      if (!reply || String(reply.success) === 'false') return showError(TRB.getBundle(TRB.CUSER).ERR_SORRY_MSG_FOR_FAIL);
      if (isEmpty(reply.PO_NUMBER)) return defaultActionBtnHandler(config);
      formObj.clearValues(['PO_NUMBER']);
      showError(TRB.getBundle(TRB.TRADE).ERR_PUR_NO_EXISTS);
    },
    failure: () => showError(TRB.getBundle(TRB.CUSER).ERR_SORRY_MSG_FOR_FAIL),
  });
}

function submitOrderAmendment(config: ActionButtonConfig, uploadState: string): void {
  const { formObj } = config;
  if (uploadState !== '' && !takeOrderDocument(formObj)) return;
  defaultActionBtnHandler(config);
}

const showError = (message: string): void => tell({ dialogType: 'ERROR', title: TRB.getBundle(TRB.CASH).LBL_ERROR_TITLE, message });

/** The cancel that the bank is told of. The form is left at once, without waiting for the reply. */
export function CancelDialogForm(config: ActionButtonConfig): void {
  const { LBL_CONFIRMATION: title, LBL_CONFIRM_CANCEL: message } = TRB.getBundle(TRB.CASH);
  askUser({ dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', title, message }, () => {
    defaultActionBtnHandler(config);
    VYRFORMCONTAINER.exit(config);
  });
}

/** What the standard buttons do in a container of transactions. The other buttons send what their metadata says. */
export function registerEditHandlers(containerId: string): void {
  VABR.registerHandler('SUBMIT', containerId, submitTransaction);
  VABR.registerHandler('SAVE_AS_TEMPLATE', containerId, saveAsTemplate);
  VABR.registerHandler('CLEAR', containerId, clearTransactionForm);
}

VABR.registerHandler(CONFIRM_PRECONFIRM_ACTION, PRE_CONFIRM_WIN, (config: ActionButtonConfig) => {
  if (!isResponseGiven(config.formObj)) return false;
  defaultActionBtnHandler(config);
});
