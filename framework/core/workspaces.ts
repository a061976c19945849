import { getTextFromBundle, PRB } from './bundles';
import { entriesOf, withoutGaps } from './lists';
import { LOGGER, tellGap } from './logger';
import { preferences, systemPreferences } from './preferences';

export interface WidgetRecord {
  WIDGET_ID: string;
  /** One channel ID, several joined by commas, or "A" for all. */
  WI_CHANNEL_ID?: string;
  WGT_TITLE?: string;
  WIDGET_BUNDLE_KEY?: string;
  WGT_HEADER_IND?: string;
  RESIZE_IND?: string;
  WIDGET_PXL_HT?: string | number;
  NO_OF_ROWS?: string | number;
  APPS_IN_A_ROW?: string;
  DEFAULT_WIDGET_IND?: string;
  CLOSED_IND?: string;
  VER_NO?: string | number;
  BLOCK_POSITION?: string;
  POSITION?: string;
  /** "Y" for a container of several apps. */
  CONTAINER_FLAG?: string;
}

export interface LayoutRecord {
  LAYOUT_ID: string;
  LAYOUT_DISPLAY_NM: string;
  LD_BUNDLE_KEY?: string;
  LD_CHANNEL_ID?: string;
  LAYOUT_LAYOUT?: string;
  LAYOUT_PROPORTION?: string;
  CHILD_WIDGETS?: WidgetRecord[];
}

/** An entry of a workspace's menu. */
export interface MenuRecord {
  item_id: string;
  display_key_nm: string;
  child_nodes?: MenuRecord[];
  /** "N" for an entry that does something. */
  container_flag?: string;
  /** The form container that it opens. Without one, a product has registered what happens. */
  container_id?: string;
  od_product_code?: string;
  od_subprod_code?: string;
  od_function_code?: string;
}

export interface WorkspaceRecord {
  WORKSPACE_ID: string;
  WORKSPACE_DISPLAY_NM: string;
  BUNDLE_KEY?: string;
  SYSTEM_WORKSPACE_IND?: string;
  /** The system workspace that this one stands for. */
  SYSTEM_WORKSPACE_ID?: string;
  WORKSPACE_LAYOUT?: string;
  /** Key of a heading that the phone's menu shows above the workspace and those that follow. */
  MENU_HEADING?: string;
  WORKSPACE_ACTIVATE_HANDLER?: string;
  CHILD_LAYOUTS?: LayoutRecord[];
  /** Only the desktop shows these menus. */
  MENUS?: MenuRecord[];
}

interface WorkspaceTab {
  itemId: string;
  title?: string;
}
interface WorkspaceManager {
  items: WorkspaceTab[];
  getActiveTab(): WorkspaceTab | null | undefined;
}

interface DockedApp {
  WORKSPACE_ID: string;
  ITEM_ID: string;
}

let workspaces: WorkspaceRecord[] = [];
let applicationLayout = '';
let contextRoot = '';
let currentWorkspaceId = '';
let currentLayoutId = '';
let currentWorkspace: object | undefined;
let manager: WorkspaceManager | undefined;
let workspaceComponent: object | undefined;
let appDock: object | undefined;
let changeAcceptable = true;
let containerChildren: WidgetRecord[] = [];
const dockedApps: DockedApp[] = [];

const textOr = (raw: string, bundle = PRB.getFWBundleKey()): string => PRB.getBundleValue(bundle, raw) || raw;
export const workspaceTitle = ({ BUNDLE_KEY = '', WORKSPACE_DISPLAY_NM: name }: WorkspaceRecord): string =>
  getTextFromBundle(BUNDLE_KEY, name);
/** A layout may have a bundle of its own. Where that lacks the title, the workspace's has it. */
export const layoutTitle = ({ LD_BUNDLE_KEY = '', LAYOUT_DISPLAY_NM: name }: LayoutRecord, workspace?: WorkspaceRecord): string =>
  PRB.getBundleValue(LD_BUNDLE_KEY, name) ?? getTextFromBundle(workspace?.BUNDLE_KEY ?? PRB.getFWBundleKey(), name);
const layoutsOf = (workspace?: WorkspaceRecord): LayoutRecord[] => workspace?.CHILD_LAYOUTS ?? [];
const widgetsOf = (layout?: LayoutRecord): WidgetRecord[] => layout?.CHILD_WIDGETS ?? [];
const byId = (workspaceId?: string) => workspaces.find(({ WORKSPACE_ID }) => WORKSPACE_ID === workspaceId);
const allWidgets = (): WidgetRecord[] => workspaces.flatMap(layoutsOf).flatMap(widgetsOf);

/** Whether a channel text names the channel. Callers let "A" (all channels) pass by themselves. */
export const getDeviceFilter = (channels: string | undefined, channelId: string): boolean =>
  Boolean(channels) && channels!.split(',').includes(channelId);

const isShownHere = (channels?: string): boolean => channels === 'A' || getDeviceFilter(channels, systemPreferences.getDevice());

/** The parts of a page that this device shows. The bank hardly wants an empty page, so the console says why it is empty. */
function shownHere<Part>(page: string, parts: Part[], field: keyof Part & string): Part[] {
  const shown = parts.filter((part) => isShownHere(part[field] as string | undefined));
  if (!shown.length) tellGap(`${page} is empty: nothing in it has the ${field} "A" or "${systemPreferences.getDevice()}".`);
  return shown;
}

function getCurrentWorkspaceId(): string | undefined {
  const first = workspaces[0]?.WORKSPACE_ID ?? '';
  const workspace = byId(currentWorkspaceId || (manager ? manager.getActiveTab()?.itemId : first));
  return workspace?.SYSTEM_WORKSPACE_ID || workspace?.WORKSPACE_ID;
}

function getUpdatedWS(): WorkspaceRecord | undefined {
  const current = getCurrentWorkspaceId();
  if (!current) return undefined;
  return workspaces.findLast((workspace) => workspace.WORKSPACE_ID === current || workspace.SYSTEM_WORKSPACE_ID === current);
}

const getUpdatedLayoutDef = (layoutId: string, workspaceId?: string): LayoutRecord | undefined =>
  layoutsOf(workspaceId ? byId(workspaceId) : getUpdatedWS()).find(({ LAYOUT_ID }) => LAYOUT_ID === layoutId);

const widgetOf = (widgetId: string, layoutId: string): WidgetRecord | undefined =>
  widgetsOf(getUpdatedLayoutDef(layoutId)).find(({ WIDGET_ID }) => WIDGET_ID === widgetId);

function getCurrentWorkspaceTitle(): string {
  const [first] = workspaces;
  if (!first || manager?.items[0]?.itemId === 'MASTER_PANEL') return '';
  return textOr(manager?.getActiveTab()?.title ?? first.WORKSPACE_DISPLAY_NM, first.BUNDLE_KEY);
}

function getWorkspaceIndex(workspaceId: string): number {
  const index = workspaces.findIndex(({ WORKSPACE_ID }) => WORKSPACE_ID === workspaceId);
  if (index < 0) return 0;
  // The card layout puts its master card first.
  return preferences.getLayout() === 'CARD' ? index + 1 : index;
}

function deleteCustomWorkspaceById(workspaceId: string): void {
  removeFirst(workspaces, ({ WORKSPACE_ID }) => WORKSPACE_ID === workspaceId);
  if (manager) removeFirst(manager.items, ({ itemId }) => itemId === workspaceId);
}

function removeFirst<T>(list: T[], matches: (item: T) => boolean): void {
  const index = list.findIndex(matches);
  if (index >= 0) list.splice(index, 1);
}

const getWidgetsByWorkspaceId = (workspaceId: string): WidgetRecord[] => layoutsOf(byId(workspaceId)).flatMap(widgetsOf);

const getAppsByLayoutId = (workspaceId: string, layoutId: string): WidgetRecord[] => {
  const layout = layoutsOf(byId(workspaceId)).find(({ LAYOUT_ID }) => LAYOUT_ID === layoutId);
  return layout ? shownHere(`Layout ${layoutId}`, widgetsOf(layout), 'WI_CHANNEL_ID') : [];
};

const getClosedAppByLayoutId = (layoutId: string, workspaceId?: string): WidgetRecord[] =>
  widgetsOf(getUpdatedLayoutDef(layoutId, workspaceId)).filter(({ CLOSED_IND }) => CLOSED_IND === 'Y');

function updateWidgetDef(layoutId: string, widgetId: string, changes: Partial<WidgetRecord>): void {
  for (const widget of widgetsOf(getUpdatedLayoutDef(layoutId))) {
    if (widget.WIDGET_ID === widgetId) Object.assign(widget, changes);
  }
}

/** Takes over what the user moved or opened again: only the first layout of the list counts. */
function setUpdatedWS([layout]: { Layout_ID: string; Widgets: WidgetRecord[] }[]): void {
  for (const widget of layout?.Widgets ?? []) {
    updateWidgetDef(layout.Layout_ID, widget.WIDGET_ID, { ...widget, CLOSED_IND: 'N' });
  }
}

function upgradeWidgetVersion(widgetId: string, version: string | number): void {
  for (const widget of allWidgets().filter(({ WIDGET_ID }) => WIDGET_ID === widgetId)) {
    widget.VER_NO = version;
    LOGGER.info(`Upgrading version of ${widgetId} to ${version}. `);
  }
}

/** The user's workspaces, their layouts and widgets. Changes live as long as the page. */
export const workspaceMetadata = {
  setWorkspaces: (received: WorkspaceRecord | WorkspaceRecord[]): void => void (workspaces = entriesOf(withoutGaps(received))),
  /** "CARD", "EXCARD", "MENULAYOUT", "MENU", "TAB", "TABLE_TOP" or "APP". */
  setApplicationLayout: (layout: string): void => void (applicationLayout = layout),
  getApplicationLayout: () => applicationLayout,
  /** Stands before the paths of servlets and files, which begin with "/". */
  setContextRoot: (path: string): void => void (contextRoot = path),
  getContextRoot: () => contextRoot,

  getWorkspaces: (): readonly WorkspaceRecord[] => workspaces,
  getWorkSpaceById: byId,
  getSystemWorkspaces: (): string[] =>
    workspaces.filter(({ SYSTEM_WORKSPACE_IND }) => SYSTEM_WORKSPACE_IND === 'Y').map(({ WORKSPACE_ID }) => WORKSPACE_ID),
  /** JSON text, as the preferences screen takes it. */
  getWorkspacesDetail: (): string =>
    JSON.stringify(
      workspaces.map(({ WORKSPACE_ID, WORKSPACE_DISPLAY_NM, SYSTEM_WORKSPACE_IND, BUNDLE_KEY }) => ({
        WORKSPACE_ID,
        WORKSPACE_DISPLAY_NM: textOr(WORKSPACE_DISPLAY_NM, BUNDLE_KEY),
        SYSTEM_WORKSPACE_IND,
      })),
    ),
  getWorkspaceIndex,
  deleteCustomWorkspaceById,

  setCurrentWorkspaceId: (workspaceId: string): void => void (currentWorkspaceId = workspaceId),
  getCurrentWorkspaceId,
  getCurrentWorkspaceTitle,
  getUpdatedWS,
  setCurrentWorkspace: (component: object): void => void (currentWorkspace = component),
  getCurrentWorkspace: (): object | undefined => currentWorkspace ?? manager?.getActiveTab() ?? undefined,
  setWorkspaceManager: (component: WorkspaceManager | undefined): void => void (manager = component),
  /** Absent on bindings that show one workspace at a time. */
  getWorkspaceManager: () => manager,

  /** The layouts that this device shows. */
  getLayoutsForWS: (workspaceId = getCurrentWorkspaceId()): LayoutRecord[] => {
    const workspace = byId(workspaceId);
    return workspace ? shownHere(`Workspace ${workspaceId}`, layoutsOf(workspace), 'LD_CHANNEL_ID') : [];
  },
  getUpdatedLayoutDef,
  setCurrentLayoutId: (layoutId: string): void => void (currentLayoutId = layoutId),
  getCurrentLayoutId: () => currentLayoutId,

  /** All widgets, also those that this device doesn't show. */
  getWidgetsByWorkspaceId,
  /** The widgets that this device shows. */
  getAppsByLayoutId,
  getAppByLayoutId: (workspaceId: string, layoutId: string, appId: string): WidgetRecord | undefined =>
    getAppsByLayoutId(workspaceId, layoutId).find(({ WIDGET_ID }) => WIDGET_ID === appId),
  getClosedAppByLayoutId,
  getClosedAppCountByLayoutId: (layoutId: string): number => getClosedAppByLayoutId(layoutId).length,
  getCurrentWidgetTitleByID(workspaceId: string, widgetId: string): string | undefined {
    const widget = getWidgetsByWorkspaceId(workspaceId).find(({ WIDGET_ID }) => WIDGET_ID === widgetId);
    return widget && textOr(widget.WGT_TITLE ?? '', widget.WIDGET_BUNDLE_KEY);
  },

  getResizeInd: (widgetId: string, layoutId: string) => widgetOf(widgetId, layoutId)?.RESIZE_IND,
  getWidgetHeaderInd: (widgetId: string, layoutId: string): boolean => widgetOf(widgetId, layoutId)?.WGT_HEADER_IND !== 'N',
  getWidgetHtOnRows: (widgetId: string, layoutId: string) => widgetOf(widgetId, layoutId)?.NO_OF_ROWS,
  getNumberOfApps: (widgetId: string, layoutId: string): number => Number(widgetOf(widgetId, layoutId)?.APPS_IN_A_ROW) || 3,
  getDefaultWidgetInd: (widgetId: string, layoutId: string): boolean => widgetOf(widgetId, layoutId)?.DEFAULT_WIDGET_IND === 'Y',
  getWidgetHtInPixels: (widgetId: string, layoutId?: string) =>
    (layoutId ? widgetOf(widgetId, layoutId) : allWidgets().find(({ WIDGET_ID }) => WIDGET_ID === widgetId))?.WIDGET_PXL_HT,

  updateWidgetDef,
  setUpdatedWS,
  upgradeWidgetVersion,
  getDeviceFilter,

  /** False while a layout's widgets are laid out: a caller that wants to switch workspaces asks again later. */
  setWorkspaceChangeAcceptable: (acceptable: boolean): void => void (changeAcceptable = acceptable),
  getWorkspaceChangeAcceptable: () => changeAcceptable,
  /** The component that the transaction mask covers. */
  setWorkspaceComponent: (component: object): void => void (workspaceComponent = component),
  getWorkspaceComponent: () => workspaceComponent,
  setAppDock: (component: object): void => void (appDock = component),
  getAppDock: () => appDock,
  addToCatalogCache: (entry: DockedApp): void => void dockedApps.push(entry),
  /** The list itself: callers take entries out of it. */
  getCatalogCache: () => dockedApps,
  setContainerChildWgtMD: (widgets: WidgetRecord[]): void => void (containerChildren = widgets),
  getContainerChildWgtMD: () => containerChildren,
};
