/*
 * Templates for rows that wait for the user: a placeholder for a grouped list, counts per product,
 * and payments with their action buttons. They are plain functions from columns and rows to markup
 * and keep no state. They attach no listeners either; data attributes and indexes starting at
 * first tell the surface around them what was tapped.
 */
import { html, type TemplateResult } from 'lit';
import type { Row } from '../../../../binding';
import { safeHtml } from '../../../../core/safe-html';
import { isEmpty } from '../../../../core/vyr';
import { icon, type IconName } from '../../../../elements/icons';
import { cell } from '../../../../elements/widgets/cells';
import { placesOf, type Column } from '../../../../views/columns';
import { labelOf, offeredItems } from '../../../../views/context-menu';
import type { ViewTemplate } from '../../../../views/templates';
import '../grouped-list.css';

/** An empty element: the grouped list fills it with all rows. */
export const groups: ViewTemplate = ({ first }) => (first ? html`` : html`<div class="groupview"></div>`);

/**
 * This order sets both the headings and the cells below them, so the two stay aligned.
 */
const counts = ['TXN_PENDING_COUNT', 'READY_FOR_RELEASE'];
const product = 'OD_PRODUCT_CODE';
/** Some rows have a code there, and the name beside it. */
const nameOf = (row: Row): unknown => row.PRODUCT_NAME ?? row[product];

/**
 * An empty value becomes a plain 0 that can't be tapped; any other becomes a button. Its label
 * names the product and the column, as the number alone would tell a screen reader little. Without
 * a matching column, the column's ID serves as the label.
 */
const count = (columnId: string, columns: readonly Column[], row: Row): TemplateResult => {
  const label = columns.find(({ COL_ID }) => COL_ID === columnId)?.LIST_DATA ?? columnId;
  return html`<span class="vq-count"
    >${
      isEmpty(row[columnId])
        ? 0
        : html`<button
            type="button"
            data-single-click="true"
            data-column-id=${columnId}
            aria-label="${nameOf(row)}, ${label}: ${row[columnId]}"
          >
            ${row[columnId]}
          </button>`
    }</span
  >`;
};

/** How many transactions of each product wait for something. A count leads to them. */
export const transactionSummary: ViewTemplate = ({ columns, rows, first }) => {
  // A column that the view lacks stays in the list as undefined and is drawn as an empty span, or
  // the later headings would move over the wrong counts. Pages after the first have no headings.
  const titles = [product, ...counts].map((id) => columns.find(({ COL_ID }) => COL_ID === id));
  return html` <ul class="vq-rows">
    ${first ? '' : html`<li class="vq-titles" aria-hidden="true">${titles.map((column) => html`<span>${column ? safeHtml(column.LIST_DATA) : ''}</span>`)}</li>`}
    ${rows.map(
      (row, index) =>
        html` <li data-item-id="vq-tpl-record" data-row-index=${first + index}>
          <div><h3>${nameOf(row)}</h3></div>
          ${counts.map((id) => count(id, columns, row))}
        </li>`,
    )}
  </ul>`;
};

/** What a row offers as a button beside it. */
const buttons: Record<string, IconName> = {
  VIEW_DETAILS_PENDAUTH_VIEW: 'next',
  REJECT_PENDAUTH_VIEW: 'close',
  AUTHORIZE_PENDAUTH_VIEW: 'approve',
};

/** Transactions that wait for the user's approval, with what can be done about each. */
export const pendingPayments: ViewTemplate = ({ md: { VIEW_ID = '' }, columns, rows, first }) => {
  // The first shown column is the heading and up to three more are lines below it. Of six shown
  // columns, the last two don't appear. The first line is plain, the others muted.
  const [title, ...lines] = placesOf(columns).shown.slice(0, 4);
  // What the context menu offers for this row is narrowed to the items that have an icon above.
  // Object.hasOwn ignores inherited names such as "constructor".
  const buttonsOf = (row: Row) => offeredItems(VIEW_ID, row).filter(({ menu_id }) => Object.hasOwn(buttons, menu_id));
  return html` <ul class="vq-rows contentWrapper" data-item-id="vq-tpl-bodyContainer">
    ${rows.map(
      (row, index) =>
        html` <li class="vq-row" data-item-id="vq-tpl-record" data-row-index=${first + index} .initIndex=${first + index}>
          <div>
            <h3>${title ? cell(title, row) : ''}</h3>
            ${lines.map((column, place) => html`<p class=${place ? 'muted' : ''}>${cell(column, row)}</p>`)}
          </div>
          <span class="vq-buttons"
            >${buttonsOf(row).map(
              (item) =>
                html` <button type="button" data-item="vyr-context-menu" data-item-id=${item.menu_id} aria-label=${labelOf(item, VIEW_ID)}>
                  ${icon(buttons[item.menu_id])}
                </button>`,
            )}</span
          >
        </li>`,
    )}
  </ul>`;
};
