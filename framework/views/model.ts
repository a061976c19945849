import type { Params } from '../binding';
import { Observable } from '../core/events';
import { withoutGaps } from '../core/lists';
import { tellGap } from '../core/logger';
import { preferences, systemPreferences } from '../core/preferences';
import { ajax, type ControllerReply, type RawReply, type RequestOptions } from '../core/request';
import { AppMetadata, columnsForDevice } from './metadata';
import type { AccountGroup, ColumnRecord, ContextMenuList, ViewMetadata, ViewRecord, ViewsListEntry } from './metadata';

export type * from './metadata';
export { AppMetadata } from './metadata';
/** What a view raises its events on: the multi-view of its widget. */
export type { MultiView as AppEvents } from './multi-view';

type Options = RequestOptions<ControllerReply<ViewRecord>>;

interface MetadataRequest {
  params: Params;
  scope?: unknown;
  successhandler?(success: true, reply: ControllerReply<ViewRecord>, options: Options): void;
  failurehandler?(success: true, reply: RawReply, options: Options): void;
  /** The server answered, but with no view. */
  missinghandler?(): void;
}

const framework = {
  PAGE_CODE_TYPE: 'VDF_CODE',
  PRODUCT_NAME: 'CUSER',
  INPUT_PRODUCT: 'CUSER',
  INPUT_SUB_PRODUCT: 'CUSER',
  INPUT_FUNCTION_CODE: 'VSBLTY',
  __LISTVIEW_REQUEST: 'Y',
  INPUT_LANGUAGE_ID: 'en_US',
};

const ofKind =
  (...kinds: string[]) =>
  (record?: ViewRecord): boolean =>
    kinds.includes(record?.VIEW_MD?.FLD_VIEW_TYPE ?? '');

/** What the bank did with a view, and the view that it comes from. */
interface PreferenceChange extends Partial<ViewsListEntry> {
  PREF_ACTION?: string;
  WIDGET_ID?: string;
  SYSTEM_VIEW_ID?: string;
  IS_DEFAULT_VIEW?: string;
}

/** The page's one memory of widget and view metadata, and the one place that asks the server for it. */
class MultiViewModel extends Observable {
  /** View ID to context menu; other code reads it. */
  readonly contextList: Record<string, ContextMenuList> = Object.create(null);

  private readonly views = new Map<string, ViewRecord>();
  private readonly viewsLists = new Map<string, ViewsListEntry[]>();
  private readonly defaultViews = new Map<string, string>();
  private readonly multiWidgets = new Map<string, ViewRecord>();
  private accountGroups: AccountGroup[] = [];

  readonly isListView = ofKind('LIST', 'PAGING', 'CLASSIC_GRID', 'TREEGRID');
  readonly isPropertyListView = ofKind('PROPERTY');
  readonly isGroupView = ofKind('GROUP', 'ADVGROUP');
  readonly isChartView = ofKind('CHART');
  readonly isTreeView = ofKind('TREE');
  readonly isOrgView = ofKind('ORG');
  readonly isMapView = ofKind('MAP');
  readonly isCalendarView = ofKind('CALENDAR');
  readonly isFormView = ofKind('FORM');
  readonly isAdsView = ofKind('ADS');
  readonly isIFrameView = ofKind('IFRAME');

  initAjaxReq({ params, scope, successhandler, failurehandler, missinghandler }: MetadataRequest): void {
    ajax<ControllerReply<ViewRecord>>({
      params: { ...framework, ...params },
      success: (reply, options) => {
        if (reply && this.store(withoutGaps(reply.response?.value), options.params ?? {}))
          return successhandler?.call(scope, true, reply, options);
        const { INPUT_ACTION, WIDGET_ID } = params;
        tellGap(`Widget ${WIDGET_ID} stays away: the reply to ${INPUT_ACTION} has no VIEW_MD with a VIEW_ID in its response.value.`);
        missinghandler?.call(scope);
      },
      failure: (reply, options) => failurehandler?.call(scope, true, reply, options),
    });
  }

  /** False for a reply without a view. */
  private store(value: ViewRecord | undefined, { INPUT_ACTION, WIDGET_ID }: Params): boolean {
    const { VIEW_MD: view } = value ?? {};
    const viewId = view?.VIEW_ID;
    if (!value || !viewId) return false;
    // What the bank needn't say: most views are lists, and one that nobody has shaped is its own origin.
    view.FLD_VIEW_TYPE ||= 'LIST';
    view.SYSTEM_VIEW_ID ||= viewId;
    if (value.CONTEXT_MENU_LIST?.length) this.setContextMenuList(viewId, value.CONTEXT_MENU_LIST);
    if (INPUT_ACTION === 'INIT_VIEW') this.addViewMeta(viewId, value);
    if (INPUT_ACTION === 'INIT_HEADER_ACTION') {
      this.setViews(String(WIDGET_ID), value);
      this.setAccGrpList(value);
    }
    return true;
  }

  getView = (viewId: string): ViewRecord | undefined => this.views.get(viewId);

  /** The stored record itself: callers change fields in place. */
  getViewMetaData = (viewId: string): ViewMetadata | undefined => this.views.get(viewId)?.VIEW_MD;

  addViewMeta(viewId: string, record: ViewRecord): void {
    this.views.set(viewId, record);
  }

  getDefaultView = (widgetId: string): string | undefined => this.defaultViews.get(widgetId);
  /** False also after its view was changed: then the bank is asked again. */
  isWidgetExist = (widgetId: string): boolean => this.views.has(this.getDefaultView(widgetId) ?? '');

  setViews(widgetId: string, record: ViewRecord): void {
    const viewId = record.VIEW_MD?.VIEW_ID;
    if (!viewId) return;
    this.setViewsList(widgetId, record);
    this.defaultViews.set(widgetId, viewId);
    this.addViewMeta(viewId, record);
  }

  /**
   * The default view and the users' own ones. Of the bank's other views only the one that the default is made of: without it, a user whose own
   * view opens first would never see all rows again.
   */
  setViewsList(widgetId: string, { VIEWS_LIST = [], VIEW_MD }: ViewRecord): void {
    this.viewsLists.set(
      widgetId,
      VIEWS_LIST.filter(
        (view) => view.DEFAULT_VIEW_IND === 'Y' || view.OD_USER_NO !== '-1' || (view.VIEW_ID && view.VIEW_ID === VIEW_MD?.SYSTEM_VIEW_ID),
      ),
    );
  }

  getViewsList = (widgetId: string): ViewsListEntry[] => this.viewsLists.get(widgetId) ?? [];

  setContextMenuList(viewId: string, list: ContextMenuList): void {
    this.contextList[viewId] = list;
  }

  getContextMenuList = (viewId: string): ContextMenuList | undefined => this.contextList[viewId];

  setAccGrpList({ ACC_GRP_LIST = [] }: ViewRecord): void {
    this.accountGroups = ACC_GRP_LIST;
  }

  getAccGrpList = (): AccountGroup[] => this.accountGroups;

  getColumnList = (record?: ViewRecord): ColumnRecord[] => columnsForDevice(record);

  /** The view that the widget shows, as the phone reads it. */
  getViewDefinition(widgetId: string): AppMetadata {
    return new AppMetadata(this.getView(this.getDefaultView(widgetId) ?? '') ?? {});
  }

  isWidgetEntitled(widgetId: string): boolean {
    const systemView = this.getViewMetaData(this.getDefaultView(widgetId) ?? '')?.SYSTEM_VIEW_ID;
    return this.getViewsList(widgetId).find(({ VIEW_ID }) => VIEW_ID === systemView)?.IS_ENTITLED === 'Y';
  }

  setMultiWidgetMd(widgetId: string, record: ViewRecord): void {
    this.multiWidgets.set(widgetId, record);
  }

  getMultiWidgetMd = (widgetId: string): ViewRecord | undefined => this.multiWidgets.get(widgetId);

  /** An inquiry widget's views are answered by a server class of their own. */
  isSearchMode = (widgetId: string): boolean => this.getViewsList(widgetId).some((view) => Boolean(view.INQUIRY_SUPPORT_CLASS));

  isSystemView = ({ OD_USER_NO, OD_GCIF }: ViewsListEntry): boolean => OD_USER_NO === '-1' && OD_GCIF === '-1';

  /** Keeps the memory true to the server after the user saved or deleted a view. */
  widgetPrfChanged(result: PreferenceChange): void {
    const { PREF_ACTION, WIDGET_ID: widgetId = '', VIEW_ID: viewId } = result;
    if (!viewId) return;
    if (result.IS_DEFAULT_VIEW === 'Y') this.defaultViews.set(widgetId, viewId);
    // The bank's own view opens first when no other does.
    else if (result.SYSTEM_VIEW_ID && this.getDefaultView(widgetId) === viewId) this.defaultViews.set(widgetId, result.SYSTEM_VIEW_ID);
    const others = this.getViewsList(widgetId).filter(({ VIEW_ID }) => VIEW_ID !== viewId);
    if (PREF_ACTION === 'PREF_SAVE_ACTION') this.views.delete(viewId);
    if (PREF_ACTION === 'PREF_DELETE_ACTION') {
      this.viewsLists.set(widgetId, others);
      this.views.delete(viewId);
      delete this.contextList[viewId];
    }
    if (PREF_ACTION === 'PREF_SAVE_NEW_ACTION') {
      const { VIEW_DISPLAY_NM, OD_USER_NO = '', OD_GCIF = '' } = result;
      const added = { VIEW_ID: viewId, VIEW_DISPLAY_NM, OD_USER_NO, OD_GCIF, IS_ENTITLED: 'Y', CUSTOMIZE_IND: 'Y' };
      this.viewsLists.set(widgetId, [...others, added]);
    }
  }
}

export const TMM = new MultiViewModel();

type Receive = (metadata: AppMetadata) => void;

function wrap(record: ViewRecord, version: string | number): AppMetadata {
  const metadata = new AppMetadata(record);
  metadata.setVersionNo(version);
  return metadata;
}

/** A single widget's metadata, asked for once per page. `failure` hears when there is none to be had. */
export function getAppMetadata(
  widgetId: string,
  version: string | number,
  callback: Receive,
  receiver?: unknown,
  failure?: () => void,
): void {
  const answer = () => {
    const record = TMM.getView(TMM.getDefaultView(widgetId) ?? '');
    if (record) callback.call(receiver, wrap(record, version));
  };
  if (TMM.isWidgetExist(widgetId)) return answer();
  TMM.initAjaxReq({
    params: { INPUT_ACTION: 'INIT_HEADER_ACTION', WIDGET_ID: widgetId, VER_NO: version },
    successhandler: answer,
    failurehandler: () => failure?.call(receiver),
    missinghandler: () => failure?.call(receiver),
  });
}

const containers = new Map<string, AppMetadata>();

/** A container widget's layout and children, asked for once per page. */
export function getMultiAppMetadata(
  widgetId: string,
  version: string | number,
  callback: Receive,
  receiver?: unknown,
  failure?: () => void,
): void {
  const known = containers.get(widgetId);
  if (known) return callback.call(receiver, known);
  ajax<ControllerReply<ViewRecord>>({
    params: {
      ...framework,
      INPUT_ACTION: 'INIT_MULTI_HEADER_ACTION',
      WIDGET_ID: widgetId,
      VER_NO: version,
      ...(systemPreferences.getFramework() !== 'jqm' && { INPUT_LANGUAGE_ID: preferences.getPrimaryLang() }),
    },
    success(reply) {
      const record = withoutGaps(reply?.response?.value);
      if (!record) return failure?.call(receiver);
      const metadata = wrap(record, version);
      containers.set(widgetId, metadata);
      TMM.setMultiWidgetMd(widgetId, record);
      callback.call(receiver, metadata);
    },
    failure: () => failure?.call(receiver),
  });
}
