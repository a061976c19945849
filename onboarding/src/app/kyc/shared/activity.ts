import { type FormGroup, Validators } from '@angular/forms';
import { merge } from 'rxjs';
import { amount, type Field, optional } from '../../core/forms/fields';
import { pattern } from '../../core/models';

/** The controls of one kind of payments: how many a month, and their amount a month in AED. */
type Pair = readonly [count: string, amount: string];
export interface ActivityKind {
  /** Text key. */
  title: string;
  credit: Pair;
  debit: Pair;
}
export const directions = ['credit', 'debit'] as const;

/** A field for each cell of the grid. `<onb-activity-grid>` draws them. */
export function activityFields(kinds: readonly ActivityKind[], error: string): Record<string, Field<string>> {
  const count = { ...optional(amount(error, Validators.pattern(pattern.numberOnlyRegex))), only: /\d/, most: 7 };
  const money = { ...optional(amount(error, Validators.pattern(pattern.decimalRegex))), most: 13 };
  return Object.fromEntries(kinds.flatMap(({ credit, debit }) => [credit, debit].flatMap(([one, other]) => [[one, count], [other, money]])));
}

/** An empty cell counts as nothing. Cents are added as whole numbers, so that none is lost. */
export const sumOf = (values: readonly unknown[]): number =>
  values.reduce<number>((sum, value) => sum + Math.round((Number(value) || 0) * 100), 0) / 100;

/** Each total follows the cells of its own direction and column. */
export function addUp(group: FormGroup, kinds: readonly ActivityKind[], totals: ActivityKind): void {
  for (const direction of directions) {
    totals[direction].forEach((total, column) => {
      const cells = kinds.map((kind) => group.controls[kind[direction][column]]);
      merge(...cells.map((cell) => cell.valueChanges)).subscribe(() =>
        group.controls[total].setValue(String(sumOf(cells.map((cell) => cell.value)))),
      );
    });
  }
}

export const hasZeroTotal = (group: FormGroup, totals: ActivityKind): boolean =>
  [...totals.credit, ...totals.debit].some((total) => !Number(group.controls[total].value));
