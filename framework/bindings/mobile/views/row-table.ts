/*
 * Draws records as a table of div elements with ARIA roles. The constructor splits the columns
 * into those with a cell and those left for the details, then draws the head; append adds rows
 * page by page. A row's element carries initIndex, its place in the shared rows array, and that
 * number is how a tap, the details and the selection find the record again. The choice itself
 * isn't stored: it is the selectColor class on the row elements.
 */
import { html, nothing, render, type TemplateResult } from 'lit';
import type { Row, ViewConfig } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { safeHtml } from '../../../core/safe-html';
import { icon } from '../../../elements/icons';
import { cell } from '../../../elements/widgets/cells';
import type { DataView } from '../../../elements/widgets/data-view';
import { cellText, formatCell, isNumeric, nameCurrencies, placesOf, type Column, type Sort } from '../../../views/columns';
import { VWEC } from '../../../views/multi-view';
import { contextMenuRenderer } from '../context-menu';
import {
  closeDetails,
  collapseActiveRow,
  listenForMenu,
  menuButton,
  rowOf,
  tellChoice,
  type MenuSource,
  type RowElement,
} from './row-menu';

interface RowTableConfig extends Pick<ViewConfig, 'md' | 'appEvents'> {
  id: string;
  /** What a screen reader calls the table. */
  title: string;
  columns: readonly Column[];
  /** Where the later columns give way to the details; by their place in the row. */
  hideAt?: readonly string[];
  /** Without it the columns can't be sorted by. */
  onSort?(columnId: string): void;
}

/** What a table takes over from the view that it stands in. */
export const ofView = ({ md, appEvents, columns, title }: DataView): Pick<RowTableConfig, 'md' | 'appEvents' | 'columns' | 'title'> => ({
  md,
  appEvents,
  columns,
  title,
});

/**
 * By place: the first two columns stay on every screen, the third gives way on a phone, and from
 * the fourth on everywhereSmall applies.
 */
const listHides = ['', '', 'phone'];
const everywhereSmall = 'phone,tablet';

/** Rows with what fits the screen, and the rest in details that open below the row. */
export class RowTable implements MenuSource {
  readonly element = document.createElement('div');
  /**
   * The rows of all pages in one list. An initIndex points into it, so nothing may be removed or
   * inserted while pages stand.
   */
  readonly rows: Row[] = [];
  readonly md: RowTableConfig['md'];
  readonly appEvents: RowTableConfig['appEvents'];
  private readonly shown: Column[];
  private readonly hidden: Column[];
  private readonly head = document.createElement('div');
  /**
   * Remembers where a page's rows begin, so that drawing it again gives them the same indexes.
   */
  private readonly pages = new Map<HTMLElement, { first: number; rows: readonly Row[] }>();

  constructor(private readonly config: RowTableConfig) {
    const { md, appEvents, columns, id, title } = config;
    this.md = md;
    this.appEvents = appEvents;
    ({ shown: this.shown, hidden: this.hidden } = placesOf(columns));
    // Columns that no screen size hides; with the default list, the first two.
    const inSight = this.shown.filter((_, index) => !this.hideOf(index));
    nameCurrencies(
      this.shown,
      columns,
      inSight.map(({ COL_ID }) => COL_ID),
    );
    Object.assign(this.element, { id: `${id}-data-grid`, className: 'vq-table', role: 'table', ariaLabel: title });
    // Needs shown and hidden, which are set above, as does detailsNeeded.
    this.setMeasures();
    this.element.dataset.details = this.detailsNeeded;
    Object.assign(this.head, { className: 'vq-head', role: 'rowgroup' });
    this.element.append(this.head);
    this.showSort({});
    this.element.addEventListener('click', (event) => this.tap(event));
    listenForMenu(this.element, this);
  }

  /** How many columns stand beside the first one on a tablet and on a wide screen, and the room for the row's buttons. */
  private setMeasures(): void {
    const others = this.shown.length - 1;
    // The index test drops the first column, whose index 0 is falsy. With five shown columns and
    // the default list, the second and third count: --columns-tablet is 2 and --columns-wide is 4.
    const onTablet = this.shown.filter((_, index) => index && !this.hideOf(index).includes('tablet')).length;
    // A toggle and a menu button count one each, at 38px: both together make --actions 76px,
    // neither makes it 0px.
    const buttons = Number(Boolean(this.detailsNeeded)) + Number(contextMenuRenderer.processAppRequest(this.md.VIEW_ID ?? ''));
    const measures = { '--columns-wide': others, '--columns-tablet': onTablet, '--actions': `${buttons * 38}px` };
    for (const [name, value] of Object.entries(measures)) this.element.style.setProperty(name, String(value));
  }

  /** The narrowest screen on which every column fits; "all" when none is wide enough. */
  private get detailsNeeded(): string {
    // A column without a cell can be read nowhere but in the details, so they are needed at any
    // width.
    if (this.hidden.length) return 'all';
    // The last shown column speaks for the others, which holds as long as hideAt lets later
    // columns give way no later than earlier ones. Three columns give "phone" by default; two give
    // an empty string, and so no toggle.
    return this.hideOf(this.shown.length - 1);
  }

  private hideOf(index: number): string {
    // An empty string is a real answer, "never hidden", and ?? lets it through. Places past the
    // end of the list fall back to phone and tablet.
    return (this.config.hideAt ?? listHides)[index] ?? everywhereSmall;
  }

  rowAt = (index: number): Row => this.rows[index];
  nameOf = (row: Row): string => (this.shown[0] ? cellText(formatCell(this.shown[0], row)) : '');

  /**
   * Draws the whole head again into the same element. Lit changes just what differs, so a sort
   * button that was tapped stays in place. An empty object, as the constructor passes, leaves the
   * columns unmarked.
   */
  showSort({ sort, dir }: Sort): void {
    const title = (column: Column): TemplateResult => {
      const text = html`<span class="${column.COL_ID}-thead">${safeHtml(column.LIST_DATA)}</span>`;
      if (!this.config.onSort || column.SORTABLE_IND === 'N') return text;
      const mark = column.COL_ID === sort ? 'vq-sort-icn-active' : 'vq-sort-icn';
      return html`<button type="button" @click=${() => this.config.onSort?.(column.COL_ID)}>
        ${text}<i class=${mark}>${icon('down')}</i>
      </button>`;
    };
    // Any direction but DESC reads as ascending. For the other columns, nothing removes the
    // attribute altogether.
    const order = (column: Column) => (column.COL_ID === sort ? (dir === 'DESC' ? 'descending' : 'ascending') : nothing);
    render(
      html`<div role="row" class="vq-cells">
        ${this.shown.map(
          (column, index) =>
            html` <div
              role="columnheader"
              class=${isNumeric(column) ? 'numeric' : ''}
              data-hide=${this.hideOf(index) || nothing}
              aria-sort=${order(column)}
            >
              ${title(column)}
            </div>`,
        )}
        <div role="columnheader" class="vq-actions"><span class="for-readers">${frameworkText('LBL_TOOL_MORE')}</span></div>
      </div>`,
      this.head,
    );
  }

  /** Each page is drawn once and never again, so a long list grows as fast as a short one. */
  append(rows: readonly Row[]): HTMLElement {
    // Must be read before the push. With 20 rows present, the fourth row of the next page gets the
    // index 20 + 3 = 23.
    const first = this.rows.length;
    this.rows.push(...rows);
    const page = Object.assign(document.createElement('div'), { className: 'vq-page', role: 'rowgroup' });
    page.style.setProperty('--rows', String(rows.length));
    // Comes before drawPage, which looks the page up here.
    this.pages.set(page, { first, rows });
    this.drawPage(page);
    this.element.append(page);
    return page;
  }

  private drawPage(page: HTMLElement): void {
    const { first, rows } = this.pages.get(page)!;
    render(
      rows.map((row, index) => this.drawRow(row, first + index)),
      page,
    );
  }

  redraw(row: Row): void {
    // Rows are compared by identity: a copy with equal values redraws nothing. The whole page is
    // rendered again, though lit touches only the parts that changed.
    for (const [page, { rows }] of this.pages) if (rows.includes(row)) this.drawPage(page);
  }

  clear(): void {
    // Emptied in place, so whoever holds the array sees the change, and the next append counts
    // from 0 again.
    this.rows.length = 0;
    // The head stays in the page, or it would lose the focus.
    for (const page of this.pages.keys()) page.remove();
    this.pages.clear();
  }

  private drawRow(row: Row, index: number): TemplateResult {
    // The button has no listener of its own; its click bubbles up to tap. Its aria-expanded is
    // fixed text in the template, and openDetails sets it on the element.
    const toggle = html` <button
      type="button"
      class="vq-toggle"
      aria-expanded="false"
      aria-label="${frameworkText('LBL_TOOL_EXPAND')}: ${this.nameOf(row)}"
    >
      ${icon('down')}
    </button>`;
    // The dot makes initIndex a property of the element, so it stays a number and doesn't show up
    // as an attribute.
    return html` <div role="row" class="vq-row vq-cells ${this.appEvents.getMVObj().describe(VWEC.HIGHLIGHT, row)}" .initIndex=${index}>
      ${this.shown.map(
        (column, place) =>
          html` <div role="cell" class=${isNumeric(column) ? 'numeric' : ''} data-hide=${this.hideOf(place) || nothing}>
            ${cell(column, row)}
          </div>`,
      )}
      <div role="cell" class="vq-actions">${menuButton(this, row)}${this.detailsNeeded ? toggle : ''}</div>
    </div>`;
  }

  private tap({ target }: MouseEvent): void {
    const row = rowOf(target as Element);
    // Taps outside a row, and those on its menu, leave the choice as it is.
    if (!row || (target as Element).closest('.vq-menu')) return;
    collapseActiveRow(row);
    row.classList.add('selectColor');
    // Details stand right after their row, so the next sibling tells whether they are open; a
    // second tap closes them. Otherwise the toggle's visibility at this moment decides: where the
    // styles hide it, a tap merely selects.
    if (row.nextElementSibling?.matches('.vq-details')) closeDetails(row);
    else if (row.querySelector('.vq-toggle')?.checkVisibility()) this.openDetails(row);
    // Last, because getSelectedData reads the class that was set above.
    tellChoice(this.appEvents, this.getSelectedData(), this);
  }

  private openDetails(row: RowElement): void {
    const details = Object.assign(document.createElement('div'), { className: 'vq-details', role: 'row' });
    // The hide value of a column comes back as data-show, so the styles can show an entry just
    // where its cell is missing. With four shown columns and one hidden, the entries carry
    // "phone", "phone,tablet" and "all".
    const entry = (column: Column, hide: string) =>
      html` <div data-show=${hide}>
        <dt>${safeHtml(column.LIST_DATA)}</dt>
        <dd>${cell(column, this.rows[row.initIndex]) || '–'}</dd>
      </div>`;
    render(
      html`<dl role="cell">
        ${this.shown.map((column, index) => (this.hideOf(index) ? entry(column, this.hideOf(index)) : ''))}
        ${this.hidden.map((column) => entry(column, 'all'))}
      </dl>`,
      details,
    );
    // Tap relies on this place directly behind the row. The element is put there by hand, not by
    // the page's template.
    row.after(details);
    row.querySelector('.vq-toggle')?.setAttribute('aria-expanded', 'true');
  }

  getSelectedData(): Row[] {
    // The rows come in the order in which they stand in the table.
    return [...this.element.querySelectorAll<RowElement>('.selectColor')].map(({ initIndex }) => this.rows[initIndex]);
  }
}
