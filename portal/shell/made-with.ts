// What the bank keeps of a transaction in a list, and the form that it was made with, where the bank doesn't name that.
import { isOnPhone } from '../../framework/core/binding';
import { headerOf } from '../../framework/forms/confirmation';
import { VFR } from '../../framework/forms/definitions';
import { windows } from '../payments/windows';
import { ask, type Codes } from './ask';
import { storedElsewhere } from './transactions';
import type { Row } from './form';
import type { TransactionForm } from './transactions';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'TXN_DETAILS' };

const detailIn = (asked: Promise<Row>): Promise<Row | undefined> =>
  asked.then(
    ({ DETAIL }) => DETAIL,
    () => undefined,
  );
/** A listed transaction as the bank has it now. */
export async function askTransaction(row: Row): Promise<Row> {
  const { TXN_REF_NUM: INPUT_REFERENCE_NO, INPUT_VER_NO, ACTION } = row;
  const elsewhere = storedElsewhere.get(ACTION);
  const asked = ask<Row>(codes, 'GET_TXN', { INPUT_REFERENCE_NO, INPUT_VER_NO });
  if (!elsewhere) return asked;
  // If neither knows it, the first reason counts.
  return (await detailIn(asked)) ? asked : elsewhere(row).catch(() => asked);
}
/** What can be decided hangs on it. The bank may tell it above the details alone. */
export const statusIn = (reply: Row): string | undefined => headerOf(reply)?.OD_STATUS ?? reply.DETAIL?.STATUS;
/** If there is no answer, whoever opens the transaction asks again, and tells the failure. */
export const detailsOf = async (row: Row): Promise<Row> => (await detailIn(askTransaction(row))) ?? {};

/**
 * Most banks describe one of the forms for a function. Where there are several, such as for buying, selling and changing a fund, the transaction's
 * values tell: in another form, its approver would read something else.
 */
export async function formOf(row: Row, forms: readonly TransactionForm[], usual: TransactionForm): Promise<TransactionForm> {
  const answers = await Promise.all(forms.map(({ form }) => VFR.isDescribed(form)));
  const described = forms.filter((_, at) => answers[at]);
  const hasWindow = !isOnPhone() && windows.some((window) => window.forms.includes(usual));
  if (hasWindow && !described.includes(usual)) return usual;
  const otherwise = described.includes(usual) ? usual : (described[0] ?? usual);
  if (described.length < 2 || !described.some(({ knownBy }) => knownBy)) return otherwise;
  const details = await detailsOf(row);
  return described.find(({ knownBy }) => knownBy && details[knownBy]) ?? otherwise;
}
