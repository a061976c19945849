import { amountText, decimalPlaces, unitsOf } from '../money';

/** How much of each currency one euro buys. */
const perEuro: Record<string, string> = {
  AED: '3.9830',
  BHD: '0.4088',
  CHF: '0.9420',
  CNY: '7.8100',
  EGP: '52.8000',
  EUR: '1.0000',
  GBP: '0.8460',
  INR: '97.4000',
  JPY: '161.4000',
  KWD: '0.3335',
  SAR: '4.0690',
  USD: '1.0850',
};

/** A rate is for one unit of the stronger currency: `side` says whether that is the debit's or the credit's. */
export interface Quote {
  side: 'D' | 'C';
  rate: string;
}

const scale = 1_000_000n;
const scaled = (rate: string): bigint => {
  const [whole, fraction = ''] = rate.split('.');
  return BigInt(whole + fraction.slice(0, 6).padEnd(6, '0'));
};
/** Rounds to the nearest, also for negative amounts. */
const divide = (dividend: bigint, divisor: bigint): bigint => (dividend * 2n + (dividend < 0n ? -divisor : divisor)) / (divisor * 2n);
const rateText = (value: bigint): string => {
  const digits = String(value).padStart(7, '0');
  return `${digits.slice(0, -6)}.${digits.slice(-6, -2)}`;
};

export function quote(debit: string, credit: string): Quote {
  const [from, to] = [scaled(perEuro[debit] ?? '1'), scaled(perEuro[credit] ?? '1')];
  return to >= from ? { side: 'D', rate: rateText(divide(to * scale, from)) } : { side: 'C', rate: rateText(divide(from * scale, to)) };
}

const unit = (currency: string): bigint => 10n ** BigInt(decimalPlaces[currency] ?? 2);

/** Changes an amount in smallest units at the quoted rate, to the nearest unit. */
function exchange(units: number, from: string, to: string, multiplies: boolean, rate: string): number {
  const [numerator, divisor] = multiplies ? [scaled(rate), scale] : [scale, scaled(rate)];
  return Number(divide(BigInt(units) * numerator * unit(to), divisor * unit(from)));
}

export const received = (units: number, debit: string, credit: string, { side, rate } = quote(debit, credit)): number =>
  exchange(units, debit, credit, side === 'D', rate);
export const paid = (units: number, debit: string, credit: string, { side, rate } = quote(debit, credit)): number =>
  exchange(units, credit, debit, side === 'C', rate);

export const inEuro = (amount: string, currency: string): number => received(unitsOf(amount, currency), currency, 'EUR');
export const euroText = (units: number): string => amountText(units, 'EUR');
