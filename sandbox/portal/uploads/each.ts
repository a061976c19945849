import { answerOnce } from '../once';
import { refusals } from '../refusals';
import type { Call } from '../share';
import { header, saveTransaction, type Fields, type TransactionCodes } from '../transactions';

/**
 * Makes or sends each payment by itself: one that is refused holds up no other. Each has its own ID, as it may have come before, in another
 * list whose answer was lost.
 */
export const sendEach = ({ ledger, user }: Call, payments: { kind: TransactionCodes; data: Fields; id?: unknown }[]): object => ({
  success: 'true',
  RECORDS: payments.map(({ kind, data, id }) => {
    const make = () => {
      const sent = saveTransaction(ledger, user, 'SAVE_TXN', kind, data);
      if (typeof sent !== 'string') return { success: 'true', ...header(sent) };
      return {
        ERR_CODE: sent,
        TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_REF_NO: data.INPUT_REFERENCE_NO ?? '', MESSAGE: refusals[sent] } },
      };
    };
    return answerOnce({ ledger, user }, id, make);
  }),
});
