import type { GridColumn } from '@vaadin/grid/vaadin-grid-column.js';
import type { Row } from '../../../binding';
import { idOf, placeOf } from '../../../views/row-ids';
import type { InnerGrid } from './grid-feed';

/**
 * Rows may come in above the one that the user has reached by key. What this gives leads there again: the next key is meant for it. True when there is
 * nothing more to do; until then its page may still be on its way.
 */
export function keepRow(grid: InnerGrid): () => boolean {
  const idAt = (index: number): string | undefined => {
    const { item } = grid._dataProviderController.getFlatIndexContext(index);
    return item && idOf(item);
  };
  const cellInUse = () => {
    const cell = grid.shadowRoot?.activeElement;
    const row = grid._getRenderedRows().find((each) => each === cell?.parentElement);
    return row && { index: row.index, column: [...row.children].indexOf(cell!) };
  };
  const before = cellInUse();
  const id = before && idAt(before.index);
  return () => {
    const now = cellInUse();
    // The component stays at the place, or loses the focus with the rows of a group. Elsewhere the user has gone on.
    const isHere = now ? now.index === before?.index && idAt(now.index) !== id : document.activeElement === document.body;
    if (!id || !isHere) return true;
    const row = grid._getRenderedRows().find(({ index }) => idAt(index) === id);
    (row?.children[before.column] as HTMLElement | undefined)?.focus({ preventScroll: true });
    return Boolean(row);
  };
}

/**
 * Whoever has scrolled is about to press what he sees there: rows that come in above it must not bring another one below his mouse. What this gives
 * leads back to the same rows.
 */
export function keepSight(grid: InnerGrid, fresh: readonly Row[]): () => void {
  const { _firstVisibleIndex: first = 0 } = grid;
  if (!first) return () => {};
  const places = new Map(fresh.map((row) => [idOf(row), placeOf(row)]));
  const inSight = grid._getRenderedRows().filter(({ index }) => index >= first);
  for (const row of inSight.toSorted((one, other) => one.index - other.index)) {
    const { item } = grid._dataProviderController.getFlatIndexContext(row.index);
    const place = item && places.get(idOf(item));
    if (place === undefined) continue;
    if (place === row.index) break;
    const { top } = row.getBoundingClientRect();
    return () => {
      grid.scrollToIndex(place);
      const now = grid._getRenderedRows().find(({ index }) => index === place);
      if (now) grid.$.table.scrollTop += now.getBoundingClientRect().top - top;
    };
  }
  return () => {};
}

/**
 * For a row that is scrolled out of sight the component draws another one, and leaves the focus there. Arrows still go on from the user's own row. A key
 * that would press the other one leads back to his, and does no more.
 */
export function keepKeys(grid: InnerGrid): void {
  const end = (event: Event) => {
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  grid.addEventListener(
    'keydown',
    (event) => {
      const { section, index, column } = grid.getEventContext(event);
      const { _focusedItemIndex: own } = grid;
      if (section !== 'body' || own === undefined || index === own || ![' ', 'Enter'].includes(event.key)) return;
      end(event);
      grid.scrollToIndex(own);
      const row = grid._getRenderedRows().find((each) => each.index === own);
      const cells = [...(row?.children ?? [])] as (HTMLElement & { _column?: GridColumn })[];
      cells.find(({ _column }) => _column === column)?.focus();
      if (event.key === ' ') grid.addEventListener('keyup', end, { capture: true, once: true });
    },
    { capture: true },
  );
}
