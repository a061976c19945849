/*
 * Pins down how amounts, dates and texts of the bank are written for a user, and how typed dates
 * are read back. Preferences are set anew before each test to US amounts and d-m-y dates, so a
 * test for another format sets that itself, before it calls the formatter. Currency places and the
 * text measure are likewise put in place by the test that needs them.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { globalCurrency } from '../core/client-metadata/global-currency';
import { preferences, systemPreferences } from '../core/preferences';
import {
  convertDateValueToUserPreferedFmt,
  convertStringToDateObject,
  euroFormatter,
  formatAmount,
  formatNumberIn,
  getCurrBasedFormattedAmount,
  indianFormatter,
  keepTogether,
  readDate,
  usFormatter,
} from './formats';
import { getStringForWidth, getStringForWidthEl, measureTextWith } from './text-width';
import { getText, getWidgetheight } from './utility';

beforeEach(() => preferences.setPreferences({ AMOUNT: 'US', DATE_FORMAT: 'd-m-y', GRID_CELL_HEIGHT: '20', GRID_HEADER_HEIGHT: '25' }));

// Missing or empty places mean two. Digits beyond the places are cut: 1.999 gives 1.99. The last
// amount is 2^53 + 1, which a JavaScript number can't hold, so it fails if the text ever passes
// through one.
test.each([
  [usFormatter, '1500000.257', 2, '1,500,000.25'],
  [euroFormatter, '1500000.257', 2, '1.500.000,25'],
  [indianFormatter, '1500000.257', 2, '15,00,000.25'],
  [indianFormatter, '-123.45', 2, '-123.45'],
  [indianFormatter, '123.', 2, '123.00'],
  [usFormatter, '-0012.5', 2, '-12.50'],
  [usFormatter, '0', undefined, '0.00'],
  [euroFormatter, '1234', 0, '1.234'],
  [usFormatter, '1.999', '', '1.99'],
  [usFormatter, '9007199254740993.1', '3', '9,007,199,254,740,993.100'],
])('%o writes %s with %s places as %4$s', (format, amount, places, expected) => {
  expect(format(amount, places)).toBe(expected);
});

// The first three match the decimal pattern, whose digits are all optional; only the separate
// check for a digit refuses them. Group commas are taken out by formatAmount, not here.
test.each(['', '-', '.', '12a', '1.2.3', '1,000'])('"%s" is no decimal text', (amount) => {
  expect(() => usFormatter(amount)).toThrow();
});

test('a comma that groups no digits is never left out', () => {
  expect(formatAmount('12,34,567.5')).toBe('1,234,567.50');
  for (const amount of ['12,50', '1.234,50']) expect(() => formatAmount(amount)).toThrow();
});

// An empty currency falls back to the bank's own, here JPY without decimals. One that the list
// lacks gets two places.
test.each([
  ['KWD', '1.5', '1.500'],
  ['', '100', '100'],
  ['XXX', '100', '100.00'],
])('an amount in "%s" gets its own decimal places', (currency, amount, expected) => {
  globalCurrency.setCurrDecimalPlaceList({ KWD: '3', JPY: '0' });
  systemPreferences.setSystemPreferences({ DEFAULT_BANK_CCY: 'JPY' });
  expect(getCurrBasedFormattedAmount(currency, amount)).toBe(expected);
});

test.each([
  ['1.234 KWD', '1,234 KWD'],
  ['-48,250.75', '-48.250,75'],
  ['7,415,000', '7.415.000'],
  // Written for this user already, or no number at all.
  ['48.250,75 EUR', '48.250,75 EUR'],
  ['12,50', '12,50'],
  ['1.2.3', '1.2.3'],
  ['--', '--'],
])('a user who writes 1.234,5 reads "%s" of the bank as "%s"', (text, shown) => {
  preferences.setPreferences({ AMOUNT: 'EURO' });
  expect(formatNumberIn(text)).toBe(shown);
});

// Date rolls 31 April over to 1 May, so the day no longer matches what was asked. Years below 100
// are refused too.
test.each(['31/04/2021', '15/13/2021', '1/4/21', '1/4', 'a/b/c'])('no calendar has the day %s', (text) => {
  expect(convertStringToDateObject(text)).toBe('Invalid Date');
});

// The list of results may be shorter than the typed one: what has no counterpart must read as
// undefined.
test.each([
  ['d/m/Y', ['05012027', '5.1.2027', '05 - 01 - 2027', '2027-01-05', '05/01/27', '31.02.2027'], ['05/01/2027', '05/01/2027', '05/01/2027']],
  ['m-d-Y', ['01052027', '1/5/2027', '13/01/2027'], ['05/01/2027', '05/01/2027']],
  ['d-m-y', ['050127', '5/1/27'], ['05/01/2027', '05/01/2027']],
])('in the order %s people type dates with any separators', (DATE_FORMAT, typed, read) => {
  preferences.setPreferences({ DATE_FORMAT });
  expect(typed.map(readDate)).toEqual(typed.map((_, index) => read[index]));
});

test('a date keeps the time of day, and is shown as the user likes it', () => {
  // On a 31st, setting the month before the day would spill April into May; day, month and year
  // must be set in one call.
  vi.useFakeTimers({ now: new Date(2030, 0, 31, 13, 45) });
  expect(convertStringToDateObject('1/4/2021')).toEqual(new Date(2021, 3, 1, 13, 45));
  vi.useRealTimers();
  expect(convertDateValueToUserPreferedFmt('01/04/2021')).toBe('01-04-21');
  expect(convertDateValueToUserPreferedFmt('soon')).toBe('soon');
});

test.each([
  ['توابل مالابار-5010 0234 5678 92-INR', 'توابل مالابار-|5010 0234 5678 92-INR'],
  ['كما في 01-02-2027 11:28', 'كما في |01-02-2027 11:28'],
  ['هاتف +971 50 765 4321', 'هاتف |+971 50 765 4321'],
  ['الرصيد 1,234.50', 'الرصيد 1,234.50'],
  ['5010 0234 5678', '5010 0234 5678'],
])('in Arabic the groups of "%s" stand in their order, and a number alone is copied as it is', (text, marked) => {
  vi.spyOn(preferences, 'isLangDirectionRTL').mockReturnValue(true);
  // The left-to-right mark is invisible, so a bar stands for it.
  expect(keepTogether(text).replaceAll('\u200e', '|')).toBe(marked);
});

test.each([undefined, null])('a name that the bank leaves out (%s) stays empty, and takes nothing else with it', (name) => {
  expect(keepTogether(name)).toBe('');
});

test('texts are cut to a width, and lists get room for their rows', () => {
  // Ten units a character make "Payments" 80 wide.
  measureTextWith((text) => text.length * 10);
  expect([getStringForWidthEl('Payments', 90), getStringForWidth('Payments', 90)]).toEqual(['Payments', 'Paym...']);
  expect([65, 80, 15].map((width) => getText('Payments', width))).toEqual(['Pay..', 'Payments', '..']);
  expect(getText('NULL', 80)).toBe('');
  expect([getWidgetheight(5), getWidgetheight(0)]).toEqual([151, 251]);
});
