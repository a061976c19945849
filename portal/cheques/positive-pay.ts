// Sends a file with the cheques that the company has written: the bank pays no others. The user confirms the file in a summary.
import { TRB } from '../../framework/core/bundles';
import { encode } from '../../framework/core/vyr';
import { confirmed, text, told } from '../shell/ask';
import { get, isViewMode } from '../shell/fields';
import { change, defineForm, isComplete, join, type Rules, type Step } from '../shell/form';
import { opened, savedTransaction } from '../shell/saved';
import { required, sendFiles } from '../shell/steps';
import { confirmationButtons, filesIn, makeRoom, oneFile, register, showUpload } from '../uploads/core';
import { positivePay } from '.';

/**
 * Names the container of the summary. submitFile opens it and confirmationButtons gives it its
 * buttons, so both must use the same name.
 */
const CONFIRMATION = 'CONTAINER_POSPY';
const { codes, container, form } = positivePay;

/**
 * Registers the uploaded file and then opens the summary. It takes the stored name and the
 * reference number from the first file in the panel, so it has to come after sendFiles in the
 * steps of SUBMIT.
 */
const submitFile: Step = async (fm, button) => {
  const [file] = filesIn(fm, 'FILE_UPLOAD');
  if (!file) return false;
  const { filename, enryptedFileName, attachmentRefNumber, filesize } = file;
  // What the user entered in the form travels encoded in a single value, JSONVALUES, which
  // JSON_TO_HASH_MAP_SUPPORT_FLAG names. FILE_NAME and ACTUAL_NAME both hold the user's name for
  // the file, NEW_NAME the one in enryptedFileName.
  const sent = await register(fm, codes, 'SUBMIT', (data) => ({
    INPUT_VER_NO: '1',
    MODE: 'VIEW',
    ATTACH_FILE_REFNO: attachmentRefNumber,
    FILE_NAME: filename,
    ACTUAL_NAME: filename,
    NEW_NAME: enryptedFileName,
    SIZE: filesize,
    lChecksum: filesize,
    INPUT_TXN_STATUS: 'PR',
    TEMPLATE: 'temp',
    INPUT_CHANNEL_ID: '3',
    INPUT_REFERENCE_NO: '',
    FORMAT: 'BULKUP',
    JSONVALUES: encode(data),
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSONVALUES',
  }));
  if (sent.reply.FILE_STATUS !== 'FAIL') return showUpload(fm, button, CONFIRMATION, codes, sent);
  // The reset waits until the message has been dealt with. The file and the entries then go
  // together, so the user starts anew.
  await told({ title: text('Error'), message: text('Invalid File.Please Upload again.') });
  fm.reset();
  fm.resetUploadPanel();
};

/** "Clear" keeps the template after a summary. */
const cleared: Step = (fm) => {
  // Must be read before the reset and put back after it. If the form was not reached by going back
  // from a summary, the template becomes empty too.
  const TEMPLATE = opened(fm).BACKCONFIRM === 'Y' ? get(fm, 'TEMPLATE') : '';
  fm.reset();
  fm.resetUploadPanel();
  change(fm, { set: { TEMPLATE } });
};

const DETAILS = 'FORM_POSPAY_FILE';
/**
 * The reference is the first of three that isn't empty: REF_NO, refNo, then that of the opened
 * transaction. Both forms below share this rule, as both can show the file's cheques.
 */
const asked: Rules = {
  vyrbeforeload: { WGT_POSPAY_DETAIL: (fm) => ({ REF_NO: get(fm, 'REF_NO') || get(fm, 'refNo') || opened(fm).TXN_REF_NUM }) },
};
defineForm({ formId: DETAILS, on: asked });

defineForm({
  formId: form,
  on: join(savedTransaction, asked, {
    // Shows the file's cheques to the maker and the approver, because the bank pays no others.
    vyrpreinitialize: { form: (fm) => void (isViewMode(fm) && fm.addForm({ formId: DETAILS, mode: 'view', direction: 'BOTTOM' })) },
    beforefileadd: { FILE_UPLOAD: makeRoom('FILE_UPLOAD') },
  }),
  buttons: {
    [container]: {
      SUBMIT: [
        required({ FILE_FOR: 'Please select File For', FILE_TYPE: 'Please select File Type' }),
        (fm) => isComplete(fm),
        oneFile('FILE_UPLOAD'),
        sendFiles,
        submitFile,
      ],
      CLEAR: [() => confirmed('LBL_CONFIRM_CLEAR', 'LBL_MESSAGE', TRB.CUSER), cleared],
    },
  },
});
confirmationButtons(CONFIRMATION, form, {
  request: { MODE: 'VIEW', INPUT_TXN_STATUS: 'RA' },
  // The default applies only where the status is undefined.
  status: ({ INPUT_TXN_STATUS = 'RA' }) => INPUT_TXN_STATUS,
  dropsAtOnce: true,
  kind: 'Positive Pay',
  message: 'Positive Pay File Upload has been submitted successfully',
});
