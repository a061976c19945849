// The least and the most that a biller accepts in one payment.
import { numutil } from '../../framework/core/decimal';
import { text } from '../shell/ask';
import { get, isZero, withoutCommas } from '../shell/fields';
import { change, type Rule } from '../shell/form';

const isBelow = (amount: string, bound: string): boolean => numutil.compare2Num(withoutCommas(amount), withoutCommas(bound)) < 0;
/** Each bound counts by itself; none, or zero, is no bound. */
export function outOfRange(amount: string, least: string, most: string): 'LESS' | 'MORE' | undefined {
  if (!isZero(least) && isBelow(amount, least)) return 'LESS';
  return !isZero(most) && isBelow(most, amount) ? 'MORE' : undefined;
}

interface Bounds {
  /** Fields. */
  amount: string;
  provider: string;
  /** Values of ONLINEFLAG for a provider that tells the bank what is due. */
  online: readonly string[];
}

/** Checks the amount before the payment is sent. */
export const withinLimits =
  ({ amount, provider, online }: Bounds): Rule =>
  (fm) => {
    fm.model.setValue('INPUT_DEBIT_AMOUNT_AMT', get(fm, amount));
    if (!online.includes(get(fm, 'ONLINEFLAG'))) return;
    const [least, most, due] = ['UTILITY_MINIMUMAMOUNT', 'UTILITY_MAXIMUMAMOUNT', 'UTILITY_AMOUNTDUE'].map((field) => get(fm, field));
    if (!least && !most && !due) {
      change(fm, { mark: { [provider]: text('Please select a valid Utility Payee/Service Provider') }, focus: provider });
      return false;
    }
    const wrong = get(fm, amount) && outOfRange(get(fm, amount), least, most);
    if (!wrong) return;
    change(fm, { mark: { [amount]: text(wrong === 'LESS' ? 'LBL_PAYAMT_GREAT' : 'LBL_PAYAMT_LESSER') }, focus: amount });
    return false;
  };
