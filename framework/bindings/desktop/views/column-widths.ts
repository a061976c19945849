import type { Row } from '../../../binding';
import { namesAccount } from '../../../elements/account-numbers';
import { formatCell, isNumeric, type Column } from '../../../views/columns';
import { titleOf } from './arranged-list';

/** Beside a text: the cell's padding, and a little for what the browser rounds. */
const AROUND = 19;
/** Beside a title: also the button of the column's menu, and perhaps the sign of the order. */
const [BESIDE_TITLE, SIGN] = [46, 16];
/** As the style sheet has it: three capitals in small letters, and the gap before them. */
const CURRENCY = 34;

let pen: CanvasRenderingContext2D | null | undefined;
let family = '';

/** Asks nothing of the page, which would have to be laid out for an answer. */
function widthOf(text: string, font: string): number {
  pen ??= document.createElement('canvas').getContext('2d');
  if (!pen) return text.length * 8;
  family ||= getComputedStyle(document.body).fontFamily;
  pen.font = `${font} ${family}`;
  return pen.measureText(text).width;
}

/** Figures, dates and account numbers must be read whole. Texts may be cut: the tooltip has them. */
export class ColumnWidths {
  private readonly widest = new Map<string, number>();
  /** Columns in which other texts stand, too. */
  private readonly mixed = new Set<string>();
  /** Values that look alike are as wide: each kind is measured once. */
  private readonly known = new Set<string>();

  constructor(private readonly columns: readonly Column[]) {}

  /** `usual` is the width of a text. */
  of(column: Column, isSorted: boolean, usual: number): string {
    const width = this.widest.get(column.COL_ID) ?? 0;
    if (!width && !isNumeric(column)) return `${usual}px`;
    const title = Math.ceil(widthOf(titleOf(column), '600 13px')) + BESIDE_TITLE + (isSorted ? SIGN : 0);
    return `${Math.max(width, title, this.mixed.has(column.COL_ID) ? usual : 0)}px`;
  }

  /** True when a column has to become wider for these rows. */
  take(rows: readonly Row[]): boolean {
    return this.columns.filter((column) => rows.filter((row) => this.widen(column, row)).length > 0).length > 0;
  }

  private widen(column: Column, row: Row): boolean {
    const { COL_ID: id, DATA_TYPE: type, LINKED_SOURCE_CCY: linked } = column;
    const value = String(row[id] ?? '');
    const kind = [id, value.replace(/\d/g, '0'), row[linked]].join();
    if (!value || this.known.has(kind)) return false;
    this.known.add(kind);
    const isFigures = isNumeric(column) || type.startsWith('date') || /^[\d\s–-]+$/.test(value);
    if (!isFigures && !namesAccount(value)) {
      this.mixed.add(id);
      return false;
    }
    const { text, currency } = formatCell(column, row);
    const width = Math.ceil(widthOf(text.replace(/\d/g, '0'), '14px')) + AROUND + (currency ? CURRENCY : 0);
    if (width <= (this.widest.get(id) ?? 0)) return false;
    this.widest.set(id, width);
    return true;
  }
}
