// A line of a statement opens its details, with the documents that the bank has.
import { binding } from '../../framework/core/binding';
import { asList } from '../../framework/core/lists';
import { VMHR } from '../../framework/core/registries';
import { askWidget, type Codes } from '../shell/ask';
import { defineList } from '../shell/list';
import { openForm, rowMenu, type Run } from '../shell/open';
import type { Row } from '../shell/form';

/**
 * Exported because the PDF of a transaction is requested with the same page code.
 */
export const detailCodes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'TRANS_DET' };

/** By the kind of document: the container with the buttons that open it. */
const containers: Record<string, string> = {
  SWIFT: 'CONTAINER_TRANS',
  CREDIT: 'CONTAINER_SWIFTCREDIT',
  DEBIT: 'CONTAINER_SWIFTDEBIT',
  CHEQUE: 'CONTAINER_TRANSCHQ',
};
/**
 * There is no CHEQUE here, so an advice of that type falls back to CONTAINER_TRANS_VIEW in
 * openTransaction.
 */
const islamicContainers: Record<string, string> = {
  SWIFT: 'ISLM_CONTAINER_TRANSSWFT',
  CREDIT: 'ISLM_CONTAINER_SWIFTCREDIT',
  DEBIT: 'ISLM_CONTAINER_SWIFTDEBIT',
};

/**
 * The table of containers is fixed when the handler is registered; the function returned then runs
 * once for each press.
 */
const openTransaction =
  (known: Record<string, string>): Run =>
  async (call) => {
    // Needs a call that carries a record; without one this line throws before the bank is asked.
    const row = call.record!.data;
    // A row with a drillDownKey is asked for by another action, but with the same set of
    // parameters.
    const { ALL_RECORDS, Acc_Detail } = await askWidget<Row>(detailCodes, row.drillDownKey ? 'DRILL_DOWN_DETAILS' : 'GET_DETAILS', {
      WIDGET_ID: 'WGT_STMT_DETAIL',
      VIEW_ID: 'STMT_DETAIL_VIEW',
      UNIQ_TXN_REF_NO: row.UNIQ_TXN_REF_NO,
      ACCOUNT_NUMBER: row.ACCOUNT_NUMBER,
      UNQ_LEG_N0: row.UNQ_LEG_NO,
      DRILL_DOWN_KEY: row.drillDownKey,
      MSG_LINE: row.UNIQ_TXN_REF_NO,
    });
    // Only the first entry of each list counts. If a list is empty the value is undefined, which
    // the spread and the optional access below both accept.
    const [details, advice] = [ALL_RECORDS, Acc_Detail].map((found) => asList(found)[0]);
    // The order matters: where the row and the answer share a field, the answer's value wins.
    // Without details, the form shows the row's own values.
    const found = { ...row, ...details };
    await openForm(
      {
        form: 'FORM_CASASVS_DETAIL_CLK',
        container: known[advice?.ADVICE_TYPE] ?? 'CONTAINER_TRANS_VIEW',
        mode: 'view',
        exit: 'CLOSE',
        set: found,
        extra: found,
        frame: { tools: { print: (fm) => binding().printForm?.(fm) } },
      },
      row,
      call,
    );
  };

// The menu entry and the condition below must use the same id, since the condition only names the
// entry to offer. It does so for every record, whatever its data.
rowMenu({ CNTX_INIT_TRAN_DET: openTransaction(containers) });
VMHR.registerCondition('STMT_DETAIL_VIEW', () => ['CNTX_INIT_TRAN_DET']);
defineList('WGT_ISLM_STMT_DETAIL', { click: { row: openTransaction(islamicContainers) } });
