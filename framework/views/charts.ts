import type { Params, Row, View } from '../binding';
import { asList, entriesOf } from '../core/lists';
import { LOGGER } from '../core/logger';
import { decode, isObject, own } from '../core/vyr';
import { cellText, formatCell, toColumns } from './columns';
import type { ColumnRecord, ViewMetadata } from './metadata';
import { VWEC } from './multi-view';
import { findWidget } from './shown-widgets';

export const gauges = ['AGAUGE', 'LGAUGE', 'HLED', 'VLED', 'POLE'];
const dualAxis = ['PBSL', 'PLSB'];

interface ChartPoint {
  /** Decimal text. */
  value: string;
  /** The call that a tap makes, such as `onClickChartData(widget,Month,May,Income,120.50)`. */
  link?: string;
}

export interface ChartData {
  /** Stands over the chart. */
  caption?: string;
  categories: string[];
  series: { name: string; points: ChartPoint[] }[];
}

interface Series {
  seriesname?: string | number | null;
  data?: (Partial<ChartPoint> | null)[];
}
/** The server's chart data, as it travels. */
interface ChartJson {
  chart?: { caption?: string };
  categories?: unknown;
  /** A single one may come without a list around it. */
  dataset?: Series[];
}

const formattedData = (additionalData: Params = {}) => {
  const data = additionalData.CHART_FORMATTED_DATA;
  return isObject(data) ? (data as { CHART_TYPES?: string | string[]; CHART_JSON?: string | ChartJson; PIE_JSON?: string | PieJson }) : {};
};

/** Data that only a pie can show: each slice has a name of its own. */
interface PieJson extends Pick<ChartJson, 'chart'> {
  data?: ({ label?: string } & Partial<ChartPoint>)[];
}

const read = <Json extends object>(json?: string | Json): Partial<Json> => (typeof json === 'string' ? decode<Json>(json) : json) ?? {};

function readJson(additionalData?: Params): ChartJson & { dataset: Series[] } {
  const { CHART_JSON, PIE_JSON } = formattedData(additionalData);
  const { chart, data } = read<PieJson>(PIE_JSON);
  const json = read<ChartJson>(CHART_JSON);
  const [dataset, slices] = [entriesOf(json.dataset), entriesOf(data)];
  return dataset.length || !slices.length
    ? { ...json, dataset }
    : { chart, categories: slices.map(({ label }) => label), dataset: [{ data: slices }] };
}

/** A value that the others are measured by. */
export interface ReferenceLine {
  value: number;
  colour: string;
  /** What the line stands for. */
  text: string;
  /** The text beside the line. */
  label: string;
}

/** The reference lines of this view. The bank sends them as a list, or as an object. */
export function referenceLines({ VIEW_ID }: ViewMetadata, { CHART_ADDITIONAL_PROPERTIES: sent }: Params = {}): ReferenceLine[] {
  return Object.values((sent ?? {}) as Record<string, Row>)
    .filter(
      (row) =>
        row.VIEW_ID === VIEW_ID && String(row.CUSTOM_LABEL_POSITION ?? '') !== '' && Number.isFinite(Number(row.CUSTOM_LABEL_POSITION)),
    )
    .map(({ CUSTOM_LABEL_POSITION, COLOR_CODE, REFLINE_TEXT = '', REFLINE_VALUE = '' }) => ({
      value: Number(CUSTOM_LABEL_POSITION),
      colour: `#${COLOR_CODE}`,
      text: String(REFLINE_TEXT),
      label: String(REFLINE_VALUE),
    }));
}

const only = (...types: string[]) => types;
const offers = {
  flat: { one: only('LINE2D', 'BAR2D', 'HBAR2D', 'PIE2D'), more: only('LINE2D', 'BAR2D', 'HBAR2D', 'PIE2D', 'SBAR2D', 'HSBAR2D') },
  deep: { one: only('LINE', 'BAR', 'HBAR', 'PIE', 'PYRAMID', 'FUNNEL'), more: only('LINE', 'BAR', 'HBAR', 'SBAR', 'HSBAR') },
};

/** The types that could show the same data. */
export function getChartTypes(chartType: string, additionalData?: Params): string[] {
  if (['DUAL', ...dualAxis].includes(chartType)) return dualAxis;
  const offered = asList(formattedData(additionalData).CHART_TYPES);
  if (offered.length) return offered;
  if (gauges.includes(chartType)) return gauges;
  const series = readJson(additionalData).dataset.length;
  if (!series) return [];
  return offers[chartType.includes('2D') ? 'flat' : 'deep'][series > 1 ? 'more' : 'one'];
}

/** What the bar under the chart offers; nothing unless there is a choice. */
export function switchableTypes(
  { FLD_TOOLS_LIST = '', FLD_SWITCHING_CHARTS = '' }: ViewMetadata,
  chartType: string,
  additionalData?: Params,
): string[] {
  if (!FLD_TOOLS_LIST.includes('switchChart')) return [];
  const configured = FLD_SWITCHING_CHARTS.split(',')
    .map((type) => type.trim())
    .filter(Boolean);
  const types = configured.length ? configured : getChartTypes(chartType, additionalData);
  return types.length > 1 ? types : [];
}

/** The names below the chart come as texts, as records with a label, or as a list of these within the first record. */
const categoryNames = (names: unknown): string[] =>
  asList(names).flatMap((name) => {
    if (!isObject(name)) return String(name);
    const { category, label = '' } = name as { category?: unknown; label?: string };
    return category ? categoryNames(category) : String(label);
  });

/** What the chart shows: the data that the server prepared for it, or the rows by their axis columns. */
export function prepareJson(rows: readonly Row[], md: ViewMetadata, widgetId: string, additionalData?: Params): ChartData {
  const { chart, categories, dataset } = readJson(additionalData);
  if (!dataset.length) return fromRows(rows, md, widgetId);
  return {
    caption: chart?.caption,
    categories: categoryNames(categories),
    series: dataset.map(({ seriesname, data }) => ({
      // A year, for instance, may come as a number.
      name: String(seriesname ?? ''),
      // A point that the bank couldn't read keeps its place.
      points: asList(data).map((point) => ({ value: String(point?.value ?? ''), link: point?.link })),
    })),
  };
}

function fromRows(rows: readonly Row[], { FLD_COLUMN_LIST: records = [], FLD_BUNDLE_KEY }: ViewMetadata, widgetId: string): ChartData {
  const isY = ({ FLD_Y_SERIES_IND }: ColumnRecord) => FLD_Y_SERIES_IND === 'Y';
  const [x] = toColumns(
    records.filter((record) => record.FLD_X_SERIES_IND === 'Y' && !isY(record)),
    FLD_BUNDLE_KEY,
  );
  // A point's link has the bank's own value, and people read it as in a list: to some, 01/06 is another day.
  const valueOf = (row: Row) => String(row[x?.COL_ID] ?? '');
  return {
    categories: rows.map((row) => (x ? cellText(formatCell(x, row)) : '')),
    series: toColumns(records.filter(isY), FLD_BUNDLE_KEY).map(({ COL_ID, LIST_DATA: name }) => ({
      name,
      points: rows.map((row) => {
        const value = String(row[COL_ID] ?? '');
        return { value, link: `onClickChartData(${[widgetId, x?.COL_ID, valueOf(row), COL_ID, value].join(',')})` };
      }),
    })),
  };
}

/** Tells the widget that one of its chart's points was tapped: its ID, X label, X value, Y label and Y value, with commas between. */
const report = (name: string, point: string): void => {
  // Only the X axis may have values with commas: people write them.
  const [, VIEW_ID = point, X_LABEL, X_VALUE, Y_LABEL, Y_VALUE] = /^([^,]*),([^,]*),(.*),([^,]*),([^,]*)$/s.exec(point) ?? [];
  const record = { VIEW_ID, X_LABEL, X_VALUE, Y_LABEL, Y_VALUE };
  LOGGER.debug(`${name} : `, JSON.stringify(record));
  const widget = findWidget(VIEW_ID);
  widget?.getMVObj().raiseEvent(name, widget, record);
};

export const onClickChartData = (point: string): void => report(VWEC.GRAPH_DRILL_DOWN, point);
/** The same for the right mouse button. */
export const onContextChartData = (point: string): void => report(VWEC.CONTEXT_CLICK, point);

const calls: Record<string, (point: string) => void> = { onClickChartData, onContextChartData };

/** Runs a point's link: one of the calls above, or only what such a call tells. Nothing of it is run as script. */
export function followLink(link = '', isContext = false): void {
  const [, name = 'onClickChartData', point = link] = /^(?:javascript:|j-)?(\w+)[(-](.*?)\)?$/is.exec(link.trim()) ?? [];
  (isContext && own(calls, name) ? onContextChartData : own(calls, name))?.(point.replace(/^(['"])(.*)\1$/s, '$2'));
}

/** Offered by chart views: the drawn picture. */
export interface ChartPicture extends View {
  getPicture(): string | undefined;
}
