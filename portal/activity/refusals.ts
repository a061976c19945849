// The outcomes in an answer. The bank answers for each transaction: the request itself succeeds even if some or all of them are refused.
import { frameworkText, TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { isArray } from '../../framework/core/vyr';
import { headerOf, isKnown, messageIn } from '../../framework/forms/confirmation';
import { isSignatureRefused } from '../../framework/forms/signing-reply';
import { questionsIn } from './agreements';
import { nameOf, type SelectedRecord } from './records';
import type { ControllerReply } from '../../framework/core/request';

export interface Outcome {
  /** Only refused transactions have it. */
  ERR_CODE?: string;
  /** The bank has said nothing about this transaction: the action may have been carried out or not. */
  isUnknown?: boolean;
  [member: string]: unknown;
}

/** The outcomes in an answer. For a single transaction there may be no list. */
export const outcomesIn = (reply: ControllerReply): Outcome[] =>
  isArray(reply.RECORDS)
    ? (reply.RECORDS as (Outcome | null)[]).map((outcome) => outcome ?? {})
    : headerOf(reply) || reply['ERR_CODE']
      ? [reply]
      : [];

/** For some files the bank only says whether the approval has succeeded. */
export function withOutcome(reply: ControllerReply): ControllerReply {
  const { SUCCESS, AUTH_SUCCESS } = (asList(reply.RECORDS)[0] ?? {}) as Record<string, unknown>;
  if (!SUCCESS) return reply;
  const isDone = SUCCESS === 'YES' && AUTH_SUCCESS === 'Y';
  return {
    ...reply,
    RECORDS: [isDone ? { SUBMIT_SUCCESS: 'Y' } : { ERR_CODE: 'NOT_APPROVED', ERR_MESS: TRB.getBundle(TRB.CUSER)['LBL_DDMT_AUTH_ERR_MSG'] }],
  };
}

const deleted = { TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_STATUS: 'DE' } } };

/** Of what was to be deleted, some banks only say what they have kept. */
export function withDeletions(reply: ControllerReply, asked: readonly SelectedRecord[]): ControllerReply {
  const success = String(reply.success);
  if (success === 'false' || isKnown(reply) || isSignatureRefused(reply) || questionsIn(reply)) return reply;
  const outcomes = reply.RECORDS ?? (success === 'true' && asked.map(() => ({})));
  if (!isArray(outcomes)) return reply;
  const told = (outcomes as (Outcome | null)[]).map((each) => (each && !isKnown(each) ? { ...each, ...deleted } : each));
  return { ...reply, RECORDS: told };
}

/** Why the bank has refused; nothing if it has carried out the action. */
export function refusalIn(reply: ControllerReply): string[] | undefined {
  const refused = outcomesIn(reply).filter(({ ERR_CODE }) => ERR_CODE);
  return refused.length ? refused.map(messageIn) : undefined;
}

/** Adds references to the outcomes. The bank may leave them out of refusals, which then are in the order of the request. */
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
