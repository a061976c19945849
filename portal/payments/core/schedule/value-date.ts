// The days on which a payment may leave.
import { frameworkText } from '../../../../framework/core/bundles';
import { convertDateValueToUserPreferedFmt } from '../../../../framework/forms/formats';
import { answerTo } from '../../../shell/answers';
import { ask, refuse, type Codes } from '../../../shell/ask';
import { change, type Row, type Rule, type Rules } from '../../../shell/form';
import { boundValueDate, paymentUtility, type PaymentDates } from '../../../shell/payment-data';
import { codesOf, get, isOn, isViewMode, valuesOf } from '../../../shell/fields';
import { dayOf, getLastPaymentDay } from './days';
import { isNew } from '../../../shell/saved';
import type { FormManager } from '../../../../framework/forms/manager';

/** Refuses days on which the bank is closed. The calendar doesn't offer them, but they can be typed. */
const openDay: Rule = (fm, day = '') =>
  day && getLastPaymentDay(day) !== day
    ? change(fm, { mark: { INPUT_VALUE_DATE: `${convertDateValueToUserPreferedFmt(day)} ${frameworkText('LBL_DATE_IS_HOLIDAY')}` } })
    : undefined;

const bounds: Rule = (fm) => {
  const { CURRENT_BUSINESS_DATE, FUTURE_DATE } = fm.getModelData() as Partial<PaymentDates>;
  if (CURRENT_BUSINESS_DATE && FUTURE_DATE) boundValueDate(fm, { CURRENT_BUSINESS_DATE, FUTURE_DATE });
};
/** For bills and cards, the bank may send the days in a record of their own. */
const fromRecord: Rule = (fm, { VALUE_DATE: days }: Row = {}) => {
  if (!days || typeof days !== 'object') return;
  delete fm.model.md.VALUE_DATE;
  const { INPUT_VALUE_DATE: first = '', FUTURE_DATE = '' } = days as Partial<Record<string, string>>;
  // A new payment that is made from an earlier one came with the days of that.
  const known = (field: string): string => (isNew(fm) && first) || get(fm, field) || first;
  change(fm, { set: { INPUT_VALUE_DATE: known('INPUT_VALUE_DATE'), CURRENT_BUSINESS_DATE: known('CURRENT_BUSINESS_DATE'), FUTURE_DATE } });
};
/** The rules of every form with a value date: it must be a working day in the range that the bank allows. */
export const openDays: Rules = {
  vyrpostmodelload: { form: [fromRecord, bounds] },
  // A form that comes back from its summary loads nothing, so the range is set here again.
  vyrafterinitialized: { form: bounds },
  vyrchange: { INPUT_VALUE_DATE: openDay },
};

/** Moves a payment whose day has passed to the bank's next one. */
export function notBefore(fm: FormManager, next: string): void {
  const [chosen, first] = [dayOf(get(fm, 'INPUT_VALUE_DATE')), dayOf(next)];
  if (chosen && first && chosen <= first) change(fm, { set: { INPUT_VALUE_DATE: next } });
}

const account = ['INPUT_DEBIT_ACC_NO', 'INPUT_DEBIT_CURRENCY'];
/** Asks for the days on which the account can make payments of this kind. */
export const daysOfAccount = (
  fm: FormManager,
  { product, subProduct, function: functionCode }: Omit<Codes, 'page'>,
): Promise<PaymentDates> =>
  ask(paymentUtility, 'GET_PAYMENT_DATE', {
    REQ_DATA: 'REQ_DATA',
    REQ_PRODUCT_CODE: product,
    REQ_SUB_PRODUCT_CODE: subProduct,
    REQ_FUNCTION_CODE: functionCode,
    ...valuesOf(fm, account),
  });

/**
 * Loads the account's possible days. A draft has those of the day on which it was kept.
 * If a single payment's day is earlier than the first of them, it leaves on that.
 */
export async function applyValueDate(fm: FormManager, product: string, subProduct: string, functionCode: string): Promise<void> {
  const dates = await answerTo(fm, account, () => daysOfAccount(fm, { product, subProduct, function: functionCode }));
  if (!fm.destroyed && !get(fm, 'INPUT_DEBIT_ACC_NO')) return void refuse('ERR_INPUT_DEBIT_ORG_ACC_NO');
  if (!dates) return;
  boundValueDate(fm, dates);
  const { CURRENT_BUSINESS_DATE, NEXT_BUSINESS_DATE, FUTURE_DATE } = dates;
  change(fm, { set: { CURRENT_BUSINESS_DATE, NEXT_BUSINESS_DATE, FUTURE_DATE } });
  if (isOn(fm, 'SI_OPTION')) {
    // A chosen day stays.
    if (!get(fm, 'SI_FIRST_PAY_DATE')) change(fm, { set: { SI_FIRST_PAY_DATE: NEXT_BUSINESS_DATE } });
    return;
  }
  notBefore(fm, CURRENT_BUSINESS_DATE);
}

/** For forms that don't load each account's days: a saved payment has those of the day on which it was made. */
export const renewDays: Rule = async (fm, reply: Row = {}) => {
  if (!reply.DETAIL || isViewMode(fm) || !get(fm, 'INPUT_DEBIT_ACC_NO')) return;
  const { product, subProduct, function: functionCode } = codesOf(fm);
  const kept = get(fm, 'INPUT_VALUE_DATE');
  await applyValueDate(fm, product, subProduct, functionCode);
  const day = get(fm, 'INPUT_VALUE_DATE');
  if (day !== kept) fm.handlerEvent('vyrchange', 'INPUT_VALUE_DATE', day);
};
