/*
 * Runs one report twice through the portal, first with a filter on the currency and then with
 * nothing but the id that the ledger wrote for the first run, and expects equal rows from both.
 */
import { expect, test } from 'vitest';
import { portal } from '..';
import { openLedger } from '../ledger';
import { Phone } from '../test-client';
import { sources } from './books';

test('a report that is run again has the same conditions, though nobody has saved them', async () => {
  const ledger = openLedger();
  const phone = new Phone(portal({ ledger }));
  await phone.login('AMIRA');
  const run = (data: object) =>
    phone.ask('RUN_REPORT', {
      INPUT_PRODUCT: 'REPORTS',
      INPUT_SUB_PRODUCT: 'INFO',
      INPUT_FUNCTION_CODE: 'ACCRPT',
      PAGE_CODE_TYPE: 'RDF_CODE',
      JSON_DATA: JSON.stringify(data),
      JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
    });
  const [{ id: REPORT_ID }] = sources;
  const REPORT_FILTER_LIST = [{ FILTERCOLUMN: 'OD_CCY_CODE', FILTERCRITERIA: 'contains', DATA: 'USD' }];
  await run({ reportDetails: [{ REPORT_ID, REPORT_FILTER_LIST }] });
  const [{ id: REPORT_INSTANCE_ID }] = ledger.reports.written;
  await run({ REPORT_INSTANCE_ID });
  const [first, again] = ledger.reports.written.map(({ table }) => table.rows);
  // The count comes first, because two empty tables would also be equal and would prove nothing
  // about the filter.
  expect(first).toHaveLength(2);
  expect(again).toEqual(first);
});
