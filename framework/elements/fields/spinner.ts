/*
 * Shows a text box whose number can be typed, or counted with two buttons or the arrow keys.
 * Buttons and keys both go through step, which takes the next number from the functions in
 * spinner-steps and syncs the model if there is one. Those functions and findProblem share one
 * range object, so a limit changed later applies to counting and checking alike.
 */
import { html } from 'lit';
import { frameworkText } from '../../core/bundles';
import { isEmpty } from '../../core/vyr';
import { fillPlaceholders } from '../../forms/fill-placeholders';
import { readAmount } from '../../forms/formats';
import { icon } from '../icons';
import { Field } from './field';
import type { DrawnConfig } from './item';
import { countDown, countUp, type CountRange } from './spinner-steps';

/**
 * A missing minimum means 0, so negative numbers need a minimum of their own.
 */
const toLowest = (value: unknown): number => Number(value || 0);
/**
 * Infinity lets the comparisons work without a special case for a missing maximum.
 */
const toHighest = (value: unknown): number => Number(isEmpty(value) ? Infinity : value);

/** A whole number between two buttons that count it up and down. */
export class vyrSpinnerField extends Field {
  /**
   * Only the reference is fixed: setMinValue and setMaxValue change the object in place.
   */
  private readonly range: CountRange;

  constructor(config: DrawnConfig) {
    super(config);
    this.range = { lowest: toLowest(config.minValue), highest: toHighest(config.maxValue) };
    this.draw(
      html`<input
        type="text"
        name=${this.itemId}
        id="${this.itemId}_field"
        dir="ltr"
        inputmode="numeric"
        autocomplete="off"
        ?readonly=${this.isReadOnly}
      />`,
      html` <button type="button" class="count down" aria-label="− ${this.label}" @click=${() => this.step(countDown)}>
          ${icon('minus')}
        </button>
        <button type="button" class="count up" aria-label="+ ${this.label}" @click=${() => this.step(countUp)}>${icon('plus')}</button>`,
    );
    this.element.classList.add('spinner');
    this.control.addEventListener('keydown', (event) => this.followArrows(event as KeyboardEvent));
    this.showModelValue();
  }

  /**
   * Text that readAmount gives nothing for is returned as typed, so that findProblem can still
   * reject it.
   */
  getValue(): string {
    const typed = this.control.value.trim();
    return readAmount(typed, true) ?? typed;
  }

  /** A number outside the range is shown and marked; what is no number is ignored. */
  setValue(value: unknown): void {
    if (!isEmpty(value) && Number.isNaN(Number(value))) return;
    this.fill(String(value ?? ''));
    this.clearInvalid();
    // The check comes after clearInvalid, which would otherwise wipe its mark. An empty value is
    // not checked, so a required field isn't marked merely for being filled with nothing.
    if (!isEmpty(value)) this.validate();
  }

  /**
   * The number shown is not checked again here; the new limit counts from the next check or step.
   */
  setMinValue(value: unknown): void {
    this.range.lowest = toLowest(value);
  }

  setMaxValue(value: unknown): void {
    this.range.highest = toHighest(value);
  }

  protected override findProblem(): string | undefined {
    const text = this.getValue();
    const { lowest, highest } = this.range;
    // Digits with an optional minus sign pass, so "2.5" is refused even if it lies within the
    // range.
    if (text && !/^-?\d+$/.test(text)) return frameworkText('ERR_INVALID_FIELD');
    if (text && Number(text) < lowest) return this.describe('ERR_BELOW_MINIMUM', '{0} value should be greater than {1}', lowest);
    if (Number(text) > highest) return this.describe('ERR_ABOVE_MAXIMUM', '{0} value should not be greater than {1}', highest);
    return super.findProblem();
  }

  private describe(key: string, otherwise: string, bound: number): string {
    return fillPlaceholders(frameworkText(key, otherwise), this.label, bound);
  }

  /**
   * At the end of the range next gives undefined, and neither the box nor the model changes. With
   * a maximum of 5, a typed 9 goes up to 5.
   */
  private step(next: typeof countUp): void {
    this.clearInvalid();
    const count = next(this.getValue(), this.range);
    if (this.isReadOnly || this.isDisabled || count === undefined) return;
    this.control.value = String(count);
    this.syncModelData();
  }

  /**
   * Other keys keep their normal effect in the box. For the two arrows it is suppressed, so the
   * cursor doesn't jump while counting.
   */
  private followArrows(event: KeyboardEvent): void {
    if (event.key !== 'ArrowUp' && event.key !== 'ArrowDown') return;
    event.preventDefault();
    this.step(event.key === 'ArrowUp' ? countUp : countDown);
  }
}
