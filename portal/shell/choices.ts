// Lists of choices that come from the bank.
import { asList } from '../../framework/core/lists';
import { get } from './fields';
import { change, type Row, type Rules } from './form';
import type { FormManager } from '../../framework/forms/manager';

type Choices = [keys: string[], labels: string[]];
const offered = new WeakMap<FormManager, Map<string, Choices>>();

/**
 * Fills a list: what the form sends of a chosen entry, and what the user reads, as a text for each or a function that finds it. The bank may name
 * a single entry without a list around it, and write a number as such: the form holds its text.
 */
export function fillList(fm: FormManager, field: string, keys: string[], labels: string[] | ((key: string) => string) = keys): void {
  const known = asList(keys).map(String);
  const choices: Choices = [known, typeof labels === 'function' ? known.map((key) => labels(key)) : asList(labels)];
  if (!offered.has(fm)) offered.set(fm, new Map());
  offered.get(fm)!.set(field, choices);
  fm.updateComboRawStore(field, ...choices);
}

/** The same with rows, by the names of their columns. */
export function offer(fm: FormManager, field: string, rows: Row | readonly Row[] | undefined, key: string, label = key): void {
  const known = asList<Row>(rows);
  fillList(
    fm,
    field,
    known.map((row) => row[key]),
    known.map((row) => row[label]),
  );
}

/** What the user reads of the chosen entry. */
export function chosenText(fm: FormManager, field: string): string {
  const chosen = get(fm, field);
  const [keys, labels] = offered.get(fm)?.get(field) ?? [[], []];
  return labels[keys.indexOf(chosen)] ?? chosen;
}

/** The lists that one form has got stand in another, too: without them it could only show keys. */
export function offerTheSame(to: FormManager, from: FormManager): void {
  const known = offered.get(from) ?? new Map<string, Choices>();
  offered.set(to, new Map(known));
  for (const [field, choices] of known) to.updateComboRawStore(field, ...choices);
}

/** Field, and the columns that hold its keys and its texts. */
export type Level = readonly [field: string, key: string, label?: string];

/** The rows that are left once all levels before this one are chosen. */
const leftFor = (fm: FormManager, levels: readonly Level[], rows: readonly Row[], depth: number): Row[] =>
  rows.filter((row) => levels.slice(0, depth).every(([field, key]) => String(row[key]) === String(fm.model.getValue(field))));

/** Offers what a level still has, each once, and empties the levels behind it. */
function offerLevel(fm: FormManager, levels: readonly Level[], rows: readonly Row[], depth: number): void {
  const [field, key, label] = levels[depth] ?? [];
  for (const [later] of levels.slice(depth)) {
    offer(fm, later, [], '');
    change(fm, { empty: [later] });
  }
  if (!field) return;
  const found = new Map<unknown, Row>();
  for (const row of leftFor(fm, levels, rows, depth)) if (!found.has(row[key])) found.set(row[key], row);
  offer(fm, field, [...found.values()], key, label);
}

/**
 * Lists that narrow one another: each offers what the rows still have once those before it are chosen. `start` fills the first,
 * when the bank has sent the rows.
 */
export function cascade(
  levels: readonly Level[],
  rowsOf: (fm: FormManager) => readonly Row[],
): { start(fm: FormManager): void; on: Rules } {
  return {
    start: (fm) => offerLevel(fm, levels, rowsOf(fm), 0),
    on: {
      vyrchange: Object.fromEntries(
        levels.map(([field], depth) => [field, (fm: FormManager) => offerLevel(fm, levels, rowsOf(fm), depth + 1)]),
      ),
    },
  };
}
