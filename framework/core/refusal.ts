import type { ControllerReply, RawReply } from './request';
import { readReply } from './vyr';

/** An error status may bring the bank's own reasons: then it has answered, and has not carried out anything. */
export function readRefusal({ responseText }: RawReply): ControllerReply | undefined {
  try {
    const reply = readReply(responseText) as ControllerReply | null;
    return reply && String(reply.success) === 'false' ? reply : undefined;
  } catch {
    return undefined;
  }
}
