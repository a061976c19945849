// Finds the form that a transaction was made with, where the bank doesn't name it.
import { isOnPhone } from '../../framework/core/binding';
import { VFR } from '../../framework/forms/definitions';
import { windows } from '../payments/windows';
import { ask, type Codes } from './ask';
import type { Row } from './form';
import type { TransactionForm } from './transactions';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'TXN_DETAILS' };

/** What the bank keeps of a listed transaction. If there is no answer, whoever opens it asks again, and tells the failure. */
export async function detailsOf({ TXN_REF_NUM: INPUT_REFERENCE_NO, INPUT_VER_NO }: Row): Promise<Row> {
  const { DETAIL } = await ask(codes, 'GET_TXN', { INPUT_REFERENCE_NO, INPUT_VER_NO }).catch((): Row => ({}));
  return DETAIL ?? {};
}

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
