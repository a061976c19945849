import { words, type Words } from './words';

const day = 24 * 60 * 60 * 1000;

/** "dd/mm/yyyy", as dates travel. */
export const dateText = (date: Date): string => date.toISOString().slice(0, 10).split('-').reverse().join('/');
export const timeText = (date: Date): string => `${dateText(date)} ${date.toISOString().slice(11, 16)}`;
export const daysFromNow = (days: number): string => dateText(new Date(Date.now() + days * day));

/** A day/month/year text as a number that sorts and compares, with or without leading zeros or a time behind it. NaN for an impossible date. */
export function dateOrder(text: string): number {
  const [date, month, year] = text.split(' ')[0].split('/').map(Number);
  const built = new Date(Date.UTC(year, month - 1, date));
  const isReal = built.getUTCFullYear() === year && built.getUTCMonth() === month - 1 && built.getUTCDate() === date;
  return isReal ? built.getTime() : NaN;
}

/** Readers write days in different orders: with the name of its month it is the same day for all of them. */
export function dayInWords(text: string): Words {
  const written = (language: string) => new Date(dateOrder(text)).toLocaleDateString(language, { dateStyle: 'long', timeZone: 'UTC' });
  return words(written('en-GB'), written('ar-u-nu-latn'));
}
