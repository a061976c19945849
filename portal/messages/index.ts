// Alerts from the bank, and mail and chats with it.
import { binding } from '../../framework/core/binding';
import { getActionableAlert } from '../../framework/core/hybrid-config';
import { CommManager } from '../../framework/core/message-bus';
import { ajaxPiggyback } from '../../framework/core/piggyback';
import { VABR, VFLR, VGH, VWEH } from '../../framework/core/registries';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { showFailure, text, told } from '../shell/ask';
import { openForm, rowMenu, workspaceMenu, type Opener } from '../shell/open';
import { alertList, areAlertsOnShow, deleteAlerts, deleteMails, mailList, refreshLists } from './lists';
import { alertview, messageView, readerOf } from './readers';
import type { Row } from '../shell/form';

// Each id has a loader, so a form's module is fetched when its loader is called, not with this
// file. Modules such as `alert` define their form as they load, so the id here must match the one
// defined there. Several ids share `mail`, which still runs only once.
VFLR.registerFiles({
  FORM_ALERT_MESSAGE: () => import('./alert'),
  FORM_MSG_DETAILS: () => import('./mail'),
  COMPOSE_DETAIL: () => import('./mail'),
  COMPOSE_FORM: () => import('./mail'),
  REPLY_MAIL_FORM: () => import('./mail'),
  CHAT_FORM_PARENT: () => import('./chat'),
  MANAGE_ALERTS_FORM: () => import('./subscriptions'),
});

// ---- lists

alertList('WGT_ALERT');
alertList('WGT_NOTIFY');
alertList('ALERTSUMMARY_LIST_VIEW', ['MSG_TITLE']);
alertList('ALERT_LIST_VIEW', ['MSG_TITLE', 'PRODUCT', 'DATE_TIME']);

/**
 * `extra` hands the whole mail on to the reply form. The list's button and the row menu both come
 * through here.
 */
const answer = (mail: Row): Promise<void> =>
  openForm({ form: 'REPLY_MAIL_FORM', container: 'REPLY_MAIL_FORM_CONTAINER', exit: 'CANCEL', extra: (row) => row }, mail);

/** Answers the chosen mail; several can't be answered at once. */
function answerChosen(rows: Row[]): unknown {
  if (rows.length === 1) return answer(rows[0]);
  // No choice and too many get different texts: 0 rows give LBL_REPLY_MSG, 2 or more give
  // LBL_REPLY.
  return told({ dialogType: 'ERROR', title: text('LBL_MESSAGE'), message: text(rows.length ? 'LBL_REPLY' : 'LBL_REPLY_MSG') });
}

mailList('WGT_INBOX', 'INBOX_VIEW', ['MAIL_INBOX', 'VIEW_MAIL', 'MB0002', 'READ_NEW_MAILS'], { REPLY_MAIL: answerChosen });
mailList('WGT_SENT_MAIL', 'SENT_MAIL_VIEW', ['MAIL_SENT', 'SEND_MAIL', 'MB0003', 'READ_SAVED_MAILS']);
mailList('WGT_TRASH', 'TRASH_VIEW', ['MAIL_DELETE', 'DELETE_LIST', 'MB0004', 'GET_ALL_DELETE_DETAIL']);

// The delete functions take lists, so a single row is wrapped in an array. For mails, the widget
// id says which list the row is from.
rowMenu({
  ALERT_VIEW_DETAIL: ({ record }) => alertview(record, 'WGT_ALERT'),
  ALERT_DELETE: ({ record }) => deleteAlerts([record.data]),
  INBOX_VIEW_DETAIL: ({ record }) => messageView('WGT_INBOX', record),
  INBOX_REPLY: ({ record }) => answer(record.data),
  INBOX_DELETE: ({ record }) => deleteMails([record.data], 'WGT_INBOX'),
  SENTMAIL_VIEW: ({ record }) => messageView('WGT_SENT_MAIL', record),
  SENTMAIL_DELETE: ({ record }) => deleteMails([record.data], 'WGT_SENT_MAIL'),
  // The reader is looked up at the click, under the view name given to `mailList` above. The `!`
  // checks nothing at run time: without a reader, this call would throw.
  TRASH_VIEW_DETAIL: ({ record }) => readerOf('TRASH_VIEW')!(record.data),
  TRASH_DELETE: ({ record }) => deleteMails([record.data], 'WGT_TRASH'),
});

/** Other code that changes messages raises these events to load the lists again. */
for (const widget of ['alert', 'notify', 'inbox', 'sent_mail'])
  CommManager.registerHandler(`refresh_wgt_${widget}`, 'messages', undefined, () => refreshLists());

// ---- forms

const compose: Opener = { form: 'COMPOSE_DETAIL', container: 'COMPOSE_DETAIL' };
workspaceMenu({
  ALL_ALERTS: () => binding().openWidget({ renderTo: 'INLINE', widgetId: 'ALERT_LIST_VIEW', width: 880 }),
  COMPOSE_MAIL: compose,
  MANAGE_ALERTS: { form: 'MANAGE_ALERTS_FORM', container: 'MANAGE_ALERTS' },
});

/** These forms can also be in a widget. There, their buttons do the same as in the form's own container. */
for (const [widgetId, container] of [
  ['WGT_COMPOSE', 'COMPOSE_FORM_CONTAINER'],
  ['WGT_MANAGE_ALERTS', 'MANAGE_ALERTS'],
  ['WGT_CHAT', 'CHAT_WINDOW_MAIN'],
]) {
  // This must be a `function`: the handler needs the widget's view as `this`, which an arrow
  // function wouldn't receive.
  VWEH.registerHandler(widgetId, VWEC.BBUT_CLICK, function (this: MultiView, button: string) {
    // The button runs under the container's id, so SEND in WGT_CHAT reaches the steps that the
    // chat form defines for CHAT_WINDOW_MAIN. `formObj` is undefined if the widget has no view
    // object yet.
    VABR.executeHandler(button, container, { formObj: this.getViewObj()?.renderFormView?.() });
  });
}

// ---- news

VGH.registerHandler('getUrgentNormalAlertsCounts', () => {
  // Clears the flag when no look for news takes place, and also when loading `urgent` or the look
  // itself fails. Otherwise the flag could stay set after such a failure.
  const isOver = (): void => void (ajaxPiggyback.isPiggyBackInprocess = false);
  // Phones only show new alerts in lists.
  if (binding().showAtFoot || areAlertsOnShow()) import('./urgent').then(({ lookForNews }) => lookForNews()).catch(isOver);
  else isOver();
});

// ---- a push message

const act = ({ messageId, actionId }: { messageId: string; actionId: string }): unknown =>
  alertview({ data: { MSG_ID: messageId } }, 'WGT_ALERT', actionId).catch(showFailure);
CommManager.registerHandler('handleActionButtons', 'telvori', undefined, act);
CommManager.registerHandler('showPushNotification', 'telvori', undefined, () => {
  const { eqs_w: messageId, rdt_v: actionId } = getActionableAlert();
  // Both ids are needed; if either is empty, nothing opens and nothing is told.
  if (messageId && actionId) act({ messageId, actionId });
});
