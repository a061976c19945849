// A user may have two windows open that change the same settings. The one that is saved last must not undo the other.
import { get } from '../shell/fields';
import { change, type Row } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

const textOf = (value: unknown): string => String(value ?? '').trim();

/** What was changed elsewhere since the form began, and hasn't been touched here, stands in the form as it is `now`. */
export function takeNewer(fm: FormManager, fields: readonly string[], before: Row, now: Row): void {
  const isNewer = (field: string) => textOf(now[field]) !== textOf(before[field]) && get(fm, field).trim() === textOf(before[field]);
  change(fm, { set: Object.fromEntries(fields.filter(isNewer).map((field) => [field, textOf(now[field])])) });
}
