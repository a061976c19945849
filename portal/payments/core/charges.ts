// What a payment costs, and who bears it.
import { encode } from '../../../framework/core/vyr';
import { ask } from '../../shell/ask';
import { change, type Row } from '../../shell/form';
import { dftSubProds, instSubProd, newPaymentKinds } from './codes';
import { codesOf, get, isViewMode, withoutCommas } from './fields';
import type { FormManager } from '../../../framework/forms/manager';
import type { TransactionCharges } from './rate';

/** Asks what the payment, as it stands, would cost. */
export async function getTxnChargesDtls(
  page: string,
  product: string,
  subProduct: string,
  functionCode: string,
  fm: FormManager,
): Promise<void> {
  // The copy keeps the two deletes below away from the object that the form manager handed out, so
  // only the request lacks these fields.
  const data: Row = { ...fm.getModelData() };
  delete data.RATE_CONV_11;
  delete data.RATE_CONV_12;
  const { TXN_CHARGES } = await ask<{ TXN_CHARGES?: TransactionCharges }>(
    { product, subProduct, function: functionCode, page },
    'GET_TXN_CHRG_DTLS',
    { JSON_DATA: encode(data), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' },
  );
  // `chargesMD` finds the reply here again, through the form's model data.
  fm.model.setValue('TXN_CHARGES', TXN_CHARGES);
}

type Charges = Record<string, string>;

/**
 * Charges appear when a payment is looked at or about to be confirmed, not while it is being
 * filled in.
 */
const isShown = (fm: FormManager): boolean => get(fm, 'Mode_Obj') === 'view' || isViewMode(fm) || fm.additionalConfig?.PRECONFIRM === 'Y';

/** The charges of a payment by name, and whether they are to be shown. */
export function chargesMD(fm: FormManager, reply?: Row): { chargesJSON?: Charges; chargesFlag: boolean } {
  // The reply's details count only while the form has no reference number. With one, or without
  // details, the form's own data is used.
  const data: Row = (!get(fm, 'INPUT_REFERENCE_NO') && reply?.DETAIL) || fm.getModelData();
  const record = data.TXN_CHARGES;
  const isKnown = !newPaymentKinds.includes(get(fm, 'exdata'));
  // The charges may lie one level deeper, under the same name. For a kind outside
  // `newPaymentKinds`, { TXN_CHARGES: { FEE: '5' } } gives { FEE: '5' }, and a flat record is
  // taken as it is.
  const chargesJSON: Charges | undefined = (isKnown && record?.TXN_CHARGES) || record;
  return { chargesJSON, chargesFlag: Object.keys(chargesJSON ?? {}).length > 0 && isShown(fm) };
}

const chargeRows = ['CHARGE1', 'CHARGE2', 'CHARGE3', 'CHARGE4', 'CHARGE5'];
const templateModes = ['TEMPLATE_INIT', 'TEMPLATE_VIEW', 'TEMPLATE_DEL', 'TEMPLATE_EDIT'];

export function handleTransactionCharges(fm: FormManager, reply?: Row): void {
  if (templateModes.includes(fm.additionalConfig?.MODE)) return;
  const { chargesJSON = {}, chargesFlag } = chargesMD(fm, reply);
  // This branch also runs when there are charges but the form is still being filled in, because
  // the flag needs both charges and a form that shows them.
  if (!chargesFlag) return change(fm, { show: ['FORM_TXN_CHARGES', 'NO_CHARGE'], hide: ['FS_TXN_CHARGES', ...chargeRows] });
  change(fm, { show: ['FORM_TXN_CHARGES', 'FS_TXN_CHARGES'], hide: chargeRows });
  // The form has as many rows as a payment has kinds of charges.
  Object.entries(chargesJSON)
    .slice(0, chargeRows.length)
    .forEach(([name, amount], index) => {
      const row = chargeRows[index];
      fm.setLabel(row, name);
      // The empty string needs its own test, since Number('') is 0. So '0' is shown as 0, while
      // '', '-3' and 'n/a' become '--'.
      change(fm, { set: { [row]: Number(amount) >= 0 && amount !== '' ? amount : '--' }, show: [row] });
    });
}

// ---- who bears them

export const showChargesSharedFlds = (fm: FormManager): boolean =>
  get(fm, 'CHARGES_TO') === 'SHA' && dftSubProds.includes(get(fm, 'INPUT_SUB_PRODUCT'));

/** Works out with the bank what leaves and what arrives once the charges are taken. */
export async function getNetPaymentAmount(fm: FormManager): Promise<void> {
  const asked = ['INPUT_DEBIT_AMOUNT', 'INPUT_CREDIT_AMOUNT', 'CHARGES_TO', 'SENDER_SHARE', 'BENE_SHARE'];
  if (!get(fm, 'INPUT_DEBIT_AMOUNT') && !get(fm, 'INPUT_CREDIT_AMOUNT')) return;
  // A function, because the fields are read twice: for the request and again after the answer.
  // Without commas, '1,000' and '1000' count as the same amount, so mere formatting in between
  // doesn't discard the answer.
  const valuesNow = () => Object.fromEntries(asked.map((field) => [field, withoutCommas(get(fm, field))]));
  const params = valuesNow();
  const { TOTAL_CHARGE_AMT, NET_DEBIT_AMT, NET_CREDIT_AMT } = await ask<Charges>(codesOf(fm, 'PMNT_TRNFR'), 'GET_NET_AMOUNT', params);
  // The user may have typed on meanwhile.
  if (encode(valuesNow()) !== encode(params)) return;
  change(fm, { set: { TOTAL_CHARGE_AMT, NET_DEBIT_AMT, NET_CREDIT_AMT } });
}

const keepValue = (fm: FormManager, fields: readonly string[]): void => fm.clearValues(fields, false);

export function chargesToChange(fm: FormManager): void | Promise<void> {
  const subProduct = get(fm, 'INPUT_SUB_PRODUCT');
  const shares = ['SENDER_SHARE', 'BENE_SHARE'];
  const totals = ['TOTAL_CHARGE_AMT', 'NET_DEBIT_AMT', 'NET_CREDIT_AMT'];
  // Shares and totals belong to the previous choice, so they are cleared before the net amount is
  // asked for below, which sends the shares. FROM_POST_MODEL set to 'Y' spares them.
  if (get(fm, 'FROM_POST_MODEL') !== 'Y') keepValue(fm, [...shares, ...totals]);
  change(fm, { [showChargesSharedFlds(fm) ? 'show' : 'hide']: ['FORM_CHARGES_SHARE', ...shares] });
  change(fm, { [subProduct === 'DFTIDN' ? 'show' : 'hide']: ['FORM_CHARGES_LIMIT', ...totals] });
  const isOurs = ['OUR', 'SHA'].includes(get(fm, 'CHARGES_TO'));
  // With 'OUR' or 'SHA' the payer bears all or part of the charges, so an account for them can be
  // chosen. Any other value, such as 'BEN', empties that account, and hides it except for the
  // sub-products in `instSubProd`.
  if (isOurs) change(fm, { show: ['CHARGE_ACC_NUMBER'] });
  else change(fm, { empty: ['CHARGE_ACC_NUMBER'], hide: instSubProd.includes(subProduct) ? [] : ['CHARGE_ACC_NUMBER'] });
  if (dftSubProds.includes(subProduct)) return getNetPaymentAmount(fm);
}
