/*
 * Checks small functions of four shell modules at their edges; the tests call them with plain
 * values and set up neither page nor storage.
 */
import { expect, test } from 'vitest';
import { isOlder } from './app-version';
import { readSalt } from './salt';
import { isExpired } from './support-log';
import { statementDates } from './watch';

test('the salt is read out of the reply as data', () => {
  expect(readSalt(`alert(1); var saltKey = "a'b"; var isSaltEncryptionReq = "N"; saltKey = evil();`)).toBe("a'b");
  expect(readSalt('<html>Maintenance</html>')).toBe('');
});

test('a statement reaches seven days back, over the end of a month', () => {
  // Month 2 is March: day 5 less 7 is day -2, which Date turns into 26 February.
  expect(statementDates(new Date(2026, 2, 5))).toEqual({ FILTER_DATE_VALUE_DATE: '26/2/2026', FILTER_DATE_VALUE_DATE2: '05/03/2026' });
});

test('the support log starts afresh a minute after seven days', () => {
  const week = 7 * 24 * 60 * 60_000;
  expect([isExpired(0, week), isExpired(0, week + 59_999), isExpired(0, week + 60_000)]).toEqual([false, false, true]);
});

// Parts are compared as numbers: as text, 1.10.0 would come before 1.9.0.
test.each([
  ['1.9.0', '1.10.0', true],
  ['2.0', '1.10', false],
  ['1.0.0', '1.0.0', false],
])('version %s is older than %s: %s', (version, least, answer) => expect(isOlder(version, least)).toBe(answer));
