// For settings that may be changed in two windows: the one that is saved last must not undo the other.
import { get } from '../shell/fields';
import { change, type Row } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

const textOf = (value: unknown): string => String(value ?? '').trim();

/**
 * Takes over values that were changed elsewhere since the form was opened, except
 * those that the user has changed here. `now` is the bank's current record.
 */
export function takeNewer(fm: FormManager, fields: readonly string[], before: Row, now: Row): void {
  const isNewer = (field: string) => textOf(now[field]) !== textOf(before[field]) && get(fm, field).trim() === textOf(before[field]);
  change(fm, { set: Object.fromEntries(fields.filter(isNewer).map((field) => [field, textOf(now[field])])) });
}
