/*
 * A form is a table of fields. Its typed group, its view and its messages follow from the table:
 *
 *   const error = (name: string) => `BankingInformation.Validation.ENTER_VALID_${name}`;
 *   export const bankingFields = {
 *     sic_code: text(error('SIC_CODE'), Validators.pattern(pattern.numberOnlyRegex)),
 *     pep: select(error('PEP'), 'pepStatusLovList'),
 *     hawala_trading: yesNo(error('HAWALA_TRADING')),
 *     reg_no: { ...text(error('REG_NO')), when: (values) => values['hawala_trading'] === 'Yes' },
 *   } satisfies Fields;
 *
 *   readonly group = groupOf(bankingFields);                                        // in the component
 *   <onb-fields family="BankingInformation" [fields]="fields" [group]="group" />    // in its template
 *
 * Labels are the text keys `family.name`, here "BankingInformation.sic_code"; `label` names another key.
 * Around it: `Rows` and `<onb-rows>` for repeated rows, `TabbedForm` and `<onb-tabbed-form>` for several tabs, `Draft` to keep a long
 * form with the bank while it is being filled in, `injectOpening` to open it with what was kept, `injectReveal` to show what is
 * missing, and `Requests` to send.
 * A saved record comes in with `fill` and goes out with `recordOf`, from `answersOf(fields, group)`: all that applies, and nothing else.
 * `wire.ts` has the single values: dates, telephone numbers, yes and no.
 */
import { type AbstractControl, FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import type { OptionListName } from './option-lists';
import { type Option, yesOrNo } from './options';
import { inFuture, inPast, notBlank, ofAge } from './checks';

export type Values = Readonly<Record<string, unknown>>;
export type Kind = 'text' | 'email' | 'amount' | 'area' | 'phone' | 'date' | 'select' | 'multi' | 'choice' | 'check';

export interface Field<T = unknown> {
  kind: Kind;
  start: T;
  /** The text key shown under the field: one for all failures, or one for each by the name of its error (`required`, `min`…). */
  error: string | Readonly<Record<string, string>>;
  /** As a function: the checks that count for the group's present values. */
  checks: readonly ValidatorFn[] | ((values: Values) => readonly ValidatorFn[]);
  /** A list of the bank's by name, fixed options, or a function of the group's values (a signal will do). */
  list?: OptionListName | readonly Option[] | ((values: Values) => readonly Option[]);
  /** Another field of the group, whose choice this one's list leaves out. */
  except?: string;
  /** Shown and checked only while true. What was entered stays. */
  when?: (values: Values) => boolean;
  /** Text key, when it is not `family.name`. */
  label?: string;
  /** Text key; as a function, that for the group's present values, or nothing. */
  hint?: string | ((values: Values) => string);
  /** Text key of a heading above this field and those that follow. */
  heading?: string;
  /**
   * The most characters that the bank takes. A longer text is marked, since nobody would see that its end was cut off. Only a reference
   * cannot be typed any longer than that.
   */
  most?: number;
  /** Each character that may enter; others are dropped as they are typed or pasted. */
  only?: RegExp;
  /** A number that may lie below zero: the pads for numbers have no minus. */
  signed?: boolean;
  /** What the browser may fill in: `email`, `organization`… */
  fills?: string;
  /** Shows a tick beside the field as soon as what is entered will do. */
  ticked?: boolean;
  /** A date that cannot lie ahead of today, or behind it; or the birthday of somebody who is old enough to sign. */
  range?: DateRange;
  /** Shown but never editable. */
  locked?: boolean;
  /** Takes a whole line in a wide window. */
  wide?: boolean;
}
export type Fields = Readonly<Record<string, Field>>;
type ControlsOf<F extends Fields> = { [K in keyof F]: FormControl<F[K]['start']> };
export type ValuesOf<F extends Fields> = { [K in keyof F]: F[K]['start'] };
export type Parts = Readonly<Record<string, AbstractControl>>;
export type GroupOf<F extends Fields, More extends Parts = Record<never, never>> = FormGroup<ControlsOf<F> & More>;

export const text = (error: Field['error'], ...more: ValidatorFn[]): Field<string> => ({
  kind: 'text',
  start: '',
  error,
  checks: [Validators.required, notBlank, ...more],
});
/** A reference that stands on a document or in a letter. Any character may enter, and digits arrive as the bank writes them. */
export const code = (error: Field['error'], ...more: ValidatorFn[]): Field<string> => ({ ...text(error, ...more), only: /./ });
/** Addresses without a dot after the @ exist inside companies alone: no code would arrive there. */
export const email = (error: Field['error'], ...more: ValidatorFn[]): Field<string> => ({
  ...text(error, Validators.email, Validators.pattern(/\.[^.@]{2,}$/), ...more),
  kind: 'email',
});
export const area = (error: Field['error'], ...more: ValidatorFn[]): Field<string> => ({
  ...text(error, ...more),
  kind: 'area',
  wide: true,
});
/** A number, as plain digits with a point: `plain` says how many of them. */
export const amount = (error: Field['error'], plain: ValidatorFn, ...more: ValidatorFn[]): Field<string> => ({
  ...text(error, plain, ...more),
  kind: 'amount',
});
/** The nine digits after the country's code +971. */
export const phone = (error: Field['error'], ...more: ValidatorFn[]): Field<string> => ({
  ...text(error, ...more),
  kind: 'phone',
  only: /\d/,
  most: 9,
});
const ranges = { past: inPast, future: inFuture, adult: ofAge };
export type DateRange = keyof typeof ranges;
/** Kept as it is shown, "05 Mar 2024"; `sentDate` turns it into what the service takes. */
export const date = (error: Field['error'], range?: Field['range']): Field<string> => ({
  kind: 'date',
  start: '',
  error,
  checks: [Validators.required, ...(range ? [ranges[range]] : [])],
  range,
});
export const select = (error: Field['error'], list: Field['list'], start = ''): Field<string> => ({
  kind: 'select',
  start,
  error,
  checks: [Validators.required],
  list,
});
export const multi = (error: Field['error'], list: Field['list']): Field<readonly string[]> => ({
  ...select(error, list),
  kind: 'multi',
  start: [],
});
/** One of a few answers, all in sight. */
export const choice = (error: Field['error'], list: Field['list'], start = ''): Field<string> => ({
  ...select(error, list, start),
  kind: 'choice',
});
export const yesNo = (error: Field['error'], start = ''): Field<string> => choice(error, yesOrNo, start);
/** A box that must be ticked; `optional` lifts that. */
export const check = (error: Field['error']): Field<boolean> => ({
  kind: 'check',
  start: false,
  error,
  checks: [Validators.requiredTrue],
  wide: true,
});

const demands: readonly ValidatorFn[] = [Validators.required, Validators.requiredTrue, notBlank];
/** The same field, which may stay empty. */
export const optional = <T>(field: Field<T>): Field<T> => ({
  ...field,
  checks: typeof field.checks === 'function' ? field.checks : field.checks.filter((demand) => !demands.includes(demand)),
});

/** The checks that count for a field at the moment. */
export function checksOf({ checks, most, when }: Field, values: Values): readonly ValidatorFn[] {
  if (when && !when(values)) return [];
  const own = typeof checks === 'function' ? checks(values) : checks;
  return most ? [...own, Validators.maxLength(most)] : own;
}

/**
 * The group of a table, with `more` controls beside its fields: rows, or one that has a view of its own. Fields whose checks depend
 * on other values are checked again at every change; call `group.updateValueAndValidity()` when they depend on something outside
 * the group.
 */
export function groupOf<F extends Fields, More extends Parts = Record<never, never>>(fields: F, more?: More): GroupOf<F, More> {
  const group = new FormGroup<Record<string, AbstractControl>>({});
  for (const [name, field] of Object.entries(fields)) {
    const depends: ValidatorFn = (control) => Validators.compose([...checksOf(field, group.getRawValue())])?.(control) ?? null;
    const validators = isDependent(field) ? depends : [...checksOf(field, {})];
    const control = new FormControl({ value: field.start, disabled: !!field.locked }, { nonNullable: true, validators });
    // So its view learns whether it must be filled, and tells screen readers.
    control.hasValidator = (check) => checksOf(field, group.getRawValue()).includes(check);
    group.addControl(name, control);
  }
  for (const [name, part] of Object.entries(more ?? {})) group.addControl(name, part);

  const dependent = Object.keys(fields).filter((name) => isDependent(fields[name]));
  const checkAgain = () => dependent.forEach((name) => group.controls[name].updateValueAndValidity({ emitEvent: false }));
  group.valueChanges.subscribe(checkAgain);
  checkAgain();
  return group as unknown as GroupOf<F, More>;
}

const isDependent = ({ checks, when }: Field) => !!when || typeof checks === 'function';
