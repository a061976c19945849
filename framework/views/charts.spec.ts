/*
 * Checks which chart types are offered, how chart data is built from the server's JSON or from
 * plain rows, and which reference lines a view gets. Links made for points are also followed back
 * to a widget, to show that what was written into a link is read out of it unchanged.
 */
import { expect, test, vi } from 'vitest';
import { preferences } from '../core/preferences';
import { workspaceMetadata } from '../core/workspaces';
import { followLink, getChartTypes, prepareJson, referenceLines, switchableTypes } from './charts';
import { MultiView, VWEC } from './multi-view';

/**
 * Empty CHART_TYPES leave the offer to the type and the number of series; a list or a single text
 * replaces it, except for the dual-axis types.
 */
const withSeries = (count: number, CHART_TYPES: string | string[] = []) => ({
  CHART_FORMATTED_DATA: { CHART_TYPES, CHART_JSON: JSON.stringify({ dataset: Array(count).fill({ data: [] }) }) },
});

test.each([
  ['PLSB', withSeries(1, ['PIE']), 'PBSL,PLSB'],
  ['BAR', withSeries(1, ['PIE']), 'PIE'],
  ['BAR', withSeries(1, 'PIE'), 'PIE'],
  ['POLE', undefined, 'AGAUGE,LGAUGE,HLED,VLED,POLE'],
  ['BAR2D', withSeries(1), 'LINE2D,BAR2D,HBAR2D,PIE2D'],
  ['BAR2D', withSeries(2), 'LINE2D,BAR2D,HBAR2D,PIE2D,SBAR2D,HSBAR2D'],
  ['BAR', withSeries(1), 'LINE,BAR,HBAR,PIE,PYRAMID,FUNNEL'],
  ['BAR', withSeries(3), 'LINE,BAR,HBAR,SBAR,HSBAR'],
  ['BAR', undefined, ''],
])('%s with %j could be %s', (type, data, offer) => {
  expect(getChartTypes(type, data).join()).toBe(offer);
  // Without switchChart among the tools nothing is offered. With it, the single configured BAR
  // takes the place of the computed types, and one type is no choice.
  expect(switchableTypes({ FLD_TOOLS_LIST: 'refresh' }, type, data)).toEqual([]);
  expect(switchableTypes({ FLD_TOOLS_LIST: 'switchChart', FLD_SWITCHING_CHARTS: 'BAR' }, type, data)).toEqual([]);
});

test('rows without prepared data are drawn by their axis columns, and a tapped point reaches its widget', () => {
  const FLD_COLUMN_LIST = [
    // Marked for both axes, it belongs to the second.
    { FLD_COLUMN_ID: 'SUM', FLD_X_SERIES_IND: 'Y', FLD_Y_SERIES_IND: 'Y' },
    { FLD_COLUMN_ID: 'MONTH', FLD_X_SERIES_IND: 'Y' },
  ];
  const { categories, series } = prepareJson([{ MONTH: 'Jan, early', SUM: '2000.10' }], { FLD_COLUMN_LIST }, 'W1');
  expect([categories, series[0].points[0].value]).toEqual([['Jan, early'], '2000.10']);

  const widget = new MultiView({ widgetId: 'W1' });
  const drill = vi.fn();
  widget.registerListener(VWEC.GRAPH_DRILL_DOWN, drill);
  const getWidget = (id: string) => (id === 'W1' ? widget : undefined);
  workspaceMetadata.setCurrentWorkspace({ getWidgetContainer: () => ({ appMVRegistry: { getWidget } }) });
  // The link holds W1,MONTH,Jan, early,SUM,2000.10. Two parts are taken from each end, and what
  // remains between them, comma included, is the X value.
  followLink(series[0].points[0].link);
  const open = vi.fn();
  widget.registerListener(VWEC.CONTEXT_CLICK, open);
  // The link still names onClickChartData; the second argument turns it into a context click, so
  // drill isn't called again.
  followLink(series[0].points[0].link, true);
  expect(open).toHaveBeenCalledExactlyOnceWith(widget, expect.objectContaining({ X_VALUE: 'Jan, early' }));
  // No widget is found for W2, so nothing is raised. The bare list after it has no call name and
  // counts as a click, while alert is not among the known calls and is dropped. That leaves two
  // calls of drill.
  followLink('onClickChartData(W2,a,b,c,d)');
  followLink('W1,Jan,100,Amount,2000');
  followLink('alert(W1,a,b,c,d)');
  expect(drill.mock.calls).toEqual([
    [widget, { VIEW_ID: 'W1', X_LABEL: 'MONTH', X_VALUE: 'Jan, early', Y_LABEL: 'SUM', Y_VALUE: '2000.10' }],
    [widget, { VIEW_ID: 'W1', X_LABEL: 'Jan', X_VALUE: '100', Y_LABEL: 'Amount', Y_VALUE: '2000' }],
  ]);
});

test('days below a chart are written as the user writes them, and its points keep the bank’s own', () => {
  preferences.setPreferences({ DATE_FORMAT: 'm/d/Y' });
  const FLD_COLUMN_LIST = [
    { FLD_COLUMN_ID: 'DAY', FLD_DATA_TYPE: 'date', FLD_X_SERIES_IND: 'Y' },
    { FLD_COLUMN_ID: 'SUM', FLD_Y_SERIES_IND: 'Y' },
  ];
  const { categories, series } = prepareJson([{ DAY: '01/06/2027', SUM: '5' }], { FLD_COLUMN_LIST }, 'W1');
  // The bank's text has the day first, so 1 June becomes 06/01 in the user's m/d/Y.
  expect(categories).toEqual(['06/01/2027']);
  expect(series[0].points[0].link).toContain('01/06/2027');
});

test('a view has its own reference lines, and only where they stand somewhere', () => {
  const line = (VIEW_ID: string, CUSTOM_LABEL_POSITION: string) => ({
    VIEW_ID,
    CUSTOM_LABEL_POSITION,
    COLOR_CODE: 'FF0000',
    REFLINE_TEXT: 'Limit',
    REFLINE_VALUE: '5k',
  });
  const sent = { CHART_ADDITIONAL_PROPERTIES: [line('V', '5000'), line('V', ''), line('OTHER', '1')] };
  // The line stands at CUSTOM_LABEL_POSITION, and 5k is only its label. The empty position has to
  // be dropped before it is converted, since Number('') is 0 and would draw a line at zero.
  expect(referenceLines({ VIEW_ID: 'V' }, sent)).toEqual([{ value: 5000, colour: '#FF0000', text: 'Limit', label: '5k' }]);
  expect(referenceLines({ VIEW_ID: 'V' }, {})).toEqual([]);
});

test.each([[['Jan', 2027]], [[{ label: 'Jan' }, { label: 2027 }]], [[{ category: [{ label: 'Jan' }, { label: '2027' }] }]]])(
  'what the bank calls the places of a chart stands below it: %j',
  (categories) => {
    // The dataset is needed here: without a series the names from the JSON would be ignored and
    // the chart built from the rows, of which there are none.
    const CHART_JSON = JSON.stringify({ categories, dataset: [{ data: [{ value: '1' }, { value: '2' }] }] });
    expect(prepareJson([], {}, 'W1', { CHART_FORMATTED_DATA: { CHART_JSON } }).categories).toEqual(['Jan', '2027']);
  },
);
