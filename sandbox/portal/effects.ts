import { book, isApprovedTooLate } from './booking';
import type { Ledger } from './ledger';
import { nextBusinessDay } from './payments/days';
import { keepPaid } from './payments/library';
import type { RefusalCode } from './refusals';
import type { Transaction } from './transactions';

/** Changes something at the bank, or says why it can't. */
export type Effect = (ledger: Ledger, transaction: Transaction) => RefusalCode | void;

/**
 * What the last approval does to requests that are no payments, by function code, or by sub-product, a blank and function code. Such a request
 * is done with it: nobody releases it afterwards.
 */
export const effects = new Map<string, Effect>();
export const effectOf = ({ subProduct, functionCode }: Pick<Transaction, 'subProduct' | 'functionCode'>): Effect | undefined =>
  effects.get(`${subProduct} ${functionCode}`) ?? effects.get(functionCode);

/** For requests that the bank's staff carry out by hand: the approval itself changes nothing. */
export const seenTo: Effect = () => undefined;

/** What can keep an approved payment from leaving, other than a lack of money, by function code. */
export const lastChecks = new Map<string, Effect>();

const pay: Effect = (ledger, transaction) => {
  const refused = lastChecks.get(transaction.functionCode)?.(ledger, transaction) ?? book(ledger, transaction);
  if (refused) return refused;
  // Its approver has read that it leaves a day later.
  if (isApprovedTooLate(transaction)) {
    const { data, about } = transaction;
    Object.assign(transaction, {
      data: { ...data, INPUT_VALUE_DATE: nextBusinessDay() },
      about: { ...about, TXN_DATE: nextBusinessDay() },
    });
  }
  keepPaid(ledger, transaction);
};

/** Does what was approved. */
export const carryOut: Effect = (ledger, transaction) => (effectOf(transaction) ?? pay)(ledger, transaction);
