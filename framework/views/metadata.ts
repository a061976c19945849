/*
 * Describes the server's metadata for widgets and views, and picks from it what suits the device
 * or channel in use. AppMetadata wraps one ViewRecord and reads it anew at each call; columns are
 * filtered by device, bar buttons by channel or by codes that the caller names. Both filters share
 * the same test on FLD_CHANNEL_ID. The interfaces leave most fields optional, so the readers fall
 * back to empty lists.
 */
import { PRB } from '../core/bundles';
import { tellGap } from '../core/logger';
import { systemPreferences } from '../core/preferences';
import { getDeviceFilter } from '../core/workspaces';

// What the server tells about a widget and its views. Flags are "Y" or "N", and any field may be absent.

export interface ColumnRecord {
  FLD_COLUMN_ID?: string;
  FLD_COLUMN_DISPLAY_NAME_KEY?: string;
  FLD_DATA_TYPE?: string;
  /** "A" for all devices, or device codes separated by commas. */
  FLD_CHANNEL_ID?: string;
  /**
   * Fields not listed above, such as FLD_VISIBLE_IND, arrive as unknown, so compare or convert
   * them before use.
   */
  [field: string]: unknown;
}

export interface ButtonRecord {
  FLD_BBAR_BTN_ID?: string;
  FLD_BTN_DISPLAY_NM?: string;
  FLD_CHANNEL_ID?: string;
  FLD_WIDGET_ID?: string;
  [field: string]: unknown;
}

interface BarButtons {
  POSITIVE_BUTTONS?: ButtonRecord[];
  NEGATIVE_BUTTONS?: ButtonRecord[];
}

interface MultiWidgetMetadata {
  LAYOUT: string;
  WIDGET_BUNDLE_KEY?: string;
  WGT_DISPLAY_NM?: string;
}

export interface ChildWidget {
  WIDGET_ID: string;
  WIDGET_DISPLAY_NM?: string;
  NO_OF_ROWS?: string;
  POSITION?: string;
  IS_ENTITLED?: string;
  INIT_COLLAPSED?: string;
  [field: string]: unknown;
}

/** One view; for a container widget instead its layout and children. */
export interface ViewMetadata {
  VIEW_ID?: string;
  SYSTEM_VIEW_ID?: string;
  VIEW_DISPLAY_NM?: string;
  WIDGET_ID?: string;
  FLD_VIEW_TYPE?: string;
  FLD_BUNDLE_KEY?: string;
  PRODUCT_CODE?: string;
  SUB_PRODUCT_CODE?: string;
  FUNCTION_CODE?: string;
  FLD_COLUMN_LIST?: ColumnRecord[];
  FLD_SELECTION_TYPE?: string;
  /**
   * May come as text or as a number; pageSizeOf parses both.
   */
  FLD_RECORDS_PER_PAGE?: string | number;
  FLD_BBAR_BUTTONS?: BarButtons;
  FLD_TBAR_BUTTONS?: { TBAR_CONFIG?: { FORM_ID?: string }[] };
  FLD_TOOLS_LIST?: string;
  FLD_CUSTOM_TOOLS_LIST?: string;
  FLD_CHART_TYPE?: string;
  FLD_SWITCHING_CHARTS?: string;
  FLD_CONTEXT_COLUMN?: string;
  FLD_CONTEXT_ACTION_IND?: string;
  FLD_DETAIL_ACTION_IND?: string;
  FLD_LIST_TYPE?: string;
  FLD_DATA_SRC_ID?: string;
  /**
   * Left unknown because it need not be a list: groupingOf and groupRows test it with isArray
   * before they read it.
   */
  FLD_GROUPING_COLUMNS?: unknown;
  TEMPLATE_ID?: string;
  TEMPLATE_CONFIG?: string;
  MULTI_WIDGET_MD?: MultiWidgetMetadata;
  CHILD_WIDGETS?: ChildWidget[];
  [field: string]: unknown;
}

export interface MenuNode {
  menu_id: string;
  display_key_nm: string;
  [field: string]: unknown;
}
/** Only the first entry holds items. */
export type ContextMenuList = { child_nodes?: (MenuNode | null)[] }[];

export interface ViewsListEntry {
  VIEW_ID: string;
  VIEW_DISPLAY_NM?: string;
  DEFAULT_VIEW_IND?: string;
  /** "-1", like `OD_GCIF`, when no user owns the view. */
  OD_USER_NO?: string;
  OD_GCIF?: string;
  IS_ENTITLED?: string;
  CUSTOMIZE_IND?: string;
  INQUIRY_SUPPORT_CLASS?: string;
}

export interface AccountGroup {
  ACC_GR_ID: string;
  ACC_GR_NAME: string;
}

/** The payload of a metadata reply. */
export interface ViewRecord {
  VIEW_MD?: ViewMetadata;
  CONTEXT_MENU_LIST?: ContextMenuList;
  VIEWS_LIST?: ViewsListEntry[];
  ACC_GRP_LIST?: AccountGroup[];
  MULTI_WIDGET_MD?: MultiWidgetMetadata;
  CHILD_WIDGETS?: ChildWidget[];
  [field: string]: unknown;
}

interface ContextMenuEntry {
  TITLE: string;
  MENU_ID: string;
  ICON_CLS: string;
}

/**
 * Takes the device first, so that the result can serve as a filter for columns and buttons alike.
 * Only a field that is exactly "A" passes at once; any other value, even an absent one, goes to
 * getDeviceFilter.
 */
const isFor =
  (device: string) =>
  ({ FLD_CHANNEL_ID: channels }: { FLD_CHANNEL_ID?: string }) =>
    channels === 'A' || getDeviceFilter(channels, device);

/**
 * The result still holds hidden columns, as only the device decides here. A caller that draws them
 * must look at the visibility flags itself. Without a record the list is empty.
 */
export function columnsForDevice({ VIEW_MD }: ViewRecord = {}): ColumnRecord[] {
  const columns = VIEW_MD?.FLD_COLUMN_LIST ?? [];
  const device = systemPreferences.getDevice();
  const here = columns.filter(isFor(device));
  // A view without any columns is reported only if its type is LIST, since others may do without
  // them. The flags must be present: a column with no FLD_HIDDEN_IND doesn't count as shown.
  if (
    (columns.length || VIEW_MD?.FLD_VIEW_TYPE === 'LIST') &&
    !here.some(({ FLD_VISIBLE_IND, FLD_HIDDEN_IND }) => FLD_VISIBLE_IND === 'Y' && FLD_HIDDEN_IND === 'N')
  )
    tellGap(
      `View ${VIEW_MD?.VIEW_ID} shows no column: none has the FLD_CHANNEL_ID "A" or "${device}", FLD_VISIBLE_IND "Y" and FLD_HIDDEN_IND "N".`,
    );
  return here;
}

/** A widget's metadata, read for the device and channel in use. */
export class AppMetadata {
  private version?: string | number;

  /**
   * The record is held, not copied, and readonly protects only the reference: changes inside it
   * show up in later calls.
   */
  constructor(readonly md: ViewRecord) {}

  setVersionNo(version: string | number): void {
    this.version = version;
  }

  /**
   * Undefined until setVersionNo has been called. As an arrow function it keeps its object when
   * passed on alone, unlike getBBarButtons and getContextMenu, which must be called on the
   * instance.
   */
  getVersionNo = (): string | number | undefined => this.version;

  getViewType = (): string | undefined => this.md.VIEW_MD?.FLD_VIEW_TYPE;

  /**
   * Filters again at each call, and reports a view without visible columns each time too.
   */
  getColumnList = (): ColumnRecord[] => columnsForDevice(this.md);

  /**
   * A button stays if at least one of the codes suits it. Without codes the channel in use
   * decides, not the device as for columns.
   */
  getBBarButtons(...codes: string[]): BarButtons {
    if (!codes.length) codes = [systemPreferences.getChannel()];
    const buttons = this.md.VIEW_MD?.FLD_BBAR_BUTTONS;
    const shown: BarButtons = {};
    for (const list of ['NEGATIVE_BUTTONS', 'POSITIVE_BUTTONS'] as const) {
      // A list that is absent or empty gets no key in the result, but one whose buttons all drop
      // out stays as an empty array. Callers have to expect both.
      if (buttons?.[list]?.length) shown[list] = buttons[list].filter((button) => codes.some((code) => isFor(code)(button)));
    }
    return shown;
  }

  getContextMenu(): ContextMenuEntry[] {
    const nodes = this.md.CONTEXT_MENU_LIST?.[0]?.child_nodes ?? [];
    return nodes
      .filter((node) => node !== null)
      .map(({ menu_id, display_key_nm }) => ({
        TITLE: PRB.getFWBundleValue(display_key_nm) || display_key_nm,
        MENU_ID: menu_id,
        ICON_CLS: `${menu_id}_CLS`,
      }));
  }
}
