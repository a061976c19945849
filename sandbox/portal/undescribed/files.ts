import { labels } from '../build';
import { storeFile } from '../answers/uploads';
import { demoSecrets } from '../data/companies';
import { value } from '../refusals';
import type { Answer, Share } from '../share';
import { findTransaction, type Fields } from '../transactions';
import type { Pair } from '../words';
import { kindAnswers, linesOfWhole, wholeFile } from '../uploads/payment-file';

// For the portal's own window, which sends a file of payments and its template in one request.

const upload: Answer = (call) => {
  const { response: stored } = storeFile(call) as { response: Fields };
  if (stored.success !== 'true') return { success: 'true', RECORDS: [{ ERROR: 'FILE' }] };
  const { INPUT_SUB_PRODUCT: subProduct, FORM_DATAS } = call.params;
  const data: Fields = { ...(JSON.parse(FORM_DATAS) as Fields), TEMP_NAME: wholeFile.TEMPLATE_ID, FILEUPLOAD_NAME: [stored] };
  const known = findTransaction(call.ledger, call.user, data.INPUT_REFERENCE_NO);
  const before = { ...known };
  const read = kindAnswers[`SUBMIT_FILE ${subProduct}`]({ ...call, data }) as Fields;
  if (!read.INPUT_REFERENCE_NO) return read;
  // The window asks for no signature: two other people still have to read the file.
  const signed = { refNo: read.INPUT_REFERENCE_NO, PARAM2: demoSecrets.oneTimePassword };
  const confirmed = kindAnswers[`CONFIRM_SUBMIT ${subProduct}`]({ ...call, data: signed }) as Fields;
  const { INPUT_REFERENCE_NO, INPUT_TXN_STATUS, HEADER_VALUE } = confirmed;
  if (!INPUT_REFERENCE_NO) {
    // A rejected file or a draft stays as it was, with the reason for its rejection, until the bank takes another in its place.
    if (known) Object.assign(known, before);
    // The user sends another file instead of a new one: if a draft of this one stayed, it could be sent as well.
    else kindAnswers[`CANCEL_TXN ${subProduct}`]({ ...call, data: signed });
    return confirmed;
  }
  const { NO_OF_FAILD_TXN } = read.DETAIL as Fields;
  const outcome = { STATUS: 'SUCCESS', FILE_STATUS: INPUT_TXN_STATUS, REF_NO: INPUT_REFERENCE_NO, INPUT_REFERENCE_NO, NO_OF_FAILD_TXN };
  return { success: 'true', INPUT_REFERENCE_NO, HEADER_VALUE, RECORDS: [outcome] };
};

/** The window's other texts are those of the form. */
const texts: Record<string, Pair> = {
  FILEUPLOAD_WINDOW: ['Upload a file', 'تحميل ملف'],
  TEMPLATE: ['What it holds', 'محتوى الملف'],
  TEMPLATE_DETAIL: ['How it must look', 'الشكل المطلوب'],
  POSITION: ['Line', 'السطر'],
  CONTENT: ['Holds', 'يحتوي'],
  UPLOAD: ['Send', 'إرسال'],
  CLOSE: ['Close', 'إغلاق'],
};

export const files: Share = {
  replies: {
    'INIT_FILE_UPLOAD BULKUP': () => value({ ALL_RECORDS: [wholeFile] }),
    'GET_TEMPLATE_DETAIL BULKUP': ({ params }) => value({ ALL_RECORDS: linesOfWhole(params.INPUT_SUB_PRODUCT) }),
    'UPLOAD_FILE BULKUP': upload,
  },
  texts: {
    FORM_FILE_VER: { LBL_FILE_TRANSACTION_DETAIL: ['File of payments', 'ملف مدفوعات'] },
    FORM_PAYMNT_FILE_UPLOAD: labels(texts),
    CASH: {
      LBL_TXN_CONF_BULKUP: [
        'The bank has the file. Someone else must check it, then it has to be approved.',
        'استلم البنك الملف. يجب أن يتحقق منه شخص آخر ثم يُعتمد.',
      ],
      DELETE_FILE_SUCC: ['The file was deleted.', 'حُذف الملف.'],
      LBL_TXN_MSG_BULKUP: ['File of payments', 'ملف مدفوعات'],
      'Please select a Template': ['Please select a Template', 'يرجى اختيار محتوى الملف'],
      'Please select a file to upload': ['Please select a file to upload', 'يرجى اختيار ملف للتحميل'],
    },
  },
};
