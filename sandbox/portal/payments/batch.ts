import { book, unbook } from '../booking';
import type { Ledger, User } from '../ledger';
import type { RefusalCode } from '../refusals';
import type { Fields, Transaction } from '../transactions';
import { keepPaid } from './library';
import { inEuro } from './rates';

/** Open, closed, approved by one of two, ready for release, released, rejected, dissolved. */
export type BatchStatus = 'OP' | 'CL' | 'IO' | 'RR' | 'RL' | 'RO' | 'DT';

/** Payments of one kind that are approved and released together. */
export interface Batch {
  reference: string;
  version: number;
  status: BatchStatus;
  gcif: string;
  maker: string;
  /** All payments of a batch are made by one function. */
  rule: string;
  approvedBy: string[];
  reason?: string;
}

const isPayable = ({ status, batch }: Transaction): boolean => status === 'RB' && !batch;
export const paymentsIn = ({ transactions }: Ledger, { reference }: Batch): Transaction[] =>
  transactions.filter(({ batch }) => batch === reference);
export const waitingForBatch = ({ transactions }: Ledger, { gcif }: User): Transaction[] =>
  transactions.filter((each) => each.gcif === gcif && isPayable(each));

export const euroOf = ({ data }: Transaction): number =>
  inEuro(String(data.INPUT_DEBIT_AMOUNT ?? ''), String(data.INPUT_DEBIT_CURRENCY ?? 'EUR'));
export const totalOf = (payments: Transaction[]): number => payments.reduce((sum, payment) => sum + euroOf(payment), 0);

/** Users can't approve their own payments, nor a batch that holds one. */
export const mayApprove = (ledger: Ledger, { id, gcif, rights }: User, batch: Batch): boolean =>
  gcif === batch.gcif &&
  rights.includes('approve') &&
  batch.maker !== id &&
  !batch.approvedBy.includes(id) &&
  paymentsIn(ledger, batch).every(({ maker }) => maker !== id);

/** Puts payments into a batch, or takes them out of one. Refused if somebody else has changed one of them since. */
export function place(ledger: Ledger, user: User, rows: Fields[], batch: Batch, from?: string): RefusalCode | undefined {
  const versions = new Map(rows.map(({ TXN_REF_NUM, INPUT_VER_NO }) => [TXN_REF_NUM, String(INPUT_VER_NO)]));
  const chosen = ledger.transactions.filter(({ reference }) => versions.has(reference));
  const fits = (each: Transaction) =>
    each.gcif === user.gcif &&
    each.status === 'RB' &&
    each.batch === from &&
    each.functionCode === batch.rule &&
    versions.get(each.reference) === String(each.version);
  if (!chosen.length || chosen.length !== versions.size || !chosen.every(fits)) return 'ERR_CONCR_ACCESS';
  for (const payment of chosen) payment.batch = from ? undefined : batch.reference;
  return undefined;
}

/** From this amount on, in euro cents, two people must approve. */
const largeBatch = 20_000_00;

/** Approves the whole batch, or nothing of it. */
export function approve(ledger: Ledger, user: User, batch: Batch): RefusalCode | undefined {
  const payments = paymentsIn(ledger, batch);
  const others = ledger.users.filter((each) => mayApprove(ledger, each, batch) && each.id !== user.id);
  batch.version++;
  if (totalOf(payments) >= largeBatch && !batch.approvedBy.length && others.length) {
    batch.approvedBy.push(user.id);
    batch.status = 'IO';
    return undefined;
  }
  const done: Transaction[] = [];
  for (const payment of payments) {
    const refused = book(ledger, payment);
    if (refused) {
      done.forEach(unbook);
      return refused;
    }
    done.push(payment);
  }
  batch.approvedBy.push(user.id);
  batch.status = 'RR';
  for (const payment of payments) {
    // The approver has read that the payee will be registered.
    keepPaid(ledger, payment);
    Object.assign(payment, {
      status: 'AO',
      version: payment.version + 1,
      deeds: [...(payment.deeds ?? []), { action: 'AUTH_TXN', by: user.id, on: new Date(), status: 'AO' }],
    });
  }
  return undefined;
}

export function release(ledger: Ledger, user: User, batch: Batch): void {
  // Payments that were rejected meanwhile aren't released.
  for (const payment of paymentsIn(ledger, batch).filter(({ status }) => status === 'AO')) {
    Object.assign(payment, {
      status: 'AH',
      version: payment.version + 1,
      deeds: [...(payment.deeds ?? []), { action: 'TXN_SEND', by: user.id, on: new Date(), status: 'AH' }],
    });
  }
  batch.status = 'RL';
  batch.version++;
}
