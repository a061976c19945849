import { html } from 'lit';
import { openPanel } from './dialog';
import { icon, type IconName } from './icons';

export interface MenuEntry {
  label: string;
  icon?: IconName;
  run(): void;
}

function moveFocus(event: KeyboardEvent): void {
  const items = [...(event.currentTarget as HTMLElement).querySelectorAll('button')];
  const at = items.indexOf(document.activeElement as HTMLButtonElement);
  const to = { ArrowDown: at + 1, ArrowUp: at - 1, Home: 0, End: -1 }[event.key];
  if (to === undefined) return;
  event.preventDefault();
  items.at(to % items.length)?.focus();
}

/** A sheet of things to do; the chosen one runs when the sheet is on its way out. */
export function openMenu(label: string, entries: MenuEntry[]): void {
  const choose = (entry: MenuEntry) => {
    panel.close();
    entry.run();
  };
  const panel = openPanel({
    label,
    content: html`
      <ul class="menu" role="menu" aria-label=${label} @keydown=${moveFocus}>
        ${entries.map((entry) => html`
          <li role="none"><button type="button" role="menuitem" @click=${() => choose(entry)}>
            ${entry.icon ? icon(entry.icon) : ''}<span>${entry.label}</span>
          </button></li>`)}
      </ul>`,
  });
  panel.element.querySelector<HTMLElement>('[role=menuitem]')?.focus();
}
