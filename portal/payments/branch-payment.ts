// A payment that a branch makes for the company, in the currency of the account that pays.
import { chosenAccount } from '../shell/account';
import { fromAccountRow } from '../shell/account-row';
import { codeParams, text } from '../shell/ask';
import { isZero } from '../shell/fields';
import { change, defineForm, join, pick, type Rule } from '../shell/form';
import { firstValues, opened } from '../shell/saved';
import { clear } from '../shell/steps';
import { branchPayment } from './forms';

const { codes, container, form: formId } = branchPayment;

/** Shows a payment that was sent, or begins a new one. */
const begin = firstValues(codes, (fm) => {
  const { mode, record } = opened(fm);
  // Any mode but 'detail', or none at all, begins a new payment; only 'detail' reads the opened
  // record for its version and reference.
  if (mode !== 'detail') return { INPUT_ACTION: 'INIT_TXN' };
  return { INPUT_ACTION: 'GET_TXN', MODE: 'VIEW', INPUT_VER_NO: record.OD_VERSION_NO, INPUT_REFERENCE_NO: record.REFERENCE_NO };
});

/**
 * Both ways to an account use this map: chosenAccount, and takeAccount by way of fromAccountRow. A
 * field renamed here changes for both. The currency goes by three names in this form.
 */
const payer = {
  shown: 'INPUT_DEBIT_ORG_ACC_NO',
  number: 'INPUT_DEBIT_ACC_NO',
  name: 'INPUT_DEBIT_ACC_NAME',
  alias: 'ALIAS_NAME',
  type: 'ACC_TYPE_DESC',
  currency: ['INPUT_DEBIT_CURRENCY', 'DEBIT_CURRENCY', 'BENE_CURRENCY'],
  available: 'INPUT_AVAILABLE_BAL',
  overdraft: 'INPUT_OVERDRAFT_LIMIT',
};
const account = chosenAccount(payer, {
  // As a function, this computes the parameters when they are asked for, not while the module
  // loads.
  params: () => codeParams(codes),
  amount: 'INPUT_DEBIT_AMOUNT',
  fill: { INPUT_FROZEN_AMT: 'INPUT_FROZEN_AMT', INPUT_DEBIT_ACC_TYPE: 'ACC_TYPE' },
});

/**
 * In mode 'Acc_edit' the opened record is read as an account's row, and its values go into the
 * payer's fields. Other modes change nothing.
 */
const takeAccount: Rule = (fm) => {
  const { mode, record } = opened(fm);
  if (mode === 'Acc_edit') change(fm, { set: pick(record, fromAccountRow(payer)) });
};

/**
 * The default lets startsWith work when no amount is passed. '0.00' and '-5' mark the field;
 * '0.01' takes the mark away, which would otherwise stay after a correction.
 */
const aboveZero: Rule = (fm, amount = '') =>
  change(
    fm,
    isZero(amount) || amount.startsWith('-')
      ? { mark: { INPUT_DEBIT_AMOUNT: text('ERR_INVALID_PYMNT_AMT') } }
      : { unmark: ['INPUT_DEBIT_AMOUNT'] },
  );

defineForm({
  formId,
  on: join(begin, account, {
    vyrpreinitialize: { form: () => ({ PARAM1: { mode: 'view' } }) },
    vyrpostmodelload: { form: takeAccount },
    vyrchange: { INPUT_DEBIT_AMOUNT: aboveZero },
  }),
  buttons: { [container]: { CLEAR: [clear()] } },
});
