// Sends a file of orders or decisions to a marketplace for invoices, and shows the files that were sent.
import { entriesOf } from '../../framework/core/lists';
import { toUsersDate } from '../../framework/forms/formats';
import { jsonData } from '../../framework/forms/submission';
import { refuse, say } from '../invoices/say';
import { ask, confirmed, request } from '../shell/ask';
import { chosenText, fillList } from '../shell/choices';
import { get } from '../shell/fields';
import { change, defineForm, isComplete, join, type Row, type Rule, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { opened, savedTransaction } from '../shell/saved';
import { sendFiles } from '../shell/steps';
import {
  confirmationButtons,
  dropOtherFiles,
  getFileEncryptionFlag,
  makeRoom,
  ofTypes,
  oneFile,
  register,
  showUpload,
  takeFile,
  type FileKind,
} from './core';
import { linesBelow } from './lines';
import { marketFile } from '.';
import type { FormManager } from '../../framework/forms/manager';

const { form, container, codes } = marketFile;
const confirmation = `${container}_CONF`;
const look = { MODE: 'VIEW' };

/**
 * Fills the template list only when the reply has both keys and names. If either is empty, or no
 * reply is passed at all, the list is emptied instead, so a key is never offered without a name.
 */
const offerTemplates = (
  fm: FormManager,
  { TEMPNAME_DETAILS, TEMPID_DETAILS }: { TEMPNAME_DETAILS?: string[]; TEMPID_DETAILS?: string[] } = {},
): void => {
  const [keys, names] = [entriesOf(TEMPNAME_DETAILS), entriesOf(TEMPID_DETAILS)];
  const known = keys.length && names.length ? keys : [];
  fillList(fm, 'TEMP_NAME', known, known.length ? names : []);
};
/**
 * A change of type makes the chosen template, and the fields filled from it, out of date, so they
 * are emptied before the bank is asked. An empty type stops there: the list is cleared and no
 * request goes out.
 */
const takeType: Rule = async (fm, type = '') => {
  change(fm, {
    empty: ['TEMP_NAME', 'TEMP_KEYVALUE', 'TEMPLATE_NO', 'TEMPLATE_TYPE', 'FILE_TYPE'],
    ...(type && { set: { SUB_PROD: codes.subProduct, FUNC_CODE: type } }),
  });
  if (!type) return offerTemplates(fm);
  void getFileEncryptionFlag(fm, 'UPLOAD_TYPE');
  const { TEMP_ID } = await ask<Row>({ ...codes, function: type }, 'GET_TEMPLATE', { UPLOAD_TYPE: type });
  // The user may have chosen another type while the bank was answering. A late reply for the
  // earlier type is dropped here, so that it can't overwrite the newer list.
  if (get(fm, 'UPLOAD_TYPE') === type) offerTemplates(fm, TEMP_ID);
};
/** Which files the chosen template takes. */
const kindOf = (fm: FormManager): FileKind | undefined => {
  const type = get(fm, 'TEMPLATE_TYPE');
  return type ? ofTypes([type]) : undefined;
};
const takeTemplate: Rule = async (fm, key = '') => {
  change(fm, { set: { TEMP_KEYVALUE: key } });
  if (!key) return;
  // The nested defaults turn a reply without TEMP_ID into two empty strings. The fields below are
  // then emptied, kindOf gives undefined, and no file is dropped.
  const { TEMP_ID: { UPLOAD_TYPE = '', INTERFACE_TYPE = '' } = {} } = await ask<Row>({ ...codes, page: 'TEMP_DET' }, 'GET_FILE_TYPE', {
    ...look,
    TEMPLATE_ID: key,
  });
  if (get(fm, 'TEMP_NAME') !== key) return;
  change(fm, { set: { TEMPLATE_NO: UPLOAD_TYPE, TEMPLATE_TYPE: INTERFACE_TYPE, FILE_TYPE: INTERFACE_TYPE } });
  // This has to follow the change above, because kindOf reads the TEMPLATE_TYPE that has just been
  // set. A file that was added before the template was chosen may not fit it.
  const kind = kindOf(fm);
  if (kind) dropOtherFiles(fm, kind, 'UPLOAD_FILE');
};
const showTemplate: Rule = async (fm) => {
  const [type, key] = [get(fm, 'UPLOAD_TYPE'), get(fm, 'TEMP_NAME')];
  if (!type || !key) return void refuse(say(type ? 'LBL_ERR_TEMP_NAME' : 'LBL_ERR_UPLOAD_TRANS_TYPE'));
  const reply = await ask<Row>(codes, 'TEMP_DETAILS', { ...look, TEMPLATE_ID: chosenText(fm, 'TEMP_NAME'), TEMPLATE_NAME: type });
  // The key comes after the reply, so it wins over any TEMPLATE_ID in there. The rules for
  // FORM_FILE_TEMPLATE in lines.ts ask for its rows with this value.
  return openForm({
    form: 'FORM_FILE_TEMPLATE',
    container: 'CONT_FILE_TEMPLATE',
    mode: 'view',
    exit: 'CLOSE',
    extra: { ...reply, TEMPLATE_ID: key },
  });
};
/**
 * Remarks of 100 characters pass, and 101 are refused with a message joined from four texts. A
 * change of the field uses only the message, while SUBMIT also uses the result as one of its
 * steps.
 */
const isShort = (remarks = ''): boolean =>
  remarks.length <= 100 || refuse(['LBL_MAXLENGTH', 'LBL_REMARKS', 'LBL_FIELD', 'LBL_LESSTHAN'].map(say).join(' '));

const submitFile: Step = async (fm, button) => {
  const own = { ...codes, function: get(fm, 'UPLOAD_TYPE') };
  const TEMP_NAME = chosenText(fm, 'TEMP_NAME');
  // The arguments are evaluated first, so the file is registered before showUpload runs. The text
  // of the template replaces its key in TEMP_NAME of the data that is sent.
  return showUpload(fm, button, confirmation, own, await register(fm, own, 'SUBMIT', (data) => jsonData({ ...data, TEMP_NAME })));
};
defineForm({
  formId: form,
  on: join(savedTransaction, linesBelow('FORM_FILE_UPLOAD'), {
    vyrpreinitialize: {
      form: (fm) => {
        Object.assign(opened(fm).configObject ?? {}, { productCode: codes.product, subProductCode: codes.subProduct });
        return { FILE_ENCRYPTION: { readOnly: true }, REMARKS: { allowSpaces: true } };
      },
    },
    vyrpremodelload: {
      form: (fm) =>
        get(fm, 'Mode_Obj') ? undefined : request(codes, 'INIT_ACTION', { INPUT_REFERENCE_NO: '', INPUT_VER_NO: '1', ...look }),
    },
    vyrafterinitialized: {
      form: async (fm) => {
        // After the summary, the chosen template is still chosen.
        const [type, chosen] = [get(fm, 'UPLOAD_TYPE'), get(fm, 'TEMP_KEYVALUE')];
        if (!type || !chosen) return;
        // The list is filled before the value is set, so that the chosen key is among its entries
        // again. The key comes from TEMP_KEYVALUE, where takeTemplate has kept it.
        offerTemplates(fm, (await ask<Row>({ ...codes, function: type }, 'GET_TEMPLATE', { UPLOAD_TYPE: type })).TEMP_ID);
        change(fm, { set: { TEMP_NAME: chosen } });
      },
    },
    vyrchange: { UPLOAD_TYPE: takeType, TEMP_NAME: takeTemplate, REMARKS: (_fm, remarks) => void isShort(remarks) },
    vyrclick: { TEMPLATE_BUTTON: showTemplate },
    beforefileadd: { UPLOAD_FILE: [takeFile(kindOf), makeRoom('UPLOAD_FILE')] },
  }),
  buttons: {
    [container]: {
      SUBMIT: [(fm) => isComplete(fm), (fm) => isShort(get(fm, 'REMARKS')), oneFile('UPLOAD_FILE'), sendFiles, submitFile],
      CLEAR: [
        () => confirmed('ERR_MSG_CLEAR', 'LBL_MESSAGE', 'RCANDPY'),
        (fm) => {
          fm.reset();
          fm.resetUploadPanel();
        },
      ],
    },
  },
});
confirmationButtons(confirmation, form, {
  request: { MODE: 'VIEW', INPUT_TXN_STATUS: 'RA' },
  // A reply that has no status counts as RA, the same one that the request names.
  status: ({ INPUT_TXN_STATUS = 'RA' }) => INPUT_TXN_STATUS,
  bundle: 'RCANDPY',
});

defineForm({ formId: 'FORM_EIP_FILE_DTL', on: linesBelow('FORM_FILE_UPLOAD') });
/** Opens the details of a row in the lists of files. */
export async function showFile({ TXN_REF_NUM: REFERENCE_NO, ACTION }: Row): Promise<void> {
  const { FILE_DETAIL: file } = await ask<Row>(codes, 'GET_DETAIL', { REFERENCE_NO, ...look, ACTION });
  // Without FILE_DETAIL in the reply, nothing opens.
  if (file)
    await openForm({
      form: 'FORM_EIP_FILE_DTL',
      container: 'CONT_EIP_FILE_DTL',
      mode: 'view',
      exit: 'CLOSE',
      set: { ...file, OD_MAKER_DATE: toUsersDate(file.OD_MAKER_DATE) },
      extra: () => file.OD_F_REF_NO,
    });
}
