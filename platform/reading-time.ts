/** The least time, in milliseconds, in which people read what has just opened. Unit tests, which read nothing, set it to 0. */
export const readingTime = { least: 800 };

/**
 * Holds back presses that come sooner: they were meant for a button that stood in the same place before. So were those that follow in
 * haste.
 */
export function waitForReader(bar: HTMLElement): void {
  const buttons = bar.querySelectorAll('button');
  let timer: ReturnType<typeof setTimeout>;
  const wait = (): void => {
    clearTimeout(timer);
    timer = setTimeout(end, readingTime.least);
  };
  const refuse = (event: Event): void => {
    if (!(event.target as Element).closest('button')) return;
    event.preventDefault();
    event.stopPropagation();
    wait();
  };
  const end = (): void => {
    for (const button of buttons) button.ariaDisabled = null;
    bar.removeEventListener('click', refuse, true);
  };
  for (const button of buttons) button.ariaDisabled = 'true';
  bar.addEventListener('click', refuse, true);
  wait();
}
