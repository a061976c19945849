import { html, type TemplateResult } from 'lit';
import type { Row, ViewConfig } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { icon } from '../../../elements/icons';
import type { AppEvents } from '../../../views/model';
import { VWEC } from '../../../views/multi-view';
import { contextMenuRenderer } from '../context-menu';
import { onLongPress } from './press';

/** Carries the row's place among the rows of its view. */
export type RowElement = HTMLElement & { initIndex: number };

export const rowOf = (target: Element): RowElement | null => target.closest<RowElement>('.vq-row');

/** One row is marked in the whole page, not in each list: takes the mark from any other row, and closes its details. */
export function collapseActiveRow(row?: Element): void {
  const active = document.querySelector('.selectColor');
  if (active === row) return;
  for (const marked of document.querySelectorAll('.selectColor')) marked.classList.remove('selectColor');
  if (active) closeDetails(active);
}

export function closeDetails(row: Element): void {
  if (row.nextElementSibling?.matches('.vq-details')) row.nextElementSibling.remove();
  row.querySelector('.vq-toggle')?.setAttribute('aria-expanded', 'false');
}

/** Tells a tap on a row to those who listen for it, such as the form that the list stands in. */
export function tellChoice(appEvents: AppEvents, rows: readonly Row[], list: object): void {
  const events = appEvents.getMVObj();
  if (events.isHeard(VWEC.ROW_CLICK)) events.raiseEvent(VWEC.ROW_CLICK, rows, list);
}

export interface MenuSource extends Pick<ViewConfig, 'md' | 'appEvents'> {
  rowAt(index: number): Row;
  nameOf(row: Row): string;
}

export const menuButton = ({ md: { VIEW_ID = '' }, nameOf }: MenuSource, row: Row): TemplateResult | '' =>
  contextMenuRenderer.processAppRequest(VIEW_ID) && contextMenuRenderer.validateContextMenu(VIEW_ID, row)
    ? html`<button type="button" class="vq-menu" aria-haspopup="dialog" aria-label="${frameworkText('LBL_TOOL_MORE')}: ${nameOf(row)}">
        ${icon('more')}
      </button>`
    : '';

/** Touches that have opened a menu. A list may stand in another list's row, which hears of the same touch. */
const answered = new WeakSet<Event>();

/** Opens a row's menu by its button, by a long press and by the keyboard's menu key. */
export function listenForMenu(element: HTMLElement, source: MenuSource): void {
  const {
    md: { VIEW_ID = '' },
    appEvents: that,
  } = source;
  const open = (target: Element, event: Event) => {
    const row = rowOf(target);
    if (!row || answered.has(event)) return;
    answered.add(event);
    collapseActiveRow(row);
    row.classList.add('highlightColor');
    // The mark stays while the menu is open: the next touch chooses or leaves.
    const marked = new AbortController();
    const unmark = () => {
      row.classList.remove('highlightColor');
      marked.abort();
    };
    for (const next of ['pointerdown', 'keydown']) addEventListener(next, unmark, { capture: true, signal: marked.signal });
    const record = source.rowAt(row.initIndex);
    contextMenuRenderer.getContextMenu(VIEW_ID, record, event, { title: source.nameOf(record), that });
  };
  onLongPress(element, open);
  element.addEventListener('click', (event) => {
    const button = (event.target as Element).closest('.vq-menu');
    if (button) open(button, event);
  });
}
