// Shows an alert with its details, and buttons for what can be done about it.
import { html, render } from 'lit';
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { preferences } from '../../framework/core/preferences';
import { VMHR } from '../../framework/core/registries';
import { safeHtml } from '../../framework/core/safe-html';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { ask, askRows, text, told } from '../shell/ask';
import { openFile } from '../shell/download';
import { defineForm, type Row, type Step } from '../shell/form';
import { drawn, item } from '../shell/items';
import { askTransaction, statusIn } from '../shell/made-with';
import { inOurNames } from '../shell/names';
import { openForm } from '../shell/open';
import { opened } from '../shell/saved';
import { usualWindow } from '../shell/window';
import { alertCodes, quietly } from './codes';
import { deleteAlerts, deleteMails, refreshLists, showRead } from './lists';
import './messages.css';
import { ifGiven } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

const FORM = 'FORM_ALERT_MESSAGE';
const CONTAINER = 'CONT_ALERT_MESSAGE';

/** The buttons for an alert, by the bank's code for its action. */
const decisions: Record<string, readonly string[]> = { APPROVE: ['AUTHORIZE', 'REJECT'] };

/** Marks an alert as read once the bank has noted that. Without its answer the alert stays unread. */
async function markRead(row: Row): Promise<void> {
  if (row.READ_FLAG === 'true') return;
  try {
    await ask(alertCodes, 'UPDATE_REFRESH_ACTION', quietly({ IS_FILTER_FORM: false, MSG_ID: row.MSG_ID }));
    row.READ_FLAG = 'true';
    showRead();
  } catch {
    // The user has read it all the same.
  }
}

/** Opens an alert. `actionId` is the action in a push message; the bank's current one counts before it, as somebody else may have decided since. */
export async function readAlert(row: Row, WIDGET_ID: string, actionId?: string): Promise<void> {
  const [details] = await askRows(alertCodes, 'GET_ALERT_DETAIL_MESSAGE', {
    MESSAGE_ID: row.MSG_ID,
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
  });
  // A push message without an alert is old, or was for somebody else. The user who has tapped it is told.
  if (!details) return void (actionId && told({ title: text('LBL_MESSAGE'), message: text('LBL_NO_ALERT', TRB.CUSER) }));
  const offered = [
    'ALERT_DELETE',
    ...(details.rep_id ? ['notification_btn'] : []),
    ...(details.TXN_REF_NUM ? (decisions[String(details.ACTION_ID ?? actionId ?? '')] ?? []) : []),
  ];
  const { ACTIONS = [] } = await VYRFORMCONTAINER.loadMetadata(CONTAINER);
  await new Promise<void>((closed, failed) =>
    openForm({
      form: FORM,
      container: CONTAINER,
      mode: 'view',
      exit: 'CLOSE',
      set: { ...row, ...details, MESSAGE_ID: row.MSG_ID, WIDGET_ID },
      extra: { details },
      frame: {
        ACTIONS: ACTIONS.filter(({ ACTION_ID }) => offered.includes(ACTION_ID)),
        tools: { print: (fm) => binding().printForm?.(fm) },
        closed,
      },
    }).catch(failed),
  );
  if (!details.isDeleted) await markRead(row);
}

const detailsIn = (fm: FormManager): Row => opened(fm).details;

function drawMessage(fm: FormManager): HTMLElement {
  const element = Object.assign(document.createElement('div'), { className: 'alert-message for-paper' });
  render(html`${safeHtml(String(detailsIn(fm).DETAIL_MESSAGE ?? ''))}`, element);
  return element;
}

const remove: Step = async (fm) => {
  const row = { MSG_ID: fm.model.getValue('MESSAGE_ID') };
  await (fm.model.getValue('WIDGET_ID') === 'WGT_TRASH' ? deleteMails([row], 'WGT_TRASH') : deleteAlerts([row]));
  detailsIn(fm).isDeleted = true;
  VYRFORMCONTAINER.closeForm(fm);
};

const download: Step = (fm) => {
  const { rep_id: report, rep_seq: sequence = '' } = detailsIn(fm);
  openFile(
    { INPUT_ACTION: 'REPORT_DETAIL_ACTION', REPORT_SEQUENCE: `${String(report).trim()}_${String(sequence).trim()}` },
    'ReportDownloadServlet',
  );
};

/** The bank may answer a transaction as its form had sent it: decisions name it otherwise. */
const asListed = { PRODUCT: ['INPUT_PRODUCT'], SUB_PRODUCT: ['INPUT_SUB_PRODUCT'], ACTION: ['INPUT_FUNCTION_CODE'] };

/**
 * Decides on the alert's transaction as from the list of pending ones: with its current data, a question, and a signature if the bank wants one.
 */
const decide =
  (menuId: string): Step =>
  async (fm) => {
    const { TXN_REF_NUM } = detailsIn(fm);
    const reply = await askTransaction({ TXN_REF_NUM });
    const data = { ...inOurNames(reply.DETAIL ?? {}, asListed), TXN_REF_NUM, STATUS: statusIn(reply) };
    // If the user has closed the alert meanwhile, they may be about to decide on another one.
    if (fm.destroyed) return;
    VYRFORMCONTAINER.closeForm(fm);
    VMHR.executeHandler(menuId, { menuId, record: { data, that: { refresh: refreshLists } } });
  };

/** What the list already says of the alert, above its text. */
const facts = { PRODUCT: 'STATIC_TEXTAREA', TRANSACTION_TYPE: 'STATIC_TEXTAREA', DATE_TIME: 'STATIC_DATE', STATUS: 'STATIC_TEXTAREA' };
usualWindow({
  formId: FORM,
  title: text('LBL_ALERT_MESSAGE', TRB.COMMON),
  items: [
    ...Object.entries(facts).map(([id, kind]) => item(kind, id, { plainLbl: text(`LBL_${id}`, TRB.INVST) })),
    drawn('DETAIL_MESSAGE'),
  ],
  containers: { [CONTAINER]: { ALERT_DELETE: { ACTION_TYPE: 'NEGATIVE' }, notification_btn: {}, REJECT: {}, AUTHORIZE: {} } },
});

defineForm({
  formId: FORM,
  shown: ifGiven(...Object.keys(facts)),
  on: { vyrexternalplugin: { DETAIL_MESSAGE: drawMessage } },
  buttons: {
    [CONTAINER]: {
      ALERT_DELETE: [remove],
      notification_btn: [download],
      AUTHORIZE: [decide('AUTHORIZE_PENDAUTH_VIEW')],
      REJECT: [decide('REJECT_PENDAUTH_VIEW')],
    },
  },
});
