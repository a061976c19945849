const isLarge = (element: HTMLElement): boolean => element.matches(':popover-open');

/** Stands above the large widget: its own menus and the forms that it opens. */
const above = 'dialog[open], [popover]:popover-open:not(vyr-widget)';

/**
 * Lets a widget fill the page. It is the same element, so it keeps its rows, its filter and what was typed. A second call or Escape takes
 * it back.
 */
export function maximise(element: HTMLElement): void {
  if (isLarge(element)) return element.hidePopover();
  const pressed = document.activeElement as HTMLElement | null;
  const keys = (event: KeyboardEvent) => {
    if (event.key === 'Escape' && !event.defaultPrevented && !document.querySelector(above)) element.hidePopover();
  };
  /** Keeps the focus in the widget: what lies behind it is out of sight. */
  const stay = ({ target }: FocusEvent) => {
    if (!element.contains(target as Node) && !(target as Element).closest(above)) element.focus();
  };
  element.popover = 'manual';
  element.tabIndex = -1;
  element.ontoggle = ({ target, newState }) => {
    if (target !== element || newState !== 'closed') return;
    element.popover = null;
    document.removeEventListener('keydown', keys, true);
    document.removeEventListener('focusin', stay);
    pressed?.focus();
  };
  document.addEventListener('keydown', keys, true);
  document.addEventListener('focusin', stay);
  element.showPopover();
}

/** Gives a large widget its own place again. False: it has it already. */
export function backToPlace(element: HTMLElement): boolean {
  if (!isLarge(element)) return false;
  element.hidePopover();
  return true;
}
