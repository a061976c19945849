import { VyrCryptProp } from './settings';

/** Time for another window to answer. Without an answer a new key is agreed on, which the others then get by asking. */
const patience = 100;

interface Message {
  /** Asks for any other key than this one. */
  refused?: string;
  key?: string;
}

let channel: BroadcastChannel | undefined;
/** The server no longer takes it. */
let refused = '';
let take: (key: string) => void = () => {};

function open(): BroadcastChannel {
  const windows = new BroadcastChannel('session-key');
  windows.onmessage = ({ data }: MessageEvent<Message>) => {
    if (data.key) take(data.key);
    else if (VyrCryptProp.key && VyrCryptProp.key !== data.refused) windows.postMessage({ key: VyrCryptProp.key });
  };
  return windows;
}

/** The server has one key for a login, whatever the number of windows: a new one uses what the others have. Empty when there is none. */
export function askWindows(): Promise<string> {
  channel ??= open();
  channel.postMessage({ refused });
  return new Promise((resolve) => {
    take = (key) => key !== refused && resolve(key);
    setTimeout(resolve, patience, '');
  });
}

/** Another window, or a new session, has brought the server another key. The next request finds it, or agrees on one. */
export function dropKey(key: string): void {
  refused = key;
  if (VyrCryptProp.key === key) VyrCryptProp.key = '';
}
