import { findAccount } from '../booking';
import type { Account } from '../data/accounts';
import { isAccount } from '../data/banks';
import { amountText, decimalPlaces, unitsOf } from '../money';
import type { Call } from '../share';
import type { FileLine } from '../transactions';
import { words, Words, type Pair } from '../words';

/** What the bank has read in a file. */
interface ReadFile {
  lines: FileLine[];
  good: number;
  /** The sum of the lines without faults, in smallest units. */
  sum: number;
  debit: Account;
  /** The day of payment, if the file names it. */
  day?: string;
}

export interface FileRecord {
  /** The number of its line in the file, as an editor counts. */
  line: number;
  cells: string[];
}

const entities: { [name: string]: string } = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" };
const plain = (text: string): string => text.replace(/&(amp|lt|gt|quot|apos);/g, (_, name) => entities[name]).trim();

/** Elements that hold nothing but texts are its records. */
const inXml = (text: string): FileRecord[] => {
  let [line, from] = [1, 0];
  return [...text.matchAll(/<([\w:-]+)[^<>]*>\s*((?:<([\w:-]+)[^<>]*>[^<]*<\/\3>\s*)+)<\/\1>/g)].map(({ 2: inside, index }) => {
    line += text.slice(from, index).split('\n').length - 1;
    from = index;
    return { line, cells: [...inside.matchAll(/>([^<]*)<\//g)].map(([, cell]) => plain(cell)) };
  });
};

/** Text in quotes is one cell, whatever it holds: "1,250.00" is not a 1 with something after it. */
const cellsIn = (row: string, sign: string): string[] =>
  [...(row + sign).matchAll(new RegExp(` *"((?:[^"]|"")*)" *[${sign}]|([^${sign}]*)[${sign}]`, 'g'))].map(([, quoted, bare]) =>
    (quoted?.replaceAll('""', '"') ?? bare).trim(),
  );

/** A table as text. Most programs separate cells by commas, others by a sign that isn't the country's decimal sign. */
function inTable(text: string): FileRecord[] {
  const unquoted = text.replace(/"[^"\r\n]*"/g, '');
  const separator = ['\t', ';', '|'].find((sign) => unquoted.includes(sign)) ?? ',';
  return text
    .split(/\r\n?|\n/)
    .map((row, index) => ({ line: index + 1, cells: cellsIn(row, separator) }))
    .filter(({ cells }) => cells.some(Boolean));
}

/** IBANs have two check digits: with one wrong digit, or two in the wrong order, they don't fit. */
export const isAccountNumber = (text: string): boolean => /^\d{8,20}$/.test(text) || isAccount(text.slice(0, 2), text);

const faults: { [fault: string]: Words } = Object.fromEntries(
  Object.entries<Pair>({
    cells: ['Something is missing: a line needs account, name and amount', 'ينقص شيء: يحتاج السطر إلى حساب واسم ومبلغ'],
    more: [
      'This is more than account, name and amount: is there a comma in one of them?',
      'أكثر من حساب واسم ومبلغ: هل توجد فاصلة داخل أحدها؟',
    ],
    account: ['There is no such account number', 'رقم الحساب غير صحيح'],
    same: ['This is the account that the file is paid from', 'هذا هو الحساب الذي يُدفع منه الملف'],
    name: ['The name is missing or too long', 'الاسم غير موجود أو طويل جداً'],
    amount: [
      'This is no amount in the account’s currency: is there a comma where a point belongs?',
      'المبلغ غير صحيح بعملة الحساب: هل كُتبت فاصلة بدل النقطة؟',
    ],
  }).map(([fault, text]) => [fault, words(...text)]),
);

/** The amount in smallest units; nothing if the text is no amount. */
function amountIn(text: string, currency: string): number | undefined {
  const places = Number(decimalPlaces[currency]);
  // "10,000" may mean ten dinars or ten thousand: some people write the three decimals after a comma.
  if (places === 3 && /^\d{1,3},\d{3}$/.test(text)) return undefined;
  const amount = /^(\d{1,12}|\d{1,3}(,\d{3}){1,3})(\.(\d+))?$/.exec(text);
  return amount && (amount[4] ?? '').length <= places ? unitsOf(text, currency) : undefined;
}

function faultOf([account = '', name = '', amount = '', ...more]: string[], { number, currency }: Account): Words | undefined {
  if (more.some(Boolean)) return faults.more;
  if (!(account && amount)) return faults.cells;
  if (!isAccountNumber(account)) return faults.account;
  if (account.endsWith(number)) return faults.same;
  if (!name || name.length > 70) return faults.name;
  return amountIn(amount, currency) ? undefined : faults.amount;
}

const refusals = {
  unreadable: words(
    'The bank can’t read this file: it is no text in UTF-8, whatever it is called. Save the table as text with the encoding UTF-8 and choose it again.',
    'تعذر على البنك قراءة الملف: ليس نصاً بترميز UTF-8 مهما كان اسمه. احفظ الجدول كنص بترميز UTF-8 واختره من جديد.',
  ),
  empty: words('The file holds no payments.', 'لا يحتوي الملف على أي مدفوعات.'),
  head: words('The first line must name the account to pay from and the day.', 'يجب أن يذكر السطر الأول حساب الدفع والتاريخ.'),
  account: words('Choose the account to pay from.', 'اختر الحساب الذي ستدفع منه.'),
  total: words(
    'The file’s own total is missing or differs from its payments. Some of them may have got lost.',
    'إجمالي الملف غير موجود أو لا يطابق مدفوعاته. ربما فُقد بعضها.',
  ),
  long: words('A file can hold at most 20,000 payments.', 'يمكن أن يحتوي الملف على 20,000 دفعة كحد أقصى.'),
};
const mostLines = 20_000;

const typeOf = (fileName: string): string => fileName.split('.').at(-1)!.toLowerCase();

/** Programs that write UTF-16 put a mark before it. */
export function textIn(content: ArrayBuffer): string {
  const [first, second] = new Uint8Array(content);
  const encoding = first === 0xff && second === 0xfe ? 'utf-16le' : first === 0xfe && second === 0xff ? 'utf-16be' : 'utf-8';
  return new TextDecoder(encoding).decode(content);
}

/** The lines of any file that holds a table, or why there are none. */
export function recordsIn(fileName: string, content: string): FileRecord[] | Words {
  // Signs that replace bytes which are no text. With one of them in a name, somebody else could be paid.
  if (/[\0\uFFFD]/.test(content)) return refusals.unreadable;
  const records = (typeOf(fileName) === 'xml' ? inXml : inTable)(content);
  return records.length > mostLines ? refusals.long : records;
}

/** The last line has the total of the file, so that a cut file is noticed. It also counts payments with faults. */
function isWholeSum(records: FileRecord[], totals: FileRecord[], currency: string): boolean {
  const amounts = records.map(({ cells }) => amountIn(cells[2] ?? '', currency));
  const known = amounts.reduce<number>((sum, amount = 0) => sum + amount, 0);
  const total = totals.length === 1 ? amountIn(totals[0].cells[1] ?? '', currency) : undefined;
  // If an amount can't be read, the others must not exceed the total.
  return total !== undefined && (amounts.includes(undefined) ? total >= known : total === known);
}

const withoutKind = (cells: string[]): string[] => (cells[0] === 'EDR' ? cells.slice(1) : cells);

/** Reads the payments of a file, or says why it can't. `isWhole`: its first line names the account to pay from and the day. */
export function readPayments({ ledger, user }: Call, fileName: string, content: string, from: unknown, isWhole: boolean): ReadFile | Words {
  const type = typeOf(fileName);
  let records = recordsIn(fileName, content);
  if (records instanceof Words) return records;
  // The first line of a salary file may begin like its payments, or with the account itself.
  const [account, day = ''] = isWhole ? withoutKind(records.shift()?.cells ?? []) : [String(from ?? '')];
  const totals = type === 'sif' ? records.filter(({ cells }) => cells[0] === 'SCR') : [];
  if (type === 'sif')
    records = records.filter(({ cells }) => cells[0] === 'EDR').map(({ line, cells }) => ({ line, cells: withoutKind(cells) }));
  const debit = findAccount(ledger, user.gcif, account);
  if (!debit || (isWhole && !/^\d{2}\/\d{2}\/\d{4}$/.test(day))) return isWhole ? refusals.head : refusals.account;
  // The headings of the columns.
  if (records[0] && !/\d/.test(records[0].cells.join(''))) records.shift();
  if (!records.length) return refusals.empty;
  const lines = records.map(({ line, cells }): FileLine => {
    const [ACCOUNT = '', NAME = '', amount = ''] = [cells[0]?.replaceAll(' ', ''), ...cells.slice(1)];
    const FAULT = faultOf([ACCOUNT, ...cells.slice(1)], debit);
    const known = amountIn(amount, debit.currency);
    return {
      LINE_NO: String(line),
      ACCOUNT,
      NAME,
      // An amount that can't be read stays empty: written in another way, it would look like a real one.
      AMOUNT: known === undefined ? '' : amountText(known, debit.currency),
      CURRENCY: debit.currency,
      FAULT,
    };
  });
  const good = lines.filter(({ FAULT }) => !FAULT);
  const sum = good.reduce((total, { AMOUNT }) => total + unitsOf(AMOUNT, debit.currency), 0);
  if (type === 'sif' && !isWholeSum(records, totals, debit.currency)) return refusals.total;
  return { lines, good: good.length, sum, debit, day: day || undefined };
}
