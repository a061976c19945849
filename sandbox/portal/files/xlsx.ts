/*
 * Writes a table as a spreadsheet without a spreadsheet library: each part is a string of XML, and
 * `zip` packs them into one buffer in memory. Rows pass through `row` and `cell`, which decide for
 * each text whether it becomes a number. The paths of the parts are named in several places, in
 * the content types, the relations and the keys given to `zip`, and they have to agree, or a
 * reader won't find the workbook or its sheet.
 */
import { crc32, deflateRawSync } from 'node:zlib';
import { withoutMarks } from '../../../platform/numbers';
import { isArabic, isNumberText, rowsFor, type Table } from './table';

/** Files in one: the least that a reader of such archives asks for. */
function zip(files: Record<string, string>): Buffer {
  // Bodies come first in the archive and the directory after them, so both are collected side by
  // side in one pass.
  const [bodies, directory]: [Buffer[], Buffer[]] = [[], []];
  let offset = 0;
  for (const [name, text] of Object.entries(files)) {
    const [content, path] = [Buffer.from(text), Buffer.from(name)];
    const packed = deflateRawSync(content, { level: 1 });
    // These 26 bytes are the same in a file's own header and in its directory entry, so they are
    // filled once and used twice.
    const facts = Buffer.alloc(26);
    // Version, flags, method, then time and date, which nobody needs.
    facts.writeUInt16LE(20, 0);
    // Method 8 is deflate. It has to match `deflateRawSync`, which writes no header of its own
    // around the data.
    facts.writeUInt16LE(8, 4);
    facts.writeUInt16LE(0x21, 8);
    // The checksum is taken over the unpacked content, and the packed length comes before the
    // unpacked one.
    facts.writeUInt32LE(crc32(content), 10);
    facts.writeUInt32LE(packed.length, 14);
    facts.writeUInt32LE(content.length, 18);
    facts.writeUInt16LE(path.length, 22);
    bodies.push(Buffer.from('PK\x03\x04', 'latin1'), facts, path, packed);
    const place = Buffer.alloc(14);
    // Tells where the file's own header starts, counted from the beginning of the archive, so it
    // must be written before `offset` moves on.
    place.writeUInt32LE(offset, 10);
    directory.push(Buffer.from('PK\x01\x02\x14\x00', 'latin1'), facts, place.subarray(0, 4), place.subarray(4), path);
    // A header takes 30 bytes: 4 for the signature and 26 for the facts. With a path of 11 and 200
    // packed bytes, the next file starts 241 further on.
    offset += 30 + path.length + packed.length;
  }
  const listed = Buffer.concat(directory);
  const end = Buffer.alloc(22);
  end.write('PK\x05\x06', 0, 'latin1');
  end.writeUInt16LE(Object.keys(files).length, 8);
  end.writeUInt16LE(Object.keys(files).length, 10);
  end.writeUInt32LE(listed.length, 12);
  // After the loop `offset` is the length of all bodies, and that is where the directory starts.
  end.writeUInt32LE(offset, 16);
  return Buffer.concat([...bodies, listed, end]);
}

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;' };
/**
 * XML 1.0 forbids most control characters even as references, so they are dropped. Tabs and line
 * breaks stay.
 */
const escaped = (text: string) =>
  withoutMarks(text)
    .replace(/[&<>]/g, (letter) => entities[letter])
    .replace(/[\x00-\x08\x0b\x0c\x0e-\x1f]/g, '');

/**
 * Both conditions count: "00123" in a column of text keeps its zeros, and "12.50 EUR" in a column
 * of numbers is still written as text.
 */
const cell = (text: string, isNumber: boolean) =>
  isNumber && isNumberText(text) ? `<c><v>${text}</v></c>` : `<c t="inlineStr"><is><t xml:space="preserve">${escaped(text)}</t></is></c>`;
/**
 * The headings come without `isNumber`, so a heading such as "2" stays text.
 */
const row = (cells: string[], isNumber: boolean[] = []) => `<row>${cells.map((text, index) => cell(text, isNumber[index])).join('')}</row>`;

const main = 'http://schemas.openxmlformats.org/spreadsheetml/2006/main';
const relations = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships';
const packages = 'http://schemas.openxmlformats.org/package/2006';
const types = 'application/vnd.openxmlformats-officedocument.spreadsheetml';
const xml = (text: string) => `<?xml version="1.0" encoding="UTF-8" standalone="yes"?>\n${text}`;
/**
 * Each relations part holds a single relation, so the id can be fixed. The workbook refers to its
 * sheet by the same "rId1".
 */
const relation = (type: string, target: string) =>
  xml(
    `<Relationships xmlns="${packages}/relationships"><Relationship Id="rId1" Type="${relations}/${type}" Target="${target}"/></Relationships>`,
  );

export function toXlsx(table: Table): Buffer {
  const { title, headings, isNumber, language } = table;
  const view = `<sheetViews><sheetView workbookViewId="0"${isArabic(language) ? ' rightToLeft="1"' : ''}/></sheetViews>`;
  // Sheet names may have at most 31 signs and none of the bracketed ones; the quote goes too, as
  // the name stands in an attribute. Cutting comes before escaping, which could otherwise leave
  // half an entity. An empty title becomes "List".
  const name = escaped(title.replace(/[\\/?*[\]:"]/g, ' ').slice(0, 31)) || 'List';
  return zip({
    '[Content_Types].xml':
      xml(`<Types xmlns="${packages}/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>
<Override PartName="/xl/workbook.xml" ContentType="${types}.sheet.main+xml"/><Override PartName="/xl/worksheets/sheet1.xml" ContentType="${types}.worksheet+xml"/></Types>`),
    '_rels/.rels': relation('officeDocument', 'xl/workbook.xml'),
    'xl/workbook.xml': xml(
      `<workbook xmlns="${main}" xmlns:r="${relations}"><sheets><sheet name="${name}" sheetId="1" r:id="rId1"/></sheets></workbook>`,
    ),
    'xl/_rels/workbook.xml.rels': relation('worksheet', 'worksheets/sheet1.xml'),
    'xl/worksheets/sheet1.xml': xml(
      `<worksheet xmlns="${main}">${view}<sheetData>${row(headings)}${rowsFor(table)
        .map((cells) => row(cells, isNumber))
        .join('')}</sheetData></worksheet>`,
    ),
  });
}
