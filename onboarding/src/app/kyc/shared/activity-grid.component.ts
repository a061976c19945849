import { _IdGenerator } from '@angular/cdk/a11y';
import { DecimalPipe } from '@angular/common';
import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, type ElementRef, inject, input, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { type FormControl, type FormGroup, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { startWith, switchMap } from 'rxjs';
import { NumberInput } from '../../core/forms/number-input';
import { type ActivityKind, directions, hasZeroTotal } from './activity';

/** What goes in and out of the account in a month: a card for each kind of payments, and one for the totals. */
@Component({
  selector: 'onb-activity-grid',
  imports: [DecimalPipe, NumberInput, ReactiveFormsModule, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './activity-grid.component.html',
  styleUrl: './activity-grid.component.scss',
})
export class ActivityGridComponent {
  readonly group = input.required<FormGroup>();
  readonly kinds = input.required<readonly ActivityKind[]>();
  readonly totals = input.required<ActivityKind>();
  /** Text keys: a cell that is no number, and a total of nothing. */
  readonly cellError = input.required<string>();
  readonly totalError = input('');
  /** How often the applicant was held back by a total of nothing. */
  readonly refusals = input(0);

  protected readonly directions = directions;
  protected readonly columns = ['COUNT', 'AMOUNT'];
  protected readonly id = inject(_IdGenerator).getId('onb-activity-');
  private readonly sum = viewChild.required<ElementRef<HTMLElement>>('sum');
  private readonly change = toSignal(toObservable(this.group).pipe(switchMap((group) => group.events.pipe(startWith({})))));
  protected readonly lacksTotal = computed(() => {
    this.change();
    return this.refusals() > 0 && hasZeroTotal(this.group(), this.totals());
  });

  constructor() {
    afterRenderEffect(() => {
      if (this.refusals()) this.sum().nativeElement.scrollIntoView({ behavior: 'smooth', block: 'center' });
    });
  }

  protected control = (name: string) => this.group().controls[name] as FormControl;

  protected fails = (name: string) => this.control(name).invalid && this.control(name).touched;

  protected anyFails(kind: ActivityKind): boolean {
    this.change();
    return [...kind.credit, ...kind.debit].some(this.fails);
  }
}
