// The list of transactions that the user is about to decide on. It shows all that matters without a further click.
import { html, type TemplateResult } from 'lit';
import { keepTogether } from '../../framework/forms/formats';
import { cellText, formatCell, placesOf, type Column } from '../../framework/views/columns';
import { viewTemplates, type ViewTemplate } from '../../framework/views/templates';
import './activity.css';
import type { Row } from '../shell/form';

/**
 * Draws each row of a list as a card, with values formatted by their columns, and registers that
 * template under three names.
 */
const value = (column: Column, row: Row): TemplateResult => html`<bdi>${keepTogether(cellText(formatCell(column, row)))}</bdi>`;

const chosen: ViewTemplate = ({ columns, rows, first, menuOf }) => {
  // Position decides the role: the first shown column is the heading, the second the amount.
  // `shift` takes the amount out of `others`, so it isn't repeated below.
  const [name, ...others] = placesOf(columns).shown;
  const amount = others.shift();
  // The row index counts from `first`: with `first` 20, the fourth card gets 23. Columns without a
  // value in a row are left out of its card.
  return html`${rows.map(
    (row, index) =>
      html` <article class="chosen" data-item-id="vq-tpl-record" data-row-index=${first + index}>
        <header>
          <h3>${value(name, row)}</h3>
          ${amount && row[amount.COL_ID] ? html`<strong>${value(amount, row)}</strong>` : ''}${menuOf(row)}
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
};
for (const name of ['chosenTransactions', 'WGT_ASW_MULTI_PRECON', 'WGT_ACTSUM_DELCONWIN']) viewTemplates.set(name, chosen);
