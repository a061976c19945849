// Lists of alerts and of mail: several may show the same messages, in windows, too.
import { binding, isOnPhone } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { emptyFn } from '../../framework/core/vyr';
import { formatNumber } from '../../framework/forms/formats';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { ask, save, showFailure, text, told, type Codes } from '../shell/ask';
import { defineList } from '../shell/list';
import { alertCodes, quietly } from './codes';
import { alertview, readerOf, type Message } from './readers';
import type { Apps } from '../../framework/views/widget-loader';
import type { Row } from '../shell/form';

/** With what each asks when the bank has news, beside its usual request. */
const onShow = new Map<MultiView, Row>();
const isAlerts = (asksWith: Row): boolean => 'INPUT_ACTION' in asksWith;

export const areAlertsOnShow = (): boolean => [...onShow.values()].some(isAlerts);

/** They go on asking in this way, for their later pages too. */
export function refreshLists(severity?: string): void {
  for (const [list, asksWith] of onShow)
    list.refresh(quietly({ ...asksWith, ...(severity && isAlerts(asksWith) && { SEVERITY_SELECTED: severity }) }));
}

const isUnread = ({ READ_FLAG }: Row): boolean => READ_FLAG === 'false';

interface Listed {
  ALL_RECORDS?: Row[];
  ADDITIONAL_DATA?: { UNREAD_COUNT?: string };
}

/** The lists' own titles, and how many unread alerts they say. */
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

/** The bank knows how many there are on all pages. */
const unreadIn = ({ ALL_RECORDS = [], ADDITIONAL_DATA }: Listed): number =>
  Number(ADDITIONAL_DATA?.UNREAD_COUNT ?? ALL_RECORDS.filter((row) => row && isUnread(row)).length);

/** The bank has noted that the user has read one. A phone's list would lose its place by a reload, and draws the row alone. */
export function showRead(): void {
  if (!isOnPhone()) return refreshLists();
  for (const [list, asksWith] of onShow) if (isAlerts(asksWith)) showCount(list as Apps, (before) => before - 1);
}

type Button = (rows: Row[], list: MultiView) => unknown;
interface MessageList {
  open(message: Message): unknown;
  /** Columns that open a message; without them all do. */
  opens?: readonly string[];
  asksWith?: Row;
  params?: () => Row;
  /** What the reply says beside its rows, or where its rows stand. */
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

/** Says that they are gone when they are. What the bank refuses to delete stays where it is. */
export async function remove(codes: Codes, action: string, key: 'MSG_ID' | 'MAIL_ID', rows: Row[], more: Row = {}): Promise<void> {
  if (!rows.length) return void told({ dialogType: 'ERROR', title: text('LBL_MESSAGE'), message: text('ERR_MSG_DELETE_NO_REC') });
  const chosen = rows.map((row) => (row[key] ? { [key]: row[key] } : { MSG_ID: row.MSG_ID }));
  await save(codes, action, { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: chosen }), ...more });
  refreshLists();
  binding().showNotice?.({ messages: text('LBL_MESSAGES_DELETED', TRB.CUSER) });
}

export const deleteAlerts = (rows: Row[]): Promise<void> =>
  remove({ ...alertCodes, page: 'ALERT_LIST_VIEW' }, 'DELETE_ACTION', 'MSG_ID', rows);
/** From the trash they are gone for good. */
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
      // What is on the screen isn't news any more. If that gets lost, the next look at the list says it again.
      void ask(alertCodes, 'UPDATE_LAST_ACCESSED_TIME_ACTION', quietly()).catch(emptyFn);
    },
    buttons: { DEL_BTN: deleteAlerts },
  });

/** The bank keeps each box of mail under a function of its own, and sends its rows under a name of their own. */
export const mailList = (
  widgetId: string,
  viewId: string,
  [page, action, rows]: [string, string, string],
  buttons: Record<string, Button> = {},
): void =>
  messageList(widgetId, {
    open: ({ data }) => readerOf(viewId)!(data),
    params: () => ({ PAGE_CODE_TYPE: page, INPUT_ACTION: action }),
    took: (reply) => reply[rows] && { ALL_RECORDS: reply[rows], TOTAL_COUNT: reply.TOTAL_COUNT },
    buttons: { ...buttons, DEL_BTN: (chosen) => deleteMails(chosen, widgetId) },
  });
