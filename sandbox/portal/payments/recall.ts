import { awaitsApproval } from '../approvals';
import { unbook } from '../booking';
import type { Ledger } from '../ledger';
import type { RefusalCode } from '../refusals';
import type { Fields, Transaction } from '../transactions';

export const isRecall = ({ subProduct }: Pick<Transaction, 'subProduct'>): boolean => subProduct === 'CNCLREQ';

const paymentOf = ({ transactions }: Ledger, gcif: string, data: Fields): Transaction | undefined =>
  transactions.find((each) => each.reference === data.REFERENCE_NO && each.gcif === gcif && ['AO', 'AH'].includes(each.status));

/** A payment can be recalled only once: a second request would be refused after its approval. */
export function refuseRecall(ledger: Ledger, gcif: string, data: Fields): RefusalCode | undefined {
  if (!paymentOf(ledger, gcif, data)) return 'ERR_CONCR_ACCESS';
  const waits = (each: Transaction) => isRecall(each) && awaitsApproval(each.status) && each.data.REFERENCE_NO === data.REFERENCE_NO;
  return ledger.transactions.some(waits) ? 'RECALLED' : undefined;
}

/** Returns the money of a payment after its recall was approved, unless it isn't in the payee's account any more. */
export function takeBack(ledger: Ledger, { data, gcif }: Transaction): RefusalCode | undefined {
  const payment = paymentOf(ledger, gcif, data);
  if (!payment) return 'ERR_CONCR_ACCESS';
  const { credit, given = 0 } = payment.booking ?? {};
  if (credit && credit.balance + credit.overdraft < given) return 'FUNDS';
  unbook(payment);
  Object.assign(payment, { status: 'RO', version: payment.version + 1, reason: data.CNRC_REASON });
  return undefined;
}
