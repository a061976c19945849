// The entries in the list of registered billers: look at one, pay it, change it or delete it.
import { ConfirmMsgWin } from '../../framework/forms/confirmation';
import { agreed, ask, text } from '../shell/ask';
import { openForm } from '../shell/open';
import { activityLists } from '../shell/transactions';
import { deleteRecord } from '../payments/core/payee/register';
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

/** Opens a registered biller in the form that it was registered with. */
export async function editDeletePayee(container: string, row: Row, view: string, mode: 'edit' | 'view'): Promise<void> {
  const { DETAIL } = await findPayee(row, view);
  const isOlder = row.FORM_ID === utilityPayee.form;
  await openForm({
    ...(isOlder ? utilityPayee : newBiller),
    container: isOlder ? utilityPayee.container : container,
    mode: mode === 'view' ? 'view' : undefined,
    exit: mode === 'view' ? 'CLOSE' : 'CANCEL',
    set: { ...DETAIL, INPUT_MODE: view },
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
