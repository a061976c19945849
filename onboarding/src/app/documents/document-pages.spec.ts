/*
 * Checks the rule by which a page calls its documents sufficient: each row holds the page, the
 * types given, the types demanded and the answer.
 */
import { addressProofs, passports } from './document-pages';

describe('what must be there before the applicant goes on', () => {
  it.each([
    [addressProofs, [], [], false],
    [addressProofs, ['COMPANY_ADDRESS'], [], true],
    [addressProofs, ['COMPANY_ADDRESS'], ['ADDRESS_PROOF'], false],
    [addressProofs, ['ADDRESS_PROOF'], ['ADDRESS_PROOF'], true],
    [addressProofs, ['ADDRESS_PROOF', 'COMPANY_ADDRESS'], ['ADDRESS_PROOF', 'COMPANY_ADDRESS'], true],
    [passports, ['PP2'], [], false],
    [passports, ['PP'], [], true],
  ])('%#: %j given, %j demanded', (page, given, demanded, enough) => {
    // Both lookups search the row's arrays; the bang holds because these two pages define the
    // optional rule.
    expect(
      page.needs!(
        (type) => given.includes(type),
        (type) => demanded.includes(type),
      ),
    ).toBe(enough);
  });
});
