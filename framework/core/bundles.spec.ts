/*
 * Checks that texts received in turns are merged, and what each way of reading answers for a
 * missing key.
 */
import { expect, test } from 'vitest';
import { getTextFromBundle, PRB, setBundles, TRB } from './bundles';

test('a missing text shows its key in the portal and nothing in the framework', () => {
  setBundles({ CASH: { LBL_PAY: 'Pay' } });
  setBundles({ CASH: { LBL_DATE: 'Date' } });
  expect(TRB.getBundle(TRB.CASH)).toMatchObject({ LBL_PAY: 'Pay', LBL_DATE: 'Date' });
  // An ordinary object inherits "constructor", so this key shows that lookups skip the prototype.
  for (const key of ['LBL_NONE', 'constructor']) {
    expect(TRB.getBundle(TRB.CASH)[key]).toBe(key);
    expect(PRB.getBundleValue(PRB.CASH, key)).toBeUndefined();
    expect(getTextFromBundle('NONE', key)).toBe(key);
  }
});
