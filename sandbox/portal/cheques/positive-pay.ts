/*
 * Lets a company send the bank a file about its cheques, confirm it, and look at it again later.
 * The submission passes the check on the file name and then goes to the shared handling of
 * unconfirmed transactions, which also supplies the other replies. The transaction keeps a
 * reference to the upload, not its lines, so the count and the details are each read anew from the
 * ledger's stored file. Reading can yield a message in place of records, and both readers have to
 * tell the two apart.
 */
import { clear, container, form, list, needed, type Codes } from '../build';
import type { Ledger } from '../ledger';
import type { Answer, Rows, Share } from '../share';
import { findTransaction, statusNames, visibleTo, type Fields } from '../transactions';
import { unconfirmed } from '../unconfirmed';
import { recordsIn } from '../uploads/read';
import { words, Words, type Pair } from '../words';

/**
 * The same codes serve the unconfirmed transaction and the three containers. The list of files
 * selects by the second one, POSPAY.
 */
const codes: Codes = ['PAYMNT', 'POSPAY', 'BULKUP', 'POS_UPLOAD'];
/**
 * Used twice: as choices in the form, and in details to turn the stored code back into words.
 */
const purposes: Record<string, Pair> = {
  ISSUED: ['Cheques we have written', 'شيكات أصدرناها'],
  CANCELLED: ['Cheques we have taken back', 'شيكات ألغيناها'],
};
const types: Record<string, Pair> = { CSV: ['Table (csv)', 'جدول (csv)'], TXT: ['Text (txt)', 'نص (txt)'] };

/**
 * Returns either an array of records or a Words object with the reason why the file can't be read.
 * Callers must test for Words before using length or looping.
 */
const chequesIn = (ledger: Ledger, { FILE_UPLOAD }: Fields) => {
  // A missing upload counts as an empty list, and just the first file is looked at.
  const [sent] = (FILE_UPLOAD as Fields[] | undefined) ?? [];
  // Without an upload the key is the text 'undefined'. The property name has to be spelled exactly
  // as here, since it is read from the data that was sent.
  const stored = ledger.files.get(String(sent?.enryptedFileName));
  // A file that isn't stored gives no records, which looks the same as an empty file, not as an
  // unreadable one.
  return stored ? recordsIn(stored.file.name, stored.content) : [];
};

const kept = unconfirmed({
  formId: 'FORM_POS_PAY',
  codes,
  name: words('Positive pay', 'الدفع الإيجابي'),
  // Adds what the form itself doesn't know to the transaction. An unreadable file counts as '0'
  // lines, and a file with three records gives '3'; the count is stored as text.
  more({ params, data, ledger }) {
    const cheques = chequesIn(ledger, data);
    return { FILE_NAME: params.FILE_NAME, FILE_SIZE: params.SIZE, FILE_LINES: cheques instanceof Words ? '0' : String(cheques.length) };
  },
});
/**
 * Accepts names ending in .csv or .txt in either case, so 'MAY.CSV' passes and 'may.xlsx' doesn't.
 * A rejected file still answers success 'true', with the failure in FILE_STATUS, and nothing is
 * submitted. In the replies this must stand after the spread of kept, or the unchecked version
 * would take its place.
 */
const register: Answer = (call) =>
  /\.(csv|txt)$/i.test(call.params.FILE_NAME) ? kept['SUBMIT POSPAY'](call) : { success: 'true', FILE_STATUS: 'FAIL' };

/**
 * Last ledger entry first. The filter runs before toReversed, so the ledger's array isn't changed.
 */
const files: Rows = ({ ledger, user }) =>
  ledger.transactions
    .filter((each) => each.subProduct === 'POSPAY' && visibleTo(user, each))
    .toReversed()
    .map((each) => ({
      TXN_REF_NUM: each.reference,
      FILE_NAME: each.data.FILE_NAME,
      STATUS_DESC: statusNames[each.status],
      MADE_ON: each.madeOn,
    }));
/**
 * Turns one file into rows of name and value: first the facts, then its contents.
 */
const details: Rows = ({ params, ledger, user }) => {
  const file = findTransaction(ledger, user, params.REF_NO);
  // A code without an entry is shown as it is: CSV becomes 'Table (csv)', but a value such as
  // 'XML' stays 'XML'.
  const known = (value: unknown, names: Record<string, Pair>): unknown => (names[String(value)] ? words(...names[String(value)]) : value);
  const facts: [Pair, unknown][] = file
    ? [
        [['File', 'الملف'], file.data.FILE_NAME],
        [['For', 'الغرض'], known(file.data.FILE_FOR, purposes)],
        [['Type', 'النوع'], known(file.data.FILE_TYPE, types)],
        [['Size in bytes', 'الحجم بالبايت'], file.data.FILE_SIZE],
        [['Status', 'الحالة'], statusNames[file.status]],
      ]
    : [];
  // If the transaction isn't found, both facts and cheques stay empty, and the list has no rows
  // instead of failing.
  const cheques = file ? chequesIn(ledger, file.data) : [];
  // An unreadable file adds a single row with the reason. Otherwise there is one row for each
  // record, under the line number that the reader gave it.
  if (cheques instanceof Words) facts.push([['Problem', 'مشكلة'], cheques]);
  else for (const { line, cells } of cheques) facts.push([[`Line ${line}`, `السطر ${line}`], cells.join(' · ')]);
  return facts.map(([name, value]): Fields => ({ NAME: words(...name), VALUE: value }));
};

/** Files that say which cheques the bank is to pay. */
export const positivePay: Share[] = [
  form({
    id: 'FORM_POS_PAY',
    title: ['Tell the bank about cheques', 'إبلاغ البنك بالشيكات'],
    about: { to: 'FILE_NAME', from: [], amount: [], also: ['FILE_FOR', 'FILE_TYPE', 'FILE_LINES'] },
    items: [
      ['COMBO', 'FILE_FOR', ['File for', 'الملف بخصوص'], needed({ choices: purposes, includeSelectInd: 'Y' })],
      ['COMBO', 'FILE_TYPE', ['File type', 'نوع الملف'], needed({ choices: types, includeSelectInd: 'Y' })],
      ['UPLOADPANEL', 'FILE_UPLOAD', ['File', 'الملف'], needed({ maxFileSize: 5242880 })],
      ['HIDDEN', 'FILE_NAME'],
      ['HIDDEN', 'FILE_LINES', ['Lines', 'عدد الأسطر']],
    ],
  }),
  container({
    id: 'CONTAINER_POSPAY',
    form: 'FORM_POS_PAY',
    codes,
    buttons: { SUBMIT: { label: ['Continue', 'متابعة'], action: 'SUBMIT' }, CLEAR: clear },
  }),
  container({
    id: 'CONTAINER_POSPY',
    form: 'FORM_POS_PAY',
    codes,
    exit: 'CUSTOM',
    bundle: 'CONTAINER_POSPY',
    buttons: {
      CONFIRM: { label: ['Send', 'إرسال'], action: 'SAVE_TXN' },
      BACK: { label: ['Back', 'رجوع'], negative: true },
      CANCEL: { label: ['Drop', 'إلغاء'], negative: true },
    },
  }),
  form({
    id: 'FORM_POSPAY_FILE',
    title: ['File', 'الملف'],
    items: [['WIDGETPANEL', 'WGT_POSPAY_DETAIL', undefined, { widgetId: 'WGT_POSPAY_DETAIL' }]],
  }),
  container({ id: 'CONTAINER_POSPAY_FILE', form: 'FORM_POSPAY_FILE', codes, exit: 'CLOSE', buttons: {} }),
  list({
    widget: 'WGT_POSPAY_DETAIL',
    title: ['File', 'الملف'],
    columns: [
      ['NAME', ['What', 'البيان']],
      ['VALUE', ['Value', 'القيمة']],
    ],
    rows: details,
    more: { FLD_TOOLS_LIST: '' },
  }),
  list({
    widget: 'WGT_POSPAY_FILES',
    title: ['Files about cheques', 'ملفات الشيكات'],
    rows: files,
    columns: [
      ['FILE_NAME', ['File', 'الملف']],
      ['STATUS_DESC', ['Status', 'الحالة']],
      ['MADE_ON', ['Sent on', 'تاريخ الإرسال'], 'date'],
    ],
    menu: { POSPAY_FILE_DETAIL: ['Details', 'التفاصيل'] },
  }),
  {
    replies: { ...kept, 'SUBMIT POSPAY': register },
    texts: {
      CASH: {
        'Please select File For': ['Please select File For', 'يرجى اختيار الغرض من الملف'],
        'Please select File Type': ['Please select File Type', 'يرجى اختيار نوع الملف'],
        Error: ['Error', 'خطأ'],
        'Invalid File.Please Upload again.': ['Invalid File.Please Upload again.', 'ملف غير صالح. يرجى تحميله مرة أخرى.'],
        ERR_ONE_FILE: ['Send one file at a time.', 'أرسل ملفاً واحداً في كل مرة.'],
        'Positive Pay': ['Positive Pay', 'الدفع الإيجابي'],
        'Positive Pay File Upload has been submitted successfully': [
          'Positive Pay File Upload has been submitted successfully',
          'تم إرسال ملف الدفع الإيجابي بنجاح',
        ],
      },
    },
  },
];
