// By what a list knows its rows: the bank gives them no names, and a reload brings new objects for the same ones.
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

/** Wherever a row stands: it moves to another page when somebody sends a new one, and must not be chosen there a second time. */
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

/** Where the bank had these rows when it was asked for them: a list knows that also of a chosen one which it doesn't hold any more. */
export const placeRows = (rows: readonly Row[], start: number): void => rows.forEach((row, index) => places.set(row, start + index));
export const placeOf = (row: Row): number | undefined => places.get(row);

/** For rows that nobody has named. */
export function idsInOrder(rows: readonly Row[]): string[] {
  const own = rows.map(idOf);
  return inOrder(own).map((before, index) => `${before} ${own[index]}`);
}
