// Chooses one of the company's registered billers for a payment.
import { lookup, type Fill, type Patch, type Row, type Rules } from '../shell/form';

/** What the list is loaded with. */
const payeeParams = (): Row => ({
  INPUT_FUNCTION_CODE: 'CRUTIL',
  INPUT_ADD_PRODUCT: 'PAYMNT',
  INPUT_ADD_SUB_PRODUCT: 'UTILPAY',
  INPUT_ADD_FUNCTION_CODE: 'CRUTIL',
  BALANCE_REQUIRED: true,
});

/** The account's type and the service's type are swapped: that is how the bank expects them. */
export const payee: Fill = {
  UTILITY_NICKNAME: 'UTILITY_NICK_NAME',
  UTILITY_SERVICE_PROVIDER_NAME: 'UTILITY_PROVIDER_NAME',
  SERVICE_TYPE_VALUE: 'UTILITY_ACC_TYPE',
  SERVICE_TYPE_CODE: 'SERVICE_TYPE_CODE',
  SERVICE_DESCRIPTION: 'SERVICE_DESCRIPTION',
  UTILITY_ACC_NUMBER: 'UTILITY_ACC_NUMBER',
  PROVIDER_CODE: 'PROVIDER_CODE',
  UTILITY_ACC_TYPE: 'SERVICE_TYPE_CODE',
  UTILITY_SERVICE_PROVIDER: 'PROVIDER_CODE',
};

export const billOfPayee = [
  'UTILITY_AMOUNTCCY',
  'UTILITY_MINIMUMAMOUNT',
  'UTILITY_MAXIMUMAMOUNT',
  'ONLINEFLAG',
  'BILL_PRESENT',
  'AMOUNT_INPUT',
  'BILL_AMOUNT',
  'UTILITY_BILL_NO',
  'BILL_DUE_DATE',
  'CURRENCY',
  'INPUT_CREDIT_AMOUNT_CURR',
  'INPUT_CREDIT_AMOUNT',
  'INPUT_DEBIT_AMOUNT',
];
export const payeeGone: Patch = {
  empty: [...Object.keys(payee), ...billOfPayee],
  set: { UTILITY_AMOUNTDUE: '--' },
  hide: ['UTIL_RATE_CONV', 'DEFAULT_RATE_CONV'],
};

export const payeeLookup = (field: string, fill: Fill, clear = payeeGone): Rules => lookup(field, { params: payeeParams, fill, clear });
