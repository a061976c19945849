import { withoutFormula } from '../../../platform/formulas';
import type { Table } from './table';

const quoted = (text: string) => (/[",\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text);

/** With a mark in front: without it Arabic letters are misread. */
export const toCsv = ({ headings, rows }: Table): Buffer =>
  Buffer.from(
    `\uFEFF${[headings.map(quoted), ...rows.map((row) => row.map((text) => quoted(withoutFormula(text))))].map((row) => row.join(',')).join('\r\n')}`,
  );
