/*
 * Builds a bar chart and a pie chart over the same six months of figures, and a workspace that
 * names both. The month rows are made once, at load. The chart function hands them over twice: as
 * ordinary rows with columns, and as a JSON text of categories and data sets in the user's
 * language. The series ids passed in pick the columns and the data sets alike, so the two stay in
 * step.
 */
import { list, workspace, type Column } from '../build';
import { amountText } from '../money';
import type { Share } from '../share';
import { inBoth, words, type Pair } from '../words';

const months: Pair[] = [
  ['Jan', 'يناير'],
  ['Feb', 'فبراير'],
  ['Mar', 'مارس'],
  ['Apr', 'أبريل'],
  ['May', 'مايو'],
  ['Jun', 'يونيو'],
];
/**
 * Written in cents: 61_200_00 is 6120000, a January income of 61,200.00 euro. Both lists are
 * matched to the months by index, so all three need the same length.
 */
const income = [61_200_00, 58_900_00, 72_400_00, 69_350_00, 80_120_00, 77_800_00];
const spending = [54_700_00, 60_100_00, 58_200_00, 63_900_00, 66_450_00, 70_020_00];

const chartRows = months.map(([english, arabic], index) => ({
  MONTH: words(english, arabic),
  INCOME: amountText(income[index], 'EUR'),
  SPENDING: amountText(spending[index], 'EUR'),
}));

function chart(widget: string, title: Pair, type: string, series: ('INCOME' | 'SPENDING')[], more = {}): Share {
  const names = { INCOME: words('Income', 'الدخل'), SPENDING: words('Spending', 'الإنفاق') };
  return list({
    widget,
    title,
    kind: 'CHART',
    rows: () => chartRows,
    columns: [
      ['MONTH', ['Month', 'الشهر'], 'string', { FLD_X_SERIES_IND: 'Y' }],
      ...series.map((id): Column => [id, inBoth(names[id]), 'amount', { FLD_Y_SERIES_IND: 'Y' }]),
    ],
    more: { FLD_CHART_TYPE: type, ...more },
    // Needs the user's language, because the JSON text holds month and series names in one
    // language only. Each value links to a call that starts like
    // onClickChartData(WGT_GALLERY_PIE,MONTH,Jan,SPENDING and ends with the amount.
    additionalData: ({ user: { language } }) => ({
      CHART_ADDITIONAL_PROPERTIES:
        type === 'BAR2D'
          ? [
              {
                VIEW_ID: `${widget}_VIEW`,
                CUSTOM_LABEL_POSITION: '85000',
                COLOR_CODE: 'B42318',
                REFLINE_TEXT: words('What the plan allows', 'ما تسمح به الخطة').in(language),
                REFLINE_VALUE: words('Plan', 'الخطة').in(language),
              },
            ]
          : [],
      CHART_FORMATTED_DATA: {
        CHART_TYPES: [],
        CHART_JSON: JSON.stringify({
          categories: chartRows.map(({ MONTH }) => MONTH.in(language)),
          dataset: series.map((id) => ({
            seriesname: names[id].in(language),
            data: chartRows.map((row) => ({
              value: row[id],
              link: `onClickChartData(${[widget, 'MONTH', row.MONTH.in(language), id, row[id]].join(',')})`,
            })),
          })),
        }),
      },
    }),
  });
}

export const charts: Share[] = [
  chart('WGT_GALLERY_BARS', ['Income and spending', 'الدخل والإنفاق'], 'BAR2D', ['INCOME', 'SPENDING'], {
    FLD_TOOLS_LIST: 'refresh,collapse,switchChart,jpgexport,print',
  }),
  chart('WGT_GALLERY_PIE', ['Spending by month', 'الإنفاق حسب الشهر'], 'PIE2D', ['SPENDING'], {
    FLD_TOOLS_LIST: 'refresh,switchChart',
    FLD_SWITCHING_CHARTS: 'PIE2D,LINE2D',
  }),
  workspace('GALLERY_CHARTS', ['Charts', 'الرسوم البيانية'], [[['Cash flow', 'التدفق النقدي'], 'WGT_GALLERY_BARS', 'WGT_GALLERY_PIE']]),
];
