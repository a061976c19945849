// Questions that an approver has to agree to first, for instance when a rate has changed.
import type { Row } from '../shell/form';
import type { ControllerReply } from '../../framework/core/request';
import type { ActivityRecord } from './records';

/** By function code: shows the bank's question about the transaction, and lets the user decide. */
export const agreements = new Map<string, (record: ActivityRecord, messages: Row[]) => unknown>();

/** The bank's texts when it hasn't carried out an action: reasons of a refusal, or questions for which there is no window here. */
export const reasonsIn = ({ ERR_MESS, MESSAGES }: ControllerReply = {}): string[] =>
  [ERR_MESS ?? (Array.isArray(MESSAGES) ? (MESSAGES as Row[]).map((each) => each.ERR_MESS ?? each.ERR_CODE) : [])].flat().filter(Boolean);

/** Returns whether the reply was such a question, and shows it. */
export function asksFirst(reply: ControllerReply | undefined, row: Row, reloadList: () => void): boolean {
  const show = Array.isArray(reply?.MESSAGES) && agreements.get(row.ACTION);
  if (!show) return false;
  void show({ data: row, widObj: { refresh: reloadList } }, reply.MESSAGES as Row[]);
  return true;
}
