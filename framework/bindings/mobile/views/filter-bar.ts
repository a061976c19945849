import { html, render } from 'lit';
import type { Row } from '../../../binding';
import { cellText, formatCell, placesOf, type Column } from '../../../views/columns';
import { closeDetails, type RowElement } from './row-menu';

/** Finds text in the rows that a list holds, in one column or in all. */
export function filterByColumn(list: HTMLElement, id: string, columns: readonly Column[], rowAt: (index: number) => Row): HTMLElement {
  const bar = Object.assign(document.createElement('div'), { className: 'tblFilter' });
  const { shown, hidden } = placesOf(columns);
  const matches = (row: Row, column: Column, text: string) => cellText(formatCell(column, row)).toLowerCase().includes(text);
  const apply = () => {
    const chosen = bar.querySelector('select')!.value;
    const text = bar.querySelector('input')!.value.trim().toLowerCase();
    const searched = chosen === 'all' ? [...shown, ...hidden] : [columns[Number(chosen)]];
    for (const row of list.querySelectorAll<RowElement>('.vq-row')) {
      row.hidden = !searched.some((column) => matches(rowAt(row.initIndex), column, text));
      if (row.hidden) closeDetails(row);
    }
  };
  render(
    html` <select id="COLUMNS_${id}" aria-label="Search" @change=${apply}>
        <option value="all">-- ALL --</option>
        ${shown.map((column) => html`<option value=${columns.indexOf(column)}>${column.LIST_DATA}</option>`)}
      </select>
      <input id="FILTER_${id}" type="search" placeholder="Search" aria-label="Search" @input=${apply} />`,
    bar,
  );
  return bar;
}
