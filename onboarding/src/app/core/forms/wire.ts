import { format, isValid, parse, startOfToday } from 'date-fns';
import { enUS } from 'date-fns/locale/en-US';
import { latinDigits } from '../../../../../platform/numbers';
import { showDate } from './show-date';

/* Between a form's values and the service's records. */

/** "Yes" goes out as "1", everything else as "0". */
export const flag = (answer: unknown): '0' | '1' => (String(answer).toLowerCase() === 'yes' || answer === true ? '1' : '0');
/** The answer behind a saved "1" or "0"; nothing saved gives no answer. */
export const answerOf = (saved: unknown): string =>
  saved == null || saved === '' ? '' : /^(1|yes|true)$/i.test(String(saved)) ? 'Yes' : 'No';

const shown = 'dd MMM yyyy';
const read = (text: string, pattern: string) => parse(text, pattern, new Date(0, 0), { locale: enUS });

/** The day behind a shown date, "05 Mar 2024", or nothing. */
export function dateOf(text: unknown): Date | null {
  const date = read(String(text ?? ''), shown);
  return isValid(date) ? date : null;
}

/** The last valid day of a document lies behind us. */
export function hasPassed(text: unknown): boolean {
  const date = dateOf(text);
  return !!date && date < startOfToday();
}

/** "05 Mar 2024" goes out as "05-03-2024". */
export function sentDate(text: unknown): string {
  const date = dateOf(text);
  return date ? format(date, 'dd-MM-yyyy') : '';
}

/** A typed or saved date, in any form in use, as the fields show it; "" when it is none. */
export function shownDate(saved: unknown): string {
  const text = latinDigits(String(saved ?? ''))
    .trim()
    .split('T')[0];
  const date = [shown, 'd MMM yyyy', 'yyyy-MM-dd', 'd-M-yyyy', 'd/M/yyyy', 'd.M.yyyy'].map((pattern) => read(text, pattern)).find(isValid);
  return date && date.getFullYear() > 1000 ? showDate(date) : '';
}

/** A saved telephone number as the fields take it: digits alone, without the country's code or a leading zero. */
export const optimizeMobileNumber = (saved: unknown): string =>
  latinDigits(String(saved ?? ''))
    .replace(/\D/g, '')
    .replace(/^(00)?971/, '')
    .replace(/^0/, '');

/**
 * To compare records: the service may hand one back with its members in another order, with a number where a text was sent, a list of one
 * as its only row, and an empty member as nothing.
 */
export const textOf = (record: unknown): string => JSON.stringify(plain(record));

function plain(value: unknown): unknown {
  if (typeof value === 'number') return String(value);
  if (Array.isArray(value)) return value.length === 1 ? plain(value[0]) : value.map(plain);
  if (!value || typeof value !== 'object') return value;
  const given = Object.entries(value).filter(([, member]) => member != null && String(member) !== '');
  return Object.fromEntries(given.sort(([one], [other]) => (one < other ? -1 : 1)).map(([name, member]) => [name, plain(member)]));
}
