/*
 * Registers a small window that asks for a template's name, its purpose and whether it is private,
 * then resumes the save that was begun on a payment. The button pressed there travels in
 * additionalConfig while the window is open. On SAVE_TEMP the answers are copied into the
 * payment's model and that same button goes to defaultActionBtnHandler, so the payment itself is
 * what gets saved.
 */
import { frameworkText } from '../../../../framework/core/bundles';
import { VABR } from '../../../../framework/core/registries';
import { defaultActionBtnHandler } from '../../../../framework/forms/actions';
import { VYRFORMCONTAINER } from '../../../../framework/forms/containers';
import { FormManager } from '../../../../framework/forms/manager';
import { EDIT_MODE } from '../../../../framework/forms/constants';
import { item, needed } from '../../../shell/items';
import { usualWindow } from '../../../shell/window';
import type { ActionButtonConfig } from '../../../../framework/forms/action-button';

const TEMPLATE_FORM = 'FORM_PAYMNT_TEMPLATE';
const TEMPLATE_CONTAINER = 'CONT_PAYMNT_TEMPLATE';
/**
 * This is only the checkbox's raw value. The payment holds TEMP as Y or N, and the two are
 * translated in templateForm and in the handler of SAVE_TEMP, which must agree.
 */
const PRIVATE = 'Private Template';

usualWindow({
  formId: TEMPLATE_FORM,
  title: frameworkText('LBL_TEMPLATE', 'Save as template'),
  items: [
    item('TEXT', 'INPUT_TMPLT_NAME', { ...needed, maxLength: 35, plainLbl: frameworkText('LBL_TEMPLATE_NAME', 'Name of the template') }),
    item('TEXT', 'INPUT_TMPLT_DESCPTN', { ...needed, maxLength: 70, plainLbl: frameworkText('LBL_TEMPLATE_PURPOSE', 'What it is for') }),
    item('CHECKBOX_GROUP', 'TEMP_ID', {
      displayNmKey: '',
      rawKeys: [frameworkText('LBL_TEMPLATE_PRIVATE', 'Only I may use it')],
      rawValues: [PRIVATE],
    }),
  ],
  containers: {
    [TEMPLATE_CONTAINER]: {
      SAVE_TEMP: frameworkText('LBL_TEMPLATE_SAVE', 'Save'),
      CANCEL_TEMP: { LABEL: frameworkText('LBL_BACK', 'Back'), ACTION_TYPE: 'NEGATIVE' },
    },
  },
});

/** What the template's window gets: the button that was pressed on the payment. */
interface TemplateRequest {
  pressed: ActionButtonConfig;
}

/** Asks for the template's name. The payment stays open behind this window. */
export function templateForm(formObj: FormManager, pressed: ActionButtonConfig): void {
  const { INPUT_TMPLT_NAME, INPUT_TMPLT_DESCPTN, TEMP } = formObj.getModelData();
  const additionalConfig: TemplateRequest = { pressed };
  // A payment whose TEMP is Y opens with the box ticked; with N or nothing it starts unticked.
  const TEMP_ID = TEMP === 'Y' ? PRIVATE : undefined;
  const form = new FormManager({
    formId: TEMPLATE_FORM,
    mode: EDIT_MODE,
    additionalConfig,
    modelData: { INPUT_TMPLT_NAME, INPUT_TMPLT_DESCPTN, TEMP_ID },
  });
  VYRFORMCONTAINER.getWindowByFormObj(form, TEMPLATE_CONTAINER, { EXIT_ACTION: 'CUSTOM' });
}

VABR.registerHandler('SAVE_TEMP', TEMPLATE_CONTAINER, ({ formObj }: ActionButtonConfig) => {
  // With a name or purpose missing, the window stays open and the payment is untouched.
  if (!formObj.isFormValid()) return;
  const { pressed } = formObj.additionalConfig as TemplateRequest;
  const { INPUT_TMPLT_NAME, INPUT_TMPLT_DESCPTN } = formObj.getModelData();
  // Others in the company can use the template, unless its maker has marked it as private.
  const TEMP = [formObj.model.getValue('TEMP_ID')].flat().includes(PRIVATE) ? 'Y' : 'N';
  // This must come before the pressed button goes on: that button carries the payment's form, and
  // the template's name reaches the save only through its model.
  Object.assign(pressed.formObj.model.md, { INPUT_TMPLT_NAME, INPUT_TMPLT_DESCPTN, TEMP });
  VYRFORMCONTAINER.closeForm(formObj);
  defaultActionBtnHandler(pressed);
});

// Nothing has to be undone here, since the answers reach the payment only in SAVE_TEMP.
VABR.registerHandler('CANCEL_TEMP', TEMPLATE_CONTAINER, ({ formObj }: ActionButtonConfig) => VYRFORMCONTAINER.closeForm(formObj));
