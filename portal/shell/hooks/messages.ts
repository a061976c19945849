// What a row of alerts, mail or transactions opens.
import { VMHR } from '../../../framework/core/registries';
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

/** A line of a statement opens what its menu calls the details. */
const openLine = (data: Row): unknown => VMHR.executeHandler('CNTX_INIT_TRAN_DET', { menuId: 'CNTX_INIT_TRAN_DET', record: { data } });

const readers: Record<string, (row: Row) => unknown> = {
  ALERT_VIEW: (data) => void alertview({ data }, 'WGT_ALERT'),
  NOTIFY_VIEW: (data) => void alertview({ data }, 'WGT_NOTIFY'),
  INBOX_VIEW: (data) => void messageView('WGT_INBOX', { data, deleteViewId: 'INBOX_VIEW' }),
  STMT_DETAIL_VIEW: (data) => openLine(data), WGT_ACCOUNT_TXN_SUM_VIEW: (data) => openLine(data),
  SENT_MAIL_VIEW: (data) => void messageView('WGT_SENT_MAIL', { data, deleteViewId: 'SENT_MAIL_VIEW' }),
};

/** Rows of other views open nothing: they show their details. */
export const readerOf = (viewId: string): ((row: Row) => unknown) | undefined => (Object.hasOwn(readers, viewId) ? readers[viewId] : undefined);
