/*
 * Draws a table of checkboxes, ways of control against entities, over ordinary form controls. The
 * control of a row holds the list of entities ticked in it, so no box has a control of its own:
 * `ticked` reads the list and `setEntityType` writes it. Form events are turned into the signal
 * `change`, which makes the OnPush template follow the form. One error serves the whole table and
 * sits on the control of the first row.
 */
import { _IdGenerator } from '@angular/cdk/a11y';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { FormControl, FormGroup } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { merge, startWith, switchMap } from 'rxjs';
import { IconComponent } from '../../core/controls/icon.component';
import { controlTypes, entities, type Entity, missingControl, speaker, type SubCategory } from './control-types';

type Matrix = Record<SubCategory, FormControl<readonly string[]>>;

/** Each way to control an entity has a box for every entity. */
@Component({
  selector: 'onb-control-matrix',
  imports: [IconComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (group of groups; track group.title) {
      <details [open]="opened().includes(group.title)">
        <summary>{{ 'CRSControlPersonetails.CONTROL_OF_' + group.title | translate }}<onb-icon name="open" /></summary>
        @for (row of group.rows; track row) {
          <div class="row" role="group" [attr.aria-labelledby]="id + row">
            <span [id]="id + row">{{ getTranslatedName(row) | translate }}</span>
            <div class="boxes">
              @for (entity of entities; track entity) {
                <label>
                  <input
                    #box
                    type="checkbox"
                    [checked]="ticked(row, entity)"
                    [class.ng-invalid]="row === speaker && lacksControl()"
                    [attr.aria-label]="('CRSControlPersonetails.ENTITY' | translate) + ' ' + entity"
                    (change)="setEntityType(box.checked, row, entity)"
                  />
                  {{ entity }}
                </label>
              }
            </div>
          </div>
        }
        @if ($first && lacksControl() && controls()[speaker].touched) {
          <p role="alert">{{ missingControl | translate }}</p>
        }
      </details>
    }
  `,
  styleUrl: './control-matrix.component.scss',
})
export class ControlMatrixComponent {
  readonly group = input.required<FormGroup>();

  protected readonly groups = controlTypes;
  protected readonly entities = entities;
  protected readonly speaker = speaker;
  protected readonly missingControl = missingControl;
  protected readonly id = inject(_IdGenerator).getId('onb-control-');
  /**
   * The cast is not checked: the group must have a control for each subcategory, or the reads
   * below fail.
   */
  protected readonly controls = computed(() => this.group().controls as unknown as Matrix);
  /**
   * A group that is already touched emits nothing when one more of its controls becomes touched,
   * so the first row's own events are merged in. Each event is a new object, and the signal
   * therefore notifies every time.
   */
  private readonly change = toSignal(
    toObservable(this.group).pipe(switchMap((group) => merge(group.events, this.controls()[speaker].events).pipe(startWith({})))),
  );

  /** Most persons control companies alone. What was ticked elsewhere before is in sight as well. */
  protected readonly opened = computed(() =>
    controlTypes
      .filter(({ title, rows }) => title === 'COMPANY' || rows.some((row) => this.controls()[row].value.length))
      .map(({ title }) => title),
  );

  protected getTranslatedName = (subCategory: SubCategory) => `CRSControlPersonetails.TypeOfControl.${subCategory}`;

  protected ticked(row: SubCategory, entity: Entity): boolean {
    // Read only to depend on the form's events, since a control's value is no signal. `opened`
    // does not read it, so ticking a box neither opens nor shuts a section.
    this.change();
    return this.controls()[row].value.includes(entity);
  }

  /** The page leads to the first invalid field, so the boxes of the first row say that they are. */
  protected lacksControl(): boolean {
    // The rule on this control looks at all rows for entity 1: a tick under `trust_settlor` is
    // enough, while entity 2 under `company_ownership` is not.
    this.change();
    return this.controls()[speaker].invalid;
  }

  protected setEntityType(isTicked: boolean, row: SubCategory, entity: Entity): void {
    const control = this.controls()[row];
    // Taking the entity out first prevents duplicates. Ticking 2 in ['1', '3'] gives ['1', '3',
    // '2'], and unticking 1 then gives ['3', '2'].
    const others = control.value.filter((one) => one !== entity);
    control.setValue(isTicked ? [...others, entity] : others);
    // `setValue` leaves a control pristine, and the page's `takeOver` overwrites pristine controls
    // with former answers.
    control.markAsDirty();
  }
}
