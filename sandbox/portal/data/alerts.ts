import { daysFromNow } from '../dates';
import type { Ledger, User } from '../ledger';
import { transactionRow, visibleTo } from '../transactions';
import { words } from '../words';

/** One alert for each transaction that waits for an approval, newest first. Its message ID is the transaction's reference. */
export function alertsFor({ transactions }: Ledger, user: User) {
  const waiting = transactions.filter((transaction) => transaction.status === 'RA' && visibleTo(user, transaction));
  return waiting.reverse().map((transaction) => ({
    MESSAGE_ID: transaction.reference,
    ALERT_DATE: daysFromNow(0),
    SEVERITY: 'H',
    SUBJECT: words('A payment waits for approval', 'دفعة بانتظار الاعتماد'),
    ...transactionRow(transaction),
  }));
}
