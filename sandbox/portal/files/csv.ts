import type { Table } from './table';

const quoted = (text: string) => (/[",\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text);
/** Spreadsheets would run such a text as a formula. */
const plain = (text: string, isNumber: boolean) => quoted(!isNumber && /^[=+\-@\t\r]/.test(text) ? `'${text}` : text);

/** With a mark in front: without it Arabic letters are misread. */
export const toCsv = ({ headings, isNumber, rows }: Table): Buffer =>
  Buffer.from(`\uFEFF${[headings.map(quoted), ...rows.map((row) => row.map((text, index) => plain(text, isNumber[index])))].map((row) => row.join(',')).join('\r\n')}`);
