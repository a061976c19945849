import { createRequire } from 'node:module';
import PDFDocument from 'pdfkit';
import { isArabic, type Table } from './table';

const fonts = createRequire(import.meta.url);
const [regular, bold] = ['DejaVuSansCondensed', 'DejaVuSansCondensed-Bold'].map((name) =>
  fonts.resolve(`dejavu-fonts-ttf/ttf/${name}.ttf`),
);
const [margin, lineHeight, fontSize] = [36, 16, 8];

/** Arabic runs from the right, word by word; the numbers and names in it don't. The library knows only the order of letters. */
function write(doc: PDFKit.PDFDocument, text: string, x: number, y: number, width: number, isRight: boolean): void {
  let shown = text;
  while (shown && doc.widthOfString(shown) > width) shown = `${shown.slice(0, shown.endsWith('…') ? -2 : -1)}…`;
  const pieces = /[\u0600-\u06ff]/.test(shown)
    ? (shown.match(/[\u0600-\u06ff]+|\s+|[^\s\u0600-\u06ff]+(?:\s+[^\s\u0600-\u06ff]+)*/g) ?? []).reverse()
    : [shown];
  let at = isRight ? x + width - doc.widthOfString(shown) : x;
  for (const piece of pieces) {
    doc.text(piece, at, y, { lineBreak: false });
    at += doc.widthOfString(piece);
  }
}

export async function toPdf({ title, headings, isNumber, rows, language }: Table): Promise<Buffer> {
  const doc = new PDFDocument({ size: 'A4', layout: 'landscape', margin, info: { Title: title } });
  const parts: Buffer[] = [];
  doc.on('data', (part: Buffer) => parts.push(part));
  const whole = new Promise<Buffer>((resolve) => doc.on('end', () => resolve(Buffer.concat(parts))));

  const isMirrored = isArabic(language);
  const column = (doc.page.width - 2 * margin) / headings.length;
  const bottom = doc.page.height - margin - lineHeight;
  const line = (cells: string[], y: number) =>
    cells.forEach((text, index) => {
      const place = isMirrored ? headings.length - 1 - index : index;
      write(doc, text, margin + place * column, y, column - 6, isMirrored !== isNumber[index]);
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
  write(doc, title, margin, margin, doc.page.width - 2 * margin, isMirrored);
  let y = begin((doc.fontSize(fontSize), margin + 28));
  for (const row of rows) {
    if (y > bottom) y = begin((doc.addPage(), margin));
    line(row, y);
    y += lineHeight;
  }
  doc.end();
  return whole;
}
