import type { listView } from './list-view';
import { columnAt } from './row-events';

const groupArea = (element: Element): Element | null => element.closest('.group-column-container');

/**
 * A heading is dragged to another one's place, or to where its values become groups. By key and by touch the column's menu does the same.
 */
export function dragColumns(list: listView, place: HTMLElement): void {
  let dragged = '';
  const end = () => {
    dragged = '';
    place.classList.remove('dragging');
  };
  place.addEventListener('dragstart', ({ target }) => {
    dragged = (target as Element).matches?.('[data-attr="listColumnsDrag"]') ? columnAt(target as Element) : '';
    // Changed at once, the page would make the browser give up the drag.
    if (dragged) requestAnimationFrame(() => place.classList.add('dragging'));
  });
  place.addEventListener('dragover', (event) => {
    const target = event.target as Element;
    if (dragged && (columnAt(target) || groupArea(target))) event.preventDefault();
  });
  place.addEventListener('drop', (event) => {
    if (!dragged) return;
    event.preventDefault();
    const target = event.target as Element;
    const other = columnAt(target);
    const column = dragged;
    // The heading leaves the page with its list, so "dragend" never comes.
    end();
    if (groupArea(target)) list.groupBy([...list.levels, column]);
    else if (other && other !== column) list.putAt(column, other);
  });
  place.addEventListener('dragend', end);
}
