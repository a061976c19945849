/*
 * Shows the rows of a source as a chart on a canvas, with the same points as buttons and a bar to
 * change the type. draw leads from a page of rows to chartJSON, the library, the elements around
 * the canvas and the chart itself; a change of type repeats the last steps without a request.
 * While list is set, the rows stand in the chart's place and reloads go to them. Importing this
 * module registers the view for the type CHART.
 */
import type { ECharts } from 'echarts/core';
import { html, render } from 'lit';
import type { Params, View } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { PLCR } from '../../core/component-registry';
import { downloadProvider, VYRDOWNLOADMGR } from '../../core/script-sets';
import { preferences } from '../../core/preferences';
import { followLink, prepareJson, referenceLines, switchableTypes, type ChartData, type ChartPicture } from '../../views/charts';
import { findWidget } from '../../views/shown-widgets';
import type { ListPage } from '../../views/list-data';
import { VWEC } from '../../views/multi-view';
import { waiting } from '../states';
import { DataView } from '../widgets/data-view';
import { chartOptions, readable, shapeOf, type ChartLook } from './chart-options';
import './chart.css';

/** How long a tapped point keeps its label. */
const labelStays = 4000;

/** Rows as a chart, with the types to choose from below it. */
export class ChartView extends DataView implements ChartPicture {
  /**
   * Starts with the type from the metadata and follows each choice in the bar, so a reload keeps
   * what the user chose.
   */
  chartType = this.md.FLD_CHART_TYPE ?? '';
  /** What the bank sent beside the rows; widgets read it when the view is ready. */
  additionalData: Params = {};
  /**
   * Set by draw before it calls the methods that rely on it with an exclamation mark.
   */
  chartJSON?: ChartData;
  /**
   * Made once and handed to lit as a node, so the chart on it lives on when the elements around it
   * are rendered again.
   */
  private readonly canvas = Object.assign(document.createElement('div'), { className: 'vq-chart' });
  private readonly resizing = new ResizeObserver(() => this.chart?.resize());
  private chart?: ECharts;
  private labelTimer = 0;
  /** The same rows in columns, while the user wants to read them there. */
  private list?: View;

  /** A chart shows everything at once. */
  protected override firstRows(): Promise<ListPage> {
    return this.source.all();
  }

  /**
   * Reads another chart for the widget, or a part of this one. The action goes with this request only, the filters with all that follow.
   */
  updateChartData(CHART_ACTION_CODE: string, filters: unknown[]): void {
    const { extraParams } = this.source;
    // The filters stay in this object, while the action is deleted once the request has ended,
    // even if it failed.
    Object.assign(extraParams, { CHART_ACTION_CODE, ADDL_FILTERS: JSON.stringify(filters) });
    render(waiting(), this.element);
    void this.ask(
      () => this.firstRows().finally(() => delete extraParams.CHART_ACTION_CODE),
      (page) => {
        this.hold(page);
        return this.draw(page);
      },
    );
  }

  /** From the chart to its rows and back. */
  switchView(): void {
    // The list has taken the chart's place in the element, so the way back goes through a new
    // load.
    if (this.list) {
      this.closeList();
      return this.load();
    }
    VYRDOWNLOADMGR.requestScripts(downloadProvider.getConstant('LIST_VIEW'), () => {
      const List = PLCR.getCmp({ COMP_TYPE: 'LIST' });
      // The scripts may arrive after the view has left the page. A list made then would stand
      // nowhere, and nothing would destroy it.
      if (!List || !this.element.isConnected) return;
      const appendTO = Object.assign(document.createElement('div'), { className: 'chart-rows' });
      render(appendTO, this.element);
      this.list = new List({ ...this.config, appendTO }) as View;
    });
  }

  get isList(): boolean {
    return Boolean(this.list);
  }

  private closeList(): void {
    this.list?.destroy();
    this.list = undefined;
  }

  override reloadData(extra?: Params): void {
    // The chart needs no reload of its own here: it is loaded anew when the user comes back to it.
    if (this.list) this.list.reloadData(extra);
    else super.reloadData(extra);
  }

  protected async draw({ rows, additionalData }: ListPage): Promise<void> {
    // Has to be set before the steps below, as look, drawAround and points read it from the field.
    this.additionalData = additionalData;
    this.chartJSON = prepareJson(rows, this.md, this.config.widgetId, additionalData);
    // Without a single point it ends here: the library isn't fetched and VIEW_READY isn't raised.
    if (!this.chartJSON.series.some(({ points }) => points.length)) return this.showEmpty();
    const { init } = await import('./chart-library');
    // ECharts ties a chart to its element, so the former one has to go before init gets the same
    // canvas again.
    this.chart?.dispose();
    // Comes before init, which measures the canvas: outside the page that would have no size.
    this.drawAround();
    this.chart = init(this.canvas, undefined, { renderer: 'canvas' });
    this.chart.on('click', (point) => this.tap(point as { data?: { link?: string } }));
    this.chart.on('contextmenu', ({ data, event }) => this.openMenu((data as { link?: string })?.link, event?.event as unknown as Event));
    // Done with every draw, yet the canvas is still observed only once.
    this.resizing.observe(this.canvas);
    this.createChart();
    const { widgetId } = this.config;
    // Raised last, when the chart and its data are in place for those who listen.
    findWidget(widgetId)?.getMVObj().raiseEvent(VWEC.VIEW_READY, [this]);
  }

  private createChart(): void {
    // Merged into the former options, a pie would keep the axes of the bars before it.
    this.chart!.setOption(chartOptions(this.chartType, this.chartJSON!, this.look()), { notMerge: true });
  }

  /** Colours as the page shows them now: a canvas knows no style sheet. */
  private look(): ChartLook {
    // A passing element that turns variables into colours: it is given var(--color-text) and read
    // back as plain rgb. It has to stand in the page for that.
    const probe = this.canvas.appendChild(document.createElement('i'));
    const colour = (name: string) => {
      probe.style.color = `var(--color-${name})`;
      return getComputedStyle(probe).color;
    };
    const look = {
      isRTL: preferences.isLangDirectionRTL(),
      language: preferences.getPrimaryLang().slice(0, 2),
      font: getComputedStyle(probe).fontFamily,
      text: colour('text'),
      muted: colour('muted'),
      line: colour('line'),
      surface: colour('surface'),
      lines: referenceLines(this.md, this.additionalData),
    };
    probe.remove();
    return look;
  }

  private drawAround(): void {
    const types = switchableTypes(this.md, this.chartType, this.additionalData);
    const { caption } = this.chartJSON!;
    render(
      html`${caption ? html`<p class="chart-caption">${caption}</p>` : ''}${this.canvas}${this.points()}${types.length ? this.switchBar(types) : ''}`,
      this.element,
    );
  }

  private switchBar(types: string[]) {
    const choose = (type: string) => {
      this.chartType = type;
      this.drawAround();
      this.createChart();
    };
    return html` <ul class="chart-buttons-holder" aria-label=${frameworkText('View Chart As:')}>
      <li class="chartmenu-label">${frameworkText('View Chart As:')}</li>
      ${types.map(
        (type) =>
          html` <li>
            <button
              type="button"
              id=${type}
              class="icon-chart ${type}_CHART"
              aria-pressed=${type === this.chartType}
              @click=${() => choose(type)}
            >
              ${frameworkText(`LBL_CHART_${shapeOf(type)}`)}
            </button>
          </li>`,
      )}
    </ul>`;
  }

  /** The same points as buttons: a picture can neither be heard nor reached by keyboard. */
  private points() {
    const { categories, series } = this.chartJSON!;
    // Returns the listener itself, which asks ECharts for the tooltip of that point when its
    // button gets the focus.
    const label = (seriesIndex: number, dataIndex: number) => () => this.chart?.dispatchAction({ type: 'showTip', seriesIndex, dataIndex });
    // Tab stops only where both indexes are zero, at the first point of the first series;
    // moveAlong leads on from there.
    return html` <ul class="for-readers" aria-label=${this.title} @keydown=${moveAlong}>
      ${series.map(({ name, points }, seriesIndex) =>
        points.map(
          ({ value, link }, index) =>
            html` <li>
              <button
                type="button"
                tabindex=${seriesIndex + index ? -1 : 0}
                @focus=${label(seriesIndex, index)}
                @click=${() => followLink(link)}
                @contextmenu=${(event: Event) => this.openMenu(link, event)}
              >
                ${name}, ${categories[index]}: ${readable(value)}
              </button>
            </li>`,
        ),
      )}
      ${referenceLines(this.md, this.additionalData).map(({ text, label }) => html`<li>${text} ${label}</li>`)}
    </ul>`;
  }

  private tap({ data }: { data?: { link?: string } }): void {
    // Otherwise the timer of an earlier tap would hide the label of this one too soon.
    clearTimeout(this.labelTimer);
    this.labelTimer = window.setTimeout(() => this.chart?.dispatchAction({ type: 'hideTip' }), labelStays);
    followLink(data?.link);
  }

  /** The widget itself decides what the right mouse button opens. */
  private openMenu(link: string | undefined, event: Event): void {
    // A point without a link leaves the browser its own menu.
    if (!link) return;
    event.preventDefault();
    followLink(link, true);
  }

  /** The next type of those that the bar offers. */
  switchChart(): void {
    // Goes by the buttons in the page. After the last comes the first, and also if none is
    // pressed, as -1 + 1 is 0. Without buttons next is undefined and nothing happens.
    const buttons = [...this.element.querySelectorAll<HTMLElement>('.icon-chart')];
    const at = buttons.findIndex(({ ariaPressed }) => ariaPressed === 'true');
    const next = buttons[(at + 1) % buttons.length];
    next?.scrollIntoView({ block: 'nearest', inline: 'center' });
    next?.click();
  }

  getPicture(): string | undefined {
    // JPEG knows no transparency, so the background has to be painted in. There is no picture
    // while the list is shown or before the first chart.
    return this.list ? undefined : this.chart?.getDataURL({ type: 'jpeg', pixelRatio: 2, backgroundColor: this.look().surface });
  }

  override destroy(): void {
    super.destroy();
    this.closeList();
    this.resizing.disconnect();
    this.chart?.dispose();
    // A label timer that is still running then finds no chart and does nothing.
    this.chart = undefined;
  }
}

/** One stop of the Tab key for all points; the arrow keys go from one to the next. */
function moveAlong(event: KeyboardEvent): void {
  const points = [...(event.currentTarget as HTMLElement).querySelectorAll('button')];
  const at = points.indexOf(document.activeElement as HTMLButtonElement);
  // With ten points, right from index 9 gives 10 % 10, the first; left from index 0 gives -1,
  // which at() takes as the last.
  const steps: Record<string, number> = { ArrowRight: at + 1, ArrowDown: at + 1, ArrowLeft: at - 1, ArrowUp: at - 1 };
  // Other keys, such as Tab, keep their usual effect.
  if (!(event.key in steps)) return;
  event.preventDefault();
  points.at(steps[event.key] % points.length)?.focus();
}

PLCR.registerCmp({ COMP_TYPE: 'CHART' }, ChartView);
