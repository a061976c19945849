// The payment utility: with the codes, charges, rates and texts that it gathers, what any payment form may ask for.
import { preferences } from '../../../framework/core/preferences';
import { defaultActionBtnHandler } from '../../../framework/forms/actions';
import { ask, type Codes } from '../../shell/ask';
import { change, type Row } from '../../shell/form';
import { getTtypeDesc } from '../../shell/preferences';
import { get, valuesOf } from './fields';
import type { ActionButtonConfig } from '../../../framework/forms/action-button';
import type { FormManager } from '../../../framework/forms/manager';

export { getCcyAffix, getCcySmbl, getCcySymbol } from './amounts';
export { chargesMD, getTxnChargesDtls, handleTransactionCharges } from './charges';
export { conditionalLabel, getContIdForCrit, getFormIdForCrit, getFuncForSubProd, getHostForSubProd, mandatoryLabel } from './codes';
export { getExchgRate } from './rate';
export { applyValueDate } from './value-date';

/** Offers the billers of the chosen country. */
export async function getBillerDtls(fm: FormManager): Promise<void> {
  const codes: Codes = { product: 'PAYMNT', subProduct: 'BILLER', function: 'UPBECR', page: 'BILLREG' };
  const { GET_BILLER_DTLS: billers = [] } = await ask<{ GET_BILLER_DTLS?: { BILLER_NAME: string }[] }>(codes, 'GET_BILLER_DTLS', {
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    BILLER_COUNTRY: get(fm, 'BILLER_COUNTRY'),
  });
  const names = billers.map(({ BILLER_NAME }) => BILLER_NAME);
  if (names.length) fm.updateComboRawStore('BILLER_NAME', names, names);
}

/** Lets the bank look after a standing order that may still be on its way. */
export async function CheckSOPendinginVyr({ data }: { data: Row }): Promise<void> {
  const codes: Codes = { product: 'PAYMNT', subProduct: 'RECPAY', function: data.FUNCTION_CODE, page: 'SO_TRNFR' };
  await ask(codes, 'FETCH_SO_DETAILS', {
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    UDF_MODE: 'SF',
    HOST_REF_NO: data.SI_REF_NO,
    VYR_REF_NO: data.VYR_REFERENCE_NO,
    SO_CHANNEL: data.CHANNEL_INFO,
    PAYMENT_MODE: data.PAYMENT_MODE,
  });
}

/** Offers the descriptions of the chosen type of transaction; the one that is chosen already stays. */
export function getTtypeDescription(fm: FormManager): void {
  const descriptions = getTtypeDesc()[get(fm, 'TTYPE_CODE')];
  if (!descriptions) return;
  const chosen = get(fm, 'TTYPE_DESC');
  fm.updateComboRawStore('TTYPE_DESC', descriptions, descriptions);
  if (chosen) change(fm, { set: { TTYPE_DESC: chosen } });
}

const beneficiaryAccount = [
  'BENE_ACC_NO',
  'BENE_ACC_NAME',
  'BENE_ACC_TYPE_DESC',
  'BENE_CURRENCY',
  'BENE_BANK',
  'BENE_BANK_BIC',
  'BENE_BRANCH',
  'BENE_BRANCH_CITY',
  'BENE_BANK_COUNTRY',
  'INPUT_BENE_COUNTRY_COD',
  'alias_name',
  'beneId',
];
/** The fields of the beneficiary's account, by their ID. */
export const getBeneAccMap = (fm: FormManager): Row => valuesOf(fm, beneficiaryAccount);

/** Sends the change or the end of a standing order, which the bank knows by its own reference. */
export function SOSubmitAction(button: ActionButtonConfig): void {
  const { model } = button.formObj;
  defaultActionBtnHandler({ ...button, HOST_REF_NO: model.getValue('SI_REF_NO'), VYR_REF_NO: model.getValue('VYR_REFERENCE_NO') });
}
