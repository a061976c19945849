// For payments that were sent: make them again, recall them, or send their advice.
import { VFLR } from '../../../framework/core/registries';
import { defineList, defineView } from '../../shell/list';
import { asItem, rowMenu, type Run } from '../../shell/open';
import { EARH, findForm, formOfFunction } from '../../shell/transactions';

/**
 * Loaded when one of the forms or menu entries first needs it, not together with this list.
 */
const recall = () => import('./recall');
VFLR.registerFiles({ CANCEL_SIGNING_FORM: recall, FORM_SERVICE_INVESTIGATION: recall, FORM_TXN_ADV: () => import('./advice') });

/**
 * Both menu entries share this and differ only in the type of request. Without a record, the
 * request gets an empty row.
 */
const callBack =
  (type: 'RCTXN' | 'CNTXN'): Run =>
  async ({ record }) =>
    (await recall()).callBack(record?.data ?? {}, type);
rowMenu({
  CNTX_PAY_AGAIN: async ({ record }) => {
    const { data = {} } = record ?? {};
    const { cloneTransactionForm } = await import('../from-existing');
    // The form's ID decides first, then the function code. If neither leads to a form, the name is
    // empty.
    return cloneTransactionForm(data, (findForm(data.FORM_ID) ?? formOfFunction(data.FUNCTION_CODE))?.form ?? '');
  },
  CNTX_RECALL_PAYMENT: callBack('RCTXN'),
  CNTX_CANCEL_PAYMENT: callBack('CNTXN'),
  CNTX_VIEW_ADVICE: {
    form: 'FORM_TXN_ADV',
    container: 'CONT_TXN_ADV',
    exit: 'CANCEL',
    // REF_NO comes last, so the row's REFERENCE_NO replaces any REF_NO that the row has itself.
    prepare: (fm, row) => void Object.assign(fm.model.md, row, { REF_NO: row.REFERENCE_NO }),
  },
});

defineView('PAYMENT_TRANSACTION_VIEW', asItem('VIEW_DETAILS_READYREL_VIEW'));
defineList('WGT_TRANS_HIST', {});

// A recall or a cancellation can't be changed, only withdrawn.
for (const type of ['RCTXN', 'CNTXN']) {
  EARH.registerHandler('PAYMNT', 'CNCLREQ', type, async () => (await import('../../activity/details')).EditcancelHandler());
}
