// Amounts as texts, for the bank and for people.
import { entriesOf } from '../../../../framework/core/lists';
import { LOGGER } from '../../../../framework/core/logger';
import { getCurrBasedFormattedAmount, getDecimalPlaces, ungrouped, usFormatter } from '../../../../framework/forms/formats';
import { getccyAffix, getCcySymbolObj } from '../../../shell/preferences';
import { withoutCommas } from '../../../shell/fields';
import type { Row } from '../../../shell/form';

/** The amount with all places of its currency, and without separators, however the user writes amounts. */
export const plainAmount = (amount: string, currency: string): string =>
  withoutCommas(usFormatter(withoutCommas(amount), getDecimalPlaces(currency)));

/** Whether the amount has more places than its currency. Cut to those, it would be another amount. */
export const isTooFine = (amount: string, currency: string): boolean =>
  (withoutCommas(amount).split('.')[1] ?? '').replace(/0+$/, '').length > Number(getDecimalPlaces(currency) ?? 2);

export const formatAmt = (amount: string, currency: string): string => getCurrBasedFormattedAmount(currency, amount);

/**
 * A balance as forms hold it: an amount, perhaps with its currency and further
 * words. It is sent with the payment, and each reader sees it in their own format.
 */
export function balanceText(text = '', currency = ''): string | undefined {
  if (!text) return undefined;
  const [amount, ...words] = text.split(' ');
  const inCurrency = words[0] ?? currency;
  try {
    return inCurrency ? [usFormatter(ungrouped(amount), getDecimalPlaces(inCurrency)), ...words].join(' ') : text;
  } catch (error) {
    LOGGER.error('A balance can not be formatted', error);
    return text;
  }
}

/** The sign of a currency, or its code where the bank has no sign for it. Numbers of characters may be hexadecimal, as in pages: "x20AC". */
export function getCcySmbl(currency: string): string {
  const signs = entriesOf(getCcySymbolObj().CCY_SYMBOL_MD);
  const found = signs.find(({ CCY_CODE, CCY_SYMBOL }) => CCY_CODE === currency && CCY_SYMBOL !== currency);
  const character = Number(String(found?.CCY_SYMBOL).replace(/^x/i, '0x'));
  return character > 0 ? String.fromCodePoint(character) : currency;
}

/** Writes the currency before or after the amount, as the user has set it. */
export function getCcyAffix(currency: string, amount: string, timeStamp = ''): string | undefined {
  if (!currency || !amount) return undefined;
  const text = getccyAffix() === 'P' ? `${currency} ${amount}` : `${amount} ${currency}`;
  return timeStamp ? `${text} at ${timeStamp}` : text;
}

/** A balance from an account's row, with its currency and its time. */
export const balanceOf = (row: Row, field: string): string | undefined => {
  const { [field]: amount = '', INPUT_DEBIT_CURRENCY: currency, STATUS_AS_OF } = row;
  return getCcyAffix(getCcySmbl(currency), amount && formatAmt(amount.split(' ')[0], currency), STATUS_AS_OF);
};
