// Which fields of a form have the currencies of its two amounts, and which show the rate between them.
import { firstOf, get } from '../../../shell/fields';
import type { FormManager } from '../../../../framework/forms/manager';

export interface Conversion {
  /** The fields for each currency: the first one with a value counts. */
  debitCurrency: string[];
  creditCurrency: string[];
  /** The fields that show the rate. Each form has only some of them. */
  boxes: string[];
  lines: string[];
}

const transferConversion: Conversion = {
  debitCurrency: ['INPUT_DEBIT_AMOUNT_CURR', 'INPUT_DEBIT_CURRENCY'],
  creditCurrency: ['INPUT_CREDIT_AMOUNT_CURR', 'BENE_CURRENCY'],
  boxes: ['DEFAULT_RATE_CONV', 'OWN_RATE_CONV', 'RATE_CONV_P', 'RATE_CONV', 'RATE_CONV_11'],
  lines: ['RATE_CONV_11', 'RATE_CONV_12'],
};
export const cardConversion: Conversion = {
  ...transferConversion,
  creditCurrency: ['CREDIT_CCY', 'CURRENCY', 'INPUT_CREDIT_AMOUNT_CURR'],
  boxes: ['CARD_RATE_CONV', 'RATE_CONV', 'RATE_CONV_11'],
};
export const billConversion: Conversion = {
  ...transferConversion,
  debitCurrency: ['INPUT_DEBIT_CURRENCY', 'BASE_CURRENCY'],
  creditCurrency: ['CURRENCY', 'CONV_CURRENCY'],
  boxes: ['UTIL_RATE_CONV', 'RATE_CONV', 'RATE_CONV_11'],
};
const named = new WeakMap<FormManager, Conversion>();
/** For forms with a field for the payment's currency: they also show the rate elsewhere. */
export const nameCurrency = (fm: FormManager, currency: string): void =>
  void named.set(fm, {
    debitCurrency: ['INPUT_DEBIT_CURRENCY'],
    creditCurrency: [currency],
    boxes: ['FORM_EXCHNG_RATE', 'EXCHNG_RATE_DTLS'],
    lines: ['EXCHNG_RATE_DTLS'],
  });
export const namedConversion = (fm: FormManager): Conversion | undefined => named.get(fm);
export const conversionOf = (fm: FormManager): Conversion => named.get(fm) ?? transferConversion;

export function currenciesOf(fm: FormManager, { debitCurrency, creditCurrency } = conversionOf(fm)): [debit: string, credit: string] {
  return [firstOf(fm, ...debitCurrency), firstOf(fm, ...creditCurrency)];
}

/** Whether money changes its currency on the way. Where one of them isn't known, there is no rate to show, to ask for or to book. */
export const needsRate = (from = '', to = ''): boolean => Boolean(from && to) && from.trim() !== to.trim();
/** Whether another amount leaves the account than the payment's own. It shows in the summary, too: whoever signs or approves sees both. */
export const leavesConverted =
  (currency: string) =>
  (fm: FormManager): boolean =>
    Boolean(get(fm, 'INPUT_DEBIT_AMOUNT')) && needsRate(get(fm, 'INPUT_DEBIT_CURRENCY'), get(fm, currency));
