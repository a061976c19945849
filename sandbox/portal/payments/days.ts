import { dateOrder, dateText } from '../dates';

const oneDay = 24 * 60 * 60 * 1000;
/** Saturday and Sunday. */
export const weekend = [6, 0];
/** Fixed holidays, as day and month. */
const fixedHolidays = ['01/01', '01/05', '25/12', '26/12'];
const years = [0, 1, 2].map((more) => new Date().getUTCFullYear() + more);
export const holidays = years.flatMap((year) => fixedHolidays.map((day) => `${day}/${year}`));

const isOpen = (date: Date): boolean => !weekend.includes(date.getUTCDay()) && !holidays.includes(dateText(date));

function nextOpenDay(from: number): string {
  let time = from;
  while (!isOpen(new Date(time))) time += oneDay;
  return dateText(new Date(time));
}

/** Today, or the next day on which the bank works. */
export const businessDay = (): string => nextOpenDay(Date.now());
export const nextBusinessDay = (): string => nextOpenDay(dateOrder(businessDay()) + oneDay);

/** For some currencies it is always too late today: such a payment leaves a day later. */
const closedToday = ['JPY'];
export const isTooLate = (currency: unknown, valueDate: unknown): boolean =>
  closedToday.includes(String(currency)) && dateOrder(String(valueDate)) <= dateOrder(businessDay());

/** Whether the bank pays on this day: it is open then, and the day isn't over. */
export const isPaymentDay = (day: string): boolean => isOpen(new Date(dateOrder(day))) && dateOrder(day) >= dateOrder(dateText(new Date()));

const periods: Record<string, [days: number, months: number]> = {
  D: [1, 0],
  W: [7, 0],
  M: [0, 1],
  E: [0, 1],
  Q: [0, 3],
  H: [0, 6],
  Y: [0, 12],
};

/** The day of the last of so many payments. A month without the day of the first has its own last day; the first is paid on the day that was signed. */
export function lastOf(first: string, frequency: string, unit: number, payments: number): string | undefined {
  if (!(frequency in periods) || !(unit >= 1) || !(payments >= 1)) return undefined;
  const [days, months] = periods[frequency].map((each) => each * unit * (payments - 1));
  const [day, month, year] = first.split('/').map(Number);
  if (!months && frequency !== 'E') return dateText(new Date(Date.UTC(year, month - 1, day + days)));
  const monthEnd = new Date(Date.UTC(year, month + months, 0));
  return (frequency === 'E' && payments > 1) || day > monthEnd.getUTCDate()
    ? dateText(monthEnd)
    : dateText(new Date(Date.UTC(year, month - 1 + months, day)));
}
export const movedToOpenDay = (day: string): string => nextOpenDay(dateOrder(day));
