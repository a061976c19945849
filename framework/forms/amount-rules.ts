import { frameworkText } from '../core/bundles';
import { fillPlaceholders } from './fill-placeholders';
import { formatAmount, getBankCurrency, getDecimalPlaces } from './formats';
import type { FormModel } from './model';

const NO_AMOUNT = '--';

export interface AmountConfig {
  /** The item that holds the amount's currency. */
  linkedCurrComp?: string;
  integrallength?: number | string;
  decimallength?: number | string;
  allowNegative?: string | boolean;
  /** "PREFIX" and "SUFFIX" show the currency's code beside a static amount. */
  appendCurrencyMode?: string;
}

/** The linked item's currency, else the bank's own. */
export function getLinkedCurrency({ linkedCurrComp }: AmountConfig, model: FormModel): string | undefined {
  const linked = linkedCurrComp ? model.getValue<string>(linkedCurrComp) : undefined;
  return (linked !== 'null' && linked?.trim()) || getBankCurrency() || undefined;
}

export interface SignDigits {
  currency: string;
  /** Decimal places; nothing for a currency that the bank doesn't know. */
  signdigits?: string;
  maxLengthText: string;
}

/** What follows from the amount's currency as it is now; nothing without one. */
export function updateSignDigits(config: AmountConfig, model: FormModel, label: string): SignDigits | undefined {
  const currency = getLinkedCurrency(config, model);
  if (!currency) return undefined;
  const template = frameworkText('ERR_MAXLENGTH_EXCEED_AMOUNT');
  const wholeDigits = Math.trunc(Number(config.integrallength ?? 0)) + 1;
  return {
    currency,
    signdigits: getDecimalPlaces(currency),
    maxLengthText: fillPlaceholders(template, label, wholeDigits, config.decimallength ?? ''),
  };
}

/** Characters that may be typed into an amount. */
export const isAmountCharacter = (character: string, { allowNegative }: AmountConfig): boolean =>
  (String(allowNegative) === 'true' ? /^[\d.,-]$/ : /^[\d.,]$/).test(character);

/** One minus sign at the start stays; any other loses them all. */
export const tidyMinusSigns = (text: string): string => (text.lastIndexOf('-') > 0 ? text.replaceAll('-', '') : text);

/**
 * Whether a plain amount keeps to its lengths; "invalid" when it holds more than one point. On the phone the integer part
 * must stay below its limit, on the desktop (`upToLimit`) it may reach it. A length that isn't set limits nothing.
 */
export function checkAmountInsideMaxLength(text: string, config: AmountConfig, upToLimit = false): boolean | 'invalid' {
  const [integer, fraction = '', ...more] = text.split('.');
  if (more.length) return 'invalid';
  const limit = (length?: number | string) => (length === undefined || length === '' ? Infinity : Number(length));
  const longest = limit(config.integrallength);
  return (upToLimit ? integer.length <= longest : integer.length < longest) && fraction.length <= limit(config.decimallength);
}

/** What a static amount shows for the model's value. */
export function showStaticAmount(amount: unknown, config: AmountConfig, model: FormModel): string {
  const currency = getLinkedCurrency(config, model);
  const text = showAmount(String(amount ?? ''), currency && getDecimalPlaces(currency));
  if (!currency || text === NO_AMOUNT) return text;
  if (config.appendCurrencyMode === 'PREFIX') return `${currency} ${text}`;
  return config.appendCurrencyMode === 'SUFFIX' ? `${text} ${currency}` : text;
}

function showAmount(amount: string, decimalPlaces?: string): string {
  try {
    return formatAmount(amount.trim(), decimalPlaces);
  } catch {
    return NO_AMOUNT;
  }
}
