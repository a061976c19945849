// What a row of alerts or mail opens.
import { openForm } from '../open';
import type { Row } from '../../../framework/binding';

/** A row as the lists hand it over; `deleteViewId` names the list from which a mail is deleted. */
interface Message {
  data: Row;
  deleteViewId?: string;
}

const read = (kind: 'ALERT' | 'MAIL', WIDGET_ID: string, { data, deleteViewId }: Message): Promise<void> =>
  openForm({
    container: `CONT_${kind}_MESSAGE`, form: `FORM_${kind}_MESSAGE`, mode: 'view', exit: 'CLOSE',
    set: { ...data, MESSAGE_ID: data.MSG_ID, WIDGET_ID }, extra: { ...data, deleteViewId },
  });

export const alertview = (message: Message, widgetId: string): Promise<void> => read('ALERT', widgetId, message);
export const messageView = (widgetId: string, message: Message): Promise<void> => read('MAIL', widgetId, message);

const readers: Record<string, (row: Row) => void> = {
  ALERT_VIEW: (data) => void alertview({ data }, 'WGT_ALERT'),
  NOTIFY_VIEW: (data) => void alertview({ data }, 'WGT_NOTIFY'),
  INBOX_VIEW: (data) => void messageView('WGT_INBOX', { data, deleteViewId: 'INBOX_VIEW' }),
  SENT_MAIL_VIEW: (data) => void messageView('WGT_SENT_MAIL', { data, deleteViewId: 'SENT_MAIL_VIEW' }),
};

/** Rows of other views open nothing: they show their details. */
export const readerOf = (viewId: string): ((row: Row) => void) | undefined => (Object.hasOwn(readers, viewId) ? readers[viewId] : undefined);
