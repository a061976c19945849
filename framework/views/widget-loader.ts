/*
 * Takes a widget from its configuration to a place in its container. Constructing an Apps starts
 * the chain: requestMetadata fetches the metadata, processApp gets the scripts and the forms'
 * rules, and initializePortlet makes the frame and hands it over. A widget that is itself a
 * container skips the change event, the product's own view and the forms.
 */
import type { WidgetContainer, WidgetFrame } from '../binding';
import { PLCR } from '../core/component-registry';
import { LOGGER, tellGap } from '../core/logger';
import { VFLR } from '../core/registries';
import { VYRDOWNLOADMGR, downloadProvider } from '../core/script-sets';
import type { WidgetRecord } from '../core/workspaces';
import { getAppMetadata, getMultiAppMetadata, type AppMetadata, type ViewMetadata } from './model';
import { MultiView, VWEC, type ExtraParamsHandler, type MultiViewConfig } from './multi-view';

/** Widget ID to a product's own view of that widget. */
export const appRegisterMap = new Map<string, (config: object) => unknown>();

export interface AppsConfig extends Omit<MultiViewConfig, 'widgetId' | 'viewId'> {
  widgetConfig: WidgetRecord & { extraParamsHandler?: ExtraParamsHandler; extraParams?: MultiViewConfig['extraParams'] };
  widgetContainer: WidgetContainer;
  workspaceID?: string;
}

/** The form that a view consists of, and those above it. */
const formsIn = ({ FLD_VIEW_TYPE, FLD_DATA_SRC_ID, FLD_TBAR_BUTTONS }: ViewMetadata = {}): string[] =>
  [
    FLD_VIEW_TYPE === 'FORM' ? String(FLD_DATA_SRC_ID) : '',
    ...(FLD_TBAR_BUTTONS?.TBAR_CONFIG ?? []).map(({ FORM_ID }) => FORM_ID ?? ''),
  ].filter(Boolean);

/** Brings a widget to life: its metadata, the scripts of its view kind, its frame, its place in the container. */
export class Apps extends MultiView {
  readonly widgetConfig: AppsConfig['widgetConfig'];
  readonly widgetContainer: WidgetContainer;
  readonly workspaceID: string;
  portlet?: WidgetFrame;
  customView?: unknown;

  constructor({ widgetConfig, widgetContainer, workspaceID = '', scope, ...own }: AppsConfig) {
    // Parameters and a handler that are passed directly win over those in the widget's record.
    super({
      widgetId: widgetConfig.WIDGET_ID,
      scope,
      extraParams: own.extraParams ?? widgetConfig.extraParams,
      extraParamsHandler: own.extraParamsHandler ?? widgetConfig.extraParamsHandler,
    });
    this.widgetConfig = widgetConfig;
    this.widgetContainer = widgetContainer;
    this.workspaceID = workspaceID;
    // This comes last: the metadata may arrive before the call returns, and processApp reads the
    // fields set above.
    this.requestMetadata();
  }

  private get isContainer(): boolean {
    return this.widgetConfig.CONTAINER_FLAG === 'Y';
  }

  requestMetadata(): void {
    const fetchMetadata = this.isContainer ? getMultiAppMetadata : getAppMetadata;
    const showFailure = () => this.widgetContainer.showFailure?.(this.widgetId, () => this.requestMetadata());
    // processApp is passed unbound, with its receiver as the next argument.
    fetchMetadata(this.widgetId, 1, this.processApp, this, showFailure);
  }

  processApp(metadata: AppMetadata): void {
    const { md } = metadata;
    // The widget's own code may still decide how the view is shown.
    if (!this.isContainer) this.raiseEvent(VWEC.VIEW_CHANGE, md.VIEW_MD?.SYSTEM_VIEW_ID, md);
    // The kind names the scripts: LIST asks for LIST_VIEW, and a container with the layout X for
    // MULTIAPP_X_VIEW.
    const kind = this.isContainer ? `MULTIAPP_${md.MULTI_WIDGET_MD?.LAYOUT}` : metadata.getViewType();
    VYRDOWNLOADMGR.requestScripts(downloadProvider.getConstant(`${kind}_VIEW`), async () => {
      // A widget that is a form needs its rules.
      if (kind === 'FORM') await VFLR.load(String(md.VIEW_MD?.FLD_DATA_SRC_ID));
      // A container counts as available without being looked up in the registry.
      if (this.isContainer) return this.initializePortlet(md, true);
      this.viewId = md.VIEW_MD?.VIEW_ID ?? '';
      this.makeCustomView();
      // As a function, this makes the frame only when the forms' rules are there.
      const show = () => this.initializePortlet(md.VIEW_MD ?? {}, this.isSupported(kind));
      // A FORM view with the source F and a toolbar button with the FORM_ID G gives F and G.
      const forms = formsIn(md.VIEW_MD);
      // Without forms the frame is placed in the same turn; going through Promise.all would put it
      // off.
      if (!forms.length) return show();
      // A form asks for its rules as soon as it is made.
      Promise.all(forms.map(VFLR.load)).then(show, () =>
        this.widgetContainer.showFailure?.(this.widgetId, () => this.processApp(metadata)),
      );
    });
  }

  /**
   * When the product's code throws, customView stays as it was and the frame is still made.
   */
  private makeCustomView(): void {
    try {
      this.customView = appRegisterMap.get(this.widgetId)?.({});
    } catch (error) {
      LOGGER.info('An exception has been caught', error);
    }
  }

  /**
   * A false answer doesn't prevent the frame, it only makes the container get an empty item.
   */
  private isSupported(kind = ''): boolean {
    if (PLCR.getCmp({ COMP_TYPE: kind })) return true;
    LOGGER.error('unsupported VIEW_TYPE...Kindly register for ', kind);
    tellGap(`Widget ${this.widgetId} stays away: this device has no view of the kind "${kind}".`);
    return false;
  }

  /**
   * The frame is kept in portlet even when the widget gets no place. If no PORTLET is registered,
   * the container isn't called at all.
   */
  initializePortlet(widgetMD: ViewMetadata, available: boolean): void {
    const Frame = PLCR.getCmp({ COMP_TYPE: 'PORTLET' });
    if (!Frame) return;
    const { widgetConfig, workspaceID } = this;
    const portlet = new Frame({ widgetConfig, viewConf: this, workspaceID, widgetMD });
    this.portlet = portlet;
    const { POSITION, BLOCK_POSITION } = widgetConfig;
    if (!BLOCK_POSITION) tellGap(`Widget ${this.widgetId} stays away: it has no BLOCK_POSITION, which is "LEFT", "CENTER" or "RIGHT".`);
    // An empty item takes no place.
    const isPlaced = available && BLOCK_POSITION;
    this.widgetContainer.appendChild(isPlaced ? { PORTLET: portlet, POSITION, BLOCK_POSITION, scope: this } : {});
  }
}
