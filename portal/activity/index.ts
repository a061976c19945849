import { VABR } from '../../framework/core/registries';
import { CONFIRMATION_FORM } from '../../framework/forms/container-constants';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { provideServices } from '../../framework/forms/product-services';
import { multiselectconfirm, processDialog, singleselectconfirm } from './outcome';
import type { ActionButtonConfig } from '../../framework/forms/action-button';

provideServices({
  processDialog,
  showConfirmationWindow: singleselectconfirm.showConfirmationWindow,
  getConfirmationWindow: multiselectconfirm.getConfirmationWindow,
});

VABR.registerHandler('CONF_CLOSE', CONFIRMATION_FORM, (config: ActionButtonConfig) => VYRFORMCONTAINER.exit(config));
