import type { Language } from '../words';

/** A list as the bank writes it into a file. */
export interface Table {
  title: string;
  headings: string[];
  /** Which columns hold numbers that can be added up. */
  isNumber: boolean[];
  rows: string[][];
  language: Language;
}

export const isNumberText = (text: string): boolean => /^-?\d+(\.\d+)?$/.test(text);
export const isArabic = (language: Language): boolean => language === 'ar_SA';
