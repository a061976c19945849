import { ownAccounts } from '../accounts/balances';
import { accountRow } from '../data/accounts';
import { dateText } from '../dates';
import { pageOf } from '../lists';
import type { Call } from '../share';
import { transactionRow, visibleTo, type Fields } from '../transactions';
import { localised, words, type Pair } from '../words';
import type { Table } from '../files/table';

type Type = 'string' | 'amount' | 'date';
interface Source {
  id: string;
  name: Pair;
  /** The first name of a report that is made from it. */
  first: string;
  functionCode: string;
  columns: [id: string, title: Pair, type: Type][];
  rows(call: Call): Fields[];
}

/** What the bank can report. Users make reports of their own from it. */
export const sources: Source[] = [
  {
    id: 'SYS_ACCOUNTS',
    name: ['Account balances', 'أرصدة الحسابات'],
    first: 'AccountBalances',
    functionCode: 'ACCRPT',
    columns: [
      ['OD_ACC_NAME', ['Account', 'الحساب'], 'string'],
      ['OD_ACC_TYPE_2', ['Kind', 'النوع'], 'string'],
      ['OD_CCY_CODE', ['Currency', 'العملة'], 'string'],
      ['CURR_AVAIL_BAL_AMT', ['Available', 'المتاح'], 'amount'],
    ],
    rows: (call) => ownAccounts(call).map(accountRow),
  },
  {
    id: 'SYS_TRANSACTIONS',
    name: ['Transactions', 'المعاملات'],
    first: 'Transactions',
    functionCode: 'TXNRPT',
    columns: [
      ['ACTION_DISPVAL', ['Kind', 'النوع'], 'string'],
      ['TXN_TO', ['To', 'إلى'], 'string'],
      ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount'],
      ['TXN_CCY', ['Currency', 'العملة'], 'string'],
      ['OD_MAKER_DATE', ['Made on', 'تاريخ الإنشاء'], 'date'],
      ['STATUS_DESC', ['Status', 'الحالة'], 'string'],
    ],
    rows: ({ ledger, user }) => ledger.transactions.filter((each) => visibleTo(user, each)).map(transactionRow),
  },
];

/** A report that a user has put together. */
export interface OwnReport {
  id: string;
  owner: string;
  source: string;
  name: string;
  data: Fields;
  schedule?: Fields;
}

export interface WrittenReport {
  id: string;
  owner: string;
  report: string;
  name: string;
  format: string;
  writtenOn: string;
  /** What was asked for, whether saved or not: when it is run again, the report has the same conditions and order. */
  data: Fields;
  table: Table;
}

const text = (value: unknown): string => String(value ?? '');

/** The rows as the definition wants them, filtered and sorted. The first column counts most, so it is sorted by last. */
function tableOf(call: Call, { columns, rows }: Source, name: string, data: Fields): Table {
  const { language } = call.user;
  const filters = ((data.REPORT_FILTER_LIST ?? []) as Fields[]).filter(({ DATA }) => DATA !== 'null');
  const params: Record<string, string> = { COLUMN_COUNT: String(filters.length), start: '0', limit: '100000' };
  filters.forEach(({ FILTERCOLUMN, FILTERCRITERIA, DATA }, index) =>
    Object.assign(
      params,
      Object.fromEntries(
        Object.entries({
          FIELD: FILTERCOLUMN,
          CONSTRAINT: FILTERCRITERIA,
          VALUE_TXT: DATA,
          VALUE_DATE: text(DATA).includes('/') ? DATA : '',
          // Where lists look when one day is asked for.
          VALUE_TIME: DATA,
        }).map(([part, value]) => [`FILTER${index + 1}_${part}`, text(value)]),
      ),
    ),
  );
  const found = [data.REPORT_SORT_BY_COLS ?? []]
    .flat()
    .flatMap((each) => text(each).split(','))
    .filter(Boolean)
    .toReversed()
    .reduce(
      (sorted: Fields[], sort) => pageOf(sorted, { sort, start: '0', limit: '100000' }, language).ALL_RECORDS,
      pageOf(rows(call), params, language).ALL_RECORDS,
    );
  return {
    title: name,
    language,
    headings: columns.map(([, title]) => words(...title).in(language)),
    isNumber: columns.map(([, , type]) => type === 'amount'),
    rows: found.map((row) => columns.map(([id]) => text(localised(row[id], language)))),
  };
}

export function write(call: Call, source: Source, report: string, name: string, data: Fields): WrittenReport {
  const {
    ledger: { reports },
    user,
  } = call;
  const written = {
    id: String(41_000 + reports.written.length + 1),
    owner: user.id,
    report,
    name,
    format: text(data.REPORT_FORMAT) || 'PDF',
    writtenOn: dateText(new Date()),
    data,
    table: tableOf(call, source, name, data),
  };
  reports.written.push(written);
  return written;
}
