// Shows what the user is about to do with the chosen transactions, before anything is sent.
import { asList } from '../../framework/core/lists';
import { readingTime } from '../../platform/reading-time';
import { binding } from '../../framework/core/binding';
import { frameworkText, TRB } from '../../framework/core/bundles';
import { VWEH } from '../../framework/core/registries';
import { fillText } from '../../framework/core/safe-html';
import { own } from '../../framework/core/vyr';
import { isPending } from '../../framework/forms/buttons';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { FormManager } from '../../framework/forms/manager';
import { isResponseGiven, VYRREAUTHENTICATION } from '../../framework/forms/signing';
import { VWEC } from '../../framework/views/multi-view';
import { showFailure, text, told } from '../shell/ask';
import { defineForm, pick, same, type Buttons, type Row, type Rule, type Step } from '../shell/form';
import { signedWhenApproved } from '../shell/transactions';
import './chosen-rows';
import { rejectreason, signedButton } from './reason';
import {
  authorised,
  nameOf,
  reload,
  selectedRecord,
  widgetOf,
  withRequestFields,
  type ActivityRecord,
  type ActivityWidget,
  type SelectedRecord,
} from './records';
import { sendConfirmed } from './sending';
import { activityWidgetOf, chosenTransactions } from './widgets';
import type { ControllerReply } from '../../framework/core/request';
import type { ListValue } from '../../framework/views/list-data';

const FORM = 'ASW_MULTI_SEL_PRECON_FORM';
const LIST = 'WGT_ASW_MULTI_PRECON';

/** The bank's containers, by the button that opens them. */
const containers: Record<string, string> = {
  BTN_PENDAUTH_AUTHORIZE: 'ASW_PRECON_AUTHORIZE',
  BTN_PENDAUTH_AUTHORIZE_SIGN: 'ASW_PRECON_AUTHORIZE_SIGN',
  BTN_PENDAUTH_REJECT: 'ASW_PRECON_REJECT',
  BTN_READYREL_RELEASE: 'ASW_PRECON_RELEASE',
  BTN_ACTIVITY_VERIFY: 'ASW_PRECON_VERIFY',
  BTN_ACTIVITY_DELETE: 'ASW_PRECON_DELETE',
};

const chosenIn = ({ additionalConfig }: FormManager): ActivityRecord[] => additionalConfig;
const fieldsOf = (record: ActivityRecord): Row => withRequestFields(record).json;

let lastBegun = {};
/** The window that asks for the confirmation, or has asked last. */
let asked: FormManager | undefined;

/** Knows from which list the current action comes. */
export const multitranselect = {
  activityWidRef: undefined as ActivityWidget | undefined,

  /** Remembers the list as long as it is on the page. */
  rememberWidget(widget?: ActivityWidget): void {
    this.activityWidRef = widget;
    widget?.registerListener?.(VWEC.CTAPPONDESTROY, () => {
      if (this.activityWidRef === widget) this.activityWidRef = undefined;
    });
  },

  activityWidReload(): void {
    reload(this.activityWidRef);
  },

  /**
   * On a slow line the user may begin a second decision before the window of the first has opened; a push message may bring one while another
   * is open. Only the one begun last goes on: the function that this gives says whether it is still that.
   */
  begin(): () => boolean {
    const own = (lastBegun = {});
    return () => lastBegun === own;
  },

  /** `replaces` is the form that has opened this window, if there is one. */
  getPreConfirmationWindow(widget: ActivityWidget, buttonId: string, records: ActivityRecord[], replaces?: FormManager): void {
    // Approving a transaction that moves money without a further payment needs a signature.
    const isSigned = records
      .map(fieldsOf)
      .some(({ PRODUCT, SUB_PRODUCT, ACTION }) => PRODUCT === 'LQDY' || signedWhenApproved.has(`${PRODUCT}_${SUB_PRODUCT}_${ACTION}`));
    const container = own(containers, `${buttonId}${isSigned ? '_SIGN' : ''}`) ?? own(containers, buttonId);
    if (!container || !records.length) return;
    this.activityWidRef = widget;
    for (const record of records) record.widObj ??= widget;
    const [first] = records.map(fieldsOf);
    const isLast = this.begin();
    void VYRFORMCONTAINER.loadMetadata(container).then(({ ACTIONS = [] }) => {
      if (!isLast()) return;
      if (asked) VYRFORMCONTAINER.closeForm(asked);
      read.clear();
      const fm = new FormManager({
        formId: FORM,
        mode: 'view',
        additionalConfig: records,
        modelData: first.PARAM1 ? { REAUTH_CHALLENGE: first.PARAM1 } : {},
      });
      asked = fm;
      const signed = signedButton(ACTIONS);
      // A rejection is signed beside its reason: there, a wrong signature can be corrected.
      if (signed && signed.ACTION_ID !== 'REJECT') VYRREAUTHENTICATION.addReauthForm(fm, { AUTH_TYPE: signed.AUTH_TYPE });
      VYRFORMCONTAINER.setCustomTitle(text(`${container}_TITLE`, TRB.CUSER));
      VYRFORMCONTAINER.getWindowByFormObj(fm, container, { EXIT_ACTION: 'CUSTOM', replaces });
    }, showFailure);
  },
};

/** The transactions as people read them in the open window, by their references. */
const read = new Map<unknown, Row>();
/** The form whose list hasn't come yet. Its buttons wait: nobody may decide on what they can't read. */
let unread: FormManager | undefined;
VWEH.registerHandler(LIST, VWEC.LOAD, (rows: Row[]) => {
  rows.forEach((row) => read.set(row.TXN_REF_NUM, row));
  if (!rows.length) return;
  // The buttons wait a moment longer: a press that comes now was made before anybody could read the list.
  const fm = unread;
  setTimeout(() => fm?.setFailed(false), readingTime.least);
  unread = undefined;
});
const waitForList: Rule = (fm) => {
  if (read.size) return;
  unread = fm;
  fm.setFailed(true);
};

/** How many transactions the list hasn't loaded yet. Of many the bank first sends some; the user asks for the others. */
let below = 0;
VWEH.registerHandler(LIST, VWEC.REPLY, ({ response }: ControllerReply<ListValue>, start: number) => {
  const { ALL_RECORDS, TOTAL_COUNT } = response?.value ?? {};
  below = Number(TOTAL_COUNT ?? 0) - start - asList(ALL_RECORDS).length;
});
const allRead: Step = (fm) => {
  const missing = chosenIn(fm).filter((record) => !read.has(fieldsOf(record).TXN_REF_NUM));
  if (!(below > 0) && !missing.length) return undefined;
  // Nor can anybody decide on one that the bank doesn't send. Its name is said, so that the user can choose the others without it.
  const names =
    below > 0 ? [] : missing.map(({ data }) => fillText('<br/>{0}', [nameOf(data), data.TXN_REF_NUM].filter(Boolean).join(' · ')));
  void told({
    title: text('LBL_MESSAGE'),
    message: frameworkText('MSG_READ_ALL', 'Please read all of them first. Some are not shown yet.') + names.join(''),
  });
  return false;
};

/** The transaction in the version that this window shows: somebody may have mended it since the user chose it in the list before. */
function asRead(listed: Row): Row {
  const { STATUS, INPUT_VER_NO } = read.get(listed.TXN_REF_NUM) ?? {};
  return INPUT_VER_NO && STATUS === listed.STATUS ? { ...listed, INPUT_VER_NO } : listed;
}

/** `row` isn't sent: from it the user is told the outcome, in the words that they have read here. */
const toSend = (record: ActivityRecord): SelectedRecord => ({
  ...selectedRecord(asRead(fieldsOf(record)), authorised()),
  row: { ...record.data, ...pick(read.get(fieldsOf(record).TXN_REF_NUM) ?? {}, same('TXN_TO', 'TXN_AMOUNT', 'TXN_CCY')) },
});

const send: Step = async (fm, button) => {
  if (!isResponseGiven(fm)) return false;
  const chosen = chosenIn(fm);
  // The list of these transactions, not that of the page's last action: another one may have begun meanwhile.
  await sendConfirmed({ button, records: chosen.map(toSend), reloadList: () => reload(widgetOf(chosen[0])) });
};

const askForReason: Step = (fm, { eventPreProcessors, authType }) => {
  const widget = widgetOf(chosenIn(fm)[0]);
  const chosen = chosenIn(fm).map((record) => ({ ...toSend(record), ACTION_DISPVAL: fieldsOf(record).ACTION_DISPVAL, widObj: widget }));
  const reason = new rejectreason();
  reason.replaces = fm;
  if (eventPreProcessors?.REAUTH === 'Y') reason.signature = { AUTH_TYPE: authType };
  const { REAUTH_CHALLENGE: PARAM1, ...confirmed } = fm.getModelData();
  reason.rejectTrans({ SELECTED_RECORDS: chosen }, widget, { PARAM1, ...confirmed });
};

/** Goes back to the list. It is still open if the action came from there. */
const leave: Step = (fm, button) => {
  const [first] = chosenIn(fm);
  const list = widgetOf(first);
  const product = String(list.extraParams?.ACT_SUM_PRODUCT_CODE ?? '');
  const widgetId = activityWidgetOf(product, isPending(first.data.STATUS));
  if (!widgetId || widgetId === list.widgetId) return VYRFORMCONTAINER.exit(button);
  VYRFORMCONTAINER.closeForm(fm);
  binding().openWidget({ renderTo: 'INLINE', widgetId, extraParams: { ACT_SUM_PRODUCT_CODE: product } });
};

const buttons: Buttons = Object.fromEntries(
  Object.values(containers).map((container) => [
    container,
    {
      ...Object.fromEntries(['AUTHORIZE', 'RELEASE', 'VERIFY', 'DELETE'].map((button) => [button, [allRead, send]])),
      REJECT: [allRead, askForReason],
      M_CLOSE: [leave],
    },
  ]),
);

defineForm({
  formId: FORM,
  buttons,
  on: {
    vyrafterinitialized: { form: waitForList },
    // Only the bank knows what its form calls the list.
    vyrbeforeload: { form: (fm) => chosenTransactions(chosenIn(fm).map((record) => fieldsOf(record).TXN_REF_NUM)) },
  },
});
