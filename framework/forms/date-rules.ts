import { startOfDay } from 'date-fns';
import { frameworkText } from '../core/bundles';
import { preferences } from '../core/preferences';
import { isArray, isDate, isEmpty } from '../core/vyr';
import type { Choice } from './choices';
import { convertStringToDateObject, toDateText } from './formats';

/** A date, or a day/month/year text. */
export type DateValue = Date | string;

export interface DateConfig {
  minValueDate?: DateValue;
  maxValueDate?: DateValue;
  /** The bank may name the limits like those of numbers. */
  minValue?: DateValue;
  maxValue?: DateValue;
  disabledDates?: readonly DateValue[];
  /** "Y": the calendar shows holidays and weekends in colours of their own. */
  highlightHolidaysInd?: string;
}

export interface Holiday {
  date: DateValue;
  description?: string;
}

/** Why a day stands out in the calendar. */
export interface DayMark {
  kind: 'holiday' | 'weekend';
  text: string;
}

/** Midnight of that day; nothing for a text that is no date. */
function toDay(value?: DateValue | null): Date | undefined {
  const date = convertStringToDateObject(value);
  return isDate(date) ? startOfDay(date) : undefined;
}

/** A key's values over the additional data of an item. */
export const populateAddData = (records: readonly Choice[] | undefined, key: string): string[] =>
  (records ?? []).filter(({ rawKey }) => rawKey === key).map(({ rawValue }) => rawValue);

/**
 * The days that a date field takes. Limits that the form's listener sets later replace those of the metadata, which win
 * over those that come with the item's additional data.
 */
export class DateLimits {
  minValue?: Date;
  maxValue?: Date;
  disabledDatesText = '';
  /** The calendar marks holidays and weekends. */
  readonly isMarked: boolean;
  private disabledDates?: ReadonlySet<string>;
  /** What a holiday is called, by its day/month/year text. */
  private holidays: ReadonlyMap<string, string> = new Map();
  private readonly hasOwnMin: boolean;
  private readonly hasOwnMax: boolean;

  constructor({ minValue, maxValue, minValueDate, maxValueDate, disabledDates, highlightHolidaysInd }: DateConfig = {}) {
    this.isMarked = highlightHolidaysInd === 'Y';
    this.setMinValue(isEmpty(minValueDate) ? minValue : minValueDate);
    this.setMaxValue(isEmpty(maxValueDate) ? maxValue : maxValueDate);
    this.hasOwnMin = Boolean(this.minValue);
    this.hasOwnMax = Boolean(this.maxValue);
    if (isArray(disabledDates)) this.setDisabledDates(disabledDates);
  }

  /** A text that is no date removes the limit. */
  setMinValue(value?: DateValue): void {
    this.minValue = toDay(value);
  }

  setMaxValue(value?: DateValue): void {
    this.maxValue = toDay(value);
  }

  /** The text is a message, or its key in the framework's bundle without the prefix "LBL_". */
  setDisabledDates(dates: readonly DateValue[], text?: string): void {
    const days = dates.map(toDay).filter((day) => day !== undefined);
    this.disabledDates = new Set(days.map(toDateText));
    if (text) this.setDisabledDatesText(text);
  }

  setDisabledDatesText(text: string): void {
    this.disabledDatesText = frameworkText(`LBL_${text}`, text);
  }

  /** A holiday whose date can't be read is left out. */
  setHolidayDates(holidays: readonly Holiday[]): void {
    this.holidays = new Map(
      holidays.flatMap(({ date, description }) => {
        const day = toDay(date);
        return day ? [[toDateText(day), description || frameworkText('LBL_HOLIDAY')] as const] : [];
      }),
    );
  }

  /** Days on which the bank is closed are holidays too, whoever named them. */
  markOf(date: Date): DayMark | undefined {
    const holiday = this.holidays.get(toDateText(date));
    if (holiday) return { kind: 'holiday', text: holiday };
    if (this.isDisabled(date)) return { kind: 'holiday', text: frameworkText('LBL_HOLIDAY') };
    const weekend = String(preferences.getPreference('WEEKEND_LIST') ?? '')
      .split(',')
      .filter(Boolean)
      .map(Number);
    return weekend.includes(date.getDay()) ? { kind: 'weekend', text: frameworkText('LBL_WEEK_END', 'Weekend') } : undefined;
  }

  rePopulateAdditionaldata(records?: readonly Choice[]): void {
    const disabled = populateAddData(records, 'DISABLED_DATES');
    const [earliest] = populateAddData(records, 'MIN_DATE');
    const [latest] = populateAddData(records, 'MAX_DATE');
    if (!this.disabledDates && disabled.length) this.setDisabledDates(disabled);
    if (!this.hasOwnMin && earliest) this.setMinValue(earliest);
    if (!this.hasOwnMax && latest) this.setMaxValue(latest);
  }

  /** A marked holiday can't be chosen either. */
  isDisabled(date: Date): boolean {
    const day = toDateText(date);
    return this.disabledDates?.has(day) || (this.isMarked && this.holidays.has(day));
  }

  isAllowed(date: Date): boolean {
    return this.clamp(date).date === date && !this.isDisabled(date);
  }

  /** The nearest day within the limits and, when it isn't the given one, why. */
  clamp(date: Date): { date: Date; message?: string } {
    const { minValue, maxValue } = this;
    if (minValue && date < minValue) return { date: minValue, message: 'should be lesser than the min date' };
    if (maxValue && startOfDay(date) > maxValue) return { date: maxValue, message: 'should be greater than the max date' };
    return { date };
  }
}
