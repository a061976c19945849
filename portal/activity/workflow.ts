import { VABR } from '../../framework/core/registries';
import { requestEvents } from '../../framework/core/request-events';
import { CONFIRMATION_FORM } from '../../framework/forms/container-constants';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { provideServices } from '../../framework/forms/product-services';
import './card-requests';
import { processDialog } from './dialogs';
import { multiselectconfirm, showOutcomes, singleselectconfirm } from './outcome';
import { multitranselect } from './pre-confirmation';
import './row-menus';
import './usual-windows';
import type { ActionButtonConfig } from '../../framework/forms/action-button';

provideServices({
  processDialog,
  showOutcomes,
  showConfirmationWindow: singleselectconfirm.showConfirmationWindow,
  getConfirmationWindow: multiselectconfirm.getConfirmationWindow,
});

/**
 * These requests may change the list from which the form was opened, so that is loaded again. The last two end the summary of a file: its
 * maker would send salaries again that still seem to be rejected.
 */
const saves = ['SAVE_TXN', 'DRAFT_TXN', 'SAVE_TEMP', 'DEL_TEMP', 'CONFIRM_SUBMIT', 'CANCEL_TXN'];
for (const end of ['requestcomplete', 'requestexception'] as const) {
  requestEvents.registerHandler(end, ({ params }) => {
    if (saves.includes(String(params?.INPUT_ACTION))) multitranselect.activityWidReload();
  });
}

VABR.registerHandler('CONF_CLOSE', CONFIRMATION_FORM, (config: ActionButtonConfig) => VYRFORMCONTAINER.exit(config));
