// What the rows of lists open, for forms that aren't built yet.
import { ModeBasedPaymentForm } from '../payments/core/forms';
import { opens, waitingRowMenu } from './waiting';
import type { Opener } from '../shell/open';

/**
 * A bare function doesn't tell which form it leads to, so opens gets the form's ID beside it.
 */
const pay = (formId: string, mode: string, kind: string): Opener =>
  opens(formId, ({ record }) => ModeBasedPaymentForm.callPaymentForm(record.data, formId, mode, kind));

// An entry that a product registers with rowMenu counts before one given here. In fill, the field
// comes first and the row's column second: OD_CCY_CODE 'EUR' makes CONTROL_CURRENCY begin as EUR.
waitingRowMenu({
  CONTEXT_DRAFT: pay('FORM_PAYMNT_FCYDD', 'ADD', 'DRAFT_PREDATA'),
  CONTEXT_LOAN_PAYMENT: pay('FORM_LOAN_ALI', 'INIT', 'LOAN'),
  CONTEXT_STOP_CHEQUE_BOOK: {
    form: 'FORM_STOP_CHQUE', container: 'CONT_STOP_CHEQUE', sets: ['IMPL_STOP_CHEQ'], exit: 'CANCEL',
    fill: { DEBIT_ACCOUNT_NO: 'OD_ACC_NO', ACCOUNT_NO: 'OD_PORTAL_ACC_NO' },
  },
  CONTEXT_SWEEP: {
    form: 'FORM_SWEEP_INITIATE', container: 'CONTAINER_SWEEP',
    fill: { CONTROL_ACCOUNT: 'OD_ACC_NO', INPUT_DEBIT_ACC_NO: 'OD_PORTAL_ACC_NO', CONTROL_CURRENCY: 'OD_CCY_CODE' },
  },
});
