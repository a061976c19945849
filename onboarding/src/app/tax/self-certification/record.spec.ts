/*
 * Checks when `isAnother` takes the bank's person for somebody else than the draft is about.
 * Spelling variants count as the same name, and a name that is missing on either side is not
 * compared.
 */
import { isAnother } from './record';

const khalid = { first_name: 'Khalid', last_name: 'Omar' };

test.each([
  ['the same person', khalid, { firstName: 'Khalid', lastName: 'Omar' }, false],
  ['the same person in other letters', { first_name: 'أمل', last_name: 'al-Omar' }, { firstName: 'امل', lastName: 'Al Omar' }, false],
  ['another one', khalid, { firstName: 'Amira', lastName: 'Haddad' }, true],
  ['a brother', khalid, { firstName: 'Karim', lastName: 'Omar' }, true],
  ['nobody', khalid, null, false],
  ['one whose last name the applicant entered and corrected', { first_name: 'Khalid' }, { firstName: 'Khalid', lastName: 'Omer' }, false],
])('where a person was born is asked anew while the bank names %s', (_, about, person, isAsked) => {
  expect(isAnother(person, about)).toBe(isAsked);
});
