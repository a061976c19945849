// Smaller questions and rules that the transfer forms share. With the deal and the limits they are the transaction utility.
import { answerTo } from '../../shell/answers';
import { ask, text, told, type Codes } from '../../shell/ask';
import { offer } from '../../shell/choices';
import { change } from '../../shell/form';
import { getEquivalentCurrency } from '../../shell/preferences';
import { AMOUNTS, codesOf, get, valuesOf } from './fields';
import type { FormManager } from '../../../framework/forms/manager';

/** The same for every unit and country. */
export const getBaseCurrency = (): string => getEquivalentCurrency();

/** The purposes that a transfer from this account may have. */
export async function getPurposeOfTransfer(fm: FormManager): Promise<void> {
  if (!fm.findField('PURPOSE') || !get(fm, 'INPUT_DEBIT_ACC_NO')) return fm.updateComboRawStore('PURPOSE', [], []);
  const { PURPOSE_LIST = [] } = await ask<{ PURPOSE_LIST?: { CODE: string; DESCRIPTION: string }[] }>(codesOf(fm), 'GET_PURPOSE_LIST', {
    INPUT_DEBIT_ACC_NO: get(fm, 'INPUT_DEBIT_ACC_NO'),
  });
  const chosen = get(fm, 'PURPOSE');
  offer(fm, 'PURPOSE', PURPOSE_LIST, 'CODE', 'DESCRIPTION');
  if (PURPOSE_LIST.some(({ CODE }) => CODE === chosen)) fm.model.setValue('PURPOSE', chosen);
}

const debitFields = [
  'INPUT_DEBIT_ORG_ACC_NO',
  'DEBIT_COUNTRY_DESC',
  'INPUT_DEBIT_CURRENCY',
  'INPUT_DEBIT_ACC_NAME',
  'ACC_TYPE_DESC',
  'deb_alias_name',
  'INPUT_DEBIT_BANK',
  'INPUT_DEBIT_BRANCH',
  'INPUT_AVAILABLE_BAL',
  'INPUT_FROZEN_AMT',
  'INPUT_OVERDRAFT_LIMIT',
  'INPUT_DEBIT_ACC_TYPE',
  'INPUT_DEBIT_ACC_NO',
  'INPUT_DEBIT_AMOUNT_CURR',
  ...AMOUNTS,
  'REQ_COUNTRY_CODE',
  'CIF_NO',
  'UNIT_ID',
  'PURPOSE',
  'PAYMNT_TYPE',
];

/** Takes the debit account out, with all that came from it. */
export function clearDebitLookUp(fm: FormManager): void {
  change(fm, { empty: debitFields, unmark: debitFields, hide: ['CUT_OFF_TIME'] });
  void getPurposeOfTransfer(fm);
}
export const typedBeneficiary = ['BENE_AC_NO', 'BENE_CCY', 'BENE_AC_NAME', 'BENE_BANK_NAME', 'COUNTRY_NAME', 'CITY_NAME', 'BRANCH_NAME'];

/** A beneficiary ID must be new. */
export async function getBeneIdValidation(fm: FormManager): Promise<void> {
  const codes: Codes = { product: 'PAYMNT', subProduct: 'BENE', function: 'CRBENE', page: 'BENE_FORM' };
  const id = get(fm, 'beneId');
  change(fm, { set: { alias_name: id } });
  const reply = await answerTo(fm, ['beneId'], () =>
    ask(codes, 'VIEW_INIT_ACTION', { INPUT_MODE: 'VALIDATE_BENEID', INPUT_LANGUAGE_ID: 'en_US', INPUT_REFERENCE_NO: id.trim() }),
  );
  if (!reply) return;
  change(fm, { set: { beneId: id.trim() } });
  if (reply.HOST_RESP === undefined) return;
  void told({ dialogType: 'ERROR', cls: 'portal_neg_btn', title: 'Error', message: text('ERR_MSG_BENEID_INVALID') });
  change(fm, { empty: ['beneId'] });
}

/** The bank in between, where the beneficiary's bank needs one for this currency. */
export async function getInterBanDetails(fm: FormManager): Promise<void> {
  const fields = ['BANK_NAME', 'BENE_BANK_SWIFT_CODE', 'BENE_BNK_BRNH', 'BENE_COUNTRY'];
  const asked = ['BENE_BANK_BIC', 'INPUT_CREDIT_AMOUNT_CURR'];
  const reply = await answerTo(fm, asked, () => ask<Record<string, string>>(codesOf(fm), 'GET_INTER_BANK_DTLS', valuesOf(fm, asked)));
  if (reply) change(fm, { set: Object.fromEntries(fields.map((field) => [field, reply[field] ?? ''])) });
}
