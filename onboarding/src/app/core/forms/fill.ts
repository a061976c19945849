import { type AbstractControl, FormArray, type FormGroup } from '@angular/forms';
import { readNumber } from '../../../../../platform/numbers';
import { listOf } from '../models';
import type { Field, Fields, Values } from './fields';
import type { OptionLists } from './option-lists';
import { type AnyRows, Rows } from './rows';
import { type Option, yesOrNo } from './options';
import { answerOf, flag, sentDate, shownDate } from './wire';

/**
 * Puts a saved record into a group; fields that the record lacks stay as they are. The named fields are locked where the record
 * had a value. A code that its list lacks gives way to the field's own start and can be chosen again, as soon as the list is here.
 */
export function fill<F extends Fields>(
  group: FormGroup,
  fields: F,
  saved: { readonly [K in keyof F]?: unknown },
  lists: OptionLists,
  locks: readonly (keyof F & string)[] = [],
): void {
  for (const [name, field] of Object.entries(fields)) {
    const value = shownAs(field, saved[name]);
    if (value == null || value === '') continue;
    const control = group.controls[name];
    control.setValue(value);
    if (locks.includes(name)) control.disable();
    replaceUnknownCode(control, field, lists);
  }
}

/**
 * Puts back what an applicant entered before, also what was emptied on purpose. Locked fields hold what the bank knows better, and
 * keep it: also those that an answer locks, such as the name of a person whom the bank knows.
 */
export function putBack(group: FormGroup, fields: Fields, answers: Values, lists: OptionLists): void {
  for (const [name, control] of Object.entries(group.controls)) {
    const answer = answers[name];
    if (answer == null || control.disabled) continue;
    if (control instanceof FormArray) putBackRows(control as AnyRows, answer as readonly Values[], lists);
    else if (!fields[name]) control.setValue(answer);
    else if (isAsked(fields[name], group.getRawValue())) {
      control.setValue(shownAs(fields[name], answer) || fields[name].start); // saved empty while it was not asked
      if (control.value !== '') replaceUnknownCode(control, fields[name], lists);
    }
  }
}

/** A row for each one that was entered; the first row stays when there is none. */
function putBackRows(rows: AnyRows, saved: readonly Values[], lists: OptionLists): void {
  const answers = listOf(saved).filter(Boolean); // one empty row would hide all others
  rows.resize(answers.length);
  answers.forEach((row, index) => putBack(rows.at(index), rows.fields, row, lists));
}

function replaceUnknownCode(control: AbstractControl, field: Field, lists: OptionLists): void {
  const { value } = control;
  if (typeof field.list === 'function') return;
  lists.whenLoaded(field.list, (options) => {
    if (control.value !== value) return;
    if (!Array.isArray(value) && options.some((option) => option.value === String(value))) return;
    const codes = Array.isArray(value) ? known(value, options) : [];
    control.setValue(codes.length ? codes : field.start);
    if (!codes.length && !field.locked) control.enable();
  });
}

/** The service may write an amount with thousands and cents, a code as a number, and blanks around either. */
function shownAs({ kind }: Field, saved: unknown): unknown {
  if (kind === 'date') return shownDate(saved);
  if (kind === 'amount' && saved != null) return readNumber(String(saved), { negative: true }) ?? saved;
  const text = typeof saved === 'number' || typeof saved === 'string' ? String(saved).trim() : saved;
  if (kind === 'multi' && typeof text === 'string') return text ? text.split(',').map((code) => code.trim()) : [];
  return text;
}

/** The service may have kept codes as numbers: " 3" and "03" are the option "3". */
const known = (codes: readonly unknown[], options: readonly Option[]) =>
  codes.flatMap((code) => options.find(({ value }) => value === code || Number(value) === Number(code))?.value ?? []);

/** For `fill`, where the record names its members otherwise: `{ city: 'CITY' }` reads `CITY` into `city`. */
export const renamed = <Names extends Readonly<Record<string, string>>>(saved: Values, names: Names): { [K in keyof Names]: unknown } =>
  Object.fromEntries(Object.entries(names).map(([name, key]) => [name, saved[key]])) as { [K in keyof Names]: unknown };

/**
 * What a group says at the moment, rows included, for whatever leaves the page. A question that is not on show has no answer,
 * whatever was entered there before; it comes back as soon as the question does. Numbers are plain digits, and what is no number yet
 * stays here: it would be read as another one.
 */
export function answersOf<Group extends FormGroup>(fields: Fields, group: Group): ReturnType<Group['getRawValue']> {
  const values = group.getRawValue() as Values;
  const answer = ([name, control]: [string, AbstractControl]) => {
    if (control instanceof Rows) return control.controls.map((row) => answersOf(control.fields, row));
    const field = fields[name];
    if (!field) return values[name];
    if (!isAsked(field, values)) return nothing(field);
    return field.kind === 'amount' ? (readNumber(String(values[name]), { negative: true }) ?? '') : values[name];
  };
  return Object.fromEntries(Object.entries(group.controls).map((entry) => [entry[0], answer(entry)])) as ReturnType<Group['getRawValue']>;
}

export function isAsked({ when }: Field, values: Values): boolean {
  return !when || when(values);
}
const nothing = ({ kind }: Field) => (kind === 'multi' ? [] : kind === 'check' ? false : '');

/**
 * The way back: a group's answers under the record's names. Dates, yes and no go out as the service takes them, several choices as one
 * text. The service merges records, so an answer that no longer counts goes out empty and takes the old one's place.
 */
export function recordOf<Key extends string>(fields: Fields, names: Readonly<Record<string, Key>>, answers: Values): Record<Key, unknown> {
  const sent = (name: string) => {
    if (fields[name].kind === 'date') return sentDate(answers[name]);
    if (fields[name].list === yesOrNo && answers[name]) return flag(answers[name]);
    return fields[name].kind === 'multi' ? (answers[name] as readonly string[]).join(',') : answers[name];
  };
  return Object.fromEntries(Object.entries(names).map(([name, key]) => [key, sent(name)])) as Record<Key, unknown>;
}

/** The answers in such a record, for `fill` or `putBack`. */
export function answersIn<Names extends Readonly<Record<string, string>>>(
  fields: Fields,
  names: Names,
  record: Values,
): { [K in keyof Names]: unknown } {
  const answers = renamed(record, names);
  for (const name of Object.keys(names) as (keyof Names & string)[])
    if (fields[name].list === yesOrNo) answers[name] = answerOf(answers[name]);
  return answers;
}
