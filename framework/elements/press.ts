/** While a button is down nothing may move on the page: the press would end beside what it was meant for, and be lost. */
let isDown = false;
const waiting: (() => void)[] = [];

const goOn = (): void => {
  isDown = false;
  for (const run of waiting.splice(0)) run();
};
// The click follows the release, and is to find everything where it was. Where there is none, nothing waits for it.
const release = (): void => void setTimeout(goOn);

// A finger's tap ends with these, too, and takes the focus with the first. The browser's own menu keeps the release to itself.
addEventListener('mousedown', () => (isDown = true), true);
for (const end of ['mouseup', 'dragend', 'contextmenu', 'blur'])
  addEventListener(end, ({ target }) => (end !== 'blur' || target === window ? release() : undefined), true);

// Now that it has found its button, that works with the page as it is. What has gone meanwhile can't be meant any more.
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

/** Runs it now, or after the press that is under way. */
export const afterPress = (run: () => void): void => void (isDown ? waiting.push(run) : run());
/** Runs it only if a press is under way, and after that. */
export const onlyAfterPress = (run: () => void): void => void (isDown && waiting.push(run));
