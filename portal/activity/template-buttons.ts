// The buttons in the details of a saved template.
import { VABR } from '../../framework/core/registries';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { contextTemplateForm, openTemplateForm } from '../payments/menus';
import { showFailure } from '../shell/ask';
import { findForm } from '../shell/transactions';
import type { ActionButtonConfig } from '../../framework/forms/action-button';
import type { Row } from '../shell/form';

/** By function code and sub-product. */
const forms = new Map(
  Object.entries({
    CRIFT_BKSIFT: 'FORM_PAYMNT_CRIFT',
    CRIBT_BKSIBT: 'FORM_PAYMNT_CRIBT_T',
    CRRNTS_BKSRNT: 'FORM_PAYMNT_CRRNTS',
    CRTTT_TELTRF: 'FORM_PAYMNT_CRTTT',
  }),
);
const templateFormOf = ({ FORM_ID, INPUT_FUNCTION_CODE, INPUT_SUB_PRODUCT }: Row): string =>
  findForm(FORM_ID)?.form ?? forms.get(`${INPUT_FUNCTION_CODE}_${INPUT_SUB_PRODUCT}`) ?? '';

const actions: Record<string, (template: Row, formId: string) => Promise<void>> = {
  CNTX_INIT_TRANSACTIO: (template, formId) => openTemplateForm(template, formId, 'INIT', 'TEMPLATE'),
  CNTX_TEMP_EDIT: (template, formId) => contextTemplateForm(template, formId, 'EDIT_TEMP', 'TEMPLATE'),
  CNTX_TEMP_DELETE: (template, formId) => openTemplateForm(template, formId, 'view', 'TEMPLATE', 'view'),
};

export function offerTemplateActions(containerId: string): void {
  for (const [actionId, open] of Object.entries(actions)) {
    VABR.registerHandler(actionId, containerId, ({ formObj }: ActionButtonConfig) => {
      const template = formObj.getModelData();
      VYRFORMCONTAINER.closeForm(formObj);
      open(template, templateFormOf(template)).catch(showFailure);
    });
  }
}
