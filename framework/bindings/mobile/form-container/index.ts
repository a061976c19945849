import { prepareDialogs } from '../../../../platform';
import { PLCR } from '../../../core/component-registry';
import { LOGGER } from '../../../core/logger';
import './form-container.css';
import { formView } from './form-view';
import { formContainerAppRenderer } from './renderer';
import { formWrapper } from './wrapper';

PLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'APP' }, formContainerAppRenderer);
PLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'WINDOW' }, formContainerAppRenderer);
PLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, formWrapper);
PLCR.registerCmp({ COMP_TYPE: 'FORM' }, formView);

prepareDialogs().catch((error) => LOGGER.error('The dialogs are not at hand', error));
