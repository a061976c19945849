import type { Ledger, User } from '../ledger';
import { defaultCurrency } from '../money';
import { countries } from './banks';
import { holidays, weekend } from '../payments/days';
import { settingsOf } from '../user/preferences';

const common = {
  NAVIGATION_ENABLED: 'true',
  ALERT_VIA_PIGGYBACK: 'true',
  AJAX_REQUEST_TIMEOUT_PERIOD: '60000',
  DEFAULT_BANK_CCY: defaultCurrency,
  PAGE_SIZE_FOR_PAGINATION: '100',
  RESPONSIVE_GRID_IND: 'Y',
  RESPONSIVE_GRID_PERCENT: '600',
};
const phone = { ...common, FRAMEWORK: 'jqm', CHANNEL: '5', DEVICE: '5', HYBRID: 'true' };
const desktop = {
  ...common,
  FRAMEWORK: 'ext',
  CHANNEL: '3',
  DEVICE: '1',
  HYBRID: 'false',
  // Two minutes before the session ends.
  MAX_INACTIVE_INTERVAL: String(13 * 60_000),
  DESIGN_PELMOR_IND: 'Y',
  MULTI_AUTH_ENABLE_FLAG: 'Y',
  MAP_TILE_URL: '/vyr/images/tile-{z}-{x}-{y}.svg',
  CSRF_KEY_NAME: 'csrf',
  CSRF_KEY_NAME_FOR_REQUEST: 'csrfRequest',
};

/** Gives every browser the same portal: "jqtbs" or "jqui". */
export const chosenFramework = (): string | undefined => process.env.FRAMEWORK;

/** A browser that names a desktop's system gets the desktop's portal. */
export function systemPreferencesFor(userAgent = '') {
  const framework = chosenFramework();
  if (framework) return { ...desktop, FRAMEWORK: framework };
  return /Windows|Macintosh|X11|CrOS/.test(userAgent) ? desktop : phone;
}

/** TAB, MENU, MENULAYOUT, CARD, EXCARD, APP or TABLE_TOP: how the desktop's workspaces are reached. */
export const applicationLayout = process.env.LAYOUT ?? 'MENULAYOUT';

/** By the numbers of their characters, as pages write them. The last one has none. */
const signs = { EUR: '8364', GBP: 'xA3', AED: 'AED' };

export const preferencesOf = (user: User, ledger: Ledger) => ({
  ...settingsOf(user, ledger),
  USER_NAME: user.name,
  LAST_LOGIN: user.previousLogin,
  APP_DRAG: 'true',
  LANGUAGE: user.language,
  LANG_DIRECTION_RTL: String(user.language === 'ar_SA'),
  LAYOUT: applicationLayout,
  EXCARD_FOOTER_TYPE: 'APP',
  TIME_FORMAT: 'H:i',
  ACTION_BTN_ORDER: 'NP',
  MENU_RENDERER: 'POPUP',
  LAUNCH_LOOKUP_WITH_ONE_RECORD: 'false',
  GRID_CELL_HEIGHT: '48',
  GRID_HEADER_HEIGHT: '40',
  TEXT_AREA_ROW_HEIGHT: '24',
  TITLE_HEIGHT: '32',
  USER_COUNTRY_NAME: countries.DE,
  USER_COUNTRY_CODE: 'DE',
  WEEKEND_LIST: weekend.join(),
  HOLIDAY_LIST: { holiday: holidays.map((date) => ({ date })) },
  GOOGLE_MAP_ZOOM: '12',
  ENTITLED_ADS_LIST: JSON.stringify({ ALL_ADS: ['card-1', 'card-3', 'card-4'].map((name) => `/vyr/images/${name}.svg`) }),
  // Payment details of transfers between own accounts, by the unit that pays.
  FT_PAY_DET_STR: { '001_A2S': '35' },
  // One company has signs for currencies, and writes them first. It types amounts once it has chosen who pays whom.
  ...(user.gcif === 'HARBOUR' && {
    HIDE_AMT_FLD_FLAG: 'Y',
    CCY_AFFIX: 'P',
    CCY_SYMBOL_OBJ: JSON.stringify({ CCY_SYMBOL_MD: Object.entries(signs).map(([CCY_CODE, CCY_SYMBOL]) => ({ CCY_CODE, CCY_SYMBOL })) }),
  }),
});
