import type { Params } from '../binding';
import { ajax, type ControllerReply } from '../core/request';
import { tellGap } from '../core/logger';
import { readRefusal, reasonsOf } from '../core/refusal';
import { encode, isArray, isEmpty, isObject, saysAnything } from '../core/vyr';
import { intentionTo, type Intention } from './intention';
import { hasMade, isSignatureRefused } from './signing-reply';

export const jsonData = (data: object): Params => ({ JSON_DATA: encode(data), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' });

/** Whether a reply says more than that something has succeeded. */
export const saysMore = (reply: ControllerReply): boolean => saysAnything({ ...reply, success: undefined });

export interface Submission {
  params: Params;
  /** The intention of the form that is sent. Without one, the request itself names what it is done to. */
  intention?: Intention;
  /** What it is done to, where the request also holds something else, such as a signature or a reason. */
  about?: string;
  /** Whether a reply says what became of it. */
  tells?(reply: ControllerReply): boolean;
  /** An answer came, whatever it says. */
  answered(reply: ControllerReply): void;
  /** No answer has come: the bank may have carried it out. */
  lost(): void;
}

/** The only outcome may come without a list around it. */
const withList = (reply: ControllerReply): ControllerReply => (isObject(reply.RECORDS) ? { ...reply, RECORDS: [reply.RECORDS] } : reply);

/**
 * A refusal may say so by nothing but its reason, which has several names. Beside the transaction that the bank has made of the request, a code
 * is only a remark: told as a refusal, it would be sent again.
 */
export function spelledOut(given: ControllerReply): ControllerReply {
  const reply = withList(given);
  const { SUBMIT_SUCCESS, REPLY_TYPE, ERR_CODE, VALIDATION_ERROR, response } = reply;
  const saysSo = String(reply.success) === 'false';
  // What the bank has accepted counts, whatever else it says.
  if (SUBMIT_SUCCESS === 'Y') return saysSo ? { ...reply, success: 'true' } : reply;
  const isFaulty = REPLY_TYPE === 'ERROR' || ![VALIDATION_ERROR, response?.VALIDATION_ERROR].every((problem) => isEmpty(problem));
  if (!saysSo && !isFaulty && (!ERR_CODE || hasMade(reply))) return reply;
  const ERR_MESS = reasonsOf(reply);
  return { ...reply, ...(!saysSo && { success: 'false' }), ...(ERR_MESS && { ERR_MESS }) };
}

/** Each thing that is sent may have its own answer. */
const isRefusedThroughout = ({ RECORDS, SUBMIT_SUCCESS, TXN_HEADER_DATA }: ControllerReply): boolean =>
  SUBMIT_SUCCESS !== 'Y' &&
  !TXN_HEADER_DATA &&
  isArray(RECORDS) &&
  RECORDS.length > 0 &&
  (RECORDS as (ControllerReply | null)[]).every((each) => each?.ERR_CODE && !each.TXN_HEADER_DATA);

/** The one way to change something at the bank. */
export function submitOnce(submission: Submission): void {
  const { params, about, intention = intentionTo(params, about), tells = saysAnything, answered, lost } = submission;
  const end = intention.attempt();
  const take = (given?: ControllerReply | null) => {
    const reply = given && spelledOut(given);
    const isRefused = reply && (String(reply.success) === 'false' || isSignatureRefused(reply) || isRefusedThroughout(reply));
    if (!reply || !(isRefused || tells(reply))) {
      if (reply)
        tellGap(
          `The reply to ${params['INPUT_ACTION']} doesn't say what became of it: TXN_HEADER_DATA is missing, or stands inside "response".`,
        );
      intention.expectAnswer();
      return lost();
    }
    end(Boolean(isRefused));
    answered(reply);
  };
  // Of several things that are sent together, each has an ID of its own.
  ajax({ params: { REQUEST_ID: intention.id, ...params }, success: take, failure: (reply) => take(readRefusal(reply)) });
}
