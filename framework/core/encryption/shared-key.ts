import { VyrCryptProp } from './settings';

/** Time for another window to answer. Without an answer a new key is agreed on, which the others then get by asking. */
const patience = 100;

interface Message {
  /** Asks for any other key than this one. */
  refused?: string;
  key?: string;
}

let channel: BroadcastChannel | undefined;
/** The last key that the server has refused. */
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

/** The server has one key for a login, so a new window asks the others for theirs. Empty when none of them has one. */
export function askWindows(): Promise<string> {
  channel ??= open();
  channel.postMessage({ refused });
  return new Promise((resolve) => {
    take = (key) => key !== refused && resolve(key);
    setTimeout(resolve, patience, '');
  });
}

/** For a key that the server has replaced, for another window or a new session. The next request finds the new key, or agrees on one. */
export function dropKey(key: string): void {
  refused = key;
  if (VyrCryptProp.key === key) VyrCryptProp.key = '';
}
