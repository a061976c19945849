import { addEncryptionLayerToExt } from '../../core/encryption';
import { getDomainUrl } from '../../core/hybrid-config';
import { openWindows } from '../../core/open-windows';
import { toQueryString } from '../../core/query-string';
import { savedState } from '../../core/saved-state';
import { csrfPairs } from './requests';

interface Navigation extends EventTarget {}
interface Navigating extends Event {
  destination: { sameDocument: boolean };
  downloadRequest: string | null;
}
/** Tells of a page that is to follow, also of a reload. Where a browser lacks it, a closed window can't be told from a reloaded one. */
const { navigation } = globalThis as { navigation?: Navigation };

let isFollowed = false;

function expectNextPage({ destination, downloadRequest }: Navigating): void {
  if (destination.sameDocument || downloadRequest !== null) return;
  isFollowed = true;
  // The user may have decided to stay.
  setTimeout(() => (isFollowed = false), 10_000);
}

/** Nobody waits for the answer: the request outlives the page. */
async function signOff(): Promise<void> {
  savedState.clearAll();
  const request = { params: { transactionCode: 'logout', ...csrfPairs() } };
  await addEncryptionLayerToExt(request);
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8' };
  await fetch(`${getDomainUrl()}PortalLoginServlet`, { method: 'POST', keepalive: true, credentials: 'include', headers, body: toQueryString(request.params) });
}

const typed = 'data-typed';

/** Whoever closes the last window is logged out; whoever reloads isn't, but is asked first when a form would be lost. */
export function watchLeaving(): void {
  openWindows.enter();
  navigation?.addEventListener('navigate', (event) => expectNextPage(event as Navigating));
  addEventListener('pagehide', () => {
    openWindows.leave();
    if (navigation && !isFollowed && openWindows.isLast()) void signOff();
  });
  addEventListener('input', ({ target }) => (target as Element).closest('.window .vyr-form')?.setAttribute(typed, ''));
  addEventListener('beforeunload', (event) => document.querySelector(`[${typed}]`) && event.preventDefault());
}
