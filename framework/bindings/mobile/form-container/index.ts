import { PLCR } from '../../../core/component-registry';
import './form-container.css';
import { formView } from './form-view';
import { formContainerAppRenderer } from './renderer';
import { formWrapper } from './wrapper';

PLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'APP' }, formContainerAppRenderer);
PLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'WINDOW' }, formContainerAppRenderer);
PLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, formWrapper);
PLCR.registerCmp({ COMP_TYPE: 'FORM' }, formView);
