// Decisions on a file that the user has read: it is right, it may leave, or it goes back with a reason.
import { isResponseGiven } from '../../framework/forms/signing';
import { jsonData } from '../../framework/forms/submission';
import { filed, listed, reload, selectedRecord, type ActivityWidget, type SelectedRecord } from '../activity/records';
import { sendConfirmed } from '../activity/sending';
import { codeParams } from '../shell/ask';
import { get } from '../shell/fields';
import { isComplete, type Row, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { opened } from '../shell/saved';
import type { ActionButtonConfig } from '../../framework/forms/action-button';
import type { FormManager } from '../../framework/forms/manager';

export type Mode = 'FILE_VERIFY' | 'FILE_AUTH';

/** The file's row, and the list from which it was opened. */
interface Opened extends Row {
  mode?: Mode;
  list?: ActivityWidget;
  /** The form with the file, if this one only asks for the reason. It stays open until the file is rejected. */
  detail?: FormManager;
}

type Key = 'ACCEPT' | 'REJECT' | 'DELETE';
const actionFor = (mode: Mode, key: Key): string =>
  ({ ACCEPT: mode === 'FILE_AUTH' ? 'AUTH_TXN' : 'VERIFY', REJECT: 'REJECT_TXN', DELETE: 'DEL_TXN' })[key];

/** Lists of files may have names of their own. */
const uploaded = { ...filed, TXN_REF_NUM: ['OD_D_REF_NO', 'BENE_REFERENCE_NO'], ACTION: 'INPUT_FUNCTION_CODE' };
const fileIn = (row: Row): SelectedRecord => selectedRecord(row, row.OD_REF_NO ? filed : row.TXN_REF_NUM ? listed : uploaded);

/**
 * Files about another company, whose customer number stands where others have the paying account. They are decided on at a page of their
 * own, which knows them by their reference alone.
 */
const aboutCompanies = ['VASUPL', 'EPFUPL', 'PYFUPL'];

/** Sends one decision about the file that the form was opened for. */
async function decide(fm: FormManager, button: ActionButtonConfig, key: Key, signature: Row = {}, reason = ''): Promise<void> {
  const { mode = 'FILE_AUTH', list, detail, ...row }: Opened = opened(fm);
  const file = fileIn(row);
  const { OD_D_REF_NO = file.TXN_REF_NUM, INPUT_VER_NO, TXN_STATUS, DEBIT_ACC_NO } = row;
  // One container serves all kinds of files, so the codes come from the row. A list of a single kind may have none: then the button's count.
  const { PRODUCT: product = button.productCode, SUB_PRODUCT: subProduct = button.subProdCode, ACTION = button.functionCode } = file;
  await sendConfirmed({
    button: { ...button, actionCode: actionFor(mode, key) },
    records: [{ ...file, PRODUCT: product, SUB_PRODUCT: subProduct, ACTION, row }],
    reloadList: () => reload(list),
    behind: detail,
    more: {
      ...codeParams({ product, subProduct, function: ACTION }),
      MODE: mode,
      ACTION_KEY: key,
      INPUT_REFERENCE_NO: OD_D_REF_NO,
      INPUT_VER_NO,
      TXN_STATUS,
      OD_REJECT_REASON: reason,
      ...(aboutCompanies.includes(subProduct) && {
        PAGE_CODE_TYPE: 'SCF_ACTY',
        SELECTED_RECORDS: OD_D_REF_NO,
        ...(DEBIT_ACC_NO && { INPUT_CIF: DEBIT_ACC_NO, INPUT_CVA: DEBIT_ACC_NO }),
      }),
      ...jsonData({ ...fm.getModelData(), ...signature }),
    },
  });
}

const signatureOf = ({ PARAM1, PARAM2, AUTH_TYPE }: Row): Row => ({ PARAM1, PARAM2, AUTH_TYPE });

export const accept: Step = async (fm, button) => {
  if (!isResponseGiven(fm) || !(await isComplete(fm))) return false;
  await decide(fm, button, 'ACCEPT');
};
export const remove: Step = (fm, button) => decide(fm, button, 'DELETE');

/** Opens the form for the reason of a rejection, with the signature that was typed. A rejection needs none, as it moves no money. */
export const askReason =
  (form: string, container: string): Step =>
  (fm) => {
    const [row, values] = [opened(fm), fm.getModelData()];
    // A form that wasn't opened from a list's row has the file in its own values.
    const decided = fileIn(row).TXN_REF_NUM ? row : values;
    return openForm({ form, container, exit: 'CANCEL', extra: () => ({ ...decided, ...signatureOf(values), detail: fm }) });
  };
/** Rejects the file. `field` has the reason. */
export const reject =
  (field: string): Step =>
  async (fm, button) => {
    if (!(await isComplete(fm))) return false;
    await decide(fm, button, 'REJECT', signatureOf(opened(fm)), get(fm, field));
  };
