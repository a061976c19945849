// Payments within the country: between the company's own accounts, to another bank, to another customer of the bank.
import { ask, orVerdict, refuse } from '../../shell/ask';
import { get } from '../../shell/fields';
import { own, toBank, toCustomer } from '.';
import { purpose } from './items';
import { accountAtBank, cutOff, PAYEE, payeeAccount } from './payees';
import { paymentWindow } from './window';
import type { Step } from '../../shell/form';

// `BENE_ACC_NO` stands after the spread and so replaces any entry of that name in `payeeAccount`:
// here it is filled from `INPUT_ORG_ACC_NO`, the column by which the list names the accounts.
paymentWindow(own, {
  payees: ['WGT_OWN_ACCOUNTS', 'INPUT_ORG_ACC_NO'],
  fill: { ...payeeAccount, BENE_ACC_NO: 'INPUT_ORG_ACC_NO', BENE_ACC_TYPE_DESC: 'ACC_TYPE_DESC' },
  facts: ['BENE_CURRENCY'],
});

paymentWindow(toBank, {
  payees: ['WGT_PAYEES', 'ACCO_NAME'],
  fill: { ...accountAtBank, CUT_OFF_TIME: cutOff('LBL_CUT_OFF_STAT1') },
  facts: ['BENE_ACC_NAME', 'BENE_BANK', 'BENE_CURRENCY'],
  references: [purpose],
});

/** Checks that the payee's account exists. */
const accountKnown: Step = async (fm) => {
  const answer = ask<{ MATCH?: string }>(toCustomer.codes, 'BENE_VALIDATION', { BENE_ACC_NO: get(fm, PAYEE) });
  // `MATCH` is text, not a boolean: a plain test for truth would let "false" pass. Only the exact
  // word "true" continues, and an answer without `MATCH` that gets this far is refused too.
  const { MATCH } = await orVerdict(answer, 'MATCH');
  return MATCH === 'true' ? undefined : refuse('ERR_MSG_BENE_ACCTNO_INVALID');
};
paymentWindow(toCustomer, {
  payees: ['WGT_PAYEES', 'ACCO_NAME'],
  fill: { ...payeeAccount, CUT_OFF_TIME: cutOff() },
  facts: ['BENE_ACC_NAME', 'BENE_CURRENCY'],
  checks: [accountKnown],
});
