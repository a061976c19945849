// Lists that the phone shows in groups, one for each day.
import { binding } from '../../../framework/core/binding';
import { VMHR } from '../../../framework/core/registries';
import { isEmpty } from '../../../framework/core/vyr';
import { readerOf } from '../../messages/readers';
import { opener } from '../open';
import type { DrawnTemplate, Row } from '../../../framework/binding';
import type { ColumnRecord } from '../../../framework/views/model';

/** Widget -> the column with a date and a time. */
const timestamps = {
  WGT_ALERT: 'STR_MESSAGE_TS',
  WGT_NOTIFY: 'STR_MESSAGE_TS',
  WGT_STMT_DETAIL: 'TXN_DATE',
  WGT_DEPOSIT_TXN: 'TRANSACTION_DATE',
  WGT_LOAN_TXN: 'res_Txn_Dt',
  WGT_CARD_TXN_SUMMARY: 'TXN_DT',
  WGT_INBOX: 'MESSAGE_STR_TS',
  WGT_SENT_MAIL: 'MESSAGE_STR_TS',
  WGT_TRASH: 'MESSAGE_STR_TS',
};

const timeColumn: ColumnRecord = {
  FLD_COLUMN_ID: 'ALERT_TIME',
  FLD_DATA_TYPE: 'string',
  FLD_VISIBLE_IND: 'Y',
  FLD_CHANNEL_ID: 'M',
  FLD_PRIORITY: '5',
};

/** "12/03/2021 10:15:00" becomes a date and a time; a date alone stays as it is. */
function splitTimestamp(row: Row, column: string): void {
  if (isEmpty(row[column])) return;
  const [date, time] = String(row[column]).split(' ');
  if (time) Object.assign(row, { [column]: date, ALERT_TIME: time });
}

for (const [widget, column] of Object.entries(timestamps)) {
  VMHR.registerHandler(widget, (drawn: DrawnTemplate) => {
    const { records, MVobj } = drawn;
    for (const row of records) splitTimestamp(row, column);
    // The view's own description outlives the drawing: only this one gets the time.
    const columns = [...(MVobj.vmd?.VIEW_MD?.FLD_COLUMN_LIST ?? []), timeColumn];
    const read = readerOf(MVobj.viewId);
    binding().drawGroupedList?.({ ...drawn, columns, groupBy: column, open: read && ((row: Row) => opener(() => read(row))({})) });
  });
}
