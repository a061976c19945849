// How a list recognises its rows: the bank gives them no IDs, and a reload brings new objects for the same rows.
import type { Row } from '../binding';

const ids = new WeakMap<Row, string>();
const textOf = (row: Row) => JSON.stringify({ ...row, CHILD: undefined });

/** Two bookings may say the same, and are then told apart by their order. */
function inOrder(texts: readonly string[]): number[] {
  const seen = new Map<string, number>();
  return texts.map((text) => {
    const before = seen.get(text) ?? 0;
    seen.set(text, before + 1);
    return before;
  });
}

/** `place` tells rows apart that may say the same. */
export const nameRow = (row: Row, place: string): void => void ids.set(row, `${place} ${textOf(row)}`);

/**
 * The name doesn't depend on the row's page: a new transaction moves rows to the next page, where they must not be chosen a second time.
 */
export function nameRows(rows: readonly Row[], place = ''): void {
  inOrder(rows.map(textOf)).forEach((before, index) => nameRow(rows[index], `${place}${before}`));
}

/** All that the row says; of a group, without the rows in it. */
export function idOf(row: Row): string {
  const id = ids.get(row) ?? textOf(row);
  ids.set(row, id);
  return id;
}

const places = new WeakMap<Row, number>();

/** Notes where these rows stand at the bank. A list needs that also for a chosen row that it doesn't hold any more. */
export const placeRows = (rows: readonly Row[], start: number): void => rows.forEach((row, index) => places.set(row, start + index));
export const placeOf = (row: Row): number | undefined => places.get(row);

/** The IDs of rows without names. Equal rows are told apart by their order. */
export function idsInOrder(rows: readonly Row[]): string[] {
  const own = rows.map(idOf);
  return inOrder(own).map((before, index) => `${before} ${own[index]}`);
}
