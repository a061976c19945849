/*
 * Makes ListView the component for these four types of list.
 */
import { PLCR } from '../../../core/component-registry';
import { ListView } from './list-view';

for (const COMP_TYPE of ['LIST', 'PAGING', 'CLASSIC_GRID', 'ADVGROUP']) PLCR.registerCmp({ COMP_TYPE }, ListView);
