import { html, render } from 'lit';
import type { Row, ViewConfig } from '../../../binding';
import { frameworkText, PRB } from '../../../core/bundles';
import { getRandomNumber } from '../../../core/vyr';
import { DataView } from '../../../elements/widgets/data-view';
import { formatNumber } from '../../../forms/formats';
import { inPages } from '../../../views/groups';
import { failed } from '../../../elements/states';
import type { ListPage } from '../../../views/list-data';
import { idOf } from '../../../views/row-ids';
import { usesTemplate, viewTemplates } from '../../../views/templates';
import type { HeldPages, Pagination } from './held-pages';
import { nextRows } from './next-rows';
import type { RowElement } from './row-menu';
import { ofView, RowTable } from './row-table';
import { RowSelection } from './selection';
import './views.css';

/** The label of the button that asks for more: the view's own, or everyone's. */
export const moreLabel = (viewId = ''): string => PRB.getFWBundleValue(`${viewId}_M_PAGIN_LABEL`) || frameworkText('LBL_PAGIN_LABEL');

/** Where a view's rows stand. */
export interface RowSurface {
  readonly element: HTMLElement;
  readonly rows: Row[];
  append(rows: readonly Row[]): HTMLElement;
  /** The row's values have changed. */
  redraw(row: Row): void;
  getSelectedData(): Row[];
}

export interface ListOptions {
  /** Without it the list grows by its "more" button. */
  pagination?: Pagination;
  /** "Y": with a bar to search in the rows. */
  filter?: string;
}

/** Rows that grow page by page, in a table or as the template draws them that the view names. */
export class ListView extends DataView {
  declare readonly config: ViewConfig & ListOptions;
  private readonly id = `${getRandomNumber()}_${this.md.VIEW_ID}`;
  private readonly end = document.createElement('div');
  private surface?: RowSurface;
  private pages?: HeldPages;
  private selection?: RowSelection;
  private total = 0;
  private next = 0;
  /** The order in which the rows on show stand. */
  private order = this.source.chosen;

  private get hasTemplate(): boolean {
    return usesTemplate(this.md) || viewTemplates.has(this.config.widgetId);
  }

  /** As many rows come again as are on show: a user who decides on one payment after another goes on where they were. */
  protected override async firstRows(count = this.surface?.rows.length ?? 0): Promise<ListPage> {
    // The template comes while the bank looks for the rows.
    const [page] = await Promise.all([
      this.config.pagination ? this.source.all() : this.source.first(Math.max(count, this.source.perPage)),
      this.hasTemplate && import('./template-rows'),
    ]);
    return page;
  }

  protected async draw({ rows, total, next = rows.length }: ListPage): Promise<void> {
    this.pages = undefined;
    if (!rows.length) return this.showEmpty();
    const surface = (this.hasTemplate && (await this.makeTemplate())) || this.makeTable();
    this.surface = surface;
    [this.total, this.next, this.order] = [total, next, this.source.chosen];
    this.selection = RowSelection.of({ md: this.md, appEvents: this.appEvents, ...surface });
    this.fill(rows);
    render(html`${await this.makeFilter(surface)}${surface.element}${this.end}${this.selection?.bar}`, this.element);
    await this.makePages(surface);
  }

  private fill(rows: readonly Row[]): void {
    for (const page of inPages(rows, this.source.perPage)) this.append(page);
  }

  private append(rows: readonly Row[]): HTMLElement {
    // Rows are recognised by what the bank has sent. That is noted before the widget's own code adds to them.
    rows.forEach(idOf);
    const page = this.surface!.append(rows);
    this.selection?.offer(page);
    return page;
  }

  private async makeFilter({ element, rows }: RowSurface): Promise<HTMLElement | ''> {
    if (this.config.filter !== 'Y') return '';
    const { filterByColumn } = await import('./filter-bar');
    return filterByColumn(element, this.id, this.columns, (index) => rows[index]);
  }

  private async makePages({ element }: RowSurface): Promise<void> {
    const { pagination } = this.config;
    if (!pagination) return this.drawEnd();
    const { HeldPages } = await import('./held-pages');
    this.end.className = 'vq-end';
    this.pages ??= new HeldPages(element, this.end, pagination);
    this.pages.show(0);
  }

  private async makeTemplate(): Promise<RowSurface | undefined> {
    const { makeTemplateRows } = await import('./template-rows');
    return makeTemplateRows(this);
  }

  private makeTable(): RowTable {
    const table = new RowTable({ ...ofView(this), id: this.id, onSort: (columnId) => this.sortBy(columnId, table) });
    table.showSort(this.source.sort);
    return table;
  }

  /** A page that is sorted by itself would hide what stands on the others, so the bank sorts and the list begins anew. */
  private sortBy(columnId: string, table: RowTable): void {
    this.source.singleSort(columnId);
    table.showSort(this.source.sort);
    table.element.ariaBusy = 'true';
    this.notice.remove();
    // A "more" would now bring rows of the new order below those of the old one.
    this.drawEnd({ isLoading: true });
    void this.ask(
      () => this.firstRows(0),
      (page) => {
        this.hold(page);
        [this.total, this.next, this.order] = [page.total, page.next ?? page.rows.length, this.source.chosen];
        table.element.ariaBusy = null;
        table.clear();
        this.selection?.clear();
        this.fill(page.rows);
        return this.makePages(table);
      },
      () => {
        this.source.chosen = this.order;
        table.showSort(this.source.sort);
        table.element.ariaBusy = null;
        this.drawEnd();
        this.tell(failed(() => this.sortBy(columnId, table)));
      },
    );
  }

  private more(event: MouseEvent): void {
    // Pressed by the keyboard: the focus goes on to what is new.
    const goesOn = event.detail === 0;
    this.drawEnd({ isLoading: true });
    void this.ask(
      () => nextRows(this.source, this.surface!.rows, { total: this.total, next: this.next }),
      ({ rows, total, next = this.next + rows.length }) => {
        const page = this.append(rows);
        this.next = next;
        this.total = rows.length ? total : this.surface!.rows.length;
        this.hold({ rows: [...this.surface!.rows], total: this.total, additionalData: {}, next });
        this.drawEnd();
        if (goesOn) page.querySelector('button')?.focus();
      },
      () => this.drawEnd({ hasFailed: true }),
    );
  }

  private drawEnd({ isLoading = false, hasFailed = false } = {}): void {
    if (this.config.pagination) return;
    const held = this.surface!.rows.length;
    const { perPage } = this.source;
    const isDone = this.next >= this.total;
    this.end.className = 'vq-end';
    render(
      this.total <= perPage
        ? ''
        : html` ${hasFailed ? html`<p role="alert">${frameworkText('SYSERROR')}</p>` : ''}
            <button
              type="button"
              id="${this.id}_MORE_BTN"
              class="paginate ${isDone ? 'ui-disabled' : ''}"
              ?disabled=${isDone}
              aria-busy=${isLoading}
              @click=${(event: MouseEvent) => isLoading || this.more(event)}
            >
              ${moreLabel(this.md.VIEW_ID)}
            </button>
            <p class="muted" role="status"><bdi dir="ltr">${formatNumber(held)} / ${formatNumber(this.total)}</bdi></p>`,
      this.end,
    );
  }

  redrawRow(row: Row): void {
    const { surface, element } = this;
    if (!surface) return;
    surface.redraw(row);
    const place = surface.rows.indexOf(row);
    const drawn = [...element.querySelectorAll<RowElement>('.vq-row')].find(({ initIndex }) => initIndex === place);
    // Values that are the same as before would look as if nothing had happened.
    drawn?.animate([{ backgroundColor: 'light-dark(#d9edf2, #24424e)' }, {}], { duration: 1200, easing: 'ease-in' });
  }

  getSelectedData(): Row[] {
    return (this.selection ?? this.surface)?.getSelectedData() ?? [];
  }
}
