/*
 * Puts a container's apps in order and launches a chosen one. A widget app in a window opens at
 * once; an app of another kind needs a workspace, and nothing more happens until that has opened.
 * Then the handler registered for the app is run, and its answer becomes either the parameters of
 * an inline widget or the row for a service of the widget's menu. Two handlers are registered as
 * the module loads.
 */
import type { Params, Row } from '../binding';
import { binding } from '../core/binding';
import { appContainer, type AppRecord } from '../core/client-metadata/app-container';
import { entriesOf } from '../core/lists';
import { ACHR, ASHR } from '../core/registries';
import { VYRDOWNLOADMGR, downloadProvider } from '../core/script-sets';
import { isFunction } from '../core/vyr';
import { workspaceMetadata } from '../core/workspaces';
import { findItem, runItem } from './context-menu';
import type { MultiView } from './multi-view';

const isFavourite = ({ IS_FAV_APP }: AppRecord): boolean => IS_FAV_APP === 'Y';

/** The apps of a container: its own first, then the user's favourites. One of its own is marked as the first to look at. */
export function appsOf(widgetId: string, viewId = ''): AppRecord[] {
  const apps = entriesOf(appContainer.getAppContainerMetadata(widgetId)?.CHILD_APPS);
  const place = [workspaceMetadata.getCurrentWorkspaceId() ?? '', workspaceMetadata.getCurrentLayoutId(), widgetId, viewId] as const;
  // The registered choice wins over the app at position 1. If it names a favourite, no app is
  // marked, because the next line leaves favourites out.
  const first = ASHR.getHandler(...place) ?? apps.find((app) => !isFavourite(app) && Number(app.POSITION) === 1)?.APP_ID;
  // The records are copied, so the mark doesn't get into the container's metadata.
  const marked = apps.map((app) => ({ ...app, APP_DEFAULT_SELECT: !isFavourite(app) && app.APP_ID === first }));
  return [...marked.filter((app) => !isFavourite(app)), ...marked.filter(isFavourite)];
}

interface Shown {
  getWidgetContainer?(): { appMVRegistry: { getWidget(id: string): MultiView | undefined } } | undefined;
}
const widgetOnShow = (widgetId: string): MultiView | undefined =>
  (workspaceMetadata.getCurrentWorkspace() as Shown | undefined)?.getWidgetContainer?.()?.appMVRegistry.getWidget(widgetId);

/** How long the launch waits for the app's widget, in milliseconds. */
const patience = 30_000;

async function whenShown(widgetId: string): Promise<MultiView | undefined> {
  const end = Date.now() + patience;
  // Looks every 100 milliseconds, as a widget may be registered before it has its viewObj. When
  // the time is up the launch goes on with whatever is there, perhaps nothing.
  while (!widgetOnShow(widgetId)?.viewObj && Date.now() < end) await new Promise((done) => setTimeout(done, 100));
  return widgetOnShow(widgetId);
}

/** Runs the app's service: an item of the widget's row menu, for the row that the app's handler named. */
async function runService({ WIDGET_ID = '', SERVICE_ID = '' }: AppRecord, row: Row): Promise<void> {
  const widget = await whenShown(WIDGET_ID);
  const item = widget && findItem(widget.viewId, SERVICE_ID);
  if (item) runItem(item, widget.viewId, { data: row, json: row, that: widget });
}

/** Takes the user to where the app lives, and starts it. */
export async function launchApp(app: AppRecord): Promise<void> {
  const { APP_ID, APP_TYPE, RENDERER_TYPE, WORKSPACE_ID, LAYOUT_ID, WIDGET_ID = '', SERVICE_ID } = app;
  const handler = ACHR.getHandler(APP_ID);
  // The handler runs when this is called, not here: both calls stand after the wait for the
  // workspace. A handler that returns nothing counts as empty parameters.
  const answer = (): Params => (isFunction(handler) ? ((handler as () => Params | undefined)() ?? {}) : {});
  if (APP_TYPE === 'WIDGET' && RENDERER_TYPE === 'WINDOW')
    return binding().openWidget({ renderTo: 'INLINE', widgetId: WIDGET_ID, width: 500, height: 400 });
  if (!WORKSPACE_ID) return;
  await new Promise<void>((there) => binding().openWorkspace?.(WORKSPACE_ID, LAYOUT_ID, there));
  if (APP_TYPE === 'WIDGET' && RENDERER_TYPE === 'INLINE')
    return binding().openWidget({ renderTo: 'INLINE', widgetId: WIDGET_ID, extraParams: answer() });
  // The handler must run even for an app without a service, since what it does may be the whole
  // launch, as with APPLY_ONLINE below.
  const row = answer();
  if (SERVICE_ID) await runService(app, row);
}

ACHR.registerHandler('FUNDS_TRANSFER', () => {});
ACHR.registerHandler('APPLY_ONLINE', () =>
  VYRDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER']), async () => {
    // The form modules are loaded only now, once the scripts are there, and not together with this
    // module.
    const [{ FormManager }, { VYRFORMCONTAINER }] = await Promise.all([import('../forms/manager'), import('../forms/containers')]);
    const modelData = { APOE1_PRODUCT: ' ', APOE2_PRODUCT_TYPE: ' ', APOE4_CCY: ' ' };
    VYRFORMCONTAINER.getWindowByFormObj(
      new FormManager({ formId: 'FORM_APPLY_ONLINE', modelData, additionalConfig: { ENTRY_FORM: 'Y' } }),
      'CONTAINER_APPLY_ONLINE',
    );
  }),
);
