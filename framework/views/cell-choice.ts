import type { Row } from '../binding';
import { inTurn, type Keys } from './row-choice';
import { idOf, placeOf } from './row-ids';

/** Row and column, as they stand on show. */
export type CellPlace = readonly [row: number, column: number];

const keyOf = ([row, column]: CellPlace): string => `${row}:${column}`;

/** Which cells of a grid are chosen, and what clicks and keys change about it. */
export class CellChoice {
  /** Each cell with its row: the grid may have dropped that row by the time the cells are copied. */
  private readonly chosen = new Map<string, { cell: CellPlace; row: Row }>();
  /** Where a rectangle begins. */
  private anchor?: CellPlace;

  /**
   * `rowAt` gives nothing for a row that isn't loaded, null for a heading. `changed` is told whether all rows that the user meant are
   * loaded.
   */
  constructor(
    private readonly rowAt: (index: number) => Row | null | undefined,
    private readonly changed: (isWhole: boolean) => void,
  ) {}

  get rows(): Row[] {
    return [...new Set([...this.chosen.values()].map(({ row }) => row))];
  }

  has = (cell: CellPlace): boolean => this.chosen.has(keyOf(cell));

  /**
   * Adds the cell or takes it out. With Shift it chooses the rectangle from the last cell to this one; the others stay only with Ctrl as
   * well.
   */
  click(cell: CellPlace, { shiftKey, ctrlKey, metaKey }: Partial<Keys> = {}): void {
    if (shiftKey && this.anchor) return this.take(this.anchor, cell, ctrlKey || metaKey);
    if (!this.chosen.delete(keyOf(cell))) return this.take(cell, cell, true);
    if (this.anchor && keyOf(this.anchor) === keyOf(cell)) this.anchor = undefined;
    this.changed(true);
  }

  take(from: CellPlace, to: CellPlace, keepsOthers = false): void {
    if (!keepsOthers) this.chosen.clear();
    let isWhole = true;
    for (const index of inTurn(from[0], to[0])) {
      const row = this.rowAt(index);
      if (row) for (const column of inTurn(from[1], to[1])) this.chosen.set(keyOf([index, column]), { cell: [index, column], row });
      isWhole &&= row !== undefined;
    }
    this.anchor = from;
    this.changed(isWhole);
  }

  /**
   * After the list was read anew: the chosen cells follow their rows if all of these have moved by the same distance. Else none stays
   * chosen.
   */
  follow(fresh: readonly Row[]): void {
    const cells = [...this.chosen.values()];
    if (!cells.length) return;
    const [first] = cells;
    const ids = new Map(fresh.map((row) => [placeOf(row), idOf(row)]));
    const moved = fresh
      .filter((row) => idOf(row) === idOf(first.row))
      .map((row) => placeOf(row)! - first.cell[0])
      .find((by) => cells.every(({ cell, row }) => ids.get(cell[0] + by) === idOf(row)));
    if (moved === undefined) return this.clear();
    const move = ([row, column]: CellPlace): CellPlace => [row + moved, column];
    this.chosen.clear();
    for (const { cell, row } of cells) this.chosen.set(keyOf(move(cell)), { cell: move(cell), row });
    this.anchor &&= move(this.anchor);
    this.changed(true);
  }

  clear(): void {
    this.chosen.clear();
    this.anchor = undefined;
    this.changed(true);
  }

  /** The chosen cells, line by line, as a spreadsheet takes them. Cells between them that aren't chosen are empty. */
  toText(textOf: (row: Row, column: number) => string): string {
    const cells = [...this.chosen.values()].map(({ cell }) => cell);
    if (!cells.length) return '';
    const [rows, columns] = [0, 1].map((part) => cells.map((cell) => cell[part]));
    return inTurn(Math.min(...rows), Math.max(...rows))
      .filter((row) => rows.includes(row))
      .map((row) =>
        inTurn(Math.min(...columns), Math.max(...columns))
          .map((column) => {
            const found = this.chosen.get(keyOf([row, column]));
            return found ? textOf(found.row, column) : '';
          })
          .join('\t'),
      )
      .join('\n');
  }
}
