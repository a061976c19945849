// What the buttons and fields of the payment forms set going.
import { numutil } from '../../../framework/core/decimal';
import { defaultActionBtnHandler } from '../../../framework/forms/actions';
import { text, told } from '../../shell/ask';
import { change } from '../../shell/form';
import { getHostForSubProd } from './codes';
import { codesOf, get, withoutCommas } from './fields';
import type { ActionButtonConfig } from '../../../framework/forms/action-button';
import type { FormManager } from '../../../framework/forms/manager';

/**
 * The promise is dropped, so the caller goes on without waiting for the dialog.
 */
export const showDialog = (message: string): void => void told({ dialogType: 'ERROR', title: 'MESSAGE', message });

/** From this amount on, a payment in rupees goes through another system. */
const leastForRtgs = '200000';

export async function chkPaymentType(fm: FormManager): Promise<void> {
  // Both fields get the same type, so they can't differ after this.
  const take = (type: string) => change(fm, { set: { SEL_PAYMENT_TYPE: type, PAYMENT_TYPE: type } });
  // The limit itself counts as reached: 199999.99 gives NEFT, 200000 gives RTGS. Because the test
  // is a negated >=, a comparison that yields no number also ends in NEFT.
  if (!(numutil.compare2Num(withoutCommas(get(fm, 'INPUT_CREDIT_AMOUNT')), leastForRtgs) >= 0)) return take('NEFT');
  const message = 'Transaction Amount is >= 2,00,000.00 - This Payment can be routed through RTGS';
  // RTGS is set only once this dialog's promise resolves; until then both fields keep their former
  // type.
  await told({ dialogType: 'ERROR', title: text('Information'), message: text(message) });
  take('RTGS');
}

/**
 * EditTemplateAction spreads these over the button's own settings, so they win. That includes a
 * hostCode of undefined, which replaces one the button had.
 */
const templateCodes = (fm: FormManager): Partial<ActionButtonConfig> => {
  const { product, subProduct, function: functionCode } = codesOf(fm);
  const hostCode = getHostForSubProd(subProduct) || undefined;
  return { productCode: product, subProdCode: subProduct, functionCode, hostCode, pageCode: 'PMNT_TRNFR', actionCode: 'SAVE_TEMP' };
};

/** Saves a template that was opened to be changed. */
export const EditTemplateAction = (button: ActionButtonConfig): void =>
  defaultActionBtnHandler({ ...button, ...templateCodes(button.formObj) });
