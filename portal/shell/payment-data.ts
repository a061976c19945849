// What any transfer form may ask the bank about its payment. A form whose question isn't answered stays as it is.
import { LOGGER } from '../../framework/core/logger';
import { getCurrBasedFormattedAmount } from '../../framework/forms/formats';
import { ask, type Codes } from './ask';
import { change, pick, same } from './form';
import type { FormManager } from '../../framework/forms/manager';

export interface PaymentDates {
  CURRENT_BUSINESS_DATE: string;
  NEXT_BUSINESS_DATE: string;
  /** The last day that the bank plans for. */
  FUTURE_DATE: string;
}

/** The days on which a payment may leave. */
export function boundValueDate(fm: FormManager, { CURRENT_BUSINESS_DATE, FUTURE_DATE }: PaymentDates): void {
  fm.setMinValue('INPUT_VALUE_DATE', CURRENT_BUSINESS_DATE);
  fm.setMaxValue('INPUT_VALUE_DATE', FUTURE_DATE);
}

export const amountWithCurrency = (amount: string, currency: string): string =>
  `${getCurrBasedFormattedAmount(currency, amount)} ${currency}`;

type Question = (fm: FormManager, product: string, subProduct: string, functionCode: string) => void;

/** What all questions about the days and limits of payments are for. */
export const paymentUtility: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'TXN_PAYMENT_UTIL' };

/** `fields` are those of the form that go with the question. */
const question =
  <Answer extends object>(action: string, fields: readonly string[], use: (fm: FormManager, answer: Answer) => void): Question =>
  (fm, REQ_PRODUCT_CODE, REQ_SUB_PRODUCT_CODE, REQ_FUNCTION_CODE) => {
    const REQ_DATA = JSON.stringify({
      ...pick(fm.getModelData(), same(...fields)),
      REQ_FUNCTION_CODE,
      REQ_PRODUCT_CODE,
      REQ_SUB_PRODUCT_CODE,
    });
    ask<Answer>(paymentUtility, action, { REQ_DATA, JSON_TO_HASH_MAP_SUPPORT_FLAG: 'REQ_DATA' })
      .then((answer) => use(fm, answer))
      .catch((error) => LOGGER.error(action, error));
  };

interface Limits {
  UNIT_CCY: string;
  AVAIL_PAY_LIMIT: string;
  USED_PAY_LIMIT: string;
}
export const getDailyPaymentLimits = question<Limits>('GET_DAILY_PAYMENT_LIMITS', ['INPUT_DEBIT_ACC_NO'], (fm, answer) => {
  const { UNIT_CCY, AVAIL_PAY_LIMIT, USED_PAY_LIMIT } = answer;
  change(fm, {
    show: ['DAILY_PAYMNT_LIMIT', 'AVAIL_PAY_LIMIT', 'USED_PAY_LIMIT'],
    set: { AVAIL_PAY_LIMIT: amountWithCurrency(AVAIL_PAY_LIMIT, UNIT_CCY), USED_PAY_LIMIT: amountWithCurrency(USED_PAY_LIMIT, UNIT_CCY) },
  });
});

export const getPaymentDate = question<PaymentDates>('GET_PAYMENT_DATE', ['INPUT_DEBIT_ACC_NO', 'INPUT_DEBIT_CURRENCY'], (fm, answer) => {
  const { NEXT_BUSINESS_DATE, FUTURE_DATE, CURRENT_BUSINESS_DATE } = answer;
  change(fm, { set: { NEXT_BUSINESS_DATE, FUTURE_DATE, CURRENT_BUSINESS_DATE } });
  boundValueDate(fm, answer);
  fm.model.setValue('INPUT_VALUE_DATE', CURRENT_BUSINESS_DATE);
});

export const getCorporateDetails = question<{ CORPORATE_DETAILS: string }>('GET_CORPORATE_DETAIL', [], (fm, { CORPORATE_DETAILS }) =>
  change(fm, { set: { CORPORATE_DETAILS } }),
);
