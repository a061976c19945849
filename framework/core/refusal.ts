import type { ControllerReply, RawReply } from './request';
import { isEmpty, readReply } from './vyr';

const reasons = ['ERR_MESS', 'ERR_MSG', 'ERR_MESSAGE', 'ERR_CODE', 'VALIDATION_ERROR'];

/**
 * An error status may bring the bank's own reasons: then it has answered, and has not carried out anything. Where it doesn't say that, the status
 * has to: from 500 on, the bank itself may have failed after it had begun.
 */
export function readRefusal({ status, responseText }: RawReply): ControllerReply | undefined {
  try {
    const reply = readReply(responseText) as ControllerReply | null;
    if (!reply || String(reply.success) === 'false') return reply ?? undefined;
    const hasReason = reasons.some(
      (name) => !isEmpty(reply[name]) || !isEmpty((reply.response as Record<string, unknown> | undefined)?.[name]),
    );
    return status >= 400 && status < 500 && hasReason ? { ...reply, success: 'false' } : undefined;
  } catch {
    return undefined;
  }
}
