import { frameworkText } from '../core/bundles';
import { preferences } from '../core/preferences';
import { getBankCurrency } from '../forms/formats';
import type { ViewMetadata } from './metadata';

export interface CurrencyChoice {
  /** Empty for the user's own one. */
  code: string;
  label: string;
}

/** In which the view's equivalent amounts can be shown; nothing for a view without any. */
export function currencyChoices({ FLD_EQCCY_EXIST_IND: has }: ViewMetadata): CurrencyChoice[] {
  const offered = preferences.getRatecardCurrencies();
  if (has !== 'Y' || !offered.length) return [];
  const own = preferences.getEquivalentCurrency() || getBankCurrency();
  const others = offered.filter((code) => code !== own).map((code) => ({ code, label: code }));
  return [{ code: '', label: `${frameworkText('Default_CC')}${own}` }, ...others];
}

const hasRates = (): boolean => !['', 'NULL'].includes(preferences.getRateCard().trim().toUpperCase());

/** What the view begins with: its own reference, where the user's rates know it. */
export function referenceCurrency({ FLD_EQCCY_EXIST_IND: has, ADDN_PREFS: settings }: ViewMetadata): string | undefined {
  if (has !== 'Y' || !hasRates()) return undefined;
  const code = String((settings as { PREF_REF_CCY?: string }[] | undefined)?.[0]?.PREF_REF_CCY ?? '');
  return preferences.getRatecardCurrencies().includes(code) ? code : '';
}
