/** What copied texts may hold unseen: they tell where a number runs from left to right. */
const DIRECTION_MARKS = /[\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]/g;

/** Arabic and Persian keyboards type digits of their own; the bank reads Latin ones, and nothing unseen beside them. */
export const latinDigits = (text: string): string =>
  text.replace(DIRECTION_MARKS, '').replace(/[٠-٩۰-۹]/g, (digit) => String(digit.charCodeAt(0) & 0xf));

const ARABIC_LETTER = /[\u0620-\u064a\u0671-\u06d3]/;
/** What is written in Arabic keeps its digits: they are part of the text, such as of a name. */
export const digitsAsStored = (text: string): string => (ARABIC_LETTER.test(text) ? text : latinDigits(text));

interface NumberRules {
  /** The format that the person writes numbers in: "US" (1,234,567.5) unless it is "EURO" (1.234.567,5) or "INDIAN" (12,34,567.5). */
  format?: string;
  /** Numbers below zero will do: with a minus sign before or behind them, or in brackets. */
  negative?: boolean;
}

/** A number with thousands never begins with a zero: 0,500 is meant as a half, and must not become five hundred. */
const THREES = /^(\d*|[1-9]\d{0,2}(?:,\d{3})+)(?:\.(\d*))?$/;
const INDIAN = /^(\d*|[1-9]\d?(?:,\d{2})*,\d{3})(?:\.(\d*))?$/;
/**
 * The plain decimal text, such as "-1234.5", of a number as a person typed or pasted it; nothing for whatever isn't plainly one.
 * No character is passed over: dropping a separator or a sign would make another number.
 */
export function readNumber(typed: string, { format, negative = false }: NumberRules = {}): string | undefined {
  const text = latinDigits(typed).replaceAll('−', '-').trim();
  const unsigned = text.replace(/^-|-$|^\((.+)\)$/, '$1');
  if (unsigned !== text && !negative) return undefined;
  // Numbers in Arabic script have separators of their own, whatever the format.
  const separators = /[٬٫]/.test(unsigned) ? '٬٫' : format === 'EURO' ? '.,' : ',.';
  const written = unsigned.replace(/[.,٬٫]/g, (separator) => ',.'[separators.indexOf(separator)] ?? '?');
  const [, integer, fraction = ''] = (/\d/.test(written) && (format === 'INDIAN' ? INDIAN : THREES).exec(written)) || [];
  if (integer === undefined) return undefined;
  const plain = (integer.replaceAll(',', '').replace(/^0+(?=\d)/, '') || '0') + (fraction && `.${fraction}`);
  return unsigned !== text && /[1-9]/.test(plain) ? `-${plain}` : plain;
}
