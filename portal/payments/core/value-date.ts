// The days on which a payment may leave.
import { ask, refuse } from '../../shell/ask';
import { change } from '../../shell/form';
import { boundValueDate, paymentUtility, type PaymentDates } from '../../shell/payment-data';
import { get, isOn } from './fields';
import { dayOf } from './schedule';
import type { FormManager } from '../../../framework/forms/manager';

/** Gives the value date its bounds, and the first day that the bank works where the chosen one isn't later. */
export async function applyValueDate(fm: FormManager, product: string, subProduct: string, functionCode: string): Promise<void> {
  const account = get(fm, 'INPUT_DEBIT_ACC_NO');
  const dates = await ask<PaymentDates>(paymentUtility, 'GET_PAYMENT_DATE', {
    REQ_DATA: 'REQ_DATA', REQ_PRODUCT_CODE: product, REQ_SUB_PRODUCT_CODE: subProduct, REQ_FUNCTION_CODE: functionCode,
    INPUT_DEBIT_ACC_NO: account, INPUT_DEBIT_CURRENCY: get(fm, 'INPUT_DEBIT_CURRENCY'),
  });
  // Whoever has left the form meanwhile needs no date.
  if (fm.destroyed) return;
  if (!get(fm, 'INPUT_DEBIT_ACC_NO')) return void refuse('ERR_INPUT_DEBIT_ORG_ACC_NO');
  // Another account has days of its own, which are asked for by now.
  if (get(fm, 'INPUT_DEBIT_ACC_NO') !== account) return;
  boundValueDate(fm, dates);
  const { CURRENT_BUSINESS_DATE, NEXT_BUSINESS_DATE, FUTURE_DATE } = dates;
  const [chosen, current] = [dayOf(get(fm, 'INPUT_VALUE_DATE')), dayOf(CURRENT_BUSINESS_DATE)];
  if (!chosen || !current || chosen > current) return;
  change(fm, {
    set: {
      CURRENT_BUSINESS_DATE, NEXT_BUSINESS_DATE, FUTURE_DATE, INPUT_VALUE_DATE: CURRENT_BUSINESS_DATE,
      // A single payment that had one would read as if it left on that day.
      ...(isOn(fm, 'SI_OPTION') && { SI_FIRST_PAY_DATE: NEXT_BUSINESS_DATE }),
    },
  });
}
