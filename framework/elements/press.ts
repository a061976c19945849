/** While a button is down nothing may move on the page: the press would end beside what it was meant for, and be lost. */
let isDown = false;
const waiting: (() => void)[] = [];

const goOn = (): void => {
  isDown = false;
  for (const run of waiting.splice(0)) run();
};
// The click follows the release, and must find everything where it was. The timer is for a press that ends without a click.
const release = (): void => void setTimeout(goOn);

// A finger's tap ends with these events, too, and the first takes the focus. The browser's own menu reports no release.
addEventListener('mousedown', () => (isDown = true), true);
for (const end of ['mouseup', 'dragend', 'contextmenu', 'blur'])
  addEventListener(end, ({ target }) => (end !== 'blur' || target === window ? release() : undefined), true);

// The click has found its button, so the page may move before it works. A button that has gone by that gets no click.
addEventListener(
  'click',
  (event) => {
    const hasMoved = waiting.length > 0;
    goOn();
    if (!hasMoved || (event.target as Element).getClientRects().length) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  },
  true,
);

/** Runs the function now, or after the press that is under way. */
export const afterPress = (run: () => void): void => void (isDown ? waiting.push(run) : run());
/** Runs the function only if a press is under way, and after that. */
export const onlyAfterPress = (run: () => void): void => void (isDown && waiting.push(run));
