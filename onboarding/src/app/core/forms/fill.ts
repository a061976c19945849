import type { FormGroup } from '@angular/forms';
import { readNumber } from '../../../../../platform/numbers';
import type { Field, Fields, Values } from './fields';
import type { OptionLists } from './option-lists';
import type { Rows } from './rows';
import type { Option } from './options';
import { sentDate, shownDate } from './wire';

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

    const { list } = field;
    if (typeof list === 'function') continue;
    lists.whenLoaded(list, (options) => {
      if (control.value !== value) return;
      if (!Array.isArray(value) && options.some((option) => option.value === String(value))) return;
      const codes = Array.isArray(value) ? known(value, options) : [];
      control.setValue(codes.length ? codes : field.start);
      if (!codes.length && !field.locked) control.enable();
    });
  }
}

function shownAs({ kind }: Field, saved: unknown): unknown {
  if (kind === 'date') return shownDate(saved);
  if (kind === 'multi' && typeof saved === 'string') return saved && saved.split(',').map((code) => code.trim());
  return saved;
}

/** The service may have kept codes as numbers: " 3" and "03" are the option "3". */
const known = (codes: readonly unknown[], options: readonly Option[]) =>
  codes.flatMap((code) => options.find(({ value }) => value === code || Number(value) === Number(code))?.value ?? []);

/** A row for each saved record; the first row stays when there is none. */
export function fillRows<F extends Fields>(
  rows: Rows<F>,
  saved: readonly { readonly [K in keyof F]?: unknown }[],
  lists: OptionLists,
): void {
  rows.resize(saved.length);
  saved.forEach((record, index) => fill(rows.at(index), rows.fields, record, lists));
}

/** For `fill`, where the record names its members otherwise: `{ city: 'CITY' }` reads `CITY` into `city`. */
export const renamed = <Names extends Readonly<Record<string, string>>>(saved: Values, names: Names): { [K in keyof Names]: unknown } =>
  Object.fromEntries(Object.entries(names).map(([name, key]) => [name, saved[key]])) as { [K in keyof Names]: unknown };

/**
 * The way back: what a table's fields hold, under the record's names. Dates go out as the service takes them, several choices as
 * one text. A field that is not on show sends nothing, whatever was entered there before.
 */
export function recordOf<Key extends string>(
  fields: Fields,
  names: Readonly<Record<string, Key>>,
  values: Values,
): Record<Key, unknown> {
  const sent = (name: string) => {
    const { kind, when } = fields[name];
    if (when && !when(values)) return '';
    if (kind === 'date') return sentDate(values[name]);
    // A draft goes out while somebody types: what is no number yet stays here.
    if (kind === 'amount') return readNumber(String(values[name]), { negative: true }) ?? '';
    return kind === 'multi' ? (values[name] as readonly string[]).join(',') : values[name];
  };
  return Object.fromEntries(Object.entries(names).map(([name, key]) => [key, sent(name)])) as Record<Key, unknown>;
}
