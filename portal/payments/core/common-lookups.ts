// Accounts, currencies and amounts of the newer payment forms.
import { answerTo } from '../../shell/answers';
import { ask, text } from '../../shell/ask';
import { change, pick, take, type Fill, type Row } from '../../shell/form';
import { ownedBy, type Ownership } from '../../shell/owned';
import { getHideAmtFldFlag } from '../../shell/preferences';
import { formatAmount } from './amounts';
import { instSubProd, payCcyExp } from './codes';
import { clearFormFields, errMsg } from './common-checks';
import { offerContracts } from './contracts';
import { AMOUNTS, codesOf, firstOf, get, isZero } from './fields';
import { rateConversion, resetRateConversion } from './rate';
import { applyValueDate } from './value-date';
import type { FormManager } from '../../../framework/forms/manager';

/** Adds what the form's requests are for. */
export const applyPSF = (fm: FormManager, params: Row = {}): Row => {
  const { product, subProduct, function: functionCode } = codesOf(fm);
  // Writes into the object that was passed and returns the same one, so a caller's own values
  // under these four names are overwritten.
  return Object.assign(params, {
    INPUT_PRODUCT: product,
    PRODUCT_NAME: product,
    INPUT_SUB_PRODUCT: subProduct,
    INPUT_FUNCTION_CODE: functionCode,
  });
};

/**
 * Bills take the payee's country from fields of their own, and choosing a debit account leaves
 * their payment currency alone.
 */
const isBill = (fm: FormManager): boolean => get(fm, 'INPUT_SUB_PRODUCT') === 'UTILPAY';

/** The country that the money goes to decides which accounts may pay. */
function payeeCountry(fm: FormManager): string {
  if (isBill(fm)) return get(fm, 'BILLPAY_COUNTRY') || get(fm, 'BILLER_COUNTRY');
  const country = get(fm, 'INPUT_BENE_COUNTRY_COD');
  // 'Select' counts as no country and ends the search; BENE_COUNTRY_ADH is read only when the
  // field is empty.
  return country === 'Select' ? '' : country || get(fm, 'BENE_COUNTRY_ADH');
}

export function debitAccBeforeLoad(fm: FormManager, params: Row = {}): Row {
  const country = payeeCountry(fm);
  // Without a country the last argument has no properties to copy, so INPUT_BENE_COUNTRY isn't
  // added to the request at all.
  return Object.assign(applyPSF(fm, params), { BALANCE_REQUIRED: true }, country && { INPUT_BENE_COUNTRY: country });
}

export function beneAccBeforeLoad(fm: FormManager, params: Row = {}): Row {
  const country = get(fm, 'INPUT_DEBIT_COUNTRY_COD');
  // The order matters: applyPSF writes the form's own sub-product and function, and for RMTIFT the
  // next argument replaces both. INPUT_PRODUCT stays as applyPSF set it. For other sub-products
  // that argument is false, which adds nothing.
  return Object.assign(
    applyPSF(fm, params),
    get(fm, 'INPUT_SUB_PRODUCT') === 'RMTIFT' && { INPUT_SUB_PRODUCT: 'UKCBFT', INPUT_FUNCTION_CODE: 'UKTTT' },
    { DRCURRENCY: get(fm, 'INPUT_DEBIT_CURRENCY') },
    country && { INPUT_DEBIT_COUNTRY: country },
  );
}

/** Amounts make sense once both currencies are known. */
export function amtFldVisibility(fm: FormManager): void {
  // One missing currency is enough to hide both amounts and their radio buttons.
  const isKnown = get(fm, 'INPUT_DEBIT_CURRENCY') && get(fm, 'PAYMENT_CURRENCY');
  change(fm, { [isKnown ? 'show' : 'hide']: ['DEB_AMT_RADIO', 'PYMNT_AMT_RADIO', ...AMOUNTS] });
}
const followVisibility = (fm: FormManager): void => {
  // Unless the preference is 'Y', the amounts are neither shown nor hidden here.
  if (getHideAmtFldFlag() === 'Y') amtFldVisibility(fm);
};

/** A payment is in the currency of one of its two accounts. */
export function validatePaymentCurrency(fm: FormManager, field = 'PAYMENT_CURRENCY'): void {
  // The payee's own currency, where the form keeps it apart from the one that was chosen.
  const known = [...new Set([get(fm, 'INPUT_DEBIT_CURRENCY'), firstOf(fm, 'LOCAL_CCY', 'BENE_CURRENCY')].filter(Boolean))];
  // Read before the list is replaced and set again afterwards, so that a choice that is still
  // valid doesn't depend on what the new list does to the field.
  const chosen = get(fm, field);
  fm.updateComboRawStore(field, known, known);
  // With EUR and USD known, a chosen USD stays and a chosen GBP is emptied and unmarked. If both
  // accounts are in EUR, the Set leaves a single entry.
  if (known.includes(chosen)) change(fm, { set: { [field]: chosen } });
  else clearFormFields(fm, [field]);
}

/** Offers the countries to which this account may pay. */
export async function getAdhocCountryList(fm: FormManager): Promise<void> {
  // Forms without this field send no request.
  if (!fm.findField('BENE_COUNTRY_ADH')) return;
  const { COUNTRY_LIST = [] } = await ask<{ COUNTRY_LIST?: { CODE: string; DESCRIPTION: string }[] }>(
    codesOf(fm, 'PMNT_TRNFR'),
    'GET_ADHOC_COUNTRY_LIST',
    { INPUT_DEBIT_ACC_NO: get(fm, 'INPUT_DEBIT_ACC_NO') },
  );
  // The two lists belong together by position, so both must come from the same array in the same
  // order. A reply without COUNTRY_LIST gives two empty lists, and no country of an earlier
  // account is left on offer.
  fm.updateComboRawStore(
    'BENE_COUNTRY_ADH',
    COUNTRY_LIST.map(({ CODE }) => CODE),
    COUNTRY_LIST.map(({ DESCRIPTION }) => DESCRIPTION),
  );
}

/** What was typed stays; what it makes of the other amount depends on the currencies. */
function convertTyped(fm: FormManager): void | Promise<void> {
  // Reads back what `fixes` wrote: 'C' means the second of AMOUNTS was typed, and 'D' or no flag
  // at all means the first.
  const typed = AMOUNTS[get(fm, 'CDFLAG') === 'C' ? 1 : 0];
  if (!isZero(get(fm, typed))) return rateConversion(fm, typed);
}

/** Form field <- field of an account's row. */
export const debitFill: Fill = {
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
  // A function instead of a field name, because the balance can only be formatted together with
  // the currency of the same row.
  INPUT_AVAILABLE_BAL: ({ INPUT_AVAILABLE_BAL, INPUT_DEBIT_CURRENCY }) => formatAmount(INPUT_AVAILABLE_BAL, INPUT_DEBIT_CURRENCY),
};
/**
 * Rows of payees use some of the names that rows of debit accounts use: the payee's currency
 * arrives as INPUT_DEBIT_CURRENCY.
 */
const beneficiaryFill: Fill = {
  BENE_ACC_NO: 'BENE_ACC_NO',
  BENE_ACC_NAME: 'ACCO_NAME',
  BENE_ACC_TYPE_DESC: 'ACC_TYPE_DESC',
  BENE_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  BENE_BANK: 'BANK_NAME',
  BENE_BANK_BIC: 'SWIFTCODE',
  BENE_BRANCH: 'BENE_BRANCH',
  BENE_BRANCH_CITY: 'BENE_BRANCH_CITY',
  BENE_BANK_COUNTRY: 'BENE_BANK_COUNTRY',
  INPUT_BENE_COUNTRY_COD: 'INPUT_BENE_COUNTRY',
  alias_name: 'ALIAS_NAME',
  beneId: 'BENEID',
};

/**
 * Taken from the keys of the fills, so a field added to a fill is listed here as well.
 */
export const ofAccounts: Ownership = {
  fills: { INPUT_DEBIT_ORG_ACC_NO: Object.keys(debitFill), BENE_ACC_NO: Object.keys(beneficiaryFill) },
};

export async function debitAccAfterSelect(
  fm: FormManager,
  row: Row,
  dateField = 'INPUT_VALUE_DATE',
  chargeField = 'CHARGE_ACC_NUMBER',
  currencyField?: string,
): Promise<void> {
  // Has to come first: the steps below read the account, its currency and its country from the
  // form, not from `row`.
  take(fm, 'INPUT_DEBIT_ORG_ACC_NO', pick(row, debitFill));
  // Undoes the disabling in debitAccClearLookup.
  change(fm, { enable: [dateField, 'SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE'] });
  // The account that pays also bears the charges, unless the user chooses another.
  const account = get(fm, 'INPUT_DEBIT_ORG_ACC_NO');
  fm.updateComboRawStore(chargeField, [account], [account]);
  followVisibility(fm);
  // Without a `currencyField`, undefined is passed on and the default PAYMENT_CURRENCY applies.
  if (!isBill(fm)) validatePaymentCurrency(fm, currencyField);
  const { product, subProduct, function: functionCode } = codesOf(fm);
  // The three run side by side, after the currency check, so that convertTyped works with the
  // payment currency that is left. If one fails, the returned promise fails, but the others aren't
  // stopped.
  await Promise.all([applyValueDate(fm, product, subProduct, functionCode), getAdhocCountryList(fm), convertTyped(fm)]);
}

export function beneAccAfterSelect(fm: FormManager, row: Row, currencyField?: string): void {
  // Goes first, since validatePaymentCurrency builds its list from the payee's currency in the
  // form.
  take(fm, 'BENE_ACC_NO', pick(row, beneficiaryFill));
  change(fm, { unmark: ['BENE_ACC_NO', 'BENE_ACC_NAME'] });
  followVisibility(fm);
  validatePaymentCurrency(fm, currencyField);
}

/**
 * More than the row's own fields: dates and amounts entered for the account go with it.
 * NEXT_BUSINESS_DATE is among them, so handleSIFields falls back to INPUT_VALUE_DATE until it is
 * set again.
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
  // The dates stay locked until debitAccAfterSelect enables them for another account.
  change(fm, {
    disable: ['INPUT_VALUE_DATE', 'SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE'],
    hide: ['DEAL_DETAILS', 'AVAIL_PAY_LIMIT', 'USED_PAY_LIMIT'],
  });
  followVisibility(fm);
  if (subProduct && !isBill(fm)) validatePaymentCurrency(fm, currencyField);
  // The charge account is emptied for every payment, but its field stays visible for the
  // sub-products in instSubProd.
  change(fm, { empty: ['CHARGE_ACC_NUMBER'], hide: instSubProd.includes(subProduct) ? [] : ['CHARGE_ACC_NUMBER'] });
  fm.updateComboRawStore('CHARGE_ACC_NUMBER', [], []);
  // INPUT_DEBIT_ACC_NO has been emptied above, so this asks for the countries without an account.
  await getAdhocCountryList(fm);
}

export function beneAccClearLookup(fm: FormManager, currencyField?: string): void {
  // The amounts go too, as they were entered for this payee.
  clearFormFields(fm, ['BENE_ACC_NO', ...Object.keys(beneficiaryFill), ...ownedBy(fm, 'BENE_ACC_NO'), ...AMOUNTS]);
  change(fm, { unmark: ['BENE_ACC_NO', 'BENE_ACC_NAME'] });
  followVisibility(fm);
  validatePaymentCurrency(fm, currencyField);
}

const noCutOff = ['CUT_OFF_TIME', 'CUT_OFF_STAT', 'CUT_OFF_STAT_AUTH', 'CUT_OFF_TIME_AUTH', 'FORM_SUB_LIMIT_CUTOFF'];

/** "1530" and a time zone, as the user reads them. Remote transfers and standing instructions have no cut-off. */
export function applyCutOffTime(fm: FormManager, time: string, zone: string): void {
  if (get(fm, 'INPUT_SUB_PRODUCT') === 'RMTIFT' || get(fm, 'SI_OPTION') === 'Y') return change(fm, { hide: noCutOff });
  // "1530" and "CET" become "15:30 CET". The time needs its leading zero: "930" would be cut into
  // "93" and "0".
  const shown = `${time.slice(0, 2)}:${time.slice(2, 4)} ${zone}`;
  change(fm, {
    set: { CUT_OFF_STAT: shown, CUT_OFF_STAT_AUTH: shown },
    [get(fm, 'ADDNTL_MODE') === 'AUTHVIEW' ? 'show' : 'hide']: ['CUT_OFF_STAT_AUTH', 'CUT_OFF_TIME_AUTH'],
  });
}

export async function getCcyCutOffTime(fm: FormManager, subProduct: string, functionCode: string): Promise<void> {
  const currency = get(fm, 'BENE_CURRENCY');
  if (!currency) return;
  // The caller's sub-product and function come after the spread and so replace those of the form.
  const codes = { ...codesOf(fm, 'PMNT_TRNFR'), subProduct, function: functionCode };
  const reply = await answerTo(fm, ['BENE_CURRENCY'], () =>
    ask<Record<string, string | undefined>>(codes, 'GET_CCY_CUT_OFF', { beneCurrency: currency }),
  );
  // With no reply, or one without a time, the form keeps what it shows.
  if (reply?.CUT_OFF_TIME) applyCutOffTime(fm, reply.CUT_OFF_TIME, reply.TIME_ZONE ?? '');
}

/** Kinds of payments that never use deals. */
export const contractNAFunction = (): Record<string, string> => ({
  BKSIFT: 'CRIFT',
  INDPAY: 'INDTXN',
  UTILPAY: 'CRUTIL',
  CARDPAY: 'CRDPI',
});

export async function paymentCcyChange(fm: FormManager): Promise<void> {
  // Has to happen before convertTyped, which would otherwise convert an amount that is meant to
  // go.
  if (get(fm, 'CLEAR_AMTS') === 'Y') change(fm, { empty: AMOUNTS });
  const currency = get(fm, 'PAYMENT_CURRENCY');
  // The requests below depend on these copies: getCcyCutOffTime reads BENE_CURRENCY and
  // offerContracts reads INPUT_CREDIT_CCY.
  change(fm, { set: { BENE_CURRENCY: currency, INPUT_CREDIT_CCY: currency } });
  followVisibility(fm);
  const { subProduct, function: functionCode } = codesOf(fm);
  // Only the sub-product is looked up, as a key; the function codes in that table play no part
  // here.
  const hasDeals = !(subProduct in contractNAFunction()) && get(fm, 'IS_ONLINE_BULK_PAYMNT') !== 'Y';
  await Promise.all([getCcyCutOffTime(fm, subProduct, functionCode), hasDeals && offerContracts(fm), convertTyped(fm)]);
}

/**
 * Sets both radio buttons together, so that they can't both be chosen, and records the typed
 * amount in CDFLAG for convertTyped.
 */
const fixes = (typed: string): Row =>
  typed === AMOUNTS[0]
    ? { DEB_AMT_RADIO: 'DEBAMT', PYMNT_AMT_RADIO: '1', CDFLAG: 'D' }
    : { DEB_AMT_RADIO: '1', PYMNT_AMT_RADIO: 'PYTAMT', CDFLAG: 'C' };

export function amtChange(fm: FormManager, field: string): void | Promise<void> {
  // Sub-products in payCcyExp may have an amount before a payment currency is chosen. For others
  // the message appears and nothing is converted.
  if (!payCcyExp.includes(get(fm, 'INPUT_SUB_PRODUCT')) && !get(fm, 'PAYMENT_CURRENCY')) {
    errMsg(text('LBL_ERROR'), text('ERR_PAYMNT_CCY'));
    return resetRateConversion(fm);
  }
  const amount = get(fm, field);
  // Recorded before converting, so that a later change of currency starts from the amount the user
  // typed.
  change(fm, { set: fixes(field) });
  if (!isZero(amount)) return rateConversion(fm, field);
  // The zero or empty value is copied to INPUT_CREDIT_AMOUNT whichever field it was typed in, so
  // no earlier converted amount stays there.
  change(fm, { hide: ['FORM_EXCHNG_RATE'], set: { INPUT_CREDIT_AMOUNT: amount } });
}

/** The user types one of the two amounts; each choice begins with none. */
export function amtRadioChange(fm: FormManager, chosen: string): void {
  // AMOUNTS holds the debit amount first, so choosing PYMNT_AMT_RADIO swaps the pair.
  const [typed, other] = chosen === 'DEB_AMT_RADIO' ? AMOUNTS : [AMOUNTS[1], AMOUNTS[0]];
  change(fm, { empty: AMOUNTS, enable: [typed], disable: [other], set: fixes(typed) });
  resetRateConversion(fm);
}
