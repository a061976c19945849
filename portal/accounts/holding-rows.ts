// Rows that are opened by a press anywhere on them: a name with a detail below it, an amount with its worth below it.
import { html, type TemplateResult } from 'lit';
import { frameworkText } from '../../framework/core/bundles';
import { keepTogether } from '../../framework/forms/formats';
import { cellText, formatCell, placesOf, type Column } from '../../framework/views/columns';
import { viewTemplates } from '../../framework/views/templates';
import './portfolio.css';
import type { Row } from '../shell/form';

const value = (column: Column | undefined, row: Row): TemplateResult =>
  html`<bdi>${column ? keepTogether(cellText(formatCell(column, row))) : ''}</bdi>`;

viewTemplates.set('holdingRows', ({ columns, rows, first, menuOf }) => {
  const [name, amount, detail, worth] = placesOf(columns).shown;
  /** Nobody needs to read the same twice. */
  const isOther = (row: Row) => worth && cellText(formatCell(worth, row)) !== cellText(formatCell(amount, row));
  return html`${rows.map(
    (row, index) =>
      html` <article class="holding vq-row" data-item-id="vq-tpl-record" data-row-index=${first + index} .initIndex=${first + index}>
        <button type="button" data-action="true" data-column-id=${name.COL_ID} aria-description=${frameworkText('LBL_DETAILS')}>
          <span>${value(name, row)}<small>${value(detail, row)}</small></span>
          <span class="numeric">${value(amount, row)}${isOther(row) ? html`<small>${value(worth, row)}</small>` : ''}</span>
        </button>
        ${menuOf(row)}
      </article>`,
  )}`;
});
