import type { DatePicker, DatePickerDateMetadataProvider, DatePickerI18n } from '@vaadin/date-picker';
import { eachDayOfInterval } from 'date-fns';
import { frameworkText } from '../../core/bundles';
import { DateLimits, type DateValue } from '../../forms/date-rules';
import { convertDateFormat, getUserDateFormat, toDateText } from '../../forms/formats';
import { monthNames, weekdayNames } from '../date-names';
import { rules } from './rules';

/** By far the largest part of a form's script, and many forms never need it. */
const load = () => import('@vaadin/date-picker');

const ISO = 'yy-mm-dd';
const toIso = (date?: Date): string => (date ? toDateText(date).split('/').reverse().join('-') : '');

function texts(): DatePickerI18n {
  const language = document.documentElement.lang || 'en';
  return {
    monthNames: monthNames(),
    weekdays: weekdayNames(),
    weekdaysShort: weekdayNames('short'),
    today: new Intl.RelativeTimeFormat(language, { numeric: 'auto' }).format(0, 'day').replace(/^./, (letter) => letter.toUpperCase()),
    cancel: frameworkText('LBL_CANCEL'),
  };
}

const toDate = (iso: string): Date => new Date(`${iso}T00:00`);

/** Holidays and weekends, for the style sheet by the names of their kinds. */
const marksOf =
  (limits: DateLimits): DatePickerDateMetadataProvider =>
  ({ start, end }) =>
    eachDayOfInterval({ start: toDate(start), end: toDate(end) })
      .map((day) => ({ date: toIso(day), part: limits.markOf(day)?.kind }))
      .filter(({ part }) => part);

/** Under the mouse, a marked day says what it is. */
function explainDay(event: Event, limits: DateLimits): void {
  const [cell] = event.composedPath() as (HTMLElement & { date?: Date })[];
  if (cell.date instanceof Date) cell.title = limits.markOf(cell.date)?.text ?? '';
}

interface CalendarRequest {
  /** What the date is for. */
  title: string;
  value?: Date;
  limits: DateLimits;
  choose(date: Date): void;
  /** Takes the date away, for a field that may be empty. */
  clear?(): void;
  closed?(): void;
}

let open: DatePicker | undefined;

/** Shows the calendar over the page, or beside the element where there is room. */
export async function openCalendar(beside: Element, { title, value, limits, choose, clear, closed }: CalendarRequest): Promise<void> {
  await load();
  if (open || !beside.isConnected) return;
  const picker = document.createElement('vaadin-date-picker');
  open = picker;
  picker.className = 'calendar';
  picker.i18n = { ...texts(), dialogAccessibleName: title };
  picker.value = toIso(value);
  picker.min = toIso(limits.minValue);
  picker.max = toIso(limits.maxValue);
  picker.isDateDisabled = ({ year, month, day }) => limits.isDisabled(new Date(year, month, day));
  if (limits.isMarked) {
    picker.dateMetadataProvider = marksOf(limits);
    picker.addEventListener('mouseover', (event) => explainDay(event, limits));
  }
  beside.append(picker);

  // A dialog that opens above the calendar, such as the warning before a login ends, couldn't be pressed while the calendar is there.
  const above = new MutationObserver((changes) => {
    if (changes.some(({ addedNodes }) => [...addedNodes].some((node) => node instanceof HTMLDialogElement))) picker.close();
  });
  above.observe(document.body, { childList: true });
  const leave = rules.calendarOpened?.(picker, () => picker.close());
  const guard = (event: KeyboardEvent) => {
    // Unstopped, Escape would also leave the form, and Enter press the button that has the focus once the calendar is closed.
    if (event.key === 'Escape' || event.key === 'Enter') event.preventDefault();
    if (event.key === 'Escape') picker.close();
  };
  addEventListener('keydown', guard, true);
  picker.addEventListener('change', () => (picker.value ? choose(toDate(picker.value)) : undefined));
  // The calendar's own text box is hidden: nothing must be typed into it.
  picker.addEventListener('beforeinput', (event) => event.preventDefault());
  picker.addEventListener('opened-changed', ({ detail }) => {
    if (detail.value) return;
    open = undefined;
    above.disconnect();
    removeEventListener('keydown', guard, true);
    leave?.();
    // The calendar's own last steps need it in the page.
    setTimeout(() => picker.remove());
    closed?.();
  });
  // Opened by a key, the calendar puts the focus on the chosen day; otherwise the focus would stay in its box.
  await (picker as unknown as { updateComplete: Promise<unknown> }).updateComplete;
  picker.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowDown' }));
  if (value && clear) offerClearing(picker, clear);
}

/** Adds a button that takes the date away, beside "Cancel". */
function offerClearing(picker: DatePicker, clear: () => void): void {
  const cancel = picker.querySelector('[slot="cancel-button"]');
  if (!cancel) return;
  const button = cancel.cloneNode() as HTMLElement;
  button.textContent = frameworkText('LBL_CLEAR');
  button.addEventListener('click', () => {
    clear();
    picker.close();
  });
  cancel.before(button);
}

interface CalendarOptions {
  /** In the pickers' notation. */
  dateFormat?: string;
  defaultDate?: Date;
  fromDate?: DateValue;
  toDate?: DateValue;
  disabled?: boolean;
  select?(text: string): void;
  /** A date outside the limits was replaced by the nearest one inside. */
  validateField?(input: HTMLInputElement, message: string): void;
}

/** Gives any input of the page a calendar. The input carries its date as day/month/year in "data-rel", however it shows it. */
export class calendar {
  private readonly limits: DateLimits;

  constructor(
    private readonly input: HTMLInputElement,
    private readonly options: CalendarOptions,
  ) {
    this.limits = new DateLimits({ minValueDate: options.fromDate, maxValueDate: options.toDate });
    input.disabled = !!options.disabled;
    input.addEventListener('click', () => this.show());
    input.addEventListener('change', () => this.take(this.read()));
  }

  setDate(date: Date): void {
    const { date: kept, message } = this.limits.clamp(date);
    if (message) this.options.validateField?.(this.input, message);
    this.input.dataset.rel = toDateText(kept);
    this.input.value = convertDateFormat(ISO, toIso(kept), this.dateFormat) ?? '';
  }

  private get dateFormat(): string {
    return this.options.dateFormat ?? getUserDateFormat();
  }

  private read(): Date | undefined {
    const iso = convertDateFormat(this.dateFormat, this.input.value, ISO);
    return iso ? toDate(iso) : undefined;
  }

  private take(date?: Date): void {
    if (!date) return;
    this.setDate(date);
    this.options.select?.(this.input.value);
  }

  private show(): void {
    void openCalendar(this.input.parentElement!, {
      title: this.input.ariaLabel ?? '',
      value: this.read() ?? this.options.defaultDate,
      limits: this.limits,
      choose: (date) => this.take(date),
    });
  }
}
