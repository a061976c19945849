import { type FormGroup, Validators } from '@angular/forms';
import { merge } from 'rxjs';
import { readNumber } from '../../../../../platform/numbers';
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

/** A field for each cell of the grid. `<onb-activity-grid>` draws them. A total follows from them, and may be longer. */
export function activityFields(kinds: readonly ActivityKind[], totals: ActivityKind, error: string): Record<string, Field<string>> {
  const count = optional(amount(error, Validators.pattern(pattern.numberOnlyRegex)));
  const money = optional(amount(error, Validators.pattern(pattern.decimalRegex)));
  const cells = ({ title, credit, debit }: ActivityKind, ...fields: readonly Field<string>[]) =>
    [credit, debit].flatMap((pair) => pair.map((name, column) => [name, { ...fields[column], label: title }]));
  return Object.fromEntries([
    ...kinds.flatMap((kind) => cells(kind, { ...count, most: 7 }, { ...money, most: 13 })),
    ...cells(totals, { ...count, locked: true }, { ...money, locked: true }),
  ]);
}

/** An empty cell counts as nothing, and so does one that is marked. Cents are added as whole numbers, so that none is lost. */
export const sumOf = (values: readonly unknown[]): number =>
  values.reduce<number>((sum, value) => sum + Math.round(Number(readNumber(String(value)) ?? 0) * 100), 0) / 100;

/** Each total follows the cells of its own direction and column. While they are empty, what the bank has `known` stands there. */
export function addUp(
  group: FormGroup,
  kinds: readonly ActivityKind[],
  totals: ActivityKind,
  known: (total: string) => unknown = () => undefined,
): void {
  for (const direction of directions) {
    totals[direction].forEach((name, column) => {
      const total = group.controls[name];
      const cells = kinds.map((kind) => group.controls[kind[direction][column]]);
      merge(...cells.map((cell) => cell.valueChanges)).subscribe(() => {
        const values = cells.map((cell) => cell.value);
        const sum = String(sumOf(values.some(Boolean) ? values : [known(name)]));
        if (sum !== total.value) total.setValue(sum);
      });
    });
  }
}

export const hasZeroTotal = (group: FormGroup, totals: ActivityKind): boolean =>
  [...totals.credit, ...totals.debit].some((total) => !Number(group.controls[total].value));
