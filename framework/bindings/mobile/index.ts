/*
 * Sets up the phone version of the portal as a side effect of being imported. It registers the
 * components under the types they are looked up by, gives the core one object of functions for
 * what differs by device, and maps the server's script names to modules. Imports without a name
 * matter too: `./help`, for one, registers the listener that `openNewWindow` relies on. Heavier
 * parts are imported dynamically, so they are fetched only when first needed.
 */
import { useBinding } from '../../core/binding';
import { PLCR } from '../../core/component-registry';
import { scriptFiles } from '../../core/script-sets';
import { printForm } from '../../elements/print-form';
import { portlet } from '../../elements/widgets/frame';
import { iframeAndAds } from '../../elements/widgets/iframe-view';
import { widgetListener } from '../../elements/widgets/widget-listener';
import '../../elements/widgets/widget-tools';
import { ApplicationContainer } from './application';
import { openPage } from './bank-page';
import { contextMenuRenderer } from './context-menu';
import { dynamicWidgetManager } from './dynamic-widgets';
import './help';
import { showWorkspaceMenu } from './home-menu';
import { layoutContainer, stackPortal } from './layouts';
import { leavePortal, logoutUser } from './logout';
import { openMenu } from './menu';
import { beforeAjax, postAjax } from './request-hooks';
import './styles/index.css';
import { workspaceContainer, workspacehandler } from './workspaces';

PLCR.registerCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' }, ApplicationContainer);
PLCR.registerCmp({ COMP_TYPE: 'WORKSPACE_CONTAINER' }, workspaceContainer);
PLCR.registerCmp({ COMP_TYPE: 'PARENT_LAYOUT_CONTAINER' }, layoutContainer);
PLCR.registerCmp({ COMP_TYPE: 'PORTAL', LAYOUT: 'STACK' }, stackPortal);
PLCR.registerCmp({ COMP_TYPE: 'PORTLET' }, portlet);
PLCR.registerCmp({ COMP_TYPE: 'IFRAME' }, iframeAndAds);
// The two listeners share a type and are told apart by `SEQUENCE`: one is for the start of a
// request, the other for its completion.
PLCR.registerCmp({ COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE: 'INIT' }, beforeAjax);
PLCR.registerCmp({ COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE: 'COMPLETE' }, postAjax);

useBinding({
  code: 'jqm',
  openWidget: dynamicWidgetManager,
  leaveContainer: (open) => open.close(),
  logOut: logoutUser,
  leavePortal,
  openWorkspace(workspaceId, layoutId, there) {
    // The undefined arguments hold the places of optional parameters, so that the layout id lands
    // in the sixth position.
    workspacehandler.activateWorkspace(workspaceId, undefined, undefined, undefined, true, layoutId);
    // Called as soon as `activateWorkspace` returns. Nothing here waits for work it may still have
    // under way.
    there?.();
  },
  showWorkspaceMenu,
  openMenu,
  openPage,
  // `void` drops the result, so callers can't wait for the printing to finish.
  printForm: (fm, title) => void printForm(fm, title),
  // The module is fetched at the first call. Later calls get the same loaded module, but the file
  // still opens asynchronously.
  openFile: (address) => void import('./bank-file').then(({ openFile }) => openFile(address)),
  // A phone opens no further windows; what it has of them is the help.
  openNewWindow: (_path, name) => void (name === 'helpwin' && widgetListener.raiseEvent('help', {})),
  // The row's menu is found by the view's id, and the view itself travels along as `that`.
  openRowMenu: (that, row) => contextMenuRenderer.getContextMenu(that.viewId, row, undefined, { that }),
  drawGroupedList: (list) =>
    void import('./views/grouped-list').then(({ renderCustomGroupingGrid }) => renderCustomGroupingGrid.initiate(list)),
});

// What the server's script sets stand for. Each is loaded when its first widget or form is opened.
const files: Record<string, () => Promise<unknown>> = {
  'list.js': () => import('./views/list'),
  'app.js': () => Promise.all([import('./views/group'), import('./views/icons')]),
  'chart.js': () => import('../../elements/charts/chart'),
  'chart-plugin.js': () => import('../../elements/charts/chart-library'),
  'template.js': () => import('./views/template'),
  'org-chart.js': () => import('../../elements/org-chart'),
  'multi-app.js': () => import('./multi-app'),
  'forms.js': () => import('../../forms/containers'),
  'fields.js': () => import('./fields'),
  'fields-rtl.js': () => import('./fields'),
  'form.js': () => import('./fields'),
  'form-container.js': () => import('./fields'),
};
// This stores only the loaders and fetches nothing yet. Several names may share a module:
// `fields.js`, `form.js` and `form-container.js` all import `./fields`, which is evaluated once
// however many of them are requested.
for (const [name, load] of Object.entries(files)) scriptFiles.set(name, load);
