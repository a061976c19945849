// The account that pays, with what the bank knows of it.
import { asList } from '../../../framework/core/lists';
import { answerTo, ifAnswered } from '../../shell/answers';
import { ask } from '../../shell/ask';
import { offer } from '../../shell/choices';
import { change, same, type Fill, type Row } from '../../shell/form';
import { ownedBy } from '../../shell/owned';
import { balanceText } from './amounts/texts';
import { AMOUNTS, codesOf, get, isViewMode } from '../../shell/fields';
import type { FormManager } from '../../../framework/forms/manager';

export const ACCOUNT = 'INPUT_DEBIT_ORG_ACC_NO';

/** Debit field <- field of an account's row. */
export const debitAccount: Fill = {
  INPUT_DEBIT_ORG_ACC_NO: 'INPUT_ORG_ACC_NO',
  INPUT_DEBIT_ACC_NO: 'INPUT_DEBIT_ACC_NO',
  INPUT_DEBIT_ACC_NAME: 'ACCO_NAME',
  INPUT_DEBIT_ACC_TYPE: 'ACC_TYPE',
  ACC_TYPE_DESC: 'ACC_TYPE_DESC',
  deb_alias_name: 'ALIAS_NAME',
  DEBIT_CUST_NAME: 'DEBIT_CUST_NAME',
  INPUT_DEBIT_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  INPUT_DEBIT_AMOUNT_CURR: 'INPUT_DEBIT_CURRENCY',
  DEBIT_CURR: 'INPUT_DEBIT_CURRENCY',
  INPUT_DEBIT_BRANCH: 'INPUT_DEBIT_BRANCH',
  INPUT_DEBIT_BANK: 'BANK_NAME',
  INPUT_DEBIT_COUNTRY: 'INPUT_DEBIT_COUNTRY',
  DEBIT_COUNTRY_DESC: 'INPUT_DEBIT_COUNTRY',
  INPUT_DEBIT_COUNTRY_COD: 'COUNTRY_CODE',
  REQ_COUNTRY_CODE: 'COUNTRY_CODE',
  UNIT_ID: 'UNIT_ID',
  CIF_NO: 'CIF_NO',
  STATUS_AS_OF: 'STATUS_AS_OF',
  ...same('DEBT_IBAN_NUMBER', 'DEBT_BANK_BIC'),
  INPUT_AVAILABLE_BAL: ({ INPUT_AVAILABLE_BAL, INPUT_DEBIT_CURRENCY }) => balanceText(INPUT_AVAILABLE_BAL, INPUT_DEBIT_CURRENCY),
};
/** Some forms also show the account's frozen amount and its overdraft. */
export const accountWithLimits: Fill = { ...debitAccount, ...same('INPUT_FROZEN_AMT', 'INPUT_OVERDRAFT_LIMIT') };
/** Forms that have a field for the payment's currency have other names for some of these. Their amounts are read in INPUT_DEBIT_CCY. */
export const accountAndCurrency: Fill = {
  ...accountWithLimits,
  INPUT_DEBIT_CCY: 'INPUT_DEBIT_CURRENCY',
  DEBIT_ALIAS_NAME: 'ALIAS_NAME',
  INPUT_AVAIL_CREDIT: ({ AVAILABLE_CREDIT, INPUT_DEBIT_CURRENCY }) => balanceText(AVAILABLE_CREDIT, INPUT_DEBIT_CURRENCY),
};

const ofCustomer = ['UNIT_ID', 'CIF_NO', 'REQ_COUNTRY_CODE'];
/** Asks whose account it is, if its row doesn't say so: the lists of payees, the limits and the cut-off time depend on the customer. */
export async function askCustomer(fm: FormManager): Promise<void> {
  const lacks = ofCustomer.filter((field) => !get(fm, field));
  if (!lacks.length) return;
  const params = { INPUT_LANGUAGE_ID: 'en_US', TEMPLATE_ID: get(fm, 'TEMP_NAME') };
  const customer = await answerTo(fm, [ACCOUNT], () => ifAnswered(ask<Row>(codesOf(fm), 'GET_CIFNO', params)));
  if (customer) change(fm, { set: Object.fromEntries(lacks.flatMap((field) => (customer[field] ? [[field, customer[field]]] : []))) });
}

/**
 * Payments from a window at a desk have a purpose in the user's own words. It goes where forms take words, behind those that stand there: nobody
 * would read it, or it would be lost.
 */
function moveWords(fm: FormManager): void {
  const purpose = get(fm, 'PURPOSE');
  const isCode = /^[A-Z\d_]*$/.test(purpose);
  if (isCode || !fm.findField('payRef')) return;
  change(fm, { empty: ['PURPOSE'], set: { payRef: [get(fm, 'payRef'), purpose].filter(Boolean).join(', ') } });
}

/** Loads the purposes that a transfer from this account can have. */
export async function getPurposeOfTransfer(fm: FormManager): Promise<void> {
  if (!fm.findField('PURPOSE')) return moveWords(fm);
  if (!get(fm, 'INPUT_DEBIT_ACC_NO')) return fm.updateComboRawStore('PURPOSE', [], []);
  const { PURPOSE_LIST } = await ask<{ PURPOSE_LIST?: Row | Row[] }>(codesOf(fm), 'GET_PURPOSE_LIST', {
    INPUT_DEBIT_ACC_NO: get(fm, 'INPUT_DEBIT_ACC_NO'),
  });
  const purposes: Row[] = asList(PURPOSE_LIST);
  const chosen = get(fm, 'PURPOSE');
  offer(fm, 'PURPOSE', purposes, 'CODE', 'DESCRIPTION');
  if (purposes.some(({ CODE }) => CODE === chosen)) fm.model.setValue('PURPOSE', chosen);
  else if (purposes.length) {
    moveWords(fm);
    // A purpose that isn't in the list is removed: it would be sent, though the list doesn't show it.
    if (!isViewMode(fm)) change(fm, { empty: ['PURPOSE'] });
  }
}

/** Removes the account, with all that came with it. */
export function noAccount(fm: FormManager): void {
  const fields = [ACCOUNT, ...ownedBy(fm, ACCOUNT), ...AMOUNTS, 'PURPOSE', 'PAYMNT_TYPE'];
  change(fm, { empty: fields, unmark: fields });
  void getPurposeOfTransfer(fm);
}
