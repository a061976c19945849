// Shows a transaction of an imported list in the form that it belongs to.
import { headerOf } from '../../../framework/forms/confirmation';
import { TXN_HEADER_FORM } from '../../../framework/forms/container-constants';
import { DIR_TOP } from '../../../framework/forms/constants';
import { ask, text, told, type Codes } from '../../shell/ask';
import { openForm } from '../../shell/open';
import { findForm } from '../../shell/transactions';
import { getFormIdForCrit } from './codes';
import type { Row } from '../../shell/form';

async function openDetails(reply: Row, row: Row, mode: string): Promise<void> {
  // The payment mode picks the form: a mode "X" looks up "X_FORM". A reply without DETAIL gives
  // "undefined_FORM", which ends in the error dialog unless the table has such a key.
  const form = getFormIdForCrit()[`${reply.DETAIL?.PAYMENT_MODE}_FORM`];
  if (!form) return void told({ dialogType: 'ERROR', title: text('LBL_ERROR_TITLE'), message: text('ERR_SORRY_MSG_FOR_FAIL', 'CUSER') });
  // Later spreads win in `set`: the bank's DETAIL overrides the list's row, and the header
  // overrides both. The form opens as "view" whatever `mode` says; `mode` itself is just passed on
  // in MODE.
  await openForm({
    form,
    sets: findForm(form)?.sets,
    container: 'CONT_TRAN_SUM_DETAILS',
    exit: 'CLOSE',
    mode: 'view',
    set: { ...row, ...reply.DETAIL, ...headerOf(reply) },
    extra: { FORM_ID: form, MODE: mode, RESPONSE: reply },
    prepare: (fm) => fm.addForm({ formId: TXN_HEADER_FORM, mode: 'view', direction: DIR_TOP }),
  });
}

/**
 * The list's row supplies the codes for the question, so each transaction is asked for under its
 * own product. Its version number goes along with the reference.
 */
export async function getTxnDetailScreen(row: Row, mode: string): Promise<void> {
  const codes: Codes = {
    product: row.INPUT_PRODUCT,
    subProduct: row.INPUT_SUB_PRODUCT,
    function: row.INPUT_FUNCTION_CODE,
    page: 'PMNT_TRNFR',
  };
  const reply = await ask<Row>(codes, 'GET_TXN', { INPUT_REFERENCE_NO: row.REFERENCE_NO, INPUT_VER_NO: row.OD_VERSION_NO, MODE: mode });
  await openDetails(reply, row, mode);
}
