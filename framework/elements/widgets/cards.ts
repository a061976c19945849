/*
 * Draws a list's rows as cards, from columns chosen once for the whole page. Their order decides
 * the place: the first is the heading, the second the prominent value, and the others are muted
 * lines. What `getRowData` returns beside them goes into a part that unfolds. Each card carries
 * its index in the whole list, so with `first` at 20 the third card has 22.
 */
import { html } from 'lit';
import { frameworkText } from '../../core/bundles';
import { safeHtml } from '../../core/safe-html';
import { icon } from '../icons';
import { cell, drawCell } from './cells';
import { byPriority, nameCurrencies, placesOf, toColumns, type Column } from '../../views/columns';
import { getRowData, type TemplateData, type ViewTemplate } from '../../views/templates';
import './cards.css';

/** The columns that the view ranks; else the first ones of its rows. */
function mainColumns({ md, columns }: TemplateData): Column[] {
  const ranked = toColumns(byPriority(md.FLD_COLUMN_LIST ?? []), md.FLD_BUNDLE_KEY);
  // Without ranked columns, up to three shown ones are taken: heading, value and one muted line.
  // With a single column, the card has only its heading.
  const main = ranked.length ? ranked : placesOf(columns).shown.slice(0, 3);
  nameCurrencies(
    main,
    columns,
    main.map(({ COL_ID }) => COL_ID),
  );
  return main;
}

/** A card for each row: a name, a value that strikes the eye, what else matters, and the rest on demand. */
export const cards: ViewTemplate = (data) => {
  // Also passed to `getRowData` for each row, to tell it which columns the card already shows.
  const main = mainColumns(data);
  const [name, value, ...others] = main;
  return html`${data.rows.map((row, index) => {
    const rest = getRowData(data.columns, row, main);
    return html` <article
      class="vq-row vq-card"
      data-item-id="vq-tpl-record"
      data-row-index=${data.first + index}
      .initIndex=${data.first + index}
    >
      <header>
        <h3>${name ? cell(name, row) : ''}</h3>
        ${data.menuOf(row)}
      </header>
      ${value ? html`<p class="vq-value">${cell(value, row)}</p>` : ''}
      ${others.map((column) => html`<p class="muted"><span class="for-readers">${safeHtml(column.LIST_DATA)}: </span>${cell(column, row)}</p>`)}
      ${
        rest.length
          ? html` <details>
              <summary>${frameworkText('LBL_TOOL_MORE')}${icon('down')}</summary>
              <dl>
                ${rest.map(
                  ({ LIST_DATA, VALUE }) =>
                    html`<div>
                      <dt>${safeHtml(LIST_DATA)}</dt>
                      <dd>${drawCell(VALUE) || '–'}</dd>
                    </div>`,
                )}
              </dl>
            </details>`
          : ''
      }
    </article>`;
  })}`;
};
