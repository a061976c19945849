// Payments that are kept to be made again.
import { ConfirmMsgWin } from '../../../framework/forms/confirmation';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { agreed, save, text } from '../../shell/ask';
import { codesOf, get } from './fields';
import type { ControllerReply } from '../../../framework/core/request';
import type { FormManager } from '../../../framework/forms/manager';
import type { ActionButtonConfig } from '../../../framework/forms/action-button';

export const askToDelete = (fm: FormManager): Promise<ControllerReply> =>
  save(codesOf(fm, 'PMNT_TRNFR'), 'DEL_TEMP', { PARAM_MODE: 'INIT', TEMPLATE_REF_NO: get(fm, 'INPUT_REFERENCE_NO'), INPUT_CUST_TYPE: 'C' });

/** Deletes the template that the form shows, once the user has agreed. A "no" also leaves the form. */
export async function templateDelete({ formObj }: ActionButtonConfig): Promise<void> {
  const question = { title: text('CONFIRMATION'), message: text('LBL_TEMP_DELETE_MSG') };
  if (!(await agreed({ dialogType: 'WARNING', ...question }))) return VYRFORMCONTAINER.closeForm(formObj);
  const reply = await askToDelete(formObj);
  VYRFORMCONTAINER.closeForm(formObj);
  ConfirmMsgWin(reply);
}
