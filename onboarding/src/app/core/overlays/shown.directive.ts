import { afterRenderEffect, Directive, ElementRef, inject, input, output } from '@angular/core';

/**
 * `<dialog [shown]="…" (dismissed)="…">`: over everything, with the focus kept inside. Escape and the phone's back gesture only
 * ask to close it: the code that shows it decides.
 */
@Directive({ selector: 'dialog[shown]', host: { '(cancel)': 'ask($event)', '(close)': 'restore()' } })
export class ShownDirective {
  readonly shown = input.required<boolean>();
  readonly dismissed = output();
  private readonly dialog = inject<ElementRef<HTMLDialogElement>>(ElementRef).nativeElement;

  constructor() {
    // Only once its content is drawn can a dialog give the focus to it.
    afterRenderEffect(() => {
      if (this.shown() !== this.dialog.open) this.dialog[this.shown() ? 'showModal' : 'close']();
    });
  }

  protected ask(event: Event): void {
    if (event.target !== this.dialog) return; // a file field inside reports its own
    event.preventDefault();
    this.dismissed.emit();
  }

  /** A browser closes a dialog at the second Escape, whatever we say. */
  protected restore(): void {
    if (this.shown() && !this.dialog.open) this.dialog.showModal();
  }
}
