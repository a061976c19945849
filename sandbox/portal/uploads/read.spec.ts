/*
 * Feeds single rows to recordsIn and compares the whole record, line number included. The cases
 * turn on quotes: signs inside them separate nothing, doubled ones shrink to one, and an unclosed
 * one is ordinary text.
 */
import { expect, test } from 'vitest';
import { recordsIn } from './read';

test.each([
  ['an amount with a comma', '12345678,Anna Becker,"1,250.00"', ['12345678', 'Anna Becker', '1,250.00']],
  ['a name with other programs’ sign between cells', '12345678,"Becker; Sons",10.00', ['12345678', 'Becker; Sons', '10.00']],
  ['quotes within quotes, after an empty cell', '12345678\t\t"The ""Fish"" market"', ['12345678', '', 'The "Fish" market']],
  ['a quote that nobody closes', '12345678,"Anna,10.00', ['12345678', '"Anna', '10.00']],
])('tables from different programs are read correctly: %s', (_, row, cells) => {
  expect(recordsIn('table.csv', row)).toEqual([{ line: 1, cells }]);
});
