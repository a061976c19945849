/*
 * Builds a button that opens a popover in which pages and forms are found by name. On opening,
 * each search item is resolved against the workspaces to a place: a name, its workspace and a way
 * to open it. Items that resolve to nothing drop out. Typing only filters that list, so a change
 * in the metadata shows at the next opening. A click or Enter closes the popover and opens the
 * place.
 */
import { html, render, type TemplateResult } from 'lit';
import { binding } from '../../core/binding';
import { frameworkText } from '../../core/bundles';
import { prask, type SearchItem } from '../../core/client-metadata';
import { CMSHR } from '../../core/registries';
import { layoutTitle, workspaceMetadata, workspaceTitle } from '../../core/workspaces';
import { icon } from '../../elements/icons';
import { menuKeys } from '../../elements/keys';
import { workspaceMenu } from '../../views/workspace-menu';
import type { MenuEntry } from '../../binding';
import { openPopover } from './menu';

// The search finds pages and forms by name. The bank says what can be found, the workspaces what it is called.

/** Nobody reads a longer list: one more letter is quicker. */
const most = 8;

interface Place {
  name: string;
  /** The workspace that it belongs to. */
  within: string;
  open(): void;
}

/**
 * Flattens the menu with children before their parent: A with the child B gives B, A. Parents stay
 * in the result, so a lookup by ID must still check that the entry can be run.
 */
const leavesOf = (entries: readonly MenuEntry[]): MenuEntry[] => entries.flatMap((entry) => leavesOf(entry.children ?? []).concat(entry));

/**
 * Gives one place or none, as a list, so that flatMap drops items whose workspace, form or layout
 * this user doesn't have.
 */
function placeOf({ ITEM_TYPE, WS_MENU_ID, WORKSPACE_ID, LAYOUT_ID }: SearchItem): Place[] {
  const record = workspaceMetadata.getWorkspaces().find((each) => each.WORKSPACE_ID === WORKSPACE_ID);
  if (!record) return [];
  const within = workspaceTitle(record);
  if (ITEM_TYPE === 'FORM') {
    const entry = leavesOf(workspaceMenu(record)).find(({ id }) => id === WS_MENU_ID);
    return entry?.run ? [{ name: entry.label, within, open: () => entry.run!(() => {}) }] : [];
  }
  const layout = workspaceMetadata.getLayoutsForWS(record.WORKSPACE_ID).find((each) => each.LAYOUT_ID === LAYOUT_ID);
  if (!layout) return [];
  const name = layoutTitle(layout, record);
  return [{ name, within, open: () => binding().openWorkspace?.(record.WORKSPACE_ID, layout.LAYOUT_ID) }];
}

/** Names that begin with what was typed stand first. */
function find(places: readonly Place[], typed: string): Place[] {
  const wanted = typed.trim().toLocaleLowerCase();
  if (!wanted) return [];
  const at = ({ name }: Place) => name.toLocaleLowerCase().indexOf(wanted);
  const matches = places.filter((place) => at(place) >= 0 || place.within.toLocaleLowerCase().startsWith(wanted));
  // For "pay", "Payments" has the index 0 and goes first; "Bill pay" has 5 and a place matched
  // only by its workspace has -1, so both sort as 1. The sort is stable and keeps the given order
  // within each group. The cut must come after it, or a better match could be lost.
  return matches.toSorted((one, other) => Number(at(one) !== 0) - Number(at(other) !== 0)).slice(0, most);
}

function openSearch(button: HTMLElement): void {
  prask.setMenuTree(workspaceMetadata.getWorkspaces().map(({ WORKSPACE_ID, MENUS }) => ({ item_id: WORKSPACE_ID, child_nodes: MENUS })));
  const places = prask.getPraskMetadata().flatMap(placeOf);
  // This and the two functions below use the panel before its declaration. That works because they
  // run only on events, after openPopover has returned.
  const go = (place?: Place) => {
    if (!place) return;
    panel.hidePopover();
    place.open();
  };
  const show = (typed: string) => render(results(find(places, typed), typed, go), panel.querySelector<HTMLElement>('.found')!);
  const press = (event: KeyboardEvent) => {
    const { key, target } = event;
    if (key !== 'Enter' && key !== 'ArrowDown') return;
    // The same key must not press a button of what opens.
    event.preventDefault();
    // Searches anew with the field's present text, so Enter opens the first entry on show. Without
    // a match the popover stays open.
    if (key === 'Enter') go(find(places, (target as HTMLInputElement).value)[0]);
    else panel.querySelector('button')?.focus();
  };
  const panel = openPopover(
    html`<div popover class="menu search">
      <input
        type="search"
        aria-label=${frameworkText('LBL_SEARCH')}
        placeholder=${frameworkText('LBL_SEARCH')}
        autocomplete="off"
        @input=${({ target }: Event) => show((target as HTMLInputElement).value)}
        @keydown=${press}
      />
      <div class="found" role="menu" aria-label=${frameworkText('LBL_SEARCH')} @keydown=${menuKeys}></div>
    </div>`,
    button,
  );
}

const results = (found: readonly Place[], typed: string, go: (place: Place) => void): TemplateResult =>
  html`${found.map(
    (place) =>
      html`<button type="button" role="menuitem" @click=${() => go(place)}>
        <span>${place.name}</span><small>${place.within}</small>
      </button>`,
  )}
  ${typed.trim() && !found.length ? html`<p role="status">${frameworkText('LBL_NOTHING_FOUND')}</p>` : ''}`;

CMSHR.registerHandler(() => {
  const panel = Object.assign(document.createElement('search'), { className: 'praskCenter' });
  const name = frameworkText('LBL_SEARCH');
  render(
    html`<button
      type="button"
      aria-haspopup="dialog"
      aria-label=${name}
      title=${name}
      @click=${({ currentTarget }: Event) => openSearch(currentTarget as HTMLElement)}
    >
      ${icon('search')}
    </button>`,
    panel,
  );
  return panel;
});
