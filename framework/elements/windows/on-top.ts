/** What stands outside a modal window can't be used, and what stands in it goes with it. */
export function showOnTop(element: HTMLElement): void {
  const window = [...document.querySelectorAll('dialog:modal')].at(-1);
  // Moved without need, it would lose whoever is in it.
  if (element.parentElement === (window ?? document.body) && element.matches(':popover-open')) return;
  window?.addEventListener('close', () => element.childElementCount && showOnTop(element), { once: true });
  (window ?? document.body).append(element);
  element.showPopover();
}

/** Call it before the place comes into the page. Screen readers say what is written into a place that they know, not what comes with it. */
export const onceKnown = (place: Element, write: () => void): void => void (place.isConnected ? write() : setTimeout(write, 100));
