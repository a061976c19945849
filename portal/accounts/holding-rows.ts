// Rows that open by a press anywhere on them. Each shows a name with a detail below it, and an amount with its value in another currency.
import { html, type TemplateResult } from 'lit';
import { frameworkText } from '../../framework/core/bundles';
import { keepTogether } from '../../framework/forms/formats';
import { cellText, formatCell, placesOf, type Column } from '../../framework/views/columns';
import { viewTemplates } from '../../framework/views/templates';
import './portfolio.css';
import type { Row } from '../shell/form';

const value = (column: Column | undefined, row: Row, unknown = ''): TemplateResult =>
  html`<bdi>${column ? keepTogether(cellText(formatCell(column, row)) || unknown) : ''}</bdi>`;

viewTemplates.set('holdingRows', ({ columns, rows, first, menuOf }) => {
  const [name, amount, detail, worth] = placesOf(columns).shown;
  /** The second amount is left out if it is the same as the first. */
  const isOther = (row: Row) => worth && cellText(formatCell(worth, row)) !== cellText(formatCell(amount, row));
  return html`${rows.map(
    (row, index) =>
      html` <article class="holding vq-row" data-item-id="vq-tpl-record" data-row-index=${first + index} .initIndex=${first + index}>
        <button type="button" data-action="true" data-column-id=${name.COL_ID} aria-description=${frameworkText('LBL_DETAILS')}>
          <span>${value(name, row)}<small>${value(detail, row)}</small></span>
          <span class="numeric">${value(amount, row)}${isOther(row) ? html`<small>${value(worth, row, '--')}</small>` : ''}</span>
        </button>
        ${menuOf(row)}
      </article>`,
  )}`;
});
