import type { listView } from './list-view';

const columnIn = (target: EventTarget | null): string =>
  (target as Element).closest<HTMLElement>('[data-column-linked]')?.dataset.columnLinked ?? '';
const groupArea = (target: EventTarget | null): Element | null => (target as Element).closest('.group-column-container');

/** A heading is dragged to another one's place, or to where its values become groups. By key and by touch the column's menu does the same. */
export function dragColumns(list: listView, place: HTMLElement): void {
  let dragged = '';
  const end = () => {
    dragged = '';
    place.classList.remove('dragging');
  };
  place.addEventListener('dragstart', ({ target }) => {
    dragged = (target as Element).matches?.('[data-attr="listColumnsDrag"]') ? columnIn(target) : '';
    // Changed at once, the page would make the browser give up the drag.
    if (dragged) requestAnimationFrame(() => place.classList.add('dragging'));
  });
  place.addEventListener('dragover', (event) => {
    if (dragged && (columnIn(event.target) || groupArea(event.target))) event.preventDefault();
  });
  place.addEventListener('drop', (event) => {
    if (!dragged) return;
    event.preventDefault();
    const other = columnIn(event.target);
    const column = dragged;
    // The heading leaves the page with its list, which then hears of no end.
    end();
    if (groupArea(event.target)) list.groupBy([...list.levels, column]);
    else if (other && other !== column) list.putAt(column, other);
  });
  place.addEventListener('dragend', end);
}
