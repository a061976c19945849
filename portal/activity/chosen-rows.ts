// The transactions that somebody is about to decide on: nothing that matters stands behind another click.
import { html, type TemplateResult } from 'lit';
import { cellText, formatCell, placesOf, type Column } from '../../framework/views/columns';
import { viewTemplates } from '../../framework/views/templates';
import './activity.css';
import type { Row } from '../shell/form';

const value = (column: Column, row: Row): TemplateResult => html`<bdi>${cellText(formatCell(column, row))}</bdi>`;

viewTemplates.set('chosenTransactions', ({ columns, rows, first, menuOf }) => {
  const [name, amount, ...others] = placesOf(columns).shown;
  return html`${rows.map(
    (row, index) =>
      html` <article class="chosen" data-item-id="vq-tpl-record" data-row-index=${first + index}>
        <header>
          <h3>${value(name, row)}</h3>
          ${row[amount.COL_ID] ? html`<strong>${value(amount, row)}</strong>` : ''}${menuOf(row)}
        </header>
        <dl>
          ${others
            .filter(({ COL_ID }) => row[COL_ID])
            .map(
              (column) =>
                html`<div>
                  <dt>${column.LIST_DATA}</dt>
                  <dd>${value(column, row)}</dd>
                </div>`,
            )}
        </dl>
      </article>`,
  )}`;
});
