// A payment that a branch makes for the company, in the currency of the account that pays.
import { codeParams, text } from '../shell/ask';
import { isZero } from '../shell/fields';
import { change, defineForm, join, lookup, pick, same, type Rule } from '../shell/form';
import { firstValues, opened } from '../shell/saved';
import { clear } from '../shell/steps';
import { branchPayment } from './forms';

const { codes, container, form: formId } = branchPayment;

/** Opened for a payment that was sent, the form shows it; otherwise it begins a new one. */
const begin = firstValues(codes, (fm) => {
  const { mode, record } = opened(fm);
  if (mode !== 'detail') return { INPUT_ACTION: 'INIT_TXN' };
  return { INPUT_ACTION: 'GET_TXN', MODE: 'VIEW', INPUT_VER_NO: record.OD_VERSION_NO, INPUT_REFERENCE_NO: record.REFERENCE_NO };
});

const account = lookup('INPUT_DEBIT_ORG_ACC_NO', {
  params: () => ({ ...codeParams(codes), BALANCE_REQUIRED: true }),
  fill: {
    ...same('INPUT_DEBIT_ACC_NO', 'ALIAS_NAME', 'INPUT_FROZEN_AMT', 'INPUT_AVAILABLE_BAL', 'INPUT_OVERDRAFT_LIMIT', 'ACC_TYPE_DESC'),
    ...same('INPUT_DEBIT_CURRENCY'), DEBIT_CURRENCY: 'INPUT_DEBIT_CURRENCY', BENE_CURRENCY: 'INPUT_DEBIT_CURRENCY',
    INPUT_DEBIT_ORG_ACC_NO: 'INPUT_ORG_ACC_NO', INPUT_DEBIT_ACC_NAME: 'ACCO_NAME', INPUT_DEBIT_ACC_TYPE: 'ACC_TYPE',
  },
});

const takeAccount: Rule = (fm) => {
  const { mode, record } = opened(fm);
  if (mode !== 'Acc_edit') return;
  change(fm, { set: pick(record, {
    INPUT_DEBIT_ORG_ACC_NO: 'OD_ACC_NAME', INPUT_DEBIT_ACC_NO: 'OD_PORTAL_ACC_NO', INPUT_DEBIT_CURRENCY: 'OD_CCY_CODE',
    DEBIT_CURRENCY: 'OD_CCY_CODE', BENE_CURRENCY: 'OD_CCY_CODE',
  }) });
};

const aboveZero: Rule = (fm, amount = '') => change(fm, isZero(amount) || amount.startsWith('-')
  ? { mark: { INPUT_DEBIT_AMOUNT: text('ERR_INVALID_PYMNT_AMT') } }
  : { unmark: ['INPUT_DEBIT_AMOUNT'] });

defineForm({
  formId,
  on: join(begin, account, {
    vyrpreinitialize: { form: () => ({ PARAM1: { mode: 'view' } }) },
    vyrpostmodelload: { form: takeAccount },
    vyrchange: { INPUT_DEBIT_AMOUNT: aboveZero },
  }),
  buttons: { [container]: { CLEAR: [clear()] } },
});
