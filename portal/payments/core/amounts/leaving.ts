// Converts an amount in another currency into what leaves or reaches an account, at the bank's rate.
import { ifAnswered } from '../../../shell/answers';
import { ask, type Codes } from '../../../shell/ask';
import { get, isViewMode, withoutCommas } from '../../../shell/fields';
import { change } from '../../../shell/form';
import { needsRate } from './conversion';
import type { FormManager } from '../../../../framework/forms/manager';

const codes: Codes = { product: 'PAYMNT', subProduct: 'BKSIFT', function: 'CRIFT', page: 'PMNT_TRNFR' };
interface Amounts {
  INPUT_DEBIT_AMOUNT: string;
  INPUT_CREDIT_AMOUNT: string;
}
/** Gives both amounts when one is known. */
export const converted = (amounts: Partial<Amounts>, debit: string, credit: string): Promise<Amounts> =>
  ask<Amounts>(codes, 'GET_EXCHANGE_RATE', { ...amounts, INPUT_DEBIT_CURRENCY: debit, INPUT_CREDIT_AMOUNT_CURR: credit });

const asked = new WeakMap<FormManager, string>();
/** Fills in what leaves the account for this amount. Until the bank has answered it is empty, so that no earlier amount is sent. */
export async function amountLeaving(fm: FormManager, amount: string, currency: string, debit: string): Promise<void> {
  const question = [amount, currency, debit].join();
  asked.set(fm, question);
  const isKnown = Boolean(currency && debit) && Number(withoutCommas(amount)) > 0;
  change(fm, { set: { INPUT_DEBIT_AMOUNT: isKnown && !needsRate(debit, currency) ? amount : '', INPUT_DEBIT_CURRENCY: debit } });
  if (!isKnown || !needsRate(debit, currency)) return;
  const { INPUT_DEBIT_AMOUNT } = await converted({ INPUT_CREDIT_AMOUNT: amount }, debit, currency);
  if (asked.get(fm) === question) change(fm, { set: { INPUT_DEBIT_AMOUNT } });
}

/** Fills in what reaches an account or a fund in another currency than what is sold. Nothing where that isn't known: the bank works it out. */
export async function amountArriving(fm: FormManager, currency: string): Promise<void> {
  const { INPUT_DEBIT_AMOUNT, INPUT_DEBIT_CURRENCY } = fm.getModelData();
  const isOther = needsRate(INPUT_DEBIT_CURRENCY, currency);
  const known = isOther && INPUT_DEBIT_AMOUNT && (await ifAnswered(converted({ INPUT_DEBIT_AMOUNT }, INPUT_DEBIT_CURRENCY, currency)));
  const { INPUT_CREDIT_AMOUNT = '' }: Partial<Amounts> = known || {};
  change(fm, { set: { INPUT_CREDIT_AMOUNT, INPUT_CREDIT_AMOUNT_CURR: isOther ? currency : '' } });
}
/** Shows the amount that arrives in the summary, beside what is sold. */
export const arriving = {
  shown: { INPUT_CREDIT_AMOUNT: (fm: FormManager) => isViewMode(fm) && get(fm, 'INPUT_CREDIT_AMOUNT') },
  carried: ['INPUT_CREDIT_AMOUNT', 'INPUT_CREDIT_AMOUNT_CURR'],
};
