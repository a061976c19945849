import { csvCell, withoutFormula } from '../../../platform/formulas';
import { rowsFor, type Table } from './table';

/** With a mark in front: without it Arabic letters are misread. */
export const toCsv = (table: Table): Buffer =>
  Buffer.from(
    `\uFEFF${[table.headings.map(csvCell), ...rowsFor(table).map((row) => row.map((text) => csvCell(withoutFormula(text))))].map((row) => row.join(',')).join('\r\n')}`,
  );
