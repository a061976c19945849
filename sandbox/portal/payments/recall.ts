import { unbook } from '../booking';
import type { Ledger } from '../ledger';
import type { RefusalCode } from '../refusals';
import type { Transaction } from '../transactions';

/** Gives the money of a payment back whose recall was approved. It may have gone on from where it arrived. */
export function takeBack({ transactions }: Ledger, { data, gcif }: Transaction): RefusalCode | undefined {
  const payment = transactions.find((each) => each.reference === data.REFERENCE_NO && each.gcif === gcif);
  if (!payment || !['AO', 'AH'].includes(payment.status)) return 'ERR_CONCR_ACCESS';
  const { credit, given = 0 } = payment.booking ?? {};
  if (credit && credit.balance + credit.overdraft < given) return 'FUNDS';
  unbook(payment);
  Object.assign(payment, { status: 'RO', version: payment.version + 1, reason: data.CNRC_REASON });
  return undefined;
}
