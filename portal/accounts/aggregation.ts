// All the company's accounts, at this and at other banks, with a chart of their distribution. A press on the chart filters the list.
import { asList } from '../../framework/core/lists';
import { CommManager } from '../../framework/core/message-bus';
import { frameworkText } from '../../framework/core/bundles';
import { binding } from '../../framework/core/binding';
import { VMHR } from '../../framework/core/registries';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { ask, type Codes } from '../shell/ask';
import { defineList } from '../shell/list';
import { portfolioConst } from './portfolio';
import { namesCurrency, showTotal, type Chart } from './portfolio-lists';
import type { Row } from '../shell/form';
import type { ViewRecord } from '../../framework/views/model';
import type { Apps } from '../../framework/views/widget-loader';

/** Tells an account's form that it was opened from this list. */
export const getAccAggrRequest = () => 'Y';

const codes: Codes = { product: 'CORESVS', subProduct: 'CASASVS', function: 'VSBLTY', page: 'ACCOUNT_DETAIL_VIEW' };
const own = { MODE: 'ACCOUNT_REFRESH' };
/** The request that loads an account's figures, by the kind of bank that has the account. */
const questions: Record<string, [action: string, more: Row]> = {
  CASASVS: ['GET_DETAILS', own],
  CASAISS: ['GET_DETAILS', own],
  EXACCSUM: ['GET_EXT_ACC_DETAILS', {}],
};

interface RowRecord {
  data: Row;
  json?: Row;
}

/** Opens an account's menu after loading its current figures. Without them it doesn't open, and the user can press again. */
async function openMenu(widget: MultiView, record: RowRecord, event: MouseEvent): Promise<void> {
  const { data, json = data } = record;
  const [action, more] = questions[json.SUB_PRODUCT] ?? [];
  if (action) {
    const { BAL_LIST, ALL_RECORDS }: Row = await ask({ ...codes, subProduct: json.SUB_PRODUCT }, action, {
      ACCOUNT_NUMBER: data.OD_PORTAL_ACC_NO || json.OD_PORTAL_ACC_NO,
      ACC_AGGR_FLAG: getAccAggrRequest(),
      ...more,
    });
    Object.assign(data, asList(BAL_LIST)[0] ?? asList(ALL_RECORDS)[0]);
  }
  binding().openRowMenu?.(widget, data, event);
}

/** Makes the view again, because its description has changed. */
const rebuild = (widget: MultiView): void => (widget as Apps).portlet?.initiateWidget(widget);

/** Filters the list, and names the columns with amounts after the kind of amount that was chosen. A column finds its heading by a key. */
function applyGridFilter(this: MultiView, params: Row): void {
  const { FILTER_TYPE: code } = params;
  for (const column of code ? (this.vmd?.VIEW_MD?.FLD_COLUMN_LIST ?? []) : []) {
    if (column.FLD_DATA_TYPE === 'eqamt') column.FLD_COLUMN_DISPLAY_NAME_KEY = `${code}_IN`;
    if (column.FLD_COLUMN_ID === 'BALANCE') column.FLD_COLUMN_DISPLAY_NAME_KEY = code;
  }
  Object.assign(this.extraParams, params);
  rebuild(this);
}

/** The menu entries with the details, for accounts that have a form of their own. */
const details: Record<string, string> = { EXACCSUM: 'EXTERNAL_ACCSUMMARY_MENU', CASAISS: 'ISLMCELLCLK_ACCDETAIL' };
VMHR.registerCondition('ACC_AGGR_LIST_VIEW', ({ data }) => [details[data.SUB_PRODUCT] ?? 'CELLCLK_ACCDETAIL', 'ACCOUNT_GROUPS']);

defineList('WGT_ACC_AGGR', {
  params: (params) => Object.assign(params, { CURRENCY_CD: params.CURRENCY_CD || portfolioConst.getPortfolioCcy() }),
  on: {
    ...namesCurrency,
    [VWEC.VIEW_CHANGE](this: MultiView, viewId: string, definition: ViewRecord) {
      namesCurrency[VWEC.VIEW_CHANGE].call(this, viewId, definition);
      CommManager.registerHandler('applyGridFilter', 'vyr.apps.accserv', this, applyGridFilter);
    },
    [VWEC.CONTEXT_CLICK](this: MultiView, _id: string, _column: string, _value: unknown, record: RowRecord, event: MouseEvent) {
      void openMenu(this, record, event).catch(() => {});
    },
  },
});

defineList('WGT_ACC_ANLTCS', {
  on: {
    [VWEC.VIEW_CHANGE](this: MultiView) {
      CommManager.registerHandler('applyChartFilter', 'vyr.apps.accserv', this, (params) => {
        // Filters that the event doesn't name are removed.
        this.extraParams = { ...(params as Row) };
        rebuild(this);
      });
    },
    [VWEC.VIEW_READY](this: MultiView, [chart]: [Chart]) {
      showTotal(this, chart, `${frameworkText('LBL_TOTAL', 'Total')} `);
    },
    [VWEC.GRAPH_DRILL_DOWN](this: MultiView, _widget: unknown, { X_VALUE }: Row) {
      CommManager.raiseEvent('applyGridFilter', { FILTER_CCY: X_VALUE });
    },
  },
});
