// Recalls a payment that has left the bank, or cancels one that hasn't. As for any transaction, somebody else has to approve.
import { ask, confirmed, text, type Codes } from '../../shell/ask';
import { change, defineForm, pick, same, type Row, type Step } from '../../shell/form';
import { get } from '../../shell/fields';
import { openForm } from '../../shell/open';
import { send } from '../../shell/steps';
import { asRegistered } from '../core/payee/sent';
import type { FormManager } from '../../../framework/forms/manager';

type Request = 'RCTXN' | 'CNTXN';

/** The bank's form may show the payment under the payment's own names. These values aren't sent: they are those of another transaction. */
const ofPayment = [
  ...['INPUT_DEBIT_ORG_ACC_NO', 'BENE_ACC_NO', 'BENE_ACC_NAME', 'BENE_BANK', 'payRef', 'INPUT_VALUE_DATE'],
  ...['INPUT_DEBIT_AMOUNT', 'INPUT_DEBIT_CURRENCY', 'INPUT_CREDIT_AMOUNT', 'INPUT_CREDIT_AMOUNT_CURR'],
];

/** Shows the payment as the bank has it, and asks for a reason. */
export async function callBack({ REFERENCE_NO, OD_VERSION_NO, SUBPROD_CODE, FUNCTION_CODE }: Row, type: Request): Promise<void> {
  const codes: Codes = { product: 'PAYMNT', subProduct: SUBPROD_CODE, function: FUNCTION_CODE, page: 'PMNT_TRNFR' };
  const { DETAIL } = await ask<{ DETAIL: Row }>(codes, 'GET_TXN', {
    INPUT_REFERENCE_NO: REFERENCE_NO,
    INPUT_VER_NO: OD_VERSION_NO,
    IGNORE_MASKING: true,
  });
  // The bank may answer with nothing but what the payment's own form had sent.
  const payment = asRegistered(DETAIL);
  await openForm({
    form: 'CANCEL_SIGNING_FORM',
    container: 'CANCEL_FORM_CONT',
    exit: 'CANCEL',
    set: {
      ...pick(payment, same(...ofPayment)),
      FUNCTION_CODE: type,
      REFERENCE_NO,
      OD_VERSION_NO: payment.INPUT_VER_NO || OD_VERSION_NO,
      PAID_TO: payment.TXN_TO || payment.BENE_ACC_NAME,
      PAID_TO_ACC: payment.TXN_TO_ACC || payment.BENE_ACC_NO,
      PAID_AMOUNT: payment.TXN_AMOUNT || payment.INPUT_DEBIT_AMOUNT,
      PAID_CCY: payment.TXN_CCY || payment.INPUT_DEBIT_CURRENCY,
      PAID_ON: payment.TXN_DATE || payment.INPUT_VALUE_DATE,
    },
  });
}

const agreedTo: Step = (fm, button) => {
  const type = get(fm, 'FUNCTION_CODE');
  // One container serves both kinds: the host mustn't read the other one.
  if (button.hostCode === button.functionCode) button.hostCode = type;
  button.functionCode = type;
  return confirmed(type === 'RCTXN' ? 'LBL_CONFIRM_RECALL' : 'LBL_CONFIRM_CANCEL');
};

const longestReason = 140;
/** By function code: the message when the reason is missing, and its label. */
const reasons: Record<string, [missing: string, label: string]> = {
  RCTXN: ['ERR_RECALL_REASON', 'LBL_RECALL_REASON'],
  CNTXN: ['ERR_REANSON_CANCEL', 'LBL_CANCEL_REASON'],
  TINVINIT: ['ERR_SERVINV_REASON', 'LBL_SERVINV_REASON'],
};

/** Recalls, cancellations and investigations need a reason, which can't be too long. */
function hasReason(fm: FormManager): boolean {
  const reason = get(fm, 'CNRC_REASON');
  if (reason && reason.length <= longestReason) return true;
  const [missing, label] = reasons[get(fm, 'FUNCTION_CODE')] ?? [];
  const message = !missing || !label ? '' : reason ? `${text(label)} ${text('ERR_REMARKS_MAXLENGTH')}` : text(missing);
  change(fm, { mark: { CNRC_REASON: message }, focus: 'CNRC_REASON' });
  return false;
}

// The form stays open until the bank has answered, so that the request can be sent again.
const SUBMIT = [hasReason, send];
defineForm({
  formId: 'CANCEL_SIGNING_FORM',
  sent: Object.fromEntries(ofPayment.map((field) => [field, () => undefined])),
  buttons: {
    CANCEL_FORM_CONT: { SUBMIT: [hasReason, agreedTo, send] },
    // Some banks describe a form of their own for each request.
    CANCEL_PYMNT_CNTNR: { SUBMIT },
    CONT_RECALL_TXN: { SUBMIT },
    CONT_SERVICE_INVESTIGATION_TXN: { SUBMIT },
  },
});
