// What the buttons and fields of the payment forms set going.
import { numutil } from '../../../framework/core/decimal';
import { defaultActionBtnHandler } from '../../../framework/forms/actions';
import { ask, text, told, type Codes } from '../../shell/ask';
import { change, type Row } from '../../shell/form';
import { getHostForSubProd } from './codes';
import { codesOf, get, valuesOf, withoutCommas } from './fields';
import type { ActionButtonConfig } from '../../../framework/forms/action-button';
import type { FormManager } from '../../../framework/forms/manager';

export { secError } from '../../shell/saved';
export { amountConverter, convertAmountFormatWithOtherInfo } from './amounts';
export { RegisterToAdhocConversion } from './beneficiary-fields';
export {
  beneSubmitSucess,
  BeneSubmit,
  condValidation,
  getReauthForm,
  LibAuthRejReauthAction,
  libRejectAction,
  submitFailure,
  validateIBAN,
} from './register';
export { BatchAction, domesticConfirmAction, domesticSubmitAction } from './payment-window';
export { RateConversion, RateConversionCard, RateConversionUtil } from './rate';
export { SIFieldValidation } from './schedule-rules';
export { clearSubForms, fetchSubFormMap, hideSubForms, showSubForm } from './sub-forms';
export { templateDelete } from './templates';

export const showDialog = (message: string): void => void told({ dialogType: 'ERROR', title: 'MESSAGE', message });

/** From this amount on, a payment in rupees goes through another system. */
const leastForRtgs = '200000';

export async function chkPaymentType(fm: FormManager): Promise<void> {
  const take = (type: string) => change(fm, { set: { SEL_PAYMENT_TYPE: type, PAYMENT_TYPE: type } });
  if (!(numutil.compare2Num(withoutCommas(get(fm, 'INPUT_CREDIT_AMOUNT')), leastForRtgs) >= 0)) return take('NEFT');
  const message = 'Transaction Amount is >= 2,00,000.00 - This Payment can be routed through RTGS';
  await told({ dialogType: 'ERROR', title: text('Information'), message: text(message) });
  take('RTGS');
}

/** Tells of a missed cut-off, then sends the payment all the same: it leaves a day later. */
export async function cutOffTimeValid(button: ActionButtonConfig): Promise<void> {
  const { formObj } = button;
  const international: Codes = { product: 'PAYMNT', subProduct: 'TELTRF', function: 'CRTTT', page: 'PMNT_TRNFR' };
  const { ERR_MSG } = await ask(international, 'VALIDATE_TRANS_TIME', {
    beneCurrency: get(formObj, 'BENE_CURRENCY'),
    INPUT_VALUE_DATE: get(formObj, 'INPUT_VALUE_DATE'),
  });
  if (ERR_MSG) {
    formObj.model.setValue('MESSAGE', ERR_MSG);
    if (!(await told({ dialogType: 'USERDEFINED', title: 'Confirmation', message: ERR_MSG }))) return;
  }
  defaultActionBtnHandler(button);
}

/** What the bank wants to know about the economic activity behind a payment to this account. */
export async function getPtrData(fm: FormManager): Promise<Row | undefined> {
  if (fm.model.getValue('INPUT_CREDIT_AMOUNT') === undefined) return undefined;
  const fields = ['INPUT_CREDIT_AMOUNT', 'INPUT_CREDIT_AMOUNT_CURR', 'BENE_ACC_NO'];
  return ask({ product: 'PAYMNT', subProduct: 'BKSIBT', function: 'CRIBT', page: 'PMNT_TRNFR' }, 'ECO_ACT_ACC', {
    ...valuesOf(fm, fields),
    IGNORE_MASKING: true,
  });
}

/** A beneficiary abroad is sent in the fields of a typed one, whichever way it was given. */
export function CBFTBeneFieldConversion({ model }: FormManager): void {
  if (model.getValue('payee_type') === 'Adhoc') return;
  const typed: Record<string, string> = {
    BENE_AC_NO: 'BENE_ACC_NO',
    BENE_AC_NAME: 'BENE_ACC_NAME',
    BENE_CCY: 'BENE_CURRENCY',
    BENE_BANK_NAME: 'BENE_BANK',
    SWIFT_CODE: 'BENE_BANK_BIC',
    COUNTRY_NAME: 'BENE_BANK_COUNTRY',
    CITY_NAME: 'BENE_BRANCH_CITY',
    BRANCH_NAME: 'BENE_BRANCH',
  };
  for (const [field, registered] of Object.entries(typed)) model.md[field] = model.getValue(registered) || model.getValue(field);
}

/** Empties what the user can fill in, for forms that have asked already. */
export function clearFormDataAction(fm: FormManager): void {
  fm.reset();
  fm.resetUploadPanel();
}

const templateCodes = (fm: FormManager): Partial<ActionButtonConfig> => {
  const { product, subProduct, function: functionCode } = codesOf(fm);
  const hostCode = getHostForSubProd(subProduct) || undefined;
  return { productCode: product, subProdCode: subProduct, functionCode, hostCode, pageCode: 'PMNT_TRNFR', actionCode: 'SAVE_TEMP' };
};

/** Saves a template that was opened to be changed. */
export const EditTemplateAction = (button: ActionButtonConfig): void =>
  defaultActionBtnHandler({ ...button, ...templateCodes(button.formObj) });

/** Saves a payment as a template. `data` is the payment's, with the template's name in it. */
export function TemplateAction(data: Row, button: ActionButtonConfig, templateForm: FormManager): void {
  const { formObj } = button;
  Object.assign(formObj.model.md, data);
  defaultActionBtnHandler({ ...button, ...(formObj === templateForm && templateCodes(formObj)) });
}
