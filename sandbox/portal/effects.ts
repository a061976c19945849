import type { Ledger } from './ledger';
import type { RefusalCode } from './refusals';
import type { Transaction } from './transactions';

/** Changes something at the bank, or says why it can't. */
type Effect = (ledger: Ledger, transaction: Transaction) => RefusalCode | undefined;

/** What the last approval of a request does, by function code. Such a request is done with it: nobody releases it afterwards. */
export const effects = new Map<string, Effect>();
