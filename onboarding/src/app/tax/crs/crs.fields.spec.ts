/*
 * Tests the rules between the fields of the tax form: when a reason may replace the number, when
 * it needs an explanation, and who must name a controlling person. Each test makes its own form
 * with `crsForm` and fills it by patching.
 */
import { crsForm } from './crs.fields';

const person = { country_of_tax_residence: 'AE' };
/**
 * Class '3' does not call for a controlling person, so in the table below validity depends on the
 * person's row alone.
 */
const company = { legal_name: 'Cedar Trading', country_of_incorporation: 'AE', entity_type: '3' };

describe('the tax self-certification', () => {
  test.each([
    ['a number', { tin: '100200300' }, true],
    ['neither number nor reason', {}, false],
    ['blanks instead of a number', { tin: '   ' }, false],
    ['a country without numbers', { reason: 'Reason A' }, true],
    ['a reason that needs an explanation', { reason: 'Reason B' }, false],
    ['an explained reason', { reason: 'Reason B', other_reason: 'We applied in May 2026, and wait.' }, true],
    ['another reason, which does not replace the number', { reason: 'Reason C' }, false],
  ])('with %s', (_, answers, valid) => {
    const form = crsForm();
    form.patchValue({ ...company, crsControlPerson: [{ ...person, ...answers }] });
    expect(form.valid).toBe(valid);
  });

  it('forgets the reason once there is a number, so that it does not come back with an empty one', () => {
    const form = crsForm();
    const row = form.controls.crsControlPerson.at(0);
    row.patchValue({ ...person, reason: 'Reason B', other_reason: 'We wait' });
    // Entering the number is what clears the reason. The next patch empties the number again, and
    // neither must return.
    row.patchValue({ tin: '100200300' });
    row.patchValue({ tin: '' });
    // `getRawValue` includes disabled controls, so a leftover would show even in a field that is
    // switched off.
    expect(row.getRawValue()).toMatchObject({ reason: '', other_reason: '' });
    expect(row.invalid).toBe(true);
  });

  it('asks passive entities alone who controls them', () => {
    const form = crsForm();
    form.patchValue({ ...company, crsControlPerson: [{ ...person, tin: '100200300' }] });
    expect(form.valid).toBe(true);
    // From '3' to '4' the same answers turn invalid, until the name is given.
    form.patchValue({ entity_type: '4' });
    expect(form.valid).toBe(false);
    form.patchValue({ personName: 'Amira Haddad' });
    expect(form.valid).toBe(true);
  });
});
