// Accounts, currencies and amounts of one payment in the form for several payments, where the fields have names of their own.
import { answerTo } from '../shell/answers';
import { ask, text, told } from '../shell/ask';
import { change, pick, take, type Fill, type Row } from '../shell/form';
import { ownedBy } from '../shell/owned';
import { balanceText } from './core/amounts/texts';
import { instSubProd, payCcyExp } from './core/codes';
import { AMOUNTS, codesOf, get, isZero, withoutCommas } from '../shell/fields';
import { getAdhocCountryList, getCcyCutOffTime, offerCurrencies, payeeCountry } from './core/amounts/currency';
import { nameCurrency } from './core/amounts/conversion';
import { noRate, RateConversion } from './core/amounts/rate';
import { applyValueDate } from './core/schedule/value-date';
import type { FormManager } from '../../framework/forms/manager';

/** Adds the form's codes to a request. */
export const applyPSF = (fm: FormManager, params: Row = {}): Row => {
  const { product, subProduct, function: functionCode } = codesOf(fm);
  // The codes go into the object that was passed in, over any it already has under these names,
  // and that same object is returned. Without `params` it is a new one.
  return Object.assign(params, {
    INPUT_PRODUCT: product,
    PRODUCT_NAME: product,
    INPUT_SUB_PRODUCT: subProduct,
    INPUT_FUNCTION_CODE: functionCode,
  });
};

/** Empties fields; those that the form lacks are left out. */
export const clearFormFields = (fm: FormManager, fields: readonly string[]): void => change(fm, { empty: fields, unmark: fields });

/** Asks whether the amount is within the bank's limit for this kind of domestic payment. */
export async function validateDomesticPayLimit(fm: FormManager, amountField: string, typeField = 'PAY_TYPE'): Promise<void> {
  const amount = withoutCommas(get(fm, amountField));
  // With either of the two missing there is nothing to ask, and a mark that the amount already has
  // stays.
  if (!amount || !get(fm, typeField)) return;
  const reply = await answerTo(fm, [amountField, typeField], () =>
    ask(codesOf(fm, 'PMNT_TRNFR'), 'VALIDATE_PAY_LIMIT', { INPUT_CREDIT_AMOUNT: amount, PAY_TYPE: get(fm, typeField) }),
  );
  // No reply leaves the mark as it was. A reply with ERR_MSG marks the amount, and one without it
  // takes an earlier mark away.
  if (reply) change(fm, reply.ERR_MSG ? { mark: { [amountField]: reply.ERR_MSG } } : { unmark: [amountField] });
}

export function debitAccBeforeLoad(fm: FormManager, params: Row = {}): Row {
  const country = payeeCountry(fm);
  // `Object.assign` skips an empty source, so the country is sent only when there is one.
  return Object.assign(applyPSF(fm, params), { BALANCE_REQUIRED: true }, country && { INPUT_BENE_COUNTRY: country });
}

export function beneAccBeforeLoad(fm: FormManager, params: Row = {}): Row {
  const country = get(fm, 'INPUT_DEBIT_COUNTRY_COD');
  // Later sources win, so the order counts: for RMTIFT the codes that `applyPSF` has just written
  // are replaced by UKCBFT and UKTTT. For other sub-products that source is `false` and adds
  // nothing.
  return Object.assign(
    applyPSF(fm, params),
    get(fm, 'INPUT_SUB_PRODUCT') === 'RMTIFT' && { INPUT_SUB_PRODUCT: 'UKCBFT', INPUT_FUNCTION_CODE: 'UKTTT' },
    { DRCURRENCY: get(fm, 'INPUT_DEBIT_CURRENCY') },
    country && { INPUT_DEBIT_COUNTRY: country },
  );
}

/** Form field <- field of an account's row. */
const debitFill: Fill = {
  INPUT_DEBIT_ORG_ACC_NO: 'INPUT_ORG_ACC_NO',
  INPUT_DEBIT_ACC_NO: 'INPUT_DEBIT_ACC_NO',
  INPUT_DEBIT_ACC_NAME: 'ACCO_NAME',
  DEBIT_ALIAS_NAME: 'ALIAS_NAME',
  DEBIT_CUST_NAME: 'DEBIT_CUST_NAME',
  ACC_TYPE_DESC: 'ACC_TYPE_DESC',
  INPUT_DEBIT_ACC_TYPE: 'ACC_TYPE',
  INPUT_DEBIT_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  INPUT_DEBIT_CCY: 'INPUT_DEBIT_CURRENCY',
  INPUT_DEBIT_BANK: 'BANK_NAME',
  INPUT_DEBIT_BRANCH: 'INPUT_DEBIT_BRANCH',
  INPUT_DEBIT_COUNTRY: 'INPUT_DEBIT_COUNTRY',
  INPUT_DEBIT_COUNTRY_COD: 'COUNTRY_CODE',
  UNIT_ID: 'UNIT_ID',
  INPUT_FROZEN_AMT: 'INPUT_FROZEN_AMT',
  INPUT_OVERDRAFT_LIMIT: 'INPUT_OVERDRAFT_LIMIT',
  INPUT_AVAILABLE_BAL: ({ INPUT_AVAILABLE_BAL, INPUT_DEBIT_CURRENCY }) => balanceText(INPUT_AVAILABLE_BAL, INPUT_DEBIT_CURRENCY),
};
/**
 * The row names its fields as a paying account does, so INPUT_DEBIT_CURRENCY on the right is the
 * payee's currency here. `beneAccClearLookup` empties the keys of this map, so a field added here
 * is cleared with the payee too.
 */
const beneficiaryFill: Fill = {
  BENE_ACC_NO: 'BENE_ACC_NO',
  BENE_ACC_NAME: 'ACCO_NAME',
  BENE_ACC_TYPE_DESC: 'ACC_TYPE_DESC',
  BENE_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  // BENE_CURRENCY follows the payment's currency; this one stays the account's.
  LOCAL_CCY: 'INPUT_DEBIT_CURRENCY',
  BENE_BANK: 'BANK_NAME',
  BENE_BANK_BIC: 'SWIFTCODE',
  BENE_BRANCH: 'INPUT_DEBIT_BRANCH',
  BENE_BRANCH_CITY: 'INPUT_DEBIT_BANK_CITY',
  BENE_BANK_COUNTRY: 'INPUT_BENE_COUNTRY',
  INPUT_BENE_COUNTRY_COD: 'COUNTRY_CODE',
  alias_name: 'ALIAS_NAME',
  beneId: 'BENEID',
};

/**
 * Everything before the `await` has run when the caller gets the promise. `takeAccount` relies on
 * this: it copies INPUT_DEBIT_ORG_ACC_NO to its own field at once and waits for the rest later.
 */
export async function debitAccAfterSelect(
  fm: FormManager,
  row: Row,
  dateField = 'INPUT_VALUE_DATE',
  chargeField = 'CHARGE_ACC_NUMBER',
  currencyField?: string,
): Promise<void> {
  take(fm, 'INPUT_DEBIT_ORG_ACC_NO', pick(row, debitFill));
  // The bulk form starts with its value dates disabled, and choosing an account opens the one for
  // that kind.
  change(fm, { enable: [dateField, 'SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE'] });
  // The account that pays also bears the charges.
  const account = get(fm, 'INPUT_DEBIT_ORG_ACC_NO');
  fm.updateComboRawStore(chargeField, [account], [account]);
  // Some kinds of payment, such as BKSIBT, list no field for a charge account.
  if (fm.findField(chargeField)) change(fm, { set: { [chargeField]: account } });
  if (currencyField) offerCurrencies(fm, currencyField);
  const { product, subProduct, function: functionCode } = codesOf(fm);
  // Both run side by side. If either fails, the promise rejects, and a caller that awaits it goes
  // no further.
  await Promise.all([applyValueDate(fm, product, subProduct, functionCode), getAdhocCountryList(fm)]);
}

export function beneAccAfterSelect(fm: FormManager, row: Row, currencyField?: string): void {
  take(fm, 'BENE_ACC_NO', pick(row, beneficiaryFill));
  change(fm, { unmark: ['BENE_ACC_NO', 'BENE_ACC_NAME'] });
  offerCurrencies(fm, currencyField);
}

/**
 * Built from the keys of `debitFill`, so whatever a selection fills is emptied when the account
 * goes. The names added here don't come from the row, but belong to the old account all the same.
 */
const debitCleared = [
  ...Object.keys(debitFill),
  'INPUT_AVAIL_CREDIT',
  'USED_PAY_LIMIT',
  'AVAIL_PAY_LIMIT',
  'INPUT_VALUE_DATE',
  'SI_FIRST_PAY_DATE',
  'SI_LAST_PAY_DATE',
  'NEXT_BUSINESS_DATE',
  ...AMOUNTS,
];

export async function debitAccClearLookup(fm: FormManager, currencyField?: string): Promise<void> {
  const subProduct = get(fm, 'INPUT_SUB_PRODUCT');
  clearFormFields(fm, debitCleared);
  change(fm, {
    disable: ['INPUT_VALUE_DATE', 'SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE'],
    hide: ['DEAL_DETAILS', 'AVAIL_PAY_LIMIT', 'USED_PAY_LIMIT'],
  });
  // Comes after the clearing, when INPUT_DEBIT_CURRENCY no longer holds the old account's
  // currency.
  if (subProduct) offerCurrencies(fm, currencyField);
  // Emptied in each case, but hidden only for sub-products outside `instSubProd`.
  change(fm, { empty: ['CHARGE_ACC_NUMBER'], hide: instSubProd.includes(subProduct) ? [] : ['CHARGE_ACC_NUMBER'] });
  fm.updateComboRawStore('CHARGE_ACC_NUMBER', [], []);
  await getAdhocCountryList(fm);
}

export function beneAccClearLookup(fm: FormManager, currencyField?: string): void {
  clearFormFields(fm, ['BENE_ACC_NO', ...Object.keys(beneficiaryFill), ...ownedBy(fm, 'BENE_ACC_NO'), ...AMOUNTS]);
  change(fm, { unmark: ['BENE_ACC_NO', 'BENE_ACC_NAME'] });
  offerCurrencies(fm, currencyField);
}

export async function paymentCcyChange(fm: FormManager, currency: string): Promise<void> {
  // `currencyChosen` sets CLEAR_AMTS to Y just before this call and to N right after it. That
  // works because this line runs before the first `await`; an `await` above it would let the flag
  // change first.
  if (get(fm, 'CLEAR_AMTS') === 'Y') change(fm, { empty: AMOUNTS });
  // Set before the cut-off time is asked for, so both hold the new currency even if no answer
  // comes.
  change(fm, { set: { BENE_CURRENCY: currency, INPUT_CREDIT_CCY: currency } });
  const { subProduct, function: functionCode } = codesOf(fm);
  await getCcyCutOffTime(fm, subProduct, functionCode);
}

/**
 * Records which side was typed. With an account in GBP and a payment in GBP, `amountTyped` passes
 * `AMOUNTS[0]`, which gives CDFLAG D; with a payment in EUR it passes `AMOUNTS[1]`, which gives C.
 */
const fixes = (typed: string): Row =>
  typed === AMOUNTS[0]
    ? { DEB_AMT_RADIO: 'DEBAMT', PYMNT_AMT_RADIO: '1', CDFLAG: 'D' }
    : { DEB_AMT_RADIO: '1', PYMNT_AMT_RADIO: 'PYTAMT', CDFLAG: 'C' };

export function amtChange(fm: FormManager, field: string, currencyField: string): void | Promise<void> {
  // Sub-products in `payCcyExp` may go on without a currency. For the others the amount stays as
  // typed, but is not converted.
  if (!payCcyExp.includes(get(fm, 'INPUT_SUB_PRODUCT')) && !get(fm, currencyField)) {
    // The message is not waited for, so `noRate` runs while it may still be open.
    void told({ dialogType: 'ERROR', title: text('LBL_ERROR'), message: text('ERR_PAYMNT_CCY') });
    return noRate(fm);
  }
  const amount = get(fm, field);
  change(fm, { set: fixes(field) });
  nameCurrency(fm, currencyField);
  if (!isZero(amount)) return RateConversion(fm, field);
  // Zero needs no rate. It is copied to INPUT_CREDIT_AMOUNT whichever side was typed, so an amount
  // converted earlier doesn't stay there: 0 typed after 100 leaves 0.
  change(fm, { hide: ['FORM_EXCHNG_RATE'], set: { INPUT_CREDIT_AMOUNT: amount } });
}
