// Questions that an approver has to agree to first, for instance when a rate has changed.
import { asList } from '../../framework/core/lists';
import { isEmpty, isObject } from '../../framework/core/vyr';
import { hasMade } from '../../framework/forms/signing-reply';
import type { Row } from '../shell/form';
import type { ControllerReply } from '../../framework/core/request';
import type { ActivityRecord } from './records';

/** By function code: shows the bank's question about the transaction, and lets the user decide. */
export const agreements = new Map<string, (record: ActivityRecord, messages: Row[]) => unknown>();

export const messagesIn = ({ MESSAGES }: ControllerReply): Row[] => asList(MESSAGES as Row | Row[] | undefined).filter(isObject);

/**
 * What the bank asks before it carries something out. Beside what it has carried out, a message is only a remark: told as a question, the
 * order would be sent again. So would it be if an empty list were taken for questions.
 */
export function questionsIn(reply: ControllerReply = {}): Row[] | undefined {
  const { REPLY_TYPE, TRANSACTION_REF_NO, AUTH_RESPONSE } = reply;
  const isNamed = hasMade(reply) || TRANSACTION_REF_NO || !isEmpty(AUTH_RESPONSE);
  const isDone = String(reply.success) !== 'false' && REPLY_TYPE !== 'WARN' && isNamed;
  const messages = messagesIn(reply);
  return messages.length && !isDone ? messages : undefined;
}

/** The bank's texts when it hasn't carried out an action: reasons of a refusal, or questions for which there is no window here. */
export const reasonsIn = (reply: ControllerReply = {}): string[] =>
  [reply.ERR_MESS ?? messagesIn(reply).map(({ ERR_MESS, ERR_CODE }) => ERR_MESS ?? ERR_CODE)].flat().filter(Boolean);

/** Returns whether the reply was such a question, and shows it. */
export function asksFirst(reply: ControllerReply | undefined, row: Row, reloadList: () => void): boolean {
  const [questions, show] = [questionsIn(reply), agreements.get(row.ACTION)];
  if (!questions || !show) return false;
  void show({ data: row, widObj: { refresh: reloadList } }, questions);
  return true;
}
