// What the buttons of the newer payment forms do, and how their other forms open.
import { ConfirmMsgWin, headerOf } from '../../../framework/forms/confirmation';
import { TXN_HEADER_FORM } from '../../../framework/forms/container-constants';
import { DIR_TOP } from '../../../framework/forms/constants';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { agreed, ask, confirmed, text, told, type Codes } from '../../shell/ask';
import { change, defineButtons, runSteps, type Row, type Step, type Steps } from '../../shell/form';
import { openForm } from '../../shell/open';
import { drop, needs, send } from '../../shell/steps';
import { activityLists, findForm } from '../../shell/transactions';
import { EditTemplateAction } from './action-handler';
import { amountsAboveZero, cutOff, forBatch, otherAccount } from './checks';
import { getFormIdForCrit } from './codes';
import { labels, remarksMaxLengthEmptyValidation } from './common-checks';
import { fieldsName } from './common-schedule';
import { clearContracts } from './contracts';
import { initializeDealFields } from './deal';
import { lldFormFields } from './declaration';
import { AMOUNTS, codesOf, get, isViewMode, withoutCommas } from './fields';
import { noSchedule, schedule } from './schedule-rules';
import { templateForm } from './template-form';
import { askToDelete } from './templates';
import type { ActionButtonConfig } from '../../../framework/forms/action-button';
import type { ItemSettings } from '../../../framework/forms/items';
import type { FormManager } from '../../../framework/forms/manager';

/**
 * Amounts go out without their grouping commas: '1,250.00' becomes '1250.00'. An empty amount is
 * left alone.
 */
const plainAmounts: Step = (fm) => {
  for (const field of AMOUNTS) if (get(fm, field)) fm.model.setValue(field, withoutCommas(get(fm, field)));
};
/**
 * The flag is worked out again from SEND_ADVICE at each press. Anything but 'Y' empties it, so an
 * earlier choice can't linger.
 */
const adviceFlag: Step = (fm) => fm.model.setValue('SEND_ADV_FLAG', get(fm, 'SEND_ADVICE') === 'Y' ? 'SEND_ADV' : '');

/** A changed transaction is kept as a new one; the stored one stays as it is. */
const asNewTransaction: Step = (fm) => {
  // Only an edited transaction loses its references. In other modes a draft is sent with those it
  // has.
  if (fm.additionalConfig?.MODE !== 'TXN_EDIT') return;
  change(fm, { empty: ['REFERENCE_NO', 'INPUT_REFERENCE_NO', 'TXN_REF_NUM', 'OD_VERSION_NO', 'INPUT_VER_NO'] });
};

const onlyShown = drop('EXCHNG_RATE_DTLS', 'TI_DISC_M_LABEL', 'EXCHNG_RATE_DTLS_M', 'INPUT_AVAIL_CREDIT', 'INPUT_AVAILABLE_BAL');

/**
 * A draft may be unfinished: of the fields, only the debit account is demanded here, and neither
 * zero amounts nor the cut-off time are checked. `asNewTransaction` has to come before `send`, or
 * the edited transaction would be sent under its old reference.
 */
export const saveFTAsDraft = (button: ActionButtonConfig): Promise<false | void> =>
  runSteps(
    [
      onlyShown,
      schedule,
      needs('DEBIT_ACC_DRAFT_ERROR', 'INPUT_DEBIT_ORG_ACC_NO'),
      otherAccount,
      plainAmounts,
      adviceFlag,
      asNewTransaction,
      send,
    ],
    button,
  );

/** Sends a payment once it is complete and the user knows when it leaves. */
export const submitPaymentFT = (button: ActionButtonConfig): Promise<false | void> =>
  runSteps([plainAmounts, adviceFlag, schedule, otherAccount, amountsAboveZero, cutOff, send], button);

/**
 * No step here checks that the amounts are above zero. The run ends in `templateForm` where a
 * draft has `send`.
 */
export const saveFTAsTemplate = (button: ActionButtonConfig): Promise<false | void> =>
  runSteps(
    [
      onlyShown,
      plainAmounts,
      needs('DEBIT_ACC_TEMP_ERROR', 'INPUT_DEBIT_ORG_ACC_NO'),
      otherAccount,
      noSchedule('LBL_TEMP_NOT_POSSIBLE'),
      templateForm,
    ],
    button,
  );
/**
 * `forBatch` puts its mark on the button's values, so it must run before `send`. Unlike
 * `submitPaymentFT`, this run has no cut-off step.
 */
export const saveFTAsBatchTxn = (button: ActionButtonConfig): Promise<false | void> =>
  runSteps([forBatch, noSchedule('LBL_BATCH_NOT_POSSIBLE'), plainAmounts, otherAccount, amountsAboveZero, send], button);

/** Recalls, cancels or investigates a payment, for a reason that the user gives. */
export const submitCNRCISTxn = (button: ActionButtonConfig): Promise<false | void> =>
  runSteps([(fm) => remarksMaxLengthEmptyValidation(fm), send], button);

/** What a form keeps when the rest is emptied: which payment it makes, and out of which template. */
const kept = [
  'OD_MEMORIZE_ID',
  'TEMPLATE_TYPE',
  'TEMPLATE_DESC',
  'TEMPLATE_NAME',
  'INPUT_GCIF',
  'PAYMENT_MODE',
  'PAGE_CODE_TYPE',
  'INPUT_FUNCTION_CODE',
  'TXN_TYPE',
  'INPUT_SUB_PRODUCT',
  'INPUT_PRODUCT',
  'INPUT_USER_NO',
];
const neverEmptied = [...kept, ...labels, 'CONTRACT_DTLS_MULTIFORM'];

export async function clearFormData({ formObj }: ActionButtonConfig): Promise<void> {
  if (!(await agreed({ dialogType: 'WARNING', title: text('LBL_MESSAGE'), message: text('ERR_MSG_CLEAR') }))) return;
  // The names come from the model itself, so a field added to a form is emptied too. One that must
  // survive has to be listed in `kept`.
  change(formObj, { empty: Object.keys(formObj.getModelData()).filter((field) => !neverEmptied.includes(field)) });
  change(formObj, { reset: ['SEND_ADV_FLAG', 'TI_DISC', 'ADDL_MOBILENO_CODE', 'TI_DISC_M'], empty: ['ADDL_MOBILENO_CODE'] });
  clearContracts(formObj);
  // An existing mode stays. A form in TEMPLATE_EDIT is therefore still no new payment for
  // `defaultPreInitConfig`, and doesn't get the defaults of one.
  if (!formObj.additionalConfig?.MODE) formObj.additionalConfig = { ...formObj.additionalConfig, MODE: 'INIT' };
  // This must follow the emptying: as long as SI_OPTION has a value, the form is taken for one
  // that comes back from the summary, and no defaults are set.
  defaultPreInitConfig(formObj);
  change(formObj, { unmark: ['CHARGES_TO'] });
}

/**
 * Modes in which the form already holds a payment or template, told by how they begin: 'TXN_EDIT'
 * and 'AUTHVIEW' match, 'INIT' and an empty mode don't.
 */
const MODES_WITH_VALUES = /^(TXN|TEMPLATE|AUTH|DETAIL|VIEW)/;

/** Gives a new payment its first state, and the settings with which its fields are drawn. */
export function defaultPreInitConfig(fm: FormManager): Record<string, ItemSettings> {
  const isNew = !MODES_WITH_VALUES.test(fm.additionalConfig?.MODE ?? '') && !isViewMode(fm);
  if (isNew) {
    // Whoever comes back from the summary keeps what was chosen: a recurring payment must not turn into a single one.
    const isBack = Boolean(get(fm, 'SI_OPTION'));
    // The first of the pair can be typed in, the second is locked. Coming back with CDFLAG 'C'
    // opens the credit amount. On a first opening it is the debit amount, which agrees with the
    // CDFLAG 'D' set below.
    const [typed, other] = isBack && get(fm, 'CDFLAG') === 'C' ? [AMOUNTS[1], AMOUNTS[0]] : AMOUNTS;
    // The conditions in this patch are worked out before `change` runs, so they see the values
    // from before `set`. The value date stays locked until there is a debit account, unless
    // Mode_Obj is filled.
    change(fm, {
      set: isBack ? {} : { SI_OPTION: 'N', DEB_AMT_RADIO: 'DEBAMT', PYMNT_AMT_RADIO: '1', CDFLAG: 'D', LLD_FLAG: 'N' },
      hide: [
        ...fieldsName,
        ...(get(fm, 'LLD_FLAG') === 'Y' ? [] : [...lldFormFields, 'FORM_PAYMNT_CBFT_LLD']),
        ...(isBack && get(fm, 'EXCHNG_RATE_DTLS') ? [] : ['FORM_EXCHNG_RATE']),
        'CONTRACT_APPLICABLE',
        'CONTRACT_DTLS_FLDST',
      ],
      enable: [typed],
      disable: [other, ...(get(fm, 'INPUT_DEBIT_ORG_ACC_NO') || get(fm, 'Mode_Obj') ? [] : ['INPUT_VALUE_DATE'])],
    });
  }
  // This runs in every mode, not just for new payments, and its result is what the caller gets.
  // `clearFormData` calls the function for its effects and ignores that result.
  return initializeDealFields(fm, {});
}

async function openDetails(reply: Row, row: Row, mode: string, more: Row = {}): Promise<void> {
  // The payment mode picks the form: 'BKSIFT' leads to 'FORM_PAYMNT_CRIFT'. A mode without a form
  // of its own, such as 'CBFT', or a reply without details ends in the error message below.
  const form = getFormIdForCrit()[`${reply.DETAIL?.PAYMENT_MODE}_FORM`];
  if (!form) return void told({ dialogType: 'ERROR', title: text('LBL_ERROR_TITLE'), message: text('ERR_SORRY_MSG_FOR_FAIL', 'CUSER') });
  // Later values win: the bank's details replace those of the list's row, and the header replaces
  // both. In the same way `more` can override what stands before it in `extra`.
  await openForm({
    form,
    sets: findForm(form)?.sets,
    container: 'CONT_TRAN_SUM_DETAILS',
    exit: 'CLOSE',
    mode: 'view',
    set: { ...row, ...reply.DETAIL, ...headerOf(reply) },
    extra: { FORM_ID: form, MODE: mode, RESPONSE: reply, ...more },
    prepare: (fm) => fm.addForm({ formId: TXN_HEADER_FORM, mode: 'view', direction: DIR_TOP }),
  });
}

/** Shows a transaction of an imported list. */
export async function getTxnDetailScreen(row: Row, mode: string): Promise<void> {
  // The codes come from the row and not from a form, since no form is open yet and the rows of a
  // list can differ in kind.
  const codes: Codes = {
    product: row.INPUT_PRODUCT,
    subProduct: row.INPUT_SUB_PRODUCT,
    function: row.INPUT_FUNCTION_CODE,
    page: 'PMNT_TRNFR',
  };
  // The row and the request name the same things differently: REFERENCE_NO is sent as
  // INPUT_REFERENCE_NO, and OD_VERSION_NO as INPUT_VER_NO.
  const reply = await ask<Row>(codes, 'GET_TXN', { INPUT_REFERENCE_NO: row.REFERENCE_NO, INPUT_VER_NO: row.OD_VERSION_NO, MODE: mode });
  await openDetails(reply, row, mode);
}

const openAdvice: Step = (fm) => {
  const row: Row = fm.additionalConfig?.WGT_REC ?? {};
  // This writes into the record held in `additionalConfig`, not into a copy. TXN_TYPE then has the
  // description in place of what the record had there.
  Object.assign(row, { REF_NO: get(fm, 'REFERENCE_NO'), TXN_TYPE: get(fm, 'TXN_TYPE_DESC') });
  return openForm({ form: 'FORM_TXN_ADV', container: 'CONT_TXN_ADV', exit: 'CANCEL', set: row });
};

/**
 * Nothing happens unless the user confirms. If the bank's request fails, the steps after it don't
 * run: the form stays open and the lists aren't reloaded.
 */
const deleteTemplate: Step = async (fm) => {
  if (!(await confirmed('LBL_TEMPLATE_DELETE_MSG', 'LBL_MESSAGE'))) return;
  const { function: functionCode } = codesOf(fm);
  const reply = await askToDelete(fm);
  // The confirmation's header is put together here, with 'DE' as the status in both fields. The
  // function code is part of the message key: 'CRIFT' gives 'TXN_CONF_CRIFT_TEMPLATE'.
  const TXN_HEADER_DATA = {
    OD_REF_NO: reply.TEMPLATE_REF_NO,
    OD_STATUS: 'DE',
    INPUT_TXN_STATUS: 'DE',
    OD_FUNCTION_ID: functionCode,
    MESSAGE: text(`TXN_CONF_${functionCode}_TEMPLATE`),
  };
  VYRFORMCONTAINER.closeForm(fm);
  // The header sits two levels deep under the same name, and replaces any TXN_HEADER_DATA of the
  // reply because it comes after the spread.
  ConfirmMsgWin({ ...reply, TXN_HEADER_DATA: { TXN_HEADER_DATA } });
  activityLists.reload();
};

/**
 * Two containers share these steps, so a change here affects both.
 */
const changeTemplate: Steps = [
  drop('RATE_CONV_11', 'RATE_CONV_12'),
  needs('ERR_INPUT_DEBIT_ORG_ACC_NO', 'INPUT_DEBIT_ORG_ACC_NO'),
  (_fm, button) => EditTemplateAction(button),
];
/**
 * The inner run has its own steps, and its result is handed on as the result of this one.
 */
const investigate: Step = (_fm, button) => submitCNRCISTxn(button);
// The buttons are registered when this module is loaded, by container and then by button name. A
// container that appears in none of these entries gets no steps from here.
defineButtons({
  CONT_TRAN_SUM_DETAILS_ADV: { VIEW_ADVICE: [openAdvice] },
  CONTAINER_TEMPLATE_EDIT: { EDIT_TEMP: changeTemplate, CLEAR: [(_fm, button) => clearFormData(button)] },
  TXN_TEMP_REEDIT_CON_ID: { EDIT_TEMP: changeTemplate },
  CONTAINER_TEMPLATE_DEL: { DELETE: [deleteTemplate] },
  CONT_RECALL_TXN: { SUBMIT: [investigate] },
  CANCEL_PYMNT_CNTNR: { SUBMIT: [investigate] },
  CONT_SERVICE_INVESTIGATION_TXN: { SUBMIT: [investigate] },
});
