/*
 * Works out which cheque numbers are used, printed, stopped or free, from a fixed table of books
 * and the transactions in the ledger. It stores no result: numbered replays the print orders in
 * ledger order at each call, and the lists of printed cheques, the count of what is left and the
 * state of each cheque all rest on that replay. Stops are looked up separately through isStopped,
 * which serves both the state list and the test for a new stop. The order of the ledger's
 * transactions therefore decides which number a cheque gets.
 */
import type { Ledger } from '../ledger';
import { rowsOf, type Fields, type Transaction } from '../transactions';
import { isUnderWay } from '../approvals';
import { words, type Words } from '../words';

/** The numbers of one cheque book. */
interface Series {
  reference: string;
  account: string;
  first: number;
  last: number;
  /** How many of them somebody has presented. */
  paid: number;
}
const series: readonly Series[] = [
  { reference: 'S1001', account: '001204821901', first: 100001, last: 100050, paid: 12 },
  { reference: 'S1002', account: '001204821901', first: 200001, last: 200003, paid: 0 },
  { reference: 'S2001', account: '001204827730', first: 300001, last: 300025, paid: 3 },
  { reference: 'S9001', account: '002310450017', first: 700001, last: 700025, paid: 5 },
];

/** Companies send files of what is to be printed. */
const files: Record<string, Record<string, [payee: string, amount: string][]>> = {
  '001204821901': {
    'suppliers.txt': [
      ['Anatolia Packaging', '1250.00'],
      ['City Power', '318.40'],
      ['Warehouse rent', '4100.00'],
      ['Ice delivery', '96.20'],
      ['Rosa Blum', '75.00'],
    ],
    'refunds.txt': [
      ['Nile Textiles', '42.00'],
      ['Omar Haddad', '18.50'],
    ],
  },
  '001204827730': {
    'bonus.txt': [
      ['Rosa Blum', '500.00'],
      ['Omar Haddad', '500.00'],
    ],
  },
  '002310450017': { 'boats.txt': [['Tyne Sails', '812.00']] },
};

/**
 * Stops, printed cheques and print reports count only in this status. Taking up numbers does not
 * depend on it, as numbered shows.
 */
const done = ({ status }: Transaction): boolean => status === 'AH';
const ofKind = ({ transactions }: Ledger, subProduct: string): Transaction[] =>
  transactions.filter((each) => each.subProduct === subProduct);

/** A stopped cheque stays stopped: what was approved can't be taken back. */
export const isStopped = (ledger: Ledger, account: string, number: number): boolean =>
  ofKind(ledger, 'STPCHQ').some(
    (each) => done(each) && each.data.ACCOUNT_NO === account && Number(each.data.FROM) <= number && number <= Number(each.data.TO),
  );

export const seriesOf = (account: unknown): Series[] => series.filter((each) => each.account === account);
export const fileNames = (account: string): string[] => Object.keys(files[account] ?? {});

interface Printed extends Fields {
  CHEQUE_NO: string;
  ACCOUNT: string;
  FILE_NAME: string;
  PRINT_STATUS: string;
}

/** Each order takes the next numbers of its series. Those of a rejected one are lost, so that no other's change. */
function numbered(ledger: Ledger): { printed: Printed[]; next: Map<string, number> } {
  // Paid cheques are the front of a book, so numbering starts behind them: S1001 starts at 100001
  // + 12 = 100013.
  const next = new Map(series.map(({ reference, first, paid }) => [reference, first + paid]));
  const printed: Printed[] = [];
  for (const order of ofKind(ledger, 'CHQPRT')) {
    const { INPUT_DEBIT_ACCOUNT: account, FILE_NAME, WGT_REC, INSTRUMENT_SERIES, PRINT_ACTION } = order.data;
    // INSTRUMENT_SERIES carries the first number of the book, not its reference: 100001 finds
    // S1001. Both sides become text, so a number and a string match alike.
    const book = series.find(({ first }) => String(first) === String(INSTRUMENT_SERIES));
    // An RP order must be skipped before the rows are counted, or it would use up numbers and
    // shift those of later orders.
    if (!book || PRINT_ACTION === 'RP') continue;
    for (const row of rowsOf(WGT_REC)) {
      // The number is taken before the status is looked at. If a first order on S1001 has two rows
      // and still waits, it holds 100013 and 100014, and the next order starts at 100015 whatever
      // is decided.
      const number = next.get(book.reference)!;
      next.set(book.reference, number + 1);
      if (done(order))
        printed.push({
          ...row,
          CHEQUE_NO: String(number),
          ACCOUNT: String(account),
          FILE_NAME: String(row.FILE_NAME ?? FILE_NAME),
          PRINT_STATUS: 'PRINTED',
          ORDER: order.reference,
        });
    }
  }
  // Runs once all cheques have their numbers. Where several reports name the same cheque, the last
  // in the ledger wins.
  for (const { data } of ofKind(ledger, 'CQUPDT').filter(done)) {
    const reported = new Set(rowsOf(data.WGT_REC_TO_UPDATE).map(({ CHEQUE_NO }) => CHEQUE_NO));
    for (const cheque of printed) if (reported.has(cheque.CHEQUE_NO)) cheque.PRINT_STATUS = String(data.PRINT_STATUS);
  }
  return { printed, next };
}
export const printedCheques = (ledger: Ledger, account: string): Printed[] =>
  numbered(ledger).printed.filter(({ ACCOUNT }) => ACCOUNT === account);

/**
 * The cheques of a file that are still to be printed. Those that wait for approval are ordered already: a second cheque would pay the same
 * once more.
 */
export function unprinted(ledger: Ledger, account: string, fileName: string): Fields[] {
  const underWay = ofKind(ledger, 'CHQPRT').filter(
    ({ status, data }) => isUnderWay(status) && data.INPUT_DEBIT_ACCOUNT === account && data.PRINT_ACTION !== 'RP',
  );
  // CHEQUE_REF is what ties an ordered row to a line of a file, so it must be built the same way
  // as below.
  const ordered = new Set(underWay.flatMap(({ data }) => rowsOf(data.WGT_REC)).map(({ CHEQUE_REF }) => CHEQUE_REF));
  // An empty file name means all files of the account. The reference comes from the line's
  // position before filtering, so City Power stays suppliers.txt-2 even when the line above it is
  // already ordered.
  return Object.entries(files[account] ?? {})
    .filter(([name]) => !fileName || name === fileName)
    .flatMap(([FILE_NAME, cheques]) =>
      cheques.map(([PAYEE, AMOUNT], index) => ({ CHEQUE_REF: `${FILE_NAME}-${index + 1}`, PAYEE, AMOUNT, FILE_NAME })),
    )
    .filter(({ CHEQUE_REF }) => !ordered.has(CHEQUE_REF));
}

/** How many cheques each series has left. */
export const leftIn = (ledger: Ledger, { reference, last }: Series): number => last - numbered(ledger).next.get(reference)! + 1;

const states: Record<string, Words> = {
  paid: words('Paid', 'مدفوع'),
  stopped: words('Stopped', 'موقوف'),
  printed: words('Printed', 'مطبوع'),
  free: words('Not used', 'غير مستخدم'),
};
/** What became of each cheque of a series. */
export function chequesIn(ledger: Ledger, reference: string): Fields[] {
  const book = series.find((each) => each.reference === reference);
  if (!book) return [];
  // Built once outside the loop, so that the ledger isn't replayed for each cheque.
  const printed = new Set(numbered(ledger).printed.map(({ CHEQUE_NO }) => CHEQUE_NO));
  return Array.from({ length: book.last - book.first + 1 }, (_, index) => {
    const number = book.first + index;
    // The first match wins. In S1001 indexes 0 to 11 are paid, and a cheque both printed and
    // stopped shows as stopped.
    const state =
      index < book.paid ? 'paid' : isStopped(ledger, book.account, number) ? 'stopped' : printed.has(String(number)) ? 'printed' : 'free';
    return { CHEQUE_NO: String(number), STATUS: states[state] };
  });
}

/** Why the bank can't stop these. */
export function whyNotStopped(ledger: Ledger, account: string, first: number, last: number): Words | undefined {
  // One book must hold the whole run: 100050 to 200001 finds none, though both numbers exist.
  const book = seriesOf(account).find((each) => each.first <= first && last <= each.last);
  // A reversed run such as 100020 to 100015 does find its book, so the order of the ends needs its
  // own test.
  if (!book || !(first <= last)) return words('This account has no cheques with these numbers.', 'لا توجد لهذا الحساب شيكات بهذه الأرقام.');
  // Testing the first number is enough, because the paid ones are the lowest: in S1001, 100012 is
  // refused and 100013 passes.
  if (first < book.first + book.paid) return words(`Cheque ${first} has been paid already.`, `الشيك ${first} مدفوع بالفعل.`);
  // One stopped cheque refuses the whole run, and the lowest is named. The book found above bounds
  // the loop.
  for (let number = first; number <= last; number++) {
    if (isStopped(ledger, account, number)) return words(`Cheque ${number} is stopped already.`, `الشيك ${number} موقوف بالفعل.`);
  }
  return undefined;
}
