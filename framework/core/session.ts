import { savedState, windowState } from './saved-state';

/** What the windows of one browser tell each other: they share one login. */
type SessionNews = 'active' | 'over';
const windows = new BroadcastChannel('session');

/** Runs whenever another window sends this news. */
export const onNews = (awaited: SessionNews, run: () => void): void =>
  windows.addEventListener('message', ({ data }) => data === awaited && run());

export const tellWindows = (news: SessionNews): void => windows.postMessage(news);

/**
 * Ends the session in every window, and deletes what was kept for this user, so that the next one can't see it. The caller opens the next
 * page.
 */
export function endSession(): void {
  savedState.clearAll();
  windowState.clearAll();
  tellWindows('over');
}

const entered = 'entered';

/** Notes that this window went through a login, or was opened beside one that did. The note outlives a reload, and ends with the window. */
export const markEntered = (): void => sessionStorage.setItem(entered, 'Y');

const lock = 'portal-window';

/**
 * False when all windows were closed since the login, or were left by a logout that never reached the bank: the user then has to log in
 * again. A closing window can't log out by itself, because a reload looks the same to it.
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
/** A user who logs out isn't told that the session is over. */
export const setLogoutPiggybackFlag = (isSet: boolean): void => void (isWatched = isSet);

/** The bank has ended the login, or never knew of one. */
export const isSessionOver = (reply?: { status: number }): boolean => isWatched && reply?.status === 403;

/** Ends the login on this side. */
export function forgetLogin(): void {
  endSession();
  sessionStorage.removeItem(entered);
  document.cookie = 'JSESSIONID=; path=/; expires=Thu, 01 Jan 1970 00:00:01 GMT';
}
