// The payment utility: with the codes, charges, rates and texts that it gathers, what any payment form may ask for.
import { preferences } from '../../../framework/core/preferences';
import { defaultActionBtnHandler } from '../../../framework/forms/actions';
import { ask, type Codes } from '../../shell/ask';
import { get } from './fields';
import type { ActionButtonConfig } from '../../../framework/forms/action-button';
import type { FormManager } from '../../../framework/forms/manager';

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

/** Sends the change or the end of a standing order, which the bank knows by its own reference. */
export function SOSubmitAction(button: ActionButtonConfig): void {
  const { model } = button.formObj;
  defaultActionBtnHandler({ ...button, HOST_REF_NO: model.getValue('SI_REF_NO'), VYR_REF_NO: model.getValue('VYR_REFERENCE_NO') });
}
