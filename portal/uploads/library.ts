// Files that add beneficiaries or pay a list of bills: three forms that differ in their codes and a few texts.
import { TRB } from '../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { confirmed, request, text, told } from '../shell/ask';
import { usualSummary } from '../shell/bars';
import { get } from '../shell/fields';
import { change, defineForm, isComplete, join, same, type Fill, type Step } from '../shell/form';
import { openForm, type Run } from '../shell/open';
import { isPreconfirm, opened, savedTransaction } from '../shell/saved';
import { sendFiles } from '../shell/steps';
import { confirmationButtons, filesIn, getFileEncryptionFlag, makeRoom, oneFile, register, setEncryptionIndicator } from './core';
import { accept, askReason, reject, remove } from './decisions';
import { findings, showFindings } from './findings';
import { libraries, type LibraryForm } from '.';

/**
 * Defines the form and its summary for one entry of `libraries`.
 */
function library({ form, container, codes, question, isGeneric }: LibraryForm): void {
  const confirmation = `${container}_CONF`;
  // Looks at the template and the file before it returns, so that one press reports both if both
  // are missing. The remaining fields are checked only when these two are there.
  const complete: Step = async (fm) => {
    const isChosen = Boolean(get(fm, 'TEMPLATE'));
    if (!isChosen) change(fm, { mark: { TEMPLATE: text('Please select the Template') } });
    const hasFile = fm.isUploadPanelValid();
    if (isGeneric && !hasFile)
      void told({ dialogType: 'ERROR', title: text('LBL_ERROR', TRB.CUSER), message: text('LBL_FILE_UPL_MAND', TRB.CUSER) });
    return hasFile && isChosen && isComplete(fm);
  };
  // Runs last under SUBMIT, since it needs the attachment's reference and stored name, and
  // `sendFiles` comes before it.
  const submitFile: Step = async (fm, button) => {
    const [file] = filesIn(fm);
    if (!file) return false;
    const { filename, enryptedFileName, attachmentRefNumber, filesize } = file;
    // After a first summary `showFindings` has put the bank's reference into `refNo`. A file sent
    // again therefore goes under that reference, and `INPUT_REFERENCE_NO` counts only while
    // `refNo` is empty.
    const sent = await register(fm, codes, 'LIB_UPLOAD', ({ refNo, INPUT_REFERENCE_NO, TEMPLATE, NARRATION }) => ({
      INPUT_REFERENCE_NO: refNo || INPUT_REFERENCE_NO,
      INPUT_VER_NO: '1',
      MODE: 'VIEW',
      ATTACH_FILE_REFNO: attachmentRefNumber,
      FILE_NAME: enryptedFileName,
      ACTUAL_NAME: filename,
      NEW_NAME: enryptedFileName,
      FILE_SIZE: filesize,
      TEMPLATE,
      NARRATION,
    }));
    await showFindings(fm, button, confirmation, codes, sent);
  };
  /** "Clear" keeps the template after a summary. */
  const cleared: Step = (fm) => {
    fm.resetUploadPanel();
    change(fm, { reset: ['NARRATION', ...(opened(fm).BACKCONFIRM === 'Y' ? [] : ['TEMPLATE'])] });
    setEncryptionIndicator(fm, fm);
  };
  usualSummary(container, form, ['CLEAR', 'SUBMIT']);
  // `findings` has its own form rule for `vyrafterinitialized`, as this form does. Spreading the
  // sets into one object would keep just the last, hence `join`.
  defineForm({
    formId: form,
    on: join(savedTransaction, findings, {
      beforefileadd: { FILEUPLOAD_NAME: makeRoom() },
      // Loads what is left of the day's limit.
      vyrpremodelload: {
        // Asked for on the summary of a list of bills only; in other cases there is no request to
        // wait for.
        form: (fm) =>
          isPreconfirm(fm) && !isGeneric ? request(codes, 'INIT_FILE', { INPUT_LANGUAGE_ID: 'en_US', IGNORE_MASKING: true }) : undefined,
      },
      vyrafterinitialized: {
        form: (fm) => {
          // Writes this form's codes into the menu's configuration. A form opened without one gets
          // a throwaway object, as Object.assign throws on undefined.
          Object.assign(opened(fm).configObject ?? {}, { productCode: codes.product, subProductCode: codes.subProduct });
          return getFileEncryptionFlag(fm, 'vyrafterinitialized');
        },
      },
    }),
    buttons: {
      [container]: {
        SUBMIT: [complete, oneFile(), sendFiles, submitFile],
        CLEAR: [() => confirmed(question, 'LBL_MESSAGE', TRB.CUSER), cleared],
      },
    },
  });
  // The keys of the texts end in the function code: CRBENUP gives TXN_EDIT_MSG_CRBENUP. A new
  // library needs texts under its own code.
  confirmationButtons(confirmation, form, {
    request: { MODE: 'VIEW', INPUT_TXN_STATUS: 'RA' },
    // Falls back to RA, the status that the request carries, if the field is undefined.
    status: ({ INPUT_TXN_STATUS = 'RA' }) => INPUT_TXN_STATUS,
    cancel: ['LIB_CANCEL', { INPUT_VER_NO: '1', MODE: 'VIEW' }],
    message: `TXN_EDIT_MSG_${codes.function}`,
    kind: `TXT_MSG_${codes.function}`,
  });
}
// Runs once as the module loads, so the forms exist as soon as the loader is done.
for (const each of Object.values(libraries)) library(each);
defineForm({ formId: 'FORM_LIBUP_TEMPLATE' });

// ---- files of beneficiaries that wait for approval, or were sent back

const detail: Fill = {
  REF_NO: 'BENE_REFERENCE_NO',
  UPLOAD_TYPE: 'BENE_UPLOAD_TYPE',
  FILE_NAME: 'BENE_FILE_NAME',
  STATUS: 'BENE_FILE_STATUS',
  UPLOAD_DATE: 'BENE_FILE_UPLOAD_DATE',
  NO_OF_TXN: 'BENE_NO_OF_TXN',
  ...same('NO_OF_SUCCESS_TXN'),
  NO_OF_REJECT_TXN: 'NO_OF_FAIL_TXN',
  UPLOAD_BY: 'MAKER_NAME',
};
/**
 * Both show the same details. A waiting file adds its maker's ID, a rejected one the reason for
 * which it came back.
 */
const fills = { waiting: { ...detail, ...same('OD_MAKER_ID') }, rejected: { ...detail, ERROR_MESSAGE: 'BENE_REJ_REASON' } };
/**
 * The container decides which buttons the form has: the default offers approval and rejection,
 * CONTAINER_BENEUPLOAD_DEL deletion.
 */
export const openBeneficiaries =
  (kind: keyof typeof fills, container = 'CONTAINER_BENEUPLOAD_DET'): Run =>
  ({ record }) =>
    openForm(
      {
        form: 'FORM_BENEUPLOAD_DET',
        container,
        mode: 'view',
        exit: 'CUSTOM',
        fill: fills[kind],
        // The whole row goes along because the decision is built from its columns later, and
        // `list` so that the list can be reloaded afterwards.
        extra: (row) => ({ ...row, list: record?.that }),
        // Users who can't decide on the file only read it.
        ...(record?.data.AUTH_FLAG === 'N' && { exit: 'CLOSE', frame: { ACTIONS: [] } }),
      },
      record?.data,
    );

/**
 * Closes only after the user agrees; otherwise the form stays as it is.
 */
const leave: Step = async (fm) => {
  if (await confirmed('ERR_MSG_CANCEL', 'LBL_MESSAGE')) VYRFORMCONTAINER.closeForm(fm);
};
// One definition serves the details and the forms for a reason, told apart by container. The
// widget's reference falls back to `TXN_REF_NUM` for rows without `BENE_REFERENCE_NO`, such as
// those opened through `beneficiariesRead`.
defineForm({
  formId: 'FORM_BENEUPLOAD_DET',
  // The window with a transaction's details has its own line for the status.
  shown: { ERROR_MESSAGE: (fm) => get(fm, 'ERROR_MESSAGE'), STATUS: (fm) => opened(fm).BENE_FILE_STATUS },
  on: { vyrbeforeload: { BENEUP_DET_WIDGET: (fm) => ({ REFERNCE_NUM: opened(fm).BENE_REFERENCE_NO ?? opened(fm).TXN_REF_NUM }) } },
  buttons: {
    CONTAINER_BENEUPLOAD_DET: {
      AUTHORIZE: [accept],
      REJECT: [askReason('FORM_REJECT_REASON_BENE', 'CONTAINER_REJREASON_BENEUPLOAD')],
      CLOSE: [leave],
    },
    CONTAINER_BENEUPLOAD_DEL: { DELETE: [remove], CLOSE: [leave] },
    CONTAINER_REJREASON_BENEUPLOAD: { SUBMIT: [reject('OD_REJECT_REASON')] },
    CONTAINER_PAY_REJ_REASON: { SUBMIT: [reject('OD_REJECT_REASON')] },
  },
});
