/** A window belongs to where it was opened, which may lie in another window. */
const openedFrom = new WeakMap<Element, Element>();

/** From where the user is outwards. */
function placesAround(start: Element | null): Element[] {
  const places: Element[] = [];
  for (let at = start; at && at !== document.body; at = openedFrom.get(at) ?? at.parentElement) places.push(at);
  return places;
}

const isUsable = (element: HTMLElement): boolean => element.checkVisibility({ visibilityProperty: true }) && !element.matches(':disabled');

const nameOf = (control: Element | null): string => control?.ariaLabel || control?.textContent?.trim() || '';

/** `name` is what was pressed: the list around it may have been drawn anew, and then has it again. */
function enterNearest(places: readonly Element[], name = ''): void {
  for (const place of places) {
    const usable = (kind: string) => [...place.querySelectorAll<HTMLElement>(kind)].filter(isUsable);
    const [grid] = usable('vaadin-grid');
    const controls = grid ? [] : usable('button, a[href], input, select');
    const next = grid ?? controls.find((control) => name && nameOf(control) === name) ?? controls[0];
    // Whoever works by mouse or finger sees the same rows as before.
    if (next) return next.focus({ preventScroll: true });
  }
}

/** Whoever works by key goes on beside what disappears with the focus in it, not at the top of the page. */
export function hide(element: HTMLElement): void {
  const places = element.contains(document.activeElement) ? placesAround(element.parentElement) : [];
  element.hidden = true;
  enterNearest(places);
}

/**
 * Call it before the window opens, and what it answers once the window has closed. The browser gives the focus back to what was pressed,
 * unless that has gone meanwhile.
 */
export function keepPlace(window: Element): () => void {
  const places = placesAround(document.activeElement);
  const name = nameOf(document.activeElement);
  if (places.length) openedFrom.set(window, places[0]);
  return () => document.activeElement === document.body && enterNearest(places, name);
}
