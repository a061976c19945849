/*
 * Shows the entity classes as radio buttons under their headings and reports a missing choice. The
 * host passes in the control, which holds the answer; the classes and the error text come from the
 * field definitions, so the options shown are the same ones that the field was built with. The
 * control's state is not a signal, so its events are turned into one that tells `fails` when to
 * look again.
 */
import { _IdGenerator } from '@angular/cdk/a11y';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { TranslatePipe } from '@ngx-translate/core';
import { startWith, switchMap } from 'rxjs';
import { crsFields, entityClasses } from './crs.fields';

/** One class out of seven, each with a line that says who belongs there. */
@Component({
  selector: 'onb-entity-classes',
  imports: [MatRadioButton, MatRadioGroup, ReactiveFormsModule, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h3 [id]="id">{{ 'CRSSelfCertificationForm.entity_type' | translate }}</h3>
    @if (fails()) {
      <p class="error" role="alert" [id]="id + '-error'">{{ error | translate }}</p>
    }
    <mat-radio-group [formControl]="control()" [attr.aria-labelledby]="id" [attr.aria-describedby]="id + '-error'">
      @for (group of groups; track group.title) {
        <p>{{ group.title | translate }}</p>
        @for (one of group.classes; track one.value) {
          <mat-radio-button [value]="one.value">
            <strong>{{ one.name + '.TITLE' | translate }}</strong>
            <span>{{ one.name + '.TEXT' | translate }}</span>
          </mat-radio-button>
        }
      }
    </mat-radio-group>
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
    }
    h3 {
      margin: 0;
      font-size: 18px;
      line-height: 1.3;
    }
    mat-radio-group {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 320px), 1fr));
      gap: 12px var(--space-l);
    }
    mat-radio-group p {
      grid-column: 1 / -1;
      margin: var(--space-s) 0 -4px;
      color: var(--color-muted);
      font-size: 14px;
      font-weight: 600;
    }
    mat-radio-group p:first-child {
      margin-block-start: 0;
    }
    mat-radio-button {
      align-content: center;
      padding-block: 6px;
      padding-inline-end: var(--space-m);
      border: 1px solid var(--color-edge);
      border-radius: var(--radius);
      background: var(--color-surface);
    }
    mat-radio-button.mat-mdc-radio-checked {
      border-color: var(--color-brand);
      box-shadow: inset 0 0 0 1px var(--color-brand);
    }
    mat-radio-button ::ng-deep .mdc-form-field {
      display: flex;
    }
    mat-radio-button ::ng-deep .mdc-label {
      flex: 1;
      padding-block: 6px;
      cursor: pointer;
    }
    strong,
    span {
      display: block;
      line-height: 1.35;
    }
    strong {
      font-size: 15px;
      font-weight: 600;
    }
    span {
      margin-block-start: 2px;
      color: var(--color-muted);
      font-size: 14px;
    }
    .error {
      margin: 0;
      color: var(--color-error);
      font-size: 14px;
      line-height: 1.35;
    }
  `,
})
export class EntityClassesComponent {
  readonly control = input.required<FormControl<string>>();
  protected readonly groups = entityClasses;
  /**
   * The cast relies on this field having a single text key. Other fields, such as
   * `country_of_incorporation`, have an object with a key for each error, which the translate pipe
   * in the template could not use.
   */
  protected readonly error = crsFields.entity_type.error as string;
  /**
   * A generated id keeps the heading and the error, which the radio group refers to by id,
   * distinct if the component stands on a page twice.
   */
  protected readonly id = inject(_IdGenerator).getId('onb-classes-');
  /**
   * `events` reports changes of value and status and also of touched, which `valueChanges` would
   * miss. `switchMap` lets go of the old control when the input is given another, and `startWith`
   * makes the new one count at once, before it has any event.
   */
  private readonly change = toSignal(toObservable(this.control).pipe(switchMap(({ events }) => events.pipe(startWith({})))));
  protected readonly fails = computed(() => {
    // Read for the dependency alone. `invalid` and `touched` are plain properties, so without this
    // call the computed value would keep its first result: an untouched empty control gives false,
    // and leaving the group without a choice would never turn it to true.
    this.change();
    return this.control().invalid && this.control().touched;
  });
}
