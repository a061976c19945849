/*
 * Turns the stored alerts of a user into lists, counts, pop-ups and a detail page, and takes back
 * what the user did with them. Reading starts with `announceAll`, which first writes the alerts
 * for whatever happened since the last call, so no other code has to trigger them. Lists go
 * through `alertsOf` and then the request's filters; requests about one alert go through
 * `findAlert`, which also checks the owner. State lives in the ledger's messages: flags on each
 * alert, and for each user the totals last listed and last seen.
 */
import { toldLines } from '../activity/told';
import { awaitsApproval, productNames, waitsFor } from '../approvals';
import { chosenRows } from '../chosen-rows';
import { barButton, groupedByDay, list, type Column } from '../build';
import { timeText } from '../dates';
import type { Ledger, User } from '../ledger';
import { pageOf } from '../lists';
import { sentenceFor, writtenFor } from '../reader';
import { refuse, value } from '../refusals';
import type { Answer, Call, Rows, Share } from '../share';
import type { Fields, Transaction } from '../transactions';
import { words, type Pair } from '../words';
import { announceAll, isNotification, isUrgent } from './events';
import { of, type Alert } from './store';

/**
 * An alert may have been sent by push or e-mail alone. It is stored like the others, but must not
 * turn up in the portal's lists.
 */
export function alertsOf(ledger: Ledger, { id }: User): Alert[] {
  announceAll(ledger);
  return of(ledger.messages.alerts, id).filter(({ channels }) => channels.includes('PORTAL'));
}
/**
 * Looks through the whole store, so it also finds alerts in the bin or sent by other channels. An
 * id that belongs to a colleague gives undefined, just like an unknown one.
 */
function findAlert(ledger: Ledger, user: User, id: unknown): Alert | undefined {
  announceAll(ledger);
  return ledger.messages.alerts.find((each) => each.id === id && each.to === user.id);
}
/**
 * Undefined is an ordinary result: an alert may be about a batch, a report or a request about a
 * user, or about nothing at all.
 */
export const transactionOf = (ledger: Ledger, user: User, id: unknown) => {
  const about = findAlert(ledger, user, id)?.about;
  return ledger.transactions.find(({ reference, gcif }) => reference === about && gcif === user.gcif);
};

const bank = words('The bank', 'البنك');
/**
 * Batches are looked up first because they aren't among the transactions; they count as payments.
 * A product without a name is shown by its code, and an alert about neither, such as a finished
 * report, comes from the bank.
 */
const productOf = ({ transactions, batches }: Ledger, { about }: Alert) => {
  const isBatch = batches.some(({ reference }) => reference === about);
  const product = isBatch ? 'PAYMNT' : transactions.find(({ reference }) => reference === about)?.product;
  return product ? (productNames[product] ?? product) : bank;
};

export const titleFor = ({ settings, language }: User, { title }: Alert): string =>
  writtenFor(settings, sentenceFor(settings, title.in(language)));

/** Every list of alerts shows the same rows. */
export const alertRow = (ledger: Ledger, alert: Alert, user: User): Fields => ({
  MSG_ID: alert.id,
  MSG_TITLE: titleFor(user, alert),
  SEVERITY: isUrgent(alert) ? 'High' : 'Medium',
  PRODUCT: productOf(ledger, alert),
  DATE_TIME: timeText(alert.on),
  STR_MESSAGE_TS: timeText(alert.on),
  READ_FLAG: String(alert.isRead ?? false),
  IS_NOTIFICATION: String(isNotification(alert)),
});

/**
 * A new alert has no `isRead` at all, so missing must count as unread.
 */
const isUnread = ({ isRead }: Alert): boolean => !isRead;

/**
 * The two widgets split the alerts between them. For any other widget `Boolean` takes over, which
 * lets every alert through because objects are truthy.
 */
const wanted: Record<string, (alert: Alert) => boolean> = { WGT_ALERT: (alert) => !isNotification(alert), WGT_NOTIFY: isNotification };
const alertsIn = ({ ledger, user, params }: Call): Alert[] => {
  const severity = params.SEVERITY_SELECTED?.toLowerCase();
  return alertsOf(ledger, user)
    .filter(wanted[params.WIDGET_ID] ?? Boolean)
    .filter((alert) => (severity !== 'high' || isUrgent(alert)) && (params.UNREAD_INDICATOR !== 'true' || isUnread(alert)));
};
/**
 * Notes the total of all the user's alerts, not the number of rows sent, because `hasNew` compares
 * against that total. A list filtered to 3 of 8 alerts still notes 8.
 */
const rows: Rows = (call) => {
  const { ledger, user } = call;
  ledger.messages.listed.set(user.id, alertsOf(ledger, user).length);
  return alertsIn(call).map((alert) => alertRow(ledger, alert, user));
};
/**
 * Uses the same filters as the rows, so the number fits the list it is sent with.
 */
const unread: Answer = (call) => ({ UNREAD_COUNT: String(alertsIn(call).filter(isUnread).length) });

// ---- what the app asks behind the user's own requests

const done = { success: 'true' };

/** New is what came since the list was seen. */
const hasNew: Answer = ({ ledger, user }) =>
  value({ ALL_RECORDS: { IS_NEW_ALERTS_PRESENT: String(alertsOf(ledger, user).length > (ledger.messages.seen.get(user.id) ?? 0)) } });
/** Only the alerts in the list that was sent last count as seen: later ones aren't in it. */
const seen: Answer = ({ ledger: { messages }, user }) => {
  // If 8 were listed, 8 becomes the seen total, and a ninth alert makes `hasNew` true. Without any
  // list so far it is 0, so whatever is there stays new.
  messages.seen.set(user.id, messages.listed.get(user.id) ?? 0);
  return done;
};
/**
 * Fetching changes nothing: an alert comes again with each request until UPDATE_STATUS_ACTION
 * marks it as shown or UPDATE_REFRESH_ACTION as read.
 */
const urgent: Answer = ({ ledger, user }) =>
  value({
    ALL_RECORDS: alertsOf(ledger, user)
      .filter((alert) => isUrgent(alert) && isUnread(alert) && !alert.isShown)
      .map((alert) => alertRow(ledger, alert, user)),
  });

/** Does something to each alert that a request names. */
const toEach =
  (ids: (call: Call) => unknown[], change: Partial<Alert>): Answer =>
  (call) => {
    // `Object.assign` throws on undefined, so an id that isn't found changes a throwaway object
    // instead. The other ids are still handled, and the answer is success either way.
    for (const id of ids(call)) Object.assign(findAlert(call.ledger, call.user, id) ?? {}, change);
    return done;
  };

// ---- details

const escaped = (text: unknown): string => String(text ?? '').replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
/** The first lines of a file that can't be paid: its maker has to correct them. */
function refusedLines({ user }: Call, { lines = [] }: Transaction): string[] {
  const line = words('Line', 'السطر').in(user.language);
  return lines
    .filter(({ FAULT }) => FAULT)
    .slice(0, 10)
    .map(({ LINE_NO, FAULT }) => `<tr><th>${line} ${LINE_NO}</th><td><bdi>${escaped(FAULT!.in(user.language))}</bdi></td></tr>`);
}

/** The alert's text as markup. Words that people have typed are escaped. */
function textOf(call: Call, alert: Alert): string {
  const { ledger, user } = call;
  const transaction = transactionOf(ledger, user, alert.id);
  // `bdi` keeps the direction of each value to itself, so a Latin name or an amount doesn't
  // reorder the Arabic text around it.
  const lines = (transaction ? toldLines(transaction, user) : []).map(
    ([label, text]) => `<tr><th>${label}</th><td><bdi>${escaped(text)}</bdi></td></tr>`,
  );
  if (transaction && alert.event === 'FILE') lines.push(...refusedLines(call, transaction));
  return `<p>${escaped(titleFor(user, alert))}</p>${lines.length ? `<table>${lines.join('')}</table>` : ''}`;
}

const details: Answer = (call) => {
  const { ledger, user, params } = call;
  const alert = findAlert(ledger, user, params.MESSAGE_ID);
  // An alert in the trash can still be opened; only one that is gone is answered like an unknown
  // id, with an empty value.
  if (!alert || alert.bin === 'gone') return value({});
  const transaction = transactionOf(ledger, user, alert.id);
  return value({
    ALL_RECORDS: [
      {
        ...alertRow(ledger, alert, user),
        DETAIL_MESSAGE: textOf(call, alert),
        TXN_REF_NUM: transaction?.reference ?? '',
        // Somebody else may have decided meanwhile.
        ACTION_ID: transaction && awaitsApproval(transaction.status) && waitsFor(user, transaction) ? 'APPROVE' : '',
        ...(alert.event === 'REPORT' && { rep_id: alert.about, rep_seq: '1' }),
      },
    ],
  });
};

// ---- lists

const page = 'ALERTSUMMARY_LIST_VIEW';
const title: Column = ['MSG_TITLE', ['Alert', 'التنبيه'], 'string', { FLD_DD_REQ_IND: 'Y', FLD_WIDTH_SHARE: '6' }];
/**
 * The filter's values must match what `alertRow` puts in SEVERITY, and each needs its LBL_ text
 * under CUSER below. The cast is for the compiler only: the value sent is still 'translated'.
 */
const severity: Column = [
  'SEVERITY',
  ['Urgency', 'الأهمية'],
  'translated' as 'string',
  { FLD_RB_KEY: 'CUSER', FLD_FILTER_LIST: ['High', 'Medium'] },
];
const product: Column = ['PRODUCT', ['About', 'بشأن']];
const time: Column = ['DATE_TIME', ['Received', 'الاستلام'], 'datetime' as 'date'];
/**
 * Makes a new column instead of changing the given one, since the list of all alerts shows the
 * same `severity` and `product` in its main columns.
 */
const inDetails = ([id, name, type, more]: Column): Column => [id, name, type, { ...more, place: 'details' }];
const remove = barButton('DEL_BTN');
const several = { FLD_SELECTION_TYPE: 'MULTIPLE', FLD_BBAR_BUTTONS: { NEGATIVE_BUTTONS: [remove], POSITIVE_BUTTONS: [] } };
const menu = { ALERT_VIEW_DETAIL: ['Read', 'قراءة'] as Pair, ALERT_DELETE: ['Delete', 'حذف'] as Pair };

/**
 * All lists share one source of rows; what sets them apart is the widget id and filters in the
 * request. `more` is spread last, so a list may replace the tools given here.
 */
const alertList = (widget: string, name: Pair, view: string, columns: Column[], more: Fields = {}): Share =>
  list({
    widget,
    title: name,
    view,
    columns,
    rows,
    additionalData: unread,
    menu,
    more: { FLD_TOOLS_LIST: 'refresh,print,excel,help', ...more },
  });

const onPhone = (time: string): Column[] => [
  ['MSG_TITLE', ['Subject', 'الموضوع'], 'string', { FLD_WIDTH_SHARE: '6' }],
  [time, ['Date', 'التاريخ'], 'datetime' as 'date'],
];

export const alerts: Share[] = [
  alertList('WGT_ALERT', ['Alerts', 'التنبيهات'], 'ALERT_VIEW', onPhone('STR_MESSAGE_TS'), groupedByDay),
  alertList('WGT_NOTIFY', ['Notifications', 'الإشعارات'], 'NOTIFY_VIEW', onPhone('STR_MESSAGE_TS'), groupedByDay),
  alertList(page, ['Alerts', 'التنبيهات'], page, [title, time, inDetails(severity), inDetails(product)]),
  alertList('ALERT_LIST_VIEW', ['All alerts', 'كل التنبيهات'], 'ALERT_LIST_VIEW', [title, severity, product, time], several),
  {
    replies: {
      [`CHECK_FOR_NEW_ALERTS_ACTION ${page}`]: hasNew,
      [`UPDATE_LAST_ACCESSED_TIME_ACTION ${page}`]: seen,
      [`UNREAD_UNPOPPEDUP_HIGHALERT_FETCH_ACTION ${page}`]: urgent,
      [`GET_ALERT_DETAIL_MESSAGE ${page}`]: details,
      [`UPDATE_STATUS_ACTION ${page}`]: toEach(({ params }) => params.MSG_IDS.split(','), { isShown: true }),
      [`UPDATE_REFRESH_ACTION ${page}`]: toEach(({ params }) => [params.MSG_ID], { isRead: true }),
      'DELETE_ACTION ALERT_LIST_VIEW': (call) => {
        // Deleting only moves alerts to the trash. An empty choice is refused, as `toEach` would
        // otherwise report success for nothing.
        const chosen = chosenRows(call.params.SELECTED_RECORDS).map(({ MSG_ID }) => MSG_ID);
        return chosen.length ? toEach(() => chosen, { bin: 'trash' })(call) : refuse('FORMAT');
      },
      // The desktop's own window asks for all alerts, or all notifications, by a filter.
      'INIT_ACTION ALERT_LIST_VIEW': (call) => value(pageOf(rows(call), call.params, call.user.language)),
    },
    texts: {
      ALERT_LIST_VIEW: { DEL_BTN: menu.ALERT_DELETE },
      COMMON: { LBL_ALERT_MESSAGE: ['Alert', 'تنبيه'] },
      INVST: {
        LBL_PRODUCT: ['About', 'بشأن'],
        LBL_TRANSACTION_TYPE: ['Kind', 'النوع'],
        LBL_DATE_TIME: ['Received', 'الاستلام'],
        LBL_STATUS: ['Status', 'الحالة'],
      },
      FORM_ALERT_MESSAGE: {
        // The label names the alert: the transaction to decide on may itself be a deletion.
        LBL_ALERT_DELETE: ['Delete this alert', 'حذف هذا التنبيه'],
        LBL_notification_btn: ['Download the report', 'تنزيل التقرير'],
        LBL_REJECT: ['Reject', 'رفض'],
        LBL_AUTHORIZE: ['Approve', 'اعتماد'],
      },
      CUSER: {
        LBL_High: ['Urgent', 'عاجل'],
        LBL_Medium: ['Normal', 'عادي'],
        HIGH_UNPOPUP_ALERT_LIST: ['Urgent', 'عاجل'],
        LBL_MORE_ALERTS: ['{0} more in the list', '{0} أخرى في القائمة'],
        LBL_NO_ALERT: ['This message is not there any more, or it is a colleague’s.', 'هذه الرسالة لم تعد موجودة، أو تخص زميلاً.'],
        LBL_MESSAGES_DELETED: ['Deleted.', 'تم الحذف.'],
      },
    },
  },
];
