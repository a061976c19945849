import type { Fields } from '../transactions';
import type { Pair } from '../words';

const plain = (amount: unknown): number => Number(String(amount).replaceAll(',', ''));

/** What becomes of a time deposit when money leaves it before its end: the approver reads this. */
export function beforeItsEnd({ MATURITY_DATE, WITHDRAW_DATE, INPUT_DEBIT_AMOUNT, ...data }: Fields): Pair | undefined {
  const inIt = plain(data.MAX_REDEEM ?? data.PRINCIPAL_AMOUNT);
  if (!MATURITY_DATE || MATURITY_DATE === WITHDRAW_DATE || inIt === 0) return undefined;
  return plain(INPUT_DEBIT_AMOUNT) < inIt
    ? ['A part leaves before the last day', 'يُسترد جزء قبل آخر يوم']
    : ['The deposit ends before its last day', 'تنتهي الوديعة قبل آخر يوم'];
}
