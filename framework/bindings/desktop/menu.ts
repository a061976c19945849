import { html, nothing, render, type TemplateResult } from 'lit';
import type { MenuEntry } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { CMSHR } from '../../core/registries';
import { emptyFn } from '../../core/vyr';
import { icon, initialOf } from '../../elements/icons';
import { menuKeys } from '../../elements/keys';

/** Puts the focus into a menu that opens, for users of a keyboard. The browser tells it late: a quick user may be at the second entry by then. */
function enter({ newState, currentTarget }: ToggleEvent): void {
  const menu = currentTarget as HTMLElement;
  if (newState === 'open' && !menu.contains(document.activeElement)) menu.querySelector<HTMLElement>('button')?.focus();
}

/** The browser places the menu beside the button that names it, and closes it when the user turns elsewhere. */
const list = (id: string, label: string, entries: readonly MenuEntry[]): TemplateResult =>
  html` <div id=${id} popover class="menu" role="menu" aria-label=${label} @keydown=${menuKeys} @click=${run} @toggle=${enter}>
    ${entries.some(({ isTile }) => isTile) ? html`<div class="tiles">${entries.filter(({ isTile }) => isTile).map((entry, index) => item(`${id}-tile-${index}`, entry))}</div>` : ''}
    ${entries.filter(({ isTile }) => !isTile).map((entry, index) => item(`${id}-${index}`, entry))}
  </div>`;

const item = (id: string, entry: MenuEntry): TemplateResult =>
  html` <button type="button" role="menuitem" id=${entry.id ?? nothing} .entry=${entry} popovertarget=${entry.children ? id : nothing}>
      ${entry.icon ? icon(entry.icon) : ''}${entry.isTile ? html`<i class="tile" aria-hidden="true">${initialOf(entry.label)}</i>` : ''}<span
        .textContent=${entry.label}
      ></span
      >${entry.children ? icon('next') : ''}
    </button>
    ${entry.children ? list(id, entry.label, entry.children) : ''}`;

function run(event: Event): void {
  const button = (event.target as Element).closest<HTMLButtonElement & { entry: MenuEntry }>('[role=menuitem]');
  if (!button?.entry.run) return;
  event.stopPropagation();
  const menus = [...document.querySelectorAll<HTMLElement>('.menu:popover-open')];
  // The outermost menu takes the others with it.
  menus[0]?.hidePopover();
  button.entry.run((label) => {
    button.querySelector('span')!.textContent = label;
    for (const menu of menus.splice(0)) show(menu, document.querySelector(`[popovertarget="${menu.id}"]`)!);
  });
}

/** A button with a menu; menus may hold menus. It may show a picture in place of its name. */
export const menuButton = (id: string, label: string, entries: readonly MenuEntry[], content: unknown = label): TemplateResult =>
  html` <button type="button" aria-haspopup="menu" aria-label=${label} popovertarget=${id}>${content}</button>${list(id, label, entries)}`;

/** Menus side by side, above what they belong to. */
export const menuBar = (label: string, entries: readonly MenuEntry[]): TemplateResult =>
  html` <div class="menu-bar" role="menubar" aria-label=${label} @keydown=${menuKeys} @click=${run}>
    ${entries.map((entry) => item(`${entry.id}_MENU`, entry))}
  </div>`;

/** The menus above all workspaces, and what else has its place beside them. */
export const headerMenu = (menus: readonly MenuEntry[]): TemplateResult =>
  html`${menus.length ? menuBar(frameworkText('LBL_MENU'), menus) : ''}${CMSHR.getHandler() ? CMSHR.executeHandler({}) : ''}`;

/** Shows a panel beside the element that it belongs to. */
const show = (panel: HTMLElement, source: Element): void => (panel.showPopover as (options: { source: Element }) => void)({ source });

/** Shows a popover at the element that was pressed, or where the mouse is. It closes by Escape and by a click elsewhere. */
export function openPopover(content: TemplateResult, at: HTMLElement | MouseEvent): HTMLElement {
  const holder = document.createElement('div');
  const pressed = at instanceof MouseEvent ? (at.target as HTMLElement) : at;
  if (at instanceof MouseEvent) Object.assign(holder.style, { position: 'fixed', left: `${at.clientX}px`, top: `${at.clientY}px` });
  render(content, holder);
  // What stands outside an open window can't be used.
  (pressed.closest('dialog') ?? document.body).append(holder);
  const panel = holder.querySelector<HTMLElement>('[popover]')!;
  panel.addEventListener('toggle', ({ newState }) => newState === 'closed' && holder.remove());
  show(panel, at instanceof MouseEvent ? holder : at);
  panel.querySelector<HTMLElement>('input, button')?.focus();
  return panel;
}

/** Opens a menu that is made for this moment, beside what was pressed unless `at` names another place. */
export function openMenu(
  label: string,
  entries: MenuEntry[],
  at: HTMLElement | MouseEvent = document.activeElement as HTMLElement,
  closed = emptyFn,
): HTMLElement {
  const menu = openPopover(list('menu-here', label, entries), at);
  const isOver = new AbortController();
  // When the list scrolls, the row's button belongs to another row, so the menu closes.
  const leave = ({ target }: Event) => !menu.contains(target as Node) && menu.hidePopover();
  addEventListener('wheel', leave, { signal: isOver.signal, passive: true });
  menu.addEventListener('toggle', ({ newState }) => {
    if (newState !== 'closed') return;
    isOver.abort();
    closed();
  });
  return menu;
}
