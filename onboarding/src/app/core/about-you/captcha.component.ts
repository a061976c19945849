/*
 * Asks for the sum of two random numbers and acts as a form control whose value tells only whether
 * the answer is right. Angular's forms hand in their callbacks through the register methods. From
 * then on each input event goes through `check`, which passes 'person' or an empty string to the
 * form, so the typed digits themselves never become the control's value.
 */
import { ChangeDetectionStrategy, Component, forwardRef } from '@angular/core';
import { type ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { latinDigits } from '../../../../../platform/numbers';

/**
 * Math.random() stays below 1, so the floor is 0 to 7 and the result 2 to 9. A sum therefore lies
 * between 4 and 18 and fits the two characters that the input takes.
 */
const number = () => 2 + Math.floor(Math.random() * 8);

/** A sum that keeps simple robots out. The control holds a value only while the answer is right. */
@Component({
  selector: 'onb-captcha',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => CaptchaComponent), multi: true }],
  template: `
    <label for="captcha">{{ 'AboutYouPage.CAPTCHA' | translate: { sum: numbers.join(' + ') } }}</label>
    <input #answer id="captcha" inputmode="numeric" maxlength="2" autocomplete="off" (input)="check(answer.value)" (blur)="touched()" />
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--space-m);
      align-items: center;
      padding: var(--space-s) var(--space-s) var(--space-s) var(--space-m);
      border: 1px solid var(--color-line);
      border-radius: var(--radius);
      background: var(--color-surface);
    }
    label {
      flex: 1;
      font-size: 15px;
      line-height: 1.35;
    }
    input {
      box-sizing: border-box;
      width: 72px;
      min-height: var(--touch);
      border: 1px solid var(--color-edge);
      border-radius: var(--radius);
      background: transparent;
      color: inherit;
      font: inherit;
      text-align: center;
    }
    input:focus {
      outline: 2px solid var(--color-brand);
      outline-offset: -2px;
    }
  `,
})
export class CaptchaComponent implements ControlValueAccessor {
  protected readonly numbers = [number(), number()];
  /**
   * Both callbacks do nothing until the forms register theirs, so an early event cannot call
   * undefined.
   */
  private changed: (value: string) => void = () => undefined;
  protected touched: () => void = () => undefined;

  registerOnChange(changed: (value: string) => void): void {
    this.changed = changed;
  }

  registerOnTouched(touched: () => void): void {
    this.touched = touched;
  }

  writeValue(): void {
    // Only the applicant fills it.
  }

  protected check(typed: string): void {
    const [one, other] = this.numbers;
    // With 3 and 8, typing "1" reports an empty string and "11" reports 'person'. An emptied input
    // counts as 0, which no sum can be. Number reads only Latin digits, so the text goes through
    // `latinDigits` first.
    this.changed(Number(latinDigits(typed)) === one + other ? 'person' : '');
  }
}
