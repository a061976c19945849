import { refusals } from '../refusals';
import type { Call } from '../share';
import { header, saveTransaction, type Fields, type TransactionCodes } from '../transactions';

/** Makes a payment of each, or sends one that the bank has: one that is refused holds up no other. */
export const sendEach = ({ ledger, user }: Call, payments: { kind: TransactionCodes; data: Fields }[]): object => ({
  success: 'true',
  RECORDS: payments.map(({ kind, data }) => {
    const sent = saveTransaction(ledger, user, 'SAVE_TXN', kind, data);
    if (typeof sent !== 'string') return header(sent);
    return { ERR_CODE: sent, TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_REF_NO: data.INPUT_REFERENCE_NO ?? '', MESSAGE: refusals[sent] } } };
  }),
});
