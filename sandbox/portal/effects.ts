import { book } from './booking';
import type { Ledger } from './ledger';
import { keepPaid } from './payments/library';
import type { RefusalCode } from './refusals';
import type { Transaction } from './transactions';

/** Changes something at the bank, or says why it can't. */
type Effect = (ledger: Ledger, transaction: Transaction) => RefusalCode | void;

/** What the last approval does to requests that are no payments, by function code. Such a request is done with it: nobody releases it afterwards. */
export const effects = new Map<string, Effect>();

/** What can keep an approved payment from leaving beside a lack of money, by function code. */
export const lastChecks = new Map<string, Effect>();

const pay: Effect = (ledger, transaction) => {
  const refused = lastChecks.get(transaction.functionCode)?.(ledger, transaction) ?? book(ledger, transaction);
  if (!refused) keepPaid(ledger, transaction);
  return refused;
};

/** Does what was approved. */
export const carryOut: Effect = (ledger, transaction) => (effects.get(transaction.functionCode) ?? pay)(ledger, transaction);
