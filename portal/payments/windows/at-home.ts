// Payments within the country: between the company's own accounts, to another bank, to another customer of the bank.
import { ask, refuse, text } from '../../shell/ask';
import { get } from '../core/fields';
import { own, toBank, toCustomer } from '.';
import { item, PAYEE, paymentWindow } from './road';
import type { Fill, Row, Step } from '../../shell/form';

/** Field <- field of the chosen record, which names the payee's account as if it were one's own. */
const account: Fill = {
  BENE_ACC_NO: 'BENE_ACC_NO',
  BENE_ACC_NAME: 'ACCO_NAME',
  BENE_ACC_TYPE: 'ACC_TYPE',
  BENE_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  BENE_BANK: 'BANK_NAME',
  BENE_BRANCH: 'INPUT_DEBIT_BRANCH',
  INPUT_CREDIT_AMOUNT_CURR: 'INPUT_DEBIT_CURRENCY',
};
/** Until when it still leaves today. */
const cutOff = ({ CUT_OFF_TIME: time }: Row, end = ''): string => (time ? `${text('LBL_CUT_OFF_STAT')} ${time} ${end}`.trim() : '');
export const abroad: Fill = {
  ...account,
  BENE_BANK_BIC: 'SWIFTCODE',
  BENE_BRANCH_CITY: 'INPUT_DEBIT_BANK_CITY',
  BENE_BANK_COUNTRY: 'INPUT_BENE_COUNTRY',
  BENE_ID: 'BENE_ID',
};

paymentWindow(own, {
  payees: ['WGT_OWN_ACCOUNTS', 'INPUT_ORG_ACC_NO'],
  fill: { ...account, BENE_ACC_NO: 'INPUT_ORG_ACC_NO', BENE_ACC_TYPE_DESC: 'ACC_TYPE_DESC' },
  facts: ['BENE_CURRENCY'],
});

paymentWindow(toBank, {
  payees: ['WGT_PAYEES', 'ACCO_NAME'],
  fill: { ...abroad, CUT_OFF_TIME: (row) => cutOff(row, text('LBL_CUT_OFF_STAT1')) },
  facts: ['BENE_ACC_NAME', 'BENE_BANK', 'BENE_CURRENCY'],
  references: [item('TEXTAREA', 'PURPOSE', { maxLength: 140 })],
});

/** Nothing is sent to an account that nobody has. */
const accountKnown: Step = async (fm) => {
  const { MATCH } = await ask<{ MATCH?: string }>(toCustomer.form.codes, 'BENE_VALIDATION', { BENE_ACC_NO: get(fm, PAYEE) });
  return MATCH === 'true' ? undefined : refuse('ERR_MSG_BENE_ACCTNO_INVALID');
};
paymentWindow(toCustomer, {
  payees: ['WGT_PAYEES', 'ACCO_NAME'],
  fill: { ...account, CUT_OFF_TIME: (row) => cutOff(row) },
  facts: ['BENE_ACC_NAME', 'BENE_CURRENCY'],
  checks: [accountKnown],
});
