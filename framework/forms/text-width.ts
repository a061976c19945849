/** Pixels that a text takes as the page shows it; `css` names a style class. */
type MeasureText = (text: string, css?: string) => number;

let measure: MeasureText = (text) => text.length * 8;

/** A binding's entry module says how its page measures texts. */
export const measureTextWith = (binding: MeasureText): void => void (measure = binding);

interface TextStyle {
  css?: string;
}

/** The length of the last prefix that is narrower than the width. */
function fittingLength(text: string, width: number, longest: number, css?: string): number {
  let length = 0;
  while (length < longest && measure(text.slice(0, length + 1), css) < width) length++;
  return length;
}
const cut = (text: string, length: number): string => `${text.slice(0, Math.max(length - 3, 0))}...`;

export const getNeededWidthNoEl = (text: string, style?: TextStyle): number => measure(text, style?.css);

/** Always cut: ask `getNeededWidthNoEl` first. */
export const getStringForWidth = (text: string, width: number, style?: TextStyle): string =>
  cut(text, fittingLength(text, width, text.length - 1, style?.css));

/** A text that fits comes back whole. */
export const getStringForWidthEl = (text: string, width: number): string =>
  measure(text) < width ? text : cut(text, fittingLength(text, width, text.length));
