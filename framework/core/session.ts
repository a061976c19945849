import { savedState, windowState } from './saved-state';

/** What the windows of one browser tell each other: they share one login. */
type SessionNews = 'active' | 'over';
const windows = new BroadcastChannel('session');

/** Runs whenever another window says this. */
export const onNews = (awaited: SessionNews, run: () => void): void =>
  windows.addEventListener('message', ({ data }) => data === awaited && run());

export const tellWindows = (news: SessionNews): void => windows.postMessage(news);

/** Whoever leaves, leaves in every window, and nothing that was kept for this user meets the next one. The caller opens the page that follows. */
export function endSession(): void {
  savedState.clearAll();
  windowState.clearAll();
  tellWindows('over');
}

const entered = 'entered';

/** This window went through a login, or was opened beside one that did. It holds over a reload, and ends with the window. */
export const markEntered = (): void => sessionStorage.setItem(entered, 'Y');

const lock = 'portal-window';

/**
 * False when all windows were closed since the login, or left by a logout that the bank didn't hear of: whoever opens the portal then
 * logs in again. A window that closes can't sign off by itself, for a reload looks the same to it.
 */
export async function mayEnter(): Promise<boolean> {
  const { locks } = navigator as Partial<Navigator>;
  const isExpected = !locks || sessionStorage.getItem(entered) || (await locks.query()).held?.some(({ name }) => name === lock);
  // Held as long as the window is open, also while the browser lets it sleep.
  void locks?.request(lock, { mode: 'shared' }, () => new Promise(() => {}));
  if (!isExpected) return false;
  markEntered();
  return true;
}

let isWatched = true;
/** Whoever logs out himself needn't hear that his session is over. */
export const setLogoutPiggybackFlag = (isSet: boolean): void => void (isWatched = isSet);

/** The bank has ended the login, or never knew of one. */
export const isSessionOver = (reply?: { status: number }): boolean => isWatched && reply?.status === 403;

/** Ends the login on this side. */
export function forgetLogin(): void {
  endSession();
  sessionStorage.removeItem(entered);
  document.cookie = 'JSESSIONID=; path=/; expires=Thu, 01 Jan 1970 00:00:01 GMT';
}
