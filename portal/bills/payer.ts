// Who pays a utility's bill, and how much: what the forms for it have in common.
import { get, withoutCommas } from '../shell/fields';
import { change, lookup, type Fill, type Patch, type Rule, type Rules, type Step } from '../shell/form';
import { balanceShown, formatAmount, formatAmt } from '../payments/core/amounts';
import { generateCutoffTimeMessages, getDailyPaymentsLimits } from '../payments/core/limits';
import { RateConversionUtil } from '../payments/core/rate';
import { askForBillOf } from './billers';
import type { FormManager } from '../../framework/forms/manager';

export const rateFields = ['UTIL_RATE_CONV', 'DEFAULT_RATE_CONV'];

export const debitAccount: Fill = {
  DEBIT_ACC_NUM_CONFIRM: 'INPUT_ORG_ACC_NO', INPUT_DEBIT_ACC_NO: 'INPUT_DEBIT_ACC_NO', INPUT_DEBIT_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  CONV_CURRENCY: 'INPUT_DEBIT_CURRENCY', DEBIT_ACC_NAME: 'ACCO_NAME', ACC_TYPE: 'ACC_TYPE_DESC', DEBIT_BANK: 'BANK_NAME', INPUT_DEBIT_BRANCH: 'INPUT_DEBIT_BRANCH',
  DEBIT_AVAL_BAL: ({ INPUT_AVAILABLE_BAL }) => formatAmount(INPUT_AVAILABLE_BAL), FORZEN_AMOUNT: 'INPUT_FROZEN_AMT', OVER_DRAFT_LMT: 'INPUT_OVERDRAFT_LIMIT',
  REQ_COUNTRY_CODE: 'COUNTRY_CODE', COUNTRY_CODE: 'COUNTRY_CODE', CIF_NO: 'CIF_NO', UNIT_ID: 'UNIT_ID',
};
export const debitFieldsNames = Object.keys(debitAccount);

/** Whether the account pays in another currency than the biller wants. */
export const crosses = (fm: FormManager, currency = 'CURRENCY'): boolean =>
  Boolean(get(fm, 'INPUT_DEBIT_AMOUNT') && get(fm, currency)) && get(fm, 'INPUT_DEBIT_CURRENCY') !== get(fm, currency);

/** What the other amount is depends on the account. */
const convert = (amount: string): Rule => (fm) => (get(fm, amount) ? RateConversionUtil(fm, amount) : undefined);

/** The day's limit and cut-off count once it is known who pays, and when. */
export const dated: Rule = async (fm) => {
  if (!get(fm, 'REQ_COUNTRY_CODE') || !get(fm, 'INPUT_VALUE_DATE')) return;
  await Promise.all([getDailyPaymentsLimits(fm), generateCutoffTimeMessages(fm)]);
};

/** The account that pays. Another one changes nothing about the bill. */
export const payingAccount = (amount: string, clear: Patch = {}): Rules => {
  const on = lookup('DEBIT_ACC_NUM_CONFIRM', {
    params: (fm) => ({ INPUT_SUB_PRODUCT: 'UTILPAY', INPUT_FUNCTION_CODE: 'CRUTIL', UNIT_ID: get(fm, 'UNIT_ID'), BALANCE_REQUIRED: true }),
    fill: debitAccount, clear: { ...clear, empty: [...debitFieldsNames, 'INPUT_DEBIT_AMOUNT', ...(clear.empty ?? [])], hide: [...rateFields, ...(clear.hide ?? [])] },
  });
  const taken = on.vyrafterselect!.DEBIT_ACC_NUM_CONFIRM;
  return {
    ...on, vyrafterselect: { DEBIT_ACC_NUM_CONFIRM: [taken, convert(amount), dated] },
    // An account that the form was opened from comes with the bank's first values.
    vyrpostmodelload: { form: balanceShown('DEBIT_AVAL_BAL') },
  };
};

/** What is typed is what the biller gets, in its own currency. */
export function takeAmount(fm: FormManager, field: string, value = ''): void | Promise<void> {
  if (!value) return change(fm, { unmark: [field], empty: ['INPUT_DEBIT_AMOUNT'], hide: rateFields });
  change(fm, { set: { [field]: withoutCommas(formatAmt(value, get(fm, 'CURRENCY'))) } });
  return RateConversionUtil(fm, field);
}

/** What the provider wants now. Nothing due reads "--". */
export async function showDue(fm: FormManager, customer: Record<string, string>): Promise<void> {
  const bill = await askForBillOf(customer);
  if (Object.entries(customer).some(([field, value]) => field in fm.getModelData() && get(fm, field) !== value)) return;
  const currency = bill.BILL_CCY ?? '';
  change(fm, {
    set: {
      UTILITY_AMOUNTDUE: bill.UTIL_BILL_AMOUNT ? formatAmt(bill.UTIL_BILL_AMOUNT, currency) : '--', UTILITY_AMOUNTCCY: currency, CURRENCY: currency,
      UTILITY_MINIMUMAMOUNT: bill.BILL_MIN_AMOUNT || bill.MIN_AMOUNT || '', UTILITY_MAXIMUMAMOUNT: bill.UTIL_BILL_AMOUNT || bill.MAX_AMOUNT || '',
      ONLINEFLAG: bill.ONLINE_FLAG ?? '', BILL_PRESENT: bill.BILL_AVAILABLE ?? '', AMOUNT_INPUT: bill.PARTIAL_PAY_ALLOW ?? '', BILL_AMOUNT: bill.UTIL_BILL_AMOUNT ?? '',
      UTILITY_BILL_NO: bill.BILL_NO ?? '', BILL_DUE_DATE: bill.BILL_DUE_DATE ?? '',
    },
  });
}

/** The bank is told that the biller's amount is the fixed one. */
export const asBill: Step = (fm) => {
  for (const field of ['INPUT_CREDIT_AMOUNT', 'INPUT_DEBIT_AMOUNT']) fm.model.md[field] = withoutCommas(get(fm, field));
  Object.assign(fm.model.md, { AMOUNT_TYPE: 'C', INPUT_CREDIT_AMOUNT_CURR: get(fm, 'CURRENCY') });
};
