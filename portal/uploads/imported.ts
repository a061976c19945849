// The payments of an imported file are drafts until their maker sends some or all of them.
import { TRB } from '../../framework/core/bundles';
import { isResponseGiven, VYRREAUTHENTICATION } from '../../framework/forms/signing';
import { processDialog } from '../activity/dialogs';
import { listed, reload, selectedRecord, type ActivityWidget } from '../activity/records';
import { sendConfirmed } from '../activity/sending';
import { chosenTransactions } from '../activity/widgets';
import { getTxnDetailScreen } from '../payments/core/details';
import { codeParams, text, type Codes } from '../shell/ask';
import { get } from '../shell/fields';
import { defineForm, type Row, type Step } from '../shell/form';
import { eachOnce } from '../shell/list';
import { openForm } from '../shell/open';
import { askSignature } from './core';
import { fileImport } from '.';
import type { FormManager } from '../../framework/forms/manager';

/**
 * These come out as PAYMNT, FILEIMP and INIT, read from the menu entry so that both stay alike.
 * `index.ts` loads this module through import(), so `fileImport` has its value by now. A static
 * import there could run this line too early and throw.
 */
const codes: Codes = {
  product: 'PAYMNT',
  subProduct: fileImport.set.SUBPRODUCT_CODE,
  function: fileImport.set.FUNCTION_CODE,
  page: 'BLK_UPLOAD',
};

/**
 * Translates a list row into the names that the detail screen takes. `ACTION` goes in twice, as
 * the function code is passed under two names.
 */
export const showImported = (row: Row): Promise<void> =>
  getTxnDetailScreen(
    {
      REFERENCE_NO: row.TXN_REF_NUM,
      OD_VERSION_NO: row.INPUT_VER_NO,
      OD_STATUS: row.STATUS,
      INPUT_PRODUCT: row.PRODUCT,
      INPUT_SUB_PRODUCT: row.SUB_PRODUCT,
      INPUT_FUNCTION_CODE: row.ACTION,
      FUNCTION_CODE: row.ACTION,
      INPUT_HOST_CODE: row.INPUT_HOST_CODE,
      IS_ONLINE_BULK_PAYMNT: 'Y',
    },
    'DETAIL',
  );

/** Payments with these statuses need a signature. */
const isSigned = (status: unknown): boolean => ['RR', 'AO'].includes(String(status));

/** Shows a summary of the chosen payments. */
export async function submitImported(list: ActivityWidget, chosen: readonly Row[]): Promise<void> {
  const rows = eachOnce(chosen, ({ TXN_REF_NUM }) => TXN_REF_NUM);
  const say = (key: string): void => processDialog(text('LBL_MESSAGE_TITLE', TRB.CUSER), text(key, TRB.CUSER));
  // With nothing chosen `first` is undefined, so this must return before the lines below read its
  // country and status.
  const [first] = rows;
  if (!first) return say('MSG_NO_RECORD_SELECTED');
  // Comparing with the first row is enough: for countries A, A, B the third differs, and no form
  // is opened.
  if (rows.some((row) => row.INPUT_DEBIT_COUNTRY_COD !== first.INPUT_DEBIT_COUNTRY_COD)) return say('ERR_MULTI_COUNTRY_SUBMIT');
  // One that needs a signature is enough.
  const signed = rows.find(({ STATUS }) => isSigned(STATUS));
  const signature = signed && (await askSignature(signed));
  // The form gets the status of the payment that needs a signature, even if others come before it,
  // because `send` looks at this one status to decide whether a response is required.
  await openForm({
    form: 'FILEIMP_PENDSUB_PRECON',
    container: 'FILEIMP_PRECONF_ID',
    exit: 'CLOSE',
    set: { STATUS: (signed ?? first).STATUS },
    // `chosenIn` takes these two back out of the form's `additionalConfig`, so the names must
    // agree.
    extra: () => ({ rows, list }),
    prepare: (fm) => void (signature && VYRREAUTHENTICATION.addReauthForm(fm, signature)),
  });
}

const chosenIn = ({ additionalConfig }: FormManager): { rows: Row[]; list: ActivityWidget } => additionalConfig;

const send: Step = async (fm, button) => {
  // Stops before anything is sent if the signature is required but still missing.
  if (isSigned(get(fm, 'STATUS')) && !isResponseGiven(fm)) return false;
  const { rows, list } = chosenIn(fm);
  // All chosen payments go in one request, each as a record with its own row.
  await sendConfirmed({
    button: { ...button, actionCode: 'SUBMIT_IMPORT' },
    records: rows.map((row) => ({ ...selectedRecord(row, listed), row })),
    reloadList: () => reload(list),
    more: { ...codeParams(codes), PAGE_CODE_TYPE: codes.page },
  });
};

defineForm({
  formId: 'FILEIMP_PENDSUB_PRECON',
  on: {
    vyrafterinitialized: { form: { focus: 'PARAM2' } },
    vyrbeforeload: { ACT_SUMRY_PRECON_WIDGET: (fm) => chosenTransactions(chosenIn(fm).rows.map(({ TXN_REF_NUM }) => TXN_REF_NUM)) },
  },
  buttons: { FILEIMP_PRECONF_ID: { SUBMIT: [send] } },
});
defineForm({ formId: 'FILEIMP_CONFIRM_FORM' });
