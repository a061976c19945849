/*
 * Registers the shell and the widget frame that this binding draws with, then hands the desk its
 * code and three loaders. Lists, record kinds and apps are dynamic imports, so their modules are
 * requested only when a loader runs.
 */
import { PLCR } from '../../core/component-registry';
import { useDesk } from '../desktop/desk';
import '../responsive/responsive.css';
import './classic.css';
import { StackPortlet } from './frame';
import { StackFooter, StackHeader, StackViewport } from './shell';

PLCR.registerCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' }, StackViewport);
PLCR.registerCmp({ COMPONENT: 'APPLICATION_HEADER', LAYOUT: 'STACK' }, StackHeader);
PLCR.registerCmp({ COMPONENT: 'APPLICATION_FOOTER', LAYOUT: 'STACK' }, StackFooter);
PLCR.registerCmp({ COMP_TYPE: 'PORTLET' }, StackPortlet);

useDesk(
  { code: 'jqui' },
  {
    'list.js': () => import('./list'),
    'template.js': () => import('../responsive/record-kinds'),
    'app.js': () => Promise.all([import('./list'), import('../desktop/apps')]),
  },
);
