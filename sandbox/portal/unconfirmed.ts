import type { Codes } from './build';
import { timeText } from './dates';
import { effects } from './effects';
import { refuse } from './refusals';
import type { Answer, Call } from './share';
import { findTransaction, isAllowed, moveTransaction, saveTransaction, type Fields, type Transaction } from './transactions';
import type { Words } from './words';

interface Kind {
  formId: string;
  codes: Codes;
  name: Words;
  /** Finds what is wrong with the request. */
  check?: (call: Call) => Words[];
  /** Whether the approval moves money. */
  isPayment?: boolean;
  /** Values from the request that the form doesn't have. */
  more?: (call: Call) => Fields;
}

/** Whether this is the version that the maker has read: in another window, they may have sent something else under the same reference. */
export const isAsRead = ({ params }: Call, { version }: Transaction): boolean =>
  !params.INPUT_VER_NO || params.INPUT_VER_NO === String(version);

/** Requests that wait for their maker to confirm them. Until then the bank keeps them as the maker's drafts. */
export function unconfirmed({
  formId,
  codes: [product, subProduct, functionCode],
  name,
  isPayment,
  check,
  more,
}: Kind): Record<string, Answer> {
  const kind = { product, subProduct, functionCode, name, formId };
  if (!isPayment) effects.set(`${subProduct} ${functionCode}`, () => undefined);
  const kept = ({ params, data, ledger, user }: Call): Transaction | undefined =>
    findTransaction(ledger, user, params.INPUT_REFERENCE_NO || data.refNo || data.INPUT_REFERENCE_NO);
  const save = ({ ledger, user }: Call, action: string, data: Fields, known?: Transaction) => {
    const saved = isAllowed(user, action)
      ? saveTransaction(ledger, user, action, kind, { ...data, INPUT_REFERENCE_NO: known?.reference, INPUT_VER_NO: known?.version })
      : 'NOT_ENTITLED';
    if (typeof saved === 'string') return refuse(saved);
    return {
      success: 'true',
      INPUT_REFERENCE_NO: saved.reference,
      INPUT_VER_NO: String(saved.version),
      INPUT_TXN_STATUS: saved.status,
      HEADER_VALUE: { TXN_PROCESS_DATE_TIME: timeText(new Date()) },
    };
  };
  return {
    [`SUBMIT ${subProduct}`]: (call) => {
      const complaints = check?.(call) ?? [];
      return complaints.length
        ? refuse('INVALID_DATA', { ERR_MESS: complaints })
        : save(call, 'DRAFT_TXN', { ...call.data, ...more?.(call) }, kept(call));
    },
    [`CONFIRM_SUBMIT ${subProduct}`]: (call) => {
      const known = kept(call);
      if (known && !isAsRead(call, known)) return refuse('ERR_CONCR_ACCESS');
      return known?.status === 'DR' ? save(call, 'SAVE_TXN', known.data, known) : refuse('UNKNOWN_TXN');
    },
    [`BACK_TXN ${subProduct}`]: () => ({ success: 'true' }),
    [`CANCEL_TXN ${subProduct}`]: (call) => {
      const known = kept(call);
      const dropped = moveTransaction(call.ledger, call.user, 'DEL_TXN', { TXN_REF_NUM: known?.reference, INPUT_VER_NO: known?.version });
      return typeof dropped === 'string' ? refuse(dropped) : { success: 'true' };
    },
  };
}
