// Tells the user what became of an action on transactions in a list.
import { binding, isOnPhone } from '../../framework/core/binding';
import { PRB, TRB } from '../../framework/core/bundles';
import { LOGGER } from '../../framework/core/logger';
import { systemPreferences } from '../../framework/core/preferences';
import type { ControllerReply } from '../../framework/core/request';
import { ConfirmMsgWin, headerOf, type TransactionHeader } from '../../framework/forms/confirmation';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { tell } from '../../framework/forms/dialogs';
import { FormManager } from '../../framework/forms/manager';
import { isSignatureRefused } from '../../framework/forms/signing';
import { text } from '../shell/ask';
import { defineForm, type Row, type Step as ButtonStep } from '../shell/form';
import { openForm } from '../shell/open';
import { defineWindow } from '../shell/window';
import { outcomesIn, type Outcome } from './refusals';
import { drawSteps, type Step } from './steps';
import { activityWidgetOf, chosenTransactions } from './widgets';

/**
 * Takes the bank's reply to an action, or the rows that were deleted, and shows the user the
 * result in a message, a confirmation or a form. The reply or the rows travel as the form's
 * `additionalConfig`, from which the handlers defined here read them again when they draw, load or
 * close. Headers drawn from a reply first get a mark and are sorted by it, both in the phone's
 * window and in the form for several outcomes.
 */
const CONTAINER = 'ACT_SUMRY_CONFCON_ID';
const OUTCOMES = 'ASW_MULTI_CONFIRM_FORM';
const DELETED = 'ACT_SMRY_DELCONFIRM_FORM';
const SEVERAL = 'ACTIVITY_OUTCOMES';

/**
 * Gives the key itself if the bundle has no text for it, so that a message is never undefined.
 */
const frameworkText = (key: string): string => PRB.getFWBundleValue(key) ?? key;

/** Tells the outcome for one transaction. A refused signature must not look like a confirmation. */
export const singleselectconfirm = {
  showConfirmationWindow(reply: ControllerReply): void {
    if (!isSignatureRefused(reply)) return ConfirmMsgWin(reply);
    // Only the first outcome is read. If there is none, or it has no message, the general error
    // text stands in.
    const message = headerOf(outcomesIn(reply)[0] ?? {})?.MESSAGE ?? frameworkText('SYSTEM_ERROR');
    tell({ dialogType: 'ERROR', title: frameworkText('LBL_ERROR'), message });
  },
};

/** Tells the outcome for several transactions. */
export const multiselectconfirm = {
  // The order of the checks matters. A refused signature goes first, so that it can't reach a
  // confirmation, and a reply without outcomes leaves before the first outcome is read below.
  getConfirmationWindow(reply: ControllerReply): void {
    if (isSignatureRefused(reply)) return singleselectconfirm.showConfirmationWindow(reply);
    if (isOnPhone() || !outcomesIn(reply).length) return ConfirmMsgWin(reply);
    // The flag is compared as the text 'true', and the first outcome speaks for the whole reply.
    if (outcomesIn(reply)[0].SIMULATION_SUCCESS_FLAG === 'true') {
      const message = frameworkText('LBL_SIMULATION_MODE_FEATURE_NO_SUPPORT');
      return tell({ dialogType: 'ERROR', title: frameworkText('LBL_MESSAGE'), message });
    }
    const formObj = new FormManager({ formId: OUTCOMES, mode: { global: 'view' }, additionalConfig: reply, modelData: {} });
    VYRFORMCONTAINER.getWindowByFormObj(formObj, CONTAINER, { EXIT_ACTION: 'CUSTOM' });
  },
};

type NamedHeader = TransactionHeader & { name?: string; mark: Step['mark'] };

/**
 * Empty parts of the title are left out, so a transaction without a name shows its reference
 * alone, with no dot before it.
 */
const drawOutcomes = (headers: readonly NamedHeader[]): HTMLElement =>
  drawSteps(
    headers.map(({ OD_REF_NO, name, MESSAGE, OD_REJECT_REASON, mark }) => ({
      mark,
      title: [name, OD_REF_NO].filter(Boolean).join(' · '),
      lines: [MESSAGE, OD_REJECT_REASON],
    })),
  );

/** Refused transactions come first: among fifty that are done they would be overlooked. */
const order: readonly Step['mark'][] = ['refused', 'waiting', 'done'];
/**
 * An error code outweighs `isUnknown`: an outcome with both is marked as refused, not as waiting.
 */
const markOf = ({ ERR_CODE, isUnknown }: Outcome): Step['mark'] => (ERR_CODE ? 'refused' : isUnknown ? 'waiting' : 'done');
/**
 * The mark is added after the header's own fields, so it can't be overwritten by them. The sort
 * goes by the position in `order` and keeps the bank's order among equal marks: done, refused A,
 * waiting, refused B become refused A, refused B, waiting, done. A mark missing from `order` would
 * get -1 and come before the refused ones.
 */
const toHeaders = (reply: ControllerReply): NamedHeader[] =>
  outcomesIn(reply)
    .map((outcome) => ({ ...headerOf(outcome), mark: markOf(outcome) }))
    .toSorted((one, other) => order.indexOf(one.mark) - order.indexOf(other.mark));

/** The phone's window for several outcomes, with a line for each transaction. */
defineWindow({
  formId: SEVERAL,
  title: text('LBL_OUTCOME', TRB.CUSER),
  bar: { DONE: text('LBL_DONE', TRB.CUSER) },
  items: [{ itemId: 'OUTCOMES', itemType: 'EXTERNAL_PLUGIN' }],
  on: { vyrexternalplugin: { OUTCOMES: ({ additionalConfig }) => drawOutcomes(toHeaders(additionalConfig)) } },
  buttons: { [SEVERAL]: { DONE: [(fm) => VYRFORMCONTAINER.closeForm(fm)] } },
});
/**
 * The whole reply is passed as `extra`, because the window's drawing handler expects a reply in
 * `additionalConfig`, not a list of headers.
 */
export const showOutcomes = (reply: ControllerReply): void => void openForm({ form: SEVERAL, container: SEVERAL, extra: reply });

/** Leads to the list of the product whose transactions these were. */
const goOn: ButtonStep = (fm, button) => {
  // At a desk, or when the product has no list, the button just exits. Otherwise the form is
  // closed before the list opens inline, and the product code goes along as a parameter. The
  // product comes from the first outcome and stands for all of them.
  if (systemPreferences.isAtDesk()) return VYRFORMCONTAINER.exit(button);
  const product = headerOf(outcomesIn(fm.additionalConfig)[0] ?? {})?.OD_PRODUCT_CODE ?? '';
  const widgetId = activityWidgetOf(product);
  if (!widgetId) return VYRFORMCONTAINER.exit(button);
  VYRFORMCONTAINER.closeForm(fm);
  binding().openWidget({ renderTo: 'INLINE', widgetId, extraParams: { ACT_SUM_PRODUCT_CODE: product } });
};

// The form gets SEVERAL added at its top before it initializes. Its own data is then asked for
// with the references of all outcomes in the reply.
defineForm({
  formId: OUTCOMES,
  on: {
    // Whatever the bank's form shows, people are told here.
    vyrpreinitialize: { form: (fm) => void fm.addForm({ formId: SEVERAL, mode: 'view', direction: 'TOP' }) },
    vyrexternalplugin: { OUTCOMES: ({ additionalConfig }) => drawOutcomes(toHeaders(additionalConfig)) },
    vyrbeforeload: { form: ({ additionalConfig }) => chosenTransactions(toHeaders(additionalConfig).map(({ OD_REF_NO }) => OD_REF_NO)) },
  },
  buttons: { [CONTAINER]: { CLOSE: [goOn] } },
});

/** Lists transactions that were deleted together. */
export const multiselectdeleteconfirm = {
  // Here `additionalConfig` is the array of rows and not a reply, so the handlers of this form
  // can't use `toHeaders`.
  getDelConfirmationWindow(rows: Row[]): void {
    const formObj = new FormManager({ formId: DELETED, mode: { global: 'view' }, additionalConfig: rows, modelData: {} });
    VYRFORMCONTAINER.getWindowByFormObj(formObj, CONTAINER, {});
  },
};

defineForm({
  formId: DELETED,
  on: {
    vyrbeforeload: {
      // The parameters of the list are kept, but the chosen transactions are spread last and win
      // where both have the same name.
      ACT_SUMRY_MT_DELCON_WGT: ({ additionalConfig: rows }, params) => {
        LOGGER.debug('Deleted transactions', rows);
        return { ...params, ...chosenTransactions((rows as Row[]).map(({ TXN_REF_NUM }) => TXN_REF_NUM)) };
      },
    },
  },
});
