// Payments that are kept to be made again.
import { ConfirmMsgWin } from '../../../framework/forms/confirmation';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { ask, agreed, text } from '../../shell/ask';
import { codesOf, get } from './fields';
import type { ActionButtonConfig } from '../../../framework/forms/action-button';

/** Deletes the template that the form shows, once the user has agreed. A "no" also leaves the form. */
export async function templateDelete({ formObj }: ActionButtonConfig): Promise<void> {
  const question = { title: text('CONFIRMATION'), message: text('LBL_TEMP_DELETE_MSG') };
  if (!(await agreed({ dialogType: 'WARNING', ...question }))) return VYRFORMCONTAINER.closeForm(formObj);
  const reply = await ask(codesOf(formObj, 'PMNT_TRNFR'), 'DEL_TEMP', {
    PARAM_MODE: 'INIT', TEMPLATE_REF_NO: get(formObj, 'INPUT_REFERENCE_NO'), INPUT_CUST_TYPE: 'C',
  });
  VYRFORMCONTAINER.closeForm(formObj);
  ConfirmMsgWin(reply);
}
