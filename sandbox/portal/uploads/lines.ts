/*
 * Shows approvers the contents of files that carry no payments. A list passes the reference from
 * its own parameter to linesOf, which finds the transaction, then the stored file, and parses it
 * anew each time. Whatever is absent or unreadable on that path ends in an empty list.
 */
import { form, list } from '../build';
import type { Call, Share } from '../share';
import { findTransaction, type Fields } from '../transactions';
import { Words } from '../words';
import { recordsIn } from './read';

// The lines of files that hold no payments, for their approvers.

const linesOf = ({ ledger, user }: Call, reference: unknown): { line: number; cells: string[] }[] => {
  // Takes the first file of the upload panel. Without a transaction or a file it is undefined, and
  // the lookup below finds nothing.
  const [file] = (findTransaction(ledger, user, reference)?.data.UPLOAD_FILE as Fields[] | undefined) ?? [];
  const stored = ledger.files.get(String(file?.enryptedFileName));
  const records = stored ? recordsIn(stored.file.name, stored.content) : [];
  return records instanceof Words ? [] : records;
};
/**
 * The widget's id must be that of a list below, which fills the panel.
 */
const lines = (id: string, widget: string): Share =>
  form({
    id,
    title: ['What the file holds', 'محتوى الملف'],
    items: [['WIDGETPANEL', widget, undefined, { widgetId: widget, maxNumLines: '10' }]],
  });

export const fileLines: Share[] = [
  lines('FORM_FILE_UPLOAD', 'FILEUPLOAD_DET_WIDGET'),
  lines('FORM_SYNP_FUPLOAD', 'FILE_UP_DETAILS'),
  list({
    widget: 'FILEUPLOAD_DET_WIDGET',
    title: ['Lines', 'الأسطر'],
    more: { FLD_TOOLS_LIST: '' },
    // Cells "77", "A", "B" become NUMBER "77" and MORE "A · B".
    rows: (call) =>
      linesOf(call, call.params.OD_F_REF_NO).map(({ line, cells: [NUMBER, ...more] }) => ({
        LINE_NO: String(line),
        NUMBER,
        MORE: more.join(' · '),
      })),
    columns: [
      ['NUMBER', ['Number', 'الرقم']],
      ['MORE', ['Holds', 'يحتوي']],
      ['LINE_NO', ['Line', 'السطر'], 'number'],
    ],
  }),
  list({
    widget: 'FILE_UP_DETAILS',
    title: ['Invoices', 'الفواتير'],
    more: { FLD_TOOLS_LIST: '' },
    // Cells count by position; the third is skipped on purpose by the empty place.
    rows: (call) =>
      linesOf(call, call.params.VYR_REF_NO).map(({ cells: [INVOICE_NUMBER, CURRENCY, , DUE, ITEM, QUANTITY, PRICE] }) => ({
        INVOICE_NUMBER,
        CURRENCY,
        DUE,
        ITEM,
        QUANTITY,
        PRICE,
      })),
    columns: [
      ['INVOICE_NUMBER', ['Invoice', 'الفاتورة']],
      // A price may have more decimals than its currency.
      ['PRICE', ['Price', 'السعر'], 'float'],
      ['CURRENCY', ['Currency', 'العملة']],
      ['QUANTITY', ['Quantity', 'الكمية'], 'number'],
      ['ITEM', ['Item', 'الصنف']],
      ['DUE', ['Due on', 'تاريخ الاستحقاق'], 'date'],
    ],
  }),
];
