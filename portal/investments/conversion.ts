// What a deposit in another currency than the account's will hold.
import { formatNumber, leftToRight } from '../../framework/forms/formats';
import { askRates, text, told } from '../shell/ask';
import { get, isViewMode, withoutCommas } from '../shell/fields';
import { change, type Row, type Rule } from '../shell/form';
import { formatAmt } from '../payments/core/amounts/texts';
import type { FormManager } from '../../framework/forms/manager';

const AMOUNT = 'INPUT_DEBIT_AMOUNT';
/** The rate and both amounts, as people read them. */
export const RATE_TEXT = 'EXCHNG_RATE_DTLS';
/** Phones may have a field of their own for it. */
const ON_PHONES = 'EXCHNG_RATE_DTLS_M';
const ARRIVES = 'PAYMENT_AMOUNT';

/** When the bank's last answer about rates came into a form. */
export const workedOutAt = new WeakMap<FormManager, number>();

const question = (fm: FormManager): Row => ({
  accNo: get(fm, 'INPUT_DEBIT_ORG_ACC_NO'),
  portalAccNo: get(fm, 'INPUT_DEBIT_ACC_NO'),
  amount: withoutCommas(get(fm, AMOUNT)),
  cmp: AMOUNT,
  action: 'GETRATE',
  unitId: get(fm, 'EXTERNAL_UNIT_ID'),
  debitCurrency: get(fm, 'INPUT_DEBIT_CURRENCY'),
  debitorcredit: 'DEBIT',
  // A deposit that is there already says its currency otherwise.
  pymntCurrency: get(fm, 'SERVICE_CCY') || get(fm, 'CCY_CODE'),
});
/** The numbers that the order holds, in the own language and way of writing of whoever reads it: to some, 333.500 is a thousand times as much. */
function show(fm: FormManager): void {
  const { amount, debitCurrency: from, pymntCurrency: to } = question(fm);
  const lines = [
    `${text('RATE_APPLIED')}: ${leftToRight(`1 ${from} = ${formatNumber(get(fm, 'EXCHANGE_RATE'))} ${to}`)}`,
    `${text('CALC_AMT')}: ${leftToRight(`${formatAmt(amount, from)} ${from} = ${formatAmt(get(fm, ARRIVES), to)} ${to}`)}`,
  ];
  const read = lines.join('\n');
  change(fm, { set: { [RATE_TEXT]: read, [ON_PHONES]: read } });
}
/** What the amount is in the deposit's currency. The last question counts, whichever answer comes last. */
export const convert: Rule = async (fm) => {
  // What was agreed on stays, whatever today's rate is.
  if (isViewMode(fm)) return get(fm, ARRIVES) ? show(fm) : undefined;
  const params = question(fm);
  const { amount, debitCurrency: from, pymntCurrency: to } = params;
  change(fm, { empty: [RATE_TEXT, ON_PHONES, 'EXCHANGE_RATE', ARRIVES, 'BASE_CCY', 'CDFLAG'] });
  if (!from || !to || from === to || !(Number(amount) > 0)) return;
  const { ERROR_STATUS, EXCHANGE_RATE, PAYMENT_AMOUNT = '' } = await askRates<Row>(params);
  if (JSON.stringify(question(fm)) !== JSON.stringify(params)) return;
  if (ERROR_STATUS) {
    change(fm, { empty: [AMOUNT] });
    return void told({ dialogType: 'ERROR', title: text('ERR_ERROR_CODE'), message: ERROR_STATUS });
  }
  change(fm, { set: { BASE_CCY: from, CDFLAG: 'D', EXCHANGE_RATE, [ARRIVES]: PAYMENT_AMOUNT } });
  show(fm);
  workedOutAt.set(fm, performance.now());
};
