import { daysFromNow } from '../dates';
import type { Ledger, User } from '../ledger';
import { amountWithCurrency } from '../money';
import { transactionRow, visibleTo, type Transaction } from '../transactions';
import { Words, words } from '../words';

/** What waits, as one reads it on a locked phone. */
function subjectOf(transaction: Transaction): Words {
  const { name } = transaction;
  const { BENE_ACC_NAME: to, INPUT_DEBIT_AMOUNT: amount, INPUT_DEBIT_CURRENCY: currency } = transactionRow(transaction);
  if (!amount || !to) return words(`${name.english} waits for approval`, `${name.arabic} بانتظار الاعتماد`);
  const [english, arabic] = to instanceof Words ? [to.english, to.arabic] : [String(to), String(to)];
  const sum = amountWithCurrency(String(amount), String(currency));
  return words(`${sum} to ${english} waits for approval`, `مبلغ \u2068${sum}\u2069 إلى \u2068${arabic}\u2069 بانتظار الاعتماد`);
}

/** One alert for each transaction that waits for an approval, newest first. Its message ID is the transaction's reference. */
export function alertsFor({ transactions }: Ledger, user: User) {
  const waiting = transactions.filter((transaction) => transaction.status === 'RA' && visibleTo(user, transaction));
  return waiting.reverse().map((transaction) => ({
    MESSAGE_ID: transaction.reference,
    ALERT_DATE: daysFromNow(0),
    SEVERITY: 'H',
    SUBJECT: subjectOf(transaction),
    ...transactionRow(transaction),
  }));
}
