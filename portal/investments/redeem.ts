// Takes all or part of the money out of a deposit before its last day.
import { ask } from '../shell/ask';
import { get, isEntered, isViewMode } from '../shell/fields';
import { change, defineForm, join, type Patch, type Row, type Rule, type Step } from '../shell/form';
import { firstValues, isNew } from '../shell/saved';
import { clear, send } from '../shell/steps';
import { amountArriving, arriving } from '../payments/core/amounts/leaving';
import { withinDeposit } from './amount';
import { CREDITED, isApart, SETTLED_IN, settledIn, settlementAccounts } from './settlement';
import { acceptance, accepted } from './term';
import { redemption } from '.';
import type { FormManager } from '../../framework/forms/manager';

const { codes, container, form: formId } = redemption;
const [ALL, PART, AMOUNT] = ['SELECT_AMT_RADIO', 'SELECT_AMT_PARTIAL', 'REDEEM_AMT_FULL'];

/** The most that can be taken out. */
const most = (fm: FormManager): string => get(fm, 'MAXIMUM_REDEEM_AMOUNT') || get(fm, 'MAX_REDEEM');
const takeAll = (fm: FormManager): void =>
  change(fm, { set: { [ALL]: 'FULL_AMOUNT', [AMOUNT]: most(fm) }, empty: [PART], unmark: [AMOUNT] });
const takePart: Patch = { set: { [PART]: 'PARTIAL_AMOUNT' }, empty: [ALL, AMOUNT], unmark: [AMOUNT] };
const choice: Rule = (fm, kind) => {
  if (kind === 'FULL_AMOUNT') takeAll(fm);
  if (kind === 'PARTIAL_AMOUNT') change(fm, takePart);
};

const check = withinDeposit(AMOUNT, most);

/** The bank reads the amount, and whether one account gets everything, under other names. The order gets a reference of its own. */
const asSent: Step = (fm) =>
  change(fm, {
    empty: ['REFERENCE_NO', 'INPUT_REFERENCE_NO'],
    set: {
      INPUT_DEBIT_AMOUNT: get(fm, AMOUNT),
      INPUT_DEBIT_CURRENCY: get(fm, 'DEPOSIT_CCY') || get(fm, 'INPUT_DEBIT_CURRENCY'),
      ADD_FLD1: get(fm, 'SAME_AS_ACCOUNT'),
    },
  });

const begin: Rule = (fm) => {
  if (!isNew(fm)) return;
  change(fm, { set: { SAME_AS_ACCOUNT: 'CHECK_SFA', INT_ACC_NUM: get(fm, 'PPL_ACC_NUM') } });
  takeAll(fm);
};
/** Money and interest go to the account that the bank has for them. Fills it in, so that the maker and the approver see which. */
const toAgreed: Rule = async (fm, same) => {
  if (!same || isViewMode(fm)) return;
  const { PPL_ACC_NUM, SETTLEMENT_CURRENCY } = await ask<Row>(codes, 'INIT_ACTION', { INPUT_DEBIT_ACC_NO: get(fm, 'INPUT_DEBIT_ACC_NO') });
  // Removes the names of accounts that were chosen before, which would be sent with this number.
  if (!isApart('SAME_AS_ACCOUNT')(fm))
    change(fm, { empty: CREDITED, set: { PPL_ACC_NUM, INT_ACC_NUM: PPL_ACC_NUM, SETTLEMENT_CURRENCY }, unmark: CREDITED });
};

defineForm({
  formId,
  shown: {
    FORM_CHECK_SAME_FUND: (fm) => isViewMode(fm) || isApart('SAME_AS_ACCOUNT')(fm),
    TI_DISC: isEntered,
    DEP_CHECK: isEntered,
    TERMS_N_COND: isEntered,
    [ALL]: isEntered,
    [PART]: isEntered,
    ...arriving.shown,
  },
  enabled: { [AMOUNT]: (fm) => get(fm, PART) === 'PARTIAL_AMOUNT' },
  carried: ['PPL_ACC_NUM', 'INT_ACC_NUM', ...arriving.carried],
  on: join(
    firstValues(codes, (fm) => ({ INPUT_DEBIT_ACC_NO: get(fm, 'INPUT_DEBIT_ACC_NO') })),
    acceptance,
    settlementAccounts(() => ({ CRITERIA_TYPE: 'ACC' })),
    settledIn,
    {
      vyrpostmodelload: { form: begin },
      vyrchange: {
        SAME_AS_ACCOUNT: toAgreed,
        [ALL]: choice,
        [PART]: choice,
        [AMOUNT]: (fm, amount = '') => void (amount && check(fm, {} as never)),
      },
    },
  ),
  buttons: {
    [container]: {
      SUBMIT: [check, accepted, asSent, (fm) => amountArriving(fm, get(fm, SETTLED_IN)), send],
      CLEAR: [clear({}, 'ERR_CLEAR_WARN_MSG', 'LBL_CONFIRMATION'), (fm) => fm.initiateModel()],
    },
  },
});
