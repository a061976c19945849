// Converts money that goes into or out of a deposit, if the account has another currency.
import { formatNumber, leftToRight } from '../../framework/forms/formats';
import { askRates, text, told } from '../shell/ask';
import { get, isViewMode, withoutCommas } from '../shell/fields';
import { change, type Row, type Rule, type Sent } from '../shell/form';
import { formatAmt } from '../payments/core/amounts/texts';
import { SETTLED_IN } from './settlement';
import type { FormManager } from '../../framework/forms/manager';

const AMOUNT = 'INPUT_DEBIT_AMOUNT';
/** The field with the rate and both amounts as text. */
export const RATE_TEXT = 'EXCHNG_RATE_DTLS';
/** Forms for phones may have a separate field for it. */
const ON_PHONES = 'EXCHNG_RATE_DTLS_M';
const ARRIVES = 'PAYMENT_AMOUNT';
/**
 * What arrives is sent under the same names as in other forms that take money out. The texts aren't sent: each reader gets their own number format.
 */
export const arrivingSent: Sent = {
  [RATE_TEXT]: () => undefined,
  [ON_PHONES]: () => undefined,
  INPUT_CREDIT_AMOUNT: (_, data) => data[ARRIVES],
  INPUT_CREDIT_AMOUNT_CURR: (_, data) => data[ARRIVES] && data[SETTLED_IN],
};

/** When the bank's last answer about the rate came into a form. */
export const workedOutAt = new WeakMap<FormManager, number>();

const question = (fm: FormManager, pymntCurrency: string): Row => ({
  // When money is taken out, the deposit itself is what pays.
  accNo: get(fm, 'INPUT_DEBIT_ORG_ACC_NO') || get(fm, 'BOOKING_REFERENCE_NO'),
  portalAccNo: get(fm, 'INPUT_DEBIT_ACC_NO'),
  amount: withoutCommas(get(fm, AMOUNT)),
  cmp: AMOUNT,
  action: 'GETRATE',
  unitId: get(fm, 'EXTERNAL_UNIT_ID'),
  debitCurrency: get(fm, 'INPUT_DEBIT_CURRENCY'),
  debitorcredit: 'DEBIT',
  pymntCurrency,
});
/** Writes the order's numbers in the reader's language and format: in some, 333.500 means a thousand times as much. */
function show(fm: FormManager, to: string): void {
  const { amount, debitCurrency: from } = question(fm, to);
  const lines = [
    `${text('RATE_APPLIED')}: ${leftToRight(`1 ${from} = ${formatNumber(get(fm, 'EXCHANGE_RATE'))} ${to}`)}`,
    `${text('CALC_AMT')}: ${leftToRight(`${formatAmt(amount, from)} ${from} = ${formatAmt(get(fm, ARRIVES), to)} ${to}`)}`,
  ];
  const read = lines.join('\n');
  change(fm, { set: { [RATE_TEXT]: read, [ON_PHONES]: read } });
}
/** Converts the amount into the currency in which it arrives. Only the answer to the last request counts. */
const converting =
  (arrivesIn: (fm: FormManager) => string): Rule =>
  async (fm) => {
    const to = arrivesIn(fm);
    // An order that is only read keeps its rate.
    if (isViewMode(fm)) return get(fm, ARRIVES) ? show(fm, to) : undefined;
    const params = question(fm, to);
    const { amount, debitCurrency: from } = params;
    change(fm, { empty: [RATE_TEXT, ON_PHONES, 'EXCHANGE_RATE', ARRIVES, 'BASE_CCY', 'CDFLAG'] });
    if (!from || !to || from === to || !(Number(amount) > 0)) return;
    const { ERROR_STATUS, EXCHANGE_RATE, PAYMENT_AMOUNT = '' } = await askRates<Row>(params);
    if (JSON.stringify(question(fm, arrivesIn(fm))) !== JSON.stringify(params)) return;
    if (ERROR_STATUS) {
      change(fm, { empty: [AMOUNT] });
      return void told({ dialogType: 'ERROR', title: text('ERR_ERROR_CODE'), message: ERROR_STATUS });
    }
    change(fm, { set: { BASE_CCY: from, CDFLAG: 'D', EXCHANGE_RATE, [ARRIVES]: PAYMENT_AMOUNT } });
    show(fm, to);
    workedOutAt.set(fm, performance.now());
  };
/** For money that goes into a deposit. An existing one has its currency in another field. */
export const convert = converting((fm) => get(fm, 'SERVICE_CCY') || get(fm, 'CCY_CODE'));
/** For money that is taken out of a deposit. */
export const convertOut = converting((fm) => get(fm, SETTLED_IN));
