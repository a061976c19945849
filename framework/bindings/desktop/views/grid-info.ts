import { html, render, type TemplateResult } from 'lit';
import { frameworkText } from '../../../core/bundles';
import { DelayedTask } from '../../../core/delayed-task';
import { safeHtml } from '../../../core/safe-html';
import { failed } from '../../../elements/states';
import { formatNumber } from '../../../forms/formats';
import type { GridRows } from '../../../views/grid-rows';
import type { GridFeed, InnerGrid } from './grid-feed';

interface Filterable {
  readonly whyEmpty: string;
  readonly isFiltered: boolean;
  clearFilters(): void;
}

/** The line below a grid. Nothing else says whether the list waits, has failed, is empty or there. */
export class GridInfo {
  readonly element = Object.assign(document.createElement('div'), { className: 'grid-info' });
  private readonly more = document.createElement('span');
  private readonly line = document.createElement('p');
  /** For screen readers. Scrolling passes many rows: only those where it ends are read out. */
  private readonly heard = Object.assign(document.createElement('p'), { className: 'for-readers', ariaLive: 'polite' });
  private readonly saying = new DelayedTask(() => {
    if (this.heard.textContent !== this.line.textContent) this.heard.textContent = this.line.textContent;
  });

  constructor(
    private readonly grid: InnerGrid,
    private readonly feed: GridFeed,
    private readonly rows: GridRows,
    private readonly view: Filterable,
  ) {
    this.element.append(this.more, this.line, this.heard);
  }

  /** `held`: the rows of a list in groups, whose headings are no rows. Without it the grid's own rows are counted. */
  show(held?: number): void {
    const { grid, feed } = this;
    const total = grid._flatSize;
    grid.ariaBusy = feed.isLoading ? 'true' : null;
    grid.style.setProperty('--rows', String(total || (feed.isLoading ? 3 : 0)));
    this.element.classList.toggle('alone', !total && !feed.isLoading);
    render(this.content(total, held), this.line);
    render(html`${this.clearButton()}${this.extraButton()}`, this.more);
    if (!feed.isFailed) this.saying.delay(700);
  }

  private turnExtra(): void {
    this.rows.showsExtra = !this.rows.showsExtra;
    this.feed.restart(true);
  }

  /** Clears all filters. The filtered column may be hidden, and its menu with it. */
  private clearButton(): TemplateResult | '' {
    if (!this.view.isFiltered) return '';
    const clear = () => {
      // The button goes, so users of a keyboard go on in the rows.
      this.grid.focus();
      this.view.clearFilters();
    };
    return html`<button type="button" class="grid-extra" @click=${clear}>${frameworkText('LBL_CLEAR_FILTERS')}</button>`;
  }

  private extraButton(): TemplateResult | '' {
    const { extraCount, showsExtra } = this.rows;
    if (!extraCount) return '';
    return html`<button type="button" class="grid-extra" aria-pressed=${showsExtra} @click=${() => this.turnExtra()}>
      ${frameworkText(showsExtra ? 'LBL_FEWER_ROWS' : 'LBL_MORE_ROWS').replace('{0}', String(extraCount))}
    </button>`;
  }

  private content(total: number, held?: number): TemplateResult | string {
    const { _firstVisibleIndex: first = 0, _lastVisibleIndex: last = -1 } = this.grid;
    if (this.feed.isFailed) return failed(() => this.feed.retry(), this.feed.reason);
    if (this.feed.isLoading) return frameworkText('LOADING_MSG');
    if (!total) return safeHtml(this.view.whyEmpty) as unknown as TemplateResult;
    if (held !== undefined) return held ? html`${frameworkText('DISPLAYING')} <bdi>${formatNumber(held)}</bdi>` : '';
    // The grid doesn't know yet which rows are in sight.
    if (last < first) return '';
    const seen = `${formatNumber(first + 1)} - ${formatNumber(last + 1)}`;
    return html`${frameworkText('DISPLAYING')} <bdi dir="ltr">${seen}</bdi> ${frameworkText('OF')} <bdi>${formatNumber(total)}</bdi>`;
  }
}
