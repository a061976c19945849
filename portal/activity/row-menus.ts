// What the entries in the menus of the activity lists' rows do.
import { systemPreferences } from '../../framework/core/preferences';
import { VMHR, type MenuCall } from '../../framework/core/registries';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { text, told } from '../shell/ask';
import { isInWindow } from '../payments/windows';
import { decidedWhereRead } from '../shell/transactions';
import { ActionBtnListener, verifyApprovalLimit } from './approval';
import { getEditTransaction, getViewTranDetails } from './dispatch';
import { activityDetailsForm } from './details';
import { multitranselect } from './pre-confirmation';
import { widgetOf, withRequestFields, type ActivityRecord, type ActivityWidget } from './records';
import { processHandler } from './requests';
import type { Row } from '../shell/form';

/**
 * The result of a run is dropped where the handlers are registered at the end, so it may return a
 * value, a promise or nothing.
 */
type Run = (record: ActivityRecord & { json: Row }, widget: ActivityWidget) => unknown;

/**
 * At a desk this gives an empty string in place of the action. It is evaluated when the entry is
 * chosen, not when the table is built.
 */
const unlessDesktop = (action: string): string => (systemPreferences.isAtDesk() ? '' : action);

/** A redeemed investment has been paid out: it can neither be changed nor deleted. */
const isRedemption = ({ SUB_PRODUCT }: Row): boolean => SUB_PRODUCT === 'INVSTRED' || SUB_PRODUCT === 'INVSTDB';
/**
 * Wraps a run so that the row is checked at the moment of choosing. With SUB_PRODUCT 'INVSTRED',
 * deleting shows the text of LBL_INVSTRED_DEL_NO_SUPPORT and the wrapped run isn't called.
 */
const unlessRedeemed =
  (refusal: string, run: Run): Run =>
  (record, widget) => {
    if (!isRedemption(record.json)) return run(record, widget);
    return told({ dialogType: 'ERROR', title: text('LBL_MESSAGE'), message: text(refusal) });
  };

/** Rows of service requests have their codes in other columns. */
const serviceFields = ({ data }: ActivityRecord): Row =>
  Object.assign(data, {
    ACTION: data.OD_FUNCTION_CODE,
    PRODUCT: data.OD_PRODUCT_CODE,
    SUB_PRODUCT: data.OD_SUBPROD_CODE,
    TXN_REF_NUM: data.OD_REF_NO,
    INPUT_VER_NO: data.OD_VER_NO,
  });

/**
 * Service requests go straight to ActionBtnListener, without the checks of unlessReadFirst and
 * verifyApprovalLimit that the entries for pending transactions go through.
 */
const decideOnService =
  (action: 'AUTHORIZE' | 'REJECT'): Run =>
  (record) => {
    // serviceFields writes into record.data and returns that same object. From here on json and
    // data are one object, and a change to either shows in both.
    record.json = Object.assign(serviceFields(record), { INPUT_HOST_CODE: record.data.OD_HOST_CODE });
    const widget = widgetOf(record);
    multitranselect.activityWidRef = widget;
    // The record itself gets a length of '1', as text. At a desk the spread adds nothing, so
    // actionPerformed is set only elsewhere.
    Object.assign(record, { length: '1', ...(!systemPreferences.isAtDesk() && { actionPerformed: action }) });
    return ActionBtnListener(widget, action, [record]);
  };

/** The list is remembered, because a decision in the details changes it. */
const showDetails: Run = ({ json }, widget) => {
  multitranselect.rememberWidget(widget);
  return getViewTranDetails(widget, json);
};
/**
 * Replaces a decision with the details for transactions that must be read before they are decided
 * on. The wrapped run gets the same record and widget, but only after the check has been answered.
 */
const unlessReadFirst =
  (run: Run): Run =>
  async (record, widget) => {
    const { PRODUCT, SUB_PRODUCT, ACTION } = record.json;
    // This must come before the await. If the user begins another decision while isInWindow is
    // still waiting, isLast() turns false and this one ends without opening anything.
    const isLast = multitranselect.begin();
    // The key joins three codes, so 'A', 'B' and 'C' give 'A_B_C'. isInWindow is asked only if the
    // set doesn't have that key.
    const isReadFirst = decidedWhereRead.has(`${PRODUCT}_${SUB_PRODUCT}_${ACTION}`) || (await isInWindow(record.json));
    if (!isLast()) return undefined;
    return (isReadFirst ? showDetails : run)(record, widget);
  };
const showHistory: Run = (record) => new processHandler().viewHistory(record);
const showApprovers: Run = (record) => new processHandler().viewWorkflow(record);

/**
 * The keys are the ids of the menu entries, under which the loop at the end registers them. An
 * entry that is missing here gets no handler from this module.
 */
const items: Record<string, Run> = {
  AUTHORIZE_PENDAUTH_VIEW: unlessReadFirst((record, widget) =>
    verifyApprovalLimit(widget, 'BTN_PENDAUTH_AUTHORIZE', [record], unlessDesktop('AUTHORIZE')),
  ),
  REJECT_PENDAUTH_VIEW: unlessReadFirst((record, widget) =>
    verifyApprovalLimit(widget, 'BTN_PENDAUTH_REJECT', [record], unlessDesktop('REJECT')),
  ),
  // Unlike the rejection of pending transactions, this one passes 'REJECT' at a desk too, and
  // doesn't ask first whether the transaction must be read.
  REJECT_READYREL_VIEW: (record, widget) => verifyApprovalLimit(widget, 'BTN_PENDAUTH_REJECT', [record], 'REJECT'),
  VERIFY_ACTIVITY_LIST: (record, widget) => multitranselect.getPreConfirmationWindow(widget, 'BTN_ACTIVITY_VERIFY', [record]),
  DELETE_ACTIVITY_LIST: unlessRedeemed('LBL_INVSTRED_DEL_NO_SUPPORT', (record, widget) =>
    multitranselect.getPreConfirmationWindow(widget, 'BTN_ACTIVITY_DELETE', [record]),
  ),
  // The module for printing is loaded only when somebody chooses this entry.
  PRINT_ACTIVITY_LIST: async ({ data }) => (await import('./legal-agreement')).printAgreement(data),
  SEND_REL_READYREL_VIEW: (record, widget) => multitranselect.getPreConfirmationWindow(widget, 'BTN_READYREL_RELEASE', [record]),
  VIEW_DETAILS_PENDAUTH_VIEW: showDetails,
  VIEW_DETAILS_READYREL_VIEW: showDetails,
  VIEW_DETAILS_SAVEDRAFT_VIEW: showDetails,
  // In this list, what widgetOf returns is used as a MultiView. The cast isn't checked at run
  // time, so the entry works only for records whose widget has raiseEvent.
  VIEW_DETAILS_MULTI_PRECON: (record, list) =>
    (list as MultiView).raiseEvent(VWEC.DRILL_DOWN, record.data.TXN_REF_NUM, 'TXN_REF_NUM', record),
  AUTH_VIEW_CNR: (record, widget) => new activityDetailsForm().launchForm(widget, record, 'Y', 'N', 'N'),
  // Channels '1' and '5' show the approvers. Any other, such as '3', shows the details and
  // remembers the list.
  VIEW_WF_PENDAUTH_VIEW: (record, widget) =>
    (['1', '5'].includes(systemPreferences.getChannel()) ? showApprovers : showDetails)(record, widget),
  DELETE_REJTRAN_VIEW: unlessRedeemed('LBL_INVSTRED_DEL_NO_SUPPORT', showDetails),
  EDIT_REJTRAN_VIEW: unlessRedeemed('LBL_INVSTRED_EDIT_NO_SUPPORT', ({ json }, widget) => edit(json, widget)),
  VIEW_HIS_REJTRAN_VIEW: showHistory,
  VIEW_WF_REJTRAN_VIEW: showApprovers,
  // A draft is edited from data, a rejected transaction from json, and only the latter is checked
  // for a redemption.
  EDIT_SAVEDRAFT_VIEW: ({ data }, widget) => edit(data, widget),
  VIEW_DETAILS_SERAUTH_LIST_VIEW: (record) => {
    record.json = serviceFields(record);
    // A copy, so that reqtype and record don't end up on the widget itself. The shared reference
    // and the details get this same object.
    const context = { ...widgetOf(record), reqtype: record.data.OD_SUBPROD_CODE, record };
    multitranselect.activityWidRef = context;
    getViewTranDetails(context, record.json);
  },
  AUTHORIZE_SERAUTH_LIST_VIEW: decideOnService('AUTHORIZE'),
  REJECT_SERAUTH_LIST_VIEW: decideOnService('REJECT'),
};

/** The list is remembered, because what becomes of the form shows there. */
function edit(row: Row, widget: ActivityWidget): void {
  multitranselect.rememberWidget(widget);
  getEditTransaction(row);
}

// Runs once, when the module is first imported. withRequestFields prepares the record at each
// call, which is why the runs can count on json.
for (const [menuId, run] of Object.entries(items)) {
  VMHR.registerHandler(menuId, ({ record }: MenuCall) => void run(withRequestFields(record), widgetOf(record)));
}
