import { answersAbout } from './record';

const khalid = { first_name: 'Khalid', last_name: 'Omar' };

test.each([
  ['the same person', khalid, { firstName: 'Khalid', lastName: 'Omar' }, true],
  ['another one', khalid, { firstName: 'Amira', lastName: 'Haddad' }, false],
  ['a brother', khalid, { firstName: 'Karim', lastName: 'Omar' }, false],
  ['nobody', khalid, null, true],
  ['one whose last name the applicant entered and corrected', { first_name: 'Khalid' }, { firstName: 'Khalid', lastName: 'Omer' }, true],
])('where a person was born stays while the bank names %s', (_, about, person, stays) => {
  const kept = { crsFormGroup: { place_of_birth: 'Beirut' }, about };
  expect(answersAbout(person, kept)).toEqual(stays ? kept : {});
});
