import { asList } from './lists';

/** "true" or "Y", as a text or as it is: the server writes flags in each of these ways. */
const isOn = (flag: unknown): boolean => flag === true || flag === 'true' || flag === 'Y';

interface SystemPreferences {
  /** Code of the view binding: "jqm" on the phone, "ext" on the desktop. */
  FRAMEWORK?: string;
  CHANNEL?: string;
  /** Channel ID of the running device: decides which layouts, widgets and columns show. */
  DEVICE?: string;
  /** "true" inside the phone app. */
  HYBRID?: string;
  NAVIGATION_ENABLED?: string;
  ALERT_VIA_PIGGYBACK?: string;
  /** Milliseconds. */
  AJAX_REQUEST_TIMEOUT_PERIOD?: string;
  DEFAULT_BANK_CCY?: string;
  /** Milliseconds without a request after which the desktop asks whether the user is still there. */
  MAX_INACTIVE_INTERVAL?: string;
  /** Where the browser goes when the bank has ended the session. */
  SESSION_TIMEOUT_URL?: string;
  /** Pixels between which a widget's own height must lie. */
  DEFAULT_WIDGET_MIN_HEIGHT?: string;
  DEFAULT_WIDGET_MAX_HEIGHT?: string;
  /** "Y": all tools of a widget stand in its header, in place of a menu. */
  TOOLS_AS_LINEAR_FLAG?: string;
  CSRF_KEY_NAME?: string;
  CSRF_UNIQUE_ID?: string;
  CSRF_KEY_NAME_FOR_REQUEST?: string;
  CSRF_UNIQUE_ID_FOR_REQUEST?: string;
  /** "true" in the demonstration, which changes nothing and hands out no files. */
  SIMULATION_MODE_OPERATION?: string;
  PAGE_SIZE_FOR_PAGINATION?: string;
  RESPONSIVE_GRID_IND?: string;
  RESPONSIVE_GRID_PERCENT?: string;
  /** JSON: pictures that every page needs, as `PRELOAD_KEY`. */
  PRELOAD_RESOURCES?: string;
  /** Where the squares of maps come from, with `{z}`, `{x}` and `{y}` in the address. */
  MAP_TILE_URL?: string;
  /** Whether several transactions may be approved at once at a desk. */
  MULTI_AUTH_ENABLE_FLAG?: string;
  /** Users may put workspaces together themselves. */
  DESIGN_PELMOR_IND?: string;
  /** Where the bank keeps the files of information reports. */
  INFO_REP_FW_ARCHIVED_PATH?: string;
}

let system: SystemPreferences = {};
let mobilePageSize = 10;

/** What the bank has set for everyone; the server sends it after login. */
export const systemPreferences = {
  setSystemPreferences: (received: SystemPreferences): void => void (system = received),
  getFramework: (): string => system.FRAMEWORK ?? 'jqm',
  getChannel: (): string => system.CHANNEL ?? '',
  /** The bank's channel for browsers on a computer. */
  isAtDesk: (): boolean => systemPreferences.getChannel() === '3',
  getDevice: (): string => system.DEVICE ?? '',
  /** Compared as text. */
  isHybrid: (): string => system.HYBRID ?? 'false',
  isNavigationEnabled: (): boolean => isOn(system.NAVIGATION_ENABLED),
  isAlertViaPiggyBack: (): boolean => isOn(system.ALERT_VIA_PIGGYBACK),
  getAjaxRequestTimeOutPeriod: (): string | undefined => system.AJAX_REQUEST_TIMEOUT_PERIOD,
  getMaxInactiveInterval: (): number => Number(system.MAX_INACTIVE_INTERVAL ?? 0),
  getSessionTimeOutURL: (): string => system.SESSION_TIMEOUT_URL ?? 'm_SESSION_EXPIRE.html',
  getDefaultWidgetMinHeight: (): number => Number(system.DEFAULT_WIDGET_MIN_HEIGHT ?? 0),
  getDefaultWidgetMaxHeight: (): number => Number(system.DEFAULT_WIDGET_MAX_HEIGHT ?? 10_000),
  getDefaultBankCCY: (): string => system.DEFAULT_BANK_CCY ?? '',
  getToolsAsLinearFlag: (): string => system.TOOLS_AS_LINEAR_FLAG ?? '',
  getCSRFKeyName: (): string => system.CSRF_KEY_NAME ?? '',
  getCSRFUniqueId: (): string => system.CSRF_UNIQUE_ID ?? '',
  getCSRFKeyNameForRequest: (): string => system.CSRF_KEY_NAME_FOR_REQUEST ?? '',
  getCSRFUniqueIdForRequest: (): string => system.CSRF_UNIQUE_ID_FOR_REQUEST ?? '',
  isSimulationModeOperation: (): boolean => isOn(system.SIMULATION_MODE_OPERATION),
  /** Rows per request of the desktop's grids. */
  getPageSizeForPagination: (): number => parseInt(system.PAGE_SIZE_FOR_PAGINATION ?? '', 10) || 100,
  /** Whether a grid that is too narrow for its columns shows a single one instead. */
  getResponsiveGridInd: (): boolean => isOn(system.RESPONSIVE_GRID_IND),
  /** The least width at which such a grid shows all its columns. In pixels, despite the name. */
  getResponsiveGridPercent: (): number => parseInt(system.RESPONSIVE_GRID_PERCENT ?? '', 10),
  getPreloadResources: (): string => system.PRELOAD_RESOURCES ?? '',
  getMapTileUrl: (): string => system.MAP_TILE_URL ?? '',
  /** "false" and no word at all mean no; whatever else the bank says means yes. */
  getMultiAuthEnableFlag: (): string => system.MULTI_AUTH_ENABLE_FLAG ?? '',
  getDesignPelmorInd: (): boolean => isOn(system.DESIGN_PELMOR_IND),
  getInfoRepFWArchivedPath: (): string => system.INFO_REP_FW_ARCHIVED_PATH ?? '',
  /** Rows per page of every list that has no page size of its own. */
  getDefaultPagesizeForMobile: (): number => mobilePageSize,
  setDefaultPagesizeForMobile: (rows: number): void => void (mobilePageSize = rows),
};

export interface Preferences {
  LANGUAGE?: string;
  LANG_DIRECTION_RTL?: string;
  USER_NAME?: string;
  LAST_LOGIN?: string;
  /** Whether widgets can be dragged about. */
  APP_DRAG?: string;
  /** "CARD" is the card layout. */
  LAYOUT?: string;
  /** "APP": the closed widgets of the layout "EXCARD" stand on an arch. */
  EXCARD_FOOTER_TYPE?: string;
  DATE_FORMAT?: string;
  TIME_FORMAT?: string;
  /** Such as "GMT+0530". */
  TIME_ZONE_OFFSET?: string;
  SERVER_TIME_ZONE_OFFSET?: string;
  /** Key of the amount format's formatter. */
  AMOUNT?: string;
  /** Letters that name the containers of the bottom bar, from left to right. */
  ACTION_BTN_ORDER?: string;
  MENU_RENDERER?: string;
  LAUNCH_LOOKUP_WITH_ONE_RECORD?: string;
  GRID_CELL_HEIGHT?: string;
  GRID_HEADER_HEIGHT?: string;
  TEXT_AREA_ROW_HEIGHT?: string;
  TITLE_HEIGHT?: string;
  /** Whether the bank's note stands below every view. */
  STANDARD_NOTE_REQ?: string;
  EQUIVALENT_CURRENCY?: string;
  RATE_CARD?: string;
  /** The currencies that the rate card has a rate for. */
  RATECARD_CURRENCIES?: string[];
  /** How near a map shows an address: 0 is the whole world. */
  GOOGLE_MAP_ZOOM?: string;
}

let user: Preferences = {};
const isLangDirectionRTL = (): boolean => isOn(user.LANG_DIRECTION_RTL);

/** What the user has chosen; the server sends it after login. */
export const preferences = {
  setPreferences: (received: Preferences): void => void (user = received),
  /** A preference that only some products know. */
  getPreference: (name: string): unknown => (user as Record<string, unknown>)[name],
  getPrimaryLang: (): string => user.LANGUAGE ?? 'en_US',
  isLangDirectionRTL,
  /** `isLangDirectionRTL` as text. */
  isRTL: (): string => String(isLangDirectionRTL()),
  getLoggedInUserName: (): string => user.USER_NAME ?? '',
  getLastLoginDateTime: (): string => user.LAST_LOGIN ?? '',
  getAppDrag: (): boolean => isOn(user.APP_DRAG),
  getLayout: (): string => user.LAYOUT ?? '',
  getStrExcardLayoutFooterType: (): string => user.EXCARD_FOOTER_TYPE ?? '',
  getDateFormat: (): string => user.DATE_FORMAT ?? '',
  getTimeFormat: (): string => user.TIME_FORMAT ?? '',
  getTimeZoneOffset: (): string | undefined => user.TIME_ZONE_OFFSET,
  getServerTimeZoneOffset: (): string | undefined => user.SERVER_TIME_ZONE_OFFSET,
  getAmountFormat: (): string => user.AMOUNT ?? '',
  getActionButtonOrder: (): string => user.ACTION_BTN_ORDER ?? '',
  getApplicationMenuRenderer: (): string => user.MENU_RENDERER ?? '',
  getLaunchLookupWithOneRecord: (): boolean => isOn(user.LAUNCH_LOOKUP_WITH_ONE_RECORD),
  getGridCellHeight: (): number => Number(user.GRID_CELL_HEIGHT ?? 0),
  getGridHeaderHeight: (): number => Number(user.GRID_HEADER_HEIGHT ?? 0),
  getStandardNoteReq: (): boolean => isOn(user.STANDARD_NOTE_REQ),
  getTextAreaRowHeight: (): number => Number(user.TEXT_AREA_ROW_HEIGHT ?? 0),
  /** Amounts of any currency can be shown in this one as well. The bank may write "null" for none. */
  getEquivalentCurrency: (): string => (user.EQUIVALENT_CURRENCY ?? '').replace(/^null$/, '').trim(),
  getRateCard: (): string => user.RATE_CARD ?? '',
  getRatecardCurrencies: (): readonly string[] => asList(user.RATECARD_CURRENCIES),
  getGoogleMapZoom: (): number => Number(user.GOOGLE_MAP_ZOOM ?? 15),
  getTitleHeight: (): number => Number(user.TITLE_HEIGHT ?? 0),
};
