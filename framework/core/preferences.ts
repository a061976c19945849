/** "true" or "Y", as a text or as it is: the server writes flags in each of these ways. */
const isOn = (flag: unknown): boolean => flag === true || flag === 'true' || flag === 'Y';

export interface SystemPreferences {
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
  CSRF_KEY_NAME?: string;
  CSRF_UNIQUE_ID?: string;
  CSRF_KEY_NAME_FOR_REQUEST?: string;
  CSRF_UNIQUE_ID_FOR_REQUEST?: string;
}

let system: SystemPreferences = {};
let mobilePageSize = 10;

/** What the bank has set for everyone; the server sends it after login. */
export const systemPreferences = {
  setSystemPreferences: (received: SystemPreferences): void => void (system = received),
  getFramework: (): string => system.FRAMEWORK ?? 'jqm',
  getChannel: (): string => system.CHANNEL ?? '',
  getDevice: (): string => system.DEVICE ?? '',
  /** Compared as text. */
  isHybrid: (): string => system.HYBRID ?? 'false',
  isNavigationEnabled: (): boolean => isOn(system.NAVIGATION_ENABLED),
  isAlertViaPiggyBack: (): boolean => isOn(system.ALERT_VIA_PIGGYBACK),
  getAjaxRequestTimeOutPeriod: (): string | undefined => system.AJAX_REQUEST_TIMEOUT_PERIOD,
  getDefaultBankCCY: (): string => system.DEFAULT_BANK_CCY ?? '',
  getCSRFKeyName: (): string => system.CSRF_KEY_NAME ?? '',
  getCSRFUniqueId: (): string => system.CSRF_UNIQUE_ID ?? '',
  getCSRFKeyNameForRequest: (): string => system.CSRF_KEY_NAME_FOR_REQUEST ?? '',
  getCSRFUniqueIdForRequest: (): string => system.CSRF_UNIQUE_ID_FOR_REQUEST ?? '',
  /** Rows per page of every list that has no page size of its own. */
  getDefaultPagesizeForMobile: (): number => mobilePageSize,
  setDefaultPagesizeForMobile: (rows: number): void => void (mobilePageSize = rows),
};

export interface Preferences {
  LANGUAGE?: string;
  LANG_DIRECTION_RTL?: string;
  /** "CARD" is the card layout. */
  LAYOUT?: string;
  DATE_FORMAT?: string;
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
}

let user: Preferences = {};
const isLangDirectionRTL = (): boolean => isOn(user.LANG_DIRECTION_RTL);

/** What the user has chosen; the server sends it after login. */
export const preferences = {
  setPreferences: (received: Preferences): void => void (user = received),
  /** One that only some products know. */
  getPreference: (name: string): unknown => (user as Record<string, unknown>)[name],
  getPrimaryLang: (): string => user.LANGUAGE ?? 'en_US',
  isLangDirectionRTL,
  /** The same as text. */
  isRTL: (): string => String(isLangDirectionRTL()),
  getLayout: (): string => user.LAYOUT ?? '',
  getDateFormat: (): string => user.DATE_FORMAT ?? '',
  getAmountFormat: (): string => user.AMOUNT ?? '',
  getActionButtonOrder: (): string => user.ACTION_BTN_ORDER ?? '',
  getApplicationMenuRenderer: (): string => user.MENU_RENDERER ?? '',
  getLaunchLookupWithOneRecord: (): boolean => isOn(user.LAUNCH_LOOKUP_WITH_ONE_RECORD),
  getGridCellHeight: (): number => Number(user.GRID_CELL_HEIGHT ?? 0),
  getGridHeaderHeight: (): number => Number(user.GRID_HEADER_HEIGHT ?? 0),
  getTextAreaRowHeight: (): number => Number(user.TEXT_AREA_ROW_HEIGHT ?? 0),
  getTitleHeight: (): number => Number(user.TITLE_HEIGHT ?? 0),
};
