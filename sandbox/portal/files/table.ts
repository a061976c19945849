import { amountFor, dayFor, writtenFor, type Settings } from '../reader';
import type { Language } from '../words';

/** A list as the bank writes it into a file. */
export interface Table {
  title: string;
  headings: string[];
  /** Which columns hold numbers that can be added up. */
  isNumber: boolean[];
  rows: string[][];
  language: Language;
  /** The reader's settings. */
  settings?: Settings;
}

export const isNumberText = (text: string): boolean => /^-?\d+(\.\d+)?$/.test(text);
export const isArabic = (language: Language): boolean => language === 'ar_SA';

/** Amounts stay plain, so that spreadsheets can add them up. */
export const rowsFor = ({ rows, settings = {} }: Table): string[][] =>
  rows.map((cells) => cells.map((text) => dayFor(settings, writtenFor(settings, text))));

const isAmount = /^-?\d+\.\d+( [A-Z]{3})?$/;

/** On paper nothing adds the amounts up, so they are written in the reader's way. */
export const paperRowsFor = (table: Table): string[][] =>
  rowsFor(table).map((cells) =>
    cells.map((text, index) =>
      isAmount.test(text) || (table.isNumber[index] && isNumberText(text)) ? amountFor(table.settings ?? {}, text) : text,
    ),
  );
