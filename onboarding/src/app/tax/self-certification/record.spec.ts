import { answersAbout } from './record';

test.each([
  ['the same person', { firstName: 'Khalid', lastName: 'Omar' }, true],
  ['another one', { firstName: 'Amira', lastName: 'Haddad' }, false],
  ['a brother', { firstName: 'Karim', lastName: 'Omar' }, false],
  ['nobody', null, true],
])('where a person was born stays while the bank names %s', (_, person, stays) => {
  const kept = { crsFormGroup: { place_of_birth: 'Beirut' }, about: { first_name: 'Khalid', last_name: 'Omar' } };
  expect(answersAbout(person, kept)).toEqual(stays ? kept : {});
});
