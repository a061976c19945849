// Field rules and checks that the newer payment forms share.
import { ask, text, told } from '../../shell/ask';
import { change } from '../../shell/form';
import { codesOf, get, withoutCommas } from './fields';
import type { FormManager } from '../../../framework/forms/manager';

/** OK closes the message; then `afterOk` runs. */
export function errMsg(title: string, message: string, afterOk?: () => void): void {
  void told({ dialogType: 'ERROR', title, message }).then(afterOk);
}

/** Fields that the form lacks are passed over. */
export const clearFormFields = (fm: FormManager, fields: readonly string[]): void => change(fm, { empty: fields, unmark: fields });

/** The bank has a limit for each kind of domestic payment. */
export async function validateDomesticPayLimit(fm: FormManager, amountField: string, typeField = 'PAY_TYPE'): Promise<void> {
  const amount = withoutCommas(get(fm, amountField));
  if (!amount || !get(fm, typeField)) return;
  const { ERR_MSG } = await ask(codesOf(fm, 'PMNT_TRNFR'), 'VALIDATE_PAY_LIMIT', {
    INPUT_CREDIT_AMOUNT: amount,
    PAY_TYPE: get(fm, typeField),
  });
  change(fm, ERR_MSG ? { mark: { [amountField]: ERR_MSG } } : { unmark: [amountField] });
}

const longestReason = 140;
/** By function code: what a missing reason says, and how the reason is called. */
const reasons: Record<string, [missing: string, label: string]> = {
  RCTXN: ['ERR_RECALL_REASON', 'LBL_RECALL_REASON'],
  CNTXN: ['ERR_REANSON_CANCEL', 'LBL_CANCEL_REASON'],
  TINVINIT: ['ERR_SERVINV_REASON', 'LBL_SERVINV_REASON'],
};

/** Recalls, cancellations and investigations need a reason, of some length at most. */
export function remarksMaxLengthEmptyValidation(fm: FormManager): boolean {
  const reason = get(fm, 'CNRC_REASON');
  if (reason && reason.length <= longestReason) return true;
  const [missing, label] = reasons[get(fm, 'FUNCTION_CODE')] ?? [];
  const message = !missing || !label ? '' : reason ? `${text(label)} ${text('ERR_REMARKS_MAXLENGTH')}` : text(missing);
  change(fm, { mark: { CNRC_REASON: message }, focus: 'CNRC_REASON' });
  return false;
}

const captions: Record<string, string> = {
  SI_OPTION_LABEL: 'LBL_SI_OPTION',
  PYMNT_AMT_RADIO: 'LBL_PYTAMT',
  DEB_AMT_RADIO: 'LBL_DEBAMT',
  BENE_COMP_LABEL: 'LBL_BENE_TYPE',
  ADD_TO_REG_LABEL: 'LBL_BENE_INFO_REGISTERED1',
  CARD_PAY_TYPE_LABEL: 'LBL_CARD_TYPE_LABEL',
};
/** Model entries that hold captions instead of values. */
export const labels: readonly string[] = Object.keys(captions);

export function validateEmail(fm: FormManager, field: string): boolean {
  if (/^[^\s@,;]+@[^\s@,;.]+(\.[^\s@,;.]+)+$/.test(get(fm, field).trim())) return true;
  change(fm, { mark: { [field]: text('ERR_INVALID_EMAIL') } });
  return false;
}
