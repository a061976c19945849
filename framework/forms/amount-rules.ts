import { frameworkText } from '../core/bundles';
import { fillPlaceholders } from './fill-placeholders';
import { formatAmount, getBankCurrency, getDecimalPlaces } from './formats';
import { boundValue, type BoundItem, type FormModel } from './model';

const NO_AMOUNT = '--';

export interface AmountConfig extends Partial<BoundItem> {
  /** The item that holds the amount's currency. */
  linkedCurrComp?: string;
  integrallength?: number | string;
  decimallength?: number | string;
  allowNegative?: string | boolean;
  /** What the form itself says of an amount that is too long. */
  maxLengthText?: string;
  /** "PREFIX" and "SUFFIX" show the currency's code before or behind the amount. */
  appendCurrencyMode?: string;
}

/** The linked item's currency, else the bank's own. In a repeating sub-form each row may have its own currency. */
export function getLinkedCurrency({ linkedCurrComp: itemId, ...place }: AmountConfig, model: FormModel): string | undefined {
  const linked = itemId && (boundValue(model.getModelData(), { ...place, itemId }) ?? model.getValue(itemId));
  return (linked !== 'null' && linked?.trim()) || getBankCurrency() || undefined;
}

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

/** What is wrong with the length of a plain amount, in words for the user; nothing when it is fine. */
export function describeLength(amount: string, config: AmountConfig, label: string, upToLimit = false): string | undefined {
  const digits = amount.replace('-', '');
  // Zeros behind the point take nothing away: 100.00 yen are 100 yen.
  const exact = digits.includes('.') ? digits.replace(/\.?0*$/, '') : digits;
  if (checkAmountInsideMaxLength(exact, config, upToLimit) === true) return undefined;
  if (config.maxLengthText) return config.maxLengthText;
  const tooPrecise = frameworkText('ERR_MAXLENGTH_EXCEED_AMOUNT');
  const isTooLarge = checkAmountInsideMaxLength(exact.split('.')[0], config, upToLimit) !== true;
  const template = isTooLarge ? frameworkText('ERR_MAXLENGTH_EXCEED_INTEGRAL', tooPrecise) : tooPrecise;
  const most = config.integrallength ? Number(config.integrallength) - (upToLimit ? 0 : 1) : '';
  return fillPlaceholders(template, label, most, config.decimallength ?? '');
}

/** What a static amount shows for the model's value. A price may have more places than its currency, and keeps them. */
export function showStaticAmount(amount: unknown, config: AmountConfig, model: FormModel, isPrice = false): string {
  const currency = getLinkedCurrency(config, model);
  const plain = String(amount ?? '');
  const places = currency && getDecimalPlaces(currency);
  const own = isPrice ? (/\.(\d*[1-9])/.exec(plain)?.[1].length ?? 0) : 0;
  const text = showAmount(plain, own > Number(places ?? 2) ? String(own) : places);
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
