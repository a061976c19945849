/**
 * Shows an element above all windows. Outside a modal window it couldn't be used, so it moves into that, and out again when that closes.
 */
export function showOnTop(element: HTMLElement): void {
  const window = [...document.querySelectorAll('dialog:modal')].at(-1);
  // Moving it without need would take the focus from what is in it.
  if (element.parentElement === (window ?? document.body) && element.matches(':popover-open')) return;
  window?.addEventListener('close', () => element.childElementCount && showOnTop(element), { once: true });
  (window ?? document.body).append(element);
  element.showPopover();
}

/** Writes into a place that comes into the page. Screen readers say what is written into a place that they know, not what comes with it. */
export const onceKnown = (place: Element, write: () => void): void => void (place.isConnected ? write() : setTimeout(write, 100));
