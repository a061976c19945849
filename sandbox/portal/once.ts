import { timeText } from './dates';
import type { Ledger } from './ledger';
import { outcomeOf } from './outcome';
import type { Call } from './share';
import type { Transaction } from './transactions';

interface Outcome {
  success?: string;
  ERR_CODE?: string;
  INPUT_REFERENCE_NO?: string;
  TRANSACTION_REF_NO?: string;
  AUTH_RESPONSE?: { TRANS_REF?: string }[];
  TXN_HEADER_DATA?: { TXN_HEADER_DATA: { OD_REF_NO: string } };
  RECORDS?: Outcome[];
}

function transactionOf({ transactions }: Ledger, told: Outcome): Transaction | undefined {
  const {
    ERR_CODE,
    TXN_HEADER_DATA,
    INPUT_REFERENCE_NO,
    TRANSACTION_REF_NO = INPUT_REFERENCE_NO,
    AUTH_RESPONSE: [{ TRANS_REF } = {}] = [],
  } = told;
  const reference = ERR_CODE ? undefined : (TXN_HEADER_DATA?.TXN_HEADER_DATA.OD_REF_NO ?? TRANSACTION_REF_NO ?? TRANS_REF);
  return transactions.find((each) => each.reference === reference);
}

/** The answer to the first request, with the present state of its transaction. */
function asItIsNow(ledger: Ledger, told: Outcome, RECEIVED_ON: string): Outcome {
  const transaction = transactionOf(ledger, told);
  const header = transaction && { TXN_HEADER_DATA: { ...outcomeOf(transaction).TXN_HEADER_DATA.TXN_HEADER_DATA, RECEIVED_ON } };
  const records = told.RECORDS && { RECORDS: told.RECORDS.map((each) => asItIsNow(ledger, each, RECEIVED_ON)) };
  return { ...told, ...(header && { TXN_HEADER_DATA: header }), ...records };
}

/** Carries a request out only once: after a lost answer, it comes again with the same ID. Without an ID, a repeat can't be recognised. */
export function answerOnce({ ledger, user }: Pick<Call, 'ledger' | 'user'>, id: unknown, answer: () => unknown): unknown {
  if (!id) return answer();
  const key = `${user.id} ${String(id)}`;
  const known = ledger.answered.get(key);
  if (known) return asItIsNow(ledger, known.reply, timeText(known.on));
  const reply = answer() as Outcome;
  // A refused request has changed nothing, and may be accepted the next time.
  if (reply.success === 'true') {
    ledger.answered.set(key, { reply, on: new Date() });
    const transaction = transactionOf(ledger, reply);
    if (transaction?.maker === user.id) transaction.requestId = String(id);
  }
  return reply;
}
