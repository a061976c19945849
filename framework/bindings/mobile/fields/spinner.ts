/*
 * Lets a number be typed or stepped by one, with two buttons or the up and down arrow keys. Both
 * ways of stepping meet in `countTo`, which checks the bounds before it writes the box and calls
 * `syncModelData`. A value that comes in through `setValue` skips that gate: it is written even
 * when out of range, then validated. The same two bounds serve the stepping, the check in
 * `findProblem` and the text of its message.
 */
import { html } from 'lit';
import { isEmpty } from '../../../core/vyr';
import { toLatinDigits } from './digits';
import { Field } from './field';
import type { DrawnConfig } from './item';
import { symbol } from './symbols';

/** A whole number between two buttons that count it up and down. */
export class vyrSpinnerField extends Field {
  protected override syncRules = { unasked: true, writeUnchanged: true };
  private lowest: number;
  private highest: number;

  constructor(config: DrawnConfig) {
    super(config);
    // A missing, empty or zero minimum gives 0, so negative numbers are in range only when the
    // configuration names a negative minimum.
    this.lowest = Number(config.minValue || 0);
    // Without a maximum the bound is Infinity, which lets every finite number pass the upper
    // comparison.
    this.highest = Number(isEmpty(config.maxValue) ? Infinity : config.maxValue);
    this.draw(
      html`<input type="text" name=${this.itemId} id="${this.itemId}_field" dir="ltr" inputmode="numeric" autocomplete="off"
        ?readonly=${this.isReadOnly}>`,
      html`
        <button type="button" class="count down" aria-label="− ${this.label}" @click=${() => this.countDown()}>${symbol('minus')}</button>
        <button type="button" class="count up" aria-label="+ ${this.label}" @click=${() => this.countUp()}>${symbol('plus')}</button>`,
    );
    this.element.classList.add('spinner');
    this.control.addEventListener('keydown', (event) => this.followArrows(event as KeyboardEvent));
    this.showModelValue();
  }

  getValue(): string {
    return toLatinDigits(this.control.value.trim());
  }

  /** A number outside the range is shown and marked; what is no number is ignored. */
  setValue(value: unknown): void {
    // An empty value gets past this line on purpose, since it has to clear the box: null ends up
    // as ''. Text such as "abc" leaves the box as it was.
    if (!isEmpty(value) && Number.isNaN(Number(value))) return;
    this.control.value = String(value ?? '');
    this.clearInvalid();
    if (!isEmpty(value)) this.validate();
  }

  setMinValue(value: unknown): void {
    this.lowest = Number(value || 0);
  }

  setMaxValue(value: unknown): void {
    this.highest = Number(isEmpty(value) ? Infinity : value);
  }

  protected override findProblem(): string | undefined {
    const text = this.getValue();
    // The pattern comes first because `Number` alone would also accept "1.5", "1e3" or "+4".
    const isInRange = /^-?\d+$/.test(text) && Number(text) >= this.lowest && Number(text) <= this.highest;
    // The range needs no words of any language.
    return text && !isInRange ? `${this.label}: ${this.describeRange()}` : super.findProblem();
  }

  private describeRange(): string {
    const range = this.highest === Infinity ? `≥ ${this.lowest}` : `${this.lowest} – ${this.highest}`;
    // The two characters isolate the range as left-to-right text, so "1 – 9" keeps its order
    // within a right-to-left sentence.
    return `\u2066${range}\u2069`;
  }

  /** From outside the range, the first step leads to its nearest end. */
  private countUp(): void {
    const start = this.start;
    // With bounds 10 and 20, a start of 3 is raised to 9 and gives 10, a start of 50 is cut to 19
    // and gives 20, and 20 itself stays 20.
    this.countTo(Math.max(Math.min(start, this.highest - 1), this.lowest - 1) + 1);
  }

  private countDown(): void {
    const start = this.start;
    if (start >= this.lowest && start <= this.highest) this.countTo(start - 1);
  }

  private get start(): number {
    const text = this.getValue();
    // An empty box counts from the minimum, so with a minimum of 0 the first step up gives 1. Text
    // that is no number counts from 1.
    const start = text === '' ? this.lowest : Number(text);
    return Number.isNaN(start) ? 1 : start;
  }

  private countTo(count: number): void {
    this.clearInvalid();
    if (this.isReadOnly || this.isDisabled || count < this.lowest || count > this.highest) return;
    // Setting the value from code fires no input event, so the model has to be synced explicitly
    // afterwards.
    this.control.value = String(count);
    this.syncModelData();
  }

  private followArrows(event: KeyboardEvent): void {
    if (event.key !== 'ArrowUp' && event.key !== 'ArrowDown') return;
    // Otherwise the browser would also move the caret to the start or end of the text.
    event.preventDefault();
    if (event.key === 'ArrowUp') this.countUp();
    else this.countDown();
  }
}
