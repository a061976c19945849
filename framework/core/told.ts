import { readingTime } from '../../platform/reading-time';

// Whoever has not read what the bank has done believes that nothing was done, and does it again.

let untold: (() => void)[] = [];
/** Runs it once people have been told what the bank has just done. */
export const onceTold = (run: () => void): void => void untold.push(run);

/** A page that goes still opens windows, but none for so long. A window behind another may be gone before anybody looks there. */
function onceSeen(run: () => void): void {
  const { document } = globalThis;
  setTimeout(() => {
    if (!document?.hidden) run();
    else document.addEventListener('visibilitychange', () => onceSeen(run), { once: true });
  }, readingTime.least);
}

/** A window or a message has opened: after an answer, that is what tells it. */
export function noteTold(): void {
  const told = untold;
  untold = [];
  if (told.length) onceSeen(() => told.forEach((run) => run()));
}
