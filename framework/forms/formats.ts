import { latinDigits, readNumber } from '../../platform/numbers';
import { globalCurrency } from '../core/client-metadata/global-currency';
import { preferences, systemPreferences } from '../core/preferences';
import { keepOrderInArabic } from '../core/reading-order';
import { isDate, isEmpty, isString } from '../core/vyr';

/** Writes a plain decimal text, such as "-1234.5", for people to read. Throws for any other text. */
type AmountFormatter = (amount: string, decimalPlaces?: number | string) => string;

const DECIMAL = /^(-?)0*(\d*)(?:\.(\d*))?$/;
const THREES = /\B(?=(\d{3})+$)/g;
/** 15,00,000: one group of three, then groups of two. */
const INDIAN = /\B(?=(\d{2})*\d{3}$)/g;

/** Further digits are dropped, never rounded into the kept ones: no amount may read higher than it is. */
const formatter =
  (groups: RegExp, groupSeparator: string, decimalSeparator: string): AmountFormatter =>
  (amount, decimalPlaces) => {
    const [, sign, integer, fraction = ''] = (/\d/.test(amount) && DECIMAL.exec(amount)) || [];
    if (integer === undefined) throw new Error('Not a decimal text.');
    const wanted = isEmpty(decimalPlaces) ? NaN : Number(decimalPlaces);
    const places = Number.isNaN(wanted) ? 2 : Math.max(wanted, 0);
    const grouped = (integer || '0').replace(groups, groupSeparator);
    return sign + grouped + (places ? decimalSeparator + fraction.slice(0, places).padEnd(places, '0') : '');
  };

export const usFormatter = formatter(THREES, ',', '.');
export const euroFormatter = formatter(THREES, '.', ',');
export const indianFormatter = formatter(INDIAN, ',', '.');

/** For amounts without a sign; written as in the US. */
export const europeanFormatter = usFormatter;

/** Formatters by the name of the user's amount format. */
export const formatterFactory: Record<string, AmountFormatter> = { US: usFormatter, EURO: euroFormatter, INDIAN: indianFormatter };

const userFormatter = (): AmountFormatter => formatterFactory[preferences.getAmountFormat()] ?? usFormatter;

/** Amounts with their currencies, within a sentence: in an Arabic one they would change sides, and lines. */
export const leftToRight = (text: string): string =>
  preferences.isLangDirectionRTL() ? `\u2066${text.replace(/(\d) (?=[A-Z]{3}\b)/g, '$1\u00a0')}\u2069` : text;

/** The dots of a hidden account number and the digits behind them stand in one piece. What the bank leaves out stays empty. */
export const keepTogether = (text?: string | number | null): string =>
  keepOrderInArabic(String(text ?? '').replace(/([•*]) +(?=[\d•*])/g, '$1\u00a0'));

/** Several things in one sentence. */
export const enumerate = (things: readonly string[]): string => things.join(preferences.isLangDirectionRTL() ? '، ' : ', ');

/** Commas that group digits. Any other is none of ours: without it, "12,50" would be a hundred times as much. */
const GROUPED = /^-?\d+(,\d{2,3})*,\d{3}(\.\d*)?$/;
/** An amount as we read it. The bank may write its minus sign last. */
export function ungrouped(written: string): string {
  const amount = written.replace(/^(\d[\d,.]*)-$/, '-$1');
  return GROUPED.test(amount) ? amount.replaceAll(',', '') : amount;
}

/** In the user's format. Group commas may still stand in the amount. */
export const formatAmount = (amount: string | number, decimalPlaces?: number | string): string =>
  userFormatter()(ungrouped(String(amount)), decimalPlaces);

/** The same with all the places that it has, for rates, prices and percentages. */
export const formatNumber = (number: string | number): string => formatAmount(number, String(number).split('.')[1]?.length ?? 0);

/** The same for the number that a text of the bank begins with, such as "1.234 KWD": to some it would read as a thousand times as much. */
export const formatNumberIn = (text: string): string =>
  text.replace(/^-?(\d{1,3}(,\d{3})+|\d+)(\.\d+)?(?= |$)/, (number) => formatNumber(number));

/** The plain decimal text of an amount as the user typed it, or nothing when it can't be told for sure. */
export const readAmount = (typed: string, negative = false): string | undefined =>
  readNumber(typed, { format: preferences.getAmountFormat(), negative });

/** Whether a field holds only a zero. What is typed then replaces it: beside it, 1000 would become 10000.00. */
export const readsAsZero = (typed: string): boolean => Number(readAmount(typed)) === 0;

/** The bank's own currency, for an amount that names none. */
export const getBankCurrency = (): string => systemPreferences.getDefaultBankCCY() || globalCurrency.getDefaultCurrency() || '';

/** Nothing for a currency that the bank doesn't know: it is then written with two places. For one without decimals, some banks say -1. */
export function getDecimalPlaces(currency: string): string | undefined {
  const places = globalCurrency.getCurrDecimalPlaceList()[currency];
  return Number(places) < 0 ? '0' : places;
}

export const getCurrBasedFormattedAmount = (currency: string | undefined, amount: string | number): string =>
  formatAmount(amount, getDecimalPlaces(currency?.trim() || getBankCurrency()));

/** An amount whose currency isn't known, or not to the bank's list. No digit of the bank's may get lost: dinars have three places. */
export function formatUnnamed(amount: string): string {
  const [, given = ''] = /\.(\d*?)0*-?$/.exec(amount) ?? [];
  return formatAmount(amount, Math.max(given.length, Number(getDecimalPlaces(getBankCurrency()) ?? 2)));
}

/** Dates travel as day/month/year. */
const TRANSFER = 'dd/mm/yy';
/** By the user's date format, in the pickers' notation: "yy" is a year of four digits, "y" of two. */
export const preferredDateFormats: Record<string, string> = {
  'd-m-y': 'dd-mm-y',
  'd-m-Y': 'dd-mm-yy',
  'm/d/Y': 'mm/dd/yy',
  'd/m/Y': 'dd/mm/yy',
  'm-d-Y': 'mm-dd-yy',
  'Y-m-d': 'yy-mm-dd',
};

export const getUserDateFormat = (): string => preferredDateFormats[preferences.getDateFormat()] ?? TRANSFER;

const digitsOf = (piece: string): number => (piece === 'yy' ? 4 : 2);
const pieces = /dd|mm|yy?/g;

function writeDate(date: Date, picker: string): string {
  const values: Record<string, number> = {
    dd: date.getDate(),
    mm: date.getMonth() + 1,
    yy: date.getFullYear(),
    y: date.getFullYear() % 100,
  };
  if (Number.isNaN(values.dd)) throw new RangeError('Not a date.');
  return picker.replace(pieces, (piece) => String(values[piece]).padStart(digitsOf(piece), '0'));
}

/** Of two digits, the year that lies nearest: at most fifty years ahead, less than fifty back. */
function wholeYear(digits: number): number {
  const last = new Date().getFullYear() + 49;
  return last - ((((last - digits) % 100) + 100) % 100);
}

/** From one picker format to another; nothing for a text that is no date. */
export function convertDateFormat(source: string, text: string, target: string): string | undefined {
  const found = new RegExp(`^${source.replace(pieces, (piece) => `(\\d{1,${digitsOf(piece)}})`)}\\s*$`).exec(text);
  if (!found) return undefined;
  const values = Object.fromEntries(source.match(pieces)!.map((piece, index) => [piece, Number(found[index + 1])]));
  const { dd: day, mm: month, yy: year = wholeYear(values.y) } = values;
  const date = new Date(year, month - 1, day);
  // A day that the month lacks would become one of the next.
  const isReal = date.getDate() === day && date.getMonth() === month - 1 && year >= 100;
  return isReal ? writeDate(date, target) : undefined;
}

/** A date as people type it in their own order of day, month and year, with any separators or none; nothing when it is no date. */
export function readDate(typed: string): string | undefined {
  const picker = getUserDateFormat();
  const [separator] = picker.replace(/[a-z]/g, '');
  const widths = picker.split(separator).map(digitsOf);
  const plain = latinDigits(typed.trim());
  const [, ...together] = new RegExp(`^${widths.map((width) => `(\\d{${width}})`).join('')}$`).exec(plain) ?? [];
  const parts = together.length ? together : plain.split(/\s*[./-]\s*|\s+/);
  return convertDateFormat(picker, parts.join(separator), TRANSFER);
}

/** A date as the model holds it. */
export const toDateText = (date: Date): string => writeDate(date, TRANSFER);

/** The same text as a number that compares; 0 for no date. */
export const dayNumber = (dateText?: string | null): number =>
  Number(
    (dateText ?? '')
      .split('/')
      .map((part) => part.padStart(2, '0'))
      .reverse()
      .join(''),
  );

/** For people to read, from a date or a day/month/year text. Any other text comes back as it was. */
export const convertDateValueToUserPreferedFmt = (value: Date | string): string =>
  isDate(value) ? writeDate(value, getUserDateFormat()) : (convertDateFormat(TRANSFER, value, getUserDateFormat()) ?? value);

/** The same where the time may stand beside the day. */
export const toUsersDate = (text: string): string => text.replace(/^\S+/, (day) => convertDateValueToUserPreferedFmt(day));

/** A text of the bank that begins with an amount, or names days. */
export const formatBankText = (text: string): string =>
  formatNumberIn(text).replace(/\b\d\d\/\d\d\/\d{4}\b/g, (day) => convertDateValueToUserPreferedFmt(day));

/** The day of a day/month/year text, at this time of day; "Invalid Date" for one that no calendar has. Other values stay. */
export function convertStringToDateObject<Value>(value: Value): Value | Date | 'Invalid Date' {
  if (!isString(value) || !value) return value;
  const [day, month, year] = value.split('/').map(Number);
  const date = new Date();
  date.setFullYear(year, month - 1, day);
  const real = date.getDate() === day && date.getMonth() === month - 1 && year >= 100;
  return real ? date : 'Invalid Date';
}

/** Milliseconds of that day's midnight. */
export function convertStringToDateObjectWithoutTime<Value>(value: Value): Value | number {
  if (!isString(value) || !value) return value;
  const [day, month, year] = value.split('/').map(Number);
  return new Date(year, month - 1, day).getTime();
}

export function formatValueByType(value: unknown, type?: string): unknown {
  if (type === 'date' && (isDate(value) || isString(value))) return convertDateValueToUserPreferedFmt(value);
  if (type === 'float' && !isEmpty(value)) return formatAmount(String(value), 2);
  return value;
}
