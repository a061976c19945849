import type { Ledger } from '../ledger';
import type { RefusalCode } from '../refusals';
import type { Fields, Transaction } from '../transactions';
import { nameOf, type Order, type Programme } from './book';

export interface Asked {
  ledger: Ledger;
  gcif: string;
  data: Fields;
  /** Of the request itself, where the bank has it already. */
  reference?: unknown;
}
/** Why it can't be, or what carries it out. It is asked when a request is sent, and again when the last one approves it. */
export type Request = (asked: Asked) => RefusalCode | ((transaction: Transaction) => void);

/** Whoever approves must reject what has become pointless since it was signed; whoever sends it looks again. */
export const inOtherStatus = (isApproval: boolean): RefusalCode => (isApproval ? 'PRICE_CHANGED' : 'OTHER_STATUS');

export const textOf = (data: Fields, ...names: string[]): string => String(names.map((name) => data[name]).find(Boolean) ?? '').trim();

/** Whoever approves may read another language than whoever chose the company. */
export function nameParty(data: Fields, gcif: string, { buyer, seller }: Programme): void {
  for (const field of ['BUYER_NAME', 'SUPPLIER_NAME', 'OTHER_PARTY'])
    if (data[field]) data[field] = nameOf(gcif === buyer ? seller : buyer);
}

/** What whoever approves reads of documents is what the bank knows, whatever the form has sent. Forms have names of their own for it. */
export function describe(data: Fields, gcif: string, documents: readonly Order[], party: string, numbers: string): void {
  const [{ programme }] = documents;
  const other = gcif === programme.buyer ? programme.seller : programme.buyer;
  Object.assign(data, { [party]: nameOf(other), [numbers]: documents.map(({ number }) => number).join(', ') });
}
