// What the bank says about a payment while the user types it: how much can still be paid today, and until when.
import { frameworkText } from '../../../../framework/core/bundles';
import { numutil } from '../../../../framework/core/decimal';
import { encode } from '../../../../framework/core/vyr';
import { fillPlaceholders } from '../../../../framework/forms/fill-placeholders';
import { readAmount } from '../../../../framework/forms/formats';
import { answerTo, ifAnswered, run } from '../../../shell/answers';
import { ask } from '../../../shell/ask';
import { change, type Row, type Rule, type Rules } from '../../../shell/form';
import { amountWithCurrency, postLoads } from '../../../shell/payment-data';
import { AMOUNTS, get, isOn, isViewMode, withoutCommas } from '../../../shell/fields';
import { conversionOf, currenciesOf } from './conversion';
import type { FormManager } from '../../../../framework/forms/manager';

/** The currency that the payee gets, whichever field of this form has it. */
const currencyPaid = (fm: FormManager): string => currenciesOf(fm)[1];
/** That currency under the name that the bank reads. Without it, the bank answers for the account's currency. */
const paidIn = (fm: FormManager): Row => (currencyPaid(fm) ? { INPUT_CREDIT_AMOUNT_CURR: currencyPaid(fm) } : {});
const ofCurrency = (fm: FormManager): string[] => [...conversionOf(fm).creditCurrency, 'INPUT_CREDIT_AMOUNT_CURR', 'BENE_CURRENCY'];

/** The parameters of these requests: the payment as it stands. */
export const getPostLoadsDefaultParam = (fm: FormManager, action: string): Row => ({
  PRODUCT_NAME: 'CUSER',
  INPUT_PRODUCT: 'CUSER',
  INPUT_SUB_PRODUCT: 'CUSER',
  INPUT_FUNCTION_CODE: 'VSBLTY',
  INPUT_ACTION: action,
  INPUT_LANGUAGE_ID: 'en_US',
  PAGE_CODE_TYPE: 'POST_LOADS',
  REQ_PRODUCT_CD: get(fm, 'INPUT_PRODUCT'),
  REQ_SUBPROD_CD: get(fm, 'INPUT_SUB_PRODUCT'),
  REQ_FUNCTION_CD: get(fm, 'INPUT_FUNCTION_CODE'),
  JSON_DATA: encode({ ...fm.getModelData(), ...paidIn(fm) }),
  JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  MULTI_COUNTRY_FLAG: 'Y',
});

const askAbout = async <Reply extends object>(fm: FormManager, action: string): Promise<Partial<Reply>> =>
  (await ifAnswered(ask<Reply>(postLoads, action, getPostLoadsDefaultParam(fm, action)))) ?? {};

export interface Limits {
  BASE_CURRENCY?: string;
  USED_PAY_LIMIT?: string;
  AVAIL_PAY_LIMIT?: string;
  DAILY_PAYMNT_LIMIT?: string;
}

export const limitFields = ['DAILY_PAYMNT_LIMIT', 'USED_PAY_LIMIT', 'AVAIL_PAY_LIMIT'] as const;
/** What only holds for this account and today. */
export const todaysFields = [...limitFields, 'CUT_OFF_TIME'];

export function setPaymentLimits(fm: FormManager, limits: Limits): void {
  const { BASE_CURRENCY = '' } = limits;
  const known = limitFields.filter((field) => limits[field]);
  change(fm, { set: Object.fromEntries(known.map((field) => [field, amountWithCurrency(limits[field]!, BASE_CURRENCY)])), show: known });
}

export async function getDailyPaymentsLimits(fm: FormManager): Promise<void> {
  const limits = await askAbout<Limits>(fm, 'GET_UTIL_DAILY_LIMITS');
  if (limits.BASE_CURRENCY && limits.USED_PAY_LIMIT) setPaymentLimits(fm, limits);
}

/**
 * Checks the amount against today's limit, so that the bank doesn't refuse it after
 * the signature. If neither amount is in the limit's currency, only the bank can tell.
 */
function isWithinLimit(fm: FormManager): boolean {
  const left = get(fm, 'AVAIL_PAY_LIMIT');
  if (!left || isOn(fm, 'SI_OPTION') || isViewMode(fm)) return true;
  const [shown, currency] = left.split(' ');
  const most = readAmount(shown, true);
  const currencies = [get(fm, 'INPUT_DEBIT_CURRENCY'), currencyPaid(fm)];
  const inCurrency = AMOUNTS[currencies.indexOf(currency)];
  if (!inCurrency || !most || !(numutil.compare2Num(withoutCommas(get(fm, inCurrency)), most) > 0)) return true;
  // Some forms have a single amount, bills in a field of its own.
  const amounts = get(fm, 'AMOUNT_TYPE') === 'C' ? AMOUNTS.toReversed() : AMOUNTS;
  const typed = ['PAYMENT_AMOUNT', ...amounts].find((field) => fm.findField(field)) ?? amounts[0];
  fm.markInvalid(typed, fillPlaceholders(frameworkText('ERR_ABOVE_DAY_LIMIT', 'Today only {0} can still be paid.'), left));
  fm.focus(typed);
  return false;
}
/** A saved payment comes with the limits of the day on which it was made. */
const forgetOldLimits: Rule = (fm, { DETAIL }: Row = {}) => (DETAIL && !isViewMode(fm) ? change(fm, { empty: todaysFields }) : undefined);
/** The rules of every form that shows the limit. */
export const withinDayLimit: Rules = { vyrpostmodelload: { form: forgetOldLimits }, vyrprevalidate: { form: isWithinLimit } };

/** Shows the bank's sentence about today's cut-off time. Standing instructions have none. */
export async function generateCutoffTimeMessages(fm: FormManager): Promise<void> {
  if (fm.model.getValue('PAYMNT_TYPE') === undefined) fm.model.setValue('PAYMNT_TYPE', get(fm, 'DFT_PAYTYPE'));
  if (isOn(fm, 'SI_OPTION')) return change(fm, { hide: ['CUT_OFF_TIME'] });
  const about = [...ofCurrency(fm), 'INPUT_VALUE_DATE', 'INPUT_DEBIT_ACC_NO'];
  const answer = await answerTo(fm, about, () => askAbout<{ CUTOFF_DETAILS?: { MESSAGE?: string } }>(fm, 'IS_CUTOFFTIME_EXCEEDED'));
  if (!answer) return;
  const message = answer.CUTOFF_DETAILS?.MESSAGE;
  change(fm, message ? { set: { CUT_OFF_TIME: message }, show: ['CUT_OFF_TIME'] } : { empty: ['CUT_OFF_TIME'], hide: ['CUT_OFF_TIME'] });
}

/**
 * Asks for the cut-off time again when the payment's currency has changed in
 * any way: each currency has its own, and the old sentence must not be signed.
 */
export function followCurrency(fm: FormManager): void {
  if (isViewMode(fm)) return;
  // A choice fills several fields one after the other: the bank is asked once, when all are filled.
  const now = (): string =>
    ofCurrency(fm)
      .map((field) => get(fm, field))
      .join();
  let known = now();
  const ask = (): void => {
    if (now() === known) return;
    known = now();
    if (get(fm, 'REQ_COUNTRY_CODE') && get(fm, 'INPUT_VALUE_DATE'))
      run(fm, 'CUT_OFF_TIME', [], () => generateCutoffTimeMessages(fm), followCurrency);
  };
  for (const event of ['vyrappchange', 'vyrmodeldatachange', 'vyrchange']) fm.model.registerListener(event, ask);
}
