/** Arrow keys, Home and End move through a strip of tabs and open the tab they reach. */
export function tabKeys(event: KeyboardEvent): void {
  const strip = event.currentTarget as HTMLElement;
  const tabs = [...strip.querySelectorAll<HTMLElement>('[role=tab]')].filter((tab) => tab.checkVisibility());
  // A strip at the side of a wide window lies above on a narrow one.
  const { direction, flexDirection } = getComputedStyle(strip);
  const forward = direction === 'rtl' ? 'ArrowLeft' : 'ArrowRight';
  const at = tabs.indexOf(document.activeElement as HTMLElement);
  const along: Record<string, number> =
    flexDirection === 'column' ? { ArrowUp: at - 1, ArrowDown: at + 1 } : { ArrowLeft: at - 1, ArrowRight: at - 1, [forward]: at + 1 };
  const steps: Record<string, number> = { ...along, Home: 0, End: -1 };
  if (!(event.key in steps)) return;
  event.preventDefault();
  const next = tabs.at(steps[event.key] % tabs.length);
  next?.focus();
  next?.click();
}

const itemsOf = (menu: Element): HTMLButtonElement[] =>
  [...menu.querySelectorAll<HTMLButtonElement>('button')].filter((item) => item.closest('[role=menu], [role=menubar]') === menu);

/** Where a menu of a bar leads no further, the next one of the bar opens. */
function openNext(bar: Element, menu: Element): void {
  const items = itemsOf(bar);
  const at = items.findIndex(({ popoverTargetElement: own }) => own?.contains(menu));
  (items[at].popoverTargetElement as HTMLElement).hidePopover();
  const next = items[(at + 1) % items.length];
  next.focus();
  if (next.popoverTargetElement) next.click();
}

/**
 * The same in a menu, from top to bottom, and in a bar of menus along it. Entries with a menu of their own open it towards where they
 * point.
 */
export function menuKeys(event: KeyboardEvent): void {
  const menu = event.currentTarget as HTMLElement;
  const isBar = menu.role === 'menubar';
  const bar = menu.parentElement?.closest('[role=menubar]');
  const items = itemsOf(menu);
  const focused = document.activeElement as HTMLButtonElement;
  const at = items.indexOf(focused);
  // What happens in an inner menu is its own affair.
  if (at < 0) return;
  const [forward, back] = getComputedStyle(menu).direction === 'rtl' ? ['ArrowLeft', 'ArrowRight'] : ['ArrowRight', 'ArrowLeft'];
  const [next, previous] = isBar ? [forward, back] : ['ArrowDown', 'ArrowUp'];
  const to = { [next]: at + 1, [previous]: at - 1, Home: 0, End: -1 }[event.key];
  if (to !== undefined) items.at(to % items.length)?.focus();
  else if (event.key === (isBar ? 'ArrowDown' : forward) && focused.popoverTargetElement) focused.click();
  else if (event.key === forward && bar) openNext(bar, menu);
  else if (event.key === back && menu.parentElement?.closest('[role=menu], [role=menubar]')) {
    menu.hidePopover();
    menu.parentElement.querySelector<HTMLElement>(`[popovertarget="${menu.id}"]`)?.focus();
  } else return;
  event.preventDefault();
  event.stopPropagation();
}
