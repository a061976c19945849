/*
 * Registers the responsive viewport, header and widget frame as components, and gives the desk
 * loaders that import the list, template and app code only when they are called.
 */
import { PLCR } from '../../core/component-registry';
import { useDesk } from '../desktop/desk';
import { JQTBSportlet } from './frame';
import { TabHeader } from './header';
import './responsive.css';
import { Viewport } from './viewport';

PLCR.registerCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' }, Viewport);
for (const LAYOUT of ['APP', 'TAB']) PLCR.registerCmp({ COMPONENT: 'APPLICATION_HEADER', LAYOUT }, TabHeader);
PLCR.registerCmp({ COMP_TYPE: 'PORTLET' }, JQTBSportlet);

useDesk(
  { code: 'jqtbs' },
  {
    'list.js': () => import('./list'),
    'template.js': () => import('./record-kinds'),
    'app.js': () => Promise.all([import('./list'), import('../desktop/apps')]),
  },
);
