/*
 * Lets the user type a date or pick one from a calendar, and shows read-only dates as text. The
 * input's text is the field's state: getValue reads it afresh as day/month/year, while setValue,
 * the calendar and leaving the field write it in the user's format. One DateLimits object serves
 * both the check of typed dates and the calendar, so a limit changed through a setter counts for
 * both. A pick or a sync ends in an event for the form's handlers.
 */
import { html } from 'lit';
import { frameworkText } from '../../core/bundles';
import { isDate } from '../../core/vyr';
import type { Choice } from '../../forms/choices';
import { DateLimits, type DateConfig, type DateValue, type Holiday } from '../../forms/date-rules';
import { fillPlaceholders } from '../../forms/fill-placeholders';
import { convertDateValueToUserPreferedFmt, convertStringToDateObject, readDate, toUsersDate } from '../../forms/formats';
import { icon } from '../icons';
import { openCalendar } from './calendar';
import { Field } from './field';
import { rowOf, type DrawnConfig } from './item';
import { ReadField } from './static';

/**
 * A live query: each click asks it anew, while the input's inputmode is settled once, when the
 * field is drawn.
 */
const hasTouch = matchMedia('(pointer: coarse)');

/** A date, typed in the user's own format or picked from a calendar. */
export class vyrDateField extends Field {
  protected readonly limits: DateLimits;

  constructor(config: DrawnConfig) {
    super(config);
    // The item calls its list disableDates and DateLimits takes disabledDates, so spreading the
    // config alone would not hand it over.
    this.limits = new DateLimits({ ...config, disabledDates: config.disableDates } as DateConfig);
    this.limits.rePopulateAdditionaldata(config.addData);
    this.draw(
      html`<input
        type="text"
        name=${this.itemId}
        id="${this.itemId}_field"
        dir="ltr"
        autocomplete="off"
        inputmode=${hasTouch.matches ? 'none' : 'numeric'}
        placeholder="__/__/____"
        ?readonly=${this.isReadOnly}
      />`,
      html`<button
        type="button"
        class="open-calendar"
        aria-label="${frameworkText('LBL_SELECT')} ${this.label}"
        ?hidden=${this.isReadOnly}
        @click=${() => this.openCalendar()}
      >
        ${icon('calendar')}
      </button>`,
    );
    // With a finger, the calendar is the way in; a keyboard may still type.
    this.control.addEventListener('click', () => hasTouch.matches && this.openCalendar());
    this.control.addEventListener('keydown', (event) => {
      if ((event as KeyboardEvent).key !== 'ArrowDown') return;
      event.preventDefault();
      this.openCalendar();
    });
    this.control.addEventListener('blur', () => this.tidy());
    this.showModelValue();
  }

  /** Day/month/year; the empty text while what was typed is no date. */
  getValue(): string {
    return readDate(this.control.value) ?? '';
  }

  override get isMisread(): boolean {
    return this.control.value.trim() !== '' && !this.getValue();
  }

  /** With `asUser` the form's rules take it for a date that the user picked. */
  setValue(value: DateValue, asUser = false): void {
    this.fill(value ? convertDateValueToUserPreferedFmt(value) : '');
    this.clearInvalid();
    if (asUser) this.raiseSelection();
  }

  /**
   * Moves the limit only: a date already in the field is not checked again here.
   */
  setMinValue(value: DateValue): void {
    this.limits.setMinValue(value);
  }

  setMaxValue(value: DateValue): void {
    this.limits.setMaxValue(value);
  }

  setDisabledDates(dates: readonly string[], text?: string): void {
    this.limits.setDisabledDates(dates, text);
  }

  setDisabledDatesText(text: string): void {
    this.limits.setDisabledDatesText(text);
  }

  setHolidayDates(holidays: readonly Holiday[]): void {
    this.limits.setHolidayDates(holidays);
  }

  rePopulateAdditionaldata(records: readonly Choice[]): void {
    this.limits.rePopulateAdditionaldata(records);
  }

  /**
   * The value is read after the base class has done its part, so the event carries what the field
   * holds by then.
   */
  override syncModelData(): void {
    super.syncModelData();
    this.raiseSelection();
  }

  protected override findProblem(): string | undefined {
    const date = convertStringToDateObject(this.getValue());
    // getValue is empty both for an empty field and for unreadable text, so the raw text decides:
    // blanks go to the base class's check, anything else gets the message about dates.
    if (!isDate(date)) return this.control.value.trim() ? this.describeLimits() : super.findProblem();
    if (this.limits.isAllowed(date)) return undefined;
    if (!this.limits.isDisabled(date)) return this.describeLimits();
    return this.limits.disabledDatesText || `${this.control.value} ${frameworkText('LBL_DATE_IS_HOLIDAY')}`;
  }

  /** However the date was typed, it is shown in the user's format. */
  private tidy(): void {
    // Unreadable text stays as typed, so that isMisread can still notice it and the user can
    // correct it.
    const value = this.getValue();
    if (value) this.control.value = convertDateValueToUserPreferedFmt(value);
  }

  private raiseSelection(): void {
    const value = this.getValue();
    // Unreadable text counts as cleared too: the handlers then get vyrdateclear with an empty
    // value.
    this.config.fm.handlerEvent(value ? 'vyrafterselect' : 'vyrdateclear', this.itemId, value, ...rowOf(this.config));
  }

  /** Names the days that can be chosen: that says more than that this one is wrong. */
  private describeLimits(): string {
    const { minValue, maxValue } = this.limits;
    const message = frameworkText('ERR_INVALID_FIELD');
    // With no limit to name, today's date serves as an example of the format.
    if (!minValue && !maxValue)
      return fillPlaceholders(frameworkText('ERR_INVALID_DATE', message), convertDateValueToUserPreferedFmt(new Date()));
    const [from, to] = [minValue, maxValue].map((date) => (date ? convertDateValueToUserPreferedFmt(date) : ''));
    if (!to) return fillPlaceholders(frameworkText('ERR_DATE_TOO_EARLY', message), from);
    if (!from) return fillPlaceholders(frameworkText('ERR_DATE_TOO_LATE', message), to);
    // The two invisible characters isolate the range and run it left to right, so that in a
    // right-to-left message the earlier date still comes first.
    return `${message} \u2066${from} – ${to}\u2069`;
  }

  private openCalendar(): void {
    if (this.isReadOnly || this.isDisabled) return;
    const value = convertStringToDateObject(this.getValue());
    // The text must be in the input before syncModelData, which reads it from there; an empty text
    // thus ends in vyrdateclear.
    const take = (text: string): void => {
      this.control.value = text;
      this.clearInvalid();
      this.syncModelData();
    };
    void openCalendar(this.control.closest('.control')!, {
      title: this.label,
      value: isDate(value) ? value : undefined,
      limits: this.limits,
      choose: (date) => take(convertDateValueToUserPreferedFmt(date)),
      clear: () => take(''),
      // Not the text box: it would open the calendar again, or the keyboard.
      closed: () => this.element.querySelector<HTMLElement>('.open-calendar')?.focus({ preventScroll: true }),
    });
  }
}

/** A date that is only read. */
export class vyrStaticDateField extends ReadField {
  constructor(config: DrawnConfig) {
    super(config);
    this.setValue(this.modelValue);
  }

  protected override format(value: unknown): string {
    return isDate(value) ? convertDateValueToUserPreferedFmt(value) : toUsersDate(String(value ?? ''));
  }
}
