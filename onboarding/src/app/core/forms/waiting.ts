import type { Values } from './fields';
import { textOf } from './wire';

/** An answer that the bank has not got, and what it may have had for that question when the answer was given. */
export interface Waiting {
  answer: unknown;
  /** More than one while a save is unanswered: it may have arrived, or not. */
  had: readonly unknown[];
}
/** By the name of the part, then of the question. */
export type WaitingAnswers = Readonly<Record<string, Readonly<Record<string, Waiting>>>>;

/** The answer that goes out when the form is opened again. None where another device has given a newer one. */
export function settle({ answer, had }: Waiting, now: unknown): { answer: unknown } | undefined {
  if ([answer, ...had].some((known) => isSame(known, now))) return { answer };
  const lists = [answer, now, ...had];
  const isDisputed =
    !lists.every(isListOfPersons) || joined(answer as Rows, now as Rows, had as readonly Rows[]).some((one) => one.isDisputed);
  return isDisputed ? undefined : { answer: preferred({ answer, had }, now) };
}

/** What counts when the applicant prefers the older answer: of a list of persons, only what was changed here. */
export function preferred({ answer, had }: Waiting, now: unknown): unknown {
  const lists = [answer, now, ...had];
  if (!lists.every(isListOfPersons)) return answer;
  return joined(answer as Rows, now as Rows, had as readonly Rows[])
    .map(({ row }) => row)
    .filter((row) => !!row);
}

type Rows = readonly Values[];
const isListOfPersons = (list: unknown): list is Rows => Array.isArray(list) && list.every((row) => !!(row as Values | null)?.['id']);

/** Rows that know each other by their IDs count one by one: two devices may each have changed another. No row: it was removed. */
function joined(own: Rows, now: Rows, had: readonly Rows[]): readonly { row?: Values; isDisputed?: boolean }[] {
  return [...new Set([...now, ...own].map(({ id }) => id))].map((id) => {
    const [mine, newer, ...before] = [own, now, ...had].map((list) => list.find((row) => row['id'] === id));
    if (before.every((row) => isSame(row, mine))) return { row: newer };
    return { row: mine && newer ? withChanges(newer, mine, before) : mine, isDisputed: !settle({ answer: mine, had: before }, newer) };
  });
}

const withChanges = (newer: Values, mine: Values, before: readonly (Values | undefined)[]): Values => ({
  ...newer,
  ...Object.fromEntries(Object.entries(mine).filter(([name, answer]) => !before.every((row) => isSame(row?.[name], answer)))),
});

/** A question that was never asked, and one that was left empty, are the same to an applicant. */
const isSame = (one: unknown, other: unknown) => textOf(isEmpty(one) ? '' : one) === textOf(isEmpty(other) ? '' : other);
const isEmpty = (answer: unknown) => answer == null || answer === false || (Array.isArray(answer) && !answer.length);
