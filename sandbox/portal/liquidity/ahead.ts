import { bookingOf } from '../booking';
import type { Account } from '../data/accounts';
import { dateOrder } from '../dates';
import type { Ledger } from '../ledger';
import { unitsOf } from '../money';
import type { Transaction } from '../transactions';

const isAhead =
  (day: string) =>
  ({ booking, status, data }: Transaction): boolean =>
    !booking && ['RA', 'IO', 'AO'].includes(status) && !(dateOrder(String(data.INPUT_VALUE_DATE)) > dateOrder(day));

/** What is left in an account after its approved and waiting payments. */
export const balanceAfter = ({ transactions }: Ledger, account: Account, day: string): number =>
  transactions
    .filter(isAhead(day))
    .reduce(
      (left, { data }) =>
        left - (data.INPUT_DEBIT_ACC_NO === account.number ? unitsOf(String(data.INPUT_DEBIT_AMOUNT), account.currency) : 0),
      account.balance,
    );

/** The same, with the money that will come from the company's other accounts. Nobody can spend it before it has arrived. */
export const balanceExpected = (ledger: Ledger, account: Account, day: string): number =>
  ledger.transactions
    .filter(({ gcif }) => gcif === account.gcif)
    .filter(isAhead(day))
    .map(({ gcif, data }) => bookingOf(ledger, gcif, data, true))
    .reduce((sum, booking) => sum + (booking?.credit === account ? booking.given : 0), balanceAfter(ledger, account, day));
