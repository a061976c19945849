import { LOGGER } from '../../framework/core/logger';
import { CommManager } from '../../framework/core/message-bus';
import { NativeDialog, Push, type PushEvent } from '../../platform';
import { device } from '../device';
import { globalConfigOptions } from '../hconfig';

export const pushNotificationGlobalObjectForNative = { tokenHandler: (id: string): void => void (device.DEVICE_TOKENID = id) };

const received = 'pelmor.env.pushNotificationReceiver';

export function didReceivedNotification(event: PushEvent): void {
  if (!event.event) return CommManager.raiseEvent(received, event);
  if (event.event === 'message') return CommManager.raiseEvent(received, event.payload);
  if (event.event === 'registered') return takeToken(event.regid);
  const isError = event.event === 'error';
  const message = isError ? `error ${event.msg ?? ''}`.trim() : 'Unknown, an event was received and we do not know what it is';
  void NativeDialog.alert({ message });
}

function takeToken(id?: string): void {
  if (!id) return;
  pushNotificationGlobalObjectForNative.tokenHandler(id);
  // The whole name would let a reader of the log send messages to this phone.
  LOGGER.info(`regID = ${id.slice(0, 4)}…`);
}

/** Without messages the app works all the same: a phone may lack the service for them, and its user may refuse them. */
export async function registerForPush(): Promise<void> {
  if (!globalConfigOptions.pushNotificationEnabled) return;
  try {
    await Push.addListener('notification', didReceivedNotification);
    await Push.register({ senderId: globalConfigOptions.androidPushNotificationSenderID });
  } catch (error) {
    LOGGER.info('No push messages', error);
  }
}
