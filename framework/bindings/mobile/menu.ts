import { html } from 'lit';
import type { MenuEntry } from '../../binding';
import { icon } from '../../elements/icons';
import { menuKeys } from '../../elements/keys';
import { openPanel } from './dialog';

/** A sheet of things to do; the chosen one runs when the sheet is on its way out. */
export function openMenu(label: string, entries: MenuEntry[], _at?: unknown, onClosed?: () => void): void {
  const choose = (entry: MenuEntry) => {
    panel.close();
    // The sheet has gone with its labels.
    entry.run?.(() => {});
  };
  const panel = openPanel({
    label,
    onClosed,
    content: html` <ul class="menu" role="menu" aria-label=${label} @keydown=${menuKeys}>
      ${entries.map(
        (entry) =>
          html` <li role="none">
            <button type="button" role="menuitem" @click=${() => choose(entry)}>
              ${entry.icon ? icon(entry.icon) : ''}<span>${entry.label}</span>
            </button>
          </li>`,
      )}
    </ul>`,
  });
  panel.element.querySelector<HTMLElement>('[role=menuitem]')?.focus();
}
