import type { Account } from '../data/accounts';
import { dateOrder } from '../dates';
import type { Ledger } from '../ledger';
import { unitsOf } from '../money';

/** What approved and waiting payments will have left of an account. */
export const balanceAfter = ({ transactions }: Ledger, account: Account, day: string): number =>
  transactions.reduce((left, { data, status, booking }) => {
    const isAhead = !booking && ['RA', 'IO', 'AO'].includes(status) && !(dateOrder(String(data.INPUT_VALUE_DATE)) > dateOrder(day));
    return left - (isAhead && data.INPUT_DEBIT_ACC_NO === account.number ? unitsOf(String(data.INPUT_DEBIT_AMOUNT), account.currency) : 0);
  }, account.balance);
