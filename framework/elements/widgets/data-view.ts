import { html, render, type TemplateResult } from 'lit';
import type { Params, Row, View, ViewConfig } from '../../binding';
import { getTextFromBundle } from '../../core/bundles';
import { safeHtml } from '../../core/safe-html';
import { toColumns, type Column, type Sort } from '../../views/columns';
import { ListSource, NoRows, refusalIn, type ListPage } from '../../views/list-data';
import { TMM, type AppEvents, type ViewMetadata } from '../../views/model';
import { noDataMessage } from '../../views/templates';
import type { ExportData } from '../../views/tools';
import { failed, waiting, WAITING_LINE } from '../states';

export const empty = (markup: string): TemplateResult =>
  html` <div class="custom-template"><p class="noData nothing-here" role="status">${safeHtml(markup)}</p></div>`;

interface Legacy {
  viewId?: string;
  order: Sort;
  page?: ListPage;
  question: string;
}

/** A view that reads rows before it can draw. All of them wait, fail and begin again alike. */
export abstract class DataView implements View {
  readonly source: ListSource;
  readonly columns: Column[];
  protected rows: Row[] = [];
  protected readonly notice = Object.assign(document.createElement('div'), { className: 'list-notice' });
  private question = 0;
  /** The rows that were there last, with what had been asked for them. */
  private held?: Pick<Legacy, 'page' | 'question'>;

  constructor(
    readonly config: ViewConfig,
    protected readonly element = config.appendTO,
  ) {
    const { md } = config;
    this.source = new ListSource(config);
    this.columns = toColumns(TMM.getColumnList({ VIEW_MD: md }), md.FLD_BUNDLE_KEY);
    const before = config.before as Legacy | undefined;
    if (before && before.viewId === md.VIEW_ID) {
      this.source.chosen = before.order;
      this.held = before;
    }
    // A subclass has its own members only after this constructor.
    queueMicrotask(() => this.load());
  }

  get md(): ViewMetadata {
    return this.config.md;
  }

  get appEvents(): AppEvents {
    return this.config.appEvents;
  }

  get title(): string {
    const { FLD_BUNDLE_KEY = '', VIEW_DISPLAY_NM = '' } = this.md;
    return getTextFromBundle(FLD_BUNDLE_KEY, VIEW_DISPLAY_NM);
  }

  /** What a refresh, which builds the view anew, takes over: the user's order, and the rows, for when no others come. */
  get legacy(): Legacy {
    return { viewId: this.md.VIEW_ID, order: this.source.chosen, question: '', ...this.held };
  }

  /** What the view needs before it draws anything. */
  protected firstRows(): Promise<ListPage> {
    return this.source.page(0);
  }

  protected abstract draw(page: ListPage): void | Promise<void>;

  protected load(): void {
    this.appEvents.whenMenuIsClosed(() => {
      if (this.question < 0) return;
      this.notice.remove();
      // As high as the rows: a short page would jump to its top.
      render(waiting(this.held && Math.max(3, Math.ceil(this.element.offsetHeight / WAITING_LINE))), this.element);
      void this.ask(
        () => this.firstRows(),
        (page) => this.show(page),
      );
    });
  }

  private show(page: ListPage): void | Promise<void> {
    this.hold(page);
    return this.draw(page);
  }

  /** Notes that these rows are on show. */
  protected hold(page: ListPage): void {
    this.rows = page.rows;
    this.held = { page, question: this.source.question };
  }

  protected showEmpty(bundle?: string): void {
    render(empty(noDataMessage(this.md, this.source.extraParams, bundle)), this.element);
  }

  /** Only the answer to the newest question counts. */
  protected async ask<Answer>(
    question: () => Promise<Answer>,
    use: (answer: Answer) => void | Promise<void>,
    fail: (error: unknown) => void | Promise<void> = (error) => this.fail(error),
  ): Promise<void> {
    const asked = ++this.question;
    try {
      const answer = await question();
      if (asked === this.question) await use(answer);
    } catch (error) {
      if (asked === this.question) await fail(error);
    }
  }

  private async fail(error: unknown): Promise<void> {
    const sorry = failed(() => this.reloadData(), refusalIn(error));
    const { page, question } = this.held ?? {};
    if (error instanceof NoRows && page && question === this.source.question) {
      this.rows = page.rows;
      await this.draw(page);
      return this.tell(sorry);
    }
    render(sorry, this.element);
    if (!(error instanceof NoRows)) throw error;
  }

  /** Shows a message above the rows that stay. */
  protected tell(message: TemplateResult): void {
    this.element.prepend(this.notice);
    render(message, this.notice);
  }

  reloadData(extra?: Params): void {
    Object.assign(this.source.extraParams, extra, { REFRESH_DATA: 'Y' });
    this.load();
  }

  isDataAvailable(): boolean {
    return this.rows.length > 0;
  }

  /** Also the rows that the user hasn't asked for yet. */
  async getExportData(): Promise<ExportData> {
    const { rows } = await this.source.all();
    return { title: this.title, columns: this.columns.filter(({ VISIBLE_IND }) => VISIBLE_IND === 'Y'), rows };
  }

  /** An answer that is still on its way is then dropped. */
  destroy(): void {
    this.question = -1;
  }
}
