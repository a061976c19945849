import { decimalPlaces } from '../money';
import type { Fields } from '../transactions';

const scale = 1_000_000n;
/**
 * In millionths: prices may have more decimals than their currency. A text that is no number counts as nothing. So does 12,50, which some
 * would read as 1250.
 */
const exact = (text: unknown): bigint => {
  const [, whole, fraction = ''] = /^(\d+)(?:\.(\d{1,6}))?$/.exec(String(text ?? '')) ?? [];
  return whole ? BigInt(whole) * scale + BigInt(fraction.padEnd(6, '0')) : 0n;
};
/** Smallest units of the currency, to the nearest. */
const rounded = (value: bigint, divisor: bigint, currency: string): number => {
  const part = value * 10n ** BigInt(decimalPlaces[currency] ?? 2);
  return Number((part * 2n + divisor) / (divisor * 2n));
};

/** The total of a line before tax, rounded once. */
export const lineUnits = ({ QUANTITY, UNIT_PRICE, DISC_AMTT }: Fields, currency: string): number =>
  rounded(exact(QUANTITY) * exact(UNIT_PRICE) - exact(DISC_AMTT) * scale, scale * scale, currency);
