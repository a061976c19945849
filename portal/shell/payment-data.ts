// What any transfer form may ask the bank about its payment. A form whose question isn't answered stays as it is.
import { LOGGER } from '../../framework/core/logger';
import { getCurrBasedFormattedAmount } from '../../framework/forms/formats';
import { ask } from './ask';
import { change, type Row } from './form';
import type { FormManager } from '../../framework/forms/manager';

type Answer = Record<string, string>;
type Question = (fm: FormManager, product: string, subProduct: string, functionCode: string) => void;

const codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'TXN_PAYMENT_UTIL' };

/** `fields` are those of the form that go with the question. */
const question = (action: string, fields: readonly string[], use: (fm: FormManager, answer: Answer) => void): Question =>
  (fm, REQ_PRODUCT_CODE, REQ_SUB_PRODUCT_CODE, REQ_FUNCTION_CODE) => {
    const ofForm: Row = Object.fromEntries(fields.map((field) => [field, fm.model.getValue(field)]));
    const REQ_DATA = JSON.stringify({ ...ofForm, REQ_FUNCTION_CODE, REQ_PRODUCT_CODE, REQ_SUB_PRODUCT_CODE });
    ask<Answer>(codes, action, { REQ_DATA, JSON_TO_HASH_MAP_SUPPORT_FLAG: 'REQ_DATA' })
      .then((answer) => use(fm, answer))
      .catch((error) => LOGGER.error(action, error));
  };

export const getDailyPaymentLimits = question('GET_DAILY_PAYMENT_LIMITS', ['INPUT_DEBIT_ACC_NO'], (fm, answer) => {
  const inCurrency = (amount: string) => `${getCurrBasedFormattedAmount(answer.UNIT_CCY, amount)} ${answer.UNIT_CCY}`;
  change(fm, {
    show: ['DAILY_PAYMNT_LIMIT', 'AVAIL_PAY_LIMIT', 'USED_PAY_LIMIT'],
    set: { AVAIL_PAY_LIMIT: inCurrency(answer.AVAIL_PAY_LIMIT), USED_PAY_LIMIT: inCurrency(answer.USED_PAY_LIMIT) },
  });
});

export const getPaymentDate = question('GET_PAYMENT_DATE', ['INPUT_DEBIT_ACC_NO', 'INPUT_DEBIT_CURRENCY'], (fm, answer) => {
  const { NEXT_BUSINESS_DATE, FUTURE_DATE, CURRENT_BUSINESS_DATE } = answer;
  change(fm, { set: { NEXT_BUSINESS_DATE, FUTURE_DATE, CURRENT_BUSINESS_DATE }, least: { INPUT_VALUE_DATE: CURRENT_BUSINESS_DATE } });
  fm.setMaxValue('INPUT_VALUE_DATE', FUTURE_DATE);
  fm.model.setValue('INPUT_VALUE_DATE', CURRENT_BUSINESS_DATE);
});

export const getCorporateDetails = question('GET_CORPORATE_DETAIL', [], (fm, { CORPORATE_DETAILS }) =>
  change(fm, { set: { CORPORATE_DETAILS } }));
