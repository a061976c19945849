// The bank answers for each transaction by itself: the request as a whole succeeds even when it refuses some, or all, of them.
import { frameworkText } from '../../framework/core/bundles';
import { isArray } from '../../framework/core/vyr';
import { headerOf, isKnown, messageIn } from '../../framework/forms/confirmation';
import { nameOf, type SelectedRecord } from './records';
import type { ControllerReply } from '../../framework/core/request';

export interface Outcome {
  /** Only of a refused transaction. */
  ERR_CODE?: string;
  /** The bank has left this one out: it may be done, or not. */
  isUnknown?: boolean;
  [member: string]: unknown;
}

/** For a single transaction the bank may answer without a list. */
export const outcomesIn = (reply: ControllerReply): Outcome[] =>
  isArray(reply.RECORDS)
    ? (reply.RECORDS as (Outcome | null)[]).map((outcome) => outcome ?? {})
    : headerOf(reply) || reply['ERR_CODE']
      ? [reply]
      : [];

/** Why the bank refused; nothing when it did what it was asked. */
export function refusalIn(reply: ControllerReply): string[] | undefined {
  const refused = outcomesIn(reply).filter(({ ERR_CODE }) => ERR_CODE);
  return refused.length ? refused.map(messageIn) : undefined;
}

/** The bank need not say which transaction a refusal is about: those answers come in the order of the request. */
export function withReferences(reply: ControllerReply, asked: readonly SelectedRecord[]): ControllerReply {
  const outcomes = outcomesIn(reply);
  if (!outcomes.length) return reply;
  const answerTo = (reference: unknown) =>
    reference ? outcomes.find((each) => String(headerOf(each)?.OD_REF_NO) === String(reference)) : undefined;
  const named = new Set(asked.map(({ TXN_REF_NUM }) => answerTo(TXN_REF_NUM)));
  const RECORDS = asked.map(({ TXN_REF_NUM: OD_REF_NO, row }, index) => {
    const outcome = answerTo(OD_REF_NO) ?? ((!named.has(outcomes[index]) && outcomes[index]) || {});
    const isUnknown = !isKnown(outcome);
    const MESSAGE = isUnknown ? frameworkText('LBL_UNANSWERED', 'No answer from the bank') : messageIn(outcome);
    const header = { OD_REF_NO, name: nameOf(row), ...headerOf(outcome), MESSAGE };
    return { ...outcome, isUnknown, TXN_HEADER_DATA: { TXN_HEADER_DATA: header } };
  });
  return { ...reply, RECORDS };
}
