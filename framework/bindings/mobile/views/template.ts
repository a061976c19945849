/*
 * Importing this registers ListView as the component for the type TEMPLATE.
 */
import { PLCR } from '../../../core/component-registry';
import { ListView } from './list-view';

PLCR.registerCmp({ COMP_TYPE: 'TEMPLATE' }, ListView);
