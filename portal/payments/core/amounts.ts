// Amounts as texts: what the bank is sent, and what people read.
import { LOGGER } from '../../../framework/core/logger';
import {
  formatAmount as formatForUser, getCurrBasedFormattedAmount, getDecimalPlaces, usFormatter,
} from '../../../framework/forms/formats';
import { getccyAffix, getCcySymbolObj, type CurrencySymbol } from '../../shell/preferences';
import { withoutCommas } from './fields';
import { get } from '../../shell/fields';
import { change, type Rule } from '../../shell/form';

/** With all decimal places of the currency and nothing else, however the user writes amounts. */
export const plainAmount = (amount: string, currency: string): string =>
  withoutCommas(usFormatter(withoutCommas(amount), getDecimalPlaces(currency)));

export const formatAmt = (amount: string, currency: string): string => getCurrBasedFormattedAmount(currency, amount);

/** A balance for people to read: an amount, perhaps followed by its currency and further words. */
export function formatAmount(text = '', currency = ''): string | undefined {
  if (!text) return undefined;
  const [amount, ...words] = text.split(' ');
  const inCurrency = words[0] ?? currency;
  try {
    return inCurrency ? [formatAmt(amount, inCurrency), ...words].join(' ') : text;
  } catch (error) {
    LOGGER.error('A balance can not be formatted', error);
    return text;
  }
}

/** A balance as the bank writes it becomes one for people to read. */
export const balanceShown = (field: string): Rule => (fm) => {
  const balance = get(fm, field);
  if (balance) change(fm, { set: { [field]: formatAmount(balance, get(fm, 'INPUT_DEBIT_CURRENCY')) } });
};

export const amountConverter = (amount: string): string => formatForUser(amount);

/** The same where no currency decides about the decimal places. */
export function convertAmountFormatWithOtherInfo(text?: string): string | undefined {
  if (!text) return undefined;
  const [amount, ...words] = text.split(' ');
  return [amountConverter(amount), ...words].join(' ');
}

/** The currency stands where the user wants it. */
export function getCcyAffix(currency: string, amount: string, timeStamp = ''): string | undefined {
  if (!currency || !amount) return undefined;
  const text = getccyAffix() === 'P' ? `${currency} ${amount}` : `${amount} ${currency}`;
  return timeStamp ? `${text} at ${timeStamp}` : text;
}

/** The currency's symbol as a character reference, or its code where it has none. */
export function getCcySymbol(symbols: readonly CurrencySymbol[] | undefined, currency: string): string {
  const found = symbols?.find(({ CCY_CODE, CCY_SYMBOL }) => CCY_CODE === currency && CCY_SYMBOL !== CCY_CODE);
  return found ? `&#${found.CCY_SYMBOL};` : currency;
}
export const getCcySmbl = (currency: string): string => getCcySymbol(getCcySymbolObj().CCY_SYMBOL_MD, currency);
