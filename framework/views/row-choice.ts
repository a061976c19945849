import type { Row } from '../binding';
import { idOf } from './row-ids';

export type Keys = Pick<MouseEvent, 'shiftKey' | 'ctrlKey' | 'metaKey'>;

/** All places from one to the other, the lowest first. */
export const inTurn = (from: number, to: number): number[] =>
  Array.from({ length: Math.abs(to - from) + 1 }, (_, step) => Math.min(from, to) + step);

/** Which rows of a grid are chosen, and what clicks and keys change about it. */
export class RowChoice {
  private readonly chosen = new Map<string, Row>();
  /** Where a run of rows begins, and which row stood there. */
  private anchor = -1;
  private anchorId?: string;
  /** How many rows "all" meant when the user chose them. */
  private all = 0;

  /**
   * `rowAt` gives nothing for a row that isn't loaded, null for one that can't be chosen. `changed` is told whether all rows that the user
   * meant are loaded. `between` has the places of a run where the rows are drawn in another order than they are numbered.
   */
  constructor(
    readonly isSingle: boolean,
    private readonly rowAt: (index: number) => Row | null | undefined,
    private readonly changed: (isWhole: boolean) => void,
    private readonly between = inTurn,
  ) {}

  get rows(): Row[] {
    return [...this.chosen.values()];
  }

  has = (row: Row): boolean => this.chosen.size > 0 && this.chosen.has(idOf(row));

  private idAt(index: number): string | undefined {
    const row = this.rowAt(index);
    return row ? idOf(row) : undefined;
  }

  private beginAt(index: number): void {
    this.anchor = index;
    this.anchorId = this.idAt(index);
  }

  /** Whether the first row of the run is still in its place: on another page, or below a row that was opened, another row stands there. */
  private get hasAnchor(): boolean {
    return this.anchor >= 0 && this.idAt(this.anchor) === this.anchorId;
  }

  /** Adds the row or takes it out. With Shift it chooses the run from the last row to this one; the others stay only with Ctrl as well. */
  click(index: number, { shiftKey, ctrlKey, metaKey }: Partial<Keys> = {}): void {
    const row = this.rowAt(index);
    if (!row) return;
    if (shiftKey && !this.isSingle && this.hasAnchor) return this.run(this.anchor, index, ctrlKey || metaKey);
    if (this.chosen.delete(idOf(row))) {
      if (this.anchor === index) this.anchor = -1;
    } else {
      if (this.isSingle) this.chosen.clear();
      this.chosen.set(idOf(row), row);
      this.beginAt(index);
    }
    this.changed(true);
  }

  /** For the arrow keys: chooses that row alone, or with Shift the run up to it. On a heading, and past the last row, nothing changes. */
  move(index: number, { shiftKey }: Partial<Keys> = {}): void {
    if (!this.rowAt(index)) return;
    if (!shiftKey || this.isSingle || !this.hasAnchor) this.chosen.clear();
    this.click(index, { shiftKey });
  }

  /** Chooses all of these rows, or none when all are chosen already. `isWhole`: the user meant no others. */
  turn(rows: readonly Row[], isWhole = true): void {
    const isOff = rows.every(this.has);
    for (const row of rows) {
      if (isOff) this.chosen.delete(idOf(row));
      else this.chosen.set(idOf(row), row);
    }
    this.changed(isOff || isWhole);
  }

  run(from: number, to: number, keepsOthers = false): void {
    if (!keepsOthers) this.chosen.clear();
    this.changed(this.take(this.between(from, to)));
    this.beginAt(from);
  }

  /** Chooses the rows at these places; false when some of them aren't loaded. */
  private take(places: readonly number[]): boolean {
    let isWhole = true;
    for (const index of places) {
      const row = this.rowAt(index);
      if (row) this.chosen.set(idOf(row), row);
      isWhole &&= row !== undefined;
    }
    return isWhole;
  }

  /** Chooses those of the first `total` rows that are loaded. */
  takeAll(total: number): void {
    this.chosen.clear();
    const isWhole = this.take(inTurn(0, total - 1));
    this.beginAt(0);
    this.all = this.chosen.size;
    this.changed(isWhole);
  }

  /** Whether all rows are chosen. Taking one out ends that. */
  hasAll(total: number): boolean {
    return this.chosen.size > 0 && this.chosen.size >= (this.all || total);
  }

  /** The list was read anew: of those before, the ones that are still among the rows stay chosen, wherever they stand now. */
  restore(before: readonly Row[], rows: readonly Row[]): void {
    const wanted = new Set(before.map(idOf));
    this.chosen.clear();
    // New rows may have come in, which aren't chosen.
    this.all = 0;
    for (const row of rows) if (wanted.has(idOf(row))) this.chosen.set(idOf(row), row);
    this.changed(true);
  }

  clear(): void {
    this.chosen.clear();
    this.anchor = -1;
    this.all = 0;
    this.changed(true);
  }
}
