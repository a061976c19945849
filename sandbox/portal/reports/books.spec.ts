/*
 * Checks with a fresh ledger that filtering a report by one day gives the same rows as picking
 * that day's rows out of the unfiltered report.
 */
import { expect, test } from 'vitest';
import { openLedger } from '../ledger';
import type { Call } from '../share';
import { sources, write } from './books';

test('a report about one day holds all transactions of that day', () => {
  const ledger = openLedger();
  const call = { ledger, user: ledger.users[0], params: {} } as unknown as Call;
  const transactions = sources.find(({ id }) => id === 'SYS_TRANSACTIONS')!;
  const rowsOf = (...REPORT_FILTER_LIST: object[]) => write(call, transactions, '', 'Made', { REPORT_FILTER_LIST }).table.rows;
  // Index 4 is OD_MAKER_DATE, the fifth column of SYS_TRANSACTIONS; moving the columns there
  // breaks this test.
  const day = rowsOf()[0][4];
  expect(rowsOf({ FILTERCOLUMN: 'OD_MAKER_DATE', FILTERCRITERIA: 'dtEquals', DATA: day })).toEqual(
    rowsOf().filter((row) => row[4] === day),
  );
});
