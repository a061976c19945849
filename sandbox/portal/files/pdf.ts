/*
 * Draws a table on landscape A4 pages and returns the finished PDF as one buffer. All texts are
 * measured first, then `share` fits the columns to the page, and only then are the cells placed
 * through `write`. The document carries state between these steps: its current font and size
 * decide what is measured and what is drawn, so the order of the font calls matters.
 */
import { createRequire } from 'node:module';
import PDFDocument from 'pdfkit';
import { isArabic, paperRowsFor, type Table } from './table';

/**
 * An ES module has no `require` of its own. This one finds the font files inside their installed
 * package, wherever that lies.
 */
const fonts = createRequire(import.meta.url);
const [regular, bold] = ['DejaVuSansCondensed', 'DejaVuSansCondensed-Bold'].map((name) =>
  fonts.resolve(`dejavu-fonts-ttf/ttf/${name}.ttf`),
);
const [margin, lineHeight, fontSize, gap] = [36, 16, 8, 8];

/** Arabic runs from the right, word by word; the numbers and names in it don't. The library knows only the order of letters. */
function write(doc: PDFKit.PDFDocument, text: string, x: number, y: number, width: number, isRight: boolean): void {
  // No font draws the marks of direction, but a box in their place.
  let shown = text.replace(/[\u2066-\u2069]/g, '');
  // Once the text ends in "…", two signs go and one comes back, so each turn costs one letter:
  // "Balance", "Balanc…", "Balan…".
  while (shown && doc.widthOfString(shown) > width) shown = `${shown.slice(0, shown.endsWith('…') ? -2 : -1)}…`;
  // Splits into Arabic words, spaces and runs of other words, then reverses the pieces. A run such
  // as "12 EUR" stays one piece, so its own order survives.
  const pieces = /[\u0600-\u06ff]/.test(shown)
    ? (shown.match(/[\u0600-\u06ff]+|\s+|[^\s\u0600-\u06ff]+(?:\s+[^\s\u0600-\u06ff]+)*/g) ?? []).reverse()
    : [shown];
  let at = isRight ? x + width - doc.widthOfString(shown) : x;
  for (const piece of pieces) {
    doc.text(piece, at, y, { lineBreak: false });
    at += doc.widthOfString(piece);
  }
}

/** Makes each column as wide as its longest text. If there isn't enough room, the widest columns get less. */
function share(wanted: readonly number[], total: number): number[] {
  const sum = (widths: readonly number[]) => widths.reduce((all, width) => all + width, 0);
  const within = (most: number) => wanted.map((width) => Math.min(width, most));
  let most = total;
  // Lowers the cap until the columns fit, so narrow ones keep what they want: 50, 100 and 300 in a
  // total of 300 become 50, 100 and 150.
  while (sum(within(most)) > total) most--;
  const widths = within(most);
  // Spare room is split evenly, so the columns always fill the width: 100 and 200 in a total of
  // 400 become 150 and 250.
  const rest = (total - sum(widths)) / widths.length;
  return widths.map((width) => width + rest);
}

export async function toPdf(table: Table): Promise<Buffer> {
  const { title, headings, isNumber, language } = table;
  const rows = paperRowsFor(table);
  const doc = new PDFDocument({ size: 'A4', layout: 'landscape', margin, info: { Title: title } });
  const parts: Buffer[] = [];
  doc.on('data', (part: Buffer) => parts.push(part));
  // Settles only after `doc.end()` below. Awaiting it any earlier would wait forever.
  const whole = new Promise<Buffer>((resolve) => doc.on('end', () => resolve(Buffer.concat(parts))));

  const isMirrored = isArabic(language);
  const width = doc.page.width - 2 * margin;
  // `widthOfString` measures in the current font and size, so both must be set before the columns
  // are worked out.
  doc.font(bold).fontSize(fontSize);
  // The gap is added here and taken off again when a cell is drawn, which keeps neighbouring
  // columns apart.
  const longest = headings.map((_, index) =>
    [headings, ...rows].reduce((most, cells) => Math.max(most, doc.widthOfString(cells[index]) + gap), 0),
  );
  const columns = share(longest, width);
  const starts = columns.map((_, index) => columns.slice(0, index).reduce((sum, each) => sum + each, 0));
  const bottom = doc.page.height - margin - lineHeight;
  const line = (cells: string[], y: number) =>
    cells.forEach((text, index) => {
      // In Arabic the first column stands at the right: with a width of 700, a first column of 100
      // starts at 600.
      const start = isMirrored ? width - starts[index] - columns[index] : starts[index];
      write(doc, text, margin + start, y, columns[index] - gap, isMirrored || isNumber[index]);
    });
  const begin = (y: number) => {
    doc.font(bold);
    line(headings, y);
    doc
      .font(regular)
      .moveTo(margin, y + lineHeight - 4)
      .lineTo(doc.page.width - margin, y + lineHeight - 4)
      .stroke();
    return y + lineHeight;
  };

  doc.font(bold).fontSize(14);
  write(doc, title, margin, margin, width, isMirrored);
  // The title left the size at 14. The comma expression sets it back before `begin` draws the
  // headings.
  let y = begin((doc.fontSize(fontSize), margin + 28));
  for (const row of rows) {
    // A row may still start exactly at `bottom`, as one line height is free there above the
    // margin. A new page repeats the headings, and `begin` returns the place of the row below
    // them.
    if (y > bottom) y = begin((doc.addPage(), margin));
    line(row, y);
    y += lineHeight;
  }
  doc.end();
  return whole;
}
