import { daysFromNow } from '../dates';
import type { Quote } from './rates';

/** Rates that a company has booked with the bank's dealers. */
export interface Deal extends Quote {
  gcif: string;
  debit: string;
  credit: string;
  dealer: string;
  bookedOn: string;
  expires: string;
  /** The booked amount, in the smallest units of the currency that the company pays with. */
  amount: number;
}

const nadia = { gcif: 'CEDAR', debit: 'EUR', credit: 'USD', side: 'D', dealer: 'Nadia Farouk', bookedOn: daysFromNow(-2) } as const;
const fromYen = { debit: 'JPY', side: 'C' } as const;

export const deals = new Map<string, Deal>([
  ['45017', { ...nadia, rate: '1.1000', expires: daysFromNow(5), amount: 10_000_00 }],
  ['45021', { ...nadia, rate: '1.0950', expires: daysFromNow(9), amount: 2_000_00 }],
  ['45033', { ...nadia, rate: '1.1020', expires: daysFromNow(9), amount: 1_500_00 }],
  // Currencies without cents, and with three places.
  ['45102', { ...nadia, ...fromYen, rate: '147.2500', expires: daysFromNow(9), amount: 150_001 }],
  ['45107', { ...nadia, ...fromYen, rate: '148.1000', expires: daysFromNow(9), amount: 80_000 }],
  ['45210', { ...nadia, debit: 'KWD', rate: '3.2675', expires: daysFromNow(9), amount: 250_125 }],
  ['45214', { ...nadia, debit: 'KWD', rate: '3.2610', expires: daysFromNow(9), amount: 100_000 }],
]);
