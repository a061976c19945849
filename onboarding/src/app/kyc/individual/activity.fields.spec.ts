/*
 * Checks which occupations can still be picked beside those already chosen, by joining the values
 * that are not disabled into one string such as 134.
 */
import { occupationsBeside } from './activity.fields';

const occupations = ['1', '2', '3', '4', '5', '6', '7'].map((value) => ({ value, name: value }));

it.each([
  ['nothing', [], '1234567'],
  ['1', ['1'], '134'],
  ['6', ['6'], '256'],
  ['one of no group', ['7'], '7'],
  ['two, the most', ['3', '4'], '34'],
  ['two saved before that do not go together', ['1', '2'], '12'],
])('beside %s', (_, chosen, open) => {
  const free = occupationsBeside(chosen, occupations).filter(({ disabled }) => !disabled);
  expect(free.map(({ value }) => value).join('')).toBe(open);
});
