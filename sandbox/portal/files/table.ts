import { inGroups } from '../money';
import type { Language } from '../words';

/** A list as the bank writes it into a file. */
export interface Table {
  title: string;
  headings: string[];
  /** Which columns hold numbers that can be added up. */
  isNumber: boolean[];
  rows: string[][];
  language: Language;
  /** Of whoever reads it. */
  settings?: Record<string, string>;
}

export const isNumberText = (text: string): boolean => /^-?\d+(\.\d+)?$/.test(text);
export const isArabic = (language: Language): boolean => language === 'ar_SA';

const day = /^(\d\d)\/(\d\d)\/(\d{4})(?= |$)/;
const orders: Record<string, string> = { 'm/d/Y': '$2/$1/$3', 'Y-m-d': '$3-$2-$1' };

/** With days as the reader writes them: a spreadsheet, too, would take 01/06 for another one. */
export function rowsFor({ rows, settings }: Table): string[][] {
  const order = orders[settings?.DATE_FORMAT ?? ''];
  return order ? rows.map((cells) => cells.map((text) => text.replace(day, order))) : rows;
}

const amount = /^-?\d+\.\d+(?= [A-Z]{3}$|$)/;
const swapped: Record<string, string> = { ',': '.', '.': ',' };

/** On paper nobody adds up, and 415.000 would be a thousand times as much to some. */
export function paperRowsFor(table: Table): string[][] {
  const written = (text: string) =>
    table.settings?.AMOUNT === 'EURO' ? inGroups(text).replace(/[,.]/g, (sign) => swapped[sign]) : inGroups(text);
  return rowsFor(table).map((cells) =>
    cells.map((text, index) => (table.isNumber[index] && isNumberText(text) ? written(text) : text.replace(amount, written))),
  );
}
