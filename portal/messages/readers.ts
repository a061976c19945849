// What the rows of alerts, mail and transactions open.
import { VMHR } from '../../framework/core/registries';
import { openForm } from '../shell/open';
import type { Row } from '../../framework/binding';

/** A row as the lists pass it on; `deleteViewId` names the list from which a mail is deleted. */
export interface Message {
  data: Row;
  deleteViewId?: string;
}

/** Resolves when the user has closed the alert. */
export const alertview = async (message: Message, widgetId: string, actionId?: string): Promise<void> =>
  (await import('./alert')).readAlert(message.data, widgetId, actionId);

export const messageView = (WIDGET_ID: string, { data, deleteViewId }: Message): Promise<void> =>
  openForm(
    {
      form: 'FORM_MSG_DETAILS',
      container: 'MSG_DETAIL_WIN',
      mode: 'view',
      exit: 'CLOSE',
      fill: {
        SUBJECT: 'MAIL_SUBJECT',
        FROM_TO: 'FROM_TO',
        DATE: 'MAIL_DATE',
        SUBPRODUCT: 'MAIL_SUB_PRODUCT',
        TXN_REF_NUM: 'MAIL_RELNO',
        OD_STATUS: 'OD_STATUS',
        MAIL_CONTENT: 'MAIL_CONTENT',
      },
      extra: { mail: data, WIDGET_ID, deleteViewId },
    },
    data,
  );

/** A line of a statement opens its details, as its menu does. */
const openLine = (data: Row): unknown => VMHR.executeHandler('CNTX_INIT_TRAN_DET', { menuId: 'CNTX_INIT_TRAN_DET', record: { data } });

const readers: Record<string, (row: Row) => unknown> = {
  ALERT_VIEW: (data) => alertview({ data }, 'WGT_ALERT'),
  NOTIFY_VIEW: (data) => alertview({ data }, 'WGT_NOTIFY'),
  INBOX_VIEW: (data) => messageView('WGT_INBOX', { data, deleteViewId: 'INBOX_VIEW' }),
  SENT_MAIL_VIEW: (data) => messageView('WGT_SENT_MAIL', { data, deleteViewId: 'SENT_MAIL_VIEW' }),
  // The trash has alerts and mail.
  TRASH_VIEW: (data) => (data.MSG_ID ? alertview({ data }, 'WGT_TRASH') : messageView('WGT_TRASH', { data, deleteViewId: 'TRASH_VIEW' })),
  STMT_DETAIL_VIEW: openLine,
};

/** What a view's rows open. Those of other views open nothing, for they show all their details. */
export const readerOf = (viewId: string): ((row: Row) => unknown) | undefined =>
  Object.hasOwn(readers, viewId) ? readers[viewId] : undefined;
