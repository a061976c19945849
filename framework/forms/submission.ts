import { ajax, type ControllerReply, type RawReply } from '../core/request';
import { encode, getRandomNumber } from '../core/vyr';
import { REAUTH_PARAM, REAUTH_RESPONSE } from './container-constants';
import type { ModelData } from './model';
import type { Params } from '../binding';

interface Submission {
  id: string;
  data: string;
}
/** Requests that got no answer, by what they were for. The bank may have carried them out all the same. */
const unanswered = new Map<string, Submission>();

const signature = new Set([REAUTH_PARAM, REAUTH_RESPONSE, 'AUTH_TYPE']);
/** A payment that is signed anew is still the same payment. */
const contentOf = (data: ModelData): string =>
  encode(Object.fromEntries(Object.entries(data).filter(([name]) => !signature.has(name)))) ?? '';

const targetOf = ({ INPUT_PRODUCT, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE, INPUT_ACTION }: Params): string =>
  [INPUT_PRODUCT, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE, INPUT_ACTION].join('_');

export interface SubmissionRequest {
  params: Params;
  data: ModelData;
  /** An answer came, whatever it says. */
  answered(reply: ControllerReply): void;
  /** Nobody knows whether the bank has carried it out. */
  lost(): void;
}

/** Whether the bank may hold an earlier version of what is about to be sent. */
export function isEarlierVersionUnanswered({ params, data }: Pick<SubmissionRequest, 'params' | 'data'>): boolean {
  const earlier = unanswered.get(targetOf(params));
  return earlier !== undefined && earlier.data !== contentOf(data);
}

/**
 * Sends a form's data. The bank carries out a request once, however often it arrives under one ID: what is sent again because
 * its answer was lost keeps its ID, so that no second transaction comes of it.
 */
export function submitOnce({ params, data, answered, lost }: SubmissionRequest): void {
  const [target, content] = [targetOf(params), contentOf(data)];
  const earlier = unanswered.get(target);
  const id = earlier?.data === content ? earlier.id : `${Date.now()}-${getRandomNumber()}`;
  unanswered.set(target, { id, data: content });
  const settle = (reply: ControllerReply) => {
    // A later submission, of another form, may still wait for its own answer.
    if (unanswered.get(target)?.id === id) unanswered.delete(target);
    answered(reply);
  };
  ajax({
    params: { ...params, JSON_DATA: encode(data), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA', REQUEST_ID: id },
    success: (reply) => (reply && hasOutcome(reply) ? settle(reply) : lost()),
    failure: (reply) => {
      const refusal = readRefusal(reply);
      if (refusal) settle(refusal);
      else lost();
    },
  });
}

const hasOutcome = (reply: ControllerReply): boolean =>
  ['success', 'SUBMIT_SUCCESS', 'TXN_HEADER_DATA', 'RECORDS'].some((member) => reply[member] !== undefined);

/** An error status may bring the bank's own reasons: then it has not carried out anything. */
function readRefusal({ responseText }: RawReply): ControllerReply | undefined {
  try {
    const reply = JSON.parse(responseText) as ControllerReply | null;
    return reply && String(reply.success) === 'false' ? reply : undefined;
  } catch {
    return undefined;
  }
}
