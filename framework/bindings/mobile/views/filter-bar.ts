import { html, render } from 'lit';
import { latinDigits } from '../../../../platform/numbers';
import type { Row } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { cellText, formatCell, placesOf, type Column } from '../../../views/columns';
import { closeDetails, type RowElement } from './row-menu';

/** Finds text in the rows that a list holds, in one column or in all. */
export function filterByColumn(list: HTMLElement, id: string, columns: readonly Column[], rowAt: (index: number) => Row): HTMLElement {
  const bar = Object.assign(document.createElement('div'), { className: 'tblFilter' });
  const { shown, hidden } = placesOf(columns);
  const plain = (text: string) => latinDigits(text).toLowerCase();
  const matches = (row: Row, column: Column, text: string) => plain(cellText(formatCell(column, row))).includes(text);
  const label = frameworkText('LBL_SEARCH', 'Search');
  const apply = () => {
    const chosen = bar.querySelector('select')!.value;
    const text = plain(bar.querySelector('input')!.value.trim());
    const searched = chosen === 'all' ? [...shown, ...hidden] : [columns[Number(chosen)]];
    for (const row of list.querySelectorAll<RowElement>('.vq-row')) {
      row.hidden = !searched.some((column) => matches(rowAt(row.initIndex), column, text));
      if (row.hidden) closeDetails(row);
    }
  };
  render(
    html` <select id="COLUMNS_${id}" aria-label=${label} @change=${apply}>
        <option value="all">${frameworkText('LBL_ALL', '-- ALL --')}</option>
        ${shown.map((column) => html`<option value=${columns.indexOf(column)}>${column.LIST_DATA}</option>`)}
      </select>
      <input id="FILTER_${id}" type="search" placeholder=${label} aria-label=${label} @input=${apply} />`,
    bar,
  );
  return bar;
}
