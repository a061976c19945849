// The entries in the list of registered billers: look at one, pay it, change it or delete it.
import { asList } from '../../framework/core/lists';
import { ConfirmMsgWin } from '../../framework/forms/confirmation';
import { ifAnswered } from '../shell/answers';
import { agreed, ask, text } from '../shell/ask';
import { pick, same, type Fill } from '../shell/fill';
import { openForm } from '../shell/open';
import { activityLists } from '../shell/transactions';
import { deleteRecord } from '../payments/core/payee/register';
import { numbered } from './billers';
import { billers, billPayment, newBiller, utilityPayee } from '.';
import type { Row } from '../shell/form';

/** Opens a payment to this biller. */
export const getBillPayFormWithBillerDtls = (row: Row, MODE: string): Promise<void> =>
  openForm({
    ...billPayment,
    exit: 'CLOSE',
    title: () => text(`LBL_${billPayment.form}`),
    extra: { FORM_ID: billPayment.form, MODE, WGT_REC: { ...row } },
  });

/** The bank's record of a biller. Its reference has two names, depending on the list. */
async function findPayee({ REFERENCE_NO, OD_REF_NO }: Row, view: string): Promise<Row> {
  const reference = REFERENCE_NO || OD_REF_NO;
  return ask<Row>({ ...billers, page: 'BILFRM' }, 'VIEW_INIT_ACTION', {
    INPUT_LANGUAGE_ID: 'en_US',
    INPUT_REFERENCE_NO: reference,
    REFERENCE_NO: reference,
    INPUT_MODE: view,
    IGNORE_MASKING: true,
  });
}

/** What the list says of a biller, as both forms call it. */
const listed: Fill = {
  ...same('PAYEE_NICKNAME', 'UTILITY_PROVIDER_NAME', 'UTILITY_TYPE', 'SERVICE_DESCRIPTION', 'UTILITY_ACC_NUMBER'),
  ...same('JOMPAY_REF1', 'JOMPAY_REF2', 'JOMPAY_BILLER_NAME', ...numbered('DATA_FLD_CODE'), ...numbered('DATA_FLD_VALUE')),
  REFERENCE_NO: ({ REFERENCE_NO, OD_REF_NO }) => REFERENCE_NO || OD_REF_NO,
  BILLER_ALIAS: 'PAYEE_NICKNAME',
  BILLER_COUNTRY: 'PAYEE_COUNTRY',
  BILLPAY_TYPE: ({ BILL_PAY_CATEGORY, PAYEE_CATEGORY }) => BILL_PAY_CATEGORY || PAYEE_CATEGORY,
  BILLER_NAME: 'UTILITY_PROVIDER_NAME',
  BILLER_TYPE: ({ SERVICE_TYPE_CODE, UTILITY_TYPE }) => SERVICE_TYPE_CODE || UTILITY_TYPE,
  BILLER_CODE: 'PAYEE_BILLER_ID',
  JOMPAY_BILLER_CODE: 'PAYEE_BILLER_ID',
};

/** Opens a registered biller in the form that it was registered with. To read it, what the list says is enough. */
export async function editDeletePayee(container: string, row: Row, view: string, mode: 'edit' | 'view'): Promise<void> {
  const asked = findPayee(row, view);
  const reply = mode === 'view' ? await ifAnswered(asked) : await asked;
  const known: Row = { ...pick(row, listed), ...asList(reply?.DETAIL)[0] };
  const isOlder = row.FORM_ID ? row.FORM_ID === utilityPayee.form : !known.BILLPAY_TYPE;
  await openForm({
    ...(isOlder ? utilityPayee : newBiller),
    container: isOlder && mode === 'edit' ? utilityPayee.container : container,
    mode: mode === 'view' ? 'view' : undefined,
    exit: mode === 'view' ? 'CLOSE' : 'CANCEL',
    set: { ...known, INPUT_MODE: view },
    extra: { mode },
  });
}
export const showPayee = (row: Row): Promise<void> => editDeletePayee('CONT_BILLER_VIEW', row, 'AUTH_VIEW', 'view');

/** Adds the names under which requests expect the row's values. */
const withServiceFields = (row: Row): Row =>
  Object.assign(row, {
    CONSUMER_NUMBER: row.UTILITY_ACC_NUMBER ?? '',
    SERVICE_PROVIDER: row.UTILITY_PROVIDER_NAME ?? '',
    SERVICE_DETAILS: row.SERVICE_DESCRIPTION ?? '',
    SERVICE_TYPE: row.UTILITY_TYPE ?? '',
  });

/** Changes a biller, or deletes it if the user agrees. Both wait for somebody else's approval. */
export async function contextValidation(row: Row, mode: 'AUTH_EDIT' | 'AUTH_DELETE'): Promise<void> {
  if (mode === 'AUTH_EDIT') return editDeletePayee(newBiller.container, row, mode, 'edit');
  const message = `${text('LBL_PAYEEDELETEMSG')} ${row.PAYEE_NICKNAME ?? ''}`;
  if (!(await agreed({ title: text('LBL_MESSAGE'), message }))) return;
  ConfirmMsgWin(await deleteRecord(billers, row.REFERENCE_NO || row.OD_REF_NO, withServiceFields(row), { INPUT_MODE: mode }));
  activityLists.reload();
}
