import type { GridColumn } from '@vaadin/grid/vaadin-grid-column.js';
import type { Row } from '../../../binding';
import { idOf, placeOf } from '../../../views/row-ids';
import type { InnerGrid } from './grid-feed';

const idAt = (grid: InnerGrid, index?: number): string | undefined => {
  const { item } = index === undefined ? {} : grid._dataProviderController.getFlatIndexContext(index);
  return item && idOf(item);
};

/**
 * Rows may come in above the one that the user has reached by key, and the next key is meant for the same row. The answer leads the focus
 * back there when it is called. It gives true when there is nothing more to do; until then the row's page may still be on its way.
 */
export function keepRow(grid: InnerGrid, fresh: readonly Row[]): () => boolean {
  const cell = grid.shadowRoot?.activeElement;
  const column = [...(cell?.parentElement?.children ?? [])].indexOf(cell!);
  const id = idAt(grid, grid._focusedItemIndex);
  let own = grid._focusedItemIndex;
  const known = fresh.find((row) => idOf(row) === id);
  let place = known && placeOf(known);
  return () => {
    // The component stays in the grid, or loses the focus with the rows of a group. Elsewhere the user has gone on.
    const isHere = grid._focusedItemIndex === own && (column < 0 || [grid, document.body].includes(document.activeElement as HTMLElement));
    if (!id || !isHere) return true;
    own = grid._focusedItemIndex = place ?? own;
    place = undefined;
    if (column < 0) return true;
    const row = grid._getRenderedRows().find(({ index }) => idAt(grid, index) === id);
    if (!row) return false;
    own = grid._focusedItemIndex = row.index;
    (row.children[column] as HTMLElement).focus({ preventScroll: true });
    return true;
  };
}

const end = (event: Event): void => {
  event.preventDefault();
  event.stopImmediatePropagation();
};
const presses = ({ key }: KeyboardEvent): boolean => [' ', 'Enter'].includes(key);

/** For a row that hasn't arrived, the component names the one that it drew there before: a press must not reach that. */
export function passBlankRows(grid: InnerGrid): void {
  for (const name of ['click', 'dblclick', 'contextmenu', 'keydown'] as const) {
    const pass = (event: MouseEvent | KeyboardEvent) => {
      const { section, index } = grid.getEventContext(event);
      if (section === 'body' && !idAt(grid, index) && (!('key' in event) || presses(event))) end(event);
    };
    grid.addEventListener(name, pass, { capture: true });
  }
}

/**
 * When the user's row is scrolled out of sight, the component draws another one in its element, and leaves the focus there. Arrows still go
 * on from the user's own row. A key that would press the other row only leads back to the user's.
 */
export function keepKeys(grid: InnerGrid): void {
  grid.addEventListener(
    'keydown',
    (event) => {
      const { section, index, column } = grid.getEventContext(event);
      const { _focusedItemIndex: own } = grid;
      if (section !== 'body' || own === undefined || index === own || !presses(event)) return;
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
