import { format } from 'date-fns';
import { preferences } from '../core/preferences';
import { isDate } from '../core/vyr';
import { convertDateValueToUserPreferedFmt, convertStringToDateObject } from './formats';

/** Minutes by which clocks go before those of Greenwich, from "GMT+0530" or "GMT+05:30". Greenwich itself is "GMT". */
function minutesAhead(offset = ''): number {
  const [, sign, hours, minutes] = /^\s*GMT([+-])(\d\d):?(\d\d)\s*$/.exec(offset) ?? [];
  return sign ? Number(`${sign}1`) * (Number(hours) * 60 + Number(minutes)) : 0;
}

/** Moves the clock, not the moment: the browser's own zone and its summer time stay out of it. */
const moveClock = (date: Date, minutes: number): Date =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate(), date.getHours(), date.getMinutes() + minutes, date.getSeconds());

/** What the bank's clock shows, on the user's; and the other way round. */
const toUser = (): number => minutesAhead(preferences.getTimeZoneOffset()) - minutesAhead(preferences.getServerTimeZoneOffset());

/** The user's notation, letter by letter. */
const letters: Record<string, string> = { H: 'HH', G: 'H', h: 'hh', g: 'h', i: 'mm', s: 'ss', A: 'a', a: 'aaa' };
const timeText = (date: Date): string =>
  format(
    date,
    (preferences.getTimeFormat() || 'H:i').replace(/[a-z]/gi, (letter) => letters[letter] ?? `'${letter}'`),
  );

const dateAndTime = (date: Date, between: string): string => `${convertDateValueToUserPreferedFmt(date)}${between}${timeText(date)}`;

/** A moment of the browser's own clock. It names the day only where that isn't today. */
export const clockText = (date: Date): string =>
  date.toDateString() === new Date().toDateString() ? timeText(date) : dateAndTime(date, ' ');

/** A time of the bank, as the user's clock shows it. What is no date stays as it is. */
export const getLocaleTime = (date: unknown, between = ' '): string =>
  isDate(date) ? dateAndTime(moveClock(date, toUser()), between) : String(date);

export const getServerTime = (date: unknown, between = ' '): string =>
  isDate(date) ? dateAndTime(moveClock(date, -toUser()), between) : String(date);

/**
 * From "day/month/year hours:minutes:seconds". The user's zone stands behind it. Whatever has another form is shown as the bank wrote it: a time
 * that can't be read must not keep a confirmation from its reader.
 */
export function getLocaleTimeFromFormattedString(given: unknown): string {
  const text = String(given ?? '');
  const [, day, ...time] = /^(\S+) (\d\d?):(\d\d?)(?::(\d\d?))?$/.exec(text) ?? [];
  const date = convertStringToDateObject(day);
  if (!isDate(date)) return text;
  date.setHours(...(time.map((part = '0') => Number(part)) as [number, number, number]));
  return [getLocaleTime(date), preferences.getTimeZoneOffset()].filter(Boolean).join(' ');
}
