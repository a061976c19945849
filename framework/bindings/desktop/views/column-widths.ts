import type { Row } from '../../../binding';
import { namesAccount } from '../../../elements/account-numbers';
import { formatCell, isNumeric, type Column } from '../../../views/columns';
import { titleOf } from './arranged-list';

/** Beside a text: the cell's padding, and a little for what the browser rounds. */
const AROUND = 15;
/** Beside a title: also the button of the column's menu, and perhaps the sign of the order. */
const [BESIDE_TITLE, SIGN] = [42, 16];
/** As the style sheet has it: three capitals in small letters, and the gap before them. */
const CURRENCY = 34;
/**
 * The most that a column of texts takes; what it takes when the columns have no room even so; the least, if that lets all columns be seen.
 */
const [LONGEST_TEXT, READABLE, STILL_READABLE] = [210, 170, 130];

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

/** Figures, dates and account numbers must be read whole. Long texts may be cut: the tooltip has them. */
export class ColumnWidths {
  private readonly figures = new Map<string, number>();
  private readonly texts = new Map<string, number>();
  /** Values that look alike are as wide: each kind is measured once. */
  private readonly known = new Set<string>();
  private longest = LONGEST_TEXT;

  constructor(private readonly columns: readonly Column[]) {}

  of(column: Column, isSorted: boolean): number {
    const title = Math.ceil(widthOf(titleOf(column), '600 13px')) + BESIDE_TITLE + (isSorted ? SIGN : 0);
    const text = Math.min(this.longest, Math.max(title, this.texts.get(column.COL_ID) ?? 0));
    // Measured before the user hid the column of currencies, or showed it again.
    const figures = (this.figures.get(column.COL_ID) ?? 0) + (column.needsCurrency ? CURRENCY : 0);
    return Math.max(figures, isNumeric(column) ? title : text);
  }

  /** Where the columns have no room even so, the list is pulled sideways, and its texts can be read. */
  fitInto(room: number, total: () => number): void {
    this.longest = LONGEST_TEXT;
    while (total() > room && this.longest > STILL_READABLE) this.longest -= 2;
    if (total() > room) this.longest = READABLE;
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
    const { text, currency } = formatCell(column, row);
    const width = Math.ceil(widthOf(text.replace(/\d/g, '0'), '14px')) + AROUND + (currency && !column.needsCurrency ? CURRENCY : 0);
    const isWhole = isNumeric(column) || type.startsWith('date') || /^[\d\s–-]+$/.test(value) || namesAccount(value);
    const widest = isWhole ? this.figures : this.texts;
    const before = widest.get(id) ?? 0;
    widest.set(id, Math.max(width, before));
    return width > before && (isWhole || before < LONGEST_TEXT);
  }
}
