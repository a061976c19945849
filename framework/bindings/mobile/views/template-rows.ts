/*
 * Shows a list's rows through a template function instead of a table. Importing the module enters
 * its own templates in the shared viewTemplates map; makeTemplateRows then picks one for a view,
 * or none. TemplateRows keeps the rows in one array across pages, and the templates write each
 * row's place in it into data-row-index, through which recordOf leads from a tapped element back
 * to its record. After a page is drawn, the widget's own handler gets a chance to complete it.
 */
import { render } from 'lit';
import type { Row } from '../../../binding';
import { LOGGER } from '../../../core/logger';
import { VMHR } from '../../../core/registries';
import { cards } from '../../../elements/widgets/cards';
import { reportClick, reportInput } from '../../../elements/widgets/template-events';
import { byPriority, cellText, formatCell } from '../../../views/columns';
import { VWEC } from '../../../views/multi-view';
import { templateName, viewTemplates, type ViewTemplate } from '../../../views/templates';
import type { ListView, RowSurface } from './list-view';
import { listenForMenu, menuButton, tellChoice, type MenuSource } from './row-menu';
import { groups, pendingPayments, transactionSummary } from './templates/waiting';

const templates = {
  JQM_TYPE1: cards,
  customGroupingGrid: groups,
  transactionSumTemplate: transactionSummary,
  paymentsAuthTemplate: pendingPayments,
};
// Runs on import, so the names are known before makeTemplateRows looks for them. An entry of the
// same name is replaced.
for (const [name, template] of Object.entries(templates)) viewTemplates.set(name, template);

/** Listeners may look for the template's elements only when they stand on the screen. */
const settled = 500;

/** The named template's rows; cards for a view that ranks its columns; nothing, and so the plain list, for any other. */
export function makeTemplateRows(view: ListView): RowSurface | undefined {
  // The name from the metadata goes before the widget's ID.
  const named = viewTemplates.get(templateName(view.md)) ?? viewTemplates.get(view.config.widgetId);
  if (named) return new TemplateRows(view, named, true);
  // Cards chosen this way count as unnamed, so finish raises no AFTER_TEMPLATE_LOAD for them.
  if (byPriority(view.md.FLD_COLUMN_LIST ?? []).length) return new TemplateRows(view, cards, false);
  LOGGER.log('No columns found with FLD_PRIORITY aligned');
  return undefined;
}

class TemplateRows implements RowSurface, MenuSource {
  readonly element = Object.assign(document.createElement('div'), { className: 'vq-template' });
  readonly rows: Row[] = [];
  readonly md: ListView['md'];
  readonly appEvents: ListView['appEvents'];
  readonly widgetId: string;
  private readonly pages: { page: HTMLElement; first: number; rows: readonly Row[] }[] = [];

  constructor(
    private readonly view: ListView,
    private readonly template: ViewTemplate,
    private readonly isNamed: boolean,
  ) {
    ({ md: this.md, appEvents: this.appEvents } = view);
    ({ widgetId: this.widgetId } = view.config);
    this.element.addEventListener('click', ({ target }) => this.handleClick(target as Element));
    this.element.addEventListener('change', ({ target }) => reportInput(this, target as HTMLInputElement));
    listenForMenu(this.element, this);
  }

  rowAt = (index: number): Row => this.rows[index];
  nameOf = (row: Row): string => (this.view.columns[0] ? cellText(formatCell(this.view.columns[0], row)) : '');

  append(rows: readonly Row[]): HTMLElement {
    // Taken before the push: after a page of 20 rows, the next one starts at 20.
    const first = this.rows.length;
    this.rows.push(...rows);
    const page = document.createElement('div');
    this.pages.push({ page, first, rows });
    this.drawPage(this.pages.at(-1)!);
    this.element.append(page);
    // The caller puts the first page into the widget after this.
    queueMicrotask(() => this.finish(page, first > 0));
    return page;
  }

  private drawPage({ page, first, rows }: (typeof this.pages)[number]): void {
    const {
      md,
      view: { columns },
    } = this;
    // The template gets the page's own rows, but numbers them from first, so that their indexes
    // fit the whole array.
    render(this.template({ md, columns, rows, first, menuOf: (row) => menuButton(this, row) }), page);
  }

  redraw(row: Row): void {
    for (const page of this.pages) if (page.rows.includes(row)) this.drawPage(page);
  }

  /** The widget's own code may complete what the template drew. */
  private finish(page: HTMLElement, paginated: boolean): void {
    const {
      element: elem,
      rows: records,
      appEvents: MVobj,
      view: { config },
    } = this;
    // Filled from the second page on, with the elements of the new page alone, while records holds
    // the rows of all pages. After two pages of 20, that is 20 elements and 40 records.
    const paginatedRecords = paginated ? [...page.querySelectorAll('[data-item-id="vq-tpl-record"]')] : [];
    VMHR.executeHandler(config.widgetId, { elem, records, MVobj, paginated, paginatedRecords });
    // Raised once for each page that was added, not for a redraw.
    if (this.isNamed) setTimeout(() => MVobj.getMVObj().raiseEvent(VWEC.AFTER_TEMPLATE_LOAD, { elem: config.appendTO }), settled);
  }

  /**
   * Outside a row the index becomes NaN and the lookup finds nothing; the empty object spares
   * callers a check.
   */
  recordOf = (element: Element): Row => this.rows[Number(element.closest<HTMLElement>('[data-row-index]')?.dataset.rowIndex)] ?? {};

  private handleClick(target: Element): void {
    const row = target.closest('.vq-row');
    // The selection box reports its own change, so a tap on it isn't a choice of the row.
    if (row && !target.closest('.vq-box')) tellChoice(this.appEvents, [this.recordOf(row)], this);
    // As with the rows of a table, a tap shows what else is known.
    const more = row?.querySelector('details');
    // Controls have an effect of their own. A tap inside the details is left out too, as the
    // browser already toggles them at their summary and a second toggle would undo that.
    if (more && !target.closest('button, a, input, label, details')) more.open = !more.open;
    reportClick(this, target);
  }

  /**
   * No choice is kept here: handleClick passes the tapped row on directly.
   */
  getSelectedData = (): Row[] => [];
}
