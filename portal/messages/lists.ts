// Lists of alerts and mail. Several may show the same messages, also in windows.
import { binding, isOnPhone } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { emptyFn } from '../../framework/core/vyr';
import { formatNumber } from '../../framework/forms/formats';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { ask, save, showFailure, text, told, type Codes } from '../shell/ask';
import { defineList } from '../shell/list';
import { alertCodes, quietly } from './codes';
import { alertview, readerOf, type Message } from './readers';
import type { Apps } from '../../framework/views/widget-loader';
import type { Row } from '../shell/form';

/** The visible lists, with the further parameters of their requests for news. */
const onShow = new Map<MultiView, Row>();
const isAlerts = (asksWith: Row): boolean => 'INPUT_ACTION' in asksWith;

export const areAlertsOnShow = (): boolean => [...onShow.values()].some(isAlerts);

/** Loads the visible lists again. They keep these parameters, also for further pages. */
export function refreshLists(severity?: string): void {
  for (const [list, asksWith] of onShow)
    list.refresh(quietly({ ...asksWith, ...(severity && isAlerts(asksWith) && { SEVERITY_SELECTED: severity }) }));
}

const isUnread = ({ READ_FLAG }: Row): boolean => READ_FLAG === 'false';

interface Listed {
  ALL_RECORDS?: Row[];
  ADDITIONAL_DATA?: { UNREAD_COUNT?: string };
}

/** The titles of the lists, and the numbers of unread alerts in them. */
const headers = new WeakMap<object, { title: string; count: number }>();

function showCount({ portlet }: Apps, countFrom: (before: number) => number): void {
  if (!portlet) return;
  const { title, count: before } = headers.get(portlet) ?? {
    title: portlet.getItem(1).getLayer().querySelector('h2')?.textContent ?? '',
    count: 0,
  };
  const count = countFrom(before);
  headers.set(portlet, { title, count });
  portlet.setTitle(count > 0 ? `${title} (${formatNumber(count)})` : title);
}

/** The number of unread alerts on all pages, if the bank sends it. */
const unreadIn = ({ ALL_RECORDS, ADDITIONAL_DATA }: Listed): number =>
  Number(ADDITIONAL_DATA?.UNREAD_COUNT ?? asList(ALL_RECORDS).filter((row) => row && isUnread(row)).length);

/** Called when an alert was read. A reload would lose the user's place in a phone's list, which redraws the row itself: only the number changes. */
export function showRead(): void {
  if (!isOnPhone()) return refreshLists();
  for (const [list, asksWith] of onShow) if (isAlerts(asksWith)) showCount(list as Apps, (before) => before - 1);
}

type Button = (rows: Row[], list: MultiView) => unknown;
interface MessageList {
  open(message: Message): unknown;
  /** The columns that open a message; if missing, all do. */
  opens?: readonly string[];
  asksWith?: Row;
  params?: () => Row;
  /** Reads the answer's further values, or finds its rows. */
  took(this: MultiView, reply: Row, start: number): unknown;
  buttons: Record<string, Button>;
}

const helpFiles: Record<string, string> = {
  WGT_ALERT: 'Dashboard/Alerts.htm',
  WGT_NOTIFY: 'Dashboard/Notifications.htm',
  WGT_INBOX: 'Dashboard/Inbox.htm',
  WGT_SENT_MAIL: 'Dashboard/Sent_Mail.htm',
  WGT_TRASH: 'Dashboard/View_Trash.htm',
};

function messageList(widgetId: string, { open, opens = ['row'], asksWith = {}, params, took, buttons }: MessageList): void {
  const click = Object.fromEntries(opens.map((column) => [column, ({ record }: { record?: Message }) => open(record!)]));
  defineList(widgetId, {
    click,
    params,
    on: {
      [VWEC.HELP]: () => helpFiles[widgetId] ?? 'Alerts_Help.htm',
      [VWEC.REPLY](reply: Row, start: number) {
        onShow.set(this, asksWith);
        return took.call(this, reply, start);
      },
      [VWEC.HIGHLIGHT]: (row: Row) => [isUnread(row) && 'unread', row.SEVERITY === 'High' && 'urgent'].filter(Boolean).join(' '),
      [VWEC.CTAPPONDESTROY]() {
        onShow.delete(this);
      },
      [VWEC.DRILL_DOWN]: (_value: unknown, _column: string, record: Message) => void Promise.resolve(open(record)).catch(showFailure),
      [VWEC.BBUT_CLICK](id: string, rows: Row[]) {
        void Promise.resolve(buttons[id]?.(rows, this)).catch(showFailure);
      },
    },
  });
}

/** Deletes messages, and tells the user when that is done. If the bank refuses, they stay in the list. */
export async function remove(codes: Codes, action: string, key: 'MSG_ID' | 'MAIL_ID', rows: Row[], more: Row = {}): Promise<void> {
  if (!rows.length) return void told({ dialogType: 'ERROR', title: text('LBL_MESSAGE'), message: text('ERR_MSG_DELETE_NO_REC') });
  const chosen = rows.map((row) => (row[key] ? { [key]: row[key] } : { MSG_ID: row.MSG_ID }));
  await save(codes, action, { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: chosen }), ...more });
  refreshLists();
  binding().showNotice?.({ messages: text('LBL_MESSAGES_DELETED', TRB.CUSER) });
}

export const deleteAlerts = (rows: Row[]): Promise<void> =>
  remove({ ...alertCodes, page: 'ALERT_LIST_VIEW' }, 'DELETE_ACTION', 'MSG_ID', rows);
/** Deletes mail. From the trash it is deleted for good. */
export const deleteMails = (rows: Row[], WIDGET_ID: string): Promise<void> =>
  remove({ ...alertCodes, page: 'MAIL_DELETE' }, 'DELETE_MAIL', 'MAIL_ID', rows, { WIDGET_ID });

export const alertList = (widgetId: string, opens?: readonly string[]): void =>
  messageList(widgetId, {
    opens,
    open: (message) => alertview(message, widgetId),
    asksWith: { PAGE_CODE_TYPE: alertCodes.page, INPUT_ACTION: 'REFRESH_WIDGET_ACTION', IS_FILTER_FORM: false },
    took(reply, start) {
      if (start || !reply.response?.value) return;
      showCount(this as Apps, () => unreadIn(reply.response.value));
      // Tells the bank that these alerts were seen. If that doesn't arrive, the next visit to the list sends it again.
      void ask(alertCodes, 'UPDATE_LAST_ACCESSED_TIME_ACTION', quietly()).catch(emptyFn);
    },
    buttons: { DEL_BTN: deleteAlerts },
  });

/** Defines a list of mail. The bank has a page and an action for each mailbox, and sends its rows under a different name. */
export const mailList = (
  widgetId: string,
  viewId: string,
  [page, action, functionCode, rows]: [string, string, string, string],
  buttons: Record<string, Button> = {},
): void =>
  messageList(widgetId, {
    open: ({ data }) => readerOf(viewId)!(data),
    params: () => ({ PAGE_CODE_TYPE: page, INPUT_ACTION: action, INPUT_FUNCTION_CODE: functionCode }),
    took(reply, start) {
      if (!(rows in reply)) return undefined;
      const mails = asList<Row>(reply[rows]);
      // Without a count these are all mails, whichever page was asked for.
      const isAll = reply.TOTAL_COUNT === undefined;
      return { ALL_RECORDS: isAll ? mails.slice(start) : mails, TOTAL_COUNT: isAll ? mails.length : reply.TOTAL_COUNT };
    },
    buttons: { ...buttons, DEL_BTN: (chosen) => deleteMails(chosen, widgetId) },
  });
