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
