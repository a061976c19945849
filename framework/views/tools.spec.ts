/*
 * Writes three rows as CSV and compares whole lines: the header, the quoting, the apostrophe
 * before a formula and the currency column behind the amount.
 */
import { expect, test } from 'vitest';
import { toColumns } from './columns';
import { toCsv } from './tools';

test('a saved list can be added up, and no text in it runs as a formula', () => {
  const columns = toColumns([
    { FLD_COLUMN_ID: 'TEXT', FLD_COLUMN_DISPLAY_NAME_KEY: 'Text' },
    { FLD_COLUMN_ID: 'SUM', FLD_COLUMN_DISPLAY_NAME_KEY: 'Sum', FLD_DATA_TYPE: 'amount', LINKED_SOURCE_CCY: 'CCY' },
  ]);
  // Invisible direction marks enclose the third formula; they must be gone and the apostrophe must
  // still come.
  const rows = [
    { TEXT: '=HYPERLINK("http://x")', SUM: '-1234.50', CCY: 'EUR' },
    { TEXT: 'Rent, May;=1+cmd', SUM: '', CCY: 'EUR' },
    { TEXT: '\u2068=1+cmd\u2069', SUM: '', CCY: '' },
  ];
  expect(toCsv({ title: '', columns, rows }).split('\r\n')).toEqual([
    'Text,Sum,LBL_CURRENCY',
    `"'=HYPERLINK(""http://x"")",-1234.50,EUR`,
    `"Rent, May;'=1+cmd",,EUR`,
    "'=1+cmd,,",
  ]);
});
