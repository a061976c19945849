/*
 * Turns clicks, keys and changed inputs in a drawn list into calls on the list or events that it
 * raises. The listeners sit on the container and not on the cells, so they go on working when the
 * content is drawn anew. A click is first matched against the marks of the template's controls,
 * and only then taken as a press on a row. Rows are found by the index in the markup, which counts
 * the lines now on show, so markup and lines must belong to the same drawing.
 */
import type { Row } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { isGroup } from '../../../views/grid-rows';
import { VWEC } from '../../../views/multi-view';
import { openColumnMenu, openColumnsMenu, pin } from '../../desktop/views/column-menu';
import { openMenuOf, pressRow, reporter } from '../../desktop/views/grid-input';
import type { Change } from '../cell-values';
import { runAction } from './context';
import type { listView } from './list-view';

/** The column and the row that a cell of the template stands for: "COLUMN|3". */
function placeOf(list: listView, element: Element): { column: string; row: Row; index: number } | undefined {
  const [column = '', index = ''] = element.closest<HTMLElement>('[data-item-data]')?.dataset.itemData?.split('|') ?? [];
  const row = index ? list.lineAt(Number(index)) : undefined;
  return row && { column, row, index: Number(index) };
}

/** The column of a heading, or of what stands in it. */
export const columnAt = (element: Element): string => element.closest<HTMLElement>('[data-column-linked]')?.dataset.columnLinked ?? '';

/** What is pressed and typed in a drawn list, found by the marks of its template. */
export function listenTo(list: listView, place: HTMLElement): void {
  const report = reporter(list);

  // The first mark in this order that the target or an element around it bears wins, even if a
  // later one is nearer. Where marked elements can stand inside each other, the inner one's mark
  // has to come first.
  const presses: [mark: string, press: (element: HTMLElement, event: MouseEvent) => void][] = [
    ['[data-page]', ({ dataset }) => list.goTo(Number(dataset.page))],
    ['[data-filter-id]', ({ dataset }) => list.filterBy(dataset.filterId!, [])],
    ['[data-searchtype]', (element) => openColumnMenu(list, list.columnOf(element.dataset.column!), element)],
    ['[data-submenu]', (element) => openColumnMenu(list, list.columnOf(columnAt(element)), element)],
    ['[data-action="sort"]', (element) => list.sortBy(columnAt(element))],
    ['[data-action="columns"]', (element) => openColumnsMenu(list, frameworkText('LBL_COLUMNS'), element)],
    ['[data-action="all"]', () => list.choice?.turn(list.records)],
    ['[data-branch]', ({ dataset }) => void list.chooseIn(list.lineAt(Number(dataset.branch))!)],
    ['[data-ungroup]', ({ dataset }) => list.groupBy(list.levels.filter((id) => id !== dataset.ungroup))],
    ['[data-group-all]', ({ dataset }) => list.choice?.turn(list.membersOf(Number(dataset.groupAll)))],
    ['[data-fold]', ({ dataset }) => list.fold(Number(dataset.fold))],
    ['[data-more]', ({ dataset }) => void list.open.readMore(list.lineAt(Number(dataset.more))!)],
    ['[data-btn-status]', (element) => list.open.turn(placeOf(list, element)!.row)],
    ['[data-context-id]', (element) => runAction(list.config.appEvents, element.dataset.contextId!, placeOf(list, element)!.row)],
    [
      '[data-context-paging] button',
      (element, event) => {
        openMenuOf(list, placeOf(list, element)!.row, event, element);
        // The list may be drawn anew below it.
        const menu = document.querySelector<HTMLElement>('.menu:popover-open');
        if (menu) pin(menu);
      },
    ],
  ];

  place.addEventListener('click', (event) => {
    const target = event.target as HTMLElement;
    for (const [mark, press] of presses) {
      const element = target.closest<HTMLElement>(mark);
      if (element) return press(element, event);
    }
    // Reached only when no control was hit. Inputs in a row are left alone, except for the box
    // that chooses it.
    const found = placeOf(list, target);
    // Typing into a row doesn't choose it.
    if (!found || (target.matches('input, select, textarea') && !target.closest('.vq-rowselection'))) return;
    const { column, row, index } = found;
    // A press anywhere on a group's heading opens or closes it; a heading is never chosen as a
    // row.
    if (isGroup(row)) return list.open.turn(row);
    const isBox = Boolean(target.closest('.vq-rowselection'));
    // A press on the box passes no column, so that it counts for the row and not for one of its
    // cells.
    pressRow(list, report, { row, index, id: isBox ? undefined : column, isBox, isLink: Boolean(target.closest('.vq-link')) }, event);
  });

  place.addEventListener('dblclick', ({ target }) => {
    const found = placeOf(list, target as Element);
    if (found && !isGroup(found.row)) list.raise(VWEC.ROW_CHOSEN, found.row);
  });

  // With the keys Enter on its box takes a row, as a double click does.
  place.addEventListener('keydown', ({ target, key }) => {
    // `found` may be false, null or undefined here as well as a place, which the check below
    // covers.
    const found = key === 'Enter' && (target as Element).closest('.vq-rowselection') && placeOf(list, target as Element);
    if (found && !isGroup(found.row)) list.raise(VWEC.ROW_CHOSEN, found.row);
  });

  place.addEventListener('contextmenu', (event) => {
    const found = placeOf(list, event.target as Element);
    // Returning before `preventDefault` leaves the browser's own menu for headings and for places
    // outside the rows.
    if (!found || isGroup(found.row)) return;
    event.preventDefault();
    openMenuOf(list, found.row, event);
  });

  place.addEventListener('change', ({ target }) => {
    const input = target as HTMLInputElement;
    const found = placeOf(list, input);
    // The choice box fires `change` too, but its state is no value of the row and must not be kept
    // as typed input.
    if (!found || input.closest('.vq-rowselection')) return;
    const { column, row } = found;
    // A ticked checkbox is kept as the text "true", and " 12 " typed into a field as "12". `keep`
    // writes the value into the row first, so `row[column]` below is already the new one.
    const modified = list.keep(row, column, input.type === 'checkbox' ? String(input.checked) : input.value.trim());
    list.raise(VWEC.DATA_MOD, column, row[column], modified);
    // Bound to this row, so whoever handles the event can change its other values, too, without
    // having to find the row again.
    const setData = (changes: Change | readonly Change[]) => list.setColumnData(row, changes);
    list.raise(VWEC.CELL_DATA_CHANGE, { record: row, columnId: column, setData });
  });
}
