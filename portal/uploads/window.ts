// Windows for files of payments, at a desk where the bank describes no forms for them: one sends a file with its template, one shows it.
import { frameworkText, TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { loadMaskManager } from '../../framework/core/load-mask';
import { getController } from '../../framework/core/request';
import { requestEvents } from '../../framework/core/request-events';
import { sentData } from '../../framework/forms/actions';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { sendFile } from '../../framework/forms/file-post';
import { intentionOf } from '../../framework/forms/intention';
import { fileWindow, uploadWindow } from '../payments/windows';
import { describeWindow } from '../payments/windows/describe';
import { askRows, refuse, Refused, request, text, Unanswered } from '../shell/ask';
import { offer } from '../shell/choices';
import { get } from '../shell/fields';
import { isComplete, type Row, type Rule, type Step } from '../shell/form';
import { drawn, embedded, item, needed, readDays, readOnly, wordsOf } from '../shell/items';
import { openForm } from '../shell/open';
import { showAccepted } from '../shell/outcome';
import { opened } from '../shell/saved';
import { drawRows } from '../shell/rows';
import { close } from '../shell/steps';
import { defineWindow, drawnOnce } from '../shell/window';
import { makeRoom, oneFile } from './core';
import { codesOf } from './payment-file';
import { reading } from './review';
import type { ControllerReply } from '../../framework/core/request';
import { changeOf, type PickedFile } from '../../framework/forms/file-uploads';
import type { UploadPanel } from '../../framework/forms/upload';

const [{ form }] = uploadWindow.forms;
const DETAIL = 'TEMPLATE_DETAIL';
const FILE = 'FILEUPLOAD_NAME';
const say = wordsOf(form);
const asForm = { headers: "{'Content-type' :'multipart/form-data'}" };

const showTemplate: Rule = async (fm) => {
  const TEMPLATE = get(fm, 'TEMPLATE').trim();
  if (!TEMPLATE) return refuse('Please select a Template');
  const rows = await askRows(codesOf(fm), 'GET_TEMPLATE_DETAIL', { ...asForm, TEMPLATE_VALUE: TEMPLATE, TEMPLATE });
  await openForm({ form: DETAIL, container: DETAIL, mode: 'view', extra: { rows } });
};

/** A rejected file or a draft is sent again under its reference: otherwise the old one would stay, and could be sent as well. */
const mended: Rule = (fm) => {
  const { TXN_REF_NUM: INPUT_REFERENCE_NO, INPUT_VER_NO } = opened(fm);
  if (get(fm, 'Mode_Obj')) Object.assign(fm.model.md, { INPUT_REFERENCE_NO, INPUT_VER_NO });
};

interface Outcome extends ControllerReply {
  RECORDS?: Row | Row[];
  HEADER_VALUE?: { TXN_PROCESS_DATE_TIME?: string };
}
/** Sends the file and the form's values in one request, which the bank carries out only once, even after a lost answer. */
const upload: Step = async (fm) => {
  const files = (fm.findField(FILE) as UploadPanel | undefined)?.store as readonly PickedFile[] | undefined;
  const file = files?.at(-1)?.file;
  if (!file) return refuse('Please select a file to upload');
  const change = await changeOf(file);
  if (change) {
    fm.resetUploadPanel();
    fm.markInvalid(FILE, change);
    return false;
  }
  const codes = codesOf(fm);
  const params = { ...request(codes, 'UPLOAD_FILE', asForm), FORM_DATAS: JSON.stringify({ ...sentData(fm), [FILE]: undefined }) };
  const intention = await intentionOf(fm, params);
  if (!intention) return false;
  const end = intention.attempt();
  // Shows the loading indicator until the bank has answered: the user must
  // not remove or replace the file meanwhile, as the receipt is for this one.
  const [requestID, sent] = [intention.id, { ...params, REQUEST_ID: intention.id }];
  loadMaskManager.showLoadMask({ requestID, text: frameworkText('ProgressUploadingWaitMsg') }, {});
  const reply = await sendFile<Outcome>(getController(), sent, { file }).finally(() => {
    loadMaskManager.hideLoadMask({ requestID });
    // Lists are loaded again to show the file.
    requestEvents.raise('requestcomplete', { params: sent });
  });
  const [outcome = {}]: Row[] = asList(reply?.RECORDS);
  const { ERROR, STATUS, FILE_STATUS: status, REF_NO: reference, NO_OF_FAILD_TXN: unpaid } = outcome;
  // An answer that says nothing about the file comes from a faulty server: the bank may have the file.
  if (!reply || !(STATUS || ERROR || String(reply.success) === 'false')) throw new Unanswered(codes);
  const isRefused = STATUS !== 'SUCCESS';
  end(isRefused);
  if (ERROR) return refuse('Please select a file to upload');
  if (isRefused) throw new Refused(reply);
  VYRFORMCONTAINER.closeForm(fm);
  const [accepted, kind] = ['LBL_TXN_CONF_BULKUP', 'LBL_TXN_MSG_BULKUP'].map((key) => text(key, TRB.CASH));
  // There was no summary, so the message says how many lines can't be paid: the user would think that all are.
  const remark = Number(unpaid) ? [`${wordsOf(fileWindow.forms[0].form)('NO_OF_FAILD_TXN')}: ${unpaid}`] : [];
  const message = [accepted, ...remark].join(' ');
  const at = reply.HEADER_VALUE?.TXN_PROCESS_DATE_TIME;
  showAccepted(
    { reference, status, functionCode: codes.function, message, kind, at },
    { ...outcome, ERR_MESS: [outcome.ERR_MESS, ...remark].flat() },
  );
};

describeWindow(uploadWindow, {
  width: 640,
  items: [
    item('COMBO', 'TEMPLATE', { ...needed, includeSelectInd: 'Y' }),
    item('HYPERLINK', DETAIL),
    item('UPLOADPANEL', FILE, { maxFileSize: 5242880 }),
  ],
  on: {
    vyrpreinitialize: { form: mended },
    vyrafterinitialized: {
      form: async (fm) => offer(fm, 'TEMPLATE', await askRows(codesOf(fm), 'INIT_FILE_UPLOAD', asForm), 'TEMPLATE_ID', 'TEMPLATE_NAME'),
    },
    vyrclick: { [DETAIL]: showTemplate },
    // Another file is another request, even if it has the name and the size of the one before, whose answer was lost.
    beforefileadd: { [FILE]: [(fm) => void (fm.intention = undefined), makeRoom()] },
  },
  steps: { UPLOAD: [(fm) => isComplete(fm), oneFile(), upload] },
});

defineWindow({
  formId: DETAIL,
  title: say(DETAIL),
  bundleKey: form,
  width: 640,
  bar: ['CLOSE'],
  items: [drawn('LINES')],
  on: {
    vyrexternalplugin: {
      LINES: drawnOnce(({ additionalConfig: { rows } }) => {
        const columns = ['POSITION', 'CONTENT'].map((column) => ({ id: column, label: say(column) }));
        return drawRows({ columns, rows, none: '' }).element;
      }),
    },
  },
  buttons: { [DETAIL]: { CLOSE: [close] } },
});

describeWindow(fileWindow, {
  items: [
    ...readOnly('FILE_NAME', 'UPLOADED_BY'),
    ...readDays('UPLOAD_DATE'),
    ...readOnly('DEBIT_ACCOUNT'),
    ...readDays('VALUE_DATE'),
    ...readOnly('PURPOSE'),
    ...readOnly('AMOUNT', 'FILE_CHARGES', 'NO_OF_SUCCESS_TXN', 'NO_OF_FAILD_TXN', 'REJECT_REASON'),
    embedded('WGT_BULK_FILE_DETAIL'),
  ],
  ...reading,
});
