// What any transfer form may ask the bank about its payment. A form whose question isn't answered stays as it is.
import { isEmpty } from '../../framework/core/vyr';
import { formatUnnamed, getCurrBasedFormattedAmount } from '../../framework/forms/formats';
import type { Codes } from './ask';
import type { FormManager } from '../../framework/forms/manager';

export interface PaymentDates {
  CURRENT_BUSINESS_DATE: string;
  NEXT_BUSINESS_DATE: string;
  /** The last day that the bank plans for. */
  FUTURE_DATE: string;
}

/** The days on which a payment may leave. */
export function boundValueDate(
  fm: FormManager,
  { CURRENT_BUSINESS_DATE, FUTURE_DATE }: Omit<PaymentDates, 'NEXT_BUSINESS_DATE'>,
  field = 'INPUT_VALUE_DATE',
): void {
  fm.setMinValue(field, CURRENT_BUSINESS_DATE);
  fm.setMaxValue(field, FUTURE_DATE);
}

/** Nothing for an amount that the bank leaves out: the rest of its row or form is read all the same. */
export const amountWithCurrency = (amount?: string, currency?: string): string =>
  isEmpty(amount) ? '' : currency ? `${getCurrBasedFormattedAmount(currency, amount)} ${currency}` : formatUnnamed(amount);

/** What is asked about a payment while it is typed. */
export const postLoads: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'POST_LOADS' };
/** What all questions about the days and limits of payments are for. */
export const paymentUtility: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'TXN_PAYMENT_UTIL' };
