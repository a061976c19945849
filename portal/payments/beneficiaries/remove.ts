// Deletes a beneficiary from the company's list. Somebody else has to approve that.
import { isTrial } from '../../../framework/core/request';
import { ConfirmMsgWin } from '../../../framework/forms/confirmation';
import { agreed, text } from '../../shell/ask';
import { activityLists } from '../../shell/transactions';
import { beneficiaries } from '../core/codes';
import { deleteRecord } from '../core/payee/register';
import { defineButtons, type Row } from '../../shell/form';
import { opened } from '../../shell/saved';
import { close } from '../../shell/steps';

/** Tells the user that the request was sent. A beneficiary that was changed before has another text. */
export function deleteActionSuccess(reply: Row, name = ''): void {
  const infix = Number(reply.INPUT_VER_NO) > 0 && reply.INPUT_TXN_STATUS === 'RA' ? '_EDIT_' : '_';
  const key = `LBL_${reply.PAYMENT_VALUE}${infix}RA`;
  // The bank may have no text for this kind of beneficiary.
  const who = text(key, 'PRODFUN') === key ? name : text(key, 'PRODFUN');
  // Nobody has to approve that a rejected one goes.
  const said = reply.INPUT_TXN_STATUS === 'DE' ? text('LBL_DELT_SUBMIT_MSG', 'CUSER') : text('TXN_DEL_BENE_REQ');
  const MESSAGE = isTrial(reply) ? text(`SIMULATION_USER_MSG_${reply.INPUT_FUNCTION_CODE}${infix}`) : `${who} ${said}`;
  const header = {
    OD_REF_NO: reply.OD_REF_NO ?? reply.BENE_REF_NO,
    OD_STATUS: `${reply.INPUT_FUNCTION_CODE}_DE`,
    OD_FUNCTION_ID: `${reply.PAYMENT_VALUE}${infix}RA`,
    MESSAGE,
  };
  ConfirmMsgWin({ TXN_HEADER_DATA: { TXN_HEADER_DATA: header } });
  activityLists.reload();
}

/** Returns `false` if the user doesn't agree. */
export async function removeBeneficiary(row: Row, mode: string): Promise<false | void> {
  const name = row.ACCO_NAME || row.ACCOUNT_NAME || row.BENE_ID || '';
  const question = `${text('LBL_BENE_DELETE_MSG')} ${name}`;
  if (!(await agreed({ dialogType: 'WARNING', title: text('LBL_CONFIRMATION'), message: question }))) return false;
  deleteActionSuccess(
    await deleteRecord(beneficiaries, row.OD_REF_NO, row, { INPUT_MODE: mode, INPUT_CUST_TYPE: 'C', INPUT_CHANNEL_ID: '3' }),
    name,
  );
}

defineButtons({
  CONTAINER_PAYMNT_BENE_DEL: {
    DELETE: [
      async (fm, button) => {
        if ((await removeBeneficiary(fm.getModelData(), opened(fm).DELETES)) !== false) close(fm, button);
      },
    ],
  },
});
