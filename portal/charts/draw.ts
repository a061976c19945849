/*
 * Draws charts as SVG templates: bars, lines or areas over a grid, and pies with a ring around
 * them. Numbers are first checked and brought into series, then turned into boxes and paths by the
 * helpers for shapes, and at last wrapped in a common frame. That frame carries the text for
 * screen readers and removes the tooltip, which the single bars and slices show. Nothing is kept
 * between calls, so a chart with new data is simply drawn again.
 */
import { html, svg, type SVGTemplateResult, type TemplateResult } from 'lit';
import './charts.css';
import { readSeries } from './series';
import { barsOf, gridOf, slicePath, type Box, type Point } from './shapes';
import { hideToolTip, showToolTip } from './tooltip';

/**
 * The text is fixed when the chart is drawn; the event only gives the position.
 */
const tipFor = (text: string) => (event: PointerEvent) => showToolTip(event, text);

interface Graph {
  width: number;
  height: number;
  /** What the graph shows, as text for screen readers. The title itself is invisible: the widget already has one. */
  title: string;
  says: readonly string[];
}

/**
 * The tooltip goes when the pointer leaves the whole drawing, not a single shape, so it doesn't
 * flicker between neighbouring bars.
 */
const graph = ({ width, height, title, says }: Graph, content: unknown): TemplateResult =>
  html` <svg
    class="vector-chart"
    viewBox="0 0 ${width} ${height}"
    role="img"
    aria-label="${title}: ${says.join(', ')}"
    @pointerleave=${hideToolTip}
  >
    ${svg`<text class="graph-title" x="200" y="20" opacity="0" font-weight="900">${title}</text>`}${content}
  </svg>`;

/**
 * The first four numbers place the plot itself, the two of chartCrop give the size of the whole
 * drawing. It must leave room for the names, which are written 18 below the base line, and for the
 * numbers left of the plot.
 */
interface BarChartConfig {
  chartX: number;
  chartY: number;
  chartW: number;
  chartH: number;
  chartType: 'bar' | 'line' | 'area';
  /** One series of numbers, or several. */
  data: readonly number[] | readonly (readonly number[])[];
  label: readonly string[];
  chartCropX: number;
  chartCropY: number;
  title: string;
  barColor?: string;
}

/** The distance between two lines of the grid, so that there are about four below the highest value. */
function stepBelow(highest: number): number {
  // The power of ten at or below a quarter of the highest value, but at least 1. For 90 the
  // quarter is 22.5 and the unit 10; four steps of 20 reach only 80, so the step becomes 50.
  const unit = 10 ** Math.floor(Math.log10(Math.max(1, highest / 4)));
  return unit * [1, 2, 5, 10].find((step) => step * unit * 4 >= highest)!;
}

const pathOf = (points: readonly Point[]): string => points.map(({ x, y }, index) => `${index ? 'L' : 'M'}${x} ${y}`).join('');

/** Bars, a line or an area for each series, above the names of the categories. */
export function barChart({ chartType, data, label, title, barColor = 'var(--color-brand)', ...size }: BarChartConfig): TemplateResult {
  const plot: Box = { x: size.chartX, y: size.chartY, width: size.chartW, height: size.chartH };
  const series = readSeries(data);
  // At least 1, so that empty data or nothing but zeros still gives a scale that can be divided
  // by.
  const step = stepBelow(Math.max(1, ...series.flat()));
  // Rounded up to a whole step, so the top line of the grid is the top of the plot: 90 with steps
  // of 50 gives 100.
  const max = step * Math.ceil(Math.max(1, ...series.flat()) / step);
  const share = plot.width / Math.max(1, label.length);
  // The bars of a category share 60% of its width, which leaves 20% free on either side.
  const barWidth = (share * 0.6) / Math.max(1, series.length);
  const lines = gridOf(plot, share, (plot.height * step) / max).across;
  const drawn = series.map((values, place) => {
    // Bars are spread by the number of values, but names by the number of labels. They stand above
    // each other only if each series has as many values as there are labels.
    const bars = barsOf(plot, barWidth, values, max).map((bar) => ({ ...bar, x: bar.x + share * 0.2 + barWidth * place }));
    const tops = bars.map(({ x, y }) => ({ x: x + barWidth / 2, y }));
    const foot = plot.y + plot.height;
    // Functions, so that just the chosen kind is drawn. The area reads its first and last point
    // and would fail for an empty series, which is why those are skipped below.
    const shape: Record<typeof chartType, () => SVGTemplateResult | SVGTemplateResult[]> = {
      bar: () =>
        bars.map(
          ({ x, y, width, height }, index) =>
            svg`<rect x=${x} y=${y} width=${width} height=${height} rx="3" fill=${barColor} @pointermove=${tipFor(`${label[index]}: ${values[index]}`)}></rect>`,
        ),
      line: () => svg`<path d=${pathOf(tops)} fill="none" stroke=${barColor} stroke-width="3"></path>`,
      area: () =>
        svg`<path d="${pathOf([{ x: tops[0].x, y: foot }, ...tops, { x: tops.at(-1)!.x, y: foot }])}Z" fill=${barColor} opacity="0.5"></path>`,
    };
    return values.length ? shape[chartType]() : [];
  });
  const says = label.map((name, index) => `${name} ${series.map((values) => values[index] ?? 0).join(', ')}`);
  // Later elements are painted over earlier ones, so the grid comes first and the shapes after it.
  // Its lines run from the bottom up, which is why the number beside each is its place times the
  // step.
  return graph(
    { width: size.chartCropX, height: size.chartCropY, title, says },
    [
      lines.map(
        (y, index) =>
          svg`<path class="grid-line" d="M${plot.x} ${y}h${plot.width}"></path><text x=${plot.x - 8} y=${y + 4} text-anchor="end">${step * (index + 1)}</text>`,
      ),
      svg`<path class="base-line" d="M${plot.x} ${plot.y + plot.height}h${plot.width}"></path>`,
      drawn,
      label.map(
        (name, index) => svg`<text x=${plot.x + share * (index + 0.5)} y=${plot.y + plot.height + 18} text-anchor="middle">${name}</text>`,
      ),
    ].flat(),
  );
}

export interface Slice {
  name: string;
  value: number;
  colour: string;
}

/** Slices of a pie, clockwise from the top. */
function slices(centre: Point, radius: number, parts: readonly Slice[]): SVGTemplateResult[] {
  const total = parts.reduce((sum, { value }) => sum + value, 0);
  // Angles begin at the right and grow clockwise, so a quarter turn back is the top. Each slice
  // starts where the one before it ended: values 1 and 3 give a first slice from the top to the
  // right, and a second for the other three quarters.
  let angle = -Math.PI / 2;
  return parts
    .filter(({ value }) => value > 0)
    .map(({ name, value, colour }) => {
      const start = angle;
      angle += (2 * Math.PI * value) / total;
      return svg`<path class="slice" d=${slicePath(centre, radius, start, angle)} fill=${colour} @pointermove=${tipFor(`${name}: ${value}`)}></path>`;
    });
}

/** A pie with the slices `inside`, and a ring with those `around` it. */
export function pieChart(title: string, inside: readonly Slice[], around: readonly Slice[]): TemplateResult {
  // The ring is a full pie of radius 110, with the inner pie of radius 70 painted over its middle.
  // The outer slices must therefore come first.
  const centre = { x: 115, y: 115 };
  const says = [...inside, ...around].map(({ name, value }) => `${name} ${value}`);
  return html` <div class="pie">
    ${graph({ width: 230, height: 230, title, says }, [...slices(centre, 110, around), ...slices(centre, 70, inside)])}
    <ul aria-hidden="true">
      ${[...inside, ...around].map(({ name, value, colour }) => html`<li><i style="background: ${colour}"></i>${name} <b>${value}</b></li>`)}
    </ul>
  </div>`;
}
