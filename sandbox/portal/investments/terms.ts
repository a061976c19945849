// The bank's interest. All rates and all interest are worked out here.
import { dateOrder, dateText, daysFromNow } from '../dates';
import { movedToOpenDay } from '../payments/days';
import { words, type Words } from '../words';

/** Hundredths of a percent a year, by currency. */
const yearly: Record<string, number> = { AED: 430, EUR: 210, GBP: 420, JPY: 40, KWD: 390, USD: 440 };
export const depositCurrencies = Object.keys(yearly);
/** From a number of days on, the rate is higher by so much. */
const longer = [
  [360, 35],
  [180, 20],
  [90, 10],
  [0, 0],
] as const;

export const depositRate = (currency: string, days: number): number => yearly[currency] + longer.find(([least]) => days >= least)![1];
export const percent = (rate: number): string => (rate / 100).toFixed(2);

/** Terms with a name, in days. */
export const tenors: Record<string, { name: Words; days: number }> = {
  '1M': { name: words('1 month', 'شهر'), days: 30 },
  '3M': { name: words('3 months', '3 أشهر'), days: 90 },
  '6M': { name: words('6 months', '6 أشهر'), days: 180 },
  '12M': { name: words('1 year', 'سنة'), days: 360 },
};

/** The interest on an amount, rounded to the nearest smallest unit: a year has 360 days. */
export const interestOn = (units: number, rate: number, days: number): number =>
  Number((BigInt(units) * BigInt(rate * days) + 1_800_000n) / 3_600_000n);

const oneDay = 24 * 60 * 60 * 1000;
export const daysBetween = (first: string, last: string): number => Math.round((dateOrder(last) - dateOrder(first)) / oneDay);
export const daysAfter = (first: string, days: number): string => dateText(new Date(dateOrder(first) + days * oneDay));
/** The next working day, offered when it is too late for today. Deposits can be ordered on any day: on a Saturday, it's Monday. */
export const nextDay = (): string => movedToOpenDay(daysFromNow(1));
