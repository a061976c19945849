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
}

export const deals = new Map<string, Deal>([
  [
    '45017',
    {
      gcif: 'CEDAR',
      debit: 'EUR',
      credit: 'USD',
      side: 'D',
      rate: '1.1000',
      dealer: 'Nadia Farouk',
      bookedOn: daysFromNow(-2),
      expires: daysFromNow(5),
    },
  ],
]);
