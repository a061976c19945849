import { inject, Injectable } from '@angular/core';
import { DateAdapter, MAT_DATE_FORMATS, NativeDateAdapter } from '@angular/material/core';
import { MatDatepickerIntl } from '@angular/material/datepicker';
import { TranslateService } from '@ngx-translate/core';
import { CalendarWords } from './calendar-words';
import { showDate, today } from './show-date';
import { dateOf, shownDate } from './wire';

/** Arabic keyboards make it easy to leave the small sign off the first letter. */
const bareLetters = (text: string) => text.toLowerCase().replace(/[أإآ]/g, 'ا');

/** Lets the date picker work on dates as the forms keep them: "05 Mar 2024". */
@Injectable({ providedIn: 'root' })
export class ShownDateAdapter extends DateAdapter<string> {
  private readonly days = new NativeDateAdapter();
  private readonly words = inject(TranslateService);

  private of = (text: string) => dateOf(text) ?? new Date(NaN);
  /** People type the months as the calendar names them. */
  private withShownMonth = (typed: string) =>
    this.getMonthNames('long').reduce(
      (date, name, month) => date.replace(bareLetters(name), showDate(new Date(2000, month)).split(' ')[1]),
      bareLetters(typed),
    );
  private names<T>(read: () => T): T {
    this.days.setLocale(this.words.getCurrentLang() === 'ar' ? 'ar-AE' : 'en-GB');
    return read();
  }

  getYear = (date: string) => this.of(date).getFullYear();
  getMonth = (date: string) => this.of(date).getMonth();
  getDate = (date: string) => this.of(date).getDate();
  getDayOfWeek = (date: string) => this.of(date).getDay();
  getMonthNames = (style: 'long' | 'short' | 'narrow') => this.names(() => this.days.getMonthNames(style));
  getDateNames = () => this.names(() => this.days.getDateNames());
  getDayOfWeekNames = (style: 'long' | 'short' | 'narrow') => this.names(() => this.days.getDayOfWeekNames(style));
  getYearName = (date: string) => this.names(() => this.days.getYearName(this.of(date)));
  getFirstDayOfWeek = () => 1;
  getNumDaysInMonth = (date: string) => this.days.getNumDaysInMonth(this.of(date));
  clone = (date: string) => date;
  createDate = (year: number, month: number, day: number) => showDate(this.days.createDate(year, month, day));
  today = today;
  addCalendarYears = (date: string, years: number) => showDate(this.days.addCalendarYears(this.of(date), years));
  addCalendarMonths = (date: string, months: number) => showDate(this.days.addCalendarMonths(this.of(date), months));
  addCalendarDays = (date: string, days: number) => showDate(this.days.addCalendarDays(this.of(date), days));
  toIso8601 = (date: string) => this.days.toIso8601(this.of(date));
  isDateInstance = (value: unknown) => typeof value === 'string';
  isValid = (date: string) => !!dateOf(date);
  invalid = () => 'invalid';
  parse = (typed: unknown) => (typed ? shownDate(this.withShownMonth(String(typed))) || this.invalid() : null);
  format = (date: string, style: unknown) =>
    style === 'field' ? date : this.names(() => this.days.format(this.of(date), style as Intl.DateTimeFormatOptions));
  override deserialize = (value: unknown) => (value ? shownDate(value) || this.invalid() : null);
}

const monthAndYear = { year: 'numeric', month: 'long' };
export const shownDates = [
  { provide: DateAdapter, useExisting: ShownDateAdapter },
  { provide: MatDatepickerIntl, useExisting: CalendarWords },
  {
    provide: MAT_DATE_FORMATS,
    useValue: {
      parse: { dateInput: 'field' },
      display: {
        dateInput: 'field',
        monthYearLabel: monthAndYear,
        monthYearA11yLabel: monthAndYear,
        dateA11yLabel: { ...monthAndYear, day: 'numeric' },
      },
    },
  },
];
