// The bank may want an approver to agree to something first: a rate that has changed, for instance.
import type { Row } from '../shell/form';
import type { ControllerReply } from '../../framework/core/request';
import type { ActivityRecord } from './records';

/** By function code: shows what the bank says of the transaction, and lets the user decide on that. */
export const agreements = new Map<string, (record: ActivityRecord, messages: Row[]) => unknown>();

/** What the bank says instead of doing something: the reasons of a refusal, or questions that nobody here can put to the user. */
export const reasonsIn = ({ ERR_MESS, MESSAGES }: ControllerReply = {}): string[] =>
  [ERR_MESS ?? (Array.isArray(MESSAGES) ? (MESSAGES as Row[]).map((each) => each.ERR_MESS ?? each.ERR_CODE) : [])].flat().filter(Boolean);

/** Whether the reply was such a question, which the user now sees. */
export function asksFirst(reply: ControllerReply | undefined, row: Row, reloadList: () => void): boolean {
  const show = Array.isArray(reply?.MESSAGES) && agreements.get(row.ACTION);
  if (!show) return false;
  void show({ data: row, widObj: { refresh: reloadList } }, reply.MESSAGES as Row[]);
  return true;
}
