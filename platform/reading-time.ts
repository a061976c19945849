/** In milliseconds, what people take at the least to read what has just opened. Those in unit tests need none. */
export const readingTime = { least: 800 };

/** What is pressed sooner was meant for a button that stood in the same place before, and so is what follows it in haste. */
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
