import { Directive, inject } from '@angular/core';
import { NgControl } from '@angular/forms';
import { readNumber } from '../../../../../platform/numbers';

/**
 * Takes a number as people write it, and shows it plainly once they are done. Whatever else was typed stays for the form to mark:
 * without some of its characters it would be another number.
 */
@Directive({ selector: 'input[onbNumber]', host: { '(change)': 'tidy()' } })
export class NumberInput {
  private readonly control = inject(NgControl);

  protected tidy(): void {
    const { control } = this.control;
    const plain = readNumber(String(control?.value ?? ''), { negative: true });
    if (plain !== undefined) control?.setValue(plain);
  }
}
