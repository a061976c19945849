import { dateOrder } from '../dates';
import { dayFor } from '../reader';
import type { Answer } from '../share';
import { lastOf } from './days';

/** The number of payments and the day of the last one, worked out from whichever the form has, as "3,31/03/2028". */
export const workOutSchedule: Answer = ({
  params: { FIRST_PAYDATE: first, FREQUENCY: frequency, LAST_PAYDATE: last, NO_OF_PAY: payments, MODE: mode, DATE_FORMAT },
}) => {
  if (mode === 'LPD') {
    const day = lastOf(first, frequency, 1, Number(payments));
    return { success: 'true', ...(day && { SI: `${payments},${dayFor({ DATE_FORMAT }, day)}` }) };
  }
  let count = 0;
  while (count < 999 && dateOrder(lastOf(first, frequency, 1, count + 1) ?? '') <= dateOrder(last)) count++;
  return { success: 'true', ...(count && { SI: `${last},${count}` }) };
};
