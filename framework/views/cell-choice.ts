import type { Keys } from './row-choice';

/** Row and column, as they stand on show. */
export type CellPlace = readonly [row: number, column: number];

const keyOf = ([row, column]: CellPlace): string => `${row}:${column}`;
const between = (one: number, other: number): number[] =>
  Array.from({ length: Math.abs(one - other) + 1 }, (_, index) => Math.min(one, other) + index);

/** Which cells of a grid are chosen, and what clicks and keys change about it. */
export class CellChoice {
  private readonly chosen = new Map<string, CellPlace>();
  /** Where a rectangle begins. */
  private anchor?: CellPlace;

  constructor(private readonly changed: () => void) {}

  has = (cell: CellPlace): boolean => this.chosen.has(keyOf(cell));

  /** Adds the cell or takes it out. With Shift it takes the rectangle since the last one; the others stay only with Ctrl as well. */
  click(cell: CellPlace, { shiftKey, ctrlKey, metaKey }: Partial<Keys> = {}): void {
    if (shiftKey && this.anchor) return this.take(this.anchor, cell, ctrlKey || metaKey);
    if (this.chosen.delete(keyOf(cell))) {
      if (this.anchor && keyOf(this.anchor) === keyOf(cell)) this.anchor = undefined;
    } else {
      this.chosen.set(keyOf(cell), cell);
      this.anchor = cell;
    }
    this.changed();
  }

  take(from: CellPlace, to: CellPlace, keepsOthers = false): void {
    if (!keepsOthers) this.chosen.clear();
    for (const row of between(from[0], to[0]))
      for (const column of between(from[1], to[1])) this.chosen.set(keyOf([row, column]), [row, column]);
    this.anchor = from;
    this.changed();
  }

  clear(): void {
    this.chosen.clear();
    this.anchor = undefined;
    this.changed();
  }

  /** Line by line, as a spreadsheet takes them. What isn't chosen between them stays empty. */
  toText(textOf: (cell: CellPlace) => string): string {
    const cells = [...this.chosen.values()];
    if (!cells.length) return '';
    const [rows, columns] = [0, 1].map((part) => cells.map((cell) => cell[part]));
    return between(Math.min(...rows), Math.max(...rows))
      .filter((row) => rows.includes(row))
      .map((row) =>
        between(Math.min(...columns), Math.max(...columns))
          .map((column) => (this.has([row, column]) ? textOf([row, column]) : ''))
          .join('\t'),
      )
      .join('\n');
  }
}
