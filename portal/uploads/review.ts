// Shows a file of payments to those who check and approve it: first somebody other than its maker confirms that it is right, then others sign.
import { VYRREAUTHENTICATION } from '../../framework/forms/signing';
import { get } from '../shell/fields';
import { defineForm, same, type Fill, type Form, type Row, type Rules } from '../shell/form';
import { firstIn } from '../shell/names';
import { openForm, type Opening } from '../shell/open';
import { amountWithCurrency } from '../shell/payment-data';
import { opened } from '../shell/saved';
import { askSignature } from './core';
import { accept, askReason, reject, type Mode } from './decisions';
import type { ActivityWidget } from '../activity/records';
import type { FormManager } from '../../framework/forms/manager';

/** Lists of files and lists of all transactions have different names for the same facts. */
const either =
  (...columns: string[]) =>
  (row: Row): unknown =>
    firstIn(row, columns);
const facts: Fill = {
  REF_NO: either('OD_D_REF_NO', 'TXN_REF_NUM'),
  OD_TXN_CY: either('OD_TXN_CY', 'TXN_CCY'),
  FILE_NAME: either('OD_FILE_NAME', 'FILE_NAME'),
  UPLOAD_DATE: 'OD_MAKER_DATE',
  // A file whose payments have several currencies has no sum.
  AMOUNT: ({ OD_FILE_AMOUNT, TXN_AMOUNT, OD_TXN_CY, TXN_CCY = '' }) => {
    const amount = OD_FILE_AMOUNT ?? TXN_AMOUNT;
    return amount ? amountWithCurrency(amount, OD_TXN_CY ?? TXN_CCY) : '';
  },
  NO_OF_TXN: either('OD_NO_OF_TRANS', 'NO_OF_TXN'),
  NO_OF_SUCCESS_TXN: either('ACCEPT_TRANS', 'NO_OF_SUCCESS_TXN'),
  NO_OF_FAILD_TXN: either('REJECT_TRANS', 'NO_OF_FAILD_TXN'),
  STATUS: either('OD_STATUS', 'STATUS'),
  UPLOAD_TYPE: either('UPLOAD_TYPE', 'ACTION_DISPVAL'),
  UPLOADED_BY: 'MAKER_NAME',
  // These are sent with the decision.
  ...same(
    'OD_PRODUCT_CODE',
    'OD_SUBPROD_CODE',
    'INPUT_FUNCTION_CODE',
    'INPUT_VER_NO',
    'TXN_STATUS',
    'UNIT_VALUE',
    'REJECT_REASON',
    'FILE_CHARGES',
  ),
  OD_D_REF_NO: either('OD_D_REF_NO', 'REF_NO'),
  DEBIT_ACCOUNT: 'TXN_FROM',
  VALUE_DATE: 'TXN_DATE',
  PURPOSE: 'TXN_PURPOSE',
};
const formFor = (kind: string): string => (kind === 'SALPAY' ? 'FORM_FILE_VER_PAYROLL' : 'FORM_FILE_VER');
/** For the window with the details of any transaction. */
export const fileDetails = ({ SUB_PRODUCT }: Row): Opening => ({ form: formFor(SUB_PRODUCT), container: '', mode: 'view', fill: facts });

const containers: Record<Mode, string> = { FILE_VERIFY: 'CONTAINER_FILE_VER', FILE_AUTH: 'CONTAINER_FILE_AUTH' };

/** Opens a file for a decision, or only to be read if the user can't decide on it. */
export async function openFile(mode: Mode, row: Row, list?: ActivityWidget): Promise<void> {
  const kind = row.OD_SUBPROD_CODE;
  if (!kind) return;
  const signature = await askSignature(row);
  await openForm(
    {
      form: formFor(kind),
      container: `${containers[mode]}${kind === 'SALPAY' ? '_PAY' : ''}`,
      mode: 'view',
      exit: 'CLOSE',
      fill: facts,
      extra: () => ({ ...row, mode, list }),
      ...(row.AUTH_FLAG === 'N' && { frame: { ACTIONS: [] } }),
      // Checking a file moves no money, so it needs no signature.
      prepare: (fm) =>
        void (mode === 'FILE_AUTH' && signature && row.AUTH_FLAG !== 'N' && VYRREAUTHENTICATION.addReauthForm(fm, signature)),
    },
    row,
  );
}

const ofFile = (fm: FormManager): Row => ({ INPUT_REF_NO: get(fm, 'REF_NO') || opened(fm).OD_D_REF_NO });
/** The list of a file's lines has another name in some forms. */
const lines: Rules = { vyrbeforeload: { WGT_BULK_FILE_DETAIL: ofFile, FILE_DET_WIDGET: ofFile, FILE_TXN: ofFile } };
/** What these forms show of a file. The window for banks that describe no form has the same rules. */
export const reading: Pick<Form, 'on' | 'shown'> = {
  on: lines,
  shown: {
    PURPOSE: (fm) => get(fm, 'PURPOSE'),
    REJECT_REASON: (fm) => get(fm, 'REJECT_REASON'),
    NO_OF_FAILD_TXN: (fm) => Number(get(fm, 'NO_OF_FAILD_TXN')),
  },
};
for (const formId of ['FORM_FILE_VER', 'FORM_FILE_VER_PAYROLL', 'FORM_FILE_VER_WPS', 'FORM_PAYROLL_DTL'])
  defineForm({ formId, ...reading });
const why = [askReason('FORM_REJREASON_FILEUPLOAD', 'CONTAINER_REJREASON_UPLOAD')];
const checks = { ACCEPT: [accept], REJECT: why };
const approval = { AUTHORIZE: [accept], REJECT: why };
defineForm({
  formId: 'FORM_REJREASON_FILEUPLOAD',
  buttons: {
    CONTAINER_FILE_VER: checks,
    CONTAINER_FILE_VER_PAY: checks,
    CONTAINER_FILE_AUTH: approval,
    CONTAINER_FILE_AUTH_PAY: approval,
    CONTAINER_REJREASON_UPLOAD: { SUBMIT: [reject('REJ_REASON')] },
  },
});
