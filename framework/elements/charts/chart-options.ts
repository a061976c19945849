/*
 * Turns chart data and the look of the page into an options object for ECharts. chartOptions is
 * the way in: it passes names through keepOrder, picks a drawing function by the type's name and
 * lays its result over the shared colours, legend and tooltip. Values travel as text; numbers are
 * made from them for sizes, while the tooltip goes back to the text. Nothing is kept between
 * calls, so each change of type builds its options anew.
 */
import type { EChartsCoreOption } from 'echarts/core';
import { keepOrder } from '../../core/reading-order';
import { formatNumber, formatUnnamed, ungrouped } from '../../forms/formats';
import { gauges, type ChartData, type ReferenceLine } from '../../views/charts';

/** What the page's theme and language give a chart. */
export interface ChartLook {
  isRTL: boolean;
  /**
   * Leads a locale tag, as in en-u-nu-latn, so it has to be a code that Intl accepts.
   */
  language: string;
  font: string;
  text: string;
  muted: string;
  line: string;
  surface: string;
  lines: readonly ReferenceLine[];
}

type Options = Record<string, unknown>;
type Series = ChartData['series'][number];
/**
 * What a drawing returns must hold the series; axes and a grid come along where the type has them.
 */
type Draw = (data: ChartData, look: ChartLook) => Options;

/** Told apart also by those who see few colours, on light and on dark. */
const colours = ['#1487a3', '#e8963a', '#7a6fd0', '#3f9b63', '#cf5573', '#8a98a5'];

/** Only for the height in the drawing: what people read is made from the text. */
const sizeOf = (value: string): number | null => (value === '' ? null : Number(ungrouped(value)));
/**
 * The link rides along in the data item, where a click handler gets it back from ECharts. An empty
 * value is null and so leaves a gap instead of a zero.
 */
const dataOf = ({ points }: Series) => points.map(({ value, link }) => ({ value: sizeOf(value), link }));

/**
 * A value that formatUnnamed answers with an exception is shown as it came, so one odd text can't
 * keep the rest from being drawn.
 */
export const readable = (value: string): string => {
  try {
    return formatUnnamed(value);
  } catch {
    return value;
  }
};

const categoryAxis = ({ categories }: ChartData, { muted, line }: ChartLook): Options => ({
  type: 'category',
  data: categories,
  axisLabel: { color: muted, hideOverlap: true },
  axisLine: { lineStyle: { color: line } },
  axisTick: { show: false },
});

const valueAxis = ({ language, muted, line }: ChartLook): Options => {
  // Latin digits are asked for because \d below finds no others. In English 1500 becomes 1.5K, of
  // which formatNumber gets the 1.5 while the K stays.
  const short = new Intl.NumberFormat(`${language}-u-nu-latn`, { notation: 'compact' });
  const formatter = (value: number) => short.format(value).replace(/\d+(\.\d+)?/, (digits) => formatNumber(digits));
  return {
    type: 'value',
    splitNumber: 4,
    axisLabel: { color: muted, formatter, hideOverlap: true },
    splitLine: { lineStyle: { color: line } },
  };
};

interface Grid {
  kinds: ('bar' | 'line')[];
  isStacked?: boolean;
  isLying?: boolean;
}

/** The reference lines of a chart, for values to be compared with. */
const markedBy = (lines: readonly ReferenceLine[], axis: 'xAxis' | 'yAxis') =>
  !lines.length
    ? {}
    : {
        markLine: {
          symbol: 'none',
          animation: false,
          data: lines.map(({ value, colour, text, label }) => ({
            [axis]: value,
            name: text || label,
            lineStyle: { color: colour, width: 2, type: 'solid' },
            label: { position: 'insideEndTop', color: colour, formatter: () => label },
          })),
        },
      };
/**
 * ECharts scales an axis by its series alone, so a reference line beyond them would fall outside
 * the picture.
 */
const extentFor = (lines: readonly ReferenceLine[]): Options => {
  const values = lines.map(({ value }) => value);
  return !lines.length
    ? {}
    : {
        // With data up to 80, a line at 100 ends the axis at 100; for a line at 60, null leaves
        // the end to ECharts.
        max: ({ max }: { max: number }) => (Math.max(...values) > max ? Math.max(...values) : null),
        // Compared with zero as well, where the axis of positive data starts anyway: a line at 20
        // changes nothing, one at -10 moves the start there.
        min: ({ min }: { min: number }) => (Math.min(...values) < Math.min(0, min) ? Math.min(...values) : null),
      };
};

/** Bars and lines along two axes. In Arabic the first category stands on the right. */
const onAxes =
  ({ kinds, isStacked, isLying }: Grid): Draw =>
  (data, look) => {
    const [categories, values] = [categoryAxis(data, look), { ...valueAxis(look), ...extentFor(look.lines) }];
    const side = look.isRTL ? 'right' : 'left';
    const series = data.series.map((each, index) => {
      // The last kind serves all further series: with bar and line, series 0 has bars, series 1
      // and 2 have lines.
      const type = kinds[Math.min(index, kinds.length - 1)];
      const shape =
        type === 'bar' ? { barMaxWidth: 28, itemStyle: { borderRadius: isStacked ? 0 : 4 } } : { symbolSize: 9, lineStyle: { width: 3 } };
      // Mark lines hang on a series, so the first one alone gets them, or they would be drawn once
      // for each. The shared stack name piles all series on one another.
      return {
        name: each.name,
        type,
        data: dataOf(each),
        stack: isStacked ? 'all' : undefined,
        ...shape,
        ...(index ? {} : markedBy(look.lines, isLying ? 'xAxis' : 'yAxis')),
      };
    });
    // Lying bars swap the axes. ECharts counts the categories of a y axis from the bottom up;
    // inverse puts the first one on top.
    const axes = isLying
      ? { xAxis: { ...values, inverse: look.isRTL }, yAxis: { ...categories, inverse: true, position: side } }
      : { xAxis: { ...categories, inverse: look.isRTL }, yAxis: { ...values, position: side } };
    return { grid: { top: 16, left: 8, right: 8, bottom: 40, containLabel: true }, ...axes, series };
  };

/**
 * Rings and funnels have no category axis, so each point carries its category, found by index, as
 * its name.
 */
const named = ({ categories }: ChartData, series: Series) => dataOf(series).map((point, index) => ({ ...point, name: categories[index] }));

/** One ring for each series, the first one inside. */
const rings = (data: ChartData, { surface }: ChartLook, hole?: string): Options => ({
  series: data.series.map((each, index, { length }) => ({
    name: each.name,
    type: 'pie',
    center: ['50%', '44%'],
    radius: [hole ?? `${index ? 8 + (64 * index) / length : 36 / length}%`, `${4 + (64 * (index + 1)) / length}%`],
    label: { show: false },
    itemStyle: { borderColor: surface, borderWidth: 2 },
    data: named(data, each),
  })),
});

/**
 * Draws the first series only; without any series the list is empty. The sort order alone makes
 * the difference between funnel and pyramid.
 */
const tapering =
  (sort: 'ascending' | 'descending'): Draw =>
  (data) => ({
    series: data.series
      .slice(0, 1)
      .map((each) => ({
        name: each.name,
        type: 'funnel',
        sort,
        top: 8,
        bottom: 56,
        left: '10%',
        width: '80%',
        gap: 2,
        label: { position: 'inside', color: '#fff' },
        data: named(data, each),
      })),
  });

/** Where a scale ends: above all values, and at a number whose quarters are round, too. */
function endOf({ series }: ChartData, { lines }: ChartLook): number {
  // The 1 keeps the logarithm below away from zero and negative numbers: without any values the
  // scale ends at 1.
  const highest = Math.max(
    1,
    ...lines.map(({ value }) => value),
    ...series.flatMap(({ points }) => points.map(({ value }) => sizeOf(value) ?? 0)),
  );
  // For 230 the unit is 100 and the first step that fits is 4, so the scale ends at 400; 850 goes
  // on to 1000. Ten units fit where eight don't, since the unit is the highest power of ten within
  // the value.
  const unit = 10 ** Math.floor(Math.log10(highest));
  return unit * [1, 2, 4, 8, 10].find((step) => step * unit >= highest)!;
}

/** A gauge shows how things stand now: the last value of each series. */
const latest = (data: ChartData): ChartData => ({
  categories: data.series.map(({ name }) => name),
  series: [{ name: data.categories.at(-1) ?? '', points: data.series.map(({ points }) => points.at(-1) ?? { value: '' }) }],
});

/** A dial for each series, side by side. */
const dials: Draw = (data, look) => {
  const { text, muted, line, lines } = look;
  // After latest, the categories are the names of the series, and the single series is called
  // after the last category.
  const {
    categories,
    series: [{ name, points }],
  } = latest(data);
  // Two dials have their centres at 25% and 75% and a radius of 55%; a single one would get 110%
  // and is held at 84%.
  const share = 100 / points.length;
  const width = Math.max(6, 16 / points.length);
  // Shared by a dial and the marks on it: with another place or end of scale, a mark would point
  // at the wrong value.
  const placeOf = (index: number) => ({
    type: 'gauge',
    max: endOf(data, look),
    center: [`${share * (index + 0.5)}%`, '50%'],
    radius: `${Math.min(84, share * 1.1)}%`,
  });
  // Takes everything off a gauge but its pointer.
  const bare = {
    axisLine: { show: false },
    axisTick: { show: false },
    splitLine: { show: false },
    axisLabel: { show: false },
    detail: { show: false },
    title: { show: false },
  };
  // Each reference line becomes a further gauge on top of every dial, with a short bar near the
  // rim as its pointer. Two dials and three lines make six of them.
  const marks = points.flatMap((_, index) =>
    lines.map(({ value, colour, text: meaning, label }) => ({
      ...placeOf(index),
      ...bare,
      name: '',
      pointer: { icon: 'rect', width: 3, length: '22%', offsetCenter: [0, '-82%'], itemStyle: { color: colour } },
      data: [{ value, name: meaning || label }],
    })),
  );
  // The axis line is the empty band that the progress arc fills. Marks come after the dials, so
  // they are drawn above them and dial n stays series n.
  return {
    series: points
      .map(({ value, link }, index): Options => ({
        ...placeOf(index),
        name,
        progress: { show: true, width, roundCap: true, itemStyle: { color: colours[index % colours.length] } },
        axisLine: { lineStyle: { width, color: [[1, line]] } },
        axisTick: { show: false },
        splitLine: { show: false },
        axisLabel: { show: false },
        pointer: { show: false },
        title: { color: muted, fontSize: 14, offsetCenter: [0, '32%'] },
        detail: { color: text, fontSize: 18, offsetCenter: [0, '-4%'], formatter: () => readable(value) },
        data: [{ name: categories[index], value: sizeOf(value), link }],
      }))
      .concat(marks),
  };
};

/** A scale that fills up, in one piece or in small lights. */
const scale =
  (isLying: boolean, hasLights: boolean): Draw =>
  (data, look) => {
    // Plain bars are made first and altered below, so axes and reference lines needn't be built
    // twice.
    const options = onAxes({ kinds: ['bar'], isLying })(latest(data), look);
    const max = endOf(data, look);
    // Lights are set out along the whole scale, up to symbolBoundingData, and the clipping then
    // shows those that the value reaches.
    const lights = {
      type: 'pictorialBar',
      symbol: 'roundRect',
      symbolRepeat: 'fixed',
      symbolClip: true,
      symbolSize: isLying ? [9, 26] : [40, 9],
      symbolMargin: 3,
      symbolBoundingData: max,
    };
    const column = { showBackground: true, backgroundStyle: { color: look.line, borderRadius: 12 }, itemStyle: { borderRadius: 12 } };
    const valueSide = isLying ? 'xAxis' : 'yAxis';
    // All bars belong to one series here, so the colour has to go by data item to tell them apart.
    const series = (options.series as Options[]).map((each) => ({
      ...each,
      ...(hasLights ? lights : column),
      barMaxWidth: 40,
      colorBy: 'data',
    }));
    // This max replaces the callback of extentFor, which is possible because endOf has counted the
    // reference lines, too.
    return { ...options, [valueSide]: { ...(options[valueSide] as Options), max, interval: max / 4 }, series };
  };

/**
 * Keys are names as shapeOf returns them, so BAR2D is found at BAR.
 */
const drawings: Record<string, Draw> = {
  LINE: onAxes({ kinds: ['line'] }),
  BAR: onAxes({ kinds: ['bar'] }),
  HBAR: onAxes({ kinds: ['bar'], isLying: true }),
  SBAR: onAxes({ kinds: ['bar'], isStacked: true }),
  HSBAR: onAxes({ kinds: ['bar'], isStacked: true, isLying: true }),
  DUAL: onAxes({ kinds: ['bar', 'line'] }),
  PBSL: onAxes({ kinds: ['bar', 'line'] }),
  PLSB: onAxes({ kinds: ['line', 'bar'] }),
  PIE: rings,
  // One series with a fixed hole gives a ring from 40% to 68%. A pie of two series has rings from
  // 18% to 36% and from 40% to 68%.
  DONUT: (data, look) => rings({ ...data, series: data.series.slice(0, 1) }, look, '40%'),
  FUNNEL: tapering('descending'),
  PYRAMID: tapering('ascending'),
  AGAUGE: dials,
  LGAUGE: scale(true, false),
  POLE: scale(false, false),
  HLED: scale(true, true),
  VLED: scale(false, true),
};

const otherNames: Record<string, string> = { ANGULARGAUGE: 'AGAUGE', HLINEARGAUGE: 'LGAUGE' };

/** Flat and deep drawings of one type look alike here. */
export const shapeOf = (chartType: string): string => otherNames[chartType] ?? chartType.replace(/2D$/, '');

/**
 * The drawing is spread in last and so could replace any shared option of the same name. Types
 * without a drawing get bars.
 */
export function chartOptions(chartType: string, { categories, series }: ChartData, look: ChartLook): EChartsCoreOption {
  // ECharts hands these names back to the tooltip, where textOfPoint compares them with the same
  // data: changed on one side only, they would no longer match.
  const data = { categories: categories.map(keepOrder), series: series.map((each) => ({ ...each, name: keepOrder(each.name) })) };
  const draw = drawings[shapeOf(chartType)] ?? drawings.BAR;
  // Below a ring there is room for a second line: paged names would be cut at the edge of a phone.
  const isRound = ['PIE', 'DONUT'].includes(shapeOf(chartType)) && data.categories.length <= colours.length;
  const showsNames = !gauges.includes(shapeOf(chartType));
  return {
    color: colours,
    textStyle: { fontFamily: look.font, color: look.text },
    legend: {
      show: showsNames,
      type: isRound ? 'plain' : 'scroll',
      bottom: 0,
      icon: 'circle',
      // The mark stands beside its own name, not nearer to the next one.
      align: look.isRTL ? 'right' : 'left',
      textStyle: { color: look.text },
      pageIconColor: look.text,
      pageTextStyle: { color: look.muted },
    },
    tooltip: {
      trigger: 'item',
      confine: true,
      // Drawn, not written into the page: the labels come from the server.
      renderMode: 'richText',
      backgroundColor: look.surface,
      borderColor: look.line,
      textStyle: { color: look.text },
      // ECharts passes the number it has drawn, so the text is looked up by name, and the number
      // serves only if no text is found.
      formatter: ({
        componentType,
        seriesName,
        name,
        value,
      }: {
        componentType: string;
        seriesName: string;
        name: string;
        value: number | null;
      }) =>
        componentType === 'markLine'
          ? name
          : `${[seriesName, name].filter(Boolean).join(' · ')}\n${readable(textOfPoint(data, seriesName, name) ?? String(value ?? ''))}`,
    },
    ...draw(data, look),
  };
}

/**
 * For Sum and Jan this finds the series Sum and its point at the index of Jan. A gauge asks for
 * Jan and Sum: where no series is called Jan, the second search takes the last point of Sum, the
 * one that latest chose.
 */
function textOfPoint({ categories, series }: ChartData, seriesName: string, category: string): string | undefined {
  const found = series.find(({ name }) => name === seriesName)?.points[categories.indexOf(category)];
  // Gauges have series and category the other way round.
  return (found ?? series.find(({ name }) => name === category)?.points.at(-1))?.value;
}
