/*
 * Answers the steps by which a user decides on a sweep transaction or opens it for correction.
 * Opening one first takes a hold on it, so that others are turned away; a decision that succeeds
 * lets it go, and so does CANCEL_TXN. Approval takes two calls: demand hands out a reference for
 * signing, and sign checks it together with the one-time password before it moves the transaction.
 * Both look at the same count of wrong passwords in the ledger.
 */
import { demoSecrets } from '../data/companies';
import { refuse } from '../refusals';
import type { Answer, Call, Share } from '../share';
import { findTransaction, moveTransaction, type Fields, type Transaction } from '../transactions';
import { words } from '../words';
import { heldByOther, letGoOf, take } from './holds';
import { isOutdated, now } from './structures';

/**
 * moveTransaction answers with the transaction or, as a string, the code for a refusal. The hold
 * goes only if the move worked, so a refusal doesn't end it.
 */
const moved = ({ params, ledger, user }: Call, action: string): Transaction | ReturnType<typeof refuse> => {
  const transaction = moveTransaction(
    ledger,
    user,
    action,
    { TXN_REF_NUM: params.INPUT_REFERENCE_NO, INPUT_VER_NO: params.INPUT_VER_NO },
    params.REJECT_REASON,
  );
  if (typeof transaction !== 'string') letGoOf(ledger, user, params.INPUT_REFERENCE_NO);
  return typeof transaction === 'string' ? refuse(transaction) : transaction;
};
/**
 * A refusal has no reference and passes through as it is.
 */
const outcome = (result: ReturnType<typeof moved>) =>
  'reference' in result
    ? {
        success: 'true',
        INPUT_REFERENCE_NO: result.reference,
        INPUT_TXN_STATUS: result.status,
        AUTH_RESPONSE: [{ PROCESS_DATE_TIME: now() }],
      }
    : result;
const move =
  (action: string): Answer =>
  (call) =>
    outcome(moved(call, action));

/** Only one person at a time may decide on a transaction or correct it. */
const holding =
  (answer: Answer): Answer =>
  (call) => {
    const {
      params: { INPUT_REFERENCE_NO: reference },
      ledger,
      user,
    } = call;
    const problem = heldByOther(ledger, user, reference);
    if (problem) return { response: { VALIDATION_ERROR: problem } };
    // Taken before the answer runs, and only if nobody else holds the transaction.
    take(ledger, user, reference);
    return answer(call);
  };
const hold = holding(() => ({ success: 'true' }));

/** Refuses to open a transaction for correction if it couldn't be sent any more. */
const holdToMend: Answer = (call) => {
  const { params, ledger, user } = call;
  // Checked before the hold is taken, so that a refusal here doesn't keep others out.
  const isLate = isOutdated(ledger, user.gcif, findTransaction(ledger, user, params.INPUT_REFERENCE_NO)?.data.STRUC_DATA as Fields);
  return isLate ? refuse('STRUCTURE_CHANGED') : hold(call);
};

const mostAttempts = 3;
/** Wrong passwords count for each version of a transaction, however often the user begins to sign it. */
const attemptsAt = ({ params, user }: Call): string => `${user.id} ${params.INPUT_REFERENCE_NO} ${params.INPUT_VER_NO}`;
/**
 * The third wrong password reaches the limit. From then on even the right one is refused for this
 * version.
 */
const isBarred = (call: Call): boolean => (call.ledger.wrongSignatures.get(attemptsAt(call)) ?? 0) >= mostAttempts;

const barred = refuse('SIGNATURE', {
  ERR_MESS: [
    words('The password was wrong three times. Somebody else has to approve this.', 'كلمة المرور خاطئة ثلاث مرات. يجب أن يعتمدها شخص آخر.'),
  ],
});

const demand: Answer = (call) => {
  if (!call.user.rights.includes('approve')) return refuse('NOT_ENTITLED');
  // Barred users don't get as far as the hold, since somebody else has to approve now.
  return isBarred(call)
    ? barred
    : holding(({ params }) => ({
        success: 'true',
        SEL_REF_NO: params.INPUT_REFERENCE_NO,
        VERSION_NO: params.INPUT_VER_NO,
        FUNC_CODE: params.INPUT_FUNCTION_CODE,
        REAUTH_DATA: { REQ_REF_NO: `R${params.INPUT_REFERENCE_NO}`, DATE_TIME: now() },
      }))(call);
};

const sign: Answer = (call) => {
  const { params, ledger, user } = call;
  if (!user.rights.includes('approve')) return refuse('NOT_ENTITLED');
  if (isBarred(call)) return barred;
  const wrong = ledger.wrongSignatures.get(attemptsAt(call)) ?? 0;
  // The reference must be the one that demand made: R and the transaction's number.
  if (params.OTP === demoSecrets.oneTimePassword && params.REQ_REF_NO === `R${params.INPUT_REFERENCE_NO}`) {
    ledger.wrongSignatures.delete(attemptsAt(call));
    return outcome(moved(call, 'AUTH_TXN'));
  }
  // Counted before the next check, so the third wrong password is answered as barred at once. At
  // the first, wrong is 0 and left becomes 2; at the second, left is 1.
  ledger.wrongSignatures.set(attemptsAt(call), wrong + 1);
  if (isBarred(call)) return barred;
  const left = mostAttempts - wrong - 1;
  return {
    response: {
      VALIDATION_ERROR: words(`This password is wrong. You can try ${left} more.`, `كلمة المرور خاطئة. المحاولات المتبقية: ${left}.`),
    },
  };
};

const letGo: Answer = ({ params, ledger, user }) => {
  letGoOf(ledger, user, params.INPUT_REFERENCE_NO);
  return { success: 'true' };
};

export const decisions: Share = {
  replies: {
    'PRE_EDIT_TXN SWPS': holdToMend,
    'PRE_REJECT_TXN SWPS': hold,
    'STR_DSA_AUTH_TXN SWPS': demand,
    'MSG_REAUTH_TXN SWPS': sign,
    'REJECT_TXN SWPS': move('REJECT_TXN'),
    'DELETE_DEL_TXN_SUMMARY SWPS': move('DEL_TXN'),
    'CANCEL_TXN SWPS': letGo,
  },
};
