import { useBinding } from '../../core/binding';
import { PLCR } from '../../core/component-registry';
import { scriptFiles } from '../../core/script-sets';
import { makeMonth } from '../../elements/month';
import { printForm } from '../../elements/print-form';
import '../../elements/widgets/widget-tools';
import { WindowDialog } from '../../elements/windows/dialog';
import './desktop.css';
import { desktopFrame } from './frame';
import './fresh-lists';
import { openHelp, openTerms } from './help';
import { openMenu } from './menu';
import { openNewWindow } from './new-window';
import { openWidget } from './open-widget';
import { requestEnd, requestStart } from './requests';
import { openRowMenu } from './row-menu';
import { leavePortal, logoutUser } from './session';
import { ApplicationContainer, openWorkspace } from './shell';
import { requestFile } from './views/export';

PLCR.registerCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' }, ApplicationContainer);
PLCR.registerCmp({ COMP_TYPE: 'PORTLET' }, desktopFrame);
PLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'DIALOG' }, WindowDialog);
PLCR.registerCmp({ COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE: 'INIT' }, requestStart);
PLCR.registerCmp({ COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE: 'COMPLETE' }, requestEnd);

useBinding({
  code: 'ext',
  openWidget,
  leaveContainer: (open) => open.close(),
  logOut: () => logoutUser(),
  leavePortal: () => leavePortal(),
  openWorkspace,
  openMenu,
  openRowMenu,
  makeMonth,
  openNewWindow,
  openHelp: (file) => void openHelp(file),
  openTerms,
  printForm: (fm, title) => void printForm(fm, title),
  requestFile,
});

// What the server's script sets stand for. Each is loaded when its first widget or form is opened.
const files: Record<string, () => Promise<unknown>> = {
  'chart.js': () => import('../../elements/charts/chart'),
  'chart-plugin.js': () => import('../../elements/charts/chart-library'),
  'list.js': () => import('./views'),
  'template.js': () => import('./views/template'),
  'tree.js': () => import('./views/tree'),
  'calendar.js': () => import('./views/calendar'),
  'map.js': () => import('./views/map'),
  'ads.js': () => import('./views/ads'),
  'empty.js': () => import('./views/empty'),
  'org-chart.js': () => import('../../elements/org-chart'),
  'app.js': () => Promise.all([import('./views'), import('./apps')]),
  'multi-app.js': () => import('./multi-widget'),
  'forms.js': () => import('../../forms/containers'),
  'fields.js': () => import('./fields'),
  'fields-rtl.js': () => import('./fields'),
  'form.js': () => import('./fields'),
  'form-container.js': () => import('./fields'),
};
for (const [name, load] of Object.entries(files)) scriptFiles.set(name, load);
