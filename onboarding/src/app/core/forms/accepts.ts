import { Directive, ElementRef, inject, input } from '@angular/core';
import { NgControl } from '@angular/forms';
import { latinDigits } from '../../../../../platform/numbers';
import { optimizeMobileNumber } from './wire';

/** Copied texts often hold marks for their direction, which nobody would find once the form refuses them. */
const unseen = /\p{Cf}/gu;

/**
 * Lets only some characters into a field, typed or pasted: of a reference or a telephone number, never of a quantity, which would
 * become another one. Arabic digits arrive as the digits that the service knows.
 */
@Directive({
  selector: 'input[onbAccepts]',
  host: {
    '[attr.inputmode]': 'keyboard()',
    '(beforeinput)': 'refuse($event)',
    '(paste)': 'paste($event)',
    '(input)': 'clean()',
    '(change)': 'trim()',
  },
})
export class Accepts {
  readonly onbAccepts = input<RegExp>();
  /** The digits of a telephone number. The browser counts none: it would cut off the end of one that begins with the country's code. */
  readonly most = input<number>();
  private readonly field: HTMLInputElement = inject(ElementRef).nativeElement;
  private readonly control = inject(NgControl);

  /** The smallest keyboard that has all that may enter. */
  protected keyboard(): string | null {
    const only = this.onbAccepts();
    if (!only || only.test('a') || this.field.type === 'tel') return null;
    if (only.test('.')) return null;
    return only.test('-') ? 'tel' : 'numeric';
  }

  /** A character that may not enter never shows. Longer pieces are cleaned once they are in. */
  protected refuse(event: InputEvent): void {
    if (event.data?.length === 1 && !this.accepted(event.data)) event.preventDefault();
  }

  /** The browser would cut what is pasted to the field's length first, and so lose the end of "+971 50 123 4567". */
  protected paste(event: ClipboardEvent): void {
    if (!this.onbAccepts()) return;
    event.preventDefault();
    const { selectionStart, selectionEnd } = this.field;
    this.field.setRangeText(event.clipboardData?.getData('text') ?? '', selectionStart!, selectionEnd!, 'end');
    this.field.dispatchEvent(new Event('input'));
  }

  protected clean(): void {
    const { type, value } = this.field;
    const most = this.most() ?? Infinity;
    let text = this.accepted(value);
    // The country's code stands beside the field. Longer numbers, and those that begin with 0, were written for elsewhere.
    if (type === 'tel' && (text.length > most || text.startsWith('0'))) text = optimizeMobileNumber(text);
    if (text !== value) this.control.control?.setValue(text);
  }

  /** Blanks around a copied name, or two within it, cannot be seen, and the form would refuse it for no reason. */
  protected trim(): void {
    const text = this.field.value.trim().replace(/\s+/g, ' ');
    if (text !== this.field.value) this.control.control?.setValue(text);
  }

  private accepted(typed: string): string {
    const only = this.onbAccepts();
    const text = typed.replace(unseen, '');
    if (!only) return text;
    return [...latinDigits(text)].filter((character) => only.test(character)).join('');
  }
}
