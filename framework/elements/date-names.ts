const language = (): string => document.documentElement.lang || 'en';

const names = (count: number, part: Intl.DateTimeFormatOptions, dateOf: (index: number) => Date): string[] =>
  Array.from({ length: count }, (_, index) => new Intl.DateTimeFormat(language(), part).format(dateOf(index)));

export const monthNames = (): string[] => names(12, { month: 'long' }, (month) => new Date(2023, month));

/** The names of the days, from Sunday on. */
export const weekdayNames = (weekday: 'long' | 'short' = 'long'): string[] =>
  // Arabic has no short names but letters. The year began on a Sunday.
  names(7, { weekday: weekday === 'short' && language() === 'ar' ? 'narrow' : weekday }, (day) => new Date(2023, 0, day + 1));

/** "Sun, Mar 01", in the user's language. */
export const shortDay = (date: Date): string =>
  new Intl.DateTimeFormat(language(), { weekday: 'short', month: 'short', day: '2-digit' }).format(date);
