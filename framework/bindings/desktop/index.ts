/*
 * Registers the desktop's application container and widget frame on import, then gives `useDesk`
 * the loaders that fetch views and apps only when called.
 */
import { PLCR } from '../../core/component-registry';
import { useDesk } from './desk';
import { desktopFrame } from './frame';
import { ApplicationContainer } from './shell';

PLCR.registerCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' }, ApplicationContainer);
PLCR.registerCmp({ COMP_TYPE: 'PORTLET' }, desktopFrame);

useDesk(
  { code: 'ext', closeOnlyLeaves: true },
  { 'list.js': () => import('./views'), 'app.js': () => Promise.all([import('./views'), import('./apps')]) },
);
