// The paying account and the amount: what all forms for a utility's bill share.
import { chosenAccount } from '../shell/account';
import { answerTo } from '../shell/answers';
import { get, isViewMode, valuesOf, withoutCommas } from '../shell/fields';
import { change, join, type Fill, type Ids, type Patch, type Row, type Rule, type Rules, type Step } from '../shell/form';
import { balanceText, plainAmount } from '../payments/core/amounts/texts';
import {
  followCurrency,
  generateCutoffTimeMessages,
  getDailyPaymentsLimits,
  todaysFields,
  withinDayLimit,
} from '../payments/core/amounts/limits';
import { convertBillAgain, RateConversionUtil, showBillRate } from '../payments/core/amounts/rate';
import { billAmountsStand } from '../payments/core/amounts/typed-in';
import { openDays, renewDays } from '../payments/core/schedule/value-date';
import { getEquivalentCurrency } from '../shell/preferences';
import { renewed } from '../shell/renewed';
import { isNew, opened } from '../shell/saved';
import { askForBillOf, isDue } from './billers';
import type { FormManager } from '../../framework/forms/manager';

export const rateFields = ['UTIL_RATE_CONV', 'DEFAULT_RATE_CONV'];

const account = {
  shown: 'DEBIT_ACC_NUM_CONFIRM',
  number: 'INPUT_DEBIT_ACC_NO',
  name: 'DEBIT_ACC_NAME',
  type: 'ACC_TYPE',
  currency: ['INPUT_DEBIT_CURRENCY', 'CONV_CURRENCY'],
  overdraft: 'OVER_DRAFT_LMT',
  bank: 'DEBIT_BANK',
  branch: 'INPUT_DEBIT_BRANCH',
  countryCode: ['REQ_COUNTRY_CODE', 'COUNTRY_CODE'],
  customer: 'CIF_NO',
  unit: 'UNIT_ID',
};

/**
 * Converts the amount again for another account. `amount` is the field for what the
 * biller gets, which is fixed unless the user has typed what leaves the account.
 */
const convert =
  (amount: string): Rule =>
  (fm) =>
    convertBillAgain(fm, get(fm, 'AMOUNT_TYPE') === 'D' ? 'INPUT_DEBIT_AMOUNT' : amount);

/**
 * Shows the day's limit and cut-off time, once the account and the day are
 * known: also in a payment that was sent before or comes back from its summary.
 */
export const dated = async (fm: FormManager): Promise<void> => {
  if (!get(fm, 'REQ_COUNTRY_CODE') || !get(fm, 'INPUT_VALUE_DATE')) return;
  await Promise.all([getDailyPaymentsLimits(fm), generateCutoffTimeMessages(fm)]);
};

const balance: Fill = { DEBIT_AVAL_BAL: ({ INPUT_AVAILABLE_BAL }) => balanceText(INPUT_AVAILABLE_BAL) };
const renewBalance = renewed(account.shown, (fm, row) => row.INPUT_DEBIT_ACC_NO === get(fm, account.number), balance);

/** The rules of the account that pays. Choosing another one leaves the bill as it is. */
export const payingAccount = (amount: string, clear: Patch = {}): Rules =>
  join(
    openDays,
    chosenAccount(account, {
      params: (fm) => ({ INPUT_SUB_PRODUCT: 'UTILPAY', INPUT_FUNCTION_CODE: 'CRUTIL', UNIT_ID: get(fm, 'UNIT_ID') }),
      fill: { ...balance, FORZEN_AMOUNT: 'INPUT_FROZEN_AMT' },
      clear: [{ empty: ['INPUT_DEBIT_AMOUNT'], hide: [...rateFields, ...todaysFields] }, clear],
      orOpened: true,
    }),
    { owns: { [account.shown]: todaysFields } },
    withinDayLimit,
    billAmountsStand,
    {
      vyrafterinitialized: { form: [followCurrency, (fm) => (isViewMode(fm) ? showBillRate(fm) : dated(fm))] },
      vyrafterselect: { DEBIT_ACC_NUM_CONFIRM: [convert(amount), dated] },
      vyrpostmodelload: { form: [renewDays, renewBalance] },
    },
  );

/** The typed amount is what the biller gets, in the biller's currency. */
export function takeAmount(fm: FormManager, field: string, value = ''): void | Promise<void> {
  if (!value) return change(fm, { unmark: [field], empty: ['INPUT_DEBIT_AMOUNT'], hide: rateFields });
  change(fm, { set: { [field]: plainAmount(value, get(fm, 'CURRENCY')) } });
  return RateConversionUtil(fm, field);
}

const customer = ['PROVIDER_CODE', 'SERVICE_TYPE_CODE', 'UTILITY_ACC_NUMBER'];
/** The bank finds a bill by the provider's name: the key of a choice begins with it. */
const customerOf = (fm: FormManager): Row => ({
  UTILITY_PROVIDER_NAME: get(fm, 'UTILITY_SERVICE_PROVIDER_NAME').split('~')[0],
  SERVICE_TYPE_CODE: get(fm, 'SERVICE_TYPE_CODE'),
  BILL_REFERENCE: get(fm, 'UTILITY_ACC_NUMBER'),
});
/**
 * Loads the customer's bill, and returns it; "--" means that nothing is due. `more` are further fields that say which bill is meant.
 * Returns nothing if the user has changed one of them meanwhile.
 */
export async function takeDue(fm: FormManager, more: Ids = []): Promise<Row | undefined> {
  // Until the bank has answered, what was due before must not stand beside this customer.
  change(fm, { set: { UTILITY_ACC_NUMBER: get(fm, 'UTILITY_ACC_NUMBER').trim(), UTILITY_AMOUNTDUE: '--' } });
  const bill = await answerTo(fm, [...customer, ...more], () => askForBillOf({ ...customerOf(fm), ...valuesOf(fm, more) }));
  if (!bill) return undefined;
  const currency = bill.BILL_CCY || getEquivalentCurrency();
  change(fm, {
    set: {
      UTILITY_AMOUNTDUE: bill.UTIL_BILL_AMOUNT ? plainAmount(bill.UTIL_BILL_AMOUNT, currency) : '--',
      UTILITY_AMOUNTCCY: currency,
      CURRENCY: currency,
      INPUT_CREDIT_AMOUNT_CURR: currency,
      UTILITY_MINIMUMAMOUNT: bill.BILL_MIN_AMOUNT || bill.MIN_AMOUNT || get(fm, 'MIN_AMOUNT'),
      UTILITY_MAXIMUMAMOUNT: bill.UTIL_BILL_AMOUNT || bill.MAX_AMOUNT || get(fm, 'MAX_AMOUNT'),
      ONLINEFLAG: bill.ONLINE_FLAG ?? get(fm, 'ONLINE_FLAG'),
      BILL_PRESENT: isDue(bill),
      AMOUNT_INPUT: bill.PARTIAL_PAY_ALLOW ?? '',
      BILL_AMOUNT: bill.UTIL_BILL_AMOUNT ?? '',
      UTILITY_BILL_NO: bill.BILL_NO ?? '',
      BILL_DUE_DATE: bill.BILL_DUE_DATE ?? '',
    },
  });
  return bill;
}
export const showDue = async (fm: FormManager): Promise<void> => void (await takeDue(fm));

/** Whether a new payment has come with the bill of an earlier one: it is made from a template, or is a copy. */
export const hasEarlierBill = (fm: FormManager): boolean => {
  const { MODE, CLONE_PAY } = opened(fm);
  return isNew(fm) && MODE === 'INIT' && (CLONE_PAY === 'YES' || get(fm, 'exdata').startsWith('TEMPLATE'));
};
/** That bill is paid. `ask` loads the one that is due now. An amount that was no bill's stays. */
export const nextBill =
  (amounts: Ids, ask: (fm: FormManager) => Promise<void>): Rule =>
  (fm) => {
    if (!hasEarlierBill(fm)) return;
    delete fm.model.md.CLONE_PAY;
    change(fm, { set: { UTILITY_AMOUNTDUE: '--' }, empty: get(fm, 'BILL_PRESENT') === 'Y' ? amounts : [] });
    return ask(fm);
  };

/** Tells the bank that the biller's amount is the fixed one, unless the user has chosen the other. */
export const asBill: Step = (fm) => {
  for (const field of ['INPUT_CREDIT_AMOUNT', 'INPUT_DEBIT_AMOUNT']) fm.model.md[field] = withoutCommas(get(fm, field));
  Object.assign(fm.model.md, { AMOUNT_TYPE: get(fm, 'AMOUNT_TYPE') || 'C', INPUT_CREDIT_AMOUNT_CURR: get(fm, 'CURRENCY') });
};
