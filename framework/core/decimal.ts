type Pair = [string, string];

/** Whole numbers get this fraction, which also shows in results. */
const withFraction = (number: string): string => (number.includes('.') ? number : `${number}.00000`);

/** The digits of a text, most significant first; nothing when it holds anything else. */
const toNumArray = (digits: string): number[] | undefined => (/^\d*$/.test(digits) ? Array.from(digits, Number) : undefined);

const makeOfSameLength = (a: string, b: string): Pair => {
  const length = Math.max(a.length, b.length);
  return [a.padStart(length, '0'), b.padStart(length, '0')];
};

const makeDecimalOfSameLength = (a: string, b: string): Pair => {
  const length = Math.max(a.length, b.length);
  return [a.padEnd(length, '0'), b.padEnd(length, '0')];
};

/** An empty text reads as zero. */
const isNumber = (text: string): boolean => text === '' || /^-?(\d+\.?\d*|\.\d+)$/.test(text);

/** Integer and fraction digits of two numbers, each pair filled up to one length. */
function align(a: string, b: string): { integers: Pair; fractions: Pair } {
  const [integerA, fractionA] = withFraction(a.replace('-', '')).split('.');
  const [integerB, fractionB] = withFraction(b.replace('-', '')).split('.');
  return { integers: makeOfSameLength(integerA, integerB), fractions: makeDecimalOfSameLength(fractionA, fractionB) };
}

function compareSizes(a: string, b: string): number {
  const { integers, fractions } = align(a, b);
  const [digitsA, digitsB] = [integers[0] + fractions[0], integers[1] + fractions[1]];
  return Number(digitsA > digitsB) - Number(digitsA < digitsB);
}

const isNegative = (number: string): boolean => number.startsWith('-') && /[1-9]/.test(number);

/** 1, 0 or -1 as `a` is greater than, equal to or less than `b`; not-a-number when either is none. */
function compare2Num(a: string, b: string): number {
  if (!isNumber(a) || !isNumber(b)) return NaN;
  if (isNegative(a) !== isNegative(b)) return isNegative(a) ? -1 : 1;
  return isNegative(a) ? compareSizes(b, a) : compareSizes(a, b);
}

/** The difference of two digit texts of one length, the first not smaller. */
const _sub = (a: string, b: string): string => String(BigInt(a || 0) - BigInt(b || 0)).padStart(a.length, '0');

/** The sum of two digit lists of one length; a last carry makes it one digit longer. */
const _add = (a: number[], b: number[]): number[] =>
  Array.from(String(BigInt(a.join('') || 0) + BigInt(b.join('') || 0)).padStart(a.length, '0'), Number);

/** Without leading zeros, and with a fraction. */
const basicFormatter = (number: string): string => withFraction(number).replace(/^0+(?=\d)/, '');

/** `a` less `b`, both without a sign; "NaN" when either is no number. */
function sub(a: string, b: string): string {
  const order = compare2Num(a, b);
  if (Number.isNaN(order)) return 'NaN';
  const { integers, fractions } = order < 0 ? align(b, a) : align(a, b);
  const difference = _sub(integers[0] + fractions[0], integers[1] + fractions[1]);
  const point = integers[0].length;
  return (order < 0 ? '-' : '') + basicFormatter(`${difference.slice(0, point) || '0'}.${difference.slice(point)}`);
}

/** Arithmetic on decimal text, digit by digit: a floating-point number would lose cents. */
export const numutil = {
  compare2Num,
  sub,
  _sub,
  _add,
  basicFormatter,
  toNumArray,
  makeOfSameLength,
  makeDecimalOfSameLength,
  normalizeFraction: makeDecimalOfSameLength,
};
