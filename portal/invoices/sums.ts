// What invoices and orders come to. Every step is exact; what people read and pay is rounded once, in the currency's own places.
import { getDecimalPlaces } from '../../framework/forms/formats';

/** A fraction, so that multiplying and dividing loses nothing. */
export type Exact = readonly [numerator: bigint, denominator: bigint];

/** Empty text, or what isn't a plain number, counts as zero. */
export function exact(text: unknown): Exact {
  const [, sign, whole, fraction = ''] =
    /^(-?)(\d*)(?:\.(\d*))?$/.exec(
      String(text ?? '')
        .replaceAll(',', '')
        .trim(),
    ) ?? [];
  return whole || fraction ? [BigInt(`${sign}${whole || 0}${fraction}`), 10n ** BigInt(fraction.length)] : [0n, 1n];
}
/** Banks may send amounts as numbers, and null where there is none. */
const asExact = (value: Exact | string): Exact => (Array.isArray(value) ? (value as unknown as Exact) : exact(value));

export const plus = (...terms: (Exact | string)[]): Exact =>
  terms.map(asExact).reduce(([a, b], [c, d]) => (b === d ? [a + c, b] : [a * d + c * b, b * d]), [0n, 1n] as Exact);
export const less = (value: Exact | string, ...taken: (Exact | string)[]): Exact => {
  const [numerator, denominator] = plus(...taken);
  return plus(value, [-numerator, denominator]);
};
export const times = (...factors: (Exact | string)[]): Exact =>
  factors.map(asExact).reduce(([a, b], [c, d]) => [a * c, b * d], [1n, 1n] as Exact);
/** Divided by zero it gives zero. */
export const over = (value: Exact | string, divisor: Exact | string): Exact => {
  const [numerator, denominator] = asExact(divisor);
  return numerator ? times(value, [numerator < 0n ? -denominator : denominator, numerator < 0n ? -numerator : numerator]) : [0n, 1n];
};
export const percent = (rate: string): Exact => over(rate, '100');
export const isMore = (value: Exact | string, than: Exact | string): boolean => less(value, than)[0] > 0n;

/** Plain decimal text with so many places, halves away from zero. */
export function rounded(value: Exact | string, places: number): string {
  const [numerator, denominator] = asExact(value);
  const size = (numerator < 0n ? -numerator : numerator) * 10n ** BigInt(places);
  const digits = String((size * 2n + denominator) / (denominator * 2n)).padStart(places + 1, '0');
  const text = places ? `${digits.slice(0, -places)}.${digits.slice(-places)}` : digits;
  return numerator < 0n && /[1-9]/.test(text) ? `-${text}` : text;
}
export const inCurrency = (value: Exact | string, currency: string): string => rounded(value, Number(getDecimalPlaces(currency) ?? 2));
