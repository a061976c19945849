import { WebPlugin } from '@capacitor/core';
import type { Push, Shake, Watch, WatchRequest } from '../plugins';

/** The device panel, open in another tab, plays the watch, the push service and the hand that shakes the phone. */
export type DeviceEvent =
  | { kind: 'watch request'; request: WatchRequest }
  | { kind: 'watch message' }
  | { kind: 'push'; payload: PushMessage }
  | { kind: 'push opened' }
  | { kind: 'shake' };
export const deviceEvents = new BroadcastChannel('device');

/** Names an alert, and what can be done about it. */
export interface PushMessage {
  eqs_w: string;
  rdt_v: string;
}

// As the phone's shell does when a message is tapped while the portal is open.
deviceEvents.addEventListener('message', ({ data }: MessageEvent<DeviceEvent>) => {
  const { mytestmethod: open } = globalThis as { mytestmethod?: (messageId: string, actionId: string) => void };
  if (data.kind !== 'push' || !open) return;
  open(data.payload.eqs_w, data.payload.rdt_v);
  deviceEvents.postMessage({ kind: 'push opened' } satisfies DeviceEvent);
});

class Events extends WebPlugin {
  constructor() {
    super();
    deviceEvents.addEventListener('message', ({ data }: MessageEvent<DeviceEvent>) => this.hear(data));
  }
  protected hear(event: DeviceEvent): void {
    if (event.kind === 'shake') this.notifyListeners('shake', undefined);
    // The watch may ask while the page is still on its way.
    if (event.kind === 'watch request') this.notifyListeners('request', event.request, true);
    if (event.kind === 'push') this.notifyListeners('notification', { event: 'message', payload: event.payload });
  }
}

class BrowserWatch extends Events {
  async send(message: { queue: string; payload: unknown }): Promise<void> {
    const { inStore } = await import('./database');
    await inStore('watch', (store) => store.add({ ...message, time: Date.now() }));
    deviceEvents.postMessage({ kind: 'watch message' } satisfies DeviceEvent);
  }
}

class BrowserPush extends Events {
  async register(): Promise<void> {
    this.notifyListeners('notification', { event: 'registered', regid: 'browser' }, true);
  }
  /** The panel opens the app with the message's two values in its address, as the phone does from a tapped message. */
  async getLaunchMessage(): Promise<{ eqs_w?: string; rdt_v?: string }> {
    return Object.fromEntries(new URLSearchParams(location.search));
  }
}

export const shake: Shake = new Events();
export const watch: Watch = new BrowserWatch();
export const push: Push = new BrowserPush();
