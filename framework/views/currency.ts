import { frameworkText } from '../core/bundles';
import { preferences } from '../core/preferences';
import { getBankCurrency } from '../forms/formats';
import type { ViewMetadata } from './metadata';

interface CurrencyChoice {
  /** Empty for the user's own currency. */
  code: string;
  label: string;
}

/** The currencies of the user's rate card. Each entry is a code, perhaps with "," and a name behind it. */
const offeredCurrencies = (): CurrencyChoice[] =>
  preferences.getRatecardCurrencies().map((entry) => {
    const [code, label = code] = entry.split(',');
    return { code, label };
  });

/** The currencies in which the view's equivalent amounts can be shown; nothing for a view without any. */
export function currencyChoices({ FLD_EQCCY_EXIST_IND: has }: ViewMetadata): CurrencyChoice[] {
  const offered = offeredCurrencies();
  if (has !== 'Y' || !offered.length) return [];
  const own = preferences.getEquivalentCurrency() || getBankCurrency();
  const others = offered.filter(({ code }) => code !== own);
  return [{ code: '', label: `${frameworkText('Default_CC')}${own}` }, ...others];
}

const hasRates = (): boolean => !['', 'NULL'].includes(preferences.getRateCard().trim().toUpperCase());

/** The currency that the view begins with: its own reference currency, if the user's rate card has it. */
export function referenceCurrency({ FLD_EQCCY_EXIST_IND: has, ADDN_PREFS: settings }: ViewMetadata): string | undefined {
  if (has !== 'Y' || !hasRates()) return undefined;
  const code = String((settings as { PREF_REF_CCY?: string }[] | undefined)?.[0]?.PREF_REF_CCY ?? '');
  return offeredCurrencies().some((offered) => offered.code === code) ? code : '';
}
