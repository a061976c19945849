// Questions that an approver has to agree to first, for instance when a rate has changed.
import { isEmpty } from '../../framework/core/vyr';
import { hasMade } from '../../framework/forms/signing-reply';
import type { Row } from '../shell/form';
import type { ControllerReply } from '../../framework/core/request';
import type { ActivityRecord } from './records';

/** By function code: shows the bank's question about the transaction, and lets the user decide. */
export const agreements = new Map<string, (record: ActivityRecord, messages: Row[]) => unknown>();

/**
 * What the bank asks before it carries something out. Beside what it has carried out, a message is only a remark: told as a question, the
 * order would be sent again. So would it be if an empty list were taken for questions.
 */
export function questionsIn(reply: ControllerReply = {}): Row[] | undefined {
  const { MESSAGES, REPLY_TYPE, TRANSACTION_REF_NO, AUTH_RESPONSE } = reply;
  const isNamed = hasMade(reply) || TRANSACTION_REF_NO || !isEmpty(AUTH_RESPONSE);
  const isDone = String(reply.success) !== 'false' && REPLY_TYPE !== 'WARN' && isNamed;
  return Array.isArray(MESSAGES) && MESSAGES.length && !isDone ? (MESSAGES as Row[]) : undefined;
}

/** The bank's texts when it hasn't carried out an action: reasons of a refusal, or questions for which there is no window here. */
export const reasonsIn = ({ ERR_MESS, MESSAGES }: ControllerReply = {}): string[] =>
  [ERR_MESS ?? (Array.isArray(MESSAGES) ? (MESSAGES as Row[]).map((each) => each.ERR_MESS ?? each.ERR_CODE) : [])].flat().filter(Boolean);

/** Returns whether the reply was such a question, and shows it. */
export function asksFirst(reply: ControllerReply | undefined, row: Row, reloadList: () => void): boolean {
  const [questions, show] = [questionsIn(reply), agreements.get(row.ACTION)];
  if (!questions || !show) return false;
  void show({ data: row, widObj: { refresh: reloadList } }, questions);
  return true;
}
