// The payment that is being typed: what its account and its payee bring, and what it is made of when it is added.
import { AMOUNTS, get, valuesOf, withoutCommas } from '../../shell/fields';
import { change, type Fill, type Row } from '../../shell/form';
import { balanceOf, balanceText } from '../core/amounts/texts';
import { fieldsOf, inputs, kinds, type Kind } from './kinds';
import { rateOf } from './questions';
import type { FormManager } from '../../../framework/forms/manager';

/** Field of the form <- field of the row. These fields are the same for every kind. */
export const accountFill: Fill = {
  INPUT_DEBIT_ORG_ACC_NO: 'INPUT_ORG_ACC_NO',
  INPUT_DEBIT_ACC_NO: 'INPUT_DEBIT_ACC_NO',
  INPUT_DEBIT_ACC_NAME: 'ACCO_NAME',
  DEBIT_ALIAS_NAME: 'ALIAS_NAME',
  DEBIT_CUST_NAME: 'DEBIT_CUST_NAME',
  ACC_TYPE_DESC: 'ACC_TYPE_DESC',
  INPUT_DEBIT_ACC_TYPE: 'ACC_TYPE',
  INPUT_DEBIT_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  INPUT_DEBIT_CCY: 'INPUT_DEBIT_CURRENCY',
  INPUT_DEBIT_BANK: 'BANK_NAME',
  INPUT_DEBIT_BRANCH: 'INPUT_DEBIT_BRANCH',
  INPUT_DEBIT_COUNTRY: 'INPUT_DEBIT_COUNTRY',
  INPUT_DEBIT_COUNTRY_COD: 'COUNTRY_CODE',
  UNIT_ID: 'UNIT_ID',
  INPUT_FROZEN_AMT: 'INPUT_FROZEN_AMT',
  INPUT_OVERDRAFT_LIMIT: 'INPUT_OVERDRAFT_LIMIT',
  INPUT_AVAILABLE_BAL: ({ INPUT_AVAILABLE_BAL, INPUT_DEBIT_CURRENCY }) => balanceText(INPUT_AVAILABLE_BAL, INPUT_DEBIT_CURRENCY),
  AVAILABLE_BAL: (row) => balanceOf(row, 'INPUT_AVAILABLE_BAL'),
  AVAILABLE_CRED: (row) => balanceOf(row, 'AVAILABLE_CREDIT'),
};
export const payeeFill: Fill = {
  // Rows of own accounts have their number under other names.
  BENE_ACC_NO: ({ BENE_ACC_NO, INPUT_DEBIT_ACC_NO, INPUT_ORG_ACC_NO }) => BENE_ACC_NO ?? INPUT_DEBIT_ACC_NO ?? INPUT_ORG_ACC_NO,
  BENE_ACC_NAME: 'ACCO_NAME',
  BENE_ACC_TYPE_DESC: 'ACC_TYPE_DESC',
  // The payee's own currency. BENE_CURRENCY follows the payment's.
  LOCAL_CCY: 'INPUT_DEBIT_CURRENCY',
  BENE_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  BENE_BANK: 'BANK_NAME',
  BENE_BANK_BIC: 'SWIFTCODE',
  BENE_BRANCH: 'INPUT_DEBIT_BRANCH',
  BENE_BRANCH_CITY: 'INPUT_DEBIT_BANK_CITY',
  BENE_BANK_COUNTRY: 'INPUT_BENE_COUNTRY',
  INPUT_BENE_COUNTRY_COD: 'COUNTRY_CODE',
  alias_name: 'ALIAS_NAME',
  beneId: 'BENEID',
  BENE_SUBPROD: 'BENE_SUBPROD',
  MINIMUM_AMOUNT: 'MINIMUM_AMOUNT',
};

/** The bank gets all of them but the balances. */
const balances = ['INPUT_AVAILABLE_BAL', 'AVAILABLE_BAL', 'AVAILABLE_CRED'];
const sentOfBoth = Object.keys({ ...accountFill, ...payeeFill }).filter((field) => !balances.includes(field));

/** The payment as the bank gets it. */
export function paymentIn(fm: FormManager, kind: Kind): Row {
  const own = Object.fromEntries(fieldsOf(kind).map((field) => [field, get(fm, kind.prefix + field)]));
  return {
    ...valuesOf(fm, [...sentOfBoth, ...AMOUNTS]),
    ...own,
    TXN_TYPE: kind.type,
    BENE_CURRENCY: own.PAYMENT_CURRENCY,
    INPUT_CREDIT_CCY: own.PAYMENT_CURRENCY,
    PAYMENT_AMOUNT: withoutCommas(own.PAYMENT_AMOUNT),
    CONTRACT_DTLS_MULTIFORM: { CONTRACT_REF: [own.CONTRACTS], CONTRACT_RATE: [rateOf(fm, own.CONTRACTS) ?? ''] },
  };
}

/** What decides from where money goes, to whom, and how much. The bank's answers fill the payment's other fields, some of them late. */
const deciding = ['INPUT_DEBIT_ORG_ACC_NO', 'BENE_ACC_NAME', 'PAYMENT_CURRENCY', 'PAYMENT_AMOUNT', 'CONTRACTS'];
export const whatIsMeant = (fm: FormManager, { prefix }: Kind): string[] => deciding.map((field) => get(fm, prefix + field));

const emptyFields = (fm: FormManager, fields: string[]): void => change(fm, { empty: fields, unmark: fields });
/** Makes room for the next payment. The account stays: the next payment is often from the same one. */
export const emptyForNext = (fm: FormManager, { prefix }: Kind): void =>
  emptyFields(fm, [
    ...['BENE_ACC_NAME', 'PAYMENT_AMOUNT', 'CONTRACTS', 'USER_REF'].map((field) => prefix + field),
    ...Object.keys(payeeFill),
    ...AMOUNTS,
  ]);
/** Nothing that was typed for one kind counts for another. */
export const emptyAll = (fm: FormManager): void =>
  emptyFields(fm, [...kinds.flatMap(inputs), ...Object.keys(accountFill), ...Object.keys(payeeFill), ...AMOUNTS, 'DEAL_REF_NO']);
