/** For each window, the element that it was opened from. That may lie in another window. */
const openedFrom = new WeakMap<Element, Element>();

/** The elements around the focus, from the inside out, and on through the windows that it lies in. */
function placesAround(start: Element | null): Element[] {
  const places: Element[] = [];
  for (let at = start; at && at !== document.body; at = openedFrom.get(at) ?? at.parentElement) places.push(at);
  return places;
}

const isUsable = (element: HTMLElement): boolean => element.checkVisibility({ visibilityProperty: true }) && !element.matches(':disabled');

const nameOf = (control: Element | null): string => control?.ariaLabel || control?.textContent?.trim() || '';

/** `name`: that of the pressed control. If the list around it was drawn anew, another control has this name. */
function enterNearest(places: readonly Element[], name = ''): void {
  for (const place of places) {
    const usable = (kind: string) => [...place.querySelectorAll<HTMLElement>(kind)].filter(isUsable);
    const [grid] = usable('vaadin-grid');
    const controls = grid ? [] : usable('button, a[href], input, select');
    const next = grid ?? controls.find((control) => name && nameOf(control) === name) ?? controls[0];
    // Without scrolling: users of a mouse or a finger see the same rows as before.
    if (next) return next.focus({ preventScroll: true });
  }
}

/** Hides an element. If it had the focus, users of a keyboard go on beside it, not at the top of the page. */
export function hide(element: HTMLElement): void {
  const places = element.contains(document.activeElement) ? placesAround(element.parentElement) : [];
  element.hidden = true;
  enterNearest(places);
}

/**
 * Call it before the window opens, and call its answer once the window has closed. The browser gives the focus back to what was pressed.
 * If that has gone meanwhile, the answer finds a place beside it.
 */
export function keepPlace(window: Element): () => void {
  const places = placesAround(document.activeElement);
  const name = nameOf(document.activeElement);
  if (places.length) openedFrom.set(window, places[0]);
  return () => document.activeElement === document.body && enterNearest(places, name);
}
