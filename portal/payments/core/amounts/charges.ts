// What a payment costs, and who bears it.
import { encode } from '../../../../framework/core/vyr';
import { sentData } from '../../../../framework/forms/actions';
import { ask, type Codes } from '../../../shell/ask';
import { change, type Row, type Step } from '../../../shell/form';
import { get, isViewMode, withoutCommas } from '../../../shell/fields';
import type { FormManager } from '../../../../framework/forms/manager';
import type { TransactionCharges } from './rate';

/** Asks what the payment would cost. The request has the payment as it would be sent: only so are its deals where the bank reads them. */
export async function getTxnChargesDtls(
  page: string,
  product: string,
  subProduct: string,
  functionCode: string,
  fm: FormManager,
): Promise<void> {
  const data: Row = { ...sentData(fm) };
  delete data.RATE_CONV_11;
  delete data.RATE_CONV_12;
  const { TXN_CHARGES } = await ask<{ TXN_CHARGES?: TransactionCharges }>(
    { product, subProduct, function: functionCode, page },
    'GET_TXN_CHRG_DTLS',
    { JSON_DATA: encode(data), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' },
  );
  const known = fm.model.getValue<TransactionCharges>('TXN_CHARGES');
  // Some banks answer only the charges, by name. The payment keeps its rate, which is shown before the signature.
  const isRateKept = known?.BASE_CCY && !TXN_CHARGES?.BASE_CCY;
  fm.model.setValue('TXN_CHARGES', isRateKept ? { ...known, TXN_CHARGES: TXN_CHARGES?.TXN_CHARGES ?? TXN_CHARGES } : TXN_CHARGES);
}

type Charges = Record<string, string>;

const isShown = (fm: FormManager): boolean => get(fm, 'Mode_Obj') === 'view' || isViewMode(fm) || fm.additionalConfig?.PRECONFIRM === 'Y';

/** The charges of a payment by name, and whether they are to be shown. */
export function chargesMD(fm: FormManager, reply?: Row): { chargesJSON?: Charges; chargesFlag: boolean } {
  const data: Row = (!get(fm, 'INPUT_REFERENCE_NO') && reply?.DETAIL) || fm.getModelData();
  // If the payment has a rate, the charges are a part of its record.
  const record = data.TXN_CHARGES;
  const chargesJSON: Charges | undefined = record?.BASE_CCY ? record.TXN_CHARGES : (record?.TXN_CHARGES ?? record);
  return { chargesJSON, chargesFlag: Object.keys(chargesJSON ?? {}).length > 0 && isShown(fm) };
}

export const chargeRows = ['CHARGE1', 'CHARGE2', 'CHARGE3', 'CHARGE4', 'CHARGE5'];
const templateModes = ['TEMPLATE_INIT', 'TEMPLATE_VIEW', 'TEMPLATE_DEL', 'TEMPLATE_EDIT'];

export function handleTransactionCharges(fm: FormManager, reply?: Row): void {
  if (templateModes.includes(fm.additionalConfig?.MODE)) return;
  const { chargesJSON = {}, chargesFlag } = chargesMD(fm, reply);
  if (!chargesFlag) return change(fm, { show: ['FORM_TXN_CHARGES', 'NO_CHARGE'], hide: ['FS_TXN_CHARGES', ...chargeRows] });
  change(fm, { show: ['FORM_TXN_CHARGES', 'FS_TXN_CHARGES'], hide: ['NO_CHARGE', ...chargeRows] });
  // The form has as many rows as a payment has kinds of charges.
  Object.entries(chargesJSON)
    .slice(0, chargeRows.length)
    .forEach(([name, given], index) => {
      const [row, amount] = [chargeRows[index], withoutCommas(String(given))];
      fm.setLabel(row, name);
      change(fm, { set: { [row]: Number(amount) >= 0 && amount !== '' ? amount : '--' }, show: [row] });
    });
}

// ---- transfers show what they cost before they are signed, if the form has a place for that

const hasPlace = (fm: FormManager): boolean => Boolean(fm.findField('FORM_TXN_CHARGES'));
export const askCharges =
  ({ product, subProduct, function: functionCode }: Codes): Step =>
  (fm) =>
    hasPlace(fm) ? getTxnChargesDtls('PMNT_TRNFR', product, subProduct, functionCode, fm) : undefined;
export function showCharges(fm: FormManager): void {
  if (!hasPlace(fm)) return;
  if (isViewMode(fm)) handleTransactionCharges(fm);
  else change(fm, { hide: ['FORM_TXN_CHARGES'] });
}
