/*
 * Checks the texts in and below a view, the name of its template and the marks that blocks get,
 * with a small set of bundles loaded before the tests.
 */
import { expect, test } from 'vitest';
import { setBundles } from '../core/bundles';
import { everyNth, noDataMessage, noteBelow, templateName } from './templates';

// ACC has no texts for the view OTHER, so its lookups fall through to those under PELMOR.
setBundles({
  PELMOR: { NO_DATA_MSG: 'nothing', FILTER_NO_DATA_MSG: 'no match' },
  ACC: { OWN_NO_DATA_MSG: 'no accounts', OWN_FILTER_NO_DATA_MSG: 'no such account', OWN_DETAIL_MSG: 'yesterday' },
});

// Only the boolean true counts as filtered; the text "true" gets the message of a list without a
// filter.
test.each([
  ['OWN', { IS_FILTER_FORM: true }, 'no such account'],
  ['OWN', { IS_FILTER_FORM: 'true' }, 'no accounts'],
  ['OTHER', { IS_FILTER_FORM: true }, 'no match'],
  ['OTHER', {}, 'nothing'],
])('an empty view %s with %j says "%s"', (SYSTEM_VIEW_ID, extraParams, message) => {
  expect(noDataMessage({ SYSTEM_VIEW_ID, FLD_BUNDLE_KEY: 'ACC' }, extraParams)).toBe(message);
});

test.each([
  [{ FLD_DETAIL_MSG_IND: 'Y' }, 'yesterday'],
  [{ FLD_DETAIL_MSG_IND: 'Y', SYSTEM_VIEW_ID: 'OTHER' }, ''],
  [{}, ''],
])('below a view with %j stands "%s"', (md, note) => {
  expect(noteBelow({ SYSTEM_VIEW_ID: 'OWN', FLD_BUNDLE_KEY: 'ACC', ...md })).toBe(note);
});

test('a template is known by its file name alone', () => {
  for (const TEMPLATE_CONFIG of ['ui&bsol;{FRAMEWORK}&bsol;cards.vqtpl', 'https://elsewhere/cards.vqtpl', 'cards']) {
    expect(templateName({ TEMPLATE_CONFIG })).toBe('cards');
  }
});

test('blocks learn where in a line they stand', () => {
  // The digits are isModZero, isModZeroNotFirst and isLast. With two in a line, c at index 2
  // begins the second line: 110.
  const marks = everyNth(
    [{ id: 'a' }, { id: 'b' }, { id: 'c' }, { id: 'd' }],
    2,
    ({ id, ...place }) => id + Object.values(place).map(Number).join(''),
  );
  expect(marks).toEqual(['a100', 'b000', 'c110', 'd001']);
});
