import { readingTime } from '../../platform/reading-time';

// A user who hasn't read the bank's answer believes that nothing was done, and does it again.

let untold: (() => void)[] = [];
/** Runs the function once the user has been told what the bank has just done. */
export const onceTold = (run: () => void): void => void untold.push(run);

/**
 * Runs the function when the user can have read the answer. A page that is being left may still open a window, but doesn't live that long.
 * A page behind others waits until the user comes back to it.
 */
function onceSeen(run: () => void): void {
  const { document } = globalThis;
  setTimeout(() => {
    if (!document?.hidden) run();
    else document.addEventListener('visibilitychange', () => onceSeen(run), { once: true });
  }, readingTime.least);
}

/** Called when a window or a message has opened. After an answer of the bank, that is where the user reads it. */
export function noteTold(): void {
  const told = untold;
  untold = [];
  if (told.length) onceSeen(() => told.forEach((run) => run()));
}
