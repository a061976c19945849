import type { Params, Row, View } from '../binding';
import { LOGGER } from '../core/logger';
import { decode, isArray, isObject, own } from '../core/vyr';
import { workspaceMetadata } from '../core/workspaces';
import { toColumns, type Column } from './columns';
import type { ColumnRecord, ViewMetadata } from './metadata';
import { VWEC, type MultiView } from './multi-view';

export const gauges = ['AGAUGE', 'LGAUGE', 'HLED', 'VLED', 'POLE'];
const dualAxis = ['PBSL', 'PLSB'];

export interface ChartPoint {
  /** Decimal text. */
  value: string;
  /** The call that a tap makes, such as `onClickChartData(widget,Month,May,Income,120.50)`. */
  link?: string;
}

export interface ChartData {
  categories: string[];
  series: { name: string; points: ChartPoint[] }[];
}

/** The server's chart data, as it travels. */
interface ChartJson {
  categories?: unknown;
  dataset?: { seriesname?: string; data?: Partial<ChartPoint>[] }[];
}

const formattedData = (additionalData: Params = {}) => {
  const data = additionalData.CHART_FORMATTED_DATA;
  return isObject(data) ? (data as { CHART_TYPES?: string[]; CHART_JSON?: string | ChartJson }) : {};
};

function readJson(additionalData?: Params): ChartJson {
  const { CHART_JSON: json } = formattedData(additionalData);
  return (typeof json === 'string' ? decode<ChartJson>(json) : json) ?? {};
}

const only = (...types: string[]) => types;
const offers = {
  flat: { one: only('LINE2D', 'BAR2D', 'HBAR2D', 'PIE2D'), more: only('LINE2D', 'BAR2D', 'HBAR2D', 'PIE2D', 'SBAR2D', 'HSBAR2D') },
  deep: { one: only('LINE', 'BAR', 'HBAR', 'PIE', 'PYRAMID', 'FUNNEL'), more: only('LINE', 'BAR', 'HBAR', 'SBAR', 'HSBAR') },
};

/** The types that could show the same data. */
export function getChartTypes(chartType: string, additionalData?: Params): string[] {
  if (['DUAL', ...dualAxis].includes(chartType)) return dualAxis;
  const { CHART_TYPES: offered = [] } = formattedData(additionalData);
  if (offered.length) return offered;
  if (gauges.includes(chartType)) return gauges;
  const series = readJson(additionalData).dataset?.length ?? 0;
  if (!series) return [];
  return offers[chartType.includes('2D') ? 'flat' : 'deep'][series > 1 ? 'more' : 'one'];
}

/** What the bar under the chart offers; nothing unless there is a choice. */
export function switchableTypes({ FLD_TOOLS_LIST = '', FLD_SWITCHING_CHARTS = '' }: ViewMetadata, chartType: string, additionalData?: Params): string[] {
  if (!FLD_TOOLS_LIST.includes('switchChart')) return [];
  const configured = FLD_SWITCHING_CHARTS.split(',').map((type) => type.trim()).filter(Boolean);
  const types = configured.length ? configured : getChartTypes(chartType, additionalData);
  return types.length > 1 ? types : [];
}

/** What the chart shows: the data that the server prepared for it, or the rows by their axis columns. */
export function prepareJson(rows: readonly Row[], md: ViewMetadata, widgetId: string, additionalData?: Params): ChartData {
  const { categories, dataset = [] } = readJson(additionalData);
  if (!dataset.length) return fromRows(rows, md, widgetId);
  return {
    categories: isArray(categories) ? categories.map(String) : [],
    series: dataset.map(({ seriesname: name = '', data = [] }) => ({
      name, points: data.map(({ value, link }) => ({ value: String(value ?? ''), link })),
    })),
  };
}

function fromRows(rows: readonly Row[], { FLD_COLUMN_LIST: records = [], FLD_BUNDLE_KEY }: ViewMetadata, widgetId: string): ChartData {
  const columns = (axis: string): Column[] => toColumns(records.filter((record: ColumnRecord) => record[axis] === 'Y'), FLD_BUNDLE_KEY);
  const [x] = columns('FLD_X_SERIES_IND');
  const labelOf = (row: Row) => String(row[x?.COL_ID] ?? '');
  return {
    categories: rows.map(labelOf),
    series: columns('FLD_Y_SERIES_IND').map(({ COL_ID, LIST_DATA: name }) => ({
      name,
      points: rows.map((row) => {
        const value = String(row[COL_ID] ?? '');
        return { value, link: `onClickChartData(${[widgetId, x?.COL_ID, labelOf(row), COL_ID, value].join(',')})` };
      }),
    })),
  };
}

interface Shown {
  getWidget(id: string): MultiView | undefined;
  registerWidget(id: string, widget: MultiView): void;
}
type Container = { getWidgetContainer?(): { appMVRegistry: Shown } | undefined };

const widgetsOnShow = (): Shown | undefined =>
  (workspaceMetadata.getCurrentWorkspace() as Container | undefined)?.getWidgetContainer?.()?.appMVRegistry;

export const findWidget = (widgetId: string): MultiView | undefined => widgetsOnShow()?.getWidget(widgetId);

/** For a widget that stands inside another: the workspace itself knows only its own. */
export const registerShown = (widgetId: string, widget: MultiView): void => widgetsOnShow()?.registerWidget(widgetId, widget);

/** Tells the widget that one of its chart's points was tapped: its ID, X label, X value, Y label and Y value, with commas between. */
export function onClickChartData(point: string): void {
  const [VIEW_ID, X_LABEL, X_VALUE, Y_LABEL, Y_VALUE] = point.split(',');
  const record = { VIEW_ID, X_LABEL, X_VALUE, Y_LABEL, Y_VALUE };
  LOGGER.debug('graphdrilldown : ', JSON.stringify(record));
  const widget = findWidget(VIEW_ID);
  widget?.getMVObj().raiseEvent(VWEC.GRAPH_DRILL_DOWN, widget, record);
}

const calls: Record<string, (point: string) => void> = { onClickChartData };

/** Runs a point's link. It may only name a call from the list above: nothing of it is run as script. */
export function followLink(link = ''): void {
  const [, name = '', point = ''] = /^(?:javascript:|j-)?(\w+)[(-](.*?)\)?$/s.exec(link.trim()) ?? [];
  own(calls, name)?.(point.replace(/^(['"])(.*)\1$/s, '$2'));
}

/** Offered by chart views: the drawn picture. */
export interface ChartPicture extends View {
  getPicture(): string | undefined;
}
