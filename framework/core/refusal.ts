import type { ControllerReply, RawReply } from './request';
import { isArray, isEmpty, isString, readReply } from './vyr';

/** What stands between the portal and the bank answers with these when the bank doesn't: it may have carried out the request. */
const unansweredStatuses = [502, 504];

/** An error status may bring the bank's own reasons: then it has answered, and has not carried out anything. */
export function readRefusal({ status, responseText }: Pick<RawReply, 'status' | 'responseText'>): ControllerReply | undefined {
  if (unansweredStatuses.includes(status)) return undefined;
  try {
    const reply = readReply(responseText) as ControllerReply | null;
    return reply && String(reply.success) === 'false' ? reply : undefined;
  } catch {
    return undefined;
  }
}

/** Why the bank has refused. Its products have several names for that. */
export function reasonsOf({ ERR_MESS, VALIDATION_ERROR, response, ERR_MSG, ERR_MESSAGE }: ControllerReply): string | string[] {
  const isText = (reason: unknown): reason is string | string[] => (isString(reason) || isArray(reason)) && !isEmpty(reason);
  return [ERR_MESS, VALIDATION_ERROR, response?.VALIDATION_ERROR, ERR_MSG, ERR_MESSAGE].find(isText) ?? '';
}
