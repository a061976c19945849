// Whoever has not read what the bank has done believes that nothing was done, and does it again.

/** In milliseconds, what people take at the least. Those in unit tests need none. */
export const readingTime = { outcome: 800, question: 800 };

let untold: (() => void)[] = [];
/** Runs it once people have been told what the bank has just done. */
export const onceTold = (run: () => void): void => void untold.push(run);

/** A page that goes still opens windows, but none for so long. A window behind another may be gone before anybody looks there. */
function onceSeen(run: () => void): void {
  const { document } = globalThis;
  setTimeout(() => {
    if (!document?.hidden) run();
    else document.addEventListener('visibilitychange', () => onceSeen(run), { once: true });
  }, readingTime.outcome);
}

/** A window or a message has opened: after an answer, that is what tells it. */
export function noteTold(): void {
  const told = untold;
  untold = [];
  if (told.length) onceSeen(() => told.forEach((run) => run()));
}
