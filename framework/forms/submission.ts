import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import type { DialogConfig, Params } from '../binding';
import { frameworkText } from '../core/bundles';
import { ajax, type ControllerReply, type RawReply } from '../core/request';
import { decode, encode, getRandomNumber, isEmpty } from '../core/vyr';
import { REAUTH_PARAM, REAUTH_RESPONSE } from './container-constants';
import { isSignatureRefused } from './signing-reply';

/**
 * A request that got no answer. The bank may have carried it out all the same. It outlives the page, so it holds fingerprints only: what a
 * company pays is nobody's business.
 */
interface Unanswered {
  id: string;
  /** What the request was for. Empty once the user has decided about a further one. */
  target: string;
  content: string;
  sentOn: number;
}

const STORE = 'unanswered';
/** Whoever sends the same on another day means a further one. */
const DAY = 24 * 60 * 60_000;

function readUnanswered(): Unanswered[] {
  const stored = decode<Unanswered[]>(localStorage.getItem(STORE) ?? '[]') ?? [];
  return stored.filter(({ sentOn }) => Date.now() - sentOn < DAY);
}
const keepUnanswered = (requests: Unanswered[]): void => localStorage.setItem(STORE, JSON.stringify(requests));

const besides = new Set([REAUTH_PARAM, REAUTH_RESPONSE, 'AUTH_TYPE', 'REJECT_REASON', 'OD_REJECT_REASON']);
/**
 * Names fields that change without making it another transaction, such as limits and balances, in all forms: two transactions that differ
 * only in these are one. What is signed anew, or rejected for another reason, is the same as well.
 */
export const notCompared = (...fields: string[]): void => fields.forEach((field) => besides.add(field));

/** Each user has their own. */
const fingerprint = (...parts: unknown[]): string =>
  bytesToHex(sha256(utf8ToBytes(JSON.stringify([localStorage.getItem('customerid'), localStorage.getItem('user'), ...parts]))));

const targetOf = ({ INPUT_PRODUCT, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE, INPUT_ACTION }: Params): string =>
  fingerprint(INPUT_PRODUCT, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE, INPUT_ACTION);

/** All that a request says, in any order, with what it carries as JSON in place of the text. */
function contentOf(params: Params): string {
  const { [String(params.JSON_TO_HASH_MAP_SUPPORT_FLAG)]: json, ...said } = params;
  const content = Object.entries({ ...said, ...(json ? decode<object>(String(json)) : {}) });
  const compared = content.filter(([name, value]) => !besides.has(name) && !isEmpty(value));
  return fingerprint(compared.sort(([one], [other]) => (one < other ? -1 : 1)));
}

export const jsonData = (data: object): Params => ({ JSON_DATA: encode(data), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' });

/** Whether the bank may hold an earlier version of what is about to be sent: only the user can tell whether to send both. */
export function isEarlierVersionUnanswered(params: Params): boolean {
  const [target, content] = [targetOf(params), contentOf(params)];
  return readUnanswered().some((earlier) => earlier.target === target && earlier.content !== content);
}

export const furtherQuestion = (): Pick<DialogConfig, 'dialogType' | 'dialogStyle' | 'title' | 'message'> => ({
  dialogType: 'WARNING', dialogStyle: 'YES_NO', title: frameworkText('LBL_CONFIRMATION'),
  message: frameworkText(
    'LBL_EARLIER_UNANSWERED',
    'The bank may already have what you sent before. Look at your transactions first. Send this as a further transaction?',
  ),
});

export interface Submission {
  params: Params;
  /** An answer came, whatever it says. */
  answered(reply: ControllerReply): void;
  /** Nobody knows whether the bank has carried it out. */
  lost(): void;
}

/**
 * The one way to change something at the bank. It carries out a request once, however often that arrives under one ID: what is sent again
 * because its answer was lost keeps its ID, also after the page or the app has ended.
 */
export function submitOnce({ params, answered, lost }: Submission): void {
  const [target, content] = [targetOf(params), contentOf(params)];
  const earlier = readUnanswered();
  const repeated = earlier.find((request) => request.content === content);
  const { id, sentOn } = repeated ?? { id: `${Date.now()}-${getRandomNumber()}`, sentOn: Date.now() };
  const others = earlier.filter((request) => request.id !== id);
  keepUnanswered([...others.map((other) => (other.target === target ? { ...other, target: '' } : other)), { id, target, content, sentOn }]);
  const settle = (reply: ControllerReply) => {
    keepUnanswered(readUnanswered().filter((request) => request.id !== id));
    answered(reply);
  };
  // A wrong password or an ended session stops a further attempt at the door: that says nothing about what was sent before.
  const refused = (reply: ControllerReply) => (repeated ? answered(reply) : settle(reply));
  ajax({
    params: { ...params, REQUEST_ID: id },
    // Each action has an answer of its own, but none says nothing.
    success: (reply) => {
      if (!reply || !Object.keys(reply).length) lost();
      else if (isRefused(reply)) refused(reply);
      else settle(reply);
    },
    failure: (reply) => {
      const refusal = readRefusal(reply);
      if (refusal) refused(refusal);
      else lost();
    },
  });
}

const isRefused = (reply: ControllerReply): boolean => String(reply.success) === 'false' || isSignatureRefused(reply);

/** An error status may bring the bank's own reasons: then it has not carried out anything. */
function readRefusal({ responseText }: RawReply): ControllerReply | undefined {
  try {
    const reply = JSON.parse(responseText) as ControllerReply | null;
    return reply && String(reply.success) === 'false' ? reply : undefined;
  } catch {
    return undefined;
  }
}
