import type { Ledger } from '../ledger';
import type { RefusalCode } from '../refusals';
import type { Fields, Transaction } from '../transactions';
import { nameOf, type Order, type Programme } from './book';

export interface Asked {
  ledger: Ledger;
  gcif: string;
  data: Fields;
  /** The request's own reference, if the bank has it already. */
  reference?: unknown;
}
/**
 * Gives the reason why a request is refused, or the function that carries it out. It is called when a request is sent, and again at its
 * last approval.
 */
export type Request = (asked: Asked) => RefusalCode | ((transaction: Transaction) => void);

/** Why a document's state doesn't allow the request. An approver is told to reject it, a maker to look at the document again. */
export const inOtherStatus = (isApproval: boolean): RefusalCode => (isApproval ? 'PRICE_CHANGED' : 'OTHER_STATUS');

export const textOf = (data: Fields, ...names: string[]): string => String(names.map((name) => data[name]).find(Boolean) ?? '').trim();

/** Names the other company in both languages: the approver may read another one than the maker. */
export function nameParty(data: Fields, gcif: string, { buyer, seller }: Programme): void {
  for (const field of ['BUYER_NAME', 'SUPPLIER_NAME', 'OTHER_PARTY'])
    if (data[field]) data[field] = nameOf(gcif === buyer ? seller : buyer);
}

/**
 * Describes the documents to the approver as the bank knows them, whatever the form has sent. Each form has its own field names for that.
 */
export function describe(data: Fields, gcif: string, documents: readonly Order[], party: string, numbers: string): void {
  const [{ programme }] = documents;
  const other = gcif === programme.buyer ? programme.seller : programme.buyer;
  Object.assign(data, { [party]: nameOf(other), [numbers]: documents.map(({ number }) => number).join(', ') });
}
