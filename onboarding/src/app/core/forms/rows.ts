import { signal } from '@angular/core';
import { type AbstractControl, FormArray, type FormGroup } from '@angular/forms';
import { type Fields, groupOf, type GroupOf, type Parts } from './fields';

/** Repeated rows (persons, suppliers, shares). The first one cannot be removed. */
export class Rows<F extends Fields = Fields, More extends Parts = Record<never, never>> extends FormArray<GroupOf<F, More>> {
  /** The row on show. */
  readonly selected = signal(0);

  constructor(
    readonly fields: F,
    readonly most = Infinity,
    /** What each row holds beside its fields. */
    private readonly more?: () => More,
  ) {
    super([groupOf(fields, more?.())]);
  }

  add(index = this.length): void {
    if (this.length >= this.most) return;
    this.insert(index, groupOf(this.fields, this.more?.()));
    this.selected.set(index);
  }

  remove(index: number): void {
    if (index < 1 || index >= this.length) return;
    this.removeAt(index);
    this.selected.update((selected) => (selected >= index ? selected - 1 : selected));
  }

  /** As many rows as a saved record has. The first one stays. */
  resize(count: number): void {
    while (this.length > Math.max(1, count)) this.removeAt(this.length - 1);
    while (this.length < count) this.push(groupOf(this.fields, this.more?.()));
    this.selected.set(0);
  }
}

/** For rows that nobody has to give: the first one comes when it is added. */
export function noneYet<R extends FormArray>(rows: R): R {
  rows.clear();
  return rows;
}

/** Each list of rows in the form shows its first invalid row. */
export function showInvalidRow(form: AbstractControl): void {
  if (form instanceof Rows) {
    const invalid = form.controls.findIndex((row) => row.invalid);
    if (invalid >= 0) form.selected.set(invalid);
    return;
  }
  const parts = (form as FormGroup).controls;
  if (parts) Object.values(parts).forEach(showInvalidRow);
}

/** Rows of whatever fields, as their view takes them. */
export type AnyRows = FormArray<FormGroup> & Pick<Rows, 'add' | 'fields' | 'most' | 'remove' | 'resize' | 'selected'>;
