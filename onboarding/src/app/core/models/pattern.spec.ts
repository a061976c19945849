/*
 * Tries names in several scripts against the patterns. "..." fails for want of a letter or digit,
 * "<b>Cedar</b>" because angle brackets count as symbols, not as punctuation.
 */
import { pattern } from './pattern';

it.each([
  ['2XL & Söhne (L.L.C.)', true],
  ['“Noon!” @ Home – Café', true],
  ['شركة الأرز، ذ.م.م', true],
  ['...', false],
  ['<b>Cedar</b>', false],
])('%s is the name of a company: %s', (name, isOne) => {
  expect(pattern.companyNameRegex.test(name)).toBe(isOne);
});

it.each(['Zoë D’Arcy', "Sean O'Brien", '’t Hooft', '‘Abd al-Rahman', 'محمد بن راشد', 'Suharto', 'Jean-Luc St. John'])(
  '%s is a name',
  (name) => {
    expect([pattern.formNameRegex.test(name), pattern.nameRegex.test(name)]).toEqual([true, true]);
  },
);
