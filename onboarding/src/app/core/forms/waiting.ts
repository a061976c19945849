import type { Values } from './fields';
import { textOf } from './wire';

/** An answer that the bank has not got, and what it may have had for that question when the answer was given. */
export interface Waiting {
  answer: unknown;
  /** More than one while a save is unanswered: nobody knows whether it arrived. */
  had: readonly unknown[];
}
/** By the name of the part, then of the question. */
export type WaitingAnswers = Readonly<Record<string, Readonly<Record<string, Waiting>>>>;

/** The answer that goes out when the form is opened again. None where another device has given a newer one. */
export function settle({ answer, had }: Waiting, now: unknown): { answer: unknown } | undefined {
  if ([answer, ...had].some((known) => isSame(known, now))) return { answer };
  const lists = [answer, now, ...had];
  return lists.every(isListOfPersons) ? joined(answer as Rows, now as Rows, had as readonly Rows[]) : undefined;
}

type Rows = readonly Values[];
const isListOfPersons = (list: unknown): list is Rows => Array.isArray(list) && list.every((row) => !!(row as Values | null)?.['id']);

/** Rows that know each other by their IDs count one by one: two devices may each have changed another. */
function joined(own: Rows, now: Rows, had: readonly Rows[]): { answer: Rows } | undefined {
  const rows = [...new Set([...now, ...own].map(({ id }) => id))].map((id): { row?: Values } | undefined => {
    const [mine, newer, ...before] = [own, now, ...had].map((list) => list.find((row) => row['id'] === id));
    if (before.every((row) => isSame(row, mine))) return { row: newer };
    return settle({ answer: mine, had: before }, newer) ? { row: mine } : undefined;
  });
  return rows.includes(undefined) ? undefined : { answer: rows.map((one) => one?.row).filter((row) => !!row) };
}

/** A question that was never asked, and one that was left empty, are the same to an applicant. */
const isSame = (one: unknown, other: unknown) => textOf(isEmpty(one) ? '' : one) === textOf(isEmpty(other) ? '' : other);
const isEmpty = (answer: unknown) => answer == null || answer === false || (Array.isArray(answer) && !answer.length);
