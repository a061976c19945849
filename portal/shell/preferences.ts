// What the user and the bank have set for the portal's products.
import { entriesOf } from '../../framework/core/lists';
import { preferences, systemPreferences } from '../../framework/core/preferences';
import { decode, isString } from '../../framework/core/vyr';

const textOf = (name: string): string => String(preferences.getPreference(name) ?? '');

/** The bank may send a record as JSON text. */
function recordOf<Value extends object>(name: string): Partial<Value> {
  const value = preferences.getPreference(name);
  return (isString(value) && value ? decode<Value>(value) : value) || {};
}

/** "P" places the currency before the amount. */
export const getccyAffix = (): string => textOf('CCY_AFFIX');

/** Signs that the bank has for currencies, by the numbers of their characters. */
export const getCcySymbolObj = (): { CCY_SYMBOL_MD?: { CCY_CODE: string; CCY_SYMBOL: string }[] } => recordOf('CCY_SYMBOL_OBJ');

/** "Y": a payment asks for its amount once it is known from where and in which currency it is paid. */
export const getHideAmtFldFlag = (): string => textOf('HIDE_AMT_FLD_FLAG');

/** What a user may call a kind of transaction, by its code. */
export const getTtypeDesc = (): Record<string, string[] | undefined> => recordOf('TTYPE_DESC');

/** The longest payment details, by the debit account's unit and a suffix for the kind of transfer. */
export const getftPayDetStr = (): Record<string, string | undefined> => recordOf('FT_PAY_DET_STR');

/** Days on which the bank is closed, as day/month/year texts. */
export const getHolidayList = (): string[] =>
  entriesOf(recordOf<{ holiday: { date: string }[] }>('HOLIDAY_LIST').holiday).map(({ date }) => date);

/** Numbers of the days that end a week: 0 is Sunday. */
export const getWeekEndList = (): number[] => textOf('WEEKEND_LIST').split(',').filter(Boolean).map(Number);

/** The currency in which the user reads totals. */
export const getEquivalentCurrency = (): string => preferences.getEquivalentCurrency() || systemPreferences.getDefaultBankCCY();

/** The user works with accounts of several countries. */
export const isMultiCountryEnabled = (): boolean => ['true', 'Y'].includes(textOf('MULTI_COUNTRY'));
export const getLoggedInUserCountryName = (): string => textOf('USER_COUNTRY_NAME');
export const getLoggedInUserCountryCode = (): string => textOf('USER_COUNTRY_CODE');
/** What the bank may advertise to the user. */
export const getEntitledAdsList = (): { ENTITLED_ADS?: unknown; PROFILE_ADS?: unknown; ALL_ADS?: unknown } => recordOf('ENTITLED_ADS_LIST');
