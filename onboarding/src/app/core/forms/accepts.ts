import { Directive, ElementRef, inject, input } from '@angular/core';
import { NgControl } from '@angular/forms';
import { latinDigits } from './wire';

/** Lets only some characters into a field, typed or pasted. Arabic digits arrive as the digits that the service knows. */
@Directive({ selector: 'input[onbAccepts]', host: { '(beforeinput)': 'refuse($event)', '(input)': 'clean()' } })
export class Accepts {
  readonly onbAccepts = input<RegExp>();
  private readonly field: HTMLInputElement = inject(ElementRef).nativeElement;
  private readonly control = inject(NgControl);

  /** A character that may not enter never shows. Longer pieces are cleaned once they are in. */
  protected refuse(event: InputEvent): void {
    if (event.data?.length === 1 && !this.accepted(event.data)) event.preventDefault();
  }

  protected clean(): void {
    const text = this.accepted(this.field.value);
    if (text !== this.field.value) this.control.control?.setValue(text);
  }

  private accepted(text: string): string {
    const only = this.onbAccepts();
    if (!only) return text;
    return [...latinDigits(text)].filter((character) => only.test(character)).join('');
  }
}
