/*
 * Writes a table as one RTF text for a landscape page: the title, the headings in bold, then the
 * rows as they are written for paper.
 */
import { isArabic, paperRowsFor, type Table } from './table';

/**
 * Backslashes and braces go first, since the second step adds backslashes of its own. RTF takes
 * character codes as signed 16-bit numbers: 1575 stays, 65279 becomes -257. The "?" is for readers
 * without Unicode.
 */
const escaped = (text: string) =>
  text.replace(/[\\{}]/g, '\\$&').replace(/[^\x20-\x7e]/g, (letter) => `\\u${(letter.charCodeAt(0) << 16) >> 16}?`);

/** A page across has room for so many twentieths of a point. */
const width = 14_400;

export function toRtf(table: Table): Buffer {
  const { title, headings, language } = table;
  const direction = isArabic(language) ? '\\rtlpar' : '\\ltrpar';
  // RTF wants the right edge of each cell, not its width: three columns end at 4800, 9600 and
  // 14400.
  const edges = headings.map((_, index) => `\\cellx${Math.round((width * (index + 1)) / headings.length)}`).join('');
  const row = (cells: string[], style = '') =>
    `\\trowd\\trgaph80${isArabic(language) ? '\\taprtl' : ''}${edges}${cells.map((cell) => `\\pard\\intbl${direction}${style} ${escaped(cell)}\\cell`).join('')}\\row\n`;
  return Buffer.from(`{\\rtf1\\ansi\\uc1\\deff0{\\fonttbl{\\f0 Arial;}}\\landscape\\paperw16838\\paperh11906\\margl1134\\margr1134\\fs18
\\pard${direction}\\b\\fs28 ${escaped(title)}\\b0\\fs18\\par\\par
${row(headings, '\\b')}${paperRowsFor(table)
    .map((cells) => row(cells, '\\b0'))
    .join('')}}`);
}
