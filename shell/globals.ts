import { CommManager } from '../framework/core/message-bus';

/** The phone calls this when the user opens an actionable alert while the portal is on screen. */
function mytestmethod(messageId: string, actionId: string): void {
  setTimeout(() => CommManager.raiseEvent('handleActionButtons', { messageId, actionId }), 100);
}

// The phone's shell calls it.
Object.assign(globalThis, { mytestmethod });
