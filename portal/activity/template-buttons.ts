// A saved template to be read, and the buttons for what can be done with it.
import { VABR } from '../../framework/core/registries';
import { TXN_DETAILS } from '../../framework/forms/container-constants';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { isAvailable } from '../../framework/views/context-menu';
import { formFor, onTemplate, openTemplateForm } from '../payments/from-existing';
import { showFailure } from '../shell/ask';
import { findForm } from '../shell/transactions';
import { usualButtons } from './detail-buttons';
import type { ActionButtonConfig } from '../../framework/forms/action-button';
import type { Row } from '../shell/form';

for (const [actionId, open] of Object.entries(onTemplate)) {
  VABR.registerHandler(actionId, TXN_DETAILS, ({ formObj }: ActionButtonConfig) => {
    const template = formObj.getModelData();
    VYRFORMCONTAINER.closeForm(formObj);
    open(template, findForm(formObj.formId)?.form).catch(showFailure);
  });
}

/** The row may say what its user may do with the template. */
export async function showTemplate(row: Row): Promise<void> {
  const { ACTIONS = [] } = await VYRFORMCONTAINER.loadMetadata(TXN_DETAILS);
  const offered = usualButtons.TMP.filter((actionId) => isAvailable(row, actionId) !== false);
  const frame = { ACTIONS: ACTIONS.filter(({ ACTION_ID }) => offered.includes(ACTION_ID)) };
  await openTemplateForm(row, formFor(row), 'view', 'TEMPLATE', 'view', { container: TXN_DETAILS, frame });
}
