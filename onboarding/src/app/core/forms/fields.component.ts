import { _IdGenerator } from '@angular/cdk/a11y';
import { MediaMatcher } from '@angular/cdk/layout';
import { NgTemplateOutlet } from '@angular/common';
import { afterNextRender, ChangeDetectionStrategy, Component, computed, inject, Injector, input, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { type AbstractControl, type FormControl, type FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatDatepicker, MatDatepickerInput, MatDatepickerToggle } from '@angular/material/datepicker';
import { MatError, MatFormField, MatHint, MatPrefix, MatSuffix } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { MatOption, MatSelect, MatSelectTrigger } from '@angular/material/select';
import { TranslatePipe } from '@ngx-translate/core';
import { merge, startWith, switchMap } from 'rxjs';
import { IconComponent } from '../controls/icon.component';
import { Accepts } from './accepts';
import { AlternateNationalityFilter } from './alternate-nationality-filter.pipe';
import { lastBirthday } from './checks';
import { checksOf, type DateRange, type Field, type Fields } from './fields';
import { headingLevel } from './heading-level';
import { NumberInput } from './number-input';
import { OptionLists } from './option-lists';
import type { Option } from './options';
import { shownDates } from './shown-date-adapter';
import { showDate, today } from './show-date';

/** Above so many choices a select lets the applicant search. */
const searchable = 12;
/** How many choices the closed field names, where several can be made. */
const named = 3;

interface Shown {
  name: string;
  id: string;
  label: string;
  hint: string;
  field: Field;
  control: FormControl;
  options: readonly Option[];
  /** What another field has chosen already. */
  taken: unknown;
  optional: boolean;
}

/** Draws a table of fields: one column on a phone, two where there is room. */
@Component({
  selector: 'onb-fields',
  imports: [
    Accepts,
    AlternateNationalityFilter,
    IconComponent,
    MatCheckbox,
    MatDatepicker,
    MatDatepickerInput,
    MatDatepickerToggle,
    MatError,
    MatFormField,
    MatHint,
    MatInput,
    MatOption,
    MatPrefix,
    MatRadioButton,
    MatRadioGroup,
    MatSelect,
    MatSelectTrigger,
    MatSuffix,
    NgTemplateOutlet,
    NumberInput,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: shownDates,
  templateUrl: './fields.component.html',
  styleUrl: './fields.component.scss',
})
export class FieldsComponent {
  /** The text keys of the labels begin with it. */
  readonly family = input('');
  readonly fields = input.required<Fields>();
  readonly group = input.required<FormGroup>();

  /** Under a finger the calendar opens in the middle of the screen, with large days. */
  protected readonly touch = inject(MediaMatcher).matchMedia('(pointer: coarse)').matches;
  /** The days between which a date can be picked. */
  protected readonly days: Readonly<Record<DateRange | 'any', { min?: string; max?: string }>> = {
    any: {},
    past: { max: today() },
    future: { min: today() },
    adult: { max: showDate(lastBirthday()) },
  };
  protected readonly named = named;
  protected readonly level = inject(headingLevel);
  protected readonly search = signal('');
  /** Of several choices, those made before the list opened stand first in it. */
  protected readonly leading = signal<readonly unknown[]>([]);
  private readonly lists = inject(OptionLists);
  private readonly injector = inject(Injector);
  private readonly id = inject(_IdGenerator).getId('onb-field-');
  private readonly change = toSignal(
    toObservable(this.group).pipe(
      switchMap((group) => merge(group.events, ...Object.values(group.controls).map((one) => one.events)).pipe(startWith({}))),
    ),
  );

  protected readonly shown = computed((): Shown[] => {
    this.change();
    const values = this.group().getRawValue();
    return Object.entries(this.fields())
      .filter(([, field]) => field.when?.(values) ?? true)
      .map(([name, field]) => ({
        name,
        field,
        id: `${this.id}-${name}`,
        label: field.label ?? `${this.family()}.${name}`,
        hint: (typeof field.hint === 'function' ? field.hint(values) : field.hint) ?? '',
        control: this.group().controls[name] as FormControl,
        options: typeof field.list === 'function' ? field.list(values) : this.lists.of(field.list)(),
        taken: field.except && values[field.except],
        optional: !checksOf(field, values).some((check) => check === Validators.required || check === Validators.requiredTrue),
      }));
  });

  protected readonly sameCode = (one: unknown, other: unknown) => one != null && other != null && String(one) === String(other);

  protected found({ options }: Shown): readonly Option[] {
    const word = this.search().toLowerCase();
    return options.filter(({ name }) => name.toLowerCase().includes(word));
  }

  /** The first match is ready to be taken with Enter. */
  protected searchIn(select: MatSelect, word: string): void {
    this.search.set(word);
    select._keyManager.setActiveItem(-1);
    afterNextRender(() => select._keyManager.setFirstItemActive(), { injector: this.injector });
  }

  /** Of the keys pressed in the search field, the list gets those that move and choose, and each only once. */
  protected typeIn(select: MatSelect, event: KeyboardEvent): void {
    event.stopPropagation();
    if (['ArrowDown', 'ArrowUp', 'Enter', 'Tab'].includes(event.key)) select._handleKeydown(event);
    if (event.key !== 'Escape') return;
    select.close();
    select.focus();
  }

  protected chosenFirst({ options }: Shown): readonly Option[] {
    const leads = ({ value }: Option) => Number(this.leading().includes(value));
    return [...options].sort((one, other) => leads(other) - leads(one));
  }

  /** The first choices by name; the field only counts the others. */
  protected namesOf = ({ control, options }: Shown) =>
    control.value.slice(0, named).map((code: unknown) => options.find(({ value }) => this.sameCode(value, code))?.name ?? '');

  protected canSearch = ({ field, options }: Shown) => field.kind === 'select' && options.length > searchable;

  protected fails = (control: AbstractControl) => control.invalid && control.touched;

  /** The first failure counts: of what is no number, nobody can say that it is too small. */
  protected message({ field, control }: Shown): string {
    const failures = Object.keys(control.errors ?? {});
    if (field.most && failures.join() === 'maxlength') return 'Fields.TOO_LONG';
    if (typeof field.error === 'string') return field.error;
    return field.error[failures[0]] ?? Object.values(field.error)[0];
  }
}
