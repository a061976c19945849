import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { showInvalidRow } from './rows';

const invalid = ':is(input, textarea, mat-select, mat-radio-group, mat-checkbox).ng-invalid';

/**
 * For a component's field: `private readonly reveal = injectReveal();`. Then `this.reveal(form)` shows all of the form's messages
 * and leads to the first of them.
 */
export function injectReveal(): (form?: AbstractControl) => void {
  const page: HTMLElement = inject(ElementRef).nativeElement;
  const injector = inject(Injector);
  return (form) => {
    form?.markAllAsTouched();
    if (form) showInvalidRow(form);
    afterNextRender(() => lead(page.querySelector<HTMLElement>(invalid)), { injector });
  };
}

function lead(field: HTMLElement | null): void {
  const input = (state = '') => field?.querySelector<HTMLElement>(`input${state}`);
  const target = field?.matches('mat-radio-group, mat-checkbox') ? (input(':checked') ?? input()) : field;
  target?.focus({ preventScroll: true });
  target?.scrollIntoView({ behavior: 'smooth', block: 'center' });
}
