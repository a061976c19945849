import { isEntered, markEntered } from '../../core/session';

const lock = 'portal-window';

/**
 * False when all windows were closed since the login: whoever opens the portal then logs in again. A window that closes can't
 * sign off by itself, for a reload looks the same to it.
 */
export async function mayEnter(): Promise<boolean> {
  const { locks } = navigator as Partial<Navigator>;
  // Held as long as the window is open, also while the browser lets it sleep.
  const others = (await locks?.query())?.held?.filter(({ name }) => name === lock) ?? [];
  void locks?.request(lock, { mode: 'shared' }, () => new Promise(() => {}));
  if (locks && !isEntered() && !others.length) return false;
  markEntered();
  return true;
}

const typed = 'data-typed';

/** Whoever reloads or closes the window is asked first when a form would be lost. */
addEventListener('input', ({ target }) => (target as Element).closest('.window .vyr-form')?.setAttribute(typed, ''));
addEventListener('beforeunload', (event) => document.querySelector(`[${typed}]`) && event.preventDefault());
