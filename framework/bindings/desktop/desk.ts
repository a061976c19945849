// What the portals in a browser's window have in common: requests, windows, menus, forms, and the views that are no lists.
import type { Binding } from '../../binding';
import { useBinding } from '../../core/binding';
import { PLCR } from '../../core/component-registry';
import { scriptFiles } from '../../core/script-sets';
import { printForm } from '../../elements/print-form';
import { iframeAndAds } from '../../elements/widgets/iframe-view';
import '../../elements/widgets/widget-tools';
import { WindowDialog } from '../../elements/windows/dialog';
import { showAtFoot } from '../../elements/windows/foot-notice';
import { showNotice } from '../../elements/windows/notices';
import './desktop.css';
import './fresh-lists';
import { openHelp, openTerms } from './help';
import './leaving';
import { openMenu } from './menu';
import './search';
import { openNewWindow } from './new-window';
import { openWidget } from './open-widget';
import { requestEnd, requestStart } from './requests';
import { openRowMenu } from './row-menu';
import { leavePortal, logoutUser } from './session';
import { openWorkspace } from './shell';
import { requestFile } from './views/export';

// The view type sets this entry apart from the strip of apps, which is registered under the
// component type APP alone.
PLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'DIALOG' }, WindowDialog);
PLCR.registerCmp({ COMP_TYPE: 'IFRAME' }, iframeAndAds);
// The two ends of a request share one component type and differ only in SEQUENCE.
PLCR.registerCmp({ COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE: 'INIT' }, requestStart);
PLCR.registerCmp({ COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE: 'COMPLETE' }, requestEnd);

/**
 * Script names with functions, not promises: an import begins only when its function is called, so
 * filling the table loads nothing.
 */
type Files = Record<string, () => Promise<unknown>>;

// What the server's script sets stand for. Each is loaded when its first widget or form is opened.
const files: Files = {
  'chart.js': () => import('../../elements/charts/chart'),
  'chart-plugin.js': () => import('../../elements/charts/chart-library'),
  'template.js': () => import('./views/template'),
  'tree.js': () => import('./views/tree'),
  'calendar.js': () => import('./views/calendar'),
  'map.js': () => import('./views/map'),
  'ads.js': () => import('./views/ads'),
  'empty.js': () => import('./views/empty'),
  'org-chart.js': () => import('../../elements/org-chart'),
  'multi-app.js': () => import('./multi-widget'),
  'forms.js': () => import('../../forms/containers'),
  'fields.js': () => import('./fields'),
  'fields-rtl.js': () => import('./fields'),
  'form.js': () => import('./fields'),
  'form-container.js': () => import('./fields'),
};

/** Makes a binding the page's: its code, and what it does in its own way. */
export function useDesk(own: Pick<Binding, 'code'> & Partial<Binding>, ownFiles: Files): void {
  // The portal's own entries are spread last and replace the defaults of the same name, so a
  // portal that brings its own openMenu gets that one. The code has no default here, which is why
  // the type demands it.
  useBinding({
    hidesUnmarkedItems: true,
    openWidget,
    leaveContainer: (open) => open.close(),
    // Wrapped, so that arguments from the caller don't reach logoutUser; leavePortal below is
    // treated alike.
    logOut: () => logoutUser(),
    leavePortal: () => leavePortal(),
    openWorkspace,
    openMenu,
    openRowMenu,
    openNewWindow,
    showNotice,
    showAtFoot,
    // The promise is dropped: callers get nothing back and can't wait for the help to open.
    openHelp: (file) => void openHelp(file),
    openTerms,
    printForm: (fm, title) => void printForm(fm, title),
    requestFile,
    ...own,
  });
  // A portal's loader replaces the shared one of the same name, so its own tree.js would be used
  // instead of the view here. Several names may lead to one module, as with the fields, which the
  // browser evaluates just once.
  for (const [name, load] of Object.entries({ ...files, ...ownFiles })) scriptFiles.set(name, load);
}
