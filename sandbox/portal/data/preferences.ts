import type { User } from '../ledger';
import { defaultCurrency } from '../money';
import { holidays, weekend } from '../payments/days';

export const systemPreferences = {
  FRAMEWORK: 'jqm',
  CHANNEL: '5',
  DEVICE: '5',
  HYBRID: 'true',
  NAVIGATION_ENABLED: 'true',
  ALERT_VIA_PIGGYBACK: 'false',
  AJAX_REQUEST_TIMEOUT_PERIOD: '60000',
  DEFAULT_BANK_CCY: defaultCurrency,
};

export const preferencesOf = ({ language }: User) => ({
  LANGUAGE: language,
  LANG_DIRECTION_RTL: String(language === 'ar_SA'),
  LAYOUT: 'MENULAYOUT',
  DATE_FORMAT: 'd/m/Y',
  AMOUNT: 'US',
  ACTION_BTN_ORDER: 'NP',
  MENU_RENDERER: 'POPUP',
  LAUNCH_LOOKUP_WITH_ONE_RECORD: 'false',
  GRID_CELL_HEIGHT: '48',
  GRID_HEADER_HEIGHT: '40',
  TEXT_AREA_ROW_HEIGHT: '24',
  TITLE_HEIGHT: '32',
  WEEKEND_LIST: weekend.join(),
  HOLIDAY_LIST: { holiday: holidays.map((date) => ({ date })) },
  // Payment details of transfers between own accounts, by the unit that pays.
  FT_PAY_DET_STR: { '001_A2S': '35' },
});
