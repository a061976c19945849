/*
 * Checks how the bank's column records become columns and how a row's raw values become the text
 * that people read. Most cases run a record through toColumns, then formatCell and cellText; the
 * rest look at titles, places, sort order and lists of properties. The bundles, decimal places and
 * preferences are shared state that has to be set before the first test, and a test that changes
 * them affects those after it.
 */
import { beforeAll, expect, test } from 'vitest';
import { setBundles } from '../core/bundles';
import { globalCurrency } from '../core/client-metadata/global-currency';
import { preferences } from '../core/preferences';
import { byPriority, cellText, formatCell, getSortable, nameCurrencies, placesOf, propertyRecords, toColumns } from './columns';

beforeAll(() => {
  setBundles({ ACC: { LBL_NAME: 'Account', PLAIN: 'Plain title', ACTIVITY_STATUS_RR: 'Sent back' }, CASH: { RA: 'For approval' } });
  globalCurrency.setCurrDecimalPlaceList({ EUR: '2', KWD: '3', JPY: '0' });
  preferences.setPreferences({ DATE_FORMAT: 'Y-m-d', AMOUNT: 'US' });
});

const withCurrency = { LINKED_SOURCE_CCY: 'CCY', FLD_APPEND_CURRENCY_MODE: 'SUFFIX' };

// Each row carries CCY "KWD", but a column without LINKED_SOURCE_CCY never reads it: "1234.5-"
// then gets two decimals, where the linked "-1234.5" gets the three of KWD. With a link but no
// mode, the currency still shows, because toColumns finds no CCY column on show.
test.each([
  ['string', {}, '007', '007'],
  ['date', {}, '31/12/2026', '2026-12-31'],
  ['amount', withCurrency, '9007199254740993.115', '9,007,199,254,740,993.115 KWD'],
  ['amount', { ...withCurrency, FLD_APPEND_CURRENCY_MODE: 'PREFIX' }, '-1234.5', 'KWD -1,234.500'],
  ['amount', { LINKED_SOURCE_CCY: 'CCY' }, '5', '5.000 KWD'],
  ['amount', { ...withCurrency, FLD_APPEND_CURRENCY_MODE: 'NONE' }, '5', '5.000'],
  ['amount', {}, '1,234.5670', '1,234.567'],
  ['amount', {}, '1234.5-', '-1,234.50'],
  ['eqamt', withCurrency, '1,234.5-', '-1,234.500 KWD'],
  ['amount', withCurrency, 'n/a', 'n/a KWD'],
  ['float', {}, '.123456', '0.123456'],
  ['amount', withCurrency, null, ''],
  ['percentage', {}, '.5', '0.5 %'],
  ['datetime', {}, '31/12/2026 14:05:09 PM', '2026-12-31 14:05'],
  ['translated', { FLD_RB_KEY: 'ACC' }, 'NAME', 'Account'],
  ['status', { FLD_RB_KEY: 'ACC' }, 'RR', 'Sent back'],
  ['status', {}, 'RA', 'For approval'],
  ['group', { FLD_RB_KEY: 'ACC' }, 'NAME::::12', 'Account : 12'],
  ['string', { FLD_TEMPLATE: '{C} in {CCY}' }, 'Paid', 'Paid in KWD'],
])('%s %j shows %s as "%s"', (FLD_DATA_TYPE, more, value, text) => {
  const [column] = toColumns([{ FLD_COLUMN_ID: 'C', FLD_DATA_TYPE, ...more }]);
  expect(cellText(formatCell(column, { C: value, CCY: 'KWD' }))).toBe(text);
});

test('a number of units is written in the format that the user has chosen for amounts', () => {
  // Only text with a decimal point is rewritten; "4000" would stay as it is, since a whole number
  // may be an ID.
  preferences.setPreferences({ AMOUNT: 'EURO' });
  const [column] = toColumns([{ FLD_COLUMN_ID: 'C', FLD_DATA_TYPE: 'float' }]);
  expect(formatCell(column, { C: '4000.000' }).text).toBe('4.000,000');
  // The next test expects "1,200", with the comma of the US format.
  preferences.setPreferences({ AMOUNT: 'US' });
});

test('amounts name their currency while its column is not on show', () => {
  const columns = toColumns([{ FLD_COLUMN_ID: 'C', FLD_DATA_TYPE: 'amount', LINKED_SOURCE_CCY: 'CCY' }, { FLD_COLUMN_ID: 'CCY' }]);
  const textWith = (shown: string[]) => {
    // This stores needsCurrency on the column itself, so it has to run before formatCell reads it.
    nameCurrencies(columns, columns, shown);
    // The bank may fill up the code with spaces.
    return cellText(formatCell(columns[0], { C: '1200', CCY: 'JPY ' }));
  };
  expect([textWith(['C']), textWith(['C', 'CCY'])]).toEqual(['1,200 JPY', '1,200']);
});

test('columns find their title and their place', () => {
  const record = (key: string, FLD_VISIBLE_IND: string, FLD_HIDDEN_IND: string) => ({
    FLD_COLUMN_ID: key,
    FLD_COLUMN_DISPLAY_NAME_KEY: key,
    FLD_VISIBLE_IND,
    FLD_HIDDEN_IND,
  });
  const records = [record('CONTEXT', 'Y', 'N'), record('NAME', 'Y', 'N'), record('PLAIN', 'Y', 'Y'), record('NOWHERE', 'N', 'N')];
  const columns = toColumns(records, 'ACC');
  // CONTEXT is dropped, as it holds no data. NAME is found as LBL_NAME, PLAIN under its bare key,
  // and NOWHERE has no text, so the key itself is the title.
  expect(columns.map(({ LIST_DATA }) => LIST_DATA)).toEqual(['Account', 'Plain title', 'NOWHERE']);
  const { shown, hidden, ignored } = placesOf(columns);
  expect([shown, hidden, ignored].map(([{ COL_ID }]) => COL_ID)).toEqual(['NAME', 'PLAIN', 'NOWHERE']);
});

test('the first column that ranks first sorts; priorities count as numbers', () => {
  // B and C both have sort position 1, so the earlier one wins, and its empty order leaves dir
  // out. Compared as text, "10" would come before "2"; C has no priority and drops out.
  const FLD_COLUMN_LIST = [
    { FLD_COLUMN_ID: 'A', FLD_PRIORITY: '10' },
    { FLD_COLUMN_ID: 'B', FLD_PRIORITY: '2', FLD_SORT_POSITION: '1', FLD_SORT_ORDER: '' },
    { FLD_COLUMN_ID: 'C', FLD_PRIORITY: '', FLD_SORT_POSITION: '1', FLD_SORT_ORDER: 'DESC' },
  ];
  expect(getSortable({ FLD_COLUMN_LIST })).toEqual({ sort: 'B' });
  expect(byPriority(FLD_COLUMN_LIST).map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID)).toEqual(['B', 'A']);
});

test('a list of properties shows names and values, even where the bank describes only the columns that its rows name', () => {
  // No record is called VALUE, so the two drawn columns are put in front and AMT is marked as not
  // visible.
  const columns = toColumns(
    propertyRecords([{ FLD_COLUMN_ID: 'AMT', FLD_DATA_TYPE: 'amount', FLD_VISIBLE_IND: 'Y', FLD_HIDDEN_IND: 'N' }]),
  );
  expect(placesOf(columns).shown.map(({ COL_ID, DATA_TYPE }) => [COL_ID, DATA_TYPE])).toEqual([
    ['PARTICULARS', ''],
    ['VALUE', 'property'],
  ]);
});
