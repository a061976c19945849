/*
 * Checks how times move between the bank's zone and the user's, in both directions, and which
 * texts are left unread.
 */
import { expect, test } from 'vitest';
import { preferences } from '../core/preferences';
import { getLocaleTime, getLocaleTimeFromFormattedString, getServerTime } from './time-zones';

const use = (TIME_ZONE_OFFSET?: string, SERVER_TIME_ZONE_OFFSET?: string) =>
  preferences.setPreferences({ TIME_ZONE_OFFSET, SERVER_TIME_ZONE_OFFSET, DATE_FORMAT: 'd/m/Y', TIME_FORMAT: 'H:i' });

// In the first row the user is 240 minutes ahead of Greenwich and the bank 330, so 10:00 moves by
// -90 to 08:30. The third moves 02:00 by -210, into the day before.
test.each([
  ['GMT+0400', 'GMT+0530', 10, '10/03/2024 08:30'],
  ['GMT+04:00', 'GMT+05:30', 2, '10/03/2024 00:30'],
  ['GMT-0330', 'GMT', 2, '09/03/2024 22:30'],
  [undefined, undefined, 2, '10/03/2024 02:00'],
])("for a user at %s and a bank at %s, its %d o'clock is %s, and back", (user, bank, hour, shown) => {
  use(user, bank);
  expect(getLocaleTime(new Date(2024, 2, 10, hour))).toBe(shown);
  // With the zones swapped, the way to the bank is the same shift.
  use(bank, user);
  expect(getServerTime(new Date(2024, 2, 10, hour))).toBe(shown);
});

test('a time that came as text says in which zone it is shown', () => {
  use('GMT+0400', 'GMT+0530');
  expect(getLocaleTimeFromFormattedString('10/03/2024 10:00:00')).toBe('10/03/2024 08:30 GMT+0400');
  // None of these has the full form of date and 24-hour time, so each comes back unchanged.
  for (const unknown of ['soon', '10/03/2024 3pm', '10/03/2024 03:00:00 PM', '10/03/2024', '']) {
    expect(getLocaleTimeFromFormattedString(unknown)).toBe(unknown);
  }
  expect(getLocaleTimeFromFormattedString(null)).toBe('');
});
