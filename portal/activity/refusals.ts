// The bank answers for each transaction by itself: the request as a whole succeeds even when it refuses some, or all, of them.
import { TRB } from '../../framework/core/bundles';
import { isArray } from '../../framework/core/vyr';
import { headerOf } from '../../framework/forms/confirmation';
import type { ControllerReply } from '../../framework/core/request';
import type { SelectedRecord } from './records';

export interface Outcome {
  /** Only of a refused transaction. */
  ERR_CODE?: string;
  [member: string]: unknown;
}

export const outcomesIn = ({ RECORDS }: ControllerReply): Outcome[] => (isArray(RECORDS) ? (RECORDS as Outcome[]) : []);

const messageOf = (outcome: Outcome): string => headerOf(outcome)?.MESSAGE ?? TRB.getBundle(TRB.CUSER)[outcome.ERR_CODE ?? ''];

/** Why the bank refused; nothing when it did what it was asked. */
export function refusalIn(reply: ControllerReply): string[] | undefined {
  const refused = outcomesIn(reply).filter(({ ERR_CODE }) => ERR_CODE);
  return refused.length ? refused.map(messageOf) : undefined;
}

/** The bank need not say which transaction a refusal is about: the answers come in the order of the request. */
export function withReferences(reply: ControllerReply, asked: readonly SelectedRecord[]): ControllerReply {
  const RECORDS = outcomesIn(reply).map((outcome, index) => {
    const { TXN_REF_NUM: OD_REF_NO, row } = asked[index] ?? {};
    const name = row?.TXN_TO || row?.ACTION_DISPVAL;
    const header = { OD_REF_NO, name, ...headerOf(outcome), MESSAGE: messageOf(outcome) };
    return { ...outcome, TXN_HEADER_DATA: { TXN_HEADER_DATA: header } };
  });
  return RECORDS.length ? { ...reply, RECORDS } : reply;
}
