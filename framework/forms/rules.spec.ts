/*
 * Pins down how form fields check, mask and show what they hold, from mandatory texts and amounts
 * to date limits, filter rows and the choice in a list. Most tests are tables whose rows carry an
 * input and the expected result. Texts, currency decimals and preferences come from shared
 * registries that are filled before each test, so a test may overwrite the bundles or preferences
 * without putting them back.
 */
import { beforeEach, expect, test } from 'vitest';
import { setBundles } from '../core/bundles';
import { globalCurrency } from '../core/client-metadata/global-currency';
import { preferences, systemPreferences } from '../core/preferences';
import { checkAmountInsideMaxLength, describeLength, showStaticAmount } from './amount-rules';
import { selectValue, updateComboRawStore } from './choices';
import { DateLimits } from './date-rules';
import { checkValue, maskText, VFVR } from './field-sync';
import { fillPlaceholders } from './fill-placeholders';
import type { ItemConfig } from './items';
import { asFilterRow } from './lookup';
import { FormModel } from './model';

beforeEach(() => {
  setBundles({
    PELMOR: {
      ERR_MANDATORY: 'Please fill in {0}.',
      LBL_MANDATORY_NOTE_SUFFIX: 'Mandatory',
      ERR_NUMERIC: 'Only digits.',
      ERR_ONLY_ALPHANUMERIC: 'Only letters and digits.',
    },
  });
  globalCurrency.setCurrDecimalPlaceList({ EUR: '2', KWD: '3' });
  // Amounts whose item links to no currency fall back on this one: the first static amount below
  // reads EUR although CCY is KWD in the model.
  systemPreferences.setSystemPreferences({ DEFAULT_BANK_CCY: 'EUR' });
  preferences.setPreferences({ AMOUNT: 'US' });
});

// An empty value passes NUMERIC and email here, but not a mandatory field, where three spaces
// count as empty, too. The text area takes 'ab\r\ncd' at a maximum of 4, so the line break isn't
// counted.
test.each([
  [{ vType: 'ALPHANUMERIC' }, 'ABC 12', 'Only letters and digits.'],
  [{ vType: ' alphanumeric ', allowSpaces: true }, 'ABC 12', undefined],
  [{ vType: 'NUMERIC', requiredInd: 'N' }, '12-34', 'Only digits.'],
  [{ vType: 'NUMERIC', requiredInd: 'N' }, '', undefined],
  [{ vType: 'email' }, '', undefined],
  [{ vType: 'ALPHANUMERICSPECIAL' }, 'A_B.C,D-E', undefined],
  [{ vType: 'ALPHANUMERICSPECIAL', invalidText: 'No slash.' }, 'A/B', 'No slash.'],
  [{ vType: 'PORTALSUPPORTED' }, 'anything/at:all', undefined],
  [{ vType: 'IBAN', globalRe: '[A-Z]{2}\\d+', invalidText: 'No IBAN.' }, 'DE12x', 'No IBAN.'],
  [{ vType: 'email', invalidText: 'No address.' }, 'name@company', 'No address.'],
  [{ vType: 'specialCharactersCompMail', invalidText: 'No braces.' }, 'Dear {name}', 'No braces.'],
  [{ vType: 'specialCharactersCompMail' }, 'Dear all,\n100%', undefined],
  [{ vType: 'email' }, 'name@mail.company.com', undefined],
  [{ itemType: 'TEXTAREA', maxLength: 4, invalidText: '' }, 'ab\r\ncd', undefined],
  [{ requiredInd: 'Y', plainLbl: 'Name *' }, '   ', 'Please fill in Name.'],
  [{ requiredInd: 'Y', plainLbl: '' }, '', 'Mandatory'],
] as const)('%j takes "%s": %s', (item, value, message) => {
  expect(checkValue(item, value)).toBe(message);
});

test("a product's own input type refuses characters while they are typed, and values that slip in otherwise", () => {
  // Both patterns match a single character and have no anchors. '12a' contains such characters and
  // must still be refused, so the check has to cover the whole value.
  VFVR.setVtype('dealNo', /[0-9,]/, /[0-9,]/, 'No deal number.');
  expect(maskText({ vType: 'dealNo' }, '12;a,3')).toBe('12,3');
  expect(['12,3', '12a'].map((value) => checkValue({ vType: 'dealNo' }, value))).toEqual([undefined, 'No deal number.']);
});

test('placeholders without a value stay', () => {
  // In a replacement string, '$&' would stand for the match and bring '{ 1 }' back, so the value
  // has to go in literally.
  expect(fillPlaceholders('{0}-{ 1 }-{2}', 'a', '$&')).toBe('a-$&-{2}');
});

test.each([
  ['123.45', true, true],
  ['1234.5', false, true],
  ['123.456', false, false],
  ['1.2.3', 'invalid', 'invalid'],
])('%s within 4 and 2 digits: %s on the phone, %s on the desktop', (amount, phone, desktop) => {
  // A length may be a number or a text. With a length of 4, '1234.5' is too long on the phone,
  // which takes three digits before the point, and fits on the desktop.
  const lengths = { integrallength: 4, decimallength: '2' };
  expect(checkAmountInsideMaxLength(amount, lengths)).toBe(phone);
  expect(checkAmountInsideMaxLength(amount, lengths, true)).toBe(desktop);
  expect(checkAmountInsideMaxLength('123456789.123', {})).toBe(true);
});

test.each([
  ['-123.00', undefined, undefined],
  ['1234', '3 before', undefined],
  ['12345.678', '3 before', '4 before'],
  ['12.345', '2 after', '2 after'],
])('an amount of %s within 4 and 2 digits: %s on the phone, %s on the desktop', (amount, phone, desktop) => {
  // Each message holds one placeholder, so the result shows which limit was told and with what
  // number. '12345.678' breaks both limits, and the one before the point is told.
  setBundles({ PELMOR: { ERR_MAXLENGTH_EXCEED_INTEGRAL: '{1} before', ERR_MAXLENGTH_EXCEED_AMOUNT: '{2} after' } });
  const lengths = { integrallength: 4, decimallength: 2 };
  expect([false, true].map((upToLimit) => describeLength(amount, lengths, 'Amount', upToLimit))).toEqual([phone, desktop]);
});

test.each([
  ['1,234.5', { appendCurrencyMode: 'SUFFIX' }, '1,234.50 EUR'],
  ['0.5', { appendCurrencyMode: 'PREFIX', linkedCurrComp: 'CCY' }, 'KWD 0.500'],
  ['12', { appendCurrencyMode: 'SUFFIX', linkedCurrComp: 'CCY', multiInd: true, multiFormId: 'ROWS', index: 1 }, '12.00 EUR'],
  ['', { appendCurrencyMode: 'PREFIX' }, '--'],
  ['none', {}, '--'],
  // 333 at 0.125 are 41.63: a user who reads 0.12 orders at another price.
  ['0.125', { appendCurrencyMode: 'SUFFIX' }, '0.125 EUR', true],
  ['18.4000', { appendCurrencyMode: 'SUFFIX' }, '18.40 EUR', true],
])('the static amount %s with %j reads %s', (amount, config, expected, isPrice = false) => {
  // CCY is in the model twice, as KWD on its own and as a list in ROWS. With index 1, the EUR of
  // that list is expected, not the KWD beside it.
  expect(showStaticAmount(amount, config, new FormModel({ preData: { CCY: 'KWD', ROWS: { CCY: ['KWD', 'EUR'] } } }), isPrice)).toBe(
    expected,
  );
});

test.each([{ minValueDate: '10/03/2027' }, { minValue: '10/03/2027' }])(
  'limits of the metadata, such as %j, win over the additional data, and a listener over both',
  (described) => {
    const limits = new DateLimits(described);
    // The minimum of 10/03 from the metadata beats the one here. Of the two maxima the first,
    // 20/03, holds. '15/3/2027' is understood without its leading zero.
    limits.rePopulateAdditionaldata([
      { rawKey: 'MIN_DATE', rawValue: '01/03/2027' },
      { rawKey: 'MAX_DATE', rawValue: '20/03/2027' },
      { rawKey: 'MAX_DATE', rawValue: '30/03/2027' },
      { rawKey: 'DISABLED_DATES', rawValue: '15/3/2027' },
    ]);
    // Months count from 0 in Date, so 2 is March. Limits go by the day: noon on the 20th is still
    // within a maximum of the 20th.
    const allowed = () => [9, 10, 15, 20, 21].filter((day) => limits.isAllowed(new Date(2027, 2, day, 12)));
    expect(allowed()).toEqual([10, 20]);
    expect(limits.clamp(new Date(2027, 2, 25)).date).toEqual(new Date(2027, 2, 20));
    // This day doesn't exist, and setting it leaves no maximum: the 21st, refused before, is
    // allowed below.
    limits.setMaxValue('31/02/2027');
    limits.setMinValue('15/03/2027');
    limits.setDisabledDates([]);
    expect(allowed()).toEqual([15, 20, 21]);
  },
);

test("the calendar marks weekends and holidays, and a marked holiday can't be chosen", () => {
  // Days count from Sunday as 0, so 5 and 6 are Friday and Saturday. 12/03/2027 is a Friday; the
  // 14th, a Sunday, is marked because it is among the disabled dates.
  preferences.setPreferences({ WEEKEND_LIST: '5,6' } as object);
  const limits = new DateLimits({ highlightHolidaysInd: 'Y', disabledDates: ['14/03/2027'] });
  limits.setHolidayDates([{ date: '15/03/2027', description: 'Founding day' }, { date: '31/02/2027' }]);
  const marks = [12, 14, 15, 16].map((day) => limits.markOf(new Date(2027, 2, day)));
  expect(marks.map((mark) => mark?.kind)).toEqual(['weekend', 'holiday', 'holiday', undefined]);
  expect(marks[2]?.text).toBe('Founding day');
  expect(limits.isDisabled(new Date(2027, 2, 15))).toBe(true);
});

// Two filters are taken, so the typed text becomes the third. Its digits come from two Arabic
// digit sets and are expected as Latin ones.
test.each([
  [{ FILTER1_FIELD: 'A', FILTER2_FIELD: 'B' }, 'gulf ٧۰', { COLUMN_COUNT: 3, FILTER3_FIELD: 'NAME', FILTER3_VALUE_TXT: 'gulf 70' }],
  [{}, ' ', {}],
])('beside the filters %j the typed text "%s" is %j', (params, typed, expected) => {
  expect(asFilterRow(params, typed, { dsKeyColumnId: 'NAME', columnType: 'string' } as unknown as ItemConfig)).toMatchObject(expected);
});

const choices = updateComboRawStore(['A', 'B', '5'], ['Alpha', 'A', 'Five']);
// sync is true where the field shows a key other than the value it was given: 'C' leaves B,
// undefined becomes A. It is false where nothing shows. An empty text clears the field, while
// undefined may fall to the first choice.
test.each([
  ['the key wins over a text', 'A', '', true, { key: 'A', sync: false }],
  ['a text selects its key', 'Alpha', '', true, { key: 'A', sync: false }],
  ['a number is its text', 5, '', true, { key: '5', sync: false }],
  ['an unknown value leaves and reports what shows', 'C', 'B', true, { key: 'B', sync: true }],
  ['an unknown value isn’t replaced by the first choice', 'C', '', false, { key: '', sync: false }],
  ['without a select entry the first one shows', undefined, '', false, { key: 'A', sync: true }],
  ['with one, nothing is chosen', undefined, '', true, { key: '', sync: false }],
  ['an emptied list shows nothing', '', 'B', false, { key: '', sync: false }],
])('%s', (_name, value, selected, includeSelect, expected) => {
  expect(selectValue(choices, value, selected, includeSelect)).toEqual(expected);
});
