/*
 * Registers one renderer for form containers in both the APP and the WINDOW layout, and starts
 * preparing the dialogs on import.
 */
import { prepareDialogs } from '../../../../platform';
import { PLCR } from '../../../core/component-registry';
import { LOGGER } from '../../../core/logger';
import './form-container.css';
import { formContainerAppRenderer } from './renderer';

PLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'APP' }, formContainerAppRenderer);
PLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'WINDOW' }, formContainerAppRenderer);

// Nothing waits for this promise, so a failure is logged here instead of surfacing as an unhandled
// rejection.
prepareDialogs().catch((error) => LOGGER.error('The dialogs are not at hand', error));
