import type { Move } from './history';

const wantsStillness = matchMedia('(prefers-reduced-motion: reduce)');

let latest: ViewTransition | undefined;

/** Lets the new page push the old one aside. The page changes within the next frame, whatever the browser can animate. */
export function slide(direction: Move['direction'], change: () => void): void {
  const root = document.documentElement;
  if (!document.startViewTransition || wantsStillness.matches || !document.querySelector('.workspace')) return change();
  root.dataset.move = direction;
  const transition = document.startViewTransition(change);
  latest = transition;
  // Another move ends this one early; that is no failure.
  transition.ready.catch(() => {});
  void transition.finished.then(() => transition === latest && delete root.dataset.move);
}
