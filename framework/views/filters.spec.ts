/*
 * Checks the way of a filter from what the user enters to the stored record and back, and from the
 * record to request parameters. The conditions come from conditionsOf, so the tests also depend on
 * how it sorts columns by type.
 */
import { expect, test } from 'vitest';
import { preferences } from '../core/preferences';
import { conditionsOf, enteredFor, toFilter, toFilterParams } from './filters';

const date = { DATA_TYPE: 'date' };
const list = { DATA_TYPE: 'string', choices: ['Fee', 'Card, other'] };

// Each case holds the entered values, then the stored ones. Dates begin at the second place, as
// the first belongs to a text or number. 02/01/2026 is the earlier day although it is the later
// text, so comparing texts would fail here.
test.each([
  ['both days', date, 'range', ['02/01/2026', '01/12/2026'], ['', '02/01/2026', '01/12/2026']],
  ['the later day first', date, 'range', ['01/12/2026', '02/01/2026'], ['', '02/01/2026', '01/12/2026']],
  ['only from a day', date, 'range', ['01/12/2026', ''], ['', '01/12/2026', '31/12/2999']],
  ['only to a day', date, 'range', ['', '01/12/2026'], ['', '01/01/1900', '01/12/2026']],
  ['a value with a comma', list, 'in', ['Card, other'], ['["Card, other"]']],
  ['a key, chosen by its name', { DATA_TYPE: 'combo', labels: { GOV: 'Bonds' } }, 'in', ['GOV'], ['["GOV"]']],
  ['nothing', date, 'before', [''], undefined],
])('%s', (_, column, type, entered, values) => {
  const condition = conditionsOf(column).find((each) => each.type === type)!;
  const filter = toFilter('C', condition, entered);
  expect(filter?.FLD_FILTER_VALUES).toEqual(values);
  // Both sides are sorted because a range entered with the later day first comes back with the
  // earlier one first.
  if (filter) expect(enteredFor(condition, filter).toSorted()).toEqual(entered.toSorted());
});

test('a filter for one day says it as the user writes it, and as the bank does', () => {
  const filters = [{ FLD_COLUMN_ID: 'A', FLD_FILTER_TYPE: 'dtEquals', FLD_FILTER_VALUES: ['', '12/05/2026'] }];
  preferences.setPreferences({ DATE_FORMAT: 'Y-m-d' });
  expect(toFilterParams(filters, {})).toMatchObject({ FILTER1_VALUE_DATE: '2026-05-12', FILTER1_VALUE_TIME: '12/05/2026' });
});

test('filters go on counting where the request has some already', () => {
  const filters = [{ FLD_COLUMN_ID: 'A', FLD_FILTER_TYPE: 'last_n_days', FLD_FILTER_VALUES: ['7'] }];
  // The count arrives as text: '1' becomes 1 + 0 + 1 = 2 for the group's number, where joining
  // texts would give another name.
  expect(toFilterParams(filters, { COLUMN_COUNT: '1' })).toMatchObject({
    FILTER2_FIELD: 'A',
    FILTER2_VALUE_PERIOD: '7',
    FILTER2_VALUE_TXT: '',
    COLUMN_COUNT: 2,
  });
});

test.each(['int', 'numeric', 'float', 'number'])('a column of the type "%s" is compared as a number', (DATA_TYPE) => {
  // Only the conditions for numbers contain '>', so finding it proves which set was chosen.
  expect(conditionsOf({ DATA_TYPE }).map(({ type }) => type)).toContain('>');
});
