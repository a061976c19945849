import { withoutFormula } from '../../../platform/formulas';
import { rowsFor, type Table } from './table';

const quoted = (text: string) => (/[",\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text);

/** With a mark in front: without it Arabic letters are misread. */
export const toCsv = (table: Table): Buffer =>
  Buffer.from(
    `\uFEFF${[table.headings.map(quoted), ...rowsFor(table).map((row) => row.map((text) => quoted(withoutFormula(text))))].map((row) => row.join(',')).join('\r\n')}`,
  );
