// A name that the company gives one of its accounts. Lists and forms show it beside the account's own.
import { reasonsOf } from '../../framework/core/refusal';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { createRecord, deleteRecord, isAccepted } from '../payments/core/payee/register';
import { codeParams, confirmed, orVerdict, refuse, Refused, text, told, type Codes } from '../shell/ask';
import { get, isEntered, isViewMode } from '../shell/fields';
import { change, defineForm, join, lookup, type Fill, type Row, type Step } from '../shell/form';
import { moveTo, required } from '../shell/steps';
import { activityLists } from '../shell/transactions';
import { usualSummary } from '../shell/bars';
import { refreshLists } from '../accounts/refresh';
import type { FormManager } from '../../framework/forms/manager';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'ACC_ALIAS', isUnlisted: true };
/**
 * SUBMIT leads from this container to `reading`, which is shown in view mode, and BACK returns
 * here.
 */
const entry = 'ACCOUNT_ALIAS_FORM_CONTAINER';
const reading = 'ACC_ALIAS_CONF_CONTAINER';

/**
 * An empty or absent column becomes a hyphen: a row without ACC_TYPE_DESC puts '-' into
 * INPUT_DEBIT_ACC_TYPE.
 */
const orHyphen = (field: string) => (row: Row) => row[field] || '-';
/**
 * Field of the form <- field of the account's row. Two names cross: the row's INPUT_ORG_ACC_NO
 * goes to INPUT_DEBIT_ACC_NO, and the row's INPUT_DEBIT_ACC_NO to INPUT_PORTAL_ACC_NO. `clear`
 * resets by these keys, so a field added here is emptied there, too.
 */
const account: Fill = {
  INPUT_DEBIT_ACC_NO: 'INPUT_ORG_ACC_NO',
  INPUT_PORTAL_ACC_NO: 'INPUT_DEBIT_ACC_NO',
  INPUT_DEBIT_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  INPUT_DEBIT_ACC_NAME: 'ACCO_NAME',
  BRANCH: 'INPUT_DEBIT_BRANCH',
  BANK: 'BANK_NAME',
  TXT_NAMCOUNTRY: 'INPUT_DEBIT_COUNTRY',
  ALIAS_NAME: 'ALIAS_NAME',
  INPUT_DEBIT_ACC_TYPE: orHyphen('ACC_TYPE_DESC'),
  INPUT_AVAILABLE_BAL: orHyphen('INPUT_AVAILABLE_BAL'),
  OD_REF_NO: 'ALIAS_REF_NO',
};

/** Whether the form is for one account, and no other can be chosen. */
const isFixed = ({ additionalConfig }: FormManager): boolean => String(additionalConfig).toUpperCase() === 'MODIFY';

/**
 * The message isn't awaited, so the lists reload without waiting for the user to close it.
 */
const done = (fm: FormManager, message: string): void => {
  VYRFORMCONTAINER.closeForm(fm);
  void told({ title: text('LBL_MESSAGE'), message: text(message) });
  refreshLists('WGT_ACC_ALIAS', 'WGT_LIQPOS_SEC');
  activityLists.reload();
};

const save: Step = async (fm) => {
  // A name that the account has already is replaced.
  const reply = await orVerdict(createRecord(codes, fm, codeParams(codes)), 'error');
  // This has to stand before the next check, which would also catch a reply without reasons and
  // throw it with none to show.
  if (!isAccepted(reply) && !reasonsOf(reply).length) return refuse('ACC_ERROR_MSG', 'LBL_MESSAGE');
  // String() makes false and 'false' count alike. Even an accepted reply that says so is thrown,
  // so `done` isn't reached.
  if (!isAccepted(reply) || String(reply.success) === 'false') throw new Refused(reply);
  done(fm, 'LBL_ALIAS_SAVED');
};

const remove: Step = async (fm) => {
  if (!(await confirmed('LBL_DELETE_CONFIRM_ALIAS', 'LBL_MESSAGE'))) return;
  // The record is named by its reference, which came with the row. If this call rejects, `done`
  // doesn't run, and no success is reported.
  await deleteRecord(codes, get(fm, 'OD_REF_NO'), fm.getModelData(), { STATUS: 'D' });
  done(fm, 'LBL_DEL_SUCC');
};

const clear: Step = async (fm) => {
  if (!(await confirmed('ERR_MSG_CLEAR', 'LBL_MESSAGE'))) return;
  // A fixed account can't be chosen again, so clearing it would leave a form that nobody could
  // complete. There, just the typed name is reset.
  change(fm, { reset: isFixed(fm) ? ['INPUT_ALIAS_NAME'] : [...Object.keys(account), 'INPUT_ALIAS_NAME'] });
};

const FORM = 'FORM_ACC_ALIAS';
usualSummary(reading, FORM, ['BACK', 'CONFIRM']);
// SUBMIT saves nothing: it checks that an account and a name are there and moves on to the
// summary, where CONFIRM runs `save`.
defineForm({
  formId: FORM,
  shown: { MAND: isEntered, ALIAS_NAME: (fm) => Boolean(get(fm, 'ALIAS_NAME')) && !isViewMode(fm) },
  on: join(lookup('INPUT_DEBIT_ACC_NO', { params: () => ({ BALANCE_REQUIRED: true }), fill: account }), {
    vyrpreinitialize: {
      form: (fm) => (isFixed(fm) ? { INPUT_DEBIT_ACC_NO: { mode: 'view' }, INPUT_PORTAL_ACC_NO: { mode: 'view' } } : undefined),
    },
    vyrafterselect: { INPUT_DEBIT_ACC_NO: (fm, row) => change(fm, { set: { INPUT_ALIAS_NAME: row.ALIAS_NAME || '' } }) },
  }),
  buttons: {
    [entry]: {
      SUBMIT: [
        required({ INPUT_DEBIT_ACC_NO: 'VALIDATE_DEBIT_AC_NO', INPUT_ALIAS_NAME: 'VALIDATE_ALIASNAME_ACCALIAS' }),
        moveTo(reading, 'view'),
      ],
      CLEAR: [clear],
    },
    [reading]: { CONFIRM: [save], BACK: [moveTo(entry)] },
    ACC_ALIAS_DEL_FORM_CONTAINER: { DELETE: [remove] },
  },
});
