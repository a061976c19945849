// The lists and charts of the portfolio: the parameters of their requests, what a press opens, and the menus of their rows.
import { TRB } from '../../framework/core/bundles';
import { CommManager } from '../../framework/core/message-bus';
import { VMHR } from '../../framework/core/registries';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { defineList, takeHandler } from '../shell/list';
import { entitled } from '../shell/menus/entitled';
import { asItem, type Opener, type Opening } from '../shell/open';
import { leftToRight } from '../../framework/forms/formats';
import { convertAmountToUserFormat } from './amounts';
import { accountDetails, cardDetails, externalDetails } from './menu';
import { portfolioConst } from './portfolio';
import type { Row } from '../shell/form';
import type { ViewRecord } from '../../framework/views/model';

/** Asks for new figures, unless the user only sorts or filters the current ones. */
const request = (params: Row): Row =>
  Object.assign(params, {
    CURRENCY_CD: portfolioConst.getPortfolioCcy(),
    ...(!(params.sort && 'IS_FILTER_FORM' in params) && { REFRESH_DATA: 'Y' }),
  });

const WORTH_IN = 'WORTH_IN';
/** The bank need not say in which currency an account's worth is: it is the one that it was asked for. */
export const namesCurrency = {
  [VWEC.VIEW_CHANGE](this: MultiView, viewId: string, definition: ViewRecord) {
    takeHandler(this, viewId, definition);
    for (const column of definition.VIEW_MD?.FLD_COLUMN_LIST ?? []) {
      if (column.FLD_DATA_TYPE === 'eqamt' && !column.LINKED_SOURCE_CCY)
        Object.assign(column, { LINKED_SOURCE_CCY: WORTH_IN, FLD_APPEND_CURRENCY_MODE: 'SUFFIX' });
    }
  },
  [VWEC.LOAD](rows: Row[], currency: string) {
    for (const row of rows) row[WORTH_IN] = currency;
  },
};
/** A list of accounts in the portfolio, and what a press on one opens. */
const section = (widget: string, row: Opener): void => defineList(widget, { params: request, click: { row }, on: namesCurrency });

/** Adds that the form was opened from the portfolio, which the bank wants to know. */
const fromPortfolio = (opening: Opening): Opening => ({
  ...opening,
  extra: (row, call) => ({
    ...(typeof opening.extra === 'function' ? (opening.extra(row, call) as Row) : row),
    PORTFOLIO_REQ: portfolioConst.getPortfolioRequest(),
  }),
});

const identified = ({ OD_ACC_NO, OD_CCY_CODE, OD_ACC_TYPE_2, OD_ACC_NAME }: Row): string =>
  [OD_ACC_NO, OD_CCY_CODE, OD_ACC_TYPE_2, ...(OD_ACC_NAME ? [OD_ACC_NAME] : [])].join('-');

const opened: Record<string, Opening> = {
  WGT_LIQPOS_SEC_CA: { ...accountDetails, fill: { ...accountDetails.fill, OD_ACC_NO_DET: identified } },
  WGT_LIQPOS_SEC_SA: accountDetails,
  WGT_EXTERNAL_ACC_SUMMARY_D: externalDetails,
  WGT_CARD_SUMMARY_D: cardDetails,
};
for (const [widget, opening] of Object.entries(opened)) section(widget, fromPortfolio(opening));

const ifIn = (list: unknown, code: string, items: string[]): string[] =>
  String(list ?? '')
    .split(',')
    .includes(code)
    ? items
    : [];

const conditions: Record<string, (row: Row) => string[]> = {
  VIEW_EXTERNAL_ACCSUMMARY_D: ({ OD_FUNCTION_CODE }) => [
    ...ifIn(OD_FUNCTION_CODE, 'RMIFT', entitled('PAYMNT', 'CNTX_INIT_RMTIFT_FT', 'REMOTEFT')),
    'EXTERNAL_ACCSUMMARY_MENU',
  ],
  DEPOSIT_SUMMARY_VIEW_D: ({ OD_FUNCTION_CODE, redeem_flag, STATUS }) => [
    'DEPOSIT_DETAILS',
    ...(redeem_flag === 'Y' && STATUS === 'Active' ? ifIn(OD_FUNCTION_CODE, 'DPREDEM', ['DEPOSIT_REDEEM']) : []),
  ],
  LOAN_ACC_SUMMARY_VIEW_D: ({ OD_FUN_CODE }) => [...ifIn(OD_FUN_CODE, 'CRLPT', ['INITIATE_PAYMENT']), 'LOAN_DETAILS'],
};
for (const [view, offers] of Object.entries(conditions)) VMHR.registerCondition(view, ({ data }) => offers(data));

defineList('WGT_PORTFOLIO_DASH', { params: request });
// A press on a deposit or a loan opens its details, as its menu does.
section('WGT_DEPOSIT_SUMMARY_D', asItem('DEPOSIT_DETAILS'));
section('WGT_LOAN_ACC_SUMMARY_D', asItem('LOAN_DETAILS'));

export interface Chart {
  additionalData: { ccy?: string; totalSum?: string };
}

/** The chart's title with the total of its values. `words` come before the total. */
function titleWithTotal(title: string, { ccy = '', totalSum = '' }: Chart['additionalData'], words = ''): string {
  if (!totalSum) return title;
  const total = convertAmountToUserFormat(ccy, totalSum.replaceAll(',', ''));
  return `${title} - ${words}${leftToRight(`${total} ${ccy}`)}`;
}

export function showTotal(widget: MultiView, chart: Chart, words?: string): void {
  const { FLD_BUNDLE_KEY = '', VIEW_DISPLAY_NM = '' } = widget.vmd?.VIEW_MD ?? {};
  const heading = document.querySelector(`#${CSS.escape(widget.widgetId)} h2`);
  if (heading) heading.textContent = titleWithTotal(TRB.getBundle(FLD_BUNDLE_KEY)[VIEW_DISPLAY_NM], chart.additionalData, words);
}

const charts = { WGT_PORTFOLIO_CHART_D: 'refreshPortFolioChartAssets', WGT_PORTFOLIO_CHART_DL: 'refreshPortFolioChartLiabilities' };
for (const [widget, message] of Object.entries(charts)) {
  defineList(widget, {
    params: request,
    on: {
      [VWEC.VIEW_CHANGE](this: MultiView) {
        CommManager.registerHandler(message, 'vyr.lib', this, (params) => this.refresh(params as Row));
      },
      [VWEC.VIEW_READY](this: MultiView, [chart]: [Chart]) {
        showTotal(this, chart);
      },
    },
  });
}
