// Templates: payments that are kept to be made again.
import { frameworkText } from '../../../../framework/core/bundles';
import { ConfirmMsgWin } from '../../../../framework/forms/confirmation';
import { VYRFORMCONTAINER } from '../../../../framework/forms/containers';
import { defaultActionBtnHandler } from '../../../../framework/forms/actions';
import { agreed, confirmed, save, text } from '../../../shell/ask';
import { usualPlace } from '../../../shell/bars';
import { defineButtons, type Step, type Steps } from '../../../shell/form';
import { showAccepted } from '../../../shell/outcome';
import { clear, drop, needs } from '../../../shell/steps';
import { activityLists } from '../../../shell/transactions';
import { getHostForSubProd } from '../codes';
import { noSchedule } from '../schedule/rules';
import { codesOf, get } from '../../../shell/fields';
import type { ControllerReply } from '../../../../framework/core/request';
import type { FormManager } from '../../../../framework/forms/manager';
import type { ActionButtonConfig } from '../../../../framework/forms/action-button';

/**
 * Both callers await this before they close the form, so if the request throws, the form stays
 * open.
 */
const askToDelete = (fm: FormManager): Promise<ControllerReply> =>
  save(codesOf(fm, 'PMNT_TRNFR'), 'DEL_TEMP', { PARAM_MODE: 'INIT', TEMPLATE_REF_NO: get(fm, 'INPUT_REFERENCE_NO'), INPUT_CUST_TYPE: 'C' });

/** Deletes the template in the form if the user agrees. If not, the form closes as well. */
export async function templateDelete({ formObj }: ActionButtonConfig): Promise<void> {
  const question = { title: text('CONFIRMATION'), message: text('LBL_TEMP_DELETE_MSG') };
  if (!(await agreed({ dialogType: 'WARNING', ...question }))) return VYRFORMCONTAINER.closeForm(formObj);
  // The bank may answer with no more than the reference.
  const deleted = { reference: get(formObj, 'INPUT_REFERENCE_NO'), status: 'DE', functionCode: codesOf(formObj).function };
  const reply = await askToDelete(formObj);
  VYRFORMCONTAINER.closeForm(formObj);
  showAccepted(deleted, reply);
}

/**
 * These codes are spread after the button's own in changeStored and therefore win. The user
 * presses EDIT_TEMP, but the default handler gets SAVE_TEMP as the action.
 */
const templateCodes = (fm: FormManager): Partial<ActionButtonConfig> => {
  const { product, subProduct, function: functionCode } = codesOf(fm);
  // An empty host code becomes undefined. The key is still there, so it also replaces a host code
  // that the button had.
  const hostCode = getHostForSubProd(subProduct) || undefined;
  return { productCode: product, subProdCode: subProduct, functionCode, hostCode, pageCode: 'PMNT_TRNFR', actionCode: 'SAVE_TEMP' };
};

/** Saves a template that was opened to be changed. */
const changeStored = (button: ActionButtonConfig): void => defaultActionBtnHandler({ ...button, ...templateCodes(button.formObj) });

/**
 * Unlike templateDelete, a "no" leaves the form open here, and the activity lists are reloaded
 * after a deletion.
 */
const deleteTemplate: Step = async (fm) => {
  if (!(await confirmed('LBL_TEMPLATE_DELETE_MSG', 'LBL_MESSAGE'))) return;
  const { function: functionCode } = codesOf(fm);
  const reply = await askToDelete(fm);
  // The confirmation is put together here from the reply's reference and a fixed status of DE. The
  // function code picks the text: a code of ABC would read TXN_CONF_ABC_TEMPLATE.
  const TXN_HEADER_DATA = {
    OD_REF_NO: reply.TEMPLATE_REF_NO,
    OD_STATUS: 'DE',
    INPUT_TXN_STATUS: 'DE',
    OD_FUNCTION_ID: functionCode,
    MESSAGE: text(`TXN_CONF_${functionCode}_TEMPLATE`),
  };
  VYRFORMCONTAINER.closeForm(fm);
  // The header stands after the spread, so it replaces one that came with the reply. It is nested
  // twice under the same name, the shape in which headers of accepted transactions arrive.
  ConfirmMsgWin({ ...reply, TXN_HEADER_DATA: { TXN_HEADER_DATA } });
  activityLists.reload();
};

/**
 * The order matters: the debit account and the schedule are looked at before the last step hands
 * the form to the save.
 */
const changeTemplate: Steps = [
  drop('RATE_CONV_11', 'RATE_CONV_12'),
  needs('ERR_INPUT_DEBIT_ORG_ACC_NO', 'INPUT_DEBIT_ORG_ACC_NO'),
  noSchedule('LBL_TEMP_NOT_POSSIBLE'),
  (_fm, button) => changeStored(button),
];
// A bank may have another place for this, or none.
usualPlace('CONTAINER_TEMPLATE_EDIT', '', { EDIT_TEMP: frameworkText('LBL_TEMPLATE_SAVE', 'Save') });
usualPlace('CONTAINER_TEMPLATE_DEL', '', { DELETE: frameworkText('LBL_DELETE', 'Delete') });
// Both containers for changing a template share one list of steps, so an edit to changeTemplate
// affects both.
defineButtons({
  CONTAINER_TEMPLATE_EDIT: { EDIT_TEMP: changeTemplate, CLEAR: [clear()] },
  TXN_TEMP_REEDIT_CON_ID: { EDIT_TEMP: changeTemplate },
  CONTAINER_TEMPLATE_DEL: { DELETE: [deleteTemplate] },
});
